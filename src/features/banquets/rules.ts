import { day } from '../../core/spans';
import { itemInfo } from '../../game/items';
import { ModuleID, moduleSettings } from '../../game/modules';
import { imgFilePath } from '../../game/paths';
import type { Goods } from '../../game/shop';
import { feastShop } from './tables';

export const FeastKind = { Family: 1, Nation: 2 } as const;

export const feastCodes = { unknown: 4502, seatTaken: 4503, isOver: 4505 } as const;

export const kindName = (type: number): string => (type === FeastKind.Family ? 'bar_29' : 'bar_30');

/** Picture of the hall. */
export const artOf = (type: number): string =>
  imgFilePath(`vamdo/bar/${type === FeastKind.Family ? 'yh_yhdt' : 'yh_yhdt1'}`);

/** Minimum rank of heroes that can be sent. */
export const minRank = (): number => moduleSettings(ModuleID.Bar).data3;
export const feastsPerPage = (): number => moduleSettings(ModuleID.Bar).data4;

const weekOf = (moment: number): number => Math.floor((Math.floor(moment / day) + 4) / 7);
/** Weeks begin on Sunday at 0:00 UTC, not at the server's midnight. */
export const isSameWeek = (one: number, other: number): boolean => weekOf(one) === weekOf(other);

/** Goods for feast points. Each purchase of a day raises the price of the next one. */
export const feastGoods = (): Goods[] =>
  feastShop.all.map(({ id, item_id, party_integral, limit_number }) => ({
    id,
    items: [itemInfo(item_id, 1)],
    price: itemInfo('feastScore', party_integral),
    growth: 1.4,
    limit: limit_number > 0 ? limit_number : Infinity,
  }));
