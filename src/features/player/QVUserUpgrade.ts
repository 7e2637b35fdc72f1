import { on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { time } from '../../engine/time';
import { playerFigure } from '../../parts/PlayerFigure';
import { footer, fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, column, group, label, picture, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { piece, use } from '../../widgets/piece';
import { progress } from '../../widgets/progress';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_USERUPGRADE: object;
  }
}

const rankLayout = group(
  {
    node_portrait: clip(
      {
        img_wall: picture('scene/room/study', { size: [540, 1170], centerX: 0, top: -170 }),
        MemberBody: playerFigure('large', { width: 190, centerX: 0, top: 20 }),
      },
      { left: 0, right: 0, top: 0, height: 500, shape: { radius: 16 } },
    ),
    img_plate: skin('namePlate', { left: 20, right: 20, top: 472, height: 52 }),
    lab_name: label('plate', '', { top: 481, centerX: 0, width: 260 }),
    img_inset: skin('inset', { left: 0, right: 0, top: 560, bottom: 0 }),
    lab_privileges: label('heading', 'userUpgrade_2', { top: 578, centerX: 0, maxWidth: 276 }),
    lab_describe: label('body', '', { top: 620, left: 18, width: 276, lines: 0, align: 'start' }),
  },
  { width: 312, height: 884 },
);

/** A rank with what it brings. */
class Rank extends piece(rankLayout) {
  show(level: number): void {
    const { LevelProxy } = GameData;
    this.ui.MemberBody.show({ lv: level, titleId: 0 });
    this.ui.lab_name.text = LevelProxy.getLvConfig(level).name;
    this.ui.lab_describe.say(...LevelProxy.getDescribe(level));
  }
}

const layout = fullScreen(
  'QVUIUserUpgrade',
  { title: 'userUpgrade_1' },
  {
    node_now: use(Rank, { left: 24, top: 128 }),
    node_next: use(Rank, { right: 24, top: 128 }),
    img_arrow: skin('arrow', { centerX: 0, top: 350 }),
    node_exp: column(
      {
        lab_condition: label('heading', 'userUpgrade_3'),
        lab_exp: label('body'),
        bar_exp: progress({ width: 600 }),
      },
      { gap: 6, centerX: 0, bottom: 132 },
    ),
    node_footer: footer({}),
    btn_up: button('userUpgrade_5', { centerX: 0, bottom: 18, width: 280 }),
  },
);

/** Seconds in which a bar that is full again fills. */
const shortest = 0.3;

/** Compares the player's rank with the next, and lets him rise. */
export class QVUserUpgrade extends view('UI_USERUPGRADE', layout) {
  private isCelebrating = false;

  protected override on = on({
    S2C_SYNC_NUM: () => this.showExp(),
    UserLvChange: () => this.celebrate(),
  });

  protected override taps = this.onTaps({
    btn_up: () => this.isCelebrating || void GameData.LevelProxy.onUpgrade(),
  });

  override refresh(): void {
    const { lv } = GameData.UserProxy.userInfo;
    this.ui.node_now.show(lv);
    this.ui.node_next.show(lv + 1);
    this.showExp();
  }

  private showExp(): void {
    if (this.isCelebrating) return;
    const { exp } = GameData.UserProxy.userInfo;
    const costExp = GameData.LevelProxy.getCurLvConfig().exp;
    this.ui.lab_exp.say('userUpgrade_4', { exp, costExp });
    this.ui.bar_exp.show(exp, costExp);
    this.ui.btn_up.isReady = GameData.LevelProxy.canUpLv();
  }

  /** The bar empties and fills with what is left, then the new rank is shown. */
  private celebrate(): void {
    const { LevelProxy, UserProxy } = GameData;
    const isAtTop = LevelProxy.isMaxLv();
    const filled = isAtTop ? 1 : Math.min(1, UserProxy.userInfo.exp / LevelProxy.getCurLvConfig().exp);
    const seconds = Math.max(shortest, 1 - filled);
    this.isCelebrating = true;
    this.ui.bar_exp.show(0, 1, 0);
    this.ui.bar_exp.show(filled, 1, seconds);
    time.after(seconds, () => this.showSuccess(), this.scope);
  }

  private showSuccess(): void {
    const { LevelProxy } = GameData;
    this.isCelebrating = false;
    ports.open('UI_USERUPSUCCESS', { backHandler: () => LevelProxy.tellIfReady() });
    if (LevelProxy.isMaxLv()) this.close();
    else this.refresh();
  }
}
