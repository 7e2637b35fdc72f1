import { phrase } from '../../core/phrases';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { addTable, type RawTable } from '../../core/table';
import { loadFonts } from '../../engine/text/faces';
import type { UIID } from '../../ui/registry';
import { screens } from '../../ui/screens';

/** A part of the loading before the login. */
export interface Step {
  /** Share of the progress bar, in percent. */
  weight: number;
  /** Tasks, one after the other. */
  work: readonly (() => unknown)[];
  done?: () => void;
  /** Doesn't update the bar. */
  isQuiet?: boolean;
}

const isTextTable = (name: string) => /^cfg_characters\d/.test(name);

/** Returns the steps of loading before the login. */
export function stepsFor(tables: Record<string, RawTable>, onTextsLoaded: () => void): Step[] {
  const read = (isWanted: (name: string) => boolean) =>
    Object.entries(tables)
      .filter(([name]) => isWanted(name))
      .map(
        ([name, table]) =>
          () =>
            addTable(name, table),
      );
  /** Starts loading at once, in parallel with the earlier steps. */
  const paint = (...ids: UIID[]) => ids.map((id) => screens.preload(id)).map((work) => () => work);
  return [
    {
      weight: 10,
      work: read((name) => !isTextTable(name)),
      done: () => GameData.SoundProxy.refreshBGM(),
      isQuiet: true,
    },
    { weight: 10, work: read(isTextTable), done: onTextsLoaded, isQuiet: true },
    { weight: 5, work: [() => loadFonts(phrase('loading_1'))] },
    { weight: 10, work: paint('UI_Alert') },
    { weight: 10, work: paint('UI_Toast', 'UI_FlyText') },
    { weight: 20, work: paint('UI_MAINCITYLOADING') },
    { weight: 30, work: paint('UI_LOGIN') },
    { weight: 5, work: [() => void GameData.SoundProxy.prepare(audioID.button)] },
  ];
}
