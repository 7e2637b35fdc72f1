import '../../test/setup';
import { afterEach, describe, expect, test } from 'vitest';
import { clearStage, frames } from '../../test/stage';
import { Label } from './label';
import { columnNode, rowNode } from './layout';
import { call, run, wait } from './motion';
import { Node } from './node';
import { setReporter } from './report';
import { stage } from './stage';
import { time } from './time';

afterEach(clearStage);

const updating = (step: () => void): Node => {
  const node = new Node();
  node.update = step;
  return stage.root.add(node);
};

class Logged extends Node {
  constructor(
    name: string,
    private readonly log: string[],
  ) {
    super(name);
  }
  protected override onLoad = () => void this.log.push(`${this.name} load`);
  protected override onEnable = () => void this.log.push(`${this.name} enable`);
  override start = () => void this.log.push(`${this.name} start`);
  override update = () => void this.log.push(`${this.name} update`);
  protected override onDisable = () => void this.log.push(`${this.name} disable`);
  protected override onDestroy = () => void this.log.push(`${this.name} destroy`);
}

describe('node lifecycle', () => {
  test('calls the hooks in order, and only while the node is live', () => {
    const log: string[] = [];
    const parent = new Logged('parent', log);
    const child = parent.add(new Logged('child', log));
    expect(log).toEqual([]);
    stage.root.add(parent);
    expect(log.splice(0)).toEqual(['parent load', 'parent enable', 'child load', 'child enable']);
    stage.step(0);
    expect(log.splice(0)).toEqual(['parent start', 'child start', 'parent update', 'child update']);
    parent.active = false;
    expect(log.splice(0)).toEqual(['child disable', 'parent disable']);
    stage.step(0);
    expect(log).toEqual([]);
    parent.active = true;
    child.destroy();
    expect(child.isValid).toBe(true);
    stage.step(0);
    expect(child.isValid).toBe(false);
    expect(log).toEqual([
      'parent enable',
      'child enable',
      'parent update',
      'child update',
      'child disable',
      'child destroy',
    ]);
  });

  test('starts a node added during a frame in the next one, unless it is removed before', () => {
    const log: string[] = [];
    const host = updating(() => {
      if (host.children.length > 0) return;
      const first = new Node();
      const sentAway = new Logged('sent away', log);
      Object.assign(first, { onEnable: () => sentAway.detach() });
      const group = new Node();
      group.add(first);
      group.add(sentAway);
      host.add(group);
      host.add(new Logged('late', log));
    });
    stage.step(0);
    expect(log.splice(0)).toEqual(['late load', 'late enable']);
    stage.step(0);
    expect(log).toEqual(['late start', 'late update']);
  });

  test('ends timers, motions and children of a node destroyed during the frame', () => {
    const node = updating(() => node.destroy());
    const child = node.add(new Node());
    let late = 0;
    time.after(0.05, () => late++, node.scope);
    run(
      child.scope,
      wait(0.05),
      call(() => late++),
    );
    let sawIt = false;
    updating(() => {
      sawIt ||= node.isValid;
    });
    frames(10);
    expect([late, sawIt]).toEqual([0, true]);
    expect(child.isValid).toBe(false);
    expect(() => {
      child.x = 5;
      child.opacity = 3;
    }).not.toThrow();
  });

  test('removes no other node when a node is detached twice', () => {
    const parent = stage.root.add(new Node());
    const leaving = parent.add(new Node());
    const staying = parent.add(new Node());
    leaving.enabledScope.add(() => leaving.detach());
    leaving.detach();
    expect(parent.children).toEqual([staying]);
  });

  test('starts nothing for a disabled or destroyed node until it is enabled again', () => {
    const [resting, gone] = [stage.root.add(new Node()), stage.root.add(new Node())];
    const ticks: string[] = [];
    resting.active = false;
    gone.destroy();
    stage.step(0);
    time.every(0.1, () => ticks.push('resting'), resting.enabledScope);
    time.every(0.1, () => ticks.push('gone'), gone.enabledScope);
    frames(15);
    expect(ticks).toEqual([]);
    resting.active = true;
    time.after(0.1, () => ticks.push('awake'), resting.enabledScope);
    frames(15);
    expect(ticks).toEqual(['awake']);
  });

  test('reports an error that repeats in every frame once, and continues', () => {
    const reported: string[] = [];
    const before = setReporter((error) => reported.push(String(error)));
    let went = 0;
    updating(() => {
      throw new Error('broken');
    });
    updating(() => went++);
    frames(3);
    setReporter(before);
    expect(reported).toEqual(['Error: broken']);
    expect(went).toBe(3);
  });

  test('destroys and draws the others after an error in one', () => {
    const before = setReporter(() => {});
    class Broken extends Node {
      protected override release(): void {
        throw new Error('broken');
      }
    }
    let drawn = 0;
    const [broken, other] = [stage.root.add(new Broken()), stage.root.add(new Node())];
    broken.destroy();
    other.destroy();
    stage.onceBeforeDraw(() => drawn++);
    stage.step(0);
    setReporter(before);
    expect(other.isValid).toBe(false);
    expect(drawn).toBe(1);
  });
});

test.each([
  { what: 'plain', side: [1, -1] },
  { what: 'upright', isUpright: true, side: [1, 1] },
  { what: 'flipped', isFlipped: true, side: [-1, 1] },
  { what: 'both', isUpright: true, isFlipped: true, side: [-1, -1] },
])('a node that is $what keeps its direction after a motion', ({ side, ...ways }) => {
  const looks = [false, true].map((isMirrored) => {
    stage.isMirrored = isMirrored;
    const node = Object.assign(new Node(), { isUpright: ways.isUpright ?? false });
    node.isFlipped = ways.isFlipped ?? false;
    const text = node.add(new Label({ size: 20, line: 24, color: '#000', face: 'text' }, 'a'));
    stage.root.add(node).setPosition(360, 640);
    node.scale = 2;
    node.angle = 30;
    const ahead = () => Math.sign(node.toWorld({ x: 10, y: 0 }).x - 360);
    expect([node.scaleX, node.angle]).toEqual([2, expect.closeTo(30)]);
    // Mirrored labels flip themselves back to stay readable.
    expect(text.isMirrored).toBe(ahead() < 0);
    expect(node.fromWorld(node.toWorld({ x: 7, y: 3 }))).toEqual({
      x: expect.closeTo(7),
      y: expect.closeTo(3),
    });
    return ahead();
  });
  expect(looks).toEqual(side);
});

describe('layout', () => {
  test('fits rows and columns to their content, and pinned nodes to their parent', () => {
    const column = stage.root.add(columnNode({ gap: 10, padding: 5 }));
    const row = column.add(rowNode({ gap: 4 }));
    const [a, b] = [row.add(new Node()).setSize(20, 30), row.add(new Node()).setSize(40, 10)];
    column.add(new Node()).setSize(100, 50);
    expect([column.width, column.height]).toEqual([110, 100]);
    b.active = false;
    expect(row.width).toBe(20);
    b.active = true;
    a.height = 60;
    expect([column.height, row.y]).toEqual([130, 30]);
    const pinned = column.add(new Node()).pin({ left: 10, right: 20, bottom: 0 });
    expect([pinned.width, column.height]).toEqual([80, 130]);
  });
});
