import { clock } from '../../core/clock';
import { phrase, type Text } from '../../core/phrases';
import { GameData } from '../../core/services';
import type { GlobalYamenNotice } from '../../net/protocol/messages';
import { titleTag } from '../../parts/TitleTag';
import { column, label, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { FightType } from './rules';

const stranger = 900001;

export function newsOf(notice: GlobalYamenNotice): Text {
  const { attack_hero_id, attack_is_kill_all, defense_name, attack_kill_count } = notice;
  const name = GameData.HeroProxy.getHeroTemplate(attack_hero_id || stranger)?.name ?? '';
  const values = { name, player: defense_name, num: attack_kill_count };
  return [attack_is_kill_all ? 'yamen_71' : 'yamen_70', values];
}

const layout = column(
  {
    img_ground: skin('row', fillParent),
    node_title: titleTag(),
    lab_name: label('item', '', { width: 380, align: 'start' }),
    lab_text: label('body', '', { width: 380, align: 'start', lines: 0 }),
    lab_time: label('note', '', { width: 380, align: 'start' }),
    btn_challenge: button('yamen_116', { small: true, kind: 'secondary', right: 20, centerY: 0, width: 170 }),
  },
  { width: 632, padding: [24, 16], gap: 4, across: 'start' },
);

/** A series between other players, with a button to challenge the attacker. */
export class NoticeCell extends piece(layout) {
  show(notice: GlobalYamenNotice, challenge: () => void): void {
    const { ui } = this;
    const { attack_name: name, attack_rid: id, fight_type, time } = notice;
    const note = fight_type === FightType.Arrest ? phrase('yamen_120') : '';
    ui.node_title.show(notice.attack_title_id);
    ui.lab_name.say('yamen_4', { name, id });
    ui.lab_text.text = phrase(...newsOf(notice)) + note;
    ui.lab_time.say('yamen_69', { time: clock.formatDate(time, 'YYYY-MM-DD HH:mm:ss') });
    ui.btn_challenge.active = id !== GameData.UserProxy.userInfo.roleID;
    ui.btn_challenge.onTap = challenge;
  }
}
