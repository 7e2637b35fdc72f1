/*
 * Keeps a player's VIP level and experience in step, and hands out the gifts of each level once.
 * `raiseVip` changes the level; `grantVipLevel` marks gifts as collected before calling it.
 */
import { vipLevels } from '../../../src/game/vip';
import { feature } from '../../feature';
import type { Player } from '../../player';
import { codes, refuse } from '../../refusal';
import { handOver } from '../player/handOver';

declare module '../../player' {
  interface PlayerState {
    vip: { exp: number; gifts: Set<number> };
  }
}

declare module '../../world' {
  interface Deeds {
    vipExp: number;
  }
}

const notThereYet = 4100;
const collected = 4101;

/**
 * Adds experience, or raises the player to a level. All changes of the VIP level go through here. The first
 * levels need no experience, and are only reached by gifts.
 */
export function raiseVip(player: Player, { exp = 0, level = 0 }: { exp?: number; level?: number }): void {
  const { person, state } = player;
  state.vip.exp += exp;
  player.world.did(player, 'vipExp', exp);
  // `findLast` needs the levels in ascending order. Without the check for more than 0, a player
  // with no experience would get the free levels.
  const earned = vipLevels.all.findLast(({ vip_exp }) => vip_exp > 0 && vip_exp <= state.vip.exp);
  const top = vipLevels.all.at(-1)!.vip_lv;
  person.vip = Math.max(person.vip, earned?.vip_lv ?? 0, Math.min(level, top));
  // Lifts the experience to what the new level requires: a raise from 60,000 to level 10 ends at
  // 300,000. The deed above counts just the experience passed in, not this lift.
  state.vip.exp = Math.max(state.vip.exp, vipLevels.get(person.vip)?.vip_exp ?? 0);
  player.push('S2C_VIP_NOTIFY', { vip_lev: person.vip, vip_exp: state.vip.exp });
}

const giftsOf = ({ state }: Player) => ({
  status: vipLevels.all.map(({ vip_lv }) => ({ vip_lev: vip_lv, get_reward: state.vip.gifts.has(vip_lv) })),
});

/** Raises the level, but marks the gifts on the way as collected. */
export function grantVipLevel(player: Player, level: number): void {
  const { person, state } = player;
  // Must run before the raise, since it compares with the old level: going from 3 to 10 marks 4 to
  // 10.
  for (const { vip_lv } of vipLevels.all) {
    if (vip_lv > person.vip && vip_lv <= level) state.vip.gifts.add(vip_lv);
  }
  player.push('S2C_VIP_GET_GIFT_STATUS', giftsOf(player));
  raiseVip(player, { level });
}

export default feature({
  newState: () => ({ vip: { exp: 0, gifts: new Set() } }),
  commands: {
    vip: {
      help: 'vip N                raise all players to a VIP level',
      // Leaves the gifts on the way collectable, unlike `grantVipLevel`.
      run: (player, level) => raiseVip(player, { level }),
    },
  },
  handlers: {
    C2S_VIP_GET_GIFT_STATUS: giftsOf,
    C2S_VIP_COLLECT_GIFT(player, { gift_lev }) {
      const { person, state } = player;
      const info = vipLevels.get(gift_lev) ?? refuse(codes.wrongAmount);
      // A gift needs the VIP level and also a minimum level of the person.
      if (person.vip < gift_lev || person.lv < info.get_lv) refuse(notThereYet);
      if (state.vip.gifts.has(gift_lev)) refuse(collected);
      state.vip.gifts.add(gift_lev);
      handOver(player, info);
      return { gift_lev };
    },
  },
});
