import type { Text } from '../core/phrases';
import { GameData } from '../core/services';
import { dialog } from '../ui/frames';
import type { UIID } from '../ui/registry';
import { type View, view } from '../ui/view';
import { group, label, skin } from '../widgets/build';
import { fillParent } from '../widgets/part';
import { use } from '../widgets/piece';
import { OwnPlace } from './OwnPlace';
import { openProfile, type RankedSettings, rankedList } from './rankedList';
import { type Ranked, Winners } from './Winners';

interface DialogSettings<R, P> extends RankedSettings<R> {
  node: string;
  title: string;
  /** The text above the list: a phrase, or a function of the screen's parameters. */
  note?: string | ((params: P) => Text);
  /** Height of the list. */
  height?: number;
  rows: (params: P) => readonly R[];
  /** Returns the player's own entry below the list: up to four texts. */
  own?: (params: P) => readonly Text[];
  /**
   * Returns the player of a row. Then the top three are shown above the list, and a tap on a row opens the
   * profile.
   */
  player?: (row: R) => Ranked;
  /** The rows are alliances or servers: shows banners above the list. */
  isOfGroups?: boolean;
  onTap?: (row: R, params: P) => void;
  /** Requests the rows after the first `held` ones. The dialog is refreshed when they have loaded. */
  more?: (held: number, params: P) => Promise<unknown>;
}

const isPlayer =
  <R>(player: (row: R) => Ranked) =>
  (row: R): boolean =>
    player(row).id === GameData.UserProxy.userInfo.roleID;

const layoutOf = <R, P>({
  node,
  title,
  note,
  player,
  isOfGroups = false,
  height = player || isOfGroups ? 576 : 760,
  ...settings
}: DialogSettings<R, P>) =>
  dialog(
    node,
    { title, gap: 14 },
    {
      lab_note: label('note', typeof note === 'string' ? note : '', {
        width: 600,
        lines: 2,
        hidden: note === undefined,
      }),
      node_winners: use(Winners, { hidden: !player && !isOfGroups }),
      node_ranking: group(
        {
          list_ranking: rankedList<R>({ isOwn: player && isPlayer(player), ...settings }, fillParent),
          img_fade: skin('paperFade', { left: 0, right: 0, bottom: 0, height: 36 }),
        },
        { width: 620, height },
      ),
      node_own: use(OwnPlace),
    },
  );

/**
 * Creates a dialog with a ranking and the player's own place. The feature provides the settings: `export const
 * QVYaMenRank = rankedDialog('UI_YaMenRank', { ... })`.
 */
export function rankedDialog<K extends UIID, R>(
  uiId: K,
  settings: DialogSettings<R, View<object, K>['params']>,
) {
  return class RankedDialog extends view(uiId, layoutOf(settings)) {
    private isLoading = false;

    protected override onLoad(): void {
      super.onLoad();
      const { list_ranking: list } = this.ui;
      const { player, onTap = player && ((row) => openProfile(player(row).id)), more } = settings;
      list.onTap = onTap && ((row) => onTap(row, this.params));
      list.onFurther = more && ((held) => void this.loadMore(held));
    }

    private async loadMore(held: number): Promise<void> {
      if (this.isLoading) return;
      this.isLoading = true;
      await this.whileValid(Promise.resolve(settings.more?.(held, this.params)));
      this.isLoading = false;
      this.refresh();
    }

    override refresh(): void {
      const { ui } = this;
      const { note, player, isOfGroups } = settings;
      const rows = settings.rows(this.params);
      if (typeof note === 'function') ui.lab_note.say(...note(this.params));
      if (player) ui.node_winners.show(rows.slice(0, 3).map(player));
      if (isOfGroups) ui.node_winners.showStandards(rows.length);
      ui.list_ranking.show(rows);
      ui.node_own.show(settings.own?.(this.params) ?? []);
    }
  };
}
