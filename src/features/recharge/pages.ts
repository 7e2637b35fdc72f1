/*
 * Adds the pages for the first gift and the two cards to the welfare screen when the module loads.
 * Both cards use the same page class and differ in the product it is told to show.
 */
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { WelfareViewMode } from '../../game/welfare';
import { welfarePages } from '../../parts/welfarePages';
import { CardPage } from './CardPage';
import { QVFirstRecharge } from './QVFirstRecharge';
import { CardProductID } from './tables';

/**
 * A function, so that the setting is read when the pages are listed and not when this module
 * loads.
 */
const isOffered = () => GameConfig.EnableRecharge;
/** Sorts the page after unclaimed VIP gifts, and before claimed ones. */
const claimedOrder = 1000;

welfarePages.push(
  {
    viewMode: WelfareViewMode.FirstRecharge,
    tab: 'welfare_4',
    title: 'welfare_4',
    picture: 'welfare.plist/sclb_tb',
    badge: { type: 'WelfareFirstRecharge' },
    // Worked out on each call: claiming the gift moves the page from 0 to 1000.
    order: () => (GameData.RechargeProxy.hasGetFirstGift ? claimedOrder : 0),
    isOffered,
    show: (pages) => pages.show('node_firstrecharge', () => new QVFirstRecharge()),
  },
  {
    viewMode: WelfareViewMode.MonthCard,
    tab: 'welfare_11',
    title: 'welfare_11',
    picture: 'welfare.plist/yk_tb',
    isOffered,
    show: (pages) => pages.show('node_monthcard', () => new CardPage()).show(CardProductID.MonthCard),
  },
  {
    viewMode: WelfareViewMode.YearCard,
    tab: 'welfare_12',
    title: 'welfare_12',
    picture: 'welfare.plist/nk_tb',
    isOffered,
    show: (pages) => pages.show('node_yearcard', () => new CardPage()).show(CardProductID.YearCard),
  },
);
