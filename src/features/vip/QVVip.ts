/*
 * Builds the welfare page for the gift of one VIP level and registers such pages for levels 2 to
 * 13. Loading the module pushes the entries into `welfarePages`; an entry's `show` hands its level
 * to a QVVip. From then on the page redraws itself from VipProxy and UserProxy when one of its
 * listed events arrives, so the level is the only state of its own. The footer leads on to the
 * recharge screen, the gift request or a toast.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { imgFilePath } from '../../game/paths';
import { vipLevels } from '../../game/vip';
import { vipPage } from '../../game/welfare';
import { GuestStand } from '../../parts/GuestStand';
import { itemGrid } from '../../parts/itemGrid';
import { welfarePages } from '../../parts/welfarePages';
import { footer } from '../../ui/frames';
import { group, label, picture } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';

/**
 * The three footer buttons share this spot, so just one of them may be active at a time; `refresh`
 * picks it.
 */
const buttonPlace = { centerX: 0, bottom: 18, width: 400 };
const chamber = (name: string) => imgFilePath(`vamdo/welfare/vip/${name}`);

const layout = group(
  {
    node_guests: use(GuestStand, fillParent),
    img_vip: picture('', { right: 0, top: 18 }),
    node_gift: group(
      {
        img_cushion: picture('task/cushion', { size: [704, 190], centerX: 0, top: 10 }),
        list_gift: itemGrid({ columns: 6, cell: 104, centerX: 0, top: 18 }),
        lab_tip: label('noteOnLacquer', '', { centerX: 0, top: 128, width: 620, lines: 2 }),
      },
      { left: 0, right: 0, bottom: 126, height: 190 },
    ),
    node_foot: footer({
      btn_recharge: button('welfare_2', buttonPlace),
      btn_collect: button('achievement_130', buttonPlace),
      btn_collected: button('achievement_127', { kind: 'quiet', ...buttonPlace }),
    }),
  },
  fillParent,
);

/** The gift of a VIP level. */
export class QVVip extends piece(layout) {
  private level = 2;

  /**
   * 'UserLvChange' is needed because the hint also depends on the player's rank, not just on VIP
   * data.
   */
  protected override changesWith = [
    'VipChange',
    'S2C_VIP_GET_GIFT_STATUS',
    'S2C_VIP_COLLECT_GIFT',
    'UserLvChange',
  ] as const;
  protected override taps = this.onTaps({
    btn_recharge: () => this.recharge(),
    btn_collect: () => void GameData.VipProxy.requestCollectGift(this.level, this.ui.btn_collect),
    btn_collected: () => ports.toast('welfare_7'),
  });

  show(level: number): void {
    this.level = level;
    this.refresh();
  }

  override refresh(): void {
    const { ui, level } = this;
    const info = GameData.VipProxy.getVipInfo(level);
    // A level without a config row leaves the page as it was last drawn.
    if (!info) return;
    const { hero_id, beauty_id, rewards } = info;
    ui.node_guests.show(hero_id, beauty_id);
    ui.img_vip.path = chamber(`vip.plist/vip_${level}`);
    const { VipProxy, UserProxy } = GameData;
    // With VIP 8 and gift 8 still waiting, page 9 offers the recharge and page 8 the collection.
    // The rewards pulse under the same condition that shows btn_collect.
    const isReached = UserProxy.userInfo.vipLevel >= level;
    const isCollected = VipProxy.isVipGifted(level);
    ui.list_gift.show(rewards, { opensDetail: true, isPulsing: isReached && !isCollected });
    ui.btn_recharge.active = !isReached;
    ui.btn_collect.active = isReached && !isCollected;
    ui.btn_collected.active = isReached && isCollected;
    this.showHint();
  }

  /** Shows what the gift still requires: experience for the next level, or a rank. */
  private showHint(): void {
    const { level } = this;
    const { lab_tip } = this.ui;
    const { vipLevel, vipExp, lv } = GameData.UserProxy.userInfo;
    const { VipProxy, LevelProxy } = GameData;
    const { get_lv = 1 } = VipProxy.getVipInfo(level) ?? {};
    const { vip_lv: next = 0, vip_exp = 0 } = VipProxy.next ?? {};
    // Counted up to the threshold of `next`, not of the page's own level. Without a next level
    // this value goes unused, since `isNext` is then false.
    const missing = vip_exp - vipExp;
    const rank = LevelProxy.getLvConfig(get_lv).name;
    // With VIP 0 and VIP 9 as the next level within reach of experience, pages 2 to 9 show the
    // hint, but page 10 doesn't.
    const isNext = vipLevel < level && level <= next;
    const isTooLow = lv < get_lv;
    lab_tip.active = isNext || isTooLow;
    if (isNext && isTooLow) lab_tip.say('welfare_21', [next, missing, rank]);
    else if (isNext) lab_tip.say('welfare_10', [next, missing]);
    else if (isTooLow) lab_tip.say('welfare_22', [rank]);
  }

  /** Returns to this page afterwards. */
  private recharge(): void {
    // Fixed at the tap, so the player comes back to the level from which the recharge was opened.
    const viewMode = vipPage(this.level);
    ports.open('UI_Recharge', { backHandler: () => ports.open('UI_Welfare', { viewMode }) });
  }
}

/** Levels that can have a page. */
const levels = { first: 2, last: 13 };
/** Sorts collected gifts after all others. */
const collectedOrder = 1000;

for (let level = levels.first; level <= levels.last; level++) {
  welfarePages.push({
    viewMode: vipPage(level),
    tab: 'welfare_6',
    tabValues: [level],
    title: 'welfare_23',
    picture: 'welfare.plist/vip_bt',
    badge: { type: 'WelfareVip', params: { vipLevel: level } },
    // Evaluated on call, so it follows the collection: gift 2 moves from 2 to 1002, behind an
    // uncollected 13.
    order: () => level + (GameData.VipProxy.isVipGifted(level) ? collectedOrder : 0),
    isOffered: () => GameConfig.EnableRecharge && vipLevels.get(level) !== undefined,
    show: (pages) => pages.show('vipNode', () => new QVVip()).show(level),
  });
}
