/** The screens and services on the way to the login. The others come while the player is there. */
const files = import.meta.glob<Record<string, unknown>>(
  [
    './features/{startup,login,notices,settings}/**/*.ts',
    './{core,ui,widgets}/**/*.ts',
    '!./**/{*.test,drawings}.ts',
  ],
  { eager: true },
);

export const entrance = Object.values(files);
