import { int, raw, table } from '../../core/table';

/** What somebody who is worshipped may say: the row after the others is that of the next ranking. */
export const shouts = table('cfg_rank_shout', { id: int, shout1: raw, shout2: raw, shout3: raw });

/** What worship pays: one of these, drawn by weight. */
export const worshipRewards = table('cfg_this_server_reward', { id: int, weight: int, item: int, num: int });
