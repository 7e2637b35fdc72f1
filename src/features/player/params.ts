import type { Node } from '../../engine/node';
import type { UseContext } from './ItemProxy';
import type { UseResult } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    /** Amount dialog for an item and its target. Gains fly up from `point`. */
    UI_BatchUse: { id: number; point?: Node } & UseContext;
    UI_Compose: { id: number };
    UI_ItemDetail: { id: number };
    UI_QVRename: { itemID?: number };
    UI_ChangeRole: { itemID: number };
    /** Target dialogs for an item. */
    UI_ItemUseHeroSelect: { id: number };
    UI_ItemUseBeautySelect: { id: number };
    /** Gains of all heroes or beauties by an item. */
    UI_HeroQuick: { data: UseResult; itemID: number };
    UI_BeautyUserItemQuick: { data: UseResult; itemID: number };
  }
}
