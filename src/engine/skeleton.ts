import type { Spine } from '@esotericsoftware/spine-pixi-v8';
import { ImageSource } from 'pixi.js';
import { frameLoop } from './frameLoop';
import type { Point } from './geometry';
import { Node } from './node';
import { requestRedraw } from './redraw';
import { report } from './report';
import { decode } from './sheet';

type Runtime = typeof import('@esotericsoftware/spine-pixi-v8');

/** URLs of a Spine figure: bones (`.json` or `.skel`), atlas, and the atlas's pictures by name. */
export interface SkeletonFiles {
  bones: string;
  atlas: string;
  pictures: Readonly<Record<string, string>>;
}

/** Set by the renderer, which needs the runtime's pipe. */
let runtimeLoaded: (runtime: Runtime) => void = () => {};
export const onSkeletons = (listener: typeof runtimeLoaded): void => {
  runtimeLoaded = listener;
};

let runtime: Promise<Runtime> | undefined;
/** Loads the Spine runtime on first use. */
const loadRuntime = () => {
  runtime ??= import('@esotericsoftware/spine-pixi-v8').then((loaded) => {
    runtimeLoaded(loaded);
    return loaded;
  });
  return runtime;
};

async function fetchFile(url: string): Promise<Response> {
  const answer = await fetch(url);
  if (!answer.ok) throw new Error(`${url}: ${answer.status}`);
  return answer;
}

async function loadBody({ bones, atlas, pictures }: SkeletonFiles): Promise<Spine> {
  const { AtlasAttachmentLoader, SkeletonBinary, SkeletonJson, Spine, SpineTexture, TextureAtlas } =
    await loadRuntime();
  const pages = new TextureAtlas(await (await fetchFile(atlas)).text());
  for (const page of pages.pages) {
    const resource = await decode(pictures[page.name] ?? page.name);
    const alphaMode = page.pma ? 'premultiplied-alpha' : 'premultiply-alpha-on-upload';
    page.setTexture(SpineTexture.from(new ImageSource({ resource, alphaMode })));
  }
  const attachments = new AtlasAttachmentLoader(pages);
  const file = await fetchFile(bones);
  const skeletonData = /\.skel\b/.test(bones)
    ? new SkeletonBinary(attachments).readSkeletonData(new Uint8Array(await file.arrayBuffer()))
    : new SkeletonJson(attachments).readSkeletonData(await file.json());
  return new Spine({ skeletonData, autoUpdate: false });
}

/** Animations that loop until replaced and never call `onEnd`. */
const loopingAnimations = new Set(['stand', 'run']);

/** A Spine figure. */
export class Skeleton extends Node {
  /** Called when an animation ends, and after each loop of one that repeats. */
  onEnd: ((movement: string) => void) | undefined;
  speed = 1;
  private isStill = false;
  private body: Spine | undefined;
  private wanted: SkeletonFiles | undefined;
  private movement = { name: '', repeats: true };
  private isBusy = false;
  private skinName = '';
  /** Red, green, blue and opacity from 0 to 1, by slot. */
  private readonly colors = new Map<string, readonly [number, number, number, number]>();
  private readonly held = new Map<string, Node>();

  /** The last call wins, even if an earlier figure loads later. */
  async show(files: SkeletonFiles): Promise<void> {
    this.wanted = files;
    const body = await loadBody(files).catch((error: unknown) => report(error, `skeleton ${files.bones}`));
    if (!body || !this.isValid || this.wanted !== files) {
      body?.destroy();
      return;
    }
    this.body?.destroy();
    this.body = body;
    this.view.addChildAt(body, 0);
    body.state.addListener({ complete: ({ animation }) => this.finished(animation?.name ?? '') });
    this.wear(this.skinName);
    body.update(0);
    this.move();
  }

  get isPlaying(): boolean {
    return this.isBusy;
  }

  set isPaused(value: boolean) {
    this.isStill = value;
    frameLoop.requestFrame();
  }

  /** An animation that is already repeating continues; any other starts from its beginning. */
  play(name: string, repeats = true): void {
    this.isBusy = true;
    if (repeats && this.movement.repeats && name === this.movement.name) return;
    this.movement = { name, repeats };
    this.move();
  }

  private move(): void {
    const { name, repeats } = this.movement;
    if (!this.body || !name) return;
    if (!this.body.skeleton.data.findAnimation(name)) {
      report(new Error(`no animation "${name}"`), `skeleton ${this.wanted?.bones}`);
      return;
    }
    this.body.state.setAnimation(0, name, repeats);
    frameLoop.requestFrame();
  }

  private finished(name: string): void {
    if (!name || loopingAnimations.has(name)) return;
    if (!this.movement.repeats) this.isBusy = false;
    this.onEnd?.(name);
  }

  wear(skin: string): void {
    this.skinName = skin;
    const { body } = this;
    if (!body || !skin) return;
    if (!body.skeleton.data.findSkin(skin)) {
      report(new Error(`no skin "${skin}"`), `skeleton ${this.wanted?.bones}`);
      return;
    }
    body.skeleton.setSkin(skin);
    body.skeleton.setupPoseSlots();
    requestRedraw();
  }

  colorPart(part: string, color: readonly [number, number, number, number]): void {
    this.colors.set(part, color);
    requestRedraw();
  }

  /** Position of a bone in the node's coordinates. */
  boneAt(bone: string): Point | undefined {
    const at = this.body?.getBonePosition(bone);
    return at && { x: at.x, y: -at.y };
  }

  /** Attaches a node to a bone, in place of the previous one. */
  hold(bone: string, thing: Node): void {
    this.drop(bone);
    this.held.set(bone, this.add(thing));
    this.carry();
  }

  drop(bone: string): void {
    this.held.get(bone)?.destroy();
    this.held.delete(bone);
  }

  private carry(): void {
    for (const [bone, thing] of this.held) {
      const at = this.boneAt(bone);
      if (at) thing.setPosition(at.x, at.y);
    }
  }

  override update(dt: number): boolean {
    const { body } = this;
    if (!body || this.isStill) return false;
    body.update(dt * this.speed);
    for (const [part, color] of this.colors) body.skeleton.findSlot(part)?.appliedPose.color.set(...color);
    this.carry();
    requestRedraw();
    return true;
  }
}
