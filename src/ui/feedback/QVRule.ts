import { moduleSettings } from '../../game/modules';
import { column, label } from '../../widgets/build';
import { list } from '../../widgets/list';
import { piece } from '../../widgets/piece';
import { dialog } from '../frames';
import { view } from '../view';

declare module '../../core/ports' {
  interface ScreenParams {
    /** A row of `cfg_config`. */
    UI_RULE: { id: number };
  }
}

const width = 600;
const maxHeight = 760;

const section = column(
  {
    lab_title: label('heading', '', { width, lines: 0, align: 'start' }),
    lab_content: label('body', '', { width, lines: 0, align: 'start' }),
  },
  { gap: 8, width },
);

class Section extends piece(section) {
  /** Shows a title and a text, or only a text. */
  show([first = '', second = '']: string[]): void {
    this.ui.lab_title.active = second !== '';
    this.ui.lab_title.markup = first;
    this.ui.lab_content.markup = second || first;
  }
}

const layout = dialog(
  'QVUIRule',
  { title: 'help_1' },
  { rule: list(Section, { measured: true, gap: 24, width, height: maxHeight }) },
);

/** The rules of a feature. */
export class QVRule extends view('UI_RULE', layout) {
  override refresh(): void {
    const { help1 } = moduleSettings(this.params.id);
    const sections = help1.split('&&').map((each) => each.split('##'));
    const { rule } = this.ui;
    rule.show(sections, (cell, parts) => cell.show(parts));
    rule.height = Math.min(maxHeight, rule.content.height);
  }
}
