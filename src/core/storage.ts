import { GameConfig } from './settings';

/** `localStorage`, or an in-memory replacement. */
type TextStore = Pick<Storage, 'getItem' | 'setItem' | 'removeItem' | 'key' | 'length'>;

export class MemoryStore implements TextStore {
  private readonly texts = new Map<string, string>();

  get length(): number {
    return this.texts.size;
  }
  key(index: number): string | null {
    return [...this.texts.keys()][index] ?? null;
  }
  getItem(key: string): string | null {
    return this.texts.get(key) ?? null;
  }
  setItem(key: string, text: string): void {
    this.texts.set(key, text);
  }
  removeItem(key: string): void {
    this.texts.delete(key);
  }
}

const kindOf = (value: unknown): string => (Array.isArray(value) ? 'array' : typeof value);

/** Values of one owner, whose prefix is part of every key. */
class StorageScope {
  constructor(private readonly owner: () => string | number) {}

  /** The full key in the store. */
  fullKey(key: string): string {
    return `${key}${this.owner()}`;
  }

  /** Returns the stored value if it has the fallback's type. */
  get<T>(key: string, fallback: T): T {
    try {
      const record = JSON.parse(storage.store.getItem(this.fullKey(key)) ?? '{}');
      return kindOf(record.data) === kindOf(fallback) ? record.data : fallback;
    } catch {
      return fallback;
    }
  }

  /** Returns false if the value isn't JSON, or the store is full or disabled. */
  set(key: string, data: unknown): boolean {
    try {
      return storage.write(this.fullKey(key), JSON.stringify({ type: typeof data, data }));
    } catch {
      return false;
    }
  }
}

/** Data that persists between visits. */
class LocalStorage {
  store: TextStore = new MemoryStore();
  /** The current role. */
  roleID = 0;
  readonly ofRole = new StorageScope(() => this.roleID);
  readonly ofGate = new StorageScope(() => GameConfig.gateHttpAddr);
  /** Shared by all roles, such as the language. */
  readonly ofDevice = new StorageScope(() => '');

  /** Stores a plain text. Returns false if the store is full or disabled. */
  write(key: string, text: string): boolean {
    try {
      this.store.setItem(key, text);
      return true;
    } catch {
      return false;
    }
  }
}

export const storage = new LocalStorage();
