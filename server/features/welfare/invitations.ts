/*
 * Binds players to the one who invited them, and rewards both sides. The bond is stored with the
 * guest's `Person`, while the counts of friends and points belong to the inviter's player state.
 * `accept` creates the bond, and later gains of power reach `updateInviter` through the
 * `powerGained` deed. Claims compare these counts with their goals and are remembered in `taken`
 * and `boxes`.
 */
import {
  boxItems,
  firstShareRewards,
  friendRewards,
  InviteRewardType,
  inviteGoals,
  pointBoxes,
  unknownCode,
  welcomeRewards,
} from '../../../src/features/welfare/tables';
import { itemInfo } from '../../../src/game/items';
import { feature } from '../../feature';
import type { Person } from '../../people';
import { codes, refuse } from '../../refusal';
import type { World } from '../../world';

declare module '../../people' {
  interface Person {
    /** The `rid` of the inviter; 0 means none. */
    invitedBy: number;
    /** Set when the player's strength has earned the inviter a point. */
    hasBroughtPoint: boolean;
  }
}

declare module '../../player' {
  interface PlayerState {
    invitations: {
      friends: number;
      /**
       * One for each friend who has reached the required power. Opening a box does not use points
       * up.
       */
      points: number;
      shares: number;
      /** Claimed rewards by type. */
      taken: Set<number>;
      /**
       * Boxes already opened, by the points they require.
       */
      boxes: Set<number>;
    };
  }
}

const alreadyBound = 4231;
const notEarned = 4232;
const taken = 4233;

/** Bot visits per new friend of a player: about one friend a day. */
const visitsPerFriend = 200;

/**
 * Worked out from the `rid` instead of being stored: 46 is 1A in base 36 and gives JC001A.
 */
export const codeOf = ({ rid }: Person): string => `JC${rid.toString(36).toUpperCase().padStart(4, '0')}`;

/**
 * Forgives blanks at the ends and lower case. A player's own code and codes from another server
 * are refused just like unknown ones.
 */
function inviterWith(code: string, guest: Person, world: World): Person {
  const wanted = code.trim().toUpperCase();
  const inviter = world.people.get(Number.parseInt(wanted.slice(2), 36));
  // `parseInt` ignores what follows the last valid digit, and the first two characters are not
  // read at all. Comparing with the full code rules out such variants: JC1A leads to 46 as well,
  // but is not JC001A.
  const isRight =
    inviter && codeOf(inviter) === wanted && inviter !== guest && inviter.serverId === guest.serverId;
  return isRight ? inviter : refuse(unknownCode);
}

/** Updates the inviter's counts when a friend joins or becomes strong enough. */
function updateInviter(guest: Person, world: World, isNew = false): void {
  // The flag makes sure that a guest brings one point at most, however often the power rises or
  // falls.
  const isStrong = !guest.hasBroughtPoint && world.powerOf(guest) >= inviteGoals().power;
  if (!isNew && !isStrong) return;
  // Set whether or not the inviter is among the players.
  if (isStrong) guest.hasBroughtPoint = true;
  const inviter = world.players.get(guest.invitedBy);
  if (!inviter) return;
  const { invitations } = inviter.state;
  // A guest who is already strong when joining adds a friend and a point in the same notice.
  invitations.friends += Number(isNew);
  invitations.points += Number(isStrong);
  inviter.push('S2C_INVITE_DATA_CHANGE_NOTIFY', {
    invite_num: invitations.friends,
    invite_point: invitations.points,
  });
}

function accept(guest: Person, inviter: Person, world: World): void {
  // Must come first, because `updateInviter` finds the inviter through this field.
  guest.invitedBy = inviter.rid;
  updateInviter(guest, world, true);
}

export default feature({
  person: () => ({ invitedBy: 0, hasBroughtPoint: false }),
  newState: () => ({
    invitations: { friends: 0, points: 0, shares: 0, taken: new Set(), boxes: new Set() },
  }),
  onDeeds: {
    powerGained: (who, _, world) => {
      if (who.invitedBy) updateInviter(who, world);
    },
  },
  playBot(person, world, random) {
    // Goes on in about one of 200 calls, given random numbers between 0 and 1. A bot that has an
    // inviter keeps it.
    if (person.invitedBy || random.next() * visitsPerFriend > 1) return;
    // Hosts must be players of the bot's own server, with a `memberId` other than 0.
    const hosts = [...world.players.values()].filter(
      ({ person: host }) => host.memberId !== 0 && host.serverId === person.serverId,
    );
    if (hosts.length > 0) accept(person, random.pick(hosts).person, world);
  },
  handlers: {
    C2S_INVITE_GET_DATA({ person, state: { invitations }, world }) {
      const inviter = world.people.get(person.invitedBy);
      return {
        invite_code: codeOf(person),
        be_invited_code: inviter ? codeOf(inviter) : '',
        be_invited_reward: Number(invitations.taken.has(InviteRewardType.acceptance)),
        invite_num: invitations.friends,
        invite_point: invitations.points,
        share_reward: Number(invitations.taken.has(InviteRewardType.firstShare)),
        invite_reward: Number(invitations.taken.has(InviteRewardType.friends)),
        point_reward: [...invitations.boxes],
        share_times: invitations.shares,
      };
    },

    C2S_INVITE_BE_INVITE({ person, world }, { invite_code }) {
      // A bond is final: no later code can replace it.
      if (person.invitedBy) refuse(alreadyBound);
      const inviter = inviterWith(invite_code, person, world);
      accept(person, inviter, world);
      return { invite_code: codeOf(inviter) };
    },

    C2S_INVITE_GET_REWARD(player, { reward_type }) {
      const { invitations } = player.state;
      // `reward_type` is the position in this list, so the order must match `InviteRewardType`:
      // first share, friends, welcome. Other values find no entry and are refused.
      const [isEarned, rewards] =
        [
          [invitations.shares > 0, firstShareRewards] as const,
          [invitations.friends >= inviteGoals().friends, friendRewards] as const,
          [player.person.invitedBy !== 0, welcomeRewards] as const,
        ][reward_type] ?? refuse(codes.wrongAmount);
      if (!isEarned) refuse(notEarned);
      if (invitations.taken.has(reward_type)) refuse(taken);
      invitations.taken.add(reward_type);
      player.give(...rewards());
      return { reward_type };
    },

    C2S_INVITE_GET_POINT_REWARD(player, { point }) {
      const { invitations } = player.state;
      const box = pointBoxes.get(point) ?? refuse(codes.wrongAmount);
      if (invitations.points < point) refuse(notEarned);
      if (invitations.boxes.has(point)) refuse(taken);
      // The draw reads `weight`, so the table's `percent` is copied to that name.
      const held = boxItems.with('reward_id', box.reward_id).map((row) => ({ ...row, weight: row.percent }));
      const { item_id, num } = player.world.random.weighted(held) ?? refuse(codes.wrongAmount);
      // Marked after the draw, so that a box without a possible item is refused and stays
      // unopened.
      invitations.boxes.add(point);
      player.give(itemInfo(item_id, num));
      return { point, item_id, item_num: num };
    },

    C2S_SNS_SHARE({ state }) {
      // Every share is counted, but one is enough for the reward.
      state.invitations.shares++;
      return {};
    },
  },
});
