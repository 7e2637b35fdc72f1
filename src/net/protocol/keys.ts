import { bareNames, messageNames } from './names';

/** The key that stands for a message's name on the wire: 31 bits. */
export function hashStr2num(text: string): number {
  let hash = 1315423911;
  for (let i = 0; i < text.length; i++) hash ^= (hash << 5) + text.charCodeAt(i) + (hash >>> 2);
  return hash & 0x7fffffff;
}

const keys = new Map([...messageNames, ...bareNames].map((name) => [name, hashStr2num(name)]));
const names = new Map([...keys].map(([name, key]) => [key, name]));

export const keyOf = (name: string): number | undefined => keys.get(name);
export const nameOf = (key: number): string | undefined => names.get(key);
