/*
 * Models one banquet: the server's data comes in at construction, later guests are seated one by
 * one, and the end follows from time, seats or the server's word. BarProxy makes a new instance
 * for each full reply, so look a feast up again by its host instead of keeping one.
 */
import { clock } from '../../core/clock';
import type { DinnerData, DinnerSeat } from '../../net/protocol/messages';
import { type FeastType, feastTypes } from './tables';

export class Feast {
  readonly hostId: number;
  readonly hostName: string;
  readonly look: { memberId: number; lv: number; titleId: number };
  readonly type: FeastType;
  readonly endsAt: number;
  private readonly taken = new Map<number, DinnerSeat>();
  private isClosed = false;

  constructor({ rid, name, type, expire_time, seats, head, lev, title_id }: DinnerData) {
    this.hostId = rid;
    this.hostName = name;
    this.look = { memberId: head, lv: lev, titleId: title_id };
    // An unknown type falls back to the table's first row, which must exist.
    this.type = feastTypes.get(type) ?? feastTypes.all[0]!;
    this.endsAt = expire_time;
    for (const seat of seats) this.sit(seat);
  }

  /** Can be repeated for the same seat. */
  sit(seat: DinnerSeat): void {
    this.taken.set(seat.pos, seat);
  }

  /** Called when the server has reported the end. */
  close(): void {
    this.isClosed = true;
  }

  seatAt(place: number): DinnerSeat | undefined {
    return this.taken.get(place);
  }

  /** By seat. */
  get guests(): DinnerSeat[] {
    return [...this.taken.values()].sort((a, b) => a.pos - b.pos);
  }

  /** Sum over all guests. */
  get attribute(): number {
    return this.guests.reduce((sum, { combat }) => sum + combat, 0);
  }

  get leftTime(): number {
    return Math.max(0, this.endsAt - clock.now());
  }

  get isOver(): boolean {
    // A full house also ends the feast: with people_number 10, the tenth taken seat does it before
    // endsAt.
    return this.isClosed || clock.hasReached(this.endsAt) || this.taken.size >= this.type.people_number;
  }
}
