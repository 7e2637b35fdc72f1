/*
 * Shows the results of a quick greeting as rows of windows, a beauty at each window that has a
 * result. refresh pads the results to full rows, and a cell given undefined shows just its empty
 * window. fill works out the experience from the greetings and the miracles among them. If at
 * least one result has a miracle, the miracle screen follows shortly after this one has opened,
 * and any tap closes the results.
 */
import { formatBriefly } from '../../core/numbers';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { time } from '../../engine/time';
import { MiracleType } from '../../game/miracleTypes';
import { beautyBody } from '../../game/paths';
import type { GreetingResult } from '../../net/protocol/messages';
import { scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, column, group, label, picture, row, skin } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';

/**
 * Used by the grid as well as by the padding in refresh, so that the last row comes out full.
 */
const columns = 3;

const result = group(
  {
    img_window: picture('scene/gallery/window', { left: 0, top: 0 }),
    node_her: clip(
      {
        img_light: halo({ size: 460, centerX: 0, top: -90, hidden: true }),
        img_body: picture('', { size: [342, 550], centerX: 0, top: 32 }),
      },
      { left: 26, right: 26, top: 26, bottom: 40, shape: { radius: 70 } },
    ),
    img_rail: picture('scene/gallery/rail', { left: 0, bottom: 0 }),
    node_exp: row(
      { img_exp: skin('namePlate', fillParent), lab_exp: label('plate', '', { maxWidth: 196 }) },
      { centerX: 0, bottom: 24, height: 42, padding: [12, 0] },
    ),
    node_miracle: row(
      {
        img_miracle: skin('badgeCount', fillParent),
        lab_miracle: label('itemOnColor', '', { maxWidth: 180 }),
      },
      { centerX: 0, bottom: 76, height: 42, padding: [18, 0] },
    ),
  },
  { width: 240, height: 448 },
);

/** A greeted beauty at her window. */
class ResultCell extends piece(result) {
  /** Without a result, only shows the window. */
  show(result: GreetingResult | undefined): void {
    const { ui } = this;
    for (const part of [ui.node_her, ui.node_exp]) part.active = result !== undefined;
    // Turned off first, since an empty window never gets to fill and could keep the strip of an
    // earlier result.
    ui.node_miracle.active = false;
    if (result) this.fill(result);
  }

  private fill({ beauty_id, greeting_times, miracle_times }: GreetingResult): void {
    const { ui } = this;
    const beauty = GameData.BeautyProxy.getBeauty(beauty_id)!;
    const miracle = GameData.MiracleProxy.getConfig(MiracleType.Wife)?.data ?? 1;
    // A miracle's greeting is already counted once in greeting_times, so it adds the multiplier
    // less one. With 5 greetings, 2 miracles and a multiplier of 3 that is 5 + 2 * 2 = 9 times the
    // experience. Without a config the multiplier is 1, and miracles add nothing.
    const times = greeting_times + miracle_times * (miracle - 1);
    ui.img_body.path = beautyBody(beauty.template.icon);
    ui.lab_exp.say('beauty_25', { exp: formatBriefly(times * beauty.greetingExp) });
    ui.img_light.active = miracle_times > 0;
    ui.node_miracle.active = miracle_times > 0;
    ui.lab_miracle.say('beauty_34', { times: miracle_times });
  }
}

const layout = scene('QVUIBeautyQuick', {
  img_gallery: picture('scene/gallery', { centerX: 0, top: -140 }),
  grid_results: list(ResultCell, { columns, left: 0, right: 0, top: 286, bottom: 98 }),
  node_note: column(
    { img_note: skin('strip', fillParent), lab_note: label('body', 'homeTip_21', { width: 600, lines: 2 }) },
    { centerX: 0, top: 180, padding: [28, 12] },
  ),
});

/** The results of a quick greeting. */
export class QVBeautyQuick extends view('UI_BeautyQuick', layout) {
  override start(): void {
    this.closeOnAnyTap();
    GameData.SoundProxy.playSound(audioID.up_bgm, this.scope);
  }

  /**
   * Opens the miracle screen once, however many results have one. The short delay is bound to the
   * scope of this screen.
   */
  protected override onOpened(): void {
    if (!this.params.data.some(({ miracle_times }) => miracle_times > 0)) return;
    time.after(0.3, () => ports.open('UI_Miracle', { type: MiracleType.Wife }), this.scope);
  }

  override refresh(): void {
    const { data } = this.params;
    // Fills the last row, and at least two, with empty windows.
    const rows = Math.max(2, Math.ceil(data.length / columns));
    // Reading past the end of data gives undefined, which is what show takes as an empty window.
    const windows = Array.from({ length: rows * columns }, (_, at) => data[at]);
    this.ui.grid_results.show(windows, (cell, result) => cell.show(result));
  }
}
