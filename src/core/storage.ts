import { GameConfig } from './settings';

/** What keeps texts by key: `localStorage`, or memory alone. */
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

/** What belongs to one owner: his mark is part of every key. */
class Drawer {
  constructor(private readonly owner: () => string | number) {}

  /** Where a key is kept. */
  place(key: string): string {
    return `${key}${this.owner()}`;
  }

  /** What was kept, if it is of the same kind as the fallback. */
  get<T>(key: string, fallback: T): T {
    try {
      const record = JSON.parse(storage.store.getItem(this.place(key)) ?? '{}');
      return kindOf(record.data) === kindOf(fallback) ? record.data : fallback;
    } catch {
      return fallback;
    }
  }

  /** Tells whether it could be kept. */
  set(key: string, data: unknown): boolean {
    try {
      storage.store.setItem(this.place(key), JSON.stringify({ type: typeof data, data }));
      return true;
    } catch {
      return false;
    }
  }
}

/** The few things that the device remembers between visits. */
class LocalStorage {
  store: TextStore = new MemoryStore();
  /** The role that plays. */
  roleID = 0;
  readonly ofRole = new Drawer(() => this.roleID);
  readonly ofGate = new Drawer(() => GameConfig.gateHttpAddr);
  /** What all roles share, such as the language. */
  readonly ofDevice = new Drawer(() => '');
}

export const storage = new LocalStorage();
