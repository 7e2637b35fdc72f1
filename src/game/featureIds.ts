/** Features that unlock during the game; keys of `cfg_function_module`. */
export const FeatureUnlockID = {
  Beauty: 1,
  Prison: 2,
  Child: 3,
  Marriage: 4,
  Find: 5,
  Relatives: 6,
  Yamen: 7,
  Bar: 8,
  Clan: 9,
  Laundry: 10,
  ImperialAcademy: 11,
  Crusade: 12,
  Trade: 13,
  Exile: 14,
  Cabinet: 15,
} as const;
export type FeatureUnlockID = (typeof FeatureUnlockID)[keyof typeof FeatureUnlockID];

/** Sections of the preview of locked features. */
export const FeatureType = { help: 0, power: 1, preview: 2 } as const;
export type FeatureType = (typeof FeatureType)[keyof typeof FeatureType];
