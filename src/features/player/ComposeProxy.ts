import { ask } from '../../core/ask';
import { clock } from '../../core/clock';
import { on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import type { ComposeStatus } from '../../net/protocol/messages';
import { timesPossible } from './rules';
import { recipes, seasonalRecipes } from './tables';

declare module '../../core/services' {
  interface Services {
    ComposeProxy: ComposeProxy;
  }
}

/** What can be made out of items, and how often. */
export class ComposeProxy extends Service {
  private readonly composed = new Map<number, ComposeStatus>();
  /** When the last of these activities that run ends; 0 for none. The activities put theirs in place. */
  activityEnd: (activityIDs: readonly number[]) => number = () => 0;

  override readonly initialRequests = { C2S_GET_COMPOSE_DATA: {} };
  protected override on = on({
    S2C_GET_COMPOSE_DATA: ({ data }) => {
      for (const status of data) this.composed.set(status.item_id, status);
    },
    NEW_DAY_COME: () => this.composed.clear(),
  });

  private timesToday(id: number): number {
    const { times, last_compose_time } = this.composed.get(id) ?? { times: 0, last_compose_time: 0 };
    return clock.deltaDay(0, last_compose_time) > 0 ? 0 : times;
  }

  /** How often the day still allows it. */
  leftToday(id: number): number {
    const limit = recipes.get(id)?.limit_number || Number.POSITIVE_INFINITY;
    return Math.max(0, limit - this.timesToday(id));
  }

  /** How often it can be done now. */
  getComposeNum(id: number): number {
    const { ItemProxy } = GameData;
    const materials = recipes.get(id)?.materials ?? [];
    return Math.min(
      timesPossible(materials, (material) => ItemProxy.getItemCount(material)),
      this.leftToday(id),
    );
  }

  /** The end of the season of a recipe; 0 when it has none just now. */
  seasonEnd(id: number): number {
    return this.activityEnd(seasonalRecipes.get(id)?.activity_id ?? []);
  }

  async requestComposeItem(id: number, count: number): Promise<boolean> {
    const wanted = Math.max(1, count);
    if (this.getComposeNum(id) < wanted) {
      ports.toast(this.leftToday(id) < wanted ? 'compose_4' : 'compose_1');
      return false;
    }
    const reload = () => this.refetch({ isQuiet: true });
    if (!(await ask('C2S_COMPOSE', { id, num: count }, { reload }))) return false;
    const times = this.timesToday(id) + count;
    this.composed.set(id, { item_id: id, times, last_compose_time: clock.now() });
    // An answer doesn't say which recipe it means.
    reload();
    return true;
  }
}
