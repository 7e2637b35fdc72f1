/** Rewards for top-ups: of a day, of the whole event, and by number of days. */
export const rechargeActivities = [1001, 1002, 1003] as const;

export const isRecharge = (id: number): boolean => (rechargeActivities as readonly number[]).includes(id);

/** Counts the player's progress in the campaign, not the fights won during the contest. */
export const campaignContest = 11_002;
