/*
 * Sets up the city half of the main scene. A tap on a locked building zooms in on it and opens the
 * details of what unlocks it, and the back handler given to that screen undoes the zoom.
 */
import { cityScene } from '../../art/places/city';
import { ports } from '../../core/ports';
import type { Building } from '../../parts/Building';
import type { Moving } from '../../parts/moving';
import { zoomToReference } from '../../ui/nodes';
import { Half } from './Half';

const movingObjects: Moving[] = [
  { bit: 'cloud', layer: 0.5, x: 180, y: 80 },
  { bit: 'cloud', layer: 0.5, x: 700, y: 30, size: 0.7 },
  { bit: 'crane', layer: 0.5, x: 500, y: 100, size: 0.8 },
  { bit: 'lantern', layer: 1, x: 770, y: 610 },
  { bit: 'lantern', layer: 1, x: 1016, y: 610 },
];

/** Zoom on a locked building, and the building's offset from the center of the screen. */
const closeUp = { scale: 2, offset: { y: 140 } };

export class QVMainCity extends Half {
  private isZoomedIn = false;

  constructor() {
    super(cityScene, 'city', 'QV_city_btn', movingObjects);
  }

  /** Zooms in on the building, and shows what unlocks it. */
  protected override onLockedTap(building: Building, feature: number): void {
    // The flag is cleared only when the zoom back has ended. A second zoom before that would take
    // the enlarged scale for the one to return to.
    if (this.isZoomedIn) return;
    this.isZoomedIn = true;
    // Read before zooming, because the back handler needs the original scale.
    const { scaleX: scale } = this;
    const before = zoomToReference(this, building, closeUp);
    const done = () => {
      this.isZoomedIn = false;
    };
    const backHandler = () => void zoomToReference(this, building, { scale, to: before, done });
    ports.open('UI_FeatureUnlockDetail', { feature_id: feature, backHandler });
  }
}
