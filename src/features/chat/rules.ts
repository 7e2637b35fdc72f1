import { ModuleID, moduleSettings } from '../../game/modules';

/** The channels, by the numbers that the messages have for them. */
export const ChatType = { Nomal: 0, Family: 1, World: 2, Private: 3 } as const;
export type ChatType = (typeof ChatType)[keyof typeof ChatType];

/** What the content of a message can be. */
export const ShareType = { Hero: 1, Beauty: 2, Child: 3, Common: 4, Marriage: 5 } as const;
export type ShareType = (typeof ShareType)[keyof typeof ShareType];

const modules = [ModuleID.ChatNomal, ModuleID.ChatFamily, ModuleID.ChatWorld, ModuleID.ChatPrivate] as const;

/** What it takes to speak in a channel. */
export function channelRules(channel: ChatType) {
  const row = moduleSettings(modules[channel]);
  return {
    level: row.open_lv,
    vip: row.data7,
    /** Letters in a message. */
    longest: row.data2,
    /** Milliseconds between two messages, and between two cards. */
    pause: row.data3,
    shareRest: row.data6,
    price: { id: row.data4, amount: row.data5 },
  };
}

/** How many can be blocked. */
export const mostBlocked = (): number => moduleSettings(ModuleID.BlackList).data1;

/** A text as others read it: in one line, and without signs that turn their own words around. */
export const plainLine = (text: string): string =>
  text.replace(/[\u202a-\u202e\u2066-\u2069]/g, '').replace(/\s+/g, ' ');

/** What was typed, as it travels in the public channels. */
export const writeText = (content: string): string => JSON.stringify({ type: ShareType.Common, content });

/** The server's word when somebody doesn't take letters of strangers. */
export const notOpen = 3065;
