/*
 * Lets players send a hero through a series of duels against another person's team. A series is
 * prepared for free play, bought with a token, or aimed at a chosen enemy through sendHero; in
 * each case begin makes it the running one. Fights then go through fightOnce, which credits
 * victories and calls end when the series is over. All progress is in state.yamen, where a series
 * without hasBegun is just waiting, and only one can run at a time. Scores belong to the person
 * instead, so that bots have them too.
 */
import { sortBy } from '../../../src/core/sort';
import { hour } from '../../../src/core/spans';
import { bonusRow, FightType, refusals, tokenFights } from '../../../src/features/arena/rules';
import { arenaSettings, Fee, feeOf, prizes } from '../../../src/features/arena/tables';
import { itemInfo } from '../../../src/game/items';
import { vipLevels } from '../../../src/game/vip';
import { feature } from '../../feature';
import type { Person } from '../../people';
import type { Player } from '../../player';
import { Random, seedOf } from '../../random';
import { peopleBy } from '../../rankings';
import { codes, refuse } from '../../refusal';
import { heroOf } from '../heroes/heroes';
import { sendLetter } from '../mail/letters';
import { noticesOf, playSeries, settle } from './others';
import { record, toMessage } from './record';
import {
  drawCard,
  earnsCard,
  eligible,
  fight,
  findEnemy,
  isAllBeaten,
  isOver,
  newSeries,
  type Series,
  takeBonus,
  worthOf,
} from './series';

declare module '../../world' {
  interface Deeds {
    /** Duels between two heroes. */
    arenaFights: number;
    yamenScore: number;
  }
}

const { busy, noHero, nobodyThere, usedToday } = refusals;

/** Possible items for a victory. */
const finds = [
  { fee: Fee.Letter, chance: 0.12 },
  { fee: Fee.Warrant, chance: 0.05 },
];

const randomOf = (player: Player): Random => player.world.random;

/**
 * Prepares the next free series when the rest is over. Repeats that if the waiting hero has grown stronger.
 */
function prepareSeries(player: Player): void {
  const { world, state } = player;
  const { yamen } = state;
  const { freePlays } = arenaSettings();
  const { series } = yamen;
  // A running series, used-up free plays or a rest that isn't over leave everything as it is. The
  // rest is over at nextFree itself.
  if (series?.hasBegun || yamen.plays >= freePlays || yamen.nextFree > world.now) return;
  // While no hero has the required level, another may have overtaken the waiting one.
  const hero = series && eligible(player).includes(series.hero) ? series.hero : nextHero(player);
  // Keeps the waiting series while its hero's strength is unchanged. Otherwise each request would
  // draw a new enemy.
  if (series && series.hero === hero && series.fullHealth === strengthOf(player, hero)) return;
  yamen.series = createSeries(player, hero);
}

const strengthOf = ({ person, world }: Player, hero: number): number => worthOf(person, hero, world).strength;

/**
 * Returns the hero whose turn it is. While none has the required level, all take part, the strongest first.
 */
function nextHero(player: Player): number | undefined {
  const { person, state } = player;
  const qualified = eligible(player);
  const heroes = qualified.length > 0 ? qualified : person.heroes.map(({ id }) => id);
  const { turns } = state.yamen;
  // Once all have had their turn, a new round begins; otherwise nobody would be waiting.
  if (heroes.every((id) => turns.has(id))) turns.clear();
  const waiting = heroes.filter((id) => !turns.has(id));
  // Qualified heroes are drawn at random. The negative key below sorts the others by falling
  // strength.
  if (qualified.length > 0) return randomOf(player).pick(waiting);
  return sortBy(waiting, (id) => -strengthOf(player, id))[0];
}

/** Creates a series against an enemy of similar strength. */
function createSeries(player: Player, hero = nextHero(player)): Series | undefined {
  const { world, person } = player;
  // The default parameter also applies if undefined is passed, so this is reached only when the
  // player has no heroes.
  if (hero === undefined) return undefined;
  const enemy = findEnemy(person, strengthOf(player, hero), world, randomOf(player));
  // If no enemy is found, the result is undefined, and callers have to handle that.
  return enemy && newSeries(person, hero, enemy, FightType.Normal, world, randomOf(player));
}

function begin(player: Player, series: Series): void {
  const { yamen } = player.state;
  series.hasBegun = true;
  yamen.series = series;
  // Stored apart from the series, because cards won in it can be drawn after it has ended.
  yamen.hero = series.hero;
  yamen.victories = 0;
}

function end(player: Player, series: Series): void {
  const { world, person, state } = player;
  const { yamen } = state;
  yamen.series = undefined;
  // plays was raised when the series began, so the fifth of five free series already counts as the
  // last.
  const isLast = yamen.plays >= arenaSettings().freePlays;
  // Only free series set the rest. Those paid for leave the waiting time alone.
  if (series.isFree) yamen.nextFree = isLast ? world.next('00:00') : world.now + hour;
  settle(person, series, world);
}

/** Runs a duel of the player and credits a victory, except for the card. */
function fightOnce(player: Player, series: Series, candidate: number) {
  const { world, person, state } = player;
  const { yamen } = state;
  const result = fight(person, series, candidate, world, randomOf(player));
  world.did(player, 'arenaFights');
  const found = [];
  if (result.isWon) {
    // Each victory earns the first row of the table, or nothing if the table is empty.
    const [gain] = prizes.all;
    yamen.victories++;
    yamen.pills += gain?.green_pill ?? 0;
    heroOf(player, series.hero).book_exp += gain?.book_exp ?? 0;
    // Each item is drawn separately, so a victory can bring both, with a probability of 0.12 ×
    // 0.05 = 0.006.
    found.push(
      ...finds.filter(({ chance }) => randomOf(player).next() < chance).map(({ fee }) => feeOf(fee)),
    );
    player.give(...found);
  }
  // end removes the series from the state, but the parameter still holds it for the check below.
  if (isOver(series)) end(player, series);
  // A series can also end by defeat, so the letter needs its own test for a fully beaten team.
  if (series.beaten.length === series.team.length) {
    sendLetter(player, 'yamen', [{ text: world.people.get(series.enemy)?.name ?? '' }]);
  }
  return { ...result, found };
}

/** Draws a card, and credits the hero who fought or the player. */
function turnCard(player: Player) {
  const { skill_exp, book_exp, green_pill, id, number } = drawCard(randomOf(player));
  const { yamen } = player.state;
  const hero = heroOf(player, yamen.hero);
  hero.skill_exp += skill_exp;
  hero.book_exp += book_exp;
  yamen.pills += green_pill;
  // An id of 0 means that the card holds no item.
  if (id) player.give(itemInfo(id, number));
  return { skill_exp, book_exp, green_pill, id, number };
}

/**
 * A prepared series that hasn't begun is refused as well.
 */
const requireSeries = ({ state }: Player): Series => {
  const { series } = state.yamen;
  return series?.hasBegun ? series : refuse(codes.wrongAmount);
};

/** Starts a series against an enemy that the player has chosen. */
function sendHero(player: Player, heroID: number, rid: number, type: FightType, fee: Fee) {
  const { world, person, state } = player;
  const { yamen } = state;
  const enemy = world.people.get(rid);
  // All checks come before the payment, and the hero is marked as sent only after it. So a refused
  // request costs neither the item nor his turn for the day.
  if (yamen.series?.hasBegun) refuse(busy);
  if (!enemy?.heroes.length || rid === person.rid) refuse(nobodyThere);
  if (!eligible(player).includes(heroID)) refuse(noHero);
  if (yamen.sent.has(heroID)) refuse(usedToday);
  player.pay(feeOf(fee));
  yamen.sent.add(heroID);
  // Replaces a free series that was still waiting; prepareSeries creates another one later.
  begin(player, newSeries(person, heroID, enemy, type, world, randomOf(player)));
  return toMessage(player);
}

/** Per turn of a bot. */
const botFightChance = 0.4;

export default feature({
  shared: () => ({ yamenNotices: new Map() }),
  // Those who aren't players start with a score seeded by their rid, so it is the same each time.
  // At level 10 it lies between 0 and 500. Players start at 0.
  person: ({ rid, lv, createdAt }, { players }) => ({
    yamen: {
      score: players.has(rid) ? 0 : new Random(seedOf('yamen', rid)).int(0, lv * lv * 5),
      since: createdAt,
    },
  }),
  newState: () => ({
    yamen: {
      plays: 0,
      tokens: 0,
      sent: new Set(),
      nextFree: 0,
      turns: new Set(),
      series: undefined,
      hero: 0,
      victories: 0,
      cards: 0,
      pills: 10,
      log: [],
      foes: [],
    },
  }),
  newDay({ state: { yamen } }) {
    // The running series, the round of turns, cards and pills carry over to the next day. Clearing
    // nextFree allows a free series at once.
    Object.assign(yamen, { plays: 0, tokens: 0, nextFree: 0 });
    yamen.sent.clear();
  },
  rankings: {
    // Equal scores are ordered by since. People without points aren't ranked.
    0: (world, serverId) =>
      peopleBy(
        ({ yamen }) => yamen.score,
        ({ yamen }) => yamen.since,
      )(world, serverId).filter(({ value }) => value > 0),
  },

  playBot(person, world, random) {
    if (random.next() < botFightChance) playSeries(person, world, random);
  },

  handlers: {
    C2S_YAMEN_REQ(player) {
      prepareSeries(player);
      return toMessage(player);
    },

    C2S_YAMEN_NORMAL_READY_REQ(player) {
      // Repeated here because the client may not have asked for the arena first, or the rest may
      // have ended since.
      prepareSeries(player);
      const { yamen } = player.state;
      const { series } = yamen;
      if (!series) refuse(noHero);
      if (series.hasBegun) refuse(busy);
      // Counted at the beginning, so an unfinished series uses up a free play as well, and end can
      // tell whether it was the last.
      yamen.plays++;
      yamen.turns.add(series.hero);
      // isFree makes end start the rest afterwards.
      begin(player, Object.assign(series, { isFree: true }));
      return {};
    },

    C2S_YAMEN_FIGHT_REQ(player, { enemy_hero_idx }) {
      const series = requireSeries(player);
      if (series.candidates[enemy_hero_idx] === undefined) refuse(codes.wrongAmount);
      const { hits, isOursFirst, isWon } = fightOnce(player, series, enemy_hero_idx);
      const { yamen } = player.state;
      // Victories remain readable after the series has ended, so its last duel can earn a card
      // too. The card is kept until the player draws it.
      if (isWon && earnsCard(yamen.victories)) yamen.cards++;
      return {
        fight_list: { list: hits, begin: isOursFirst ? 1 : 2 },
        data: record(player),
        is_finish: isAllBeaten(series),
      };
    },

    C2S_YAMEN_ONEKEY_FIGHT_REQ(player) {
      const series = requireSeries(player);
      if (!vipLevels.get(player.person.vip)?.once_catch) refuse(codes.wrongAmount);
      const before = series.beaten.length;
      const reward = { skill_exp: 0, book_exp: 0, green_pill: 0 };
      const items = new Map<number, number>();
      // Skips id 0 and adds up amounts of the same item.
      const add = (id: number, amount: number) => id && items.set(id, (items.get(id) ?? 0) + amount);
      // Ends at a defeat or when the whole team is beaten; fightOnce has called end by then.
      while (!isOver(series)) {
        const { isWon, found } = fightOnce(player, series, 0);
        for (const { id, amount } of found) add(Number(id), amount);
        // Cards are drawn at once here and never added to yamen.cards. reward sums up the gains
        // from cards only, not what fightOnce credited for the victories.
        if (!isWon || !earnsCard(player.state.yamen.victories)) continue;
        const card = turnCard(player);
        for (const gain of ['skill_exp', 'book_exp', 'green_pill'] as const) reward[gain] += card[gain];
        add(card.id, card.number);
      }
      return {
        is_finish: isAllBeaten(series),
        kill_num: series.beaten.length - before,
        reward,
        map_item: Object.fromEntries(items),
      };
    },

    C2S_YAMEN_WIN_COMBO_REQ(player) {
      const { yamen } = player.state;
      if (yamen.cards === 0) refuse(codes.wrongAmount);
      yamen.cards--;
      return { reward: turnCard(player) };
    },

    C2S_YAMEN_EXTRA_ATTR_REQ(player, { lv_type }) {
      const series = requireSeries(player);
      const { yamen } = player.state;
      // The price depends on how many enemies are beaten so far and on the chosen grade.
      const row = bonusRow(series.beaten.length, lv_type);
      const isTaken = Object.values(series.offer).some(({ is_got }) => is_got);
      if (!row || !series.offer[lv_type] || isTaken) refuse(codes.wrongAmount);
      if (yamen.pills < row.green_pill) refuse(codes.notEnough);
      // A row without a pill price is paid for with an item, and the subtraction below then takes
      // 0. The bonus is applied only after the payment.
      if (row.green_pill === 0) player.pay(itemInfo(row.item_id, row.number));
      yamen.pills -= row.green_pill;
      takeBonus(series, lv_type);
      return { extra_attr: series.bonuses };
    },

    C2S_YAMEN_ITEM_FIGHT_REQ(player) {
      const { yamen } = player.state;
      if (yamen.series?.hasBegun) refuse(busy);
      if (yamen.plays < arenaSettings().freePlays) refuse(codes.wrongAmount);
      // The daily number of token series depends on how many heroes qualify.
      if (yamen.tokens >= tokenFights(eligible(player).length)) refuse(usedToday);
      const fee = feeOf(Fee.Token);
      // The tokens are counted first but paid only once a series exists, so failing to find a hero
      // or an enemy costs nothing.
      if (player.count(fee.id) < fee.amount) refuse(codes.notEnough);
      const series = createSeries(player) ?? refuse(noHero);
      player.pay(fee);
      yamen.tokens++;
      yamen.turns.add(series.hero);
      // isFree isn't set here, so end leaves nextFree as it was.
      begin(player, series);
      return toMessage(player);
    },

    C2S_YAMEN_REVENGE_READY_REQ(player, { foe_idx, hero_id }) {
      // The client sends a position in the list, not a rid; one outside the list is refused.
      const foe = player.state.yamen.foes[foe_idx] ?? refuse(nobodyThere);
      return sendHero(player, hero_id, foe.rid, FightType.Revenge, Fee.Letter);
    },

    // Type 0 is an arrest and costs a warrant; any other value is a normal fight for a letter.
    C2S_YAMEN_HUNT_READY_REQ: (player, { prey_rid, hero_id, hunt_type }) =>
      hunt_type === 0
        ? sendHero(player, hero_id, prey_rid, FightType.Arrest, Fee.Warrant)
        : sendHero(player, hero_id, prey_rid, FightType.Normal, Fee.Letter),

    C2S_YAMEN_PREY_REQ({ world }, { prey_rid }) {
      const who = world.people.get(prey_rid);
      if (!who) return {};
      const { serverId, yamen } = who;
      // Follows the same order as the ranking: a higher score first, then the earlier since.
      // Strict comparisons keep people from counting themselves.
      const isBetter = (other: Person) =>
        other.yamen.score > yamen.score ||
        (other.yamen.score === yamen.score && other.yamen.since < yamen.since);
      // The number of better people on the same server is a rank counted from 0, so the leader
      // gets 0 and someone with two ahead gets 2. Without points it is -1.
      const better = [...world.people.values()].filter(
        (other) => other.serverId === serverId && isBetter(other),
      );
      return {
        data: {
          rid: who.rid,
          name: who.name,
          lv: who.lv,
          combat: world.powerOf(who),
          hero_count: who.heroes.length,
          scores: yamen.score,
          rank: yamen.score > 0 ? better.length : -1,
          member_id: who.memberId,
          title_id: who.titleId,
        },
      };
    },

    C2S_YAMEN_NOTICE_REQ: (player) => ({ list: noticesOf(player) }),
  },
});
