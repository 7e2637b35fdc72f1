import { openSkills } from '../../../src/features/beauties/rules';
import { beautyTemplates } from '../../../src/features/beauties/tables';
import type { PersonBasics } from '../../people';
import { Random, seedOf } from '../../random';

type Other = Pick<PersonBasics, 'rid' | 'lv'>;

/** At this rank one has met everybody. */
const lastMeeting = 24;

/** How fond a beauty is of one of the others, by his rank; 0 when they haven't met. */
function favorOf({ rid, lv }: Other, id: number): number {
  const chance = new Random(seedOf('beauty', rid, id));
  const hasMet = chance.next() < lv / lastMeeting;
  return hasMet ? 1 + Math.floor(lv ** 2 * (0.5 + chance.next())) : 0;
}

/** The levels of her skills that one of the others has reached; nothing when they haven't met. */
export function skillsOf(who: Other, id: number): number[] | undefined {
  const favor = favorOf(who, id);
  const level = 1 + Math.floor(who.lv / 2);
  return favor > 0 ? openSkills([], favor).map((isOpen) => isOpen * level) : undefined;
}

/** How fond all beauties together are of one of the others. */
export const intimacyAt = (who: Other): number =>
  beautyTemplates.all.reduce((sum, { beauty_id }) => sum + favorOf(who, beauty_id), 0);
