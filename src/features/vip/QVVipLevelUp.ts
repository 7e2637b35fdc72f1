/*
 * Announces a new VIP level with its emblem and a scroll of its privileges in front of a night
 * sky. The screen takes no level as a parameter: `refresh` reads it from `userInfo`, which
 * VipProxy updates before opening the screen. `start` hides the main parts and lets them in one
 * after the other, while `refresh` fills in the emblem and the list.
 */
import { GameData } from '../../core/services';
import { play } from '../../engine/clips';
import { time } from '../../engine/time';
import { factSheet, factsIn } from '../../parts/facts';
import { announcement } from '../../ui/announcement';
import { scene } from '../../ui/frames';
import { column, label, picture, row, skin } from '../../widgets/build';
import { appear, stamp } from '../../widgets/clips';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { tones } from '../../widgets/roles';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_VIPLevelUp: object;
  }
}

const layout = scene('QVVipLevelUp', {
  img_night: picture('scene/gala/night', { centerX: 0, centerY: 0 }),
  img_burst0: picture('scene/gala/burst0', { size: [300, 300], centerX: -226, centerY: 452 }),
  img_burst1: picture('scene/gala/burst1', { size: [340, 340], centerX: 236, centerY: 396 }),
  img_burst2: picture('scene/gala/burst2', { size: [230, 230], centerX: 40, centerY: 520 }),
  img_light: halo({ size: 860, centerX: 0, centerY: 320, opacity: 170 }),
  node_title: row(
    { img_title: skin('plate', fillParent), lab_title: label('title', 'viplevelup_1', { maxWidth: 460 }) },
    { centerX: 0, centerY: 540, height: 84, padding: [76, 0] },
  ),
  img_vip: picture('', { centerX: 0, centerY: 330 }),
  node_scroll: column(
    {
      img_rod: picture('task/rod', { left: -18, right: -18, top: -22, height: 44 }),
      img_foot: picture('task/rod', { left: -18, right: -18, bottom: -22, height: 44 }),
      img_paper: skin('panelNoClose', fillParent),
      lab_privileges: label('name', 'viplevelup_2', { color: tones.proud }),
      img_line: skin('line', { width: 380, height: 2 }),
      list_privileges: factSheet,
    },
    { centerX: 0, centerY: -72, width: 580, padding: [32, 44], gap: 14 },
  ),
});

/**
 * `tapFrom` is in seconds: a tap before that doesn't close the card, so a player tapping elsewhere
 * can't dismiss it by accident.
 */
export class QVVipLevelUp extends announcement('UI_VIPLevelUp', layout, { tapFrom: 1 }) {
  override start(): void {
    const { img_burst0, img_burst1, img_burst2, img_vip, node_scroll } = this.ui;
    // The order of this list is the order of appearance: the emblem at 0.15 s, the scroll at 0.3
    // s, then the bursts at 0.45, 0.6 and 0.75 s.
    for (const [at, node] of [img_vip, node_scroll, img_burst0, img_burst1, img_burst2].entries()) {
      // Hidden at once rather than in the timer, or the parts would be visible until their clips
      // begin.
      node.opacity = 0;
      time.after(0.15 * (at + 1), () => void play(node, node === img_vip ? stamp : appear), this.scope);
    }
  }

  override refresh(): void {
    const { ui } = this;
    const { vipLevel } = GameData.UserProxy.userInfo;
    const info = GameData.VipProxy.getVipInfo(vipLevel);
    // Without a config row for the level, both the emblem and the list stay empty.
    ui.img_vip.path = info ? `scene/gala/vip${vipLevel}` : '';
    const facts = info ? factsIn(GameData.VipProxy.getDescribe(vipLevel)) : [];
    ui.list_privileges.show(facts, (row, fact) => row.show(fact));
  }
}
