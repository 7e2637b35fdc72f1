import { GameConfig } from './settings';

/** What keeps texts by key: `localStorage`, or memory alone. */
export type TextStore = Pick<Storage, 'getItem' | 'setItem' | 'removeItem' | 'key' | 'length'>;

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

const ofRole = new Set([
  'QuickPrisonPlay',
  'ChildDialog',
  'FindAutoMoney',
  'FindAutoRice',
  'FindAutoLimit',
  'FindQuick',
  'GuideStatus',
  'ActivityRechargeOpenTime',
  'FirstRechargeOpenTime',
  'ShareEndTime',
  'FirstLoginTime',
  'ActivityClanTimeRewardOpenTime',
  'SettingWorldChatIsOpen',
  'SettingNomalChatIsOpen',
  'ChatProhibitOverTime',
  'NewActivityRechargeOpenTime',
  'upGradeMark',
  'chapterDrama',
  'chapterSynopsis',
]);
const ofGate = new Set(['QuickLoginAccount', 'Account', 'Password', 'LoginType']);

const kindOf = (value: unknown): string => (Array.isArray(value) ? 'array' : typeof value);

/** The few things that the device remembers between visits. Some belong to a role or to a gate. */
class LocalStorage {
  store: TextStore = new MemoryStore();
  /** The role that plays. */
  roleId = 0;

  /** Where a key is kept. */
  place(key: string): string {
    if (ofRole.has(key)) return `${key}${this.roleId}`;
    return ofGate.has(key) ? `${key}${GameConfig.gateHttpAddr}` : key;
  }

  /** What was kept, if it is of the same kind as the fallback. */
  get<T>(key: string, fallback: T): T {
    try {
      const record = JSON.parse(this.store.getItem(this.place(key)) ?? '{}');
      return kindOf(record.data) === kindOf(fallback) ? record.data : fallback;
    } catch {
      return fallback;
    }
  }

  /** Tells whether it could be kept. */
  set(key: string, data: unknown): boolean {
    try {
      this.store.setItem(this.place(key), JSON.stringify({ type: typeof data, data }));
      return true;
    } catch {
      return false;
    }
  }
}

export const storage = new LocalStorage();
