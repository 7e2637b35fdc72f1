import { guarded } from '../../engine/report';
import type { Operations } from './operations';
import type { AppFolder } from './updates/download';

/** Takes a message to whatever stands around the client; false when nobody can do it. */
type Post = <K extends keyof Operations>(key: K, data: Operations[K]) => boolean;

/** A browser does what any page may do. */
const askBrowser: Post = (key, data) => {
  if (key === 'openurl' && 'url' in data && /^https?:/.test(String(data.url))) {
    open(String(data.url), '_blank', 'noopener');
  }
  return false;
};

/** What surrounds the client: a browser, an app, or a test. */
export const shell = {
  post: askBrowser,
  /** Where an app keeps the client; a browser has no such place. */
  folder: undefined as AppFolder | undefined,
  /** Begins once more from the first scene. */
  restart(): Promise<never> {
    location.reload();
    return new Promise(() => {});
  },
};

/** What an app puts into the page that it shows. */
export interface AppPage {
  /** Android. */
  JSBridge?: { recvFromJS(text: string): void };
  /** iOS. */
  webkit?: { messageHandlers: { JSBridge?: { postMessage(text: string): void } } };
  /** Called by both. */
  recvFromNative?: (text: string) => void;
  /** An app without it can't be updated from within. */
  appFolder?: AppFolder;
}

declare global {
  interface Window extends AppPage {}
}

/** From now on an app is asked. Its messages are texts, in both directions. */
export function useApp(receive: (text: string) => void, page: AppPage = window): void {
  page.recvFromNative = receive;
  shell.folder = page.appFolder;
  shell.post = (key, data) => {
    const text = encodeURIComponent(JSON.stringify({ key, type: 'normal', data }));
    const handler = page.webkit?.messageHandlers.JSBridge;
    let isSent = false;
    guarded(`app ${key}`, () => {
      if (handler) handler.postMessage(text);
      else page.JSBridge?.recvFromJS(text);
      isSent = Boolean(handler ?? page.JSBridge);
    });
    return isSent;
  };
}
