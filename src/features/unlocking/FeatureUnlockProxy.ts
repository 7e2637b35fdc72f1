import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import type { Node } from '../../engine/node';
import { Scope } from '../../engine/scope';
import { FeatureUnlockID } from '../../game/featureIds';
import { type Entrance, mainSceneItems } from '../../parts/entrances';
import { findNode } from '../../ui/nodes';
import type { UIID } from '../../ui/registry';
import { sceneQueue } from '../../ui/sceneQueue';
import { screens } from '../../ui/screens';
import { type Condition, conditions, firstUnmet } from './rules';
import { type Feature, features } from './tables';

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

/** Features without a screen aren't announced. */
const hasScreen = (feature: number): boolean =>
  Object.entries(featureOf).some(([id, each]) => each === feature && screens.isRegistered(id as UIID));

/** Parents of the buildings in the main scene. */
const streets = {
  home: 'Canvas/wrapper/QVUIMainHome/scene3/view/content/QV_home_brn',
  city: 'Canvas/wrapper/QVUImainCity/node_scenes/scene3/view/content/QV_city_btn',
};

/**
 * Unlocked features, derived from the player's progress and not saved. Unlocking one during play opens a
 * card, then a pointer to its building.
 */
export class FeatureUnlockProxy extends Service {
  private readonly unlocked = new Set<number>();
  /** Features to announce. The scope ends when the player has followed the pointer. */
  private readonly unseen = new Map<number, Scope>();
  /** Set when the main scene has opened: features unlocked before aren't announced. */
  private isPlaying = false;
  private endPointer = () => {};

  /** The player's values for the conditions. Features set their own. */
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

  /** Formats required values that aren't plain numbers. */
  readonly names: Partial<Record<Condition, (value: number) => string>> = {
    open_lv: (level) => GameData.LevelProxy.getLvConfig(level).name,
  };

  protected override on = on({
    MainSceneLoaded: () => {
      this.unlock();
      this.isPlaying = true;
    },
    ChildNumChange: () => this.unlock(),
    ChildAdultNumChange: () => this.unlock(),
    BeautyNumChange: () => this.unlock(),
    UserLvChange: () => this.unlock(),
    HeroNumChange: () => this.unlock(),
    CheckpointEnd: () => this.unlock(),
    BackToMainScene: () => this.unlock(),
    OnViewClosed: (id) => id === 'UI_FeatureUnlockIndicator' && this.endPointer(),
  });

  override start(): void {
    const gate = (id: UIID) => this.checkUIUnlock(id, true);
    screens.gates.push(gate);
    this.scope.add(() => screens.gates.splice(screens.gates.indexOf(gate), 1));
  }

  getFeatureTpl(id: number): Feature | undefined {
    return features.get(id);
  }

  /** The first feature that is still locked. */
  get nextFeatureID(): number | undefined {
    return features.all.find(({ id }) => !this.check(id))?.id;
  }

  /** `toast` shows a message with the missing condition. */
  hasUnlocked(id: number, toast = false): boolean {
    // Conditions can be met without an event, so check again.
    if (!this.unlocked.has(id) && toast && this.check(id, true)) this.unlock();
    return this.unlocked.has(id);
  }

  checkUIUnlock(uiId: UIID, toast: boolean): boolean {
    const id = featureOf[uiId];
    return id === undefined || this.check(id, toast);
  }

  /** `toast` shows a message with the first unmet condition. */
  check(id: number, toast = false): boolean {
    const feature = features.get(id);
    if (!feature) return true;
    const missing = firstUnmet(feature, (condition) => this.progress[condition]());
    if (missing && toast) {
      const required = feature[missing];
      ports.toast(conditions[missing], [this.names[missing]?.(required) ?? required, feature.name]);
    }
    return missing === undefined;
  }

  private unlock(): void {
    for (const { id, is_show } of features.all) {
      if (this.unlocked.has(id) || !this.check(id)) continue;
      this.unlocked.add(id);
      hub.send('FeatureHasUnlocked', id);
      if (this.isPlaying && is_show && hasScreen(id)) this.announce(id);
    }
  }

  private announce(id: number): void {
    const scope = new Scope();
    this.scope.add(() => scope.end());
    this.unseen.set(id, scope);
    hub.send('FeatureUnlock', id);
    sceneQueue.add('card', () => ports.open('UI_FeatureUnlockDeclaration', { feature_id: id }), scope);
    this.planPointer(id, scope);
  }

  private planPointer(id: number, scope: Scope): void {
    const canShow = () => this.getFeatureNode(id) !== undefined;
    sceneQueue.add('pointer', () => this.point(id, scope), scope, canShow);
  }

  /**
   * Blocks the scene queue until the pointer has closed. Repeats it later if the player hasn't followed it.
   */
  private async point(id: number, scope: Scope): Promise<void> {
    hub.send('FeatureUnlockGuideStart', id);
    ports.open('UI_FeatureUnlockIndicator', { feature_id: id });
    await new Promise<void>((resolve) => {
      this.endPointer = resolve;
    });
    if (this.unseen.has(id)) this.planPointer(id, scope);
  }

  /** The building that opens a feature. */
  getEntrance(id: number): Entrance | undefined {
    return [...mainSceneItems('home'), ...mainSceneItems('city')].find(({ feature }) => feature === id);
  }

  /** Its node, while the player sees that half of the main scene. */
  getFeatureNode(id: number): Node | undefined {
    const entrance = this.getEntrance(id);
    if (!entrance) return undefined;
    const street = mainSceneItems('home').includes(entrance) ? streets.home : streets.city;
    return findNode(`${street}/${entrance.node}`);
  }

  /** Ends the announcement, since the player has followed the pointer. */
  finishFeature(id: number): void {
    const scope = this.unseen.get(id);
    if (!scope) return;
    this.unseen.delete(id);
    scope.end();
    ports.close('UI_FeatureUnlockIndicator');
    hub.send('FeatureUnlockGuideFinish', id);
  }
}
