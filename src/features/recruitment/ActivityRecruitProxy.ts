import { ask } from '../../core/ask';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { Activity } from '../../game/activities/Activity';
import { timedService } from '../../game/activities/timedService';
import { pay } from '../../parts/cost';
import { type Candidate, candidates } from './tables';

declare module '../../core/services' {
  interface Services {
    ActivityRecruitProxy: ActivityRecruitProxy;
  }
}

/** Events at which heroes who are friends can be won over, one by one. */
export class ActivityRecruitProxy extends timedService({
  family: 'HERO_RECRUIT_ACTIVITY',
  tiers: () => [],
}) {
  candidatesOf({ told }: Activity): readonly Candidate[] {
    return candidates.with('combo_data_id', told.data_id);
  }

  /** Why somebody can't be won over, as a phrase. */
  private obstacleTo(event: Activity, heroID: number): string | undefined {
    if (!event.isShow) return 'activity_20';
    return GameData.HeroProxy.getHero(heroID) ? 'item_29' : undefined;
  }

  /** Asks the player, and then the hero, who shows how the group's halo has grown. */
  async recruit(event: Activity, { hero_id, cost }: Candidate): Promise<void> {
    const { HeroProxy } = GameData;
    if (!(await pay(cost, 'activity_113'))) return;
    const obstacle = this.obstacleTo(event, hero_id);
    if (obstacle) return ports.toast(obstacle);
    const { id } = event;
    const reply = await ask(
      'C2S_HERO_RECRUIT_ACTIVITY_BUY',
      { id, hero_id },
      {
        reload: () => HeroProxy.requestInfos(),
      },
    );
    if (!reply) return;
    const showHalo = HeroProxy.getHeroHaloHandle(hero_id);
    HeroProxy.getNewHero(hero_id, { next: showHalo });
  }
}
