// Builds the game for `npm start`: writes the server to a file, and sends the client to the parent process.
import { build } from 'vite';

const server = build({
  logLevel: 'error',
  build: {
    ssr: 'server/host.ts',
    // Next to the data that the server reads.
    outDir: '.cache',
    emptyOutDir: false,
    minify: false,
    rollupOptions: { output: { entryFileNames: 'server.mjs' } },
  },
});
// Keep `dist/`: it holds the build for publishing.
const client = build({ mode: 'home', logLevel: 'error', build: { write: false } });
const [{ output }] = await Promise.all([client, server]);
process.send(output.map(({ fileName, code, source }) => ({ fileName, source: code ?? source })));
