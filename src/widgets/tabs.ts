import { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { Badge } from './badge';
import { type Part, type Place, part, place } from './part';
import { Tappable } from './tappable';
import { TextLabel } from './textLabel';

const height = 60;
const inset = 4;

class Tab extends Tappable {
  readonly caption = this.add(new TextLabel('smallButton'));
  badge: Badge | undefined;
  private readonly ground = new Picture('skin/tabActive');

  constructor(key: string) {
    super();
    this.add(this.ground, 0).pin({ left: 0, right: 0, top: 0, bottom: 0 });
    this.caption.say(key);
    this.tapSound = 'toggle';
  }

  set isChosen(isChosen: boolean) {
    this.ground.active = isChosen;
    this.caption.color = isChosen ? '#F9E3A4' : '#6B4A30';
  }

  protected override resized(): void {
    this.caption.fit = { width: this.width - 16 };
  }
}

/** Captions side by side, one of them chosen. */
export class Tabs extends Node {
  readonly tabs: Tab[];
  /** Called when the player chooses another tab. */
  onSelect: ((index: number) => void) | undefined;
  private chosen = -1;

  constructor(keys: readonly string[]) {
    super();
    this.add(new Picture('skin/tabTrack')).pin({ left: 0, right: 0, top: 0, bottom: 0 });
    this.tabs = keys.map((key, index) => {
      const tab = this.add(new Tab(key));
      tab.onTap = () => {
        if (index === this.chosen) return;
        this.select(index);
        this.onSelect?.(index);
      };
      return tab;
    });
    this.setSize(680, height);
    this.select(0);
  }

  get selected(): number {
    return this.chosen;
  }

  /** Chooses a tab without telling anybody. */
  select(index: number): void {
    this.chosen = index;
    for (const [at, tab] of this.tabs.entries()) tab.isChosen = at === index;
  }

  /** Leaves a tab out, or puts it back. */
  showTab(index: number, isShown: boolean): void {
    this.tabs[index]!.active = isShown;
    this.resized();
  }

  /** The badge of a tab, which counts nothing until it is told what. */
  badge(index: number): Badge {
    const tab = this.tabs[index]!;
    tab.badge ??= place(tab.add(new Badge()), { right: 4, top: -12 });
    return tab.badge;
  }

  protected override resized(): void {
    const shown = this.tabs.filter((tab) => tab.active);
    const width = (this.width - 2 * inset) / shown.length;
    const { x } = this.box;
    for (const [at, tab] of shown.entries()) {
      tab.setSize(width, this.height - 2 * inset);
      tab.setPosition(x + inset + width * (at + 0.5), 0);
    }
  }
}

/** Tabs with these phrases. */
export const tabs = (keys: readonly string[], where: Place = {}): Part<Tabs> =>
  part(() => new Tabs(keys), where);
