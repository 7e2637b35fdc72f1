import { phraseRuns, type Text } from '../core/phrases';
import { popup } from '../ui/frames';
import type { UIID } from '../ui/registry';
import { type View, type ViewClass, view } from '../ui/view';
import { column, label, picture, skin } from '../widgets/build';
import { fillParent } from '../widgets/part';

interface HitSettings<P> {
  node: string;
  /** Describes the damage, with its number as `{value}`. */
  text: (params: P) => readonly [phrase: string, values: Record<string, string | number>];
  /** Describes what the hit has earned. */
  gains?: (params: P) => readonly Text[];
  closed?: () => void;
}

const line = () => label('noteOnLacquer', '', { width: 620 });

export const hitPicture = 'scene/blow';

const layoutOf = (node: string) =>
  popup(node, {
    img_blow: picture(hitPicture, { centerX: 0, centerY: 130 }),
    node_words: column(
      {
        img_plate: skin('namePlate', fillParent),
        lab_damage: label('numberOnLacquer', '', { width: 620, lines: 2 }),
        lab_gain1: line(),
        lab_gain2: line(),
      },
      { width: 680, gap: 10, padding: [30, 28], centerX: 0, centerY: -210 },
    ),
  });

/**
 * Creates the screen with the result of an attack on a boss: `export const QVChapterProcess =
 * hitDialog('UI_ChapterProcess', { ... })`.
 */
export function hitDialog<K extends UIID>(
  uiId: K,
  { node, text, gains = () => [], closed = () => {} }: HitSettings<View<object, K>['params']>,
): ViewClass {
  return class HitDialog extends view(uiId, layoutOf(node)) {
    protected override onLoad(): void {
      super.onLoad();
      const { lab_damage, lab_gain1, lab_gain2 } = this.ui;
      const [phrase, values] = text(this.params);
      lab_damage.runs = phraseRuns(phrase, values).map((run) =>
        run.text === String(values.value) ? { ...run, size: 46, color: '#FFF3D6' } : run,
      );
      const lines = gains(this.params);
      for (const [at, words] of [lab_gain1, lab_gain2].entries()) {
        words.active = at < lines.length;
        if (lines[at]) words.say(...lines[at]);
      }
      this.closeOnAnyTap();
    }

    protected override onDestroy(): void {
      super.onDestroy();
      closed();
    }
  };
}
