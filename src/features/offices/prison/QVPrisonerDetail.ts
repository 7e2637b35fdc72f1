/*
 * Shows the file of one prisoner: portrait, name, kind, cost per lesson, daily limit and possible
 * rewards. The id comes with the screen's parameters, refresh looks up the table row through
 * PrisonProxy and fills the labels, and onOpened adds a short movement that changes no data.
 */
import { language } from '../../../core/language';
import { GameData } from '../../../core/services';
import { moveBy, quadIn, run } from '../../../engine/motion';
import { chapterBossBody } from '../../../game/paths';
import { dialog } from '../../../ui/frames';
import { view } from '../../../ui/view';
import { clip, column, group, label, picture, row, skin } from '../../../widgets/build';
import { fillParent } from '../../../widgets/part';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_PrisonerDetail: { prisoner_id?: number };
  }
}

const words = { width: 520, lines: 3, align: 'start' } as const;
const sign = (path: string) => picture(path, { size: [60, 60] });

/**
 * The figure's frame is 542 high (500 + 22 + 20), while the portrait reaches from 44 to 770, so
 * the clip cuts off its lower 228.
 */
const layout = dialog(
  'QVPrisonerDetail',
  { title: 'prison_10', gap: 18 },
  {
    node_portrait: group(
      {
        img_wall: picture('scene/file', { left: -26, top: -22 }),
        node_figure: clip(
          { img_prisoner: picture('', { size: [452, 726], centerX: 0, top: 44 }) },
          { left: 0, right: 0, top: -22, bottom: -20 },
        ),
        img_clerk: picture('scene/file/clerk', { centerX: 0, top: -10 }),
      },
      { width: 608, height: 500 },
    ),
    node_who: column(
      {
        img_belt: skin('namePlate', fillParent),
        lab_name: label('title', '', { maxWidth: 560 }),
        lab_type: label('noteOnLacquer', '', { maxWidth: 560 }),
      },
      { width: 696, padding: [32, 12] },
    ),
    node_cost: row(
      { img_cost: sign('image/vamdo/items/4'), lab_cost: label('item', '', words) },
      { gap: 20 },
    ),
    node_lessons: row(
      { img_lessons: sign('scene/cell/fan'), lab_lessons: label('item', '', words) },
      { gap: 20 },
    ),
    node_rewards: row(
      { img_rewards: sign('image/vamdo/items/11'), lab_rewards: label('item', '', words) },
      { gap: 20 },
    ),
  },
);

export class QVPrisonerDetail extends view('UI_PrisonerDetail', layout) {
  /** Drops the measure onto the prisoner's head. */
  protected override onOpened(): void {
    const { img_clerk } = this.ui;
    // The two moves cancel out, +20 and then -20, so the picture ends where the layout put it.
    run(this.scope, moveBy(img_clerk, 0.2, 0, 20), moveBy(img_clerk, 0.3, 0, -20, quadIn));
  }

  override refresh(): void {
    const { ui } = this;
    const { PrisonProxy, ItemProxy } = GameData;
    // Falls back to prisoner 1 if opened without an id. For an id that isn't in the table, the
    // labels keep their empty text.
    const prisoner = PrisonProxy.getPrisonTplInfo(this.params.prisoner_id ?? 1);
    if (!prisoner) return;
    const { name, description: prisontype, boss_head, cost, toplimit, reward_id } = prisoner;
    // Several reward rows may name the same item. The set keeps the first of each in table order:
    // 3, 5, 3 becomes 3, 5.
    const items = new Set(PrisonProxy.getPrisonReward(reward_id).map(({ item_id }) => item_id));
    const names = [...items].map((id) => ItemProxy.getItemName(id));
    ui.img_prisoner.path = chapterBossBody(boss_head);
    ui.lab_name.text = name;
    // The phrase takes this value by name, which is why description is renamed above.
    ui.lab_type.say('prison_23', { prisontype });
    ui.lab_cost.say('prison_11', [cost]);
    // The table turns a limit of 0 into Infinity, which is shown as a sign instead of a number.
    ui.lab_lessons.say('prison_12', [Number.isFinite(toplimit) ? toplimit : '∞']);
    ui.lab_rewards.say('prison_13', [names.join(language.comma)]);
  }
}
