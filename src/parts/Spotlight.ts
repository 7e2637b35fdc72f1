import { ports } from '../core/ports';
import { waits } from '../core/waits';
import { play } from '../engine/clips';
import { type Box, centerOf, type Point } from '../engine/geometry';
import { isDisabled } from '../engine/grey';
import { call, fade, type MotionHandle, parallel, progress, run, wait } from '../engine/motion';
import type { Node } from '../engine/node';
import { ScrollView } from '../engine/scroll';
import { stage } from '../engine/stage';
import { time } from '../engine/time';
import { nodeAt } from '../engine/touch';
import { boxIn, isStraightTo, scrollToTarget, surroundTarget } from '../ui/nodes';
import { type Lesson, lessons, viewOf } from '../ui/taps';
import { group, picture, skin } from '../widgets/build';
import { Button } from '../widgets/button';
import { fingerTap } from '../widgets/clips';
import { darkness } from '../widgets/darkness';
import { halo } from '../widgets/halo';
import { List } from '../widgets/list';
import { fillParent } from '../widgets/part';
import { piece } from '../widgets/piece';

const dimOpacity = 128;
/** Distance from the fingertip to the center of its picture, sideways and down. */
const tip = 52;
const wrist = 64;

const layout = group(
  {
    node_light: group(
      {
        node_mask: darkness({ ...fillParent, opacity: dimOpacity }),
        node_left: group({}),
        node_right: group({}),
        node_top: group({}),
        node_bottom: group({}),
        img_ring: halo({ light: 'quiet' }),
        img_frame: skin('cellLit'),
        node_anywhere: group({}, { ...fillParent, hidden: true }),
        node_hand: group({ img_hand: picture('skin/finger') }),
      },
      { ...fillParent, hidden: true },
    ),
  },
  fillParent,
);

/** Ratio of the hole to its content, to show some of the surroundings. */
const holeRatio = 1.25;
/** Targets with a higher aspect ratio, and list cells, get a frame instead of a ring. */
const maxRingRatio = 1.4;
/**
 * Distance of the finger from the center of the target, as a share of its size, to keep the text readable.
 */
const fingerDistance = 0.28;
/** Distances of the frame and of the hole inside it from the target, on both sides together. */
const frameMargin = 12;
const holeMargin = 15;
const closeDuration = 0.3;
const maxSpread = 3;
/** In seconds. Shows the effect of a tap before the next node is lit. */
const tapPause = 0.6;
/** In seconds. A double tap must not reach what appears before the next node is lit, even after a slow frame. */
const doubleTapTime = 0.3;
/** For targets lower than this, the hand points down from above. */
const minHandHeight = 150;

/** Whether a touch would reach the node. */
function canBeTouched(node: Node): boolean {
  const screen = viewOf(node);
  if (!node.isLive || isDisabled(node)) return false;
  if (node instanceof Button && !node.isEnabled) return false;
  const hit = nodeAt(stage.root, centerOf(node.worldBox));
  return (
    hit?.onTouch !== undefined &&
    viewOf(hit) === screen &&
    [...node.tree(), ...node.ancestors()].includes(hit)
  );
}

const allowScrolling = (around: Node, isAllowed: boolean) => {
  for (const node of around.ancestors()) if (node instanceof ScrollView) node.isEnabled = isAllowed;
};

/**
 * Guides the player to one node: darkens the rest of the screen and blocks touches on it. While the node is
 * missing, covered or disabled, nothing is blocked.
 */
export class Spotlight extends piece(layout) {
  /** Returns the node. Called in every frame. */
  seek: () => Node | undefined = () => undefined;
  /** Returns what to light with the node, such as its row. */
  around: (node: Node) => Node = (node) => node;
  /** Called when the player has tapped the node. */
  onTargetTap: (() => void) | undefined;
  /** For explanations: a tap anywhere continues. */
  isAnywhere = false;
  hasFinger = true;
  /** Offset of the finger from the center of the node. */
  fingerOffset: Point = { x: 0, y: 0 };
  /** Receives the lit box, from the lower left corner, or undefined while nothing is blocked. */
  onPlace: ((box: Box | undefined) => void) | undefined;

  private target: Node | undefined;
  private lastNode: Node | undefined;
  private hole: Box = { x: 0, y: 0, width: 0, height: 0 };
  private lit = this.hole;
  private motion: MotionHandle | undefined;
  private spread = 1;
  private tappedAt = -tapPause;
  private readonly lesson: Lesson = {
    target: () => {
      // Nothing can be tapped: the spotlight isn't a button.
      if (time.now - this.tappedAt < doubleTapTime) return this;
      if (!this.target) this.updateTarget();
      return this.isAnywhere ? undefined : this.target;
    },
    onTargetTap: () => this.handleTap(),
    onOtherTap: () => {
      if (this.target) this.closeIn();
    },
  };

  protected override onLoad(): void {
    super.onLoad();
    const { ui } = this;
    for (const side of [ui.node_left, ui.node_right, ui.node_top, ui.node_bottom]) {
      side.onTouch = ({ phase }) => phase === 'start' && this.closeIn();
    }
    ui.node_anywhere.onTouch = ({ phase }) => phase === 'end' && this.handleTap();
  }

  protected override onEnable(): void {
    super.onEnable();
    lessons.push(this.lesson);
    this.enabledScope.add(() => lessons.splice(lessons.indexOf(this.lesson), 1));
    void play(this.ui.node_hand, fingerTap, { isLooped: true });
  }

  protected override onDisable(): void {
    this.unblock();
  }

  override lateUpdate(): void {
    this.updateTarget();
  }

  private handleTap(): void {
    if (this.tappedAt === time.now) return;
    this.tappedAt = time.now;
    this.onTargetTap?.();
  }

  private updateTarget(): void {
    const node = this.seek();
    // The waiting indicator covers the node only for a moment.
    if (waits.isVisible && node?.isLive && node === this.target) return;
    if (node && node !== this.lastNode) scrollToTarget(node);
    this.lastNode = node;
    if (node) this.follow(node);
    const canSee = this.isAnywhere ? isStraightTo : canBeTouched;
    // Screens are still hidden while they load.
    if (!node || viewOf(node)?.isOpened === false || !canSee(node)) this.unblock();
    else if (node !== this.target) this.block(node);
    // Let the player see a miracle before the next node is lit.
    else if (!this.isShown && ports.isOpen('UI_Miracle')) this.closeIn(closeDuration);
  }

  private follow(node: Node): void {
    const { x, y, width, height } = boxIn(node, this);
    const { hole } = this;
    if (hole.x === x && hole.y === y && hole.width === width && hole.height === height) return;
    this.hole = { x, y, width, height };
    this.lit = boxIn(this.around(node), this);
    const { node_left, node_right, node_top, node_bottom } = this.ui;
    surroundTarget(this.hole, this, [node_left, node_right, node_top, node_bottom]);
    if (!this.target) return;
    this.place();
    if (this.isShown) this.onPlace?.(this.lit);
  }

  private block(node: Node): void {
    this.unblock();
    this.target = node;
    allowScrolling(node, false);
    this.ui.node_light.active = true;
    this.ui.node_light.opacity = 0;
    this.closeIn(this.tappedAt + tapPause - time.now);
  }

  private unblock(): void {
    const { target } = this;
    if (!target) return;
    this.target = undefined;
    this.motion?.stop();
    if (target.isValid) allowScrolling(target, true);
    this.ui.node_light.active = false;
    this.onPlace?.(undefined);
  }

  private get isShown(): boolean {
    return this.ui.node_light.opacity > 0;
  }

  /** Closes the darkness in on the node. */
  private closeIn(pause = 0): void {
    this.motion?.stop();
    const close = progress(closeDuration, (t) => {
      this.spread = maxSpread + (1 - maxSpread) * t;
      this.place();
    });
    this.motion = run(
      this.enabledScope,
      wait(Math.max(0, pause)),
      call(() => this.onPlace?.(this.lit)),
      parallel(fade(this.ui.node_light, closeDuration, 255), close),
    );
    this.place();
  }

  /** Whether the hand points down from above, since there is no space below. */
  get pointsDown(): boolean {
    return this.hole.y + this.hole.height / 2 < minHandHeight;
  }

  private place(): void {
    const { ui, hole, lit, spread, fingerOffset } = this;
    const { width, height } = hole;
    const at = this.middleOf(hole);
    const isLong = width > maxRingRatio * height || this.target?.parent?.parent instanceof List;
    const diameter = (Math.hypot(width, height) * holeRatio) / Math.SQRT2;
    const isAlone = lit.width <= width;
    if (isAlone && !isLong) ui.node_mask.show(at, diameter * spread);
    else {
      const margin = isAlone ? holeMargin : 0;
      ui.node_mask.showBox(this.middleOf(lit), lit.width * spread + margin, lit.height * spread + margin);
    }
    ui.node_anywhere.active = this.isAnywhere;
    ui.img_ring.active = !isLong;
    ui.img_frame.active = isLong;
    ui.img_ring.setSize(diameter * 1.06, diameter * 1.06).setPosition(at.x, at.y);
    // Closes in with the hole, to hide its hard edge.
    const growth = isAlone ? spread : 1;
    ui.img_frame.setSize(width * growth + frameMargin, height * growth + frameMargin).setPosition(at.x, at.y);
    const isAtEdge = at.x > this.width / 4;
    const isLow = this.pointsDown;
    const aside = width * fingerDistance * (isAtEdge ? -1 : 1);
    const below = height * fingerDistance * (isLow ? -1 : 1);
    ui.node_hand.active = this.hasFinger;
    ui.node_hand.setPosition(at.x + fingerOffset.x + aside, at.y + fingerOffset.y - below);
    ui.img_hand.isFlipped = isAtEdge;
    ui.img_hand.scaleY = isLow ? -1 : 1;
    ui.img_hand.setPosition(isAtEdge ? -tip : tip, isLow ? wrist : -wrist);
  }

  private middleOf({ x, y, width, height }: Box): Point {
    return { x: x + width / 2 - this.width / 2, y: y + height / 2 - this.height / 2 };
  }
}
