const contests = [
  ...[10001, 10002, 10003, 11001, 11002, 11003, 11004, 11005],
  ...[20001, 20002, 20003, 21001],
];

/** By activity id: the type that requests its ranked list. */
export const rankTypes = new Map([
  ...Array.from({ length: 24 }, (_, at) => [51001 + at, 8 + at] as const),
  ...contests.map((id, at) => [id, 32 + at] as const),
]);
