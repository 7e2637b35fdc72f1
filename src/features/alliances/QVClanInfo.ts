/*
 * Displays the profile of the alliance whose id is in `params`, which need not be the player's
 * own. `refresh` takes the alliance from `ClanProxy` without requesting anything, then fills the
 * portrait caption, four facts, the declaration and the member list. Each `MemberRow` derives its
 * picture and word from the member's rank, the same value that orders the list.
 */
import { GameData } from '../../core/services';
import { sortBy } from '../../core/sort';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, skin } from '../../widgets/build';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import type { ClanMemberInfo } from './ClanInfo';
import { clanPortrait } from './clanPortrait';
import { Fact } from './Fact';
import { rankPicture, rankWord } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVClanInfo: { id: number };
  }
}

const rowLayout = group(
  {
    img_row: skin('row', fillParent),
    img_rank: picture('', { size: [48, 48], left: 14, centerY: 0 }),
    lab_name: label('item', '', { left: 76, centerY: 0, align: 'start', maxWidth: 310 }),
    lab_rank: label('body', '', { right: 24, centerY: 0, align: 'end', maxWidth: 180 }),
  },
  { width: 600, height: 64 },
);

class MemberRow extends piece(rowLayout) {
  show({ name, type }: ClanMemberInfo): void {
    this.ui.img_rank.path = rankPicture(type);
    this.ui.lab_name.text = name;
    this.ui.lab_rank.text = rankWord(type);
  }
}

/**
 * The headings in `node_heads` repeat the width of 600 and the offsets of `rowLayout`, 76 from the
 * left and 24 from the right, so that they stand over their columns. Change both together.
 */
const layout = dialog(
  'QVClanInfo',
  { title: 'clan_77_title', gap: 14 },
  {
    node_portrait: clanPortrait,
    node_facts: group(
      {
        node_exp: use(Fact, { left: 0, top: 0 }),
        node_members: use(Fact, { left: 362, top: 0 }),
        node_power: use(Fact, { left: 0, top: 42 }),
        node_wealth: use(Fact, { left: 312, top: 42 }),
      },
      { width: 612, height: 76 },
    ),
    node_words: column(
      {
        img_words: skin('inset', fillParent),
        lab_declaration: label('body', '', { width: 560, lines: 3, align: 'start', mayBeCut: true }),
      },
      { width: 600, padding: [20, 12] },
    ),
    node_heads: group(
      {
        lab_member: label('note', 'clan_96_title', { left: 76, centerY: 0, align: 'start' }),
        lab_rank: label('note', 'clan_97_title', { right: 24, centerY: 0, align: 'end' }),
      },
      { width: 600, height: 28 },
    ),
    list_member: list(MemberRow, { width: 608, maxHeight: 420, gap: 8, padding: 4, fadesInto: 'panel' }),
  },
);

/** An alliance's public profile. */
export class QVClanInfo extends view('UI_QVClanInfo', layout) {
  override refresh(): void {
    const { ui } = this;
    const clan = GameData.ClanProxy.getClan(this.params.id);
    ui.lab_portrait.say('clan_98', { name: clan.name, lv: clan.lv });
    // A limit of 0 shows as `max`. With 120 points and a limit of 500 the phrase gets 120 and 500;
    // with a limit of 0 it gets 120 and `max`.
    ui.node_exp.show('star', ['clan_99', { exp: clan.exp, all: clan.expLimit || 'max' }], 314);
    ui.node_members.show('friends', ['clan_103', { cur: clan.memberNumber, all: clan.memberLimit }], 210);
    ui.node_power.show('fight', ['clan_101', { number: clan.battleValue }], 264);
    ui.node_wealth.show('coin', ['clan_100', { money: clan.wealth }], 260);
    // Hides the whole inset, background included, so an alliance without a declaration shows no
    // blank panel.
    ui.node_words.active = clan.declaration !== '';
    ui.lab_declaration.say('clan_102', { text: clan.declaration });
    // `members` is a map, so its values are spread into a new array. Sorting that array leaves the
    // order in the proxy's map untouched. The key is the numeric rank, with no further key for
    // members of equal rank.
    const members = sortBy([...clan.members.values()], ({ type }) => type);
    ui.list_member.show(members, (cell, member) => cell.show(member));
  }
}
