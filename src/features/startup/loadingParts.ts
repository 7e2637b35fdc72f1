/*
 * Holds what the loading screens share: the background, the bar, captions and the plate around
 * them. A screen puts these parts into its layout and later passes the built nodes to
 * showProgress() and rotateTips().
 */
import { pickRandom } from '../../core/chance';
import { int, table, text } from '../../core/table';
import { time } from '../../engine/time';
import { column, group, label, picture, skin } from '../../widgets/build';
import { fillParent, type Parts } from '../../widgets/part';
import { type Progress, progress } from '../../widgets/progress';
import type { TextLabel } from '../../widgets/textLabel';

/** Background of the loading screens. */
export const night = picture('scene/loading', { centerX: 0, centerY: 0 });

const width = 560;
export const bar = progress({ width, height: 18 });
export const caption = (key = '') => label('smallButton', key);

/** The current step, with a tip below. */
export const waitingPlate = <P extends Parts>(children: P) =>
  column(
    {
      img_plate: skin('toast', fillParent),
      ...children,
      node_tip: group(
        { lab_tip: label('noteOnLacquer', '', { width, lines: 2, centerX: 0, centerY: 0 }) },
        { width, height: 60 },
      ),
    },
    { gap: 14, padding: [40, 22], centerX: 0, bottom: 70 },
  );

const barSeconds = 0.3;

/** `done` is 0 to 1. */
export function showProgress(bar: Progress, percent: TextLabel, done: number): void {
  // A reset to 0 happens at once, so a retry doesn't show the bar running backwards.
  bar.show(done, 1, done === 0 ? 0 : barSeconds);
  // Rounds down, so 100% can't appear early: 0.999 shows 99%.
  percent.say('loading_2', [Math.floor(done * 100)]);
}

const tips = table('cfg_login_tips', { id: int, content: text });
const tipSeconds = 3;

/** Shows a random tip, and another one every few seconds. */
export function rotateTips(node: TextLabel): () => void {
  const show = () => {
    const any = pickRandom(tips.all);
    // If there is no tip to pick, the label keeps its text.
    if (any) node.text = any.content;
  };
  // Fills the label right away instead of leaving it empty until the timer first fires.
  show();
  return time.every(tipSeconds, show, node.scope);
}
