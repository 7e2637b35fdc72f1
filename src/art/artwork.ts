/** Maps picture paths to file URLs. Paths are below `data/`, without extension. */
export const byPath = (files: Record<string, string>): ReadonlyMap<string, string> =>
  new Map(Object.entries(files).map(([file, url]) => [file.replace(/^\/data\/|\.\w+$/g, ''), url]));
