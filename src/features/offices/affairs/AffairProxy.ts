/*
 * Keeps the current petition and the number that can be answered, which refills over time up to a
 * limit set by the player's rank. The server's data replaces both values. After an answer or a
 * change of rank the data is requested again, and items that add petitions are handled here as
 * well. In start() the class registers its reminder, its limit by level and the use of that item
 * with other services.
 */
import { ask } from '../../../core/ask';
import { Batch } from '../../../core/batch';
import { hub, on } from '../../../core/hub';
import { RefillingCount } from '../../../core/refillingCount';
import { GameData, Service } from '../../../core/services';
import { type ItemInfo, itemInfo } from '../../../game/items';
import { ModuleID, moduleSettings } from '../../../game/modules';
import { affairOrder, petitionReward } from './rules';
import { affairRewards, petitions } from './tables';

declare module '../../../core/services' {
  interface Services {
    AffairProxy: AffairProxy;
  }
}

/** Petitions at court. Each answer pays a reward. */
export class AffairProxy extends Service {
  dialogueId = 0;
  /**
   * Cap and period come from a function because the cap depends on the player's rank.
   */
  private readonly waiting = new RefillingCount(() => ({
    cap: this.limit,
    period: moduleSettings(ModuleID.Affair).data1,
  }));

  private readonly answers = new Batch(this.scope, {
    send: (_, type: number) => ask('C2S_AFFAIRS_COLLECT', { type }),
    isEager: true,
  });

  override readonly initialRequests = { C2S_AFFAIRS_GET_DATA: {} };
  protected override on = on({
    S2C_AFFAIRS_GET_DATA: ({ code, cur_affair, remain_times, last_calc_time }) => {
      // A failed reply leaves the last known petition and count as they were.
      if (code !== 0) return;
      this.dialogueId = cur_affair;
      // The time goes with the count, so that refilling continues from the server's last
      // calculation and not from the arrival of the reply.
      this.waiting.state = { value: remain_times, since: last_calc_time };
      this.changed();
    },
    // A new rank may add a petition.
    UserLvChange: () => this.requestAffairsData(),
  });

  override start(): void {
    GameData.ReminderProxy.registerCommand('Affair', () => this.times);
    // A level without a row in the table grants no petitions.
    GameData.LevelProxy.grants.affairs = (level) => affairRewards.get(level)?.government_num ?? 0;
    GameData.ItemProxy.special.set(affairOrder, {
      limit: () => this.limit,
      use: (count) => void this.useOrders(count),
    });
  }

  requestAffairsData(): void {
    this.refetch();
  }

  private changed(): void {
    GameData.ReminderProxy.changeValue('Affair');
  }

  /** Petitions that can be answered now. */
  get times(): number {
    return this.waiting.value;
  }

  get limit(): number {
    // Uses the function that start() registers, so it must not be read before that.
    return GameData.LevelProxy.grants.affairs(GameData.UserProxy.userInfo.lv);
  }

  /** In ms. */
  get untilNext(): number {
    return this.waiting.timeToNext;
  }

  get petition() {
    return petitions.get(this.dialogueId);
  }

  /** Rewards of the two answers: a resource or an item, and merit. */
  get rewards(): readonly [ItemInfo, ItemInfo] {
    const { userInfo } = GameData.UserProxy;
    // Needs a row for the current rank: unlike the grant in start(), there is no fallback here.
    const rewards = affairRewards.get(userInfo.lv)!;
    return [petitionReward(this.dialogueId, rewards, userInfo), itemInfo('exp', rewards.exp)];
  }

  /** Answers the current petition and requests the next one. */
  answer(isFirst: boolean): void {
    const [, merit] = this.rewards;
    // The first answer is sent as type 1, the second as type 0.
    const taps = this.answers.add(1, isFirst ? 1 : 0);
    // Only the merit of the second answer is noted as a gain here, without waiting for the reply.
    if (!isFirst) taps.gain('exp', merit.amount);
    this.requestAffairsData();
  }

  private async useOrders(count: number): Promise<void> {
    const reply = await ask(
      'C2S_AFFAIRS_ADD_TIMES',
      { times: count },
      { reload: () => this.requestAffairsData() },
    );
    // Without a reply nothing is added locally.
    if (!reply) return;
    // Infinity takes the place of the cap, so petitions from orders can go beyond the usual limit.
    this.waiting.add(count, Number.POSITIVE_INFINITY);
    this.changed();
    hub.send('AffairsChange');
  }
}
