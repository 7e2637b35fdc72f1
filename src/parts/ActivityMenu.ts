import type { EventName } from '../core/events';
import { hub } from '../core/hub';
import type { Text } from '../core/phrases';
import { sortBy } from '../core/sort';
import { columnNode, rowNode } from '../engine/layout';
import { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { stage } from '../engine/stage';
import { Badge } from '../widgets/badge';
import { Several } from '../widgets/several';
import { Tappable } from '../widgets/tappable';
import { TextLabel } from '../widgets/textLabel';

/** The way into something that is there for a time. */
interface ActivitySign {
  title: Text;
  icon: string;
  /** How much there is to take. */
  badge?: number;
  open: () => void;
}

interface ActivityRow {
  /** Smaller ones stand first. */
  order: number;
  /** Nothing while there is nothing to see. */
  sign: () => ActivitySign | undefined;
  /** What may change it, besides the activities and a new day. */
  changesWith?: readonly EventName[];
}

/** The signs beside the home and beside the city. A feature adds its own: `activityRows.home.push({ ... })`. */
export const activityRows: Record<'home' | 'city', ActivityRow[]> = { home: [], city: [] };

const width = 124;
/** Further columns are shorter: they end above the name of the house behind them. */
const lengths = [6, 4];
const furtherLength = 2;

class SignCell extends Tappable {
  private readonly column = this.add(columnNode({ gap: 2 }));
  private readonly ground = this.column.add(new Picture('skin/sideIcon'));
  private readonly icon = this.ground.add(new Picture()).setSize(54, 54);
  private readonly badge = this.ground.add(new Badge());
  private readonly caption = this.column.add(new TextLabel('captionOverPicture'));

  constructor() {
    super();
    this.badge.pin({ right: -4, top: -4 });
    this.caption.fit = { width, lines: 2, height: 56 };
    const follow = () => this.setSize(width, this.column.height);
    this.column.onResize = follow;
    follow();
  }

  show({ title, icon, badge = 0, open }: ActivitySign): void {
    this.icon.path = icon;
    this.badge.show(badge);
    this.caption.say(...title);
    this.onTap = open;
  }

  protected override pressed(isDown: boolean): void {
    this.ground.scale = isDown ? 0.94 : 1;
  }
}

/** What runs just now, in lines beside the main scene. */
export class ActivityMenu extends Node {
  private readonly columns = this.add(rowNode({ gap: 10, across: 'start' }));
  private readonly lines: Several<SignCell>[] = [];

  constructor(private readonly rows: readonly ActivityRow[]) {
    super();
    this.columns.onResize = () => this.setSize(this.columns.width, this.columns.height);
  }

  refresh(): void {
    const signs = sortBy(this.rows, ({ order }) => order).flatMap(({ sign }) => sign() ?? []);
    for (let column = 0; signs.length > 0 || column < this.lines.length; column++) {
      const line = this.lines[column] ?? this.addLine();
      const own = signs.splice(0, lengths[column] ?? furtherLength);
      line.active = own.length > 0;
      line.show(own, (cell, sign) => cell.show(sign));
    }
  }

  private addLine(): Several<SignCell> {
    const line = this.columns.add(new Several(() => new SignCell(), { columns: 1, gap: 10 }));
    this.lines.push(line);
    return line;
  }

  private readonly redrawn = () => this.isLive && this.refresh();

  protected override onEnable(): void {
    super.onEnable();
    const events = new Set([
      'ActivityChange',
      'NEW_DAY_COME',
      ...this.rows.flatMap((row) => row.changesWith ?? []),
    ]);
    for (const event of events as Set<EventName>) {
      hub.on(event, () => stage.onceBeforeDraw(this.redrawn), this.enabledScope);
    }
    this.refresh();
  }
}
