/*
 * Keeps a player's beauties and handles their skills, their grades and the power gifts that bring
 * new ones. grantBeauty and addIntimacy are the ways in which intimacy grows for players, and both
 * update the person's total along with the beauty. Skill levels feed into hero strength through
 * heroBonuses, where a bot's levels are derived from its rank instead of being stored.
 */
import {
  beautyBonusOf,
  isWorthy,
  newBeauty,
  openSkills,
  skillCost,
  trainingBonus,
} from '../../../src/features/beauties/rules';
import { beautyTemplates, grades, powerGifts } from '../../../src/features/beauties/tables';
import type { BeautyData } from '../../../src/net/protocol/messages';
import { feature } from '../../feature';
import type { Player } from '../../player';
import { peopleBy } from '../../rankings';
import { codes, refuse } from '../../refusal';
import { heroBonuses } from '../heroes/strength';
import { intimacyAt, skillsOf } from './others';

declare module '../../people' {
  interface Person {
    /** Total over all beauties, and when it last rose. */
    intimacy: number;
    lastFavour: number;
  }
}
declare module '../../player' {
  interface PlayerState {
    /** By id. */
    beauties: Map<number, BeautyData>;
    /** Ids of the power gifts that were claimed. */
    powerGifts: Set<number>;
  }
}
declare module '../../world' {
  interface Deeds {
    /** Beauties gained. */
    beauties: number;
    /** Intimacy gained. */
    intimacy: number;
    /**
     * Counts levels gained, one per upgrade.
     */
    beautySkills: number;
  }
}

export const beautyCodes = {
  missing: 3400,
  skillClosed: 3402,
  skillAtTop: 3403,
  notWorthy: 3404,
  noSeat: 3405,
} as const;

/**
 * Returns the stored object itself, so callers change the player's state by writing to it.
 */
export const beautyOf = ({ state }: Player, id: number): BeautyData =>
  state.beauties.get(id) ?? refuse(beautyCodes.missing);

/** Also opens the skills for which the intimacy is enough. */
export function addIntimacy({ person, world }: Player, beauty: BeautyData, amount: number): void {
  beauty.favor += amount;
  // Has to come after the increase, since openSkills decides by the new intimacy.
  beauty.skill_lev = openSkills(beauty.skill_lev, beauty.favor);
  // The total is stored separately for the ranking and the profile, so it must grow by the same
  // amount as the beauty's own value.
  person.intimacy += amount;
  person.lastFavour = world.now;
  world.did(person, 'intimacy', amount);
}

/** Does nothing if the player has the beauty already. */
export function grantBeauty(player: Player, id: number): void {
  const { state, person, world } = player;
  if (!beautyTemplates.get(id) || state.beauties.has(id)) return;
  const beauty = newBeauty(id);
  state.beauties.set(id, beauty);
  // A new beauty may start with some intimacy, which has to enter the total too.
  person.intimacy += beauty.favor;
  world.did(person, 'intimacy', beauty.favor);
  world.did(person, 'beauties');
}

/** In ten thousandths. */
export const trainingBonusOf = ({ state }: Player): number =>
  trainingBonus([...state.beauties.values()].map(({ grade }) => grade));

// Finds the beauty that belongs to the hero and turns her skill levels into a bonus. A player's
// levels come from the stored state, so a player who lacks her gets undefined, meaning no bonus.
heroBonuses.beauty = (who, heroID, kind, world) => {
  const id = beautyTemplates.with('hero_id', heroID)[0]?.beauty_id ?? 0;
  const player = world.players.get(who.rid);
  const skills = player ? player.state.beauties.get(id)?.skill_lev : skillsOf(who, id);
  return skills && beautyBonusOf(id, skills, kind);
};

const seatsTaken = ({ state }: Player, grade: number): number =>
  [...state.beauties.values()].filter((beauty) => beauty.grade === grade).length;

export default feature({
  // Players start at 0 because grantBeauty adds to the total with each beauty. Bots own no stored
  // beauties and get a total derived from their rank.
  person: (person, { players, now }) => ({
    intimacy: players.has(person.rid) ? 0 : intimacyAt(person),
    lastFavour: now,
  }),
  newState: () => ({ beauties: new Map(), powerGifts: new Set() }),
  profile: ({ intimacy }) => ({ favor: intimacy }),
  rankings: {
    7: peopleBy(
      ({ intimacy }) => intimacy,
      ({ lastFavour }) => lastFavour,
    ),
  },
  handlers: {
    C2S_BEAUTY_UPGRADE_SKILL(player, { beauty_id, skill_idx }) {
      const beauty = beautyOf(player, beauty_id);
      // An index outside the array finds nothing, so a seventh skill (index 6) is refused here.
      const level = beauty.skill_lev[skill_idx] ?? refuse(codes.wrongAmount);
      // Level 0 marks a skill that is still closed. Only intimacy opens it, not exp.
      if (level === 0) refuse(beautyCodes.skillClosed);
      // No cost is defined beyond the highest level, which is how the top is recognised.
      const cost = skillCost(skill_idx, level) ?? refuse(beautyCodes.skillAtTop);
      if (beauty.exp < cost) refuse(codes.notEnough);
      beauty.exp -= cost;
      beauty.skill_lev[skill_idx] = level + 1;
      player.world.did(player, 'beautySkills');
      return {};
    },

    C2S_BEAUTY_SET_GRADE(player, { beauty_id, grade_id }) {
      const beauty = beautyOf(player, beauty_id);
      const grade = grades.get(grade_id) ?? refuse(codes.wrongAmount);
      if (!isWorthy(grade, beauty.favor, beauty.charm)) refuse(beautyCodes.notWorthy);
      // A number_max of 0 means no limit. With a limit of 1, one beauty holding the grade is
      // enough to refuse.
      if (grade.number_max > 0 && seatsTaken(player, grade_id) >= grade.number_max)
        refuse(beautyCodes.noSeat);
      beauty.grade = grade_id;
      return {};
    },

    C2S_COMBAT_GIFT_GET_DATA: ({ state }) => ({ get_reward: [...state.powerGifts] }),

    C2S_COMBAT_GIFT_GET_GIFT(player, { id }) {
      const gift = powerGifts.get(id);
      if (!gift || player.state.powerGifts.has(id)) refuse(codes.wrongAmount);
      // The power is only compared, not spent.
      if (player.world.powerOf(player.person) < gift.power) refuse(codes.notEnough);
      // The gift counts as claimed even if the player already has its beauty, in which case
      // grantBeauty does nothing.
      player.state.powerGifts.add(id);
      grantBeauty(player, gift.beauty_id);
      return { id };
    },
  },
});
