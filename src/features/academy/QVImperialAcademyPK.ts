/*
 * Plays the argument between the player and the holder of a seat as one timed scene, then opens
 * the screen for victory or defeat. The outcome is already decided and comes in through the
 * parameters, so nothing is requested here. First start fills in both sides, using the opponent
 * that the proxy stored when the seat was requested. Then quarrel slides the halves in, lets say
 * speak the lines in turn, and tips the seat to the winner.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import {
  backOut,
  call,
  moveBy,
  parallel,
  quadOut,
  run,
  scale,
  sequence,
  to,
  wait,
} from '../../engine/motion';
import { playerFigure } from '../../parts/PlayerFigure';
import { scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { bubble } from '../../widgets/bubble';
import { column, group, label, picture, skin } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { quarrels } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    /** The seat, whether the player has won it, and the group of lines in `quarrels`. */
    UI_ImperialAcademyPK: { id: number; isWin: boolean; talkGroup: number };
  }
}

const words = { maxWidth: 240, lines: 0 };
/**
 * The assertion keeps the padding a pair. Inferred from the literal, its type would be number[],
 * which doesn't fit where exactly two numbers are expected.
 */
const plate = { padding: [26, 10] as [number, number], gap: 2 };
const name = { maxWidth: 440 };

const layout = scene('QVUIImperialAcademyPK', {
  // Not mirrored: the challenger always comes from the left.
  node_quarrel: group(
    {
      node_theirs: group(
        {
          img_theirs: picture('scene/quarrel/theirs', { centerX: 0, centerY: 0 }),
          node_right: playerFigure('small', { width: 450, centerX: 140, centerY: 306 }),
        },
        fillParent,
      ),
      node_ours: group(
        {
          img_ours: picture('scene/quarrel/ours', { centerX: 0, centerY: 0 }),
          node_left: playerFigure('small', { width: 450, centerX: -150, bottom: -8 }),
        },
        fillParent,
      ),
      img_light: halo({ size: 580, centerX: 20, centerY: 10, opacity: 215 }),
      img_seat: picture('scene/quarrel/seat', { x: 20, y: -6 }),
      node_rightName: column(
        {
          img_rightPlate: skin('namePlate', fillParent),
          lab_rightName: label('title', '', name),
          lab_rightLv: label('noteOnLacquer', '', name),
        },
        { right: 20, centerY: 130, ...plate },
      ),
      node_leftName: column(
        {
          img_leftPlate: skin('namePlate', fillParent),
          lab_leftName: label('title', '', name),
          lab_leftLv: label('noteOnLacquer', '', name),
        },
        { left: 20, bottom: 24, ...plate },
      ),
      node_rightTalk: bubble(
        { lab_rightTalk: label('story', '', words) },
        { speaker: 'end', padding: [26, 25], centerX: -190, centerY: 260, hidden: true },
      ),
      node_leftTalk: bubble(
        { lab_leftTalk: label('story', '', words) },
        { speaker: 'start', padding: [26, 25], centerX: 196, bottom: 206, hidden: true },
      ),
    },
    { ...fillParent, upright: true },
  ),
});

const slideDuration = 0.35;
/** In seconds per line. */
const lineDuration = 1.6;

/** An argument about a seat. */
export class QVImperialAcademyPK extends view('UI_ImperialAcademyPK', layout) {
  override start(): void {
    const { ui } = this;
    const { ImperialAcademyProxy, LevelProxy, UserProxy } = GameData;
    const { userInfo } = UserProxy;
    // Taken from the proxy and not from the room, because the room may have been refetched since
    // and would then show the player in a seat just won.
    const holder = ImperialAcademyProxy.opponent;
    // Both levels become rank names in the order player, holder. Without a known holder, level 0
    // stands in and the name stays empty.
    const ranks = [userInfo.lv, holder?.lv ?? 0].map((lv) => LevelProxy.getLvConfig(lv).name);
    const [own = '', other = ''] = ranks;
    ui.node_left.show();
    ui.lab_leftName.text = userInfo.name;
    ui.lab_leftLv.text = own;
    if (holder) ui.node_right.show({ memberId: holder.memeber_id, lv: holder.lv, titleId: holder.title_id });
    ui.lab_rightName.text = holder?.name ?? '';
    ui.lab_rightLv.text = other;
    // The same three values go to each line, whoever speaks it, so the texts can refer to them by
    // position.
    this.quarrel([own, other, userInfo.exp]);
  }

  private quarrel(values: readonly (string | number)[]): void {
    const { ui, params } = this;
    const { node_theirs, node_ours, img_seat, img_light } = ui;
    // The group decides which lines are spoken and how many, and with that how long the scene
    // lasts.
    const lines = quarrels.with('group', params.talkGroup);
    const plates = [ui.node_leftName, ui.node_rightName];
    const winner = params.isWin ? node_ours : node_theirs;
    // Names, seat and light stay invisible until the two halves have met, and then fade in
    // together.
    for (const each of [...plates, img_seat, img_light]) each.opacity = 0;
    // The halves start 720 to the side and are moved back by the same distance below. The two
    // numbers must stay equal, or the halves would end up out of place.
    node_theirs.x += 720;
    node_ours.x -= 720;
    // The steps follow each other, and those within parallel share their time. With two lines the
    // scene takes 0.35 + 0.25 + 2 × 1.6 + 0.4 + 0.5 = 4.7 seconds. The seat's bounce sets the
    // 0.25, as it outlasts the fade of 0.15.
    run(
      this.scope,
      parallel(
        moveBy(node_theirs, slideDuration, -720, 0, quadOut),
        moveBy(node_ours, slideDuration, 720, 0, quadOut),
      ),
      parallel(
        ...[...plates, img_seat, img_light].map((each) => to(each, 0.15, { opacity: 255 })),
        sequence(scale(img_seat, 0, 1.5), scale(img_seat, 0.25, 1, backOut)),
      ),
      ...lines.flatMap(({ role, description }) => [
        call(() => this.say(role, description, values)),
        wait(lineDuration),
      ]),
      call(() => this.say(-1, '', [])),
      // The seat tips over to the winner, whose half of the picture grows.
      parallel(
        moveBy(winner, 0.4, 0, params.isWin ? 40 : -40, quadOut),
        to(img_seat, 0.4, { angle: params.isWin ? 14 : -14 }),
        moveBy(img_seat, 0.4, 0, params.isWin ? -70 : 70, quadOut),
      ),
      wait(0.5),
      call(() => {
        ports.open(params.isWin ? 'UI_ImperialAcademyBattleWin' : 'UI_ImperialAcademyBattleLose');
        this.close();
      }),
    );
  }

  /** Role 0 is the challenger, 1 the holder; others hide both speech bubbles. */
  private say(role: number, words: string, values: readonly (string | number)[]): void {
    const { ui } = this;
    ui.node_leftTalk.active = role === 0;
    ui.node_rightTalk.active = role === 1;
    // For role -1 this picks the right bubble, which has just been hidden, so emptying and scaling
    // it has no visible effect.
    const said = role === 0 ? ui.node_leftTalk : ui.node_rightTalk;
    (role === 0 ? ui.lab_leftTalk : ui.lab_rightTalk).say(words, values);
    // Starts each line slightly small, so that the bubble pops up again even when the same side
    // speaks twice.
    said.scale = 0.8;
    run(said.scope, scale(said, 0.2, 1, backOut));
  }
}
