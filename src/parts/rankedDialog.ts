import type { Text } from '../core/phrases';
import { dialog } from '../ui/frames';
import type { UIID } from '../ui/registry';
import { type View, view } from '../ui/view';
import { grid, group, label, skin } from '../widgets/build';
import { whole } from '../widgets/part';
import { type RankedSettings, rankedList } from './rankedList';

interface DialogSettings<R, P> extends RankedSettings<R> {
  node: string;
  /** What stands on the plate above. */
  title: string;
  /** A phrase above the list, or what is said there for these parameters. */
  note?: string | ((params: P) => Text);
  /** Room for the list. */
  height?: number;
  rows: (params: P) => readonly R[];
  /** What is told of the player himself, below the list: four lines at most. */
  own?: (params: P) => readonly Text[];
  onTap?: (row: R, params: P) => void;
  /** Asks for the rows after the ones there are; the dialog is drawn anew when they have come. */
  more?: (held: number, params: P) => Promise<unknown>;
}

const line = () => label('noteOnLacquer', '', { align: 'start', width: 334 });

const layoutOf = <R, P>({ node, title, note, height = 760, ...settings }: DialogSettings<R, P>) =>
  dialog(
    node,
    { title, gap: 16 },
    {
      lab_note: label('note', typeof note === 'string' ? note : '', {
        width: 600,
        lines: 2,
        hidden: note === undefined,
      }),
      node_ranking: group(
        {
          list_ranking: rankedList<R>(settings, whole),
          img_fade: skin('paperFade', { left: 0, right: 0, bottom: 0, height: 36 }),
        },
        { width: 620, height },
      ),
      node_own: group(
        {
          img_own: skin('namePlate', whole),
          node_lines: grid(
            { lab_own1: line(), lab_own2: line(), lab_own3: line(), lab_own4: line() },
            { columns: 2, gap: 8, centerX: 0, centerY: 0 },
          ),
        },
        { width: 696, height: 108 },
      ),
    },
  );

/**
 * The dialog with a ranking: who is first, second and so on, and where the player stands. A feature gives its
 * settings: `export const QVYaMenRank = rankedDialog('UI_YaMenRank', { ... })`.
 */
export function rankedDialog<K extends UIID, R>(
  uiId: K,
  settings: DialogSettings<R, View<object, K>['params']>,
) {
  return class RankedDialog extends view(uiId, layoutOf(settings)) {
    private isAsking = false;

    protected override onLoad(): void {
      super.onLoad();
      const { list_ranking: list } = this.ui;
      const { onTap, more } = settings;
      list.onTap = onTap && ((row) => onTap(row, this.params));
      list.onFurther = more && ((held) => void this.askMore(held));
    }

    private async askMore(held: number): Promise<void> {
      if (this.isAsking) return;
      this.isAsking = true;
      await this.whileHere(Promise.resolve(settings.more?.(held, this.params)));
      this.isAsking = false;
      this.refresh();
    }

    override refresh(): void {
      const { ui } = this;
      const { note } = settings;
      if (typeof note === 'function') ui.lab_note.say(...note(this.params));
      ui.list_ranking.show(settings.rows(this.params));
      const told = settings.own?.(this.params) ?? [];
      ui.node_own.active = told.length > 0;
      for (const [at, words] of [ui.lab_own1, ui.lab_own2, ui.lab_own3, ui.lab_own4].entries()) {
        words.active = at < told.length;
        if (told[at]) words.say(...told[at]);
      }
    }
  };
}
