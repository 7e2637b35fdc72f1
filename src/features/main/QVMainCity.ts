import { cityScene } from '../../art/places';
import type { Moving } from '../../parts/moving';
import { Half } from './Half';

const life: Moving[] = [
  { bit: 'cloud', layer: 0.5, x: 180, y: 80 },
  { bit: 'cloud', layer: 0.5, x: 700, y: 30, size: 0.7 },
  { bit: 'crane', layer: 0.5, x: 500, y: 100, size: 0.8 },
  { bit: 'lantern', layer: 1, x: 770, y: 610 },
  { bit: 'lantern', layer: 1, x: 1016, y: 610 },
];

/** The capital. */
export class QVMainCity extends Half {
  constructor() {
    super(cityScene, 'city', 'QV_city_btn', life);
  }
}
