import { Container } from 'pixi.js';
import { frameLoop } from './frameLoop';
import { type Box, boxAround, type Point } from './geometry';
import { isRedrawRequested, requestRedraw } from './redraw';
import { runSafely } from './report';
import { Scope } from './scope';
import type { Touch } from './touch';

/** Distances to the edges of the parent's box. Opposite edges stretch the node. */
export interface Edges {
  left?: number;
  right?: number;
  top?: number;
  bottom?: number;
  /** Offset of the node's center from the parent's. */
  centerX?: number;
  centerY?: number;
}

/** The nodes that the stage starts, updates and destroys in the next frame. */
export const live = {
  unstarted: new Set<Node>(),
  updating: new Set<Node>(),
  leaving: new Set<Node>(),
};

const destroyedView = new Container();
const radians = Math.PI / 180;

/**
 * A node of the scene graph. Its position is that of its anchor, relative to the parent's anchor; y points
 * up. Anchor and size define its box.
 *
 * Behavior is a subclass: `onLoad` and `onEnable` run as soon as the node is in the live tree, `start`
 * before the first `update`. Inactive nodes don't run; activating a node enables it again.
 */
export class Node {
  view = new Container();
  readonly children: Node[] = [];
  parent: Node | undefined;
  isValid = true;
  /** In the tree of the stage, with all its ancestors active. */
  isLive = false;
  /** Keeps touches outside its box from its children. */
  clipsTouches = false;
  /** Consumes touches in its box, so that nodes below don't get them. */
  blocksTouches = false;
  onTouch: ((touch: Touch) => void) | undefined;
  /** Returns whether it has consumed the event. */
  onWheel: ((x: number, y: number) => boolean) | undefined;
  onResize: (() => void) | undefined;
  /** Drawn mirrored: the scene is RTL, and no ancestor is upright. */
  isMirrored = false;
  /** Excludes the node and its subtree from mirroring, for maps and battlefields. */
  isUpright = false;
  /** The node or an ancestor is flipped, in every language. */
  isReversed = false;

  private ownScope: Scope | undefined;
  private ownEnabledScope: Scope | undefined;
  private hasLoaded = false;
  private hasStarted = false;
  private isActive = true;
  private isVisible = true;
  private px = 0;
  private py = 0;
  private w = 0;
  private h = 0;
  private ax = 0.5;
  private ay = 0.5;
  private order = 0;
  private depth = 0;
  private pins: Edges | undefined;
  private isCounterMirrored = false;
  private flipped = false;
  private reflection = 1;

  constructor(public name = '') {}

  // Transform

  get x(): number {
    return this.px;
  }
  set x(value: number) {
    if (value === this.px) return;
    this.px = value;
    this.view.x = value;
    this.moved();
  }
  get y(): number {
    return this.py;
  }
  set y(value: number) {
    if (value === this.py) return;
    this.py = value;
    this.view.y = -value;
    this.moved();
  }
  setPosition(x: number, y: number): this {
    if (x === this.px && y === this.py) return this;
    this.px = x;
    this.py = y;
    this.view.position.set(x, -y);
    this.moved();
    return this;
  }

  get scaleX(): number {
    return this.view.scale.x * this.reflection;
  }
  set scaleX(value: number) {
    this.view.scale.x = value * this.reflection;
    this.moved();
  }
  get scaleY(): number {
    return this.view.scale.y;
  }
  set scaleY(value: number) {
    this.view.scale.y = value;
    this.moved();
  }
  set scale(value: number) {
    this.scaleX = value;
    this.scaleY = value;
  }
  /** In degrees, counter-clockwise. */
  get angle(): number {
    return this.isCounterMirrored ? this.view.angle : -this.view.angle;
  }
  set angle(value: number) {
    this.view.angle = this.isCounterMirrored ? value : -value;
    this.moved();
  }
  /** 0 to 255, multiplied by that of the ancestors. */
  get opacity(): number {
    return this.view.alpha * 255;
  }
  set opacity(value: number) {
    this.view.alpha = value / 255;
    this.moved();
  }

  /** A node that can't be seen requests no redraw. */
  private moved(): void {
    if (!isRedrawRequested() && this.isVisibleInTree) requestRedraw();
  }

  /** Neither the node nor an ancestor is hidden. */
  get isVisibleInTree(): boolean {
    for (let at: Node | undefined = this; at; at = at.parent) if (!at.isVisible || !at.isActive) return false;
    return true;
  }

  // Size

  get width(): number {
    return this.w;
  }
  set width(value: number) {
    this.setSize(value, undefined);
  }
  get height(): number {
    return this.h;
  }
  set height(value: number) {
    this.setSize(undefined, value);
  }
  get anchorX(): number {
    return this.ax;
  }
  get anchorY(): number {
    return this.ay;
  }

  /** Sets an explicit size. Sides that are undefined fit the content. */
  setSize(width: number | undefined, height: number | undefined): this {
    this.sizeGiven(width, height);
    return this.resize(width ?? this.w, height ?? this.h);
  }

  /** Called when a side is set explicitly. */
  protected sizeGiven(_width: number | undefined, _height: number | undefined): void {}

  /** Applies a size, whether explicit or from the content. */
  protected resize(width: number, height: number): this {
    if (width === this.w && height === this.h) return this;
    this.w = width;
    this.h = height;
    this.sized();
    return this;
  }

  setAnchor(x: number, y: number): this {
    if (x === this.ax && y === this.ay) return this;
    this.ax = x;
    this.ay = y;
    this.sized();
    return this;
  }

  /** In the node's own coordinates. */
  get box(): Box {
    return { x: -this.ax * this.w, y: -this.ay * this.h, width: this.w, height: this.h };
  }

  /** Keeps the node at these distances from its parent's edges. */
  pin(edges: Edges | undefined): this {
    this.pins = edges;
    this.applyPins();
    return this;
  }
  get edges(): Edges | undefined {
    return this.pins;
  }

  /** Called after the size or the anchor has changed; subclasses lay out their content here. */
  protected resized(): void {}
  /** Called when a child is added, removed, resized or (de)activated. */
  protected childChanged(_child: Node): void {}

  private sized(): void {
    if (!this.isValid) return;
    requestRedraw();
    this.applyPins();
    this.resized();
    for (const child of this.children) if (child.pins) child.applyPins();
    this.onResize?.();
    this.parent?.childChanged(this);
  }

  private applyPins(): void {
    const { pins, parent } = this;
    if (!pins || !parent) return;
    const { left, right, top, bottom, centerX, centerY } = pins;
    const stretchX = left !== undefined && right !== undefined;
    const stretchY = top !== undefined && bottom !== undefined;
    const width = stretchX ? parent.w - left - right : this.w;
    const height = stretchY ? parent.h - top - bottom : this.h;
    const area = parent.box;
    if (left !== undefined) this.x = area.x + left + this.ax * width;
    else if (right !== undefined) this.x = area.x + parent.w - right - (1 - this.ax) * width;
    else if (centerX !== undefined) this.x = area.x + parent.w / 2 + centerX + (this.ax - 0.5) * width;
    if (bottom !== undefined) this.y = area.y + bottom + this.ay * height;
    else if (top !== undefined) this.y = area.y + parent.h - top - (1 - this.ay) * height;
    else if (centerY !== undefined) this.y = area.y + parent.h / 2 + centerY + (this.ay - 0.5) * height;
    if (stretchX || stretchY) this.setSize(stretchX ? width : undefined, stretchY ? height : undefined);
  }

  // Tree

  /** Drawing order among siblings; equal ones keep the order in which they were added. */
  get z(): number {
    return this.depth;
  }
  set z(value: number) {
    this.depth = value;
    this.sortIn();
    requestRedraw();
  }

  add<T extends Node>(child: T, index = this.children.length): T {
    child.detach();
    child.parent = this;
    this.children.splice(index, 0, child);
    const isLast = index === this.children.length - 1;
    child.order = (this.children[index - 1]?.order ?? 0) + 1;
    child.sortIn();
    this.view.addChild(child.view);
    if (child.depth !== 0) child.view.depthOfChildModified();
    if (!isLast) for (const [at, each] of this.children.entries()) each.setOrder(at + 1);
    requestRedraw();
    child.applyPins();
    if (child.isMirrored !== this.isMirrored || child.isReversed !== this.isReversed) {
      child.updateMirroring(this.isMirrored, this.isReversed);
    }
    if (this.isLive && child.isActive) child.enter();
    this.childChanged(child);
    return child;
  }

  detach(): void {
    const { parent } = this;
    if (!parent) return;
    this.leave();
    // Callbacks of `leave` may have detached it already.
    if (this.parent !== parent) return;
    parent.children.splice(parent.children.indexOf(this), 1);
    this.view.removeFromParent();
    this.parent = undefined;
    requestRedraw();
    parent.childChanged(this);
  }

  /** Changes the drawing order without notifying the parent. */
  reorder(children: Node[]): void {
    this.children.splice(0, this.children.length, ...children);
    for (const [at, child] of children.entries()) child.setOrder(at + 1);
    requestRedraw();
  }

  private setOrder(order: number): void {
    this.order = order;
    this.sortIn();
  }

  private sortIn(): void {
    this.view.zIndex = this.depth * 2 ** 20 + this.order;
  }

  /** From back to front. */
  get paintOrder(): Node[] {
    return this.children.some((child) => child.depth !== 0)
      ? [...this.children].sort((a, b) => a.depth - b.depth || a.order - b.order)
      : this.children;
  }

  get active(): boolean {
    return this.isActive;
  }
  set active(value: boolean) {
    if (value === this.isActive) return;
    this.isActive = value;
    this.view.visible = value && this.isVisible;
    requestRedraw();
    if (value && this.parent?.isLive) this.enter();
    if (!value) this.leave();
    this.parent?.childChanged(this);
  }

  /** Whether it is drawn and can be touched. Hidden nodes keep running. */
  get visible(): boolean {
    return this.isVisible;
  }
  set visible(value: boolean) {
    if (value === this.isVisible) return;
    this.isVisible = value;
    this.view.visible = value && this.isActive;
    requestRedraw();
  }

  /** Destroys the node and its subtree at the end of the frame. */
  destroy(): void {
    if (!this.isValid) return;
    live.leaving.add(this);
    frameLoop.requestFrame();
  }

  destroyChildren(): void {
    for (const child of [...this.children].reverse()) {
      child.detach();
      child.destroy();
    }
  }

  /** Destroys the node at once. Called by the stage at the end of the frame. */
  end(): void {
    if (!this.isValid) return;
    this.detach();
    this.isValid = false;
    for (const child of [...this.children]) child.end();
    if (this.hasLoaded) runSafely('onDestroy', () => this.onDestroy());
    this.ownScope?.end();
    this.release();
    this.view.destroy({ children: true, context: true });
    // Setters called after destruction write to a dummy view.
    this.view = destroyedView;
  }

  /** Frees what the content holds. */
  protected release(): void {}

  /** Ends when the node is destroyed. */
  get scope(): Scope {
    if (!this.ownScope) {
      this.ownScope = new Scope(this);
      if (!this.isValid) this.ownScope.end();
    }
    return this.ownScope;
  }

  /** Ends whenever the node is disabled. */
  get enabledScope(): Scope {
    if (!this.ownEnabledScope) {
      this.ownEnabledScope = new Scope(this);
      if (!this.isLive && (this.hasLoaded || !this.isValid)) this.ownEnabledScope.end();
    }
    return this.ownEnabledScope;
  }

  // Lifecycle

  protected onLoad(): void {}
  protected onEnable(): void {}
  start?(): void;
  /** Runs in every frame. Returns false while idle, so that the stage can sleep. */
  update?(dt: number): unknown;
  /** Updates at 30 steps a second, in the same frames as all other throttled nodes. */
  readonly isThrottled: boolean = false;
  lateUpdate?(dt: number): void;
  protected onDisable(): void {}
  protected onDestroy(): void {}

  private enter(): void {
    if (this.isLive) return;
    this.isLive = true;
    this.ownEnabledScope?.renew();
    if (!this.hasLoaded) {
      this.hasLoaded = true;
      runSafely('onLoad', () => this.onLoad());
    }
    if (!this.isLive) return;
    runSafely('onEnable', () => this.onEnable());
    if (!this.isLive) return;
    if (this.start || this.update || this.lateUpdate) {
      live.unstarted.add(this);
      frameLoop.requestFrame();
    }
    // A child's callbacks may remove its siblings.
    for (const child of [...this.children]) {
      if (this.isLive && child.parent === this && child.isActive) child.enter();
    }
  }

  private leave(): void {
    if (!this.isLive) return;
    this.isLive = false;
    for (const child of [...this.children]) child.leave();
    live.unstarted.delete(this);
    live.updating.delete(this);
    this.ownEnabledScope?.end();
    runSafely('onDisable', () => this.onDisable());
  }

  /** Called by the stage in the frame after the node was added. */
  begin(): void {
    if (!this.hasStarted) {
      this.hasStarted = true;
      runSafely('start', () => this.start?.());
    }
    if (this.isLive && (this.update || this.lateUpdate)) live.updating.add(this);
  }

  /** Makes this node the root of the live tree. */
  becomeRoot(): void {
    this.enter();
  }

  // Search

  /** Finds a descendant by a path of names, `a/b/c`. */
  find(path: string): Node | undefined {
    let at: Node | undefined = this;
    for (const name of path.split('/')) if (name) at = at?.childNamed(name);
    return at;
  }

  /** Nodes without a name are skipped: they only group others. */
  private childNamed(name: string): Node | undefined {
    const own = this.children.find((child) => child.name === name);
    if (own) return own;
    for (const child of this.children) {
      const inner = child.name ? undefined : child.childNamed(name);
      if (inner) return inner;
    }
    return undefined;
  }

  /** The node and its descendants, parents first. */
  *tree(): Generator<Node> {
    yield this;
    for (const child of this.children) yield* child.tree();
  }

  *ancestors(): Generator<Node> {
    for (let at = this.parent; at; at = at.parent) yield at;
  }

  // Coordinates

  /** Converts a point to the parent's coordinates. */
  toParent({ x, y }: Point): Point {
    const { angle, scale } = this.view;
    const sx = x * scale.x;
    const sy = y * scale.y;
    if (angle === 0) return { x: this.px + sx, y: this.py + sy };
    const cos = Math.cos(-angle * radians);
    const sin = Math.sin(-angle * radians);
    return { x: this.px + sx * cos - sy * sin, y: this.py + sx * sin + sy * cos };
  }

  fromParent({ x, y }: Point): Point {
    const dx = x - this.px;
    const dy = y - this.py;
    const { angle, scale } = this.view;
    if (angle === 0) return { x: dx / scale.x, y: dy / scale.y };
    const cos = Math.cos(angle * radians);
    const sin = Math.sin(angle * radians);
    return { x: (dx * cos - dy * sin) / scale.x, y: (dx * sin + dy * cos) / scale.y };
  }

  toWorld(point: Point = { x: 0, y: 0 }): Point {
    let at = this.toParent(point);
    for (const ancestor of this.ancestors()) at = ancestor.toParent(at);
    return at;
  }

  fromWorld(point: Point): Point {
    return this.fromParent(this.parent ? this.parent.fromWorld(point) : point);
  }

  get worldBox(): Box {
    const { x, y, width, height } = this.box;
    const corners = [
      { x, y },
      { x: x + width, y },
      { x, y: y + height },
      { x: x + width, y: y + height },
    ];
    return boxAround(corners.map((corner) => this.toWorld(corner)));
  }

  // Mirroring

  /** Flips the node with its pictures; texts stay readable. */
  get isFlipped(): boolean {
    return this.flipped;
  }
  set isFlipped(value: boolean) {
    this.flipped = value;
    this.updateMirroring(this.parent?.isMirrored ?? false, this.parent?.isReversed ?? false);
  }

  /** Updates the subtree after a change of an ancestor. */
  updateMirroring(mirroredAbove: boolean, reversedAbove: boolean): void {
    const { scaleX, angle } = this;
    this.isCounterMirrored = this.isUpright && mirroredAbove !== reversedAbove;
    this.reflection = this.isCounterMirrored === this.flipped ? 1 : -1;
    this.scaleX = scaleX;
    this.angle = angle;
    this.isReversed = reversedAbove !== this.flipped;
    this.isMirrored = mirroredAbove !== this.view.scale.x < 0;
    this.mirroringChanged();
    for (const child of this.children) child.updateMirroring(this.isMirrored, this.isReversed);
  }

  /** Called when `isMirrored` has changed; texts and pictures flip themselves back here. */
  protected mirroringChanged(): void {}
}
