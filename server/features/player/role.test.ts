import { expect, it } from 'vitest';
import { openWorld } from '../../play';

it.each(['en', 'cn', 'ar'])('offers a free name to each of a thousand new players who speak %s', (lan) => {
  const { game } = openWorld({ now: () => Date.UTC(2026, 4, 12), after: () => () => {} });
  for (let at = 1; at <= 1000; at++) {
    const player = game.world.newPlayer(at, 1);
    const { name } = game.handle(player, 'C2S_NEW_RANDOM_NAME', { lan }) as { name: string };
    expect(() => game.handle(player, 'C2S_SELECT_MEMBER', { member_id: 1001, name })).not.toThrow();
  }
});
