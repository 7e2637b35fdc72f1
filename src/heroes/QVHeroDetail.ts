import { attributeTypes } from '../core/attributes';
import { on } from '../core/hub';
import { ModuleID } from '../core/modules';
import { formatResourceNum, formatRewardResourceNum } from '../core/numbers';
import { heroPath, itemAndResourceIcon, peeragePath } from '../core/paths';
import { phrase } from '../core/phrases';
import { ports } from '../core/ports';
import { GameData } from '../core/services';
import { audioID } from '../core/soundIds';
import { play } from '../engine/clips';
import { HeroFace } from '../parts/HeroFace';
import { fullScreen } from '../ui/frames';
import { view } from '../ui/view';
import { badge } from '../widgets/badge';
import { clip, column, group, label, picture, row, skin } from '../widgets/build';
import { button } from '../widgets/button';
import { check } from '../widgets/check';
import { shine } from '../widgets/clips';
import { counter } from '../widgets/counter';
import { list } from '../widgets/list';
import { use } from '../widgets/piece';
import { progress } from '../widgets/progress';
import { tabs } from '../widgets/tabs';
import { AttributePlate } from './AttributePlate';
import type { HeroInfo } from './HeroInfo';
import { HeroListType } from './HeroProxy';
import { BooksPanel } from './panels/BooksPanel';
import { GiftsPanel } from './panels/GiftsPanel';
import { HalosPanel } from './panels/HalosPanel';
import { SkillsPanel } from './panels/SkillsPanel';

declare module '../core/ports' {
  interface ScreenParams {
    UI_HERODETAIL: { heroID: number };
  }
}

const panel = { centerX: 0, bottom: 0, hidden: true };

const layout = fullScreen(
  'QVUIHeroDetail',
  { title: 'heroList_3', ground: 'scene/room/study', help: ModuleID.Hero },
  {
    node_stage: clip(
      {
        img_light: picture('skin/halo', { size: [760, 760], centerX: -70, top: -40, opacity: 0 }),
        img_hero: picture('', { size: [493, 792], centerX: -70, top: 16 }),
      },
      { left: 0, right: 0, top: 104, bottom: 596 },
    ),
    btn_selectHero: button('halvix_36', { kind: 'quiet', small: true, left: 20, top: 122 }),
    list_attribute: column(
      {
        plate_force: use(AttributePlate),
        plate_brains: use(AttributePlate),
        plate_politics: use(AttributePlate),
        plate_charm: use(AttributePlate),
      },
      { right: 20, top: 176, gap: 12 },
    ),
    lab_attribute: label('captionOverPicture', '', { right: 20, top: 124, width: 330, align: 'end' }),
    btn_details: button('halvix_9', { kind: 'quiet', small: true, right: 20, top: 500, width: 190 }),
    node_name: row(
      {
        img_namePlate: skin('namePlate', { left: 0, right: 0, top: 0, bottom: 0 }),
        img_peerage: picture('', { size: [56, 56] }),
        lab_name: label('plate'),
        lab_lv: counter('numberOnLacquer'),
      },
      { left: 20, bottom: 612, gap: 12, padding: [18, 8] },
    ),
    node_heroes: clip(
      {
        img_well: skin('pill', { left: 0, right: 0, top: 0, bottom: 0 }),
        list_hero: list(HeroFace, { rows: 1, gap: 10, padding: 12, left: 12, right: 12, top: 4, bottom: 4 }),
      },
      { left: 12, right: 12, height: 112, bottom: 690, hidden: true },
    ),
    img_footer: skin('footer', { left: 0, right: 0, bottom: 464, height: 132 }),
    img_paper: skin('sheet', { left: 0, right: 0, bottom: 0, height: 466 }),
    node_money: row(
      { img_money: picture('', { size: [36, 36] }), lab_money: counter('numberOnLacquer') },
      { left: 24, bottom: 546, gap: 8 },
    ),
    lab_cost: label('noteOnLacquer', '', { right: 272, bottom: 548, align: 'end', width: 230 }),
    bar_progress: progress({ left: 24, bottom: 494, width: 424 }),
    check_ten: check('halvix_61', { right: 24, bottom: 536 }),
    btn_upgrade: button('halvix_11', { right: 20, bottom: 478, width: 228, small: true, sound: 'none' }),
    node_promote: group(
      { btn_promote: button('halvix_10', { width: 228, small: true }), badge_promote: badge() },
      { right: 20, bottom: 478, width: 228, height: 56 },
    ),
    lab_max: label('numberOnLacquer', 'halvix_32', { right: 40, bottom: 490 }),
    tab_panel: tabs(['halvix_13', 'halvix_14', 'halvix_59', 'halvix_15'], { bottom: 392, centerX: 0 }),
    item_book: use(BooksPanel, panel),
    item_skill: use(SkillsPanel, panel),
    item_gift: use(GiftsPanel, panel),
    nod_halo: use(HalosPanel, panel),
  },
);

/** One hero in his room: how strong he is, and everything that makes him stronger. */
export class QVHeroDetail extends view('UI_HERODETAIL', layout) {
  private heroID = 0;
  private level = 0;

  protected override on = on({
    S2C_HEROS_RET: () => this.refresh(),
    HeroAttributeChange: () => this.refresh(),
    HeroLevelUp: () => this.refresh(),
    ItemChange: (id) => id === 'money' && this.showCost(),
  });

  protected override taps = this.onTaps({
    btn_upgrade: () => this.levelUp(),
    btn_promote: () => ports.open('UI_HEROPEERAGEUP', { heroID: this.heroID }),
    btn_details: () => ports.open('UI_HEROTIP', { heroID: this.heroID }),
    btn_selectHero: () => {
      this.ui.node_heroes.active = !this.ui.node_heroes.active;
    },
  });

  private get hero(): HeroInfo | undefined {
    return GameData.HeroProxy.getHero(this.heroID);
  }

  private get panels() {
    const { item_book, item_skill, item_gift, nod_halo } = this.ui;
    return [item_book, item_skill, item_gift, nod_halo];
  }

  protected override onLoad(): void {
    super.onLoad();
    this.ui.tab_panel.onSelect = (index) => this.select(index);
    this.ui.lab_lv.format = (lv) => phrase('bookUpgrade_6', [lv]);
    this.ui.check_ten.caption.color = '#E0BE92';
    this.ui.img_money.path = itemAndResourceIcon('money');
    this.choose(this.params.heroID);
  }

  override start(): void {
    GameData.SoundProxy.playSound(this.hero?.template?.music_id ?? 0, this.scope);
  }

  /** Shows a hero, with his books first. */
  private choose(heroID: number): void {
    const { tab_panel: tab } = this.ui;
    this.heroID = heroID;
    this.level = 0;
    for (const each of this.panels) each.heroID = heroID;
    tab.badge(0).watch('BookLvUp2', { heroID });
    tab.badge(1).watch('SkillLvUp', { heroID });
    this.ui.badge_promote.watch('Peerage', { heroID });
    tab.showTab(3, (this.hero?.template?.fetter_id.length ?? 0) > 0);
    tab.select(0);
    this.select(0);
    this.refresh();
  }

  private select(index: number): void {
    for (const [at, each] of this.panels.entries()) each.active = at === index;
  }

  private levelUp(): void {
    const { hero } = this;
    if (!hero) return;
    GameData.TrainingProxy.levelUp(hero, this.ui.check_ten.isOn ? 10 : 1);
    this.refresh();
  }

  override refresh(): void {
    const { hero, ui } = this;
    if (!hero) return;
    const isSameHero = this.level > 0;
    const hasRisen = isSameHero && hero.heroLv > this.level;
    this.level = hero.heroLv;
    ui.img_hero.path = heroPath(hero.template?.icon ?? hero.heroID);
    ui.lab_name.text = hero.template?.name ?? '';
    ui.lab_lv.show(hero.heroLv, { ...(!isSameHero && { from: hero.heroLv }) });
    ui.img_peerage.active = hero.peerageLv > 1;
    ui.img_peerage.path = peeragePath(hero.peerageLv);
    ui.lab_attribute.say('share_7', [formatRewardResourceNum(hero.attribute)]);
    const plates = [ui.plate_force, ui.plate_brains, ui.plate_politics, ui.plate_charm];
    for (const [at, kind] of attributeTypes.entries()) {
      const isSpeciality = hero.template?.speciality_icon1.includes(kind) ?? false;
      plates[at]!.show(kind, hero.getAttribute(kind), isSpeciality, isSameHero);
    }
    if (hasRisen) this.celebrate();
    this.showCost();
    this.showHeroes();
    for (const each of this.panels) if (each.active) each.refresh();
  }

  private showCost(): void {
    const { hero, ui } = this;
    if (!hero) return;
    const { TrainingProxy, UserProxy } = GameData;
    const canUpgrade = TrainingProxy.canUpgrade(hero);
    const isTop = TrainingProxy.isMaxPeerageLv(hero);
    ui.lab_money.format = formatResourceNum;
    ui.lab_money.show(UserProxy.userInfo.money);
    if (canUpgrade)
      ui.lab_cost.say('halvix_12', { money: formatResourceNum(TrainingProxy.getCostMoney(hero)) });
    else ui.lab_cost.say('halvix_56', { money: 'MAX' });
    ui.bar_progress.show(hero.keepMoney, TrainingProxy.getUpLvCostNum(hero.heroLv));
    ui.btn_upgrade.active = canUpgrade;
    ui.check_ten.active = canUpgrade;
    ui.node_promote.active = !canUpgrade && !isTop;
    ui.lab_max.active = !canUpgrade && isTop;
  }

  private celebrate(): void {
    GameData.SoundProxy.playSound(audioID.up_success, this.scope);
    play(this.ui.img_light, shine);
  }

  private showHeroes(): void {
    this.ui.list_hero.show(GameData.HeroProxy.sorted(HeroListType.ID), (face, hero) => {
      face.show(hero, hero.heroID === this.heroID);
      face.onTap = () => this.choose(hero.heroID);
    });
  }
}
