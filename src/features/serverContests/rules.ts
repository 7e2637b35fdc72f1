import { forGroups, inRow, type TierReader, tiersIn } from '../../game/activities/tiers';

export const ActivityServerType = { Both: 1, Multi: 2 } as const;
export type ActivityServerType = (typeof ActivityServerType)[keyof typeof ActivityServerType];

/** Contests between two servers, and between all. */
export const duels = [30_001, 30_002, 30_003];
export const greatContests = [40_001, 40_002, 40_003];

/** Id of the ranking within a server. */
export const innerRanking = (id: number): number => 53 + [...duels, ...greatContests].indexOf(id);

export const typeOf = (id: number): ActivityServerType =>
  duels.includes(id) ? ActivityServerType.Both : ActivityServerType.Multi;

const tiers = tiersIn('cfg_activity_server_list');

export const playerTiers = forGroups(tiers, 0);

/** Rewards for servers, limited to the number of servers. */
export const serverTiers =
  (count: number): TierReader =>
  (...set) => {
    const all = forGroups(tiers, 1)(...set);
    const last = all.find(({ limit }) => limit >= count);
    const full = all.filter(({ limit }) => limit < count);
    return inRow(last ? [...full, { ...last, limit: count }] : full);
  };
