import { on } from '../../core/hub';
import { formatResourceNum } from '../../core/numbers';
import { chapterBossBody } from '../../core/paths';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { waits } from '../../core/waits';
import { switchOff } from '../../engine/grey';
import { fade, run } from '../../engine/motion';
import { time } from '../../engine/time';
import { attackerPicker } from '../../parts/attackerPicker';
import { Challenger } from '../../parts/Challenger';
import { footer, scene } from '../../ui/frames';
import { screens } from '../../ui/screens';
import { view } from '../../ui/view';
import { group, label, picture, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { counter } from '../../widgets/counter';
import { whole } from '../../widgets/part';
import { use } from '../../widgets/piece';
import { progress } from '../../widgets/progress';
import { beckon } from './motions';

const layout = scene('QVUIChapterBoss', {
  node_court: group(
    {
      img_court: picture('scene/lair', { centerX: 0, centerY: 0 }),
      img_boss: picture('', { size: [417, 670], x: 70, y: 110 }),
      btn_hero: use(Challenger, { x: -176, y: -192 }),
      shine: skin('haloRed', { size: [420, 420], x: 70, y: 220, hidden: true }),
      sp_fly_blood: label('damage', '', { x: 70, y: 306, maxWidth: 560, hidden: true }),
    },
    { ...whole, upright: true },
  ),
  node_head: group(
    {
      img_bar: skin('bar', whole),
      node_title: group(
        {
          img_plate: skin('plate', whole),
          lab_name: label('title', '', { centerX: 0, centerY: 0, width: 300 }),
        },
        { centerX: 0, top: 10, width: 420, height: 76 },
      ),
      progress_hp: progress({ kind: 'foe', width: 560, centerX: 0, top: 98 }),
      lab_hp: counter('overPicture', {
        format: (share) => `${Math.round(100 * share)}%`,
        centerX: 0,
        top: 98,
      }),
      btn_close: pictureButton('skin/close', { right: 18, top: 16 }),
    },
    { left: 0, right: 0, top: 0, height: 146 },
  ),
  node_foot: footer({
    img_fight: picture('icon/fight', { size: [48, 48], tint: 0xf0b93c, left: 28, centerY: 0 }),
    lab_fighting: label('numberOnLacquer', '', { left: 90, centerY: 0, align: 'start', maxWidth: 320 }),
    btn_start: button('chapter_8', { right: 40, top: 18, width: 230 }),
  }),
});

/** The boss of a chapter. Heroes attack him one after the other, each once a day; what he has lost stays lost. */
export class QVChapterBoss extends view('UI_ChapterBoss', layout) {
  private readonly chapter = GameData.ChapterProxy.getCurChapter();
  private heroID = 0;
  private isAttacking = false;

  protected override on = on({
    NEW_DAY_COME: () => {
      if (!this.isAttacking) this.nextHero();
    },
  });

  protected override taps = this.onTaps({
    btn_start: () => this.attack(),
    btn_hero: () => {
      if (!this.isAttacking) ports.open('UI_ChapterHeroSelect');
    },
  });

  protected override onLoad(): void {
    super.onLoad();
    const { ui, chapter } = this;
    ui.img_boss.path = chapterBossBody(chapter.bossIcon);
    ui.lab_name.text = chapter.bossName;
    run(ui.btn_start.scope, beckon(ui.btn_start));
  }

  protected override onOpened(): void {
    void screens.preload('UI_ChapterProcess');
    void screens.preload('UI_ChapterPass');
  }

  override refresh(): void {
    this.nextHero();
  }

  /** Puts a hero before the boss; without one, whoever can finish him with the least effort. */
  nextHero(heroID = this.bestHero): void {
    const { ui } = this;
    this.heroID = heroID;
    ui.btn_hero.show(heroID);
    this.showHealth();
    ui.lab_fighting.say('chapter_7', { num: formatResourceNum(this.fighting) });
  }

  private get bestHero(): number {
    const { roster, theRestOfBoss } = GameData.ChapterProxy;
    return roster.getNextHero(theRestOfBoss);
  }

  private get fighting(): number {
    return GameData.HeroProxy.getHero(this.heroID)?.fighting ?? 0;
  }

  private async attack(): Promise<void> {
    const { ChapterProxy, SoundProxy } = GameData;
    const { ui, heroID } = this;
    if (!heroID) {
      ports.toast('chapter_16');
      return;
    }
    const damage = Math.min(this.fighting, ChapterProxy.theRestOfBoss);
    // Whoever leaves now would miss who comes after a fallen boss.
    this.setAttacking(true);
    SoundProxy.playSound(audioID.start, this.scope);
    const answer = ChapterProxy.requestAtkBoss(heroID);
    await ui.btn_hero.runTo(ui.img_boss);
    const hasFallen = await this.whileHere(waits.until(answer));
    if (hasFallen !== undefined) await this.showBlow(damage, hasFallen);
    switchOff(ui.btn_close, false);
    if (hasFallen) {
      ports.open('UI_ChapterPass');
      return;
    }
    this.setAttacking(false);
    this.nextHero();
    if (hasFallen === false) ports.open('UI_ChapterProcess', { value: damage });
  }

  private setAttacking(isAttacking: boolean): void {
    this.isAttacking = isAttacking;
    this.ui.btn_start.active = !isAttacking;
    switchOff(this.ui.btn_close, isAttacking);
  }

  private showBlow(damage: number, hasFallen: boolean): Promise<void> {
    const { SoundProxy } = GameData;
    const { ui } = this;
    SoundProxy.playSound(audioID.raidHit, this.scope);
    ui.btn_hero.strike(ui.shine, ui.sp_fly_blood, damage);
    this.showHealth();
    if (hasFallen) {
      SoundProxy.playSound(audioID.fight_success, this.scope);
      run(ui.img_boss.scope, fade(ui.img_boss, 0.5, 0));
    }
    return time.wait(0.7, this.scope);
  }

  /** What is left of the boss; nothing when the player has gone on to the next chapter. */
  private showHealth(): void {
    const { curChapterId, theRestOfBoss } = GameData.ChapterProxy;
    const left = curChapterId === this.chapter.id ? theRestOfBoss / this.chapter.bossHP : 0;
    this.ui.lab_hp.show(left);
    this.ui.progress_hp.show(left, 1, 0.2);
  }

  protected override onDestroy(): void {
    super.onDestroy();
    ports.close('UI_ChapterProcess');
  }
}

/** The hero who goes next, or one who is to be revived. */
export const QVChapterHeroSelect = attackerPicker('UI_ChapterHeroSelect', {
  node: 'QVUIChapterHeroSelect',
  roster: () => GameData.ChapterProxy.roster,
  send: (heroID) => {
    const boss = screens.get('UI_ChapterBoss');
    if (boss instanceof QVChapterBoss) boss.nextHero(heroID);
  },
});
