import { column, label, row, skin } from '../../widgets/build';
import { fillParent, part } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { Tappable } from '../../widgets/tappable';
import type { Notice } from './NoticeProxy';

const width = 596;

const layout = column(
  {
    img_ground: skin('row', fillParent),
    node_title: row(
      {
        txt_title: label('item', '', { width: width - 94, align: 'start' }),
        img_arrow: skin('arrow', { width: 18, height: 27 }),
      },
      { gap: 20, padding: [0, 6] },
    ),
    txt_time: label('note', '', { width: width - 56, align: 'start' }),
    txt_content: label('body', '', { width: width - 56, align: 'start', lines: 0 }),
    btn_title: part(() => new Tappable(), { left: 0, right: 0, top: 0, height: 64 }),
  },
  { width, gap: 10, padding: [28, 14] },
);

/** A notice that expands when its title is tapped. */
export class NoticeRow extends piece(layout) {
  show({ title, content, time }: Notice, isOpen: boolean, toggle: () => void): void {
    const { ui } = this;
    ui.txt_title.text = title;
    ui.txt_time.text = time;
    ui.txt_time.active = time !== '';
    ui.txt_content.markup = content;
    ui.txt_content.active = isOpen;
    ui.img_arrow.angle = isOpen ? 90 : -90;
    ui.btn_title.onTap = toggle;
  }
}
