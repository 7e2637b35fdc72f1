/*
 * Tracks quest progress from reported deeds and pays out the rewards. The onDeeds hook adds each
 * deed that a quest uses to a lifetime and a daily count, then notifies online players of the
 * listed quests it affects. progressOf reads these counts or a current value from conditions, and
 * the claim handler compares the result with the target. Claims are kept in sets, from which
 * stepOf and mainQuestOf derive the current step, so no position in a chain is stored.
 */
import { heroOf, rewardsOf, targetOf } from '../../../src/features/quests/rules';
import { chestExtras, chests, QuestKind, type QuestRow, quests } from '../../../src/features/quests/tables';
import { itemInfo, itemNumber } from '../../../src/game/items';
import type { RoleQuest } from '../../../src/net/protocol/messages';
import { feature } from '../../feature';
import type { Player } from '../../player';
import { codes, refuse } from '../../refusal';
import { grantHero } from '../heroes/heroes';

declare module '../../player' {
  interface PlayerState {
    quests: {
      /** Counts by deed. */
      ever: Map<string, number>;
      today: Map<string, number>;
      /** Main quests and achievement steps whose reward has been claimed. */
      claimed: Set<number>;
      claimedToday: Set<number>;
      chestsToday: Set<number>;
    };
  }
}

/** Progress that is a current value instead of a count. Features add their own, such as an active card. */
export const conditions: Partial<Record<string, (player: Player, quest: QuestRow) => number>> = {
  rank: ({ person }) => person.lv,
  power: ({ person, world }) => world.powerOf(person),
  heroes: ({ state }) => state.heroes.size,
  beauties: ({ state }) => state.beauties.size,
  intimacy: ({ person }) => person.intimacy,
  heroLevel: ({ state }, quest) => state.heroes.get(heroOf(quest))?.lv ?? 0,
};

/** The deeds after which such a value may have changed, if their names differ. */
const causes: Partial<Record<string, string>> = { power: 'powerGained', heroLevel: 'heroLevels' };

const isDaily = ({ first_type }: QuestRow): boolean => first_type === QuestKind.Daily;

const isClaimed = ({ state }: Player, quest: QuestRow): boolean =>
  (isDaily(quest) ? state.quests.claimedToday : state.quests.claimed).has(quest.quest_id);

function progressOf(player: Player, quest: QuestRow): number {
  const { ever, today } = player.state.quests;
  // A condition takes precedence over the counts. Otherwise daily quests read today's count and
  // the others the lifetime count, so 7 collections yesterday and 5 today give 5 and 12.
  const stand = conditions[quest.deed];
  return stand ? stand(player, quest) : ((isDaily(quest) ? today : ever).get(quest.deed) ?? 0);
}

/** Limits the progress to the target, except for achievements, whose later steps continue the count. */
const questState = (player: Player, quest: QuestRow): RoleQuest => ({
  quest_id: quest.quest_id,
  progress: Math.min(
    progressOf(player, quest),
    quest.first_type === QuestKind.Achievement ? Number.POSITIVE_INFINITY : targetOf(quest),
  ),
  is_finish: isClaimed(player, quest),
});

/** The current step of an achievement, or the last one if all are done. */
function stepOf(player: Player, achievement: number): QuestRow | undefined {
  // The order of the table rows is the order of the steps, so the first unclaimed row is the
  // current one.
  const steps = quests.with('second_type', achievement);
  return steps.find((step) => !isClaimed(player, step)) ?? steps.at(-1);
}

const mainQuestOf = (player: Player): QuestRow | undefined =>
  quests.with('first_type', QuestKind.Main).find((quest) => !isClaimed(player, quest));

function questsOf(player: Player): QuestRow[] {
  const achievements = new Set(
    quests.with('first_type', QuestKind.Achievement).map(({ second_type }) => second_type),
  );
  const main = mainQuestOf(player);
  return [
    ...quests.with('first_type', QuestKind.Daily),
    ...[...achievements].flatMap((each) => stepOf(player, each) ?? []),
    ...(main ? [main] : []),
  ];
}

const nextQuest = (player: Player, { first_type, second_type }: QuestRow): QuestRow | undefined => {
  if (first_type === QuestKind.Main) return mainQuestOf(player);
  const next = first_type === QuestKind.Achievement ? stepOf(player, second_type) : undefined;
  // stepOf falls back to the last step even if that is claimed, so without this check a finished
  // achievement would be returned as its own next quest.
  return next && !isClaimed(player, next) ? next : undefined;
};

const count = (sums: Map<string, number>, deed: string, amount: number) =>
  sums.set(deed, (sums.get(deed) ?? 0) + amount);

export default feature({
  // The day of creation counts as the first login day, and newDay adds the later ones.
  newState: () => ({
    quests: {
      ever: new Map([['loginDays', 1]]),
      today: new Map(),
      claimed: new Set(),
      claimedToday: new Set(),
      chestsToday: new Set(),
    },
  }),
  newDay(player) {
    const { ever, today, claimedToday, chestsToday } = player.state.quests;
    count(ever, 'loginDays', 1);
    for (const ofToday of [today, claimedToday, chestsToday]) ofToday.clear();
    // Pays liveness down to 0 along with clearing the opened chests; otherwise yesterday's points
    // would open them again.
    player.pay({ id: 'liveness', amount: player.count('liveness') });
  },
  onDeeds: {
    all({ rid }, amount, world, deed) {
      const player = world.players.get(rid);
      // Deeds of bots arrive here too, but they have no quest state.
      if (!player) return;
      const { ever, today } = player.state.quests;
      if (quests.with('deed', deed).length > 0) {
        count(ever, deed, amount);
        count(today, deed, amount);
      }
      // Counting comes first, so deeds of offline players still count and the notice below
      // includes this amount.
      if (!player.isOnline) return;
      for (const quest of questsOf(player)) {
        // A quest on power, for instance, is notified after the deed powerGained.
        if ((causes[quest.deed] ?? quest.deed) !== deed || isClaimed(player, quest)) continue;
        player.push('S2C_ROLE_QUEST_NOTIFY', { quest: questState(player, quest) });
      }
    },
  },
  handlers: {
    C2S_ROLE_QUESTS: (player) => ({
      quests: questsOf(player).map((quest) => questState(player, quest)),
      liveness: player.count('liveness'),
      liveness_reward_get: [...player.state.quests.chestsToday],
    }),

    C2S_ROLE_QUEST_GET_REWARD(player, { quest_id }) {
      // Searching the listed quests instead of the table refuses later steps and later main
      // quests, even if their target is already met.
      const quest = questsOf(player).find((each) => each.quest_id === quest_id) ?? refuse(codes.wrongAmount);
      if (isClaimed(player, quest) || progressOf(player, quest) < targetOf(quest)) refuse(codes.notEnough);
      const { claimed, claimedToday } = player.state.quests;
      // Must precede nextQuest, which would otherwise find this same quest still unclaimed.
      (isDaily(quest) ? claimedToday : claimed).add(quest_id);
      player.give(...rewardsOf(quest));
      if (quest.hero_id) grantHero(player, quest.hero_id);
      const next = nextQuest(player, quest);
      return { quest_id, next_quest: next && questState(player, next) };
    },

    C2S_LIVENESS_GET_REWARD(player, { liveness }) {
      const chest = chests.get(liveness) ?? refuse(codes.wrongAmount);
      const { chestsToday } = player.state.quests;
      // Opening a chest doesn't use up liveness, so with 10 points the chest for 10 is refused a
      // second time only through chestsToday.
      if (chestsToday.has(liveness) || player.count('liveness') < liveness) refuse(codes.notEnough);
      chestsToday.add(liveness);
      const { random } = player.world;
      // The chest's own item is granted either way. If the weighted draw yields nothing, found has
      // a single entry.
      const extra = random.weighted(chestExtras.with('reward_id', chest.reward));
      const found = [
        itemInfo(chest.id, chest.number),
        ...(extra ? [itemInfo(extra.item_id, random.int(extra.number_min, extra.number_max))] : []),
      ];
      player.give(...found);
      return { liveness, reward: found.map(({ id, amount }) => ({ id: itemNumber(id), num: amount })) };
    },
  },
});
