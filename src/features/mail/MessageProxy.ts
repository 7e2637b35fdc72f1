import { ask } from '../../core/ask';
import { hub, on } from '../../core/hub';
import { language } from '../../core/language';
import { phrase, type Text } from '../../core/phrases';
import { GameData, Service } from '../../core/services';
import { descending, sortBy } from '../../core/sort';
import { type ItemInfo, itemInfo, itemNumber } from '../../game/items';
import type { CharactersParam, MailInfo as MailData } from '../../net/protocol/messages';

declare module '../../core/services' {
  interface Services {
    MessageProxy: MessageProxy;
  }
}

declare module '../../core/events' {
  interface AppEvents {
    MailChange: [];
  }
}

/** Ids of the experience for a hero. */
export const SpecialItem = { BookExp: 17, SkillExp: 18 } as const;

/** A gift in a letter. `extra[0]` is the hero who gets it, if any. */
export interface Gift extends ItemInfo {
  readonly extra: readonly number[];
}

export class MailInfo {
  readonly id: number;
  readonly time: number;
  /** Sorted by item number. */
  readonly getItems: readonly Gift[];

  constructor(private readonly data: MailData) {
    this.id = data.mail_id;
    this.time = data.ts;
    const gifts = data.items.map(({ id, num, extra }) => ({ ...itemInfo(id, num), extra }));
    this.getItems = sortBy(gifts, ({ id }) => itemNumber(id));
  }

  get isItemGot(): boolean {
    return this.data.is_item_got;
  }

  /** Whether it was read and all gifts were taken. */
  get isDone(): boolean {
    return this.data.is_item_got && this.data.is_readed;
  }

  /** Plain text, or a phrase that only uses the first value. */
  get title(): string {
    const { second_type, mail_title, title_params } = this.data;
    return second_type === 0 ? mail_title : phrase(mail_title, valuesOf(title_params.slice(0, 1)));
  }

  get desc(): Text | string {
    const { second_type, mail_desc, desc_params } = this.data;
    return second_type === 0 ? mail_desc : [mail_desc, valuesOf(desc_params)];
  }

  /** Returns a copy with these changes. */
  with(changes: Partial<Pick<MailData, 'is_item_got' | 'is_readed'>>): MailInfo {
    return new MailInfo({ ...this.data, ...changes });
  }
}

/** Values are plain text or keys of phrases. Other types are dropped. */
const valuesOf = (params: readonly CharactersParam[]): string[] =>
  params
    .filter(({ param_type: type }) => type === 0 || type === 1)
    .map(({ param_type, param_value }) => (param_type === 1 ? phrase(param_value) : param_value));

export class MessageProxy extends Service {
  readonly mails = new Map<number, MailInfo>();

  override readonly initialRequests = { C2S_MAIL: () => ({ lan: language.code }) };
  protected override on = on({
    S2C_MAIL: ({ mails }) => {
      this.mails.clear();
      this.addMails(mails);
    },
    S2C_SYNC_MAILS: ({ mails }) => this.addMails(mails),
  });

  override start(): void {
    GameData.ReminderProxy.registerCommand(
      'Mail',
      () => [...this.mails.values()].filter(({ isDone }) => !isDone).length,
      ['MailChange'],
    );
  }

  private readonly reload = (): void => this.refetch({ isQuiet: true });

  private addMails(mails: readonly MailData[]): void {
    for (const mail of mails) this.mails.set(mail.mail_id, new MailInfo(mail));
    hub.send('MailChange');
  }

  /** Returns unfinished letters first, and both groups from new to old. */
  getMails(): MailInfo[] {
    return sortBy(
      this.mails.values(),
      ({ isDone }) => Number(isDone),
      descending(({ time }) => time),
    );
  }

  /** Marks a letter without gifts as read. Others are marked when their gifts are taken. */
  async read(id: number): Promise<void> {
    const mail = this.mails.get(id);
    if (!mail || mail.getItems.length > 0 || mail.isDone) return;
    const options = { isQuiet: true, reload: this.reload };
    if (await ask('C2S_MAIL_READ_REQ', { ids: [id] }, options)) this.change(id, { is_readed: true });
  }

  private change(id: number, changes: Parameters<MailInfo['with']>[0]): void {
    const mail = this.mails.get(id);
    if (mail) this.mails.set(id, mail.with(changes));
    hub.send('MailChange');
  }

  /** Takes the gifts of a letter, and returns them if the server has accepted it. */
  async claim(id: number): Promise<readonly Gift[]> {
    const mail = this.mails.get(id);
    if (!mail || mail.isItemGot) return [];
    if (!(await ask('C2S_MAIL_ATTACHMENTS', { ids: [id] }, { reload: this.reload }))) return [];
    for (const { id: item, amount, extra } of mail.getItems) {
      const hero = GameData.HeroProxy.getHero(extra[0] ?? 0);
      if (!hero) continue;
      if (itemNumber(item) === SpecialItem.BookExp) hero.bookExp += amount;
      if (itemNumber(item) === SpecialItem.SkillExp) hero.skillExp += amount;
      hub.send('HeroAttributeChange', hero.heroID);
    }
    // The gifts may contain a title.
    void ask('C2S_TITLE_INFO', {}, { isQuiet: true });
    this.change(id, { is_item_got: true, is_readed: true });
    return mail.getItems;
  }
}
