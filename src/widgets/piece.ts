import { type AskOptions, ask, type ExactOptions, type Reply } from '../core/ask';
import type { EventName, Handlers } from '../core/events';
import { hub } from '../core/hub';
import type { Node } from '../engine/node';
import { stage } from '../engine/stage';
import type { Replies, RequestName, Sendable } from '../net/protocol/messages';
import { type Part, type Place, part } from './part';
import { Tappable } from './tappable';

type TapHandlers<N> = { [K in keyof N as N[K] extends Tappable ? K : never]?: () => void };

/**
 * The base class of a part with its own layout and behavior: a card of a list, a page of a tab, a whole
 * screen. Calls `refresh` whenever it becomes visible.
 */
export abstract class Piece<N = object> extends Tappable {
  /** The named nodes of the layout. */
  readonly ui: N;
  /** Events that change what it shows: they call `refresh` once before the next frame. */
  protected readonly changesWith?: readonly EventName[];
  /** Further event handlers while it is visible: `on = on({ ... })`. */
  protected readonly on?: Handlers;
  /** Handlers of its buttons: `taps = this.onTaps({ ... })`. */
  protected readonly taps?: TapHandlers<N>;

  private root: Node | undefined;

  constructor(layout: Part) {
    super();
    const found = new Map<string, Node>();
    const root = layout.make((name, node) => {
      if (found.has(name)) throw new Error(`Duplicate node ${name} in layout`);
      found.set(name, node);
    });
    this.ui = Object.fromEntries(found) as N;
    this.holdLayout(root);
  }

  /** Adds the layout's nodes to this node. */
  protected holdLayout(root: Node): void {
    this.root = this.add(root);
    this.setAnchor(root.anchorX, root.anchorY).resize(root.width, root.height);
    root.onResize = () => this.resize(root.width, root.height);
  }

  protected override sizeGiven(width: number | undefined, height: number | undefined): void {
    this.root?.setSize(width, height);
  }

  protected override resized(): void {
    this.root?.setAnchor(this.anchorX, this.anchorY);
  }

  protected onTaps(handlers: TapHandlers<N>): TapHandlers<N> {
    return handlers;
  }

  /** Shows the current state. */
  refresh(): void {}

  /** Calls `refresh` once before the next frame, however often it is called. */
  readonly changed = (): void => stage.onceBeforeDraw(this.refreshIfLive);
  private readonly refreshIfLive = (): void => {
    if (this.isLive) this.refresh();
  };

  protected override onLoad(): void {
    for (const [name, handler] of Object.entries(this.taps ?? {})) {
      const node = (this.ui as Record<string, unknown>)[name];
      if (node instanceof Tappable) node.onTap = handler as () => void;
    }
  }

  protected override onEnable(): void {
    if (this.on) hub.onAll(this.on, this.enabledScope, 'view');
    for (const event of this.changesWith ?? []) hub.on(event, this.changed, this.enabledScope);
    this.refresh();
  }

  /** Sends a request. The promise never settles if the piece has been destroyed. */
  protected ask<R extends keyof Replies & RequestName, O extends AskOptions<R>>(
    name: R,
    values: Sendable<R>,
    options?: ExactOptions<R, O>,
  ): Promise<Reply<R> | undefined> {
    return this.whileValid(ask(name, values, options));
  }

  /** Returns a promise that never settles once the piece has been destroyed. */
  protected whileValid<T>(work: Promise<T>): Promise<T> {
    return new Promise((resolve, reject) => {
      work.then(
        (value) => this.isValid && resolve(value),
        (error) => this.isValid && reject(error),
      );
    });
  }
}

/** Creates the base class for a piece with this layout: `class HeroCard extends piece(layout) { ... }`. */
export function piece<N extends object>(layout: Part<Node, N>): abstract new () => Piece<N> {
  abstract class WithLayout extends Piece<N> {
    constructor() {
      super(layout);
    }
  }
  return WithLayout;
}

/** Adds a piece to another layout. */
export const use = <T extends Node>(Type: new () => T, where: Place = {}): Part<T> =>
  part(() => new Type(), where);
