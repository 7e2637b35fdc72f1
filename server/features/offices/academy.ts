import { miracles } from '../../../src/features/court/tables';
import { seatCosts, studySettings } from '../../../src/features/offices/academy/tables';
import { MiracleType } from '../../../src/game/miracleTypes';
import { feature } from '../../feature';
import type { Player } from '../../player';
import { codes, refuse } from '../../refusal';
import { countMiracles } from '../court/miracles';
import { heroOf } from '../heroes/heroes';

declare module '../../player' {
  interface PlayerState {
    /** Seats of the academy. Hero 0 means free; `until` is the end of the study, in ms. */
    study: { hero: number; until: number }[];
  }
}
declare module '../../world' {
  interface Deeds {
    studies: number;
    studiesDone: number;
  }
}

const toMessage = ({ rid, state }: Player) => ({
  data: {
    rid,
    map_seat: Object.fromEntries(
      state.study.map(({ hero, until }, at) => [at + 1, { hero_id: hero, finish_time: until }]),
    ),
  },
});

export default feature({
  newState: () => ({ study: [{ hero: 0, until: 0 }] }),
  handlers: {
    C2S_ACADEMY_REQ: toMessage,

    C2S_ACADEMY_OPENSEAT_REQ(player) {
      const { study } = player.state;
      const { emoney } = seatCosts.get(study.length + 1) ?? refuse(codes.wrongAmount);
      player.pay({ id: 'emoney', amount: emoney });
      study.push({ hero: 0, until: 0 });
      return toMessage(player);
    },

    C2S_ACADEMY_STUDY_REQ(player, { map_seat_hero }) {
      const { state, world } = player;
      const sent = Object.entries(map_seat_hero).map(([id, hero]) => ({
        seat: state.study[Number(id) - 1] ?? refuse(codes.wrongAmount),
        hero: heroOf(player, hero).hero_id,
      }));
      const students = new Set(sent.map(({ hero }) => hero));
      const areFree =
        sent.every(({ seat }) => seat.hero === 0) && state.study.every(({ hero }) => !students.has(hero));
      if (!areFree || students.size < sent.length) refuse(codes.wrongAmount);
      const until = world.now + studySettings().duration;
      for (const { seat, hero } of sent) Object.assign(seat, { hero, until });
      world.did(player, 'studies', sent.length);
      return { map_seat_hero, finish_time: until };
    },

    C2S_ACADEMY_FINISH_REQ(player, { seat_id, miracle }) {
      const { state, world } = player;
      const seat = state.study[seat_id - 1];
      if (!seat?.hero || seat.until > world.now) refuse(codes.wrongAmount);
      countMiracles(player, MiracleType.Study, miracle ? 1 : 0);
      const times = miracle ? miracles.get(MiracleType.Study)!.data : 1;
      const { bookExp, skillExp } = studySettings();
      const hero = heroOf(player, seat.hero);
      hero.book_exp += times * bookExp;
      hero.skill_exp += times * skillExp;
      Object.assign(seat, { hero: 0, until: 0 });
      world.did(player, 'studiesDone');
      return { seat_id };
    },
  },
});
