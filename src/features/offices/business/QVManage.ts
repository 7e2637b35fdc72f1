import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { audioID } from '../../../core/soundIds';
import { centerOf, clamp } from '../../../engine/geometry';
import type { Node } from '../../../engine/node';
import { time } from '../../../engine/time';
import { itemInfo } from '../../../game/items';
import { resourcesIcon } from '../../../game/paths';
import { LevyRow } from '../../../parts/LevyRow';
import { flyItems } from '../../../ui/feedback/FlyItem';
import { footer, fullScreen } from '../../../ui/frames';
import { view } from '../../../ui/view';
import { group, label, picture, row, skin } from '../../../widgets/build';
import { button } from '../../../widgets/button';
import { counter } from '../../../widgets/counter';
import { list } from '../../../widgets/list';
import { fillParent } from '../../../widgets/part';
import { piece, use } from '../../../widgets/piece';
import { type BusinessType, businesses, businessTypes } from './rules';
import { Shower } from './Shower';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_Manage: object;
  }
}

const storeLayout = group(
  {
    img_pill: skin('pill', fillParent),
    img_icon: picture('', { size: [52, 52], left: -8, centerY: 0 }),
    lab_amount: counter('numberOnLacquer', { centerX: 16, centerY: 0, width: 140 }),
  },
  { width: 208, height: 46 },
);

class Store extends piece(storeLayout) {}

const layout = fullScreen(
  'Manage',
  { title: 'manage_1', background: 0x2a0b0a },
  {
    node_stores: row(
      { node_money: use(Store), node_rice: use(Store), node_soldier: use(Store) },
      { top: 112, centerX: 0, gap: 22 },
    ),
    list_manage: list(LevyRow, { gap: 5, left: 0, right: 0, top: 166, bottom: 112 }),
    node_footer: footer({
      btn_all: button('manage_26', { centerX: 0, bottom: 18, width: 400 }),
      lab_tip: label('noteOnLacquer', 'manage_27', { centerX: 0, centerY: 0, width: 640, hidden: true }),
    }),
    node_shower: use(Shower, fillParent),
  },
);

/** Amount per flying icon. */
const amountPerIcon = 20_000;
const miracleShowers = 11;

export class QVManage extends view('UI_Manage', layout) {
  protected override changesWith = ['S2C_BUSINESS_GET_DATA', 'ManageChange'] as const;
  protected override taps = this.onTaps({ btn_all: () => this.collectAll() });

  override start(): void {
    time.every(1, () => this.showRows(), this.scope);
  }

  override refresh(): void {
    this.showStores();
    this.showRows();
    const isQuick = GameData.ManageProxy.canCollectAll;
    this.ui.btn_all.active = isQuick;
    this.ui.lab_tip.active = !isQuick;
  }

  private storeOf(type: BusinessType): Store {
    const { node_money, node_rice, node_soldier } = this.ui;
    return [node_money, node_rice, node_soldier][type - 1]!;
  }

  private showStores(): void {
    for (const type of businessTypes) {
      const { img_icon, lab_amount } = this.storeOf(type).ui;
      img_icon.path = resourcesIcon(businesses[type]) ?? '';
      lab_amount.show(GameData.UserProxy.userInfo[businesses[type]]);
    }
  }

  private showRows(): void {
    this.ui.list_manage.show(businessTypes, (cell, type) => {
      cell.show(type);
      cell.ui.btn_get.onTap = () => this.collect(type, cell);
      cell.ui.btn_add.onTap = () => GameData.ManageProxy.buyTimes(type);
    });
  }

  private collect(type: BusinessType, from: Node): void {
    const collected = GameData.ManageProxy.requestGet(type);
    if (!collected) return;
    const [amount = 0] = collected.amounts;
    this.showGain(type, amount, from, collected.isMiracle);
    if (collected.isMiracle) this.celebrate();
  }

  private collectAll(): void {
    const all = GameData.ManageProxy.requestAll();
    if (all.length === 0) {
      ports.toast('manage_14');
      return;
    }
    for (const { type, amounts, isMiracle } of all) {
      const from = this.ui.list_manage.cellAt(type - 1);
      const most = isMiracle ? Math.max(...amounts) : undefined;
      for (const [at, amount] of amounts.entries()) {
        time.after(0.4 * at, () => this.showGain(type, amount, from, amount === most), this.scope);
      }
      if (isMiracle) this.celebrate();
    }
  }

  private celebrate(): void {
    const amount = GameData.ManageProxy.getYield(1);
    for (let n = 0; n < miracleShowers; n++) {
      time.after(0.2 * n, () => this.flyIcons(1, amount, this.ui.list_manage.cellAt(0)), this.scope);
    }
  }

  /** Lets icons fly to the counter, then shows the gain. */
  private showGain(type: BusinessType, amount: number, from: Node | undefined, isGreat: boolean): void {
    const gain = [itemInfo(businesses[type], amount)];
    const seconds = this.flyIcons(type, amount, from);
    if (from) time.after(seconds, () => void flyItems(gain, { from, isGreat }), this.scope);
  }

  /** Returns the duration in seconds. */
  private flyIcons(type: BusinessType, amount: number, from: Node | undefined): number {
    const { node_shower: air } = this.ui;
    const icon = this.storeOf(type).ui.img_icon;
    if (!from) return 0;
    const pieces = Math.round(clamp(amount / amountPerIcon, 17, 23));
    GameData.SoundProxy.playSound(audioID.get, this.scope);
    const inAir = (node: Node) => air.fromWorld(centerOf(node.worldBox));
    return air.pour(icon.path, pieces, inAir(from), inAir(icon));
  }
}
