import { Container, Sprite, Text, Texture, WebGLRenderer } from 'pixi.js';
import { pictureOf } from '../../src/art';
import '../../src/engine/browser';
import { Label } from '../../src/engine/label';
import { Node } from '../../src/engine/node';
import { Fill } from '../../src/engine/picture';
import { pictures } from '../../src/engine/pictures';
import { designHeight, designWidth, stage } from '../../src/engine/stage';
import { Animation } from '../../src/widgets/animation';
import { List } from '../../src/widgets/list';

type Result = [name: string, value: number, goal: string];
type Step = (round: number) => void;

const rounds = 30;
const turns = 7;
const stepsInFrame = 3;

const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve));
const middle = (times: number[]): number => times.sort((a, b) => a - b)[times.length >> 1]!;

/** Milliseconds of a step: the middle of one turn. */
async function time(step: Step): Promise<number> {
  const times: number[] = [];
  for (let round = 0; round < rounds; round++) {
    if (round % stepsInFrame === 0) await nextFrame();
    const start = performance.now();
    step(round);
    times.push(performance.now() - start);
  }
  return middle(times);
}

/** How much more our step costs than the other one: the best turn of each, for noise only adds. */
async function compare(ours: Step, theirs: Step): Promise<number> {
  const best = [Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY];
  for (let turn = 0; turn < turns; turn++) {
    for (const [side, step] of [ours, theirs].entries()) best[side] = Math.min(best[side]!, await time(step));
  }
  return best[0]! / best[1]!;
}

const renderer = new WebGLRenderer();
await renderer.init({ width: designWidth, height: designHeight, skipExtensionImports: true });
document.body.append(renderer.canvas);
stage.use({ draw: (root) => renderer.render(root), resize: () => {} });

const clear = () => {
  stage.root.destroyChildren();
  stage.step(0);
};
const placeOf = (at: number, round: number) => (at * 7 + round) % 700;

/** As many sprites without a stage of ours, moved and drawn the same way. */
function bareSprites(count: number, texture: Texture, each: (sprite: Sprite, round: number) => void): Step {
  const scene = new Container();
  const sprites = Array.from({ length: count }, () => scene.addChild(new Sprite(texture)));
  for (const sprite of sprites) sprite.setSize(4, 4);
  return (round) => {
    for (const [at, sprite] of sprites.entries()) {
      each(sprite, round);
      sprite.position.set(placeOf(at, round), at % 1200);
    }
    renderer.render(scene);
  };
}

async function movingNodes(): Promise<Result> {
  const count = 2000;
  const bare = bareSprites(count, Texture.WHITE, () => {});
  const nodes = Array.from({ length: count }, () => stage.root.add(new Fill(0xffffff)).setSize(4, 4));
  const ours: Step = (round) => {
    for (const [at, node] of nodes.entries()) node.setPosition(placeOf(at, round), at % 1200);
    stage.step(1 / 60);
  };
  const ratio = await compare(ours, bare);
  clear();
  return ['a frame of 2,000 moving nodes, against bare sprites', ratio, 'at most 1.5'];
}

async function soldiers(): Promise<Result> {
  // Ten small armies: one alone is drawn faster than a clock can tell.
  const count = 1200;
  pictures.use(pictureOf);
  const paths = [0, 1, 2, 3].map((frame) => `image/vamdo/chapterani/3/attack/${frame}`);
  await pictures.loadAll(paths);
  const textures = paths.map((path) => pictures.get(path)!.texture);
  const bare = bareSprites(count, textures[0]!, (sprite, round) => {
    sprite.texture = textures[round % 4]!;
  });
  const army = Array.from({ length: count }, () =>
    stage.root.add(new Animation({ attack: { paths, speed: 60 } })).setSize(4, 4),
  );
  for (const soldier of army) soldier.play('attack');
  const ours: Step = (round) => {
    for (const [at, soldier] of army.entries()) soldier.setPosition(placeOf(at, round), at % 1200);
    stage.step(1 / 60);
  };
  const ratio = await compare(ours, bare);
  clear();
  return ['a frame of 1,200 soldiers who strike, against bare sprites', ratio, 'at most 1.5'];
}

async function newTexts(): Promise<Result> {
  const count = 20;
  const words = (at: number, round: number) => `Wen ${round} of ${at}`;
  const scene = new Container();
  const style = { fontFamily: 'Noto Sans SC', fontSize: 24, fill: '#ffffff' };
  const texts = Array.from({ length: count }, () => scene.addChild(new Text({ text: 'x', style })));
  const look = { size: 24, line: 32, color: '#ffffff', face: 'text' } as const;
  const labels = Array.from({ length: count }, () => stage.root.add(new Label(look, 'x')));
  for (const [at, text] of texts.entries()) text.y = at * 40;
  for (const [at, label] of labels.entries()) label.setPosition(300, at * 40);
  const ratio = await compare(
    (round) => {
      for (const [at, label] of labels.entries()) label.text = words(at, round);
      stage.step(1 / 60);
    },
    (round) => {
      for (const [at, text] of texts.entries()) text.text = words(at, round);
      renderer.render(scene);
    },
  );
  clear();
  return ["a frame with 20 new texts, against PixiJS's own", ratio, 'at most 1.5'];
}

class Row extends Node {
  constructor() {
    super();
    this.setSize(200, 50);
    this.add(new Fill(0x336699)).pin({ left: 0, right: 0, top: 0, bottom: 0 });
  }
}

/** Both lists are scrolled the same way, up and down a stretch that the short one has, too. */
async function scrolling(): Promise<Result> {
  const lists = [10_000, 100].map((length) => {
    const list = new List(() => new Row(), { columns: 3, gap: 4 }).setSize(720, 800);
    list.show(Array.from({ length }), () => {});
    return list;
  });
  const scroll = (list: (typeof lists)[number]): Step => {
    return (round) => {
      if (round === 0) {
        for (const each of lists) each.detach();
        stage.root.add(list);
      }
      list.scrollTo({ y: Math.abs(((round * 37) % 1000) - 500) });
      stage.step(1 / 60);
    };
  };
  const ratio = await compare(scroll(lists[0]!), scroll(lists[1]!));
  clear();
  return ['a scrolling frame of 10,000 rows, against one of 100', ratio, 'at most 1.2'];
}

export async function measure(): Promise<Result[]> {
  return [await movingNodes(), await soldiers(), await newTexts(), await scrolling()];
}
