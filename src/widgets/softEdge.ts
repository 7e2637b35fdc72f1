import { mixColors } from '../engine/motion';
import { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import type { ScrollView } from '../engine/scroll';

const colors = { paper: 0xefdfbd, sheet: 0xebd8af, lacquer: 0x3f0f0e, trough: 0xddc696 };

/** The background of a list, or its color. `panel` is that of a dialog. */
export type Background = keyof typeof colors | 'panel' | number;

const depth = 36;

/** The picture of a panel darkens from top to bottom, between its corners. */
const panel = { top: 0xfbf3e0, bottom: colors.paper, corner: 56 };

function colorOfPanel(edge: Node): number {
  for (const { children } of edge.ancestors()) {
    const background = children.find(
      (child) => child instanceof Picture && child.path.startsWith('skin/panel'),
    );
    if (!background) continue;
    const { y, height } = background.worldBox;
    const box = edge.worldBox;
    const below = y + height - panel.corner - (box.y + box.height / 2);
    const share = below / Math.max(1, height - 2 * panel.corner);
    return mixColors(panel.top, panel.bottom, Math.min(1, Math.max(0, share)));
  }
  return colors.paper;
}

/** A gradient along one edge of a view. */
class Edge extends Node {
  private readonly gradient = this.add(new Picture('skin/fade'));

  constructor(
    private readonly background: Background,
    private readonly gradientAngle: number,
  ) {
    super();
    this.gradient.angle = gradientAngle;
    this.setSize(depth, depth);
  }

  set isCut(isCut: boolean) {
    this.active = isCut;
    if (isCut) this.blend();
  }

  /** The layout is complete only now. */
  override start(): void {
    this.blend();
  }

  private blend(): void {
    const { background } = this;
    this.gradient.tint =
      background === 'panel'
        ? colorOfPanel(this)
        : typeof background === 'number'
          ? background
          : colors[background];
  }

  protected override resized(): void {
    this.gradient.setSize(this.gradientAngle % 180 === 0 ? this.width : this.height, depth);
  }
}

/** Fades content into the background at the edges where it is cut. */
export function softenEdges(view: ScrollView, background: Background): void {
  const { vertical } = view;
  const before = view.add(new Edge(background, vertical ? 180 : -90));
  const after = view.add(new Edge(background, vertical ? 0 : 90));
  before.pin(vertical ? { left: 0, right: 0, top: 0 } : { left: 0, top: 0, bottom: 0 });
  after.pin(vertical ? { left: 0, right: 0, bottom: 0 } : { right: 0, top: 0, bottom: 0 });
  const update = () => {
    const { offset, maximum } = view;
    before.isCut = (vertical ? offset.y : offset.x) > 1;
    after.isCut = vertical ? offset.y < maximum.y - 1 : offset.x < maximum.x - 1;
  };
  view.followers.add(update);
  update();
}
