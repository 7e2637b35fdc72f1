/*
 * Turns a notice of a room into a row of three labels: a numbered heading with the subject, the
 * text from newsTexts, and the time. First valuesOf puts the arguments into the order that the
 * text needs, then show splits off the subject and fills the labels in one colour.
 */
import { clock } from '../../core/clock';
import { GameData } from '../../core/services';
import type { HanlinNotice } from '../../net/protocol/messages';
import { label, row } from '../../widgets/build';
import { piece } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { academySettings, newsTexts } from './tables';

const drivenOut = 10203;

/** Returns the values for the notice's text, the subject first. */
function valuesOf({ type, args }: HanlinNotice): readonly (string | number)[] {
  const { fee } = academySettings();
  const [first = '', second = ''] = args;
  if (type === 10201) return [first, GameData.ItemProxy.getItemName(fee.id), fee.amount];
  // These two types carry the subject second: args ['A', 'B', time] gives ['B', 'A'], so the
  // heading names B.
  return type === drivenOut || type === 10204 ? [second, first] : args;
}

const layout = row(
  {
    type: label('note', '', { width: 152, lines: 2, align: 'start' }),
    content: label('note', '', { width: 292, lines: 0, align: 'start' }),
    time: label('note', '', { width: 64, align: 'end' }),
  },
  { gap: 8, across: 'start' },
);

/** An event in the room. */
export class NoticeItem extends piece(layout) {
  show(notice: HanlinNotice, index: number): void {
    const { type, content, time } = this.ui;
    const [who = '', ...others] = valuesOf(notice);
    const color = notice.type === drivenOut ? tones.bad : tones.good;
    for (const part of [type, content, time]) part.color = color;
    type.say('imperialacademy_32', [index + 1, who]);
    content.say(newsTexts.get(notice.type)?.description ?? '', [who, ...others]);
    // The time is the last argument, and is read from args because valuesOf drops it for some
    // types.
    time.text = clock.formatDate(Number(notice.args.at(-1)), 'HH:mm');
  }
}
