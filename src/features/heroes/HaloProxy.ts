import { ask } from '../../core/ask';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import type { AttributeType } from '../../game/attributes';
import { haloPart } from './rules';
import { HaloKind, type HaloLevel, haloLevel } from './tables';

declare module '../../core/services' {
  interface Services {
    HaloProxy: HaloProxy;
  }
}

/** Levels and bonuses of halos. */
export class HaloProxy extends Service {
  getHaloLvTemplate(haloID: number, level = 0): HaloLevel | undefined {
    return haloLevel(haloID, level);
  }

  getLevel(heroID: number, haloID: number): number {
    return GameData.HeroProxy.getHero(heroID)?.haloDic.get(haloID) ?? 0;
  }

  /** Returns what a halo adds to an attribute. */
  getHaloAdd(heroID: number, kind: AttributeType, haloID: number): number {
    const basis = GameData.HeroProxy.getHero(heroID)?.getBasis(kind) ?? 0;
    return haloPart(haloID, this.getLevel(heroID, haloID), kind, basis);
  }

  /** Whether the hero's other halos have the required levels. */
  canUnlock(heroID: number, { unlock }: HaloLevel): boolean {
    return unlock.every(({ halo, lv }) => this.getLevel(heroID, halo) >= lv);
  }

  /** Whether the next level's condition is met: more heroes of the group, or enough items. */
  canUp({ upgrade_type, hero_id, hero_number, cost }: HaloLevel): boolean {
    if (upgrade_type !== HaloKind.Group) return GameData.ItemProxy.hasEnoughItem(cost.id, cost.amount);
    return hero_id.filter((id) => GameData.HeroProxy.getHero(id)).length > hero_number;
  }

  /** Raises a halo by one level, for items. */
  async raise(heroID: number, haloID: number): Promise<void> {
    const { HeroProxy, ItemProxy } = GameData;
    const row = haloLevel(haloID, this.getLevel(heroID, haloID));
    if (!row) return;
    if (!this.canUp(row)) {
      ports.toast('halvix_67', [ItemProxy.getItemName(row.cost.id)]);
      return;
    }
    const request = { hero_id: heroID, fetter_id: haloID, uplv: 1 };
    const reload = () => HeroProxy.requestInfos();
    if (!(await ask('C2S_HERO_FETTER_LVUP_REQ', request, { reload }))) return;
    HeroProxy.getHero(heroID)?.haloDic.increase(haloID, 1);
    hub.send('HeroHaloLvUp');
    hub.send('HeroAttributeChange', heroID);
    ports.open('UI_HeroHaloUp', { heroID, haloID });
  }
}
