import type { WorldRecord } from './world';

/** What has another name now than in worlds that were saved before. */
const newNames = new Map([
  ['opera', 'demonQueen'],
  ['operaNews', 'demonQueenNews'],
]);

function rename(record: object): void {
  for (const [old, name] of newNames) {
    if (!(old in record)) continue;
    Object.assign(record, { [name]: record[old as never] });
    delete record[old as never];
  }
}

/** Lets an older world go on under today's names. */
export function migrate(world: WorldRecord): WorldRecord {
  rename(world.shared);
  for (const { state } of world.players) rename(state);
  for (const moment of world.moments) moment.kind = newNames.get(moment.kind) ?? moment.kind;
  return world;
}
