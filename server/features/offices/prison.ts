import { positionAt } from '../../../src/features/campaign/rules';
import { chapters } from '../../../src/features/campaign/tables';
import { lessonRewards, type Prisoner, prisoners } from '../../../src/features/offices/prison/tables';
import { type ItemInfo, itemInfo, itemNumber, mergeItemInfos } from '../../../src/game/items';
import { feature } from '../../feature';
import type { Person } from '../../people';
import type { Player } from '../../player';
import { codes, refuse, requireInt } from '../../refusal';

declare module '../../player' {
  interface PlayerState {
    prison: {
      /** In order of capture. */
      prisoners: number[];
      /** Number of prisoners finished today, and of lessons for the current one. */
      taught: number;
      lessons: number;
    };
  }
}
declare module '../../world' {
  interface Deeds {
    prisonPlays: number;
  }
}

/** Prisoners of the chapters that a player has completed. */
const takenBy = ({ fightsWon }: Person): number[] =>
  chapters.all
    .filter(({ id, prisoner_id }) => id < positionAt(fightsWon).chapterId && prisoner_id > 0)
    .map(({ prisoner_id }) => prisoner_id);

function imprison({ state: { prison } }: Player, id: number): void {
  if (!prison.prisoners.includes(id)) prison.prisoners.push(id);
}

const toMessage = ({ rid, state: { prison } }: Player) => ({
  prison: {
    rid,
    curPrisonerIdx: prison.taught,
    play_count: prison.lessons,
    prisoner: prison.prisoners,
    dead: prison.prisoners.slice(0, prison.taught),
  },
});

/** Draws the rewards of several lessons. */
function teach({ world, person }: Player, prisoner: Prisoner, lessons: number): ItemInfo[] {
  const { intelligence, politics, charm } = world.strengthOf(person);
  const rewards = lessonRewards.with('reward_id', prisoner.reward_id);
  const gains = Array.from({ length: lessons }, () => {
    const { item_id, num } = world.random.weighted(rewards)!;
    const amount = num === -1 ? [intelligence, politics, charm][item_id - 1]! : num;
    const isDouble = world.random.next() * 10_000 < prisoner.crits_probability;
    return itemInfo(item_id, isDouble ? 2 * amount : amount);
  });
  return mergeItemInfos(gains);
}

export default feature({
  newState: ({ person }) => ({ prison: { prisoners: takenBy(person), taught: 0, lessons: 0 } }),
  newDay({ state }) {
    Object.assign(state.prison, { taught: 0, lessons: 0 });
  },
  onDeeds: {
    chapters(who, _, world) {
      const player = world.players.get(who.rid);
      if (player) for (const id of takenBy(who)) imprison(player, id);
    },
  },
  commands: {
    prisoner: {
      help: 'prisoner ID          add a prisoner for all players',
      run(player, id) {
        if (!prisoners.get(id)) throw new Error(`Unknown prisoner ${id}`);
        imprison(player, id);
        player.push('S2C_PRISON_RET', toMessage(player));
      },
    },
  },
  handlers: {
    C2S_PRISON_REQ: toMessage,

    C2S_PRISON_PLAY_REQ(player, { count }) {
      const { prison } = player.state;
      const prisoner = prisoners.get(prison.prisoners[prison.taught] ?? 0) ?? refuse(codes.wrongAmount);
      const lessons = requireInt(count, 1, prisoner.toplimit - prison.lessons);
      player.pay({ id: 'fame', amount: prisoner.cost * lessons });
      const rewards = teach(player, prisoner, lessons);
      player.give(...rewards);
      prison.lessons += lessons;
      if (prison.lessons === prisoner.toplimit)
        Object.assign(prison, { taught: prison.taught + 1, lessons: 0 });
      player.world.did(player, 'prisonPlays', lessons);
      return { reward: rewards.map(({ id, amount }) => ({ item_id: itemNumber(id), item_num: amount })) };
    },
  },
});
