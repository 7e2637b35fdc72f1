/*
 * Builds three windows around a dispatch: a voyage after sending, a table of rewards by place, and
 * the gains once a reward is paid. The voyage needs no data, and the preview takes its rows from
 * the configured tables by the matter's type. The gains come from the matter's state in
 * CabinetProxy, so the reward has to be known there for the window to be filled.
 */
import { phrase, type Text } from '../../../core/phrases';
import { GameData } from '../../../core/services';
import { audioID } from '../../../core/soundIds';
import { moveBy, repeat, run, sequence, smooth } from '../../../engine/motion';
import { HeroFace } from '../../../parts/HeroFace';
import { rankedDialog } from '../../../parts/rankedDialog';
import { announcement } from '../../../ui/announcement';
import { dialog, scene } from '../../../ui/frames';
import { group, label, picture, row, skin } from '../../../widgets/build';
import { halo } from '../../../widgets/halo';
import { itemCell } from '../../../widgets/itemCell';
import { list } from '../../../widgets/list';
import { fillParent } from '../../../widgets/part';
import { piece, use } from '../../../widgets/piece';
import { matters, type PlaceReward, placeRewards } from './tables';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_CabinetDispatchSuccess: object;
  }
}

const voyage = scene('QVCabinetDispatchSuccess', {
  img_scene: picture('scene/voyage', { centerX: 0, centerY: 0 }),
  img_barge: picture('scene/voyage/barge', { centerX: -30, centerY: 46 }),
  node_words: row(
    { img_plate: skin('plate', fillParent), lab_words: label('title', 'cabinet_35', { maxWidth: 540 }) },
    { centerX: 0, centerY: 410, padding: [70, 20] },
  ),
});

export class QVCabinetDispatchSuccess extends announcement('UI_CabinetDispatchSuccess', voyage, {
  lasts: 3,
  tapFrom: 1,
}) {
  override start(): void {
    const { img_barge } = this.ui;
    // The drift takes 3.5 seconds while the announcement lasts 3, so the barge is still moving
    // when the window goes.
    run(this.scope, moveBy(img_barge, 3.5, 70, 0));
    // Rocks the barge while it drifts. The two moves cancel out, +3 and then -3, so repeating them
    // doesn't shift it over time.
    run(
      this.scope,
      repeat(sequence(moveBy(img_barge, 0.8, 0, 3, smooth), moveBy(img_barge, 0.8, 0, -3, smooth))),
    );
    GameData.SoundProxy.playSound(audioID.boat, this.scope);
  }
}

/**
 * A function, so the phrase is looked up at the time of use and not while the module loads.
 */
const bookExp = (): string => phrase('resource_book_exp');

export const QVCabinetRewardPreview = rankedDialog('UI_CabinetRewardPreview', {
  node: 'QVCabinetRewardPreview',
  title: 'cabinet_22',
  note: 'cabinet_23',
  places: 'cabinet_39',
  columns: [
    {
      title: 'cabinet_40',
      // Returns a phrase id with its arguments, leaving the wording and order to the phrase.
      content: ({ item_id, number }: PlaceReward): Text => [
        'cabinet_38',
        [GameData.ItemProxy.getItemName(item_id), number],
      ],
    },
    { title: 'cabinet_41', content: ({ book_exp }): Text => ['cabinet_38', [bookExp(), book_exp]] },
  ],
  // An unknown matter falls back to type 0, which lies outside the types 1 to 3 in use.
  rows: ({ event_id }) => placeRewards.with('event_type', matters.get(event_id)?.event_type ?? 0),
});

/**
 * `box_item` and `face_hero` share the left end of the row; `refresh` shows one of them per row.
 */
const gainLayout = group(
  {
    img_row: skin('row', fillParent),
    box_item: itemCell(84, { left: 16, centerY: 0 }),
    face_hero: use(HeroFace, { left: 10, centerY: 0 }),
    lab_gain: label('item', '', { left: 128, centerY: 0, width: 440, align: 'start' }),
  },
  { width: 600, height: 112 },
);
class GainRow extends piece(gainLayout) {}

const rewardLayout = dialog(
  'QVCabinetRewardSuccess',
  { title: 'cabinet_51', closes: false },
  {
    img_light: halo({ size: 1150, centerX: 0, centerY: 0, z: -1 }),
    lab_desc: label('heading', '', { width: 600, lines: 2 }),
    list_gain: list(GainRow, { gap: 10, width: 616, maxHeight: 740 }),
  },
);

export class QVCabinetRewardSuccess extends announcement('UI_CabinetRewardSuccess', rewardLayout, {
  tapFrom: 2,
}) {
  override start(): void {
    GameData.SoundProxy.playSound(audioID.get_activty_reward, this.scope);
  }

  override refresh(): void {
    const { CabinetProxy, HeroProxy, ItemProxy } = GameData;
    // The empty object lets the destructuring work when the matter isn't found; `reward` is then
    // undefined and the window is left as it is.
    const { reward, own, rank } = CabinetProxy.getEventStatusInfo(this.params.event_id) ?? {};
    if (!reward) return;
    const { item_id, number, book_exp } = reward;
    this.ui.lab_desc.say('cabinet_50', [rank ?? 0]);
    // The leading `undefined` stands for the item, and the heroes follow. Two heroes sent give
    // three rows: the item and one for each hero.
    this.ui.list_gain.show([undefined, ...(own?.hero_brief ?? [])], ({ ui }, hero) => {
      // Both flags are set for every row, so a cell shows the right one of the two whatever it
      // held before.
      ui.box_item.active = !hero;
      ui.face_hero.active = hero !== undefined;
      if (!hero) {
        ui.box_item.show({ icon: `image/vamdo/items/${item_id}`, quality: 5 });
        ui.lab_gain.say('cabinet_52', [ItemProxy.getItemName(item_id), number]);
        return;
      }
      const template = HeroProxy.getHeroTemplate(hero.hero_id);
      ui.face_hero.show({ heroID: hero.hero_id, peerageLv: hero.peerage_lv, template });
      // Each hero's row names the full `book_exp`, since it's granted per hero and not divided
      // among them.
      ui.lab_gain.say('cabinet_53', [template?.name ?? '', bookExp(), book_exp]);
    });
  }
}
