import type { Messages } from '../net/protocol/messages';
import type { UIID } from '../ui/registry';
import type { CommonParams } from './ports';

/** How somebody new comes. */
export interface Arrival {
  /** What follows when the reveal is over. */
  next?: CommonParams['backHandler'];
  /** What brought her or him: a gift, a visit, a victory. */
  way?: number;
}

/** What features tell each other, with the values that go along. */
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
  /** An activity begins, ends, has got farther, or one of its gifts was taken. */
  ActivityChange: [];
  ManageChange: [];
  AffairsChange: [];
  BackToMainCity: [];
  BackToMainHome: [];
  BackToMainScene: [];
  /** What held the main scene has let go. */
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
  /** Something about a beauty has changed: what she is, has or can do. */
  BeautyChange: [];
  /** Luck, stamina or hearts of the visits have changed. */
  FindChange: [];
  /** A conceived child, and its mother. */
  ChildConceived: [childId: number, beautyID: number];
  /** A silent one comes without a card. */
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
  /** Something about a hero has changed: what he is, has or can do. */
  HeroAttributeChange: [heroID: number];
  OnGetHeroShow: [heroID: number];
  GameLoginFailed: [];
  /** The gate has told the servers of an area. */
  ServerListChange: [];
  RechargeSuccess: [productId: number];
  HeroHaloLvUp: [];
  DungeonEnd: [];
  DungeonStart: [];
  HanLinBookUp: [];
  /** The device has another date all at once. It is told until a login has brought the server's time. */
  DeviceClockChange: [];
  // From the app around the client, or from the browser in its place.
  EnterBackground: [];
  EnterForeground: [];
  Logout: [];
  ExitGame: [];
  SwitchAccount: [login: { code: number; account: string; token: string }];
}

/** Every message of the server is told under its name. */
type MessageEvents = { [N in keyof Messages]: [message: Messages[N]] };

export type Events = AppEvents & MessageEvents;
export type EventName = Extract<keyof Events, string>;

export type Handlers = { [N in EventName]?: (...values: Events[N]) => void };
