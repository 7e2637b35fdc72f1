import { hub } from '../core/hub';
import { language } from '../core/language';
import { type CommonParams, type ParamsOf, ports } from '../core/ports';
import { waits } from '../core/waits';
import { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { pictures } from '../engine/pictures';
import { report, runSafely } from '../engine/report';
import { Scope } from '../engine/scope';
import { stage } from '../engine/stage';
import { time } from '../engine/time';
import { List } from '../widgets/list';
import { fillParent } from '../widgets/part';
import { layerOf, settingsOf, type UIID, UIOrder } from './registry';
import { enableTapCode } from './tapCode';
import { View, type ViewClass } from './view';
import './taps';

interface Entry {
  id: UIID;
  /** Undefined while the screen is being prepared. */
  view?: View;
}

const isView = (value: unknown): value is ViewClass =>
  typeof value === 'function' && value.prototype instanceof View;

/** Opens and closes screens by id. */
class Screens {
  private readonly classes = new Map<UIID, ViewClass>();
  private entries: Entry[] = [];
  private scene: Node | undefined;
  private readonly viewHost = { remove: (view: Node) => this.forget(view), backHandlers: new Map() };
  /** Checks whether a screen may open now. A check that returns false shows the reason. */
  readonly gates: ((id: UIID) => boolean)[] = [];

  /** Registers all screens among the exports of these modules. */
  provide(...modules: Record<string, unknown>[]): void {
    const found = new Map<UIID, ViewClass>();
    for (const value of modules.flatMap((module) => Object.values(module))) {
      if (!isView(value)) continue;
      if ((found.get(value.uiId) ?? value) !== value) throw new Error(`Duplicate screen ${value.uiId}`);
      found.set(value.uiId, value);
    }
    for (const [id, Type] of found) this.classes.set(id, Type);
  }

  /** Opens a screen and returns it once it is visible, or undefined if it can't open. */
  async open<K extends UIID>(id: K, ...[params]: ParamsOf<K>): Promise<View | undefined> {
    const settings = settingsOf(id);
    if (this.get('UI_MAINSCENE') && !this.gates.every((gate) => gate(id))) return undefined;
    if (settings.isScene) this.cancelOtherScene(id);
    if (!settings.allowMulti && this.isOpen(id)) return undefined;
    const Type = this.classes.get(id);
    if (!Type) {
      this.reportUnknown(id, params);
      return undefined;
    }
    const entry: Entry = { id };
    this.entries.push(entry);
    const wait = layerOf(id) >= UIOrder.Toast ? undefined : `screen ${id}`;
    try {
      if (Type.prepare) {
        if (wait) waits.add(wait);
        if (!(await Type.prepare(params))) this.drop(entry);
      }
      if (!this.entries.includes(entry)) return undefined;
      const view = this.make(Type, entry, params);
      // Lists take several frames to fill: wait while the screen is still hidden.
      while (view.isValid && !areListsFilled(view)) await time.wait(0);
      const missing = picturesOf(view);
      if (missing.length > 0) {
        if (wait) waits.add(wait);
        await pictures.loadAll(missing);
      }
      await params?.after;
      if (!view.isValid) return undefined;
      if (settings.isScene) this.endOldScene(view);
      view.appear();
      return view;
    } catch (error) {
      report(error, `opening ${id}`);
      entry.view?.destroy();
      this.drop(entry);
      runBackHandler(params);
      return undefined;
    } finally {
      if (wait) waits.remove(wait);
    }
  }

  /** Loads the initial pictures of a screen before it opens. */
  async preload(id: UIID): Promise<void> {
    const Type = this.classes.get(id);
    if (!Type) return;
    try {
      const view = new Type();
      await pictures.loadAll(picturesOf(view));
      view.destroy();
    } catch (error) {
      report(error, `preloading ${id}`);
    }
  }

  /** Closes the newest screen with this id, or cancels its opening. */
  close(id: UIID): void {
    const entry = this.entries.findLast((each) => each.id === id);
    if (!entry) return;
    this.drop(entry);
    entry.view?.close();
  }

  closeLayer(layers: (keyof typeof UIOrder)[], except: UIID[] = []): void {
    const values = layers.map((layer) => UIOrder[layer]);
    for (const { id } of [...this.entries]) {
      if (values.some((value) => value === layerOf(id)) && !except.includes(id)) this.close(id);
    }
  }

  /** Whether the screen is registered. */
  isRegistered(id: UIID): boolean {
    return this.classes.has(id);
  }

  isOpen(id: UIID): boolean {
    return this.entries.some((entry) => entry.id === id);
  }

  get(id: UIID): View | undefined {
    return this.entries.findLast((entry) => entry.id === id && entry.view)?.view;
  }

  /** Ids of the open screens, newest last. */
  get opened(): UIID[] {
    return this.entries.map((entry) => entry.id);
  }

  get currentScene(): Node | undefined {
    return this.scene?.isValid ? this.scene : undefined;
  }

  /** Whether no screen on these layers covers the main scene. */
  isFree(layers: (keyof typeof UIOrder)[] = ['Alert', 'First', 'Second', 'Dialog']): boolean {
    const values: number[] = layers.map((layer) => UIOrder[layer]);
    return !this.entries.some(({ id }) => !settingsOf(id).noMargin && values.includes(layerOf(id)));
  }

  /** Destroys all screens except persistent ones, on the way back to the login scene. */
  clear(): void {
    for (const entry of this.entries) if (!settingsOf(entry.id).isPersist) entry.view?.destroy();
    this.entries = this.entries.filter(({ id }) => settingsOf(id).isPersist);
    this.viewHost.backHandlers.clear();
  }

  private make(Type: ViewClass, entry: Entry, params: object | undefined): View {
    const settings = settingsOf(entry.id);
    const view = new Type();
    view.params = params ?? {};
    view.host = this.viewHost;
    view.visible = false;
    entry.view = view;
    const parent = settings.isScene
      ? new Node(view.name)
      : settings.isPersist
        ? stage.root
        : (this.currentScene ?? stage.root);
    if (settings.isScene) {
      stage.root.add(parent).pin(fillParent);
      if (import.meta.env.DEV) enableTapCode(parent);
    }
    view.pin(fillParent);
    parent.add(view);
    return view;
  }

  /** Cancels a scene that is still loading: it must not replace the one requested last. */
  private cancelOtherScene(wanted: UIID): void {
    for (const { id, view } of this.entries)
      if (id !== wanted && settingsOf(id).isScene && view?.parent !== this.scene) view?.parent?.destroy();
  }

  private endOldScene(view: View): void {
    const old = this.scene;
    this.scene = view.parent;
    old?.destroy();
  }

  private drop(entry: Entry): void {
    this.entries = this.entries.filter((other) => other !== entry);
  }

  private forget(view: Node): void {
    this.entries = this.entries.filter((entry) => entry.view !== view);
  }

  private reportUnknown(id: UIID, params: CommonParams | undefined): void {
    console.warn(`Unknown screen ${id}`);
    if (id !== 'UI_Toast') ports.toast('common_1');
    runBackHandler(params);
  }

  /** Hides the screens under an opaque one and blocks their touches, except on higher layers. */
  updateCovered(): void {
    let covered = -1;
    for (const { id, view } of [...this.entries].reverse()) {
      if (!view) continue;
      view.setCovered(layerOf(id) <= covered);
      if (covered < 0 && view.isOpaque && view.isOpened) covered = layerOf(id);
    }
  }
}

/** Runs the back handler of a screen that failed to open. */
const runBackHandler = (params: CommonParams | undefined) =>
  runSafely('back handler', () => params?.backHandler?.(() => {}));

const areListsFilled = (view: Node): boolean =>
  [...view.tree()].every((node) => !(node instanceof List) || node.isFinished);

/** Returns the pictures of a screen that haven't loaded yet. */
const picturesOf = (view: Node): string[] =>
  [...view.tree()].flatMap((node) =>
    node instanceof Picture && node.path && !pictures.get(node.path) ? [node.path] : [],
  );

export const screens = new Screens();

ports.open = (id, ...params) => void screens.open(id, ...params);
ports.close = (id) => screens.close(id);
ports.isOpen = (id) => screens.isOpen(id);

const always = new Scope();
for (const event of ['OnViewOpened', 'OnViewClosed'] as const) {
  hub.on(event, () => screens.updateCovered(), always, { rank: 'service' });
}
const mirror = () => {
  stage.isMirrored = language.isRtl;
};
hub.on('LocaleChange', mirror, always, { rank: 'service', priority: 100 });
// The language may have been set before this module loaded.
mirror();
