import type { Plugin } from 'vite';
import { bundles } from '../server/data.ts';
import { GameConfig } from '../src/core/settings.ts';

type Files = Record<string, () => object>;

/** On one's own machine there is everything to choose: accounts, servers, languages. */
const served: Files = { ...bundles, settings: () => ({ ...GameConfig, EnableAccountLogin: true }) };
/** What is shipped can be changed by whoever puts it on the net, in `data/settings.json`. */
const built: Files = { ...bundles, settings: () => GameConfig };

/** Gives the client its data: `/data/tables.json`, `/data/settings.json` and so on. */
export function dataPlugin(): Plugin {
  return {
    name: 'game-data',
    configureServer({ middlewares }) {
      for (const [name, read] of Object.entries(served)) {
        middlewares.use(`/data/${name}.json`, (_request, response) => {
          response.setHeader('Content-Type', 'application/json; charset=utf-8');
          response.end(JSON.stringify(read()));
        });
      }
    },
    generateBundle() {
      for (const [name, read] of Object.entries(built)) {
        const source = JSON.stringify(read(), null, name === 'settings' ? 2 : 0);
        this.emitFile({ type: 'asset', fileName: `data/${name}.json`, source });
      }
    },
  };
}
