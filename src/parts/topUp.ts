import { ports } from '../core/ports';
import { GameConfig } from '../core/settings';

/** Leads to where gems are bought. */
export function topUp(): void {
  if (GameConfig.EnableRecharge) ports.open('UI_Recharge');
  else ports.toast('common_1');
}
