// The game for whoever may come: the built client, its gate and its game server at one address.
import { fork } from 'node:child_process';
import { once } from 'node:events';

const patience = setTimeout(
  () => console.log('The palace is being built. The first time takes longest.'),
  2000,
);
// A build takes much memory, which only the end of its process gives back.
const builder = fork(new URL('build.mjs', import.meta.url), { serialization: 'advanced' });
builder.once('exit', (code) => code === 0 || process.exit(1));
const [client] = await once(builder, 'message');
clearTimeout(patience);
const { host, pagesOf } = await import('../.cache/server.mjs');
await host(await pagesOf(client));
