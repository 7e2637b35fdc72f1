// The game on one machine: its pages, its gate and its game server at one address.
import { createServer as createHttp } from 'node:http';
import { createServer, createServerModuleRunner } from 'vite';

const port = Number(process.env.PORT ?? 8080);
const file = process.env.WORLD ?? 'saves/world';
const host = process.env.HOST ?? '127.0.0.1';

/** Whoever plays must not lose his page because the line was cut or a file has changed. */
const lastingPages = {
  name: 'lasting-pages',
  transformIndexHtml: {
    order: 'post',
    handler: (html) => html.replace(/<script[^>]*@vite\/client[^>]*><\/script>/, ''),
  },
};

// Receipts of purchases come in the address.
const http = createHttp({ maxHeaderSize: 512 * 1024 });
const vite = await createServer({
  server: { middlewareMode: true, hmr: false, ws: false, watch: { ignored: ['**/saves/**'] } },
  plugins: [lastingPages],
});
const runner = createServerModuleRunner(vite.environments.ssr, { hmr: false });
const { resumeWorld, serve } = await runner.import('/server/play.ts');
const { listen } = await runner.import('/server/console.ts');
const { settings } = await runner.import('/server/settings.ts');
settings.givesPurchases = true;

function resume() {
  try {
    return resumeWorld(file, process.argv.includes('--new'));
  } catch (error) {
    console.error(`${error.message} (${error.cause?.message}). "npm start -- --new" begins anew.`);
    process.exit(1);
  }
}

http.once('error', (error) => {
  console.error(error.code === 'EADDRINUSE' ? `Port ${port} is taken. Choose another one with PORT.` : error);
  process.exit(1);
});
// The file is read once the port is ours: another server may still be writing it.
http.listen(port, host, () => {
  const world = serve(http, vite.middlewares, resume());
  console.log(`http://${host === '0.0.0.0' ? 'localhost' : host}:${http.address().port}/`);
  if (process.stdin.isTTY) console.log('Type help to see how the server can be made to misbehave.');
  listen(world.game, process.stdin);
});
