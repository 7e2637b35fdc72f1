import {
  addTimes,
  applyRankUp,
  type BusinessType,
  businesses,
  businessTypes,
  capOf,
  type Levy,
  levyOrder,
  miracleTimes,
  newLevy,
  refillLevy,
  updatePeriod,
  useTimes,
  yieldOf,
} from '../../../src/features/offices/business/rules';
import { MiracleType } from '../../../src/game/miracleTypes';
import { feature } from '../../feature';
import type { Player } from '../../player';
import { codes, refuse, requireInt } from '../../refusal';
import { countMiracles } from '../court/miracles';

declare module '../../player' {
  interface PlayerState {
    levy: Levy & {
      /** The intelligence at the last refill. */
      brains?: number;
    };
  }
}
declare module '../../world' {
  interface Deeds {
    moneyCollects: number;
    riceCollects: number;
    soldierCollects: number;
  }
}

const deeds = { 1: 'moneyCollects', 2: 'riceCollects', 3: 'soldierCollects' } as const;

const factorsOf = ({ person, world }: Player) => {
  const { intelligence: brains, politics, charm } = world.strengthOf(person);
  return { lv: person.lv, brains, politics, charm };
};

/** Adds the collects refilled before the intelligence changed. They depend on the old value. */
function refill(player: Player): void {
  const { levy } = player.state;
  const factors = factorsOf(player);
  refillLevy(levy, { ...factors, brains: levy.brains ?? factors.brains }, player.world.now);
  levy.brains = factors.brains;
}

const typeOf = (type: number): BusinessType => requireInt(type, 1, 3) as BusinessType;

export default feature({
  newState({ person }) {
    const levy = newLevy();
    for (const type of businessTypes) levy.counts[type] = { value: capOf(type, person.lv), since: 0 };
    return { levy };
  },
  onDeeds: {
    rank({ rid, lv }, _ranks, world) {
      const player = world.players.get(rid);
      if (player) applyRankUp(player.state.levy, lv);
    },
    powerGained({ rid }, _amount, world) {
      const player = world.players.get(rid);
      if (player) refill(player);
    },
  },
  handlers: {
    C2S_BUSINESS_GET_DATA(player) {
      const { levy } = player.state;
      const factors = factorsOf(player);
      refillLevy(levy, factors, player.world.now);
      // The client calculates the period in the same way when it receives this reply.
      updatePeriod(levy, factors.brains);
      return {
        data: businessTypes.map((type) => {
          const { value, since } = levy.counts[type];
          return { type, remain_times: value, last_calc_time: since };
        }),
      };
    },

    C2S_BUSINESS_COLLECT(player, { type: number, collect_times, miracle_times }) {
      const { state, world } = player;
      const type = typeOf(number);
      const times = requireInt(collect_times, 1);
      const factors = factorsOf(player);
      const { levy } = state;
      let { now } = world;
      refillLevy(levy, factors, now);
      // The client may be one refill ahead: taps arrive late, and the period may have changed in between.
      if (times > levy.counts[type].value) {
        refillLevy(levy, factors, now + levy.period, [type]);
        now = Math.max(now, levy.counts[type].since);
      }
      if (times > levy.counts[type].value) refuse(codes.notEnough);
      if (type === 3 && player.count('rice') === 0) refuse(codes.notEnough);
      countMiracles(player, MiracleType.Manager, requireInt(miracle_times, 0, type === 1 ? times : 0));
      useTimes(levy, type, times, factors, now);
      for (let n = 0; n < times; n++) {
        const amount = yieldOf(type, factors, player.count('rice')) * (n < miracle_times ? miracleTimes : 1);
        if (type === 3) player.pay({ id: 'rice', amount });
        player.give({ id: businesses[type], amount });
      }
      world.did(player, deeds[type], times);
      return {};
    },

    C2S_BUSINESS_ADD_TIMES(player, { type: number, times }) {
      const type = typeOf(number);
      const added = requireInt(times, 1, capOf(type, player.person.lv));
      player.pay({ id: levyOrder, amount: added });
      refillLevy(player.state.levy, factorsOf(player), player.world.now);
      addTimes(player.state.levy, type, added);
      return {};
    },
  },
});
