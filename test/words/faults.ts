import { Clip } from '../../src/engine/clip';
import { type Box, intersection } from '../../src/engine/geometry';
import { Label } from '../../src/engine/label';
import type { Node } from '../../src/engine/node';
import { Picture } from '../../src/engine/picture';
import { comfortableScale } from '../../src/engine/text/fit';
import { everywhere, overflow, screen, tolerance, touches } from './boxes';
import { isScrolled, type Line, layoutOf, linesOf } from './letters';
import type { Written } from './readable';

interface Ground {
  path: string;
  /** The visible part; `whole` is the complete picture. */
  box: Box;
  whole: Box;
  /** A background of its parent. Other pictures are decoration, and may end below a text. */
  isGround: boolean;
  scrolls: boolean;
}

/** A line with its path, and the number of pictures painted before it. */
interface Read extends Line {
  path: string;
  grounds: number;
}

const isSeen = (node: Node): boolean =>
  node.active && node.visible && node.opacity > 20 && Math.abs(node.scaleX) > 0.05;

const isGround = ({ edges }: Node): boolean =>
  ['left', 'right', 'top', 'bottom'].every((edge) => edges && edge in edges);

/** Checks the texts of a screen in the order in which they are painted. */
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
      this.grounds.push({ path: node.path, box: intersection(whole, window), whole, ...about });
    }
    if (node instanceof Label) this.read(node, here, window);
    const inner = node instanceof Clip ? intersection(window, node.worldBox) : window;
    for (const child of node.paintOrder) this.walk(child, here, inner);
  }

  private read(label: Label, path: string, window: Box): void {
    const layout = layoutOf(label);
    if (!layout) return;
    const lines = linesOf(label, layout);
    if (lines.length === 0) return;
    const report = (what: string) => this.faults.push(`${path} ${what}: ${label.text.replace(/\s+/g, ' ')}`);
    if (layout.scale < comfortableScale - 0.001) report(`has too little room (${layout.scale.toFixed(2)})`);
    if (layout.lines.some(({ breaksWord }) => breaksWord)) report('has a torn word');
    if (/\{\w+\}/.test(label.text)) report('lacks a value');
    for (const line of lines) {
      const { box } = line;
      if (overflow(box, window) > tolerance) report(`is clipped by ${overflow(box, window).toFixed()}`);
      if (overflow(box, screen) > 0) report(`leaves the screen by ${overflow(box, screen).toFixed()}`);
      for (const other of this.lines) if (this.liesOn(line, other)) report(`lies on "${other.text}"`);
      const { outline, shadow, color } = label.style;
      const ground = this.groundOf(line);
      // Outlined text is readable on any background.
      if (!ground || outline || shadow) continue;
      const over = overflow(box, ground.box);
      if (over > tolerance) report(`runs over the edge of ${ground.path} by ${over.toFixed()}`);
      else if (!ground.path.startsWith('skin/')) {
        const written = { text: line.text, color, box, picture: ground.path, ground: ground.whole };
        this.written.set(`${path} ${ground.path}`, written);
      }
    }
    this.lines.push(...lines.map((line) => ({ ...line, path, grounds: this.grounds.length })));
  }

  /** Finds texts that a plate or badge covers partly. Scrolling text may pass below fixed pictures. */
  findCovered(): void {
    for (const { text, box, scrolls, path, grounds } of this.lines) {
      const cover = this.grounds
        .slice(grounds)
        .find(
          (ground) =>
            (ground.isGround || ground.path.startsWith('skin/badge')) &&
            (!scrolls || ground.scrolls) &&
            touches(box, ground.box) &&
            overflow(box, ground.box) > tolerance,
        );
      if (cover) this.faults.push(`${path} lies under ${cover.path}: ${text}`);
    }
  }

  private groundOf({ box }: Line): Ground | undefined {
    return this.grounds.findLast(
      (ground) => touches(box, ground.box) && (ground.isGround || overflow(box, ground.box) <= tolerance),
    );
  }

  /** Ignores texts with a picture between them, and those that can be scrolled apart. */
  private liesOn({ box, scrolls }: Line, other: Read): boolean {
    if (!touches(box, other.box) || scrolls !== other.scrolls) return false;
    const shared = intersection(box, other.box);
    return !this.grounds.slice(other.grounds).some((ground) => overflow(shared, ground.box) <= 0);
  }
}

/** Returns the faults of a screen's texts, and the texts whose contrast must be checked. */
export function read(view: Node): Pick<Reader, 'faults' | 'written'> {
  const reader = new Reader();
  reader.walk(view, '', everywhere);
  reader.findCovered();
  return reader;
}
