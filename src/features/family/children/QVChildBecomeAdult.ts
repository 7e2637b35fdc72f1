/*
 * Presents a grown child on a card with its picture, name, identity, mother and attributes.
 * `refresh` looks the child up by the id in the parameters and writes all the data, while `start`
 * plays the sound and brings in the light, the title and the edict in overlapping steps. The two
 * share only the parts of the layout: one sets contents, the other sets scales.
 */
import { formatRewardResourceNum } from '../../../core/numbers';
import { GameData } from '../../../core/services';
import { audioID } from '../../../core/soundIds';
import { backOut, quadOut, run, scale, to, wait } from '../../../engine/motion';
import { attributeLooks, attributeNames, attributeTypes } from '../../../game/attributes';
import { imgLocalePath } from '../../../game/paths';
import { announcement } from '../../../ui/announcement';
import { scene } from '../../../ui/frames';
import { group, label, picture, row, skin } from '../../../widgets/build';
import { halo } from '../../../widgets/halo';
import { fillParent, type Place } from '../../../widgets/part';
import { piece, use } from '../../../widgets/piece';

/**
 * Unlike an optional parameter, the id is required here: the card has no other way to choose a
 * child.
 */
declare module '../../../core/ports' {
  interface ScreenParams {
    UI_ChildBecomeAdult: { child_id: number };
  }
}

/**
 * Caption for each attribute kind, with the same keys that `refresh` reads from `attributeTypes`.
 */
const captions = { 1: 'child_69', 2: 'child_70', 3: 'child_71', 4: 'child_72' } as const;

const attribute = row(
  {
    img_icon: picture('', { size: [44, 44] }),
    lab_caption: label('body', '', { align: 'start', maxWidth: 150 }),
    lab_value: label('item', '', { align: 'start', maxWidth: 110 }),
  },
  { gap: 10 },
);

/**
 * Adds no behaviour to the row. It makes the layout usable four times, and `refresh` fills each
 * copy through its `ui`.
 */
class AttributeValue extends piece(attribute) {}

/**
 * Shortens the places on the edict, where the attributes form two columns, at 64 and 358, and two
 * rows, at 162 and 222.
 */
const at = (left: number, top: number): Place => ({ left, top });

const layout = scene('QVChildBecomeAdult', {
  img_gate: picture('scene/adult/gate', { centerX: 0, centerY: 0 }),
  img_light: halo({ size: 800, centerX: 0, centerY: 130 }),
  img_body: picture('', { size: [485, 780], centerX: 0, centerY: 74 }),
  img_title: picture(imgLocalePath('child/adult'), { centerX: 0, centerY: 530 }),
  node_edict: group(
    {
      img_edict: picture('scene/adult/edict', fillParent),
      node_who: row(
        {
          lab_name: label('name', '', { maxWidth: 300 }),
          node_identity: row(
            {
              img_identity: skin('badgeCount', fillParent),
              lab_identity: label('itemOnColor', '', { maxWidth: 220 }),
            },
            { padding: [20, 2] },
          ),
        },
        { centerX: 0, top: 44, gap: 18 },
      ),
      img_line: skin('line', { width: 560, height: 2, centerX: 0, top: 94 }),
      node_mother: row(
        {
          lab_motherCaption: label('body', 'child_67', { align: 'start', maxWidth: 110 }),
          lab_mother: label('item', '', { align: 'start', maxWidth: 150 }),
        },
        { ...at(68, 112), gap: 8 },
      ),
      node_total: row(
        {
          lab_totalCaption: label('body', 'child_68', { align: 'start', maxWidth: 190 }),
          lab_total: label('item', '', { align: 'start', maxWidth: 110 }),
        },
        { ...at(362, 112), gap: 8 },
      ),
      node_force: use(AttributeValue, at(64, 162)),
      node_intelligence: use(AttributeValue, at(358, 162)),
      node_politics: use(AttributeValue, at(64, 222)),
      node_charm: use(AttributeValue, at(358, 222)),
    },
    { width: 700, height: 330, centerX: 0, bottom: 22 },
  ),
});

/** In seconds. The card can't be closed before the light has appeared. */
const lightDuration = 1.2;

/** Presents a child that has passed its exam. */
export class QVChildBecomeAdult extends announcement('UI_ChildBecomeAdult', layout, {
  tapFrom: lightDuration,
}) {
  override refresh(): void {
    const { ui } = this;
    // A grown child is looked up in `MarriageProxy`, not in `ChildProxy`. If it isn't found, the
    // card keeps the contents it has.
    const adult = GameData.MarriageProxy.getChildInfo(this.params.child_id);
    if (!adult) return;
    // The path in the layout was worked out once, when the module was loaded. Asking again here
    // picks up a language chosen since then.
    ui.img_title.path = imgLocalePath('child/adult');
    ui.img_body.path = adult.getBody();
    // A child without a name gets a phrase in its place, so the card never shows a blank there.
    if (adult.name) ui.lab_name.text = adult.name;
    else ui.lab_name.say('child_59');
    ui.lab_identity.text = adult.identityName;
    ui.lab_mother.text = GameData.BeautyProxy.getBeautyTemplate(adult.beauty_id)?.name ?? '';
    ui.lab_total.text = formatRewardResourceNum(adult.attributeValue);
    // Paired with `attributeTypes` by index, so the order must stay force, intelligence, politics,
    // charm. A further kind would need its own entry here, or the lookup below would fail.
    const values = [ui.node_force, ui.node_intelligence, ui.node_politics, ui.node_charm];
    for (const [at, kind] of attributeTypes.entries()) {
      const { img_icon, lab_caption, lab_value } = values[at]!.ui;
      img_icon.path = attributeLooks[kind].icon;
      lab_caption.say(captions[kind]);
      // Two steps lead to the value: the kind gives the field's name, and that name gives the
      // number in `base_attribute`.
      lab_value.text = formatRewardResourceNum(adult.base_attribute[attributeNames[kind]]);
    }
  }

  override start(): void {
    const { img_light: light, img_title: ribbon, node_edict: edict } = this.ui;
    GameData.SoundProxy.playSound(audioID.get1, this.scope);
    // Each part is set to zero before its motion is started. The title and the edict wait first,
    // and would otherwise stand at full width until their turn.
    light.scale = 0;
    run(this.scope, scale(light, lightDuration, 1, quadOut));
    ribbon.scaleX = 0;
    // The title opens from 0.3 to 0.7 seconds and the edict from 0.5 to 0.9. Both are done before
    // the light ends at 1.2, which is also when a tap begins to count; keep later steps within
    // that time.
    run(this.scope, wait(0.3), to(ribbon, 0.4, { scaleX: 1 }, quadOut));
    edict.scaleX = 0;
    // `backOut` makes the edict open slightly too wide and spring back, while the title's
    // `quadOut` just slows to a stop.
    run(this.scope, wait(0.5), to(edict, 0.4, { scaleX: 1 }, backOut));
  }
}
