import { ask } from '../core/ask';
import { hub, on } from '../core/hub';
import { Service } from '../core/services';
import { descending, sortBy } from '../core/sort';
import { type HeroBonuses, HeroInfo } from './HeroInfo';

declare module '../core/services' {
  interface Services {
    HeroProxy: HeroProxy;
  }
}

/** What the hero list is sorted by; the tabs stand in this order. */
export const HeroListType = { ID: 0, LV: 1, Addition: 2, Attribute: 3 } as const;
export type HeroListType = (typeof HeroListType)[keyof typeof HeroListType];

const orders = {
  [HeroListType.ID]: () => 0,
  [HeroListType.LV]: (hero: HeroInfo) => hero.heroLv,
  [HeroListType.Addition]: (hero: HeroInfo) => hero.aptitude,
  [HeroListType.Attribute]: (hero: HeroInfo) => hero.attribute,
};

/** The heroes the player owns. */
export class HeroProxy extends Service {
  readonly heroInfoDic = new Map<number, HeroInfo>();
  /** Heroes that are new to the player. */
  lightHero: number[] = [];
  /** The tab of the hero list that was chosen last. */
  heroListSelectTable: HeroListType = HeroListType.ID;
  /** Filled by the features that strengthen heroes. */
  readonly bonuses: HeroBonuses = { academyLevel: () => 0, beauty: () => undefined, halo: () => [] };

  protected override on = on({
    EnterGameForHasRole: () => this.requestInfos(),
    S2C_HEROS_RET: ({ arr_hero }) => {
      this.heroInfoDic.clear();
      for (const hero of arr_hero) this.heroInfoDic.set(hero.hero_id, new HeroInfo(hero, this.bonuses));
      hub.send('HeroInit');
    },
  });

  requestInfos(): void {
    void ask('C2S_HEROS_REQ', {});
  }

  getHero(heroId: number): HeroInfo | undefined {
    return this.heroInfoDic.get(heroId);
  }

  /** The heroes in the order of a tab: exiled ones first, the strongest before the weaker. */
  sorted(by: HeroListType): HeroInfo[] {
    const heroes = this.heroInfoDic.values();
    return sortBy(
      heroes,
      descending((hero) => hero.isExile),
      descending(orders[by]),
      (hero) => hero.heroID,
    );
  }
}
