/*
 * Keeps a list of blocked people for each player, and lets the client read, extend, shorten and
 * clear it. Entries hold the name and server as they were at the time of blocking.
 */
import { maxBlocked } from '../../../src/features/chat/rules';
import type { BlacklistObj } from '../../../src/net/protocol/messages';
import { feature } from '../../feature';
import { codes, refuse } from '../../refusal';

declare module '../../player' {
  interface PlayerState {
    /** Blocked people by id. */
    blocked: Map<number, BlacklistObj>;
  }
}

export default feature({
  newState: () => ({ blocked: new Map() }),
  handlers: {
    // A Map has no entries in JSON, so it is sent as an object with the ids as keys.
    C2S_BLACKLIST_REQ: ({ rid, state }) => ({ data: { rid, map_obj: Object.fromEntries(state.blocked) } }),
    C2S_BLACKLIST_ADD_REQ({ state, world, rid: own }, { rid }) {
      const person = world.people.get(rid);
      // When the list is full, even a person already on it is refused; before that, adding again
      // replaces the entry.
      if (!person || rid === own || state.blocked.size >= maxBlocked()) refuse(codes.wrongAmount);
      state.blocked.set(rid, { rid, name: person.name, server_id: person.serverId });
      return { rid };
    },
    C2S_BLACKLIST_REMOVE_REQ({ state }, { rid }) {
      if (!state.blocked.delete(rid)) refuse(codes.wrongAmount);
      return { rid };
    },
    C2S_BLACKLIST_CLEAR_ALL_REQ({ state }) {
      state.blocked.clear();
      return {};
    },
  },
});
