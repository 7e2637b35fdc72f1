import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { rename, writeFile } from 'node:fs/promises';
import { dirname } from 'node:path';
import { deserialize, serialize } from 'node:v8';
import type { World, WorldRecord } from './world';

/** Keeps a world in a file. Each save is written beside it and then takes its place, so it is always whole. */
export class Store {
  private saved = -1;
  private writing: Promise<void> | undefined;

  constructor(private readonly file: string) {
    mkdirSync(dirname(file), { recursive: true });
  }

  /** The world as it was left; nothing if there is none. */
  load(): WorldRecord | undefined {
    if (!existsSync(this.file)) return undefined;
    try {
      const record: WorldRecord = deserialize(readFileSync(this.file));
      if (record.people instanceof Map) return record;
      throw new Error('it holds something else');
    } catch (cause) {
      throw new Error(`The world in ${this.file} can't be read`, { cause });
    }
  }

  /** Puts the world aside, so that another one can begin. */
  clear(): void {
    if (existsSync(this.file)) renameSync(this.file, `${this.file}.old`);
  }

  /** Saves from now on what has changed, twice a second. */
  keep(world: World): void {
    setInterval(() => this.save(world).catch(console.error), 500).unref();
    world.saved = async () => {
      const { revision } = world;
      while (this.saved < revision) await this.save(world);
    };
  }

  /** Saves at once, before the server ends. A save under way may still write to its own file. */
  close(world: World): void {
    const last = `${this.file}.last`;
    writeFileSync(last, serialize(world.record), { flush: true });
    renameSync(last, this.file);
  }

  private get next(): string {
    return `${this.file}.new`;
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
    if (this.saved === revision) return;
    await writeFile(this.next, serialize(world.record), { flush: true });
    await rename(this.next, this.file);
    this.saved = revision;
  }
}
