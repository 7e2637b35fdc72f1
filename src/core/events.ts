import type { Messages } from '../net/protocol/messages';
import type { UIID } from '../ui/registry';
import type { CommonParams } from './ports';

/** How a new character is introduced. */
export interface Arrival {
  /** Runs after the reveal. */
  next?: CommonParams['backHandler'];
  /** Source of the character: a gift, a visit, a victory. */
  way?: number;
}

/** Events between features, with their arguments. */
export interface AppEvents {
  MainSceneLoaded: [];
  /** The day of the server's time zone has changed. */
  NEW_DAY_COME: [];
  LocaleChange: [];
  EnterGameForHasRole: [];
  ConnectClosed: [];
  ConnectError: [];
  HotUpdateProgress: [
    bytes: number,
    allBytes: number,
    files: number,
    allFiles: number,
    message: string,
    speed: number,
  ];
  CheckpointEnd: [chapterId: number, checkpointId: number, section: number];
  CheckpointInit: [chapterId: number, checkpointId: number, section: number];
  ItemChange: [item: number | string, before: number, after: number];
  FeatureHasUnlocked: [featureId: number];
  FeatureUnlock: [featureId: number];
  /** An activity has started, ended or progressed, or a reward was claimed. */
  ActivityChange: [];
  ManageChange: [];
  AffairsChange: [];
  BackToMainCity: [];
  BackToMainHome: [];
  BackToMainScene: [];
  /** The main scene is no longer blocked. */
  TurnOver: [];
  HeroInit: [];
  HeroNumChange: [heroID: number];
  BeautyInit: [];
  BeautyNumChange: [];
  ChildInit: [];
  ChildNumChange: [];
  ChildAdultInit: [];
  ChildAdultNumChange: [];
  UserLvInit: [];
  UserLvChange: [level: number, before: number];
  OnViewOpened: [id: UIID];
  OnViewClosed: [id: UIID];
  GuideStatusChange: [];
  VipChange: [level: number, before: number];
  AcademyStartStudy: [];
  GetNewHero: [heroID: number, how?: Arrival & { isAtOnce?: boolean }];
  /** Any property of a beauty has changed. */
  BeautyChange: [];
  /** Luck, stamina or hearts of the visits have changed. */
  FindChange: [];
  ChildConceived: [childId: number, beautyID: number];
  /** With `isSilent`, no card is shown. */
  GetNewBeauty: [ids: number | readonly number[], how?: Arrival & { isSilent?: boolean }];
  BattleValueChange: [value: number, before: number, cause: string | undefined];
  ChildLvChange: [childId: number, before: number, after: number];
  ChildBecomeMarried: [childId: number];
  UserRename: [];
  HeroLevelUp: [heroID: number, levels: number];
  BookLevelUp: [];
  BeautySkillUp: [];
  UseMedicine: [];
  CreateRole: [];
  ChangeRole: [];
  /** Any property of a hero has changed. */
  HeroAttributeChange: [heroID: number];
  OnGetHeroShow: [heroID: number];
  GameLoginFailed: [];
  /** The server list of an area has arrived. */
  ServerListChange: [];
  RechargeSuccess: [productId: number];
  HeroHaloLvUp: [];
  DungeonEnd: [];
  DungeonStart: [];
  HanLinBookUp: [];
  /** The device's clock has jumped. Repeated until a login has updated the server's time. */
  DeviceClockChange: [];
  // From the native app, or from the browser.
  EnterBackground: [];
  EnterForeground: [];
  Logout: [];
  ExitGame: [];
  SwitchAccount: [login: { code: number; account: string; token: string }];
}

/** Every server message is an event with the message's name. */
type MessageEvents = { [N in keyof Messages]: [message: Messages[N]] };

export type Events = AppEvents & MessageEvents;
export type EventName = Extract<keyof Events, string>;

export type Handlers = { [N in EventName]?: (...values: Events[N]) => void };
