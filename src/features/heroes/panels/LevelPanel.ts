/*
 * Shows the player's money, the cost and progress of the next level, and a switch between one and
 * ten levels per tap. `show` picks the hero and draws, and `refresh` redraws from the proxies.
 * `fillUp` takes over the bar for a moment, and the `isFilling` flag keeps `refresh` from
 * overwriting it meanwhile.
 */
import { formatResourceNum } from '../../../core/numbers';
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { time } from '../../../engine/time';
import { itemInfo } from '../../../game/items';
import { itemAndResourceIcon } from '../../../game/paths';
import { canPay, price } from '../../../parts/cost';
import { badge } from '../../../widgets/badge';
import { group, label, picture, row, skin } from '../../../widgets/build';
import { button } from '../../../widgets/button';
import { check } from '../../../widgets/check';
import { counter } from '../../../widgets/counter';
import { fillParent } from '../../../widgets/part';
import { piece } from '../../../widgets/piece';
import { progress } from '../../../widgets/progress';
import { tones } from '../../../widgets/roles';

const layout = group(
  {
    img_footer: skin('footer', fillParent),
    node_money: row(
      {
        img_money: picture(itemAndResourceIcon('money'), { size: [36, 36] }),
        lab_money: counter('numberOnLacquer'),
      },
      { left: 24, top: 14, gap: 8 },
    ),
    bar_progress: progress({ left: 24, top: 74, width: 424 }),
    lab_cost: label('overPicture', '', { left: 36, top: 73, width: 400 }),
    lab_ten: label('smallNumberOnLacquer', '', { right: 214, top: 13, align: 'end' }),
    check_ten: check('halvix_61', { right: 24, top: 0 }),
    node_promote: group(
      { btn_promote: button('halvix_10', { width: 228, small: true }), badge_promote: badge() },
      { right: 20, top: 62, width: 228, height: 56 },
    ),
    lab_max: label('numberOnLacquer', 'halvix_32', { right: 40, top: 72 }),
  },
  { width: 720, height: 132 },
);

/** Cost and progress of a hero's next level. At the highest level of a rank, it offers the promotion. */
export class LevelPanel extends piece(layout) {
  private heroID = 0;
  /**
   * True while `fillUp` holds the bar full. The rest of the panel still updates during that time.
   */
  private isFilling = false;

  protected override changesWith = ['ItemChange'] as const;

  protected override taps = this.onTaps({
    btn_promote: () => ports.open('UI_HEROPEERAGEUP', { heroID: this.heroID }),
  });

  protected override onLoad(): void {
    super.onLoad();
    this.ui.check_ten.caption.color = '#E0BE92';
    // The switch changes `step`, and with it the price for ten levels and its visibility.
    this.ui.check_ten.onChange = () => this.refresh();
  }

  /** Levels per tap. */
  get step(): number {
    return this.ui.check_ten.isOn ? 10 : 1;
  }

  /**
   * Sets the hero before drawing, since `refresh` takes it from the field and does nothing for an
   * unknown one.
   */
  show(heroID: number): void {
    this.heroID = heroID;
    this.ui.badge_promote.watch('Peerage', { heroID });
    this.refresh();
  }

  /** Fills the bar for a gained level, and starts again with the next one. */
  async fillUp(): Promise<void> {
    const { bar_progress: bar } = this.ui;
    this.isFilling = true;
    bar.show(1);
    await time.wait(0.4, this.scope);
    // Cleared before the refresh below, which would otherwise skip the bar and leave it empty
    // instead of showing the real progress.
    this.isFilling = false;
    bar.show(0, 1, 0);
    this.refresh();
  }

  override refresh(): void {
    const { ui } = this;
    const { HeroProxy, TrainingProxy, UserProxy } = GameData;
    const hero = HeroProxy.getHero(this.heroID);
    if (!hero) return;
    const canUpgrade = TrainingProxy.canUpgrade(this.heroID);
    const isTop = TrainingProxy.isMaxPeerageLv(this.heroID);
    ui.lab_money.show(UserProxy.userInfo.money);
    // The word MAX appears whenever `canUpgrade` is false, so also while a promotion is still
    // open.
    if (canUpgrade)
      ui.lab_cost.say('halvix_12', { money: formatResourceNum(TrainingProxy.getCostMoney(this.heroID)) });
    else ui.lab_cost.say('halvix_56', { money: 'MAX' });
    if (!this.isFilling) ui.bar_progress.show(hero.keepMoney, TrainingProxy.getUpLvCostNum(hero.heroLv));
    ui.lab_ten.active = canUpgrade && this.step > 1;
    // The price covers all levels of a tap. It is computed even when `lab_ten` is hidden, and its
    // colour tells whether the player can pay it.
    const cost = itemInfo('money', TrainingProxy.priceOf(this.heroID, this.step));
    ui.lab_ten.runs = price(cost);
    ui.lab_ten.color = canPay([cost]) ? tones.goodOnLacquer : tones.badOnLacquer;
    // The promotion button and the label for the highest rank exclude each other, and both stay
    // hidden while the hero can still gain levels.
    ui.node_promote.active = !canUpgrade && !isTop;
    ui.lab_max.active = !canUpgrade && isTop;
  }
}
