// Builds the game for `npm start`: the server into a file, the client into the hands of whoever asked.
import { build } from 'vite';

const server = build({
  logLevel: 'error',
  build: {
    ssr: 'server/host.ts',
    // Beside the data that the server reads.
    outDir: '.cache',
    emptyOutDir: false,
    minify: false,
    rollupOptions: { output: { entryFileNames: 'server.mjs' } },
  },
});
// `dist/` belongs to those who put the game on the net.
const client = build({ mode: 'home', logLevel: 'error', build: { write: false } });
const [{ output }] = await Promise.all([client, server]);
process.send(output.map(({ fileName, code, source }) => ({ fileName, source: code ?? source })));
