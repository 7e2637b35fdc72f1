/*
 * Draws the prison screen and runs its main action, giving the current prisoner a lesson paid in
 * fame. A tap goes through teach, which asks PrisonProxy for the lesson, updates the numbers at
 * once and leads to endLesson: either the prisoner speaks, or the portrait fades and announceNext
 * brings in the next one. PrisonProxy moves on as soon as a last lesson is requested, so the
 * screen keeps its own index until showCurrent catches up. Lesson, speech and exit share one
 * motion handle, and isBusy keeps taps out of lessons and exits.
 */
import { on } from '../../../core/hub';
import { formatBriefly } from '../../../core/numbers';
import { phrase } from '../../../core/phrases';
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { audioID } from '../../../core/soundIds';
import { storage } from '../../../core/storage';
import { play } from '../../../engine/clips';
import {
  backOut,
  call,
  fade,
  type Motion,
  type MotionHandle,
  parallel,
  quadOut,
  run,
  scale,
  sequence,
  to,
  wait,
} from '../../../engine/motion';
import type { Node } from '../../../engine/node';
import { isResource } from '../../../game/items';
import { ModuleID, moduleSettings } from '../../../game/modules';
import { chapterBossBody, itemAndResourceIcon } from '../../../game/paths';
import { fullScreen } from '../../../ui/frames';
import { view } from '../../../ui/view';
import { bubble } from '../../../widgets/bubble';
import { column, group, label, picture, skin } from '../../../widgets/build';
import { pictureButton } from '../../../widgets/button';
import { check } from '../../../widgets/check';
import { pulse, shine } from '../../../widgets/clips';
import { counter } from '../../../widgets/counter';
import { list } from '../../../widgets/list';
import { fillParent } from '../../../widgets/part';
import { progress } from '../../../widgets/progress';
import { splash } from '../../../widgets/splash';
import { typewriter } from '../../../widgets/typewriter';
import { PrisonPlace } from './PrisonPlace';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_Prison: object;
  }
}

/**
 * Rounds for display only: after 299 of 300 lessons 0.33 is left, and the text already says 0%.
 */
const asPercent = (value: number) => phrase('prison_5', [`${Math.round(value)}%`]);

/**
 * The play button has no sound of its own because teach plays one, and only for an accepted
 * request. The name plate straddles the footer's upper edge: it spans 274 to 326 from the bottom,
 * and the footer ends at 300.
 */
const layout = fullScreen(
  'QVPrison',
  { title: 'prison_1', background: 'scene/cell' },
  {
    list_prisoners: list(PrisonPlace, {
      rows: 1,
      gap: 6,
      padding: 14,
      left: 0,
      right: 0,
      top: 108,
      height: 114,
    }),
    img_prisoner: picture('', { size: [404, 649], centerX: 0, top: 296 }),
    img_hit: picture('scene/cell/puff', { centerX: 40, top: 360, opacity: 0 }),
    node_splash: splash({ centerX: 0, top: 560 }),
    node_shout: bubble(
      { lab_shout: typewriter('heading', { width: 250, lines: 0, interval: 0.05 }) },
      { tail: -100, padding: [24, 16], right: 16, top: 238, hidden: true },
    ),
    node_lesson: group(
      {
        img_footer: skin('footer', fillParent),
        bar_health: progress({ kind: 'foe', left: 24, right: 24, top: 36 }),
        lab_health: counter('overPicture', { format: asPercent, centerX: 0, top: 36 }),
        node_fame: column(
          {
            lab_count: label('numberOnLacquer', '', { width: 230, align: 'start' }),
            lab_fame: label('noteOnLacquer', '', { width: 230, align: 'start' }),
            lab_daily: label('noteOnLacquer', '', { width: 230, align: 'start', lines: 2 }),
          },
          { left: 24, top: 100, gap: 8, across: 'start' },
        ),
        btn_play: pictureButton('scene/cell/fan', { centerX: 0, top: 78, sound: 'none' }),
        lab_tip: label('noteOnLacquer', 'prison_22', { centerX: 0, bottom: 8, width: 400 }),
        node_quick: column(
          {
            check_quick: check('prison_3', { role: 'noteOnLacquer', maxWidth: 160 }),
            lab_quick: label('noteOnLacquer', '', { width: 220, lines: 3, align: 'end' }),
          },
          { right: 24, top: 92, gap: 8, across: 'end' },
        ),
      },
      { left: 0, right: 0, bottom: 0, height: 300 },
    ),
    node_name: group(
      {
        img_namePlate: skin('plateSmall', fillParent),
        lab_name: label('plate', '', { centerX: 0, centerY: 0, width: 260 }),
      },
      { width: 360, height: 52, centerX: 0, bottom: 274 },
    ),
  },
);

/** Number of empty places after the last prisoner. */
const emptyPlaces = 4;
const quickKey = 'QuickPrisonPlay';
const shoutsAfterLesson = 2;

/** Short enough for the prisoner to be upright again before the next quick tap. */
const lesson = (fan: Node, prisoner: Node): Motion =>
  parallel(
    sequence(to(fan, 0.05, { angle: 12 }), to(fan, 0.1, { angle: 0 }, backOut)),
    sequence(to(prisoner, 0.05, { angle: -4 }, quadOut), to(prisoner, 0.1, { angle: 0 }, backOut)),
  );

export class QVPrison extends view('UI_Prison', layout) {
  /** Index of the visible prisoner. Behind that of the service while the last one leaves. */
  private shown = GameData.PrisonProxy.curPrisonerIdx;
  /**
   * Set once a request is accepted. Cleared by endLesson if the prisoner stays, otherwise by
   * showCurrent when the exit is over.
   */
  private isBusy = false;
  /**
   * Stays true until a refresh finds a prisoner, so the unlock card is opened here at most once
   * per view.
   */
  private isNew = true;
  /** The lesson, the lines after it, or the exit: only one runs at a time. */
  private motion: MotionHandle | undefined;

  /**
   * Prison data that arrives during a lesson or an exit is left alone, since showCurrent would cut
   * the motion short; both paths end in a refresh anyway. A new day has no such guard: it resets
   * the prisoners, so a running exit has to stop.
   */
  protected override on = on({
    S2C_PRISON_RET: () => {
      if (!this.isBusy) this.showCurrent();
    },
    S2C_PRISON_PLAY_RET: () => this.showRewards(),
    S2C_SYNC_NUM: () => this.showFame(),
    NEW_DAY_COME: () => this.showCurrent(),
  });
  protected override taps = this.onTaps({ btn_play: () => this.teach() });

  override start(): void {
    const { lab_tip, check_quick, list_prisoners } = this.ui;
    // Set before onChange is attached, so a box that is off only because quick play is closed
    // doesn't overwrite the stored choice.
    check_quick.isOn = storage.ofRole.get(quickKey, false) && GameData.PrisonProxy.isQuickPlayOpen();
    check_quick.onChange = (isOn) => storage.ofRole.set(quickKey, isOn);
    play(lab_tip, pulse, { isLooped: true });
    list_prisoners.scrollToIndex(this.shown, 0.5, true);
  }

  /**
   * Stopping the old motion also drops its pending calls. Anything that must still happen, such as
   * endLesson, is lost if another animate call comes first.
   */
  private animate(...steps: Motion[]): void {
    this.motion?.stop();
    this.motion = run(this.scope, ...steps);
  }

  private teach(): void {
    if (this.isBusy) return;
    const { PrisonProxy, SoundProxy } = GameData;
    const { btn_play, img_prisoner, img_hit, lab_tip, check_quick } = this.ui;
    const isQuick = check_quick.isOn && PrisonProxy.isQuickPlayOpen();
    // The request comes before any effect, so a refusal leaves the screen as it was. An accepted
    // one has already changed fame and lessons in the client, which is why both are redrawn below
    // without waiting for the reply.
    if (!(isQuick ? PrisonProxy.requestQuickPlay() : PrisonProxy.requestPlay())) return;
    this.isBusy = true;
    this.hideShout();
    SoundProxy.playSound(audioID.attack_slap, this.scope);
    run(lab_tip.scope, fade(lab_tip, 0.2, 0));
    play(img_hit, shine);
    this.showFame();
    this.showHealth();
    this.animate(
      lesson(btn_play, img_prisoner),
      call(() => this.endLesson()),
    );
  }

  private endLesson(): void {
    // Asks about the visible prisoner, as the service may already point to the next. isBusy stays
    // set on this branch, which blocks taps during the exit.
    if (GameData.PrisonProxy.isDead(this.shown)) {
      this.removePrisoner();
      return;
    }
    this.isBusy = false;
    this.refresh();
    this.animate(
      wait(0.3),
      call(() => this.shout(shoutsAfterLesson)),
    );
  }

  /**
   * Speaks the given number of lines one after another: typing ends, 0.4 s pass, the bubble hides,
   * and the method calls itself with one less. With 2, the second call gets 1 and stops there.
   */
  private shout(times: number): void {
    const { node_shout, lab_shout } = this.ui;
    const endShout = call(() => {
      node_shout.active = false;
      if (times > 1) this.shout(times - 1);
    });
    node_shout.active = true;
    node_shout.scale = 0;
    lab_shout.text = GameData.PrisonProxy.getPrisonerDialog();
    // Attached before type() starts, so the end of even a very short line is noticed.
    lab_shout.onTyped = () => this.animate(wait(0.4), endShout);
    lab_shout.type();
    this.animate(scale(node_shout, 0.3, 1, backOut));
  }

  private hideShout(): void {
    const { node_shout, lab_shout } = this.ui;
    // Typing isn't part of the shared motion. A late onTyped would call animate, cancel the lesson
    // before endLesson and leave isBusy set for good.
    lab_shout.onTyped = undefined;
    node_shout.active = false;
  }

  private removePrisoner(): void {
    // Takes 3.5 s up to announceNext: 0.5 s at 0%, 0.5 s of fading, 2.5 s of empty cell.
    this.animate(
      wait(0.5),
      call(() => ports.toast('prison_2')),
      parallel(...this.portrait.map((part) => fade(part, 0.5, 0))),
      wait(2.5),
      call(() => this.announceNext()),
    );
  }

  private announceNext(): void {
    // Without an index this asks for the current prisoner. If none is left, showCurrent hides the
    // portrait and frees the screen.
    if (!GameData.PrisonProxy.getPrisoner()) {
      this.showCurrent();
      return;
    }
    ports.open('UI_PrisonerUnlock');
    this.animate(
      wait(2),
      call(() => {
        this.showCurrent();
        // showCurrent has just made the parts opaque, so they go back to 0 before fading in.
        // isBusy is already false here, and a tap may replace this fade.
        for (const part of this.portrait) part.opacity = 0;
        this.animate(parallel(...this.portrait.map((part) => fade(part, 0.5, 255))));
      }),
    );
  }

  /** Shows the current prisoner, and ends the exit of the last one. */
  private showCurrent(): void {
    const { curPrisonerIdx } = GameData.PrisonProxy;
    // If nothing has changed, only the refresh below runs, and a prisoner who is speaking goes on.
    // Otherwise the motion may have stopped halfway through a fade, hence the reset to full
    // opacity.
    if (this.isBusy || this.shown !== curPrisonerIdx) {
      this.motion?.stop();
      this.isBusy = false;
      this.shown = curPrisonerIdx;
      this.hideShout();
      this.ui.list_prisoners.scrollToIndex(curPrisonerIdx, 0.5, true);
      for (const part of this.portrait) part.opacity = 255;
    }
    this.refresh();
  }

  /** Parts that fade together with the prisoner. */
  private get portrait(): Node[] {
    const { img_prisoner, bar_health, lab_health, node_name } = this.ui;
    return [img_prisoner, bar_health, lab_health, node_name];
  }

  override refresh(): void {
    const { ui, shown } = this;
    const { PrisonProxy } = GameData;
    const { prisoners } = PrisonProxy;
    const prisoner = PrisonProxy.getPrisoner(shown);
    ui.list_prisoners.show([...prisoners, ...Array<number>(emptyPlaces).fill(0)], (cell, prisoner_id, at) => {
      // Once all prisoners are done, shown equals their number and falls on the first empty place.
      // The test for an id above 0 keeps that place from being marked as current.
      cell.show(PrisonProxy.getPrisonTplInfo(prisoner_id), at < shown, at === shown && prisoner_id > 0);
      cell.onTap = prisoner_id ? () => ports.open('UI_PrisonerDetail', { prisoner_id }) : undefined;
    });
    // Capped for the same case: with 3 prisoners and shown at 3, the count stays at 3 instead of
    // 4.
    ui.lab_count.say('prison_4', [Math.min(shown + 1, prisoners.length), prisoners.length]);
    this.showFame();
    this.showQuickPlay();
    for (const part of [...this.portrait, ui.lab_tip]) part.active = prisoner !== undefined;
    if (!prisoner) return;
    // Skipped while busy, as it would work against the fade-out that teach started.
    if (!this.isBusy) run(ui.lab_tip.scope, fade(ui.lab_tip, 0.2, 255));
    ui.img_prisoner.path = chapterBossBody(prisoner.boss_head);
    ui.lab_name.say('prison_17', [prisoner.name]);
    this.showHealth();
    if (this.isNew && PrisonProxy.play_count === 0) ports.open('UI_PrisonerUnlock');
    this.isNew = false;
  }

  private showHealth(): void {
    const { lab_health, bar_health } = this.ui;
    const { PrisonProxy } = GameData;
    const { toplimit = 1 } = PrisonProxy.getPrisoner(this.shown) ?? {};
    // After a last lesson play_count already belongs to the next prisoner, so the full limit is
    // used to reach 0%. Otherwise 4 of 10 lessons leave 0.6, shown as 60%. An unlimited prisoner
    // has a limit of Infinity and stays at 100%.
    const lessons = PrisonProxy.isDead(this.shown) ? toplimit : PrisonProxy.play_count;
    const left = 1 - lessons / toplimit;
    // Reads the bar's value before the next line changes it, so text and bar start from the same
    // point.
    lab_health.show(100 * left, { from: 100 * bar_health.value, seconds: 0.2 });
    bar_health.show(left, 1, 0.2);
  }

  private showFame(): void {
    const daily = GameData.ChapterProxy.getDailyFame();
    this.ui.lab_fame.say('prison_6', [GameData.UserProxy.userInfo.fame, 2 * daily].map(formatBriefly));
    this.ui.lab_daily.say('prison_7', [daily]);
  }

  private showQuickPlay(): void {
    const { PrisonProxy } = GameData;
    const { help1, help2 } = moduleSettings(ModuleID.Prison);
    const isOpen = PrisonProxy.isQuickPlayOpen();
    this.ui.check_quick.active = isOpen;
    this.ui.lab_quick.text = isOpen
      ? help2
      : help1.replace('{0}', String(PrisonProxy.requirePrisonerNumForQuickPlay));
  }

  private showRewards(): void {
    const { playRewards } = GameData.PrisonProxy;
    for (const { id, amount } of playRewards) {
      // Resources have no item template; they and unknown items get quality 0.
      const { quality = 0 } = isResource(id) ? {} : (GameData.ItemProxy.getItemTemplate(id) ?? {});
      this.ui.node_splash.show(itemAndResourceIcon(id), amount, quality);
    }
    ports.flyItems(playRewards, this.ui.img_prisoner);
  }
}
