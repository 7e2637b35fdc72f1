import { loader } from '../../core/loader';
import { phrase } from '../../core/phrases';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { addTable, type RawTable } from '../../core/table';
import { loadFonts } from '../../engine/text/faces';
import type { UIID } from '../../ui/registry';
import { screens } from '../../ui/screens';

/** A stretch of the way to the login. */
export interface Step {
  /** Its share of the whole, in percent. */
  weight: number;
  /** What it brings, one thing a frame as long as the bar moves on. */
  work: readonly (() => unknown)[];
  done?: () => void;
  /** The bar moves on only with the next one. */
  isQuiet?: boolean;
}

const isOfTexts = (name: string) => /^cfg_characters\d/.test(name);

/** Everything that must be there before the player logs in. */
export function stepsFor(tables: Record<string, RawTable>, canRead: () => void): Step[] {
  const read = (isWanted: (name: string) => boolean) =>
    Object.entries(tables)
      .filter(([name]) => isWanted(name))
      .map(
        ([name, table]) =>
          () =>
            addTable(name, table),
      );
  /** Begins at once, and goes on beside the steps before. */
  const paint = (...ids: UIID[]) => ids.map((id) => screens.preload(id)).map((work) => () => work);
  return [
    {
      weight: 10,
      work: read((name) => !isOfTexts(name)),
      done: () => GameData.SoundProxy.refreshBGM(),
      isQuiet: true,
    },
    { weight: 10, work: read(isOfTexts), done: canRead, isQuiet: true },
    { weight: 5, work: [() => loadFonts(phrase('loading_1'))], done: loader.prefetchGame },
    { weight: 10, work: paint('UI_Alert') },
    { weight: 10, work: paint('UI_Toast', 'UI_FlyText') },
    { weight: 20, work: paint('UI_MAINCITYLOADING') },
    { weight: 30, work: paint('UI_LOGIN') },
    { weight: 5, work: [() => void GameData.SoundProxy.prepare(audioID.button)] },
  ];
}
