/*
 * Draws a hero with portrait, rank, totals, four attributes and books. `refresh` first brings both
 * kinds of parameters to one `HeroShare`: a message supplies it ready-made, and for a bare id
 * `initialHero` computes it from the templates. From there on the code is the same for both. The
 * height of `node_room` follows the number of books, which makes space for the separately placed
 * `list_book`.
 */
import { formatRewardResourceNum } from '../../core/numbers';
import { GameData } from '../../core/services';
import { type AttributeType, attributeLooks, attributeTypes } from '../../game/attributes';
import { heroPath, peeragePath } from '../../game/paths';
import { BookCell } from '../../parts/BookCell';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, row, skin, space } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import type { HeroShare } from './content';
import { ShareType } from './rules';
import { belowStage, onStage, stage } from './stage';

declare module '../../core/ports' {
  interface ScreenParams {
    /** A hero from a message, or one with initial values. */
    UI_ShareHero: { data: HeroShare } | { id: number };
  }
}

const attribute = group(
  {
    img_glow: halo({ size: 150, left: -42, centerY: 0, hidden: true }),
    img_pill: skin('pill', fillParent),
    img_icon: picture('', { size: [48, 48], left: 8, centerY: 0 }),
    lab_value: label('smallNumberOnLacquer', '', { left: 62, centerY: 0, width: 166, align: 'start' }),
  },
  { width: 240, height: 60 },
);
const phrases: Record<AttributeType, string> = { 1: 'halvix_4', 2: 'halvix_3', 3: 'halvix_2', 4: 'halvix_8' };
const speciality = '#eea139';
const plain = '#fcf1e0';

/**
 * The speciality of a hero stands out twice, by the glow and by the colour of the value. Both are
 * set on each call, so a reused cell keeps nothing from its former hero.
 */
class AttributeCell extends piece(attribute) {
  show(kind: AttributeType, value: number, isSpeciality: boolean): void {
    const { ui } = this;
    ui.img_glow.active = isSpeciality;
    ui.img_icon.path = attributeLooks[kind].iconOnLacquer;
    ui.lab_value.say(phrases[kind], [formatRewardResourceNum(value)]);
    ui.lab_value.color = isSpeciality ? speciality : plain;
  }
}

/** Narrower, so that two fit side by side. */
class SharedBook extends BookCell {
  /**
   * The width is set after `super()`, so it overrides the one from `BookCell`. Two books and the
   * gap of 10 take 2 × 322 + 10 = 654.
   */
  constructor() {
    super();
    this.width = 322;
  }
}

/**
 * Limit for the room kept free for books; past it the dialog stops growing with their number.
 */
const maxBooksHeight = 440;
/** Height of a row of books. */
const bookHeight = 134;

const layout = dialog(
  'QVUIShareHero',
  { title: 'share_23', gap: 8, ...belowStage },
  {
    ...stage({ view: 'scene/outdoor/day', viewTop: -90, size: [460, 740] }),
    node_name: row(
      {
        img_peerage: picture(),
        lab_name: label('name', '', { maxWidth: 300, align: 'start' }),
        lab_lv: label('number', '', { align: 'start' }),
      },
      { gap: 14 },
    ),
    node_totals: row(
      {
        lab_attribute: label('body', '', { align: 'start', maxWidth: 300 }),
        lab_aptitude: label('body', '', { align: 'start', maxWidth: 300 }),
      },
      { gap: 28 },
    ),
    node_room: space(maxBooksHeight),
    list_attribute: column(
      {
        item_force: use(AttributeCell),
        item_brains: use(AttributeCell),
        item_politics: use(AttributeCell),
        item_charm: use(AttributeCell),
      },
      { gap: 16, right: 22, ...onStage(120) },
    ),
    list_book: list(SharedBook, {
      columns: 2,
      gap: 10,
      padding: 6,
      left: 16,
      right: 16,
      top: 156,
      bottom: 52,
      fadesInto: 'panel',
    }),
  },
);

/** Points per star of a book at level 1. */
const pointsPerStar = 10;

/** Returns a hero with initial values: all books at level 1. */
function initialHero(id: number): HeroShare {
  const { HeroProxy, BookProxy } = GameData;
  // Books without a template are dropped here, because type and stars are needed for the sums
  // below.
  const books = (HeroProxy.getHeroTemplate(id)?.book_id ?? []).flatMap(
    (book) => BookProxy.getBookTemplate(book) ?? [],
  );
  // Adds up the points of the books by type. Two books of the first type with 4 and 5 stars give
  // `force` (4 + 5) × 10 = 90; a type without books gives 0. The names on the left rely on the
  // order of `attributeTypes`.
  const [force = 0, brains = 0, politics = 0, charm = 0] = attributeTypes.map((kind) =>
    books.filter(({ type }) => type === kind).reduce((sum, { star }) => sum + star * pointsPerStar, 0),
  );
  return {
    type: ShareType.Hero,
    id,
    lv: 1,
    peerage: 0,
    attribute: force + brains + politics + charm,
    ...{ force, brains, politics, charm },
    books: new Map((HeroProxy.getHeroTemplate(id)?.book_id ?? []).map((book) => [book, 1])),
  };
}

/** A hero shown in the chat. */
export class QVShareHero extends view('UI_ShareHero', layout) {
  override refresh(): void {
    const { ui } = this;
    const { HeroProxy, BookProxy } = GameData;
    const hero = 'data' in this.params ? this.params.data : initialHero(this.params.id);
    const template = HeroProxy.getHeroTemplate(hero.id);
    // Without a template the hero's id stands in for the icon, so that a path can still be built.
    ui.img_figure.path = heroPath(template?.icon ?? hero.id);
    // Ranks 0 and 1 have no badge. The path is set for higher ranks alone, so none is requested
    // for the others.
    ui.img_peerage.active = hero.peerage > 1;
    if (hero.peerage > 1) ui.img_peerage.path = peeragePath(hero.peerage);
    ui.lab_name.text = template?.name ?? '';
    ui.lab_lv.say('halvix_75', [hero.lv]);
    ui.lab_attribute.say('share_7', [formatRewardResourceNum(hero.attribute)]);
    const books = [...hero.books];
    // Stars times level, summed over the books: 4 stars at level 10 and 5 stars at level 2 make
    // 50. These are the levels on the card, without the academy levels that the book cells add. A
    // book without a template counts 0.
    const aptitude = books.reduce(
      (sum, [id, level]) => sum + (BookProxy.getBookTemplate(id)?.star ?? 0) * level,
      0,
    );
    ui.lab_aptitude.say('halvix_17', { addition: aptitude });
    const cells = [ui.item_force, ui.item_brains, ui.item_politics, ui.item_charm];
    const values = [hero.force, hero.brains, hero.politics, hero.charm];
    // `cells`, `values` and `attributeTypes` are matched by position, so all three must keep the
    // same order and length. The `!` would hide a mismatch from the compiler.
    for (const [at, kind] of attributeTypes.entries()) {
      cells[at]!.show(kind, values[at]!, template?.speciality_icon1.includes(kind) ?? false);
    }
    // Two books share a row, and 24 is added once. Five books need 3 rows, 3 × 134 + 24 = 426;
    // seven need 4 rows, 560, which is cut to 440.
    ui.node_room.height = Math.min(maxBooksHeight, Math.ceil(books.length / 2) * bookHeight + 24);
    // Adds the academy's levels of the reader, not the sender.
    ui.list_book.show(books, (cell, [id, level]) => {
      cell.show(id, level + HeroProxy.bonuses.academyLevel(id));
    });
  }
}
