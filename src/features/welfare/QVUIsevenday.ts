/*
 * Draws the screen with one gift for each of the first login days and lets the player look through
 * them. `onLoad` picks the day to start on, and `refresh` redraws the lanterns, gifts, buttons and
 * guest for the selected `day` from `GameData.SevenDayProxy`. A tap on a lantern changes `day` and
 * calls `refresh` directly. A tap on the claim button just sends the request, and the new state is
 * drawn when one of the events in `changesWith` arrives.
 */
import { GameData } from '../../core/services';
import { Picture } from '../../engine/picture';
import { beautyBody, heroPath } from '../../game/paths';
import { specialityText } from '../../parts/GuestStand';
import { giftGrid, toGiftPart } from '../../parts/giftGrid';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { halo } from '../../widgets/halo';
import { fillParent, part } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { several } from '../../widgets/several';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_SevenDay: object;
  }
}

/** Not mirrored in RTL languages. */
const tick = part(
  () => {
    const mark = new Picture('skin/checkOn').setSize(40, 40);
    mark.isUpright = true;
    return mark;
  },
  { right: 0, bottom: 10 },
);

const day = group(
  {
    img_day: picture('', { centerX: 0, top: 0 }),
    lab_day: label('title', '', { centerX: 0, centerY: 4 }),
    img_tick: tick,
  },
  { width: 92, height: 124 },
);

/**
 * Keeps no day of its own: `show` gets the number and the selection on each redraw, so a lantern
 * can't hold a stale choice.
 */
class DayLantern extends piece(day) {
  show(day: number, isChosen: boolean): void {
    this.ui.img_day.path = isChosen ? 'scene/barge/dayLit' : 'scene/barge/day';
    this.ui.lab_day.text = String(day);
    // `getChkDayStatus` is true while a gift is unclaimed, hence the negation. With `got_day` at
    // [1], day 1 has a tick and day 2 has none.
    this.ui.img_tick.active = !GameData.SevenDayProxy.getChkDayStatus(day);
  }
}

const line = { width: 232, lines: 2 };

/**
 * `node_hero` and `node_beauty` share one place, and so do `btn_get` and `btn_grey`. They are told
 * apart by `active` alone, so code that shows one has to hide the other.
 */
const layout = fullScreen(
  'QVUIsevenday',
  { title: 'sevenday_1', background: 0x3e7f80 },
  {
    img_river: picture('scene/barge', { centerX: 0, top: 104 }),
    img_light: halo({ size: 760, centerX: -80, top: 130 }),
    img_person: picture('', { size: [523, 840], centerX: -84, top: 216 }),
    list_day: several(DayLantern, { centerX: 0, top: 106, gap: 8, count: 7, name: 'day' }),
    node_hero: column(
      {
        img_heroPaper: skin('strip', fillParent),
        lab_heroDay: label('note', '', line),
        lab_heroName: label('name', '', line),
        lab_heroQual: label('body', '', line),
        lab_speciality: label('body', '', line),
      },
      { right: 20, top: 420, padding: [16, 20], gap: 8 },
    ),
    node_beauty: column(
      {
        img_beautyPaper: skin('strip', fillParent),
        lab_beautyDay: label('note', '', line),
        lab_beautyName: label('name', '', line),
        lab_charm: label('body', '', line),
        lab_vizier: label('body', '', line),
      },
      { right: 20, top: 420, padding: [16, 20], gap: 8 },
    ),
    node_gifts: group(
      {
        img_cushion: picture('task/cushion', { size: [704, 360], centerX: 0, top: 0 }),
        list_gift: giftGrid({ columns: 4, cell: 98, centerX: 0, top: 46 }),
        node_day: row(
          { img_day: skin('plateSmall', fillParent), lab_which: label('plate') },
          { centerX: 0, top: -30, height: 56, padding: [56, 0] },
        ),
      },
      { left: 0, right: 0, top: 806, height: 292 },
    ),
    btn_get: button('dailytask_12', { centerX: 0, bottom: 40, width: 360 }),
    btn_grey: button('dailytask_12', { kind: 'quiet', centerX: 0, bottom: 40, width: 360 }),
    lab_tomorrow: label('captionOverPicture', 'sevenday_2', { centerX: 0, bottom: 122 }),
  },
);

/** Gifts of the first seven days. */
export class QVUIsevenday extends view('UI_SevenDay', layout) {
  /**
   * Counts from 1. Server events leave it alone, so the screen stays on a day after its gift is
   * claimed.
   */
  private day = 1;

  /**
   * `SevenDayProxy` updates `got_day` and `openDay` on these same events, and `refresh` reads both
   * through it.
   */
  protected override changesWith = [
    'S2C_SEVEN_DAY_REWARD_STATUS',
    'S2C_GET_SEVEN_DAY_REWARD',
    'NEW_DAY_COME',
  ] as const;
  protected override taps = this.onTaps({
    btn_get: () => GameData.SevenDayProxy.sendGetReward(this.day, this.ui.btn_get),
  });

  protected override onLoad(): void {
    super.onLoad();
    // The proxy returns an index from 0, so 1 is added: with day 1 claimed the index is 1 and day
    // 2 is selected. If every gift is claimed, the index is 0 and the screen starts on day 1.
    this.day = GameData.SevenDayProxy.getSevenDayMinData() + 1;
  }

  override refresh(): void {
    const { ui, day } = this;
    const { SevenDayProxy } = GameData;
    const days = Array.from({ length: SevenDayProxy.dayMax }, (_, at) => at + 1);
    ui.list_day.show(days, (lantern, each) => {
      lantern.show(each, each === day);
      // Goes through a full `refresh` because the old lantern must go dark as well, and everything
      // below the strip depends on the day.
      lantern.onTap = () => {
        this.day = each;
        this.refresh();
      };
    });
    // True means unclaimed, even for a day that hasn't come yet; `canTake` also requires that the
    // day is reached. With `openDay` 2 and day 1 claimed, the pair is false, false for day 1,
    // true, true for day 2 and true, false for day 3.
    const isOpen = SevenDayProxy.getChkDayStatus(day);
    const canTake = SevenDayProxy.canTake(day);
    ui.list_gift.show(SevenDayProxy.getRows(day).map(toGiftPart), canTake);
    ui.lab_which.say('sevenday_5', { num: day });
    ui.btn_get.active = canTake;
    ui.btn_grey.active = !canTake;
    // The grey button stands for two cases. A future gift keeps the text of the claim button, and
    // a claimed gift gets the other text.
    ui.btn_grey.say(isOpen ? 'dailytask_12' : 'dailytask_10');
    // Shown for the very next day alone: with `openDay` 2 it appears on day 3, but not on day 4.
    ui.lab_tomorrow.active = day === SevenDayProxy.openDay + 1;
    this.showGuest();
  }

  /** Shows the hero or beauty of the selected day, or of the next day that has one. */
  private showGuest(): void {
    const { ui } = this;
    const { HeroProxy, BeautyProxy, SevenDayProxy } = GameData;
    const guest = SevenDayProxy.getGuest(this.day);
    // `item` is a hero's id or a beauty's id depending on the flag, so the flag has to be checked
    // before the lookup. A missing guest or template gives undefined, which hides the column
    // below.
    const hero = guest?.is_hero ? HeroProxy.getHeroTemplate(guest.item) : undefined;
    const beauty = guest?.is_beauty ? BeautyProxy.getBeautyTemplate(guest.item) : undefined;
    ui.node_hero.active = hero !== undefined;
    ui.node_beauty.active = beauty !== undefined;
    // Uses the guest's own day, which can be later than the selected one: day 3 shows 5 if the
    // next guest comes on day 5. The 0 is used when there is no guest, and then both columns are
    // hidden.
    for (const day of [ui.lab_heroDay, ui.lab_beautyDay]) day.say('sevenday_5', { num: guest?.day ?? 0 });
    if (hero) {
      ui.img_person.path = heroPath(hero.icon);
      ui.lab_heroName.text = hero.name;
      ui.lab_heroQual.say('sevenday_3', { num: HeroProxy.getBookStars(hero.hero_id) });
      ui.lab_speciality.say(...specialityText(hero.hero_id));
    }
    if (beauty) {
      ui.img_person.path = beautyBody(beauty.icon);
      ui.lab_beautyName.text = beauty.name;
      ui.lab_charm.say('welfare_13', [beauty.beauty_charm]);
      ui.lab_vizier.say('sevenday_4', { name: HeroProxy.getHeroTemplate(beauty.hero_id)?.name ?? '' });
    }
  }
}
