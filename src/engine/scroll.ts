import { Clip } from './clip';
import { centerOf, clamp, type Point } from './geometry';
import { type Ease, type MotionHandle, progress, quadOut, run } from './motion';
import { Node } from './node';
import { runSafely } from './report';
import type { Touch } from './touch';

export type ScrollEvent = 'began' | 'scrolling' | 'touch-up' | 'ended';

/** Touches that move less than this are taps. */
const dragStart = 10;
/** Fraction of the speed that is left after a second. */
const friction = 0.03;
const minSpeed = 12;
/** A tap on faster content only stops it. */
const maxTapSpeed = 120;

/**
 * A scrollable viewport. Offsets start at the content's top left corner and grow to the right and downwards.
 * Content pulled beyond its ends springs back.
 */
export class ScrollView extends Node {
  readonly window = new Clip('view');
  /** Whether touches scroll it. */
  isEnabled = true;
  isElastic = true;
  onScroll: ((event: ScrollEvent) => void) | undefined;
  /** Called after every move, such as for faded edges and arrows. */
  readonly followers = new Set<() => void>();

  private at: Point = { x: 0, y: 0 };
  private speed: Point = { x: 0, y: 0 };
  private last: Point = { x: 0, y: 0 };
  /** Distance since the last frame. */
  private dragged: Point = { x: 0, y: 0 };
  /** The latest touch, the only one that scrolls. */
  private finger: Touch | undefined;
  private isDragging = false;
  private isMoving = false;
  private scrollMotion: MotionHandle | undefined;

  constructor(
    readonly horizontal: boolean,
    readonly vertical: boolean,
    name?: string,
    readonly content = new Node(),
  ) {
    super(name);
    content.name = 'content';
    this.add(this.window).pin({ left: 0, right: 0, top: 0, bottom: 0 });
    this.window.add(this.content).setAnchor(0, 1);
    this.content.onResize = () => this.settle();
    this.onTouch = (touch) => this.touched(touch);
    this.onWheel = (x, y) => this.wheeled(x, y);
  }

  get offset(): Readonly<Point> {
    return this.at;
  }

  get maximum(): Point {
    return {
      x: Math.max(0, this.content.width - this.width),
      y: Math.max(0, this.content.height - this.height),
    };
  }

  /** How far the content is pulled beyond its ends: negative at the start, positive at the end. */
  get overscroll(): Point {
    const { maximum } = this;
    return { x: this.at.x - clamp(this.at.x, 0, maximum.x), y: this.at.y - clamp(this.at.y, 0, maximum.y) };
  }

  /** Scrolls to an offset. A function is called in every frame, for content that grows meanwhile. */
  scrollTo(offset: Partial<Point> | (() => Partial<Point>), seconds = 0, ease: Ease = quadOut): void {
    this.stop();
    const from = { ...this.at };
    const goal = () => {
      const { maximum } = this;
      const { x = from.x, y = from.y } = typeof offset === 'function' ? offset() : offset;
      return { x: clamp(x, 0, maximum.x), y: clamp(y, 0, maximum.y) };
    };
    if (seconds === 0) {
      this.move(goal());
      return;
    }
    this.isMoving = true;
    this.scrollMotion = run(
      this.scope,
      progress(
        seconds,
        (t) => {
          const { x, y } = goal();
          this.move({ x: from.x + (x - from.x) * t, y: from.y + (y - from.y) * t });
        },
        ease,
      ),
    );
    void this.scrollMotion.then((done) => {
      if (!done) return;
      for (let looks = 0; looks < 10 && this.at.y !== goal().y; looks++) this.move(goal());
      this.rest();
    });
  }

  /** Centers a node of the content, as far as the ends allow. */
  scrollToNode(node: Node, seconds = 0): void {
    const center = this.content.fromWorld(centerOf(node.worldBox));
    this.scrollTo({ x: center.x - this.width / 2, y: -center.y - this.height / 2 }, seconds);
  }

  stop(): void {
    this.scrollMotion?.stop();
    this.scrollMotion = undefined;
    this.speed = { x: 0, y: 0 };
  }

  protected wheeled(x: number, y: number): boolean {
    const before = this.at;
    const right = this.isMirrored ? -x : x;
    const sideways = this.horizontal && !this.vertical ? right || y : right;
    if (this.isEnabled) this.scrollTo({ x: this.at.x + sideways, y: this.at.y + y });
    const hasMoved = this.at.x !== before.x || this.at.y !== before.y;
    if (hasMoved) this.emit('ended');
    return hasMoved;
  }

  protected override resized(): void {
    this.settle();
  }

  private settle(): void {
    const { maximum } = this;
    if (!this.isDragging) this.move({ x: clamp(this.at.x, 0, maximum.x), y: clamp(this.at.y, 0, maximum.y) });
  }

  protected move(to: Point): void {
    const { x, y, height } = this.box;
    this.at = to;
    this.content.setPosition(x - to.x, y + height + to.y);
    this.emit('scrolling');
  }

  protected emit(event: ScrollEvent): void {
    this.scrolled();
    for (const follow of this.followers) follow();
    runSafely('scroll', () => this.onScroll?.(event));
  }

  /** Called after every move. */
  protected scrolled(): void {}

  private rest(): void {
    if (!this.isMoving) return;
    this.isMoving = false;
    this.emit('ended');
  }

  private touched(touch: Touch): void {
    if (!this.isEnabled) {
      this.isDragging = false;
      return;
    }
    const at = this.fromWorld(touch.at);
    if (touch.phase === 'start') this.startTouch(touch, at);
    else if (touch !== this.finger) return;
    else if (touch.phase === 'move') this.moveTouch(touch, at);
    else this.endTouch();
  }

  private startTouch(touch: Touch, at: Point): void {
    if (this.isDragging || Math.hypot(this.speed.x, this.speed.y) > maxTapSpeed) touch.claim(this);
    this.stop();
    this.finger = touch;
    this.last = at;
  }

  private moveTouch(touch: Touch, at: Point): void {
    if (!this.isDragging && this.isDrag(this.fromWorld(touch.start), at)) {
      this.isDragging = true;
      this.isMoving = true;
      touch.claim(this);
      this.emit('began');
    }
    if (this.isDragging) this.drag(at);
  }

  /** Whether a touch has moved far enough in a direction that scrolls. */
  private isDrag(start: Point, at: Point): boolean {
    const { horizontal, vertical } = this;
    const dx = Math.abs(at.x - start.x);
    const dy = Math.abs(at.y - start.y);
    return (
      (vertical && dy > dragStart && (horizontal || dy >= dx)) ||
      (horizontal && dx > dragStart && (vertical || dx >= dy))
    );
  }

  private endTouch(): void {
    if (this.isDragging) {
      this.isDragging = false;
      this.emit('touch-up');
    } else if (this.overscroll.x !== 0 || this.overscroll.y !== 0) this.isMoving = true;
  }

  private drag(at: Point): void {
    const give = (pull: number) => (pull === 0 ? 1 : this.isElastic ? 0.4 : 0);
    const { overscroll } = this;
    const dx = this.horizontal ? (this.last.x - at.x) * give(overscroll.x) : 0;
    const dy = this.vertical ? (at.y - this.last.y) * give(overscroll.y) : 0;
    this.last = at;
    this.dragged.x += dx;
    this.dragged.y += dy;
    this.move({ x: this.at.x + dx, y: this.at.y + dy });
  }

  /** Continues with inertia after the touch, and springs back from beyond the ends. */
  override update(dt: number): boolean {
    if (dt === 0) return true;
    if (this.isDragging) {
      // Smooth the speed, so that a finger that rests before it leaves doesn't fling the content.
      const keep = 0.7;
      this.speed.x = this.speed.x * (1 - keep) + (this.dragged.x / dt) * keep;
      this.speed.y = this.speed.y * (1 - keep) + (this.dragged.y / dt) * keep;
      this.dragged = { x: 0, y: 0 };
      return true;
    }
    if (!this.isMoving || this.scrollMotion) return false;
    const x = this.rollAxis('x', dt);
    const y = this.rollAxis('y', dt);
    if (x !== this.at.x || y !== this.at.y) this.move({ x, y });
    else this.rest();
    return true;
  }

  private rollAxis(axis: 'x' | 'y', dt: number): number {
    const at = this.at[axis];
    const pull = this.overscroll[axis];
    if (pull !== 0) {
      this.speed[axis] = 0;
      const left = pull * Math.exp(-12 * dt);
      return at - pull + (Math.abs(left) < 0.5 ? 0 : left);
    }
    this.speed[axis] *= friction ** dt;
    if (Math.abs(this.speed[axis]) < minSpeed) this.speed[axis] = 0;
    const next = at + this.speed[axis] * dt;
    return this.isElastic ? next : clamp(next, 0, this.maximum[axis]);
  }
}
