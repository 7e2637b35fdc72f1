// The game for those who change its code, on their own machine: its files as they stand, without a build.
import { createServer, createServerModuleRunner } from 'vite';

/** Whoever plays must not lose his page because the line was cut or a file has changed. */
const lastingPages = {
  name: 'lasting-pages',
  transformIndexHtml: {
    order: 'post',
    handler: (html) => html.replace(/<script[^>]*@vite\/client[^>]*><\/script>/, ''),
  },
};

const vite = await createServer({
  server: { middlewareMode: true, hmr: false, ws: false, watch: { ignored: ['**/saves/**'] } },
  plugins: [lastingPages],
});
const runner = createServerModuleRunner(vite.environments.ssr, { hmr: false });
const { host } = await runner.import('/server/host.ts');
await host(vite.middlewares, '127.0.0.1');
