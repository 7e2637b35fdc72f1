import { existsSync } from 'node:fs';
import { delimiter, extname, join } from 'node:path';
import { type Browser, chromium } from 'playwright-core';

const programs = ['chromium', 'chromium-browser', 'google-chrome'];
const executablePath =
  process.env.CHROMIUM ??
  (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder) => programs.map((name) => join(folder, name)))
    .find(existsSync);

export const launchBrowser = (...args: string[]): Promise<Browser> =>
  chromium.launch({ args, ...(executablePath && { executablePath }) });

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.woff2': 'font/woff2',
};

export const typeOf = (file: string): string => types[extname(file)] ?? 'text/plain';
