/*
 * Shows 60 separate labels and changes the page title half a second later, which tells whoever
 * opened the page that the texts had time to appear.
 */
import { openStage } from '../src/engine/browser';
import { Label } from '../src/engine/label';
import { stage } from '../src/engine/stage';
import { time } from '../src/engine/time';

// More texts than a graphics card has texture units.
const showCanvas = await openStage(document.querySelector('main')!);
showCanvas();
for (let at = 0; at < 60; at++) {
  const text = new Label({ size: 40, line: 50, color: '#fff', face: 'text' }, String(at));
  // Ten labels per row: number 37 is in column 7 of row 3, at x 522 and y 400.
  stage.root.add(text).setPosition(60 + (at % 10) * 66, 100 + Math.floor(at / 10) * 100);
}
time.after(0.5, () => {
  document.title = 'written';
});
