import { ask } from '../../core/ask';
import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { Scope } from '../../engine/scope';
import { time } from '../../engine/time';
import { findNode, isStraightTo } from '../../ui/nodes';
import { layerOf, UIOrder } from '../../ui/registry';
import { sceneQueue } from '../../ui/sceneQueue';
import { screens } from '../../ui/screens';
import { type GuideState, GuideStatus, notBegun, type Place, readRecord } from './record';
import { type Guide, guides, type Step, stepsOf } from './tables';

declare module '../../core/services' {
  interface Services {
    GuideProxy: GuideProxy;
  }
}

/** Guides with lower ids make up the first half hour. */
const firstLaterGuide = 1007;
const recordTimeout = 20;
/** The beauty that the guide is about. The player may get others before her. */
const firstBeauty = 910_001;
/** The button between the home screen and the city. */
const halfSwitch = 'Canvas/wrapper/btn_turn';

/** Conditions by `trigger_type`. */
const triggers: Record<number, (condition: number) => boolean> = {
  1: (level) => GameData.UserProxy.userInfo.lv >= level,
  4: (level) => GameData.UserProxy.userInfo.lv < level && GameData.LevelProxy.canUpLv(),
  5: (count) => {
    const { beautyInfos } = GameData.BeautyProxy;
    return beautyInfos.size >= count && beautyInfos.has(firstBeauty);
  },
};
const isDue = ({ trigger_type, condition }: Guide): boolean => triggers[trigger_type]?.(condition) ?? true;

/** Leads new players through the game step by step. The server stores the progress. */
export class GuideProxy extends Service {
  private states = new Map<number, GuideState>();
  /** Where to continue an interrupted guide. No other guide starts before. */
  private resume: Place | undefined;
  private current: Place | undefined;
  private hasRecord = false;
  private isAsking = false;

  override readonly initialRequests = { C2S_GUIDE_REQ: {} };
  protected override on = on({
    EnterGameForHasRole: () => {
      void this.returnHome();
      this.hasRecord = false;
      void this.requestGuideInfos();
    },
    S2C_GUIDE_RET: ({ data }) => this.loadRecord(data?.data ?? ''),
    MainSceneLoaded: () => {
      if (!this.hasRecord) void this.requestGuideInfos();
      ports.open('UI_GUIDE');
    },
    OnViewOpened: () => this.playStoryHere(),
    OnViewClosed: () => this.playStoryHere(),
  });

  override start(): void {
    const { lesson } = GameData.ChapterProxy;
    lesson.isRunning = () => this.node !== undefined;
    lesson.hasBattle = () => this.currSubGuideModule?.is_especially_chapter ?? false;
    const isPointing = () => this.currSubGuideModule?.group === 0 && this.isGuiding;
    sceneQueue.busyChecks.add(isPointing);
    this.scope.add(() => sceneQueue.busyChecks.delete(isPointing));
    this.queueNext();
  }

  /** The current step. Its node may not be visible yet. */
  get currSubGuideModule(): Step | undefined {
    return GameConfig.guideFlag === 0 || !this.current ? undefined : stepAt(this.current);
  }

  private get node() {
    return findNode(this.currSubGuideModule?.btn_name ?? '');
  }

  /** Whether the node of the current step can be tapped. */
  get isGuiding(): boolean {
    const { node } = this;
    return node !== undefined && isStraightTo(node);
  }

  /** Whether no guide of the first half hour is in progress. */
  get guideIsFinish(): boolean {
    return ![...this.states.values()].some(
      ({ guideID, status }) => guideID < firstLaterGuide && status === GuideStatus.Working,
    );
  }

  /** Whether the guides of the first half hour are unfinished. */
  get isNewcomer(): boolean {
    const last = this.states.get(firstLaterGuide - 1);
    return GameConfig.guideFlag !== 0 && this.hasRecord && last?.status !== GuideStatus.Finish;
  }

  /** Repeats the request until the record has loaded: lessons can't start without it. */
  async requestGuideInfos(): Promise<void> {
    await ask('C2S_GUIDE_REQ', {}, { isQuiet: true });
    const again = () => this.hasRecord || void this.requestGuideInfos();
    if (!this.hasRecord) time.after(recordTimeout, again, this.scope);
  }

  private stateOf(guide: number): GuideState {
    const state = this.states.get(guide) ?? notBegun(guide);
    this.states.set(guide, state);
    return state;
  }

  private loadRecord(text: string): void {
    const { states, resume } = readRecord(text);
    this.states = new Map(states.map((state) => [state.guideID, state]));
    this.resume = resume;
    this.current = undefined;
    this.hasRecord = true;
    hub.send('GuideStatusChange');
    sceneQueue.plan();
  }

  private save(): void {
    ports.send('C2S_GUIDE_UPDATE', { data: JSON.stringify([...this.states.values()]) });
  }

  /** Queues the next guide, or the next story of the current one, for the main scene. */
  private queueNext(): void {
    const teach = () => {
      this.queueNext();
      return this.startNext();
    };
    sceneQueue.add('lesson', teach, this.scope, () => this.next !== undefined);
  }

  private get next(): Place | undefined {
    if (GameConfig.guideFlag === 0 || GameData.LoginProxy.isNewRole || !this.hasRecord) return undefined;
    const { current, resume } = this;
    if (current) return this.currSubGuideModule?.group && this.node ? current : undefined;
    if (resume) {
      const guide = guides.get(resume.guide);
      return guide && stepAt(resume) && isDue(guide) ? resume : undefined;
    }
    const guide = guides.all.find(
      (each) => this.stateOf(each.guide_id).status !== GuideStatus.Finish && isDue(each),
    );
    return guide && { guide: guide.guide_id, index: this.stateOf(guide.guide_id).guideStepIndex };
  }

  private startNext(): Promise<void> | undefined {
    const place = this.next;
    if (!place) return undefined;
    // After a reconnect in the first half hour, the player may still be in the city.
    if (this.resume && place.guide < firstLaterGuide && !GameData.MainProxy.isHome) GameData.MainProxy.turn();
    this.resume = undefined;
    this.current = place;
    const state = this.stateOf(place.guide);
    if (state.status === GuideStatus.NotBegin) {
      state.status = GuideStatus.Working;
      hub.send('GuideModuleStart', place.guide, place.index + 1);
    }
    hub.send('GuideStatusChange');
    // After a reload, the player is already where the first step leads.
    if (this.currSubGuideModule?.btn_name === halfSwitch && this.hasReachedNext(place)) this.finish();
    return this.playStory();
  }

  private hasReachedNext({ guide, index }: Place): boolean {
    return findNode(stepAt({ guide, index: index + 1 })?.btn_name ?? '') !== undefined;
  }

  /** Plays a story that belongs to another screen once that screen is visible. */
  private playStoryHere(): void {
    if (this.isGuiding && !screens.isFree()) void this.playStory();
  }

  /** Plays the story of the current step, if it has one and its node is visible. */
  private async playStory(): Promise<void> {
    const { current, currSubGuideModule: step } = this;
    if (!step?.group || !this.node || screens.isOpen('UI_GameDrama')) return;
    const story = new Scope();
    const end = this.scope.add(() => story.end());
    const closed = new Promise<void>((resolve) => {
      story.add(resolve);
      hub.on('OnViewClosed', (id) => id === 'UI_GameDrama' && end(), story);
    });
    const backHandler = () => {
      if (this.current === current) this.finish();
    };
    const drama = await screens.open('UI_GameDrama', { dramaGroup: step.group, backHandler });
    if (!drama) end();
    await closed;
  }

  /** Completes the current step. */
  finish(): void {
    const { current } = this;
    if (!current) return;
    const { guide, index } = current;
    GameData.StatisticProxy.track(String(guide), String(index + 1));
    hub.send('GuideModuleFinish', guide, index + 1);
    const state = this.stateOf(guide);
    const next = { guide, index: index + 1 };
    const isLast = !stepAt(next);
    if (isLast) state.status = GuideStatus.Finish;
    else state.guideStepIndex = next.index;
    this.current = isLast ? undefined : next;
    this.save();
    hub.send('GuideStatusChange');
    sceneQueue.plan();
  }

  /** After a lost connection in the first half hour, the lessons continue from the home screen. */
  private async returnHome(): Promise<void> {
    if (this.guideIsFinish || this.isAsking || !ports.isOpen('UI_MAINSCENE')) return;
    this.isAsking = true;
    await ports.alert('error_local_4');
    this.isAsking = false;
    for (const id of screens.opened) {
      const layer = layerOf(id);
      if (layer > UIOrder.Main && layer < UIOrder.Alert && id !== 'UI_GUIDE') {
        screens.get(id)?.close('abnormal');
      }
    }
    if (!GameData.MainProxy.isHome) GameData.MainProxy.turn();
  }
}

const stepAt = ({ guide, index }: Place): Step | undefined => stepsOf(guide)[index];
