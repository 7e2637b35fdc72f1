/*
 * Lets players greet beauties for exp, intimacy and possibly a child. Random greetings use up
 * stamina and pick among the beauties at home, while an exact greeting costs items and goes to a
 * chosen one. Both take their settings from the greetings table and share conceive, which leaves
 * the creation of the child to births. Bots take a shortcut in playBot that only raises their
 * total intimacy.
 */
import type { RefillRule } from '../../../src/core/refill';
import { callPrice, greetingExp } from '../../../src/features/beauties/rules';
import {
  beautyTemplates,
  type Greeting,
  GreetingType,
  greetings,
} from '../../../src/features/beauties/tables';
import { MiracleType } from '../../../src/game/miracleTypes';
import { doesAtOnce, vipLevels, vipLimits } from '../../../src/game/vip';
import type { BeautyData, Sendable } from '../../../src/net/protocol/messages';
import { feature } from '../../feature';
import type { Player } from '../../player';
import { codes, refuse, requireInt } from '../../refusal';
import { fullStamina, type Stamina, spendStamina, staminaNow } from '../../stamina';
import { drawMiracle } from '../court/miracles';
import { addIntimacy, beautyCodes, beautyOf, grantBeauty } from './beauties';
import { intimacyAt } from './others';

declare module '../../player' {
  interface PlayerState {
    /**
     * The amount at some past moment, not the current one. Read it through staminaOf, which adds
     * what has recovered since.
     */
    greeting: Stamina;
  }
}
declare module '../../world' {
  interface Deeds {
    /**
     * A quick greeting counts once for each of its times.
     */
    greetings: number;
  }
}

/** Set by the feature of the children. Returns the id of a new child, or 0 if there is no room. */
export const births = {
  // A property of an object, because importing modules can replace a property but can't reassign
  // an imported binding. Until it is replaced, no children are born.
  conceive: (_player: Player, _mother: BeautyData, _greeting: Greeting): number => 0,
};

const random = () => greetings.get(GreetingType.Random)!;
const exact = () => greetings.get(GreetingType.Exact)!;

/**
 * Built anew for each use, because the cap depends on the VIP level and that can change.
 */
const ruleOf = ({ person }: Player): RefillRule => ({
  cap: vipLimits.greetingStamina(person.vip),
  period: random().recover_time,
});

const staminaOf = (player: Player): Stamina =>
  staminaNow(player.state.greeting, ruleOf(player), player.world.now);

/** Returns the full state of the player's beauties. */
function toMessage(player: Player): Sendable<'S2C_BEAUTY_GET_DATA'> {
  const { value, since } = staminaOf(player);
  return {
    beauty_list: [...player.state.beauties.values()],
    stamina: value,
    last_stamina_calc_time: since,
  };
}

/** Draws whether there is a child. Returns its id, or 0. */
function conceive(player: Player, mother: BeautyData, greeting: Greeting): number {
  // Both parts are in ten thousandths: 500 from the greeting and 300 from the VIP level make 800,
  // a chance of 8%. A VIP level without a row adds nothing.
  const chance = greeting.son_probability + (vipLevels.get(player.person.vip)?.son_probability ?? 0);
  if (player.world.random.next() >= chance / 10_000) return 0;
  const child = births.conceive(player, mother, greeting);
  // A successful draw without room for the child must not raise the count.
  if (child !== 0) mother.children_num++;
  return child;
}

/** Per turn of a bot. */
const maxBotGreetings = 3;

export default feature({
  newState: ({ person }) => ({ greeting: fullStamina(vipLimits.greetingStamina(person.vip)) }),
  playBot(person, world, chance) {
    const greeted = chance.int(0, maxBotGreetings);
    // Follows the rank if that gives more: with 100 stored, 2 greetings and 150 derived from the
    // rank, the result is 150. The total never falls.
    const intimacy = Math.max(person.intimacy + greeted, intimacyAt(person));
    if (person.intimacy === intimacy) return;
    world.did(person, 'greetings', greeted);
    // Reports the whole rise, 50 in that example, and so must run before the new total is stored.
    world.did(person, 'intimacy', intimacy - person.intimacy);
    person.intimacy = intimacy;
    person.lastFavour = world.now;
  },
  commands: {
    beauties: {
      help: 'beauties N           add beauties to all players, up to N',
      run(player, count) {
        // N limits the total, including beauties the player had before. Those are passed over by
        // grantBeauty without using up a place.
        for (const { beauty_id } of beautyTemplates.all) {
          if (player.state.beauties.size < count) grantBeauty(player, beauty_id);
        }
        player.push('S2C_BEAUTY_GET_DATA', toMessage(player));
      },
    },
  },
  handlers: {
    C2S_BEAUTY_GET_DATA: toMessage,

    C2S_BEAUTY_RANDOM_GREETING(player, { times, conception }) {
      const { state, world } = player;
      const atHome = [...state.beauties.values()].filter(({ status }) => status === 0);
      if (atHome.length === 0) refuse(beautyCodes.missing);
      // requireInt refuses numbers such as -1 before the comparison, which they would otherwise
      // pass with any stamina.
      if (staminaOf(player).value < requireInt(times, 1)) refuse(codes.notEnough);
      if (times > 1 && !doesAtOnce(player.person.vip, 'once_greeting')) refuse(codes.wrongAmount);
      // The first change of state; the refusals above leave the stamina untouched.
      state.greeting = spendStamina(state.greeting, ruleOf(player), times, world.now);
      // Keyed by the beauty, since the same one can be picked several times and then gets a single
      // entry with summed counts.
      const results = new Map<BeautyData, { greeting_times: number; miracle_times: number }>();
      for (let n = 0; n < times; n++) {
        const beauty = world.random.pick(atHome);
        const result = results.get(beauty) ?? { greeting_times: 0, miracle_times: 0 };
        results.set(beauty, result);
        const worth = drawMiracle(player, MiracleType.Wife);
        result.greeting_times++;
        if (worth > 1) result.miracle_times++;
        // The drawn worth multiplies the exp: a worth of 2 with a base of 10 gives 20, and counts
        // as a miracle.
        beauty.exp += worth * greetingExp(beauty.charm);
      }
      world.did(player, 'greetings', times);
      // A child is possible only with a single greeting, when the map has exactly one key, so the
      // first is the beauty that was greeted.
      const [first] = results.keys();
      return {
        result: [...results].map(([{ id }, counts]) => ({ beauty_id: id, ...counts })),
        child_id: conception && times === 1 ? conceive(player, first!, random()) : 0,
      };
    },

    C2S_BEAUTY_EXACT_GREETING(player, { beauty_id }) {
      const beauty = beautyOf(player, beauty_id);
      // The price depends on the intimacy before this greeting, so it has to be read before
      // addIntimacy. Paying first also means that a player who can't afford it gains nothing.
      player.pay({ id: exact().item_id, amount: callPrice(beauty.favor) });
      beauty.exp += greetingExp(beauty.charm);
      addIntimacy(player, beauty, 1);
      player.world.did(player, 'greetings');
      return { child_id: conceive(player, beauty, exact()) };
    },

    C2S_BEAUTY_RECOVER_STAMINA(player) {
      const { item_id, number } = random();
      player.pay({ id: item_id, amount: number });
      // Fills up to the cap whatever was left, so remaining stamina isn't added on top.
      player.state.greeting = fullStamina(ruleOf(player).cap);
      return {};
    },
  },
});
