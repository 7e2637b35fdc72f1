import {
  constants,
  copyFileSync,
  existsSync,
  linkSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
} from 'node:fs';
import { appendFile, mkdir, rename, rm, writeFile } from 'node:fs/promises';
import { dirname } from 'node:path';
import { deserialize, serialize } from 'node:v8';
import { crc32 } from 'node:zlib';
import { diff } from './diff';
import { migrate } from './migrations';
import type { World, WorldRecord } from './world';
import { readWorld, withHeader } from './worldFile';

/** In ms, between two saves. */
const saveInterval = 500;
/** No request is handled while the world is serialized. Large worlds are saved less often, to limit this share. */
const maxTimeShare = 0.1;
/** In ms. */
const checkInterval = 100;
/** In bytes. Loading copies the whole world for each saved change, so large worlds may have fewer of them. */
const maxCopiedSize = 5e8;

/**
 * Saves a world to a file: a full copy, followed by changes. Writes a new copy when the changes outgrow it, or
 * after many small ones.
 */
export class Store {
  /** All earlier changes are saved. */
  savedAt = Date.now();
  /** The content of the file; undefined after a failed save. */
  private savedContent: Buffer | undefined;
  private checksum = 0;
  private changesSize = 0;
  private changeCount = 0;
  private savedRevision = -1;
  private pendingSave: Promise<void> | undefined;
  private nextSaveAt = 0;

  constructor(private readonly file: string) {}

  /** Returns undefined if there is no saved world. */
  load(): WorldRecord | undefined {
    if (!existsSync(this.file)) return undefined;
    try {
      const { world, damagedAt } = readWorld(readFileSync(this.file));
      const record: WorldRecord = deserialize(world);
      if (!(record.people instanceof Map)) throw new Error('not a saved world');
      if (damagedAt !== undefined) this.keepDamaged(damagedAt);
      return migrate(record);
    } catch (cause) {
      throw new Error(`Cannot read the world in ${this.file}`, { cause });
    }
  }

  /** Keeps a damaged file under another name, since the next save replaces it. */
  private keepDamaged(at: number): void {
    // The same name again if the server is restarted before that save.
    const savedAt = statSync(this.file).mtime.toISOString().replace(/\D/g, '');
    const kept = `${this.file}.damaged-${savedAt}`;
    rmSync(kept, { force: true });
    try {
      linkSync(this.file, kept);
    } catch {
      // Not every disk supports links.
      copyFileSync(this.file, kept);
    }
    console.error(
      `The world in ${this.file} is damaged at byte ${at}: all changes saved after that are lost. The damaged file is kept as ${kept}.`,
    );
  }

  /** Renames the file, so that a new world can start. Returns the new name. */
  archive(): string | undefined {
    if (!existsSync(this.file)) return undefined;
    let archived = `${this.file}.old`;
    for (let number = 2; existsSync(archived); number++) archived = `${this.file}.old${number}`;
    renameSync(this.file, archived);
    return archived;
  }

  /** Saves changes twice a second, and on `world.saved()`. */
  autosave(world: World): void {
    let isFailing = false;
    const trySave = async () => {
      try {
        await this.save(world);
        isFailing = false;
      } catch (error) {
        if (!isFailing) console.error(`Cannot save to ${this.file}: ${(error as Error).message}`);
        isFailing = true;
      }
    };
    setInterval(() => performance.now() < this.nextSaveAt || void trySave(), checkInterval).unref();
    world.saved = async () => {
      const { revision } = world;
      while (this.savedRevision < revision) await this.save(world);
    };
  }

  /** Calls during a save wait for that one. */
  private save(world: World): Promise<void> {
    this.pendingSave ??= this.write(world).finally(() => {
      this.pendingSave = undefined;
    });
    return this.pendingSave;
  }

  private async write(world: World): Promise<void> {
    const { revision } = world;
    const at = Date.now();
    if (this.savedRevision !== revision) {
      const startedAt = performance.now();
      const content = serialize(world.record);
      this.nextSaveAt = startedAt + Math.max(saveInterval, (performance.now() - startedAt) / maxTimeShare);
      const { savedContent } = this;
      const isChanged = !savedContent?.equals(content);
      const changes = isChanged && savedContent && serialize(await diff(savedContent, content));
      if (isChanged) {
        this.savedContent = undefined;
        const canAppend = changes && this.changeCount * content.length < maxCopiedSize;
        if (canAppend && this.changesSize + changes.length < content.length) {
          await this.append(changes).catch(() => this.replace(content));
        } else await this.replace(content);
        this.savedContent = content;
      }
      this.savedRevision = revision;
    }
    this.savedAt = at;
  }

  private async append(changes: Buffer): Promise<void> {
    const checksum = crc32(changes, this.checksum);
    // Fails if the file was deleted: a new one needs a full copy.
    const flag = constants.O_WRONLY | constants.O_APPEND;
    await appendFile(this.file, withHeader(changes, checksum), { flag, flush: true });
    this.checksum = checksum;
    this.changesSize += changes.length;
    this.changeCount++;
  }

  /** Writes a full copy to a temporary file, which then replaces the old one. */
  private async replace(content: Buffer): Promise<void> {
    const temporary = `${this.file}.saving`;
    const checksum = crc32(content);
    try {
      await mkdir(dirname(this.file), { recursive: true });
      await writeFile(temporary, withHeader(content, checksum), { flush: true });
      await rename(temporary, this.file);
    } catch (error) {
      // On a full disk, the incomplete file would take the space that the next attempt needs.
      await rm(temporary, { force: true }).catch(() => {});
      throw error;
    }
    this.checksum = checksum;
    this.changesSize = 0;
    this.changeCount = 0;
  }
}
