import { type AttributeType, attributeTypes } from '../../game/attributes';
import type { BeautyData } from '../../net/protocol/messages';
import type { BeautyBonus } from '../heroes/rules';
import {
  beautySkills,
  beautyTemplates,
  type Grade,
  GreetingType,
  grades,
  greetings,
  skillCosts,
  skillThresholds,
} from './tables';

/** Levels of the six skills in order; 0 for locked ones. */
type SkillLevels = readonly number[];

/** Opens the skills for which the intimacy is enough. Open skills stay open. */
export const openSkills = (levels: SkillLevels, intimacy: number): number[] =>
  skillThresholds.all.map((door, at) => levels[at] || Number(intimacy >= door.intimacy));

export function newBeauty(id: number): BeautyData {
  const { beauty_charm = 0, beauty_intimacy = 0 } = beautyTemplates.get(id) ?? {};
  return {
    id,
    charm: beauty_charm,
    favor: beauty_intimacy,
    exp: 0,
    children_num: 0,
    grade: 1,
    skill_lev: openSkills([], beauty_intimacy),
    status: 0,
  };
}

/** Returns what a beauty's skills add to an attribute of her hero. */
export function beautyBonusOf(id: number, levels: SkillLevels, kind: AttributeType): BeautyBonus {
  let number = 0;
  let percent = 0;
  for (const [at, skill] of (beautyTemplates.get(id)?.skills ?? []).entries()) {
    const { points = [], shares = [] } = beautySkills.get(skill.id) ?? {};
    const level = levels[at] ?? 0;
    number += level * (points[kind - 1] ?? 0);
    percent += level * (shares[kind - 1] ?? 0);
  }
  return { number, percent };
}

/** Returns which attributes a skill raises, and by how much at this level: 200 or 1.5%. */
export function skillEffect(id: number, level: number): { kinds: AttributeType[]; value: string } {
  const { points = [], shares = [] } = beautySkills.get(id) ?? {};
  const isShare = points.every((each) => each === 0);
  const values = isShare ? shares : points;
  const worth = level * (values.find((each) => each !== 0) ?? 0);
  return {
    kinds: attributeTypes.filter((kind) => values[kind - 1] !== 0),
    value: isShare ? `${worth / 100}%` : String(worth),
  };
}

/** Returns the experience per greeting. */
export const greetingExp = (charm: number): number => Math.floor((charm * (charm + 100)) / 50);

/** Returns the price for greeting a chosen beauty, in gems. */
export const callPrice = (intimacy: number): number =>
  Math.min(300_000, intimacy * (greetings.get(GreetingType.Exact)?.number ?? 0));

/** Returns the experience needed for the next level; undefined at the highest. */
export const skillCost = (skill: number, level: number): number | undefined =>
  skillCosts.get(level)?.costs[skill] || undefined;

export const isWorthy = ({ beauty_intimacy, beauty_charm }: Grade, intimacy: number, charm: number) =>
  intimacy >= beauty_intimacy && charm >= beauty_charm;

/** Returns the bonus of these grades on the training of all children, in ten thousandths. */
export const trainingBonus = (held: Iterable<number>): number => {
  let sum = 0;
  for (const grade of held) sum += grades.get(grade)?.add_son_attribute ?? 0;
  return sum;
};
