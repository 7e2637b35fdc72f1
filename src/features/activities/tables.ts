/*
 * Binds each kind of activity to the config table that holds its tiers.
 */
import { tiersIn } from '../../game/activities/tiers';

export const dailyTiers = tiersIn('cfg_activity_daily_list');
export const timeRewardTiers = tiersIn('cfg_activity_limit_reward');
export const personalTiers = tiersIn('cfg_activity_people_list');
export const clanTiers = tiersIn('cfg_activity_clan_list');
