/*
 * Draws a child from the `ChildShare` that a message carries: portrait, name, mother, intimacy,
 * level and attribute. Nearly everything is taken from the message as it was sent; the mother
 * arrives as an id and is looked up in the reader's templates. Whether the child is an adult
 * decides both the portrait and the meaning of `lv`.
 */
import { GameData } from '../../core/services';
import { childAdultBody, childBabyBody, childBody } from '../../game/paths';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { grid, label, row } from '../../widgets/build';
import type { ChildShare } from './content';
import { belowStage, stage } from './stage';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ShareChild: { data: ChildShare };
  }
}

const about = (key: string) => label('note', key);
const answer = () => label('item', '', { maxWidth: 170, align: 'start' });
const fact = { gap: 8, width: 290, height: 44 };

const layout = dialog(
  'QVUIShareChild',
  { title: 'share_19', gap: 20, ...belowStage },
  {
    ...stage({ view: 'scene/wishtree', viewTop: -396, size: [442, 710], centerX: 0, frame: 6 }),
    lab_name: label('name', '', { maxWidth: 560 }),
    node_facts: grid(
      {
        node_mother: row({ lab_motherName: about('share_22'), lab_mother: answer() }, fact),
        node_intimacy: row({ lab_intimacyName: about('share_13'), lab_intimacy: answer() }, fact),
        node_level: row({ lab_levelName: about('share_20'), lab_level: answer() }, fact),
        node_attribute: row({ lab_attributeName: about('share_21'), lab_attribute: answer() }, fact),
      },
      { columns: 2, gap: 12 },
    ),
  },
);

/**
 * Adulthood is tested first, so `isBaby` counts for children who are not adults. Babies share one
 * picture, whatever their figure or sex.
 */
function bodyOf({ childIsAdult, isBaby, lv, figure_id, sex }: ChildShare): string {
  if (childIsAdult) return childAdultBody(lv, sex);
  return isBaby ? childBabyBody : childBody(figure_id, sex);
}

/** A child shown in the chat. */
export class QVShareChild extends view('UI_ShareChild', layout) {
  override refresh(): void {
    const { ui } = this;
    const { data: child } = this.params;
    ui.img_figure.path = bodyOf(child);
    ui.lab_name.text = child.name;
    // An unknown mother gives an empty text; the rest of the card is still drawn.
    ui.lab_mother.text = GameData.BeautyProxy.getBeautyTemplate(child.parent)?.name ?? '';
    ui.lab_intimacy.text = String(child.intimacy);
    ui.lab_attribute.text = String(child.attribute);
    // For an adult `lv` selects a phrase, so 3 uses `childadulttype_3`. For a child it is a level
    // shown with its maximum, such as 4 and 10.
    if (child.childIsAdult) ui.lab_level.say(`childadulttype_${child.lv}`);
    else ui.lab_level.say('share_8', [child.lv, child.max_lev]);
  }
}
