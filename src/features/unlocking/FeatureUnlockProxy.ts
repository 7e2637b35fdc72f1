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

/** What has no screen yet isn't announced. */
const isMade = (feature: number): boolean =>
  Object.entries(featureOf).some(([id, each]) => each === feature && screens.isMade(id as UIID));

/** Where the buildings of the main scene stand. */
const streets = {
  home: 'Canvas/wrapper/QVUIMainHome/scene3/view/content/QV_home_brn',
  city: 'Canvas/wrapper/QVUImainCity/node_scenes/scene3/view/content/QV_city_btn',
};

/**
 * Which features the player has reached. Nothing of it is kept: it follows from how far the player has come. What
 * opens while he plays is announced by a card, and then a pointer leads to its building.
 */
export class FeatureUnlockProxy extends Service {
  private readonly unlocked = new Set<number>();
  /** The features that still have to be shown; each ends when the player has found it. */
  private readonly news = new Map<number, Scope>();
  /** Begins when the player sees the main scene: what he had reached before is no news. */
  private isPlaying = false;
  private letGo = () => {};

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
    OnViewOpened: (id) => this.finishFeature(featureOf[id] ?? 0),
    OnViewClosed: (id) => id === 'UI_FeatureUnlockIndicator' && this.letGo(),
  });

  override start(): void {
    const gate = (id: UIID) => this.checkUIUnlock(id, true);
    screens.gates.push(gate);
    this.scope.add(() => screens.gates.splice(screens.gates.indexOf(gate), 1));
  }

  getFeatureTpl(id: number): Feature | undefined {
    return features.get(id);
  }

  /** The first feature that is still closed. */
  get nextFeatureID(): number | undefined {
    return features.all.find(({ id }) => !this.check(id))?.id;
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

  /** Whether the conditions of a feature hold. */
  check(id: number, tells = false): boolean {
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
    for (const { id, is_show } of features.all) {
      if (this.unlocked.has(id) || !this.check(id)) continue;
      this.unlocked.add(id);
      hub.send('FeatureHasUnlocked', id);
      if (this.isPlaying && is_show && isMade(id)) this.announce(id);
    }
  }

  private announce(id: number): void {
    const scope = new Scope();
    this.scope.add(() => scope.end());
    this.news.set(id, scope);
    hub.send('FeatureUnlock', id);
    sceneQueue.add('card', () => ports.open('UI_FeatureUnlockDeclaration', { feature_id: id }), scope);
    this.planPointer(id, scope);
  }

  private planPointer(id: number, scope: Scope): void {
    const canShow = () => this.getFeatureNode(id) !== undefined;
    sceneQueue.add('pointer', () => this.point(id, scope), scope, canShow);
  }

  /** Holds the turn until the pointer has gone. Whoever hasn't followed it will see it again. */
  private async point(id: number, scope: Scope): Promise<void> {
    hub.send('FeatureUnlockGuideStart', id);
    ports.open('UI_FeatureUnlockIndicator', { feature_id: id });
    await new Promise<void>((resolve) => {
      this.letGo = resolve;
    });
    if (this.news.has(id)) this.planPointer(id, scope);
  }

  /** The building through which a feature is entered. */
  getEntrance(id: number): Entrance | undefined {
    return [...mainSceneItems('home'), ...mainSceneItems('city')].find(({ feature }) => feature === id);
  }

  /** The same on the main scene, while the player is in that half of it. */
  getFeatureNode(id: number): Node | undefined {
    const entrance = this.getEntrance(id);
    if (!entrance) return undefined;
    const street = mainSceneItems('home').includes(entrance) ? streets.home : streets.city;
    return findNode(`${street}/${entrance.node}`);
  }

  /** The player has found it. */
  finishFeature(id: number): void {
    const scope = this.news.get(id);
    if (!scope) return;
    this.news.delete(id);
    scope.end();
    ports.close('UI_FeatureUnlockIndicator');
    hub.send('FeatureUnlockGuideFinish', id);
  }
}
