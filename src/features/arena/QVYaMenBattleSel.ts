/*
 * Runs the loop of fights in a yamen series: it shows up to three enemies, opens a battle for the
 * one tapped, and ends the series with a result. The state is read from GameData.YaMenProxy, and
 * refresh copies it to the labels and cells. A tap leads to choose, or to fightAll for all fights
 * at once. While a fight or its result is on top, isFightShown holds back new records; the
 * backHandler handed to that screen clears the flag and calls handleRecord to catch up.
 * handleRecord then redraws, or opens the result and closes this screen.
 */
import { on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { fade, type MotionHandle, repeat, run, sequence } from '../../engine/motion';
import { heroAvatar, heroPath, peerageLvPath } from '../../game/paths';
import type { UserYamen } from '../../net/protocol/messages';
import { footer, scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, column, group, label, picture, row, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { progress } from '../../widgets/progress';
import { tones } from '../../widgets/roles';
import { several } from '../../widgets/several';
import { BonusKind } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_YaMenBattleSel: object;
  }
}

type Candidate = UserYamen['enemy_ready_hero'][number];

/**
 * The empty paths are filled in by Rival.show, and cardFrame-1 is the lowest frame its clamping
 * can give.
 */
const rival = group(
  {
    img_light: picture('scene/yamen/called', { centerX: 0, top: 4 }),
    node_screen: clip(
      { img_rank: picture('', fillParent) },
      { centerX: 0, top: 24, width: 208, height: 310, shape: { radius: 14 } },
    ),
    img_frame: skin('cardFrame-1', { centerX: 0, top: 20, width: 216, height: 318 }),
    img_avatar: picture('', { size: [252, 315], centerX: 0, top: 12 }),
    img_desk: picture('scene/yamen/desk', { centerX: 0, top: 272 }),
  },
  { width: 228, height: 420 },
);

/**
 * Length of each half of the blink: 0.5 to fade out and 0.5 to fade in, so a full cycle takes 1.
 */
const blink = 0.5;

/** An enemy that can be challenged. */
class Rival extends piece(rival) {
  /**
   * Kept so that pressed can stop the running blink before it starts another.
   */
  private blinkMotion: MotionHandle | undefined;

  show({ hero_id, peerage_lv }: Candidate): void {
    const { ui } = this;
    // A hero without a template uses its own ID as the icon.
    const icon = GameData.HeroProxy.getHeroTemplate(hero_id)?.icon ?? hero_id;
    ui.img_rank.path = peerageLvPath(peerage_lv);
    // Frames are limited to 1 to 6: level 0 gives cardFrame-1, level 4 gives cardFrame-4 and level
    // 9 gives cardFrame-6. The rank picture above takes the level unlimited.
    ui.img_frame.path = `skin/cardFrame-${Math.min(6, Math.max(1, peerage_lv))}`;
    ui.img_avatar.path = heroAvatar(icon);
  }

  /**
   * Starts the blink by treating the cell as released, since pressed is the one place that creates
   * the motion.
   */
  protected override onEnable(): void {
    super.onEnable();
    this.pressed(false);
  }

  /** Stops blinking while pressed. */
  protected override pressed(isDown: boolean): void {
    const { img_light } = this.ui;
    this.blinkMotion?.stop();
    // A stopped fade can leave the light half transparent, so it is set back to full before it is
    // held or blinks again.
    img_light.opacity = 255;
    if (!isDown)
      this.blinkMotion = run(
        this.enabledScope,
        repeat(sequence(fade(img_light, blink, 0), fade(img_light, blink, 255))),
      );
  }
}

/**
 * The caption's 216 and the 92 of bonus add up to 308, the width of the hero's name and health bar
 * in node_hero.
 */
const caption = (key: string) => label('body', key, { width: 216, align: 'start' });
const bonus = () => label('number', '', { width: 92, align: 'end', color: tones.good });

/**
 * Empty texts and paths are filled in by refresh. The count of 3 in node_rivals belongs with the
 * slice(0, 3) there, so change both together.
 */
const layout = scene('QVYaMenBattleSel', {
  node_stage: clip(
    {
      img_hall: picture('scene/yamen/hall', { size: [936, 2210], centerX: 0, centerY: 160 }),
      img_sunlight: halo({ size: 1000, centerX: 0, centerY: 330, opacity: 110 }),
      node_rivals: several(Rival, { count: 3, name: 'node_enemy', centerX: 0, centerY: 196, gap: 8 }),
      img_crowd: picture('scene/yamen/crowd', { right: -14, bottom: 0 }),
      img_hero: picture('', { size: [622, 1000], centerX: -180, bottom: -424 }),
    },
    { left: 0, right: 0, top: 112, bottom: 112 },
  ),
  node_enemy: group(
    {
      img_header: skin('bar', fillParent),
      lab_enemyName: label('title', '', { left: 24, top: 14, align: 'start', maxWidth: 580 }),
      lab_enemyNum: label('noteOnLacquer', '', { left: 24, bottom: 16, align: 'start', maxWidth: 580 }),
      btn_close: pictureButton('skin/close', { right: 18, centerY: 0 }),
    },
    { left: 0, right: 0, top: 0, height: 112 },
  ),
  node_hero: column(
    {
      img_paper: skin('strip', fillParent),
      lab_heroName: label('name', '', { width: 308, align: 'start' }),
      node_strength: row(
        {
          lab_heroLv: label('note'),
          lab_qualCaption: label('note', 'yamen_19'),
          lab_qual: label('smallNumber'),
        },
        { gap: 10 },
      ),
      node_attack: row({ lab_attackCaption: caption('yamen_20'), lab_attack: bonus() }),
      node_skill: row({ lab_skillCaption: caption('yamen_21'), lab_skill: bonus() }),
      bar_hp: progress({ width: 308, kind: 'ours', numbers: true }),
    },
    { right: 16, bottom: 136, padding: [24, 22], gap: 8, across: 'start' },
  ),
  node_streak: row(
    { img_streak: skin('badgeCount', fillParent), lab_streak: label('smallButton') },
    { right: 8, bottom: 380, padding: [18, 4], hidden: true },
  ),
  node_footer: footer({
    lab_myName: label('title', '', { left: 24, top: 16, align: 'start', maxWidth: 240 }),
    lab_myScore: label('noteOnLacquer', '', { left: 24, bottom: 14, align: 'start', maxWidth: 240 }),
    btn_bonus: button('yamen_128', { kind: 'secondary', right: 232, centerY: 0, width: 196 }),
    btn_oneKey: button('yamen_127', { kind: 'quiet', right: 20, centerY: 0, width: 196 }),
  }),
});

/** Chooses the next enemy, until the series is over. */
export class QVYaMenBattleSel extends view('UI_YaMenBattleSel', layout) {
  /**
   * Name and hero are read once, when the screen is created, so the result shown at the end
   * doesn't depend on what the proxy holds by then.
   */
  private readonly enemyName = GameData.YaMenProxy.enemy.name;
  private readonly heroID = GameData.YaMenProxy.heroID;
  /** Whether a fight is shown on top. New records are applied afterwards. */
  private isFightShown = false;

  /**
   * S2C_YAMEN_RET is not listed here but goes to handleRecord, because a new record may have to
   * wait behind a fight or may end the series.
   */
  protected override readonly changesWith = ['S2C_YAMEN_EXTRA_ATTR_RET'] as const;
  protected override on = on({ S2C_YAMEN_RET: () => this.handleRecord() });
  protected override taps = this.onTaps({
    btn_bonus: () => this.openTempAttUI(),
    btn_oneKey: () => void this.fightAll(),
  });

  override refresh(): void {
    const { ui } = this;
    const { YaMenProxy, HeroProxy, UserProxy, VipProxy } = GameData;
    const { record, enemy } = YaMenProxy;
    // Without a record, hero 0 is looked up; the check below returns if there is no record or no
    // hero.
    const hero = HeroProxy.getHero(record?.fight_hero_id ?? 0);
    const canFightAll = VipProxy.getVipInfo()?.once_catch ?? false;
    // Set before that check, so the button's state is right even while there is no record.
    ui.btn_oneKey.enable(canFightAll, 'yamen_117', { num: VipProxy.getOnceCatchOpenLv() });
    if (!record || !hero) return;
    ui.lab_enemyName.say('yamen_15', { name: enemy.name, num: enemy.score });
    ui.lab_enemyNum.say('yamen_17', [enemy.left, enemy.heroes]);
    // The tap handler is replaced at each refresh, so that it refers to the enemy now in the cell
    // and to its place in the record's list.
    ui.node_rivals.show(record.enemy_ready_hero.slice(0, 3), (cell, candidate, at) => {
      cell.show(candidate);
      cell.onTap = () => void this.choose(candidate, at);
    });
    ui.img_hero.path = heroPath(hero.template?.icon ?? hero.heroID);
    ui.lab_heroName.text = hero.template?.name ?? '';
    ui.lab_heroLv.say('yamen_18', { num: hero.heroLv });
    ui.lab_qual.text = String(hero.getHeroAptitude());
    ui.lab_attack.text = `+${YaMenProxy.bonus(BonusKind.Attack)}%`;
    ui.lab_skill.text = `+${YaMenProxy.bonus(BonusKind.Skill)}%`;
    ui.bar_hp.show(record.hero_hp, record.hero_base_hp);
    ui.lab_myName.text = UserProxy.userInfo.name;
    ui.lab_myScore.say('yamen_36', { num: record.scores });
    ui.node_streak.active = YaMenProxy.victories > 0;
    ui.lab_streak.say('yamen_115', { num: YaMenProxy.victories });
  }

  openTempAttUI(): void {
    ports.open('UI_YaMenTempAtt');
  }

  /**
   * True only before the first victory of a series and without a bonus, for example with 10 of 10
   * enemies left. With 9 of 10 left it is false, so the warning no longer appears.
   */
  private get isUnprepared(): boolean {
    const { hasBonus, enemy } = GameData.YaMenProxy;
    return !hasBonus && enemy.left === enemy.heroes;
  }

  /**
   * Opens the battle with one enemy, after a warning if the player is unprepared. Unless that
   * warning is confirmed while the screen is still valid, nothing changes.
   */
  private async choose(candidate: Candidate, index: number): Promise<void> {
    if (this.isUnprepared && !(await this.whileValid(ports.alert('yamen_81', { cancel: true })))) return;
    // From here on records are ignored until backHandler runs, so the battle screen must be given
    // one.
    this.isFightShown = true;
    // Counted before the battle, as handleFightEnd detects a victory by comparing with this
    // number.
    const { victories } = GameData.YaMenProxy;
    const backHandler = () => this.handleFightEnd(victories);
    ports.open('UI_YaMenBattle', { hero_data: { ...candidate, index }, backHandler });
  }

  /** Offers bonuses after a victory. */
  private handleFightEnd(before: number): void {
    this.isFightShown = false;
    // Applies the record that was held back, which may end the series and close this screen.
    this.handleRecord();
    const { victories, isFighting, hidesOffers } = GameData.YaMenProxy;
    // With 2 victories before and 3 now, the fight was won. Checking isFighting keeps the offer
    // from covering the result of a finished series.
    if (victories > before && isFighting && !hidesOffers) this.openTempAttUI();
  }

  /**
   * Asks for confirmation, has the proxy fight all remaining enemies and shows the total in one
   * toast.
   */
  private async fightAll(): Promise<void> {
    const { YaMenProxy } = GameData;
    const note = this.isUnprepared ? 'yamen_102' : 'yamen_101';
    if (!(await this.whileValid(ports.alert('yamen_103', { cancel: true, note })))) return;
    // Read before the request, so the name doesn't depend on the state it leaves behind.
    const heroName = YaMenProxy.fighter?.template?.name ?? '';
    // Set before the request, so that a record arriving with the answer can't redraw or close this
    // screen ahead of the toast.
    this.isFightShown = true;
    const spoils = await this.whileValid(YaMenProxy.fightAll());
    const backHandler = () => {
      this.isFightShown = false;
      this.handleRecord();
    };
    // Without spoils there is no toast to call the handler later, so it runs at once and releases
    // the flag.
    if (!spoils) backHandler();
    else
      ports.open('UI_YaMenToast', {
        isWin: spoils.victories > 0,
        oneBattle: true,
        heroName,
        spoils,
        backHandler,
      });
  }

  /** Refreshes the screen, or shows the result when the series is over. */
  private handleRecord(): void {
    const { YaMenProxy } = GameData;
    if (this.isFightShown) return;
    if (YaMenProxy.isFighting) {
      this.refresh();
      return;
    }
    // Stops further records from opening the result a second time.
    this.isFightShown = true;
    ports.close('UI_YaMenTempAtt');
    ports.open('UI_YaMenBtReady', {
      winType: YaMenProxy.outcome,
      heroName: this.enemyName,
      rankHeroID: this.heroID,
    });
    // Must come after the outcome has been read for the result above.
    YaMenProxy.forgetSeries();
    this.close();
  }
}
