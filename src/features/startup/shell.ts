import { runSafely } from '../../engine/report';
import type { Operations } from './operations';
import type { AppFolder } from './updates/download';

/** Sends a message to the environment. Returns false if it can't be handled. */
type Post = <K extends keyof Operations>(key: K, data: Operations[K]) => boolean;

/** The fallback without an app. */
const askBrowser: Post = (key, data) => {
  if (key === 'openurl' && 'url' in data && /^https?:/.test(String(data.url))) {
    open(String(data.url), '_blank', 'noopener');
  }
  return false;
};

/** The environment of the client: a browser, an app or a test. */
export const shell = {
  post: askBrowser,
  /** Where an app stores the client; undefined in a browser. */
  folder: undefined as AppFolder | undefined,
  /** Reloads the client. */
  restart(): Promise<never> {
    location.reload();
    return new Promise(() => {});
  },
};

/** The objects that a native app adds to the page. */
export interface AppPage {
  /** Android. */
  JSBridge?: { recvFromJS(text: string): void };
  /** iOS. */
  webkit?: { messageHandlers: { JSBridge?: { postMessage(text: string): void } } };
  /** Called by both. */
  recvFromNative?: (text: string) => void;
  /** Without it, the client can't update itself. */
  appFolder?: AppFolder;
}

declare global {
  interface Window extends AppPage {}
}

/** Sends all messages to the app from now on, as encoded JSON. */
export function useApp(receive: (text: string) => void, page: AppPage = window): void {
  page.recvFromNative = receive;
  shell.folder = page.appFolder;
  shell.post = (key, data) => {
    const text = encodeURIComponent(JSON.stringify({ key, type: 'normal', data }));
    const handler = page.webkit?.messageHandlers.JSBridge;
    let isSent = false;
    runSafely(`app ${key}`, () => {
      if (handler) handler.postMessage(text);
      else page.JSBridge?.recvFromJS(text);
      isSent = Boolean(handler ?? page.JSBridge);
    });
    return isSent;
  };
}
