/*
 * Keeps the state of one beauty and drops the cached strength whenever a snapshot, the intimacy or
 * a skill level changes it. Snapshots overwrite everything but the id, which also leads to her
 * table row. Charm, experience and grade are plain fields, so writing them directly leaves the
 * cache alone.
 */
import { pickRandom } from '../../core/chance';
import { invalidateStrength } from '../../game/strengthCache';
import type { BeautyData } from '../../net/protocol/messages';
import { greetingExp, openSkills } from './rules';
import { type BeautyTemplate, beautyTemplates } from './tables';

export class BeautyInfo {
  readonly id: number;
  charm = 0;
  exp = 0;
  childrenNum = 0;
  grade = 0;
  isExile = false;
  /** Levels of the six skills; 0 for locked ones. */
  skills: number[] = [];
  private favor = 0;

  constructor(data: BeautyData) {
    this.id = data.id;
    this.take(data);
  }

  /**
   * Writes `favor` directly, not through the setter, so the skill levels stay exactly as the
   * server sent them. The list is copied because `setSkill` changes it in place.
   */
  take(data: BeautyData): void {
    this.favor = data.favor;
    this.charm = data.charm;
    this.exp = data.exp;
    this.childrenNum = data.children_num;
    this.grade = data.grade;
    this.skills = [...data.skill_lev];
    this.isExile = data.status !== 0;
    invalidateStrength();
  }

  get intimacy(): number {
    return this.favor;
  }
  /** Also opens the skills for which the intimacy is enough. */
  set intimacy(intimacy: number) {
    this.favor = intimacy;
    this.skills = openSkills(this.skills, intimacy);
    invalidateStrength();
  }

  /**
   * `skill` is an index from 0.
   */
  setSkill(skill: number, level: number): void {
    this.skills[skill] = level;
    invalidateStrength();
  }

  /** Experience per greeting. */
  get greetingExp(): number {
    return greetingExp(this.charm);
  }

  get template(): BeautyTemplate {
    return beautyTemplates.get(this.id)!;
  }

  /** Returns a random line. */
  getChat(): string {
    const { shouts } = this.template;
    return pickRandom(shouts) ?? '';
  }
}
