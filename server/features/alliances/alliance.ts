import { ClanBossState, Master, memberLimit, Normal } from '../../../src/features/alliances/rules';
import type { LeagueHistory } from '../../../src/net/protocol/messages';
import type { Person } from '../../people';
import type { World } from '../../world';

/** Today's fight against one boss. */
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
  /** Ranks by player id, for vice chiefs and elites only. */
  officers: Map<number, number>;
  /** Application times by player id. */
  applicants: Map<number, number>;
  /** Players join without approval. */
  isOpen: boolean;
  notice: string;
  declaration: string;
  foundedAt: number;
  /** Today's constructions. */
  built: number;
  news: LeagueHistory[];
  /** The highest boss id beaten; 0 for none. */
  beaten: number;
  /** Today's raids by boss id. */
  raids: Map<number, Raid>;
}

declare module '../../world' {
  interface Shared {
    alliances: Map<number, Alliance>;
    /** The last ids given to an alliance and to a news entry. */
    lastAlliance: number;
    lastAllianceNews: number;
  }
}

declare module '../../people' {
  interface Person {
    /** 0 without an alliance. */
    allianceId: number;
    membership: {
      /** Total contribution. */
      earned: number;
      /** Type of the last construction. */
      building: number;
      builtAt: number;
      /** Time of leaving the last alliance; 0 for never. */
      leftAt: number;
      /** Time of the last activity. */
      seenAt: number;
    };
  }
}

declare module '../../player' {
  interface PlayerState {
    /** The membership event to send next: a `MembershipEvent` code, then names. Empty for none. */
    allianceEvent: string[];
    /** Ids of the heroes that have fought a boss today, and of those revived. */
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

/** In ms since the last activity; 0 for players online. */
export const absenceOf = ({ rid, membership }: Person, world: World): number =>
  world.players.get(rid)?.isOnline ? 0 : world.now - membership.seenAt;
