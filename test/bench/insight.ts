import { hub } from '../../src/core/hub';
import { ports } from '../../src/core/ports';
import { GameData } from '../../src/core/services';
import { pictures } from '../../src/engine/pictures';
import { requestRedraw } from '../../src/engine/redraw';
import { Scope } from '../../src/engine/scope';
import { stage } from '../../src/engine/stage';
import { screens } from '../../src/ui/screens';

/** When each screen could first be used, in ms since the page was requested. */
const opened: Record<string, number> = {};
hub.on(
  'OnViewOpened',
  (id) => {
    opened[id] ??= performance.now();
  },
  new Scope(),
);

const internals = { GameData, opened, pictures, ports, redraw: requestRedraw, screens, stage };
type Insight = typeof internals;

declare global {
  /** Internals of the built client, for benchmarks. */
  var insight: Insight;
}
Object.assign(globalThis, { insight: internals });
