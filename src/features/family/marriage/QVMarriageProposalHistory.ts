/*
 * Ranks the families of the children's spouses by the number of marriages with them. The ranking
 * is computed from the married children on each refresh, so nothing has to be kept in step with
 * new marriages.
 */
import { GameData } from '../../../core/services';
import { descending, sortBy } from '../../../core/sort';
import { rankedList } from '../../../parts/rankedList';
import { fullScreen } from '../../../ui/frames';
import { view } from '../../../ui/view';
import { group, label, picture, skin } from '../../../widgets/build';
import { fillParent } from '../../../widgets/part';

interface Family {
  /**
   * Identifies the family. Names aren't used as the key, so two parents with the same name stay
   * separate.
   */
  rid: number;
  name: string;
  marriages: number;
}

/** Returns the families that the children have married into, the most frequent first. */
function families(): Family[] {
  const byRole = new Map<number, Family>();
  for (const { partner } of GameData.MarriageProxy.getMarriedChildInfos()) {
    if (!partner) continue;
    // The name comes from the first spouse found for a role; later ones only raise the count.
    const family = byRole.get(partner.rid) ?? { rid: partner.rid, name: partner.parent_name, marriages: 0 };
    family.marriages++;
    byRole.set(partner.rid, family);
  }
  // The role id settles ties, which keeps the order independent of the order of the children.
  // Spouses of the roles 7, 3, 7, 3 and 9 give two marriages each for 3 and 7, then one for 9.
  return sortBy(
    byRole.values(),
    descending(({ marriages }) => marriages),
    ({ rid }) => rid,
  );
}

const layout = fullScreen(
  'QVMarriageProposalHistory',
  { title: 'marriage_35' },
  {
    img_feast: picture('scene/relatives', { centerX: 0, top: 106 }),
    // A pattern of the tablecloth, which a longer list covers.
    img_joy: picture('scene/wedding/joy', { size: [400, 400], centerX: 0, bottom: 140, opacity: 120 }),
    list_families: rankedList<Family>(
      {
        columns: [
          { title: 'marriage_52', share: 3, content: ({ name }) => name },
          { title: 'marriage_53', share: 2, as: 'number', content: ({ marriages }) => marriages },
        ],
        places: 'marriage_51',
        empty: 'marriage_56',
        headings: 'itemOnColor',
        rowWidth: 672,
      },
      { left: 0, right: 0, top: 500, bottom: 76 },
    ),
    node_note: group(
      {
        img_note: skin('footer', fillParent),
        lab_note: label('itemOnColor', 'marriage_50', { centerX: 0, centerY: 0, maxWidth: 660 }),
      },
      { left: 0, right: 0, bottom: 0, height: 76 },
    ),
  },
);

/** Lists the families that the children have married into. */
export class QVMarriageProposalHistory extends view('UI_MarriageProposalHistory', layout) {
  override refresh(): void {
    const all = families();
    // The pattern is hidden along with the last row, so that it doesn't lie behind the text for an
    // empty list.
    this.ui.img_joy.active = all.length > 0;
    this.ui.list_families.show(all);
  }
}
