import { phrase } from '../../core/phrases';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { play } from '../../engine/clips';
import { clamp } from '../../engine/geometry';
import { call, fade, parallel, quadOut, run, scale, sequence, wait } from '../../engine/motion';
import type { Node } from '../../engine/node';
import { heroAvatar, playerLvIcon, resourcesIcon } from '../../game/paths';
import { playerFigure } from '../../parts/PlayerFigure';
import { ShareType, shareButton } from '../../parts/share';
import { scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, fillColor, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { appear, stamp } from '../../widgets/clips';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { several } from '../../widgets/several';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_USERUPSUCCESS: object;
  }
}

const privilegeLayout = group(
  {
    img_sign: picture('', { size: [44, 44], left: 8, centerY: 0 }),
    lab_privilege: label('body', '', { left: 62, centerY: 0, width: 250, lines: 2, align: 'start' }),
  },
  { width: 324, height: 60 },
);

const affairs = 'icon/task';

class Privilege extends piece(privilegeLayout) {
  show(text: string, sign = affairs): void {
    this.ui.lab_privilege.text = text;
    this.ui.img_sign.path = sign;
    if (sign === affairs) this.ui.img_sign.tint = 0x8a2a24;
  }
}

/** Icons for the lines of the phrase after the first one, which shows the hero. */
const gains = ['emoney', 'money', 'rice', 'soldier'].map(resourcesIcon);

const sheet = 430;
/** Height of the hall on a common screen, and the banner's offset from its center there. */
const commonHeight = 850;
const bannerOffset = 344;

const layout = scene('QVUIUserUpSuccess', {
  img_hall: picture('scene/create', { centerX: 0, centerY: 0 }),
  node_stage: group(
    {
      img_halo: halo({ size: 980, centerX: 0, centerY: 20 }),
      MemberBody: playerFigure('large', { width: 240, centerX: 0, centerY: -70 }),
      node_banner: group(
        {
          img_ribbon: picture('scene/triumph/ribbon', { size: [700, 164], centerX: 0, centerY: 0 }),
          lab_title: label('title', '', { centerX: 0, centerY: 22, maxWidth: 380, scale: 1.3 }),
        },
        { width: 700, height: 164, centerX: 0, centerY: bannerOffset },
      ),
    },
    { left: 0, right: 0, top: 0, bottom: sheet },
  ),
  img_flash: fillColor(0xfff3d6, { ...fillParent, opacity: 0 }),
  node_sheet: column(
    {
      img_sheet: skin('sheet', fillParent),
      node_rank: row(
        {
          img_plate: skin('plate', fillParent),
          img_lv: picture(),
          lab_name: label('title', '', { maxWidth: 400 }),
        },
        { padding: [64, 0], gap: 14, height: 84, centerX: 0, top: -46 },
      ),
      lab_heading: label('heading', 'rankup_2'),
      list_privileges: several(Privilege, { columns: 2, gap: 10 }),
      node_act: row({ btn_share: shareButton, btn_back: button('share_24', { width: 260 }) }, { gap: 20 }),
    },
    { left: 0, right: 0, bottom: 0, height: sheet, padding: [0, 54], gap: 12 },
  ),
});

/** In seconds. Shows the old robe first. */
const oldRobeTime = 0.7;
const flashTime = 0.35;

/** Celebrates a new rank with its robe and privileges. */
export class QVUserUpSuccess extends view('UI_USERUPSUCCESS', layout) {
  protected override taps = this.onTaps({
    btn_back: () => this.close(),
    btn_share: () => GameData.ShareProxy.share(ShareType.uplv, () => this.close()),
  });

  override start(): void {
    const { ui } = this;
    const { lv } = GameData.UserProxy.userInfo;
    GameData.SoundProxy.playSound(audioID.lv_up, this.scope);
    const later: Node[] = [ui.node_banner, ui.node_rank, ui.lab_heading, ...ui.list_privileges.cells];
    for (const node of later) node.opacity = 0;
    ui.MemberBody.show({ lv: lv - 1, titleId: 0 });
    ui.img_halo.scale = 0;
    const celebrate = call(() => {
      ui.MemberBody.show({ titleId: 0 });
      void play(ui.node_banner, stamp);
      void play(ui.node_rank, appear);
      ui.lab_heading.opacity = 255;
      ui.list_privileges.arrive();
    });
    run(
      this.scope,
      wait(oldRobeTime),
      fade(ui.img_flash, flashTime, 230),
      celebrate,
      parallel(sequence(fade(ui.img_flash, flashTime, 0)), scale(ui.img_halo, 2 * flashTime, 1, quadOut)),
    );
  }

  override refresh(): void {
    const { HeroProxy, LevelProxy, UserProxy } = GameData;
    const { lv } = UserProxy.userInfo;
    const { name, lv_name, hero_id, businessNum, agricultureNum, soldiersNum } = LevelProxy.getLvConfig(lv);
    const { MemberBody: figure, node_banner: banner, node_stage: stage } = this.ui;
    // A taller hall has room for a larger figure.
    figure.scale = clamp(stage.height / commonHeight, 1, 1.25);
    banner.pin({ centerX: 0, centerY: bannerOffset * figure.scaleY });
    this.ui.lab_title.text = name;
    this.ui.img_lv.path = playerLvIcon(lv);
    this.ui.lab_name.text = lv_name;
    const hero = HeroProxy.getHeroTemplate(hero_id[0] ?? 0);
    const privileges = phrase('userUpSucc_2', {
      heroName: hero?.name ?? '',
      emoney: LevelProxy.grants.wages(lv),
      num1: businessNum,
      num2: agricultureNum,
      num3: soldiersNum,
      num4: LevelProxy.grants.affairs(lv),
    }).split('\n');
    const signs = [heroAvatar(hero?.icon ?? 0), ...gains];
    this.ui.list_privileges.show(privileges, (cell, text, at) => cell.show(text, signs[at]));
  }
}
