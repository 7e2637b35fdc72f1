/*
 * Leads from a quest to the screen where the player can work on it. `goTo` chooses a table by the
 * kind of quest, looks up the `second_type`, and then opens a screen by its id or calls a function
 * with the quest. Functions serve goals that need parameters or a decision at the time of the
 * call.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { FeatureType } from '../../game/featureIds';
import { WelfareViewMode } from '../../game/welfare';
import type { UIID } from '../../ui/registry';
import { QuestKind, type QuestRow } from './tables';

type Goal = UIID | ((quest: QuestRow) => void);

const power = () => ports.open('UI_FeatureUnlockPreview', { type: FeatureType.power });
/**
 * Evaluated on each call, so the same quest can lead to different screens as the player's level
 * state changes.
 */
const promotion = () => ports.open(GameData.LevelProxy.canUpLv() ? 'UI_USERMAIN' : 'UI_Chapter');
const signIn = () => ports.open('UI_Welfare', { viewMode: WelfareViewMode.SignIn });
/**
 * Quest 1100 opens the month card; every other quest that gets here opens the year card.
 */
const card = ({ quest_id }: QuestRow) => {
  const { MonthCard, YearCard } = WelfareViewMode;
  ports.open('UI_Welfare', { viewMode: quest_id === 1100 ? MonthCard : YearCard });
};

/** Targets of the daily tasks, by `second_type`. */
const daily: Readonly<Record<number, Goal>> = {
  1: 'UI_HEROLIST',
  2: 'UI_Manage',
  3: 'UI_Manage',
  4: 'UI_Manage',
  5: 'UI_Affair',
  6: 'UI_Chapter',
  7: 'UI_Ranking',
  8: 'UI_Imperial',
  9: 'UI_HEROLIST',
  10: card,
  12: 'UI_BeautyList',
  13: 'UI_Child',
  14: 'UI_Find',
  15: 'UI_YaMen',
  16: 'UI_Academy',
  17: 'UI_Prison',
  18: 'UI_QVClan',
  20: 'UI_BarMain',
};

/** Targets of the main quests, by `second_type`. */
const main: Readonly<Record<number, Goal>> = {
  1: 'UI_Manage',
  2: 'UI_Manage',
  3: 'UI_Manage',
  4: 'UI_HEROLIST',
  5: 'UI_Affair',
  6: 'UI_Chapter',
  7: 'UI_HEROLIST',
  8: power,
  9: promotion,
  10: 'UI_BeautyList',
  11: 'UI_BeautyList',
  12: 'UI_Child',
  13: 'UI_Child',
  14: 'UI_Ranking',
  15: signIn,
  16: 'UI_Find',
  17: 'UI_Affair',
  18: 'UI_Prison',
  19: 'UI_Imperial',
  20: 'UI_Academy',
  21: 'UI_BeautyList',
  22: 'UI_YaMen',
  23: 'UI_Child',
  24: 'UI_Academy',
  25: 'UI_Shop',
  26: 'UI_HEROLIST',
  27: 'UI_Marriage',
  28: 'UI_BeautyList',
  29: 'UI_HEROLIST',
  30: 'UI_QVClan',
  31: 'UI_QVClan',
  32: 'UI_QVClan',
  33: 'UI_QVClan',
  34: 'UI_HEROLIST',
  35: 'UI_Find',
  36: 'UI_Child',
  37: 'UI_YaMen',
};

export function goTo(quest: QuestRow): void {
  // The tables number their targets independently: 1 means `UI_HEROLIST` for a daily task but
  // `UI_Manage` for a main quest. Any kind other than `Daily` uses the second table.
  const goal = (quest.first_type === QuestKind.Daily ? daily : main)[quest.second_type];
  // Types without an entry, such as 11 and 19 among the daily tasks, end in the toast.
  if (typeof goal === 'function') goal(quest);
  else if (goal) ports.open(goal);
  else ports.toast('system_1');
}
