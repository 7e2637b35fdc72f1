/*
 * Provides the two screens on which heroes are chosen for study: one sends a single hero to a
 * given seat, the other fills several free seats at once. Both list the same candidates under the
 * same summary of gains and mark heroes who already have a seat. Choosing only sends a request
 * through AcademyProxy. The screens close when its AcademyStartStudy event arrives, so they stay
 * open if the server refuses.
 */
import { on } from '../../../core/hub';
import { GameData } from '../../../core/services';
import { hour } from '../../../core/spans';
import type { HeroRowLook } from '../../../parts/HeroRow';
import { heroPicker } from '../../../parts/heroPicker';
import { column, group, label, picture, row } from '../../../widgets/build';
import { button } from '../../../widgets/button';
import { piece, use } from '../../../widgets/piece';
import type { HeroInfo } from '../../heroes/HeroInfo';
import { studySettings } from './tables';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_AcademyQuickSelectHero: object;
  }
}

const gainsLayout = column(
  {
    lab_gains: label('heading', '', { maxWidth: 600, lines: 2 }),
    node_hours: row(
      { img_hours: picture('icon/clock', { size: [28, 28], tint: 0x7a5a40 }), lab_hours: label('body') },
      { gap: 8 },
    ),
  },
  { gap: 4 },
);

class StudyGains extends piece(gainsLayout) {
  override refresh(): void {
    const { bookExp, skillExp, duration } = studySettings();
    this.ui.lab_gains.say('academy_12', [bookExp, skillExp]);
    // The duration is in ms and is rounded down to whole hours: 5,400,000 shows as 1.
    this.ui.lab_hours.say('academy_13', [Math.floor(duration / hour)]);
  }
}

/**
 * Shared by both pickers. Inside the classes, the bare name means this object and not their look()
 * method.
 */
const look = { title: 'academy_11', figure: { picture: 'study/master', rises: 322 } };

const describe = ({ heroLv, bookExp, skillExp }: HeroInfo) => ({
  level: ['academy_25', [heroLv]] as const,
  values: [['academy_10', [bookExp]] as const, ['academy_14', [skillExp]] as const],
});
const busyLook = { stamp: 'academy_15', busy: 'academy/book' };

/**
 * A hero whose study is over stays busy until the gains are collected, because only that clears
 * the seat.
 */
const isBusy = ({ heroID }: HeroInfo) => GameData.AcademyProxy.getSeatInfoByHero(heroID) !== undefined;

export class QVAcademySelectHero extends heroPicker('UI_AcademySelectHero', {
  node: 'QVAcademySelectHero',
  ...look,
  height: 706,
  above: { node_gains: use(StudyGains) },
}) {
  protected override on = on({ AcademyStartStudy: () => this.close() });

  protected override sorted(): HeroInfo[] {
    return GameData.AcademyProxy.candidates;
  }

  protected override look(hero: HeroInfo): HeroRowLook {
    // A busy hero gets the stamp in place of the send button.
    return { ...describe(hero), ...(isBusy(hero) ? busyLook : { send: 'academy_9' }) };
  }

  protected override choose(heroID: number): void {
    // The seat was fixed when the screen was opened; AcademyProxy checks again that it is still
    // free.
    GameData.AcademyProxy.requestAcademyStudy(heroID, this.params.seat_id);
  }
}

export class QVAcademyQuickSelectHero extends heroPicker('UI_AcademyQuickSelectHero', {
  node: 'QVAcademyQuickSelectHero',
  ...look,
  height: 648,
  above: { node_gains: use(StudyGains) },
  below: {
    node_confirm: group(
      {
        lab_count: label('name', '', { left: 0, centerY: 0, maxWidth: 300, align: 'start' }),
        btn_confirm: button('academy_23', { right: 0, centerY: 0, width: 280 }),
      },
      { width: 584, height: 76 },
    ),
  },
}) {
  protected override on = on({ AcademyStartStudy: () => this.close() });
  protected override taps = this.onTaps({
    // The order of `chosen` matters, since the heroes are matched to the free seats in that order.
    btn_confirm: () => GameData.AcademyProxy.requestAcademyQuickStudy(this.chosen),
  });

  protected override sorted(): HeroInfo[] {
    return GameData.AcademyProxy.candidates;
  }

  protected override look(hero: HeroInfo): HeroRowLook {
    return {
      ...describe(hero),
      ...(isBusy(hero) ? busyLook : { isChosen: this.chosen.includes(hero.heroID) }),
    };
  }

  protected override choose(heroID: number): void {
    // No more heroes can be picked than there are free seats; one beyond that brings the message
    // 'academy_20'.
    this.toggle(heroID, GameData.AcademyProxy.freeSeats.length, 'academy_20');
  }

  override refresh(): void {
    super.refresh();
    const { ownSeatNum, freeSeats } = GameData.AcademyProxy;
    // Counts the chosen heroes as if they were seated already. With 5 seats, 2 of them free, and 1
    // hero chosen, it shows 4 and 5.
    this.ui.lab_count.say('academy_22', [ownSeatNum - freeSeats.length + this.chosen.length, ownSeatNum]);
  }
}
