/*
 * Builds a popup with three tabs above one shared page area and puts the matching page into that
 * area when a tab is chosen. Tab captions and pages are linked only by position, so their order
 * has to agree. The pages are constructed without arguments and receive no data from the popup.
 */
import { popup } from '../../ui/frames';
import { view } from '../../ui/view';
import { group, label, picture, skin } from '../../widgets/build';
import { pictureButton } from '../../widgets/button';
import { pages } from '../../widgets/pages';
import { fillParent } from '../../widgets/part';
import { tabs } from '../../widgets/tabs';
import { ArrestPage } from './ArrestPage';
import { FoesPage } from './FoesPage';
import { VisitsPage } from './VisitsPage';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_YaMenVisit: object;
    UI_YaMenTz: object;
    UI_YaMenFc: object;
    UI_YaMenZb: object;
  }
}

const layout = popup('QVYaMenVisit', {
  node_book: group(
    {
      img_scribe: picture('scene/grudges/scribe', { centerX: 0, top: 0 }),
      img_book: picture('scene/grudges/book', { centerX: 0, top: 264 }),
      node_title: group(
        {
          img_title: skin('plate', fillParent),
          lab_title: label('title', 'yamen_142', { centerX: 0, centerY: 0, maxWidth: 330 }),
        },
        { centerX: 0, top: 250, width: 470, height: 76 },
      ),
      btn_close: pictureButton('skin/close', { right: 0, top: 250 }),
      tab_page: tabs(['yamen_143', 'yamen_144', 'yamen_145'], { centerX: 0, top: 346, width: 620 }),
      node_page: pages({ left: 44, right: 44, top: 420, bottom: 56 }),
    },
    { width: 712, height: 1164, centerX: 0, centerY: 0 },
  ),
});

/** The book of grudges: visits, foes and arrests. */
export class QVYaMenVisit extends view('UI_YaMenVisit', layout) {
  override start(): void {
    const { tab_page } = this.ui;
    tab_page.onSelect = (index) => this.showPage(index);
    // Called directly, so the first page doesn't depend on the tabs reporting a selection at the
    // start.
    this.showPage(0);
  }

  private showPage(index: number): void {
    const { node_page } = this.ui;
    // Passes a factory instead of a finished page. Any index other than 0 or 1 ends at ArrestPage,
    // so a fourth tab would need a branch of its own here.
    if (index === 0) node_page.show('UI_YaMenTz', () => new VisitsPage());
    else if (index === 1) node_page.show('UI_YaMenFc', () => new FoesPage());
    else node_page.show('UI_YaMenZb', () => new ArrestPage());
  }
}
