import type { Text } from '../../core/phrases';
import { GameData } from '../../core/services';
import { type Look, playerFigure } from '../../parts/PlayerFigure';
import { clip, column, group, label, picture, row, skin } from '../../widgets/build';
import { countdown } from '../../widgets/countdown';
import { piece } from '../../widgets/piece';
import { rateOf } from './rules';

const fact = { width: 304, align: 'start' } as const;

const layout = group(
  {
    mask_host: clip(
      {
        img_room: picture('scene/academy/room', { size: [396, 858], left: -63, top: -66 }),
        MemberBody: playerFigure('small', { width: 208, centerX: 0, bottom: -14 }),
      },
      { left: 0, top: 0, width: 270, height: 290, shape: { radius: 14 } },
    ),
    img_frame: skin('cardFrame-5', { left: 0, top: 0, width: 270, height: 290 }),
    node_facts: column(
      {
        lab_name: label('heading', '', { ...fact, lines: 2, height: 64 }),
        lab_lv: label('body', '', fact),
        node_income: row(
          { lab_caption: label('body', 'imperialacademy_8'), lab_income: label('number') },
          { gap: 8 },
        ),
        lab_note: label('note', '', { ...fact, lines: 2 }),
        lab_time: countdown('body', { phrase: 'imperialacademy_11', ...fact }),
      },
      { right: 0, centerY: 0, gap: 10, across: 'start' },
    ),
  },
  { width: 600, height: 290 },
);

/** A room's host, and the experience that it gives per minute. */
export class HostCard extends piece(layout) {
  show(name: string, lv: number, look: Look, note: Text): void {
    const { ui } = this;
    ui.MemberBody.show(look);
    ui.lab_name.text = name;
    ui.lab_lv.text = GameData.LevelProxy.getLvConfig(lv).name;
    ui.lab_income.say('imperialacademy_9', [rateOf(lv)]);
    ui.lab_note.say(...note);
  }
}
