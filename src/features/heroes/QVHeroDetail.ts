/*
 * Shows one hero at a time, with attributes, level and four pages of which one is visible.
 * `choose` is the single way to switch heroes: it hands the new ID to the pages, the strip and the
 * level panel, returns to the first tab and refreshes. After that, `refresh` redraws the view and
 * passes the call on to the parts that are active. `levelUp` changes the hero first and animates
 * afterwards, with `isPlaying` holding back taps until the last animation has ended.
 */
import { formatRewardResourceNum } from '../../core/numbers';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { play } from '../../engine/clips';
import { attributeTypes } from '../../game/attributes';
import { ModuleID } from '../../game/modules';
import { heroPath, peeragePath } from '../../game/paths';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, column, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { shine, stamp } from '../../widgets/clips';
import { counter } from '../../widgets/counter';
import { fillParent } from '../../widgets/part';
import { use } from '../../widgets/piece';
import { tabs } from '../../widgets/tabs';
import { AttributePlate } from './AttributePlate';
import type { HeroInfo } from './HeroInfo';
import { BooksPanel } from './panels/BooksPanel';
import { GiftsPanel } from './panels/GiftsPanel';
import { HalosPanel } from './panels/HalosPanel';
import { HeroStrip } from './panels/HeroStrip';
import { LevelPanel } from './panels/LevelPanel';
import { SkillsPanel } from './panels/SkillsPanel';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_HERODETAIL: { heroID: number };
  }
}

/**
 * Placement shared by the four pages. They lie in the same spot and start hidden, until `showPage`
 * reveals one.
 */
const page = { centerX: 0, bottom: 0, hidden: true };

const layout = fullScreen(
  'QVUIHeroDetail',
  { title: 'heroList_3', background: 'scene/room/study', help: ModuleID.Hero },
  {
    node_stage: clip(
      {
        img_light: picture('skin/halo', { size: [760, 760], centerX: -70, top: -40, opacity: 0 }),
        img_hero: picture('', { size: [493, 792], centerX: -70, top: 16 }),
      },
      { left: 0, right: 0, top: 104, bottom: 596 },
    ),
    btn_selectHero: button('halvix_36', { kind: 'quiet', small: true, left: 20, top: 122 }),
    lab_attribute: label('captionOverPicture', '', { right: 20, top: 124, width: 330, align: 'end' }),
    list_attribute: column(
      {
        plate_force: use(AttributePlate),
        plate_brains: use(AttributePlate),
        plate_politics: use(AttributePlate),
        plate_charm: use(AttributePlate),
      },
      { right: 20, top: 176, gap: 12 },
    ),
    btn_details: button('halvix_9', { kind: 'quiet', small: true, right: 20, top: 500, width: 190 }),
    node_name: row(
      {
        img_namePlate: skin('namePlate', fillParent),
        img_peerage: picture(),
        lab_name: label('plate'),
        lab_lv: counter('numberOnLacquer', { format: (lv) => phrase('halvix_7', { lv }) }),
      },
      { left: 20, bottom: 612, gap: 12, padding: [18, 8] },
    ),
    node_heroes: use(HeroStrip, { centerX: 0, bottom: 690, hidden: true }),
    node_level: use(LevelPanel, { centerX: 0, bottom: 464 }),
    btn_upgrade: button('halvix_11', { right: 20, bottom: 478, width: 228, small: true, sound: 'none' }),
    img_paper: skin('sheet', { left: 0, right: 0, bottom: 0, height: 466 }),
    tab_panel: tabs(['halvix_13', 'halvix_14', 'halvix_59', 'halvix_15'], { bottom: 392, centerX: 0 }),
    item_book: use(BooksPanel, page),
    item_skill: use(SkillsPanel, page),
    item_gift: use(GiftsPanel, page),
    item_halo: use(HalosPanel, page),
  },
);

/** A hero's attributes, and everything that raises them. */
export class QVHeroDetail extends view('UI_HERODETAIL', layout) {
  /**
   * The hero on show. It starts as the parameter of the view but changes with the strip, so the
   * code after loading reads this field and not `params`.
   */
  private heroID = 0;
  /**
   * True from the choice of a hero until the next refresh. The level is then set at once, since
   * counting from the level of the previous hero would mean nothing.
   */
  private isNew = true;
  /** True while new levels are animated. Taps on the button and on the other heroes are ignored then. */
  private isPlaying = false;

  protected override changesWith = ['S2C_HEROS_RET', 'HeroAttributeChange'] as const;

  protected override taps = this.onTaps({
    btn_upgrade: () => this.levelUp(),
    btn_details: () => ports.open('UI_HEROTIP', { heroID: this.heroID }),
    btn_selectHero: () => {
      this.ui.node_heroes.active = !this.ui.node_heroes.active;
    },
  });

  /**
   * Looked up at each use, so it follows `heroID`. It is undefined for a hero that the player
   * doesn't have.
   */
  private get hero(): HeroInfo | undefined {
    return GameData.HeroProxy.getHero(this.heroID);
  }

  /**
   * The order must match the captions of `tab_panel`, because `showPage` compares the index of the
   * tab with the position in this list.
   */
  private get pages() {
    const { item_book, item_skill, item_gift, item_halo } = this.ui;
    return [item_book, item_skill, item_gift, item_halo];
  }

  protected override onLoad(): void {
    super.onLoad();
    // The handlers are in place before the first hero is chosen, and `choose` then does the first
    // refresh.
    this.ui.tab_panel.onSelect = (index) => this.showPage(index);
    this.ui.node_heroes.onChoose = (heroID) => this.isPlaying || this.choose(heroID);
    this.choose(this.params.heroID);
  }

  override start(): void {
    // Played once, for the hero that the view was opened with. Choosing another hero in the strip
    // doesn't come through here.
    GameData.SoundProxy.playSound(this.hero?.template?.music_id ?? 0, this.scope);
  }

  /** Shows a hero, starting with the books. */
  private choose(heroID: number): void {
    const { tab_panel: tab, node_heroes: strip, node_level: level } = this.ui;
    this.heroID = heroID;
    this.isNew = true;
    // Hidden pages get the ID too, so each already has the right hero when its tab is selected.
    for (const page of this.pages) page.heroID = heroID;
    strip.chosen = heroID;
    level.show(heroID);
    tab.badge(0).watch('BookLvUp2', { heroID });
    tab.badge(1).watch('SkillLvUp', { heroID });
    // The tab of the last page is shown only for heroes whose template lists at least one
    // `fetter_id`.
    tab.showTab(3, (this.hero?.template?.fetter_id.length ?? 0) > 0);
    tab.select(0);
    // Sets the first page directly, without relying on `select` to report the change.
    this.showPage(0);
    this.refresh();
  }

  /**
   * Makes one page active and the others inactive. This also decides which page `refresh` reaches.
   */
  private showPage(index: number): void {
    for (const [at, page] of this.pages.entries()) page.active = at === index;
  }

  private async levelUp(): Promise<void> {
    const { hero, ui } = this;
    if (this.isPlaying || !hero) return;
    // The level is copied before the call. `hero` is read again below, and the difference tells
    // how many levels were gained.
    const { heroLv } = hero;
    const { step } = ui.node_level;
    GameData.TrainingProxy.levelUp(hero.heroID, step);
    this.changed();
    const gained = hero.heroLv - heroLv;
    this.isPlaying = true;
    // A step of 1 plays the animation once per level gained. A larger step plays it at most once,
    // so ten levels at a time don't mean ten animations. With nothing gained, the loop doesn't
    // run.
    for (let left = step > 1 ? Math.min(1, gained) : gained; left > 0; left--) await this.animateLevelUp();
    this.isPlaying = false;
  }

  override refresh(): void {
    const { hero, ui } = this;
    if (!hero) return;
    ui.img_hero.path = heroPath(hero.template?.icon ?? hero.heroID);
    // Rank 1 has no badge. It appears from rank 2.
    ui.img_peerage.active = hero.peerageLv > 1;
    ui.img_peerage.path = peeragePath(hero.peerageLv);
    ui.lab_name.text = hero.template?.name ?? '';
    // Without options, the counter moves in its usual way. For a hero just chosen, the duration is
    // 0.
    ui.lab_lv.show(hero.heroLv, this.isNew ? { seconds: 0 } : {});
    this.isNew = false;
    ui.lab_attribute.say('share_7', [formatRewardResourceNum(hero.attribute)]);
    const plates = [ui.plate_force, ui.plate_brains, ui.plate_politics, ui.plate_charm];
    // The plates are matched to `attributeTypes` by position, so both orders must agree and there
    // must be a plate for each type.
    for (const [at, kind] of attributeTypes.entries()) plates[at]!.show(hero, kind);
    ui.btn_upgrade.active = GameData.TrainingProxy.canUpgrade(hero.heroID);
    // Inactive parts are skipped: the pages behind the other tabs, and the strip while it is
    // closed.
    for (const each of [ui.node_level, ui.node_heroes, ...this.pages]) if (each.active) each.refresh();
  }

  /** The bar fills, a light flashes, and the number is stamped on its plate. */
  private async animateLevelUp(): Promise<void> {
    const { img_light: light, lab_lv: number, node_level: level } = this.ui;
    GameData.SoundProxy.playSound(audioID.up_success, this.scope);
    play(light, shine);
    play(number, stamp);
    // Only the filling of the bar is awaited. It sets the pace of repeated levels, while the flash
    // and the stamp run beside it.
    await level.fillUp();
  }
}
