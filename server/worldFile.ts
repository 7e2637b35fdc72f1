import { deserialize, serialize } from 'node:v8';
import { crc32 } from 'node:zlib';
import { type Change, patch } from './diff';

/** Record header: length and checksum, chained over all earlier records. */
const headerSize = 8;
/**
 * First byte of older files, which contain only a serialized world. No record is long enough to start with
 * it.
 */
const legacyStart = 0xff;

/** Adds the header to a record. */
export function withHeader(content: Buffer, checksum: number): Buffer {
  const head = Buffer.alloc(headerSize);
  head.writeUInt32BE(content.length);
  head.writeUInt32BE(checksum, 4);
  return Buffer.concat([head, content]);
}

/** The first bytes of all changes. */
const changesStart = serialize([]).subarray(0, 3);

/** Whether a complete record starts after a position. */
function hasRecordAfter(file: Buffer, position: number): boolean {
  let start = file.indexOf(changesStart, position + headerSize);
  while (start >= 0 && start + file.readUInt32BE(start - headerSize) > file.length) {
    start = file.indexOf(changesStart, start + 1);
  }
  return start >= 0;
}

/**
 * Returns the serialized world, without an incomplete record that a killed server has left at the end. If other
 * records follow the first unreadable one, the file is damaged there.
 */
export function readWorld(file: Buffer): { world: Buffer; damagedAt?: number } {
  if (file[0] === legacyStart) return { world: file };
  let world: Buffer = Buffer.alloc(0);
  let checksum = 0;
  let at = 0;
  while (at + headerSize < file.length) {
    const content = file.subarray(at + headerSize, at + headerSize + file.readUInt32BE(at));
    checksum = crc32(content, checksum);
    if (checksum !== file.readUInt32BE(at + 4)) break;
    world = at === 0 ? content : patch(world, deserialize(content) as Change[]);
    at += headerSize + content.length;
  }
  if (world.length === 0) throw new Error('the file is damaged');
  return hasRecordAfter(file, at + 1) ? { world, damagedAt: at } : { world };
}
