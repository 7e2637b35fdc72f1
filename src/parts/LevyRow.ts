/*
 * Presents one office and what a single collection from it brings. `show` maps the type to its
 * pictures, phrases and resource through `looks`, and reads the player's attributes and the yield
 * from the proxies. The number of collections left decides the rest: above zero, the row offers
 * `btn_get` and shows number and cap; at zero, it offers `btn_add` and shows the waiting time. The
 * time is computed once per call, so it moves on only when `show` runs again.
 */
import { formatDuration } from '../core/clock';
import { formatResourceNum } from '../core/numbers';
import { GameData } from '../core/services';
import type { BusinessType } from '../features/offices/business/rules';
import { imgFilePath, lanCommonPath, resourcesIcon } from '../game/paths';
import { group, label, picture, row, skin } from '../widgets/build';
import { button } from '../widgets/button';
import { fillParent } from '../widgets/part';
import { piece } from '../widgets/piece';

/**
 * Keyed by the office type, 1 to 3. `attributeOf` depends on the same numbers.
 */
const looks = {
  1: {
    background: 'maoyi_pic',
    sign: 'title_maoyi',
    attribute: 'manage_19',
    expected: 'manage_28',
    resource: 'money',
  },
  2: {
    background: 'zhengliang_pic',
    sign: 'title_zhenliang',
    attribute: 'manage_20',
    expected: 'manage_28',
    resource: 'rice',
  },
  3: {
    background: 'zhenbin_pic',
    sign: 'title_mubin',
    attribute: 'manage_21',
    expected: 'manage_29',
    resource: 'soldier',
  },
} as const;

const caption = { maxWidth: 116 };
const amount = { maxWidth: 90 };

const rowLayout = group(
  {
    img_place: picture('', { size: [720, 330], top: 0, centerX: 0 }),
    img_title: picture('', { left: 16, top: 12 }),
    node_times: row(
      { img_times: skin('pill', fillParent), lab_times: label('numberOnLacquer') },
      { right: 16, top: 12, padding: [22, 5] },
    ),
    img_paper: skin('strip', { left: 14, right: 14, bottom: 10, height: 96 }),
    node_skill: row(
      { lab_skill: label('note', '', caption), lab_value: label('note', '', amount) },
      { left: 38, bottom: 60, gap: 6 },
    ),
    node_cost: row(
      { lab_cost: label('note', 'manage_30', caption), lab_rice: label('note', '', amount) },
      { left: 262, bottom: 60, gap: 6 },
    ),
    node_gain: row(
      {
        lab_expected: label('heading'),
        img_gain: picture('', { size: [40, 40] }),
        lab_gain: label('number'),
      },
      { left: 38, bottom: 20, gap: 8 },
    ),
    btn_get: button('manage_18_button', {
      kind: 'secondary',
      width: 190,
      right: 32,
      bottom: 20,
      sound: 'none',
    }),
    btn_add: button('manage_10', { kind: 'quiet', width: 190, right: 32, bottom: 20, hidden: true }),
  },
  { width: 720, height: 330 },
);

const attributeOf = (type: BusinessType): number => {
  const { brains, politics, charm } = GameData.UserProxy.userInfo;
  // The order of the array carries the meaning: type 1 reads index 0, `brains`, and type 3 reads
  // index 2, `charm`. The `!` holds as long as the types run from 1 to 3.
  return [brains, politics, charm][type - 1]!;
};

/** An office that collects money, rice or soldiers, with the yield of one collection. */
export class LevyRow extends piece(rowLayout) {
  show(type: BusinessType): void {
    const { ui } = this;
    const { ManageProxy, UserProxy } = GameData;
    const { background, sign, attribute, expected, resource } = looks[type];
    ui.img_place.path = imgFilePath(`vamdo/manage/${background}`);
    ui.img_title.path = `${lanCommonPath()}${sign}`;
    ui.img_gain.path = resourcesIcon(resource) ?? '';
    ui.lab_skill.say(attribute);
    ui.lab_value.text = formatResourceNum(attributeOf(type));
    ui.lab_expected.say(expected);
    ui.lab_gain.text = formatResourceNum(ManageProxy.getYield(type));
    ui.node_cost.active = resource === 'soldier';
    // The smaller of the rice in stock and the charm: 500 rice and 800 charm give 500. The text is
    // set for each type, though its row is visible only for `soldier`.
    ui.lab_rice.text = formatResourceNum(Math.min(UserProxy.userInfo.rice, UserProxy.userInfo.charm));
    const times = ManageProxy.getTimes(type);
    // The two buttons occupy the same place, so their conditions must exclude each other.
    ui.btn_get.active = times > 0;
    ui.btn_add.active = times === 0;
    // With 2 collections left and a cap of 5, this reads `2/5`. At zero, 1000 is added to the wait
    // before it is formatted.
    ui.lab_times.text =
      times > 0 ? `${times}/${ManageProxy.getCap(type)}` : formatDuration(ManageProxy.untilNext(type) + 1000);
  }
}
