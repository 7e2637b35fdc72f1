/*
 * Raises the children of a player from birth to the exam that makes them adults. A child takes up
 * a seat in the player's state, gains experience and attributes through lessons that cost stamina,
 * and moves to the adults of the person after its exam. Stamina is stored as a value with a time,
 * so the current amount has to be computed with refill. The request handlers check the whole
 * request before they pay or change anything.
 */
import { refill, spend } from '../../../src/core/refill';
import { sanitizeLine } from '../../../src/core/texts';
import { newBeauty } from '../../../src/features/beauties/rules';
import { beautyTemplates } from '../../../src/features/beauties/tables';
import {
  addExperience,
  childSettings,
  firstSeats,
  nameFault,
  powerBottle,
  powerRule,
  seatPrice,
  sumOf,
} from '../../../src/features/family/rules';
import { levelLimits } from '../../../src/features/family/tables';
import { MiracleType } from '../../../src/game/miracleTypes';
import type { ChildMinorData } from '../../../src/net/protocol/messages';
import { feature } from '../../feature';
import type { Player } from '../../player';
import { codes, refuse, requireInt } from '../../refusal';
import { trainingBonusOf } from '../beauties/beauties';
import { births } from '../beauties/greetings';
import { drawMiracle } from '../court/miracles';
import { newAdult, nextChild, sendAdult } from './adults';
import { drawGrowth, drawIdentity, drawTalent } from './growth';
import { awaitSuitors } from './suitors';

export const childCodes = { missing: 3500, noMoreSeats: 3501, tired: 3502, tooYoung: 3503, badName: 3504 };

/**
 * The attributes are optional in the message but required here, since each lesson may add to them
 * and the strength of the player is summed from them.
 */
type Minor = ChildMinorData & { attr: NonNullable<ChildMinorData['attr']> };

declare module '../../player' {
  interface PlayerState {
    children: Map<number, Minor>;
    seats: number;
  }
}
declare module '../../world' {
  interface Deeds {
    births: number;
    /** Lessons given to children. */
    fosterings: number;
    exams: number;
  }
}

const figures = 6;

/** Children with more talent take weeks until their exam, which is too long for the first one. */
const talentOfFirst = 2;

/** Creates a child if there is a free seat. Returns its id, or 0. */
export function createChild(player: Player, mother: { id: number; favor: number }): number {
  const { state, world, person } = player;
  // Without a free seat the function returns before it takes an id or draws anything, so a failed
  // attempt leaves no trace.
  if (state.children.size >= state.seats) return 0;
  const { random } = world;
  // Grown children count too. Otherwise a player whose only child has passed the exam would get
  // the fixed talent again.
  const isFirst = state.children.size + person.adults.length === 0;
  const talent = isFirst ? talentOfFirst : drawTalent(random, mother.favor);
  const child: Minor = {
    child_id: nextChild(world),
    beauty_id: mother.id,
    birthday: world.now,
    natural_type: talent,
    max_lev: levelLimits.get(talent)!.lv_limit,
    lev: 1,
    exp: 0,
    name: '',
    attr: drawGrowth(random, { talent, intimacy: mother.favor, bonus: trainingBonusOf(player) }),
    stamina: powerRule(player.person.vip).cap,
    last_stamina_calc_time: world.now,
    sex: random.int(0, 1),
    figure_id: random.int(0, figures - 1),
  };
  state.children.set(child.child_id, child);
  world.did(player, 'births');
  return child.child_id;
}

// The greetings reach createChild through this slot, which is filled when the module is loaded.
births.conceive = (player, mother) => createChild(player, mother);

const childOf = ({ state }: Player, id: number): Minor =>
  state.children.get(id) ?? refuse(childCodes.missing);

const hasGrown = ({ lev, max_lev }: Minor): boolean => lev >= max_lev;

/**
 * Together with setPower, this translates between the two message fields and the shape that refill
 * and spend work with.
 */
const powerOf = ({ stamina, last_stamina_calc_time }: Minor) => ({
  value: stamina,
  since: last_stamina_calc_time,
});

function setPower(child: Minor, { value, since }: { value: number; since: number }): void {
  child.stamina = value;
  child.last_stamina_calc_time = since;
}

/** Adds experience, and draws the gains of each new level. */
function learn(player: Player, child: Minor, exp: number): void {
  // The old level must be remembered, since the next line overwrites it. A child that rises from
  // level 3 to 5 gets two separate draws.
  const { lev } = child;
  Object.assign(child, addExperience(child, exp));
  // The favor of today counts, not that at birth. If the player doesn't have the mother, it is 0.
  const intimacy = player.state.beauties.get(child.beauty_id)?.favor ?? 0;
  const upbringing = { talent: child.natural_type, intimacy, bonus: trainingBonusOf(player) };
  for (let level = lev; level < child.lev; level++) {
    child.attr = sumOf([child.attr, drawGrowth(player.world.random, upbringing)]);
  }
}

export default feature({
  newState: () => ({ children: new Map(), seats: firstSeats }),
  // Bots have no entry among the players, so their list is empty.
  strength: (who, { players }) =>
    [...(players.get(who.rid)?.state.children.values() ?? [])].map(({ attr }) => attr),
  commands: {
    bear: {
      help: 'bear N               give N children to all players',
      run(player, count) {
        for (let nth = 0; nth < count; nth++) {
          // Takes the player's first beauty, or a temporary one if there is none. The count of
          // children raised below is then lost with the temporary mother.
          const [mother = newBeauty(beautyTemplates.all[0]!.beauty_id)] = player.state.beauties.values();
          // createChild returns 0 without a free seat, and no child is found under that id.
          // Children born earlier in the loop remain when the error is thrown.
          const child = player.state.children.get(createChild(player, mother));
          if (!child) throw new Error('No free seat for a child');
          mother.children_num++;
          player.push('S2C_CHILDREN_GET_MINOR', { child });
        }
      },
    },
  },
  handlers: {
    C2S_CHILDREN_TRAIN_GET_DATA: ({ state }) => ({
      children_list: [...state.children.values()],
      slot_num: state.seats,
    }),

    C2S_CHILDREN_GET_MINOR: (player, { child_id }) => ({ child: childOf(player, child_id) }),

    C2S_CHILDREN_TRAIN_EXPAND(player) {
      const price = seatPrice(player.state.seats) ?? refuse(childCodes.noMoreSeats);
      player.pay(price);
      player.state.seats++;
      return {};
    },

    C2S_CHILDREN_SET_NAME(player, { child_id, child_type, name: wish }) {
      const { state, person } = player;
      const isMinor = child_type === 0;
      const child = isMinor
        ? childOf(player, child_id)
        : (person.adults.find((adult) => adult.child_id === child_id) ?? refuse(childCodes.missing));
      // The name is cleaned before it is compared, so a line feed within it can't make a copy of a
      // sibling's name look new.
      const name = sanitizeLine(wish);
      // The child itself is among the siblings, so a request for the name it already has is
      // refused and costs nothing.
      const siblings = [...state.children.values(), ...person.adults];
      if (nameFault(name) || siblings.some((other) => other.name === name)) {
        refuse(childCodes.badName);
      }
      // The first name is free; only a child that already has one pays.
      if (child.name) player.pay(childSettings.renamePrice);
      child.name = name;
      return {};
    },

    C2S_CHILDREN_TRAIN_TRAIN(player, { param }) {
      const { person, world } = player;
      const rule = powerRule(person.vip);
      const lessons = param.map(({ child_id, times }) => ({
        child: childOf(player, child_id),
        times: requireInt(times, 1),
      }));
      // The same child may not appear twice. Each part would pass the stamina check below by
      // itself: with a stamina of 2, two entries of 2 lessons would both seem affordable.
      if (new Set(lessons.map(({ child }) => child)).size < lessons.length) refuse(codes.wrongAmount);
      // All lessons are checked before the first is given, so one tired or grown child refuses the
      // request as a whole.
      for (const { child, times } of lessons) {
        if (hasGrown(child)) refuse(codes.wrongAmount);
        if (refill(powerOf(child), rule, world.now).value < times) refuse(childCodes.tired);
      }
      const result = lessons.map(({ child, times }) => {
        let miracles = 0;
        // A draw returns the factor for one lesson, of which only the part above 1 is extra. Two
        // lessons with the factors 1 and 3 give 2 miracles, and so the experience of 4 lessons.
        for (let time = 0; time < times; time++) miracles += drawMiracle(player, MiracleType.Child) - 1;
        setPower(child, spend(powerOf(child), rule, times, world.now));
        learn(player, child, childSettings.expPerFoster * (times + miracles));
        world.did(player, 'fosterings', times);
        return { child_id: child.child_id, times, miracle_times: miracles };
      });
      return { result };
    },

    C2S_CHILDREN_TRAIN_RECOVER_STAMINA(player, { child_id: ids }) {
      const { state, person, world } = player;
      const rule = powerRule(person.vip);
      // Grown children and those with full stamina are left out, so that no bottle is spent on
      // them.
      const isTired = (child: Minor | undefined): child is Minor =>
        child !== undefined && !hasGrown(child) && refill(powerOf(child), rule, world.now).value < rule.cap;
      // Repeated ids are merged first, since each child left in this list costs a bottle. Unknown
      // ids become undefined and are filtered out.
      const tired = [...new Set(ids)].map((id) => state.children.get(id)).filter(isTired);
      if (tired.length === 0) refuse(codes.wrongAmount);
      player.pay({ id: powerBottle, amount: tired.length });
      for (const child of tired) child.stamina = rule.cap;
      // Ids that were unknown, grown or not tired are reported back instead of refusing the
      // request, provided that at least one child was tired.
      return { fail_list: ids.filter((id) => !tired.some(({ child_id }) => child_id === id)) };
    },

    C2S_CHILDREN_TRAIN_EXAM(player, { child_id }) {
      const { state, person, world } = player;
      const child = childOf(player, child_id);
      if (!hasGrown(child)) refuse(childCodes.tooYoung);
      const { beauty_id, birthday, name, sex, attr } = child;
      const standing = drawIdentity(world.random, child.natural_type);
      // The mother and the birthday replace the zeros that newAdult fills in.
      const adult = { ...newAdult({ child_id, standing, name, sex, attr }), beauty_id, birthday };
      // The child must leave this list when it joins the adults. It would otherwise count twice
      // for the strength, keep its seat occupied and be able to repeat the exam.
      state.children.delete(child_id);
      person.adults.push(adult);
      world.did(player, 'exams');
      awaitSuitors(player);
      sendAdult(world, { parent: person, adult });
      return {};
    },
  },
});
