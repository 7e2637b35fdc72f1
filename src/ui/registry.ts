import type { ScreenParams } from '../core/ports';

/** Layers of the screens, back to front. Views of the same layer stack in the order in which they open. */
export const UIOrder = {
  Main: 100,
  First: 200,
  Default: 200,
  Second: 300,
  Dialog: 400,
  Guide: 500,
  Drama: 600,
  Alert: 700,
  Toast: 800,
  Loading: 900,
  Block: 1100,
} as const;

/**
 * Screens on these layers block touches on everything below. The other layers hold short messages and parts
 * of screens.
 */
export const coveringLayers: readonly number[] = [
  UIOrder.First,
  UIOrder.Second,
  UIOrder.Dialog,
  UIOrder.Drama,
  UIOrder.Alert,
];

interface ScreenSettings {
  layer?: keyof typeof UIOrder;
  /** Replaces the previous scene. */
  isScene?: boolean;
  allowMulti?: boolean;
  /** Part of another screen: doesn't count as covering the main scene. */
  noMargin?: boolean;
  /** Stays open when the scene changes. */
  isPersist?: boolean;
}

/** Screens that differ from the defaults. */
const screenSettings = {
  UI_LOADING: { layer: 'Main', isScene: true },
  UI_ONLINEUPDATE: { layer: 'Main', isScene: true },
  UI_LOGIN: { layer: 'Main', isScene: true },
  UI_SERVERLISTNEW: { layer: 'Dialog' },
  UI_LOGINDIALOG: { layer: 'Dialog' },
  UI_REGISTDIALOG: { layer: 'Dialog' },
  UI_UpdateNotice: { layer: 'Dialog' },
  UI_MAINSCENE: { layer: 'Main', isScene: true },
  UI_MAINCITYLOADING: { layer: 'Main', isScene: true },
  UI_LOADINGPROGRESS: { layer: 'Loading', isPersist: true },
  UI_GUIDE: { layer: 'Guide' },
  UI_BatchUse: { layer: 'Dialog' },
  UI_ItemUseHeroSelect: { layer: 'Dialog' },
  UI_Toast: { layer: 'Toast', allowMulti: true },
  UI_FlyItem: { layer: 'Toast', allowMulti: true },
  UI_UseItem: { layer: 'Dialog' },
  UI_FlyText: { layer: 'Toast', allowMulti: true },
  UI_BattleValueChange: { layer: 'Toast' },
  UI_Miracle: { layer: 'Toast' },
  UI_MainTaskFinish: { layer: 'Main' },
  UI_ChapterSynopsis: { layer: 'Drama' },
  UI_ItemDetail: { layer: 'Dialog' },
  UI_GameDrama: { layer: 'Drama' },
  UI_BarTransition: { layer: 'Dialog' },
  UI_Alert: { layer: 'Alert', allowMulti: true },
  UI_AlertLog: { layer: 'Alert', allowMulti: true },
  UI_Compose: { layer: 'Dialog' },
  UI_ChildRename: { layer: 'Dialog' },
  UI_ChildSetName: { layer: 'Dialog' },
  UI_MarriageMethodSelection: { layer: 'Dialog' },
  UI_MarriageProposalFromSelf: { layer: 'Dialog' },
  UI_MarriageProposalFromWorld: { layer: 'Dialog' },
  UI_MarriageProposalFromOthers: { layer: 'Dialog' },
  UI_MarriageCostSelection: { layer: 'Dialog' },
  UI_MarriageChildSelection: { layer: 'Dialog' },
  UI_MarriageSuccess: { layer: 'Dialog' },
  UI_MarriageProposalHistory: { layer: 'Dialog' },
  UI_HeroQuick: { layer: 'Dialog' },
  UI_MailList: { layer: 'Dialog' },
  UI_Mail: { layer: 'Dialog' },
  UI_FindEvent: { layer: 'Dialog' },
  UI_ItemUseBeautySelect: { layer: 'Dialog' },
  UI_BeautyUserItemQuick: { layer: 'Dialog' },
  UI_PlayerMessage: { layer: 'Dialog' },
  UI_BlackList: { layer: 'Dialog' },
  UI_Setting: { layer: 'Dialog' },
  UI_SettingContact: { layer: 'Dialog' },
  UI_SettingLanguage: { layer: 'Dialog' },
  UI_SettingAccount: { layer: 'Dialog' },
  UI_SettingSwitchAccount: { layer: 'Dialog' },
  UI_SettingSoundeffects: { layer: 'Dialog' },
  UI_FeatureUnlockDeclaration: { layer: 'Dialog' },
  UI_FeatureUnlockIndicator: { layer: 'Guide' },
  UI_ActivityGetReward: { layer: 'Dialog' },
  UI_SettingAgreement: { layer: 'Dialog' },
  UI_SettingPrivate: { layer: 'Dialog' },
  UI_PrisonWarn: { layer: 'Dialog' },
  UI_ChildFlyText: { layer: 'Toast', allowMulti: true },
  UI_CDKey: { layer: 'Dialog' },
  // The server can open it over any other screen.
  UI_VIPLevelUp: { layer: 'Dialog' },
  UI_PropBox: { layer: 'Toast' },
  UI_Share: { layer: 'Dialog' },
  UI_ShareBeauty: { layer: 'Dialog' },
  UI_ShareChild: { layer: 'Dialog' },
  UI_ShareHero: { layer: 'Dialog' },
  UI_Tip: { layer: 'Toast' },
  UI_FirstRechageTip: { layer: 'Dialog' },
  UI_FeatureUnlockPicture: { layer: 'Dialog' },
  UI_ChatMarriageChild: { layer: 'Dialog' },
  UI_InviteBox: { layer: 'Dialog' },
  UI_Video: { layer: 'Dialog' },
  UI_Announcement: { layer: 'Toast' },
  UI_SettingChatOpen: { layer: 'Dialog' },
  UI_ImperialAcademyCreateSucc: { layer: 'Dialog' },
  UI_ChapterQuick: { layer: 'Dialog' },
  UI_ChapterQuickReward: { layer: 'Dialog' },
} satisfies Record<string, ScreenSettings>;

/** Screens declare their ids and parameters in their own files. */
export type UIID = keyof typeof screenSettings | keyof ScreenParams;

const settings: Partial<Record<UIID, ScreenSettings>> = screenSettings;
export const settingsOf = (id: UIID): ScreenSettings => settings[id] ?? {};
export const layerOf = (id: UIID): number => UIOrder[settingsOf(id).layer ?? 'Default'];
