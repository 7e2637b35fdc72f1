import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { clipMotion } from '../../engine/clips';
import type { Motion } from '../../engine/motion';
import type { MiracleType } from '../../game/miracleTypes';
import { lanCommonPath } from '../../game/paths';
import { announcement } from '../../ui/announcement';
import { cardsBesideGains } from '../../ui/feedback/freeSpot';
import { floating } from '../../ui/frames';
import { column, label, picture, skin } from '../../widgets/build';
import { stamp } from '../../widgets/clips';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';

declare module '../../core/ports' {
  interface ScreenParams {
    /** `times` is the number of miracles that add up, `bottom` a position to use instead of the default. */
    UI_Miracle: { type: MiracleType; times?: number; bottom?: number };
  }
}

const layout = floating('Miracle', {
  node_card: column(
    {
      img_halo: halo({ size: 420, centerX: 0, centerY: 0 }),
      img_plate: skin('toast', fillParent),
      lab_miracle: label('noteOnLacquer', 'miracle_1'),
      img_title: picture('', { size: [290, 48] }),
      lab_subtitle: label('toast', '', { width: 520, lines: 0 }),
    },
    { centerX: 0, bottom: 190, width: 560, padding: [24, 12], gap: 4 },
  ),
});

/** Shows that a gain was multiplied, and closes by itself. */
export class Miracle extends announcement('UI_Miracle', layout, { lasts: 2 }) {
  protected override onLoad(): void {
    super.onLoad();
    const { node_card: card } = this.ui;
    cardsBesideGains.add(card);
    this.scope.add(() => cardsBesideGains.delete(card));
  }

  override refresh(): void {
    const { type, times = 1 } = this.params;
    const miracle = GameData.MiracleProxy.getConfig(type);
    if (!miracle) return;
    this.ui.img_title.path = `${lanCommonPath()}${miracle.icon}`;
    this.ui.lab_subtitle.text = miracle.description1.replace('{0}', String(miracle.data * times));
  }

  override start(): void {
    const { bottom } = this.params;
    if (bottom !== undefined) this.ui.node_card.pin({ centerX: 0, bottom });
    if (GameData.MiracleProxy.getConfig(this.params.type)) {
      GameData.SoundProxy.playSound(audioID.miracle, this.scope);
    } else this.close();
  }

  protected override opening(): Motion {
    return clipMotion(this.ui.node_card, stamp);
  }
}
