/*
 * Shows two rankings in one dialog, the total scores and the defeats of the admiral, with a tab to
 * switch between them. Both come from GameData.DungeonProxy, and this code requests neither:
 * whoever opens the dialog has to ask for them. Switching the tab runs the same refresh as new
 * data, so the headline, the visible list and the player's own place stay in step.
 */
import { clock } from '../../core/clock';
import type { Text } from '../../core/phrases';
import { GameData } from '../../core/services';
import type { GlobalRankObj, Messages } from '../../net/protocol/messages';
import { OwnPlace } from '../../parts/OwnPlace';
import { openProfile, rankedList } from '../../parts/rankedList';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { group, label } from '../../widgets/build';
import { fillParent } from '../../widgets/part';
import { use } from '../../widgets/piece';
import { tabs } from '../../widgets/tabs';
import { RaidRanking } from './DungeonProxy';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_DungeonRanking: object;
  }
}

/**
 * Taken from the message itself, so the row type follows the protocol.
 */
type Kill = Messages['S2C_GLOBAL_GAERDAN_RET']['kill_data'][number];

/**
 * Both lists fill the same group, so refresh must keep exactly one of them active.
 */
const layout = dialog(
  'QVUIDungeonRanking',
  { title: 'dungeon_46_title', gap: 16 },
  {
    tab_ranking: tabs(['dungeon_47_button', 'dungeon_48_button'], { width: 608, height: 60 }),
    lab_headline: label('item', '', { width: 600 }),
    node_ranking: group(
      {
        list_score: rankedList<GlobalRankObj>(
          {
            places: 'dungeon_32_title',
            columns: [
              { title: 'dungeon_54_title', content: ({ name }) => name },
              { title: 'dungeon_55_title', as: 'number', content: ({ data }) => String(data[0] ?? 0) },
            ],
            empty: 'activity_77',
            isOwn: ({ id }) => id === GameData.UserProxy.userInfo.roleID,
          },
          fillParent,
        ),
        list_kill: rankedList<Kill>(
          {
            places: 'dungeon_49_title',
            isContest: false,
            columns: [
              { title: 'dungeon_50_title', content: ({ name }) => name },
              {
                title: 'dungeon_51_title',
                as: 'note',
                content: ({ time }) => clock.formatDate(time, 'YYYY-MM-DD HH:mm:ss'),
              },
            ],
            empty: 'activity_77',
          },
          fillParent,
        ),
      },
      { width: 620, height: 700 },
    ),
    node_own: use(OwnPlace),
  },
);

/** Total scores of all raids, and the players who have defeated the admiral. */
export class QVDungeonRanking extends view('UI_DungeonRanking', layout) {
  protected override changesWith = ['S2C_RANK_RET', 'S2C_GLOBAL_GAERDAN_RET'] as const;

  protected override onLoad(): void {
    super.onLoad();
    this.ui.tab_ranking.onSelect = () => this.refresh();
    // The two row types name the player's ID differently: id in the scores, rid in the defeats.
    this.ui.list_score.onTap = ({ id }) => openProfile(id);
    this.ui.list_kill.onTap = ({ rid }) => openProfile(rid);
  }

  override refresh(): void {
    const { ui } = this;
    const { rankings, killRanking } = GameData.DungeonProxy;
    // Before the ranking has arrived, these defaults give an empty list and a rank of -1, which
    // stands for no place.
    const { objs = [], self_rank = -1, self_obj } = rankings.get(RaidRanking.Score) ?? {};
    const { name, chapter_score } = GameData.UserProxy.userInfo;
    const isScore = ui.tab_ranking.selected === 0;
    // The headline names the first entry; an empty list leaves this undefined and leads to
    // dungeon_53.
    const [last] = killRanking;
    ui.list_score.active = isScore;
    ui.list_kill.active = !isScore;
    if (isScore) ui.lab_headline.say('dungeon_37', { name });
    else if (last) ui.lab_headline.say('dungeon_52', { name: last.name });
    else ui.lab_headline.say('dungeon_53');
    // The hidden list is filled as well, so it is current when its tab is selected.
    ui.list_score.show(objs);
    ui.list_kill.show(killRanking);
    // Ranks start at 0: a rank of 0 reads 1, and -1 reads 9999+.
    const place: Text = ['dungeon_35', { num: self_rank < 0 ? '9999+' : self_rank + 1 }];
    // With || a ranked score of 0 also falls back to the score in the user's info, not just a
    // missing one.
    const score: Text = ['dungeon_56', { num: self_obj?.data[0] || chapter_score }];
    // The defeats have no own place, so the row gets an empty list.
    ui.node_own.show(isScore ? [place, score] : []);
  }
}
