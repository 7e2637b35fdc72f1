import { storage } from '../../core/storage';

/** Remembers on the device which stories a role has seen. */
class SeenStories {
  constructor(private readonly key: 'chapterDrama' | 'chapterSynopsis') {}

  has(number: number): boolean {
    return this.list[number] === true;
  }

  add(number: number): void {
    const { list } = this;
    list[number] = true;
    storage.ofRole.set(this.key, list);
  }

  private get list(): (boolean | null)[] {
    return storage.ofRole.get(this.key, []);
  }
}

/** By chapter. */
export const seenSynopses = new SeenStories('chapterSynopsis');
/** By position: 111 for the first fight of chapter 1, 16 for its boss. */
export const seenDramas = new SeenStories('chapterDrama');
