import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { Run } from '../../engine/text/markup';
import { vipPath } from '../../game/paths';
import { playerFigure } from '../../parts/PlayerFigure';
import { copyToClipBoard } from '../../ui/clipboard';
import { addTip } from '../../ui/feedback/Tip';
import { footer, fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { badged } from '../../widgets/badge';
import { clip, column, group, label, picture, row, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { progress } from '../../widgets/progress';
import { ink } from '../../widgets/roles';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_USERMAIN: object;
  }
}

const sign = (icon: string) => picture(`icon/${icon}`, { size: [46, 46], left: 0, centerY: 0 });
const words = () => label('body', '', { left: 62, centerY: 0, width: 208, lines: 2, align: 'start' });
const line = { width: 270, height: 92 };

const store = (icon: string) => picture(`icon/${icon}`, { size: [58, 58] });
/** The name of a value, with the number on a second line. */
const namedValue = (key: string, value: number): Run[] => [
  { text: phrase(key, ['']).trim() },
  { text: `\n${value}`, color: ink, size: 28 },
];
const amount = () => label('body', '', { width: 204, lines: 2 });

const layout = fullScreen(
  'QVUIUserMain',
  { title: 'userMain_13' },
  {
    node_portrait: clip(
      {
        img_wall: picture('scene/room/study', { size: [540, 1170], centerX: 0, top: -170 }),
        MemberBody: playerFigure('large', { width: 270, centerX: 0, top: 14 }),
      },
      { left: 24, top: 128, width: 332, height: 790, shape: { radius: 16 } },
    ),
    node_who: column(
      {
        node_name: row(
          {
            lab_name: label('name', '', { maxWidth: 264, lines: 2, height: 76, align: 'start' }),
            btn_rename: pictureButton('icon/edit'),
          },
          { gap: 4 },
        ),
        lab_lv: label('heading'),
        img_vip: picture(),
        node_id: row({ lab_id: label('note'), btn_copy: pictureButton('icon/copy') }, { gap: 4 }),
        node_power: row(
          {
            img_battlevalue: picture('icon/fight', { size: [40, 40], tint: 0xa8701c }),
            lab_battlevalue: label('heading'),
          },
          { gap: 12 },
        ),
        node_attributes: column(
          {
            img_inset: skin('inset', fillParent),
            node_force: group({ img_force: sign('sword-mark'), lab_force: words() }, line),
            node_brains: group({ img_brains: sign('scroll-mark'), lab_brains: words() }, line),
            node_politics: group({ img_politics: sign('seal-mark'), lab_politics: words() }, line),
            node_charm: group({ img_charm: sign('lotus-mark'), lab_charm: words() }, line),
          },
          { padding: [22, 14] },
        ),
      },
      { left: 380, top: 136, height: 782, across: 'start', along: 'between' },
    ),
    node_resources: column(
      {
        img_inset2: skin('inset', fillParent),
        lab_resources: label('heading', 'userMain_8'),
        node_stores: row(
          {
            node_money: column({ img_money: store('coin'), lab_money: amount() }, { gap: 6 }),
            node_rice: column({ img_rice: store('grain'), lab_rice: amount() }, { gap: 6 }),
            node_soldier: column({ img_soldier: store('troop'), lab_soldier: amount() }, { gap: 6 }),
          },
          { gap: 4, across: 'start' },
        ),
      },
      { padding: [24, 14], gap: 8, top: 936, centerX: 0, width: 672 },
    ),
    node_footer: footer({
      lab_exp: label('noteOnLacquer', '', { left: 28, top: 18, align: 'start' }),
      bar_exp: progress({ height: 18, width: 360, left: 28, bottom: 24 }),
    }),
    btn_up: badged(button('userMain_2', { right: 24, bottom: 18, width: 240 }), 'UserUp1'),
  },
);

export class QVUserMain extends view('UI_USERMAIN', layout) {
  protected override changesWith = ['UserLvChange', 'UserRename', 'S2C_SYNC_NUM'] as const;

  protected override taps = this.onTaps({
    btn_up: () => ports.open('UI_USERUPGRADE'),
    btn_rename: () => ports.open('UI_QVRename'),
    btn_copy: () => {
      void copyToClipBoard(String(GameData.UserProxy.userInfo.roleID));
      ports.toast('copyBoard_1');
    },
  });

  override start(): void {
    const { ui } = this;
    for (const { picture } of [ui.btn_rename, ui.btn_copy]) picture.setSize(32, 32).tint = 0x7a231d;
    addTip(ui.node_force, 'tip_7');
    addTip(ui.node_brains, 'tip_8');
    addTip(ui.node_politics, 'tip_9');
    addTip(ui.node_charm, 'tip_10');
    addTip(ui.node_power, 'tip_11');
  }

  override refresh(): void {
    const { ui } = this;
    const { LevelProxy, UserProxy } = GameData;
    const { userInfo } = UserProxy;
    const level = LevelProxy.getCurLvConfig();
    const isAtTop = LevelProxy.isMaxLv();
    ui.MemberBody.show();
    ui.lab_name.text = userInfo.name;
    ui.lab_lv.text = level.name;
    ui.img_vip.path = vipPath(userInfo.vipLevel);
    ui.lab_id.say('mainuser_3', [userInfo.roleID]);
    ui.lab_force.runs = namedValue('halvix_4', userInfo.force);
    ui.lab_brains.runs = namedValue('halvix_3', userInfo.brains);
    ui.lab_politics.runs = namedValue('halvix_2', userInfo.politics);
    ui.lab_charm.runs = namedValue('halvix_8', userInfo.charm);
    ui.lab_battlevalue.say('userMain_15', [userInfo.battlevalue]);
    ui.lab_money.runs = namedValue('userMain_10', userInfo.money);
    ui.lab_rice.runs = namedValue('userMain_11', userInfo.rice);
    ui.lab_soldier.runs = namedValue('userMain_12', userInfo.soldier);
    if (isAtTop) ui.lab_exp.say('userMain_9', [userInfo.exp]);
    else ui.lab_exp.say('userUpgrade_4', { exp: userInfo.exp, costExp: level.exp });
    ui.bar_exp.show(userInfo.exp, isAtTop ? userInfo.exp : level.exp);
    ui.btn_up.active = !isAtTop;
    ui.btn_up.isReady = GameData.LevelProxy.canUpLv();
  }
}
