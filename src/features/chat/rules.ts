import { ModuleID, moduleSettings } from '../../game/modules';

/** Channels, by their ids in messages. */
export const ChatType = { Nomal: 0, Family: 1, World: 2, Private: 3 } as const;
export type ChatType = (typeof ChatType)[keyof typeof ChatType];

/** Types of content in messages. */
export const ShareType = { Hero: 1, Beauty: 2, Child: 3, Common: 4, Marriage: 5 } as const;
export type ShareType = (typeof ShareType)[keyof typeof ShareType];

const modules = [ModuleID.ChatNomal, ModuleID.ChatFamily, ModuleID.ChatWorld, ModuleID.ChatPrivate] as const;

/** Returns the conditions and limits for messages in a channel. */
export function channelRules(channel: ChatType) {
  const row = moduleSettings(modules[channel]);
  return {
    level: row.open_lv,
    vip: row.data7,
    /** In characters. */
    maxLength: row.data2,
    /** In ms. Minimum time between two messages, and between two cards. */
    pause: row.data3,
    sharePause: row.data6,
    price: { id: row.data4, amount: row.data5 },
  };
}

export const maxBlocked = (): number => moduleSettings(ModuleID.BlackList).data1;

/** Returns a text as one line, without characters that change the direction of the text around it. */
export const plainLine = (text: string): string =>
  text.replace(/[\u202a-\u202e\u2066-\u2069]/g, '').replace(/\s+/g, ' ');

/** Returns the content of a text message for the public channels. */
export const writeText = (content: string): string => JSON.stringify({ type: ShareType.Common, content });

/** Error code for a person who refuses private messages. */
export const notOpen = 3065;
