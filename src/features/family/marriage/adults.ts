import { clock } from '../../../core/clock';
import { phrase } from '../../../core/phrases';
import type { Attributes } from '../../../game/attributes';
import { childAdultBody, childAdultHead } from '../../../game/paths';
import type { ChildAdultData, ChildPartnerData, ChildProposeData } from '../../../net/protocol/messages';
import {
  type MarriageStatus,
  marriageSettings,
  noAttributes,
  ChildAdultMarriageStatus as Status,
  totalOf,
} from '../rules';

/** Returns the name of an exam result, from 1 to 7. */
export const identityName = (identity: number): string => phrase(`childadulttype_${identity}`);

/** A grown child, with the data that all players see. */
abstract class Grown {
  child_id = 0;
  identity = 0;
  name = '';
  sex = 0;
  base_attribute: Attributes = noAttributes;

  get attributeValue(): number {
    return totalOf(this.base_attribute);
  }

  get identityName(): string {
    return identityName(this.identity);
  }

  getBody(): string {
    return childAdultBody(this.identity, this.sex);
  }

  getHead(): string {
    return childAdultHead(this.identity, this.sex);
  }
}

/** A grown child of another player: a suitor, a candidate or a spouse. */
export class ChildAdultPartnerInfo extends Grown {
  /** Role id of the parent. */
  rid = 0;
  parent_name = '';

  constructor(data: ChildPartnerData) {
    super();
    this.rid = data.rid;
    this.child_id = data.child_id;
    this.parent_name = data.parent_name;
    this.identity = data.standing;
    this.name = data.name;
    this.sex = data.sex;
    this.base_attribute = data.attr ?? noAttributes;
  }
}

/** A grown child of the player. */
export class ChildAdultInfo extends Grown {
  beauty_id = 0;
  birthday = 0;
  partner: ChildAdultPartnerInfo | undefined;
  marriage_time = 0;
  /** The gifts of the marriage have been claimed. */
  read = false;
  /** Doesn't change when a proposal expires; `status` does. */
  private lastStatus: MarriageStatus = Status.Single;
  propose_data: ChildProposeData | undefined;
  /** Candidates for a marriage, and when they were loaded. */
  proposalFromWorlds: ChildAdultPartnerInfo[] = [];
  proposalFromWorldLastRefreshTime = clock.now();

  constructor(data: ChildAdultData) {
    super();
    this.update(data);
  }

  update(data: ChildAdultData): void {
    this.child_id = data.child_id;
    this.beauty_id = data.beauty_id;
    this.birthday = data.birthday;
    this.identity = data.standing;
    this.name = data.name;
    this.sex = data.sex;
    this.base_attribute = data.attr ?? noAttributes;
    this.partner = data.partner ? new ChildAdultPartnerInfo(data.partner) : undefined;
    this.marriage_time = data.marriage_time;
    this.read = data.read;
    this.lastStatus = data.status as MarriageStatus;
    this.propose_data = data.propose_data ?? undefined;
  }

  get storedStatus(): MarriageStatus {
    return this.lastStatus;
  }

  get status(): MarriageStatus {
    const isOver = this.lastStatus === Status.Propose && this.expiresAt <= clock.now();
    return isOver ? Status.Expire : this.lastStatus;
  }
  set status(status: MarriageStatus) {
    this.lastStatus = status;
  }

  get expiresAt(): number {
    return this.propose_data?.propose_expire_time ?? 0;
  }

  /** When other candidates can be loaded for free. */
  get nextCandidatesAt(): number {
    return this.proposalFromWorldLastRefreshTime + marriageSettings.listPeriod;
  }

  get willRefreshProposalFromWorld(): boolean {
    return this.nextCandidatesAt <= clock.now();
  }
}
