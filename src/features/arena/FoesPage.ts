import { formatResourceNum } from '../../core/numbers';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { group, label } from '../../widgets/build';
import { button } from '../../widgets/button';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import type { Foe } from './GrudgeProxy';
import { formatWhen, line, number, rule } from './grudges';

const row = group(
  {
    node_num: number,
    lab_name: label('item', '', { ...line, top: 14 }),
    lab_time: label('note', '', { right: 0, top: 18, align: 'end', maxWidth: 104 }),
    lab_lv: label('body', '', { ...line, top: 52 }),
    lab_power: label('body', '', { ...line, top: 86 }),
    btn_revenge: button('yamen_131', { small: true, right: 6, top: 60, width: 172 }),
    img_rule: rule,
  },
  { width: 624, height: 136 },
);

class FoeCell extends piece(row) {
  show(foe: Foe, index: number): void {
    const { ui } = this;
    const { rid: id, name, lv, combat, time } = foe;
    ui.lab_num.text = String(index + 1);
    ui.lab_name.say('yamen_4', { name, id });
    ui.lab_time.say(...formatWhen(time));
    ui.lab_lv.say('yamen_68', { name: GameData.LevelProxy.getLvConfig(lv).name });
    ui.lab_power.text = phrase('mainuser_1') + formatResourceNum(combat);
    ui.btn_revenge.onTap = () => {
      if (GameData.YaMenProxy.isFighting) ports.toast('yamen_89');
      else ports.open('UI_YaMenZdList', { type: 1, player_data: foe });
    };
  }
}

const layout = group({ list_foe: list(FoeCell, { ...fillParent, empty: 'yamen_119' }) }, fillParent);

/** Players whose heroes have come to fight, for revenge. */
export class FoesPage extends piece(layout) {
  override start(): void {
    this.ui.list_foe.show(GameData.GrudgeProxy.foes, (cell, foe, at) => cell.show(foe, at));
  }
}
