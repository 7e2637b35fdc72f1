import { formatBriefly, formatResourceNum } from '../core/numbers';
import { ports } from '../core/ports';
import { GameData } from '../core/services';
import { GameConfig } from '../core/settings';
import { resourcesIcon } from '../game/paths';
import { clip, group, label, picture, row, skin } from '../widgets/build';
import { pictureButton } from '../widgets/button';
import { counter } from '../widgets/counter';
import { fillParent } from '../widgets/part';
import { piece, use } from '../widgets/piece';
import { progress } from '../widgets/progress';
import { playerFigure } from './PlayerFigure';

const pillLayout = group(
  {
    img_pill: skin('pill', fillParent),
    img_icon: picture('', { size: [44, 44], left: -8, centerY: 0 }),
    lab_amount: counter('smallNumberOnLacquer', {
      format: formatBriefly,
      centerX: 16,
      centerY: 0,
      width: 88,
    }),
  },
  { width: 134, height: 42 },
);

/** The icon and the amount of a resource. */
export class Pill extends piece(pillLayout) {
  show(resource: string, amount: number): void {
    this.ui.img_icon.path = resourcesIcon(resource) ?? '';
    this.ui.lab_amount.show(amount);
  }
}

/** The values shown: resources, or what matters in a battle. */
const kinds = {
  normal: ['money', 'soldier', 'rice', 'emoney'],
  chapter: ['force', 'soldier'],
} as const;

const headLayout = group(
  {
    node_portrait: clip(
      { MemberSmallBody: playerFigure('small', { width: 96, centerX: 0, top: 6 }) },
      { left: 5, right: 5, top: 5, bottom: 5, shape: { radius: 12 } },
    ),
    img_frame: skin('portraitFrame', fillParent),
  },
  { width: 104, height: 108 },
);

class Head extends piece(headLayout) {}

const layout = group(
  {
    img_bar: skin('bar', fillParent),
    btn_head: use(Head, { left: 14, top: 10 }),
    lab_lv: label('noteOnLacquer', '', { left: 138, top: 16, align: 'start' }),
    lab_battlevalue: label('numberOnLacquer', '', { right: 20, top: 10, align: 'end' }),
    node_exp: group(
      {
        bar_exp: progress({ ...fillParent, height: 28 }),
        lab_exp: label('overPicture', '', { centerX: 0, centerY: 0 }),
      },
      { right: 20, top: 71, width: 256, height: 28 },
    ),
    node_items: row(
      { item_1: use(Pill), item_2: use(Pill), item_3: use(Pill), item_4: use(Pill) },
      { gap: 6, left: 136, top: 64 },
    ),
    btn_add: pictureButton('icon/plus', { right: -14, top: 55 }),
  },
  { width: 720, height: 128 },
);

/** The player's data at the top of a screen, which must call `refresh` when resources change. */
export class QVUserData extends piece(layout) {
  private kind: keyof typeof kinds = 'normal';

  protected override changesWith = ['UserLvChange', 'BattleValueChange'] as const;
  protected override taps = this.onTaps({
    btn_head: () => ports.open('UI_USERMAIN'),
    btn_add: () => ports.open('UI_Recharge'),
  });

  protected override onLoad(): void {
    super.onLoad();
    this.ui.btn_add.picture.setSize(26, 26).tint = 0xf0b93c;
  }

  refreshUI(kind: keyof typeof kinds): void {
    this.kind = kind;
    this.refresh();
  }

  override refresh(): void {
    const { ui, kind } = this;
    const { userInfo } = GameData.UserProxy;
    for (const [at, pill] of [ui.item_1, ui.item_2, ui.item_3, ui.item_4].entries()) {
      const resource = kinds[kind][at];
      pill.active = resource !== undefined;
      if (resource) pill.show(resource === 'force' ? 'icon_wl' : resource, userInfo[resource]);
    }
    ui.lab_lv.text = GameData.LevelProxy.getCurLvConfig().name;
    ui.lab_battlevalue.say('mainuser_5', [formatResourceNum(userInfo.battlevalue)]);
    ui.btn_head.ui.MemberSmallBody.show();
    ui.btn_add.active = kind === 'normal' && GameConfig.EnableRecharge;
    ui.item_4.onTap = ui.btn_add.active ? ui.btn_add.onTap : undefined;
    ui.node_exp.active = kind === 'chapter';
    this.updateProgress();
  }

  updateProgress(): void {
    const { LevelProxy, UserProxy } = GameData;
    const { exp } = UserProxy.userInfo;
    const isAtTop = LevelProxy.isMaxLv();
    const cost = LevelProxy.getCurLvConfig().exp;
    this.ui.bar_exp.show(exp, isAtTop ? exp : cost);
    this.ui.lab_exp.say('userData_1', [exp, isAtTop ? 'MAX' : cost]);
  }
}
