/*
 * Holds the client's copy of the invitation data and claims its rewards. Only the server's
 * messages change the fields, and their handlers then send InviteChange, on which the reminder is
 * counted again and screens refresh. The request methods first check the copy, so that a hopeless
 * claim ends in a toast or false without reaching the server.
 */
import { ask } from '../../core/ask';
import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { type ItemInfo, itemInfo } from '../../game/items';
import { sceneQueue } from '../../ui/sceneQueue';
import {
  boxItems,
  firstShareRewards,
  friendRewards,
  InviteRewardType,
  inviteGoals,
  pointBoxes,
  unknownCode,
  welcomeRewards,
} from './tables';

declare module '../../core/services' {
  interface Services {
    InviteProxy: InviteProxy;
  }
}

declare module '../../core/events' {
  interface AppEvents {
    InviteChange: [];
  }
}

export const InviteRewardState = { inProcess: 0, canGet: 1, got: 2 } as const;
export type InviteRewardState = (typeof InviteRewardState)[keyof typeof InviteRewardState];

/** Friends whom the player has invited, and the friend who has invited the player. */
export class InviteProxy extends Service {
  myCode = '';
  /** The code that the player has entered. */
  bindCode = '';
  shareTimes = 0;
  inviteNumber = 0;
  point = 0;
  gotFristReward = false;
  gotInviteReward = false;
  /**
   * Marks of the opened boxes, that is their points and not their positions.
   */
  private readonly opened = new Set<number>();

  override readonly initialRequests = { C2S_INVITE_GET_DATA: {} };
  protected override on = on({
    S2C_INVITE_GET_DATA: (data) => {
      // A failed reply keeps the data from before.
      if (data.code !== 0) return;
      this.myCode = data.invite_code;
      this.bindCode = data.be_invited_code;
      this.shareTimes = data.share_times;
      this.inviteNumber = data.invite_num;
      this.point = data.invite_point;
      this.gotFristReward = data.share_reward !== 0;
      this.gotInviteReward = data.invite_reward !== 0;
      // The reply lists all opened boxes, so the old marks go first. Otherwise a mark that the
      // server no longer lists would stay.
      this.opened.clear();
      for (const mark of data.point_reward) this.opened.add(mark);
      hub.send('InviteChange');
      // Claims a reward that was missed when the connection was lost.
      if (this.bindCode && data.be_invited_reward === 0) void this.claimMissed();
    },
    S2C_INVITE_BE_INVITE: ({ code, invite_code }) => {
      if (code === 0) this.bindCode = invite_code;
      hub.send('InviteChange');
    },
    S2C_INVITE_GET_REWARD: ({ code, reward_type }) => {
      if (code !== 0) return;
      // The reward for accepting an invitation sets no field here; bindCode alone tells that a
      // code was entered.
      if (reward_type === InviteRewardType.firstShare) this.gotFristReward = true;
      if (reward_type === InviteRewardType.friends) this.gotInviteReward = true;
      hub.send('InviteChange');
    },
    S2C_INVITE_GET_POINT_REWARD: ({ code, point }) => {
      if (code === 0) this.opened.add(point);
      hub.send('InviteChange');
    },
    S2C_INVITE_DATA_CHANGE_NOTIFY: ({ invite_num, invite_point }) => {
      // Both are new totals, not increments.
      this.inviteNumber = invite_num;
      this.point = invite_point;
      hub.send('InviteChange');
    },
    S2C_SNS_SHARE: ({ code }) => {
      // Counted here by one, until the next S2C_INVITE_GET_DATA brings the server's number.
      if (code === 0) this.shareTimes++;
      hub.send('InviteChange');
    },
  });

  override start(): void {
    // Number of rewards that can be claimed now: with the sharing reward and two boxes ready it is
    // 3. The checks run without toasts, since this count is taken in the background.
    const count = () =>
      Number(this.canGetFristReward()) +
      Number(this.canGetInviteReward()) +
      this.marks.filter((mark) => this.canGetPointReward(mark)).length;
    GameData.ReminderProxy.registerCommand('Invite', count, ['InviteChange']);
  }

  get bindReward(): ItemInfo[] {
    return welcomeRewards();
  }
  get fristReward(): ItemInfo[] {
    return firstShareRewards();
  }
  get inviteReward(): ItemInfo[] {
    return friendRewards();
  }
  /** Number of friends for the reward. */
  get inviteTimes(): number {
    return inviteGoals().friends;
  }
  /** Strength with which a friend earns a point. */
  get friendPower(): number {
    return inviteGoals().power;
  }

  /** Points at which boxes open. */
  get marks(): number[] {
    return pointBoxes.all.map(({ point }) => point);
  }

  /** Possible contents of a box, each item with its maximum amount. */
  itemsIn(mark: number): ItemInfo[] {
    // An item may occur in several rows of a box. With amounts of 5 and 20 it is listed once, with
    // 20.
    const most = new Map<number, number>();
    for (const { item_id, num } of boxItems.with('reward_id', pointBoxes.get(mark)?.reward_id ?? 0)) {
      most.set(item_id, Math.max(num, most.get(item_id) ?? 0));
    }
    return [...most].map(([id, num]) => itemInfo(id, num));
  }

  pointState(mark: number): InviteRewardState {
    // Must come first: opening a box leaves `point` unchanged here, so the comparison below would
    // still call it ready.
    if (this.opened.has(mark)) return InviteRewardState.got;
    return this.point >= mark ? InviteRewardState.canGet : InviteRewardState.inProcess;
  }

  canGetFristReward(toast = false): boolean {
    // Each condition becomes true or the phrase that explains its failure, as `check` expects.
    // Without any share this passes 'invite_2'.
    return this.check(this.shareTimes > 0 || 'invite_2', !this.gotFristReward || 'invite_3', toast);
  }
  canGetInviteReward(toast = false): boolean {
    const isEnough = this.inviteNumber >= this.inviteTimes;
    return this.check(isEnough || 'invite_4', !this.gotInviteReward || 'invite_3', toast);
  }
  canGetPointReward(mark: number, toast = false): boolean {
    return this.check(this.point >= mark || 'invite_5', !this.opened.has(mark) || 'invite_3', toast);
  }

  /** Enters a friend's code and claims the reward. */
  async requestBind(code: string): Promise<void> {
    // A player can enter one code, and not their own. That comparison ignores case and outer
    // spaces by turning the input into upper case, while the request carries the code as typed,
    // only trimmed.
    if (this.bindCode) ports.toast('invite_1');
    else if (code.trim().toUpperCase() === this.myCode) ports.toast('invite_23');
    else {
      const options = { reload: () => this.requestData(), refusalPhrases: { [unknownCode]: 'invite_14' } };
      const isBound = await ask('C2S_INVITE_BE_INVITE', { invite_code: code.trim() }, options);
      // The reward takes a second request. If that one fails, the code stays bound, and the next
      // S2C_INVITE_GET_DATA with be_invited_reward 0 leads to claimMissed.
      if (isBound && (await this.claim(InviteRewardType.acceptance))) this.show(this.bindReward);
    }
  }

  async requestFristReward(): Promise<boolean> {
    // Shows nothing on success and leaves that to the caller, unlike requestInviteReward, which
    // opens the reward dialog itself.
    return this.canGetFristReward(true) && this.claim(InviteRewardType.firstShare);
  }

  async requestInviteReward(): Promise<boolean> {
    if (!this.canGetInviteReward(true) || !(await this.claim(InviteRewardType.friends))) return false;
    this.show(this.inviteReward);
    return true;
  }

  /** Opens a box and returns its content. */
  async requestPointReward(point: number): Promise<ItemInfo | undefined> {
    // Undefined stands for both a box that cannot be opened and a failed request. The box is
    // marked as opened by the message handler, not here.
    if (!this.canGetPointReward(point, true)) return undefined;
    const reload = () => this.requestData();
    const reply = await ask('C2S_INVITE_GET_POINT_REWARD', { point }, { reload });
    return reply && itemInfo(reply.item_id, reply.item_num);
  }

  private requestData(): void {
    this.refetch();
  }

  private check(isEarned: true | string, isLeft: true | string, toast: boolean): boolean {
    // The first obstacle wins, so a reward not yet earned is reported before one already taken.
    // With neither, `find` returns undefined and the claim may go ahead.
    const obstacle = [isEarned, isLeft].find((each) => each !== true);
    if (toast && typeof obstacle === 'string') ports.toast(obstacle);
    return obstacle === undefined;
  }

  private async claim(reward_type: number): Promise<boolean> {
    // An undefined result of `ask` counts as failure. The flags are set by the
    // S2C_INVITE_GET_REWARD handler.
    return (await ask('C2S_INVITE_GET_REWARD', { reward_type })) !== undefined;
  }

  /** Queues the dialog, since the game may still be loading. */
  private async claimMissed(): Promise<void> {
    if (await this.claim(InviteRewardType.acceptance))
      sceneQueue.add('card', () => this.show(this.bindReward), this.scope);
  }

  private show(rewards: ItemInfo[]): void {
    ports.open('UI_ActivityGetReward', { rewards });
  }
}
