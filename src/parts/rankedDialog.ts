import type { Text } from '../core/phrases';
import { GameData } from '../core/services';
import { dialog } from '../ui/frames';
import type { UIID } from '../ui/registry';
import { type View, view } from '../ui/view';
import { column, group, label, row, skin } from '../widgets/build';
import { whole } from '../widgets/part';
import { use } from '../widgets/piece';
import type { TextRole } from '../widgets/roles';
import { openProfile, type RankedSettings, rankedList } from './rankedList';
import { type Ranked, Winners } from './Winners';

/** How wide the lines about the player may be: the first one, with his name, needs most. */
const lineWidths = [350, 212, 280, 280];
const lineGap = 24;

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
  /** The player of a row: the three best stand above the list, and a tap opens who it is. */
  player?: (row: R) => Ranked;
  onTap?: (row: R, params: P) => void;
  /** Asks for the rows after the ones there are; the dialog is drawn anew when they have come. */
  more?: (held: number, params: P) => Promise<unknown>;
}

const line = (role: TextRole = 'noteOnLacquer') => label(role, '', { maxWidth: 0 });

const isPlayer =
  <R>(player: (row: R) => Ranked) =>
  (row: R): boolean =>
    player(row).id === GameData.UserProxy.userInfo.roleID;

const layoutOf = <R, P>({ node, title, note, player, height, ...settings }: DialogSettings<R, P>) =>
  dialog(
    node,
    { title, gap: 14 },
    {
      lab_note: label('note', typeof note === 'string' ? note : '', {
        width: 600,
        lines: 2,
        hidden: note === undefined,
      }),
      node_winners: use(Winners, { hidden: player === undefined }),
      node_ranking: group(
        {
          list_ranking: rankedList<R>({ ...(player && { isOwn: isPlayer(player) }), ...settings }, whole),
          img_fade: skin('paperFade', { left: 0, right: 0, bottom: 0, height: 36 }),
        },
        { width: 620, height: height ?? (player ? 576 : 760) },
      ),
      node_own: column(
        {
          img_own: skin('namePlate', whole),
          node_upper: row({ lab_own1: line('smallButton'), lab_own2: line() }, { gap: lineGap }),
          node_lower: row({ lab_own3: line(), lab_own4: line() }, { gap: lineGap }),
        },
        { width: 616, gap: 6, padding: [0, 14] },
      ),
    },
  );

/** Which of the lines are used for so many; one that is alone in its row has all of it. */
const usedFor = [[], [0], [0, 2], [0, 2, 3], [0, 1, 2, 3]];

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
      const { player, onTap = player && ((row) => openProfile(player(row).id)), more } = settings;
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
      const { note, player } = settings;
      const rows = settings.rows(this.params);
      if (typeof note === 'function') ui.lab_note.say(...note(this.params));
      if (player) ui.node_winners.show(rows.slice(0, 3).map(player));
      ui.list_ranking.show(rows);
      this.showOwn(settings.own?.(this.params) ?? []);
    }

    private showOwn(told: readonly Text[]): void {
      const { ui } = this;
      ui.node_own.active = told.length > 0;
      const used = usedFor[told.length] ?? [];
      for (const [at, words] of [ui.lab_own1, ui.lab_own2, ui.lab_own3, ui.lab_own4].entries()) {
        const text = told[used.indexOf(at)];
        words.active = text !== undefined;
        words.width = used.includes(at ^ 1) ? lineWidths[at]! : 580;
        if (text) words.say(...text);
      }
    }
  };
}
