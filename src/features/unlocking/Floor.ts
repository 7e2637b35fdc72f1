/*
 * Draws one floor of the tower: a sign that stays visible and, under it, a clipped area that grows
 * when the floor opens. The owner decides which floor is open and calls show with a toggle; the
 * floor fills the one page that suits its type and animates only if its state has changed. Rows
 * that lead elsewhere report the target through onLeave. What counts as unlocked comes from
 * FeatureUnlockProxy at the time of filling.
 */
import { GameData } from '../../core/services';
import { sortBy } from '../../core/sort';
import { call, quadOut, run, to } from '../../engine/motion';
import { FeatureType } from '../../game/featureIds';
import { itemAndResourceIcon } from '../../game/paths';
import type { UIID } from '../../ui/registry';
import { clip, cutout, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { tapArea } from '../../widgets/tapArea';
import { type Feature, features, type PowerUp, powerUps } from './tables';

const advice = group(
  {
    img_row: skin('row', fillParent),
    img_icon: picture('', { size: [84, 84], left: 22, centerY: 0 }),
    lab_content: label('name', '', { left: 128, centerY: 0, width: 420, lines: 3, align: 'start' }),
  },
  { width: 570, height: 124 },
);
class AdviceRow extends piece(advice) {}

/** Icons and texts of the tips for beginners. */
const advices = [
  ['money', 'howto_1'],
  ['book_exp', 'howto_2'],
  ['soldier', 'howto_3'],
  ['exp', 'howto_4'],
  ['chapter_integral', 'howto_5'],
] as const;

const powerUp = group(
  {
    img_row: skin('row', fillParent),
    lab_content: label('name', '', { left: 28, centerY: 0, width: 366, lines: 3, align: 'start' }),
    btn_go: button('featuredetail_5', { small: true, right: 18, centerY: 0, width: 132 }),
  },
  { width: 570, height: 150 },
);
class PowerRow extends piece(powerUp) {}

const feature = group(
  {
    node_view: cutout(
      {
        img_bg: picture('', { size: [570, 178], centerX: 0, bottom: 0 }),
        img_veil: picture('tower/veil', { left: 0, top: 0, bottom: 0, width: 430 }),
      },
      { ...fillParent, shape: { radius: 14 } },
    ),
    img_frame: skin('cardFrame-1', fillParent),
    node_highlight: skin('cardFrame-5', { ...fillParent, hidden: true }),
    img_lock: skin('lock', { right: 16, top: 14, hidden: true }),
    txt_title: label('name', '', { left: 20, top: 10, width: 320, align: 'start' }),
    txt_description: label('note', '', {
      left: 20,
      top: 48,
      width: 320,
      lines: 2,
      align: 'start',
      color: '#5A3A26',
    }),
    txt_condition: label('note', '', { left: 20, bottom: 10, width: 410, align: 'start' }),
    node_unlocked: row(
      {
        img_unlocked: picture('tower/open', fillParent),
        txt_unlocked: label('smallButton', 'featurepreview_28'),
      },
      { right: 0, top: 16, padding: [22, 4], hidden: true },
    ),
  },
  { width: 570, height: 158 },
);

class FeatureRow extends piece(feature) {
  /**
   * Uses check, which compares the player's values directly, so a row is right even if no event
   * has unlocked the feature yet.
   */
  show({ id, name, description, condition, back_icon }: Feature): void {
    const { ui } = this;
    const { FeatureUnlockProxy } = GameData;
    const isOpen = FeatureUnlockProxy.check(id);
    ui.img_bg.path = back_icon;
    // Unlocked features and the next one are drawn at full strength; the locked ones after it are
    // faded to 150 of 255.
    ui.img_bg.opacity = isOpen || id === FeatureUnlockProxy.nextFeatureID ? 255 : 150;
    ui.node_highlight.active = id === FeatureUnlockProxy.nextFeatureID;
    ui.img_lock.active = !isOpen;
    ui.node_unlocked.active = isOpen;
    ui.txt_title.text = name;
    ui.txt_description.say('featurepreview_18', [description]);
    ui.txt_condition.color = isOpen ? tones.good : tones.bad;
    ui.txt_condition.say('featurepreview_32', [condition]);
  }
}

const page = { left: 34, right: 34, top: 14, bottom: 18 };
const rows = { gap: 14, padding: 14, ...page };

/**
 * The content begins 84 below the top and is pinned to the bottom, so changing the floor's height
 * alone unfolds it: at 90 only 6 remain visible, hidden behind the eaves, and at 824 there are
 * 740.
 */
const layout = group(
  {
    node_content: clip(
      {
        img_floor: picture('tower/floor', { left: 40, right: 40, top: 0, bottom: 0 }),
        node_pages: group(
          {
            scroll_item1: list(AdviceRow, rows),
            scroll_item2: list(PowerRow, rows),
            scroll_item3: list(FeatureRow, rows),
          },
          { left: 40, right: 40, top: 0, bottom: 0 },
        ),
      },
      { left: 0, right: 0, top: 84, bottom: 0 },
    ),
    img_eaves: picture('tower/eaves', { centerX: 0, top: 0 }),
    node_title: tapArea(
      { centerX: 0, top: 8, width: 380, height: 60 },
      {
        img_sign: picture('tower/sign', fillParent),
        lab_name: label('name', '', { centerX: -14, centerY: 0, maxWidth: 300 }),
        img_isOpen: skin('becomes', { right: 10, centerY: 0 }),
      },
    ),
  },
  { width: 720, height: 90 },
);

const titles = {
  [FeatureType.help]: 'featuredetail_4',
  [FeatureType.power]: 'featuredetail_6',
  [FeatureType.preview]: 'featuredetail_7',
};

/**
 * The closed height has to equal the height in the layout, since a floor that is first shown
 * closed returns early and is never resized.
 */
const heights = { open: 824, closed: 90 };
const unfoldTime = 0.25;

/** A floor of the tower, which unfolds to show its content. */
export class Floor extends piece(layout) {
  /** Called when the player chooses another screen. */
  onLeave: ((target: UIID) => void) | undefined;
  /**
   * The state drawn last, which show compares with the requested one.
   */
  private isOpen = false;

  show(type: FeatureType, isOpen: boolean, toggle: () => void): void {
    const { ui } = this;
    ui.lab_name.say(titles[type]);
    ui.lab_name.color = isOpen ? '#000606' : '#746E4E';
    ui.img_sign.path = isOpen ? 'tower/signLit' : 'tower/sign';
    // Set before the early return below, because every call brings a new toggle that knows the
    // current state.
    ui.node_title.onTap = toggle;
    // A floor that is folding keeps its old page, so the content doesn't vanish before the
    // movement ends.
    if (isOpen) this.fill(type);
    // Each refresh of the tower calls show on every floor; without this, unchanged floors would
    // animate again.
    if (isOpen === this.isOpen) return;
    this.isOpen = isOpen;
    const height = isOpen ? heights.open : heights.closed;
    // Runs after the height has changed, because the list is pinned to the floor's edges and has
    // its full size only then.
    const showNext = call(() => type === FeatureType.preview && this.showNext());
    run(this.scope, to(this, unfoldTime, { height }, quadOut), showNext);
    // A separate run, so that the arrow turns while the floor unfolds and not after it.
    run(this.scope, to(ui.img_isOpen, unfoldTime, { angle: isOpen ? -90 : 0 }));
  }

  private fill(type: FeatureType): void {
    const { scroll_item1: advice, scroll_item2: power, scroll_item3: preview } = this.ui;
    // All three lists share the same place, so exactly one may be active.
    advice.active = type === FeatureType.help;
    power.active = type === FeatureType.power;
    preview.active = type === FeatureType.preview;
    if (advice.active) {
      advice.show(advices, ({ ui }, [item, words]) => {
        ui.img_icon.path = itemAndResourceIcon(item);
        ui.lab_content.say(words);
      });
    }
    if (power.active) {
      power.show(this.ways, ({ ui }, { description, show_ui }) => {
        ui.lab_content.text = description;
        // Reads onLeave when the button is tapped, so the owner may set it after the rows have
        // been filled.
        ui.btn_go.onTap = () => this.onLeave?.(show_ui);
      });
    }
    if (preview.active) preview.show(this.features, (row, each) => row.show(each));
  }

  private get ways(): PowerUp[] {
    // Tips for features that are still locked are left out, as their screens couldn't be used yet.
    const useful = powerUps.all.filter(
      ({ show_condition }) => show_condition === 0 || GameData.FeatureUnlockProxy.check(show_condition),
    );
    return sortBy(useful, ({ position }) => position);
  }

  /** Locked features first. */
  private get features(): Feature[] {
    // False sorts before true. If the features at positions 1 and 2 are unlocked and those at 3
    // and 5 are locked, the order is 3, 5, 1, 2. The name without "this" is the imported table,
    // not this getter.
    return sortBy(
      features.all,
      ({ id }) => GameData.FeatureUnlockProxy.check(id),
      ({ position }) => position,
    );
  }

  private showNext(): void {
    // The next feature is the first locked one in table order, which needn't have the lowest
    // position, so it is searched by id in the order in which the rows are shown.
    const next = this.features.findIndex(({ id }) => id === GameData.FeatureUnlockProxy.nextFeatureID);
    this.ui.scroll_item3.scrollToIndex(next, unfoldTime, true);
  }
}
