import type { UserHero } from '../net/protocol/messages';
import {
  type AttributeType,
  attributeTypes,
  type BookPower,
  bookPart,
  fightingValue,
  shareOf,
} from './rules';
import { bookTemplates, heroTemplates } from './tables';

/** What other features give the heroes: the academy's books, the beauty who favours a hero, the halos. */
export interface HeroBonuses {
  academyLevel(bookId: number): number;
  beauty(heroId: number, kind: AttributeType): { number: number; percent: number } | undefined;
  halo(heroId: number, kind: AttributeType): readonly number[];
}

/** A hero somebody owns. Attributes come from level, books, medicine, beauty and halos, whenever they are asked for. */
export class HeroInfo {
  readonly heroID: number;
  heroLv: number;
  peerageLv: number;
  /** Money paid towards the next level. */
  keepMoney: number;
  bookExp: number;
  skillExp: number;
  /** Levels of the two skills. */
  skills: [debate: number, know: number];
  readonly bookDic: Map<number, number>;
  readonly haloDic: Map<number, number>;
  /** Attributes gained from medicine. */
  readonly medicine: Record<AttributeType, number>;
  readonly isExile = 0;

  constructor(
    data: UserHero,
    private readonly bonuses: HeroBonuses,
  ) {
    this.heroID = data.hero_id;
    this.heroLv = data.lv;
    this.peerageLv = data.peerage_lv;
    this.keepMoney = data.exp;
    this.bookExp = data.book_exp;
    this.skillExp = data.skill_exp;
    this.skills = [data.skill_lv[0] ?? 0, data.skill_lv[1] ?? 0];
    this.bookDic = new Map(data.books.map(({ id, lv }) => [id, lv]));
    this.haloDic = new Map(Object.entries(data.fetter_info).map(([id, lv]) => [Number(id), lv]));
    const { force = 0, intelligence = 0, politics = 0, charm = 0 } = data.extr_attr ?? {};
    this.medicine = { 1: force, 2: intelligence, 3: politics, 4: charm };
  }

  get template() {
    return heroTemplates.get(this.heroID);
  }

  /** The hero's books; the academy teaches them too. */
  private books(withAcademy = true, missing = 1): BookPower[] {
    return (this.template?.book_id ?? []).flatMap((id) => {
      const book = bookTemplates.get(id);
      const academy = withAcademy ? this.bonuses.academyLevel(id) : 0;
      return book
        ? [{ star: book.star, kind: book.type, level: (this.bookDic.get(id) ?? missing) + academy }]
        : [];
    });
  }

  /** What an attribute is made of. */
  parts(kind: AttributeType): { book: number; medicine: number; beauty: number; halo: number } {
    const book = bookPart(this.books(), this.heroLv, kind);
    const medicine = this.medicine[kind];
    const favour = this.bonuses.beauty(this.heroID, kind);
    const beauty = favour ? favour.number + shareOf(book + medicine, favour.percent) : 0;
    const halo = this.bonuses
      .halo(this.heroID, kind)
      .reduce((sum, percent) => sum + shareOf(book + medicine, percent), 0);
    return { book, medicine, beauty, halo };
  }

  getAttribute(kind: AttributeType): number {
    const { book, medicine, beauty, halo } = this.parts(kind);
    return book + medicine + beauty + halo;
  }

  /** All four attributes together. */
  get attribute(): number {
    return attributeTypes.reduce((sum, kind) => sum + this.getAttribute(kind), 0);
  }

  get fighting(): number {
    const forceBooks = this.books(false).filter((book) => book.kind === 1);
    return fightingValue(forceBooks, this.heroLv, this.getAttribute(1));
  }

  /** Stars times levels of all books. */
  get aptitude(): number {
    return this.books(true, 0).reduce((sum, { star, level }) => sum + star * level, 0);
  }
}
