import { titles } from '../../../src/features/player/tables';
import { feature } from '../../feature';
import type { Player } from '../../player';
import { codes, refuse } from '../../refusal';

declare module '../../player' {
  interface PlayerState {
    /** When each title ends; 0 for never. */
    titles: Map<number, number>;
  }
}

const day = 86_400_000;

/** Gives a title, or lengthens the time of one that is held. */
export function grantTitle({ state, world }: Player, id: number): void {
  const days = titles.get(id)?.limit_day ?? 0;
  const from = Math.max(world.now, state.titles.get(id) ?? 0);
  state.titles.set(id, days === 0 ? 0 : from + days * day);
}

export default feature({
  fresh: () => ({ titles: new Map() }),
  handlers: {
    C2S_TITLE_INFO: ({ state }) => ({
      titles: [...state.titles].map(([title_id, expire_time]) => ({ title_id, expire_time })),
    }),

    C2S_WEAR_TITLE({ state, person, world }, { title_id }) {
      const end = state.titles.get(title_id);
      const isHeld = end === 0 || (end !== undefined && end > world.now);
      if (title_id !== 0 && !isHeld) refuse(codes.wrongAmount);
      person.titleId = title_id;
      return { title_id };
    },
  },
});
