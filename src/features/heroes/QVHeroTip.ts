/*
 * Explains where a hero's four attributes come from. Each row shows the total of one attribute,
 * the amounts from four sources, and a bar with a colored stripe per source. `refresh` first finds
 * the highest of the four attributes and hands it to all rows, so that their bars share one scale
 * and can be compared. The names of the sources tie it together: they are the keys of the colors,
 * of the hero's parts and of the widgets in a row.
 */
import { GameData } from '../../core/services';
import { type AttributeType, attributeLooks, attributeTypes } from '../../game/attributes';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, column, fillColor, grid, group, label, picture, row, skin } from '../../widgets/build';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { HeroCard } from './HeroCard';
import type { HeroInfo } from './HeroInfo';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_HEROTIP: { heroID: number };
  }
}

/** Sources of an attribute, with caption and color. */
const sources = {
  book: ['heroTip_5', 0x4b83a8],
  medicine: ['heroTip_6', 0x5fae84],
  beauty: ['heroTip_7', 0xd0588a],
  halo: ['heroTip_8', 0xe3a63c],
} as const;
type SourceName = keyof typeof sources;
/**
 * The cast is needed because `Object.keys` returns plain strings. A new source also needs a stripe
 * and a `node_` cell in `rowLayout`, as `AttributeRow` builds their names from this list.
 */
const sourceNames = Object.keys(sources) as SourceName[];

const sourceLayout = group(
  {
    img_color: fillColor(0, { left: 0, centerY: 0, width: 14, height: 14 }),
    lab_caption: label('note', '', { left: 22, centerY: 0, align: 'start', width: 130 }),
    lab_amount: label('smallNumber', '', { left: 156, centerY: 0, align: 'start', width: 110 }),
  },
  { width: 264, height: 30 },
);

/**
 * One line of the legend: color, caption and amount of a source. The color is the same as that of
 * its stripe in the bar.
 */
class Source extends piece(sourceLayout) {
  show(name: SourceName, amount: number): void {
    const [caption, color] = sources[name];
    this.ui.img_color.color = color;
    this.ui.lab_caption.say(caption);
    this.ui.lab_amount.text = String(amount);
  }
}

/**
 * Used for the size of the bar and for the scale of the stripes, which have to agree.
 */
const barWidth = 272;
/**
 * Stripes have no width here. It depends on the hero and is set in `AttributeRow`.
 */
const stripe = (name: SourceName) => fillColor(sources[name][1], { height: 18 });

const rowLayout = group(
  {
    img_row: skin('row', fillParent),
    img_attribute: picture('', { size: [44, 44], left: 14, top: 10 }),
    lab_total: label('item', '', { left: 68, top: 14, align: 'start', width: 232 }),
    node_bar: clip(
      {
        img_well: fillColor(0xddc696, fillParent),
        node_stripes: row(
          {
            img_book: stripe('book'),
            img_medicine: stripe('medicine'),
            img_beauty: stripe('beauty'),
            img_halo: stripe('halo'),
          },
          { left: 0, centerY: 0 },
        ),
      },
      { right: 20, top: 23, width: barWidth, height: 18, shape: { radius: 9 } },
    ),
    grid_sources: grid(
      {
        node_book: use(Source),
        node_medicine: use(Source),
        node_beauty: use(Source),
        node_halo: use(Source),
      },
      { columns: 2, gap: 6, left: 68, bottom: 12 },
    ),
  },
  { width: 608, height: 136 },
);

/**
 * The phrase for each attribute's total, with the name of the placeholder in that phrase. Kind 1
 * fills `force`, kind 2 fills `brains`.
 */
const totals = {
  1: ['heroTip_3', 'force'],
  2: ['heroTip_4', 'brains'],
  3: ['heroTip_9', 'politics'],
  4: ['heroTip_10', 'charm'],
} as const;

class AttributeRow extends piece(rowLayout) {
  /** The length of the bar is relative to the highest of the four attributes. */
  show(hero: HeroInfo, kind: AttributeType, highest: number): void {
    const { ui } = this;
    const [phrase, value] = totals[kind];
    const parts = hero.getParts(kind);
    ui.img_attribute.path = attributeLooks[kind].icon;
    // The key is computed, since each phrase expects its number under a different name.
    ui.lab_total.say(phrase, { [value]: hero.getAttribute(kind) });
    for (const name of sourceNames) {
      ui[`node_${name}`].show(name, parts[name]);
      // With a highest attribute of 800, a part of 200 gets 272 × 200 / 800 = 68 units. The
      // stripes stand side by side, so their widths add up, and what remains shows the background.
      // If all attributes are 0, the check avoids a division by zero.
      ui[`img_${name}`].width = highest > 0 ? (barWidth * parts[name]) / highest : 0;
    }
  }
}

/**
 * Width shared by the texts beside the card, so that they line up.
 */
const beside = { width: 400 } as const;

const layout = dialog(
  'QVUIHeroTip',
  { title: 'halvix_9', gap: 14 },
  {
    node_hero: group(
      {
        img_inset: skin('inset', fillParent),
        card_hero: use(HeroCard, { left: -16, centerY: 0, scale: 0.66 }),
        node_words: column(
          {
            lab_attribute: label('heading', '', beside),
            lab_story: label('note', 'heroTip_2', beside),
            lab_content: label('body', '', { ...beside, lines: 4, height: 110 }),
          },
          { left: 186, centerY: 0, gap: 6 },
        ),
      },
      { width: 608, height: 226 },
    ),
    row_force: use(AttributeRow),
    row_brains: use(AttributeRow),
    row_politics: use(AttributeRow),
    row_charm: use(AttributeRow),
    lab_note: label('note', 'heroTip_11', { width: 600, lines: 0 }),
  },
);

/** Describes a hero, and splits the attributes by source. */
export class QVHeroTip extends view('UI_HEROTIP', layout) {
  override refresh(): void {
    const { ui } = this;
    const hero = GameData.HeroProxy.getHero(this.params.heroID);
    if (!hero) return;
    ui.card_hero.setItem(hero);
    ui.lab_attribute.say('heroTip_1', { attribute: hero.attribute });
    ui.lab_content.text = hero.template?.description ?? '';
    const rows = [ui.row_force, ui.row_brains, ui.row_politics, ui.row_charm];
    // Has to be known before the first row is drawn, because each row measures its stripes against
    // it.
    const highest = Math.max(...attributeTypes.map((kind) => hero.getAttribute(kind)));
    // Rows are matched to `attributeTypes` by position, so the two orders must agree.
    for (const [at, kind] of attributeTypes.entries()) rows[at]!.show(hero, kind, highest);
  }
}
