import { hub } from '../../src/core/hub';
import { ports } from '../../src/core/ports';
import { GameData } from '../../src/core/services';
import { pictures } from '../../src/engine/pictures';
import { requestRedraw } from '../../src/engine/redraw';
import { Scope } from '../../src/engine/scope';
import { stage } from '../../src/engine/stage';
import { screens } from '../../src/ui/screens';

/** When each screen could be used first, in milliseconds since the address was called. */
const opened: Record<string, number> = {};
hub.on(
  'OnViewOpened',
  (id) => {
    opened[id] ??= performance.now();
  },
  new Scope(),
);

const seen = { GameData, opened, pictures, ports, redraw: requestRedraw, screens, stage };
export type Insight = typeof seen;

declare global {
  /** What a bench may look at in the built client. */
  var insight: Insight;
}
Object.assign(globalThis, { insight: seen });
