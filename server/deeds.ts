import type { RequestName } from '../src/net/protocol/messages';
import { features } from './features';

/** By which requests some things are done. What nobody answers yet can't be asked of a player. */
const ways: Partial<Record<string, RequestName>> = {
  banquets: 'C2S_DINNER_JOIN',
  donations: 'C2S_LEAGUE_BUILD_REQ',
};

export function canBeDone(deed: string): boolean {
  const way = ways[deed];
  return !way || features.some(({ handlers }) => handlers?.[way]);
}
