/*
 * Compares frames of our engine with the same picture drawn by bare PixiJS, and reports ratios, so
 * that the speed of the machine largely cancels out. A benchmark builds both scenes, hands two
 * steps to `compare`, then clears the stage for the next one. The steps run in short alternating
 * turns, and the renderer and the stage are shared by them all. The list of benchmarks is
 * published on `globalThis` last, once the renderer is ready.
 */
import { Container, Sprite, Text, Texture, WebGLRenderer } from 'pixi.js';
import { pictureOf } from '../../src/art';
import '../../src/engine/browser';
import { Label } from '../../src/engine/label';
import { Node } from '../../src/engine/node';
import { Fill } from '../../src/engine/picture';
import { pictures } from '../../src/engine/pictures';
import { designHeight, designWidth, stage } from '../../src/engine/stage';
import { List } from '../../src/widgets/list';
import { benchShower } from './shower';
import { benchSoldiers } from './soldiers';

type Result = [name: string, value: number, most: number];
type Step = (round: number) => void;
/** Returns the ratio of the time of our frame to the bare one's. */
export type Bench = (
  draw: (scene: Container) => void,
  compare: (ours: Step, theirs: Step) => Promise<number>,
) => Promise<number>;

/**
 * With 50 turns of 6 rounds, each side of a comparison is timed 300 times.
 */
const rounds = 6;
const turns = 50;
const stepsInFrame = 3;

const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve));

/** In ms, for each step of one short turn. */
async function time(step: Step): Promise<number[]> {
  const times: number[] = [];
  for (let round = 0; round < rounds; round++) {
    // Rounds 0 and 3 wait for a new frame, so a turn spreads over two frames with three steps in
    // each. The wait is outside the measured time.
    if (round % stepsInFrame === 0) await nextFrame();
    const start = performance.now();
    step(round);
    times.push(performance.now() - start);
  }
  return times;
}

/** Ignores the slower half, since noise only adds time. */
function sumOfFaster(times: number[]): number {
  // Sorts the given array in place. Of 300 times, the fastest 150 remain.
  const fast = times.sort((a, b) => a - b).slice(0, times.length / 2);
  return fast.reduce((sum, each) => sum + each, 0);
}

/** Returns the ratio of two steps' times. Many short turns expose both to the same noise. */
async function compare(ours: Step, theirs: Step): Promise<number> {
  const times: [number[], number[]] = [[], []];
  // The turns alternate, so a slow spell of the machine hits both sides instead of one.
  for (let turn = 0; turn < turns; turn++) {
    times[0].push(...(await time(ours)));
    times[1].push(...(await time(theirs)));
  }
  return sumOfFaster(times[0]) / sumOfFaster(times[1]);
}

const renderer = new WebGLRenderer();
// The module waits here, so what follows, including `benches`, doesn't exist before the renderer
// can draw.
await renderer.init({ width: designWidth, height: designHeight, skipExtensionImports: true });
document.body.append(renderer.canvas);
const draw = (scene: Container) => renderer.render(scene);
// Both sides end in the same `draw`. Resizing does nothing, since the renderer keeps the design
// size.
stage.setScreen({ draw, resize: () => {} });
pictures.setSource(pictureOf);

/**
 * Nodes left on the stage would be stepped and drawn in the next benchmark too, and would slow
 * down our side of it.
 */
const clear = () => {
  stage.root.destroyChildren();
  stage.step(0);
};
/**
 * Moves by one pixel a round and wraps at 700. Node 3 is at 26 in round 5, and node 100 is at 0 in
 * round 0.
 */
const positionOf = (at: number, round: number) => (at * 7 + round) % 700;

async function movingNodes(): Promise<Result> {
  const count = 2000;
  const scene = new Container();
  const sprites = Array.from({ length: count }, () => scene.addChild(new Sprite(Texture.WHITE)));
  for (const sprite of sprites) sprite.setSize(4, 4);
  const bare: Step = (round) => {
    for (const [at, sprite] of sprites.entries()) sprite.position.set(positionOf(at, round), at % 1200);
    draw(scene);
  };
  const nodes = Array.from({ length: count }, () => stage.root.add(new Fill(0xffffff)).setSize(4, 4));
  const ours: Step = (round) => {
    for (const [at, node] of nodes.entries()) node.setPosition(positionOf(at, round), at % 1200);
    stage.step(1 / 60);
  };
  const ratio = await compare(ours, bare);
  clear();
  return ['ratio: frame with 2,000 moving nodes, to bare sprites', ratio, 1.5];
}

async function newTexts(): Promise<Result> {
  const count = 20;
  // Both sides draw from this one counter, so a text of one side never recurs on the other.
  let serial = 0;
  /** Each text is new, since PixiJS caches its measurements. */
  const words = (at: number) => `Wen ${++serial} of ${at}`;
  const scene = new Container();
  const style = { fontFamily: 'Noto Sans SC', fontSize: 24, fill: '#ffffff' };
  const texts = Array.from({ length: count }, () => scene.addChild(new Text({ text: 'x', style })));
  const look = { size: 24, line: 32, color: '#ffffff', face: 'text' } as const;
  const labels = Array.from({ length: count }, () => stage.root.add(new Label(look, 'x')));
  for (const [at, text] of texts.entries()) text.y = at * 40;
  for (const [at, label] of labels.entries()) label.setPosition(300, at * 40);
  const ratio = await compare(
    () => {
      for (const [at, label] of labels.entries()) label.text = words(at);
      stage.step(1 / 60);
    },
    () => {
      for (const [at, text] of texts.entries()) text.text = words(at);
      draw(scene);
    },
  );
  clear();
  return ['ratio: frame with 20 new texts, to texts of PixiJS', ratio, 0.9];
}

class Row extends Node {
  constructor() {
    super();
    this.setSize(200, 50);
    this.add(new Fill(0x336699)).pin({ left: 0, right: 0, top: 0, bottom: 0 });
  }
}

/** Scrolls both lists over the same distance, which fits the short one. */
async function scrolling(): Promise<Result> {
  const lists = [10_000, 100].map((length) => {
    const list = new List(() => new Row(), { columns: 3, gap: 4 }).setSize(720, 800);
    list.show(Array.from({ length }), () => {});
    return list;
  });
  const scroll = (list: (typeof lists)[number]): Step => {
    return (round) => {
      // Each turn starts at round 0. Both lists leave the stage then and the measured one enters,
      // so that a step never pays for the other list.
      if (round === 0) {
        for (const each of lists) each.detach();
        stage.root.add(list);
      }
      // Rounds 0 to 5 scroll to 500, 463, 426, 389, 352 and 315, so each step moves the list by
      // 37.
      list.scrollTo({ y: Math.abs(((round * 37) % 1000) - 500) });
      stage.step(1 / 60);
    };
  };
  const ratio = await compare(scroll(lists[0]!), scroll(lists[1]!));
  clear();
  return ['ratio: scrolling 10,000 rows, to 100 rows', ratio, 1.2];
}

/**
 * Turns a benchmark from another file into a function without parameters, which is how the list
 * below is called.
 */
const against = (name: string, bench: Bench, most: number) => async (): Promise<Result> => {
  const ratio = await bench(draw, compare);
  clear();
  return [name, ratio, most];
};

const benches = [
  movingNodes,
  against('ratio: frame of a battle with 120 soldiers, to bare sprites', benchSoldiers, 1.5),
  against('ratio: frame with hundreds of flying coins, to bare sprites', benchShower, 1.3),
  newTexts,
  scrolling,
];

Object.assign(globalThis, { benches });
