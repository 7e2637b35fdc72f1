import { fade, type Motion } from '../engine/motion';
import { time } from '../engine/time';
import type { UIID } from './registry';
import { type ScreenLayout, type View, view } from './view';

interface TimingOptions {
  /** Seconds until it closes by itself. By default it waits for a tap. */
  lasts?: number;
  /** Seconds until a tap anywhere closes it. By default no tap does. */
  tapFrom?: number;
}

/** Creates the base class of a short message. Those that aren't dialogs fade in and out by default. */
export function announcement<K extends UIID, N extends object>(
  id: K,
  layout: ScreenLayout<N>,
  { lasts, tapFrom }: TimingOptions,
): (abstract new () => View<N, K>) & { readonly uiId: K } {
  abstract class Announcement extends view(id, layout) {
    private canClose = false;

    override appear(): void {
      super.appear();
      if (lasts !== undefined) time.after(lasts, () => this.close(), this.scope);
      if (tapFrom !== undefined) time.after(tapFrom, () => this.allowTaps(), this.scope);
    }

    private allowTaps(): void {
      this.canClose = true;
      this.closeOnAnyTap();
    }

    protected override get closesOnOutsideTap(): boolean {
      return this.canClose;
    }

    protected override opening(): Motion | undefined {
      if (layout.isDialog) return super.opening();
      this.wrapper.opacity = 0;
      return fade(this.wrapper, 0.3, 255);
    }

    protected override closing(): Motion | undefined {
      return layout.isDialog ? super.closing() : fade(this.wrapper, 0.3, 0);
    }
  }
  return Announcement;
}
