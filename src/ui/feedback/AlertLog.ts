/*
 * Collects reported errors in one scrolling dialog. The reporter set by showErrors opens the
 * dialog for the first error, whose text arrives through the params, and passes later ones to
 * append while it is open. Equal texts are counted instead of repeated.
 */
import { ports } from '../../core/ports';
import { setReporter } from '../../engine/report';
import { label } from '../../widgets/build';
import { button } from '../../widgets/button';
import { scroll } from '../../widgets/scroll';
import { dialog } from '../frames';
import { screens } from '../screens';
import { view } from '../view';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_AlertLog: { content: string };
  }
}

const layout = dialog(
  'AlertLog',
  { title: 'alert_1', closes: false },
  {
    sv_content: scroll(
      { txt_content: label('note', '', { width: 600, lines: 0, align: 'start' }) },
      { width: 608, height: 420 },
    ),
    btn_confirm: button('alert_3', { width: 230 }),
  },
);

/** Shows errors with their stacks. Later errors are appended while it is open. */
export class AlertLog extends view('UI_AlertLog', layout) {
  /**
   * How often each text came. A Map keeps the order of first insertion, so a repeated error stays
   * in its place.
   */
  private readonly times = new Map<string, number>();

  protected override taps = this.onTaps({ btn_confirm: () => this.close() });

  protected override get closesOnOutsideTap(): boolean {
    return false;
  }

  /**
   * Takes the text from the params only once; another refresh would otherwise count the first
   * error again.
   */
  override refresh(): void {
    if (this.times.size === 0) this.append(this.params.content);
  }

  /**
   * Errors A, B and A again give "2 × A" followed by "B". The label is written anew each time,
   * because an earlier line may have changed its count.
   */
  append(content: string): void {
    this.times.set(content, (this.times.get(content) ?? 0) + 1);
    const all = [...this.times].map(([text, times]) => (times > 1 ? `${times} × ${text}` : text));
    this.ui.txt_content.text = all.join('\n\n');
  }
}

const describe = (error: unknown): string =>
  `ErrorMsg:\n${error instanceof Error ? `${error.message}\n${error.stack ?? ''}` : error}`;

/** From now on, reported errors are also shown to the player. */
export function showErrors(): void {
  // The reporter that was set before still gets each error first. Call showErrors once, as a
  // second call would wrap the first and count errors twice.
  const write = setReporter((error, where) => {
    write(error, where);
    // An error in the log itself would reopen it forever.
    if (where.endsWith('UI_AlertLog')) return;
    const open = screens.get('UI_AlertLog');
    if (open instanceof AlertLog) open.append(describe(error));
    else ports.open('UI_AlertLog', { content: describe(error) });
  });
}
