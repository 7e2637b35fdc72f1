import { type Refill, type RefillRule, refill, spend } from '../../../src/core/refill';
import { affairOrder, petitionReward, petitionWeight } from '../../../src/features/offices/affairs/rules';
import { affairRewards, petitions } from '../../../src/features/offices/affairs/tables';
import { ModuleID, moduleSettings } from '../../../src/game/modules';
import { feature } from '../../feature';
import type { Player } from '../../player';
import { codes, refuse, requireInt } from '../../refusal';

declare module '../../player' {
  interface PlayerState {
    affairs: {
      petition: number;
      waiting: Refill;
      /** Recent petitions, which aren't drawn again. */
      heard?: number[];
    };
  }
}
declare module '../../world' {
  interface Deeds {
    answers: number;
  }
}

const rewardsOf = ({ person }: Player) => affairRewards.get(person.lv)!;

const ruleOf = (player: Player): RefillRule => ({
  cap: rewardsOf(player).government_num,
  period: moduleSettings(ModuleID.Affair).data1,
});

const waiting = (player: Player): Refill =>
  refill(player.state.affairs.waiting, ruleOf(player), player.world.now);

/** The first petition is about a goose, and its appeal comes fifth: the main quests refer to both. */
const gooseCase = 9;
const gooseAppeal = 121;
const petitionsBeforeAppeal = 4;

/** Number of recent petitions to exclude. Each kind of reward has more of them, so a draw always succeeds. */
const maxRecent = 9;

/** Draws the next petition, with the weights of the player's rank. */
function draw(player: Player): number {
  const { affairs } = player.state;
  const recent = [...(affairs.heard ?? []), affairs.petition].slice(-maxRecent);
  affairs.heard = recent;
  if (recent.length === petitionsBeforeAppeal && recent[0] === gooseCase) return gooseAppeal;
  const rewards = rewardsOf(player);
  const others = petitions.all.filter(({ dialogue_id: id }) => id !== gooseAppeal && !recent.includes(id));
  const weighed = others.map(({ dialogue_id: id }) => ({ id, weight: petitionWeight(id, rewards) }));
  return player.world.random.weighted(weighed)?.id ?? 1;
}

export default feature({
  newState: (player) => ({
    affairs: { petition: gooseCase, waiting: { value: rewardsOf(player).government_num, since: 0 } },
  }),
  onDeeds: {
    rank({ rid }, _ranks, world) {
      const player = world.players.get(rid);
      if (!player) return;
      const { value, since } = waiting(player);
      player.state.affairs.waiting = { value: Math.min(value + 1, ruleOf(player).cap), since };
    },
  },
  handlers: {
    C2S_AFFAIRS_GET_DATA(player) {
      const { value, since } = waiting(player);
      return { cur_affair: player.state.affairs.petition, remain_times: value, last_calc_time: since };
    },

    C2S_AFFAIRS_COLLECT(player, { type }) {
      const { state, world, person } = player;
      if (waiting(player).value === 0) refuse(codes.notEnough);
      const rewards = rewardsOf(player);
      if (requireInt(type, 0, 1) === 1) {
        const { intelligence: brains, politics, charm } = world.strengthOf(person);
        player.give(petitionReward(state.affairs.petition, rewards, { brains, politics, charm }));
      } else player.give({ id: 'exp', amount: rewards.exp });
      state.affairs.waiting = spend(state.affairs.waiting, ruleOf(player), 1, world.now);
      state.affairs.petition = draw(player);
      world.did(player, 'answers');
      return {};
    },

    C2S_AFFAIRS_ADD_TIMES(player, { times }) {
      const added = requireInt(times, 1, rewardsOf(player).government_num);
      player.pay({ id: affairOrder, amount: added });
      const { value, since } = waiting(player);
      player.state.affairs.waiting = { value: value + added, since };
      return {};
    },
  },
});
