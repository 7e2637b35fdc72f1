/*
 * Lists the tiers of the total amount paid, each with its progress, its gifts and one button for
 * its state. The tiers and states come from ActivityTotalRechageProxy, and the amount paid from
 * the user info. A tap on the claim button goes back to that proxy, whose ActivityChange event
 * then refreshes the whole list.
 */
import { GameData } from '../../core/services';
import { ActivityRewardState } from '../../game/activities/ClaimBook';
import { giftGrid, toGiftPart } from '../../parts/giftGrid';
import { topUp } from '../../parts/topUp';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { progress } from '../../widgets/progress';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_TotalRechage: object;
  }
}

const line = { maxWidth: 440, align: 'start' } as const;
/**
 * The three buttons of a row share this place, so no more than one may be visible.
 */
const buttonPlace = { right: 18, top: 30, width: 160, small: true };

const tier = group(
  {
    img_row: skin('row', fillParent),
    node_told: column(
      {
        lab_title: label('heading', '', line),
        lab_progress: label('note', '', line),
        progress_total: progress({ height: 14, width: 440 }),
        node_goods: giftGrid({ columns: 6, cell: 92 }),
      },
      { left: 24, top: 18, gap: 10, across: 'start' },
    ),
    btn_recharge: button('activityrechage_4', { kind: 'secondary', ...buttonPlace }),
    btn_get: button('activityrechage_2', buttonPlace),
    btn_got: button('activityrechage_3', { kind: 'quiet', ...buttonPlace }),
  },
  { width: 680, height: 240 },
);

class TierRow extends piece(tier) {
  protected override taps = this.onTaps({
    btn_recharge: topUp,
  });

  show(limit: number): void {
    const { ui } = this;
    const { ActivityTotalRechageProxy: gifts, UserProxy } = GameData;
    const total = UserProxy.userInfo.recharge_amount;
    // Undefined until the claimed gifts are known; none of the three buttons is visible then.
    const state = gifts.getState(limit);
    const canGet = state === ActivityRewardState.canGet;
    ui.lab_title.say('activity_159', [limit]);
    ui.lab_progress.say('activity_158', [total, limit]);
    ui.progress_total.show(total, limit);
    // Has to be filled before the height is taken at the end, because the number of gifts decides
    // how tall the column is.
    ui.node_goods.show(gifts.getCfg(limit).map(toGiftPart), canGet);
    ui.btn_recharge.active = state === ActivityRewardState.inProcess;
    ui.btn_get.active = canGet;
    ui.btn_got.active = state === ActivityRewardState.got;
    // Bound at each show, since the limit belongs to the tier shown now. The button is passed
    // along as the node the reveal starts from.
    ui.btn_get.onTap = () => void gifts.requestGet(limit, ui.btn_get);
    // Leaves room for the names below heroes and beauties.
    this.height = ui.node_told.height + 46;
  }
}

const layout = fullScreen(
  'QVUITotalRechage',
  { title: 'activity_157', background: 'scene/vault' },
  {
    list_tier: list(TierRow, {
      left: 20,
      right: 20,
      top: 424,
      bottom: 0,
      gap: 14,
      padding: 14,
      measured: true,
    }),
  },
);

export class QVTotalRechage extends view('UI_TotalRechage', layout) {
  /**
   * Claims arrive as ActivityChange; the other two events cover changes to the amount paid, which
   * moves the progress and can make a tier claimable.
   */
  protected override changesWith = ['ActivityChange', 'S2C_RECHARGE_NOTIFY', 'S2C_ROLE_INFO'] as const;

  override refresh(): void {
    // Passes plain amounts, and each row looks up its own state and gifts, so a refresh needs no
    // other data.
    this.ui.list_tier.show(GameData.ActivityTotalRechageProxy.tiers, (row, limit) => row.show(limit));
  }
}
