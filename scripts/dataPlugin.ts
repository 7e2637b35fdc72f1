import type { Plugin } from 'vite';
import { bundles } from '../server/data.ts';

/** Gives the client its data: `/data/tables.json`, `/data/phrases.json` and `/data/schemas.json`. */
export function dataPlugin(): Plugin {
  return {
    name: 'game-data',
    configureServer({ middlewares }) {
      for (const [name, read] of Object.entries(bundles)) {
        middlewares.use(`/data/${name}.json`, (_request, response) => {
          response.setHeader('Content-Type', 'application/json; charset=utf-8');
          response.end(JSON.stringify(read()));
        });
      }
    },
    generateBundle() {
      for (const [name, read] of Object.entries(bundles)) {
        this.emitFile({ type: 'asset', fileName: `data/${name}.json`, source: JSON.stringify(read()) });
      }
    },
  };
}
