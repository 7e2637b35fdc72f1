/*
 * Shows the player's luck with three kinds of offerings that raise it, and the settings for
 * automatic offerings. `refresh` reads luck, held resources and VIP level from the proxies and
 * passes one entry of `ways` to each cell. A tap on a cell goes through `give` to
 * `FindProxy.offer`, which decides whether the offering happens. The settings take another path:
 * `onLoad` copies them from `FindProxy` into the controls, whose callbacks write each change
 * straight back, so there is no confirming step.
 */
import { formatItemNum } from '../../core/numbers';
import { phrase } from '../../core/phrases';
import { GameData } from '../../core/services';
import { play } from '../../engine/clips';
import { vipLimits } from '../../game/vip';
import { canPay } from '../../parts/cost';
import { Pill } from '../../parts/QVUserData';
import { view } from '../../ui/view';
import { clip, group, label, picture, row, skin, space } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { check } from '../../widgets/check';
import { pulse } from '../../widgets/clips';
import { counter } from '../../widgets/counter';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { slider } from '../../widgets/slider';
import { luckLanterns } from './LuckLanterns';
import { offeringOf } from './rules';
import { OfferingType } from './tables';

/**
 * Registers the screen name with the typed list of screens; `object` means that it needs no
 * particular parameters.
 */
declare module '../../core/ports' {
  interface ScreenParams {
    UI_FindRecover: object;
  }
}

/**
 * Texts and icon are empty here, because `RecoverCell.show` fills them on each refresh.
 */
const way = group(
  {
    img_icon: picture('', { size: [116, 116], centerX: 0, top: 0 }),
    pill_held: use(Pill, { centerX: 8, top: 124 }),
    lab_effect: label('name', '', { centerX: 0, top: 184, width: 200, color: tones.good }),
    lab_cost: label('body', '', { centerX: 0, top: 222, width: 200 }),
    btn_give: button('', { kind: 'secondary', small: true, centerX: 0, top: 262, width: 200 }),
  },
  { width: 210, height: 322 },
);

/**
 * The order decides the place on screen: the first entry goes to `way_0`, the last to `way_2`.
 * `resource` is used as a key of `userInfo`, and `as const` keeps the exact names that this needs.
 */
const ways = [
  { type: OfferingType.Money, resource: 'money', icon: 'icon/coin', name: 'find_18', cost: 'find_21' },
  { type: OfferingType.Rice, resource: 'rice', icon: 'icon/grain', name: 'find_19', cost: 'find_22' },
  { type: OfferingType.Gems, resource: 'emoney', icon: 'icon/ingot', name: 'find_20', cost: 'find_23' },
] as const;

/** A kind of offering. */
class RecoverCell extends piece(way) {
  /**
   * Shows price, effect and held amount of one offering at the current luck. It keeps nothing
   * between calls, so it can run again after any change.
   */
  show({ type, resource, icon, name, cost }: (typeof ways)[number]): void {
    const { ui } = this;
    const { FindProxy, UserProxy } = GameData;
    const price = FindProxy.priceOf(type);
    ui.img_icon.path = icon;
    ui.pill_held.show(resource, UserProxy.userInfo[resource]);
    // For gems the row depends on the luck, so effect and limit may differ after an offering.
    // Money and rice take the first row of their type.
    const { num, fate_limit } = offeringOf(type, FindProxy.luck);
    ui.lab_effect.say(type === OfferingType.Gems ? 'find_25' : 'find_24', { num });
    // A price of 0 is shown as a phrase instead of a number.
    ui.lab_cost.say(cost, { num: price.amount === 0 ? phrase('find_33') : formatItemNum(price.amount) });
    ui.lab_cost.color = canPay([price]) ? '#5A3A26' : tones.bad;
    ui.btn_give.say(name);
    // The limit itself is excluded: with a limit of 90, luck 89 leaves the button ready and luck
    // 90 turns it off, even if the player can pay.
    ui.btn_give.isReady = FindProxy.luck < fate_limit && canPay([price]);
  }
}

const layout = {
  node: 'QVUIFindRecover',
  isDialog: true,
  ...group(
    {
      img_panel: skin('strip', fillParent),
      node_shrine: clip(
        {
          img_shrine: picture('scene/shrine', { centerX: 0, top: 0 }),
          img_light: halo({ size: 640, centerX: 0, top: -90, opacity: 130 }),
          img_rope: picture('scene/rope', { left: 30, top: 14, width: 610, height: 26 }),
          img_lantern: picture('scene/shrine/lantern', { centerX: 0, top: 42 }),
        },
        { left: 5, right: 5, top: 5, height: 516, shape: { radius: 10 } },
      ),
      list_luck: luckLanterns(52, 7, { centerX: 0, top: 26 }),
      lab_luck: counter('damage', { centerX: 0, top: 168, format: String }),
      list_ways: row(
        { way_0: use(RecoverCell), way_1: use(RecoverCell), way_2: use(RecoverCell) },
        { centerX: 0, top: 352, gap: 10 },
      ),
      lab_free: label('note', '', { centerX: 0, top: 686, width: 620 }),
      img_line: skin('line', { centerX: 0, top: 728, width: 600, height: 2 }),
      lab_auto: label('body', 'find_37', { left: 34, top: 744, width: 612, align: 'start' }),
      img_auto: picture('icon/refresh', { size: [48, 48], left: 34, top: 792, tint: 0x8a2a24 }),
      node_auto: row(
        {
          tog_rice: check(),
          img_rice: picture('icon/grain', { size: [52, 52] }),
          node_gap: space(36),
          tog_money: check(),
          img_money: picture('icon/coin', { size: [52, 52] }),
        },
        { left: 94, top: 786, gap: 12 },
      ),
      img_limit: picture('image/vamdo/find/find.plist/huolizhi_1', { left: 36, top: 876 }),
      slider_limit: slider({ right: 36, top: 848, width: 550 }),
      btn_close: pictureButton('skin/close', { right: -14, top: -28 }),
    },
    { width: 680, height: 968, centerX: 0, centerY: 0 },
  ),
};

/** The limit for offerings of rice and money. */
const maxLimit = 90;

/** Offerings for luck, by hand or automatic. */
export class QVFindRecover extends view('UI_FindRecover', layout) {
  /**
   * `refresh` reads its values afresh and this screen stores none of them, so a new source of data
   * read there needs its message in this list.
   */
  protected override changesWith = ['FindChange', 'S2C_SYNC_NUM', 'VipChange'] as const;

  protected override onLoad(): void {
    super.onLoad();
    const { FindProxy } = GameData;
    const { tog_rice, tog_money, slider_limit } = this.ui;
    tog_rice.isOn = FindProxy.autoRice;
    tog_rice.onChange = (isOn) => {
      FindProxy.autoRice = isOn;
    };
    tog_money.isOn = FindProxy.autoMoney;
    tog_money.onChange = (isOn) => {
      FindProxy.autoMoney = isOn;
    };
    // The range comes before the value, so that the stored limit is placed on the scale from 1 to
    // 90.
    slider_limit.setRange(1, maxLimit);
    slider_limit.value = FindProxy.autoLimit;
    // Reads the slider instead of an argument, so it serves as callback and for the direct call
    // below. That call has to follow the assignment of the stored limit, or it would overwrite the
    // setting with the slider's initial value.
    const keep = () => {
      FindProxy.autoLimit = slider_limit.value;
    };
    slider_limit.onChange = keep;
    // Saves the value shown, even if the player doesn't move the slider.
    keep();
  }

  /**
   * Same order as `ways`, since `refresh` pairs the two by index. A fourth way would need a fourth
   * cell here and in the layout.
   */
  private get cells(): RecoverCell[] {
    const { way_0, way_1, way_2 } = this.ui;
    return [way_0, way_1, way_2];
  }

  override refresh(): void {
    const { ui } = this;
    const { FindProxy, UserProxy } = GameData;
    const vip = UserProxy.userInfo.vipLevel;
    ui.list_luck.show(FindProxy.luck);
    ui.lab_luck.show(FindProxy.luck);
    ui.lab_free.say('find_34', { vip, num: vipLimits.luckRefills(vip) });
    for (const [at, way] of ways.entries()) {
      const cell = this.cells[at]!;
      cell.show(way);
      // Assigned, not added, so repeated refreshes replace the handler and one tap makes one
      // offering.
      cell.ui.btn_give.onTap = () => this.give(way.type);
    }
  }

  /**
   * Pulses the luck number only if the offering was accepted. The numbers are not touched here;
   * that is left to `refresh`.
   */
  private give(type: OfferingType): void {
    if (GameData.FindProxy.offer(type)) play(this.ui.lab_luck, pulse, { speed: 2 });
  }
}
