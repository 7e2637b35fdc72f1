import { int, table, text } from '../core/table';
import { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { designWidth, stage } from '../engine/stage';
import { time } from '../engine/time';
import { column, group, label, picture, skin } from '../widgets/build';
import { type Parts, part } from '../widgets/part';
import { type Progress, progress } from '../widgets/progress';
import type { TextLabel } from '../widgets/textLabel';

/** Seconds for a sky lantern's way from the water to the clouds. */
const rise = 60;
const lanterns = [
  { x: -250, from: 0.35, size: 0.8 },
  { x: -60, from: 0.05, size: 0.5 },
  { x: 130, from: 0.62, size: 0.65 },
  { x: 270, from: 0.2, size: 1 },
];
const waterLine = -360;

/** Lanterns go up into the night. */
class Lanterns extends Node {
  private passed = 0;

  constructor() {
    super();
    this.setSize(designWidth, 0);
    for (const { size } of lanterns) this.add(new Picture('scene/bit/skylantern')).scale = size;
  }

  override update(dt: number): void {
    this.passed += dt;
    for (const [at, { x, from, size }] of lanterns.entries()) {
      const way = (from + (this.passed * size) / rise) % 1;
      const node = this.children[at]!;
      node.setPosition(x + 14 * Math.sin(way * 20), waterLine + way * (stage.height / 2 - waterLine + 60));
      node.opacity = 255 * Math.min(1, way * 8);
    }
  }
}

/** A night at the river, for everyone who waits. */
export const night = {
  bgImage: picture('scene/loading', { centerX: 0, centerY: 0 }),
  node_lanterns: part(() => new Lanterns(), { centerX: 0, centerY: 0 }),
};

const width = 560;
export const bar = progress({ width, height: 18 });
export const caption = (key = '') => label('smallButton', key);

/** What is being done, with a word of advice below it. */
export const waitingPlate = <P extends Parts>(children: P) =>
  column(
    {
      img_plate: skin('toast', { left: 0, right: 0, top: 0, bottom: 0 }),
      ...children,
      node_tip: group(
        { lab_tip: label('noteOnLacquer', '', { width, lines: 2, centerX: 0, centerY: 0 }) },
        { width, height: 60 },
      ),
    },
    { gap: 14, padding: [40, 22], centerX: 0, bottom: 70 },
  );

const barSeconds = 0.3;

/** Shows how much is done, from 0 to 1. */
export function showDone(bar: Progress, percent: TextLabel, done: number): void {
  bar.show(done, 1, done === 0 ? 0 : barSeconds);
  percent.say('loading_2', [Math.floor(done * 100)]);
}

const tips = table('cfg_login_tips', { id: int, content: text });
const tipSeconds = 3;

/** A word of advice, and every few seconds another one. */
export function rotateTips(node: TextLabel): () => void {
  const show = () => {
    const any = tips.all[Math.floor(Math.random() * tips.all.length)];
    if (any) node.text = any.content;
  };
  show();
  return time.every(tipSeconds, show, node.scope);
}
