import type { IncomingMessage, RequestListener, Server, ServerResponse } from 'node:http';
import { type WebSocket, WebSocketServer } from 'ws';
import { setTables } from '../src/core/table';
import { Protocol } from '../src/net/protocol/codec';
import { type Clock, machineClock } from './clock';
import { bundles } from './data';
import { GameServer } from './game';
import { Gate } from './gate';
import { guestCookie, isBehindTls, isFromOwnPage, readGuest } from './guestCookie';
import type { Store } from './store';
import { createWorkQueue } from './workQueue';
import { World, type WorldRecord } from './world';

const gatePaths = /^\/(gate\/)?(?=(api|recharge)\/)/;
const maxFrameSize = 64 * 1024;

/** Creates a gate and a game server for a new or saved world. */
export function openWorld(
  clock: Clock = machineClock,
  record?: WorldRecord,
): { game: GameServer; gate: Gate } {
  setTables(bundles.tables());
  const game = new GameServer(new World(clock, record), new Protocol(bundles.messages()));
  return { game, gate: new Gate(game) };
}

/** Opens a saved world or creates one, and starts its bots and automatic saving. */
export function resumeWorld(store: Store): ReturnType<typeof openWorld> {
  const opened = openWorld(machineClock, store.load());
  const { world } = opened.game;
  world.startBots();
  store.autosave(world);
  return opened;
}

/** Returns the host that the client has connected to. Behind a TLS proxy, the default port is 443. */
function hostOf(request: IncomingMessage): string | undefined {
  const { host } = request.headers;
  return host && isBehindTls(request) && !/:\d+$/.test(host) ? `${host}:443` : host;
}

async function answer(gate: Gate, request: IncomingMessage, response: ServerResponse): Promise<void> {
  const { pathname, searchParams } = new URL(request.url ?? '/', 'http://gate');
  const path = pathname.replace(gatePaths, '/');
  const query = Object.fromEntries(searchParams);
  const language = request.headers['accept-language'];
  const guest = isFromOwnPage(request) && gate.guestOf(path, query, readGuest(request));
  if (guest) query.acount = guest;
  const reply = await gate.answer(path, query, hostOf(request), language);
  if (guest && reply.code === 0) response.setHeader('Set-Cookie', guestCookie(request, guest));
  response.setHeader('Content-Type', 'application/json; charset=utf-8');
  // Replies contain login tokens and cookies, which no proxy may send to others.
  response.setHeader('Cache-Control', 'no-store');
  // The client's page may have another origin.
  response.setHeader('Access-Control-Allow-Origin', '*');
  response.end(JSON.stringify(reply));
}

function join(game: GameServer, socket: WebSocket): void {
  const session = game.connect({
    // Disconnects clients that don't read their messages, which would fill the memory.
    send: (frame) => (socket.bufferedAmount > 1024 * 1024 ? socket.terminate() : socket.send(frame)),
    close: () => socket.close(),
  });
  const enqueue = createWorkQueue(() => socket.terminate());
  socket.on('message', (data, isBinary) =>
    enqueue(() => (isBinary && data instanceof Buffer ? session.receive(data) : session.end())),
  );
  socket.on('ping', () => enqueue(() => {}));
  socket.on('close', () => enqueue(() => session.onClose()));
  // Without a listener, an invalid frame from a client would end the process.
  socket.on('error', () => socket.terminate());
}

/** Serves the gate, the game's WebSockets and, for all other requests, `pages`. */
export function serve(http: Server, pages: RequestListener, world = openWorld()): typeof world {
  const sockets = new WebSocketServer({ noServer: true, maxPayload: maxFrameSize });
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
