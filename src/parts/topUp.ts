import { ports } from '../core/ports';
import { GameConfig } from '../core/settings';

/** Opens the screen where gems are bought. */
export function topUp(): void {
  if (GameConfig.EnableRecharge) ports.open('UI_Recharge');
  else ports.toast('common_1');
}
