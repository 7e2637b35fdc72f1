import type { Spine } from '@esotericsoftware/spine-pixi-v8';
import { ImageSource } from 'pixi.js';
import { frameLoop } from './frameLoop';
import type { Point } from './geometry';
import { Node } from './node';
import { decode } from './pictures';
import { requestRedraw } from './redraw';
import { report } from './report';

type Runtime = typeof import('@esotericsoftware/spine-pixi-v8');

/** Where the parts of a figure lie: its bones (`.json` or `.skel`), its atlas, and the atlas's pictures by name. */
export interface SkeletonFiles {
  bones: string;
  atlas: string;
  pictures: Readonly<Record<string, string>>;
}

/** What the screen needs to draw figures is told to it when the first one comes. */
let introduce: (runtime: Runtime) => void = () => {};
export const onSkeletons = (tell: typeof introduce): void => {
  introduce = tell;
};

let runtime: Promise<Runtime> | undefined;
/** Only who has skeletons loads what moves them. */
const loadRuntime = () => {
  runtime ??= import('@esotericsoftware/spine-pixi-v8').then((loaded) => {
    introduce(loaded);
    return loaded;
  });
  return runtime;
};

async function fetched(url: string): Promise<Response> {
  const answer = await fetch(url);
  if (!answer.ok) throw new Error(`${url}: ${answer.status}`);
  return answer;
}

async function loadBody({ bones, atlas, pictures }: SkeletonFiles): Promise<Spine> {
  const { AtlasAttachmentLoader, SkeletonBinary, SkeletonJson, Spine, SpineTexture, TextureAtlas } =
    await loadRuntime();
  const pages = new TextureAtlas(await (await fetched(atlas)).text());
  for (const page of pages.pages) {
    const resource = await decode(pictures[page.name] ?? page.name);
    const alphaMode = page.pma ? 'premultiplied-alpha' : 'premultiply-alpha-on-upload';
    page.setTexture(SpineTexture.from(new ImageSource({ resource, alphaMode })));
  }
  const attachments = new AtlasAttachmentLoader(pages);
  const file = await fetched(bones);
  const skeletonData = /\.skel\b/.test(bones)
    ? new SkeletonBinary(attachments).readSkeletonData(new Uint8Array(await file.arrayBuffer()))
    : new SkeletonJson(attachments).readSkeletonData(await file.json());
  return new Spine({ skeletonData, autoUpdate: false });
}

/** They go on until something else is played, and nobody is told when a round of them is over. */
const resting = new Set(['stand', 'run']);

/** A figure with bones that plays the movements in its file. */
export class Skeleton extends Node {
  /** Called when a movement is over, and after each round of one that repeats itself. */
  onEnd: ((movement: string) => void) | undefined;
  speed = 1;
  private isStill = false;
  private body: Spine | undefined;
  private wanted: SkeletonFiles | undefined;
  private movement = { name: '', repeats: true };
  private isBusy = false;
  private dress = '';
  /** Red, green, blue and opacity, 0 to 1, by the name of a part. */
  private readonly colors = new Map<string, readonly [number, number, number, number]>();
  private readonly held = new Map<string, Node>();

  /** The figure shown last wins, however long it loads. */
  async show(files: SkeletonFiles): Promise<void> {
    this.wanted = files;
    const body = await loadBody(files).catch((error: unknown) => report(error, `figure ${files.bones}`));
    if (!body || !this.isValid || this.wanted !== files) {
      body?.destroy();
      return;
    }
    this.body?.destroy();
    this.body = body;
    this.view.addChildAt(body, 0);
    body.state.addListener({ complete: ({ animation }) => this.finished(animation?.name ?? '') });
    this.wear(this.dress);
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

  /** A movement that repeats itself already goes on; any other begins anew. */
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
      report(new Error(`it can't ${name}`), `figure ${this.wanted?.bones}`);
      return;
    }
    this.body.state.setAnimation(0, name, repeats);
    frameLoop.requestFrame();
  }

  private finished(name: string): void {
    if (!name || resting.has(name)) return;
    if (!this.movement.repeats) this.isBusy = false;
    this.onEnd?.(name);
  }

  wear(skin: string): void {
    this.dress = skin;
    const { body } = this;
    if (!body || !skin) return;
    if (!body.skeleton.data.findSkin(skin)) {
      report(new Error(`it has no ${skin}`), `figure ${this.wanted?.bones}`);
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

  /** Where a bone is, in the figure's own coordinates. */
  boneAt(bone: string): Point | undefined {
    const at = this.body?.getBonePosition(bone);
    return at && { x: at.x, y: -at.y };
  }

  /** Gives a bone something to carry, in place of what it had. */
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
