import { GameData } from '../../core/services';
import { shopEvents, shopLayout, showGoods } from '../../parts/pointsShop';
import { view } from '../../ui/view';
import { pointsOf, prizeShop } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityGameExchange: { id: number };
  }
}

const layout = shopLayout({
  node: 'QVUIActivityGameExchange',
  title: 'clanshop_1_title',
  scene: 'raid',
  shelves: 2,
});

/** The shop for the points of a dig. */
export class QVUIActivityGameExchange extends view('UI_ActivityGameExchange', layout) {
  protected override changesWith = shopEvents;

  override refresh(): void {
    const { id } = this.params;
    showGoods(this.ui, {
      type: prizeShop(id),
      points: pointsOf(id),
      held: 'activity_79',
      price: 'activity_92',
      gone: 'shop_3',
      buy: (goods) => GameData.ActivityGameProxy.exchange(id, goods.id),
    });
  }
}
