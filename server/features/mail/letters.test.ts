import { expect, it } from 'vitest';
import { openWorld } from '../../play';

it("tells of the second day's vizier once, in the first hour", () => {
  let now = Date.UTC(2026, 4, 12);
  const { game } = openWorld({ now: () => now, after: () => () => {} });
  game.invite(1);
  const { state } = game.playerOf(1, 1)!;
  const told = () => state.mails.filter(({ text }) => typeof text !== 'string' && /Song Luo$/.test(text.en));
  const times = [0, 3_600_000, 86_400_000].map((later) => {
    now += later;
    game.world.catchUp();
    return told().length;
  });
  expect(times).toEqual([0, 1, 1]);
});
