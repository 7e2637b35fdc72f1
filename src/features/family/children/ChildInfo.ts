import { RefillingCount } from '../../../core/refillingCount';
import { GameData } from '../../../core/services';
import type { Attributes } from '../../../game/attributes';
import { childBabyBody, childBabyHead, childBody, childHead, childIdentityIcon } from '../../../game/paths';
import type { ChildMinorData } from '../../../net/protocol/messages';
import { addExperience, lastBabyLevel, noAttributes, powerRule, totalOf } from '../rules';
import { talents } from '../tables';

const toys = 5;

/** A child that hasn't passed its exam yet. */
export class ChildInfo {
  readonly child_id: number;
  beauty_id = 0;
  birthday = 0;
  /** Talent, from 1 to 5. */
  identity = 0;
  max_lev = 0;
  lev = 0;
  exp = 0;
  name = '';
  base_attribute: Attributes = noAttributes;
  sex = 0;
  /** Number of the picture, from 1. */
  figure_id = 0;
  /** A new level was reached, but the server hasn't sent its attributes yet. */
  willLevelUp = false;
  /** Power for lessons. */
  readonly stamina = new RefillingCount(() => powerRule(GameData.UserProxy.userInfo.vipLevel));

  constructor(data: ChildMinorData) {
    this.child_id = data.child_id;
    this.update(data);
  }

  update(data: ChildMinorData): void {
    this.beauty_id = data.beauty_id;
    this.birthday = data.birthday;
    this.identity = data.natural_type;
    this.max_lev = data.max_lev;
    this.lev = data.lev;
    this.exp = data.exp;
    this.name = data.name;
    this.base_attribute = data.attr ?? noAttributes;
    this.sex = data.sex;
    this.figure_id = data.figure_id + 1;
    this.willLevelUp = false;
    this.stamina.state = { value: data.stamina, since: data.last_stamina_calc_time };
  }

  /** Remaining power, without the lessons that the server hasn't confirmed yet. */
  get power(): number {
    return Math.max(0, this.stamina.value - GameData.ChildProxy.pendingLessons(this.child_id));
  }

  get attributeValue(): number {
    return totalOf(this.base_attribute);
  }

  get isBaby(): boolean {
    return this.lev <= lastBabyLevel;
  }

  get canExam(): boolean {
    return this.lev >= this.max_lev;
  }

  get canFoster(): boolean {
    return !this.canExam && this.power > 0 && this.name !== '';
  }

  get identityName(): string {
    return talents.get(this.identity)?.son_type_name ?? '';
  }

  /** Adds experience. Only the server knows the attributes of a new level. */
  addExp(amount: number): void {
    const { lev, exp } = addExperience(this, amount);
    this.exp = exp;
    this.willLevelUp ||= lev > this.lev;
  }

  getBody(): string {
    return this.isBaby ? childBabyBody : childBody(this.figure_id, this.sex);
  }

  getHead(): string {
    return this.isBaby ? childBabyHead : childHead(this.figure_id, this.sex);
  }

  /** Babies look alike, but have different toys. */
  get toy(): string {
    return this.isBaby ? `scene/nursery/toy/${this.child_id % toys}` : '';
  }

  getIdentityIcon(): string {
    return childIdentityIcon(this.identity);
  }
}
