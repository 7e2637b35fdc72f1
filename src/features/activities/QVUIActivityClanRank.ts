/*
 * Shows two rankings of one contest: the alliances on top and the members of the player's own
 * alliance below, each followed by a line for the player's side. Everything is drawn in refresh
 * from what the proxies already hold. Only a tap on an alliance loads something, and its answer
 * goes to a separate dialog.
 */
import { formatResourceNum } from '../../core/numbers';
import { phrase, type Text } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { GlobalRankObj } from '../../net/protocol/messages';
import { OwnPlace } from '../../parts/OwnPlace';
import { openProfile, rankedList } from '../../parts/rankedList';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { group, label, skin } from '../../widgets/build';
import { fillParent } from '../../widgets/part';
import { use } from '../../widgets/piece';
import type { Member } from './ActivityClanProxy';
import { measureOf, rankingOf } from './standings';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityClanRank: { id: number };
  }
}

const layout = dialog(
  'QVUIActivityClanRank',
  { title: 'activity_41', gap: 14 },
  {
    lab_type: label('note', '', { width: 600 }),
    list_clan: rankedList<GlobalRankObj>(
      {
        places: 'activity_15',
        empty: 'activity_77',
        isBlueSecond: true,
        columns: [
          { title: 'activity_42', content: ({ name }) => name },
          {
            title: 'activity_14',
            as: 'number',
            // An entry may come without values, in which case it counts as 0.
            content: ({ data: [value = 0] }) => formatResourceNum(value),
          },
        ],
        isOwn: ({ id }) => id === GameData.UserProxy.userInfo.guildID,
      },
      { width: 620, height: 340 },
    ),
    node_ownClan: use(OwnPlace),
    node_members: group(
      {
        list_member: rankedList<Member>(
          {
            places: 'activity_15',
            columns: [
              { title: 'activity_47', content: ({ name }) => name },
              { title: 'activity_14', as: 'number', content: ({ progress }) => formatResourceNum(progress) },
            ],
            isOwn: ({ rid }) => rid === GameData.UserProxy.userInfo.roleID,
          },
          fillParent,
        ),
        img_fade: skin('paperFade', { left: 0, right: 0, bottom: 0, height: 36 }),
        lab_none: label('note', '', { centerX: 0, centerY: 0, width: 560, lines: 2 }),
      },
      { width: 620, height: 316 },
    ),
    node_own: use(OwnPlace),
  },
);

/** Ranking of the alliances in a contest, and of the members of the player's own. */
export class QVUIActivityClanRank extends view('UI_ActivityClanRank', layout) {
  /**
   * ActivityClanProxy sends this event after storing a new member list.
   */
  protected override changesWith = ['ActivityChange'] as const;

  protected override onLoad(): void {
    super.onLoad();
    // Taps differ by list: an alliance leads to its members, a member to a profile.
    this.ui.list_clan.onTap = (clan) => void this.showMembers(clan);
    this.ui.list_member.onTap = ({ rid }) => openProfile(rid);
  }

  /**
   * Works for any alliance in the list. Here id is the contest and clanId the alliance, and the
   * request needs them in that order.
   */
  private async showMembers({ id: clanId, name }: GlobalRankObj): Promise<void> {
    const { id } = this.params;
    const data = await this.whileValid(GameData.ActivityClanProxy.requestMembers(id, clanId));
    // Without an answer nothing opens. The data is handed over directly, since the proxy does not
    // keep lists of other alliances.
    if (data) ports.open('UI_ActivityClanMemberRank', { data, id, name });
  }

  override refresh(): void {
    const { ui } = this;
    const { id } = this.params;
    const { ActivityClanProxy, UserProxy } = GameData;
    const { guildID, guildName, name, roleID } = UserProxy.userInfo;
    const contest = ActivityClanProxy.getActivity(id);
    const own = contest?.ranking?.self_obj;
    const members = ActivityClanProxy.getMembers(id);
    // Missing if the player has no alliance or the list is not loaded; the line below then uses
    // the name from userInfo and a progress of 0.
    const player = members.find(({ rid }) => rid === roleID);
    const type = measureOf(id);
    ui.lab_type.text = type;
    ui.list_clan.show(rankingOf(id));
    // Builds the line with the amount reached, used for both the alliance and the player so that
    // they name the same measure.
    const reached = (value: number): Text => ['activity_44', { type, number: formatResourceNum(value) }];
    // Names fall back with ||, so an empty one is replaced too, at last by a phrase for having no
    // alliance. The value falls back with ??, so a ranked value of 0 is kept and not replaced by
    // the contest's progress.
    ui.node_ownClan.show([
      ['activity_43', { name: own?.name || guildName || phrase('activity_74') }],
      reached(own?.data[0] ?? contest?.progress ?? 0),
    ]);
    ui.node_own.show([['activity_45', { name: player?.name || name }], reached(player?.progress ?? 0)]);
    ui.list_member.show(members);
    ui.lab_none.active = members.length === 0;
    // Tells an alliance without entries apart from having no alliance at all.
    ui.lab_none.say(guildID > 0 ? 'activity_77' : 'activity_78');
  }
}
