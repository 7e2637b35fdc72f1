import { group, label, picture, row, skin } from '../../widgets/build';
import { fillParent } from '../../widgets/part';

/** A group picture with a caption. */
export const clanPortrait = group(
  {
    img_portrait: picture('scene/clan/portrait', { centerX: 0, top: 0 }),
    node_said: row(
      { img_foot: skin('namePlate', fillParent), lab_portrait: label('plate', '', { maxWidth: 440 }) },
      { centerX: 0, bottom: 0, padding: [24, 3] },
    ),
  },
  { width: 616, height: 232 },
);
