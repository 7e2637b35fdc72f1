/*
 * Lets the player see which raid is running or comes next, and leads from there to the fight, the
 * shop or the score ranking. Loading the module also registers a music choice and an entry in the
 * home activities. What is shown derives from GameData.DungeonProxy: its time state picks the
 * title, the pictures and the status line, and the screen keeps no raid state of its own. A timer
 * repeats the status line between refreshes, while the start button reads the time state again
 * when tapped.
 */
import { clock, formatDuration } from '../../core/clock';
import type { Text } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { chooseMusic } from '../../core/sound';
import { play } from '../../engine/clips';
import { time } from '../../engine/time';
import { activitySign } from '../../game/paths';
import { activityRows } from '../../parts/ActivityMenu';
import { footer, scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, group, label, picture, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { pulse } from '../../widgets/clips';
import { fillParent, type Place } from '../../widgets/part';
import { RaidRanking } from './DungeonProxy';
import { DungeonTimeState, raidHours } from './rules';

/**
 * Declaration merging adds the screen's ID and its parameter type to the shared ScreenParams.
 */
declare module '../../core/ports' {
  interface ScreenParams {
    UI_DungeonEnter: object;
  }
}

/** A captain behind the rail. */
const captain = (number: number, centerX: number, height: number) =>
  picture(`image/vamdo/dungeon/enemy${number}`, {
    size: [height * 0.622, height],
    centerX,
    top: 480 - height,
  });

/** A board at the quay with the hours of a raid. */
const board = <N extends string>(name: N, sign: string, where: Place) =>
  group(
    {
      [`img_${name}Board`]: skin('namePlate', fillParent),
      [`img_${name}Hour`]: picture(`scene/raid/${sign}`, { centerX: 0, top: -36 }),
      [name]: label('plate', '', { centerX: 0, top: 26, width: 224, lines: 2 }),
    } as Record<N, ReturnType<typeof label>>,
    { width: 246, height: 98, bottom: 128, ...where },
  );

/**
 * The captains have their top at 480 minus their height, so heights of 392 and 466 give 88 and 14,
 * and the three feet line up at 480. The rail is 332 high, which hides the lowest 148 units of
 * them behind the prow.
 */
const layout = scene('QVUIDungeonEnter', {
  node_river: group(
    {
      img_bg: picture('', { centerX: 0, centerY: 0 }),
      img_field: picture('scene/raid/fleet', { centerX: 0, centerY: 142 }),
      img_self: group(
        {
          node_rail: clip(
            {
              img_left: captain(3, -132, 392),
              img_right: captain(5, 132, 392),
              img_first: captain(4, 0, 466),
            },
            { left: 0, right: 0, top: 0, height: 332 },
          ),
          img_prow: picture('scene/raid/prow', { size: [500, 227], centerX: 0, bottom: 0 }),
        },
        { width: 520, height: 528, centerX: 0, centerY: 6 },
      ),
      img_server: picture('scene/raid/admiral', { centerX: 0, centerY: 60 }),
      img_quay: picture('scene/raid/quay', { centerX: 0, centerY: -470 }),
    },
    { ...fillParent, upright: true },
  ),
  node_head: group(
    {
      img_bar: skin('bar', fillParent),
      node_title: group(
        {
          img_plate: skin('plate', fillParent),
          lab_title: label('title', '', { centerX: 0, centerY: 0, width: 390 }),
        },
        { centerX: 0, top: 10, width: 510, height: 76 },
      ),
      lab_time: label('plate', '', { centerX: 0, top: 96, width: 660 }),
      btn_close: pictureButton('skin/close', { right: 18, top: 16 }),
    },
    { left: 0, right: 0, top: 0, height: 142 },
  ),
  node_self: board('lab_self', 'sun', { left: 16 }),
  node_server: board('lab_server', 'moon', { right: 16 }),
  btn_start: pictureButton('scene/raid/drum', { centerX: 0, bottom: 92 }),
  node_foot: footer({
    btn_shop: button('dungeon_3', { kind: 'secondary', left: 24, top: 18, width: 324 }),
    btn_ranking: button('dungeon_4', { kind: 'secondary', right: 24, top: 18, width: 324 }),
  }),
});

/**
 * The code below compares these states with <= and >= too, so their numeric order matters: the two
 * fleet states must come before BeforServer, and whatever follows the dinner must be greater than
 * inServer.
 */
const { BeforSelf, inSelf, BeforServer, inServer } = DungeonTimeState;

// The choice is a function, so isOpen is read when the music is chosen and not when the module
// loads.
chooseMusic('UI_DungeonEnter', () => (GameData.DungeonProxy.isOpen ? 'raidFight' : 'raid'));

activityRows.home.push({
  order: 14,
  changesWith: ['DungeonStart', 'DungeonEnd'],
  // Returns undefined while no raid is open, so there is no title, icon or action to offer then.
  sign: () =>
    GameData.DungeonProxy.isOpen
      ? {
          title: ['activity_145'],
          icon: activitySign('fbrk'),
          open: () => ports.open('UI_DungeonEnter'),
        }
      : undefined,
});

/** Shows the current raid, and leads to the fight. */
export class QVDungeonEnter extends view('UI_DungeonEnter', layout) {
  protected override changesWith = [
    'DungeonStart',
    'DungeonEnd',
    'S2C_GLOBAL_GAERDAN_RET',
    'NEW_DAY_COME',
  ] as const;
  protected override taps = this.onTaps({
    btn_start: () => void this.fight(),
    btn_shop: () => ports.open('UI_DungeonShop'),
    btn_ranking: () => void this.openRanking(),
  });

  /**
   * Resolves to false when the user's raid data could not be had, since the texts and pictures
   * below depend on it.
   */
  static async prepare(): Promise<boolean> {
    return (await GameData.DungeonProxy.requestUser()) !== undefined;
  }

  protected override onLoad(): void {
    super.onLoad();
    const { fleet, dinner } = raidHours();
    const hours = ({ begin, end }: { begin: number; end: number }) => {
      const [from, to] = [begin, end].map((each) => formatDuration(each, 'HH:mm'));
      // Mapping a pair yields a plain array type, hence the assertions; both values exist because
      // the input has two elements.
      return { start: from!, end: to! };
    };
    this.ui.lab_self.say('dungeon_9', hours(fleet));
    this.ui.lab_server.say('dungeon_9', hours(dinner));
    void play(this.ui.btn_start, pulse, { isLooped: true });
    // The countdown changes without a message from the server, so the line is written again each
    // second. Passing this.scope ties the timer to the screen.
    time.every(1, () => this.ui.lab_time.say(...this.status()), this.scope);
  }

  protected override onOpened(): void {
    const { DungeonProxy } = GameData;
    // From the dinner onwards the status line needs the admiral's health and today's killer, which
    // this request brings.
    if (DungeonProxy.getTimeState() >= inServer) DungeonProxy.requestBoss();
    // Ranks start at 0, so 0 is a real place and a negative rank means there is none to claim.
    // This reaches players who did not stay at the dinner.
    if (DungeonProxy.selfRank >= 0) void DungeonProxy.claimPlace();
  }

  override refresh(): void {
    const { ui } = this;
    const { DungeonProxy } = GameData;
    const phase = DungeonProxy.getTimeState();
    const { isOpen } = DungeonProxy;
    ui.lab_title.say(phase <= inSelf ? 'dungeon_1' : 'dungeon_2');
    ui.lab_time.say(...this.status());
    ui.btn_start.active = isOpen;
    // The fleet picture belongs to both raids, whereas the captains and the admiral depend on the
    // exact state.
    ui.img_field.active = isOpen;
    ui.img_self.active = phase === inSelf;
    ui.img_server.active = phase === inServer;
    ui.img_bg.path = `image/vamdo/dungeon/map_bg/${isOpen ? 'bg107' : 'jrzc'}`;
  }

  /** The current state of the raids. */
  private status(): Text {
    const { DungeonProxy } = GameData;
    const phase = DungeonProxy.getTimeState();
    // Used by the two waiting states; the others ignore it.
    const left = DungeonProxy.nextStart - clock.now();
    if (phase === BeforSelf) return ['dungeon_5', { time: formatDuration(left) }];
    if (phase === inSelf) return ['dungeon_7'];
    if (phase === BeforServer) return ['dungeon_6', { time: formatDuration(left) }];
    const { killerOfToday: name, boss } = DungeonProxy;
    // While the admiral's data is unknown, left is undefined and not 0, so the dinner counts as
    // running.
    if (phase === inServer) return boss?.left === 0 ? ['dungeon_57', { name }] : ['dungeon_8'];
    // Reached after the dinner: without a killer's name, the text says so with another phrase.
    return name ? ['dungeon_57', { name }] : ['dungeon_58'];
  }

  /**
   * The fleet must be loaded before its screen opens, and a failed request leaves the player here.
   * The dinner opens at once and fills in its data when the replies arrive.
   */
  private async fight(): Promise<void> {
    const { DungeonProxy } = GameData;
    if (DungeonProxy.getTimeState() === inSelf) {
      await this.whileValid(DungeonProxy.askFleet());
      if (DungeonProxy.fleet) ports.open('UI_DungeonSelf');
      return;
    }
    DungeonProxy.requestBoss();
    void DungeonProxy.requestRanking(RaidRanking.Damage);
    ports.open('UI_DungeonServer');
  }

  private async openRanking(): Promise<void> {
    const { DungeonProxy } = GameData;
    DungeonProxy.requestBoss();
    // The ranking opens after its own reply; the admiral's data, requested just before, may still
    // come later.
    if (await this.whileValid(DungeonProxy.requestRanking(RaidRanking.Score)))
      ports.open('UI_DungeonRanking');
  }
}
