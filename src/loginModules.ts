/** The screens and services up to the login. All others load in the background. */
const files = import.meta.glob<Record<string, unknown>>(
  [
    './features/{startup,login,notices,settings}/**/*.ts',
    './{core,ui,widgets}/**/*.ts',
    '!./**/{*.test,drawings}.ts',
  ],
  { eager: true },
);

export const loginModules = Object.values(files);
