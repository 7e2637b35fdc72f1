import type { Text } from '../core/phrases';
import { ports } from '../core/ports';
import { GameData } from '../core/services';
import { Node } from '../engine/node';
import { comfortableScale } from '../engine/text/fit';
import { rankingGrade, rankingGradeBg } from '../game/paths';
import { group, label, picture } from '../widgets/build';
import { halo } from '../widgets/halo';
import { List } from '../widgets/list';
import { fillParent, type Part, type Place, part, place } from '../widgets/part';
import { piece } from '../widgets/piece';
import type { TextRole } from '../widgets/roles';
import { TextLabel } from '../widgets/textLabel';
import { TitleTag } from './TitleTag';

declare module '../core/ports' {
  interface ScreenParams {
    UI_PlayerMessage: {
      playerID: number;
      /** Hides the buttons that block, report or write to the player. */
      showBtn?: boolean;
    };
  }
}

/** Content of a cell: a plain text, a phrase, or the title that a player wears. */
type CellContent = string | number | Text | { title: number };

interface RankedColumn<R> {
  title: string;
  /** Relative width. */
  share?: number;
  /** Names take the color of their place, notes can have two lines. */
  as?: 'name' | 'note' | 'number';
  content: (row: R) => CellContent;
}

export interface RankedSettings<R> {
  columns: readonly RankedColumn<R>[];
  /** The second place is blue and the third purple, instead of the other way round. */
  isBlueSecond?: boolean;
  /** The first place with a number; those before it only have their medals. */
  numberFrom?: number;
  /** False numbers the rows without medals. */
  isContest?: boolean;
  /** Phrase above the places. */
  places?: string;
  /** Whether a row is that of the player, or of the player's alliance or server. */
  isOwn?: (row: R) => boolean;
  /** Phrase for an empty list. */
  empty?: string;
  headings?: TextRole;
  rowWidth?: number;
}

const defaultWidth = 608;
const rowHeight = 84;
const placeWidth = 104;
/** Margin between the last column and the frame of the row. */
const endMargin = 12;
const headingHeight = 40;
/** Width of the widest character. */
const maxCharacterWidth = 26;
/** Scroll offset beyond which more rows are requested. */
const loadOffset = 80;
const inks = ['#7A5200', '#4A3A9A', '#1C5D80'];
const defaultInk = '#5A4E26';
const roles = { name: 'item', note: 'note', number: 'number' } as const;

/** Returns the positions of the columns, from the center of a row. */
function columnPositions({ columns, rowWidth = defaultWidth }: RankedSettings<never>) {
  // A name next to a single value takes the width that the value doesn't need.
  const nameShare = columns.length === 2 ? 1.4 : 1;
  const shares = columns.map(({ share, as = 'name' }) => share ?? (as === 'name' ? nameShare : 1));
  const all = shares.reduce((sum, share) => sum + share, 0);
  let start = placeWidth - rowWidth / 2;
  return shares.map((share) => {
    const width = ((rowWidth - placeWidth - endMargin) * share) / all;
    start += width;
    return { centerX: start - width / 2, width: width - 8 };
  });
}

/** A text or a title. */
class Cell extends Node {
  private readonly words: TextLabel;
  private tag: TitleTag | undefined;

  constructor(
    kind: keyof typeof roles,
    private readonly room: number,
  ) {
    super();
    this.words = this.add(new TextLabel(roles[kind]));
    this.words.fit = { width: room, lines: kind === 'number' ? 1 : 2, height: 64 };
  }

  show(content: CellContent, color?: string): void {
    const title = typeof content === 'object' && 'title' in content ? content.title : 0;
    if (title > 0) this.tag ??= this.add(new TitleTag(this.room, 2));
    this.tag?.show(title);
    this.words.active = title === 0;
    if (color) this.words.color = color;
    if (typeof content === 'object' && 'title' in content) return;
    if (typeof content === 'object') this.words.say(...content);
    else this.words.text = String(content);
    this.words.width = this.room;
    if (typeof content === 'string' && !content.includes(' ')) this.breakInMiddle();
  }

  /** Breaks a long name without spaces in its middle, to avoid a single character on the last line. */
  private breakInMiddle(): void {
    const { words, room } = this;
    const length = words.textWidth;
    if (length * comfortableScale > room) words.width = Math.min(room, length / 2 + maxCharacterWidth);
  }
}

const rowLayout = group(
  {
    img_ground: picture('', fillParent),
    img_light: halo({ size: 108, left: -2, centerY: 4, hidden: true }),
    node_place: group(
      {
        img_medal: picture('', { size: [60, 72], centerX: 0, centerY: 0 }),
        img_plate: picture(rankingGrade(3), { size: [56, 56], centerX: 0, centerY: 0 }),
        lab_place: label('smallNumber', '', { centerX: 0, centerY: 0 }),
        lab_medalPlace: label('smallNumber', '', { centerX: 0, centerY: 6 }),
      },
      { left: 0, width: placeWidth, top: 0, bottom: 0 },
    ),
  },
  { width: defaultWidth, height: rowHeight },
);

class RankedRow<R> extends piece(rowLayout) {
  private readonly cells: readonly Cell[];

  constructor(private readonly settings: RankedSettings<R>) {
    super();
    this.setSize(settings.rowWidth ?? defaultWidth, rowHeight);
    this.cells = columnPositions(settings).map(({ centerX, width }, at) =>
      place(this.add(new Cell(settings.columns[at]!.as ?? 'name', width)), { centerX, centerY: 0 }),
    );
  }

  show(row: R, index: number): void {
    const { ui, settings } = this;
    const { columns, isBlueSecond, numberFrom = 4, isOwn, isContest = true } = settings;
    const hasMedal = isContest && index < 3;
    const color = !hasMedal ? 3 : isBlueSecond && index > 0 ? 3 - index : index;
    const place = String(index + 1);
    ui.img_ground.path = !hasMedal && isOwn?.(row) ? 'skin/rowOwn' : rankingGradeBg(color);
    ui.img_light.active = hasMedal && index === 0;
    ui.img_medal.path = hasMedal ? rankingGrade(index) : '';
    ui.img_plate.active = !hasMedal;
    ui.lab_place.text = hasMedal ? '' : place;
    ui.lab_medalPlace.text = hasMedal && index + 1 >= numberFrom ? place : '';
    for (const [at, { content, as = 'name' }] of columns.entries()) {
      this.cells[at]!.show(content(row), as === 'name' ? (inks[color] ?? defaultInk) : undefined);
    }
  }
}

/** A list with column headings and medals for the first three. */
export class RankedList<R> extends Node {
  readonly rows: List<RankedRow<R>>;
  onTap: ((row: R) => void) | undefined;
  /** Called with the number of rows when the player has scrolled on, to request more. */
  onFurther: ((held: number) => void) | undefined;

  constructor(settings: RankedSettings<R>) {
    super();
    const { columns, headings = 'note', places = 'marriage_51', empty } = settings;
    const { rowWidth = defaultWidth } = settings;
    const head = (title: string, centerX: number, width: number) =>
      this.add(label(headings, title, { centerX, width, top: 0 }).make(() => {}));
    head(places, (placeWidth - rowWidth) / 2, placeWidth);
    for (const [at, { centerX, width }] of columnPositions(settings).entries()) {
      head(columns[at]!.title, centerX, width);
    }
    const options = { gap: 8, padding: 4, empty, emptyRole: headings };
    this.rows = this.add(new List(() => new RankedRow(settings), options));
    this.rows.pin({ left: 0, right: 0, top: headingHeight, bottom: 0 });
    this.rows.onScroll = (event) => {
      if (event === 'touch-up' && this.rows.offset.y > loadOffset) this.onFurther?.(this.rows.count);
    };
  }

  show(rows: readonly R[]): void {
    const { onTap } = this;
    this.rows.show(rows, (cell, row, index) => {
      cell.show(row, index);
      cell.onTap = onTap && (() => onTap(row));
    });
  }
}

export const rankedList = <R>(settings: RankedSettings<R>, where: Place = {}): Part<RankedList<R>> =>
  part(() => new RankedList(settings), where);

/** Returns the title that a player wears, or else the rank at court. */
export function rankOf({ title_id, lv }: { title_id: number; lv: number }): CellContent {
  const { LevelProxy, TitleProxy } = GameData;
  return TitleProxy.getTitleInfo(title_id) ? { title: title_id } : LevelProxy.getLvConfig(lv).name;
}

export const openProfile = (playerID: number): void =>
  ports.open('UI_PlayerMessage', { playerID, showBtn: true });
