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

/** Events for recruiting a group of heroes one by one. */
export class ActivityRecruitProxy extends timedService({
  family: 'HERO_RECRUIT_ACTIVITY',
  tiers: () => [],
}) {
  candidatesOf({ message }: Activity): readonly Candidate[] {
    return candidates.with('combo_data_id', message.data_id);
  }

  /** Returns a phrase if the hero can't be recruited. */
  private obstacleTo(event: Activity, heroID: number): string | undefined {
    if (!event.isShow) return 'activity_20';
    return GameData.HeroProxy.getHero(heroID) ? 'item_29' : undefined;
  }

  /** Recruits a hero after a confirmation. Shows the new hero, then the group's improved halo. */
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
