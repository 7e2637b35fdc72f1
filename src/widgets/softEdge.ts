import { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import type { ScrollView } from '../engine/scroll';

const colors = { paper: 0xefdfbd, sheet: 0xebd8af, lacquer: 0x3f0f0e, trough: 0xddc696 };

/** What a list runs out into: the ground it stands on, or its colour. */
export type Ground = keyof typeof colors | number;

const depth = 36;

/** Wherever content is cut, it fades into the ground instead. */
export function softenEdges(view: ScrollView, ground: Ground): void {
  const tint = typeof ground === 'number' ? ground : colors[ground];
  const edge = (angle: number) => {
    const node = view.add(new Node());
    const veil = node.add(new Picture('skin/fade'));
    veil.tint = tint;
    veil.angle = angle;
    node.onResize = () => {
      const isSideways = angle % 180 !== 0;
      veil.setSize(isSideways ? node.height : node.width, depth);
    };
    return node.setSize(depth, depth);
  };
  const follow = () => {
    const { offset, maximum } = view;
    for (const [node, isCut] of [
      [before, (view.vertical ? offset.y : offset.x) > 1],
      [after, view.vertical ? offset.y < maximum.y - 1 : offset.x < maximum.x - 1],
    ] as const) {
      node.active = isCut;
    }
  };
  const before = edge(view.vertical ? 180 : -90);
  const after = edge(view.vertical ? 0 : 90);
  if (view.vertical) {
    before.pin({ left: 0, right: 0, top: 0 });
    after.pin({ left: 0, right: 0, bottom: 0 });
  } else {
    before.pin({ left: 0, top: 0, bottom: 0 });
    after.pin({ right: 0, top: 0, bottom: 0 });
  }
  view.followers.add(follow);
  follow();
}
