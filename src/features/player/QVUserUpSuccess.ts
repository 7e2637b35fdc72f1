import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { playerLvIcon } from '../../game/paths';
import { playerFigure } from '../../parts/PlayerFigure';
import { ShareType, shareButton } from '../../parts/share';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { halo } from '../../widgets/halo';
import { whole } from '../../widgets/part';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_USERUPSUCCESS: object;
  }
}

const layout = dialog(
  'QVUIUserUpSuccess',
  { title: 'userUpgrade_1', closes: false },
  {
    node_figure: group(
      {
        img_halo: halo({ size: 440, centerX: 0, centerY: 0 }),
        MemberBody: playerFigure('large', { width: 150, centerX: 0, centerY: 0 }),
      },
      { width: 600, height: 450 },
    ),
    img_lv: picture(),
    lab_name: label('name'),
    node_privileges: column(
      {
        img_inset: skin('inset', whole),
        lab_heading: label('heading', 'rankup_2'),
        lab_privileges: label('body', '', { width: 520, lines: 0 }),
      },
      { padding: [32, 20], gap: 8, width: 600 },
    ),
    node_act: row({ btn_share: shareButton, btn_back: button('share_24', { width: 260 }) }, { gap: 20 }),
  },
);

/** Celebrates a new rank. */
export class QVUserUpSuccess extends view('UI_USERUPSUCCESS', layout) {
  protected override taps = this.onTaps({
    btn_back: () => this.close(),
    btn_share: () => GameData.ShareProxy.share(ShareType.uplv, () => this.close()),
  });

  override start(): void {
    GameData.SoundProxy.playSound(audioID.lv_up, this.scope);
  }

  override refresh(): void {
    const { HeroProxy, LevelProxy, UserProxy } = GameData;
    const { lv } = UserProxy.userInfo;
    const { lv_name, hero_id, businessNum, agricultureNum, soldiersNum } = LevelProxy.getLvConfig(lv);
    this.ui.MemberBody.show({ titleId: 0 });
    this.ui.img_lv.path = playerLvIcon(lv);
    this.ui.lab_name.text = lv_name;
    this.ui.lab_privileges.say('userUpSucc_2', {
      heroName: HeroProxy.getHeroTemplate(hero_id[0] ?? 0)?.name ?? '',
      emoney: LevelProxy.grants.wages(lv),
      num1: businessNum,
      num2: agricultureNum,
      num3: soldiersNum,
      num4: LevelProxy.grants.affairs(lv),
    });
  }
}
