import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { Scope } from '../../engine/scope';
import type { UIID } from '../../ui/registry';

/** Opens a screen, and calls back when it is visible. */
function openThen(id: UIID, next: () => void, params: object = {}): void {
  const waiting = new Scope();
  const listen = (opened: UIID) => {
    if (opened !== id) return;
    waiting.end();
    next();
  };
  hub.on('OnViewOpened', listen, waiting);
  ports.open(id as 'UI_Recharge', params);
}

/** Offers to buy gems when the player has too few, and returns to the shop afterwards. */
export async function offerTopUp(): Promise<void> {
  if (!(await ports.alert('shop_11', { cancel: true }))) return;
  const backHandler = (finish: () => void) => {
    openThen('UI_Shop', finish);
    return true;
  };
  openThen('UI_Recharge', () => ports.close('UI_Shop'), { backHandler });
}
