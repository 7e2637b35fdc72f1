import type { WorldRecord } from './world';

/** Old and new names in saved worlds. */
const renames = new Map([
  ['opera', 'demonQueen'],
  ['operaNews', 'demonQueenNews'],
]);

function rename(record: object): void {
  for (const [old, name] of renames) {
    if (!(old in record)) continue;
    Object.assign(record, { [name]: record[old as never] });
    delete record[old as never];
  }
}

/** Updates a world that an older version has saved. */
export function migrate(world: WorldRecord): WorldRecord {
  rename(world.shared);
  for (const { state } of world.players) rename(state);
  for (const moment of world.moments) moment.kind = renames.get(moment.kind) ?? moment.kind;
  return world;
}
