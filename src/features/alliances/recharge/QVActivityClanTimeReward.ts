/*
 * Shows the recharge event as a list of gift tiers above a sheet of the members who have paid. The
 * screen holds no event data itself: `refresh` redraws everything from `ActivityClanTimeProxy`,
 * and the proxy's `ActivityChange` signal tells it that something is new. Loading the screen marks
 * the event as seen today and asks for the payers. When the run or the claim period ends while the
 * screen is open, `refresh` starts `finish`, which alerts the player and closes the screen.
 */
import { clock } from '../../../core/clock';
import { hub, on } from '../../../core/hub';
import { formatResourceNum } from '../../../core/numbers';
import { phrase } from '../../../core/phrases';
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { storage } from '../../../core/storage';
import { activityGround } from '../../../game/paths';
import { datesOf } from '../../../parts/activityList';
import { GiftRow } from '../../../parts/GiftRow';
import { topUp } from '../../../parts/topUp';
import { fullScreen } from '../../../ui/frames';
import { view } from '../../../ui/view';
import { clip, column, group, label, picture, row, skin } from '../../../widgets/build';
import { countdown } from '../../../widgets/countdown';
import { list } from '../../../widgets/list';
import { fillParent } from '../../../widgets/part';
import { piece } from '../../../widgets/piece';
import { rankWord } from '../rules';
import type { Payer } from './ActivityClanTimeProxy';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_QVActivityClanTimeReward: object;
  }
}

const payerRow = row(
  {
    lab_place: label('smallNumber', '', { width: 36, align: 'start' }),
    lab_rank: label('note'),
    lab_name: label('item', '', { maxWidth: 340 }),
  },
  { width: 648, height: 40, gap: 8 },
);

class PayerRow extends piece(payerRow) {
  show({ name, authority }: Payer, index: number): void {
    const { ui } = this;
    // A negative authority has no rank name and gets a phrase of its own. `rankWord` would turn it
    // into the word for ordinary members.
    const rank = authority < 0 ? phrase('activityclan_15') : rankWord(authority);
    // The index starts at 0, so the first payer is shown as place 1.
    ui.lab_place.say('activityclan_13', [index + 1]);
    ui.lab_rank.say('activityclan_14', [rank]);
    ui.lab_name.text = name;
  }
}

const line = { maxWidth: 410, align: 'start' } as const;
/**
 * Makes a countdown with the shared line style, so that the two that take turns in the same column
 * differ only in their phrase.
 */
const until = (words: string) => countdown('smallNumber', { phrase: words, pattern: 'h:mm:ss', ...line });

/** Height of the list of payers, with and without entries. */
const sheet = { full: 340, bare: 176 };
/**
 * Shared by the layout and `refresh`, which pins the list again with another bottom. The other
 * edges must stay the same in both.
 */
const listEdges = { left: 48, right: 48, top: 330 };

const layout = fullScreen(
  'QVActivityClanTimeReward',
  { title: 'activityclan_1' },
  {
    node_bg: clip(
      { img_bg: picture('', { left: 0, top: 0, size: [680, 206] }) },
      { left: 20, right: 20, top: 120, height: 206, shape: { radius: 14 } },
    ),
    node_about: group(
      {
        img_about: skin('row', fillParent),
        node_told: column(
          {
            lab_describe: label('body', '', { width: 410, lines: 3, align: 'start' }),
            lab_dates: label('smallNumber', '', line),
            lab_running: until('activityclan_3'),
            lab_closing: until('activity_73'),
          },
          { left: 18, centerY: 0, gap: 6, across: 'start' },
        ),
      },
      { left: 32, top: 128, width: 446, height: 190 },
    ),
    list_reward: list(GiftRow, {
      ...listEdges,
      bottom: sheet.full,
      gap: 12,
      padding: 12,
      measured: true,
      fadesInto: 'paper',
    }),
    node_members: group(
      {
        img_sheet: skin('sheet', fillParent),
        node_sums: column(
          {
            node_people: row(
              { lab_people: label('heading', 'activityclan_11'), lab_number: label('heading') },
              { gap: 8 },
            ),
            node_exp: row(
              { lab_exp: label('note', 'activityclan_10'), lab_sum: label('smallNumber') },
              { gap: 8 },
            ),
          },
          { left: 36, top: 16, gap: 2, across: 'start' },
        ),
        list_member: list(PayerRow, {
          left: 36,
          right: 36,
          top: 92,
          bottom: 0,
          padding: 6,
          empty: 'activityclan_16',
        }),
      },
      { left: 0, right: 0, bottom: 0, height: sheet.full },
    ),
  },
);

/** The alliance's recharge event: its gifts, and the members who have topped up. */
export class QVActivityClanTimeReward extends view('UI_QVActivityClanTimeReward', layout) {
  protected override changesWith = ['ActivityChange'] as const;
  protected override on = on({
    // More members may have topped up meanwhile.
    S2C_LEAGUE_REWARD_ACTIVITY_GET: () => GameData.ActivityClanTimeProxy.requestMembers(),
  });
  /**
   * Taken once, when the screen is created. Opened during the run, it is true and the screen
   * closes when the run ends; opened in the claim period, it is false and the screen stays until
   * the event is no longer shown.
   */
  private readonly wasAvailable = GameData.ActivityClanTimeProxy.event?.isAvailable;
  /**
   * Set once and never reset, so one screen reports the end a single time.
   */
  private isEnding = false;

  protected override onLoad(): void {
    super.onLoad();
    // Must come before the signal below: `hasNews` reads this time, and listeners would otherwise
    // still find the event unseen.
    storage.ofRole.set('ActivityClanTimeRewardOpenTime', clock.now());
    hub.send('ActivityChange');
    GameData.ActivityClanTimeProxy.requestMembers();
  }

  private async finish(): Promise<void> {
    // Set before anything is awaited, because `refresh` can run again while the alert is open and
    // would start a second one.
    this.isEnding = true;
    // Asks for the final list of payers, since others may have paid shortly before the end.
    GameData.ActivityClanTimeProxy.requestMembers();
    await this.whileValid(ports.alert('activity_76'));
    this.close();
  }

  override refresh(): void {
    const { ui } = this;
    const { event, members } = GameData.ActivityClanTimeProxy;
    // Without an event the last drawn state stays on the screen.
    if (!event) return;
    const { info, progress, message, tiers, isAvailable, endTime, closeTime } = event;
    ui.img_bg.path = activityGround(info.icon);
    ui.lab_describe.text = info.description;
    const { start, end } = datesOf(event, phrase('common_10'));
    ui.lab_dates.say('activityclan_2', [start, end]);
    // One of the two countdowns shows at a time: to the end of the run while top-ups count, then
    // to the end of the claim period.
    ui.lab_running.active = isAvailable;
    ui.lab_closing.active = !isAvailable;
    if (isAvailable) ui.lab_running.show(endTime);
    else ui.lab_closing.show(closeTime);
    ui.lab_number.say('activityclan_12', [progress]);
    ui.lab_sum.text = formatResourceNum(message.extra);
    // Each row reads the claim state by the tier's `limit`, the same key that its claim sends. A
    // tier without gifts gets an empty item list. The top-up shortcut is passed only during the
    // run, so later rows can offer claims but no way to pay.
    ui.list_reward.show(tiers, (row, { limit, gifts: [items = []] }) =>
      row.show({
        title: ['activityclan_4'],
        note: ['activityclan_19', [phrase('activityclan_5'), phrase('activityclan_6', [progress, limit])]],
        progress,
        limit,
        items,
        state: event.claims.getState(limit),
        go: isAvailable ? topUp : undefined,
        claim: () => void event.requestGet(limit),
      }),
    );
    // With no payers the sheet shrinks from 340 to 176, and the gift list above gains those 164.
    // Sheet and list must use the same height, or they would overlap or leave a gap.
    const height = members.length > 0 ? sheet.full : sheet.bare;
    ui.node_members.height = height;
    ui.list_reward.pin({ ...listEdges, bottom: height });
    ui.list_member.show(members, (row, payer, index) => row.show(payer, index));
    // The event or its claim period has ended.
    const isOver = !event.isShow || (this.wasAvailable && !isAvailable);
    // Not awaited, because `refresh` must return at once while the alert waits for the player.
    if (isOver && !this.isEnding) void this.finish();
  }
}
