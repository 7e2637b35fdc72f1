import { type ItemInfo, itemInfo, itemNumber } from '../../../src/game/items';
import { feature } from '../../feature';
import { refuse } from '../../refusal';
import { grantVipLevel } from '../vip/vip';

declare module '../../player' {
  interface PlayerState {
    /** Used gift codes. */
    gifts: Set<string>;
  }
}

const giftTaken = 2109;
const giftUnknown = 2110;

/** Codes that raise the VIP level directly, since the gems that it costs would ruin the first hour of play. */
const vipGifts = new Map([['TEA10', 10]]);

const gifts = new Map<string, readonly ItemInfo[]>([
  ['WELCOME', [itemInfo('emoney', 500), itemInfo(101001, 10)]],
  ['TEA10', [itemInfo('emoney', 10)]],
]);

export default feature({
  newState: () => ({ gifts: new Set() }),
  handlers: {
    C2S_USE_CGP(player, { cgp }) {
      const code = cgp.trim().toUpperCase();
      const items = gifts.get(code) ?? refuse(giftUnknown);
      if (player.state.gifts.has(code)) refuse(giftTaken);
      player.state.gifts.add(code);
      player.give(...items);
      const level = vipGifts.get(code);
      if (level) grantVipLevel(player, level);
      return { items: items.map(({ id, amount }) => ({ id: itemNumber(id), num: amount })) };
    },
  },
});
