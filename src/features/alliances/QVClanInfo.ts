import { GameData } from '../../core/services';
import { sortBy } from '../../core/sort';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, skin } from '../../widgets/build';
import { list } from '../../widgets/list';
import { whole } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import type { ClanMemberInfo } from './ClanInfo';
import { rankWord } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVClanInfo: { id: number };
  }
}

const rowLayout = group(
  {
    img_row: skin('row', whole),
    lab_name: label('item', '', { left: 24, centerY: 0, align: 'start', maxWidth: 330 }),
    lab_rank: label('body', '', { right: 24, centerY: 0, align: 'end', maxWidth: 200 }),
  },
  { width: 600, height: 60 },
);

class MemberRow extends piece(rowLayout) {
  show({ name, type }: ClanMemberInfo): void {
    this.ui.lab_name.text = name;
    this.ui.lab_rank.text = rankWord(type);
  }
}

const fact = { align: 'start', maxWidth: 306 } as const;

const layout = dialog(
  'QVClanInfo',
  { title: 'clan_77_title', gap: 16 },
  {
    lab_name: label('name', '', { width: 600 }),
    node_facts: group(
      {
        lab_exp: label('body', '', { ...fact, left: 0, top: 0 }),
        lab_wealth: label('body', '', { ...fact, left: 312, top: 0, maxWidth: 288 }),
        lab_power: label('body', '', { ...fact, left: 0, top: 38 }),
        lab_members: label('body', '', { ...fact, left: 312, top: 38 }),
      },
      { width: 600, height: 72 },
    ),
    node_words: column(
      {
        img_words: skin('inset', whole),
        lab_declaration: label('body', '', { width: 560, lines: 3, align: 'start', mayBeCut: true }),
      },
      { width: 600, padding: [20, 14] },
    ),
    node_heads: group(
      {
        lab_member: label('note', 'clan_96_title', { left: 24, centerY: 0, align: 'start' }),
        lab_rank: label('note', 'clan_97_title', { right: 24, centerY: 0, align: 'end' }),
      },
      { width: 600, height: 30 },
    ),
    list_member: list(MemberRow, { width: 608, maxHeight: 520, gap: 8, padding: 4 }),
  },
);

/** An alliance as everybody may see it. */
export class QVClanInfo extends view('UI_QVClanInfo', layout) {
  override refresh(): void {
    const { ui } = this;
    const clan = GameData.ClanProxy.getClan(this.params.id);
    ui.lab_name.say('clan_98', { name: clan.name, lv: clan.lv });
    ui.lab_exp.say('clan_99', { exp: clan.exp, all: clan.expLimit });
    ui.lab_wealth.say('clan_100', { money: clan.wealth });
    ui.lab_power.say('clan_101', { number: clan.battleValue });
    ui.lab_members.say('clan_103', { cur: clan.memberNumber, all: clan.memberLimit });
    ui.node_words.active = clan.declaration !== '';
    ui.lab_declaration.say('clan_102', { text: clan.declaration });
    const members = sortBy([...clan.members.values()], ({ type }) => type);
    ui.list_member.show(members, (cell, member) => cell.show(member));
  }
}
