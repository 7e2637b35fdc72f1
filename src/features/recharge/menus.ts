/*
 * Adds three rows to the activity menu of the main scene: the next gift, the next card and the
 * gifts for a total. The rows are added once, when the module loads, but their sign functions read
 * the services anew on each call. A sign function returns undefined if it has nothing to offer.
 */
import { clock } from '../../core/clock';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { storage } from '../../core/storage';
import { activitySign, imgFilePath } from '../../game/paths';
import { vipPage, WelfareViewMode } from '../../game/welfare';
import { activityRows } from '../../parts/ActivityMenu';
import { CardProductID } from './tables';

/**
 * Shared by the three rows. If a sign function starts to read other state, the event that changes
 * it belongs here.
 */
const changesWith = [
  'S2C_PRODUCT',
  'S2C_RECHARGE_NOTIFY',
  'S2C_FIRST_RECHARGE_GIFT',
  'VipChange',
  'S2C_VIP_GET_GIFT_STATUS',
  'S2C_VIP_COLLECT_GIFT',
] as const;

/**
 * The search starts here, so a player at level 0 or 1 is offered the gift of level 2.
 */
const firstGiftLevel = 2;

/** Level of the next VIP gift: the first unclaimed one, or that of the next level. 0 if all are claimed. */
function nextVipGift(): number {
  const { VipProxy, UserProxy } = GameData;
  const { vipLevel } = UserProxy.userInfo;
  for (let level = firstGiftLevel; level <= vipLevel; level++) {
    if (!VipProxy.isVipGifted(level)) return level;
  }
  // With the gifts up to level 5 claimed at level 5, the result is 6, unless 5 is the maximum,
  // which gives 0.
  return vipLevel < VipProxy.maxVipLevel ? Math.max(firstGiftLevel, vipLevel + 1) : 0;
}

function firstGift() {
  const openedAt = storage.ofRole.get('FirstRechargeOpenTime', 0);
  // A stored time of 0 means it was never opened, which counts as new. A new day and a waiting
  // gift together still give a badge of 1.
  const isNewToday = openedAt === 0 || clock.deltaDay(0, openedAt) >= 1;
  const isWaiting = GameData.ReminderProxy.getReminderCount('WelfareFirstRecharge') > 0;
  return {
    title: ['activity_68'] as const,
    icon: activitySign('sclb'),
    badge: Number(isNewToday || isWaiting),
    open: () => ports.open('UI_Welfare', { viewMode: WelfareViewMode.FirstRecharge }),
  };
}

function vipGift() {
  // Title, icon, badge and page share this one result, so they can't name different levels.
  const level = nextVipGift();
  if (level === 0) return undefined;
  return {
    title: ['activity_69', { vip: level }] as const,
    icon: imgFilePath(`vamdo/activity/vip.plist/vip${level}`),
    badge: GameData.ReminderProxy.getReminderCount('WelfareVip', { vipLevel: level }),
    open: () => ports.open('UI_Welfare', { viewMode: vipPage(level) }),
  };
}

activityRows.home.push(
  {
    order: 6,
    changesWith,
    sign() {
      const { hasProductData, hasGetFirstGift, rechargeCount } = GameData.RechargeProxy;
      // Before the first product reply, the flags still have their initial values and would make
      // anyone look like a player without purchases.
      if (!GameConfig.EnableRecharge || !hasProductData) return undefined;
      // The first gift stays until it is both earned and claimed. After that, the row vanishes
      // once vipGift finds nothing left.
      return hasGetFirstGift && rechargeCount > 0 ? vipGift() : firstGift();
    },
  },
  {
    order: 7,
    changesWith,
    sign() {
      const { RechargeProxy } = GameData;
      const hasMonth = RechargeProxy.hasCard(CardProductID.MonthCard);
      // The month card is offered first, even to an owner of the year card. With the month card
      // alone, the year card follows; with both, the row is gone.
      if (!GameConfig.EnableRecharge || (hasMonth && RechargeProxy.hasCard(CardProductID.YearCard))) {
        return undefined;
      }
      const viewMode = hasMonth ? WelfareViewMode.YearCard : WelfareViewMode.MonthCard;
      return {
        title: [hasMonth ? 'activity_71' : 'activity_70'],
        icon: activitySign(hasMonth ? 'nktb' : 'yktb'),
        open: () => ports.open('UI_Welfare', { viewMode }),
      };
    },
  },
  {
    order: 15,
    changesWith,
    sign() {
      const { ActivityTotalRechageProxy } = GameData;
      if (!GameConfig.EnableRecharge || ActivityTotalRechageProxy.hasActivityInShow() === 0) return undefined;
      return {
        title: ['activity_157'],
        icon: activitySign('lcjl'),
        badge: ActivityTotalRechageProxy.reminderCnt,
        open: () => ports.open('UI_TotalRechage'),
      };
    },
  },
);
