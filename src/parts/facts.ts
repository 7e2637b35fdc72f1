import { phrase, type Text } from '../core/phrases';
import { group, label, skin } from '../widgets/build';
import { piece } from '../widgets/piece';
import { tones } from '../widgets/roles';
import { several } from '../widgets/several';

/** A line such as "Visit Stamina: 15". Lines without a colon have no value. */
export interface Fact {
  name: string;
  value: string | undefined;
}

export const factsIn = (text: Text): Fact[] =>
  phrase(...text)
    .split('\n')
    .map((line) => {
      const [name = '', value] = line.split(/[:：]\s*/);
      return { name, value };
    });

const layout = group(
  {
    lab_name: label('body', '', { left: 4, centerY: 0, width: 376, align: 'start' }),
    lab_value: label('number', '', { right: 4, centerY: 0, width: 124, align: 'end' }),
    lab_news: label('item', '', { centerX: 0, centerY: 0, width: 500, color: tones.proud }),
    img_line: skin('line', { left: 0, right: 0, bottom: -1, height: 2, opacity: 110 }),
  },
  { width: 512, height: 50 },
);

class FactRow extends piece(layout) {
  show({ name, value }: Fact): void {
    const { ui } = this;
    const isNews = value === undefined;
    ui.lab_name.text = isNews ? '' : name;
    ui.lab_value.text = value ?? '';
    ui.lab_news.text = isNews ? name : '';
  }
}

/** Facts below each other, with their names and values. */
export const factSheet = several(FactRow, { columns: 1 });
