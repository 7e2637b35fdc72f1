import { levels } from '../../../src/features/player/tables';
import { feature } from '../../feature';
import { codes, refuse } from '../../refusal';
import { grantBeauty } from '../beauties/beauties';
import { grantHero } from '../heroes/heroes';

declare module '../../world' {
  interface Deeds {
    rank: number;
  }
}

export default feature({
  handlers: {
    C2S_ROLE_LVUP_REQ(player) {
      const { person } = player;
      const next = levels.get(person.lv + 1);
      if (!next) refuse(codes.wrongAmount);
      player.pay({ id: 'exp', amount: levels.get(person.lv)?.exp ?? 0 });
      person.lv = next.lv;
      player.world.did(player, 'rank');
      for (const hero of next.hero_id) grantHero(player, hero);
      grantBeauty(player, next.beauty_id);
      return { lv: next.lv };
    },
  },
});
