/*
 * Hands out the gifts for daily sign-ins, for the first week's login days and for linking an
 * account. Each claim follows the same order: `refuse` throws if a condition fails, then the claim
 * is recorded in the player's state, and then the gift is given. The status requests report that
 * same state to the client.
 */
import { bindingRewards, sevenDays, signOf } from '../../../src/features/welfare/tables';
import { giftOf } from '../../../src/game/gift';
import { LoginType } from '../../../src/game/loginTypes';
import { feature } from '../../feature';
import type { Player } from '../../player';
import { codes, refuse } from '../../refusal';
import { handOver } from '../player/handOver';

declare module '../../player' {
  interface PlayerState {
    /** Number of sign-ins, and the time of the last one. */
    signs: { count: number; lastAt: number };
    /** Days of the first week whose gifts have been claimed. */
    sevenDays: Set<number>;
    hasBindingReward: boolean;
  }
}

const taken = 4220;
const notYet = 4221;
const notBound = 4222;

/**
 * Falls back to 1, so the first day's gift can be claimed before any login day has been counted.
 */
const loginDays = ({ state }: Player): number => state.quests.ever.get('loginDays') ?? 1;

/** Whether the account is linked to a platform. */
const isBound = ({ uid, world }: Player): boolean =>
  [...world.shared.accounts.values()].some(
    (account) =>
      account.uid === uid &&
      [account.type, account.boundTo].some(
        (type) => type === LoginType.Facebook || type === LoginType.GooglePlay,
      ),
  );

export default feature({
  newState: () => ({ signs: { count: 0, lastAt: 0 }, sevenDays: new Set(), hasBindingReward: false }),
  handlers: {
    C2S_DAILY_SIGN_GET_DATA: ({ state }) => ({ day: state.signs.count, last_sign_time: state.signs.lastAt }),
    C2S_DAILY_SIGN_REWARD(player) {
      const { state, world } = player;
      // A new player's `lastAt` of 0 falls on a day in 1970, so the first sign-in passes.
      if (world.dayOf(state.signs.lastAt) === world.day) refuse(taken);
      // The raised count selects the gift: the first sign-in looks up number 1, not 0.
      state.signs = { count: state.signs.count + 1, lastAt: world.now };
      player.give(...(signOf(state.signs.count)?.gift ?? []));
      return {};
    },

    C2S_SEVEN_DAY_REWARD_STATUS: (player) => ({
      got_day: [...player.state.sevenDays],
      login_day: loginDays(player),
    }),
    C2S_GET_SEVEN_DAY_REWARD(player, { day }) {
      const gifts = sevenDays.with('day', day);
      // Also keeps days without a table row out of `state.sevenDays`.
      if (gifts.length === 0) refuse(codes.wrongAmount);
      if (day > loginDays(player)) refuse(notYet);
      if (player.state.sevenDays.has(day)) refuse(taken);
      player.state.sevenDays.add(day);
      handOver(player, giftOf(gifts));
      return { day };
    },

    C2S_BIND_ACCOUNT_REWARD_STATUS: ({ state }) => ({ got: Number(state.hasBindingReward) }),
    C2S_GET_BIND_ACCOUNT_REWARD(player) {
      if (player.state.hasBindingReward) refuse(taken);
      if (!isBound(player)) refuse(notBound);
      player.state.hasBindingReward = true;
      player.give(...bindingRewards());
      return {};
    },
  },
});
