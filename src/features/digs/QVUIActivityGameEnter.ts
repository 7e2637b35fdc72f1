/*
 * Provides the way into a dig: a row on the home screen for each dig id, and the entrance screen
 * that it opens. The rows are added once when the module loads, but look up their dig only when
 * asked, so they appear and vanish with its state. From the entrance, the dig and the rewards open
 * only after the rankings have loaded, while the two shops open directly. Refresh switches between
 * the start button and the notice of the end.
 */
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { play } from '../../engine/clips';
import { activityGround } from '../../game/paths';
import { activityRows } from '../../parts/ActivityMenu';
import { datesOf } from '../../parts/activityList';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { badge } from '../../widgets/badge';
import { group, label, picture, row, skin } from '../../widgets/build';
import { button, heldPicture } from '../../widgets/button';
import { pulse } from '../../widgets/clips';
import { halo } from '../../widgets/halo';
import { fillParent, type Part, type Place } from '../../widgets/part';
import { iconOf } from './looks';
import { digIds, prizeShop, toolShop } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityGameEnter: { id: number };
  }
}

/** A caption below a picture. */
const sign = (key: string): Part => ({
  make: () =>
    row(
      { img_plate: skin('namePlate', fillParent), lab_plate: label('plate', key, { maxWidth: 196 }) },
      { centerX: 0, bottom: 0, height: 44, padding: [14, 0] },
    ).make(() => {}),
});
/**
 * The three stands have centres 236 apart and are 220 wide, which leaves 16 between neighbours.
 */
const stand = (x: number): Place => ({ centerX: x, top: 836, width: 220, height: 224 });

const layout = fullScreen(
  'QVUIActivityGameEnter',
  { title: '', background: 0x9a6e44 },
  {
    img_bg: picture('', { centerX: 0, top: 104 }),
    node_map: group(
      {
        img_map: picture('scene/dig/map', { centerX: 0, top: 0 }),
        lab_subtitle: label('name', '', { centerX: 0, top: 30, maxWidth: 440 }),
        lab_desc: label('story', '', { centerX: 0, top: 74, width: 580, lines: 6 }),
        node_date: row(
          { img_date: skin('toast', fillParent), lab_date: label('noteOnLacquer', '', { maxWidth: 600 }) },
          { centerX: 0, bottom: -22, height: 48, padding: [24, 0] },
        ),
      },
      { centerX: 0, top: 494, width: 684, height: 330 },
    ),
    img_shine: halo({ size: 460, centerX: 0, bottom: -134 }),
    node_reward: group(
      {
        btn_reward: heldPicture('scene/dig/prizes', { centerX: 0, top: 0 }),
        node_rewardSign: sign('activity_84'),
        badge: badge([], undefined, { right: 16, top: 10 }),
      },
      stand(-236),
    ),
    node_shop: group(
      {
        btn_shop: heldPicture('scene/dig/goods', { centerX: 0, top: 0 }),
        node_shopSign: sign('activity_81'),
      },
      stand(0),
    ),
    node_exchange: group(
      {
        btn_exchange: heldPicture('scene/dig/exchange', { centerX: 0, top: 0 }),
        node_exchangeSign: sign('activity_83'),
      },
      stand(236),
    ),
    btn_start: button('activity_36', { centerX: 0, bottom: 58, width: 400 }),
    node_end: row(
      { img_end: skin('plate', fillParent), lab_end: label('title', 'activity_121', { maxWidth: 500 }) },
      { centerX: 0, bottom: 60, height: 80, padding: [68, 0], hidden: true },
    ),
  },
);

// Orders run downwards from -1, so the first dig gets -1, the second -2 and so on.
for (const [at, id] of digIds.entries()) {
  activityRows.home.push({
    order: -1 - at,
    // GameData is read in here, not while the module loads, when no dig has arrived yet.
    sign() {
      const { ActivityGameProxy } = GameData;
      const dig = ActivityGameProxy.getActivity(id);
      // Undefined means no row, both for a dig that isn't loaded and for one that is not to be
      // shown.
      if (!dig?.personal.isShow) return undefined;
      return {
        title: [ActivityGameProxy.getInfo(id).title],
        icon: iconOf(id),
        badge: dig.reminderCnt,
        open: () => ActivityGameProxy.openActivity(id),
      };
    },
  });
}

/** The entrance of a dig: story, dates, rewards and shops. */
export class QVUIActivityGameEnter extends view('UI_ActivityGameEnter', layout) {
  protected override changesWith = ['ActivityChange'] as const;
  protected override taps = this.onTaps({
    btn_start: () => void this.openWithRanks('UI_ActivityGame'),
    btn_reward: () => void this.openWithRanks('UI_ActivityGameReward'),
    // Opened here without hasGo; the dig screen opens the same shop with it set, and on another
    // tab.
    btn_shop: () => ports.open('UI_ActivityGameShop', { id: this.params.id, hasGo: false }),
    btn_exchange: () => ports.open('UI_ActivityGameExchange', { id: this.params.id }),
  });

  protected override onLoad(): void {
    super.onLoad();
    const { ShopProxy } = GameData;
    const { id } = this.params;
    // Shop data is requested on entering, ahead of a visit to either the tool shop or the prize
    // shop.
    ShopProxy.requestShopStatus();
    for (const shop of [toolShop(id), prizeShop(id)]) ShopProxy.requestShopInfo(shop);
    // The pulse repeats without end, so waiting for it would never finish.
    void play(this.ui.btn_start, pulse, { isLooped: true });
  }

  private async openWithRanks(screen: 'UI_ActivityGame' | 'UI_ActivityGameReward'): Promise<void> {
    const { id } = this.params;
    // If either ranking fails to load, the player stays on this screen. The request is not quiet
    // here, unlike the refresh after a dig.
    if (await this.whileValid(GameData.ActivityGameProxy.requestRanks(id))) ports.open(screen, { id });
  }

  override refresh(): void {
    const { ui } = this;
    const { id } = this.params;
    const dig = GameData.ActivityGameProxy.getActivity(id);
    // Until the dig has loaded the screen stays as laid out; ActivityChange announces its arrival.
    if (!dig) return;
    const { name, description, main_back } = GameData.ActivityGameProxy.getInfo(id);
    const { isAvailable } = dig.personal;
    ui.img_bg.path = activityGround(main_back);
    ui.lab_title.text = name;
    ui.lab_subtitle.text = name;
    ui.lab_desc.text = description;
    ui.lab_date.say('activity_82', datesOf(dig.personal, phrase('activity_138')));
    // Start button and shine show exactly when the notice of the end does not, since both occupy
    // the same place at the bottom.
    ui.btn_start.active = ui.img_shine.active = isAvailable;
    ui.node_end.active = !isAvailable;
    // Capped at 1, so the badge tells only that something is waiting: three reminders show as 1
    // here, while the row on the home screen passes on the full 3.
    ui.badge.show(Math.min(1, dig.reminderCnt));
  }
}
