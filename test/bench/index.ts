import '../setup';
import { Container, Sprite, Texture } from 'pixi.js';
import { hub } from '../../src/core/hub';
import { Label } from '../../src/engine/label';
import { Node } from '../../src/engine/node';
import { Fill } from '../../src/engine/picture';
import { Scope } from '../../src/engine/scope';
import { stage } from '../../src/engine/stage';
import { List } from '../../src/widgets/list';
import { CanvasScreen } from '../canvasScreen';
import { benchCodec } from './codec';
import { benchMemory } from './memory';
import { benchShower } from './shower';
import { benchSoldiers } from './soldiers';

type Result = [name: string, value: number, goal: string];

const rounds = 60;

/** Milliseconds of the middle run: neither the first ones nor a hiccup count. */
function time(step: (round: number) => void): number {
  const times: number[] = [];
  for (let round = 0; round < rounds; round++) {
    const start = performance.now();
    step(round);
    times.push(performance.now() - start);
  }
  return times.sort((a, b) => a - b)[rounds / 2]!;
}

const clear = () => {
  stage.root.destroyChildren();
  stage.step(0);
};

function frames(screen: CanvasScreen): Result[] {
  const count = 2000;
  const bare = new Container();
  const sprites = Array.from({ length: count }, () => {
    const sprite = bare.addChild(new Container()).addChild(new Sprite(Texture.WHITE));
    sprite.setSize(4, 4);
    return sprite.parent!;
  });
  const bareFrame = time((round) => {
    for (const [at, sprite] of sprites.entries()) sprite.position.set((at * 7 + round) % 700, at % 1200);
    screen.draw(bare);
  });
  bare.destroy({ children: true });
  const nodes = Array.from({ length: count }, () => stage.root.add(new Fill(0xffffff)).setSize(4, 4));
  const label = stage.root.add(new Label({ size: 24, line: 32, color: '#fff', face: 'text' }, 'x'));
  const ownFrame = time((round) => {
    for (const [at, node] of nodes.entries()) node.setPosition((at * 7 + round) % 700, at % 1200);
    stage.step(1 / 60);
  });
  const stillFrame = time(() => stage.step(1 / 60));
  const labelWork = time((round) => {
    label.text = `${round}`;
    label.paint();
  });
  clear();
  return [
    ['a frame of 2,000 moving nodes, against the same in bare PixiJS', ownFrame / bareFrame, 'at most 1.5'],
    ['a frame in which nothing changed, against a moving one', stillFrame / ownFrame, 'near 0'],
    ['a new text, without drawing the frame, against a moving frame', labelWork / ownFrame, 'under 0.25'],
  ];
}

class Row extends Node {
  constructor() {
    super();
    this.setSize(200, 50);
    this.add(new Fill(0x336699)).pin({ left: 0, right: 0, top: 0, bottom: 0 });
  }
}

function scrolling(): Result {
  const scroll = (length: number) => {
    const list = new List(() => new Row(), { columns: 3, gap: 4 });
    stage.root.add(list).setSize(720, 800);
    list.show(Array.from({ length }), () => {});
    const far = list.maximum.y;
    const spent = time((round) => {
      list.scrollTo({ y: far === 0 ? 0 : (round * 37) % far });
      stage.step(1 / 60);
    });
    const { length: cells } = list.content.children;
    clear();
    return { spent, cells };
  };
  const short = scroll(100);
  const long = scroll(10_000);
  if (long.cells > short.cells + 3)
    throw new Error(`${long.cells} cells for a long list, ${short.cells} for a short one`);
  return ['a scrolling frame of 10,000 rows, against one of 100', long.spent / short.spent, 'at most 1.2'];
}

function events(): Result {
  const scope = new Scope();
  let heard = 0;
  for (let at = 0; at < 100; at++) hub.on('NEW_DAY_COME', () => heard++, scope);
  const spent = time(() => {
    for (let at = 0; at < 10_000; at++) hub.send('NEW_DAY_COME');
  });
  scope.end();
  return ['10,000 events to 100 listeners, in frames of 16.7 ms', spent / 16.7, 'at most 1'];
}

export async function measure(): Promise<Result[]> {
  // Before there is a screen: what waits to be drawn would count as well.
  const leftBehind = await benchMemory();
  const screen = new CanvasScreen();
  await screen.ready;
  stage.use(screen);
  const codec = benchCodec();
  const soldiers = await benchSoldiers(screen, time);
  const shower = await benchShower(screen, time);
  return [
    ...frames(screen),
    ['a frame in which hundreds of coins fly, against bare sprites', shower, 'at most 1.5'],
    ['a frame of a battle of 120 soldiers, against bare sprites', soldiers, 'at most 1.5'],
    scrolling(),
    events(),
    ['reading 200 heroes, against protobufjs with toObject', codec.ours / codec.protobufjs, 'at most 1'],
    ['megabytes that 1,000 openings of a dialog leave behind', leftBehind, 'at most 2'],
  ];
}
