/*
 * Lets the player send heroes one by one against the boss of a chapter until nothing is left of
 * him. The shared boss battle supplies the frame; the code here tells it who the enemy is, which
 * hero comes next, how an attack is sent and which result screen follows. ChapterProxy holds the
 * damage and the roster, and victory shows in the player's move to another chapter.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { chapterBossBody } from '../../game/paths';
import { attackerPicker } from '../../parts/attackerPicker';
import { battleHead } from '../../parts/battleParts';
import { bossBattle, type Enemy } from '../../parts/bossBattle';
import { Challenger } from '../../parts/Challenger';
import { footer, scene } from '../../ui/frames';
import { screens } from '../../ui/screens';
import { group, label, picture, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { use } from '../../widgets/piece';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ChapterBoss: object;
    UI_ChapterHeroSelect: object;
  }
}

const layout = scene('QVUIChapterBoss', {
  node_court: group(
    {
      img_court: picture('scene/lair', { centerX: 0, centerY: 0 }),
      img_boss: picture('', { size: [417, 670], x: 70, y: 110 }),
      btn_hero: use(Challenger, { x: -176, y: -192 }),
      shine: skin('haloRed', { size: [420, 420], x: 70, y: 220, hidden: true }),
      lab_damage: label('damage', '', { x: 70, y: 306, maxWidth: 560, hidden: true }),
    },
    { ...fillParent, upright: true },
  ),
  node_head: battleHead((share) => `${Math.round(100 * share)}%`),
  node_foot: footer({
    node_fighting: group(
      {
        img_fight: picture('icon/fight', { size: [48, 48], tint: 0xf0b93c, left: 0, centerY: 0 }),
        lab_fighting: label('numberOnLacquer', '', { left: 62, centerY: 0, align: 'start', maxWidth: 320 }),
      },
      { left: 28, centerY: 0, width: 382, height: 48 },
    ),
    btn_start: button('chapter_8', { right: 40, top: 18, width: 230 }),
  }),
});

/** The boss of a chapter. Each hero can attack once a day, and the damage stays. */
export class QVChapterBoss extends bossBattle('UI_ChapterBoss', layout) {
  /**
   * Fixed when the screen is created. After a victory the proxy is already in the next chapter,
   * while this screen must go on showing the beaten boss.
   */
  private readonly chapter = GameData.ChapterProxy.getCurChapter();
  protected override readonly noHeroLeft = 'chapter_16';
  protected override readonly fightsBack = true;
  /**
   * ChapterProxy sends CheckpointInit after it has taken a full S2C_CHAPTER_RET, so a refresh
   * finds the new position.
   */
  protected override changesWith = ['NEW_DAY_COME', 'CheckpointInit'] as const;
  /**
   * Keeps later refreshes from opening the victory screen again.
   */
  private isVictoryShown = false;

  protected override onOpened(): void {
    void screens.preload('UI_ChapterPass');
  }

  protected override get roster() {
    return GameData.ChapterProxy.roster;
  }

  /** Nothing is left of the boss if the player is in the next chapter already. */
  protected override get enemy(): Enemy {
    // The chapter id has to decide, because a stored bossHp of 0 stands for an untouched boss and
    // theRestOfBoss would then give full strength.
    const { curChapterId, theRestOfBoss } = GameData.ChapterProxy;
    const { id, bossHP, bossName, bossIcon } = this.chapter;
    return {
      left: curChapterId === id ? theRestOfBoss : 0,
      whole: bossHP,
      name: bossName,
      picture: chapterBossBody(bossIcon),
    };
  }

  /** Also celebrates the victory if the reply to the last attack was lost. */
  override refresh(): void {
    super.refresh();
    const hasFallen = GameData.ChapterProxy.curChapterId !== this.chapter.id;
    // During an attack the result is left to that attack. The damage of 0 is never displayed, as
    // the victory branch ignores it.
    if (hasFallen && !this.isAttacking && !this.isVictoryShown) this.showResult({ damage: 0 });
  }

  /** The weakest hero that can beat the boss, or else the strongest. */
  protected override nextHero(): number {
    return this.roster.getNextHero(this.enemy.left);
  }

  protected override choose(): void {
    ports.open('UI_ChapterHeroSelect');
  }

  protected override async attack(heroID: number) {
    // Computed before the request, since the reply changes what is left. A hero with 500 against a
    // remaining 300 deals 300.
    const damage = Math.min(this.fightingOf(heroID), this.enemy.left);
    const hasFallen = await GameData.ChapterProxy.requestAtkBoss(heroID);
    // Compares with undefined because false is a valid outcome: the attack counted, but the boss
    // still stands.
    return hasFallen === undefined ? undefined : { damage };
  }

  protected override showResult({ damage }: { damage: number }) {
    // Relies on the proxy having taken the reply already. Returns the id of the screen it opened.
    if (this.enemy.left > 0) {
      ports.open('UI_ChapterProcess', { value: damage });
      return 'UI_ChapterProcess';
    }
    this.isVictoryShown = true;
    GameData.SoundProxy.playSound(audioID.fight_success, this.scope);
    ports.open('UI_ChapterPass');
    return 'UI_ChapterPass';
  }

  protected override onDestroy(): void {
    super.onDestroy();
    // Otherwise the result of an attack could stay open without the battle beneath it.
    ports.close('UI_ChapterProcess');
  }
}

/** Chooses the next hero, or one to revive. */
export const QVChapterHeroSelect = attackerPicker('UI_ChapterHeroSelect', {
  node: 'QVUIChapterHeroSelect',
  // A function, so the proxy is looked up on use and not while the module loads.
  roster: () => GameData.ChapterProxy.roster,
  // Sends no attack, but hands the choice to the boss screen. Does nothing if that screen isn't
  // there.
  send: (heroID) => {
    const boss = screens.get('UI_ChapterBoss');
    if (boss instanceof QVChapterBoss) boss.setHero(heroID);
  },
});
