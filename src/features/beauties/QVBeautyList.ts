/*
 * Shows three tabs: the player's beauties, those still to be met, and the grades. Under the first
 * tab a footer sends greetings or refills stamina. onLoad wires the parts, showTab picks the
 * visible page, and refresh fills both lists whichever tab is open. A greeting runs from greet
 * either to the quick results or through showGreeted, which scrolls to the card before the
 * greeting opens. The list that marks beauties as new is shared with BeautyProxy and gets emptied
 * on a tab change, on opening a beauty and when the screen ends.
 */
import { on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { call, run, scale, wait } from '../../engine/motion';
import { pictures } from '../../engine/pictures';
import { Scope } from '../../engine/scope';
import { ModuleID } from '../../game/modules';
import type { GreetingResult } from '../../net/protocol/messages';
import { blockTouches } from '../../ui/block';
import { footer, fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { label, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { check } from '../../widgets/check';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { use } from '../../widgets/piece';
import { refillLabel } from '../../widgets/refillLabel';
import { tabs } from '../../widgets/tabs';
import { BeautyCard } from './BeautyCard';
import type { BeautyInfo } from './BeautyInfo';
import { GradesPage } from './GradesPage';
import { picturesOf } from './QVBeautyGreeting';
import { beautyTemplates } from './tables';

/**
 * Adds this screen's name to the shared table of screen parameters, so that its name and
 * parameters are type-checked. It needs no particular fields.
 */
declare module '../../core/ports' {
  interface ScreenParams {
    UI_BeautyList: object;
  }
}

const cards = { gap: 16, padding: 8, left: 0, right: 0, top: 196 };
/**
 * The distance from the top of one card to the next: 208 + 16 = 224. showGreeted counts on it and
 * uses the same 208, so both must follow the height of the card.
 */
const cardStep = 208 + cards.gap;

/**
 * Some parts share one place and take turns: btn_quick with btn_add, depending on stamina, and
 * tog_quick with lab_vip, depending on the VIP level. If both of a pair were active, they would
 * cover each other.
 */
const layout = fullScreen(
  'QVUIBeautyList',
  { title: 'homeTip_23', help: ModuleID.Beauty },
  {
    img_hills: skin('hills', { bottom: 112, centerX: 0 }),
    tab_kind: tabs(['homeTip_24', 'homeTip_25', 'homeTip_26'], { top: 122, centerX: 0 }),
    sv_beauty: list(BeautyCard, { ...cards, bottom: 112, empty: 'item_20' }),
    sv_unmet: list(BeautyCard, { ...cards, bottom: 0, hidden: true, empty: 'beauty_70' }),
    node_grades: use(GradesPage, { ...fillParent, top: 196, hidden: true }),
    node_normal: footer({
      tog_quick: check('beauty_20', { role: 'plate', maxWidth: 220, left: 20, centerY: 2 }),
      lab_vip: label('noteOnLacquer', '', { left: 28, centerY: 2, width: 270, align: 'start', lines: 2 }),
      btn_quick: button('beauty_22', { right: 24, bottom: 18, width: 372 }),
      btn_add: button('manage_10', { kind: 'secondary', right: 24, bottom: 18, width: 372, hidden: true }),
      node_left: row(
        {
          img_pill: skin('pill', fillParent),
          lab_stamina: refillLabel('numberOnLacquer', { some: 'beauty_19', none: 'beauty_21' }),
        },
        { right: 90, bottom: 98, height: 44, padding: [24, 0] },
      ),
      node_childless: row(
        {
          img_strip: skin('toast', fillParent),
          lab_childless: label('noteOnLacquer', 'homeTip_21', { maxWidth: 640 }),
        },
        { centerX: 0, bottom: 154, height: 48, padding: [24, 0], hidden: true },
      ),
    }),
  },
);

/** The player's beauties, those not met yet, and the grades. */
export class QVBeautyList extends view('UI_BeautyList', layout) {
  /** For the sound of the list. Ends before a beauty's own sound starts. */
  private readonly soundScope = new Scope();

  protected override changesWith = ['BeautyChange', 'VipChange', 'ItemChange', 'FeatureHasUnlocked'] as const;
  /**
   * Opening the rules clears the new marks as well, though this screen stays open.
   */
  protected override on = on({
    OnViewOpened: (id) => id === 'UI_RULE' && this.clearNew(),
  });
  protected override taps = this.onTaps({
    btn_quick: () => void this.greet(),
    btn_add: () => void GameData.GreetingProxy.requestAddStamina(this.isQuick),
  });

  protected override onLoad(): void {
    super.onLoad();
    const { tab_kind, tog_quick, lab_stamina, btn_quick, btn_add, node_childless } = this.ui;
    tog_quick.onChange = (isOn) => {
      node_childless.active = isOn;
    };
    tab_kind.onSelect = (tab) => this.showTab(tab);
    // Tabs count from 0, so 2 is the grades tab, as in showTab and in the enable call of refresh.
    tab_kind.badge(2).watch('BeautyGrade');
    lab_stamina.onTurn = (hasSome) => {
      btn_quick.active = hasSome;
      btn_add.active = !hasSome;
    };
    // Comes after onTurn is set, so that a turn reported by this first call reaches the handler
    // and the right one of the two buttons shows.
    lab_stamina.show(GameData.GreetingProxy.stamina);
  }

  override start(): void {
    // soundScope stands apart from the screen's scope, so that open can end it early. This line
    // ties it back, and the sound also ends when the screen goes without a beauty being opened.
    this.scope.add(() => this.soundScope.end());
    // Beauties that have been seen aren't new any more.
    this.scope.add(() => {
      GameData.BeautyProxy.newBeauty.length = 0;
    });
    GameData.SoundProxy.playSound(audioID.wife, this.soundScope);
  }

  /**
   * A toggle that is hidden for want of VIP level doesn't count, even if it is still switched on.
   */
  private get isQuick(): boolean {
    const { tog_quick } = this.ui;
    return tog_quick.active && tog_quick.isOn;
  }

  /** Exiled beauties come last. */
  private get beauties(): BeautyInfo[] {
    // Filtering twice keeps the proxy's order within both halves: A, B exiled, C becomes A, C, B.
    // showGreeted looks up a card's place in this same order, so list and lookup must both use
    // this getter.
    const all = [...GameData.BeautyProxy.beautyInfos.values()];
    return [...all.filter(({ isExile }) => !isExile), ...all.filter(({ isExile }) => isExile)];
  }

  private showTab(tab: number): void {
    const { sv_beauty, sv_unmet, node_grades, node_normal } = this.ui;
    sv_beauty.active = tab === 0;
    node_normal.active = tab === 0;
    sv_unmet.active = tab === 1;
    node_grades.active = tab === 2;
    this.clearNew();
    sv_beauty.scrollTo({ y: 0 });
  }

  /**
   * Empties the shared array in place, so others that hold it see the change too, then refreshes
   * to redraw the cards.
   */
  private clearNew(): void {
    GameData.BeautyProxy.newBeauty.length = 0;
    this.refresh();
  }

  /**
   * The list's sound has to end before the beauty's screen opens, because that screen plays her
   * own.
   */
  private open(id: number): void {
    this.soundScope.end();
    ports.open('UI_Beauty', { id });
    this.clearNew();
  }

  override refresh(): void {
    const { ui } = this;
    const { BeautyProxy, GradeProxy, GreetingProxy, UserProxy, VipProxy } = GameData;
    ui.tab_kind.enable(2, GradeProxy.isOpen, 'beauty_68', [GradeProxy.limit]);
    ui.sv_beauty.show(this.beauties, (card, beauty) => {
      card.showOwned(beauty);
      card.onTap = () => this.open(beauty.id);
    });
    // Leaves out templates with show_type 0 and beauties the player already has.
    const unmet = beautyTemplates.all.filter(
      ({ beauty_id, show_type }) => show_type !== 0 && !BeautyProxy.getBeauty(beauty_id),
    );
    ui.sv_unmet.show(unmet, (card, template) => card.showUnmet(template));
    const vip = VipProxy.getOnceGreetingOpenLv();
    ui.btn_add.isReady = GreetingProxy.canAddStamina;
    // Exactly one of toggle and label is active. If level 4 is needed, a player at 3 sees the
    // label that names 4, and one at 4 sees the toggle.
    ui.tog_quick.active = UserProxy.userInfo.vipLevel >= vip;
    ui.lab_vip.active = !ui.tog_quick.active;
    ui.lab_vip.say('beauty_38', { vip });
  }

  /**
   * The mode is read before the wait, so switching the toggle during the request doesn't change
   * how its results are shown. Without results, or with an empty list, nothing opens.
   */
  private async greet(): Promise<void> {
    const { isQuick } = this;
    const results = await this.whileValid(GameData.GreetingProxy.greet(isQuick));
    const [first] = results ?? [];
    if (!results || !first) return;
    if (isQuick) ports.open('UI_BeautyQuick', { data: results });
    else void this.showGreeted(first);
  }

  /** Scrolls to the greeted beauty and animates her card, then opens the greeting. */
  private async showGreeted(data: GreetingResult): Promise<void> {
    const { sv_beauty } = this.ui;
    const unblock = blockTouches(this);
    // Starts loading during the scroll and isn't awaited, so slow pictures don't hold the greeting
    // up.
    void pictures.loadAll(picturesOf(data.beauty_id));
    const place = this.beauties.findIndex(({ id }) => id === data.beauty_id);
    // Brings the card to the middle of the list. For place 3 in a list 800 high the card's top is
    // at 8 + 3 * 224 = 680, the space above a centred card is (800 - 208) / 2 = 296, and the
    // target is 384.
    sv_beauty.scrollTo({ y: cards.padding + place * cardStep - (sv_beauty.height - 208) / 2 }, 0.35);
    // Slightly longer than the scroll's 0.35, so the list has come to rest before the card is
    // looked up.
    await run(this.scope, wait(0.4));
    const card = sv_beauty.cellAt(place);
    // If the list has no cell at that place, the card's motion is skipped and the greeting opens
    // at once.
    const breathe = card ? [scale(card, 0.5, 0.94), scale(card, 0.5, 1)] : [];
    await run(
      this.scope,
      ...breathe,
      call(() => ports.open('UI_BeautyGreeting', { type: 'random', data })),
    );
    // Touches stay blocked up to here, so a tap can't open something else or greet again between
    // the answer and the greeting screen.
    unblock();
  }
}
