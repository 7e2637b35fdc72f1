/*
 * Shows what the player owns in tabs, with recipes in a list of their own and the other tabs
 * sharing a grid with a detail area below. Selecting a tab rebuilds the list of ids and chooses
 * the first one; later refreshes merge new ids into that list so that cells don't jump under the
 * player's finger. A tap on a cell changes the chosen id and refreshes, and the detail area and
 * its button follow that id. Titles run through the same grid as items, so amounts, marks and the
 * button branch on `isTitle`.
 */
import { clock } from '../../core/clock';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { sortBy } from '../../core/sort';
import { time } from '../../engine/time';
import { ItemSummary } from '../../parts/ItemSummary';
import { ItemBox, itemBox } from '../../parts/itemBox';
import { footer, fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { Badge } from '../../widgets/badge';
import { group, label, picture, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { halo } from '../../widgets/halo';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { tabs } from '../../widgets/tabs';
import { isTitle, UseType } from './rules';
import { itemTemplates } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_Bag: object;
  }
}

const Tab = { Items: 0, Recipes: 1, Titles: 2, Looks: 3 } as const;

/** The `list_type` values of each tab. */
const listTypes: Record<number, readonly number[]> = {
  [Tab.Items]: [1, 5],
  [Tab.Recipes]: [2, 5],
  [Tab.Looks]: [4],
};
const columns = 5;
/**
 * Fills six rows of five, so that a nearly empty bag still shows a grid.
 */
const minCells = 30;

const recipeLayout = group(
  {
    img_row: skin('row', fillParent),
    ani_compose: halo({ size: 136, centerX: 0, top: -2 }),
    node_item: itemBox(100, { centerX: 0, top: 14 }),
    img_time: picture('icon/clock', { size: [32, 32], tint: 0xa35a12, right: 12, top: 12 }),
    lab_name: label('item', '', { centerX: 0, centerY: -28, width: 192, lines: 2, height: 56 }),
    btn_compose: button('item_11', { kind: 'secondary', small: true, width: 180, centerX: 0, bottom: 16 }),
  },
  { width: 216, height: 250 },
);

class Recipe extends piece(recipeLayout) {
  show(id: number): void {
    const { ItemProxy, ComposeProxy } = GameData;
    const canCompose = ComposeProxy.getComposeNum(id) > 0;
    this.ui.node_item.setItem({ id });
    this.ui.lab_name.text = ItemProxy.getItemName(id);
    this.ui.img_time.active = ComposeProxy.seasonEnd(id) > 0;
    this.ui.img_row.path = canCompose ? 'skin/rowOwn' : 'skin/row';
    this.ui.ani_compose.active = canCompose;
    this.ui.btn_compose.isReady = canCompose;
    // Set anew on each call, so that the button opens the recipe that the row shows now.
    this.ui.btn_compose.onTap = () => ports.open('UI_Compose', { id });
  }
}

const layout = fullScreen(
  'QVUIBag',
  { title: 'item_9' },
  {
    tab_type: tabs(['item_10', 'item_11', 'item_12', 'item_13'], { top: 124, centerX: 0 }),
    list_item: list(ItemBox, { columns, gap: 12, padding: 8, left: 0, right: 0, top: 196, bottom: 336 }),
    list_compose: list(Recipe, {
      columns: 3,
      gap: 12,
      padding: 8,
      left: 0,
      right: 0,
      top: 196,
      bottom: 0,
      empty: 'item_37',
    }),
    node_detail: group(
      {
        node_item: use(ItemSummary, { top: 12, centerX: 0 }),
        lab_empty: label('note', 'item_30', { top: 90, centerX: 0 }),
        node_footer: footer({
          lab_num: label('noteOnLacquer', '', { left: 28, centerY: 0, align: 'start' }),
          btn_use: button('item_14', { right: 24, centerY: 0, width: 240 }),
        }),
      },
      { left: 0, right: 0, bottom: 0, height: 336 },
    ),
  },
);

/**
 * Recipes by list type, plus any item with a season end. The sort key is false for seasonal
 * recipes and true for the rest, so an ascending sort puts the seasonal ones first.
 */
const recipesNow = (): number[] => {
  const { ComposeProxy } = GameData;
  const known = itemTemplates.all.filter(
    ({ item_id, list_type }) =>
      listTypes[Tab.Recipes]!.includes(list_type) || ComposeProxy.seasonEnd(item_id) > 0,
  );
  return sortBy(
    known.map(({ item_id }) => item_id),
    (id) => ComposeProxy.seasonEnd(id) === 0,
  );
};

/**
 * Titles are listed whether or not the player has them, as the grid dims the missing ones. Items
 * and looks need an amount above 0. Items of list type 5 can appear under both items and recipes.
 */
function entriesOf(tab: number): number[] {
  const { ItemProxy, TitleProxy } = GameData;
  if (tab === Tab.Recipes) return recipesNow();
  if (tab === Tab.Titles) return TitleProxy.getTitleIdList();
  const held = itemTemplates.all.filter(
    ({ item_id, list_type }) => listTypes[tab]?.includes(list_type) && ItemProxy.getItemCount(item_id) > 0,
  );
  return sortBy(
    held.map(({ item_id }) => item_id),
    (id) => id,
  );
}

/** The player's items, recipes and titles. */
export class QVBag extends view('UI_Bag', layout) {
  private tab: number = Tab.Items;
  private ids: number[] = [];
  /**
   * Id of the chosen cell, or 0 if the tab is empty.
   */
  private chosen = 0;
  private readonly composeBadge = new Badge();

  protected override changesWith = [
    'OnViewClosed',
    'S2C_SYNC_ITEMS',
    'S2C_SYNC_ITEMS_DEL',
    'S2C_ROLE_ITEMS',
    'S2C_TITLE_INFO',
    'S2C_WEAR_TITLE',
    // Also sent when a day begins.
    'ActivityChange',
  ] as const;

  protected override taps = this.onTaps({ btn_use: () => this.use() });

  protected override onLoad(): void {
    super.onLoad();
    this.ui.tab_type.onSelect = (tab) => this.select(tab);
    this.ui.tab_type.tabs[Tab.Recipes]!.add(this.composeBadge).pin({ right: -4, top: -6 });
    this.select(Tab.Items);
    // Titles can run out while the screen is open, without any of the events above, so this tab is
    // refreshed every second.
    time.every(1, () => this.tab === Tab.Titles && this.refresh(), this.scope);
  }

  private select(tab: number): void {
    this.tab = tab;
    // Replaces the ids instead of merging them, which drops used-up items and those of the
    // previous tab before `refresh` runs.
    this.ids = entriesOf(tab);
    this.chosen = this.ids[0] ?? 0;
    this.refresh();
    this.ui.list_item.scrollTo({ y: 0 });
    this.ui.list_compose.scrollTo({ y: 0 });
  }

  /** Used-up items keep their place and new ones are appended, until a tab is selected. */
  override refresh(): void {
    const { list_item, list_compose, node_detail } = this.ui;
    const isRecipes = this.tab === Tab.Recipes;
    // The old ids go first and the set removes duplicates. If the list is 3, 7 and the player uses
    // up 3 and gains 9, the entries are 7, 9 and the result is 3, 7, 9. Recipes are rebuilt in
    // full, since their order depends on the season.
    this.ids = isRecipes ? recipesNow() : [...new Set([...this.ids, ...entriesOf(this.tab)])];
    // Keeps an existing choice, even a used-up item, and picks the first id once an empty tab gets
    // one.
    this.chosen ||= this.ids[0] ?? 0;
    list_item.active = !isRecipes;
    node_detail.active = !isRecipes;
    list_compose.active = isRecipes;
    if (isRecipes) list_compose.show(this.ids, (row, id) => row.show(id));
    else this.showItems();
    // Computed on all tabs, because the badge sits on the tab button and is visible from the
    // others.
    this.composeBadge.show(recipesNow().some((id) => GameData.ComposeProxy.getComposeNum(id) > 0) ? 1 : 0);
  }

  private showItems(): void {
    // Rounds up to full rows: 7 ids give 30 cells and 32 ids give 35. Cells past the last id get
    // undefined and are shown empty, without a tap handler.
    const count = Math.max(minCells, Math.ceil(this.ids.length / columns) * columns);
    const cells = Array.from({ length: count }, (_, at) => this.ids[at]);
    this.ui.list_item.show(cells, (box, id) => {
      box.setItem(id ? { id, amount: this.countOf(id) } : undefined, { hidesNumber: isTitle(id ?? 0) });
      // Titles that the player doesn't have are dimmed.
      box.opacity = isTitle(id ?? 0) && this.countOf(id!) === 0 ? 150 : 255;
      const isChosen = id !== undefined && id === this.chosen;
      // For titles the second flag follows the worn title, which can differ from the chosen one.
      // For items both flags are the same.
      box.mark(isChosen, isTitle(id ?? 0) ? id === GameData.UserProxy.userInfo.title_id : isChosen);
      box.onTap = id
        ? () => {
            this.chosen = id;
            this.refresh();
          }
        : undefined;
    });
    this.showDetail();
  }

  /** 1 or 0 for a title. */
  private countOf(id: number): number {
    return isTitle(id)
      ? Number(GameData.TitleProxy.getTitleIsExist(id))
      : GameData.ItemProxy.getItemCount(id);
  }

  private showDetail(): void {
    const { node_item, lab_empty, node_footer, lab_num, btn_use } = this.ui;
    const id = this.chosen;
    const count = this.countOf(id);
    const item = GameData.ItemProxy.getItemTemplate(id);
    node_item.active = id > 0;
    lab_empty.active = id === 0;
    lab_num.active = item !== undefined;
    const isOwned = item?.use_type === UseType.HeroCard && GameData.HeroProxy.getHero(item.hero_id);
    // Hidden for used-up items, for special items and for the card of a hero the player already
    // has, which `useItem` would answer with just a message.
    btn_use.active = count > 0 && item?.use_type !== UseType.Special && !isOwned;
    node_footer.active = lab_num.active || btn_use.active;
    // Without a choice the parts above are already hidden, and there is no id to describe.
    if (id === 0) return;
    const title = GameData.TitleProxy.getTitleInfo(id);
    node_item.show({ id });
    lab_num.say('item_35', [count]);
    if (item) node_item.say('item_17', { desc: item.explain, source: item.get_way });
    if (title)
      node_item.say('item_22', { desc: title.description, source: title.get_way, time: validity(id) });
    // The label has to agree with `use`, which sends 0 for the worn title and the id for any
    // other.
    btn_use.say(!title ? 'item_14' : id === GameData.UserProxy.userInfo.title_id ? 'title_6' : 'title_5');
  }

  private use(): void {
    const id = this.chosen;
    const isWorn = id === GameData.UserProxy.userInfo.title_id;
    if (isTitle(id)) void GameData.TitleProxy.sendTitleUse(isWorn ? 0 : id);
    else GameData.ItemProxy.useItem(id, this.ui.btn_use);
  }
}

/**
 * An end of 0 has a phrase of its own. An end in the future is shown as a date; a past or unknown
 * one gives the same phrase.
 */
function validity(title: number): string {
  const end = GameData.TitleProxy.endOf(title);
  if (end === 0) return phrase('title_12');
  return end && end > clock.now() ? clock.formatDate(end, 'YYYY-MM-DD') : phrase('item_23');
}
