/*
 * Starts Chromium through Playwright with the executable that findBrowser returns, and tells the
 * content type of a file from its name.
 */
import { extname } from 'node:path';
import { type Browser, chromium } from 'playwright-core';
import { findBrowser } from '../scripts/browser.mjs';

const executablePath = findBrowser();

export const launchBrowser = (...args: string[]): Promise<Browser> =>
  chromium.launch({ args, executablePath });

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.woff2': 'font/woff2',
};

/**
 * A missing or unknown extension gives plain text. The lookup distinguishes case, so `a.JS` does
 * too.
 */
export const typeOf = (file: string): string => types[extname(file)] ?? 'text/plain';
