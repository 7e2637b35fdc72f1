import type { EditBox, Editor } from './editBox';
import { stage } from './stage';

/** Overlays the box with an input element, for on-screen keyboards and IMEs. */
export class BrowserEditor implements Editor {
  constructor(private readonly canvas: HTMLCanvasElement) {}

  begin(box: EditBox): void {
    if (box.isEditing) return;
    const { rules, label } = box;
    const [sideways, above] = rules.padding ?? [0, 0];
    const field = document.createElement(rules.lines && rules.lines > 1 ? 'textarea' : 'input');
    if (field instanceof HTMLInputElement) field.type = rules.isPassword ? 'password' : 'text';
    field.value = box.text;
    field.inputMode = { text: 'text', number: 'numeric', email: 'email' }[rules.keyboard ?? 'text'];
    if (rules.maxLength) field.maxLength = rules.maxLength;
    field.dir = 'auto';
    field.autocomplete = 'off';
    const place = () => {
      this.canvas.style.translate = '';
      const { left, top, width } = this.canvas.getBoundingClientRect();
      const scale = width / stage.width;
      const area = box.worldBox;
      // Phones zoom into fields with smaller text, so enlarge the field and scale it down.
      const letters = label.style.size * scale;
      const shrink = Math.min(1, letters / 16);
      const pixels = (length: number) => `${(length * scale) / shrink}px`;
      Object.assign(field.style, {
        position: 'fixed',
        boxSizing: 'border-box',
        left: `${left + area.x * scale}px`,
        top: `${top + (stage.height - area.y - area.height) * scale}px`,
        width: pixels(area.width),
        height: pixels(area.height),
        transform: `scale(${shrink})`,
        transformOrigin: '0 0',
        fontSize: pixels(label.style.size),
        lineHeight: rules.lines && rules.lines > 1 ? pixels(label.style.line) : 'normal',
        fontFamily: '"Noto Sans SC","Noto Sans Arabic",sans-serif',
        // Labels align to the side where the scene starts, whatever their text.
        textAlign: box.isMirrored ? 'right' : 'left',
        color: label.style.color,
        background: 'transparent',
        border: '0',
        outline: '0',
        padding: `${pixels(above)} ${pixels(sideways)}`,
        resize: 'none',
      });
      this.keepAboveKeyboard(field);
    };
    const end = () => {
      stageSize.disconnect();
      for (const change of ['resize', 'scroll']) visualViewport?.removeEventListener(change, place);
      box.enabledScope.drop(leave);
      field.remove();
      this.canvas.style.translate = '';
      // A phone that has moved the page out of the keyboard's way may leave it there.
      scrollTo(0, 0);
      if (box.isValid) box.isEditing = false;
    };
    field.addEventListener('input', () => box.type(field.value));
    field.addEventListener('keydown', (event) => {
      if (
        event instanceof KeyboardEvent &&
        event.key === 'Enter' &&
        !event.isComposing &&
        field instanceof HTMLInputElement
      )
        field.blur();
      event.stopPropagation();
    });
    // Escape would ask to leave the game, but it also ends the composition of Chinese characters.
    field.addEventListener('keyup', (event) => event.stopPropagation());
    field.addEventListener('blur', end, { once: true });
    const leave = box.enabledScope.add(() => field.blur());
    // A phone may report its keyboard before it moves the page.
    for (const change of ['resize', 'scroll']) visualViewport?.addEventListener(change, place);
    // The stage adapts to the window after these events.
    const stageSize = new ResizeObserver(place);
    stageSize.observe(this.canvas);
    document.body.append(field);
    box.isEditing = true;
    place();
    field.focus();
  }

  /** Moves the stage up if the on-screen keyboard would cover the field. */
  private keepAboveKeyboard(field: HTMLElement): void {
    const visible = visualViewport ? visualViewport.offsetTop + visualViewport.height : innerHeight;
    const hidden = field.getBoundingClientRect().bottom + 16 - visible;
    if (hidden <= 0) return;
    this.canvas.style.translate = `0 ${-hidden}px`;
    field.style.top = `${Number.parseFloat(field.style.top) - hidden}px`;
  }
}
