/*
 * Lists alliances in ranking order in a dialog and shows the player's own alliance with its place
 * underneath. ClanJoinProxy supplies the ordered ids and the own place, while ClanProxy supplies
 * the details that each row looks up by id. Rows also offer to apply or to cancel an application,
 * depending on whether the player belongs to an alliance. Places count from zero in the data and
 * from one on the screen.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { rankingGrade, rankingGradeBg } from '../../game/paths';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tabs } from '../../widgets/tabs';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVClanRanking: object;
  }
}

const cellLayout = group(
  {
    img_ground: picture('', fillParent),
    img_medal: picture('', { size: [60, 72], left: 14, centerY: 0 }),
    lab_place: label('number', '', { left: 14, centerY: 0, width: 60 }),
    lab_name: label('item', '', { left: 92, top: 12, align: 'start', maxWidth: 360 }),
    lab_chief: label('note', '', { left: 92, top: 46, align: 'start', maxWidth: 360 }),
    img_banner: picture('scene/clan/way/create', { size: [92, 92], right: 34, centerY: 0 }),
    lab_members: label('note', '', { left: 92, top: 76, align: 'start', maxWidth: 170 }),
    lab_power: label('note', '', { left: 268, top: 76, align: 'start', maxWidth: 182 }),
    btn_apply: button('clan_136', { small: true, right: 14, centerY: 0, width: 140 }),
    btn_cancel: button('clan_137', { small: true, kind: 'quiet', right: 14, centerY: 0, width: 140 }),
  },
  { width: 616, height: 112 },
);

/** An alliance and its place. A tap opens its profile. */
class ClanCell extends piece(cellLayout) {
  /**
   * Sets each property in both of its states, so a cell shown again for another alliance keeps
   * nothing of the former one. Places 0 to 2 get a medal and no number; place 3 gets no medal and
   * reads "4".
   */
  show(id: number, place: number): void {
    const { ui } = this;
    const { ClanProxy } = GameData;
    const clan = ClanProxy.getClan(id);
    const hasMedal = place < 3;
    const isFree = ClanProxy.clanID === 0;
    const hasApplied = ClanProxy.applyClans.includes(id);
    // The medal background wins over the mark for the own alliance: at place 1 the own row looks
    // like any second place, at place 5 it gets skin/rowOwn.
    ui.img_ground.path = !hasMedal && id === ClanProxy.clanID ? 'skin/rowOwn' : rankingGradeBg(place);
    ui.img_medal.path = hasMedal ? rankingGrade(place) : '';
    ui.lab_place.text = hasMedal ? '' : String(place + 1);
    ui.lab_name.say('clan_111', { name: clan.name, lv: clan.lv });
    ui.lab_chief.say('clan_112', { name: clan.masterName });
    ui.lab_power.say('clan_113', { number: clan.battleValue });
    ui.lab_members.say('clan_114', { cur: clan.memberNumber, all: clan.memberLimit });
    // These three share the right edge, so exactly one is active: the banner for a player with an
    // alliance, otherwise apply or cancel, depending on applyClans.
    ui.img_banner.active = !isFree;
    ui.btn_apply.active = isFree && !hasApplied;
    ui.btn_cancel.active = isFree && hasApplied;
    // The handlers are replaced on each call because they capture the id of the alliance now in
    // the row.
    ui.btn_apply.onTap = () => void GameData.ClanJoinProxy.applyAddClan(id);
    ui.btn_cancel.onTap = () => void GameData.ClanJoinProxy.cancelAddClan(id);
    this.onTap = () => void showDetails(id);
  }
}

async function showDetails(id: number): Promise<void> {
  // The profile opens once findClan has succeeded; a failed lookup leaves the ranking as it is.
  if (await GameData.ClanJoinProxy.findClan(id)) ports.open('UI_QVClanInfo', { id });
}

const layout = dialog(
  'QVClanRanking',
  { title: 'clan_104_title', gap: 16 },
  {
    tab_kind: tabs(['clan_105_button', 'clan_106_button'], { width: 480 }),
    list_clan: list(ClanCell, { width: 624, height: 800, gap: 8, padding: 4, empty: 'clan_110' }),
    node_own: column(
      {
        img_own: skin('namePlate', fillParent),
        lab_own: label('plate', '', { maxWidth: 560 }),
        lab_place: label('noteOnLacquer', '', { maxWidth: 560 }),
      },
      { width: 616, padding: [20, 12], gap: 4 },
    ),
  },
);

const unranked = '999+';

/** The server's alliances. Players without one can apply here. */
export class QVClanRanking extends view('UI_QVClanRanking', layout) {
  protected override readonly changesWith = ['ClanChange'] as const;

  override start(): void {
    // There are no alliance wars yet.
    this.ui.tab_kind.enable(1, false, 'common_1');
  }

  override refresh(): void {
    const { ui } = this;
    const { ClanProxy, ClanJoinProxy } = GameData;
    const { ownPlace, ranking } = ClanJoinProxy;
    ui.node_own.active = ClanProxy.clanID !== 0;
    // Both labels are filled even while node_own is hidden, so getMyClan has to return an object
    // for a player without an alliance too.
    ui.lab_own.say('clan_115', { name: ClanProxy.getMyClan().name });
    // A negative ownPlace means no place in the ranking and gives "999+"; 0 gives 1.
    ui.lab_place.say('clan_116', { number: ownPlace < 0 ? unranked : ownPlace + 1 });
    // The ranking holds bare ids, and the index within it serves as the place.
    ui.list_clan.show(ranking, (cell, id, place) => cell.show(id, place));
  }
}
