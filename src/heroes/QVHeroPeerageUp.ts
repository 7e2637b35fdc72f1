import { on } from '../core/hub';
import type { ItemInfo } from '../core/items';
import { heroPath, peeragePath } from '../core/paths';
import { GameData } from '../core/services';
import { itemBox } from '../parts/itemBox';
import { dialog } from '../ui/frames';
import { view } from '../ui/view';
import { clip, column, label, picture, row, skin } from '../widgets/build';
import { button } from '../widgets/button';
import { whole } from '../widgets/part';
import { piece, use } from '../widgets/piece';
import { tones } from '../widgets/roles';
import { peerages } from './tables';

declare module '../core/ports' {
  interface ScreenParams {
    UI_HEROPEERAGEUP: { heroID: number };
  }
}

const costLayout = column({ box_item: itemBox(), lab_num: label('smallNumber') }, { gap: 4 });

class Cost extends piece(costLayout) {
  show(item: ItemInfo): void {
    const held = GameData.ItemProxy.getItemCount(item.id);
    this.ui.box_item.setItem(item, { opensDetail: true });
    this.ui.lab_num.text = `${held}/${item.amount}`;
    this.ui.lab_num.color = held >= item.amount ? tones.good : tones.bad;
  }
}

const layout = dialog(
  'QVUIPeerageUp',
  { title: 'peerageUp_5' },
  {
    node_hero: clip(
      {
        img_room: picture('scene/room/study', { size: [608, 1080], centerX: 0, top: -260 }),
        img_hero: picture('', { size: [330, 530], centerX: 0, top: 24 }),
      },
      { width: 608, height: 360, shape: { radius: 14 } },
    ),
    lab_name: label('name'),
    node_ranks: row(
      {
        node_now: column({ img_now: picture(), lab_limit: label('body') }, { gap: 4 }),
        img_arrow: picture('icon/arrow', { size: [36, 36], tint: 0x2f7a60 }),
        node_next: column(
          {
            img_next: picture(),
            lab_nextLimit: label('body', '', { color: tones.good }),
          },
          { gap: 4 },
        ),
      },
      { gap: 40, across: 'end' },
    ),
    node_cost: column(
      {
        img_inset: skin('inset', whole),
        lab_cost: label('heading', 'peerageUp_4'),
        grid_cost: row({ cost_1: use(Cost), cost_2: use(Cost), cost_3: use(Cost) }, { gap: 24 }),
      },
      { gap: 10, padding: [24, 16], width: 608 },
    ),
    btn_promote: button('halvix_10', { width: 280, pause: 1 }),
  },
);

/** What the next rank of a hero brings, and what it costs. */
export class QVHeroPeerageUp extends view('UI_HEROPEERAGEUP', layout) {
  protected override on = on({
    ItemChange: () => this.refresh(),
    EnterGameForHasRole: () => this.close(),
  });

  protected override taps = this.onTaps({
    btn_promote: () => void GameData.TrainingProxy.promote(this.params.heroID),
  });

  override refresh(): void {
    const { ui } = this;
    const hero = GameData.HeroProxy.getHero(this.params.heroID);
    const now = peerages.get(hero?.peerageLv ?? 0);
    const next = peerages.get((hero?.peerageLv ?? 0) + 1);
    if (!hero || !now || !next) return;
    ui.img_hero.path = heroPath(hero.template?.icon ?? hero.heroID);
    ui.lab_name.text = hero.template?.name ?? '';
    ui.lab_limit.say('peerageUp_2', { lv: now.hero_lv_max });
    ui.lab_nextLimit.say('peerageUp_2', { lv: next.hero_lv_max });
    ui.img_now.path = peeragePath(now.peerage_id);
    ui.img_now.visible = now.peerage_id > 1;
    ui.img_next.path = peeragePath(next.peerage_id);
    for (const [at, cost] of [ui.cost_1, ui.cost_2, ui.cost_3].entries()) {
      const item = now.cost[at];
      cost.active = item !== undefined;
      if (item) cost.show(item);
    }
  }
}
