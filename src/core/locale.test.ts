import { afterEach, expect, it } from 'vitest';
import { language } from './language';
import { chooseLocale, initLocale, localeOf } from './locale';
import { GameConfig, readEntryParams } from './settings';
import { MemoryStore, storage } from './storage';

afterEach(() => {
  GameConfig.EnableAccountLogin = false;
  readEntryParams('https://play.example/');
  storage.store = new MemoryStore();
  language.choose('zh_CN');
});

it.each([
  ['zh-Hans', 'zh_CN'],
  ['EN_gb', 'en_US'],
  ['ar', 'ar_SD'],
  ['es-AR', 'zh_CN'],
  ['', 'zh_CN'],
])('maps %j to %s', (text, locale) => {
  expect(localeOf(text)).toBe('zh_CN');
  GameConfig.EnableAccountLogin = true;
  expect(localeOf(text)).toBe(locale);
});

it("prefers the player's choice to the language in the URL", async () => {
  GameConfig.EnableAccountLogin = true;
  readEntryParams('https://play.example/?locale=ar');
  initLocale();
  expect(language.locale).toBe('ar_SD');
  await chooseLocale('en');
  initLocale();
  expect(language.locale).toBe('en_US');

  GameConfig.EnableAccountLogin = false;
  initLocale();
  expect(language.locale).toBe('zh_CN');
});
