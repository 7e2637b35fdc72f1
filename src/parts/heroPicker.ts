import { ports } from '../core/ports';
import { GameData } from '../core/services';
import type { HeroInfo } from '../features/heroes/HeroInfo';
import { dialog } from '../ui/frames';
import type { UIID } from '../ui/registry';
import { type ScreenLayout, view } from '../ui/view';
import { group, picture } from '../widgets/build';
import { halo } from '../widgets/halo';
import { type List, list } from '../widgets/list';
import { fillParent, type Named, type Parts } from '../widgets/part';
import type { TextLabel } from '../widgets/textLabel';
import { HeroRow, type HeroRowLook } from './HeroRow';

/** Minimum distance of the figure from the upper edge of the screen. */
const minTop = 74;

interface PickerOptions<A extends Parts, B extends Parts> {
  node: string;
  title?: string;
  /** The figure behind the sheet, and how far it rises above it. */
  figure?: { picture: string; rises: number };
  /** Height of the list. */
  height?: number;
  /** Phrase for an empty list. */
  empty?: string;
  above?: A;
  below?: B;
}

function layoutOf<A extends Parts, B extends Parts>(options: PickerOptions<A, B>) {
  const { node, title = 'halvix_36', figure, height = 720, empty = 'heroList_10', above, below } = options;
  const centerY = figure ? (minTop - figure.rises) / 2 : 0;
  return dialog(
    node,
    { title, gap: 16, width: 680, centerY },
    {
      ...(figure && {
        img_light: halo({ size: 860, centerX: 0, top: -138 - figure.rises, z: -2 }),
        img_figure: picture(figure.picture, { centerX: 0, top: -figure.rises, z: -1 }),
      }),
      ...above,
      node_heroes: group(
        {
          list_heroes: list(HeroRow, {
            ...fillParent,
            gap: 14,
            padding: 16,
            empty,
            fadesInto: 'panel',
          }),
        },
        { width: 632, height },
      ),
      ...below,
    },
  ) as ScreenLayout<
    Named<A> & Named<B> & { readonly lab_title: TextLabel; readonly list_heroes: List<HeroRow> }
  >;
}

/**
 * Creates the base class of a dialog for choosing heroes. The feature decides which heroes are listed, what
 * is shown about each, and what a choice does: `class QVAcademySelectHero extends
 * heroPicker('UI_AcademySelectHero', { ... }) { ... }`.
 */
export function heroPicker<K extends UIID, A extends Parts, B extends Parts>(
  uiId: K,
  options: PickerOptions<A, B>,
) {
  abstract class HeroPicker extends view(uiId, layoutOf(options)) {
    /** Order of the rows. They must not move while the player is choosing. */
    private rowOrder: readonly number[] | undefined;
    /** Ids of the selected heroes, in the order of selection. */
    protected readonly chosen: number[] = [];

    /** Returns the heroes in the list, best first. */
    protected abstract sorted(): HeroInfo[];
    /** Returns what a row shows about a hero. */
    protected abstract look(hero: HeroInfo): HeroRowLook;
    /** Called on a tap on a hero's button, or on the row if several can be selected. */
    protected abstract choose(heroID: number): void;

    protected sort(): void {
      this.rowOrder = this.sorted().map(({ heroID }) => heroID);
    }

    /** Selects or deselects a hero. If `most` are selected already, shows the phrase `full`. */
    protected toggle(heroID: number, most: number, full: string): void {
      const at = this.chosen.indexOf(heroID);
      if (at >= 0) this.chosen.splice(at, 1);
      else if (this.chosen.length < most) this.chosen.push(heroID);
      else ports.toast(full);
      this.refresh();
    }

    override refresh(): void {
      if (!this.rowOrder) this.sort();
      const heroes = this.rowOrder!.flatMap((id) => GameData.HeroProxy.getHero(id) ?? []);
      this.ui.list_heroes.show(heroes, (row, hero) =>
        row.show(hero, this.look(hero), () => this.choose(hero.heroID)),
      );
    }
  }
  return HeroPicker;
}
