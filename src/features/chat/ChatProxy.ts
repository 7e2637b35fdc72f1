import { ask, type Reply } from '../../core/ask';
import { clock } from '../../core/clock';
import { hub, on } from '../../core/hub';
import { phrase, type Text } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { sortBy } from '../../core/sort';
import type { Run } from '../../engine/text/markup';
import { time } from '../../engine/time';
import type { ChatContent, UserCahtSettings } from '../../net/protocol/messages';
import { type Content, readContent, runsOf } from './content';
import { ChatType, channelRules, ShareType } from './rules';

declare module '../../core/services' {
  interface Services {
    ChatProxy: ChatProxy;
  }
}

declare module '../../core/events' {
  interface AppEvents {
    /** Messages have arrived in a public channel, or a room has changed. */
    ChatChange: [];
    /** A channel was turned on or off. */
    ChatSwitched: [];
  }
}

/** A message in a public channel. */
export interface ChatInfo {
  readonly serverID: number;
  readonly id: number;
  readonly name: string;
  readonly content: Content;
  readonly time: number;
  readonly vip: number;
  readonly title: number;
  /** In the alliance's channel, the sender's rank. */
  readonly position: number | undefined;
  readonly lv: number;
  readonly member_id: number;
}

/** Sender id of announcements to an alliance. */
const announcer = -1;
const pageLength = 10;
const settingsDebounce = 0.5;
const configurable = [ChatType.Private, ChatType.Nomal, ChatType.World] as const;

const infoOf = (word: ChatContent): ChatInfo => ({
  serverID: word.server_id,
  id: word.role_id,
  name: word.name,
  content:
    word.role_id === announcer
      ? { type: ShareType.Common, text: word.content }
      : readContent(word.content, { rid: word.role_id, name: word.name }),
  time: word.time,
  vip: word.vip,
  title: word.title_id,
  position: word.extra[0],
  lv: word.lv,
  member_id: word.member_id,
});

/** The public channels: their rooms, messages and settings. */
export class ChatProxy extends Service {
  /** Room of each channel; 0 for none. */
  readonly roomDic = new Map<number, number>();
  isChatProhibit = false;
  /** -1 if permanent. */
  ChatProhibitOverTime = 0;
  /** The channel shown by the chat. Reset when the chat closes. */
  shown: ChatType = ChatType.Nomal;
  private words = new Map<string, readonly ChatInfo[]>();
  /** Pending pages. A second request would return the same messages again. */
  private readonly pendingPages = new Map<ChatType, Promise<Reply<'C2S_CHAT_CONTENT_REQ'> | undefined>>();
  private readonly switches = new Map<number, boolean>();
  private hasLoadedAlliance = false;
  private lastSendTime = 0;
  private cancelSending = () => {};

  override readonly initialRequests = {
    C2S_CHAT_CONTENT_REQ: () => ({ channel_id: 0, time: clock.now(), count: 10 }),
    C2S_GET_SETTINGS: {},
  };
  protected override on = on({
    EnterGameForHasRole: () => this.requestInfos(),
    S2C_SYNC_GLOBAL_CHAT_ROOM: ({ data }) => {
      for (const [channel, room] of Object.entries(data?.map_global_room_id ?? {})) {
        this.setRoom(Number(channel), room);
      }
    },
    S2C_GLOBAL_LEAGUE_RET: ({ data }) => this.setRoom(ChatType.Family, data?.chat_room_id ?? 0),
    S2C_LEAGUE_CREATE_RET: ({ data }) => data && this.setRoom(ChatType.Family, data.chat_room_id),
    ClanChange: () => {
      if (this.shown === ChatType.Family && GameData.ClanProxy.clanID === 0) this.show(ChatType.Nomal);
    },
    S2C_CHAT_CONTENT_RET: ({ code, channel_id, room_id, arr_content }) => {
      if (code !== 0) {
        if (channel_id === ChatType.Family) void GameData.ClanProxy.resync(true);
        return;
      }
      const key = `${channel_id}/${room_id}`;
      const all = [...(this.words.get(key) ?? []), ...arr_content.map(infoOf)];
      this.words.set(
        key,
        sortBy(all, (word) => word.time),
      );
      this.requestProposals(arr_content.length);
      hub.send('ChatChange');
    },
    S2C_GET_SETTINGS: ({ code, chat_settings }) => code === 0 && this.applySwitches(chat_settings),
    S2C_SET_SETTINGS: ({ code, chat_settings }) => code === 0 && this.applySwitches(chat_settings),
    S2C_FORBID_CHAT: ({ forbid, expire_time }) => {
      // The server repeats a ban after each reconnect.
      const isKnown = expire_time === this.ChatProhibitOverTime;
      this.isChatProhibit = forbid;
      this.ChatProhibitOverTime = expire_time;
      if (ports.isOpen('UI_MAINSCENE') && forbid && expire_time !== 0 && !isKnown) this.alertBan();
    },
    OnViewClosed: (id) => {
      if (id === 'UI_Chat') this.shown = ChatType.Nomal;
    },
  });

  override start(): void {
    GameData.MarriageProxy.share = (childId) => {
      const adult = GameData.MarriageProxy.getChildInfo(childId);
      const { level } = channelRules(ChatType.Nomal);
      const isHeard = GameData.UserProxy.userInfo.lv >= level && this.isOn(ChatType.Nomal);
      if (!adult || !isHeard || this.isChatProhibit) return;
      void this.talk(ChatType.Nomal, GameData.MarriageProxy.writeShare(adult));
    };
  }

  private setRoom(channel: number, room: number): void {
    if (this.roomDic.get(channel) === room) return;
    this.roomDic.set(channel, room);
    if (channel === ChatType.Family) this.hasLoadedAlliance = false;
    hub.send('ChatChange');
  }

  /** Switches the chat to another channel. */
  show(channel: ChatType): void {
    this.shown = channel;
    hub.send('ChatChange');
  }

  /** Returns the messages of a channel, the latest last, without those of blocked players. */
  getWords(channel: ChatType): readonly ChatInfo[] {
    const all = this.words.get(`${channel}/${this.roomDic.get(channel)}`) ?? [];
    return all.filter(({ id }) => id !== announcer && !GameData.BlackProxy.isBlocked(id));
  }

  /** Returns the latest message of a channel as a line of text. */
  getNewest(channel: ChatType): { name: string; runs: readonly Run[] } | undefined {
    const newest = this.getWords(channel).at(-1);
    return newest && { name: newest.name, runs: runsOf(newest.content) };
  }

  /**
   * Returns the latest announcement to the alliance. If it is too old for the chat, the alliance's record has
   * it.
   */
  getNotice(): string | undefined {
    const all = this.words.get(`${ChatType.Family}/${this.roomDic.get(ChatType.Family)}`) ?? [];
    const content = all.findLast(({ id }) => id === announcer)?.content;
    const notice = content?.type === ShareType.Common ? content.text : GameData.ClanProxy.getMyClan().notice;
    return notice || undefined;
  }

  private requestInfos(): void {
    this.words.clear();
    this.hasLoadedAlliance = false;
    void this.requestPage(ChatType.Nomal, clock.now());
    void ask('C2S_GET_SETTINGS', {}, { isQuiet: true });
  }

  /** Loads the first page of the alliance's channel when it is shown. */
  openAlliance(): void {
    if (this.hasLoadedAlliance || !this.roomDic.get(ChatType.Family)) return;
    this.hasLoadedAlliance = true;
    void this.requestHistory(ChatType.Family);
  }

  /** Loads messages from before the oldest known one. Returns whether there were any. */
  async requestHistory(channel: ChatType): Promise<boolean> {
    const [oldest] = this.words.get(`${channel}/${this.roomDic.get(channel)}`) ?? [];
    const reply = await this.requestPage(channel, oldest?.time ?? clock.now());
    return reply !== undefined && reply.arr_content.length > 0;
  }

  private requestPage(
    channel_id: ChatType,
    before: number,
  ): Promise<Reply<'C2S_CHAT_CONTENT_REQ'> | undefined> {
    const request = {
      channel_id,
      room_id: this.roomDic.get(channel_id) ?? 0,
      time: before,
      count: pageLength,
    };
    const page =
      this.pendingPages.get(channel_id) ??
      ask('C2S_CHAT_CONTENT_REQ', request, {
        isQuiet: true,
        // The server also pushes new messages under this name.
        matches: (reply) =>
          reply.channel_id === channel_id && reply.arr_content.every((word) => word.time < before),
      }).finally(() => this.pendingPages.delete(channel_id));
    this.pendingPages.set(channel_id, page);
    return page;
  }

  /** Refetches the state of children who were offered for marriage. */
  private requestProposals(newWords: number): void {
    const offered = this.getWords(ChatType.Nomal).flatMap(({ content }) =>
      content.type === ShareType.Marriage
        ? { rid: content.suitor.rid, child_id: content.suitor.child_id }
        : [],
    );
    if (newWords > 0) GameData.MarriageProxy.requestChildState(offered);
  }

  // Settings

  isOn(channel: ChatType): boolean {
    return this.switches.get(channel) ?? channel === ChatType.Family;
  }

  private applySwitches(settings: UserCahtSettings | null): void {
    this.switches.set(ChatType.Private, settings?.private_chat_switch === 1);
    this.switches.set(ChatType.Nomal, settings?.chat_switch === 1);
    this.switches.set(ChatType.World, settings?.global_chat_switch === 1);
    hub.send('ChatSwitched');
  }

  /** Turns a channel on or off. Changes that follow each other quickly are sent together. */
  setChatOpen(channel: (typeof configurable)[number], isOn: boolean): void {
    this.switches.set(channel, isOn);
    hub.send('ChatSwitched');
    this.cancelSending();
    this.cancelSending = time.after(settingsDebounce, () => this.sendSwitches(), this.scope);
  }

  private sendSwitches(): void {
    const [private_chat_switch, chat_switch, global_chat_switch] = configurable.map((each) =>
      Number(this.isOn(each)),
    );
    const chat_settings = { private_chat_switch, chat_switch, global_chat_switch } as UserCahtSettings;
    const reload = () => void ask('C2S_GET_SETTINGS', {}, { isQuiet: true });
    void ask('C2S_SET_SETTINGS', { chat_settings }, { isQuiet: true, reload });
  }

  // Sending

  /** Returns the text of the first requirement for this channel that the player doesn't meet. */
  unmetRequirement(channel: ChatType): Text | undefined {
    const { level, vip } = channelRules(channel);
    const { userInfo } = GameData.UserProxy;
    if (channel !== ChatType.World && !this.isOn(channel)) return ['setting_38'];
    if (userInfo.vipLevel < vip) return ['chat_25', [vip]];
    if (userInfo.lv < level) return ['chat_9', { name: GameData.LevelProxy.getLvConfig(level).name }];
    return undefined;
  }

  /** Whether the player may write in a channel. Shows the reason if not, unless `showsReason` is false. */
  canSpeak(channel: ChatType, showsReason = true): boolean {
    const reason = this.unmetRequirement(channel);
    if (reason && showsReason) ports.toast(...reason);
    if (reason) return false;
    if (this.isChatProhibit && showsReason) this.alertBan();
    return !this.isChatProhibit;
  }

  private alertBan(): void {
    const until = this.ChatProhibitOverTime;
    if (until === -1) void ports.alert('chat_24');
    else void ports.alert('chat_22', { values: [clock.formatDate(until, phrase('seal_2'))] });
  }

  /** Sends a message. Returns whether the server has accepted it. */
  async talk(channel: ChatType, content: string): Promise<boolean> {
    const { pause, price } = channelRules(channel);
    if (clock.now() < this.lastSendTime + pause) return false;
    if (price.id && !GameData.ItemProxy.hasEnoughItem(price.id, price.amount, true)) return false;
    this.lastSendTime = clock.now();
    const request = { channel_id: channel, room_id: this.roomDic.get(channel) ?? 0, content };
    // A refusal may mean that the player is no longer in the alliance.
    const options = channel === ChatType.Family ? { reload: GameData.ClanProxy.resync } : undefined;
    return (await ask('C2S_CHAT_TALK_REQ', request, options)) !== undefined;
  }

  /** Sends a message to the channel shown, or to the partner of the private chat. */
  deliver(content: string): Promise<boolean> {
    if (this.shown === ChatType.Private) return GameData.PrivateChatProxy.talk(content);
    return this.talk(this.shown, content);
  }
}
