/*
 * Defines three ranking dialogs: the players of one server, the players of the whole contest, and
 * the servers. Tapping a server leads to the dialog of its players through `openInner`. The two
 * contest-wide dialogs read their rows from ActivityServerProxy, while the players of one server
 * travel in the screen's parameters, because the proxy does not store them.
 */
import { formatResourceNum } from '../../core/numbers';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { MultiServerRankObj } from '../../net/protocol/messages';
import { rankedDialog } from '../../parts/rankedDialog';
import { pageSize } from './ActivityServerProxy';
import { serverName } from './words';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityServerRank: { id: number };
    UI_ActivityServerMainRank: { id: number };
    UI_ActivityServerViceRank: { id: number; data: MultiServerRankObj[]; serverID: number };
  }
}

const contestOf = (id: number) => GameData.ActivityServerProxy.getActivity(id);
const scoreOf = ({ data: [score = 0] }: { data: readonly number[] }) => formatResourceNum(score);
/**
 * Limit for the players of one server; the contest's own ranking ends at its last reward tier
 * instead.
 */
const maxPlaces = 100;

/** Opens the ranking of the players of one server. */
export async function openInner(id: number, serverID: number): Promise<void> {
  // The first page is loaded before the dialog opens, and without an answer nothing opens. An
  // empty page still opens it.
  const data = await GameData.ActivityServerProxy.requestInner(id, serverID);
  if (data) ports.open('UI_ActivityServerViceRank', { id, data, serverID });
}

export const QVUIActivityServerViceRank = rankedDialog('UI_ActivityServerViceRank', {
  node: 'QVUIActivityServerViceRank',
  title: 'activity_41',
  note: ({ serverID }) => serverName(serverID),
  places: 'activity_15',
  empty: 'activity_77',
  isBlueSecond: true,
  columns: [
    { title: 'activity_16', content: ({ name }: MultiServerRankObj) => name },
    { title: 'activity_89', as: 'number', content: scoreOf },
  ],
  isOwn: ({ id }) => id === GameData.UserProxy.userInfo.roleID,
  rows: ({ data }) => data,
  async more(held, { id, serverID, data }) {
    // With 30 rows held the next 10 are requested; 27 mean that the last page was short, and 100
    // are the limit.
    if (held >= maxPlaces || held % pageSize !== 0) return;
    const next = await GameData.ActivityServerProxy.requestInner(id, serverID, held);
    // Extends the very array that `rows` returns, so it must not be replaced by a copy. The length
    // is compared again because another call may have added the same page during the wait.
    if (next && data.length === held) data.push(...next);
  },
});

export const QVUIActivityServerRank = rankedDialog('UI_ActivityServerRank', {
  node: 'QVUIActivityServerRank',
  title: 'activity_86',
  places: 'activity_15',
  empty: 'activity_77',
  isBlueSecond: true,
  columns: [
    { title: 'activity_16', content: ({ name }: MultiServerRankObj) => name },
    { title: 'activity_131', content: ({ server_id }) => serverName(server_id) },
    { title: 'activity_89', as: 'number', content: scoreOf },
  ],
  // The stored ranking names the level `lv`, while the rows here are of a type that has `lev`, so
  // the name is changed back.
  rows: ({ id }) =>
    (contestOf(id)?.personal.ranking?.objs ?? []).map(({ lv, ...row }) => ({ ...row, lev: lv })),
  // The player's own lines come from the contest, not from the loaded rows. A place of 0 or an
  // unknown contest is shown as 9999+.
  own({ id }) {
    const { name, serverID } = GameData.UserProxy.userInfo;
    const contest = contestOf(id)?.personal;
    return [
      ['activity_17', { name }],
      ['activity_133', { name: phrase(...serverName(serverID)) }],
      ['activity_79', { number: contest?.progress ?? 0 }],
      ['activity_19', { number: contest?.place || '9999+' }],
    ];
  },
  player: (row) => row,
  // The proxy appends to the stored ranking, which `rows` reads, so nothing is added here.
  more: (held, { id }) => GameData.ActivityServerProxy.requestMore(id, held),
});

export const QVUIActivityServerMainRank = rankedDialog('UI_ActivityServerMainRank', {
  node: 'QVUIActivityServerMainRank',
  title: 'activity_131',
  places: 'activity_15',
  empty: 'activity_77',
  isBlueSecond: true,
  columns: [
    { title: 'activity_131', content: ({ server }: { server: number; score: number }) => serverName(server) },
    { title: 'activity_89', as: 'number', content: ({ score }) => formatResourceNum(score) },
  ],
  isOfGroups: true,
  isOwn: ({ server }) => server === GameData.UserProxy.userInfo.serverID,
  // Includes servers without a score, so the list is complete at once and needs no `more`.
  rows: ({ id }) => GameData.ActivityServerProxy.standingsOf(id),
  onTap: ({ server }, { id }) => void openInner(id, server),
});
