/*
 * Lists a hero's halos with their present bonus, the bonus of the next level and what it takes to
 * get there. `HalosPanel` sorts the halo ids from the hero's template and hands each to a cell
 * with the hero's id. The cell compares the rows of the present and the next level to decide which
 * parts to show, and its button raises the halo through `HaloProxy`.
 */
import { GameData } from '../../../core/services';
import { sortBy } from '../../../core/sort';
import { haloIcon } from '../../../game/paths';
import { itemBox } from '../../../parts/itemBox';
import { column, group, label, picture, row, skin } from '../../../widgets/build';
import { button } from '../../../widgets/button';
import { list } from '../../../widgets/list';
import { fillParent } from '../../../widgets/part';
import { piece } from '../../../widgets/piece';
import { tones } from '../../../widgets/roles';
import { attributesOf, bonusOf } from '../haloWords';
import { HaloKind } from '../tables';

const cellLayout = group(
  {
    img_row: skin('row', fillParent),
    img_halo: picture('', { size: [104, 104], left: 14, centerY: 0 }),
    lab_name: label('item', '', { left: 132, top: 12, width: 330, align: 'start' }),
    node_add: row(
      {
        lab_type: label('body'),
        lab_add: label('smallNumber'),
        img_add: skin('becomes', { size: [22, 22] }),
        lab_addNew: label('smallNumber', '', { color: tones.good }),
      },
      { left: 132, top: 50, gap: 10 },
    ),
    lab_upCondition: label('note', '', { left: 132, top: 86, width: 520, lines: 2, align: 'start' }),
    node_unlock: group(
      {
        img_lock: picture('icon/lock', { size: [28, 28], left: 0, top: 2, tint: 0x7a5a40 }),
        lab_unlock: label('note', '', { left: 36, top: 0, width: 490, lines: 2, align: 'start' }),
      },
      { left: 132, top: 84, width: 530, height: 60 },
    ),
    node_up: column(
      {
        node_cost: row({ box_cost: itemBox(44), lab_cost: label('smallNumber') }, { gap: 8 }),
        btn_up: button('halvix_11', { kind: 'secondary', small: true, width: 160 }),
      },
      { right: 18, centerY: 0, gap: 6 },
    ),
  },
  { width: 680, height: 148 },
);

class HaloCell extends piece(cellLayout) {
  show(heroID: number, haloID: number): void {
    const { HaloProxy, ItemProxy } = GameData;
    const { ui } = this;
    const level = HaloProxy.getLevel(heroID, haloID);
    const now = HaloProxy.getHaloLvTemplate(haloID, level);
    // Undefined at the highest level, which the code below uses as its test for the maximum.
    const next = HaloProxy.getHaloLvTemplate(haloID, level + 1);
    if (!now) return;
    ui.img_halo.path = haloIcon(now.icon);
    ui.lab_name.say('halvix_62', [now.name, level]);
    // Names the attributes of the next level, or of the present one when there is no next. An
    // undefined result selects a phrase without attribute names.
    const raised = attributesOf(next ?? now);
    if (raised === undefined) ui.lab_type.say('halvix_79');
    else ui.lab_type.say('halvix_80', [raised]);
    ui.lab_add.say('halvix_63', [bonusOf(now)]);
    ui.lab_addNew.say('halvix_69', [bonusOf(next ?? now)]);
    // At the highest level the old value and the arrow disappear, and `lab_addNew` alone shows the
    // present bonus, because it falls back to `now`.
    ui.lab_add.active = next !== undefined;
    ui.img_add.active = next !== undefined;

    const isGroup = now.upgrade_type === HaloKind.Group;
    // Group halos and halos at the highest level never count as locked, whatever `canUnlock`
    // returns.
    const isLocked = !isGroup && next !== undefined && !HaloProxy.canUnlock(heroID, now);
    // Exactly one of `lab_upCondition`, `node_unlock` and `node_up` is active: the first for group
    // halos or at the highest level, the second while locked, the third otherwise. Keep the three
    // conditions in step when changing one.
    ui.lab_upCondition.active = isGroup || next === undefined;
    ui.lab_upCondition.say('halvix_64', [isGroup ? now.upgrade_conditions_description : 'MAX']);
    ui.node_unlock.active = isLocked;
    ui.lab_unlock.text = now.unlock_description;
    ui.node_up.active = !isGroup && !isLocked && next !== undefined;
    ui.box_cost.setItem({ id: now.cost.id }, { opensDetail: true });
    // Held amount first, then the amount needed.
    ui.lab_cost.say('halvix_66', [ItemProxy.getItemCount(now.cost.id), now.cost.amount]);
    ui.btn_up.isReady = HaloProxy.canUp(now);
    ui.btn_up.onTap = () => void HaloProxy.raise(heroID, haloID);
  }
}

const layout = group(
  {
    list_halo: list(HaloCell, { gap: 12, padding: 10, left: 0, right: 0, top: 0, bottom: 0 }),
  },
  { width: 720, height: 380 },
);

/** A hero's halos: group halos first, then those raised by items, then the locked ones. */
export class HalosPanel extends piece(layout) {
  heroID = 0;

  protected override changesWith = ['ItemChange'] as const;

  override refresh(): void {
    const { HeroProxy, HaloProxy } = GameData;
    const halos = HeroProxy.getHeroTemplate(this.heroID)?.fetter_id ?? [];
    // The kind is looked up without the hero or the halo's level, so the order doesn't follow the
    // hero's progress. A halo without a template gets 0 and comes before the group halos, whose
    // kind is 1.
    const sorted = sortBy(halos, (id) => HaloProxy.getHaloLvTemplate(id)?.upgrade_type ?? 0);
    this.ui.list_halo.show(sorted, (cell, id) => cell.show(this.heroID, id));
  }
}
