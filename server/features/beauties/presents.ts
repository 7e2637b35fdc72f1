/*
 * Turns presents into intimacy and charm for beauties. An item can be used on one beauty, used on
 * all of them at once, or given through the award request. The three ways differ in how they find
 * the amounts, and meet in applyPresent, which changes the beauty and records the charm as a deed.
 */
import { presents } from '../../../src/features/beauties/tables';
import { UseType } from '../../../src/features/player/rules';
import type { BeautyData } from '../../../src/net/protocol/messages';
import { feature } from '../../feature';
import type { Player } from '../../player';
import { codes, refuse, requireInt } from '../../refusal';
import { drawGain, uses } from '../player/items';
import { addIntimacy, beautyOf } from './beauties';

declare module '../../world' {
  interface Deeds {
    presents: number;
    charm: number;
  }
}

function applyPresent(player: Player, beauty: BeautyData, intimacy: number, charm: number): void {
  if (intimacy > 0) addIntimacy(player, beauty, intimacy);
  beauty.charm += charm;
  player.world.did(player, 'charm', charm);
}

uses[UseType.Beauty] = (player, { gains }, count, id) => {
  const beauty = beautyOf(player, id);
  // Adds up the gains of one kind for the whole count: with a count of 3, intimacy gains of 2 and
  // 5 make 21.
  const sum = (wanted: string) =>
    gains.reduce((all, { gain, amount }) => all + (gain === wanted ? amount * count : 0), 0);
  applyPresent(player, beauty, sum('intimacy'), sum('beautyCharm'));
  player.world.did(player, 'presents', count);
  return [id];
};

uses[UseType.AllBeauties] = (player, item, count) => {
  if (player.state.beauties.size === 0) refuse(codes.wrongAmount);
  return [...player.state.beauties.values()].flatMap((beauty) => {
    // Draws anew for each beauty, so one use can raise the intimacy of one and the charm of
    // another.
    const { kind, amount } = drawGain(item, count, player.world.random);
    applyPresent(player, beauty, kind === 1 ? amount : 0, kind === 2 ? amount : 0);
    return [beauty.id, kind, amount];
  });
};

export default feature({
  handlers: {
    C2S_BEAUTY_AWARD(player, { beauty_id, item_id, item_num }) {
      const beauty = beautyOf(player, beauty_id);
      const present = presents.get(item_id) ?? refuse(codes.wrongAmount);
      const count = requireInt(item_num, 1);
      // Paid after the lookups and the count check, so a refusal there costs no items.
      player.pay({ id: item_id, amount: count });
      applyPresent(player, beauty, present.beauty_intimacy * count, present.beauty_charm * count);
      player.world.did(player, 'presents', count);
      return {};
    },
  },
});
