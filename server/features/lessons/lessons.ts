import { feature } from '../../feature';
import { codes, refuse } from '../../refusal';

declare module '../../player' {
  interface PlayerState {
    /** How far the player has come in the lessons; only the client reads it. */
    lessons: string;
  }
}

const longest = 4096;

export default feature({
  fresh: () => ({ lessons: '' }),
  handlers: {
    C2S_GUIDE_REQ: ({ rid, state }) => ({ data: { rid, data: state.lessons } }),
    C2S_GUIDE_UPDATE({ state }, { data }) {
      if (data.length > longest) refuse(codes.wrongAmount);
      state.lessons = data;
      return undefined;
    },
  },
});
