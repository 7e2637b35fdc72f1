import type { Text } from '../../core/phrases';
import { GameData } from '../../core/services';
import { type Look, playerFigure } from '../../parts/PlayerFigure';
import { column, group, label, picture, row } from '../../widgets/build';
import { countdown } from '../../widgets/countdown';
import { piece } from '../../widgets/piece';
import { rateOf } from './rules';

const fact = { width: 270, align: 'start' } as const;

const layout = group(
  {
    img_window: picture('scene/campus/1', { left: -8, top: 0, scale: 0.94 }),
    MemberBody: playerFigure('small', { width: 216, left: 32, top: 4 }),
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

/** Whose room it is, and what a minute brings there. */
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
