import { on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { time } from '../../engine/time';
import { heroAvatar, resourcesIcon } from '../../game/paths';
import { type Fact, factsIn } from '../../parts/facts';
import { playerFigure } from '../../parts/PlayerFigure';
import { footer, fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, column, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { progress } from '../../widgets/progress';
import { tones } from '../../widgets/roles';
import { several } from '../../widgets/several';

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
      { left: 0, right: 0, top: 0, height: 480, shape: { radius: 16 } },
    ),
    img_plate: skin('namePlate', { left: 20, right: 20, top: 454, height: 52 }),
    lab_name: label('plate', '', { top: 463, centerX: 0, width: 260 }),
    node_vizier: row(
      {
        img_vizier: picture('', { size: [52, 65] }),
        lab_vizier: label('note', '', { width: 212, lines: 2, height: 60, align: 'start' }),
      },
      { gap: 10, centerX: 0, top: 514, height: 64 },
    ),
  },
  { width: 312, height: 580 },
);

/** A rank in its robe, with the hero that it grants. */
class Rank extends piece(rankLayout) {
  show(level: number): void {
    const { ui } = this;
    const { HeroProxy, LevelProxy } = GameData;
    const { name, hero_id } = LevelProxy.getLvConfig(level);
    ui.MemberBody.show({ lv: level, titleId: 0 });
    ui.lab_name.text = name;
    const vizier = hero_id.length === 1 ? HeroProxy.getHeroTemplate(hero_id[0]!) : undefined;
    ui.node_vizier.active = vizier !== undefined;
    if (!vizier) return;
    ui.img_vizier.path = heroAvatar(vizier.icon);
    ui.lab_vizier.text = factsIn(LevelProxy.getDescribe(level))[0]!.name;
  }
}

const privilegeLayout = group(
  {
    img_sign: picture('', { size: [40, 40], left: 6, centerY: 0 }),
    lab_privilege: label('body', '', { left: 58, centerY: 0, width: 270, align: 'start' }),
    lab_now: label('number', '', { right: 172, centerY: 0, width: 130 }),
    img_becomes: skin('becomes', { size: [28, 28], right: 140, centerY: 0 }),
    lab_next: label('number', '', { right: 4, centerY: 0, width: 130, color: tones.good }),
  },
  { width: 632, height: 50 },
);

/** A privilege of the current rank, compared with the next. */
class Privilege extends piece(privilegeLayout) {
  show({ name, value = '' }: Fact, next: Fact | undefined, sign: string | undefined): void {
    const { ui } = this;
    ui.img_sign.path = sign ?? affairs;
    if (!sign) ui.img_sign.tint = 0x8a2a24;
    ui.lab_privilege.text = name;
    ui.lab_now.text = value;
    ui.lab_next.text = next?.value ?? '';
  }
}

const affairs = 'icon/task';
const signs = ['money', 'rice', 'soldier', '', 'emoney'].map(resourcesIcon);

const layout = fullScreen(
  'QVUIUserUpgrade',
  { title: 'userUpgrade_1' },
  {
    node_now: use(Rank, { left: 24, top: 120 }),
    node_next: use(Rank, { right: 24, top: 120 }),
    img_arrow: skin('arrow', { centerX: 0, top: 330 }),
    node_privileges: column(
      {
        img_inset: skin('inset', fillParent),
        lab_privileges: label('heading', 'userUpgrade_2'),
        list_privileges: several(Privilege, { columns: 1 }),
      },
      { centerX: 0, top: 704, width: 672, padding: [20, 12], gap: 4 },
    ),
    node_exp: column(
      {
        lab_condition: label('heading', 'userUpgrade_3'),
        lab_exp: label('body'),
        bar_exp: progress({ width: 600 }),
      },
      { gap: 4, centerX: 0, bottom: 124 },
    ),
    node_footer: footer({}),
    btn_up: button('userUpgrade_5', { centerX: 0, bottom: 18, width: 280 }),
  },
);

/** In seconds. */
const minFillTime = 0.3;

/** Compares the current rank with the next one. */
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
    const [now, next] = [lv, lv + 1].map((level) =>
      factsIn(GameData.LevelProxy.getDescribe(level)).filter(({ value }) => value !== undefined),
    );
    this.ui.list_privileges.show(now!, (cell, fact, at) => cell.show(fact, next![at], signs[at]));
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

  /** Refills the bar with the remaining experience, then shows the new rank. */
  private celebrate(): void {
    const { LevelProxy, UserProxy } = GameData;
    const isAtTop = LevelProxy.isMaxLv();
    const filled = isAtTop ? 1 : Math.min(1, UserProxy.userInfo.exp / LevelProxy.getCurLvConfig().exp);
    const seconds = Math.max(minFillTime, 1 - filled);
    this.isCelebrating = true;
    this.ui.bar_exp.show(0, 1, 0);
    this.ui.bar_exp.show(filled, 1, seconds);
    time.after(seconds, () => this.showSuccess(), this.scope);
  }

  private showSuccess(): void {
    const { LevelProxy } = GameData;
    this.isCelebrating = false;
    ports.open('UI_USERUPSUCCESS', { backHandler: () => LevelProxy.announceRankUp() });
    if (LevelProxy.isMaxLv()) this.close();
    else this.refresh();
  }
}
