import { openSkills } from '../../../src/features/beauties/rules';
import { beautyTemplates } from '../../../src/features/beauties/tables';
import type { PersonBasics } from '../../people';
import { Random, seedOf } from '../../random';

type Other = Pick<PersonBasics, 'rid' | 'lv'>;

/** The rank at which a bot has met all beauties. */
const allMetRank = 24;

/** Derives a beauty's intimacy with a bot from the bot's rank; 0 if they haven't met. */
function intimacyWith({ rid, lv }: Other, id: number): number {
  const chance = new Random(seedOf('beauty', rid, id));
  const hasMet = chance.next() < lv / allMetRank;
  return hasMet ? 1 + Math.floor(lv ** 2 * (0.5 + chance.next())) : 0;
}

/** Derives the levels of a beauty's skills with a bot; undefined if they haven't met. */
export function skillsOf(who: Other, id: number): number[] | undefined {
  const intimacy = intimacyWith(who, id);
  const level = 1 + Math.floor(who.lv / 2);
  return intimacy > 0 ? openSkills([], intimacy).map((isOpen) => isOpen * level) : undefined;
}

/** Returns a bot's total intimacy. */
export const intimacyAt = (who: Other): number =>
  beautyTemplates.all.reduce((sum, { beauty_id }) => sum + intimacyWith(who, beauty_id), 0);
