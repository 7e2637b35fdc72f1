/*
 * Shows alliance news in two linked parts: a strip with the newest entry and a sheet with the
 * whole list. Neither part knows the other, so the owning screen joins them: a tap on the strip
 * calls the sheet's toggle, and the strip's show then receives the new isOpen. Both parts word an
 * entry through actorOf and newsText.
 */
import { clock } from '../../core/clock';
import { phrase } from '../../core/phrases';
import { call, type MotionHandle, quadOut, run, to } from '../../engine/motion';
import type { LeagueHistory } from '../../net/protocol/messages';
import { column, group, label, picture, skin } from '../../widgets/build';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { tableView } from '../../widgets/tableView';
import { actorOf, newsText } from './news';

const entry = column(
  {
    img_ground: skin('row', fillParent),
    lab_actor: label('item', '', { width: 560, align: 'start' }),
    lab_text: label('body', '', { width: 560, align: 'start', lines: 0 }),
    lab_time: label('note', '', { width: 560, align: 'start' }),
    lab_index: label('note', '', { right: 20, top: 16, align: 'end' }),
  },
  { width: 640, padding: [24, 14], gap: 4, across: 'start' },
);

class NewsCell extends piece(entry) {
  show(news: LeagueHistory, index: number): void {
    const { ui } = this;
    ui.lab_actor.say(...actorOf(news));
    ui.lab_text.say(...newsText(news));
    ui.lab_time.say('clanNews_4', [clock.formatDate(news.time, phrase('common_time'))]);
    // Counting starts at 1 for the reader, so the newest entry, at index 0, is number 1.
    ui.lab_index.text = String(index + 1);
  }
}

export const newsStripHeight = 108;

const strip = group(
  {
    node_news: column(
      {
        lab_actor: label('itemOnColor', '', { maxWidth: 590, color: tones.proudOnLacquer }),
        lab_text: label('noteOnLacquer', '', { width: 590, align: 'start', lines: 2 }),
      },
      { left: 24, centerY: 0, across: 'start' },
    ),
    img_more: picture('', { size: [60, 60], right: 18, centerY: 0 }),
  },
  { width: 720, height: newsStripHeight },
);

/** The latest news entry. */
export class NewsStrip extends piece(strip) {
  /**
   * The texts hide while the sheet is open or when there is no entry; img_more stays and changes
   * its picture with isOpen. Without an entry the method can stop early, as both labels are
   * already hidden.
   */
  show(newest: LeagueHistory | undefined, isOpen: boolean): void {
    const { ui } = this;
    const isShown = newest !== undefined && !isOpen;
    ui.lab_actor.active = isShown;
    ui.lab_text.active = isShown;
    ui.img_more.path = `image/vamdo/clan/clan_2.plist/more_s${isOpen ? 2 : 1}`;
    if (!newest) return;
    ui.lab_actor.say(...actorOf(newest));
    ui.lab_text.say(...newsText(newest));
  }
}

const sheet = group(
  {
    img_news: skin('strip', fillParent),
    list_news: tableView(NewsCell, {
      ...fillParent,
      measured: true,
      gap: 12,
      padding: 24,
      empty: 'activity_77',
      asksAt: ['end'],
    }),
  },
  {},
);

const slideDistance = 1280;

/** All news, newest first. Slides in from below. */
export class NewsSheet extends piece(sheet) {
  isOpen = false;
  /**
   * The laid-out y, taken once on the first toggle. Reading it again later could catch the sheet
   * in mid-slide and shift its resting place.
   */
  private restY: number | undefined;
  private motion: MotionHandle | undefined;

  /** Loads older news. */
  set onOlder(ask: () => Promise<unknown>) {
    this.ui.list_news.onMore = ask;
  }

  show(news: readonly LeagueHistory[]): void {
    this.ui.list_news.show(news, (cell, each, index) => cell.show(each, index));
  }

  toggle(): void {
    // A closing slide left running would end by deactivating a sheet that has just been reopened.
    this.motion?.stop();
    this.active = true;
    this.restY ??= this.y;
    const { restY } = this;
    this.isOpen = !this.isOpen;
    if (this.isOpen) this.ui.list_news.scrollTo({ y: 0 });
    // With restY 0, opening jumps to -1280 and slides to 0, while closing slides from 0 to -1280.
    this.y = this.isOpen ? restY - slideDistance : restY;
    this.motion = run(
      this.scope,
      to(this, 0.2, { y: this.isOpen ? restY : restY - slideDistance }, quadOut),
      call(() => {
        this.active = this.isOpen;
        this.y = restY;
      }),
    );
  }
}
