/** The home servers, as the gate lists them. One world holds the people of all of them. */
export const servers = [
  { ServId: 1, ServName: 'Rain Hall', Status: 2, Sort: 1 },
  { ServId: 2, ServName: 'Star Tower', Status: 3, Sort: 2 },
  { ServId: 3, ServName: 'Goose Pass', Status: 1, Sort: 3 },
  { ServId: 4, ServName: 'Lotus Quay', Status: 3, Sort: 4 },
  { ServId: 5, ServName: 'Cedar Gate', Status: 0, Sort: 5 },
  { ServId: 6, ServName: 'Moon Bridge', Status: 0, Sort: 6 },
] as const;
