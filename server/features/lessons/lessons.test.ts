import { expect, it } from 'vitest';
import { openWorld } from '../../play';

it("gives the reward of the lesson's battle once, whatever the client sends", () => {
  const { game } = openWorld({ now: () => Date.UTC(2026, 4, 12), after: () => () => {} });
  const player = game.world.newPlayer(1, 1);
  const write = (guideStepIndex: number, status = 1) =>
    JSON.stringify([null, { guideID: 1002, guideStepIndex, status }]);
  const gains = ['', '{', 'null', write(7), write(8), write(7), write(9, 2)].map((data) => {
    const before = player.count('money');
    game.handle(player, 'C2S_GUIDE_UPDATE', { data });
    return player.count('money') - before;
  });
  expect(gains).toEqual([0, 0, 0, 0, 1007, 0, 0]);
});
