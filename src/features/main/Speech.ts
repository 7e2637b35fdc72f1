import { ports } from '../../core/ports';
import { play } from '../../engine/clips';
import type { Run } from '../../engine/text/markup';
import { group, label, picture, skin } from '../../widgets/build';
import { pulse } from '../../widgets/clips';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { typewriter } from '../../widgets/typewriter';

const layout = group(
  {
    img_paper: skin('sheet', { left: 20, right: 20, top: 0, bottom: 0 }),
    img_rod1: picture('task/rodUp', { left: 6, top: -14, bottom: -14, width: 34 }),
    img_rod2: picture('task/rodUp', { right: 6, top: -14, bottom: -14, width: 34 }),
    txt_content: typewriter('story', { left: 68, top: 54, width: 584, lines: 0, align: 'start' }),
    node_name: group(
      {
        img_plate: skin('plate', fillParent),
        txt_callman: label('title', '', { centerX: 0, centerY: 0, width: 244 }),
      },
      { left: 52, top: -42, width: 360, height: 76 },
    ),
    btn_skip: skin('arrow', { right: 58, bottom: 16, width: 30, height: 45 }),
  },
  { width: 720, height: 208 },
);

/** A line of a story, typed out character by character. */
export class Speech extends piece(layout) {
  protected override onLoad(): void {
    super.onLoad();
    // Closes banners that would cover the speaker and the name.
    for (const banner of ['UI_Miracle', 'UI_BattleValueChange'] as const) ports.close(banner);
    play(this.ui.btn_skip, pulse, { isLooped: true });
  }

  /** Lines without a name belong to the narrator. */
  say(name: string, words: readonly Run[], isTyped = true): void {
    const { ui } = this;
    ui.node_name.active = name !== '';
    ui.txt_callman.text = name;
    ui.txt_content.runs = words;
    if (isTyped) ui.txt_content.type();
  }

  set hasNext(hasNext: boolean) {
    this.ui.btn_skip.active = hasNext;
  }

  /** Completes the text. Returns false if it was already complete. */
  finish(): boolean {
    const { txt_content: content } = this.ui;
    const wasTyping = content.isTyping;
    content.finish();
    return wasTyping;
  }
}
