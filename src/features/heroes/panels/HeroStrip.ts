/*
 * Draws a face for each hero in id order, marks the one in `chosen` and reports taps through
 * `onChoose`. A tap doesn't change `chosen` here; that is left to the receiver.
 */
import { GameData } from '../../../core/services';
import { HeroFace } from '../../../parts/HeroFace';
import { group, skin } from '../../../widgets/build';
import { list } from '../../../widgets/list';
import { fillParent } from '../../../widgets/part';
import { piece } from '../../../widgets/piece';
import { HeroListType } from '../HeroProxy';

const layout = group(
  {
    img_well: skin('pill', fillParent),
    list_hero: list(HeroFace, { rows: 1, gap: 10, padding: 12, left: 12, right: 12, top: 4, bottom: 4 }),
  },
  { width: 696, height: 112 },
);

/** All heroes in a row, to switch between them. */
export class HeroStrip extends piece(layout) {
  chosen = 0;
  onChoose: (heroID: number) => void = () => {};

  override refresh(): void {
    this.ui.list_hero.show(GameData.HeroProxy.sorted(HeroListType.ID), (face, hero) => {
      face.show(hero, hero.heroID === this.chosen);
      face.onTap = () => this.onChoose(hero.heroID);
    });
  }

  /** Scrolls to the selected hero. */
  protected override onEnable(): void {
    super.onEnable();
    // Must use the same order as `refresh`, or the index points to another face. Index 5 scrolls
    // to 3, keeping two faces before the chosen one; a hero not found gives -1, clamped to 0.
    const at = GameData.HeroProxy.sorted(HeroListType.ID).findIndex(({ heroID }) => heroID === this.chosen);
    this.ui.list_hero.scrollToIndex(Math.max(0, at - 2));
  }
}
