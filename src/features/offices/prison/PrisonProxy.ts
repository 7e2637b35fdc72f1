import { ask } from '../../../core/ask';
import { Batch } from '../../../core/batch';
import { pickRandom } from '../../../core/chance';
import { on } from '../../../core/hub';
import { ports } from '../../../core/ports';
import { GameData, Service } from '../../../core/services';
import { FeatureUnlockID } from '../../../game/featureIds';
import { type ItemInfo, itemInfo, mergeItemInfos } from '../../../game/items';
import { ModuleID, moduleSettings } from '../../../game/modules';
import type { UserPrison } from '../../../net/protocol/messages';
import { lessonRewards, type Prisoner, prisoners, shouts } from './tables';

declare module '../../../core/services' {
  interface Services {
    PrisonProxy: PrisonProxy;
  }
}

/** Captured bosses of the campaign, who get daily lessons one after the other. */
export class PrisonProxy extends Service {
  /** In order of capture. */
  prisoners: readonly number[] = [];
  /** Index of the prisoner who gets the next lesson. Those before are finished for today. */
  curPrisonerIdx = 0;
  /** Lessons of the current prisoner today. */
  play_count = 0;
  /** From the last reply. */
  playRewards: ItemInfo[] = [];
  private readonly lessons = new Batch(this.scope, {
    // The index is part of the batch's key, so that lessons for different prisoners aren't merged.
    send: (count, _prisoner: number) => ask('C2S_PRISON_PLAY_REQ', { count }, { isQuiet: true }),
    reload: () => this.requestPrisonInfo(),
    snapshotEvent: 'S2C_PRISON_RET',
    // Each lesson shows its reward at once.
    debounce: 0,
  });

  override readonly initialRequests = { C2S_PRISON_REQ: {} };
  protected override on = on({
    S2C_CHAPTER_BOSS_RET: ({ code }) => code === 0 && this.requestPrisonInfo(),
    S2C_PRISON_RET: ({ prison }) => this.take(prison),
    S2C_PRISON_PLAY_RET: ({ reward }) => {
      this.playRewards = mergeItemInfos(reward.map(({ item_id, item_num }) => itemInfo(item_id, item_num)));
    },
    NEW_DAY_COME: () => {
      this.curPrisonerIdx = 0;
      this.play_count = 0;
      // Lessons that were sent before midnight may count for the new day.
      this.requestPrisonInfo();
    },
  });

  override start(): void {
    const { ChapterProxy, FeatureUnlockProxy, ReminderProxy } = GameData;
    FeatureUnlockProxy.progress.prisoner_num = () => this.prisoners.length;
    ChapterProxy.spoils.arrest = (prisoner_id) => {
      ports.open('UI_PrisonerArrest', { prisoner_id });
      return true;
    };
    ReminderProxy.registerCommand('Prison', () => this.canTeach, [
      'S2C_PRISON_RET',
      'S2C_PRISON_PLAY_RET',
      'S2C_SYNC_NUM',
      'NEW_DAY_COME',
      'FeatureHasUnlocked',
    ]);
  }

  requestPrisonInfo(): void {
    this.refetch({ isQuiet: true });
  }

  private take(prison: UserPrison | null): void {
    this.prisoners = prison?.prisoner ?? [];
    this.play_count = prison?.play_count ?? 0;
    this.curPrisonerIdx = Math.min(prison?.curPrisonerIdx ?? 0, prison?.dead.length ?? 0);
  }

  private get canTeach(): boolean {
    const prisoner = this.getPrisoner();
    const isOpen = GameData.FeatureUnlockProxy.hasUnlocked(FeatureUnlockID.Prison);
    return isOpen && prisoner !== undefined && GameData.UserProxy.userInfo.fame >= prisoner.cost;
  }

  getPrisonTplInfo(id: number): Prisoner | undefined {
    return prisoners.get(id);
  }

  getPrisoner(at = this.curPrisonerIdx): Prisoner | undefined {
    return prisoners.get(this.prisoners[at] ?? 0);
  }

  /** Whether the prisoner has had all lessons of the day. */
  isDead(at: number): boolean {
    return at < this.curPrisonerIdx;
  }

  getPrisonReward(group: number) {
    return lessonRewards.with('reward_id', group);
  }

  getPrisonerDialog(): string {
    return pickRandom(shouts.all)?.description ?? '';
  }

  /** Number of prisoners from which one tap gives all affordable lessons. */
  get requirePrisonerNumForQuickPlay(): number {
    return moduleSettings(ModuleID.Prison).data1;
  }
  isQuickPlayOpen(): boolean {
    return this.prisoners.length >= this.requirePrisonerNumForQuickPlay;
  }

  /** Returns false without a prisoner or enough fame. */
  requestPlay(count = 1): boolean {
    const prisoner = this.getPrisoner();
    if (!prisoner) {
      ports.toast('prison_15');
      return false;
    }
    const fame = prisoner.cost * count;
    if (GameData.UserProxy.userInfo.fame < fame) {
      ports.open('UI_BOTTOMTIP', { type: 'fame' });
      return false;
    }
    this.lessons.add(count, this.curPrisonerIdx).spend('fame', fame);
    this.play_count += count;
    if (this.play_count >= prisoner.toplimit) {
      this.play_count = 0;
      this.curPrisonerIdx++;
    }
    return true;
  }

  /** Gives all remaining lessons that the player can afford. */
  requestQuickPlay(): boolean {
    const { cost = 1, toplimit = 0 } = this.getPrisoner() ?? {};
    const affordable = Math.floor(GameData.UserProxy.userInfo.fame / cost);
    return this.requestPlay(Math.max(1, Math.min(affordable, toplimit - this.play_count)));
  }
}
