/*
 * Runs the campaign for players and bots. Progress is a single number, fightsWon, from which the
 * chapter, level and node are derived whenever they are needed. The requests for fights check the
 * position and the army first, then take the losses, and either store what is left of the foes or
 * pass through win, which moves on by one and clears those remains. Heroes who attacked a boss
 * stay marked until the next day begins.
 */
import {
  checkpointAt,
  checkpointsPerChapter,
  fight,
  fightsPerChapter,
  foesOf,
  isAtBoss,
  positionAt,
  progressOf,
  quickCost,
  type Side,
  sectionReward,
  sectionsPerCheckpoint,
} from '../../../src/features/campaign/rules';
import { type Chapter, chapters } from '../../../src/features/campaign/tables';
import { type ItemInfo, mergeItemInfos, secondWind } from '../../../src/game/items';
import type { Item } from '../../../src/net/protocol/messages';
import { feature } from '../../feature';
import { attackWith, revive } from '../../heroAttacks';
import type { Person } from '../../people';
import type { Player } from '../../player';
import { Random, seedOf } from '../../random';
import { peopleBy } from '../../rankings';
import { codes, refuse } from '../../refusal';
import { grantBeauty } from '../beauties/beauties';
import { heroOf } from '../heroes/heroes';
import { fightingOf } from '../heroes/strength';
import { sendLetter } from '../mail/letters';

declare module '../../people' {
  interface Person {
    /** Number of campaign fights won. `positionAt` converts it to a position. */
    fightsWon: number;
    /**
     * Time of the latest victory, or of the person's creation before the first one. The ranking
     * uses it as its second value, next to fightsWon.
     */
    lastVictory: number;
  }
}
declare module '../../player' {
  interface PlayerState {
    campaign: {
      /** Remaining soldiers of the current foes, and health of the boss; 0 if they are untouched. */
      foesLeft: number;
      bossLeft: number;
      /** Heroes that have attacked a boss today, and those that were revived. */
      fought: Set<number>;
      revived: Set<number>;
    };
  }
}
declare module '../../world' {
  interface Deeds {
    /** Fights won, without bosses. */
    battles: number;
    /** Chapters completed. */
    chapters: number;
  }
}

/** Items that foes sometimes drop, and bosses always. */
const drops = [101001, 101002, 101003, 101004, 101005, 105003, 105004, 106026];
const bossDrops = [105005, 105006, 106062, secondWind];
const dropChance = 0.15;

const sideOf = (player: Player): Side => ({
  soldiers: player.count('soldier'),
  force: player.world.strengthOf(player.person).force,
});

/** Returns the player's position and the items found. */
function toMessage({ rid, person, state: { campaign } }: Player, found: readonly ItemInfo[] = []) {
  const { chapterId, lvId, node } = positionAt(person.fightsWon);
  return {
    data: {
      rid,
      chapter_id: chapterId,
      lv_id: lvId,
      node,
      solider: campaign.foesLeft,
      boss_hp: campaign.bossLeft,
      played: [...campaign.fought],
      hero_use_item: [...campaign.revived],
    },
    extra_reward: found.map(({ id, amount }): Item => ({ item_id: Number(id), item_num: amount })),
  };
}

/** Records a victory. Returns the items found. */
function win(player: Player, found: ItemInfo[]): ItemInfo[] {
  // Bosses count as well, which is why the position after a boss is the start of the next chapter.
  player.person.fightsWon++;
  player.person.lastVictory = player.world.now;
  // The remains belong to the foes just beaten. If they stayed, the next section would start with
  // that number of soldiers instead of its own.
  player.state.campaign.foesLeft = 0;
  player.state.campaign.bossLeft = 0;
  // Gives the found items too, so callers only report them and must not give them again.
  player.give(...sectionReward(player.world.strengthOf(player.person).intelligence), ...found);
  return found;
}

function winSection(player: Player): ItemInfo[] {
  const { random } = player.world;
  player.world.did(player, 'battles');
  return win(player, random.next() < dropChance ? [{ id: random.pick(drops), amount: 1 }] : []);
}

/**
 * Pays what only a boss brings: the chapter's beauty, its fame and a certain drop. The usual
 * section reward is added by win.
 */
function winChapter(player: Player, { fame, beautyID }: Chapter): ItemInfo[] {
  grantBeauty(player, beautyID);
  player.give({ id: 'fame', amount: fame });
  player.world.did(player, 'chapters');
  return win(player, [{ id: player.world.random.pick(bossDrops), amount: 1 }]);
}

/** Returns the foes of the current section, or refuses. */
function currentFoes({ fightsWon }: Person): Side {
  const at = positionAt(fightsWon);
  const checkpoint = checkpointAt(at);
  // There are no ordinary foes at a boss, for example after 40 victories, or beyond the last
  // chapter; both end in a refusal.
  return (checkpoint && foesOf(checkpoint, at.node)) ?? refuse(codes.wrongAmount);
}

/** Limits a bot's progress by its rank. */
const maxFightsWon = (lv: number): number => Math.floor((fightsPerChapter * (lv + 1) ** 2) / 5);
const maxFightsPerTurn = 6;

export default feature({
  person: ({ rid, lv, createdAt }, { players }) => {
    // Between one half and the whole of the limit. The seed depends on the rid, so the same person
    // gets the same share each time.
    const share = 0.5 + new Random(seedOf('campaign', rid)).next() / 2;
    return { fightsWon: players.has(rid) ? 0 : Math.floor(maxFightsWon(lv) * share), lastVictory: createdAt };
  },
  newState: () => ({ campaign: { foesLeft: 0, bossLeft: 0, fought: new Set(), revived: new Set() } }),
  newDay(player) {
    const { campaign } = player.state;
    campaign.fought.clear();
    campaign.revived.clear();
    // The previous chapter is the last one completed, and it sets the daily fame. In the first
    // chapter there is none, so nothing is paid.
    const daily = chapters.get(positionAt(player.person.fightsWon).chapterId - 1)?.dayFame ?? 0;
    // Daily fame fills the stock only up to twice the daily amount. With 25 a day, a player who
    // owns 40 gets 10, and one who owns 60 gets nothing, as the negative room is raised to 0.
    const room = 2 * daily - player.count('fame');
    player.give({ id: 'fame', amount: Math.max(0, Math.min(daily, room)) });
  },
  playBot(person, world, random) {
    // Zero or negative once the bot has reached the limit of its level; then the turn changes
    // nothing.
    const won = Math.min(random.int(0, maxFightsPerTurn), maxFightsWon(person.lv) - person.fightsWon);
    if (won <= 0) return;
    const chapter = positionAt(person.fightsWon).chapterId;
    person.fightsWon += won;
    person.lastVictory = world.now;
    world.did(person, 'battles', won);
    // A turn has at most 6 victories, far fewer than a chapter, so at most one chapter can be
    // completed here.
    if (positionAt(person.fightsWon).chapterId > chapter) world.did(person, 'chapters');
  },
  profile: ({ fightsWon }) => {
    const { chapterId, lvId, node } = positionAt(fightsWon);
    return { chapter_id: chapterId, lv_id: lvId, node_id: node };
  },
  rankings: {
    6: peopleBy(
      ({ fightsWon }) => fightsWon,
      ({ lastVictory }) => lastVictory,
    ),
  },
  handlers: {
    C2S_CHAPTER_REQ: (player) => ({ data: toMessage(player).data }),

    C2S_CHAPTER_PLAY_REQ(player) {
      const { campaign } = player.state;
      const foes = currentFoes(player.person);
      // A stored 0 means untouched foes, so the section's full number applies. After a defeat that
      // left 300 of 500, the next attack meets 300.
      const left = { ...foes, soldiers: campaign.foesLeft || foes.soldiers };
      const ours = sideOf(player);
      if (ours.soldiers === 0) refuse(codes.notEnough);
      const { hasWon, ourLoss, foeLoss } = fight(ours, left);
      // Losses are paid after a victory as well as after a defeat.
      player.pay({ id: 'soldier', amount: ourLoss });
      if (hasWon) return toMessage(player, winSection(player));
      campaign.foesLeft = left.soldiers - foeLoss;
      sendLetter(player, 'lost');
      return toMessage(player);
    },

    C2S_CHAPTER_PLAY_TO_REQ(player, { level, node }) {
      const { person, state } = player;
      // The request names only a level and a node; the chapter is the player's current one.
      const goal = progressOf({ ...positionAt(person.fightsWon), lvId: level, node });
      const isInChapter = level <= checkpointsPerChapter && node >= 1 && node <= sectionsPerCheckpoint;
      // Called for its refusal alone: at a boss or after the last chapter there is nothing to
      // fight.
      currentFoes(person);
      if (!isInChapter || goal < person.fightsWon) refuse(codes.wrongAmount);
      let ours = sideOf(player);
      if (ours.soldiers === 0) refuse(codes.notEnough);
      const found: ItemInfo[] = [];
      // The goal is the number of the target section, which is fought too: from 3 with goal 5,
      // sections 3, 4 and 5 are won and fightsWon ends at 6.
      while (person.fightsWon <= goal && ours.soldiers > 0) {
        const foes = currentFoes(person);
        const cost = quickCost(ours, foes);
        // Without a cost the army cannot win this section. It is spent completely, which also ends
        // the loop.
        player.pay({ id: 'soldier', amount: cost ?? ours.soldiers });
        if (cost) found.push(...winSection(player));
        else state.campaign.foesLeft = Math.max(1, foes.soldiers - fight(ours, foes).foeLoss);
        // Reads the number of soldiers again after the payment, but keeps the force from before
        // the first fight.
        ours = { ...ours, soldiers: player.count('soldier') };
      }
      return toMessage(player, mergeItemInfos(found));
    },

    C2S_CHAPTER_BOSS_REQ(player, { hero_id }) {
      const { campaign } = player.state;
      const at = positionAt(player.person.fightsWon);
      const chapter = chapters.get(at.chapterId);
      const hero = heroOf(player, hero_id);
      // Must come before attackWith, so that an attack at the wrong position does not use up the
      // hero.
      if (!chapter || !isAtBoss(at)) return refuse(codes.wrongAmount);
      attackWith(hero_id, campaign, player.world);
      // The damage adds up over several heroes: a boss with 1000 health hit for 300 keeps 700.
      // Exactly 0 counts as beaten, so a stored 0 can go on meaning an untouched boss.
      const left = (campaign.bossLeft || chapter.bossHP) - fightingOf(player.person, hero, player.world);
      if (left <= 0) return toMessage(player, winChapter(player, chapter));
      campaign.bossLeft = left;
      return toMessage(player);
    },

    C2S_CHAPTER_HERO_RECOVERY_REQ(player, { hero_id }) {
      revive(player, hero_id, player.state.campaign);
      return { hero_id };
    },
  },
});
