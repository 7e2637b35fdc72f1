import { int, raw, table } from '../../core/table';

/** Texts of the leaders, with one row per leaderboard. */
export const shouts = table('cfg_rank_shout', { id: int, shout1: raw, shout2: raw, shout3: raw });

/** Rewards for worship, drawn by weight. */
export const worshipRewards = table('cfg_this_server_reward', { id: int, weight: int, item: int, num: int });
