import { pickRandom } from '../../../core/chance';
import { storage } from '../../../core/storage';
import { Sex } from '../rules';
import { type ChildLine, childLines } from '../tables';
import type { ChildInfo } from './ChildInfo';

const voicesOf = (line: ChildLine, { sex }: ChildInfo): number[] =>
  sex === Sex.Boy ? line.music_id_boy : line.music_id_girl;

/** Returns the line of a child. All babies share one; other children get a random one and keep it. */
function lineOf({ isBaby, child_id }: ChildInfo): ChildLine | undefined {
  const [first, ...others] = childLines.all;
  if (isBaby || others.length === 0) return first;
  const key = `ChildDialog${child_id}`;
  const kept = others.find(({ id }) => id === storage.ofDevice.get(key, 0));
  const line = kept ?? pickRandom(others);
  if (line && !kept) storage.ofDevice.set(key, line.id);
  return line;
}

export const getChildDialog = (child: ChildInfo): string => lineOf(child)?.description ?? '';

/** Returns the voice of a child. A saved one may belong to a child of another server with the same id. */
export function getChildDialogAudio(child: ChildInfo): number {
  const line = lineOf(child);
  const voices = line ? voicesOf(line, child) : [];
  if (child.isBaby) return pickRandom(voices) ?? 0;
  const key = `ChildTalkAudio${child.child_id}`;
  const kept = storage.ofDevice.get(key, 0);
  if (voices.includes(kept)) return kept;
  const voice = pickRandom(voices) ?? 0;
  storage.ofDevice.set(key, voice);
  return voice;
}
