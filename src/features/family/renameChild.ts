import { ask } from '../../core/ask';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { sanitizeLine } from '../../core/texts';
import { canPay } from '../../parts/cost';
import { childSettings, nameFault } from './rules';

interface Generation {
  /** 0 for minors, 1 for adults. */
  child_type: number;
  /** Phrase for the current name. */
  unchanged: string;
  reload: () => void;
}

/** Renames a child; only the first name is free. Returns whether the server has accepted it. */
export async function renameChild(
  child: { readonly child_id: number; name: string } | undefined,
  wish: string,
  { child_type, unchanged, reload }: Generation,
): Promise<boolean> {
  if (!child) return false;
  const name = sanitizeLine(wish);
  const isUnchanged = name !== '' && name === child.name;
  const fault = isUnchanged ? unchanged : nameFault(name);
  if (fault || GameData.ChildProxy.isNameTaken(name)) {
    ports.toast(fault ?? 'child_57');
    return false;
  }
  if (child.name && !canPay([childSettings.renamePrice], true)) return false;
  const request = { child_id: child.child_id, child_type, name };
  if (!(await ask('C2S_CHILDREN_SET_NAME', request, { reload }))) return false;
  child.name = name;
  hub.send('ChildChange');
  return true;
}
