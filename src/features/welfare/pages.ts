/*
 * Adds the feature's tabs and activity entries to two shared lists when the module is imported, so
 * the import must come before a screen reads them. The entries hold functions, not finished
 * objects, so pages are created and conditions checked when the lists are used.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { activitySign } from '../../game/paths';
import { WelfareViewMode } from '../../game/welfare';
import { activityRows } from '../../parts/ActivityMenu';
import { welfarePages } from '../../parts/welfarePages';
import { QVInvite } from './QVInvite';
import { QVSign } from './QVSign';
import { QVWelfareMiracle } from './QVWelfareMiracle';

// No entry here sets `order` or `isOffered`, so `QVWelfare` shows all of them, sorted by
// `viewMode` and not by their place in this call.
welfarePages.push(
  {
    viewMode: WelfareViewMode.SignIn,
    tab: 'welfare_5',
    title: 'welfare_24',
    picture: 'welfare.plist/qdjl_tb',
    badge: { type: 'WelfareSignin' },
    show: (pages) => pages.show('signNode', () => new QVSign()),
  },
  {
    viewMode: WelfareViewMode.Miracles,
    tab: 'welfare_17',
    title: 'welfare_25',
    picture: 'welfare_1.plist/sj_tb',
    show: (pages) => pages.show('node_miracle', () => new QVWelfareMiracle()),
  },
  {
    viewMode: WelfareViewMode.Invite,
    tab: 'welfare_26',
    title: 'welfare_26',
    picture: 'welfare_1.plist/yqhy_tb',
    badge: { type: 'Invite' },
    show: (pages) => pages.show('node_invite', () => new QVInvite()),
  },
);

activityRows.city.push(
  {
    order: 1,
    // Undefined means that there is nothing to offer: before the first status arrives, and after
    // the last gift is claimed. The badge is 1 if at least one gift can be taken now, otherwise 0.
    sign: () =>
      GameData.SevenDayProxy.isOffered
        ? {
            title: ['sevenday_1'],
            icon: activitySign('qtdl'),
            badge: Number(GameData.SevenDayProxy.chkSevenDayReward()),
            open: () => ports.open('UI_SevenDay'),
          }
        : undefined,
  },
  {
    order: 3,
    changesWith: ['S2C_BIND_ACCOUNT_REWARD_STATUS', 'S2C_GET_BIND_ACCOUNT_REWARD'],
    // Browsers have no platform accounts to link.
    sign: () =>
      GameConfig.isNative && GameData.BindAccountTaskProxy.isOffered
        ? {
            title: ['activity_122'],
            icon: activitySign('xsjl'),
            badge: Number(GameData.BindAccountTaskProxy.canGet),
            open: () => ports.open('UI_BindAccountTask'),
          }
        : undefined,
  },
);
