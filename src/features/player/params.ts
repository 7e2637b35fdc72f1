import type { Node } from '../../engine/node';
import type { UseContext } from './ItemProxy';
import type { UseResult } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    /** How many of an item to use, on whom or for what; gains fly up from the point. */
    UI_BatchUse: { id: number; point?: Node } & UseContext;
    UI_Compose: { id: number };
    UI_ItemDetail: { id: number };
    UI_QVRename: { itemID?: number };
    UI_ChangeRole: { itemID: number };
    /** Asks on whom to use an item. */
    UI_ItemUseHeroSelect: { id: number };
    UI_ItemUseBeautySelect: { id: number };
    /** What all heroes or beauties have gained by an item. */
    UI_HeroQuick: { data: UseResult; itemID: number };
    UI_BeautyUserItemQuick: { data: UseResult; itemID: number };
  }
}
