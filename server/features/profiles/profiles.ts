import { levels } from '../../../src/features/player/tables';
import type { Sendable } from '../../../src/net/protocol/messages';
import { feature } from '../../feature';
import { features } from '../../features';
import type { Person } from '../../people';
import { Random, seedOf } from '../../random';
import { codes, refuse } from '../../refusal';
import type { World } from '../../world';

declare module '../../feature' {
  interface Feature {
    /** Fields that this feature adds to the profile of a player or bot. */
    profile?: (who: Person, world: World) => Partial<Sendable<'S2C_MESSAGE_ROLE_RET'>>;
  }
}

/** The merit of a player. Bots get a random amount below the next rank. */
export function meritOf({ rid, lv }: Person, { players }: World): number {
  const next = levels.get(lv)?.exp ?? 0;
  return players.get(rid)?.count('exp') ?? new Random(seedOf('merit', rid, lv)).int(0, next);
}

export default feature({
  handlers: {
    C2S_MESSAGE_ROLE_REQ: ({ world }, { role_id }) => {
      const who = world.personOf(role_id) ?? refuse(codes.wrongAmount);
      return {
        role_id,
        server_id: who.serverId,
        member_id: who.memberId,
        name: who.name,
        lv: who.lv,
        vip: who.vip,
        attr: world.strengthOf(who),
        exp: meritOf(who, world),
        cur_title: who.titleId,
        ...Object.assign({}, ...features.map(({ profile }) => profile?.(who, world))),
      };
    },
  },
});
