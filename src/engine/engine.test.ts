import '../../test/setup';
import { createCanvas } from '@napi-rs/canvas';
import { afterEach, describe, expect, test } from 'vitest';
import { type AnimationClip, play } from './clips';
import { Label } from './label';
import { columnNode, rowNode } from './layout';
import {
  backOut,
  call,
  moveBy,
  parallel,
  repeat,
  run,
  sequence,
  stopMotions,
  tint,
  to,
  wait,
} from './motion';
import { Node } from './node';
import { setReporter } from './report';
import { Scope } from './scope';
import { ScrollView } from './scroll';
import { stage } from './stage';
import { tappable } from './tap';
import { setTextDirection } from './text/direction';
import { breakLines } from './text/lines';
import { readMarkup } from './text/markup';
import { layOut, paint } from './text/painter';
import { time } from './time';

const frames = (count: number, dt = 1 / 60) => {
  for (let frame = 0; frame < count; frame++) stage.step(dt);
};

const finger = (from: [number, number], to: [number, number] = from, steps = 4) => {
  const point = (part: number) => ({
    x: from[0] + (to[0] - from[0]) * part,
    y: from[1] + (to[1] - from[1]) * part,
  });
  stage.touch(1, 'start', point(0));
  for (let step = 1; step <= steps; step++) {
    stage.touch(1, 'move', point(step / steps));
    stage.step(1 / 60);
  }
  stage.touch(1, 'end', point(1));
};

const updating = (step: () => void): Node => {
  const node = new Node();
  node.update = step;
  return stage.root.add(node);
};

afterEach(() => {
  stage.root.destroyChildren();
  stage.step(0);
  stage.isMirrored = false;
});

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

describe('time', () => {
  test('fires timers once and in order, also after weeks, until their scope ends', () => {
    const log: string[] = [];
    const scope = new Scope();
    time.after(0.2, () => log.push('b'));
    time.after(0.1, () => log.push('a'));
    time.after(30 * 86_400, () => log.push('never today'));
    time.after(0.1, () => log.push('gone'), scope);
    time.nextFrame(() => {
      log.push('next');
      time.nextFrame(() => log.push('after next'));
    });
    const stop = time.every(1, () => log.push('tick'));
    scope.end();
    stage.step(0);
    expect(log.splice(0)).toEqual(['next']);
    frames(63);
    stop();
    expect(log).toEqual(['after next', 'a', 'b', 'tick']);
  });

  test('finishes motions without losing time at 5 fps', async () => {
    const node = stage.root.add(new Node());
    let rounds = 0;
    let ended = 0;
    const whole = run(
      node.scope,
      sequence(
        parallel(to(node, 0.3, { x: 90 }), to(node, 0.1, { opacity: 0 }, backOut)),
        moveBy(node, 0.3, 0, 60),
        repeat(
          sequence(
            wait(0.1),
            call(() => rounds++),
          ),
          3,
        ),
        call(() => ended++),
      ),
    );
    const stopped = run(node.scope, wait(5));
    frames(5, 0.2);
    expect([node.x, node.y, node.opacity, rounds, ended]).toEqual([90, 60, 0, 3, 1]);
    stopped.stop();
    expect(await Promise.all([whole, stopped])).toEqual([true, false]);
  });

  test("interpolates a tint until the node's motions are stopped", async () => {
    const node = stage.root.add(new Node());
    const colored = { tint: 0xff8000 };
    const runs = [run(node.scope, tint(colored, 1, 0x0080ff)), run(node.scope, wait(1))];
    const other = run(stage.root.scope, wait(0.2));
    frames(2, 0.2);
    expect(colored.tint.toString(16)).toBe('998066');
    stopMotions(node.scope);
    frames(5, 0.2);
    expect(colored.tint.toString(16)).toBe('998066');
    expect(await Promise.all([...runs, other])).toEqual([false, false, true]);
  });
});

describe('clips', () => {
  const swing: AnimationClip = {
    seconds: 0.5,
    tracks: {
      x: [
        [0, 0],
        [0.5, 40],
        [1, 10],
      ],
      opacity: [
        [0, 0],
        [1, 255],
      ],
    },
  };

  test('finish and resolve at 5 fps, forwards and backwards', async () => {
    const [there, back] = [0, 1].map(() => stage.root.add(new Node()).setPosition(100, 0)) as [Node, Node];
    const ends = [play(there, swing), play(back, swing, { isReversed: true, speed: 2 })];
    const looped = play(stage.root.add(new Node()), swing, { isLooped: true });
    frames(1, 0.2);
    expect([there.x, back.x]).toEqual([132, expect.closeTo(116)]);
    frames(3, 0.2);
    looped.stop();
    expect([there.x, there.opacity, back.x, back.opacity]).toEqual([110, 255, 100, 0]);
    expect(await Promise.all([...ends, looped])).toEqual([true, true, false]);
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

describe('text', () => {
  test('parses tags, but never in inserted values', () => {
    const read = (text: string) =>
      readMarkup(
        text,
        (name) => ({ 0: '<color=#f00>Wen</c>', gold: '12', sign: '\u2068icon/sword\u2069' })[name],
      );
    expect(
      read("<color=ff0000>a<size=30>b</size></color><u>c</u><br/><img src='{sign}'/><size={gold}>d</size>"),
    ).toEqual([
      { text: 'a', color: '#ff0000' },
      { text: 'b', color: '#ff0000', size: 30 },
      { text: 'c', underline: true },
      { text: '\n' },
      { text: '', image: 'icon/sword' },
      { text: 'd', size: 12 },
    ]);
    expect(
      read('{0} <color=red>has</c> {gold} {other} <foo>x</foo> 1<2')
        .map((run) => run.text)
        .join('|'),
    ).toBe('<color=#f00>Wen</c>| |has| |12| |{other}| |<foo>|x|</foo>| 1<2');
  });

  test.each([
    ['ltr', '得到<color=#c00>黄金</c><size=30>两</size>', ['得到', '黄金 #cc0000', '两']],
    ['ltr', '<u>Take</u> <color=red>5</color>', ['Take', ' ', '5 #ff0000']],
    ['ltr', 'From <color=red>شيخ</c> to you', ['From ', 'شيخ #ff0000', ' to you']],
    ['rtl', 'ربح <color=#c00>Wen</c> ذهب', [' ذهب', 'Wen #cc0000', 'ربح ']],
    ['rtl', 'القوة +15%', ['+15%', 'القوة ']],
    ['rtl', 'القوة +18.7K', ['+18.7K', 'القوة ']],
    ['rtl', 'سيف × 3', ['× 3', 'سيف ']],
    ['rtl', 'المراكز 1-10', ['1-10', 'المراكز ']],
    ['rtl', 'الخبرة (12.3K/20M)', [')', '12.3K/20M', 'الخبرة (']],
    ['rtl', 'حتى 2025/01/31 08:00', ['2025/01/31 08:00', 'حتى ']],
    ['rtl', 'قال \u2068Hello!\u2069', ['\u2069', 'Hello!', 'قال \u2068']],
    ['rtl', 'غلب<br/>\u2068Wen\u2069.', ['غلب', '\u2069.', 'Wen', '\u2068']],
    ['rtl', 'غلب \u2068Ann<br/>Wen\u2069 (6)', ['Ann', 'غلب \u2068', ')', '6', '\u2069 (', 'Wen']],
    ['rtl', '1. \u2068Wen\u2069', ['\u2069', 'Wen', '. \u2068', '1']],
    ['rtl', 'Ask \u2068شيخ\u2069!', ['Ask \u2068', 'شيخ', '\u2069!']],
    ['ltr', 'نعم!', ['نعم!']],
  ])('paints %s text in visual order: %s', (direction, text, painted) => {
    const pen = createCanvas(1, 1).getContext('2d') as unknown as CanvasRenderingContext2D;
    const written: string[] = [];
    pen.fillText = (piece) => written.push(pen.fillStyle === '#000000' ? piece : `${piece} ${pen.fillStyle}`);
    const style = { size: 24, line: 32, color: '#000', face: 'text' } as const;
    setTextDirection(direction === 'rtl');
    const images = () => undefined;
    const layout = layOut(readMarkup(text), style, {}, images);
    const place = { x: 0, y: 0, width: layout.width, resolution: 1, isMirrored: false };
    paint(pen, { layout, style, align: 'start', images, ...place });
    setTextDirection(false);
    expect(written).toEqual(painted);
  });

  test('is as large as its lines', () => {
    const style = { size: 24, line: 32, color: '#000', face: 'text' } as const;
    const label = new Label(style, '群臣议事');
    expect([label.width, label.height]).toEqual([96, 32]);
    label.fit = { width: 90 };
    expect(label.height).toBeCloseTo(30);
    label.fit = { width: 60, lines: 0 };
    expect([label.width, label.height]).toEqual([60, 64]);
    label.fit = { width: 60, lines: 2, mayBeCut: true };
    label.text = '群臣议事，天下太平，风调雨顺';
    expect(label.height).toBeCloseTo(54.4);
    label.fit = { lines: 0 };
    label.markup = 'a<size=60>B</size><br/>c';
    expect(label.height).toBe(68 + 32);
  });

  test.each([
    ['a little smaller', '100,000', { width: 84 }, ['100,000'], 0.97],
    ['then in two lines of full size', 'Gate of Peace', { width: 110, lines: 2 }, ['Gate of', 'Peace'], 1],
    [
      'smaller where these are too high',
      'Gate of Peace',
      { width: 110, lines: 2, height: 60 },
      ['Gate of', 'Peace'],
      0.85,
    ],
    ['without breaking words', 'Watchtowers', { width: 125, lines: 0 }, ['Watchtowers'], 0.85],
    ['then with shorter numbers', '+123.456K', { width: 90 }, ['+123.4K'], 1],
    ["never cuts the game's own text", 'ID: 10012345', { width: 50 }, ['ID: 10012345'], 0.35],
    ['halves short names', '海底失物处', { width: 100, lines: 2 }, ['海底失', '物处'], 1],
    ['cuts text by players', 'Good morning, all', { width: 100, mayBeCut: true }, ['Good m…'], 0.85],
    [
      'cuts long text by players',
      'Good morning, all'.repeat(999),
      { width: 100, mayBeCut: true },
      ['Good m…'],
      0.85,
    ],
  ])('fits the text: %s', (_, text, fit, seen, size) => {
    const style = { size: 24, line: 32, color: '#000', face: 'text' } as const;
    const { lines, scale } = layOut([{ text }], style, fit, () => undefined);
    expect(lines.map(({ pieces }) => pieces.map((piece) => piece.text).join(''))).toEqual(seen);
    expect(scale).toBeCloseTo(size);
  });

  test('stays as wide as its text with `hugs`, however often the maximum is set', () => {
    const label = new Label({ size: 24, line: 32, color: '#000', face: 'text' }, 'Hi');
    label.fit = { width: 200, hugs: true };
    const { width } = label;
    for (const most of [180, 180]) label.width = most;
    expect([width < 100, label.width]).toEqual([true, width]);
  });

  test.each([
    ['go to top-up', ['go to', 'top-up']],
    ['a well-known way', ['a well-', 'known way']],
    ['from 10-20', ['from', '10-20']],
    ["beat 韩铁衣's men", ['beat', "韩铁衣's men"]],
    ['想吃下一锅，明日来修', ['想吃下一锅，', '明日来修']],
    ['退也要退得好看要退得', ['退也要退得好', '看要退得']],
    ['想吃，下一锅明日来修路吧', ['想吃，下一锅明日', '来修路吧']],
  ])('leaves no short ending on a line of its own: %s', (text, lines) => {
    const measure = (_: unknown, piece: string) => piece.length;
    const broken = breakLines([{ text }], 9, measure);
    expect(broken.map(({ pieces }) => pieces.map((piece) => piece.text).join(''))).toEqual(lines);
  });
});

test('steps endless motion 30 times a second in common frames, and pauses it while hidden', () => {
  let drawn = 0;
  stage.setScreen({ draw: () => drawn++, resize: () => {} });
  class Light extends Node {
    override readonly isThrottled = true;
    override update(dt: number): void {
      this.angle += 90 * dt;
    }
  }
  const [light, pointer] = [stage.root.add(new Light()), stage.root.add(new Node())];
  run(pointer.scope, repeat(to(pointer, 0.3, { x: 10 })));
  frames(5);
  run(pointer.scope, repeat(to(pointer, 0.2, { y: 10 })));
  drawn = 0;
  frames(60);
  expect([drawn, stage.secondsToNextFrame]).toEqual([30, 0]);
  expect(light.angle).toBeCloseTo(97.5, -1);
  for (const node of [light, pointer]) node.visible = false;
  frames(2);
  expect(stage.secondsToNextFrame).toBeGreaterThan(1);
  stage.setScreen(undefined);
});

test('draws only frames with a visible change', () => {
  let drawn = 0;
  stage.setScreen({ draw: () => drawn++, resize: () => {} });
  const cover = stage.root.add(new Node());
  const cloud = cover.add(new Node());
  const framesFor = (change: () => void) => {
    stage.step(0);
    drawn = 0;
    change();
    stage.step(0);
    return drawn;
  };
  const move = () => {
    cloud.x += 10;
  };
  const show = (isVisible: boolean) => () => {
    cover.visible = isVisible;
  };
  expect([() => {}, move, show(false), move, show(true), move].map(framesFor)).toEqual([0, 1, 1, 0, 1, 1]);
  stage.setScreen(undefined);
});

test('requests no frame while nothing moves and no timer is due', () => {
  time.clear();
  stage.setScreen({ draw: () => {}, resize: () => {} });
  const scope = new Scope();
  const list = stage.root.add(new ScrollView(false, true)).setAnchor(0, 0).setSize(100, 100);
  list.content.setSize(100, 1000);
  frames(2);
  expect(stage.secondsToNextFrame).toBe(Number.POSITIVE_INFINITY);

  time.after(3, () => {}, scope);
  frames(60);
  expect(stage.secondsToNextFrame).toBeCloseTo(2);
  const hidden = updating(() => {});
  frames(2);
  expect(stage.secondsToNextFrame).toBe(0);
  hidden.visible = false;
  frames(2);
  expect(stage.secondsToNextFrame).toBeGreaterThan(1);

  finger([50, 90], [50, 40]);
  frames(1);
  expect(stage.secondsToNextFrame).toBe(0);
  frames(300);
  expect(stage.secondsToNextFrame).toBe(Number.POSITIVE_INFINITY);
  void run(scope, to(list, 0.1, { x: 5 }));
  expect(stage.secondsToNextFrame).toBe(0);
  frames(10);
  expect(stage.secondsToNextFrame).toBe(Number.POSITIVE_INFINITY);
  stage.setScreen(undefined);
});
