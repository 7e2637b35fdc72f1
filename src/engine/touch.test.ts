import '../../test/setup';
import { afterEach, describe, expect, test } from 'vitest';
import { clearStage, finger, frames } from '../../test/stage';
import { Node } from './node';
import { ScrollView } from './scroll';
import { stage } from './stage';
import { tappable } from './tap';

afterEach(clearStage);

describe('touches', () => {
  test('find the topmost node, also below mirrored, scaled and rotated parents', () => {
    const hits: string[] = [];
    const target = (name: string, parent: Node, x: number, y: number) => {
      const node = parent.add(new Node(name)).setSize(40, 40).setPosition(x, y);
      tappable(node, () => hits.push(name));
      return node;
    };
    const parent = stage.root.add(new Node()).setPosition(200, 400);
    parent.scaleX = -2;
    parent.scaleY = 2;
    parent.angle = 90;
    const under = target('under', parent, 50, 0);
    const over = target('over', parent, 50, 0);
    expect(under.toWorld()).toEqual({ x: expect.closeTo(200), y: expect.closeTo(300) });
    finger([200, 300]);
    over.z = -1;
    finger([210, 290]);
    over.active = false;
    const cover = stage.root.add(new Node()).setSize(100, 100).setPosition(200, 300);
    cover.blocksTouches = true;
    finger([200, 300]);
    expect(hits).toEqual(['over', 'under']);
    cover.destroy();
    stage.step(0);
    stage.isMirrored = true;
    expect(under.worldBox).toEqual({
      x: expect.closeTo(480),
      y: expect.closeTo(260),
      width: expect.closeTo(80),
      height: expect.closeTo(80),
    });
    finger([520, 300]);
    expect(hits).toEqual(['over', 'under', 'under']);
  });

  test('are cancelled when their node is hidden', () => {
    const node = stage.root.add(new Node()).setSize(100, 100).setPosition(200, 200);
    const looks: boolean[] = [];
    let taps = 0;
    tappable(
      node,
      () => taps++,
      (isDown) => looks.push(isDown),
    );
    stage.touch(1, 'start', { x: 200, y: 200 });
    node.active = false;
    stage.touch(1, 'end', { x: 200, y: 200 });
    expect([looks, taps]).toEqual([[true, false], 0]);
  });

  test('scroll instead of tapping when dragged, then spring back and stop', () => {
    const view = stage.root.add(new ScrollView(false, true)).setPosition(300, 600).setSize(200, 300);
    view.content.setSize(200, 1000);
    const events: string[] = [];
    view.onScroll = (event) => event !== 'scrolling' && events.push(event);
    let taps = 0;
    const row = view.content.add(new Node()).setSize(200, 1000).setPosition(100, -500);
    tappable(row, () => taps++);
    finger([300, 600], [300, 660]);
    expect(view.offset.y).toBeGreaterThan(40);
    frames(240);
    const rest = view.offset.y;
    frames(10);
    expect(view.offset.y).toBe(rest);
    expect(events).toEqual(['began', 'touch-up', 'ended']);
    finger([300, 500], [300, 740], 8);
    finger([300, 740], [300, 500], 2);
    frames(1);
    view.scrollTo({ y: 0 });
    finger([300, 700], [300, 500], 8);
    expect(view.overscroll.y).toBeLessThan(-20);
    frames(120);
    expect(view.overscroll.y).toBe(0);
    expect(taps).toBe(0);
    finger([300, 600]);
    expect(taps).toBe(1);
    finger([300, 500], [300, 700]);
    frames(2);
    finger([300, 600]);
    expect(taps).toBe(1);
    const stopped = view.offset.y;
    frames(10);
    expect(view.offset.y).toBe(stopped);
  });

  test('continue a drag with a second finger without a jump', () => {
    const view = stage.root.add(new ScrollView(false, true)).setPosition(300, 600).setSize(200, 300);
    view.content.setSize(200, 1000);
    const offsetAfter = (id: number, phase: 'start' | 'move' | 'end', y: number) => {
      stage.touch(id, phase, { x: 300, y });
      return view.offset.y;
    };
    offsetAfter(1, 'start', 500);
    expect(offsetAfter(1, 'move', 540)).toBe(40);
    expect(offsetAfter(2, 'start', 700)).toBe(40);
    expect(offsetAfter(1, 'move', 550)).toBe(40);
    expect(offsetAfter(2, 'move', 710)).toBe(50);
    offsetAfter(2, 'end', 710);
    expect(offsetAfter(1, 'move', 600)).toBe(50);
    offsetAfter(1, 'end', 600);
  });
});
