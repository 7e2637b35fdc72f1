import type { Container } from 'pixi.js';
import { frameLoop } from './frameLoop';
import type { Point } from './geometry';
import { isMoving, stepMotions } from './motion';
import { live, Node } from './node';
import { requestRedraw, takeRedraw } from './redraw';
import { guardedFrame, reportOnce, runSafely } from './report';
import type { Scope } from './scope';
import { time } from './time';
import { beginTouch, nodeAt, type Touch, type TouchPhase } from './touch';

export const designWidth = 720;
export const designHeight = 1280;

/** The renderer: WebGL in browsers, a 2D canvas in tests. */
export interface Screen {
  draw(root: Container): void;
  resize(width: number, height: number): void;
}

/** Longest time step, in seconds: the game doesn't catch up after a pause. */
const maxFrameTime = 0.25;
/** Seconds between the steps of throttled nodes: 30 a second, with tolerance for early frames. */
const throttledInterval = 0.9 / 30;

class Stage {
  /** The root of the scene, with its origin at the lower left. */
  readonly root = new Node('stage').setAnchor(0, 0).setSize(designWidth, designHeight);
  /** Time of the touch that is being handled, in seconds. */
  touchedAt: number | undefined;
  /** Time budget of a frame in ms; deferrable work beyond it moves to the next frame. Unlimited in tests. */
  frameBudget = Number.POSITIVE_INFINITY;
  onBack: (() => void) | undefined;
  private screen: Screen | undefined;
  private readonly resizeListeners = new Set<() => void>();
  private readonly beforeDraw: (() => void)[] = [];
  private beforeDrawOnce = new Set<() => void>();
  private touches = new Map<number, Touch>();
  private mirrored = false;
  /** A visible node needs the next frame. */
  private isBusy = false;
  private sinceThrottledStep = 0;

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
  /** Height that a tall window adds above the design size, and the same below it. */
  get margin(): number {
    return (this.height - designHeight) / 2;
  }

  /** RTL scenes are mirrored as a whole. */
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

  /** Adapts to the window's aspect ratio: a wide window shows the design size, a tall one a taller stage. */
  fit(windowWidth: number, windowHeight: number): void {
    const height = Math.max(designHeight, Math.round((windowHeight / windowWidth) * designWidth));
    if (height === this.height) return;
    this.root.setSize(designWidth, height);
    this.place();
    this.screen?.resize(this.width, height);
    for (const listener of [...this.resizeListeners]) runSafely('resize', listener);
  }

  onResize(listener: () => void, scope: Scope): void {
    this.resizeListeners.add(listener);
    scope.add(() => this.resizeListeners.delete(listener));
  }

  /**
   * Runs before each drawn frame, such as to paint labels. Steps of a module run before those of modules that it
   * imports.
   */
  onDraw(step: () => void): void {
    this.beforeDraw.unshift(step);
  }

  /** Runs before the next drawn frame; repeated requests count once. */
  onceBeforeDraw(step: () => void): void {
    this.beforeDrawOnce.add(step);
    requestRedraw();
  }

  step(seconds: number): void {
    frameLoop.isRequested = false;
    const dt = Math.min(seconds, maxFrameTime);
    time.step(dt);
    for (const node of live.unstarted) {
      live.unstarted.delete(node);
      node.begin();
    }
    this.isBusy = false;
    const throttledTime = this.takeThrottledTime(dt);
    for (const node of live.updating) {
      if (!node.update) continue;
      try {
        const rests = node.isThrottled
          ? throttledTime > 0 && node.update(throttledTime) === false
          : node.update(dt) === false;
        if (!rests && !this.isBusy) this.isBusy = node.isVisibleInTree;
      } catch (error) {
        reportOnce(node, 'update', error);
      }
    }
    stepMotions(dt, throttledTime);
    for (const node of live.updating) {
      if (node.lateUpdate) guardedFrame(node, 'lateUpdate', () => node.lateUpdate?.(dt));
    }
    for (const node of live.leaving) {
      live.leaving.delete(node);
      runSafely('destroy', () => node.end());
    }
    const { beforeDrawOnce } = this;
    this.beforeDrawOnce = new Set();
    for (const step of beforeDrawOnce) guardedFrame(step, 'before draw', step);
    this.draw();
  }

  /**
   * Steps everything that is throttled in the same frames, so that those between needn't be drawn. Returns 0
   * in those.
   */
  private takeThrottledTime(dt: number): number {
    this.sinceThrottledStep += dt;
    if (this.sinceThrottledStep < throttledInterval) return 0;
    const passed = this.sinceThrottledStep;
    this.sinceThrottledStep = 0;
    return passed;
  }

  /** 0 while something moves. */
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
   * Handles a touch at a point as the player sees the stage, from the lower left. `moment` is the device's
   * event time: a slow frame gets several touches at once.
   */
  touch(id: number, phase: TouchPhase, at: Point, moment = time.now): void {
    frameLoop.requestFrame();
    this.touchedAt = moment;
    if (phase === 'start') this.touches.set(id, beginTouch(this.root, at));
    else this.touches.get(id)?.send(phase, at);
    if (phase === 'end' || phase === 'cancel') this.touches.delete(id);
    this.touchedAt = undefined;
  }

  /** Scrolls the innermost scroll view at this point. */
  wheel(at: Point, x: number, y: number): void {
    for (let node = nodeAt(this.root, at); node; node = node.parent) {
      if (node.onWheel?.(x, y)) return;
    }
  }

  /** Handles the back button of the device or browser. */
  back(): void {
    runSafely('back', () => this.onBack?.());
  }

  private place(): void {
    const { root } = this;
    root.scaleX = this.mirrored ? -1 : 1;
    root.setPosition(this.mirrored ? designWidth : 0, 0);
    root.view.y = root.height;
    root.updateMirroring(false, false);
  }
}

export const stage = new Stage();
