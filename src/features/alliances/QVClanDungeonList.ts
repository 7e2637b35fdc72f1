/*
 * Lists the raid bosses open to the alliance and leads from each to starting, joining or reading
 * about its raid. `prepare` requests the raid data, the constructor fixes which boss ids are
 * listed, and `refresh` hands those ids to the list, where each `BossCell` reads the current state
 * from `ClanDungeonProxy`. A timer redraws the cells every second. `playAni` moves the list to a
 * living boss on opening, and to the visited one when the raid screen closes.
 */
import { clock, formatDuration } from '../../core/clock';
import { on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { time } from '../../engine/time';
import { imgFilePath } from '../../game/paths';
import { percent } from '../../parts/battleParts';
import { popup } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, cutout, group, label, picture, row, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { progress } from '../../widgets/progress';
import { tabs } from '../../widgets/tabs';
import { ClanBossState } from './rules';
import { allianceSettings, type Boss, bosses } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVClanDungeonList: object;
    UI_QVClanDungeon: { id: number };
  }
}

/**
 * Shared by the three buttons of a cell, which therefore lie on top of each other. That works
 * because `BossCell.show` activates exactly one of them for any state.
 */
const answer = { small: true, right: 16, top: 84, width: 134 } as const;

const cell = group(
  {
    img_paper: skin('strip', { left: 216, right: 0, top: 0, bottom: 0 }),
    mask_cave: cutout(
      {
        img_inside: picture('', { centerX: 0, top: 0 }),
        img_boss: picture('', { size: [392, 630], centerX: 0, top: 14 }),
        img_mouth: picture('', { centerX: 0, top: 0 }),
      },
      { left: 0, top: 0, width: 238, height: 214, shape: { radius: 18 } },
    ),
    node_active: row(
      {
        img_active: skin('namePlate', fillParent),
        img_fight: picture('icon/fight', { size: [28, 28], tint: 0xf0b93c }),
        lab_time: label('smallNumberOnLacquer'),
      },
      { left: 38, bottom: 10, gap: 8, padding: [14, 4] },
    ),
    lab_name: label('item', '', { left: 256, top: 14, align: 'start', maxWidth: 396 }),
    lab_rewards: label('note', 'clandungeon_8', { left: 256, top: 50, align: 'start', maxWidth: 396 }),
    lab_gains: label('note', '', { left: 256, top: 80, width: 246, lines: 2, align: 'start' }),
    bar_hp: progress({ kind: 'foe', left: 256, right: 20, bottom: 20 }),
    lab_hp: label('overPicture', '', { left: 256, bottom: 19, width: 396 }),
    btn_open: button('clandungeon_7_button', { ...answer, kind: 'secondary' }),
    btn_enter: button('clandungeon_6_button', answer),
    btn_report: button('clandungeon_14_button', { ...answer, kind: 'quiet' }),
  },
  { width: 672, height: 214 },
);

const { NotOpened, Alive, Killed } = ClanBossState;
/** Pictures of the cave's mouth by `ClanBossState`. */
const mouths = ['NotOpened', 'Alive', 'Killed', 'Escaped'];
const aliveTint = 0xffffff;
const deadTint = 0x66747c;

export const bossPath = ({ icon }: Boss): string => imgFilePath(`vamdo/clan/boss/${icon}`);

/** A boss and its state today. */
class BossCell extends piece(cell) {
  /**
   * Sets every state-dependent widget on each call, including the ones to hide, so a cell that
   * showed another boss or state before keeps nothing of it.
   */
  show(boss: Boss): void {
    const { ui } = this;
    const { ClanDungeonProxy } = GameData;
    const { boss_id: id, hp } = boss;
    const { state } = ClanDungeonProxy.getState(id);
    const isAlive = state === Alive;
    // Over covers both Killed and Escaped, that is, whatever is neither waiting to be opened nor
    // alive.
    const isOver = state !== NotOpened && !isAlive;
    // With `hp` 2000 and 500 points left the share is 0.25. A raid that is over counts as 0 even
    // if the boss escaped with points left.
    const share = isOver ? 0 : ClanDungeonProxy.hitPointsOf(boss) / hp;
    ui.img_inside.path = `scene/clan/cave${isAlive ? 'Lit' : 'Dark'}`;
    // Only a living or a killed boss gets its portrait, the killed one darkened by `deadTint`. An
    // unopened or escaped one leaves the cave without it.
    ui.img_boss.path = isAlive || state === Killed ? bossPath(boss) : '';
    ui.img_boss.tint = isAlive ? aliveTint : deadTint;
    // The state is used as an array index, so `mouths` must keep the numeric order of
    // `ClanBossState`.
    ui.img_mouth.path = `scene/clan/cave/${mouths[state]}`;
    ui.node_active.active = isAlive;
    // The countdown takes no boss id: all living bosses show the same closing time.
    ui.lab_time.text = formatDuration(ClanDungeonProxy.getCloseCountDown());
    ui.lab_name.text = boss.name;
    ui.lab_gains.say('clandungeon_9', { contribution: boss.contribution, exp: boss.clan_exp });
    // The share is already a fraction, hence the maximum of 1.
    ui.bar_hp.show(share, 1, 0);
    if (isOver) ui.lab_hp.say(state === Killed ? 'clandungeon_15' : 'clandungeon_16');
    else ui.lab_hp.text = percent(share);
    ui.btn_open.active = state === NotOpened;
    ui.btn_enter.active = isAlive;
    ui.btn_report.active = isOver;
    // Entering a live raid and reading the report of a past one open the same screen. The handlers
    // are assigned on each `show` because they capture the id of the boss now in this cell.
    const enter = () => ports.open('UI_QVClanDungeon', { id });
    ui.btn_enter.onTap = enter;
    ui.btn_report.onTap = enter;
    ui.btn_open.onTap = () => ports.open('UI_QVClanDungeonOpen', { id });
  }
}

/**
 * The list is inset by 16 on both sides of a panel 704 wide, which leaves 704 - 32 = 672, the
 * width of a boss cell. Change these together.
 */
const layout = popup('QVClanDungeonList', {
  node_mountain: group(
    {
      img_cliff: picture('scene/clan/cliff', fillParent),
      list_boss: list(BossCell, { left: 16, right: 16, top: 262, bottom: 92, gap: 10, padding: 4 }),
      tab_type: tabs(['clandungeon_4_button'], { centerX: 0, top: 196, width: 300 }),
      node_title: group(
        {
          img_title: skin('plate', fillParent),
          lab_title: label('title', 'clandungeon_5_title', { centerX: 0, centerY: 0, maxWidth: 370 }),
        },
        { centerX: 0, top: -30, width: 480, height: 76 },
      ),
      btn_close: pictureButton('skin/close', { right: 0, top: -26 }),
      node_tips: column(
        {
          lab_time: label('noteOnLacquer', '', { maxWidth: 650 }),
          lab_more: label('noteOnLacquer', 'clandungeon_10', { maxWidth: 650 }),
        },
        { centerX: 0, bottom: 14, gap: 2 },
      ),
    },
    { width: 704, height: 1180, centerX: 0, centerY: 14 },
  ),
});

/** The bosses that the alliance's level unlocks. */
export class QVClanDungeonList extends view('UI_QVClanDungeonList', layout) {
  /**
   * Evaluated once, when the view is created, so a level gained while it is open adds no boss. At
   * alliance level 5 a boss with `open_lv` 5 is listed and one with 6 is not. The order of
   * `bosses.all` is kept, and `playAni` relies on these positions.
   */
  private readonly listed = bosses.all
    .filter(({ type, open_lv }) => type === 1 && open_lv <= GameData.ClanProxy.getMyClan().lv)
    .map(({ boss_id }) => boss_id);

  /**
   * Resolves to false when the request yields undefined. It is static because it needs no instance
   * of the view.
   */
  static async prepare(): Promise<boolean> {
    return (await GameData.ClanDungeonProxy.requestInfos()) !== undefined;
  }

  protected override readonly changesWith = ['ClanRaidChange'] as const;

  /**
   * The `&&` keeps other closing screens from moving the list. If `visited` is undefined,
   * `playAni` falls back to the first living boss.
   */
  protected override on = on({
    OnViewClosed: (id) => id === 'UI_QVClanDungeon' && this.playAni(GameData.ClanDungeonProxy.visited),
  });

  override start(): void {
    // The remaining time is plain text written by `BossCell.show`, so the cells have to be redrawn
    // each second for it to count down.
    time.every(1, () => this.ui.list_boss.refresh(), this.scope);
  }

  protected override onOpened(): void {
    this.playAni();
  }

  override refresh(): void {
    const { ui } = this;
    // `raidEnds` is an offset added to midnight, so it must be in the unit that `clock.midnight()`
    // returns.
    const end = clock.midnight() + allianceSettings().raidEnds;
    ui.lab_time.say('clandungeon_11', { time: clock.formatDate(end, 'HH:mm') });
    // The ids were taken from `bosses.all`, which is why the lookup may assert a result.
    ui.list_boss.show(this.listed, (cell, id) => cell.show(bosses.get(id)!));
  }

  /** Scrolls to a boss, by default the first one alive. */
  playAni(id?: number): void {
    const { ClanDungeonProxy } = GameData;
    // An explicit id is compared directly and its state does not matter; without an id the state
    // decides.
    const isWanted = (each: number) =>
      id === undefined ? ClanDungeonProxy.getState(each).state === Alive : each === id;
    // `findIndex` gives -1 when nothing matches, for instance when no boss is alive. `Math.max`
    // turns that into 0, so the list goes to its top.
    this.ui.list_boss.scrollToIndex(Math.max(0, this.listed.findIndex(isWanted)), 0.3);
  }
}
