/*
 * Lists the visits recorded by GrudgeProxy, one numbered row each, and then marks them as read.
 * The page hands the whole list over once in `start`, and each cell turns its visit into phrases
 * and a score.
 */
import { GameData } from '../../core/services';
import type { UserYamen } from '../../net/protocol/messages';
import { group, label, picture } from '../../widgets/build';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { formatWhen, line, number, rule } from './grudges';
import { FightType, lossPerHero } from './rules';

const row = group(
  {
    node_num: number,
    lab_name: label('item', '', { ...line, top: 14 }),
    lab_time: label('note', '', { right: 0, top: 18, align: 'end', maxWidth: 104 }),
    lab_text: label('body', '', { left: 68, top: 52, width: 384, lines: 2, align: 'start' }),
    node_score: group(
      {
        img_stamp: picture('scene/grudges/stamp', fillParent),
        lab_score: label('item', '', { centerX: 0, centerY: 0, maxWidth: 136, color: tones.bad }),
      },
      { right: 0, top: 64, width: 158, height: 52 },
    ),
    img_rule: rule,
  },
  { width: 624, height: 136 },
);

/** A visit, and the points that it cost. */
class VisitCell extends piece(row) {
  /**
   * Sets every text of the row, so nothing from a visit shown earlier can remain in the cell.
   */
  show(visit: UserYamen['defense_list'][number], index: number): void {
    const { ui } = this;
    const { rid: id, name, hero_id, kill_count: num, is_kill_all, fight_type, time } = visit;
    // The first phrase of each pair is for a partial defeat, the second for `is_kill_all`.
    const [some, all] = fight_type === FightType.Arrest ? ['yamen_53', 'yamen_54'] : ['yamen_5', 'yamen_6'];
    // Without a template for the hero, the sentence is built with an empty name.
    const hero = GameData.HeroProxy.getHeroTemplate(hero_id)?.name ?? '';
    ui.lab_num.text = String(index + 1);
    ui.lab_name.say('yamen_4', { name, id });
    ui.lab_time.say(...formatWhen(time));
    ui.lab_text.say(is_kill_all ? all! : some!, { name: hero, num });
    // With no heroes beaten, `-num` would be negative zero, which some number formatters print as
    // "-0". Otherwise the loss is negative: 3 heroes at 2 points each would give -6.
    ui.lab_score.say('yamen_55', { num: num === 0 ? 0 : -num * lossPerHero(fight_type) });
  }
}

const layout = group({ list_visit: list(VisitCell, { ...fillParent, empty: 'yamen_118' }) }, fillParent);

/** All visits. Opening the page marks them as read. */
export class VisitsPage extends piece(layout) {
  override start(): void {
    const { GrudgeProxy } = GameData;
    this.ui.list_visit.show(GrudgeProxy.visits, (cell, visit, at) => cell.show(visit, at));
    GrudgeProxy.readVisits();
  }
}
