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
    /** Words have come in a public channel, or a room has changed. */
    ChatChange: [];
    /** A channel was turned on or off. */
    ChatSwitched: [];
  }
}

/** A word in a public channel. */
export interface ChatInfo {
  readonly serverID: number;
  readonly id: number;
  readonly name: string;
  readonly content: Content;
  readonly time: number;
  readonly vip: number;
  readonly title: number;
  /** In the alliance channel, the rank of the speaker. */
  readonly position: number | undefined;
  readonly lv: number;
  readonly member_id: number;
}

/** Who speaks for an alliance, and is nobody. */
const herald = -1;
const pageLength = 10;
const settling = 0.5;
const switched = [ChatType.Private, ChatType.Nomal, ChatType.World] as const;

const infoOf = (word: ChatContent): ChatInfo => ({
  serverID: word.server_id,
  id: word.role_id,
  name: word.name,
  content:
    word.role_id === herald
      ? { type: ShareType.Common, text: word.content }
      : readContent(word.content, { rid: word.role_id, name: word.name }),
  time: word.time,
  vip: word.vip,
  title: word.title_id,
  position: word.extra[0],
  lv: word.lv,
  member_id: word.member_id,
});

/** The public channels: their rooms, what was said there, and speaking. */
export class ChatProxy extends Service {
  /** Where each channel is heard; 0 for none. */
  readonly roomDic = new Map<number, number>();
  isChatProhibit = false;
  /** -1 for ever. */
  ChatProhibitOverTime = 0;
  /** The channel that the chat shows, as long as it is open. */
  shown: ChatType = ChatType.Nomal;
  private words = new Map<string, readonly ChatInfo[]>();
  /** Pages that are on their way. Another request for one would bring the same words again. */
  private readonly coming = new Map<ChatType, Promise<Reply<'C2S_CHAT_CONTENT_REQ'> | undefined>>();
  private readonly switches = new Map<number, boolean>();
  private hasAskedAlliance = false;
  private lastSendTime = 0;
  private cancelSettling = () => {};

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
    S2C_GET_SETTINGS: ({ code, chat_settings }) => code === 0 && this.takeSwitches(chat_settings),
    S2C_SET_SETTINGS: ({ code, chat_settings }) => code === 0 && this.takeSwitches(chat_settings),
    S2C_FORBID_CHAT: ({ forbid, expire_time }) => {
      this.isChatProhibit = forbid;
      this.ChatProhibitOverTime = expire_time;
      if (ports.isOpen('UI_MAINSCENE') && forbid && expire_time !== 0) this.tellBan();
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
    if (channel === ChatType.Family) this.hasAskedAlliance = false;
    hub.send('ChatChange');
  }

  /** The chat turns to another channel. */
  show(channel: ChatType): void {
    this.shown = channel;
    hub.send('ChatChange');
  }

  /** What was said in a channel, the latest last. Nobody has to read whom he has blocked. */
  getWords(channel: ChatType): readonly ChatInfo[] {
    const all = this.words.get(`${channel}/${this.roomDic.get(channel)}`) ?? [];
    return all.filter(({ id }) => id !== herald && !GameData.BlackProxy.isBlocked(id));
  }

  /** The newest word of a channel, as a line of text. */
  getNewest(channel: ChatType): { name: string; runs: readonly Run[] } | undefined {
    const newest = this.getWords(channel).at(-1);
    return newest && { name: newest.name, runs: runsOf(newest.content) };
  }

  /** What the alliance was told last. It may have been so long ago that only its record knows. */
  getNotice(): string | undefined {
    const all = this.words.get(`${ChatType.Family}/${this.roomDic.get(ChatType.Family)}`) ?? [];
    const content = all.findLast(({ id }) => id === herald)?.content;
    const told = content?.type === ShareType.Common ? content.text : GameData.ClanProxy.getMyClan().notice;
    return told || undefined;
  }

  private requestInfos(): void {
    this.words.clear();
    this.hasAskedAlliance = false;
    void this.requestPage(ChatType.Nomal, clock.now());
    void ask('C2S_GET_SETTINGS', {}, { isQuiet: true });
  }

  /** The first words of the alliance are asked for when somebody wants to read them. */
  openAlliance(): void {
    if (this.hasAskedAlliance || !this.roomDic.get(ChatType.Family)) return;
    this.hasAskedAlliance = true;
    void this.requestHistory(ChatType.Family);
  }

  /** Asks for what was said before the oldest known word, and tells whether there was something. */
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
      this.coming.get(channel_id) ??
      ask('C2S_CHAT_CONTENT_REQ', request, {
        isQuiet: true,
        // What is said just now comes unasked.
        matches: (reply) =>
          reply.channel_id === channel_id && reply.arr_content.every((word) => word.time < before),
      }).finally(() => this.coming.delete(channel_id));
    this.coming.set(channel_id, page);
    return page;
  }

  /** Asks how the children stand whom others have offered. */
  private requestProposals(newWords: number): void {
    const offered = this.getWords(ChatType.Nomal).flatMap(({ content }) =>
      content.type === ShareType.Marriage
        ? { rid: content.suitor.rid, child_id: content.suitor.child_id }
        : [],
    );
    if (newWords > 0) GameData.MarriageProxy.requestChildState(offered);
  }

  // Switches

  isOn(channel: ChatType): boolean {
    return this.switches.get(channel) ?? channel === ChatType.Family;
  }

  private takeSwitches(settings: UserCahtSettings | null): void {
    this.switches.set(ChatType.Private, settings?.private_chat_switch === 1);
    this.switches.set(ChatType.Nomal, settings?.chat_switch === 1);
    this.switches.set(ChatType.World, settings?.global_chat_switch === 1);
    hub.send('ChatSwitched');
  }

  /** Turns a channel on or off. Several changes go to the server together. */
  setChatOpen(channel: (typeof switched)[number], isOn: boolean): void {
    this.switches.set(channel, isOn);
    hub.send('ChatSwitched');
    this.cancelSettling();
    this.cancelSettling = time.after(settling, () => this.sendSwitches(), this.scope);
  }

  private sendSwitches(): void {
    const [private_chat_switch, chat_switch, global_chat_switch] = switched.map((each) =>
      Number(this.isOn(each)),
    );
    const chat_settings = { private_chat_switch, chat_switch, global_chat_switch } as UserCahtSettings;
    const reload = () => void ask('C2S_GET_SETTINGS', {}, { isQuiet: true });
    void ask('C2S_SET_SETTINGS', { chat_settings }, { isQuiet: true, reload });
  }

  // Speaking

  /** What keeps the player from speaking in a channel until he has changed it. */
  hindrance(channel: ChatType): Text | undefined {
    const { level, vip } = channelRules(channel);
    const { userInfo } = GameData.UserProxy;
    if (channel !== ChatType.World && !this.isOn(channel)) return ['setting_38'];
    if (userInfo.vipLevel < vip) return ['chat_25', [vip]];
    if (userInfo.lv < level) return ['chat_9', { name: GameData.LevelProxy.getLvConfig(level).name }];
    return undefined;
  }

  /** Whether the player may speak in a channel; on demand he is told why not. */
  canSpeak(channel: ChatType, tells = true): boolean {
    const why = this.hindrance(channel);
    if (why && tells) ports.toast(...why);
    if (why) return false;
    if (this.isChatProhibit && tells) this.tellBan();
    return !this.isChatProhibit;
  }

  private tellBan(): void {
    const until = this.ChatProhibitOverTime;
    if (until === -1) void ports.alert('chat_24');
    else void ports.alert('chat_22', { values: [clock.formatDate(until, phrase('seal_2'))] });
  }

  /** Says something in a channel. True when the server has taken it. */
  async talk(channel: ChatType, content: string): Promise<boolean> {
    const { pause, price } = channelRules(channel);
    if (clock.now() < this.lastSendTime + pause) return false;
    if (price.id && !GameData.ItemProxy.hasEnoughItem(price.id, price.amount, true)) return false;
    this.lastSendTime = clock.now();
    const request = { channel_id: channel, room_id: this.roomDic.get(channel) ?? 0, content };
    // Who isn't in the alliance any more learns it now.
    const options = channel === ChatType.Family ? { reload: GameData.ClanProxy.resync } : {};
    return (await ask('C2S_CHAT_TALK_REQ', request, options)) !== undefined;
  }

  /** Says something where the player is: to his partner, or in the channel that shows. */
  deliver(content: string): Promise<boolean> {
    if (this.shown === ChatType.Private) return GameData.PrivateChatProxy.talk(content);
    return this.talk(this.shown, content);
  }
}
