import { ask } from '../../core/ask';
import type { AppEvents } from '../../core/events';
import { hub, on } from '../../core/hub';
import { intToRome } from '../../core/numbers';
import type { Text } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { HeroAttackRoster } from '../../game/heroRoster';
import { type ItemInfo, itemInfo, mergeItemInfos } from '../../game/items';
import { ModuleID, moduleSettings } from '../../game/modules';
import { chapterMap } from '../../game/paths';
import type { Messages, UserChapter } from '../../net/protocol/messages';
import {
  bossStep,
  checkpointAt,
  checkpointsPerChapter,
  fightsPerChapter,
  foesOf,
  isAtBoss,
  type Position,
  planQuickBattle,
  progressOf,
  type QuickBattlePlan,
  type Side,
  sectionReward,
  sectionsPerCheckpoint,
} from './rules';
import { type Chapter, type Checkpoint, chapters, checkpoints, monsterNames, monsterShouts } from './tables';

declare module '../../core/services' {
  interface Services {
    ChapterProxy: ChapterProxy;
  }
}

/** The foes of a section. */
export interface ChapterSection {
  /** Id of the foes' picture. */
  icon: number;
  name: string;
  force: number;
  soldier: number;
  monster_figure: number;
}

/** The player's position, and what is left of the foes or the boss; 0 if they are untouched. */
interface Campaign extends Position {
  solider: number;
  bossHp: number;
}

const beginning: Campaign = { chapterId: 1, lvId: 1, node: 1, solider: 0, bossHp: 0 };

/** The campaign. Each chapter has five checkpoints and a boss. */
export class ChapterProxy extends Service {
  data = beginning;
  /** Heroes that have fought the boss today. */
  readonly roster = new HeroAttackRoster((hero_id) => this.revive(hero_id));
  /** Position before the last fight. */
  record: Position = beginning;
  private rewards: ItemInfo[] = [];

  /** Set by other features. Defines what follows the defeat of a boss. */
  readonly spoils = {
    /** Shows a new prisoner. Returns false if there is none to show. */
    arrest: (_prisoner: number): boolean => false,
    hasBeauty: (_beauty: number): boolean => true,
  };

  /** Set by the lessons. */
  readonly lesson = {
    isRunning: (): boolean => false,
    /** Whether the next fight is part of a lesson, and isn't sent to the server. */
    hasBattle: (): boolean => false,
  };

  override readonly initialRequests = { C2S_CHAPTER_REQ: {} };
  protected override on = on({
    EnterGameForHasRole: () => {
      if (!this.lesson.isRunning()) this.requestChapterInfo();
    },
    NEW_DAY_COME: () => this.roster.take(),
    S2C_CHAPTER_RET: ({ data }) => {
      this.take(data);
      hub.send('CheckpointInit', ...placeOf(this.data));
    },
    S2C_CHAPTER_PLAY_RET: (reply) => this.finish(reply),
    S2C_CHAPTER_PLAY_TO_RET: (reply) => this.finish(reply),
    S2C_CHAPTER_BOSS_RET: (reply) => this.finish(reply),
  });

  override start(): void {
    const { DramaProxy, FeatureUnlockProxy } = GameData;
    DramaProxy.chapterMap = () => chapterMap(this.getCurChapter().backIcon);
    FeatureUnlockProxy.progress.chapter_checkpoint = () => this.data.chapterId - 1;
    FeatureUnlockProxy.names.chapter_checkpoint = (id) => this.getChapterByID(id)?.name ?? '';
  }

  // Position

  get curChapterId(): number {
    return this.data.chapterId;
  }
  /** From 0; 5 at the boss. */
  get curCheckpointID(): number {
    return this.data.lvId - 1;
  }
  /** From 0. */
  get curSectionIndex(): number {
    return this.data.node - 1;
  }

  /** Returns the last chapter for ids beyond it. */
  getChapterByID(id: number): Chapter | undefined {
    return chapters.get(Math.min(id, chapters.all.at(-1)?.id ?? 0));
  }
  getCurChapter(): Chapter {
    return this.getChapterByID(this.data.chapterId)!;
  }
  getBeforChapter(): Chapter | undefined {
    return this.getChapterByID(this.data.chapterId - 1);
  }
  getCheckPoint(id: number): Checkpoint | undefined {
    return checkpoints.get(id);
  }
  /** Undefined at the boss, and beyond the last chapter. */
  getCurCheckPoint(): Checkpoint | undefined {
    return checkpointAt(this.data);
  }

  /** False beyond the last chapter. */
  get isRoadOpen(): boolean {
    return isAtBoss(this.data) || this.getCurCheckPoint() !== undefined;
  }

  getCurSection(): ChapterSection | undefined {
    const { curSectionIndex: at } = this;
    const checkpoint = this.getCurCheckPoint();
    const foes = checkpoint && foesOf(checkpoint, this.data.node);
    if (!foes) return undefined;
    const icon = checkpoint.monsters[at] ?? 0;
    return {
      icon,
      name: monsterNames.get(icon)?.description ?? '',
      force: foes.force,
      soldier: foes.soldiers,
      monster_figure: checkpoint.monster_figure[at] ?? 1,
    };
  }
  getCurChapterSoldier(): number {
    return this.getCurSection()?.soldier ?? 0;
  }
  /** Foes left in the current section. */
  get theRestOfSoldier(): number {
    return this.data.solider || this.getCurChapterSoldier();
  }
  get theRestOfBoss(): number {
    return this.data.bossHp || (isAtBoss(this.data) ? this.getCurChapter().bossHP : 0);
  }

  getMonsterShout(): string {
    return monsterShouts.get(Math.floor(Math.random() * 21) + 1)?.description ?? '';
  }

  getDailyFame(): number {
    return this.getBeforChapter()?.dayFame ?? 0;
  }
  getAddDailyFame(): number {
    return this.getCurChapter().dayFame - this.getDailyFame();
  }

  /**
   * Returns whether the player has completed a chapter, or a checkpoint or section of the current one, both
   * from 0.
   */
  hasPass(chapter: number, checkpoint?: number, section?: number): boolean {
    const { curChapterId, curCheckpointID, curSectionIndex } = this;
    if (chapter !== curChapterId || checkpoint === undefined) return chapter < curChapterId;
    if (checkpoint !== curCheckpointID || section === undefined) return checkpoint < curCheckpointID;
    return section < curSectionIndex;
  }

  /** Number of fights won. */
  get progress(): number {
    return progressOf(this.data);
  }

  /** Number of checkpoints completed. */
  currCheckPoint2PassCheckPointCnt(): number {
    return (this.curChapterId - 1) * checkpointsPerChapter + this.curCheckpointID;
  }

  /** Returns the place reached after so many victories, for `label.say`. */
  getPlayerCurChapterName(progress: number, color: string): Text {
    const sections = progress - Math.floor(progress / fightsPerChapter);
    const checkpoint = this.getCheckPoint(Math.ceil(sections / sectionsPerCheckpoint));
    if (!checkpoint) return ['chapter_24'];
    const step = progress % fightsPerChapter === 0 ? bossStep : checkpoint.index;
    const name = this.getChapterByID(checkpoint.chapterID)?.name ?? '';
    return ['chapter_27', { name, idx: intToRome(step), color }];
  }

  // Rewards

  getNormalReward(): ItemInfo[] {
    return sectionReward(GameData.UserProxy.userInfo.brains);
  }

  /** Returns the rewards of the last fight. Additional ones are included only once. */
  getReward(): ItemInfo[] {
    const rewards = [...this.getNormalReward(), ...this.rewards];
    this.rewards = [];
    return rewards;
  }

  // Fights

  requestChapterInfo(): void {
    this.refetch();
  }

  /**
   * Fights the current section. Returns whether the player has won, or undefined if the fight didn't count.
   */
  async requestChapterPlay(): Promise<boolean | undefined> {
    this.record = this.data;
    const reply = await ask('C2S_CHAPTER_PLAY_REQ', {}, { isQuiet: true, reload: this.reload });
    return reply && this.hasMoved;
  }

  /** Attacks the boss with a hero. Returns whether he was beaten, or undefined if the attack didn't count. */
  async requestAtkBoss(hero_id: number): Promise<boolean | undefined> {
    this.record = this.data;
    const reply = await ask('C2S_CHAPTER_BOSS_REQ', { hero_id }, { isQuiet: true, reload: this.reload });
    return reply && this.hasMoved;
  }

  /** Whether the last fight has changed the player's position. */
  private get hasMoved(): boolean {
    return progressOf(this.record) !== progressOf(this.data);
  }

  private revive(hero_id: number): Promise<unknown> {
    return ask('C2S_CHAPTER_HERO_RECOVERY_REQ', { hero_id }, { reload: this.reload });
  }

  get showBtnQuick(): boolean {
    const { data4, data5 } = moduleSettings(ModuleID.Chapter);
    return this.hasPass(data4, data5);
  }

  get ourSide(): Side {
    const { soldier: soldiers, force } = GameData.UserProxy.userInfo;
    return { soldiers, force };
  }

  /** Offers to fight the rest of the chapter at once. */
  quickRequestChapterPlay(): void {
    if (isAtBoss(this.data)) ports.toast('chapter_34');
    else ports.open('UI_ChapterQuick', { value: planQuickBattle(this.data, this.ourSide) });
  }

  async fightQuickly({ node, level }: QuickBattlePlan): Promise<void> {
    this.record = this.data;
    const reply = await ask('C2S_CHAPTER_PLAY_TO_REQ', { node: node + 1, level }, { reload: this.reload });
    if (!reply) return;
    const times = progressOf(this.data) - progressOf(this.record);
    const gains = this.getNormalReward().map(({ id, amount }) => itemInfo(id, amount * times));
    ports.open('UI_ChapterQuickReward', { rewards: mergeItemInfos([...this.rewards, ...gains]) });
    this.rewards = [];
  }

  private readonly reload = () => this.requestChapterInfo();

  private take(data: UserChapter | null): void {
    if (!data) return;
    const { chapter_id: chapterId, lv_id: lvId, node, solider, boss_hp: bossHp } = data;
    this.data = { chapterId, lvId, node, solider, bossHp };
    this.roster.take(data.played, data.hero_use_item);
  }

  private finish({ code, data, extra_reward }: Messages['S2C_CHAPTER_PLAY_RET']): void {
    if (code !== 0) return;
    this.take(data);
    this.rewards = extra_reward.map(({ item_id, item_num }) => itemInfo(item_id, item_num));
    hub.send('ChapterPlayEnd', ...placeOf(this.record), this.hasMoved);
  }
}

/** Converts a position for events, which count checkpoints and sections from 0. */
export const placeOf = ({ chapterId, lvId, node }: Position): AppEvents['CheckpointEnd'] => [
  chapterId,
  lvId - 1,
  node - 1,
];
