/*
 * Sells gem packs on one tab and pages through the privileges of the VIP levels on the other,
 * below a bar with the player's level. The tab and the page are kept as fields, and a change to
 * either runs refresh, which fills just the visible half. The level bar has its own path through
 * showLevel and fillBar, because it must wait while UI_VIPLevelUp is open and then replay the
 * levels gained. Taps on a pack send a purchase request, and the gems fly when the reward is
 * notified.
 */
import { on } from '../../core/hub';
import { formatResourceNum } from '../../core/numbers';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { setGrey } from '../../engine/grey';
import { time } from '../../engine/time';
import { itemInfo } from '../../game/items';
import { imgFilePath } from '../../game/paths';
import { runAfterClosing } from '../../parts/afterClosing';
import { factSheet, factsIn } from '../../parts/facts';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { pictureButton } from '../../widgets/button';
import { halo } from '../../widgets/halo';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { progress } from '../../widgets/progress';
import { tabs } from '../../widgets/tabs';
import { purchaseSource } from './rules';
import { type RechargeItemTplInfo, RechrageProductType } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    /** One of `RechargeViewMode`; defaults to the packs. */
    UI_Recharge: { viewMode?: number };
  }
}

/**
 * The values double as tab indexes, so they must follow the order of the labels in tab_mode.
 */
export const RechargeViewMode = { Recharge: 0, VIP: 1 } as const;

const pack = group(
  {
    img_card: skin('strip', fillParent),
    img_light: halo({ size: 200, centerX: 0, top: -26 }),
    img_emoney: picture('', { size: [160, 112], centerX: 0, top: 14 }),
    txt_emoney: label('item', '', { centerX: 0, top: 122, width: 196 }),
    txt_vipexp: label('note', '', { centerX: 0, top: 155, width: 196 }),
    img_price: skin('button-primary-small', { left: 20, right: 20, bottom: 14, height: 50 }),
    txt_cost: label('button', '', { centerX: 0, bottom: 20, width: 150 }),
    node_double: row(
      { img_double: skin('namePlate', fillParent), lab_double: label('smallNumberOnLacquer', 'recharge_13') },
      { left: 0, top: -12, padding: [12, 4] },
    ),
  },
  { width: 216, height: 256 },
);

class PackCell extends piece(pack) {
  show({ product_id, icon, token, vip_exp, price }: RechargeItemTplInfo): void {
    const { ui } = this;
    ui.img_emoney.path = icon;
    ui.txt_emoney.say('recharge_12', [token]);
    ui.txt_vipexp.say('recharge_7', [vip_exp]);
    ui.txt_cost.say('recharge_9', [price]);
    // A product without purchase info counts as a first purchase, so the double mark shows until
    // the info says otherwise.
    ui.node_double.active = GameData.RechargeProxy.getRechargeItemInfo(product_id)?.first_flag ?? true;
    // Set at each show, so that a tap buys the product the cell displays now.
    this.onTap = () => void GameData.RechargeProxy.requestRecharge(product_id);
  }
}

/**
 * The packs and the privileges fill the same area below the tabs, so the second starts hidden and
 * refresh shows one of them.
 */
const layout = fullScreen(
  'QVRecharge',
  { title: 'recharge_14', background: 'scene/vault' },
  {
    node_emoney: row(
      {
        img_pill: skin('pill', fillParent),
        img_gem: picture('icon/ingot', { size: [44, 44] }),
        txt_emoney: label('smallNumberOnLacquer'),
      },
      { left: 20, top: 30, gap: 6, padding: [12, 0], height: 44 },
    ),
    node_vipLevel: group(
      {
        img_level: skin('bar', fillParent),
        img_viplv: picture('', { size: [234, 102], left: 10, top: 34 }),
        lab_level: label('noteOnLacquer', 'recharge_2', { left: 30, top: 2, width: 200 }),
        progress_vipexp: progress({ right: 28, top: 26, width: 420 }),
        txt_expprogress: label('overPicture', '', { right: 38, top: 25, width: 400 }),
        txt_nextlvtip: label('noteOnLacquer', '', {
          right: 28,
          top: 64,
          width: 420,
          lines: 2,
        }),
      },
      { left: 0, right: 0, top: 424, height: 142 },
    ),
    tab_mode: tabs(['recharge_5_btn', 'recharge_6_btn'], { centerX: 0, top: 578 }),
    node_recharge: group(
      {
        scroll_rechargeitem: list(PackCell, {
          columns: 3,
          gap: 16,
          left: 20,
          right: 20,
          top: 0,
          bottom: 72,
          padding: 18,
        }),
        lab_note: label('noteOnLacquer', 'recharge_8', { centerX: 0, bottom: 6, width: 680, lines: 2 }),
      },
      { left: 0, right: 0, top: 640, bottom: 0 },
    ),
    node_vip: group(
      {
        node_privileges: column(
          {
            img_paper: skin('panelNoClose', fillParent),
            img_vip: picture('', { size: [344, 150] }),
            list_privileges: factSheet,
          },
          { centerX: 0, centerY: 0, width: 580, padding: [32, 26], gap: 8 },
        ),
        btn_left: pictureButton('skin/arrowBack', { left: 4, centerY: 0 }),
        btn_right: pictureButton('skin/arrow', { right: 4, centerY: 0 }),
      },
      { left: 0, right: 0, top: 640, bottom: 0, hidden: true },
    ),
  },
);

const levelSign = (level: number) => imgFilePath(`vamdo/welfare/vip/vip.plist/vip_${level}`);
const fillSeconds = 0.2;
/**
 * Longer than fillSeconds, so that a fill ends before the next one empties the bar; the full bar
 * rests for 0.2 seconds in between.
 */
const stepSeconds = 0.4;

/** Sells gems, and lists the privileges of the VIP levels. */
export class QVRecharge extends view('UI_Recharge', layout) {
  private mode = 0;
  /**
   * Index into the list of VIP infos, not a level.
   */
  private page = 0;
  /**
   * The level the bar showed last; fillBar compares it with the current one to find the levels
   * gained.
   */
  private level = 0;

  protected override changesWith = [
    'S2C_PRODUCT',
    'S2C_RECHARGE_NOTIFY',
    'S2C_SYNC_NUM',
    'VipChange',
  ] as const;
  protected override on = on({
    S2C_REWARD_NOTIFY: ({ action_source, items }) => {
      // Rewards from other sources are notified by the same message and must not fly here.
      if (action_source !== purchaseSource) return;
      const gains = items.map(({ id, num }) => itemInfo(id, num));
      runAfterClosing('UI_VIPLevelUp', () => ports.flyItems(gains), this.scope);
    },
    // Makes up for the update that refresh leaves out while that view is open.
    OnViewClosed: (id) => id === 'UI_VIPLevelUp' && this.showLevel(),
  });
  protected override taps = this.onTaps({
    btn_left: () => this.turnTo(this.page - 1),
    btn_right: () => this.turnTo(this.page + 1),
  });

  protected override onLoad(): void {
    super.onLoad();
    this.mode = this.params.viewMode ?? RechargeViewMode.Recharge;
    // Must be set before showLevel runs, or opening the screen would replay every level from 0.
    this.level = GameData.UserProxy.userInfo.vipLevel;
    const { tab_mode } = this.ui;
    // Selected before onSelect is assigned, so this first choice can't run the handler during
    // loading.
    tab_mode.select(this.mode);
    tab_mode.onSelect = (mode) => {
      this.mode = mode;
      // Returns to the player's own level whenever the tab changes, whatever page was open before.
      this.page = this.firstPage;
      this.refresh();
    };
    this.page = this.firstPage;
    this.showLevel();
    // The answer isn't awaited; S2C_PRODUCT is among the events that refresh the screen.
    GameData.RechargeProxy.requestProductInfos();
  }

  private get firstPage(): number {
    const { maxVipLevel } = GameData.VipProxy;
    // Level 5 gives index 4. Level 0 gives 0 instead of -1, and a level above the maximum gives
    // the last page for that maximum.
    return Math.max(0, Math.min(GameData.UserProxy.userInfo.vipLevel, maxVipLevel) - 1);
  }

  /**
   * Doesn't check the range itself: showPrivileges hides the arrow at either end, which keeps the
   * taps within the list.
   */
  private turnTo(page: number): void {
    this.page = page;
    this.refresh();
  }

  override refresh(): void {
    const { ui } = this;
    const isVip = this.mode === RechargeViewMode.VIP;
    ui.node_recharge.active = !isVip;
    ui.node_vip.active = isVip;
    if (isVip) this.showPrivileges();
    else {
      const packs = GameData.RechargeProxy.getRechargeItemTplInfos(RechrageProductType.Emoney);
      ui.scroll_rechargeitem.show(packs, (cell, product) => cell.show(product));
    }
    // Behind the level-up view the bar would fill unseen and the gain would be used up, so the
    // update waits for OnViewClosed.
    if (!ports.isOpen('UI_VIPLevelUp')) this.showLevel();
  }

  private showPrivileges(): void {
    const { ui } = this;
    const { VipProxy, UserProxy } = GameData;
    const infos = VipProxy.getVipInfos();
    // Relies on the page being within the list, which firstPage and the hidden arrows are there to
    // ensure.
    const { vip_lv } = infos[this.page]!;
    ui.img_vip.path = levelSign(vip_lv);
    ui.list_privileges.show(factsIn(VipProxy.getDescribe(vip_lv)), (row, fact) => row.show(fact));
    const isAhead = vip_lv > UserProxy.userInfo.vipLevel;
    // Greys levels the player hasn't reached. It is applied on every page, so that turning back to
    // a reached level restores the colours.
    for (const part of [ui.img_paper, ui.img_vip]) setGrey(part, isAhead);
    ui.btn_left.active = this.page > 0;
    ui.btn_right.active = this.page < infos.length - 1;
  }

  private showLevel(): void {
    const { ui } = this;
    const { vipLevel, vipExp, emoney } = GameData.UserProxy.userInfo;
    const { next } = GameData.VipProxy;
    ui.txt_emoney.text = formatResourceNum(emoney);
    ui.img_viplv.path = levelSign(vipLevel);
    // At the highest level there is no next one, so fixed texts replace the numbers.
    if (next) {
      // With 320 points and 500 needed, this reports 180 still missing.
      ui.txt_nextlvtip.say('recharge_4', [next.vip_exp - vipExp, next.vip_lv]);
      ui.txt_expprogress.say('recharge_3', [vipExp, next.vip_exp]);
    } else {
      ui.txt_nextlvtip.say('recharge_10');
      ui.txt_expprogress.say('recharge_11');
    }
    // The same numbers fill 320 / 500 = 0.64 of the bar; without a next level it is full.
    this.fillBar(next ? vipExp / next.vip_exp : 1);
  }

  /** Fills the bar once for each level gained. */
  private fillBar(part: number): void {
    const { progress_vipexp } = this.ui;
    const { vipLevel } = GameData.UserProxy.userInfo;
    // A level lower than the last one counts as no gain.
    const gained = Math.max(0, vipLevel - this.level);
    // Stored before the fills are scheduled, so a call that comes while they run doesn't start the
    // same replay again.
    this.level = vipLevel;
    if (gained === 0) {
      progress_vipexp.show(part, 1, fillSeconds);
      return;
    }
    // Runs once more than the levels gained, for the part of the current level. Two levels and a
    // part of 0.3 give full bars at 0 and 0.4 seconds, then a fill to 0.3 at 0.8 seconds.
    for (let step = 0; step <= gained; step++) {
      time.after(
        step * stepSeconds,
        () => {
          // Empties the bar at once, so that each fill rises from zero instead of sliding back
          // from the previous one.
          progress_vipexp.show(0, 1, 0);
          progress_vipexp.show(step < gained ? 1 : part, 1, fillSeconds);
        },
        this.scope,
      );
    }
  }
}
