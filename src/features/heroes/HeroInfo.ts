import { GameData } from '../../core/services';
import { type AttributeType, attributeNames, attributeTypes } from '../../game/attributes';
import { cachedByStrength, invalidateStrength } from '../../game/strengthCache';
import type { UserHero } from '../../net/protocol/messages';
import { type BeautyBonus, type BookPower, beautyPart, bookPart, bookPowers, fightingValue } from './rules';
import { heroTemplates } from './tables';

/** Bonuses from other features: the academy's book levels, and the beauties' skills. */
export interface HeroBonuses {
  academyLevel(bookID: number): number;
  beauty(heroID: number, kind: AttributeType): BeautyBonus | undefined;
}

/** Levels or gains that strengthen a hero. Changes invalidate the cached strength. */
class Strengths<K> extends Map<K, number> {
  override set(key: K, value: number): this {
    invalidateStrength();
    return super.set(key, value);
  }

  increase(key: K, by: number): void {
    this.set(key, (this.get(key) ?? 0) + by);
  }
}

/** An attribute by its sources. */
interface AttributeParts {
  readonly book: number;
  readonly medicine: number;
  readonly beauty: number;
  readonly halo: number;
}

/**
 * A hero of any player. Attributes are computed on demand, and cached until something changes on which they
 * depend.
 */
export class HeroInfo {
  readonly heroID: number;
  peerageLv: number;
  /** Money paid towards the next level. */
  keepMoney: number;
  bookExp: number;
  skillExp: number;
  /** Levels of the two skills. */
  readonly skills: number[];
  readonly bookDic: Strengths<number>;
  readonly haloDic: Strengths<number>;
  /** Attributes gained from medicine. */
  readonly medicine: Strengths<AttributeType>;
  readonly isExile = 0;
  private level: number;

  constructor(
    data: UserHero,
    private readonly bonuses: HeroBonuses,
  ) {
    this.heroID = data.hero_id;
    this.level = data.lv;
    this.peerageLv = data.peerage_lv;
    this.keepMoney = data.exp;
    this.bookExp = data.book_exp;
    this.skillExp = data.skill_exp;
    this.skills = [data.skill_lv[0] ?? 0, data.skill_lv[1] ?? 0];
    this.bookDic = new Strengths(data.books.map(({ id, lv }) => [id, lv]));
    this.haloDic = new Strengths(Object.entries(data.fetter_info).map(([id, lv]) => [Number(id), lv]));
    this.medicine = new Strengths(
      attributeTypes.map((kind) => [kind, data.extr_attr?.[attributeNames[kind]] ?? 0]),
    );
  }

  get heroLv(): number {
    return this.level;
  }
  set heroLv(level: number) {
    this.level = level;
    invalidateStrength();
  }

  get template() {
    return heroTemplates.get(this.heroID);
  }

  /** `missing` is the level of books that the server doesn't list. */
  private books(missing: number, withAcademy = true): BookPower[] {
    const academy = (id: number) => (withAcademy ? this.bonuses.academyLevel(id) : 0);
    return bookPowers(this.template?.book_id ?? [], (id) => (this.bookDic.get(id) ?? missing) + academy(id));
  }

  private readonly own = cachedByStrength(() => {
    const books = this.books(1);
    return new Map(
      attributeTypes.map((kind) => [
        kind,
        { book: bookPart(books, this.heroLv, kind), medicine: this.medicine.get(kind) ?? 0 },
      ]),
    );
  });

  private readonly all = cachedByStrength(
    () => new Map(attributeTypes.map((kind) => [kind, this.computeParts(kind)])),
  );

  private computeParts(kind: AttributeType): AttributeParts {
    const { book, medicine } = this.own().get(kind)!;
    const beauty = beautyPart(this.bonuses.beauty(this.heroID, kind), book + medicine);
    const halos = this.template?.fetter_id ?? [];
    const halo = halos.reduce((sum, id) => sum + GameData.HaloProxy.getHaloAdd(this.heroID, kind, id), 0);
    return { book, medicine, beauty, halo };
  }

  /** The part to which percentages apply: books and medicine. */
  getBasis(kind: AttributeType): number {
    const { book, medicine } = this.own().get(kind)!;
    return book + medicine;
  }

  getParts(kind: AttributeType): AttributeParts {
    return this.all().get(kind)!;
  }

  getAttribute(kind: AttributeType): number {
    const { book, medicine, beauty, halo } = this.getParts(kind);
    return book + medicine + beauty + halo;
  }

  /** Sum of the four attributes. */
  get attribute(): number {
    return attributeTypes.reduce((sum, kind) => sum + this.getAttribute(kind), 0);
  }

  /** Books that raise force. The academy's levels don't count here. */
  private get forceBooks(): BookPower[] {
    return this.books(1, false).filter((book) => book.kind === 1);
  }

  get forceAptitude(): number {
    return this.forceBooks.reduce((sum, { star, level }) => sum + star * level, 0);
  }

  get fighting(): number {
    return fightingValue(this.forceBooks, this.heroLv, this.getAttribute(1));
  }

  private readonly aptitude = cachedByStrength(() =>
    this.books(0).reduce((sum, { star, level }) => sum + star * level, 0),
  );

  /** Sum of stars times level of all books. */
  getHeroAptitude(): number {
    return this.aptitude();
  }
}
