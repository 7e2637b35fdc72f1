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

  override start(): void {
    this.scope.add(() => {
      for (const key of this.waiting.keys()) this.answer(key, undefined);
    });
  }

  /**
   * Sends a message to the app and returns its reply. Returns undefined without an app, after the timeout, or
   * if the same request is sent again before the reply.
   */
  send<K extends keyof Operations>(
    key: K,
    data: Operations[K],
    seconds?: number,
  ): Promise<Answer<K> | undefined> {
    return new Promise((resolve) => {
      this.answer(key, undefined);
      const isAsked = shell.post(key, data);
      if (!isAsked || !hasAnswer(key)) {
        resolve(undefined);
        return;
      }
      const stopWaiting = seconds ? time.after(seconds, () => this.answer(key, undefined)) : undefined;
      this.waiting.set(key, (answer) => {
        stopWaiting?.();
        resolve(answer as Answer<K>);
      });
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
    if (message?.type !== 'callback') {
      if (Object.hasOwn(pushHandlers, key)) pushHandlers[key]?.(message?.data);
    } else if (hasAnswer(key)) this.answer(key, readAs(answers[key], message.data));
  }

  private answer(key: string, answer: unknown): void {
    const end = this.waiting.get(key);
    this.waiting.delete(key);
    end?.(answer);
  }
}
