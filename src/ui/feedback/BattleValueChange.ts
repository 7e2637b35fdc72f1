/*
 * Shows a change of power as a plate that flies up while its number counts from the old value to
 * the new one. The params carry both values and the details of the flight; refresh fills in the
 * numbers and start sets off the flight.
 */
import { backOut } from '../../engine/motion';
import { label, row, skin } from '../../widgets/build';
import { counter } from '../../widgets/counter';
import { fillParent } from '../../widgets/part';
import { tones } from '../../widgets/roles';
import { floating } from '../frames';
import { view } from '../view';
import { type Flight, flyUp } from './flight';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_BattleValueChange: { currValue: number; prevValue: number } & Flight;
  }
}

const layout = floating('BattleValueChange', {
  container: row(
    {
      img_bg: skin('toast', fillParent),
      lab_name: label('plate', 'achievement_103'),
      lab_content: counter('numberOnLacquer', { format: String }),
      lab_gain: label('smallNumberOnLacquer'),
    },
    { gap: 10, padding: [22, 14] },
  ),
});

/** Ends below the numbers at the upper edge, which may be counting too. */
const above = { x: 0, y: 100 };

/** Counts the power of the player's court to its new value. */
export class BattleValueChange extends view('UI_BattleValueChange', layout) {
  override refresh(): void {
    const { currValue, prevValue } = this.params;
    const { lab_content: value, lab_gain: gain } = this.ui;
    // From 1200 to 1000 gives "-200" in the bad tone, with the sign coming from the number itself.
    // From 1000 to 1200 needs its plus added.
    const difference = currValue - prevValue;
    value.show(currValue, { from: prevValue, seconds: 0.8 });
    gain.text = difference > 0 ? `+${difference}` : String(difference);
    gain.color = difference > 0 ? tones.goodOnLacquer : tones.badOnLacquer;
  }

  override start(): void {
    const { container } = this.ui;
    // The flight takes 1.2 seconds and the counting 0.8, so the final number can still be read
    // before the end.
    const rise = { sound: 'powerup', seconds: 1.2, distance: 200, climb: 0.6, ease: backOut } as const;
    // The params are spread last, so an offset from the caller replaces the usual one.
    flyUp(this, container, { offset: above, ...this.params }, rise);
  }
}
