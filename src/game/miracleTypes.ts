/** What a miracle can multiply; keys of `cfg_vip_miracles`. */
export const MiracleType = { Manager: 1, Study: 2, Hero: 3, Child: 4, Rank: 5, Wife: 6 } as const;
export type MiracleType = (typeof MiracleType)[keyof typeof MiracleType];
