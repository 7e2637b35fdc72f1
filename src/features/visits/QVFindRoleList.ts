/*
 * Shows who lives in one house of the street, over the scene of that house. `refresh` takes the
 * house id from the parameters, looks up its residents in `people` and hands those with a name to
 * the list, which fills a `RoleCell` for each. Names, texts and pictures come from `describe`, so
 * beauties appear with the data of their own records.
 */
import { imgFilePath } from '../../game/paths';
import { view } from '../../ui/view';
import { clip, column, cutout, group, label, picture, row, skin } from '../../widgets/build';
import { pictureButton } from '../../widgets/button';
import { halo } from '../../widgets/halo';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { describe } from './meetings';
import { people, type Resident } from './tables';

/**
 * Shared by description and way, which thereby keep the width of the title above them.
 */
const words = { width: 256, lines: 0 };

/**
 * The picture is wider than the cell, so its frame reaches out 90 on both sides: 286 + 180 = 466
 * leaves room for 461. The frame ends 306 above the bottom while the paper is 312 high, and this
 * overlap of 6 avoids a gap between them.
 */
const person = group(
  {
    node_role: cutout(
      { img_role: picture('', { size: [461, 740], centerX: 0, top: 0 }) },
      { left: -90, right: -90, top: 0, bottom: 306 },
    ),
    node_paper: group(
      {
        img_paper: skin('strip', fillParent),
        node_name: row(
          { img_name: skin('namePlate', fillParent), lab_name: label('plate', '', { maxWidth: 236 }) },
          { centerX: 0, top: -32, height: 56, padding: [20, 0] },
        ),
        node_words: column(
          {
            lab_title: label('heading', '', { width: 256, lines: 2, color: tones.proud }),
            lab_desc: label('body', '', words),
            lab_way: label('note', '', words),
          },
          { centerX: 0, top: 36, gap: 8 },
        ),
      },
      { left: 0, right: 0, bottom: 0, height: 312 },
    ),
  },
  { width: 286, height: 850 },
);

class RoleCell extends piece(person) {
  /**
   * Sets every changing part on each call, including the visibility of the way, so nothing remains
   * of a resident shown earlier in the same cell.
   */
  show(resident: Resident): void {
    const { ui } = this;
    const { name, identity, description, way, picture } = describe(resident);
    ui.img_role.path = picture;
    ui.lab_name.text = name;
    ui.lab_title.text = identity;
    ui.lab_desc.text = description;
    // Only beauties can have a way; `describe` returns an empty one for everybody else.
    ui.lab_way.active = way !== '';
    ui.lab_way.say('find_36', { desc: way });
  }
}

/** Not built with `dialog`, since the house itself is the frame. */
const layout = {
  node: 'QVUIFindIRoleList',
  isDialog: true,
  ...group(
    {
      img_frame: skin('panel', fillParent),
      node_house: clip(
        {
          img_bg: picture('', { top: -40, centerX: 0 }),
          img_light: halo({ size: 900, centerX: 0, top: -120, opacity: 90 }),
          list_roles: list(RoleCell, {
            rows: 1,
            gap: 14,
            padding: 20,
            left: 0,
            right: 0,
            bottom: 22,
            height: 850,
          }),
        },
        { left: 6, right: 6, top: 6, bottom: 6, shape: { radius: 12 } },
      ),
      node_title: row(
        { img_plate: skin('plate', fillParent), lab_house: label('title', '', { maxWidth: 400 }) },
        { centerX: 0, top: -38, height: 76, padding: [75, 0] },
      ),
      btn_close: pictureButton('skin/close', { right: -14, top: -28 }),
    },
    { width: 680, height: 1060, centerX: 0, centerY: -10 },
  ),
};

export class QVFindRoleList extends view('UI_FindRoleList', layout) {
  override refresh(): void {
    const { id } = this.params;
    const residents = people.with('house_id', id);
    this.ui.img_bg.path = imgFilePath(`vamdo/find/scene/${id}`);
    // Taken from the unfiltered rows, so a house whose residents all lack a name still gets its
    // title. An unknown id gives an empty title and an empty list.
    this.ui.lab_house.text = residents[0]?.house_name ?? '';
    this.ui.list_roles.show(
      residents.filter((resident) => describe(resident).name !== ''),
      (cell, resident) => cell.show(resident),
    );
  }
}
