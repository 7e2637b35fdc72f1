/*
 * Client calls reach the session through the world's timer, server calls reach the client through
 * `post`. Frames that arrive before the first posted letter has created the session are dropped.
 */
import type { GameServer } from '../server/game';
import type { Session } from '../server/session';
import type { OpenSocket } from '../src/net/socket';

/** Connects a client to a game server without a network. The server's messages are passed to `post`. */
export const pipeTo =
  (game: GameServer, post: (letter: () => void) => void): OpenSocket =>
  (_address, events) => {
    let session: Session | undefined;
    let isOpen = true;
    const later = (run: () => void) => {
      game.world.after(0, run);
    };
    // Tests `isOpen` when the letter runs, so letters still waiting at `close()` are dropped.
    const toClient = (run: () => void) => post(() => isOpen && run());
    toClient(() => {
      events.opened();
      session = game.connect({
        send: (frame) => toClient(() => events.received(frame)),
        close: () => toClient(() => events.closed()),
      });
    });
    return {
      send: (frame) => later(() => session?.receive(frame)),
      close() {
        isOpen = false;
        later(() => {
          session?.onClose();
          events.closed();
        });
      },
    };
  };
