/*
 * Runs the fights of one checkpoint in a loop. `refresh` sets up both armies, `attack` computes
 * the outcome locally and lets the battlefield play it, and the field's events ask the server and
 * show the losses. `finish` then waits for the server's answer, which decides between victory and
 * defeat. A victory leads through its dialog and perhaps a story to `startNext`, which refreshes
 * and attacks again or closes the screen. The two fights of the lesson take the same path without
 * the server. `outcome`, `serverResult` and `round` belong to a single fight and are reset by
 * `refresh`.
 */
import { pickRandom } from '../../core/chance';
import { isWindowsBrowser } from '../../core/device';
import { on } from '../../core/hub';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { waits } from '../../core/waits';
import { play } from '../../engine/clips';
import { setDisabled } from '../../engine/grey';
import { backOut, call, fade, run, to, wait } from '../../engine/motion';
import { Picture } from '../../engine/picture';
import { Scope } from '../../engine/scope';
import { time } from '../../engine/time';
import { checkpointMap } from '../../game/paths';
import { DuelBar } from '../../parts/DuelBar';
import { scene } from '../../ui/frames';
import { screens } from '../../ui/screens';
import { lessons } from '../../ui/taps';
import { view } from '../../ui/view';
import { bubble } from '../../widgets/bubble';
import { clip, group, label, picture, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { invite } from '../../widgets/clips';
import { fillParent } from '../../widgets/part';
import { use } from '../../widgets/piece';
import { progress } from '../../widgets/progress';
import { several } from '../../widgets/several';
import { BattleField } from './BattleField';
import { Battle, fightSeconds } from './field/battle';
import { musterFoes, musterOurs } from './field/formation';
import { getMeeting, isSame } from './meeting';
import { fight, type Outcome, sectionsPerCheckpoint } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_CheckPoint: object;
  }
}

/** Marks a section as won or not. */
class Mark extends Picture {
  set isWon(isWon: boolean) {
    this.path = `image/vamdo/chapter/chapter_2.plist/${isWon ? 'gqd2' : 'gqd1'}`;
  }
}

/**
 * The clip ends 118 above the bottom, which is the footer's height, so soldiers don't march across
 * it. The back button comes after the footer in order to lie on top of it.
 */
const layout = scene('QVUICheckPoint', {
  node_field: group(
    {
      img_map: picture('', { centerX: 0, centerY: 0 }),
      battleMask: clip(
        { battleGrid: use(BattleField, { centerX: 0, centerY: -150 }) },
        { ...fillParent, top: 176, bottom: 118 },
      ),
      img_hill: picture('scene/spark/hill', { centerX: 0, bottom: 112 }),
      node_duel: use(DuelBar, { left: 0, top: 0 }),
      node_speech: bubble(
        { lab_shout: label('story', '', { maxWidth: 350, lines: 2 }) },
        { speaker: 'above', tail: 96, right: 16, top: 214, hidden: true },
      ),
    },
    { ...fillParent, upright: true },
  ),
  btn_start: button('chapter_13', { centerX: 0, bottom: 150, width: 260 }),
  node_foot: group(
    {
      img_footer: skin('footer', fillParent),
      progress_section: progress({ height: 14, left: 122, width: 364, centerY: 0 }),
      img_points: several(Mark, { count: sectionsPerCheckpoint, gap: 12, left: 102, centerY: 0 }),
      btn_skip: button('chapter_14', { kind: 'secondary', right: 20, top: 22, width: 168 }),
    },
    { left: 0, right: 0, bottom: 0, height: 118 },
  ),
  btn_close: pictureButton('skin/back', { left: 18, bottom: 27 }),
});

const battleSounds = [
  audioID.fight_effect_1,
  audioID.fight_effect_2,
  audioID.fight_effect_3,
  audioID.fight_effect_4,
  audioID.fight_effect_5,
  audioID.fight_effect_6,
];

/** The fights of a checkpoint. After a victory, the next section starts automatically. */
export class QVCheckPoint extends view('UI_CheckPoint', layout) {
  /**
   * The `lvId` at opening. Once the current one differs, this checkpoint is over and the screen
   * closes.
   */
  private readonly step = GameData.ChapterProxy.data.lvId;
  /** Index of the lesson's fight; undefined for an ordinary one. */
  private lessonFight = GameData.ChapterProxy.lesson.hasBattle() ? 0 : undefined;
  /**
   * The armies as displayed. `attack` fights with exactly these, and `resync` compares them with
   * the latest ones. The initializer reads `lessonFight`, which therefore has to be declared
   * first.
   */
  private sides = getMeeting(this.lessonFight);
  /**
   * Set from the attack until the next `refresh`; meanwhile `resync` changes nothing.
   */
  private outcome: Outcome | undefined;
  /** Whether the player has won, according to the server. Resolves to undefined if the fight didn't count. */
  private serverResult: Promise<boolean | undefined> | undefined;
  /** Whether the next fight starts automatically. */
  private isAutomatic = false;
  /** Ends with the current fight. */
  private readonly round = new Scope();
  /**
   * Cancels the timer that closes the victory dialog. It does nothing until `showVictory` has set
   * one.
   */
  private stopClosing = () => {};

  protected override on = on({
    S2C_CHAPTER_RET: () => this.resync(),
    S2C_SYNC_NUM: () => this.resync(),
    EnterGameForHasRole: () => this.close('abnormal'),
    ConnectClosed: () => this.close('abnormal'),
    // When the lesson moves on during its fight, the player has to be in control: the victory
    // dialog stays open and no fight starts by itself.
    GuideStatusChange: () => {
      if (this.lessonFight === undefined || !GameData.ChapterProxy.lesson.isRunning()) return;
      this.stopClosing();
      this.isAutomatic = false;
    },
  });

  protected override taps = this.onTaps({
    btn_start: () => this.attack(),
    btn_skip: () => this.skip(),
  });

  protected override onLoad(): void {
    super.onLoad();
    const { battleGrid, btn_start } = this.ui;
    void play(btn_start, invite, { isLooped: true });
    battleGrid.events.entered = () => this.askServer();
    battleGrid.events.clashed = () => this.clash();
    // Bound to the round, so a skip during this second drops the timer and `finish` doesn't run
    // twice.
    battleGrid.events.over = () => time.after(1, () => void this.finish(), this.round);
  }

  /** Loads the next screen in advance. */
  protected override onOpened(): void {
    void screens.preload('UI_ChapterVictory');
  }

  /** Sets up both armies for the next fight. */
  override refresh(): void {
    const { ui } = this;
    const { ChapterProxy, UserProxy } = GameData;
    const checkpoint = ChapterProxy.getCurCheckPoint();
    const section = ChapterProxy.getCurSection();
    if (!checkpoint || !section) return;
    // Stops whatever the last fight left running, then makes the scope usable again. `finish` also
    // ends the round, so a new attack needs a `refresh` first.
    this.round.end();
    this.round.renew();
    this.outcome = undefined;
    this.serverResult = undefined;
    this.sides = getMeeting(this.lessonFight);
    const { ours, foes, full } = this.sides;
    const at = ChapterProxy.curSectionIndex;
    ui.img_map.path = checkpointMap(checkpoint.map);
    const title = phrase('common_3', { index: checkpoint.index, name: checkpoint.name });
    ui.node_duel.show(title, section, full);
    ui.node_duel.count({ ours: ours.soldiers, foes: foes.soldiers });
    // The bar spans the gaps between the marks, one fewer than the marks. If there were 5 marks,
    // index 2 would fill 2 of 4 gaps, with marks 0 and 1 won.
    ui.progress_section.show(at, sectionsPerCheckpoint - 1);
    for (const [section, mark] of ui.img_points.cells.entries()) mark.isWon = section < at;
    const army = UserProxy.userInfo.soldier > 0 ? musterOurs(ours.soldiers) : [];
    const theirs = musterFoes(foes.soldiers, section.monster_figure);
    // The lesson's second fight keeps the soldiers who have fallen in the first.
    ui.battleGrid.show(new Battle(army, theirs, isWindowsBrowser()), this.lessonFight === 1);
    ui.btn_start.active = true;
    setDisabled(ui.btn_skip, true);
    setDisabled(ui.btn_close, false);
    this.shout();
  }

  /** Applies changes between fights: new soldiers, or a fight whose reply was lost. */
  private resync(): void {
    // The reply to a fight changes the same data. Applying it now would replace the armies in the
    // middle of the battle; `startNext` catches up later.
    if (this.outcome) return;
    if (GameData.ChapterProxy.data.lvId !== this.step) this.close();
    else if (!isSame(getMeeting(this.lessonFight), this.sides)) this.refresh();
  }

  private shout(): void {
    const { node_speech: bubble, lab_shout: words } = this.ui;
    words.text = GameData.ChapterProxy.getMonsterShout();
    // Starts transparent and almost flat, then unfolds, and is switched off after a pause of 3
    // seconds.
    bubble.active = true;
    bubble.opacity = 0;
    bubble.scaleY = 0.01;
    const hide = call(() => {
      bubble.active = false;
    });
    run(this.enabledScope, fade(bubble, 0.3, 255), to(bubble, 0.3, { scaleY: 1 }, backOut), wait(3), hide);
  }

  private attack(): void {
    const { ui } = this;
    const isLesson = this.lessonFight !== undefined;
    GameData.SoundProxy.playSound(audioID.start, this.enabledScope);
    // Returns before anything is changed, so the start button remains for another try. The lesson
    // gets the message without the tip, which would lead away from it.
    if (GameData.UserProxy.userInfo.soldier === 0) {
      ports.toast('chapter_15');
      if (!isLesson) ports.open('UI_BOTTOMTIP', { type: 'soldier' });
      return;
    }
    this.isAutomatic = true;
    ui.btn_start.active = false;
    setDisabled(ui.btn_skip, isLesson);
    // A lesson that led to this tap is already at its next step, which needs the result.
    if (lessons.some((lesson) => lesson.target())) setDisabled(ui.btn_close, true);
    // The result is known before the animation starts. The field merely acts it out, which is why
    // skipping is possible at any moment.
    this.outcome = fight(this.sides.ours, this.sides.foes);
    void ui.battleGrid.fight(this.outcome);
  }

  private askServer(): void {
    // Both the field's `entered` event and a skip end up here; the check keeps it to one request
    // per fight.
    if (this.serverResult) return;
    setDisabled(this.ui.btn_close, true);
    // The lesson's fights aren't sent to the server, so the local outcome stands in for its
    // answer.
    this.serverResult =
      this.lessonFight === undefined
        ? GameData.ChapterProxy.requestChapterPlay()
        : Promise.resolve(this.outcome?.hasWon);
  }

  /** Starts the sounds and the losses of the fight. */
  private clash(): void {
    const playHitSound = () => {
      const { SoundProxy } = GameData;
      SoundProxy.playSound(pickRandom(battleSounds)!, this.enabledScope);
    };
    // The timer belongs to the round, so the hits stop as soon as the fight is finished or
    // skipped.
    time.every(0.2, playHitSound, this.round);
    this.showLosses(fightSeconds);
  }

  private showLosses(seconds: number): void {
    const { ours, foes } = this.sides;
    const { ourLoss = 0, foeLoss = 0 } = this.outcome ?? {};
    // Counts down to the survivors: 300 soldiers with a loss of 120 end at 180.
    this.ui.node_duel.count({ ours: ours.soldiers - ourLoss, foes: foes.soldiers - foeLoss }, seconds);
  }

  private skip(): void {
    // Has to come first, since `finish` returns without a pending result.
    this.askServer();
    void this.finish();
  }

  private async finish(): Promise<void> {
    const { ui, outcome } = this;
    if (!outcome || !this.serverResult) return;
    this.round.end();
    setDisabled(ui.btn_skip, true);
    ui.battleGrid.finish(outcome.hasWon);
    this.showLosses(0.3);
    const sound = outcome.hasWon ? audioID.fight_success : audioID.fight_fail;
    GameData.SoundProxy.playSound(sound, this.enabledScope);
    const hasWon = await this.whileValid(waits.showUntil(this.serverResult));
    // Undefined has to be checked before the rest, or a fight that didn't count would pass for a
    // defeat. The same section is set up again instead.
    if (hasWon === undefined) this.refresh();
    else if (hasWon) time.after(1.5, () => void this.showVictory(), this.enabledScope);
    else time.after(1, () => void this.showDefeat(), this.enabledScope);
  }

  private async showVictory(): Promise<void> {
    const back = { backHandler: () => this.showStory() };
    const dialog = await this.whileValid(screens.open('UI_ChapterVictory', back));
    setDisabled(this.ui.btn_close, false);
    // Without automatic fights, or during a lesson, the dialog waits for the player.
    if (!this.isAutomatic || GameData.ChapterProxy.lesson.isRunning()) return;
    this.stopClosing = time.after(2, () => dialog?.close(), this.enabledScope);
  }

  /** Some victories have a story, which delays what follows. */
  private showStory(): void {
    const { ChapterProxy, DramaProxy } = GameData;
    const { chapterId, lvId, node } = ChapterProxy.data;
    const isLesson = ChapterProxy.lesson.hasBattle();
    // From here on the fights are ordinary ones, which go to the server.
    this.lessonFight = undefined;
    // By now `node` refers to the next section, so the story of the one just won is found under
    // `node - 1`.
    const dramaGroup = DramaProxy.getChapterDramaTpl(chapterId, lvId, node - 1)?.end_story_group;
    const backHandler = () => this.startNext();
    if (dramaGroup && !isLesson)
      ports.open('UI_GameDrama', { dramaGroup, dramaIsChapter: true, backHandler });
    else this.startNext();
  }

  private startNext(): void {
    const { data, lesson } = GameData.ChapterProxy;
    if (data.lvId !== this.step) {
      this.close();
      return;
    }
    if (lesson.isRunning()) return;
    this.refresh();
    // Needs the `refresh` above, which clears the old outcome and renews the round.
    if (this.isAutomatic) this.attack();
  }

  private async showDefeat(): Promise<void> {
    const isLesson = this.lessonFight !== undefined;
    const again = () => time.after(0.5, () => this.startSecondFight(), this.enabledScope);
    await this.whileValid(screens.open('UI_ChapterDefeat', isLesson ? { backHandler: again } : {}));
    // The lesson goes on with its second fight, so the back button stays locked until that is set
    // up.
    if (isLesson) return;
    setDisabled(this.ui.btn_close, false);
    ports.open('UI_BOTTOMTIP', { type: 'soldier' });
  }

  /** The lesson's first fight is always lost. A story leads to the second one. */
  private startSecondFight(): void {
    const dramaGroup = GameData.DramaProxy.getChapterDramaTpl(0, 0, 1)?.end_story_group ?? 0;
    const backHandler = () => {
      // Set before `refresh`, which uses it to choose the armies and to keep the fallen on the
      // field.
      this.lessonFight = 1;
      this.refresh();
    };
    if (this.lessonFight === 0) ports.open('UI_GameDrama', { dramaGroup, dramaIsChapter: true, backHandler });
  }

  protected override onDisable(): void {
    // A hidden screen must not go on with the sounds and timers of a fight.
    this.round.end();
    super.onDisable();
  }
}
