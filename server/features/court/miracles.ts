import { miracles } from '../../../src/features/court/tables';
import type { MiracleType } from '../../../src/game/miracleTypes';
import { vipLimits } from '../../../src/game/vip';
import { feature } from '../../feature';
import type { Player } from '../../player';
import { refuse } from '../../refusal';

declare module '../../player' {
  interface PlayerState {
    /** Number of today's miracles by type, and the time of the last one. */
    miracles: Map<number, { times: number; last: number }>;
  }
}

export const tooManyMiracles = 3200;

/** Counts miracles reported by the client. Refuses them beyond the daily limit. */
export function countMiracles({ state, person, world }: Player, type: MiracleType, count: number): void {
  const times = (state.miracles.get(type)?.times ?? 0) + count;
  if (count === 0) return;
  if (times > vipLimits.miracles(person.vip)) refuse(tooManyMiracles);
  state.miracles.set(type, { times, last: world.now });
}

/** Lets a miracle happen at random. Returns the factor for the gain, which is 1 without a miracle. */
export function drawMiracle(player: Player, type: MiracleType): number {
  const { state, person, world } = player;
  const { probability = 0, data = 1 } = miracles.get(type) ?? {};
  const isFull = (state.miracles.get(type)?.times ?? 0) >= vipLimits.miracles(person.vip);
  if (isFull || world.random.next() >= probability / 10_000) return 1;
  countMiracles(player, type, 1);
  return data;
}

export default feature({
  newState: () => ({ miracles: new Map() }),
  newDay: ({ state }) => state.miracles.clear(),
  handlers: {
    C2S_MIRACLE_GET_DATA: ({ state }) => ({
      data: miracles.all.map(({ miracles_id: type }) => {
        const { times, last } = state.miracles.get(type) ?? { times: 0, last: 0 };
        return { type, trigger_times: times, last_trigger_time: last };
      }),
    }),
  },
});
