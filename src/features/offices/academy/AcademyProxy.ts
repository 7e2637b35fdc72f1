/*
 * Keeps the client's copy of the academy seats and sends the player's actions to the server. A
 * snapshot from the server replaces all seats, while a confirmed start of study changes the seats
 * in place. Finishing works the other way round: seats and hero experience change at once, and the
 * request follows through a batch that can reload everything. Changes to the seats end in
 * changed(), which updates the reminder count.
 */
import { ask } from '../../../core/ask';
import { Batch } from '../../../core/batch';
import { clock } from '../../../core/clock';
import { hub, on } from '../../../core/hub';
import { ports } from '../../../core/ports';
import { GameData, Service } from '../../../core/services';
import { descending, sortBy } from '../../../core/sort';
import { itemInfo } from '../../../game/items';
import { MiracleType } from '../../../game/miracleTypes';
import type { UserAcademy } from '../../../net/protocol/messages';
import { pay } from '../../../parts/cost';
import type { HeroInfo } from '../../heroes/HeroInfo';
import { seatCosts, studySettings } from './tables';

declare module '../../../core/services' {
  interface Services {
    AcademyProxy: AcademyProxy;
  }
}

export class AcademySeatInfo {
  constructor(
    readonly seat_id: number,
    public hero_id = 0,
    /** End of the study, in ms. */
    public finish_time = 0,
  ) {}

  get isStudying(): boolean {
    // Hero id 0 marks a free seat.
    return this.hero_id !== 0;
  }
  get leftTime(): number {
    return this.isStudying ? Math.max(0, this.finish_time - clock.now()) : 0;
  }
  get canFinish(): boolean {
    // The check for a student is needed because leftTime is 0 for a free seat too.
    return this.isStudying && this.leftTime === 0;
  }
}

/** The academy, where heroes study for book and skill experience. */
export class AcademyProxy extends Service {
  private seats: readonly AcademySeatInfo[] = [];
  private readonly finishes = new Batch(this.scope, {
    // The server is told only whether there was a miracle, not the multiplier: times 2 is sent as
    // true, times 1 as false.
    send: (_, seat_id: number, times: number) =>
      ask('C2S_ACADEMY_FINISH_REQ', { seat_id, miracle: times > 1 }, { isQuiet: true }),
    // finish() has already changed the seats and the heroes' experience, and a miracle may have
    // been used, so all three are requested again.
    reload: () => {
      this.requestAcademyInfo();
      GameData.HeroProxy.requestInfos();
      GameData.MiracleProxy.requestMiracleData();
    },
    snapshotEvent: 'S2C_ACADEMY_RET',
    isEager: true,
  });

  override readonly initialRequests = { C2S_ACADEMY_REQ: {} };
  protected override on = on({
    S2C_ACADEMY_RET: ({ data }) => this.take(data),
    S2C_ACADEMY_OPENSEAT_RET: ({ code, data }) => code === 0 && this.take(data),
    S2C_ACADEMY_STUDY_RET: ({ code, map_seat_hero, finish_time }) => {
      if (code === 0) this.startStudies(map_seat_hero, finish_time);
    },
  });

  override start(): void {
    // Counts the seats that wait for the player. Two free seats, one finished and one in use give
    // 3.
    GameData.ReminderProxy.registerCommand(
      'Academy',
      () => this.freeSeats.length + this.finishedSeats.length,
    );
  }

  requestAcademyInfo(): void {
    this.refetch();
  }

  /**
   * Missing data gives an empty list of seats. The seat objects are new each time, so one kept
   * from before a snapshot no longer follows the state.
   */
  private take(data: UserAcademy | null): void {
    const seats = Object.entries(data?.map_seat ?? {});
    this.seats = sortBy(
      seats.map(([id, { hero_id, finish_time }]) => new AcademySeatInfo(Number(id), hero_id, finish_time)),
      ({ seat_id }) => seat_id,
    );
    this.changed();
  }

  private changed(): void {
    GameData.ReminderProxy.changeValue('Academy');
  }

  /** Sorted by `seat_id`. */
  getSeatInfos(): readonly AcademySeatInfo[] {
    return this.seats;
  }
  getSeatInfo(seat_id: number): AcademySeatInfo | undefined {
    return this.seats.find((seat) => seat.seat_id === seat_id);
  }
  /**
   * Pass a real hero id: 0 would match the first free seat.
   */
  getSeatInfoByHero(hero_id: number): AcademySeatInfo | undefined {
    return this.seats.find((seat) => seat.hero_id === hero_id);
  }
  /**
   * The result is a new array, so finishStudies() can clear the seats while it goes through them.
   */
  get finishedSeats(): AcademySeatInfo[] {
    return this.seats.filter((seat) => seat.canFinish);
  }
  get freeSeats(): AcademySeatInfo[] {
    return this.seats.filter((seat) => !seat.isStudying);
  }

  get ownSeatNum(): number {
    return this.seats.length;
  }
  get maxSeatNum(): number {
    return seatCosts.all.length;
  }
  /** Number of seats from which all can be filled and collected at once. */
  get requireSeatNumForQuickClaim(): number {
    return studySettings().seatsForAll;
  }
  isQuickClaimOpen(): boolean {
    return this.ownSeatNum >= this.requireSeatNumForQuickClaim;
  }

  /** Heroes for the picker: free ones first, then by aptitude. */
  get candidates(): HeroInfo[] {
    // A free hero gets the key 0 and so comes before those on a seat, who follow in order of seat.
    // The hero id settles ties in aptitude, which keeps the order stable between refreshes.
    return sortBy(
      GameData.HeroProxy.heroInfos,
      ({ heroID }) => this.getSeatInfoByHero(heroID)?.seat_id ?? 0,
      descending((hero) => hero.getHeroAptitude()),
      ({ heroID }) => heroID,
    );
  }

  /** Undefined when all seats have been bought. */
  getAddSeatCost(): number | undefined {
    // Looks up the row of the next seat: with 3 seats owned, the price is that of seat 4.
    return seatCosts.get(this.ownSeatNum + 1)?.emoney;
  }

  async requestAcademyOpenSeat(): Promise<void> {
    const cost = this.getAddSeatCost();
    // The request goes out only after pay() has succeeded. The new seat appears when the reply
    // brings a snapshot.
    if (cost === undefined) ports.toast('academy_19');
    else if (await pay(itemInfo('emoney', cost), 'academy_2')) await ask('C2S_ACADEMY_OPENSEAT_REQ', {});
  }

  requestAcademyStudy(hero_id: number, seat_id: number): void {
    // Comparing with false also turns away an unknown seat, for which the value is undefined.
    if (this.getSeatInfo(seat_id)?.isStudying === false) this.send({ [seat_id]: hero_id });
  }

  /** Assigns the heroes to the free seats, in order of selection. */
  requestAcademyQuickStudy(heroes: readonly number[]): void {
    // The first hero gets the lowest free seat. With seats 1 and 3 free, heroes [7, 5] become { 1:
    // 7, 3: 5 }.
    const { freeSeats } = this;
    if (heroes.length === 0) ports.toast('academy_21');
    else if (heroes.length > freeSeats.length) ports.toast('academy_20');
    else this.send(Object.fromEntries(heroes.map((hero, at) => [freeSeats[at]!.seat_id, hero])));
  }

  private send(map_seat_hero: Record<string, number>): void {
    // Nothing changes locally yet; the seats are filled by startStudies() once the server agrees.
    void ask('C2S_ACADEMY_STUDY_REQ', { map_seat_hero }, { reload: () => this.requestAcademyInfo() });
  }

  private startStudies(heroes: Record<string, number>, until: number): void {
    // When the reply has no end time, or 0, the end is worked out from the local clock. All seats
    // of one reply share the same end.
    const finish_time = until || clock.now() + studySettings().duration;
    for (const [id, hero_id] of Object.entries(heroes)) {
      // The empty object takes the values of a seat that is not known here, so they are dropped
      // without an error.
      Object.assign(this.getSeatInfo(Number(id)) ?? {}, { hero_id, finish_time });
    }
    this.changed();
    hub.send('AcademyStartStudy');
  }

  /** Ends finished studies. Returns the reward multiplier of each seat, above 1 after a miracle. */
  finishStudies(seats: readonly AcademySeatInfo[]): number[] {
    const { MiracleProxy } = GameData;
    const type = MiracleType.Study;
    // Each seat has its own chance of a miracle, so multipliers can differ. They come back in the
    // order of the seats, and the screen pairs them by index.
    const times = seats.map((seat) => {
      const isMiracle = MiracleProxy.causeMiracle(type, true);
      return this.finish(seat, isMiracle ? (MiracleProxy.getConfig(type)?.data ?? 1) : 1);
    });
    // Opens once, however many seats had a miracle.
    if (times.some((each) => each > 1)) ports.open('UI_Miracle', { type });
    this.changed();
    return times;
  }

  private finish(seat: AcademySeatInfo, times: number): number {
    const { bookExp, skillExp } = studySettings();
    // Must come before the seat is cleared below, since that sets hero_id to 0.
    const hero = GameData.HeroProxy.getHero(seat.hero_id);
    this.finishes.add(1, seat.seat_id, times);
    Object.assign(seat, { hero_id: 0, finish_time: 0 });
    if (hero) {
      hero.bookExp += times * bookExp;
      hero.skillExp += times * skillExp;
      hub.send('HeroAttributeChange', hero.heroID);
    }
    return times;
  }
}
