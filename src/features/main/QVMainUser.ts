/*
 * Lays out the player's bar and fills it from the user's data. The events in `changesWith` bring
 * it to refresh, which writes all values anew instead of working out what changed. Taps lead on to
 * the player's own screen, to renaming and to recharging, the last only where recharging is
 * enabled.
 */
import { formatResourceNum } from '../../core/numbers';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import type { Node } from '../../engine/node';
import { playerFigure } from '../../parts/PlayerFigure';
import { Pill } from '../../parts/QVUserData';
import { addTip } from '../../ui/feedback/Tip';
import { badge } from '../../widgets/badge';
import { clip, group, label, picture, row, skin } from '../../widgets/build';
import { pictureButton } from '../../widgets/button';
import { counter } from '../../widgets/counter';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { tones } from '../../widgets/roles';

/**
 * Only the figure is inside the clip, which rounds its corners. The VIP plate and the badge reach
 * beyond the frame, by 12 below and by 6 and 4 at the top right corner, and would be cut off in
 * there.
 */
const avatarLayout = group(
  {
    node_portrait: clip(
      { MemberBody: playerFigure('small', { width: 116, centerX: 0, top: 6 }) },
      { left: 5, right: 5, top: 5, bottom: 5, shape: { radius: 12 } },
    ),
    img_frame: skin('portraitFrame', fillParent),
    node_vip: row(
      { img_vip: skin('namePlate', fillParent), lab_vip: label('smallNumberOnLacquer') },
      { padding: [14, 0], height: 32, centerX: 0, bottom: -12 },
    ),
    badge: badge(['UserUp1'], undefined, { look: 'dot', right: -6, top: -4 }),
  },
  { width: 130, height: 136 },
);

/**
 * A piece of its own, so its nodes are reached through its own `ui`, as refresh does for the VIP
 * label and the figure.
 */
class Avatar extends piece(avatarLayout) {}

/**
 * The portrait ends at 12 + 130 = 142 from the left, and name, level and pills start to the right
 * of it, at 156 or 158. The pills begin at 138 from the top, just below the bar, which is 128
 * high.
 */
const layout = group({
  img_bar: skin('bar', { left: 0, right: 0, top: 0, height: 128 }),
  img_clouds: skin('barClouds', { left: 0, right: 0, top: 0, height: 126 }),
  mask: group(
    { 'New Node': use(Avatar, { left: 0, top: 0 }) },
    { left: 12, top: 10, width: 130, height: 136 },
  ),
  node_name: row(
    {
      lab_name: label('name', '', { color: tones.proudOnLacquer, maxWidth: 476 }),
      btn_rename: pictureButton('icon/edit'),
    },
    { left: 158, top: 4, height: 64 },
  ),
  lab_lv: label('noteOnLacquer', '', { left: 158, top: 66, align: 'start' }),
  node_power: row(
    {
      img_well: skin('well', fillParent),
      img_battlevalue: picture('icon/fight', { size: [32, 32], tint: 0xf0b93c }),
      lab_battlevalue: counter('smallNumberOnLacquer', {
        // The counter is given the bare number, and the shortening and the phrase around it are
        // applied here.
        format: (value) => phrase('mainuser_5', [formatResourceNum(value)]),
      }),
    },
    { right: 16, top: 64, height: 50, gap: 10, padding: [16, 0] },
  ),
  node_resources: row(
    { item_1: use(Pill), item_2: use(Pill), item_3: use(Pill), item_4: use(Pill) },
    { gap: 8, left: 156, top: 138 },
  ),
  btn_add: pictureButton('icon/plus', { right: -12, top: 129 }),
});

/**
 * Pairs each pill with the field of `userInfo` it shows. `emoney` has to stay on `item_4`, because
 * the plus button sits at that pill and shares its tap. `as const` keeps the names literal, so
 * both lookups in refresh are type-checked.
 */
const resources = [
  ['item_1', 'money'],
  ['item_2', 'soldier'],
  ['item_3', 'rice'],
  ['item_4', 'emoney'],
] as const;

/** The player's bar above the main scene: portrait, name, power and resources. */
export class QVMainUser extends piece(layout) {
  /**
   * A value newly shown in refresh needs the event that changes it in this list. Otherwise the bar
   * keeps the old value until one of the other events arrives.
   */
  protected override changesWith = [
    'S2C_ROLE_INFO',
    'S2C_SYNC_NUM',
    'BattleValueChange',
    'OnGetHeroShow',
    'VipChange',
    'S2C_ROLE_LVUP_RET',
    'UserRename',
    'ChangeRole',
  ] as const;

  protected override taps = this.onTaps({
    'New Node': () => ports.open('UI_USERMAIN'),
    btn_rename: () => ports.open('UI_QVRename'),
    btn_add: () => ports.open('UI_Recharge'),
  });

  /** Lessons find the avatar through a node with this name. */
  protected override holdLayout(root: Node): void {
    super.holdLayout(root);
    root.name = 'New Node';
  }

  protected override onLoad(): void {
    super.onLoad();
    addTip(this.ui.node_power, 'tip_11');
    this.ui.btn_add.picture.setSize(26, 26).tint = 0xf0b93c;
    // Leaves room for the plus button at the end of the last pill.
    const { lab_amount: last } = this.ui.item_4.ui;
    // Set once here, since refresh changes only what the pill shows, not its layout.
    last.pin({ centerX: 2, centerY: 0 }).fit = { width: 62 };
  }

  override refresh(): void {
    const { userInfo } = GameData.UserProxy;
    const { ui } = this;
    const avatar = ui['New Node'].ui;
    ui.btn_add.active = GameConfig.EnableRecharge;
    // Follows the line above: the last pill acts like the plus button while that is active, and
    // loses its tap when recharging is off.
    ui.item_4.onTap = ui.btn_add.active ? ui.btn_add.onTap : undefined;
    ui.lab_name.text = userInfo.name;
    // The level is shown by its name from the level table, not as a number.
    ui.lab_lv.text = GameData.LevelProxy.getLvTemplates(userInfo.lv).name;
    avatar.lab_vip.say('mainuser_4', [userInfo.vipLevel]);
    avatar.MemberBody.show();
    ui.lab_battlevalue.show(userInfo.battlevalue);
    for (const [pill, resource] of resources) ui[pill].show(resource, userInfo[resource]);
  }
}
