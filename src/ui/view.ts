import { flushBatches } from '../core/batch';
import { hub } from '../core/hub';
import type { CommonParams, ScreenParams } from '../core/ports';
import { call, type Motion, type MotionHandle, run } from '../engine/motion';
import type { Node } from '../engine/node';
import { guarded } from '../engine/report';
import { stage } from '../engine/stage';
import { fillParent, type Part } from '../widgets/part';
import { Piece } from '../widgets/piece';
import { Tappable } from '../widgets/tappable';
import { blockTouches } from './block';
import { Letterbox } from './letterbox';
import { DialogGround, popIn, popOut } from './popup';
import { coveringLayers, layerOf, settingsOf, type UIID } from './registry';
import { hintAtTap } from './tapHint';

/** How a screen goes: back to where the player came from, on to the next one, or without being asked. */
export type CloseAction = 'back' | 'forward' | 'abnormal';

/** A layout that is a whole screen. Its content, the wrapper, carries what the screen shows. */
export interface ScreenLayout<N extends object> extends Part<Node, N> {
  /** The name of the screen's node: others find parts of the screen by a path that begins with it. */
  node: string;
  /** Pops in over a dimmed ground and shrinks away. */
  isDialog: boolean;
  /** Nothing shows through it, so what lies below needn't be drawn. */
  isOpaque?: boolean;
  /** Reaches over the whole height of a tall screen. */
  isTall?: boolean;
}

type Params<K extends UIID> = (K extends keyof ScreenParams ? ScreenParams[K] : object) & CommonParams;

/** What the screens' keeper does for a view. */
interface Keeper {
  leave(view: Node): void;
  /** A way back that a screen left for the next one of its id. */
  wayBack: Map<UIID, NonNullable<CommonParams['backHandler']>>;
}

/** A screen: opened by its id, and closed by itself. */
export abstract class View<N = object, K extends UIID = UIID> extends Piece<N> {
  static readonly uiId: UIID;
  params!: Params<K>;
  keeper: Keeper | undefined;
  readonly wrapper: Node;
  /** Between the end of its opening and the beginning of its end: only then it can be used. */
  isOpened = false;
  private ground: DialogGround | undefined;
  private isClosing = false;
  private way: CloseAction = 'abnormal';
  private entrance: MotionHandle | undefined;
  private readonly strips: Letterbox;

  constructor(
    readonly uiId: K,
    private readonly layout: ScreenLayout<object>,
  ) {
    super(layout);
    this.name = layout.node;
    this.wrapper = this.find('wrapper') ?? this;
    this.strips = new Letterbox(this.wrapper);
    this.z = layerOf(uiId);
    this.setCovered(false);
  }

  protected override holdLayout(root: Node): void {
    root.name = 'wrapper';
    this.add(root);
  }

  /** Whether a tap beside a dialog closes it. */
  protected get closesOnGroundTap(): boolean {
    return true;
  }

  protected groundTapped(): void {
    if (this.closesOnGroundTap) this.close();
  }

  /** Lets a tap anywhere close it, and says so unless the screen does. A finger that scrolls a list doesn't count. */
  protected closeOnAnyTap(isTold = false): void {
    const area = this.ground ? this.wrapper : this;
    area.onTouch = ({ phase }) => phase === 'end' && this.close();
    if (!isTold) hintAtTap(this);
  }

  /** Called when the screen has opened and can be used. */
  protected onOpened(): void {}

  /** How it comes; a screen without a motion is there at once. */
  protected opening(): Motion | undefined {
    return this.ground && popIn(this.wrapper, this.ground);
  }

  /** How it goes. */
  protected closing(): Motion | undefined {
    return this.ground && popOut(this.wrapper, this.ground);
  }

  protected override onLoad(): void {
    super.onLoad();
    const { btn_close: close } = this.ui as { btn_close?: Node };
    if (close instanceof Tappable) close.onTap ??= () => this.close();
    if (!this.layout.isDialog) {
      this.keepToBand();
      stage.onResize(() => this.keepToBand(), this.scope);
      return;
    }
    this.ground = this.add(new DialogGround(() => this.groundTapped()));
    this.ground.pin(fillParent);
    this.wrapper.blocksTouches = true;
  }

  /** A covered screen is neither drawn nor touched. Of others, not even a tap beside a card hits what lies below. */
  setCovered(isCovered: boolean): void {
    this.wrapper.visible = !isCovered;
    this.blocksTouches = !isCovered && coveringLayers.includes(this.z) && !settingsOf(this.uiId).noMargin;
  }

  get isOpaque(): boolean {
    return this.layout.isOpaque ?? false;
  }

  /** Whether it darkens what lies below it. */
  get isDialog(): boolean {
    return this.layout.isDialog;
  }

  /** Whether its content keeps its height on a tall screen. */
  private get isInBand(): boolean {
    return !this.layout.isDialog && !this.layout.isTall && !settingsOf(this.uiId).noMargin;
  }

  private keepToBand(): void {
    const margin = this.isInBand ? stage.margin : 0;
    if (this.wrapper !== this) this.wrapper.pin({ left: 0, right: 0, top: margin, bottom: margin });
    if (this.isOpaque) this.strips.fit(margin);
  }

  /** Shows itself; its pictures are there. */
  appear(): void {
    if (this.isClosing) return;
    this.visible = true;
    const motion = this.opening();
    if (motion)
      this.entrance = run(
        this.scope,
        motion,
        call(() => this.opened()),
      );
    else this.opened();
  }

  private opened(): void {
    this.isOpened = true;
    this.onOpened();
    hub.send('OnViewOpened', this.uiId);
  }

  close(action: CloseAction = 'back'): void {
    if (this.isClosing) return;
    this.isClosing = true;
    this.isOpened = false;
    this.way = action;
    if (settingsOf(this.uiId).layer !== 'Toast') {
      blockTouches(this);
      flushBatches();
    }
    const backHandler = this.params?.backHandler ?? this.keeper?.wayBack.get(this.uiId);
    let hasFinished = false;
    const finish = () => {
      if (!hasFinished) this.vanish();
      hasFinished = true;
    };
    if (backHandler && action === 'forward') this.keeper?.wayBack.set(this.uiId, backHandler);
    let isLeftToHandler = false;
    if (backHandler && action !== 'forward' && action !== 'abnormal') {
      guarded(`back from ${this.uiId}`, () => {
        isLeftToHandler = backHandler(finish) === true;
      });
    }
    if (!isLeftToHandler) finish();
  }

  private vanish(): void {
    this.entrance?.stop();
    const motion = this.closing();
    if (motion)
      run(
        this.scope,
        motion,
        call(() => this.destroy()),
      );
    else this.destroy();
  }

  protected override onDestroy(): void {
    if (this.way !== 'forward') this.keeper?.wayBack.delete(this.uiId);
    this.keeper?.leave(this);
    hub.send('OnViewClosed', this.uiId);
  }
}

export interface ViewClass {
  new (): View;
  readonly uiId: UIID;
  /** Brings what the screen must have before it shows; false when it can't be shown. */
  prepare?(params: object | undefined): Promise<boolean>;
}

/** The base class of the screen with this id and layout: `class QVHeroList extends view('UI_HEROLIST', layout) { ... }`. */
export function view<K extends UIID, N extends object>(
  id: K,
  layout: ScreenLayout<N>,
): (abstract new () => View<N, K>) & { readonly uiId: K } {
  abstract class WithLayout extends View<N, K> {
    static override readonly uiId = id;
    constructor() {
      super(id, layout);
    }
  }
  return WithLayout;
}
