import { FeatureUnlockID } from '../../core/featureIds';
import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import type { UIID } from '../../ui/registry';
import { screens } from '../../ui/screens';
import { type Condition, conditions, firstUnmet } from './rules';
import { features } from './tables';

declare module '../../core/services' {
  interface Services {
    FeatureUnlockProxy: FeatureUnlockProxy;
  }
}

const featureOf: Partial<Record<UIID, FeatureUnlockID>> = {
  UI_Child: FeatureUnlockID.Child,
  UI_BeautyList: FeatureUnlockID.Beauty,
  UI_Marriage: FeatureUnlockID.Marriage,
  UI_YaMen: FeatureUnlockID.Yamen,
  UI_QVClan: FeatureUnlockID.Clan,
  UI_QVClanEnter: FeatureUnlockID.Clan,
  UI_Find: FeatureUnlockID.Find,
  UI_Cabinet: FeatureUnlockID.Cabinet,
  UI_Prison: FeatureUnlockID.Prison,
  UI_BarMain: FeatureUnlockID.Bar,
  UI_ImperialAcademy: FeatureUnlockID.ImperialAcademy,
};

/** Which features the player has reached. Nothing of it is kept: it follows from how far the player has come. */
export class FeatureUnlockProxy extends Service {
  private readonly unlocked = new Set<number>();

  /** How much the player has of what the conditions ask for. Each feature tells its own. */
  readonly progress: Record<Condition, () => number> = {
    prisoner_num: () => 0,
    open_lv: () => GameData.UserProxy.userInfo.lv,
    baby: () => 0,
    adult: () => 0,
    married: () => 0,
    hero: () => GameData.HeroProxy.heroInfoDic.size,
    beauty: () => 0,
    chapter_checkpoint: () => 0,
    days: () => GameData.LoginProxy.serverOpenDay,
  };

  /** What the player is told of a condition, where it is more than a number. */
  readonly names: Partial<Record<Condition, (value: number) => string>> = {
    open_lv: (level) => GameData.LevelProxy.getLvConfig(level).name,
  };

  protected override on = on({
    MainSceneLoaded: () => this.unlock(),
    ChildNumChange: () => this.unlock(),
    ChildAdultNumChange: () => this.unlock(),
    BeautyNumChange: () => this.unlock(),
    UserLvChange: () => this.unlock(),
    HeroNumChange: () => this.unlock(),
    CheckpointEnd: () => this.unlock(),
  });

  override start(): void {
    const gate = (id: UIID) => this.checkUIUnlock(id, true);
    screens.gates.push(gate);
    this.scope.add(() => screens.gates.splice(screens.gates.indexOf(gate), 1));
  }

  /** On demand, the player is told what is missing. */
  hasUnlocked(id: number, tells = false): boolean {
    // What has come to hold unnoticed opens when somebody knocks.
    if (!this.unlocked.has(id) && tells && this.check(id, true)) this.unlock();
    return this.unlocked.has(id);
  }

  /** Whether the conditions for a screen hold. */
  checkUIUnlock(uiId: UIID, tells: boolean): boolean {
    const id = featureOf[uiId];
    return id === undefined || this.check(id, tells);
  }

  private check(id: number, tells: boolean): boolean {
    const feature = features.get(id);
    if (!feature) return true;
    const missing = firstUnmet(feature, (condition) => this.progress[condition]());
    if (missing && tells) {
      const asked = feature[missing];
      ports.toast(conditions[missing], [this.names[missing]?.(asked) ?? asked, feature.name]);
    }
    return missing === undefined;
  }

  private unlock(): void {
    for (const { id } of features.all) {
      if (this.unlocked.has(id) || !this.check(id, false)) continue;
      this.unlocked.add(id);
      hub.send('FeatureHasUnlocked', id);
    }
  }
}
