import { clock } from '../core/clock';
import { GameData } from '../core/services';
import { descending, sortBy } from '../core/sort';
import type { HeroInfo } from '../features/heroes/HeroInfo';

/** Sort order of the heroes in pickers. The two names are swapped, and all pickers use them that way. */
export const HeroSelectSortType = {
  /** Weakest first. */
  desc: 'desc',
  /** Strongest first. */
  asc: 'asc',
} as const;
export type HeroSelectSortType = (typeof HeroSelectSortType)[keyof typeof HeroSelectSortType];

const fighting = (hero: HeroInfo) => hero.fighting;

/** Tracks which heroes have fought a boss today. Each can fight once, and once more after a revival. */
export class HeroAttackRoster {
  sortType: HeroSelectSortType = HeroSelectSortType.asc;
  readonly wasBattleHeros = new Set<number>();
  readonly wasUseItemHeros = new Set<number>();

  /** `revive` sends the request, and returns undefined if the server refuses it. */
  constructor(private readonly revive: (heroID: number) => Promise<unknown>) {}

  /** Applies the server's lists for today. Without them, a new day begins and all heroes can fight. */
  take(fought: Iterable<number> = [], revived: Iterable<number> = []): void {
    this.wasBattleHeros.clear();
    this.wasUseItemHeros.clear();
    for (const id of fought) this.wasBattleHeros.add(id);
    for (const id of revived) this.wasUseItemHeros.add(id);
  }

  /** The same, with the time of each hero's last fight and last revival. */
  takeTimes(heroes: readonly { id: number; fought: number; revived: number }[]): void {
    const isToday = (time: number) => time !== 0 && clock.deltaDay(0, time) === 0;
    this.take(
      heroes.filter(({ fought, revived }) => isToday(fought) && fought >= revived).map(({ id }) => id),
      heroes.filter(({ revived }) => isToday(revived)).map(({ id }) => id),
    );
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

  /** Heroes that can fight first, then those that can be revived. */
  get sorted(): HeroInfo[] {
    return sortBy(
      GameData.HeroProxy.heroInfos,
      ({ heroID }) => (this.canFight(heroID) ? 0 : this.canRevive(heroID) ? 1 : 2),
      this.sortType === HeroSelectSortType.desc ? fighting : descending(fighting),
    );
  }

  /**
   * Returns the first hero in order that can fight, or 0 if none is left. With `hitPoints`, returns the
   * weakest hero that can defeat the boss, or else the strongest.
   */
  getNextHero(hitPoints?: number): number {
    const left = this.sorted.filter(({ heroID }) => this.canFight(heroID));
    if (hitPoints === undefined) return left[0]?.heroID ?? 0;
    const fromWeakest = sortBy(left, fighting);
    return (fromWeakest.find((hero) => hero.fighting >= hitPoints) ?? fromWeakest.at(-1))?.heroID ?? 0;
  }
}
