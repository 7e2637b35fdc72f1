import type { EventName } from '../core/events';
import { hub } from '../core/hub';
import type { Text } from '../core/phrases';
import { sortBy } from '../core/sort';
import { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { stage } from '../engine/stage';
import { Badge } from '../widgets/badge';
import { Tappable } from '../widgets/tappable';
import { signBadge, signCell, signHeight, signName } from './Sign';

/** The icon of something that is available for a limited time. */
interface ActivitySign {
  title: Text;
  icon: string;
  tint?: number;
  badge?: number;
  /** Opens later: a tap only shows when. */
  isLocked?: boolean;
  open: () => void;
}

interface ActivityRow {
  /** Lower values come first. */
  order: number;
  /** Returns undefined while there is nothing to show. */
  sign: () => ActivitySign | undefined;
  /** Events that update the icon, besides activity changes and new days. */
  changesWith?: readonly EventName[];
}

/** Icons beside the home and the city. Features add their own: `activityRows.home.push({ ... })`. */
export const activityRows: Record<'home' | 'city', ActivityRow[]> = { home: [], city: [] };

class SignCell extends Tappable {
  private readonly background = this.add(new Picture('skin/sideIcon'));
  private readonly icon = this.background.add(new Picture()).setSize(54, 54);
  private readonly badge = this.background.add(new Badge());
  private readonly signName = signName();

  constructor() {
    super();
    this.setSize(signCell.width, signHeight).setAnchor(0, 1);
    this.background.pin({ top: 0, centerX: 0 });
    this.badge.pin(signBadge);
    this.add(this.signName.plate).pin({ top: 66, centerX: 0 });
  }

  show({ title, icon, tint = 0xffffff, badge = 0, isLocked, open }: ActivitySign): void {
    this.background.opacity = isLocked ? 140 : 255;
    this.icon.path = icon;
    this.icon.tint = tint;
    this.badge.show(badge);
    this.signName.caption.say(...title);
    this.onTap = open;
  }

  protected override pressed(isDown: boolean): void {
    this.background.scale = isDown ? 0.94 : 1;
  }
}

/**
 * A grid of current activities beside the main scene. If there are too many, its last cell turns the page.
 */
export class ActivityMenu extends Node {
  private readonly cells: SignCell[] = [];
  private free: readonly number[] = [1, 1, 1, 1, 1, 1];
  private page = 0;

  constructor(private readonly rows: readonly ActivityRow[]) {
    super();
  }

  /** Number of free cells in each line, from the top. */
  set lines(free: readonly number[]) {
    if (String(free) === String(this.free)) return;
    this.free = free;
    this.refresh();
  }

  refresh(): void {
    const { width, height } = signCell;
    const places = this.free.flatMap((count, line) =>
      Array.from({ length: count }, (_, at) => ({ x: at * width, y: -line * height })),
    );
    const signs = this.visibleSigns(places.length);
    while (this.cells.length < signs.length) this.cells.push(this.add(new SignCell()));
    for (const [at, cell] of this.cells.entries()) {
      const [sign, place] = [signs[at], places[at]];
      cell.active = sign !== undefined;
      if (sign) cell.show(sign);
      if (place) cell.setPosition(place.x, place.y);
    }
  }

  /** Returns the icons of the current page. If there are too many, the last one turns to the next page. */
  private visibleSigns(room: number): ActivitySign[] {
    const signs = sortBy(this.rows, ({ order }) => order).flatMap(({ sign }) => sign() ?? []);
    if (signs.length <= room) return signs;
    const each = room - 1;
    this.page %= Math.ceil(signs.length / each);
    const shown = signs.splice(this.page * each, each);
    const turn = () => {
      this.page++;
      this.refresh();
    };
    const waiting = signs.reduce((sum, { badge = 0 }) => sum + badge, 0);
    const more = { icon: 'icon/more', tint: 0x8a2a24, badge: waiting, open: turn };
    return [...shown, { title: ['activity_more'], ...more }];
  }

  private readonly refreshIfLive = () => this.isLive && this.refresh();

  protected override onEnable(): void {
    super.onEnable();
    const events = new Set([
      'ActivityChange',
      'NEW_DAY_COME',
      ...this.rows.flatMap((row) => row.changesWith ?? []),
    ]);
    for (const event of events as Set<EventName>) {
      hub.on(event, () => stage.onceBeforeDraw(this.refreshIfLive), this.enabledScope);
    }
    this.refresh();
  }
}
