import { grown, Master, memberLimit } from './rules';
import { allianceLevels } from './tables';

/** A member of an alliance, as far as the client knows. */
export interface ClanMemberInfo {
  rid: number;
  name: string;
  /** The rank. */
  type: number;
  lv: number;
  battleValue: number;
  /** What is left of all contributed, and all of it. */
  contribution: number;
  maxContribution: number;
  login: number;
  logout: number;
  /** The last construction; 0 for none. */
  building: number;
  builtAt: number;
  member_id: number;
  title_id: number;
}

const newMember = (rid: number): ClanMemberInfo => ({
  rid,
  name: '',
  type: -1,
  lv: 0,
  battleValue: 0,
  contribution: 0,
  maxContribution: 0,
  login: 0,
  logout: 0,
  building: 0,
  builtAt: 0,
  member_id: 0,
  title_id: 0,
});

/** An alliance that the client has seen. */
export class ClanInfo {
  name = '';
  /** 0 until the server has told it. */
  lv = 0;
  exp = 0;
  wealth = 0;
  battleValue = 0;
  /** For members, and for everybody. */
  notice = '';
  declaration = '';
  /** Anybody may join. */
  isOpen = false;
  masterName = '';
  /** Constructions of today. */
  built = 0;
  memberNumber = 0;
  members = new Map<number, ClanMemberInfo>();

  constructor(readonly id: number) {}

  get memberLimit(): number {
    return memberLimit(this.lv);
  }

  /** 0 at the top. */
  get expLimit(): number {
    return allianceLevels.get(this.lv)?.lv_exp ?? 0;
  }

  get isFull(): boolean {
    return this.memberNumber >= this.memberLimit;
  }

  holdersOf(rank: number): number {
    return [...this.members.values()].filter(({ type }) => type === rank).length;
  }

  /** These are the members now. What is known of them stays. */
  takeMembers(told: Iterable<Pick<ClanMemberInfo, 'rid'> & Partial<ClanMemberInfo>>): void {
    const before = this.members;
    this.members = new Map();
    for (const each of told) {
      this.members.set(each.rid, { ...(before.get(each.rid) ?? newMember(each.rid)), ...each });
    }
    this.memberNumber = this.members.size;
    const chief = [...this.members.values()].find(({ type }) => type === Master);
    if (chief?.name) this.masterName = chief.name;
  }

  /** Gains experience, and tells whether that was enough for a level. */
  gain(exp: number): boolean {
    const { lv } = this;
    Object.assign(this, grown(this, exp));
    return this.lv > lv;
  }
}
