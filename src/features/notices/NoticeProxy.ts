import { on } from '../../core/hub';
import { language } from '../../core/language';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { Service } from '../../core/services';
import { int, table, text } from '../../core/table';
import { gate } from '../../net/gate';
import type { Messages } from '../../net/protocol/messages';

declare module '../../core/services' {
  interface Services {
    NoticeProxy: NoticeProxy;
  }
}

export interface Notice {
  title: string;
  content: string;
  /** Date of publication; empty for permanent notices. */
  time: string;
}

type Horn = Messages['S2C_SYNC_HORN'];

const board = table('cfg_notice', {
  id: int,
  notice_name: text,
  notice_time: text,
  notice_content: text,
});

/** Type of a parameter whose value is a key of the game's texts. */
const textParameter = 1;

/** Notices shown before and after the login, and broadcasts. */
export class NoticeProxy extends Service {
  sysNotice: Notice[] = [];
  /** Broadcasts that haven't been shown yet. */
  readonly announcements: Horn[] = [];

  protected override on = on({
    S2C_SYNC_HORN: (horn) => {
      this.announcements.push(horn);
      if (!ports.isOpen('UI_Announcement')) ports.open('UI_Announcement');
    },
  });

  get board(): Notice[] {
    return [...board.all]
      .sort((a, b) => a.id - b.id)
      .map((row) => ({
        title: row.notice_name,
        content: row.notice_content,
        time: row.notice_time === '0' ? '' : row.notice_time,
      }));
  }

  /** Loads the notices that the gate has for the login screen. Returns false on failure. */
  async requestSysNotice(): Promise<boolean> {
    const reply = await gate.call('APP_NOTICE_LIST', { lan: language.code, package_type: 1 });
    if (!reply) return false;
    this.sysNotice = reply.list.map(({ Title, Content }) => ({
      title: Title,
      content: Content.replaceAll('\r', ''),
      time: '',
    }));
    return true;
  }

  /** Returns the text of a broadcast in the player's language. */
  hornText({ prefab_content, content_params, content }: Horn): string {
    if (!prefab_content) {
      const inLanguage = (lan: string) => content.find((each) => each.lan === lan)?.content;
      return inLanguage(language.code) || inLanguage('en') || '';
    }
    const values = content_params
      .filter(({ param_type: type }) => type === 0 || type === textParameter)
      .map(({ param_type, param_value }) =>
        param_type === textParameter ? phrase(param_value) : param_value,
      );
    return phrase(prefab_content, values);
  }
}
