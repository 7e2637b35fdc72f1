/*
 * Shows a picture with a title and a story on a strip of paper, in front of a halo. The id in the
 * parameters picks a row of the firstShows table, and refresh copies its cells into the otherwise
 * empty widgets.
 */
import { featureUnlockDeclarationBg } from '../../game/paths';
import { announcement } from '../../ui/announcement';
import { popup } from '../../ui/frames';
import { column, label, picture, skin } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { tones } from '../../widgets/roles';
import { firstShows } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_FeatureUnlockPicture: { id: number };
  }
}

const layout = popup('QVUIFeatureunlockPicture', {
  img_light: halo({ size: 900, centerX: 0, centerY: 120 }),
  img_bg: picture('', { centerX: 0, centerY: 120 }),
  node_paper: column(
    {
      img_paper: skin('strip', fillParent),
      lab_name: label('name', '', { width: 560, color: tones.proud }),
      lab_content: label('story', '', { width: 560, lines: 0 }),
    },
    { centerX: 0, centerY: -230, width: 640, padding: [32, 26], gap: 12 },
  ),
});

/** Introduces a place that the player enters for the first time. */
export class FeatureUnlockPicture extends announcement('UI_FeatureUnlockPicture', layout, { tapFrom: 0.42 }) {
  override refresh(): void {
    const row = firstShows.get(this.params.id);
    // An id without a row leaves the picture and both texts empty.
    if (!row) return;
    // The cell holds only the icon's part of the path; the helper builds the full one.
    this.ui.img_bg.path = featureUnlockDeclarationBg(row.openshow_icon);
    this.ui.lab_name.text = row.openshow_title;
    this.ui.lab_content.text = row.description;
  }
}
