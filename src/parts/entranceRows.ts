import { GameData } from '../core/services';
import { FeatureUnlockID } from '../game/featureIds';
import type { Entrance } from './entrances';

export const home: readonly Entrance[] = [
  { node: 'home_7/btn_7', phrase: 'city_9', picture: 'throne', target: 'UI_Imperial' },
  {
    node: 'home_2/btn_2',
    phrase: 'homeTip_32',
    picture: 'task',
    badges: ['Affair'],
    voice: 2,
    target: 'UI_Affair',
  },
  {
    node: 'home_3/btn_3',
    phrase: 'homeTip_33',
    picture: 'manage',
    badges: ['Manage'],
    voice: 3,
    target: 'UI_Manage',
  },
  {
    node: 'home_4/btn_4',
    phrase: 'homeTip_34',
    picture: 'beauty',
    feature: FeatureUnlockID.Beauty,
    badges: ['Beauty'],
    voice: 4,
    target: 'UI_BeautyList',
  },
  {
    node: 'home_5/btn_5',
    phrase: 'homeTip_35',
    picture: 'child',
    feature: FeatureUnlockID.Child,
    badges: ['ChildWillExam', 'ChildWillFoster', 'ChildWillName'],
    voice: 5,
    target: 'UI_Child',
  },
  {
    node: 'home_6/btn_6',
    phrase: 'homeTip_36',
    picture: 'marry',
    feature: FeatureUnlockID.Marriage,
    badges: ['MarriageProposalFromOthers'],
    voice: 6,
    target: 'UI_Marriage',
  },
];

export const city: readonly Entrance[] = [
  { node: 'city_btn_1', phrase: 'city_1', picture: 'arena', target: 'UI_Chapter' },
  { node: 'city_btn_2', phrase: 'city_2', picture: 'home', target: () => GameData.MainProxy.turn() },
  { node: 'city_btn_3', phrase: 'city_3', picture: 'school', badges: ['Academy'], target: 'UI_Academy' },
  { node: 'city_btn_4', phrase: 'city_9', picture: 'palace', badges: ['Imperial'], target: 'UI_Imperial' },
  {
    node: 'city_btn_5',
    phrase: 'city_5',
    picture: 'clan',
    feature: FeatureUnlockID.Clan,
    badges: ['Clan'],
    target: 'UI_QVClan',
  },
  {
    node: 'city_btn_6',
    phrase: 'city_6',
    picture: 'adventure',
    badges: ['CityName', 'Dungeon'],
    target: 'UI_DungeonEnter',
  },
  {
    node: 'city_btn_7',
    phrase: 'city_7',
    picture: 'bar',
    feature: FeatureUnlockID.Bar,
    target: 'UI_BarMain',
  },
  {
    node: 'city_btn_9',
    phrase: 'city_10',
    picture: 'imperialAcademy',
    feature: FeatureUnlockID.ImperialAcademy,
    target: 'UI_ImperialAcademy',
  },
  { node: 'city_btn_11', phrase: 'city_11', picture: 'ranking', badges: ['Ranking'], target: 'UI_Ranking' },
  {
    node: 'city_btn_13',
    phrase: 'city_12',
    picture: 'yamen',
    feature: FeatureUnlockID.Yamen,
    badges: ['Yamen'],
    target: 'UI_YaMen',
  },
  {
    node: 'city_btn_15',
    phrase: 'city_13',
    picture: 'prison',
    feature: FeatureUnlockID.Prison,
    badges: ['Prison'],
    target: 'UI_Prison',
  },
  {
    node: 'city_btn_16',
    phrase: 'city_14',
    picture: 'find',
    feature: FeatureUnlockID.Find,
    badges: ['Find'],
    target: 'UI_Find',
  },
  {
    node: 'city_btn_17',
    phrase: 'city_15',
    picture: 'cabinet',
    feature: FeatureUnlockID.Cabinet,
    badges: ['Cabinet'],
    target: 'UI_Cabinet',
  },
];

export const citySigns: readonly Entrance[] = [
  { node: 'btn_mail', phrase: 'city_8', picture: 'letters', badges: ['Mail'], target: 'UI_MailList' },
  { node: 'btn_setting', phrase: 'setting_1_title', picture: 'settings', target: 'UI_Setting' },
];

// Lessons find the first button by its node name.
export const menu: readonly Entrance[] = [
  {
    node: 'New Node',
    phrase: 'mainMenu_1',
    picture: 'court',
    badges: ['NewHero'],
    target: 'UI_HEROLIST',
  },
  { node: 'item_btn', phrase: 'mainMenu_2', picture: 'stores', target: 'UI_Bag' },
  { node: 'task_btn', phrase: 'mainMenu_3', picture: 'task', badges: ['DailyTask'], target: 'UI_DailyTask' },
  {
    node: 'achievement_btn',
    phrase: 'mainMenu_4',
    picture: 'star',
    badges: ['Achievement'],
    target: 'UI_AchievementTask',
  },
  { node: 'shop_btn', phrase: 'mainMenu_5', picture: 'shop', target: 'UI_Shop' },
  {
    node: 'activition_btn',
    phrase: 'mainMenu_6',
    picture: 'gifts',
    badges: ['Welfare', 'Invite'],
    target: 'UI_Welfare',
  },
];
