import { ports } from '../../core/ports';
import { scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { night } from './loadingParts';

/** The first picture, shown while the next screen loads. */
export class QVUILoading extends view('UI_LOADING', scene('Loading', { bgImage: night })) {
  protected override onOpened(): void {
    ports.open('UI_ONLINEUPDATE');
  }
}
