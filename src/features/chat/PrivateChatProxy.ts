import { ask } from '../../core/ask';
import { clock } from '../../core/clock';
import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { descending, sortBy } from '../../core/sort';
import type { PrivateChatContact, PrivateChatContent } from '../../net/protocol/messages';
import type { PlayerInfo } from '../profiles/PlayerProxy';
import { type Content, readContent } from './content';
import { ChatType, notOpen } from './rules';

declare module '../../core/services' {
  interface Services {
    PrivateChatProxy: PrivateChatProxy;
  }
}

declare module '../../core/events' {
  interface AppEvents {
    /** A message, a contact or the partner of the private chat has changed. */
    PrivateChatChange: [];
  }
}

/** A player or bot with whom the player has exchanged private messages. */
export interface ChatPrivateInfo extends Omit<PrivateChatContact, 'time' | 'new_message'> {
  time: number;
  new_message: boolean;
  /** The history was requested. */
  hasRequest: boolean;
}

export interface PrivateMessage {
  readonly id: number;
  readonly rid: number;
  readonly time: number;
  readonly content: Content;
}

/** The player at the other end, who needn't be a contact yet. */
export type Partner = Pick<PlayerInfo, 'rid' | 'name'>;

const pageLength = 10;

/** Private messages and their contacts. */
export class PrivateChatProxy extends Service {
  /** Shown in the chat. */
  partner: Partner | undefined;
  private readonly contacts = new Map<number, ChatPrivateInfo>();
  private readonly messages = new Map<number, readonly PrivateMessage[]>();

  override readonly initialRequests = { C2S_PRIVATE_CHAT_GET_CONTACT_LIST: {} };
  protected override on = on({
    S2C_PRIVATE_CHAT_GET_CONTACT_LIST: ({ code, contact_list }) => {
      if (code !== 0) return;
      for (const contact of contact_list)
        this.contacts.set(contact.role_id, { ...contact, hasRequest: false });
      hub.send('PrivateChatChange');
    },
    S2C_PRIVATE_CHAT_NEW_CONTACT_NOTIFY: ({ contact }) => {
      if (contact) this.contacts.set(contact.role_id, { ...contact, hasRequest: false });
      hub.send('PrivateChatChange');
    },
    S2C_PRIVATE_CHAT_NEW_MESSAGE_NOTIFY: ({ content }) => {
      if (!content) return;
      this.addMessages(content.rid, [content]);
      const contact = this.contacts.get(content.rid);
      if (contact) Object.assign(contact, { time: content.time, new_message: true });
      hub.send('PrivateChatChange');
    },
    S2C_PRIVATE_CHAT_GET_HISTORY: ({ code, contact_rid, content }) => {
      if (code !== 0 || content.length === 0) return;
      this.addMessages(contact_rid, content);
      hub.send('PrivateChatChange');
    },
    S2C_PRIVATE_CHAT_SEND: ({ code, id, rid, content }) => {
      if (code !== 0) return;
      const { roleID } = GameData.UserProxy.userInfo;
      this.addMessages(rid, [{ id, rid: roleID, content, time: clock.now() }]);
      const contact = this.contacts.get(rid);
      if (contact) contact.time = clock.now();
      hub.send('PrivateChatChange');
    },
  });

  override start(): void {
    const { ReminderProxy, PlayerProxy, ChatProxy } = GameData;
    const changes = ['PrivateChatChange', 'BlackChange', 'ChatSwitched'] as const;
    const isOpen = () => ChatProxy.isOn(ChatType.Private);
    const isWaiting = (contact?: ChatPrivateInfo) => contact?.new_message ?? false;
    ReminderProxy.registerCommand(
      'PrivateChat',
      () => (isOpen() ? this.getContacts().filter(isWaiting).length : 0),
      changes,
    );
    ReminderProxy.registerCommand(
      'PrivateTargetChat',
      (params) =>
        isOpen() && isWaiting(this.getContacts().find(({ role_id }) => role_id === params?.contact_rid)),
      changes,
    );
    PlayerProxy.actions.chat = (player) => {
      this.openPrivateChat(player);
      return true;
    };
  }

  /** Returns the contacts that aren't blocked, the latest first. */
  getContacts(): ChatPrivateInfo[] {
    const heard = [...this.contacts.values()].filter(
      ({ role_id }) => !GameData.BlackProxy.isBlocked(role_id),
    );
    return sortBy(
      heard,
      descending(({ time }) => time),
    );
  }

  getPrivatePlayerInfo(roleID: number): ChatPrivateInfo | undefined {
    return this.contacts.get(roleID);
  }

  /**
   * Returns the messages exchanged with a player, the latest last. Messages of blocked players are left out.
   */
  getMessages(roleID: number): readonly PrivateMessage[] {
    return this.messagesWith(roleID).filter(({ rid }) => !GameData.BlackProxy.isBlocked(rid));
  }

  private messagesWith(roleID: number): readonly PrivateMessage[] {
    return this.messages.get(roleID) ?? [];
  }

  openPrivateChat({ rid, name }: Partner): void {
    this.partner = { rid, name };
    hub.send('PrivateChatChange');
    if (!ports.isOpen('UI_Chat')) ports.open('UI_Chat', { type: ChatType.Private });
    else GameData.ChatProxy.show(ChatType.Private);
  }

  /** Marks the messages of a contact as read, and loads the history the first time. */
  read(roleID: number): void {
    const contact = this.contacts.get(roleID);
    if (!contact) return;
    if (!contact.hasRequest) {
      contact.hasRequest = true;
      void this.requestHistory(roleID);
    }
    if (!contact.new_message) return;
    contact.new_message = false;
    void ask(
      'C2S_PRIVATE_CHAT_GET_HISTORY',
      { contact_rid: roleID, begin_id: 0, count: 0 },
      { isQuiet: true },
    );
    hub.send('PrivateChatChange');
  }

  /** Loads older messages. Returns whether there were any. */
  async requestHistory(contact_rid: number): Promise<boolean> {
    const request = {
      contact_rid,
      // Only 0 matters, for the newest messages. The server remembers the oldest one that it has sent.
      begin_id: this.messagesWith(contact_rid).at(-1)?.id ?? 0,
      count: pageLength,
    };
    const reply = await ask('C2S_PRIVATE_CHAT_GET_HISTORY', request, {
      isQuiet: true,
      matches: (reply) => reply.contact_rid === contact_rid && reply.count > 0,
    });
    return reply !== undefined && reply.content.length > 0;
  }

  /** Sends a message to the partner. Returns whether the server has accepted it. */
  async talk(content: string): Promise<boolean> {
    if (!this.partner) {
      ports.toast('chat_20');
      return false;
    }
    const request = { rid: this.partner.rid, content };
    return (
      (await ask('C2S_PRIVATE_CHAT_SEND', request, { refusalPhrases: { [notOpen]: 'chat_23' } })) !==
      undefined
    );
  }

  /** Adds messages in the order of their ids. Known ones stay unchanged. */
  private addMessages(roleID: number, contents: readonly PrivateChatContent[]): void {
    const known = this.messagesWith(roleID);
    const ids = new Set(known.map(({ id }) => id));
    const name = this.contacts.get(roleID)?.name ?? '';
    const added = contents
      .filter(({ id }) => !ids.has(id))
      .map(({ id, rid, time, content }) => ({ id, rid, time, content: readContent(content, { rid, name }) }));
    this.messages.set(
      roleID,
      sortBy([...known, ...added], ({ id }) => id),
    );
  }
}
