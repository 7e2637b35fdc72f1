import { isTitle } from '../../../src/features/player/rules';
import { itemInfo } from '../../../src/game/items';
import type { MailInfo } from '../../../src/net/protocol/messages';
import { feature } from '../../feature';
import { type Language, languageOf } from '../../names';
import type { Player } from '../../player';
import { codes, refuse } from '../../refusal';
import { grantTitle } from '../player/titles';

/** A text by language, or the key of a phrase. */
type Words = string | Readonly<Record<Language, string>>;

export interface Letter {
  title: Words;
  text: Words;
  /** Values for {0}, {1} ... in phrases: plain text or keys. Titles only use the first one. */
  values?: readonly { text: string; isKey?: boolean }[];
  /** Gifts. Book experience (17) and skill experience (18) go to `hero`. */
  items?: readonly { id: number; num: number; hero?: number }[];
}

interface Mail extends Letter {
  id: number;
  sentAt: number;
  isTaken: boolean;
  isRead: boolean;
}

declare module '../../player' {
  interface PlayerState {
    mails: Mail[];
    /** Id of the last letter. */
    lastMail: number;
  }
}

const bookExp = 17;
const skillExp = 18;
const maxMails = 100;

const isDone = ({ isTaken, isRead }: Mail): boolean => isTaken && isRead;

function toMailInfo({ person }: Player, mail: Mail): MailInfo {
  const isPhrase = typeof mail.title === 'string';
  const say = (words: Words) => (typeof words === 'string' ? words : words[person.language || 'cn']);
  const params = (mail.values ?? []).map(({ text, isKey }) => ({
    param_type: isKey ? 1 : 0,
    param_value: text,
  }));
  return {
    mail_id: mail.id,
    first_type: 0,
    second_type: isPhrase ? 1 : 0,
    mail_title: say(mail.title),
    title_params: params.slice(0, 1),
    mail_desc: say(mail.text),
    desc_params: params,
    ts: mail.sentAt,
    items: (mail.items ?? []).map(({ id, num, hero }) => ({ id, num, extra: hero ? [hero] : [] })),
    is_new: !mail.isRead,
    is_item_got: mail.isTaken,
    is_readed: mail.isRead,
  };
}

/** Sends a letter to a player, who may be offline. */
export function sendMail(player: Player, letter: Letter): void {
  const { state, world } = player;
  const isEmpty = !letter.items?.length;
  const mail = { ...letter, id: ++state.lastMail, sentAt: world.now, isTaken: isEmpty, isRead: false };
  // Letters with gifts that haven't been taken are kept.
  const old = state.mails.findIndex(({ isTaken }) => isTaken);
  if (state.mails.length >= maxMails && old >= 0) state.mails.splice(old, 1);
  state.mails.push(mail);
  player.push('S2C_SYNC_MAILS', { mails: [toMailInfo(player, mail)] });
}

function take(player: Player, { items = [] }: Mail): void {
  const { state, person, world } = player;
  for (const { id, num, hero: heroID = 0 } of items) {
    const hero = state.heroes.get(heroID);
    if (id === bookExp && hero) hero.book_exp += num;
    else if (id === skillExp && hero) hero.skill_exp += num;
    else if (isTitle(id)) grantTitle(person, id, world, num);
    else player.give(itemInfo(id, num));
  }
}

const mailsOf = ({ state }: Player, ids: readonly number[]): Mail[] =>
  [...new Set(ids)].map((id) => state.mails.find((mail) => mail.id === id) ?? refuse(codes.wrongAmount));

export default feature({
  newState: () => ({ mails: [], lastMail: 0 }),
  handlers: {
    C2S_MAIL(player, { lan }) {
      // Keeps the known language if the request has none.
      player.person.language = languageOf(lan) || player.person.language;
      return { mails: player.state.mails.map((mail) => toMailInfo(player, mail)) };
    },

    C2S_MAIL_READ_REQ(player, { ids }) {
      // The letter may have been removed since the client received it.
      for (const mail of player.state.mails) if (ids.includes(mail.id) && mail.isTaken) mail.isRead = true;
      return { ids };
    },

    C2S_MAIL_ATTACHMENTS(player, { ids }) {
      const mails = mailsOf(player, ids);
      if (mails.some(({ isTaken }) => isTaken)) refuse(codes.wrongAmount);
      for (const mail of mails) {
        take(player, mail);
        Object.assign(mail, { isTaken: true, isRead: true });
      }
      return {};
    },

    C2S_MAIL_DEL(player, { ids }) {
      const gone = mailsOf(player, ids);
      if (!gone.every(isDone)) refuse(codes.wrongAmount);
      player.state.mails = player.state.mails.filter((mail) => !gone.includes(mail));
      return {};
    },
  },
});
