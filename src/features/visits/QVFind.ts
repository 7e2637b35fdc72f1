/*
 * Runs the city screen, where the player taps houses or sets out on visits. `onLoad` wires the
 * parts that keep themselves up to date, such as the stamina label, and `refresh` redraws the rest
 * on the listed events. A visit goes through FindProxy, which checks and pays for it; the people
 * met come back here and are shown either by a walk to one house or, in quick mode, as lines
 * rising above the street.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { fade, run, to, wait } from '../../engine/motion';
import { ModuleID } from '../../game/modules';
import { QVUserData } from '../../parts/QVUserData';
import { blockTouches } from '../../ui/block';
import { footer, scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { fillColor, group, label, picture, row, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { check } from '../../widgets/check';
import { fillParent } from '../../widgets/part';
import { use } from '../../widgets/piece';
import { refillLabel } from '../../widgets/refillLabel';
import { luckLanterns } from './LuckLanterns';
import type { Meeting } from './meetings';
import { ResultLine } from './ResultLine';
import { Street } from './Street';
import { people } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_Find: object;
  }
}

const layout = scene('QVUIFind', {
  node_city: use(Street),
  img_dusk: fillColor(0x1b1236, { ...fillParent, opacity: 0 }),
  node_lines: group({}, { centerX: 0, centerY: 0 }),
  item_user: use(QVUserData, { top: 0, centerX: 0 }),
  node_luck: group(
    {
      img_rope: picture('scene/rope', { left: -20, top: 0, width: 480, height: 24 }),
      list_luck: luckLanterns(44, 0, { top: 4, left: 0 }),
      btn_luck: pictureButton('skin/plus', { right: 0, top: 2 }),
      lab_luck: label('captionOverPicture', 'find_38', { centerX: 0, top: 72, width: 500 }),
    },
    { top: 144, centerX: 0, width: 512, height: 70 },
  ),
  btn_help: pictureButton('skin/help', { left: 18, top: 144 }),
  btn_close: pictureButton('skin/close', { right: 18, top: 144 }),
  node_foot: footer({
    tog_quick: check('find_9', { role: 'plate', maxWidth: 220, left: 20, centerY: 2 }),
    lab_vip: label('noteOnLacquer', '', { left: 28, centerY: 2, width: 270, align: 'start', lines: 2 }),
    btn_visit: button('find_6', { right: 24, bottom: 18, width: 372 }),
    btn_addStamina: button('manage_10', {
      kind: 'secondary',
      right: 24,
      bottom: 18,
      width: 372,
      hidden: true,
    }),
    node_stamina: row(
      {
        img_pill: skin('pill', fillParent),
        img_boots: picture('scene/boots', { size: [46, 40] }),
        lab_stamina: refillLabel('numberOnLacquer'),
      },
      { right: 110, bottom: 88, height: 44, gap: 10, padding: [20, 0] },
    ),
  }),
});

const walkTime = 0.8;
/** Results of several visits rise one after the other. Times are in seconds. */
const rising = { apart: 0.2, way: 790, seconds: 3.2, fading: 0.8 };
/** Opacity of the night without any luck. */
const maxDusk = 110;

export class QVFind extends view('UI_Find', layout) {
  /**
   * Luck comes with 'FindChange', 'VipChange' can unlock the quick mode, and 'ItemChange' tells
   * whether stamina can be refilled.
   */
  protected override changesWith = ['FindChange', 'VipChange', 'ItemChange', 'S2C_SYNC_NUM'] as const;

  protected override taps = this.onTaps({
    btn_help: () => ports.open('UI_RULE', { id: ModuleID.Find }),
    btn_luck: () => ports.open('UI_FindRecover'),
    btn_visit: () => void this.visit(),
    btn_addStamina: () => void GameData.FindProxy.requestRecoverStamina(),
  });

  protected override onLoad(): void {
    super.onLoad();
    const { FindProxy } = GameData;
    const { node_city, tog_quick, lab_stamina, btn_visit, btn_addStamina } = this.ui;
    for (const house of node_city.houses) {
      // House names are stored with the people, so the first person listed for a house supplies
      // it. A house without people gets an empty sign.
      house.sign.ui.lab_name.text = people.with('house_id', house.id)[0]?.house_name ?? '';
      house.onTap = () => ports.open('UI_FindRoleList', { id: house.id });
    }
    // Set before `onChange` is attached, so the starting value isn't saved as a choice. `isQuick`
    // is also false while the VIP level is too low, and saving that would overwrite the stored
    // setting.
    tog_quick.isOn = FindProxy.isQuick;
    tog_quick.onChange = (isOn) => {
      FindProxy.isQuick = isOn;
    };
    // The visit and refill buttons lie in the same place, so they are switched together. The
    // handler is attached before `show`, so that no turn is missed.
    lab_stamina.onTurn = (hasSome) => {
      btn_visit.active = hasSome;
      btn_addStamina.active = !hasSome;
    };
    lab_stamina.show(FindProxy.stamina);
  }

  override refresh(): void {
    const { ui } = this;
    const { FindProxy, VipProxy } = GameData;
    ui.item_user.refreshUI('normal');
    ui.list_luck.show(FindProxy.luck);
    // Fades the night out as luck grows: luck 0 gives 110, luck 40 gives 66 and luck 100 gives 0.
    ui.img_dusk.opacity = maxDusk * (1 - FindProxy.luck / 100);
    ui.btn_addStamina.isReady = FindProxy.canRecoverStamina;
    ui.tog_quick.active = FindProxy.canBeQuick;
    ui.lab_vip.active = !FindProxy.canBeQuick;
    ui.lab_vip.say('find_35', { vip: VipProxy.getOnceFindOpenLv() });
  }

  private async visit(): Promise<void> {
    // Read before waiting, so the results are shown in the mode in which the visit was made.
    const { isQuick } = GameData.FindProxy;
    // Touches stay blocked until the walk or the rising lines are over, which keeps a second visit
    // from starting meanwhile.
    const unblock = blockTouches(this);
    // A visit that wasn't possible yields undefined; it becomes an empty list, so nothing is shown
    // and touches are released.
    const meetings = (await this.whileValid(GameData.FindProxy.visit())) ?? [];
    const [first] = meetings;
    if (first) await (isQuick ? this.showResults(meetings) : this.goTo(first));
    unblock();
  }

  private async goTo(meeting: Meeting): Promise<void> {
    this.ui.node_city.goTo(people.get(meeting.person)!.house_id, walkTime);
    // Waits as long as the walk takes, so the dialog opens on arrival.
    await run(this.scope, wait(walkTime));
    ports.open('UI_FindEvent', { events: [meeting] });
  }

  /**
   * Shows all gains above the street, then opens the dialog for beauties that the player doesn't have yet.
   */
  private async showResults(meetings: readonly Meeting[]): Promise<void> {
    // Compared with undefined rather than tested for truth, so a meeting with 0 hearts would still
    // count as one with a new beauty.
    const newBeauties = meetings.filter(({ hearts }) => hearts !== undefined);
    const others = meetings.filter(({ hearts }) => hearts === undefined);
    GameData.SoundProxy.playSound(audioID.get1, this.scope);
    for (const [at, meeting] of others.entries()) this.showResult(meeting, at * rising.apart);
    // Lasts until the last line has gone: five lines start 0.2 s apart, so the wait is 4 * 0.2 +
    // 3.2 = 4 s. Without any lines the formula would still give 3 s, hence the check.
    if (others.length > 0) await run(this.scope, wait((others.length - 1) * rising.apart + rising.seconds));
    if (newBeauties.length > 0) ports.open('UI_FindEvent', { events: newBeauties });
  }

  private showResult(meeting: Meeting, after: number): void {
    const line = this.ui.node_lines.add(new ResultLine());
    // The name is looked up for meetings that brought intimacy; others get an empty one.
    line.show(meeting, meeting.intimacy ? nameOf(meeting) : '');
    line.y = -rising.way / 2;
    line.opacity = 0;
    const { seconds, fading } = rising;
    // Two sequences run side by side on the line's own scope. This one shows the line within 0.1 s
    // and then lifts it from -395 to 395 in 3.1 s.
    void run(line.scope, wait(after), fade(line, 0.1, 255), to(line, seconds - 0.1, { y: rising.way / 2 }));
    // Starts to fade 2.4 s after the line's turn and ends at 3.2 s, together with the rise. The
    // line is then destroyed, so lines don't pile up in node_lines.
    void run(line.scope, wait(after + seconds - fading), fade(line, fading, 0)).then(() => line.destroy());
  }
}

const nameOf = ({ person }: Meeting): string =>
  GameData.BeautyProxy.getBeautyTemplate(people.get(person)!.object)?.name ?? '';
