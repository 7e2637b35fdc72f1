import { ports } from '../../core/ports';
import { floating } from '../../ui/frames';
import { view } from '../../ui/view';
import { night } from './loadingParts';

/** The first picture, while the rest is still on its way. */
export class QVUILoading extends view('UI_LOADING', floating('Loading', { bgImage: night })) {
  protected override onOpened(): void {
    ports.open('UI_ONLINEUPDATE');
  }
}
