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

/** Recipes, and how often the player can use them. */
export class ComposeProxy extends Service {
  private readonly composed = new Map<number, ComposeStatus>();
  /** Returns the end of the last running activity, 0 without one. Set by the activities feature. */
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

  /** Remaining uses for today. */
  leftToday(id: number): number {
    const limit = recipes.get(id)?.limit_number || Number.POSITIVE_INFINITY;
    return Math.max(0, limit - this.timesToday(id));
  }

  private timesByMaterials(id: number): number {
    return timesPossible(recipes.get(id)?.materials ?? [], (each) => GameData.ItemProxy.getItemCount(each));
  }

  /** Number of times possible now, by materials and daily limit. */
  getComposeNum(id: number): number {
    return Math.min(this.timesByMaterials(id), this.leftToday(id));
  }

  /** End of a seasonal recipe; 0 if it isn't available as such. */
  seasonEnd(id: number): number {
    return this.activityEnd(seasonalRecipes.get(id)?.activity_id ?? []);
  }

  async requestComposeItem(id: number, count: number): Promise<boolean> {
    const amount = Math.max(1, count);
    if (this.getComposeNum(id) < amount) {
      ports.toast(this.timesByMaterials(id) < amount ? 'compose_1' : 'compose_4');
      return false;
    }
    const reload = () => this.refetch({ isQuiet: true });
    if (!(await ask('C2S_COMPOSE', { id, num: count }, { reload }))) return false;
    const times = this.timesToday(id) + count;
    this.composed.set(id, { item_id: id, times, last_compose_time: clock.now() });
    // The reply doesn't contain the recipe.
    reload();
    return true;
  }
}
