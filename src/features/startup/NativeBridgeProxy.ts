import { hub } from '../../core/hub';
import { Service } from '../../core/services';
import { time } from '../../engine/time';
import {
  type Answer,
  type AppleTransaction,
  answers,
  appleTransaction,
  login,
  type Operations,
  type PlayPurchase,
  playPurchase,
  readAs,
} from './operations';
import { shell } from './shell';

declare module '../../core/services' {
  interface Services {
    NativeBridgeProxy: NativeBridgeProxy;
  }
}

declare module '../../core/events' {
  interface AppEvents {
    ReCheckPurchase: [purchases: PlayPurchase[]];
    ReCheckIAP: [transaction: AppleTransaction];
  }
}

/** Messages that the app sends without a request. */
const pushHandlers: Partial<Record<string, (data: unknown) => void>> = {
  Logout: () => hub.send('Logout'),
  ExitGame: () => hub.send('ExitGame'),
  EnterBackground: () => hub.send('EnterBackground'),
  EnterForeground: () => hub.send('EnterForeground'),
  SwitchAccount(data) {
    const account = readAs(login, data);
    if (account) hub.send('SwitchAccount', account);
  },
  ReCheckPurchase(data) {
    const purchases = Object.values(data ?? {}).flatMap((each) => readAs(playPurchase, each) ?? []);
    hub.send('ReCheckPurchase', purchases);
  },
  ReCheckIAP(data) {
    const transaction = readAs(appleTransaction, data);
    if (transaction) hub.send('ReCheckIAP', transaction);
  },
};

const hasAnswer = (key: string): key is keyof typeof answers => Object.hasOwn(answers, key);

/** The connection to the native app around the client. */
export class NativeBridgeProxy extends Service {
  private readonly waiting = new Map<string, (answer: unknown) => void>();

  /**
   * Sends a message to the app and returns its reply. Returns undefined without an app, and after the timeout.
   * Never resolves if the same request is sent again before the reply: the later caller gets it.
   */
  send<K extends keyof Operations>(
    key: K,
    data: Operations[K],
    seconds?: number,
  ): Promise<Answer<K> | undefined> {
    return new Promise((resolve) => {
      const end = (answer: unknown) => {
        if (this.waiting.get(key) !== end) return;
        this.waiting.delete(key);
        resolve(answer as Answer<K>);
      };
      // The app may reply before `post` returns.
      this.waiting.set(key, end);
      if (!shell.post(key, data) || !hasAnswer(key)) end(undefined);
      else if (seconds) time.after(seconds, () => end(undefined));
    });
  }

  /** Handles a message from the app. Ignores everything that doesn't match the expected types. */
  receive(text: string): void {
    let message: { key?: unknown; type?: unknown; data?: unknown } | null;
    try {
      message = JSON.parse(decodeURIComponent(text));
    } catch {
      return;
    }
    const key = String(message?.key);
    // Apps may send purchases with either type.
    if (message?.type !== 'callback' || key.startsWith('ReCheck')) {
      if (Object.hasOwn(pushHandlers, key)) pushHandlers[key]?.(message?.data);
    } else if (hasAnswer(key)) this.waiting.get(key)?.(readAs(answers[key], message.data));
  }
}
