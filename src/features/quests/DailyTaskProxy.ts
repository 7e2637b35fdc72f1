/*
 * Keeps the player's quests and opened activity chests as the server reports them and joins them
 * with the quest tables for the screens. Server messages update two collections, serverQuests and
 * openedChests, while the activity itself lives in userInfo.liveness. The getters compute Quest
 * values anew from this state, so a screen has to read them again after one of the questChanges
 * events. Claims go out through ask, and the state changes in the message handlers, not in the
 * claiming methods.
 */
import { ask } from '../../core/ask';
import { clock } from '../../core/clock';
import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { sortBy } from '../../core/sort';
import type { Node } from '../../engine/node';
import type { ItemInfo } from '../../game/items';
import type { RoleQuest } from '../../net/protocol/messages';
import { goTo } from './goals';
import { heroOf, rewardsOf, targetOf } from './rules';
import { chests, QuestKind, type QuestRow, quests } from './tables';

declare module '../../core/services' {
  interface Services {
    DailyTaskProxy: DailyTaskProxy;
  }
}

/**
 * A table row together with the player's state at the moment of reading. It isn't updated later.
 */
export interface Quest {
  readonly row: QuestRow;
  readonly progress: number;
  readonly target: number;
  readonly isFinished: boolean;
  readonly canClaim: boolean;
}

/** Claimable quests first, finished ones last. */
const sortQuests = (quests: readonly Quest[]): Quest[] =>
  sortBy(
    quests,
    ({ canClaim, isFinished }) => (canClaim ? 0 : isFinished ? 2 : 1),
    ({ row }) => row.quest_id,
  );

/** Events that change quests. */
export const questChanges = [
  'S2C_ROLE_QUESTS',
  'S2C_ROLE_QUEST_NOTIFY',
  'S2C_ROLE_QUEST_GET_REWARD',
  'S2C_LIVENESS_GET_REWARD',
] as const;

/** Daily tasks with their chests, achievements, and the main quest. */
export class DailyTaskProxy extends Service {
  /**
   * By quest_id. A quest without an entry counts as having no progress, see questOf.
   */
  private readonly serverQuests = new Map<number, RoleQuest>();
  /**
   * Holds thresholds, the same numbers that canOpen compares with the player's activity.
   */
  private readonly openedChests = new Set<number>();

  override readonly initialRequests = { C2S_ROLE_QUESTS: {} };
  protected override on = on({
    NEW_DAY_COME: () => this.requestInfos(),
    S2C_ROLE_QUESTS: ({ code, quests: all, liveness, liveness_reward_get }) => {
      if (code !== 0) return;
      // This message carries the full state, so old entries are dropped first. Otherwise
      // yesterday's quests and opened chests would remain after the request on a new day.
      this.serverQuests.clear();
      for (const quest of all) this.serverQuests.set(quest.quest_id, quest);
      this.openedChests.clear();
      for (const threshold of liveness_reward_get) this.openedChests.add(threshold);
      GameData.UserProxy.userInfo.liveness = liveness;
    },
    S2C_ROLE_QUEST_NOTIFY: ({ quest }) => quest && this.serverQuests.set(quest.quest_id, quest),
    S2C_ROLE_QUEST_GET_REWARD: ({ code, quest_id, next_quest }) => {
      if (code === 0) this.finish(quest_id, next_quest);
    },
    S2C_LIVENESS_GET_REWARD: ({ code, liveness }) => code === 0 && this.openedChests.add(liveness),
  });

  override start(): void {
    const { ReminderProxy } = GameData;
    const canClaim = (kind: QuestKind) => this.getDailyTaskList(kind).some((quest) => quest.canClaim);
    const hasChest = () => chests.all.some(({ liveness }) => this.canOpen(liveness));
    ReminderProxy.registerCommand('DailyTaskList', () => canClaim(QuestKind.Daily), questChanges);
    // This reminder also counts chests. They depend on userInfo.liveness as well as on quests, so
    // it listens to one more event than the others.
    ReminderProxy.registerCommand('DailyTask', () => canClaim(QuestKind.Daily) || hasChest(), [
      ...questChanges,
      'S2C_SYNC_NUM',
    ]);
    ReminderProxy.registerCommand('Achievement', () => canClaim(QuestKind.Achievement), questChanges);
  }

  requestInfos(): void {
    this.refetch();
  }

  /** Replaces a step by the next one. Daily tasks and last steps stay, marked as finished. */
  private finish(id: number, next: RoleQuest | null): void {
    const isMain = quests.get(id)?.first_type === QuestKind.Main;
    const claimed = this.serverQuests.get(id);
    // If step 11 is claimed and 12 follows, 11 is removed and 12 stored. A daily task without a
    // successor is replaced by a finished copy. The last main quest is removed without a
    // replacement, which makes mainQuest undefined.
    if (next || isMain) this.serverQuests.delete(id);
    else if (claimed) this.serverQuests.set(id, { ...claimed, is_finish: true });
    if (next) this.serverQuests.set(next.quest_id, next);
  }

  private questOf(row: QuestRow): Quest {
    const { progress = 0, is_finish = false } = this.serverQuests.get(row.quest_id) ?? {};
    const target = targetOf(row);
    // Reaching the target is enough: 3 of 3 can be claimed, 2 of 3 can't. Once finished, a quest
    // is no longer claimable whatever its progress.
    return { row, progress, target, isFinished: is_finish, canClaim: !is_finish && progress >= target };
  }

  /** The main reward first. */
  getRewards(id: number): readonly ItemInfo[] {
    return quests.get(id)?.rewards ?? [];
  }

  getDailyTaskList(kind: QuestKind): Quest[] {
    // Daily tasks come from the table even before the server has sent them. Other kinds appear
    // only with a server entry, so future steps stay out of the list.
    const own = quests
      .with('first_type', kind)
      .filter(({ quest_id }) => kind === QuestKind.Daily || this.serverQuests.has(quest_id));
    return sortQuests(own.map((row) => this.questOf(row)));
  }

  /** The current step of each achievement, or its first one if the server hasn't sent any. */
  getAchievementTask(): Quest[] {
    const steps = quests.with('first_type', QuestKind.Achievement);
    const achievements = new Set(steps.map(({ second_type }) => second_type));
    return sortQuests([...achievements].map((each) => this.questOf(this.currentStep(each))));
  }

  private currentStep(achievement: number): QuestRow {
    const steps = quests.with('second_type', achievement);
    // The achievement must have at least one row in the table, because callers use the result
    // without a check.
    return steps.find(({ quest_id }) => this.serverQuests.has(quest_id)) ?? steps[0]!;
  }

  /** All steps of an achievement with the player's progress: the current one first, finished ones last. */
  getSteps(achievement: number): { current: number; steps: Quest[] } {
    const { quest_id: current } = this.currentStep(achievement);
    const { progress, isFinished } = this.questOf(this.currentStep(achievement));
    // The current step's progress applies to the whole achievement, so it overrides what questOf
    // found for the row. Steps with a lower id count as finished, which relies on ids rising from
    // step to step. With steps 11, 12 and 13 and 12 current, 11 is finished and the order becomes
    // 12, 13, 11.
    const steps = quests.with('second_type', achievement).map((row) => ({
      ...this.questOf(row),
      progress,
      isFinished: row.quest_id < current || isFinished,
    }));
    return {
      current,
      steps: sortBy(steps, ({ row, isFinished }) => (row.quest_id === current ? 0 : isFinished ? 2 : 1)),
    };
  }

  get mainQuest(): Quest | undefined {
    return this.getDailyTaskList(QuestKind.Main)[0];
  }

  getQuestReward(id: number): ItemInfo[] {
    const row = quests.get(id);
    return row ? rewardsOf(row) : [];
  }

  /** Opens the screen where the quest can be done. */
  goTo({ row }: Quest): void {
    const hero = heroOf(row);
    const { HeroProxy } = GameData;
    // Moves the hero to the front without listing it twice: 5 with [3, 5, 7] gives [5, 3, 7]. This
    // happens before goTo, so the list is ready when the target screen opens.
    if (hero) HeroProxy.lightHero = [hero, ...HeroProxy.lightHero.filter((id) => id !== hero)];
    goTo(row);
  }

  /** Claims a reward. A hero among the rewards is shown at once. */
  async claim({ row }: Quest, from?: Node): Promise<boolean> {
    // Taken before the request, since the comparison below needs the time of asking, not that of
    // the reply.
    const askedAt = clock.now();
    const reload = () => {
      this.requestInfos();
      if (row.hero_id) GameData.HeroProxy.requestInfos();
    };
    if (!(await ask('C2S_ROLE_QUEST_GET_REWARD', { quest_id: row.quest_id }, { reload }))) return false;
    // The reply doesn't contain the day to which the task belongs.
    if (clock.deltaDay(0, askedAt) > 0) this.requestInfos();
    // The node may have been destroyed during the wait, so it is passed on only if still valid.
    ports.flyItems(rewardsOf(row), from?.isValid ? from : undefined);
    if (row.hero_id) hub.send('GetNewHero', row.hero_id);
    return true;
  }

  /** Whether it has been opened today. */
  isOpened(threshold: number): boolean {
    return this.openedChests.has(threshold);
  }

  canOpen(threshold: number): boolean {
    // The exact threshold suffices: an activity of 60 opens the chest for 60, but only until it is
    // in openedChests.
    return GameData.UserProxy.userInfo.liveness >= threshold && !this.isOpened(threshold);
  }

  async openChest(liveness: number, from?: Node): Promise<void> {
    const askedAt = clock.now();
    const reply = await ask('C2S_LIVENESS_GET_REWARD', { liveness }, { reload: () => this.requestInfos() });
    if (!reply) return;
    if (clock.deltaDay(0, askedAt) > 0) this.requestInfos();
    // The contents come from the reply, unlike in claim, where the table already tells them. num
    // is renamed to the amount that ItemInfo uses.
    const found = reply.reward.map(({ id, num }) => ({ id, amount: num }));
    ports.flyItems(found, from?.isValid ? from : undefined);
  }
}
