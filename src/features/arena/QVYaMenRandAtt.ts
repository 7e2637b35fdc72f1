/*
 * Sells one bonus out of the offers in the yamen record, each keyed by its grade. refresh fills an
 * OfferCell per offer and shows the hero's current bonuses, health and means of payment. A tap on
 * a cell's button goes to buy, which asks YaMenProxy for the purchase, redraws, pulses the numbers
 * that have grown and closes the popup after a delay. The toggle writes YaMenProxy.hidesOffers,
 * which decides whether the popup opens by itself after a victory.
 */
import { formatItemNum } from '../../core/numbers';
import { GameData } from '../../core/services';
import { run, scale, sequence } from '../../engine/motion';
import { time } from '../../engine/time';
import { imgFilePath, itemAndResourceIcon, itemIcon } from '../../game/paths';
import type { UserYamen } from '../../net/protocol/messages';
import { popup } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, fillColor, group, label, picture, row, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { check } from '../../widgets/check';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { progress } from '../../widgets/progress';
import { tones } from '../../widgets/roles';
import { several } from '../../widgets/several';
import type { TextLabel } from '../../widgets/textLabel';
import { BonusKind } from './rules';
import { pillItem } from './YaMenProxy';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_YaMenTempAtt: object;
  }
}

/**
 * Both node_buy and node_bought sit at the bottom; OfferCell.show decides which of them is
 * visible.
 */
const offer = group(
  {
    img_helper: picture('', { size: [208, 260], centerX: 0, top: 0 }),
    img_icon: picture('', { size: [64, 64], centerX: 0, top: 240 }),
    lab_name: label('item', '', { width: 184, lines: 2, centerX: 0, top: 308 }),
    lab_effect: label('heading', '', { width: 184, centerX: 0, top: 376, color: tones.good }),
    node_buy: column(
      {
        node_price: row(
          {
            lab_cost: label('note', 'yamen_152'),
            img_price: picture('', { size: [40, 40] }),
            lab_price: label('number'),
          },
          { gap: 6 },
        ),
        btn_buy: button('yamen_132', { width: 172 }),
      },
      { centerX: 0, bottom: 16, gap: 6 },
    ),
    node_bought: row(
      { img_tick: skin('checkOn', { width: 44, height: 44 }), lab_bought: label('heading', 'yamen_104') },
      { centerX: 0, bottom: 40, gap: 10, hidden: true },
    ),
  },
  { width: 208, height: 554 },
);

/** Names by grade, effect and icon of each kind of bonus. */
const looks: Record<number, { names: readonly string[]; effect: string; icon: string }> = {
  [BonusKind.Attack]: { names: ['yamen_25', 'yamen_26', 'yamen_27'], effect: 'yamen_31', icon: 'atk' },
  [BonusKind.Health]: { names: ['yamen_22', 'yamen_23', 'yamen_24'], effect: 'yamen_33', icon: 'hp' },
  [BonusKind.Skill]: { names: ['yamen_28', 'yamen_29', 'yamen_30'], effect: 'yamen_32', icon: 'skill' },
};

type Offer = UserYamen['map_rand_attribute'][string];

/** A bonus with its price. */
class OfferCell extends piece(offer) {
  /**
   * Fills the cell for a grade from 1 to 3. The type must be a key of looks, or reading its names
   * throws.
   */
  show(grade: number, { type, percent, is_got }: Offer, isOpen: boolean, buy: () => void): void {
    const { ui } = this;
    const { names, effect, icon } = looks[type]!;
    const { pills, cost } = GameData.YaMenProxy.priceOf(grade);
    ui.img_helper.path = `scene/stall/${type}`;
    // An attack bonus of grade 2 gives atk2_icon, while the helper's picture above depends on the
    // type alone.
    ui.img_icon.path = imgFilePath(`vamdo/yamen/yamen.plist/${icon}${grade}_icon`);
    // Grades count from 1 but the names from 0, so grade 3 takes names[2].
    ui.lab_name.say(names[grade - 1]!);
    // The percentage is stored in hundredths and rounded down: 1250 is shown as 12.
    ui.lab_effect.say(effect, { num: Math.floor(percent / 100) });
    ui.img_price.path = pills > 0 ? itemIcon(pillItem) : itemAndResourceIcon(cost.id);
    ui.lab_price.text = formatItemNum(cost.amount);
    // After a purchase isOpen is false for all cells, so the buttons vanish everywhere and only
    // the bought cell shows its tick.
    ui.node_buy.active = isOpen;
    ui.node_bought.active = is_got;
    ui.btn_buy.onTap = buy;
  }
}

/**
 * Shared by the three rows of node_state, which differ only in centerX.
 */
const bonus = { top: 8, gap: 8 };

/**
 * Columns are 218 apart: a cell's width of 208 plus the gap of 10. The dividers at -109 and 109
 * therefore lie halfway between cells, and the rows of node_state are centred below them at -218,
 * 0 and 218. Changing the cell's width or the gap means moving these too.
 */
const layout = popup('QVYaMenRandAtt', {
  node_stall: group(
    {
      img_stall: picture('scene/stall', { centerX: 0, top: 36 }),
      img_panel: skin('strip', { left: 4, right: 4, top: 402, bottom: 0 }),
      img_line1: fillColor(0xcdb07a, { centerX: -109, top: 440, width: 2, height: 240 }),
      img_line2: fillColor(0xcdb07a, { centerX: 109, top: 440, width: 2, height: 240 }),
      node_offers: several(OfferCell, { count: 3, gap: 10, centerX: 0, top: 142 }),
      node_title: group(
        {
          img_title: skin('plate', fillParent),
          lab_title: label('title', 'yamen_130', { centerX: 0, centerY: 0, maxWidth: 320 }),
        },
        { centerX: 0, top: 0, width: 430, height: 76 },
      ),
      btn_close: pictureButton('skin/close', { right: 0, top: 6 }),
      node_state: group(
        {
          img_state: skin('namePlate', fillParent),
          node_attack: row(
            {
              lab_attackCaption: label('noteOnLacquer', 'yamen_107'),
              lab_attack: label('numberOnLacquer'),
            },
            { ...bonus, centerX: -218 },
          ),
          node_skill: row(
            { lab_skillCaption: label('noteOnLacquer', 'yamen_108'), lab_skill: label('numberOnLacquer') },
            { ...bonus, centerX: 0 },
          ),
          node_health: row(
            {
              lab_healthCaption: label('noteOnLacquer', 'yamen_111'),
              lab_health: label('numberOnLacquer'),
            },
            { ...bonus, centerX: 218 },
          ),
          bar_health: progress({ kind: 'ours', height: 18, left: 20, right: 20, bottom: 16 }),
        },
        { left: 20, right: 20, top: 706, height: 92 },
      ),
      tog_hide: check('yamen_82', { left: 24, bottom: 16 }),
      node_purse: row(
        {
          img_purse: skin('pill', fillParent),
          img_gold: picture(itemAndResourceIcon('emoney'), { size: [40, 40] }),
          lab_gold: label('smallNumberOnLacquer'),
          img_pill: picture(itemIcon(pillItem), { size: [40, 40] }),
          lab_pill: label('smallNumberOnLacquer'),
        },
        { right: 24, bottom: 26, gap: 8, padding: [14, 0] },
      ),
    },
    { width: 688, height: 888, centerX: 0, centerY: 0 },
  ),
});

const beforeClosing = 1.5;
/**
 * Applies to each half of a pulse, growing and shrinking.
 */
const pulseDuration = 0.8;

/** Offers one of three bonuses before the next fight. */
export class QVYaMenRandAtt extends view('UI_YaMenTempAtt', layout) {
  protected override readonly changesWith = ['S2C_YAMEN_RET', 'ItemChange'] as const;

  override start(): void {
    const { tog_hide } = this.ui;
    const { YaMenProxy } = GameData;
    // The stored choice is set before onChange is attached, so showing it is not handled as a
    // change by the player.
    tog_hide.isOn = YaMenProxy.hidesOffers;
    tog_hide.onChange = (isOn) => {
      YaMenProxy.hidesOffers = isOn;
    };
  }

  override refresh(): void {
    const { ui } = this;
    const { YaMenProxy, ItemProxy } = GameData;
    const { record } = YaMenProxy;
    if (!record) return;
    // Whole-number keys are listed in ascending order, so the cells run from the lowest grade to
    // the highest.
    const offers = Object.entries(record.map_rand_attribute);
    // One purchase closes all offers: if grade 2 is bought, grades 1 and 3 can no longer be.
    const isOpen = offers.every(([, { is_got }]) => !is_got);
    ui.node_offers.show(offers, (cell, [grade, offer]) =>
      cell.show(Number(grade), offer, isOpen, () => void this.buy(Number(grade))),
    );
    // A base of zero counts as full health, which avoids dividing by zero. With 450 of 600 the
    // share is 0.75, shown as 75%.
    const health = record.hero_base_hp > 0 ? record.hero_hp / record.hero_base_hp : 1;
    ui.lab_attack.say('yamen_109', { num: YaMenProxy.bonus(BonusKind.Attack) });
    ui.lab_skill.say('yamen_110', { num: YaMenProxy.bonus(BonusKind.Skill) });
    ui.lab_health.text = `${Math.round(100 * health)}%`;
    ui.bar_health.show(health);
    ui.lab_gold.text = formatItemNum(ItemProxy.getItemCount('emoney'));
    ui.lab_pill.text = String(record.green_pill);
  }

  /**
   * Buys the bonus of this grade. If the purchase fails or the popup is gone by then, nothing is
   * redrawn and no closing is scheduled.
   */
  private async buy(grade: number): Promise<void> {
    const { YaMenProxy } = GameData;
    // A function, because the values are read twice, before and after the purchase. Its order must
    // match the list of labels in the loop below.
    const bonuses = () => [YaMenProxy.bonus(BonusKind.Attack), YaMenProxy.bonus(BonusKind.Skill)];
    const before = bonuses();
    if (!(await this.whileValid(YaMenProxy.buyBonus(grade)))) return;
    // Runs before the pulse, so that the labels already carry the new values when they grow.
    this.refresh();
    for (const [at, value] of bonuses().entries()) {
      // If attack rises from 20 to 35 and skill stays at 10, only lab_attack pulses. Health is not
      // compared, so buying it alone causes no pulse.
      if (value > before[at]!) this.pulse([this.ui.lab_attack, this.ui.lab_skill][at]!);
    }
    // Tied to the popup's scope, and the delay leaves time to see the new numbers.
    time.after(beforeClosing, () => this.close(), this.scope);
  }

  private pulse(number: TextLabel): void {
    run(number.scope, sequence(scale(number, pulseDuration, 1.5), scale(number, pulseDuration, 1)));
  }
}
