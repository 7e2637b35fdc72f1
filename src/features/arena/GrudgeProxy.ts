import { ask } from '../../core/ask';
import { clock } from '../../core/clock';
import { on } from '../../core/hub';
import { typedNumber } from '../../core/numbers';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { descending, sortBy } from '../../core/sort';
import { storage } from '../../core/storage';
import type { GlobalYamenNotice, Messages, UserYamen } from '../../net/protocol/messages';
import { pay } from '../../parts/cost';
import { Fee, feeOf } from './tables';
import { refusalPhrases } from './YaMenProxy';

declare module '../../core/services' {
  interface Services {
    GrudgeProxy: GrudgeProxy;
  }
}

/** Values of `hunt_type`. */
export const HuntType = { Arrest: 0, Challenge: 1 } as const;
export type HuntType = (typeof HuntType)[keyof typeof HuntType];

export type Foe = UserYamen['foe_list'][number];
type Prey = NonNullable<Messages['S2C_YAMEN_PREY_RET']['data']>;

const readKey = 'get_defense';
const challengeKey = 'challenge';
const challengeTimeKey = 'challengeTime';

/** Visits at the yamen, and series against enemies that the player chooses. */
export class GrudgeProxy extends Service {
  private readonly noticesById = new Map<number, GlobalYamenNotice>();

  override readonly initialRequests = { C2S_YAMEN_NOTICE_REQ: {} };
  protected override on = on({
    S2C_YAMEN_NOTICE_RET: ({ list }) => this.addNotices(list),
    S2C_YAMEN_NOTICE_SYN: ({ notice }) => notice && this.addNotices([notice]),
    NEW_DAY_COME: () => {
      storage.ofRole.set(challengeKey, {});
      this.requestNotices();
    },
  });

  override start(): void {
    const { special } = GameData.ItemProxy;
    special.set(Number(feeOf(Fee.Token).id), { limit: () => 1, use: () => void this.requestTokenFight() });
    special.set(Number(feeOf(Fee.Letter).id), {
      limit: () => 1,
      use: (_, { foe_idx = -1, hero_id = 0 }) => void this.requestRevenge(foe_idx, hero_id),
    });
  }

  private requestNotices(): void {
    this.refetch({ isQuiet: true });
  }

  private addNotices(notices: readonly GlobalYamenNotice[]): void {
    for (const notice of notices) this.noticesById.set(notice.id, notice);
  }

  /** Newest first. */
  get notices(): GlobalYamenNotice[] {
    return sortBy(
      this.noticesById.values(),
      descending(({ time }) => time),
    );
  }

  get visits(): UserYamen['defense_list'] {
    return sortBy(
      GameData.YaMenProxy.record?.defense_list ?? [],
      descending(({ time }) => time),
    );
  }

  get unreadVisits(): number {
    const read = new Set(storage.ofRole.get<number[]>(readKey, []));
    return this.visits.filter(({ time }) => !read.has(time)).length;
  }

  readVisits(): void {
    storage.ofRole.set(
      readKey,
      this.visits.map(({ time }) => time),
    );
  }

  get foes(): Foe[] {
    return sortBy(
      GameData.YaMenProxy.record?.foe_list ?? [],
      descending(({ time }) => time),
    );
  }

  /** The notice whose author was last challenged, if that was today. */
  get lastChallenge(): GlobalYamenNotice | undefined {
    const notice = storage.ofRole.get<Partial<GlobalYamenNotice>>(challengeKey, {});
    const times = [notice.time ?? 0, storage.ofRole.get(challengeTimeKey, 0)];
    const isOfToday = times.every((moment) => moment > 0 && clock.deltaDay(0, moment) === 0);
    return notice.attack_name && isOfToday ? (notice as GlobalYamenNotice) : undefined;
  }

  /** Pays for another series with a token. */
  async useYamenToken(): Promise<void> {
    const fee = feeOf(Fee.Token);
    if (GameData.YaMenProxy.isFighting || !(await pay(fee, 'yamen_11'))) return;
    void GameData.ItemProxy.requestUseItem(Number(fee.id), fee.amount);
  }

  private requestTokenFight(): Promise<unknown> {
    return ask('C2S_YAMEN_ITEM_FIGHT_REQ', {}, { refusalPhrases, reload: GameData.YaMenProxy.reload });
  }

  /** Sends a hero to a foe. Looks up the foe's index after the payment, since the list may have changed. */
  async startRevengeHero({ rid }: Foe, heroID: number): Promise<boolean> {
    if (GameData.YaMenProxy.isFighting || !(await pay(feeOf(Fee.Letter), 'yamen_3'))) return false;
    const index = GameData.YaMenProxy.record?.foe_list.findIndex((foe) => foe.rid === rid) ?? -1;
    return index >= 0 && this.requestRevenge(index, heroID);
  }

  private async requestRevenge(foe_idx: number, hero_id: number): Promise<boolean> {
    const request = { foe_idx, hero_id };
    return !!(await ask('C2S_YAMEN_REVENGE_READY_REQ', request, {
      refusalPhrases,
      reload: GameData.YaMenProxy.reload,
    }));
  }

  /** Sends a hero to any player, to arrest him or in answer to a notice. */
  async sendArrestHero(prey_rid: number, hero_id: number, hunt_type: HuntType): Promise<boolean> {
    const fee = feeOf(hunt_type === HuntType.Arrest ? Fee.Warrant : Fee.Letter);
    if (GameData.YaMenProxy.isFighting || !(await pay(fee, 'yamen_45'))) return false;
    const request = { prey_rid, hero_id, hunt_type };
    return !!(await ask('C2S_YAMEN_HUNT_READY_REQ', request, {
      refusalPhrases,
      reload: GameData.YaMenProxy.reload,
    }));
  }

  /** Lets the player repeat the challenge today. */
  rememberChallenge(notice: GlobalYamenNotice): void {
    storage.ofRole.set(challengeKey, notice);
    storage.ofRole.set(challengeTimeKey, clock.now());
  }

  /** Finds a player by an id, as typed. */
  async findPrey(typed: string): Promise<Prey | undefined> {
    const rid = typedNumber(typed);
    if (Number.isNaN(rid)) ports.toast('yamen_34');
    else if (rid === GameData.UserProxy.userInfo.roleID) ports.toast('yamen_80');
    else {
      const reply = await ask('C2S_YAMEN_PREY_REQ', { prey_rid: rid });
      if (reply?.data?.name) return reply.data;
      if (reply) ports.toast('yamen_39');
    }
    return undefined;
  }
}
