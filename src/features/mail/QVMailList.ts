import { clock } from '../../core/clock';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { setGrey } from '../../engine/grey';
import { imgFilePath } from '../../game/paths';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { group, label, picture, skin, space } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import type { MailInfo } from './MessageProxy';

const mail = group(
  {
    img_bg: picture('post/letter', fillParent),
    img_opened: picture('post/opened', { ...fillParent, hidden: true }),
    img_frame: skin('cell-5', { left: 16, centerY: 0, width: 84, height: 84 }),
    img_icon: picture('', { size: [72, 72], left: 22, centerY: 0 }),
    lab_title: label('name', '', { left: 118, right: 24, top: 20, align: 'start' }),
    lab_time: label('note', '', { left: 118, bottom: 6, align: 'start' }),
  },
  { width: 632, height: 116 },
);

const waiting = { title: '#7A3317', time: '#593E2A' };
const done = { title: '#382d24', time: '#ffffff' };

const icon = (hasGifts: boolean) =>
  imgFilePath(`vamdo/mail/mail.plist/${hasGifts ? 'mailitem_icon' : 'yjtb'}`);

class MailRow extends piece(mail) {
  show(letter: MailInfo): void {
    const { ui } = this;
    const { isDone, time } = letter;
    const colors = isDone ? done : waiting;
    ui.lab_title.text = letter.title;
    ui.lab_title.color = colors.title;
    ui.lab_time.text = clock.formatDate(time, phrase('common_time2'));
    ui.lab_time.color = colors.time;
    ui.img_bg.active = !isDone;
    ui.img_opened.active = isDone;
    ui.img_icon.path = icon(letter.getItems.length > 0);
    for (const part of [ui.img_icon, ui.img_frame]) setGrey(part, isDone);
    this.onTap = () => ports.open('UI_Mail', { id: letter.id });
  }

  protected override pressed(isDown: boolean): void {
    this.opacity = isDown ? 200 : 255;
  }
}

/** Lower than other dialogs, because of the pigeon above it. */
const layout = dialog(
  'QVUIMailList',
  { title: 'mail_4', width: 680, centerY: -130 },
  {
    img_light: halo({ size: 700, centerX: 0, top: -330, z: -2 }),
    img_pigeon: picture('post/pigeon', { centerX: 0, top: -318, z: -1 }),
    node_room: space(792),
    list_mail: list(MailRow, {
      gap: 12,
      padding: 12,
      left: 24,
      right: 24,
      top: 46,
      bottom: 84,
      empty: 'mail_12',
      fadesInto: 'panel',
    }),
    lab_count: label('heading', '', { centerX: 0, bottom: 34 }),
  },
);

export class QVMailList extends view('UI_MailList', layout) {
  protected override changesWith = ['MailChange'] as const;

  override refresh(): void {
    const mails = GameData.MessageProxy.getMails();
    this.ui.list_mail.show(mails, (cell, each) => cell.show(each));
    this.ui.lab_count.say('mail_6', [mails.filter(({ isDone }) => !isDone).length, mails.length]);
  }
}
