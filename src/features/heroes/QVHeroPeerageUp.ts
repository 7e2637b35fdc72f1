/*
 * Shows what a hero gains from the next rank and what it costs, and sends the request to promote.
 * The tap doesn't close the dialog. Instead, each update of the heroes is checked for the result:
 * the dialog closes once the hero can gain levels again, and otherwise redraws itself. `refresh`
 * places the row of the current rank beside that of the next.
 */
import { on } from '../../core/hub';
import { GameData } from '../../core/services';
import { heroPath, peeragePath } from '../../game/paths';
import { CostBox } from '../../parts/CostBox';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, column, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { use } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { peerages } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_HEROPEERAGEUP: { heroID: number };
  }
}

const layout = dialog(
  'QVUIPeerageUp',
  { title: 'peerageUp_5' },
  {
    node_hero: clip(
      {
        img_room: picture('scene/room/study', { size: [608, 1318], centerX: 0, top: -170 }),
        img_hero: picture('', { size: [330, 530], centerX: 0, top: 24 }),
      },
      { width: 608, height: 360, shape: { radius: 14 } },
    ),
    lab_name: label('name'),
    node_ranks: row(
      {
        node_now: column({ img_now: picture(), lab_limit: label('body') }, { gap: 4 }),
        img_arrow: skin('becomes', { size: [36, 36] }),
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
        img_inset: skin('inset', fillParent),
        lab_cost: label('heading', 'peerageUp_4'),
        grid_cost: row({ cost_1: use(CostBox), cost_2: use(CostBox), cost_3: use(CostBox) }, { gap: 24 }),
      },
      { gap: 10, padding: [24, 16], width: 608 },
    ),
    btn_promote: button('halvix_10', { width: 280, pause: 1 }),
  },
);

/** Benefits and cost of a hero's next rank. */
export class QVHeroPeerageUp extends view('UI_HEROPEERAGEUP', layout) {
  /**
   * Items change what can be paid, so they just cause a refresh. Updates of the heroes are handled
   * separately below, since they may also close the dialog.
   */
  protected override changesWith = ['ItemChange'] as const;

  protected override on = on({
    S2C_HEROS_RET: () => (this.isDone ? this.close() : this.refresh()),
  });

  protected override taps = this.onTaps({
    btn_promote: () => void GameData.TrainingProxy.promote(this.params.heroID),
  });

  /** Whether the hero has been promoted. The reply may have been lost. */
  private get isDone(): boolean {
    // Judged by the state of the hero and not by the reply to the request, so any later update of
    // the heroes closes the dialog too.
    return GameData.TrainingProxy.canUpgrade(this.params.heroID);
  }

  override refresh(): void {
    const { ui } = this;
    const hero = GameData.HeroProxy.getHero(this.params.heroID);
    const now = peerages.get(hero?.peerageLv ?? 0);
    // At the highest rank there is no next row, and the method returns before drawing anything.
    const next = peerages.get((hero?.peerageLv ?? 0) + 1);
    if (!hero || !now || !next) return;
    ui.img_hero.path = heroPath(hero.template?.icon ?? hero.heroID);
    ui.lab_name.text = hero.template?.name ?? '';
    // The two labels compare the highest level allowed by each rank, with the next one in the
    // color for good values.
    ui.lab_limit.say('peerageUp_2', { lv: now.hero_lv_max });
    ui.lab_nextLimit.say('peerageUp_2', { lv: next.hero_lv_max });
    ui.img_now.path = peeragePath(now.peerage_id);
    // The lowest rank has no badge, as in the view of the hero's details. The next rank is always
    // above 1 and needs no such check.
    ui.img_now.visible = now.peerage_id > 1;
    ui.img_next.path = peeragePath(next.peerage_id);
    ui.btn_promote.isReady = GameData.TrainingProxy.canUpPeerage(hero.heroID);
    // The cost stands in the row of the current rank, not in that of the next. With two items, the
    // third box is hidden.
    for (const [at, cost] of [ui.cost_1, ui.cost_2, ui.cost_3].entries()) {
      const item = now.cost[at];
      cost.active = item !== undefined;
      if (item) cost.show(item);
    }
  }
}
