import { play } from '../../engine/clips';
import type { Run } from '../../engine/text/markup';
import { group, label, skin } from '../../widgets/build';
import { pulse } from '../../widgets/clips';
import { piece } from '../../widgets/piece';
import { typed } from '../../widgets/typed';

const layout = group(
  {
    img_paper: skin('strip', { left: 0, right: 0, top: 0, bottom: 0 }),
    txt_content: typed('story', { left: 40, top: 44, width: 600, lines: 0, align: 'start' }),
    node_name: group(
      {
        img_name: skin('plateSmall', { left: 0, right: 0, top: 0, bottom: 0 }),
        txt_callman: label('plate', '', { centerX: 0, centerY: 0, width: 184 }),
      },
      { left: 24, top: -28, width: 260, height: 52 },
    ),
    img_next: skin('arrow', { right: 26, bottom: 20, width: 26, height: 39 }),
  },
  { width: 692, height: 208 },
);

/** What somebody says in a story. It writes itself; whoever doesn't want to wait sees it at once. */
export class Speech extends piece(layout) {
  protected override onLoad(): void {
    super.onLoad();
    play(this.ui.img_next, pulse, { isLooped: true });
  }

  /** Without a name, it is the story itself that speaks. */
  say(name: string, words: readonly Run[], isTyped = true): void {
    const { ui } = this;
    ui.node_name.active = name !== '';
    ui.txt_callman.text = name;
    ui.txt_content.runs = words;
    if (isTyped) ui.txt_content.type();
  }

  set hasNext(hasNext: boolean) {
    this.ui.img_next.active = hasNext;
  }

  /** Shows the rest of the words; false when they could be read already. */
  finish(): boolean {
    const { txt_content: content } = this.ui;
    const wasTyping = content.isTyping;
    content.finish();
    return wasTyping;
  }
}
