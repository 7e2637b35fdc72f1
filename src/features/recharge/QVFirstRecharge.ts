/*
 * Shows the gift for the first purchase and takes the player through its three stages: pay, claim,
 * claimed. Both the stage and the gift come from RechargeProxy, and the listed events refresh the
 * page when they change. Claiming waits for the server before the gift is revealed, and paying
 * leaves for the recharge screen with a handler that leads back here.
 */
import { clock } from '../../core/clock';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { storage } from '../../core/storage';
import { WelfareViewMode } from '../../game/welfare';
import { GuestStand } from '../../parts/GuestStand';
import { itemGrid } from '../../parts/itemGrid';
import { revealGift } from '../../parts/revealGift';
import { footer } from '../../ui/frames';
import { group, label, picture } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';

/**
 * Shared by the three footer buttons, which therefore lie on top of each other; refresh must show
 * one at a time.
 */
const buttonPlace = { centerX: 0, bottom: 18, width: 400 };

const layout = group(
  {
    node_guests: use(GuestStand, fillParent),
    node_gift: group(
      {
        img_cushion: picture('task/cushion', { size: [704, 190], centerX: 0, top: 10 }),
        scroll_reward: itemGrid({ columns: 6, cell: 104, centerX: 0, top: 18 }),
        lab_extra: label('noteOnLacquer', 'welfare_3', { centerX: 0, top: 126, width: 620 }),
      },
      { left: 0, right: 0, bottom: 126, height: 190 },
    ),
    node_foot: footer({
      btn_recharge: button('welfare_2', buttonPlace),
      btn_reward: button('welfare_9', buttonPlace),
      btn_rewarded: button('welfare_1', { kind: 'quiet', ...buttonPlace }),
    }),
  },
  fillParent,
);

export class QVFirstRecharge extends piece(layout) {
  protected override changesWith = ['S2C_PRODUCT', 'S2C_RECHARGE_NOTIFY', 'S2C_FIRST_RECHARGE_GIFT'] as const;
  protected override taps = this.onTaps({
    btn_recharge: () => this.recharge(),
    btn_reward: () => this.claim(),
    btn_rewarded: () => ports.toast('welfare_7'),
  });

  protected override onLoad(): void {
    super.onLoad();
    // Stored before ActivityChange is sent, so a listener that reads the time finds the new value.
    storage.ofRole.set('FirstRechargeOpenTime', clock.now());
    hub.send('ActivityChange');
  }

  override refresh(): void {
    const { ui } = this;
    const { hasGetFirstGift, rechargeCount, firstRechargeCfgInfo: gift } = GameData.RechargeProxy;
    // With no purchase this button shows, and with 2 purchases and an unclaimed gift it is
    // btn_reward. Once the gift is claimed the count no longer matters and btn_rewarded shows.
    ui.btn_recharge.active = !hasGetFirstGift && rechargeCount === 0;
    ui.btn_reward.active = !hasGetFirstGift && rechargeCount > 0;
    ui.btn_rewarded.active = hasGetFirstGift;
    // The id 0 stands for a missing hero or beauty, also when there is no gift at all.
    ui.node_guests.show(gift?.hero_id ?? 0, gift?.beauty_id ?? 0);
    ui.scroll_reward.show(gift?.rewards ?? [], { opensDetail: true, isPulsing: !hasGetFirstGift });
  }

  private async claim(): Promise<void> {
    const { RechargeProxy } = GameData;
    const gift = RechargeProxy.firstRechargeCfgInfo;
    // Without a gift no request is sent, and a refused request reveals nothing. The gift was read
    // before the wait, so what is revealed is what was on offer at the tap.
    if (gift && (await RechargeProxy.requestFirstRechargeGift())) revealGift(gift, this.ui.btn_reward);
  }

  /** Returns to this page afterwards. */
  private recharge(): void {
    // Kept for the back handler, which opens the welfare screen on this page instead of its
    // default one.
    const viewMode = WelfareViewMode.FirstRecharge;
    ports.open('UI_Recharge', { backHandler: () => ports.open('UI_Welfare', { viewMode }) });
  }
}
