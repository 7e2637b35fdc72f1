import type { Language } from './names';

export interface HeroLevel {
  id: number;
  lv: number;
  peerage: number;
}

/** What players and bots have in common. */
export interface PersonBasics {
  rid: number;
  serverId: number;
  name: string;
  /** Empty if the name has no family name. */
  family: string;
  /** Empty until the client has sent it. */
  language: Language | '';
  lv: number;
  vip: number;
  /** Id of the chosen figure; 0 until the role is created. */
  memberId: number;
  createdAt: number;
  /** Number of the last day on which the person played. */
  day: number;
  heroes: HeroLevel[];
}

/** Features extend it. */
export interface Person extends PersonBasics {}

export const newPerson = (rid: number, serverId: number, now: number): PersonBasics => ({
  rid,
  serverId,
  name: '',
  family: '',
  language: '',
  lv: 1,
  vip: 0,
  memberId: 0,
  createdAt: now,
  day: 0,
  heroes: [],
});
