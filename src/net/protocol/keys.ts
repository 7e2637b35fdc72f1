/** Returns the 31-bit key that identifies a message in its frame. */
export function hashStr2num(text: string): number {
  let hash = 1315423911;
  for (let i = 0; i < text.length; i++) hash ^= (hash << 5) + text.charCodeAt(i) + (hash >>> 2);
  return hash & 0x7fffffff;
}
