/*
 * Draws nine halls of the palace and leads from them to a hall's own screen or to the popularity
 * ranking. Hall widgets and ImperialProxy.halls are paired purely by position, and the House found
 * there decides the name, picture, light and tap target of a widget. Refreshing happens on the
 * listed server messages and once a second, so refresh only sets state that may be set again.
 * Endless or long motions are started once in start, because a repeated refresh would pile them
 * up.
 */
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { fade, repeat, run, sequence, to } from '../../../engine/motion';
import { time } from '../../../engine/time';
import { fullScreen } from '../../../ui/frames';
import { view } from '../../../ui/view';
import { badge } from '../../../widgets/badge';
import { group, label, picture, row, skin } from '../../../widgets/build';
import { heldPicture, pictureButton } from '../../../widgets/button';
import { fillParent } from '../../../widgets/part';
import { piece, use } from '../../../widgets/piece';
import type { House } from './tables';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_Imperial: object;
    UI_ImperialRoom: { roomInfo: House };
  }
}

/** A hall with its name, lit while it has a lord. */
const hall = (width: number, height: number) =>
  group(
    {
      img_light: picture('scene/palace/light', {
        size: [width * 1.25, height * 1.15],
        centerX: 0,
        bottom: 0,
      }),
      palace: heldPicture('', { centerX: 0, top: 0 }),
      node_name: row(
        {
          img_name: skin('namePlate', fillParent),
          lab_title: label('plate', '', { maxWidth: 244 }),
          badge_bow: badge(),
        },
        { centerX: 0, bottom: 0, padding: [18, 5] },
      ),
    },
    { width, height: height + 28 },
  );

class FirstHall extends piece(hall(420, 300)) {}
class Hall extends piece(hall(290, 196)) {}

const layout = fullScreen(
  'QVImperial',
  { title: 'Imperial_20', background: 'scene/palace' },
  {
    img_walk: picture('scene/palace/walk', { centerX: 4, top: 692 }),
    // Farther halls are drawn on top, so that nearer ones don't cover their names.
    node_halls: group(
      {
        hall_1: use(FirstHall, { centerX: 0, top: 104, z: 4 }),
        hall_2: use(Hall, { left: 6, top: 410, z: 3 }),
        hall_3: use(Hall, { right: 6, top: 410, z: 3 }),
        hall_4: use(Hall, { left: 6, top: 616, z: 2 }),
        hall_5: use(Hall, { right: 6, top: 616, z: 2 }),
        hall_6: use(Hall, { left: 6, top: 822, z: 1 }),
        hall_7: use(Hall, { right: 6, top: 822, z: 1 }),
        hall_8: use(Hall, { left: 6, top: 1028 }),
        hall_9: use(Hall, { right: 6, top: 1028 }),
      },
      fillParent,
    ),
    btn_ranking: pictureButton('skin/sideIcon', { sign: 'rank', left: 20, top: 124 }),
  },
);

/** Id of the ranking on the server. */
const popularityRanking = 3;
/**
 * The shift is relative: way is subtracted from the position that the layout gave the picture, so
 * the walk can be moved in the layout without touching this.
 */
const evening = { seconds: 60, way: 40 };

export class QVImperial extends view('UI_Imperial', layout) {
  static prepare(): Promise<boolean> {
    return GameData.ImperialProxy.requestLords();
  }

  protected override changesWith = ['S2C_GLOBAL_PALACE_RET', 'S2C_RECEIVE_REWARD_RET'] as const;
  protected override taps = this.onTaps({ btn_ranking: () => this.openRanking() });

  private get halls(): (Hall | FirstHall)[] {
    const { hall_1, hall_2, hall_3, hall_4, hall_5, hall_6, hall_7, hall_8, hall_9 } = this.ui;
    // The order matters: index 0 here shows ImperialProxy.halls[0], and so on. Swapping two names
    // would put a hall's name and lords on the wrong building.
    return [hall_1, hall_2, hall_3, hall_4, hall_5, hall_6, hall_7, hall_8, hall_9];
  }

  override start(): void {
    const { img_walk } = this.ui;
    // Titles can expire at any time.
    time.every(1, this.changed, this.scope);
    run(this.scope, to(img_walk, evening.seconds, { y: img_walk.y - evening.way }));
    for (const { ui } of this.halls) {
      // Each light pulses in its own scope, down to 204 and back to 255, so it dims to 80% at the
      // lowest.
      run(ui.img_light.scope, repeat(sequence(fade(ui.img_light, 2, 204), fade(ui.img_light, 2, 255))));
    }
  }

  override refresh(): void {
    const { ImperialProxy } = GameData;
    const hasLord = ({ title_id }: House) => ImperialProxy.lordsOf(title_id).length > 0;
    // The badge for today's bow prefers a hall with a lord, who thanks the player.
    const bowsAt = ImperialProxy.canBow ? Math.max(0, ImperialProxy.halls.findIndex(hasLord)) : -1;
    for (const [at, hall] of this.halls.entries()) {
      const { ui } = hall;
      const roomInfo = ImperialProxy.halls[at];
      // A widget without an entry in the table is left as the layout made it, with no name and no
      // tap handler from here.
      if (!roomInfo) continue;
      const isLit = hasLord(roomInfo);
      // If a bow is due and only the second hall has a lord, bowsAt is 1 and hall_2 gets a count
      // of 1. With no lord anywhere, findIndex gives -1, which is raised to 0, so the first hall
      // gets it. Once the bow is spent, bowsAt is -1 and matches no hall.
      ui.badge_bow.show(Number(at === bowsAt));
      ui.lab_title.say('Imperial_5', { name: roomInfo.name });
      ui.img_light.active = isLit;
      // With an icon1 of 2 this is scene/palace/lit2 while the hall has a lord, and
      // scene/palace/hall2 otherwise.
      ui.palace.picture.path = `scene/palace/${isLit ? 'lit' : 'hall'}${roomInfo.icon1}`;
      const enter = () => ports.open('UI_ImperialRoom', { roomInfo });
      // The building picture is a widget with a tap handler of its own, so both it and the
      // surrounding hall get the same one.
      hall.onTap = enter;
      ui.palace.onTap = enter;
    }
  }

  private async openRanking(): Promise<void> {
    const ranking = await this.whileValid(GameData.RankingProxy.requestRanking(popularityRanking));
    if (!ranking) return;
    // The dialog expects a place counted from 1, while self_rank counts from 0: a self_rank of 0
    // is passed on as 1.
    ports.open('UI_ImperialRank', { rankData: ranking.objs, userMyInfo: ranking.self_rank + 1 });
  }
}
