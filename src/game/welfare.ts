/** Pages of the welfare hall. Those of the VIP levels follow, from level 2. */
export const WelfareViewMode = {
  FirstRecharge: 1,
  SignIn: 2,
  MonthCard: 3,
  YearCard: 4,
  Miracles: 5,
  Invite: 6,
} as const;

export const vipPage = (level: number): number => level + 5;
