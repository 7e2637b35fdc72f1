import type { TextValues } from '../core/phrases';
import { ports } from '../core/ports';
import { Picture } from '../engine/picture';
import { fillParent, type Part, type Place, part } from './part';
import type { TextRole } from './roles';
import { Tappable, type TapSound } from './tappable';
import { TextLabel } from './textLabel';

export type ButtonKind = 'primary' | 'secondary' | 'quiet';

interface ButtonOptions extends Place {
  kind?: ButtonKind;
  small?: boolean;
  sound?: TapSound;
  pause?: number;
  /** Style of the caption. By default, it depends on the size of the button. */
  role?: TextRole;
  /** Maximum number of lines, 0 for any number. */
  lines?: number;
  /** An icon on the face of a picture button. */
  sign?: string;
  /** Height of the space for a name below a picture button, which belongs to its touch area. */
  foot?: number;
}

/** Distance that the caption moves down while pressed. */
const pressDistance = 4;
const padding = { normal: 64, small: 40 };
/** Height that a caption of two lines leaves free. */
const edge = { normal: 14, small: 0 };
/** Smaller touch areas are hard to hit. */
const minTouchSize = 60;
const signColor = 0x8a2a24;
const captionColors = { primary: '#FFF3D6', secondary: '#FFF3D6', quiet: '#5A3A26', disabled: '#6A5C46' };

export class Button extends Tappable {
  readonly caption: TextLabel;
  private readonly background = new Picture();
  private readonly size: string;
  private reason: string | undefined;
  private reasonValues: TextValues | undefined;
  private isOn = true;

  constructor(
    private readonly kind: ButtonKind,
    small: boolean,
    role: TextRole = small ? 'smallButton' : 'button',
    private readonly lines = 1,
  ) {
    super();
    this.size = small ? '-small' : '';
    this.caption = new TextLabel(role);
    this.add(this.background).pin(fillParent);
    this.add(this.caption);
    this.setSize(0, small ? 56 : 76);
    this.updateLook(false);
    this.caption.onResize = () => this.fitCaption();
  }

  say(key: string, values?: TextValues): void {
    this.caption.say(key, values);
  }

  get isEnabled(): boolean {
    return this.isOn;
  }

  /** A disabled button still accepts taps, and shows the reason. */
  enable(isOn: boolean, reason?: string, values?: TextValues): void {
    this.isOn = isOn;
    this.reason = reason;
    this.reasonValues = values;
    this.updateLook(false);
  }

  override tap(): void {
    if (this.isOn) super.tap();
    else if (this.reason) ports.toast(this.reason, this.reasonValues);
  }

  protected override pressed(isDown: boolean): void {
    this.updateLook(isDown);
  }

  protected override readyChanged(): void {
    this.updateLook(false);
  }

  protected override resized(): void {
    const size = this.size ? 'small' : 'normal';
    const width = this.width - padding[size] / 2;
    if (width > 0) this.caption.fit = { width, lines: this.lines, height: this.height - edge[size] };
  }

  private fitCaption(): void {
    if (this.width === 0) this.width = this.caption.width + padding[this.size ? 'small' : 'normal'];
  }

  private updateLook(isDown: boolean): void {
    const look = this.isOn && this.isReady ? this.kind : 'disabled';
    const isPressed = isDown && this.isOn;
    this.background.path = `skin/button-${look}${this.size}${isPressed ? '-pressed' : ''}`;
    this.caption.y = isPressed ? -pressDistance : 0;
    this.caption.color = captionColors[look];
  }
}

export const button = (key = '', options: ButtonOptions = {}): Part<Button> =>
  part(() => {
    const { kind = 'primary', small = false, role, lines } = options;
    const node = new Button(kind, small, role, lines);
    if (options.width !== undefined) node.width = options.width;
    if (key) node.say(key);
    if (options.sound) node.tapSound = options.sound;
    if (options.pause) node.pause = options.pause;
    return node;
  }, options);

/** A picture that can be tapped, with a minimum touch area. */
export class PictureButton extends Tappable {
  readonly picture: Picture;

  constructor(path: string, foot = 0) {
    super();
    this.picture = this.add(new Picture(path));
    this.picture.y = foot / 2;
    const fitPicture = () => {
      const { width, height } = this.picture;
      this.setSize(Math.max(minTouchSize, width), Math.max(minTouchSize, height) + foot);
    };
    this.picture.onResize = fitPicture;
    fitPicture();
  }

  protected override pressed(isDown: boolean): void {
    this.picture.scale = isDown ? 0.94 : 1;
  }
}

export const pictureButton = (path: string, options: ButtonOptions = {}): Part<PictureButton> =>
  part(() => {
    const node = new PictureButton(path, options.foot);
    if (options.sign) {
      const sign = node.picture.add(new Picture(`icon/${options.sign}`)).setSize(40, 40);
      sign.tint = signColor;
    }
    if (options.sound) node.tapSound = options.sound;
    if (options.pause) node.pause = options.pause;
    return node;
  }, options);

const pulseSpeed = 5;
const minBrightness = 0.3;

/** A building or the like: it darkens and brightens while pressed. */
export class HeldPicture extends PictureButton {
  private heldFor: number | undefined;

  protected override pressed(isDown: boolean): void {
    this.heldFor = isDown ? 0 : undefined;
    if (!isDown) this.picture.tint = 0xffffff;
  }

  override update(dt: number): boolean {
    if (this.heldFor === undefined) return false;
    this.heldFor += dt;
    const light = ((1 + Math.cos(pulseSpeed * this.heldFor)) / 2) * (1 - minBrightness) + minBrightness;
    this.picture.tint = Math.round(255 * light) * 0x010101;
    return true;
  }
}

export const heldPicture = (path: string, options: Place & { foot?: number } = {}): Part<HeldPicture> =>
  part(() => new HeldPicture(path, options.foot), options);
