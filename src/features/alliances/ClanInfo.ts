import { addExp, Master, memberLimit } from './rules';
import { allianceLevels } from './tables';

/** Fields keep their defaults until they are loaded. */
export interface ClanMemberInfo {
  rid: number;
  name: string;
  /** A `ClanMemberType`; -1 if unknown. */
  type: number;
  lv: number;
  battleValue: number;
  /** Unspent, and in total. */
  contribution: number;
  maxContribution: number;
  login: number;
  logout: number;
  /** Type of the last construction; 0 for none. */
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

export class ClanInfo {
  name = '';
  /** 0 until loaded. */
  lv = 0;
  exp = 0;
  wealth = 0;
  battleValue = 0;
  /** For members, and public. */
  notice = '';
  declaration = '';
  /** Players join without approval. */
  isOpen = false;
  masterName = '';
  /** Today's constructions. */
  built = 0;
  memberNumber = 0;
  members = new Map<number, ClanMemberInfo>();

  constructor(readonly id: number) {}

  get memberLimit(): number {
    return memberLimit(this.lv);
  }

  /** 0 at the highest level. */
  get expLimit(): number {
    return allianceLevels.get(this.lv)?.lv_exp ?? 0;
  }

  get isFull(): boolean {
    return this.memberNumber >= this.memberLimit;
  }

  holdersOf(rank: number): number {
    return [...this.members.values()].filter(({ type }) => type === rank).length;
  }

  /** Replaces the members, but keeps details that are already known. */
  setMembers(members: Iterable<Pick<ClanMemberInfo, 'rid'> & Partial<ClanMemberInfo>>): void {
    const before = this.members;
    this.members = new Map();
    for (const each of members) {
      this.members.set(each.rid, { ...(before.get(each.rid) ?? newMember(each.rid)), ...each });
    }
    this.memberNumber = this.members.size;
    const chief = [...this.members.values()].find(({ type }) => type === Master);
    if (chief?.name) this.masterName = chief.name;
  }

  /** Adds experience. Returns whether the level has risen. */
  gain(exp: number): boolean {
    const { lv } = this;
    Object.assign(this, addExp(this, exp));
    return this.lv > lv;
  }
}
