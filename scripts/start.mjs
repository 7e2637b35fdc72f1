// Builds the client, then serves it at one address with the gate and the game server.
import { fork } from 'node:child_process';
import { once } from 'node:events';

const notice = setTimeout(() => console.log('Building the client. The first build takes longest.'), 2000);
// Build in a process of its own: only its end frees all the memory.
const builder = fork(new URL('build.mjs', import.meta.url), { serialization: 'advanced' });
builder.once('exit', (code) => code === 0 || process.exit(1));
const [client] = await once(builder, 'message');
clearTimeout(notice);
const { host, pagesOf } = await import('../.cache/server.mjs');
await host(await pagesOf(client));
