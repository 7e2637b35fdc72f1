import type { AttributeType } from '../../game/attributes';
import type { ResourceName } from '../../game/items';

/** The player's role, resources and attributes. */
export class UserInfo implements Record<ResourceName, number> {
  uid = 0;
  /** 0 until received from the server. */
  roleID = 0;
  name = '';
  lv = 1;
  /** The figure at court. */
  member_id = 0;
  serverID = 0;
  vipLevel = 0;
  vipExp = 0;
  /** The title that is worn; 0 means none. */
  title_id = 0;
  createTime = 0;
  recharge_amount = 0;
  /** The alliance; 0 means none. */
  guildID = 0;
  guildName = '';

  money = 0;
  rice = 0;
  soldier = 0;
  fame = 0;
  emoney = 0;
  exp = 0;
  chapter_integral = 0;
  feastScore = 0;
  personal_contribution = 0;
  book_exp = 0;
  liveness = 0;
  greenpill = 0;
  chapter_score = 0;
  skill_exp = 0;

  constructor(private readonly attribute: (kind: AttributeType) => number) {}

  get force(): number {
    return this.attribute(1);
  }
  get brains(): number {
    return this.attribute(2);
  }
  get politics(): number {
    return this.attribute(3);
  }
  get charm(): number {
    return this.attribute(4);
  }
  get battlevalue(): number {
    return this.force + this.brains + this.politics + this.charm;
  }
}
