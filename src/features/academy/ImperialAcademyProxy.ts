import { ask } from '../../core/ask';
import { clock } from '../../core/clock';
import { hub, on } from '../../core/hub';
import { typedNumber } from '../../core/numbers';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { sortBy } from '../../core/sort';
import { invalidateStrength } from '../../game/strengthCache';
import type { HanlinSeat, HanlinTeam, Messages, UserHanlin } from '../../net/protocol/messages';
import { canPay } from '../../parts/cost';
import { academyCodes, hostSeat, minutesOf, usefulShields } from './rules';
import { academySettings, readings } from './tables';

declare module '../../core/services' {
  interface Services {
    ImperialAcademyProxy: ImperialAcademyProxy;
  }
}

export type Room = Messages['S2C_HANLIN_TEAM_DETAILS_RET'];

const roomsPerPage = 6;
const maxPages = 20;

/** The imperial academy, where players study in rooms and can take each other's seats. */
export class ImperialAcademyProxy extends Service {
  /** Last state from the server, updated with books read since. */
  record: UserHanlin | undefined;
  /** Open rooms, by closing time. */
  private rooms: HanlinTeam[] = [];
  private roomCount = 0;
  private readonly known = new Map<number, Room>();
  /** Last holder of the seat that the player has tried to take. */
  opponent: HanlinSeat | undefined;
  /** Result of the last study. */
  study = { duration: 0, exp: 0, by: '' };
  private hasNewResult = false;
  /** Start of the last study whose result the player has seen. */
  private seenStudyStart = 0;

  private readonly reload = () => void this.requestSelfInfo();

  override readonly initialRequests = { C2S_HANLIN_REQ: { is_clear: false } };
  protected override on = on({
    EnterGameForHasRole: () => void this.requestSelfInfo(),
    S2C_HANLIN_RET: ({ data }) => data && this.take(data),
    S2C_HANLIN_CREATE_TEAM_RET: ({ code, data }) => code === 0 && data && this.take(data),
    S2C_HANLIN_SIT_RET: ({ code, data }) => code === 0 && data && this.take(data),
    S2C_HANLIN_TEAM_RET: ({ teams, total_count }) => {
      this.rooms = sortBy(teams, ({ begin_time }) => begin_time);
      this.roomCount = total_count;
    },
    S2C_HANLIN_TEAM_DETAILS_RET: (room) => this.known.set(room.team_id, room),
  });

  override start(): void {
    const { HeroProxy, ItemProxy, ReminderProxy } = GameData;
    HeroProxy.bonuses.academyLevel = (book) => this.getSelfBookLv(book);
    ItemProxy.special.set(academySettings().shield, {
      limit: () => this.getSelfShieldCanUseNum(),
      use: (count) => void this.requestProtect(count),
    });
    ReminderProxy.registerCommand('ImperialAcademyBookBtn', () => this.canRead, [
      'S2C_HANLIN_RET',
      'HanLinBookUp',
    ]);
  }

  private take(data: UserHanlin): void {
    this.record = data;
    invalidateStrength();
    const { study_duration: duration, add_exp: exp, murderer: by, begin_time } = data;
    if ((!duration && !by) || begin_time === this.seenStudyStart) return;
    this.study = { duration, exp, by };
    this.hasNewResult = true;
  }

  requestSelfInfo(isClear = false): Promise<unknown> {
    return ask('C2S_HANLIN_REQ', { is_clear: isClear }, { isQuiet: isClear });
  }

  /** Shows the result of the last study, once. Returns whether there was one. */
  async showStudyResult(): Promise<boolean> {
    if (!this.hasNewResult) return false;
    const { by, exp, duration } = this.study;
    this.hasNewResult = false;
    this.seenStudyStart = this.record?.begin_time ?? 0;
    void this.requestSelfInfo(true);
    if (by) await ports.alert('imperialacademy_34', { values: [by, minutesOf(duration), exp] });
    else {
      await new Promise<void>((backHandler) =>
        ports.open('UI_ImperialAcademyEnd', { backHandler: () => backHandler() }),
      );
    }
    return true;
  }

  // Rooms

  requestPageInfo(): Promise<unknown> {
    return ask('C2S_HANLIN_TEAM_REQ', { begin_id: 0, count: maxPages * roomsPerPage }, { isQuiet: true });
  }

  get pageCount(): number {
    return Math.min(maxPages, Math.ceil(this.roomCount / roomsPerPage));
  }

  getTeamListInfo(page: number): HanlinTeam[] {
    return this.rooms.slice(page * roomsPerPage, (page + 1) * roomsPerPage);
  }

  endOf({ begin_time }: Pick<HanlinTeam, 'begin_time'>): number {
    return begin_time + academySettings().duration;
  }

  /** Removes a closed room, and refetches the list. */
  removeRoom(id: number): void {
    const left = this.rooms.filter((room) => room.id !== id);
    if (left.length === this.rooms.length) return;
    this.rooms = left;
    void this.requestPageInfo();
  }

  getRoom(id: number): Room | undefined {
    return this.known.get(id);
  }

  requestTeamDetail(team_id: number): Promise<Room | undefined> {
    return ask('C2S_HANLIN_TEAM_DETAILS_REQ', { team_id }, { isQuiet: true });
  }

  /** Finds a room by its host's id, as typed by the player. */
  async requestTeamInfo(typed: string): Promise<HanlinTeam | undefined> {
    const rid = typedNumber(typed);
    if (!rid) {
      ports.toast('imperialacademy_22');
      return undefined;
    }
    const reply = await ask('C2S_HANLIN_TEAM_SEARCH_REQ', { rid });
    if (reply && !reply.team) ports.toast('imperialacademy_27');
    return reply?.team ?? undefined;
  }

  async requestCreateTeam(): Promise<boolean> {
    if (!canPay([academySettings().fee], true)) return false;
    return !!(await ask('C2S_HANLIN_CREATE_TEAM_REQ', {}, { reload: this.reload }));
  }

  /** Takes a free seat, or challenges its holder. */
  async requestJoinTeam(team_id: number, idx: number): Promise<'seated' | 'lost' | undefined> {
    this.opponent = this.getRoom(team_id)?.seats[idx];
    const options = { acceptedCodes: [academyCodes.duelLost], reload: this.reload };
    const reply = await ask('C2S_HANLIN_SIT_REQ', { team_id, idx }, options);
    if (!reply) return undefined;
    return reply.code === 0 ? 'seated' : 'lost';
  }

  /** End of the pause after losing a seat; 0 for none. */
  get restsUntil(): number {
    const { killed_time = 0 } = this.record ?? {};
    const until = killed_time + academySettings().rest;
    return killed_time && until > clock.now() ? until : 0;
  }

  // Shields

  /** The player's current room. */
  private get ownRoom(): Room | undefined {
    const room = this.known.get(this.record?.team_id ?? 0);
    return room?.seats.length ? room : undefined;
  }

  /** Number of shields that would still help. */
  getSelfShieldCanUseNum(): number {
    const host = this.ownRoom?.seats[hostSeat];
    if (!this.record || !host) return 0;
    return usefulShields(this.record.shield_time || this.record.begin_time, this.endOf(host));
  }

  /** Never for hosts, nor if the current shield lasts until the room closes. */
  get canProtect(): boolean {
    const { record, ownRoom } = this;
    const host = ownRoom?.seats[hostSeat];
    if (!record?.team_id || !host || host.rid === record.rid) return false;
    return (
      record.shield_time < this.endOf(host) && GameData.ItemProxy.getItemCount(academySettings().shield) > 0
    );
  }

  async requestProtect(count: number): Promise<void> {
    if (count <= 0) return;
    const reply = await ask('C2S_HANLIN_SHIELD_REQ', { count }, { reload: this.reload });
    if (reply && this.record) this.record.shield_time = reply.finish_time;
  }

  // Books

  /** Levels that the academy adds to a book. */
  getSelfBookLv(book: number): number {
    return this.record?.book_lv[book] ?? 0;
  }

  /** Requires more experience than the price, not just as much. */
  get canRead(): boolean {
    const { exp = 0, lv = 0 } = this.record ?? {};
    return exp > (readings.all[lv]?.national_academy_exp ?? Number.POSITIVE_INFINITY);
  }

  /** Reads the next book. */
  async requestUpgrade(): Promise<void> {
    const next = readings.all[this.record?.lv ?? 0];
    if (!next || !this.canRead) {
      ports.toast('error_server_3955');
      return;
    }
    const reply = await ask('C2S_HANLIN_LVUP_REQ', {}, { reload: this.reload });
    const { record } = this;
    // A new record that arrived first includes the book already.
    if (!reply || record?.lv !== next.lv - 1) return;
    record.exp -= next.national_academy_exp;
    record.lv++;
    record.book_lv = { ...record.book_lv, [next.book_id]: this.getSelfBookLv(next.book_id) + 1 };
    hub.send('HanLinBookUp');
  }
}
