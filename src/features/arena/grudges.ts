import { clock } from '../../core/clock';
import type { Text } from '../../core/phrases';
import { group, label, picture, skin } from '../../widgets/build';

/** Parts of the rows in the book of grudges. */
export const number = group(
  {
    img_drop: picture('scene/grudges/drop', { centerX: 0, centerY: 0 }),
    lab_num: label('smallNumberOnLacquer', '', { centerX: 0, centerY: 0 }),
  },
  { left: 0, top: 8, width: 56, height: 56 },
);
export const line = { left: 68, align: 'start', maxWidth: 446 } as const;
export const rule = skin('line', { left: 0, right: 0, bottom: 0, height: 2 });

/** Returns the number of days ago, or the time if it was today. */
export function formatWhen(moment: number): Text {
  const days = clock.deltaDay(0, moment);
  return days > 0
    ? ['yamen_64', { num: days }]
    : ['yamen_69', { time: clock.formatDate(moment, 'HH:mm:ss') }];
}
