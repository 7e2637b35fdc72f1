import { Reader, Writer } from 'protobufjs/minimal';
import { hashStr2num } from './keys';
import { type Layout, layoutsOf, type Shapes, type Values } from './layout';
import type { MessageName, Messages, Sendable } from './messages';
import { readRecord } from './read';
import { writeRecord } from './write';

export type Received = { [N in MessageName]: { name: N; message: Messages[N] } }[MessageName];

const keySize = 4;

/** Encodes and decodes the frames of the connection: the key of a message's name, then the message. */
export class Protocol {
  private readonly layouts: Map<string, Layout>;
  private readonly names: Map<number, string>;

  constructor(shapes: Shapes) {
    this.layouts = layoutsOf(shapes);
    this.names = new Map([...this.layouts.keys()].map((name) => [hashStr2num(name), name]));
  }

  knows(name: string): name is MessageName {
    return this.layouts.has(name);
  }

  has(name: string, field: string): boolean {
    return this.layouts.get(name)?.fields.some((each) => each.name === field) ?? false;
  }

  encode<N extends MessageName>(name: N, values: Sendable<N>): Uint8Array {
    const layout = this.layouts.get(name);
    if (!layout) throw new Error(`${name} has no schema`);
    const body = writeRecord(Writer.create(), layout, values as Values).finish();
    const frame = new Uint8Array(keySize + body.length);
    new DataView(frame.buffer).setUint32(0, hashStr2num(name));
    frame.set(body, keySize);
    return frame;
  }

  /** Returns undefined for unknown messages. */
  decode(frame: Uint8Array): Received | undefined {
    if (frame.length < keySize) throw new RangeError('frame too short for a key');
    const name = this.names.get(new DataView(frame.buffer, frame.byteOffset).getUint32(0));
    const layout = name === undefined ? undefined : this.layouts.get(name);
    if (!layout) return undefined;
    const reader = Reader.create(frame);
    reader.pos = keySize;
    try {
      return { name, message: readRecord(reader, layout, frame.length) } as unknown as Received;
    } catch (cause) {
      throw new Error(`${name} can't be read`, { cause });
    }
  }
}
