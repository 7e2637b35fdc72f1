/*
 * Advertises the first purchase with its hero and rewards, and decides when that dialog appears by
 * itself at login. The dialog reads the gift from RechargeProxy and leads either to the recharge
 * screen or back to the opener through a callback. The login step checks its conditions, opens the
 * dialog without a callback and returns a promise that is settled through runAfterClosing.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { heroPath } from '../../game/paths';
import { runAfterClosing } from '../../parts/afterClosing';
import { loginSteps } from '../../parts/entrances';
import { specialityText } from '../../parts/GuestStand';
import { itemGrid } from '../../parts/itemGrid';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, label, picture } from '../../widgets/build';
import { button } from '../../widgets/button';
import { halo } from '../../widgets/halo';

declare module '../../core/ports' {
  interface ScreenParams {
    /** Called if the player closes the dialog without going to the packs. */
    UI_FirstRechageTip: { callback?: () => void };
  }
}

/**
 * Height of the figure above the dialog. The dialog's centre, the halo and the clip are all placed
 * by it, so they have to change together.
 */
const above = 440;

/**
 * The clip is 440 + 20 = 460 high and the picture 740, so the lower 280 of the hero are cut off.
 * The extra 20 reach below the dialog's top edge, which leaves no gap.
 */
const layout = dialog(
  'QVUIFirstRechageTip',
  { title: 'welfare_4', gap: 16, centerY: -above / 2 },
  {
    img_light: halo({ size: 760, centerX: 0, top: -above - 60, z: -2 }),
    node_figure: clip(
      { img_hero: picture('', { size: [460, 740], centerX: 0, top: 0 }) },
      { left: 0, right: 0, top: -above, height: above + 20, z: -1 },
    ),
    lab_hero: label('name'),
    lab_heroSkill: label('body', '', { width: 560, lines: 2 }),
    lab_extra: label('note', 'welfare_3'),
    scroll_reward: itemGrid({ columns: 6, cell: 88 }),
    btn_go: button('welfare_2', { width: 340 }),
  },
);

/** Recommends the gift for the first purchase. */
export class QVFirstRechageTip extends view('UI_FirstRechageTip', layout) {
  protected override taps = this.onTaps({
    btn_go: () => {
      // This way out doesn't run the callback, which is meant for players who don't go on to the
      // packs.
      ports.open('UI_Recharge');
      this.close();
    },
    btn_close: () => {
      this.params.callback?.();
      this.close();
    },
  });

  override refresh(): void {
    const gift = GameData.RechargeProxy.firstRechargeCfgInfo;
    const hero = GameData.HeroProxy.getHeroTemplate(gift?.hero_id ?? 0);
    const { ui } = this;
    // Without a gift the lookup uses id 0; if it finds no hero, the picture and both texts are
    // left as they are.
    if (hero) {
      ui.img_hero.path = heroPath(hero.icon);
      ui.lab_hero.text = hero.name;
      ui.lab_heroSkill.say(...specialityText(hero.hero_id));
    }
    ui.scroll_reward.show(gift?.rewards ?? [], {
      opensDetail: true,
      isPulsing: !GameData.RechargeProxy.hasGetFirstGift,
    });
  }
}

/**
 * Players with 0 or 1 purchases still get the dialog; from 2 on it is skipped.
 */
const maxRecharges = 1;

/** Shown after the notices, once a day on certain login days. */
loginSteps.push({
  order: 2,
  run({ isFirstToday }) {
    const { rechargeCount, openFirstRechageViewDay, hasProductData } = GameData.RechargeProxy;
    const isDay = openFirstRechageViewDay.includes(GameData.SevenDayProxy.openDay);
    // Product data must be present already, since the step doesn't wait for it. Returning
    // undefined means that there is nothing to wait for.
    if (!GameConfig.EnableRecharge || !isFirstToday || !isDay || !hasProductData) return undefined;
    if (rechargeCount > maxRecharges) return undefined;
    ports.open('UI_FirstRechageTip');
    return new Promise<void>((end) => {
      // Uses the scope of the proxy, because this step runs outside any view.
      runAfterClosing('UI_FirstRechageTip', end, GameData.RechargeProxy.scope);
    });
  },
});
