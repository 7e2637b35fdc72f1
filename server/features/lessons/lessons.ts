import { sectionReward } from '../../../src/features/campaign/rules';
import { feature } from '../../feature';
import { codes, refuse } from '../../refusal';

declare module '../../player' {
  interface PlayerState {
    /** Progress in the lessons, as written by the client. */
    lessons: string;
    /** The reward of the lesson's battle has been given. */
    hasSpoils: boolean;
  }
}

const maxLength = 4096;
/** The lesson's battle is won after this many steps of this guide. */
const battle = { guide: 1002, steps: 8 };
const finished = 2;

/** The text comes from the client, so it may be invalid. */
function hasWonBattle(text: string): boolean {
  try {
    const states: unknown = JSON.parse(text);
    return (
      Array.isArray(states) &&
      states.some(
        (state) =>
          state?.guideID === battle.guide &&
          (state.status === finished || state.guideStepIndex >= battle.steps),
      )
    );
  } catch {
    return false;
  }
}

export default feature({
  newState: () => ({ lessons: '', hasSpoils: false }),
  handlers: {
    C2S_GUIDE_REQ: ({ rid, state }) => ({ data: { rid, data: state.lessons } }),
    C2S_GUIDE_UPDATE(player, { data }) {
      const { state, person, world } = player;
      if (data.length > maxLength) refuse(codes.wrongAmount);
      state.lessons = data;
      if (state.hasSpoils || !hasWonBattle(data)) return undefined;
      state.hasSpoils = true;
      player.give(...sectionReward(world.strengthOf(person).intelligence));
      return undefined;
    },
  },
});
