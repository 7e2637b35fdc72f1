import type { TextValues } from '../../core/phrases';
import { ports } from '../../core/ports';
import { fade, type Motion, moveBy, parallel, quadIn, to } from '../../engine/motion';
import { label, row, skin } from '../../widgets/build';
import { fillParent } from '../../widgets/part';
import { announcement } from '../announcement';
import { floating } from '../frames';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_Toast: { content: string; values?: TextValues };
  }
}

const layout = floating('Toast', {
  container: row(
    {
      img_bg: skin('toast', fillParent),
      lab_content: label('toast', '', { maxWidth: 560, lines: 2 }),
    },
    { padding: [36, 18], centerX: 0, centerY: 250 },
  ),
});

/** In seconds. Fades slowly, so that long messages can be read to the end. */
const fadeDuration = 0.9;

const showing = new Set<Toast>();

/** A short message that closes by itself. Earlier ones move up. */
export class Toast extends announcement('UI_Toast', layout, { lasts: 1.2 }) {
  override refresh(): void {
    const { lab_content: content } = this.ui;
    content.say(this.params.content, this.params.values);
    const { container } = this.ui;
    for (const { ui } of showing) ui.container.pin(undefined).y += container.height + 12;
    showing.add(this);
    this.scope.add(() => showing.delete(this));
  }

  protected override opening(): Motion {
    this.wrapper.opacity = 0;
    this.wrapper.y -= 16;
    return parallel(fade(this.wrapper, 0.12, 255), moveBy(this.wrapper, 0.12, 0, 16));
  }

  protected override closing(): Motion {
    return to(this.wrapper, fadeDuration, { opacity: 0 }, quadIn);
  }
}

ports.toast = (content, values) => ports.open('UI_Toast', { content, values });
