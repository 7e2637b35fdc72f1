/*
 * Draws one row of a list of players. `showMember` turns a `ClanMemberInfo` into a `Portrait` and
 * hands it to `show`, which fills the widgets; an applicant's row can call `show` directly with
 * fewer facts. `show` overwrites everything it is responsible for, so a cell can be reused for
 * another player. The buttons are separate and keep their actions until `setActions` is called
 * again.
 */
import { clock } from '../../core/clock';
import { phrase, type Text } from '../../core/phrases';
import { GameData } from '../../core/services';
import { minute } from '../../core/spans';
import { MemberFace } from '../../parts/MemberFace';
import type { Look } from '../../parts/PlayerFigure';
import { openProfile } from '../../parts/rankedList';
import { group, label, picture, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import type { ClanMemberInfo } from './ClanInfo';
import { absenceOf } from './ClanManageProxy';
import { rankPicture, rankWord } from './rules';
import { constructions } from './tables';

/**
 * Shared by the labels that line up to the right of the face.
 */
const words = { left: 148, align: 'start' } as const;

const layout = group(
  {
    img_ground: skin('row', fillParent),
    face_member: use(MemberFace, { left: 12, centerY: 0 }),
    img_rank: picture('', { size: [44, 44], left: 4, top: 8 }),
    lab_name: label('item', '', { ...words, top: 10, maxWidth: 454 }),
    lab_power: label('note', '', { ...words, top: 48, maxWidth: 232 }),
    lab_lv: label('note', '', { left: 388, top: 48, align: 'start', maxWidth: 214 }),
    lab_contribution: label('note', '', { ...words, top: 78, maxWidth: 256 }),
    lab_build: label('note', '', { right: 14, top: 78, maxWidth: 194, align: 'end' }),
    lab_login: label('note', '', { ...words, top: 108, maxWidth: 310 }),
    btn_act: button('', { small: true, kind: 'secondary', right: 14, bottom: 12, width: 132 }),
    btn_refuse: button('clan_90_button', {
      small: true,
      kind: 'quiet',
      right: 154,
      bottom: 12,
      width: 120,
      hidden: true,
    }),
  },
  { width: 616, height: 178 },
);

/**
 * Picks the largest fitting unit and rounds down: 90 minutes give 1 hour, 1500 minutes give 25
 * hours and so 1 day. A member online has an absence of 0 and gets 0 minutes.
 */
function lastSeen(member: ClanMemberInfo): Text {
  const minutes = Math.floor(absenceOf(member) / minute);
  const hours = Math.floor(minutes / 60);
  if (hours >= 24) return ['clan_67', { day: Math.floor(hours / 24) }];
  return hours > 0 ? ['clan_65', { hour: hours }] : ['clan_66', { minute: minutes }];
}

/**
 * What a row needs, independent of `ClanMemberInfo`, so that players who aren't members can be
 * shown too.
 */
interface Portrait {
  rid: number;
  name: string;
  look: Look;
  /** Power and rank at court first. */
  facts: readonly Text[];
  isOwn?: boolean;
  /** Type of today's construction. */
  built?: number;
  rank?: number;
}

const rareColor = '#7A2E96';

/** A member or an applicant. */
export class MemberCell extends piece(layout) {
  show({ rid, name, look, facts, isOwn = false, built = 0, rank }: Portrait): void {
    const { ui } = this;
    ui.face_member.show(look, false, () => openProfile(rid));
    ui.lab_name.text = name;
    ui.img_ground.path = `skin/${isOwn ? 'rowOwn' : 'row'}`;
    // Tested against undefined because a rank of 0 has to reach `rankPicture` like any other.
    ui.img_rank.path = rank === undefined ? '' : rankPicture(rank);
    // No construction, or an unknown type, empties the label, which also removes the text of the
    // player shown before.
    ui.lab_build.text = constructions.get(built)?.name ?? '';
    ui.lab_build.color = built > 2 ? rareColor : tones.good;
    // Facts fill the labels in this order. Two facts use `lab_power` and `lab_lv` and hide the
    // other two labels; a fifth would not be shown.
    for (const [at, line] of [ui.lab_power, ui.lab_lv, ui.lab_contribution, ui.lab_login].entries()) {
      line.active = at < facts.length;
      if (facts[at]) line.say(...facts[at]);
    }
  }

  showMember(member: ClanMemberInfo): void {
    const { UserProxy, ItemProxy, LevelProxy } = GameData;
    const { rid, name, type, lv, member_id, title_id, battleValue, maxContribution, building, builtAt } =
      member;
    const isOwn = rid === UserProxy.userInfo.roleID;
    // The player's own unspent contribution comes from the item count, which doesn't depend on
    // when the member list was last loaded.
    const left = isOwn ? ItemProxy.getItemCount('personal_contribution') : member.contribution;
    // A construction is passed on only if its day is today, the same test as `builtToday` in
    // `ClanProxy`; one from yesterday becomes 0 and shows no label.
    this.show({
      rid,
      name: phrase('clan_member', { name, rank: rankWord(type) }),
      look: { memberId: member_id, lv, titleId: title_id },
      isOwn,
      rank: type,
      built: builtAt && clock.deltaDay(0, builtAt) === 0 ? building : 0,
      facts: [
        ['clan_59', { num: battleValue }],
        ['clan_60', { lv: LevelProxy.getLvConfig(lv).name }],
        ['clan_61', { cur: left, all: maxContribution }],
        ['clan_62', { time: phrase(...lastSeen(member)) }],
      ],
    });
  }

  /** Sets the buttons' actions. A button without one is hidden. */
  setActions(key: string, act: (() => void) | undefined, refuse?: () => void): void {
    const { btn_act, btn_refuse } = this.ui;
    btn_act.active = act !== undefined;
    btn_act.say(key);
    btn_act.onTap = act;
    // Leaving out `refuse` hides the button again and drops an action set for an earlier player.
    btn_refuse.active = refuse !== undefined;
    btn_refuse.onTap = refuse;
  }
}
