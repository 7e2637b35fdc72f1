// Finds the browser for the tests.
import { existsSync } from 'node:fs';
import { homedir } from 'node:os';
import { delimiter, join } from 'node:path';

/**
 * An unset PATH becomes an empty string, since it is split below. The others may stay undefined:
 * `within` skips them.
 */
const { CHROMIUM, PATH = '', LOCALAPPDATA, PROGRAMFILES } = process.env;

/**
 * Goes folder by folder: folders a and b with names x and y give a/x, a/y, b/x, b/y, so an earlier
 * folder beats an earlier name. Empty or unset folders give no paths; `join` would throw on
 * undefined.
 */
const within = (folders, names) =>
  folders.flatMap((folder) => (folder ? names.map((name) => join(folder, name)) : []));

/** The environment variable CHROMIUM overrides the search. */
export const findBrowser = () =>
  CHROMIUM ??
  [
    ...within(PATH.split(delimiter), ['chromium', 'chromium-browser', 'google-chrome']),
    ...within(
      ['/Applications', join(homedir(), 'Applications')],
      ['Google Chrome', 'Chromium'].map((name) => `${name}.app/Contents/MacOS/${name}`),
    ),
    ...within(
      [PROGRAMFILES, process.env['PROGRAMFILES(X86)'], LOCALAPPDATA],
      ['Google/Chrome/Application/chrome.exe', 'Chromium/Application/chrome.exe'],
    ),
  ].find(existsSync);
