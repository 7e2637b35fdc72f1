import type { Text } from '../core/phrases';
import { column, label, row, skin } from '../widgets/build';
import { fillParent } from '../widgets/part';
import { piece } from '../widgets/piece';
import type { TextRole } from '../widgets/roles';

/** Maximum width of each text, if two share a line. The first one, the name, needs the most. */
const widths = [350, 212, 280, 280];
const fullWidth = 580;
const gap = 24;
/** By number of texts: the labels to use. */
const usedFor = [[], [0], [0, 2], [0, 2, 3], [0, 1, 2, 3]];

const line = (role: TextRole = 'noteOnLacquer') => label(role, '', { maxWidth: fullWidth });

const layout = column(
  {
    img_own: skin('namePlate', fillParent),
    node_upper: row({ lab_own1: line('smallButton'), lab_own2: line() }, { gap }),
    node_lower: row({ lab_own3: line(), lab_own4: line() }, { gap }),
  },
  { width: 616, gap: 6, padding: [0, 14] },
);

/** The player's own entry below a list: up to four texts, the name first. */
export class OwnPlace extends piece(layout) {
  show(texts: readonly Text[]): void {
    const { lab_own1, lab_own2, lab_own3, lab_own4 } = this.ui;
    const used = usedFor[texts.length] ?? [];
    this.active = texts.length > 0;
    for (const [at, words] of [lab_own1, lab_own2, lab_own3, lab_own4].entries()) {
      const text = texts[used.indexOf(at)];
      words.active = text !== undefined;
      words.width = used.includes(at ^ 1) ? widths[at]! : fullWidth;
      if (text) words.say(...text);
    }
  }
}
