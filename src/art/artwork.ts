/** Files under `data/` by the path that the game asks for. */
export const byPath = (files: Record<string, string>): ReadonlyMap<string, string> =>
  new Map(Object.entries(files).map(([file, url]) => [file.replace(/^\/data\/|\.\w+$/g, ''), url]));
