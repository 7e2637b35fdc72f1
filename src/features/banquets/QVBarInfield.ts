/*
 * Shows one feast with its desks and guest list, lets a guest seat a hero, and brings the feast to
 * its end. Each refresh takes the latest Feast from BarProxy and redraws everything from it; a
 * tick each second updates the clock and looks for the end. The host's end claims the score, a
 * guest's end shows a message, and both then lead out of the screen. Two flags steer this:
 * isSittingDown holds the end back while a seating is under way, and hasEnded keeps the tick from
 * starting it twice.
 */
import { formatDuration } from '../../core/clock';
import { hub } from '../../core/hub';
import { language } from '../../core/language';
import { formatRewardResourceNum } from '../../core/numbers';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { moveBy, repeat, run, scale, sequence, smooth } from '../../engine/motion';
import { time } from '../../engine/time';
import { ModuleID } from '../../game/modules';
import type { DinnerSeat } from '../../net/protocol/messages';
import { playerFigure } from '../../parts/PlayerFigure';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { tapArea } from '../../widgets/tapArea';
import type { Feast } from './Feast';
import { kindName } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_BarInfield: {
      feast: Feast;
      /** Whether the feast has just started: the host then sees how others find it. */
      isFirst?: boolean;
    };
  }
}

const seat = group(
  {
    btn_desk: tapArea(
      { left: 0, top: 0, width: 290, height: 232 },
      {
        img_light: halo({ size: 230, centerX: 0, centerY: -46 }),
        node_player: playerFigure('small', { width: 118, centerX: 0, top: 0 }),
        img_desk: picture('scene/feast/desk', { centerX: 0, bottom: 0 }),
        img_dish: picture('', { centerX: 0, bottom: 98 }),
        node_hero: row(
          {
            lab_hero: label('itemOnColor', '', { maxWidth: 180 }),
            lab_combat: label('smallNumberOnLacquer'),
          },
          { centerX: 0, bottom: 50, gap: 2 },
        ),
        lab_player: label('noteOnLacquer', '', { width: 270, centerX: 0, bottom: 20 }),
        img_arrow: picture('scene/feast/arrow', { centerX: 0, bottom: 100 }),
      },
    ),
    img_decoration: picture('scene/feast/pot', { centerX: 172, top: 58 }),
  },
  { width: 344, height: 232 },
);

const dishes = 3;
/**
 * Pots stand at places 0, 4, 8 and so on. Those are even, so they fall in the first of the two
 * columns, and the pot's centerX of 172 is half the cell's width of 344, which puts it on the
 * border between the columns.
 */
const desksPerPot = 4;

class SeatCell extends piece(seat) {
  constructor() {
    super();
    const { img_arrow: arrow, node_player: player } = this.ui;
    // The two moves of the arrow, -20 and then 20, must cancel out, or it would drift away round
    // by round.
    const down = moveBy(arrow, 0.6, 0, -20, smooth);
    run(arrow.scope, repeat(sequence(down, moveBy(arrow, 0.6, 0, 20, smooth))));
    run(player.scope, repeat(sequence(scale(player, 1, 0.94, smooth), scale(player, 1, 1, smooth))));
  }

  show(place: number, guest: DinnerSeat | undefined, isOwn: boolean): void {
    const { ui } = this;
    const isAtEnd = place % 2 === 1;
    ui.btn_desk.pin(isAtEnd ? { right: 0, top: 0 } : { left: 0, top: 0 });
    // The lamp is on the side of the wall, the dish on that of the carpet.
    ui.img_desk.path = `scene/feast/${isAtEnd === language.isRtl ? 'desk' : 'deskMirrored'}`;
    ui.img_decoration.active = place % desksPerPot === 0;
    for (const node of [ui.node_player, ui.img_dish, ui.node_hero, ui.lab_player]) {
      node.active = guest !== undefined;
    }
    ui.img_light.active = !guest && !isOwn;
    ui.img_arrow.active = !guest && !isOwn;
    if (!guest) return;
    // Three dishes take turns: places 0, 1 and 2 give dish, dish1 and dish2, and place 3 gives
    // dish again, because the remainder 0 turns into an empty suffix.
    ui.img_dish.path = `scene/feast/dish${place % dishes || ''}`;
    ui.img_dish.pin({ bottom: 98, centerX: isAtEnd ? -86 : 86 });
    ui.node_player.show({ memberId: guest.head, lv: guest.lev, titleId: guest.title_id });
    ui.lab_hero.say('bar_seat', { name: GameData.HeroProxy.getHeroTemplate(guest.hero_id)?.name ?? '' });
    ui.lab_combat.text = formatRewardResourceNum(guest.combat);
    ui.lab_player.text = guest.name;
  }
}

const visit = column(
  {
    lab_name: label('item', '', { width: 640, align: 'start' }),
    lab_hero: label('body', '', { width: 640, align: 'start', lines: 2 }),
  },
  { width: 664, padding: [12, 4], across: 'start' },
);

/** A guest in the list below the desks. */
class GuestCell extends piece(visit) {
  show({ name, hero_id, combat }: DinnerSeat): void {
    this.ui.lab_name.say('bar_84', { name });
    const hero = GameData.HeroProxy.getHeroTemplate(hero_id)?.name ?? '';
    this.ui.lab_hero.say('bar_44', { name: hero, num: formatRewardResourceNum(combat) });
  }
}

const fact = (icon: string) =>
  row(
    {
      img_icon: picture(`icon/${icon}`, { size: [28, 28], tint: 0xf6dc94 }),
      lab_fact: label('noteOnLacquer', '', { maxWidth: 300 }),
    },
    { gap: 8 },
  );

/** Icons with a text. */
class HostId extends piece(fact('person')) {}
class TimeLeft extends piece(fact('clock')) {}
class Total extends piece(fact('star')) {}

/**
 * Height of the sheet at the bottom. The list of desks ends where it begins, and the guest list is
 * 8 lower, at 228, so that it stays within the sheet.
 */
const paper = 236;

const layout = fullScreen(
  'QVUIBarInfield',
  { title: 'bar_29', background: 'scene/feast/garden', help: ModuleID.Bar },
  {
    list_seat: list(SeatCell, {
      left: 16,
      right: 16,
      top: 436,
      bottom: paper,
      columns: 2,
      gap: 0,
      padding: 12,
    }),
    node_host: group(
      {
        img_band: skin('well', { left: -6, right: -6, top: -2, bottom: 0 }),
        lab_host: label('itemOnColor', '', {
          left: 20,
          top: 10,
          align: 'start',
          maxWidth: 352,
          color: tones.proudOnLacquer,
        }),
        node_id: use(HostId, { left: 20, top: 46 }),
        node_time: use(TimeLeft, { left: 384, top: 12 }),
        node_attribute: use(Total, { left: 384, top: 46 }),
      },
      { left: 0, right: 0, top: 104, height: 86 },
    ),
    node_seats: row(
      { img_seats: skin('namePlate', fillParent), lab_seats: label('plate', '', { maxWidth: 260 }) },
      { centerX: 0, top: 398, padding: [20, 3] },
    ),
    img_paper: skin('sheet', { left: 0, right: 0, bottom: 0, height: paper }),
    list_guest: list(GuestCell, {
      left: 28,
      right: 28,
      bottom: 0,
      height: paper - 8,
      measured: true,
      padding: 12,
      empty: 'bar_73',
    }),
    img_fade: skin('paperFade', { left: 0, right: 0, bottom: 0, height: 40 }),
  },
);

/** A feast from inside. Guests choose a desk; the host gets the score at the end. */
export class QVBarInfield extends view('UI_BarInfield', layout) {
  protected override changesWith = ['BarChange'] as const;
  private feast = this.newest;
  /** Delays the end of the feast until the player has been seated and thanked. */
  private isSittingDown = false;
  private hasEnded = false;

  /**
   * Prefers the proxy's instance, because a reload replaces the Feast and the one from the
   * parameters then misses new guests. If the proxy doesn't hold the feast, the parameter serves.
   */
  private get newest(): Feast {
    const known = this.params?.feast;
    return (known && GameData.BarProxy.feastOf(known.hostId)) ?? known ?? this.feast;
  }

  private get isOwn(): boolean {
    return this.feast.hostId === GameData.UserProxy.userInfo.roleID;
  }

  protected override onLoad(): void {
    super.onLoad();
    time.every(1, () => this.tick(), this.scope);
    hub.on('EnterGameForHasRole', () => void this.resync(), this.scope);
  }

  protected override onOpened(): void {
    if (this.params.isFirst) ports.open('UI_BarMyFeastSucc', { type: this.feast.type.type });
  }

  override refresh(): void {
    const { ui } = this;
    this.feast = this.newest;
    const { feast, isOwn } = this;
    const { guests, type } = feast;
    ui.lab_title.say(kindName(type.type));
    ui.lab_host.say('bar_14', { name: feast.hostName });
    ui.node_id.ui.lab_fact.say('bar_38', { num: feast.hostId });
    ui.node_attribute.ui.lab_fact.say('bar_53', { num: formatRewardResourceNum(feast.attribute) });
    ui.lab_seats.say('bar_16', { num: `${guests.length}/${type.people_number}` });
    ui.list_guest.show(guests, (cell, guest) => cell.show(guest));
    // One cell per seat, taken or not: the array's zeros are ignored and only the index counts, as
    // the place from 0 that also keys the guests.
    ui.list_seat.show(Array(type.people_number).fill(0), (cell, _, place) => {
      cell.show(place, feast.seatAt(place), isOwn);
      cell.ui.btn_desk.onTap = () => this.choose(place);
    });
    // Without this, the time would wait for the next second, and so would the end of a feast that
    // the last guest has just filled.
    this.tick();
  }

  private tick(): void {
    const { feast } = this;
    this.ui.node_time.ui.lab_fact.say('bar_17', { time: formatDuration(feast.leftTime, 'HH:mm:ss') });
    // The last free seat makes the feast over as soon as the player takes it. While isSittingDown
    // is set, nothing happens here; a tick after the thanks then finds isOver still true.
    if (this.hasEnded || this.isSittingDown || !feast.isOver) return;
    this.hasEnded = true;
    if (this.isOwn) void this.claim();
    else void this.showEnd();
  }

  /** Catches up after a reconnect. */
  private async resync(): Promise<void> {
    // The host's claim may have been lost with the connection, so it is sent again. For a guest, a
    // reply without data closes the known Feast, and the next tick shows the end.
    if (this.isOwn && this.hasEnded) await this.claim();
    else if (!this.isOwn) await GameData.BarProxy.requestBarInfo(this.feast.hostId);
  }

  private choose(place: number): void {
    if (this.isOwn || this.feast.seatAt(place) || this.hasEnded) return;
    ports.open('UI_BarHeroSel', { send: (heroID) => void this.sitDown(place, heroID) });
  }

  private async sitDown(place: number, heroID: number): Promise<void> {
    const { feast } = this;
    // Must be set before the request: the proxy seats the guest and reports BarChange before it
    // returns the gifts, and the refresh that follows could otherwise end the feast ahead of the
    // thanks.
    this.isSittingDown = true;
    const gifts = await this.whileValid(GameData.BarProxy.requestBarJoin(feast, place, heroID));
    // An empty list of gifts still counts as seated and opens the thanks; only undefined means
    // that the hero got no seat.
    if (gifts) ports.open('UI_BarThanks', { feast, gifts, backHandler: () => this.endSeating() });
    else this.endSeating();
  }

  private endSeating(): void {
    this.isSittingDown = false;
  }

  private async claim(): Promise<void> {
    // Includes guests who have arrived since the last refresh.
    const feast = this.newest;
    // The feast is looked up before this call, because a successful claim makes the proxy forget
    // it. A score of 0 is a success too, hence the comparison with undefined.
    const score = await this.whileValid(GameData.BarProxy.requestBarGetReward());
    if (score !== undefined) ports.open('UI_BarRecord', { feast, score, backHandler: () => this.close() });
  }

  private async showEnd(): Promise<void> {
    ports.close('UI_BarHeroSel');
    await this.whileValid(ports.alert('bar_51'));
    this.close();
  }

  protected override onDestroy(): void {
    super.onDestroy();
    // The street's list may still show this feast in its old state, so it is loaded anew on
    // leaving.
    GameData.BarProxy.requestBarListInfo();
  }
}
