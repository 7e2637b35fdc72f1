import { ClanBossState, Master, memberLimit, Normal } from '../../../src/features/alliances/rules';
import type { LeagueHistory } from '../../../src/net/protocol/messages';
import type { Person } from '../../people';
import type { World } from '../../world';

/** What the alliance has done to one of the bosses today. */
export interface Raid {
  state: number;
  damage: number;
  hits: Map<number, { damage: number; contribution: number; blows: number }>;
  killer: string;
  news: LeagueHistory[];
}

export interface Alliance {
  id: number;
  serverId: number;
  name: string;
  lv: number;
  exp: number;
  wealth: number;
  leader: number;
  members: number[];
  /** Who has a rank between the chief and the others. */
  officers: Map<number, number>;
  /** Who would like to join, since when. */
  applicants: Map<number, number>;
  /** Anybody may join. */
  isOpen: boolean;
  notice: string;
  declaration: string;
  foundedAt: number;
  /** Constructions of today. */
  built: number;
  news: LeagueHistory[];
  /** The last boss that they have beaten; 0 for none. */
  beaten: number;
  /** The bosses that were opened today. */
  raids: Map<number, Raid>;
}

declare module '../../world' {
  interface Shared {
    alliances: Map<number, Alliance>;
    /** The numbers of the youngest alliance, and of the last piece of news that any has had. */
    lastAlliance: number;
    lastAllianceNews: number;
  }
}

declare module '../../people' {
  interface Person {
    /** 0 without an alliance. */
    allianceId: number;
    membership: {
      /** All that he has ever contributed. */
      earned: number;
      /** His last construction. */
      building: number;
      builtAt: number;
      /** When he last left an alliance; 0 for never. */
      leftAt: number;
      /** When he was last here. */
      seenAt: number;
    };
  }
}

declare module '../../player' {
  interface PlayerState {
    /** What has happened to the membership and wasn't told yet. */
    allianceEvent: string[];
    /** The heroes who have fought for the alliance today, and those who were revived. */
    raiders: { fought: Set<number>; revived: Set<number> };
  }
}

export const newAlliance = (id: number, { rid, serverId }: Person, now: number): Alliance => ({
  id,
  serverId,
  name: '',
  lv: 1,
  exp: 0,
  wealth: 0,
  leader: rid,
  members: [rid],
  officers: new Map(),
  applicants: new Map(),
  isOpen: false,
  notice: '',
  declaration: '',
  foundedAt: now,
  built: 0,
  news: [],
  beaten: 0,
  raids: new Map(),
});

export const allianceOf = ({ allianceId }: Person, { shared }: World): Alliance | undefined =>
  shared.alliances.get(allianceId);

export const alliancesOn = (serverId: number, { shared }: World): Alliance[] =>
  [...shared.alliances.values()].filter((alliance) => alliance.serverId === serverId);

export const membersOf = ({ members }: Alliance, world: World): Person[] =>
  members.flatMap((rid) => world.personOf(rid) ?? []);

export const rankIn = ({ leader, officers }: Alliance, rid: number): number =>
  leader === rid ? Master : (officers.get(rid) ?? Normal);

export const isFull = ({ members, lv }: Alliance): boolean => members.length >= memberLimit(lv);

export const powerOf = (alliance: Alliance, world: World): number =>
  membersOf(alliance, world).reduce((sum, member) => sum + world.powerOf(member), 0);

export const isRaiding = ({ raids }: Alliance): boolean =>
  [...raids.values()].some(({ state }) => state === ClanBossState.Alive);

/** How long somebody has been away. */
export const absenceOf = ({ rid, membership }: Person, world: World): number =>
  world.players.get(rid)?.isOnline ? 0 : world.now - membership.seenAt;
