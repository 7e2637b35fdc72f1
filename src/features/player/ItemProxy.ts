import { ask } from '../../core/ask';
import { hub, on } from '../../core/hub';
import { addTextKind } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { waits } from '../../core/waits';
import type { Node } from '../../engine/node';
import {
  type ItemId,
  type ItemInfo,
  isResource,
  itemKey,
  itemNumber,
  type ResourceName,
} from '../../game/items';
import type { Messages } from '../../net/protocol/messages';
import { isTitle, readUse, type UseResult, UseType } from './rules';
import { showUse } from './showUse';
import { type Face, faceCards, faces, type ItemTemplate, itemTemplates } from './tables';

declare module '../../core/services' {
  interface Services {
    ItemProxy: ItemProxy;
  }
}

/** Values of `first_type`. */
const typesWithoutSource = [1, 10, 11];

/** The target of an item. */
export interface UseContext {
  heroID?: number;
  beautyID?: number;
  manage_type?: number;
  foe_idx?: number;
  hero_id?: number;
}

/** Custom use of an item by a feature. */
interface SpecialUse {
  /** Maximum amount now; 0 means unlimited. */
  limit?(context: UseContext): number;
  use(count: number, context: UseContext): void;
}

/** The possible targets of an item type. */
interface Receivers {
  exist(): boolean;
  /** Applies the result of a use. */
  take(result: UseResult): void;
  /** Refetches the state when the outcome of a use is unknown. */
  reload?(): void;
}

/** A use whose reply is pending. */
interface OpenUse {
  item?: ItemTemplate;
  count?: number;
  result?: UseResult;
  answer?: Promise<unknown>;
}

/** From this amount on, the player chooses how many to use. */
const batchMinimum = 5;

const receiversOf: Record<number, 'heroes' | 'beauties' | 'alliance'> = {
  [UseType.Hero]: 'heroes',
  [UseType.AllHeroes]: 'heroes',
  [UseType.Beauty]: 'beauties',
  [UseType.AllBeauties]: 'beauties',
  [UseType.Alliance]: 'alliance',
};
const missing = { heroes: 'common_1', beauties: 'item_20', alliance: 'item_28' };
const defaultUseTypes: readonly number[] = [1, 2, 3, 4, 5, 6, 10];
/** Points of the treasure hunts and the opera. The server sends them with the role, not with the items. */
const isEventPoint = (id: ItemId) => itemNumber(id) >= 20 && itemNumber(id) <= 24;

addTextKind('item', (id) => itemTemplates.get(Number(id))?.name);

/** Amounts of all items and resources, and the use of items. */
export class ItemProxy extends Service {
  /** Amounts of everything that isn't a resource. */
  readonly itemInfos = new Map<ItemId, number>();
  /** Changes by batched taps that haven't been sent yet. */
  private readonly unsent = new Map<ItemId, number>();
  private using: OpenUse | undefined;

  /** Registered by features. */
  readonly special = new Map<number, SpecialUse>();
  /** Targets of medicine, gifts and donations. Set by their features. */
  readonly receivers: Record<'heroes' | 'beauties' | 'alliance', Receivers> = {
    heroes: { exist: () => true, take: () => {} },
    beauties: { exist: () => false, take: () => {} },
    alliance: { exist: () => false, take: () => {} },
  };

  override readonly initialRequests = { C2S_ROLE_ITEMS: {} };
  protected override on = on({
    S2C_ROLE_ITEMS: ({ items }) => {
      const listed = new Set(items.map(({ item_id }) => itemKey(item_id)));
      for (const id of this.itemInfos.keys()) {
        if (!listed.has(id) && !isEventPoint(id)) this.sync(id, 0);
      }
      this.take(items);
    },
    S2C_SYNC_ITEMS: ({ items }) => this.take(items),
    S2C_SYNC_ITEMS_DEL: ({ del_ids }) => {
      for (const id of del_ids) this.setItem(id, 0);
    },
    S2C_SYNC_NUM: ({ nums }) => {
      for (const { num_type, num } of nums) {
        if (itemKey(num_type) !== num_type || isEventPoint(num_type)) this.sync(num_type, num);
      }
    },
    S2C_USE_PROP: ({ result }) => this.finish(result),
  });

  requestInfos(): void {
    this.refetch();
  }

  private take(items: Messages['S2C_ROLE_ITEMS']['items']): void {
    for (const { item_id, num } of items) this.sync(item_id, num);
  }

  /** Applies an amount from the server, plus the changes that it can't know yet. */
  sync(id: ItemId, count: number): void {
    this.setItem(id, count + (this.unsent.get(itemKey(id)) ?? 0));
  }

  /** Applies a change before it is sent. Called by `Batch`. */
  addEarly(id: ItemId, amount: number): void {
    this.changeUnsent(id, amount);
    this.addItem(id, amount);
  }

  /** Called when the taps with this change are sent. */
  markSent(id: ItemId, amount: number): void {
    this.changeUnsent(id, -amount);
  }

  private changeUnsent(id: ItemId, amount: number): void {
    this.unsent.set(itemKey(id), (this.unsent.get(itemKey(id)) ?? 0) + amount);
  }

  /** Refetches the amounts. */
  recount(ids: readonly ItemId[]): void {
    const isHeld = (id: ItemId) => isResource(itemKey(id)) || isEventPoint(id);
    if (ids.some(isHeld)) GameData.UserProxy.requestInfos();
    if (!ids.every(isHeld)) this.requestInfos();
  }

  getItemCount(id: ItemId): number {
    const key = itemKey(id);
    return isResource(key)
      ? GameData.UserProxy.userInfo[key as ResourceName]
      : (this.itemInfos.get(key) ?? 0);
  }

  setItem(id: ItemId, count: number): void {
    const key = itemKey(id);
    const before = this.getItemCount(key);
    if (isResource(key)) GameData.UserProxy.userInfo[key as ResourceName] = count;
    else this.itemInfos.set(key, count);
    hub.send('ItemChange', key, before, count);
  }

  addItem(id: ItemId, count: number): void {
    this.setItem(id, this.getItemCount(id) + count);
  }

  delItem(id: ItemId, count: number): void {
    this.addItem(id, -count);
  }

  getItemTemplate(id: ItemId): ItemTemplate | undefined {
    return itemTemplates.get(itemNumber(id));
  }

  /** Also for resources and titles. */
  getItemName(id: ItemId): string {
    return this.getItemTemplate(id)?.name ?? GameData.TitleProxy.getTitleInfo(Number(id))?.name1 ?? '';
  }

  /** Returns where to get an item, or nothing for resources and points, which are available everywhere. */
  getSource(id: ItemId): string {
    const { first_type = 0, get_way = '' } = this.getItemTemplate(id) ?? {};
    return typesWithoutSource.includes(first_type) ? '' : get_way;
  }

  /** The group of figures that a card unlocks. */
  getHeadItem(id: number): { head_group: number } | undefined {
    return faceCards.get(id);
  }

  getHeadItemGroup(group: number, sex: number): Face[] {
    return faces.with('head_group', group).filter((face) => face.sex === sex);
  }

  getHeadItemGroupOfSex(type: number, sex: number): Face[] {
    return faces.with('type', type).filter((face) => face.sex === sex);
  }

  /** `toast` shows a message if there isn't enough, optionally with its own phrase. */
  hasEnoughItem(id: ItemId, count: number, toast: boolean | string = false): boolean {
    const isEnough = this.getItemCount(id) >= count;
    if (!isEnough && toast) ports.toast(toast === true ? 'item_1' : toast, [this.getItemName(id)]);
    return isEnough;
  }

  hasEnoughItems(items: readonly ItemInfo[], toast: boolean | string = false): boolean {
    return items.every(({ id, amount }) => this.hasEnoughItem(id, amount, toast));
  }

  /** Uses an item, after a dialog for the target or the amount if needed. Gains fly up from `point`. */
  useItem(id: number, point?: Node): void {
    const { use_type = 0, hero_id = 0 } = this.getItemTemplate(id) ?? {};
    const receivers = receiversOf[use_type];
    if (!this.hasEnoughItem(id, 1, true)) return;
    if (receivers && !this.receivers[receivers].exist()) ports.toast(missing[receivers]);
    else if (use_type === UseType.Hero) ports.open('UI_ItemUseHeroSelect', { id });
    else if (use_type === UseType.Beauty) ports.open('UI_ItemUseBeautySelect', { id });
    else if (use_type === UseType.Rename) ports.open('UI_QVRename', { itemID: id });
    else if (use_type === UseType.Figure) ports.open('UI_ChangeRole', { itemID: id });
    else if (use_type === UseType.HeroCard && GameData.HeroProxy.getHero(hero_id)) ports.toast('item_29');
    else if (use_type === UseType.HeroCard) void this.useAndShow(id, 1, {}, point);
    else this.useFor(id, {}, point);
  }

  /** Uses one item, or opens the dialog for the amount if the player has several. */
  useFor(id: number, context: UseContext, point?: Node): void {
    if (!this.hasEnoughItem(id, 1, true)) return;
    if (this.getItemCount(id) < batchMinimum) void this.useAndShow(id, 1, context, point);
    else ports.open('UI_BatchUse', { id, ...context, point });
  }

  /** Returns the result, or undefined if nothing was used. */
  async requestUseItem(id: number, count = 1, context: UseContext = {}): Promise<UseResult | undefined> {
    const template = this.getItemTemplate(id);
    if (!template || this.isUsing() || !this.hasEnoughItem(id, 1, true)) return undefined;
    if (!defaultUseTypes.includes(template.use_type)) {
      const special = this.special.get(id);
      if (special) special.use(count, context);
      else ports.toast('common_1');
      return undefined;
    }
    const target = context.heroID ?? context.beautyID ?? 0;
    const receivers = receiversOf[template.use_type];
    const isQuiet = receivers === 'heroes' || receivers === 'beauties';
    const use: OpenUse = { item: template, count };
    const reload = () => receivers && this.receivers[receivers].reload?.();
    const isDone = await this.send({ item_id: id, item_num: count, ext1: target }, { isQuiet, use, reload });
    return isDone ? use.result : undefined;
  }

  /** Only one use runs at a time. Further taps are dropped, but show the waiting indicator. */
  private isUsing(): boolean {
    if (this.using?.answer) void waits.showUntil(this.using.answer);
    return this.using !== undefined;
  }

  async send(
    values: Messages['C2S_USE_PROP'],
    { isQuiet = false, use = {}, reload }: { isQuiet?: boolean; use?: OpenUse; reload?: () => void } = {},
  ): Promise<boolean> {
    if (this.isUsing()) return false;
    this.using = use;
    use.answer = ask('C2S_USE_PROP', values, { isQuiet, reload });
    const reply = await use.answer;
    this.using = undefined;
    return reply !== undefined;
  }

  /** Applies the result before other listeners run. */
  private finish(numbers: readonly number[]): void {
    const { item, count = 1 } = this.using ?? {};
    if (!this.using || !item) return;
    const result = readUse(item, count, numbers);
    this.using.result = result;
    const receivers = receiversOf[item.use_type];
    if (receivers) this.receivers[receivers].take(result);
    if (result.items.some(({ id }) => isTitle(id))) GameData.TitleProxy.requestInfos();
    if (item.use_type === UseType.HeroCard) hub.send('GetNewHero', item.hero_id);
  }

  async useAndShow(id: number, count: number, context: UseContext, point?: Node): Promise<void> {
    const result = await this.requestUseItem(id, count, context);
    if (result) showUse(result, point?.isValid ? point : undefined);
  }
}
