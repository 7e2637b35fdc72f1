import type { ServerArea } from '../../core/settings';
import { descending, type SortKey, sortBy } from '../../core/sort';
import type { ServerRow } from '../../net/gate';

export const areaNames: Record<ServerArea, string> = {
  America: 'server_11',
  Europe: 'server_9',
  Asia: 'server_10',
};

/** The test server only accepts accounts created before the game's opening. */
const testServer = 10_000;
const opening = Date.UTC(2019, 3, 19);
export const isOldUser = (createdAt: number): boolean => createdAt > 0 && createdAt < opening;

/** How long the gate accepts a pass. */
const passHours = 8;
export const isPassValid = (issuedAt: number, now: number): boolean => issuedAt + passHours * 3_600_000 > now;

/** Returns the servers on which the account has played, the last one first. */
export const recentServers = (servers: readonly ServerRow[]): ServerRow[] =>
  sortBy(
    servers.filter((server) => server.LastLoginTime),
    descending((server) => server.LastLoginTime ?? 0),
    (server) => server.ServId,
  );

/** Returns the servers for the list. The test server is the first, if the account may enter it. */
export const listedServers = (
  servers: readonly ServerRow[],
  isOld: boolean,
  order: SortKey<ServerRow> = (server) => server.ServId,
): ServerRow[] =>
  sortBy(
    servers.filter((server) => isOld || server.ServId !== testServer),
    (server) => server.ServId !== testServer,
    order,
  );

/** Returns the preselected server: the last one played, or the first of the list. */
export const usualServer = (servers: readonly ServerRow[], isOld: boolean): ServerRow | undefined =>
  recentServers(servers)[0] ?? listedServers(servers, isOld, (server) => server.Sort)[0];

const maxRemembered = 3;
export const withRecent = (ids: readonly number[], chosen: number): number[] =>
  [chosen, ...ids.filter((id) => id !== chosen)].slice(0, maxRemembered);
