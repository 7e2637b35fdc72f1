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

/** How near a figure may come to the upper edge of the screen. */
const headroom = 74;

interface PickerOptions<A extends Parts, B extends Parts> {
  node: string;
  title?: string;
  /** Who looks over the upper edge of the sheet, and how far he rises above it. */
  figure?: { picture: string; rises: number };
  /** Room for the heroes. */
  height?: number;
  /** Said when there is nobody to choose. */
  empty?: string;
  above?: A;
  below?: B;
}

function layoutOf<A extends Parts, B extends Parts>(options: PickerOptions<A, B>) {
  const { node, title = 'halvix_36', figure, height = 720, empty = 'heroList_10', above, below } = options;
  const centerY = figure ? (headroom - figure.rises) / 2 : 0;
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
 * A dialog in which heroes are chosen. A feature says who stands in it, what is told of each and what a choice
 * does: `class QVAcademySelectHero extends heroPicker('UI_AcademySelectHero', { ... }) { ... }`.
 */
export function heroPicker<K extends UIID, A extends Parts, B extends Parts>(
  uiId: K,
  options: PickerOptions<A, B>,
) {
  abstract class HeroPicker extends view(uiId, layoutOf(options)) {
    /** Nobody changes places under a finger. */
    private line: readonly number[] | undefined;
    /** Who has been chosen, one after the other. */
    protected readonly chosen: number[] = [];

    /** Everybody who stands in the list, the best first. */
    protected abstract sorted(): HeroInfo[];
    /** What is told of a hero, and what can be done with him. */
    protected abstract look(hero: HeroInfo): HeroRowLook;
    /** A tap on his button or, when several can be chosen, on his row. */
    protected abstract choose(heroID: number): void;

    protected sort(): void {
      this.line = this.sorted().map(({ heroID }) => heroID);
    }

    /** Chooses a hero or lets him go. When there are enough, the player is told. */
    protected toggle(heroID: number, most: number, full: string): void {
      const at = this.chosen.indexOf(heroID);
      if (at >= 0) this.chosen.splice(at, 1);
      else if (this.chosen.length < most) this.chosen.push(heroID);
      else ports.toast(full);
      this.refresh();
    }

    override refresh(): void {
      if (!this.line) this.sort();
      const heroes = this.line!.flatMap((id) => GameData.HeroProxy.getHero(id) ?? []);
      this.ui.list_heroes.show(heroes, (row, hero) =>
        row.show(hero, this.look(hero), () => this.choose(hero.heroID)),
      );
    }
  }
  return HeroPicker;
}
