import { Activity } from '../../core/activities/Activity';
import { tierOfPlace } from '../../core/activities/tiers';
import { ask } from '../../core/ask';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { Messages } from '../../net/protocol/messages';
import { allianceTiers, personalTiers } from './rules';

export type Told = NonNullable<Messages['S2C_DEMON_QUEEN_ACTIVITY_GET']['activity']>;

/** Their ranked lists, what the claims call them, and what the event tells of each. */
const kinds = {
  personal: {
    type: 0,
    ranking: 59,
    tiers: personalTiers,
    congratulation: 'activity_52',
    state: (told: Told) => ({ progress: told.personal_progress, got_reward: told.got_personal_reward }),
  },
  alliance: {
    type: 1,
    ranking: 60,
    tiers: allianceTiers,
    congratulation: 'activity_128',
    state: (told: Told) => ({ progress: told.league_progress, got_reward: told.got_league_reward }),
  },
} as const;
export type ContestName = keyof typeof kinds;
const names = Object.keys(kinds) as ContestName[];

/** Who has won most of the event's points, alone and as an alliance. */
export class Contests {
  readonly personal: Activity;
  readonly alliance: Activity;

  constructor(
    told: Told,
    /** Nobody knows what the server has done. */
    private readonly reload: () => void,
  ) {
    this.personal = this.begin('personal', told);
    this.alliance = this.begin('alliance', told);
  }

  private begin(name: ContestName, told: Told): Activity {
    return new Activity(
      { ...told, ...kinds[name].state(told) },
      {
        claim: () => this.claim(name),
        rank: (_, isQuiet) => this.rank(name, isQuiet),
      },
    );
  }

  take(told: Told): void {
    for (const name of names) {
      const state = kinds[name].state(told);
      this[name].update({ ...told, ...state }, kinds[name].tiers);
      if (state.got_reward) this[name].claims.take(0);
    }
    GameData.ActivityBaseProxy.add(this.personal);
    const isOver = !this.personal.isAvailable && this.personal.isShow;
    if (isOver) for (const name of names) void this.settle(name);
  }

  win(name: ContestName, place: number): void {
    this[name].place = place;
    this[name].claims.earn(0);
    hub.send('ActivityChange');
  }

  /** Who comes back after the end must be told the place anew. */
  private async settle(name: ContestName): Promise<void> {
    const contest = this[name];
    if (!(await contest.requestRank(true))) return;
    if (contest.place > 0 && tierOfPlace(contest.tiers, contest.place)) contest.claims.earn(0);
    hub.send('ActivityChange');
  }

  private async rank(name: ContestName, isQuiet: boolean): Promise<boolean> {
    const { guildID, roleID } = GameData.UserProxy.userInfo;
    const self = name === 'alliance' ? guildID : roleID;
    const ranking = await GameData.RankingProxy.requestRanking(kinds[name].ranking, { isQuiet, self });
    if (!ranking) return false;
    this[name].ranking = ranking;
    this[name].place = ranking.self_rank + 1;
    hub.send('DemonQueenChange');
    return true;
  }

  private async claim(name: ContestName): Promise<void> {
    const contest = this[name];
    const obstacle = contest.obstacleTo(0);
    if (obstacle) return ports.toast(obstacle);
    const { type, congratulation } = kinds[name];
    const reply = await ask('C2S_DEMON_QUEEN_ACTIVITY_GET_REWARD', { type }, { reload: this.reload });
    if (!reply) return;
    contest.claims.take(0);
    hub.send('ActivityChange');
    const tier = tierOfPlace(contest.tiers, reply.rank) ?? contest.tiers.at(-1);
    const rewards = tier?.gifts[Math.max(0, reply.type - 1)] ?? [];
    ports.open('UI_ActivityGetReward', { rewards, desc: congratulation, values: { rank: reply.rank } });
  }

  /** How many gifts wait. */
  get reminderCnt(): number {
    return this.personal.reminderCnt + this.alliance.reminderCnt;
  }
}
