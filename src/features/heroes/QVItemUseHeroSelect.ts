/*
 * Fills a hero picker with rows for the item that is about to be used. The item's gains choose one
 * value of a hero, and targets uses that value twice: to sort the heroes, highest first, and as
 * the number shown in each row. The picked row's ID is handed on as { heroID }.
 */
import { GameData } from '../../core/services';
import { descending, sortBy } from '../../core/sort';
import { heroAvatar } from '../../game/paths';
import { type ItemTarget, itemTargets } from '../../parts/ItemTargets';
import type { HeroInfo } from './HeroInfo';

/** Depending on what the item raises, one of these values is shown and sorts the heroes. */
const values = {
  skillExp: (hero: HeroInfo) => ['itemUse_16', hero.skillExp] as const,
  bookExp: (hero: HeroInfo) => ['itemUse_15', hero.bookExp] as const,
  attribute: (hero: HeroInfo) => ['item_19', hero.attribute] as const,
};

const detailsOf = (hero: HeroInfo): ItemTarget['details'] => [
  ['halvix_7', { lv: hero.heroLv }],
  ['halvix_6', { speciality: hero.template?.speciality ?? '' }],
  ['halvix_5', { attribute: hero.attribute }],
  ['halvix_4', [hero.getAttribute(1)]],
  ['halvix_3', [hero.getAttribute(2)]],
  ['halvix_2', [hero.getAttribute(3)]],
  ['halvix_8', [hero.getAttribute(4)]],
];

function targets(itemID: number): ItemTarget[] {
  const gains = GameData.ItemProxy.getItemTemplate(itemID)?.gains.map(({ gain }) => gain) ?? [];
  // Skill experience takes precedence if an item raises both kinds. Other items, and IDs without a
  // template, whose gains are empty, fall back to the attribute.
  const valueLine = gains.includes('skillExp')
    ? values.skillExp
    : gains.includes('bookExp')
      ? values.bookExp
      : values.attribute;
  return sortBy(
    GameData.HeroProxy.heroInfos,
    descending((hero) => valueLine(hero)[1]),
  ).map((hero) => {
    // The phrase varies with the item, so its number is passed below under both 0 and value.
    const [phrase, value] = valueLine(hero);
    return {
      id: hero.heroID,
      picture: heroAvatar(hero.template?.icon ?? hero.heroID),
      rank: hero.peerageLv,
      name: hero.template?.name ?? '',
      level: ['item_18', { lv: hero.heroLv }],
      note: ['item_8', { desc: hero.template?.speciality ?? '' }],
      value: [phrase, { 0: value, value }],
      details: detailsOf(hero),
    };
  });
}

/** Selects the hero that an item is used for. */
export const QVItemUseHeroSelect = itemTargets('UI_ItemUseHeroSelect', {
  node: 'QVUIItemUseHeroSelect',
  title: 'item_16',
  targets,
  context: (heroID) => ({ heroID }),
});
