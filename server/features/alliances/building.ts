/*
 * Lets alliance members add wealth to their alliance, either by using an item or by paying for one
 * construction a day. The build handler checks `canBuild`, takes the cost and calls `build`, which
 * updates the person and the alliance together. Bots go through the same two functions, so `build`
 * neither checks nor charges anything itself. Pushing the changed record is also left to the
 * caller.
 */
import { int, raw, table } from '../../../src/core/table';
import { goodsFor, memberLimit, NewsType } from '../../../src/features/alliances/rules';
import { type Construction, constructions } from '../../../src/features/alliances/tables';
import { UseType } from '../../../src/features/player/rules';
import { ShopType } from '../../../src/game/shop';
import { feature } from '../../feature';
import type { Person } from '../../people';
import { refuse } from '../../refusal';
import type { World } from '../../world';
import { uses } from '../player/items';
import { type Alliance, allianceOf } from './alliance';
import { addContribution, allianceFor, codes, gainExp, pushRecord, report } from './membership';

declare module '../../world' {
  interface Deeds {
    /** Constructions for the alliance. */
    donations: number;
  }
}

/** `explain` holds the wealth that an item adds, after a `#`. */
const explanations = table('cfg_item', { item_id: int, explain: raw });

uses[UseType.Alliance] = (player, { item_id }, count) => {
  const alliance = allianceFor(player);
  // An explanation ending in `#50` used three times adds 50 * 3 = 150.
  const wealth = Number(explanations.get(item_id)?.explain.split('#')[1]) * count;
  alliance.wealth += wealth;
  pushRecord(alliance, player.world, player.rid);
  return [wealth];
};

/**
 * Two limits apply: one construction per person and day, and no more per alliance and day than its
 * level allows members. `built` starts again at 0 with the daily reset.
 */
export const canBuild = ({ membership }: Person, { built, lv }: Alliance, world: World): boolean =>
  world.dayOf(membership.builtAt) !== world.day && built < memberLimit(lv);

export function build(who: Person, alliance: Alliance, row: Construction, world: World): void {
  who.membership.building = row.type;
  who.membership.builtAt = world.now;
  alliance.built++;
  alliance.wealth += row.clan_money;
  report(alliance, NewsType.Built, who, world, row.type);
  gainExp(alliance, row.clan_exp, who, world);
  addContribution(who, row.personal_contribution, world);
  world.did(who, 'donations');
}

export default feature({
  shops: {
    [ShopType.Clan]: ({ person, world }) => goodsFor(allianceOf(person, world)?.lv ?? 0),
  },
  handlers: {
    C2S_LEAGUE_BUILD_REQ(player, { build_type }) {
      const { person, world, rid } = player;
      const alliance = allianceFor(player);
      const row = constructions.get(build_type);
      if (!row || !canBuild(person, alliance, world)) return refuse(codes.isDone);
      // The cost is taken only after the row and both limits have been checked, so a refused
      // request costs nothing.
      player.pay(row.cost);
      build(person, alliance, row, world);
      pushRecord(alliance, world, rid);
      return { build_type };
    },
  },
});
