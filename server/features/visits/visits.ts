/*
 * Lets players spend stamina and luck on visits, which bring or cost resources, win over beauties,
 * or find nobody at home. The handlers check that both values suffice, because `makeVisit` spends
 * them without asking. It draws an event, a factor and a resident, and collects hearts, which
 * `grantWonBeauties` turns into beauties at the end of the request. Stamina and luck are stored
 * with a time and brought up to date when read. Offerings restore luck, and a pair of boots
 * restores stamina.
 */
import { type Refill, refill, spend } from '../../../src/core/refill';
import {
  luckAfter,
  luckRule,
  offeringOf,
  priceOf,
  staminaRule,
  strongBoots,
  visitCost,
} from '../../../src/features/visits/rules';
import {
  EventType,
  encounters,
  events,
  OfferingType,
  people,
  type Resident,
} from '../../../src/features/visits/tables';
import { itemInfo } from '../../../src/game/items';
import { doesAtOnce, vipLimits } from '../../../src/game/vip';
import type { Sendable } from '../../../src/net/protocol/messages';
import { feature } from '../../feature';
import type { Player } from '../../player';
import { codes, refuse, requireInt } from '../../refusal';
import { fullStamina, type Stamina, spendStamina, staminaNow } from '../../stamina';
import { addIntimacy, grantBeauty } from '../beauties/beauties';

declare module '../../player' {
  interface PlayerState {
    visits: {
      stamina: Stamina;
      luck: Refill;
      /** Number of today's offerings, and of the free ones among them. */
      made: number;
      /**
       * Never more than `made`, which a free offering raises too.
       */
      free: number;
      /** Hearts won from beauties, by their ids. */
      hearts: Map<number, number>;
    };
  }
}
declare module '../../world' {
  interface Deeds {
    visits: number;
  }
}

type Result = Sendable<'S2C_FIND_DISCOVERY_RET'>;

/** The event in which nobody is at home. */
const emptyEvent = 10007;
/** The player's first visits always bring a gain or a beauty. */
const luckyVisits = 3;
/** Minimum gain of a visit, per rank. */
const minGain = 200;

const ruleOf = ({ person }: Player) => staminaRule(person.vip);
/**
 * Returns the luck as of now without storing it; a caller that changes it has to write it back.
 */
const luckOf = ({ state, world }: Player): Refill => refill(state.visits.luck, luckRule(), world.now);
/**
 * Both ends belong to the range: [0, 90] includes 90 but not 91. Missing ends count as 0.
 */
const isIn = (luck: number, [from = 0, to = 0]: readonly number[]): boolean => luck >= from && luck <= to;

/**
 * Draws among the residents that the event allows at this luck. If there are none, it falls back
 * to the first one whose `object` is 0, so the table must contain such a resident.
 */
function drawPerson(player: Player, eventId: number, luck: number): Resident {
  const there = encounters.with('event_id', eventId).filter(({ fate_range }) => isIn(luck, fate_range));
  const { role_id = 0 } = player.world.random.weighted(there) ?? {};
  return people.get(role_id) ?? people.all.find(({ object }) => object === 0)!;
}

/** Makes one visit. Luck decides on the event, the player's resources on the amount. */
function makeVisit(player: Player): Result {
  const { state, world, person } = player;
  const { random } = world;
  const cost = visitCost();
  // Read before the cost is taken, so the draw and the reply use the luck with which the visit
  // began.
  const luck = luckOf(player).value;
  state.visits.stamina = spendStamina(state.visits.stamina, ruleOf(player), cost.stamina, world.now);
  state.visits.luck = spend(state.visits.luck, luckRule(), cost.luck, world.now);
  world.did(player, 'visits');
  const isLucky = (state.quests.ever.get('visits') ?? 0) < luckyVisits;
  // On lucky visits, events that take something or bring nothing are left out unless they are
  // about a beauty. The table needs a possible event for any luck that can occur, since the draw
  // is taken to succeed.
  const possible = events.all.filter(
    ({ fate_range, add_deduct, event_type }) =>
      isIn(luck, fate_range) && (!isLucky || add_deduct > 0 || event_type === EventType.Beauty),
  );
  const event = random.weighted(possible)!;
  // The position of the drawn weight decides on the factor: the first gives 1, the second 2.
  // Without a draw it stays at 1.
  const crit = 1 + (random.weighted(event.crits.map((weight, at) => ({ weight, at })))?.at ?? 0);
  if (event.event_type === EventType.Beauty) {
    const { role_id, object, advanced, beauty_intimacy } = drawPerson(player, event.event_id, luck);
    const beauty = state.beauties.get(object);
    // A beauty the player already has gains intimacy. For others the hearts add up: 3 held, 2 from
    // the resident and a factor of 2 make 7.
    if (beauty) addIntimacy(player, beauty, beauty_intimacy * crit);
    else state.visits.hearts.set(object, (state.visits.hearts.get(object) ?? 0) + advanced * crit);
    return { event_id: event.event_id, crit, fate: luck, role_id };
  }
  const held = player.count(itemInfo(event.reward_id).id);
  // `percent` counts in ten-thousandths: 300 of 50,000 held gives 1,500.
  const share = Math.floor((held * event.percent) / 10_000);
  // With that share, a gain at level 5 and factor 2 is max(1,000, 1,500) * 2 = 3,000. A loss stays
  // at 1,500, as neither the minimum nor the factor applies to it.
  const amount = event.add_deduct > 0 ? Math.max(minGain * person.lv, share) * crit : share;
  // An event without a reward, or a loss for a player who holds too little to lose any, becomes
  // the empty event.
  const id = event.reward_id && amount > 0 ? event.event_id : emptyEvent;
  if (id !== emptyEvent) {
    const item = itemInfo(event.reward_id, amount);
    if (event.add_deduct > 0) player.give(item);
    else player.pay(item);
  }
  // Drawn with the final id, so that a visit turned into the empty event also shows a resident of
  // that event.
  const { role_id } = drawPerson(player, id, luck);
  return { event_id: id, crit, fate: luck, role_id, reward_count: id === emptyEvent ? 0 : amount };
}

/** Grants the beauties whose hearts are full. Called after all visits of a request. */
function grantWonBeauties(player: Player): void {
  // Residents with a `full` of 0 cannot be won by hearts. Hearts are not used up, so `grantBeauty`
  // is called again on later requests and has to accept a beauty the player already has.
  for (const { object, full } of people.all) {
    if (full > 0 && (player.state.visits.hearts.get(object) ?? 0) >= full) grantBeauty(player, object);
  }
}

export default feature({
  newState: ({ person }) => ({
    visits: {
      stamina: fullStamina(staminaRule(person.vip).cap),
      luck: { value: luckRule().cap, since: 0 },
      made: 0,
      free: 0,
      hearts: new Map(),
    },
  }),
  // Resets the offerings alone; stamina, luck and hearts carry over to the next day.
  newDay({ state }) {
    state.visits.made = 0;
    state.visits.free = 0;
  },
  // Bots make no real visits, but report a random number of them as a deed.
  playBot: (person, world, random) => world.did(person, 'visits', random.int(0, 3)),
  handlers: {
    C2S_FIND_REQ(player) {
      const { visits } = player.state;
      const stamina = staminaNow(visits.stamina, ruleOf(player), player.world.now);
      const luck = luckOf(player);
      return {
        data: {
          rid: player.rid,
          help_count: visits.made,
          free_count: visits.free,
          beauty_advanced: Object.fromEntries(visits.hearts),
        },
        energy: stamina.value,
        last_energy_time: stamina.since,
        fate: luck.value,
        last_fate_time: luck.since,
      };
    },

    C2S_FIND_DISCOVERY_REQ(player) {
      const { stamina, luck } = visitCost();
      const { value } = staminaNow(player.state.visits.stamina, ruleOf(player), player.world.now);
      // Both values are checked before anything is spent, so a refusal changes nothing.
      if (value < stamina || luckOf(player).value < luck) refuse(codes.notEnough);
      const result = makeVisit(player);
      grantWonBeauties(player);
      return result;
    },

    C2S_FIND_DISCOVERY_ONEKEY_REQ(player) {
      const cost = visitCost();
      const { value } = staminaNow(player.state.visits.stamina, ruleOf(player), player.world.now);
      const times = Math.floor(value / cost.stamina);
      if (!doesAtOnce(player.person.vip, 'once_find')) refuse(codes.wrongAmount);
      // The luck must exceed the total cost: at 2 per visit, five visits need at least 11.
      if (times === 0 || times * cost.luck >= luckOf(player).value) refuse(codes.notEnough);
      // Each visit lowers the luck, so the later ones draw from the events of a lower value.
      const results = Array.from({ length: times }, () => makeVisit(player));
      grantWonBeauties(player);
      return { arr_ret: results };
    },

    C2S_FIND_FATE_RECOVER_REQ(player, { fate_type }) {
      const { state, world, person } = player;
      const type = requireInt(fate_type, OfferingType.Money, OfferingType.Gems) as OfferingType;
      const luck = luckOf(player);
      const offering = offeringOf(type, luck.value);
      // Checked before payment, so that nobody pays for luck that this offering can no longer
      // raise.
      if (luck.value >= offering.fate_limit) refuse(codes.wrongAmount);
      // Only the offering of gems can be free, as often per day as the VIP level allows.
      const isFree = type === OfferingType.Gems && state.visits.free < vipLimits.luckRefills(person.vip);
      if (isFree) state.visits.free++;
      else player.pay(priceOf(offering, state.visits.made));
      // Raised after the price was worked out from it. Free offerings count as well, and so affect
      // the price of the next paid one.
      state.visits.made++;
      state.visits.luck = luckAfter(luck, offering, world.now);
      return { fate_type };
    },

    C2S_FIND_ENERGY_RECOVER_REQ(player) {
      // Throws if the player has no boots, before the stamina is touched.
      player.pay({ id: strongBoots, amount: 1 });
      player.state.visits.stamina = fullStamina(ruleOf(player).cap);
      const { value, since } = player.state.visits.stamina;
      return { energy: value, last_energy_time: since };
    },
  },
});
