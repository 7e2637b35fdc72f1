import { Clip } from '../../src/engine/clip';
import type { Box } from '../../src/engine/geometry';
import { Label } from '../../src/engine/label';
import type { Node } from '../../src/engine/node';
import { Picture } from '../../src/engine/picture';
import { comfortableScale } from '../../src/engine/text/fit';
import { beyond, common, everywhere, hair, screen, touches } from './boxes';
import { isScrolled, type Line, layoutOf, linesOf } from './letters';
import type { Written } from './readable';

interface Ground {
  path: string;
  /** As far as it can be seen, and whole. */
  box: Box;
  whole: Box;
  /** Made to lie under all that its parent holds. Others only decorate, and may end under a text. */
  isGround: boolean;
  scrolls: boolean;
}

/** A line with its place in the tree, and how much was painted before it. */
interface Read extends Line {
  path: string;
  grounds: number;
}

const isSeen = (node: Node): boolean =>
  node.active && node.visible && node.opacity > 20 && Math.abs(node.scaleX) > 0.05;

const isGround = ({ edges }: Node): boolean =>
  ['left', 'right', 'top', 'bottom'].every((edge) => edges && edge in edges);

/** Looks at the words of a screen in the order in which they are painted. */
class Reader {
  readonly faults: string[] = [];
  readonly written = new Map<string, Written>();
  private readonly grounds: Ground[] = [];
  private readonly lines: Read[] = [];

  walk(node: Node, path: string, window: Box): void {
    if (!isSeen(node)) return;
    const here = node.name && path ? `${path}/${node.name}` : node.name || path;
    if (node instanceof Picture && node.path && node.opacity > 128) {
      const whole = node.worldBox;
      const about = { isGround: isGround(node), scrolls: isScrolled(node) };
      this.grounds.push({ path: node.path, box: common(whole, window), whole, ...about });
    }
    if (node instanceof Label) this.read(node, here, window);
    const inner = node instanceof Clip ? common(window, node.worldBox) : window;
    for (const child of node.paintOrder) this.walk(child, here, inner);
  }

  private read(label: Label, path: string, window: Box): void {
    const layout = layoutOf(label);
    if (!layout) return;
    const lines = linesOf(label, layout);
    if (lines.length === 0) return;
    const tell = (what: string) => this.faults.push(`${path} ${what}: ${label.text.replace(/\s+/g, ' ')}`);
    if (layout.scale < comfortableScale - 0.001) tell(`has too little room (${layout.scale.toFixed(2)})`);
    if (layout.lines.some(({ breaksWord }) => breaksWord)) tell('has a torn word');
    if (/\{\w+\}/.test(label.text)) tell('lacks a value');
    for (const line of lines) {
      const { box } = line;
      if (beyond(box, window) > hair) tell(`is clipped by ${beyond(box, window).toFixed()}`);
      if (beyond(box, screen) > 0) tell(`leaves the screen by ${beyond(box, screen).toFixed()}`);
      for (const other of this.lines) if (this.liesOn(line, other)) tell(`lies on "${other.text}"`);
      const { outline, shadow, color } = label.style;
      const ground = this.groundOf(line);
      // Letters with a rim can be read on anything.
      if (!ground || outline || shadow) continue;
      const over = beyond(box, ground.box);
      if (over > hair) tell(`runs over the edge of ${ground.path} by ${over.toFixed()}`);
      else if (!ground.path.startsWith('skin/')) {
        const written = { text: line.text, color, box, picture: ground.path, ground: ground.whole };
        this.written.set(`${path} ${ground.path}`, written);
      }
    }
    this.lines.push(...lines.map((line) => ({ ...line, path, grounds: this.grounds.length })));
  }

  /** Text with a plate or a badge over a part of it. What scrolls can be pulled out from under what doesn't. */
  findCovered(): void {
    for (const { text, box, scrolls, path, grounds } of this.lines) {
      const cover = this.grounds
        .slice(grounds)
        .find(
          (ground) =>
            (ground.isGround || ground.path.startsWith('skin/badge')) &&
            (!scrolls || ground.scrolls) &&
            touches(box, ground.box) &&
            beyond(box, ground.box) > hair,
        );
      if (cover) this.faults.push(`${path} lies under ${cover.path}: ${text}`);
    }
  }

  private groundOf({ box }: Line): Ground | undefined {
    return this.grounds.findLast(
      (ground) => touches(box, ground.box) && (ground.isGround || beyond(box, ground.box) <= hair),
    );
  }

  /** Unless something was painted between the two, or one of them can be pulled out from under the other. */
  private liesOn({ box, scrolls }: Line, other: Read): boolean {
    if (!touches(box, other.box) || scrolls !== other.scrolls) return false;
    const shared = common(box, other.box);
    return !this.grounds.slice(other.grounds).some((ground) => beyond(shared, ground.box) <= 0);
  }
}

/** What is wrong with the words of a screen, and those that must be compared with the picture under them. */
export function read(view: Node): Pick<Reader, 'faults' | 'written'> {
  const reader = new Reader();
  reader.walk(view, '', everywhere);
  reader.findCovered();
  return reader;
}
