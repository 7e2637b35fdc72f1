/*
 * Offers an input whose text is shown twice on a tap, once as typed and once with its markup read,
 * for comparison.
 */
import { readMarkup } from '../engine/text/markup';
import { column, label, row } from '../widgets/build';
import { button } from '../widgets/button';
import { input } from '../widgets/input';
import { piece } from '../widgets/piece';

/** Escapes for line breaks and directional isolates, which keyboards lack. */
const signs = /\\n|\\u(206[6-9])/gi;
/**
 * One sample for each placeholder from {0} to {6}; the pattern below accepts exactly these seven.
 */
const values = ['aaa', 'bbb', 'ccc', 'ddd', 'eee', 'fff', 'ggg'];

const layout = column(
  {
    node_test: row(
      { input_test: input('', { width: 270, maxLength: 500 }), btn_test: button('debug_1', { small: true }) },
      { gap: 12 },
    ),
    txt_testlabel: label('overPicture', '', { width: 420, lines: 0, align: 'start' }),
    txt_testrichtext: label('overPicture', '', { width: 420, lines: 0, align: 'start' }),
  },
  { gap: 8, across: 'start' },
);

/** Shows an entered text as plain and as rich text. */
export class DebugText extends piece(layout) {
  protected override taps = this.onTaps({
    btn_test: () => {
      const { input_test, txt_testlabel, txt_testrichtext } = this.ui;
      const text = input_test.text
        .replace(signs, (_, code) => (code ? String.fromCodePoint(Number.parseInt(code, 16)) : '\n'))
        .replace(/\{([0-6])\}/g, (_, at) => values[at]!);
      txt_testlabel.text = text;
      txt_testrichtext.runs = readMarkup(text);
    },
  });
}
