// Runs the game until a file that the server has read changes.
import { relative } from 'node:path';
import { createServer, createServerModuleRunner, normalizePath } from 'vite';

/** Removes Vite's client, which would reload the page after a lost connection or a change. */
const noPageReloads = {
  name: 'no-page-reloads',
  transformIndexHtml: {
    order: 'post',
    handler: (html) => html.replace(/<script[^>]*@vite\/client[^>]*><\/script>/, ''),
  },
};

const vite = await createServer({
  server: { middlewareMode: true, hmr: false, ws: false, watch: { ignored: ['**/saves/**'] } },
  plugins: [noPageReloads],
});
const runner = createServerModuleRunner(vite.environments.ssr, { hmr: false });

/** Exits like on SIGTERM, with everything saved. */
const end = () => process.emit('SIGTERM') || process.exit();
process.on('disconnect', end);

/**
 * Changes in these folders always restart the server. Until it has started, `src` is one of them: a missing file
 * may have prevented the start.
 */
let folders = /^(data|server|src)\//;
const changed = (path) => {
  const file = normalizePath(relative(vite.config.root, path));
  if (!folders.test(file) && !runner.evaluatedModules.getModulesByFile(normalizePath(path))) return;
  console.log(`${file} has changed, restarting the server.`);
  process.send('changed');
  end();
};
for (const event of ['add', 'change', 'unlink']) vite.watcher.on(event, changed);

try {
  const { host } = await runner.import('/server/host.ts');
  await host(vite.middlewares, '127.0.0.1');
  folders = /^(data|server)\//;
} catch (error) {
  console.error(error.stack);
}
