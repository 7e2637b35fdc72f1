import { GameData } from '../core/services';
import { descending, sortBy } from '../core/sort';
import type { HeroInfo } from '../features/heroes/HeroInfo';

/** The order of the heroes in a picker. Every picker knows the two by these names, though they say the opposite. */
export const HeroSelectSortType = {
  /** The weakest first. */
  desc: 'desc',
  /** The strongest first. */
  asc: 'asc',
} as const;
export type HeroSelectSortType = (typeof HeroSelectSortType)[keyof typeof HeroSelectSortType];

const fighting = (hero: HeroInfo) => hero.fighting;

/** Who has fought a boss today: each hero may once, and once more when he has been revived. */
export class HeroAttackRoster {
  sortType: HeroSelectSortType = HeroSelectSortType.asc;
  readonly wasBattleHeros = new Set<number>();
  readonly wasUseItemHeros = new Set<number>();

  /** `revive` asks the server and gives nothing when it refused. */
  constructor(private readonly revive: (heroID: number) => Promise<unknown>) {}

  /** Takes over what the server says of this day; on a new day, nobody has fought. */
  take(fought: Iterable<number> = [], revived: Iterable<number> = []): void {
    this.wasBattleHeros.clear();
    this.wasUseItemHeros.clear();
    for (const id of fought) this.wasBattleHeros.add(id);
    for (const id of revived) this.wasUseItemHeros.add(id);
  }

  canFight(heroID: number): boolean {
    return !this.wasBattleHeros.has(heroID);
  }

  canRevive(heroID: number): boolean {
    return !this.canFight(heroID) && !this.wasUseItemHeros.has(heroID);
  }

  async requestRecoverHero(heroID: number): Promise<void> {
    if (!this.canRevive(heroID) || !(await this.revive(heroID))) return;
    this.wasBattleHeros.delete(heroID);
    this.wasUseItemHeros.add(heroID);
  }

  /** Who can fight comes first, then who can be revived. */
  get sorted(): HeroInfo[] {
    return sortBy(
      GameData.HeroProxy.heroInfos,
      ({ heroID }) => (this.canFight(heroID) ? 0 : this.canRevive(heroID) ? 1 : 2),
      this.sortType === HeroSelectSortType.desc ? fighting : descending(fighting),
    );
  }

  /**
   * Who fights next: the first in order. Against so many hit points, the weakest who can finish them, or else the
   * strongest. 0 when nobody is left.
   */
  getNextHero(hitPoints?: number): number {
    const left = this.sorted.filter(({ heroID }) => this.canFight(heroID));
    if (hitPoints === undefined) return left[0]?.heroID ?? 0;
    const fromWeakest = sortBy(left, fighting);
    return (fromWeakest.find((hero) => hero.fighting >= hitPoints) ?? fromWeakest.at(-1))?.heroID ?? 0;
  }
}
