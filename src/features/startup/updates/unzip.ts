/**
 * Unpacks a zip archive held in memory. It finds the end record, follows its offset to the
 * directory, and takes the name, method, packed size and position of the files from there.
 */
const endMark = 0x06054b50;
const entryMark = 0x02014b50;

async function inflate(bytes: Uint8Array<ArrayBuffer>): Promise<Uint8Array<ArrayBuffer>> {
  const stream = new Blob([bytes]).stream().pipeThrough(new DecompressionStream('deflate-raw'));
  return new Uint8Array(await new Response(stream).arrayBuffer());
}

/** Returns the files of a zip archive by name. */
export async function unzip(archive: Uint8Array<ArrayBuffer>): Promise<Map<string, Uint8Array<ArrayBuffer>>> {
  const view = new DataView(archive.buffer, archive.byteOffset, archive.byteLength);
  const word = (at: number) => view.getUint16(at, true);
  const long = (at: number) => view.getUint32(at, true);
  // The end record has 22 bytes and may be followed by a comment of unknown length, so the search
  // starts at the last possible place and moves backwards.
  let end = archive.length - 22;
  while (end >= 0 && long(end) !== endMark) end--;
  if (end < 0) throw new Error('not a zip archive');

  const files = new Map<string, Uint8Array<ArrayBuffer>>();
  let at = long(end + 16);
  for (let left = word(end + 10); left > 0; left--) {
    if (long(at) !== entryMark) throw new Error('damaged zip archive');
    const nameEnd = at + 46 + word(at + 28);
    const name = new TextDecoder().decode(archive.subarray(at + 46, nameEnd));
    const start = long(at + 42);
    // The local header repeats the name and has its own extra field, whose length may differ from
    // the directory's, so both lengths are read again here.
    const content = start + 30 + word(start + 26) + word(start + 28);
    const packed = archive.slice(content, content + long(at + 20));
    if (!name.endsWith('/')) files.set(name, word(at + 10) === 0 ? packed : await inflate(packed));
    at = nameEnd + word(at + 30) + word(at + 32);
  }
  return files;
}
