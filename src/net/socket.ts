/**
 * Wraps a browser WebSocket behind small interfaces, so that code using a connection depends only
 * on binary frames and four events.
 */
export interface SocketEvents {
  opened(): void;
  received(frame: Uint8Array): void;
  failed(): void;
  closed(): void;
}

export interface Socket {
  send(frame: Uint8Array): void;
  close(): void;
}

export type OpenSocket = (address: string, events: SocketEvents) => Socket;

export const webSocket: OpenSocket = (address, events) => {
  const socket = new WebSocket(address);
  // By default binary messages arrive as Blob, and the check in onmessage would drop them.
  socket.binaryType = 'arraybuffer';
  socket.onopen = () => events.opened();
  socket.onmessage = ({ data }) => {
    if (data instanceof ArrayBuffer) events.received(new Uint8Array(data));
  };
  socket.onerror = () => events.failed();
  socket.onclose = () => events.closed();
  return { send: (frame) => socket.send(frame.slice()), close: () => socket.close() };
};
