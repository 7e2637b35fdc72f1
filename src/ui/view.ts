import { flushBatches } from '../core/batch';
import { hub } from '../core/hub';
import type { CommonParams, ScreenParams } from '../core/ports';
import { call, type Motion, type MotionHandle, run } from '../engine/motion';
import type { Node } from '../engine/node';
import { runSafely } from '../engine/report';
import { stage } from '../engine/stage';
import { isOver } from '../engine/tap';
import { fillParent, type Part } from '../widgets/part';
import { Piece } from '../widgets/piece';
import { Tappable } from '../widgets/tappable';
import { blockTouches } from './block';
import { Letterbox } from './letterbox';
import { DialogBackground, popIn, popOut } from './popup';
import { coveringLayers, layerOf, settingsOf, type UIID } from './registry';
import { showTapHint } from './tapHint';

/** How a screen closes: back to the previous one, forward to the next one, or not on the player's request. */
export type CloseAction = 'back' | 'forward' | 'abnormal';

/** The layout of a whole screen. Its root becomes the `wrapper` node. */
export interface ScreenLayout<N extends object> extends Part<Node, N> {
  /** Name of the screen's node. Paths to parts of the screen begin with it. */
  node: string;
  /** Pops up over a dimmed background. */
  isDialog: boolean;
  /** A dialog whose parts are spread over the whole screen. */
  isSpread?: boolean;
  /** Covers everything below it, which then isn't drawn. */
  isOpaque?: boolean;
  /** Covers the margins of tall screens too. */
  isTall?: boolean;
}

type Params<K extends UIID> = (K extends keyof ScreenParams ? ScreenParams[K] : object) & CommonParams;

/** The part of `Screens` that its views use. */
interface ViewHost {
  remove(view: Node): void;
  /** Back handlers of screens that closed with `forward`, for the next screen with the same id. */
  backHandlers: Map<UIID, NonNullable<CommonParams['backHandler']>>;
}

/** The base class of all screens. */
export abstract class View<N = object, K extends UIID = UIID> extends Piece<N> {
  static readonly uiId: UIID;
  params!: Params<K>;
  host: ViewHost | undefined;
  readonly wrapper: Node;
  /** Set between the opening and the closing motion. The screen accepts taps only then. */
  isOpened = false;
  private background: DialogBackground | undefined;
  private isClosing = false;
  private closeAction: CloseAction = 'abnormal';
  private openingMotion: MotionHandle | undefined;
  private readonly letterbox: Letterbox;

  constructor(
    readonly uiId: K,
    private readonly layout: ScreenLayout<object>,
  ) {
    super(layout);
    this.name = layout.node;
    this.wrapper = this.find('wrapper') ?? this;
    this.letterbox = new Letterbox(this.wrapper);
    this.z = layerOf(uiId);
    this.setCovered(false);
  }

  protected override holdLayout(root: Node): void {
    root.name = 'wrapper';
    this.add(root);
  }

  /** Whether a tap beside a dialog closes it. */
  protected get closesOnOutsideTap(): boolean {
    return true;
  }

  protected onOutsideTap(): void {
    if (this.closesOnOutsideTap) this.close();
  }

  /**
   * Closes the screen on a tap anywhere, but not after scrolling. Shows a hint about it, unless the screen
   * has its own.
   */
  protected closeOnAnyTap(hasOwnHint = false): void {
    const area = this.background ? this.wrapper : this;
    area.onTouch = ({ phase }) => phase === 'end' && this.close();
    if (!hasOwnHint) showTapHint(this);
  }

  /** Called when the opening motion has ended. */
  protected onOpened(): void {}

  /** Returns the opening motion; without one, the screen opens at once. */
  protected opening(): Motion | undefined {
    return this.background && popIn(this.wrapper, this.background);
  }

  protected closing(): Motion | undefined {
    return this.background && popOut(this.wrapper, this.background);
  }

  protected override onLoad(): void {
    super.onLoad();
    const { btn_close: close } = this.ui as { btn_close?: Node };
    if (close instanceof Tappable) close.onTap ??= () => this.close();
    if (!this.layout.isDialog) {
      this.updateMargins();
      stage.onResize(() => this.updateMargins(), this.scope);
      return;
    }
    const background = this.add(new DialogBackground(() => this.onOutsideTap()));
    background.pin(fillParent);
    this.background = background;
    this.wrapper.blocksTouches = true;
    if (this.layout.isSpread) this.passOutsideTaps(background);
  }

  /** Passes taps beside all parts to the background, which the wrapper covers. */
  private passOutsideTaps(background: DialogBackground): void {
    const { wrapper } = this;
    let isOutside = false;
    wrapper.onTouch = (touch) => {
      if (touch.phase === 'start')
        isOutside =
          touch.target === wrapper && !wrapper.children.some((part) => part.active && isOver(part, touch));
      if (touch.phase === 'end' && isOutside) background.tap();
    };
  }

  /** Hides a covered screen. A visible one blocks touches on everything below it, even beside its content. */
  setCovered(isCovered: boolean): void {
    this.wrapper.visible = !isCovered;
    this.blocksTouches = !isCovered && coveringLayers.includes(this.z) && !settingsOf(this.uiId).noMargin;
  }

  get isOpaque(): boolean {
    return this.layout.isOpaque ?? false;
  }

  get isDialog(): boolean {
    return this.layout.isDialog;
  }

  /** Whether the content keeps its design height on tall screens. */
  private get hasMargins(): boolean {
    return !this.layout.isDialog && !this.layout.isTall && !settingsOf(this.uiId).noMargin;
  }

  private updateMargins(): void {
    const margin = this.hasMargins ? stage.margin : 0;
    // Pins to both edges would stretch the content until this runs, which scrolls lists.
    if (this.wrapper !== this)
      this.wrapper.pin({ left: 0, right: 0, centerY: 0 }).height = this.height - 2 * margin;
    if (this.isOpaque) this.letterbox.fit(margin);
  }

  /** Shows the screen. Its pictures must have loaded. */
  appear(): void {
    if (this.isClosing) return;
    this.visible = true;
    const motion = this.opening();
    if (motion)
      this.openingMotion = run(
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
    this.closeAction = action;
    if (settingsOf(this.uiId).layer !== 'Toast') {
      blockTouches(this);
      flushBatches();
    }
    const backHandler = this.params?.backHandler ?? this.host?.backHandlers.get(this.uiId);
    if (backHandler && action === 'forward') this.host?.backHandlers.set(this.uiId, backHandler);
    // Unknown actions count as `back`.
    if (backHandler && action !== 'forward' && action !== 'abnormal') this.goBack(backHandler);
    else this.finishClosing();
  }

  private goBack(backHandler: NonNullable<CommonParams['backHandler']>): void {
    let hasFinished = false;
    const finish = () => {
      if (!hasFinished) this.finishClosing();
      hasFinished = true;
    };
    let isLeftToHandler = false;
    runSafely(`back handler of ${this.uiId}`, () => {
      isLeftToHandler = backHandler(finish) === true;
    });
    if (!isLeftToHandler) finish();
  }

  private finishClosing(): void {
    this.openingMotion?.stop();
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
    if (this.closeAction !== 'forward') this.host?.backHandlers.delete(this.uiId);
    this.host?.remove(this);
    hub.send('OnViewClosed', this.uiId);
  }
}

export interface ViewClass {
  new (): View;
  readonly uiId: UIID;
  /** Loads what the screen needs before it opens. Returns false if it can't be shown. */
  prepare?(params: object | undefined): Promise<boolean>;
}

/**
 * Creates the base class for the screen with this id and layout: `class QVHeroList extends
 * view('UI_HEROLIST', layout) { ... }`.
 */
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
