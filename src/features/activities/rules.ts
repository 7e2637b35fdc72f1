/** What top-ups bring: today, during an event, and by the day. */
export const rechargeActivities = [1001, 1002, 1003] as const;

export const isRecharge = (id: number): boolean => (rechargeActivities as readonly number[]).includes(id);

/** Counts how far somebody is in the campaign, not how much was done. */
export const campaignContest = 11_002;
