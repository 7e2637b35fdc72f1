import type { TextValues } from '../core/phrases';
import { ports } from '../core/ports';
import { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { ScrollView } from '../engine/scroll';
import { Badge } from './badge';
import { fillParent, type Part, type Place, part, place } from './part';
import { tones } from './roles';
import { softenEdges } from './softEdge';
import { Tappable } from './tappable';
import { TextLabel } from './textLabel';

const height = 60;
const inset = 4;
const padding = 16;
/** Up to this number, tabs share the width. More tabs are as wide as their text and scroll. */
const maxFixedTabs = 5;
const scrollDuration = 0.25;

class Tab extends Tappable {
  readonly caption = this.add(new TextLabel('smallButton'));
  badge: Badge | undefined;
  /** Shown on a tap while the tab is disabled. */
  reason: string | undefined;
  reasonValues: TextValues | undefined;
  private readonly background = new Picture('skin/tabActive');
  private chosen = false;
  private isOn = true;

  constructor(key: string) {
    super();
    this.add(this.background, 0).pin(fillParent);
    this.say(key);
    this.tapSound = 'toggle';
  }

  say(key: string, values?: TextValues): void {
    this.caption.say(key, values);
  }

  get isEnabled(): boolean {
    return this.isOn;
  }
  set isEnabled(isOn: boolean) {
    this.isOn = isOn;
    this.updateLook();
  }

  set isChosen(isChosen: boolean) {
    this.chosen = isChosen;
    this.updateLook();
  }

  private updateLook(): void {
    this.background.active = this.chosen;
    this.caption.color = this.chosen ? tones.proudOnLacquer : '#6B4A30';
    this.caption.opacity = this.isOn ? 255 : 120;
  }

  protected override resized(): void {
    this.caption.fit = { width: this.width - padding };
  }
}

/** Captions side by side, one of them selected. */
export class Tabs extends Node {
  readonly tabs: Tab[];
  /** Called when the player selects another tab, not after `select`. */
  onSelect: ((index: number) => void) | undefined;
  /** Scrolls the tabs if there are many. */
  private readonly strip: ScrollView | undefined;
  private chosen = -1;

  constructor(keys: readonly string[]) {
    super();
    this.add(new Picture('skin/tabTrack')).pin(fillParent);
    if (keys.length > maxFixedTabs) {
      this.strip = this.add(new ScrollView(true, false));
      this.strip.pin({ left: inset, right: inset, top: inset, bottom: inset });
      softenEdges(this.strip, 'trough');
    }
    this.tabs = keys.map((key, index) => {
      const tab = (this.strip?.content ?? this).add(new Tab(key));
      tab.onTap = () => this.choose(index);
      return tab;
    });
    this.setSize(680, height);
    this.select(0);
  }

  get selected(): number {
    return this.chosen;
  }

  private choose(index: number): void {
    const { isEnabled, reason, reasonValues } = this.tabs[index]!;
    if (!isEnabled) {
      if (reason) ports.toast(reason, reasonValues);
      return;
    }
    if (index === this.chosen) return;
    this.select(index);
    this.onSelect?.(index);
  }

  select(index: number): void {
    this.chosen = index;
    for (const [at, tab] of this.tabs.entries()) tab.isChosen = at === index;
    const tab = this.tabs[index];
    if (tab) this.strip?.scrollToNode(tab, this.isLive ? scrollDuration : 0);
  }

  showTab(index: number, isShown: boolean): void {
    this.tabs[index]!.active = isShown;
    this.resized();
  }

  /** A disabled tab is pale. It still accepts taps, and shows the reason. */
  enable(index: number, isOn: boolean, reason?: string, values?: TextValues): void {
    const tab = this.tabs[index]!;
    tab.isEnabled = isOn;
    tab.reason = reason;
    tab.reasonValues = values;
  }

  /** Changes the caption of a tab. */
  say(index: number, key: string, values?: TextValues): void {
    this.tabs[index]!.say(key, values);
    this.resized();
  }

  /** Returns the badge of a tab. It stays empty until `watch` or `show` is called. */
  badge(index: number): Badge {
    const tab = this.tabs[index]!;
    tab.badge ??= place(tab.add(new Badge()), this.strip ? { right: 4, top: 0 } : { right: -6, top: -16 });
    return tab.badge;
  }

  protected override resized(): void {
    const shown = this.tabs.filter((tab) => tab.active);
    const room = this.width - 2 * inset;
    const height = this.height - 2 * inset;
    const equal = room / shown.length;
    const needed = shown.map(({ caption }) => caption.textWidth + (this.strip ? 3 : 1) * padding);
    // Long captions take space from the others.
    const areEqual = !this.strip && needed.every((width) => width <= equal);
    const length = needed.reduce((sum, width) => sum + width, 0);
    const spare = this.strip ? Math.max(0, room - length) : room - length;
    this.strip?.content.setSize(length + spare, height);
    let left = this.strip ? 0 : this.box.x + inset;
    for (const [at, tab] of shown.entries()) {
      const width = areEqual ? equal : needed[at]! + spare / shown.length;
      tab.setSize(width, height);
      tab.setPosition(left + width / 2, this.strip ? -height / 2 : 0);
      left += width;
    }
  }
}

export const tabs = (keys: readonly string[], where: Place = {}): Part<Tabs> =>
  part(() => new Tabs(keys), where);
