/*
 * Presents a newly married couple on a wedding stage and collects the gifts of the marriage.
 * Refreshing fills the pictures and plates from the child's data, while starting sets off the
 * light and the movement of the couple. Once the card is open, the gifts are requested without
 * holding up the presentation. Their flight can therefore begin after the card is gone, and the
 * code allows for that.
 */
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { quadOut, run, scale, to } from '../../../engine/motion';
import { announcement } from '../../../ui/announcement';
import { scene } from '../../../ui/frames';
import { screens } from '../../../ui/screens';
import { column, group, label, picture, skin } from '../../../widgets/build';
import { halo } from '../../../widgets/halo';
import { fillParent, type Place } from '../../../widgets/part';
import { piece, use } from '../../../widgets/piece';
import type { ChildAdultInfo, ChildAdultPartnerInfo } from './adults';
import { introduce } from './introduce';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_MarriageSuccess: { child_id: number };
  }
}

const line = { maxWidth: 296 };

const plate = group(
  {
    img_plate: skin('namePlate', fillParent),
    node_lines: column(
      {
        lab_name: label('plate', '', line),
        lab_father: label('noteOnLacquer', '', line),
        lab_attribute: label('plate', '', line),
      },
      { centerX: 0, centerY: 0, gap: 4 },
    ),
  },
  { width: 330, height: 152 },
);

class SpousePlate extends piece(plate) {
  show(who: ChildAdultInfo | ChildAdultPartnerInfo): void {
    introduce(this.ui, who);
  }
}

/**
 * The return type keeps `size` a pair; without it, TypeScript would infer an array of any length.
 * The offsets -156 and 156 place the two figures symmetrically around the centre.
 */
const figure = (centerX: number): Place & { size: [number, number] } => ({
  size: [448, 720],
  centerX,
  centerY: 2,
});

const layout = scene('QVMarriageSuccess', {
  img_hall: picture('scene/wedding/hall', { centerX: 0, centerY: 0 }),
  img_light: halo({ size: 900, centerX: 0, centerY: 120 }),
  img_drape: picture('scene/wedding/drape', { centerX: 0, top: 0 }),
  img_joy: picture('scene/wedding/joy', { size: [190, 190], centerX: 0, centerY: 372 }),
  img_adult: picture('', figure(-156)),
  img_partner: picture('', figure(156)),
  img_silk: picture('scene/wedding/silk', { centerX: 0, centerY: -36 }),
  node_adult: use(SpousePlate, { left: 20, centerY: -432 }),
  node_partner: use(SpousePlate, { right: 20, centerY: -432 }),
});

/** In seconds. The card can't be closed before the light has appeared. */
const lightDuration = 1.2;
/** Distance that the couple moves in from both sides. */
const slideDistance = 24;

/** Presents a marriage, and claims its gifts. */
export class QVMarriageSuccess extends announcement('UI_MarriageSuccess', layout, {
  tapFrom: lightDuration,
}) {
  override refresh(): void {
    const { ui } = this;
    const adult = GameData.MarriageProxy.getChildInfo(this.params.child_id);
    if (!adult) return;
    ui.img_adult.path = adult.getBody();
    ui.node_adult.show(adult);
    // The child is already drawn at this point, so a missing partner leaves just the other half
    // without content.
    if (!adult.partner) return;
    ui.img_partner.path = adult.partner.getBody();
    ui.node_partner.show(adult.partner);
  }

  override start(): void {
    const { img_light: light, img_adult: adult, img_partner: partner } = this.ui;
    // The scale is set to 0 before the motion starts, because the motion names only its target of
    // 1.
    light.scale = 0;
    run(this.scope, scale(light, lightDuration, 1, quadOut));
    // The signs point away from the centre: the child on the left starts further left, the partner
    // further right. `as const` keeps each entry a pair of a picture and a number.
    for (const [each, way] of [
      [adult, -slideDistance],
      [partner, slideDistance],
    ] as const) {
      // The resting place must be read before the picture is shifted, as it is the target of the
      // motion. With x at 200, the child starts at 176 and the partner at 224, and both return to
      // 200 in their own case.
      const { x } = each;
      each.x = x + way;
      run(this.scope, to(each, 0.5, { x }, quadOut));
    }
  }

  protected override onOpened(): void {
    screens.closeLayer(['Dialog'], ['UI_MarriageSuccess']);
    void this.collect();
  }

  /** Shows the gifts even if the player has closed the card before they arrive. */
  private async collect(): Promise<void> {
    // The picture is taken from the layout before the wait. Whether it still exists is checked
    // after the wait, because the card may close in between; the gifts then fly without a starting
    // picture.
    const { img_silk: from } = this.ui;
    const gifts = await GameData.MarriageProxy.requestGetReward(this.params.child_id);
    ports.flyItems(gifts, from.isValid ? from : undefined);
  }
}
