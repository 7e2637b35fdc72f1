import { clock } from '../../core/clock';
import type { Text } from '../../core/phrases';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { play } from '../../engine/clips';
import { call, fade, moveBy, parallel, run, to, wait } from '../../engine/motion';
import { time } from '../../engine/time';
import { titlePath } from '../../game/paths';
import { playerFigure } from '../../parts/PlayerFigure';
import { scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, column, group, label, picture, skin } from '../../widgets/build';
import { appear } from '../../widgets/clips';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';

declare module '../../core/ports' {
  interface ScreenParams {
    /** The title worn before; 0 means none. */
    UI_ItemCHSuccess: { oId: number };
  }
}

const layout = scene('QVUIItemCHSuccess', {
  img_night: picture('scene/honour/night', { centerX: 0, centerY: 0 }),
  node_mask: clip(
    { img_painting: picture('scene/honour/painting', { centerX: 0, centerY: 0 }) },
    { width: 100, height: 800, centerX: 0, centerY: 50 },
  ),
  img_light: halo({ size: 720, centerX: 0, centerY: 130 }),
  img_girl: picture('scene/honour/girl', { centerX: -60, centerY: -6 }),
  img_boy: picture('scene/honour/boy', { centerX: 60, centerY: -6 }),
  MemberBody: playerFigure('large', { width: 262, centerX: 0, centerY: -48 }),
  img_title: picture('', { centerX: 0, centerY: 390 }),
  node_banner: group(
    {
      img_ribbon: picture('scene/triumph/ribbon', { size: [700, 164], centerX: 0, centerY: 0 }),
      lab_headline: label('title', '', { centerX: 0, centerY: 22, width: 500 }),
    },
    { width: 700, height: 164, centerX: 0, centerY: 528 },
  ),
  node_rank: column(
    {
      img_rank: skin('namePlate', fillParent),
      lab_rank: label('title', '', { maxWidth: 400 }),
      lab_valid: label('noteOnLacquer', '', { maxWidth: 400 }),
    },
    { width: 440, padding: [20, 14], gap: 4, centerX: 0, centerY: -504 },
  ),
});

const apart = 246;
/** Start and duration in seconds. */
const timeline = { open: [0.7, 1.5], change: [2.2, 0.5], done: 3.2 } as const;

/** A painting opens and shows the player with the new title. */
export class QVUIItemCHSuccess extends view('UI_ItemCHSuccess', layout) {
  private isNew = false;

  override start(): void {
    const { ui } = this;
    const [opensAt, opening] = timeline.open;
    const [changesAt, changing] = timeline.change;
    void play(ui.node_banner, appear);
    const openPainting = parallel(
      to(ui.node_mask, opening, { width: 750 }),
      moveBy(ui.img_girl, opening, -apart, 0),
      moveBy(ui.img_boy, opening, apart, 0),
    );
    run(this.scope, wait(opensAt), openPainting);
    const changed = [ui.MemberBody, ui.img_title, ui.node_rank];
    const change = call(() => {
      this.isNew = true;
      this.refresh();
      for (const node of changed) node.opacity = 0;
    });
    run(this.scope, wait(changesAt), change, parallel(...changed.map((node) => fade(node, changing, 255))));
    time.after(timeline.done, () => this.closeOnAnyTap(), this.scope);
    time.every(1, () => this.refresh(), this.scope);
    GameData.SoundProxy.playSound(audioID.lv_up, this.scope);
  }

  override refresh(): void {
    const { ui } = this;
    const { LevelProxy, TitleProxy, UserProxy } = GameData;
    const { title_id, lv } = UserProxy.userInfo;
    const worn = this.isNew ? title_id : this.params.oId;
    const title = TitleProxy.getTitleInfo(worn);
    ui.lab_headline.say('title_2', { name: TitleProxy.getTitleInfo(title_id)?.name1 ?? '' });
    ui.lab_rank.text = title?.name1 ?? LevelProxy.getLvConfig(lv).name;
    ui.MemberBody.show({ titleId: worn });
    ui.img_title.path = title ? titlePath(title.icon) : '';
    ui.lab_valid.say(...validityOf(TitleProxy.endOf(title_id)));
  }
}

function validityOf(end = 0): Text {
  if (end === 0) return ['title_9'];
  if (end <= clock.now()) return ['title_10'];
  return ['title_8', { time: clock.formatDate(end, 'YYYY-MM-DD') }];
}
