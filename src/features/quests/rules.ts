import { type ItemInfo, itemInfo } from '../../game/items';
import { type Chest, chestExtras, chests, QuestKind, type QuestRow } from './tables';

/** Quests for the monthly and the yearly card. Their `need_data` is a product id; one card is enough. */
const cards = [1100, 1102];
export const isCardQuest = (id: number): boolean => cards.includes(id);

/** Quests for the level of one hero. Their `need_data` contains both: `900001,10`. */
const heroLevel = 4;

/** The hero that a main quest refers to; 0 means none. */
export const heroOf = ({ first_type, second_type, need_data }: QuestRow): number =>
  first_type === QuestKind.Main && second_type === heroLevel ? Number.parseInt(need_data, 10) || 0 : 0;

export function targetOf(quest: QuestRow): number {
  if (isCardQuest(quest.quest_id)) return 1;
  const [first = '', level = ''] = quest.need_data.split(',');
  return Number.parseInt(heroOf(quest) ? level : first, 10) || 0;
}

/** Includes the liveness. */
export const rewardsOf = ({ rewards, liveness }: QuestRow): ItemInfo[] =>
  liveness > 0 ? [...rewards, itemInfo('liveness', liveness)] : [...rewards];

/** Progress of the bar with the chests, 0 to 1. The chests have equal distances, unlike their thresholds. */
export function chestFill(liveness: number): number {
  const thresholds = chests.all.map((chest) => chest.liveness);
  const reached = thresholds.filter((threshold) => threshold <= liveness).length;
  if (reached === thresholds.length) return 1;
  if (reached === 0) return liveness > 0 ? 0.1 : 0;
  const [from = 0, to = 0] = thresholds.slice(reached - 1);
  return (20 * reached - 3 + (20 * (liveness - from)) / (to - from)) / 100;
}

/** Ids of the items that a chest can contain. */
export const chestItems = ({ id, reward }: Chest): number[] => [
  id,
  ...chestExtras.with('reward_id', reward).map(({ item_id }) => item_id),
];
