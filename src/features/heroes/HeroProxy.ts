import type { AppEvents } from '../../core/events';
import { hub, on } from '../../core/hub';
import { addTextKind } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { descending, sortBy } from '../../core/sort';
import type { AttributeType } from '../../game/attributes';
import type { GainName } from '../../game/gains';
import type { UserHero } from '../../net/protocol/messages';
import { sceneQueue } from '../../ui/sceneQueue';
import { type HeroBonuses, HeroInfo } from './HeroInfo';
import { bookTemplates, HaloKind, haloLevel, heroTemplates } from './tables';

declare module '../../core/services' {
  interface Services {
    HeroProxy: HeroProxy;
  }
}

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityRecruiyHalo: { haloID: number };
  }
}

/** Sort orders of the hero list, in the order of its tabs. */
export const HeroListType = { ID: 0, LV: 1, Addition: 2, Attribute: 3 } as const;
export type HeroListType = (typeof HeroListType)[keyof typeof HeroListType];

const orders = {
  [HeroListType.ID]: () => 0,
  [HeroListType.LV]: (hero: HeroInfo) => hero.heroLv,
  [HeroListType.Addition]: (hero: HeroInfo) => hero.getHeroAptitude(),
  [HeroListType.Attribute]: (hero: HeroInfo) => hero.attribute,
};

const medicines: Partial<Record<GainName, AttributeType>> = { force: 1, brains: 2, politics: 3, charm: 4 };

addTextKind('hero', (id) => heroTemplates.get(Number(id))?.name);

/** Keeps the player's heroes, and presents new ones. */
export class HeroProxy extends Service {
  /** In the order sent by the server. */
  readonly heroInfoDic = new Map<number, HeroInfo>();
  /** Heroes marked as new in the list. */
  lightHero: number[] = [];
  /** The last selected tab of the hero list. */
  heroListSelectTable: HeroListType = HeroListType.ID;
  /** Set by the features that strengthen heroes. */
  readonly bonuses: HeroBonuses = { academyLevel: () => 0, beauty: () => undefined };

  /** New heroes that the next roster will contain. */
  private expected: number[] = [];

  override readonly initialRequests = { C2S_HEROS_REQ: {} };
  protected override on = on({
    S2C_HEROS_RET: ({ arr_hero }) => this.updateRoster(arr_hero),
    GetNewHero: (id, how) => this.getNewHero(id, how),
  });

  override start(): void {
    const { ReminderProxy, ItemProxy } = GameData;
    ReminderProxy.registerCommand('NewHero', () => this.lightHero.length, ['S2C_HEROS_RET']);
    ReminderProxy.registerCommand(
      'HeroAttribute',
      ({ heroID, type }) => this.getHeroTemplate(heroID)?.speciality_icon1.includes(type) ?? false,
    );
    ReminderProxy.registerCommand(
      'HeroAttributeUp',
      (hero) => ReminderProxy.getReminderCount(['BookLvUp2', 'SkillLvUp'], hero),
      ['S2C_HEROS_RET', 'HeroAttributeChange'],
    );
    ItemProxy.receivers.heroes = {
      exist: () => this.heroInfoDic.size > 0,
      take: ({ gains }) => {
        for (const { target, gain, amount } of gains) this.gain(target, gain, amount);
        if (gains.some(({ gain }) => medicines[gain])) hub.send('UseMedicine');
        const last = gains.at(-1);
        if (last) hub.send('HeroAttributeChange', last.target);
      },
      reload: () => this.requestInfos(),
    };
  }

  requestInfos(): void {
    this.refetch();
  }

  private updateRoster(heroes: readonly UserHero[]): void {
    const known = new Set(this.heroInfoDic.keys());
    this.heroInfoDic.clear();
    for (const hero of heroes) this.heroInfoDic.set(hero.hero_id, this.recordOf(hero));
    const arrived = this.expected.filter((id) => this.heroInfoDic.has(id));
    this.expected = this.expected.filter((id) => !arrived.includes(id));
    // The reply that granted a hero may have been lost: present the hero anyway.
    for (const heroID of known.size > 0 ? this.heroInfoDic.keys() : []) {
      if (known.has(heroID) || arrived.includes(heroID)) continue;
      arrived.push(heroID);
      this.lightHero.push(heroID);
      sceneQueue.add('arrival', () => ports.open('UI_HeroDrama', { heroID }), this.scope);
    }
    for (const id of arrived) hub.send('HeroNumChange', id);
    if (arrived.length === 0) hub.send('HeroInit');
  }

  /** Creates a hero from a message, for the player or others. */
  recordOf(hero: UserHero): HeroInfo {
    return new HeroInfo(hero, this.bonuses);
  }

  getHero(heroID: number): HeroInfo | undefined {
    return this.heroInfoDic.get(heroID);
  }

  get heroInfos(): HeroInfo[] {
    return [...this.heroInfoDic.values()];
  }

  getHeroTemplate(heroID: number) {
    return heroTemplates.get(heroID);
  }

  getHeroAptitude(heroID: number): number {
    return this.getHero(heroID)?.getHeroAptitude() ?? 0;
  }

  /** Returns the total stars of a hero's books. The player needn't own the hero. */
  getBookStars(heroID: number): number {
    const books = this.getHeroTemplate(heroID)?.book_id ?? [];
    return books.reduce((sum, id) => sum + (bookTemplates.get(id)?.star ?? 0), 0);
  }

  /** Returns a function that shows the hero's group halo, or undefined if there is none. */
  getHeroHaloHandle(heroID: number): (() => void) | undefined {
    const halos = this.getHeroTemplate(heroID)?.fetter_id ?? [];
    const haloID = halos.findLast((id) => haloLevel(id)?.upgrade_type === HaloKind.Group);
    return haloID === undefined ? undefined : () => ports.open('UI_ActivityRecruiyHalo', { haloID });
  }

  /** Returns the heroes in the order of a tab: exiled ones first, then by descending value. */
  sorted(by: HeroListType): HeroInfo[] {
    return sortBy(
      this.heroInfoDic.values(),
      descending((hero) => hero.isExile),
      descending(orders[by]),
      (hero) => hero.heroID,
    );
  }

  private gain(heroID: number, gain: GainName, amount: number): void {
    const hero = this.getHero(heroID);
    const medicine = medicines[gain];
    if (!hero) return;
    if (medicine) hero.medicine.increase(medicine, amount);
    if (gain === 'bookExp') hero.bookExp += amount;
    if (gain === 'skillExp') hero.skillExp += amount;
  }

  /** Presents a new hero, at once or back on the main scene, one after the other. Calls `next` afterwards. */
  getNewHero(heroID: number, { next, isAtOnce = true }: AppEvents['GetNewHero'][1] = {}): void {
    if (!heroID) {
      next?.(() => {});
      return;
    }
    if (this.getHero(heroID)) return;
    this.expected.push(heroID);
    this.lightHero.push(heroID);
    this.requestInfos();
    const isMeeting = ports.isOpen('UI_HeroDrama') || ports.isOpen('UI_GetHero');
    const meet = () => ports.open('UI_HeroDrama', { heroID, backHandler: next });
    if (isAtOnce && !isMeeting) meet();
    else sceneQueue.add('arrival', meet, this.scope);
  }

  /** Removes the marks of new heroes. */
  clearLight(): void {
    this.lightHero.length = 0;
    GameData.ReminderProxy.changeValue('NewHero');
  }
}
