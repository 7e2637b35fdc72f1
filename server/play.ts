import type { IncomingMessage, RequestListener, Server, ServerResponse } from 'node:http';
import { type WebSocket, WebSocketServer } from 'ws';
import { setTables } from '../src/core/table';
import { Protocol } from '../src/net/protocol/codec';
import { type Clock, machineClock } from './clock';
import { bundles } from './data';
import { GameServer } from './game';
import { Gate } from './gate';
import type { Store } from './store';
import { createWorkQueue } from './workQueue';
import { World, type WorldRecord } from './world';

const gatePaths = /^\/(gate\/)?(?=(api|recharge)\/)/;
const largestFrame = 64 * 1024;

/** A gate and a game server with a world of their own. */
export function openWorld(
  clock: Clock = machineClock,
  record?: WorldRecord,
): { game: GameServer; gate: Gate } {
  setTables(bundles.tables());
  const game = new GameServer(new World(clock, record), new Protocol(bundles.messages()));
  return { game, gate: new Gate(game) };
}

/** The world of a store, which goes on where it was left, or a new one. From now on it lives and lasts. */
export function resumeWorld(store: Store): ReturnType<typeof openWorld> {
  const opened = openWorld(machineClock, store.load());
  const { world } = opened.game;
  world.wake();
  store.autosave(world);
  return opened;
}

/** Where the client has found us. A proxy that speaks TLS for us does so at another port. */
function hostOf({ headers }: IncomingMessage): string | undefined {
  const { host } = headers;
  const isBehindTls = headers['x-forwarded-proto'] === 'https';
  return host && isBehindTls && !/:\d+$/.test(host) ? `${host}:443` : host;
}

async function answer(gate: Gate, request: IncomingMessage, response: ServerResponse): Promise<void> {
  const { pathname, searchParams } = new URL(request.url ?? '/', 'http://gate');
  const query = Object.fromEntries(searchParams);
  const language = request.headers['accept-language'];
  const reply = await gate.answer(pathname.replace(gatePaths, '/'), query, hostOf(request), language);
  response.setHeader('Content-Type', 'application/json; charset=utf-8');
  // The page may come from another host than its gate.
  response.setHeader('Access-Control-Allow-Origin', '*');
  response.end(JSON.stringify(reply));
}

function join(game: GameServer, socket: WebSocket): void {
  const session = game.connect({
    // Who doesn't read what he asked for is cut off.
    send: (frame) => (socket.bufferedAmount > 1024 * 1024 ? socket.terminate() : socket.send(frame)),
    close: () => socket.close(),
  });
  const inTurn = createWorkQueue(() => socket.terminate());
  socket.on('message', (data, isBinary) =>
    inTurn(() => (isBinary && data instanceof Buffer ? session.receive(data) : session.end())),
  );
  socket.on('ping', () => inTurn(() => {}));
  socket.on('close', () => inTurn(() => session.closed()));
  // Whatever a client does wrong on its socket ends that socket, nothing else.
  socket.on('error', () => socket.terminate());
}

/** Answers the gate's calls and the game's sockets at this port, and leaves the rest to the pages. */
export function serve(http: Server, pages: RequestListener, world = openWorld()): typeof world {
  const sockets = new WebSocketServer({ noServer: true, maxPayload: largestFrame });
  http.on('request', (request, response) => {
    if (gatePaths.test(request.url ?? '')) void answer(world.gate, request, response);
    else pages(request, response);
  });
  http.on('upgrade', (request, socket, head) => {
    socket.on('error', () => socket.destroy());
    sockets.handleUpgrade(request, socket, head, (opened) => join(world.game, opened));
  });
  http.on('close', () => world.game.end());
  return world;
}
