import { flag, int, table, text } from '../../core/table';
import { itemInfo, itemInfos } from '../../game/items';
import { ModuleID, moduleSettings } from '../../game/modules';

/** Gifts by day of the sign-in book. It starts over after the last row. */
export const signs = table('cfg_everyday_sign', { day: int, gift: itemInfos('id', 'number') });
export const signOf = (entry: number) => signs.all[(entry - 1) % signs.all.length];

/** Gifts of the first seven login days. */
export const sevenDays = table('cfg_seven_days_reward', {
  id: int,
  day: int,
  item: int,
  is_hero: flag,
  is_beauty: flag,
  num: int,
});
export const lastDay = 7;

const rewards = (name: string) => {
  const rows = table(name, { item: int, num: int });
  return () => rows.all.map(({ item, num }) => itemInfo(item, num));
};
export const bindingRewards = rewards('cfg_binding_reward');
/** For entering a friend's code. */
export const welcomeRewards = rewards('cfg_invite_reward');
export const firstShareRewards = rewards('cfg_first_show_reward');
export const friendRewards = rewards('cfg_invite_friend_reward');

/** Values of `reward_type`. */
export const InviteRewardType = { firstShare: 0, friends: 1, acceptance: 2 } as const;
/** Error code for an invalid invitation code. */
export const unknownCode = 4230;

/** By the points that they require. */
export const pointBoxes = table('cfg_invite_point', { point: int, reward_id: int });
export const boxItems = table('cfg_invite_point_reward', {
  reward_id: int,
  item_id: int,
  num: int,
  percent: int,
});

/** Number of friends for the reward, and the strength with which a friend earns a point. */
export const inviteGoals = () => {
  const { data1, data3 } = moduleSettings(ModuleID.Invite);
  return { friends: data1, power: data3 };
};

export const shareTexts = table('cfg_share_description', {
  id: int,
  type: int,
  title: text,
  description: text,
});
