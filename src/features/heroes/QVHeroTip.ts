import { GameData } from '../../core/services';
import { type AttributeType, attributeLooks, attributeTypes } from '../../game/attributes';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { grid, group, label, picture, skin } from '../../widgets/build';
import { whole } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import type { HeroInfo } from './HeroInfo';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_HEROTIP: { heroID: number };
  }
}

const sourceLayout = group(
  {
    lab_caption: label('note', '', { left: 0, centerY: 0, align: 'start', width: 130 }),
    lab_amount: label('smallNumber', '', { left: 130, centerY: 0, align: 'start', width: 120 }),
  },
  { width: 260, height: 30 },
);

class Source extends piece(sourceLayout) {
  show(caption: string, amount: number): void {
    this.ui.lab_caption.say(caption);
    this.ui.lab_amount.text = String(amount);
  }
}

const rowLayout = group(
  {
    img_row: skin('row', whole),
    img_attribute: picture('', { size: [44, 44], left: 14, top: 10 }),
    lab_total: label('item', '', { left: 68, top: 14, align: 'start', width: 500 }),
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

const totals = {
  1: ['heroTip_3', 'force'],
  2: ['heroTip_4', 'brains'],
  3: ['heroTip_9', 'politics'],
  4: ['heroTip_10', 'charm'],
} as const;

class AttributeRow extends piece(rowLayout) {
  show(hero: HeroInfo, kind: AttributeType): void {
    const { ui } = this;
    const [phrase, value] = totals[kind];
    const { book, medicine, beauty, halo } = hero.getParts(kind);
    ui.img_attribute.path = attributeLooks[kind].icon;
    ui.lab_total.say(phrase, { [value]: hero.getAttribute(kind) });
    ui.node_book.show('heroTip_5', book);
    ui.node_medicine.show('heroTip_6', medicine);
    ui.node_beauty.show('heroTip_7', beauty);
    ui.node_halo.show('heroTip_8', halo);
  }
}

const layout = dialog(
  'QVUIHeroTip',
  { title: 'halvix_9', gap: 14 },
  {
    lab_attribute: label('heading'),
    lab_story: label('item', 'heroTip_2'),
    lab_content: label('body', '', { width: 600, lines: 0 }),
    row_force: use(AttributeRow),
    row_brains: use(AttributeRow),
    row_politics: use(AttributeRow),
    row_charm: use(AttributeRow),
    lab_note: label('note', 'heroTip_11', { width: 600, lines: 0 }),
  },
);

/** Who a hero is, and what his attributes are made of. */
export class QVHeroTip extends view('UI_HEROTIP', layout) {
  override refresh(): void {
    const { ui } = this;
    const hero = GameData.HeroProxy.getHero(this.params.heroID);
    if (!hero) return;
    ui.lab_attribute.say('heroTip_1', { attribute: hero.attribute });
    ui.lab_content.text = hero.template?.description ?? '';
    const rows = [ui.row_force, ui.row_brains, ui.row_politics, ui.row_charm];
    for (const [at, kind] of attributeTypes.entries()) rows[at]!.show(hero, kind);
  }
}
