import { constants, existsSync, readFileSync, renameSync } from 'node:fs';
import { appendFile, mkdir, rename, rm, writeFile } from 'node:fs/promises';
import { dirname } from 'node:path';
import { deserialize, serialize } from 'node:v8';
import { crc32 } from 'node:zlib';
import { type Change, diff, patch } from './diff';
import { migrate } from './migrations';
import type { World, WorldRecord } from './world';

/** Milliseconds between two looks at what has changed. */
const pause = 500;
/** However large the world is, saving takes at most this part of the server's time. */
const mostOfTime = 0.1;

/** A part begins with its length and its sum, into which those before it count. */
const headSize = 8;
/** With this byte older files begin, which hold a world and nothing else. No part is that long. */
const oldStart = 0xff;

function partOf(content: Buffer, sum: number): Buffer {
  const head = Buffer.alloc(headSize);
  head.writeUInt32BE(content.length);
  head.writeUInt32BE(sum, 4);
  return Buffer.concat([head, content]);
}

/** The world of a file, without what a killed server was just writing. */
function worldIn(file: Buffer): Buffer {
  if (file[0] === oldStart) return file;
  let world: Buffer = Buffer.alloc(0);
  let sum = 0;
  for (let at = 0; at + headSize < file.length; ) {
    const content = file.subarray(at + headSize, at + headSize + file.readUInt32BE(at));
    sum = crc32(content, sum);
    if (sum !== file.readUInt32BE(at + 4)) break;
    world = at === 0 ? content : patch(world, deserialize(content) as Change[]);
    at += headSize + content.length;
  }
  return world;
}

/** Keeps a world in a file: the whole of it, and behind it what has changed, until they are made a new whole. */
export class Store {
  /** When all was saved that had happened. */
  savedAt = Date.now();
  /** The world as the file has it; nothing after a save that failed. */
  private kept: Buffer | undefined;
  private sum = 0;
  private sizeOfChanges = 0;
  private revision = -1;
  private writing: Promise<void> | undefined;
  private restsUntil = 0;

  constructor(private readonly file: string) {}

  /** The world as it was left; nothing if there is none. */
  load(): WorldRecord | undefined {
    if (!existsSync(this.file)) return undefined;
    try {
      const record: WorldRecord = deserialize(worldIn(readFileSync(this.file)));
      if (record.people instanceof Map) return migrate(record);
      throw new Error('it holds something else');
    } catch (cause) {
      throw new Error(`The world in ${this.file} can't be read`, { cause });
    }
  }

  /** Puts the world aside, so that another one can begin, and tells where it is now. */
  archive(): string | undefined {
    if (!existsSync(this.file)) return undefined;
    let aside = `${this.file}.old`;
    for (let number = 2; existsSync(aside); number++) aside = `${this.file}.old${number}`;
    renameSync(this.file, aside);
    return aside;
  }

  /** Saves from now on what has changed, twice a second. */
  autosave(world: World): void {
    let isFailing = false;
    const look = async () => {
      try {
        await this.save(world);
        isFailing = false;
      } catch (error) {
        if (!isFailing)
          console.error(`Nothing that is played now is saved in ${this.file}: ${(error as Error).message}`);
        isFailing = true;
      }
    };
    setInterval(() => performance.now() < this.restsUntil || void look(), pause).unref();
    world.saved = async () => {
      const { revision } = world;
      while (this.revision < revision) await this.save(world);
    };
  }

  /** One at a time: who comes while it writes waits for that one. */
  private save(world: World): Promise<void> {
    this.writing ??= this.write(world).finally(() => {
      this.writing = undefined;
    });
    return this.writing;
  }

  private async write(world: World): Promise<void> {
    const { revision } = world;
    const at = Date.now();
    if (this.revision !== revision) {
      const begun = performance.now();
      const content = serialize(world.record);
      const { kept } = this;
      const isChanged = !kept?.equals(content);
      const changes = isChanged && kept && serialize(diff(kept, content));
      this.restsUntil = performance.now() + (performance.now() - begun) / mostOfTime;
      if (isChanged) {
        this.kept = undefined;
        if (changes && this.sizeOfChanges + changes.length < content.length) {
          await this.add(changes).catch(() => this.begin(content));
        } else await this.begin(content);
        this.kept = content;
      }
      this.revision = revision;
    }
    this.savedAt = at;
  }

  private async add(changes: Buffer): Promise<void> {
    const sum = crc32(changes, this.sum);
    // If somebody has taken the file away, this must not make a new one.
    const flag = constants.O_WRONLY | constants.O_APPEND;
    await appendFile(this.file, partOf(changes, sum), { flag, flush: true });
    this.sum = sum;
    this.sizeOfChanges += changes.length;
  }

  /** The new whole is written beside the old one and then takes its place. */
  private async begin(content: Buffer): Promise<void> {
    const next = `${this.file}.saving`;
    const sum = crc32(content);
    try {
      await mkdir(dirname(this.file), { recursive: true });
      await writeFile(next, partOf(content, sum), { flush: true });
      await rename(next, this.file);
    } catch (error) {
      // On a full disk, half a world takes the room of a whole one.
      await rm(next, { force: true }).catch(() => {});
      throw error;
    }
    this.sum = sum;
    this.sizeOfChanges = 0;
  }
}
