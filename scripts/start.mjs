// The game on one machine: its pages, its gate and its game server at one address.
import { createServer as createHttp } from 'node:http';
import { createServer, createServerModuleRunner } from 'vite';

const port = Number(process.env.PORT ?? 8080);
const host = process.env.HOST ?? '127.0.0.1';

/** Whoever plays must not lose his page because the line was cut or a file has changed. */
const lastingPages = {
  name: 'lasting-pages',
  transformIndexHtml: {
    order: 'post',
    handler: (html) => html.replace(/<script[^>]*@vite\/client[^>]*><\/script>/, ''),
  },
};

const http = createHttp();
const vite = await createServer({
  server: { middlewareMode: true, hmr: false, ws: false },
  plugins: [lastingPages],
});
const runner = createServerModuleRunner(vite.environments.ssr, { hmr: false });
const { serve } = await runner.import('/server/play.ts');
const { listen } = await runner.import('/server/console.ts');
const world = serve(http, vite.middlewares);

http.once('error', (error) => {
  console.error(error.code === 'EADDRINUSE' ? `Port ${port} is taken. Choose another one with PORT.` : error);
  process.exit(1);
});
http.listen(port, host, () => {
  console.log(`http://${host === '0.0.0.0' ? 'localhost' : host}:${http.address().port}/`);
  if (process.stdin.isTTY) console.log('Type help to see how the server can be made to misbehave.');
  listen(world.game, process.stdin);
});
