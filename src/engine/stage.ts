import type { Container } from 'pixi.js';
import { frameLoop } from './frameLoop';
import type { Point } from './geometry';
import { isMoving, stepMotions } from './motion';
import { live, Node } from './node';
import { requestRedraw, takeRedraw } from './redraw';
import { guarded, guardedFrame, reportOnce } from './report';
import type { Scope } from './scope';
import { time } from './time';
import { beginTouch, nodeAt, type Touch, type TouchPhase } from './touch';

export const designWidth = 720;
export const designHeight = 1280;

/** What draws the stage: WebGL in a browser, a plain canvas in tests. */
export interface Screen {
  draw(root: Container): void;
  resize(width: number, height: number): void;
}

/** The longest step of one frame, in seconds: after a pause the game goes on where it was. */
const longestFrame = 0.25;
/** Seconds between the steps of what moves slowly and without end: a thirtieth, less what a frame may come early. */
const beat = 0.9 / 30;

class Stage {
  /** Everything that shows. Its origin is the lower left corner of the stage. */
  readonly root = new Node('stage').setAnchor(0, 0).setSize(designWidth, designHeight);
  private screen: Screen | undefined;
  private readonly resizeListeners = new Set<() => void>();
  private readonly beforeDraw = new Set<() => void>();
  private lastSteps = new Set<() => void>();
  private touches = new Map<number, Touch>();
  private mirrored = false;
  /** When the touch happened that is being heard, in seconds. */
  touchedAt: number | undefined;
  /** Milliseconds after which a frame leaves to the next one what can wait. Where nobody watches, nothing waits. */
  frameBudget = Number.POSITIVE_INFINITY;
  /** Something that can be seen moves by itself. */
  private isBusy = false;
  /** Seconds since the last beat. */
  private sinceBeat = 0;

  constructor() {
    this.root.becomeRoot();
    this.place();
  }

  get width(): number {
    return this.root.width;
  }
  get height(): number {
    return this.root.height;
  }
  /** What a tall window adds above the design's height, and the same below it. */
  get margin(): number {
    return (this.height - designHeight) / 2;
  }

  /** Where the scene runs from right to left, the whole stage is seen in a mirror. */
  get isMirrored(): boolean {
    return this.mirrored;
  }
  set isMirrored(value: boolean) {
    if (value === this.mirrored) return;
    this.mirrored = value;
    this.place();
  }

  setScreen(screen: Screen | undefined): void {
    this.screen = screen;
    screen?.resize(this.width, this.height);
    requestRedraw();
  }

  /**
   * Fits the stage to a window of these proportions: a wide one shows the design size whole,
   * a tall one makes the stage taller.
   */
  fit(windowWidth: number, windowHeight: number): void {
    const height = Math.max(designHeight, Math.round((windowHeight / windowWidth) * designWidth));
    if (height === this.height) return;
    this.root.setSize(designWidth, height);
    this.place();
    this.screen?.resize(this.width, height);
    for (const listener of [...this.resizeListeners]) guarded('resize', listener);
  }

  onResize(listener: () => void, scope: Scope): void {
    this.resizeListeners.add(listener);
    scope.add(() => this.resizeListeners.delete(listener));
  }

  /** Runs before each frame that is drawn: late work such as painting texts. */
  onDraw(step: () => void): void {
    this.beforeDraw.add(step);
  }

  /** Runs once before the next picture, however often it is asked for. */
  onceBeforeDraw(step: () => void): void {
    this.lastSteps.add(step);
    requestRedraw();
  }

  /** One frame. */
  step(seconds: number): void {
    frameLoop.isRequested = false;
    const dt = Math.min(seconds, longestFrame);
    time.step(dt);
    for (const node of live.unstarted) {
      live.unstarted.delete(node);
      node.begin();
    }
    this.isBusy = false;
    const calm = this.takeBeat(dt);
    for (const node of live.updating) {
      if (!node.update) continue;
      try {
        const rests = node.isThrottled ? calm > 0 && node.update(calm) === false : node.update(dt) === false;
        if (!rests && !this.isBusy) this.isBusy = node.isVisibleInTree;
      } catch (error) {
        reportOnce(node, 'update', error);
      }
    }
    stepMotions(dt, calm);
    for (const node of live.updating) {
      if (node.lateUpdate) guardedFrame(node, 'lateUpdate', () => node.lateUpdate?.(dt));
    }
    for (const node of live.leaving) {
      live.leaving.delete(node);
      node.end();
    }
    const { lastSteps } = this;
    this.lastSteps = new Set();
    for (const step of lastSteps) guardedFrame(step, 'before draw', step);
    this.draw();
  }

  /** All that is calm moves in the same frames, so that those between needn't be drawn. */
  private takeBeat(dt: number): number {
    this.sinceBeat += dt;
    if (this.sinceBeat < beat) return 0;
    const passed = this.sinceBeat;
    this.sinceBeat = 0;
    return passed;
  }

  /** Seconds until the next frame is needed: none while something moves. */
  get secondsToNextFrame(): number {
    return frameLoop.isRequested || this.isBusy || isMoving() ? 0 : time.secondsToNextTimer;
  }

  private draw(): void {
    if (!this.screen || !takeRedraw()) return;
    for (const step of this.beforeDraw) guardedFrame(step, 'draw', step);
    takeRedraw();
    guardedFrame(this, 'draw', () => this.screen?.draw(this.root.view));
  }

  /**
   * A finger at a point of the stage as it is seen: x from the left, y from the bottom. The device tells when it
   * was there, for a slow frame hears of several touches at once.
   */
  touch(id: number, phase: TouchPhase, at: Point, moment = time.now): void {
    frameLoop.requestFrame();
    this.touchedAt = moment;
    if (phase === 'start') this.touches.set(id, beginTouch(this.root, at));
    else this.touches.get(id)?.send(phase, at);
    if (phase === 'end' || phase === 'cancel') this.touches.delete(id);
    this.touchedAt = undefined;
  }

  /** A turn of the mouse wheel moves the innermost view that scrolls. */
  wheel(at: Point, x: number, y: number): void {
    for (let node = nodeAt(this.root, at); node; node = node.parent) {
      if (node.onWheel?.(x, y)) return;
    }
  }

  /** The device's key that leads back. */
  back(): void {
    guarded('back', () => this.onBack?.());
  }
  onBack: (() => void) | undefined;

  private place(): void {
    const { root } = this;
    root.scaleX = this.mirrored ? -1 : 1;
    root.setPosition(this.mirrored ? designWidth : 0, 0);
    root.view.y = root.height;
    root.updateMirroring(false, false);
  }
}

export const stage = new Stage();
