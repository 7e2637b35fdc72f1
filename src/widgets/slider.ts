import { clamp } from '../engine/geometry';
import { setDisabled } from '../engine/grey';
import { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import type { Touch } from '../engine/touch';
import { PictureButton } from './button';
import { type Part, type Place, part } from './part';
import { Progress } from './progress';
import { TextLabel } from './textLabel';

const square = 60;
const beadWidth = 48;
const barHeight = 18;
const height = 96;
/** Places the controls below the number. */
const controlsY = (square - height) / 2;

/** Selects an integer: by dragging, by a tap on the track, or by its buttons. */
export class Slider extends Node {
  /** Called when the player has selected another number. */
  onChange: ((value: number) => void) | undefined;
  format: (value: number) => string = String;
  private readonly bar = this.add(new Progress({ kind: 'ours', height: barHeight }));
  private readonly bead = this.add(new Picture('skin/sliderBead'));
  private readonly track = this.add(new Node('track'));
  private readonly number = this.add(new TextLabel('number'));
  private readonly minus = this.addStepButton('minus', -1).pin({ left: 0, bottom: 0 });
  private readonly plus = this.addStepButton('plus', 1).pin({ right: 0, bottom: 0 });
  private min = 1;
  private max = 1;
  private chosen = 1;

  constructor() {
    super();
    this.track.onTouch = (touch) => this.handleTouch(touch);
    this.bar.y = controlsY;
    this.bead.y = controlsY;
    this.number.y = (height - 34) / 2;
    this.setSize(520, height);
  }

  get value(): number {
    return this.chosen;
  }
  set value(value: number) {
    this.chosen = clamp(Math.round(value), this.min, this.max);
    this.number.text = this.format(this.chosen);
    setDisabled(this.minus, this.chosen <= this.min);
    setDisabled(this.plus, this.chosen >= this.max);
    this.resized();
  }

  setRange(min: number, max: number): void {
    this.min = min;
    this.max = Math.max(min, max);
    this.value = this.chosen;
  }

  private addStepButton(name: string, by: number): PictureButton {
    const button = this.add(new PictureButton(`skin/${name}`));
    button.name = `btn_${name}`;
    button.onTap = () => this.choose(this.chosen + by);
    return button;
  }

  private choose(value: number): void {
    const before = this.chosen;
    this.value = value;
    if (this.chosen !== before) this.onChange?.(this.chosen);
  }

  private handleTouch(touch: Touch): void {
    if (touch.phase === 'start') touch.claim(this.track);
    if (touch.phase === 'cancel') return;
    const along = this.track.fromWorld(touch.at).x / (this.track.width - beadWidth) + 0.5;
    this.choose(this.min + (this.max - this.min) * clamp(along, 0, 1));
  }

  protected override resized(): void {
    const length = this.width - 2 * (square + 16);
    const span = this.max - this.min;
    const at = span > 0 ? (this.chosen - this.min) / span : Math.min(1, this.max);
    this.track.setSize(length, square).y = controlsY;
    this.bar.width = length;
    this.bar.show(beadWidth / 2 + (length - beadWidth) * at, length, 0);
    this.bead.x = (at - 0.5) * (length - beadWidth);
    this.number.x = this.bead.x;
  }
}

export const slider = (where: Place = {}): Part<Slider> => part(() => new Slider(), where);
