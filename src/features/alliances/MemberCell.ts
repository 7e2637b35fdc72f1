import { clock } from '../../core/clock';
import { phrase, type Text } from '../../core/phrases';
import { GameData } from '../../core/services';
import { type Look, playerFigure } from '../../parts/PlayerFigure';
import { openProfile } from '../../parts/rankedList';
import { clip, group, label, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { whole } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tapArea } from '../../widgets/tapArea';
import type { ClanMemberInfo } from './ClanInfo';
import { absenceOf } from './ClanManageProxy';
import { rankWord } from './rules';
import { constructions } from './tables';

const layout = group(
  {
    img_ground: skin('row', whole),
    img_band: skin('well', { left: 0, right: 0, top: 0, height: 46 }),
    mask_body: clip(
      {
        img_inset: skin('inset', whole),
        node_body: playerFigure('small', { width: 118, centerX: 0, top: 8 }),
      },
      { left: 12, top: 10, width: 122, height: 134, shape: { radius: 12 } },
    ),
    btn_body: tapArea({ left: 12, top: 10, width: 122, height: 134 }),
    lab_name: label('smallButton', '', { left: 144, top: 8, align: 'start', maxWidth: 346 }),
    node_build: group(
      {
        lab_build: label('smallNumberOnLacquer', '', {
          right: 0,
          centerY: 0,
          width: 112,
          lines: 2,
          align: 'end',
        }),
      },
      { right: 8, top: 0, width: 112, height: 46 },
    ),
    lab_power: label('note', '', { left: 148, top: 54, align: 'start', maxWidth: 234 }),
    lab_lv: label('note', '', { left: 388, top: 54, align: 'start', maxWidth: 218 }),
    lab_contribution: label('note', '', { left: 148, top: 84, align: 'start', maxWidth: 310 }),
    lab_login: label('note', '', { left: 148, top: 114, align: 'start', maxWidth: 310 }),
    btn_act: button('', { small: true, kind: 'secondary', right: 14, bottom: 6, width: 132 }),
    btn_refuse: button('clan_90_button', {
      small: true,
      kind: 'quiet',
      right: 154,
      bottom: 6,
      width: 120,
      hidden: true,
    }),
  },
  { width: 616, height: 154 },
);

/** When a member was last here. */
export function lastSeen(member: ClanMemberInfo): Text {
  const minutes = Math.floor(absenceOf(member) / 60_000);
  const hours = Math.floor(minutes / 60);
  if (hours >= 24) return ['clan_67', { day: Math.floor(hours / 24) }];
  return hours > 0 ? ['clan_65', { hour: hours }] : ['clan_66', { minute: minutes }];
}

interface Portrait {
  rid: number;
  name: string;
  look: Look;
  /** His power and rank at court, then what else there is to say. */
  facts: readonly Text[];
  isOwn?: boolean;
  /** The type of the construction of today. */
  built?: number;
}

const bright = '#FFF996';
const white = '#FFFEFD';

/** Somebody of the alliance, or who would like to be. */
export class MemberCell extends piece(layout) {
  show({ rid, name, look, facts, isOwn = false, built = 0 }: Portrait): void {
    const { ui } = this;
    ui.node_body.show(look);
    ui.btn_body.onTap = () => openProfile(rid);
    ui.lab_name.text = name;
    ui.lab_name.color = isOwn ? bright : white;
    ui.lab_build.text = constructions.get(built)?.name ?? '';
    ui.lab_build.color = built > 2 ? '#EB67FF' : '#3DFE58';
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
    const left = isOwn ? ItemProxy.getItemCount('personal_contribution') : member.contribution;
    this.show({
      rid,
      name: `${name} (${rankWord(type)})`,
      look: { memberId: member_id, lv, titleId: title_id },
      isOwn,
      built: builtAt && clock.deltaDay(0, builtAt) === 0 ? building : 0,
      facts: [
        ['clan_59', { num: battleValue }],
        ['clan_60', { lv: LevelProxy.getLvConfig(lv).name }],
        ['clan_61', { cur: left, all: maxContribution }],
        ['clan_62', { time: phrase(...lastSeen(member)) }],
      ],
    });
  }

  /** What can be done with him; without it there is no button. */
  offer(key: string, act: (() => void) | undefined, refuse?: () => void): void {
    const { btn_act, btn_refuse } = this.ui;
    btn_act.active = act !== undefined;
    btn_act.say(key);
    btn_act.onTap = act;
    btn_refuse.active = refuse !== undefined;
    btn_refuse.onTap = refuse;
  }
}
