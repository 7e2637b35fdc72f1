import { hub } from '../core/hub';
import { GameConfig } from '../core/settings';
import { type OpenSocket, type Socket, webSocket } from '../net/socket';

declare module '../core/events' {
  interface AppEvents {
    Start_Request: [action: number];
    Finish_Request: [action: number];
    Error_Request: [action: number, reason: string];
  }
}

interface ActionParams {
  ActionID: number;
  [name: string]: string | number;
}

interface ActionReply {
  /** 0 on success. */
  iserror: number;
  errorMsg?: string;
}

/** Calls a gate that identifies requests by number. Returns undefined on failure. */
export async function askAction<R extends object>(params: ActionParams): Promise<R | undefined> {
  const { ActionID } = params;
  hub.send('Start_Request', ActionID);
  const query = new URLSearchParams(Object.entries(params).map(([name, value]) => [name, String(value)]));
  try {
    const reply: ActionReply & R = await (await fetch(`${GameConfig.gateHttpAddr}?${query}`)).json();
    if (reply.iserror !== 0) throw new Error(reply.errorMsg);
    hub.send('Finish_Request', ActionID);
    return reply;
  } catch (error) {
    hub.send('Error_Request', ActionID, error instanceof Error ? error.message : '');
    return undefined;
  }
}

/** A connection whose messages begin with the number of their action, in two bytes. */
export class ActionLine {
  private readonly answers = new Map<number, (body: Uint8Array) => void>();
  private readonly socket: Socket;
  private isOpen = false;

  constructor(address: string, open: OpenSocket = webSocket) {
    const close = () => {
      this.isOpen = false;
    };
    this.socket = open(address, {
      opened: () => {
        this.isOpen = true;
      },
      received: (frame) => this.received(frame),
      failed: close,
      closed: close,
    });
  }

  /**
   * Sends a message. All replies to the action go to the latest `answer`. Returns false if the connection
   * isn't open.
   */
  send(action: number, body: Uint8Array, answer: (body: Uint8Array) => void): boolean {
    if (!this.isOpen) return false;
    this.answers.set(action, answer);
    this.socket.send(Uint8Array.of(action >> 8, action, ...body));
    return true;
  }

  private received(frame: Uint8Array): void {
    const [high = 0, low = 0, ...body] = frame;
    this.answers.get(high * 256 + low)?.(Uint8Array.from(body));
  }
}
