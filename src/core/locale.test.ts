import { afterEach, expect, it, vi } from 'vitest';
import { language } from './language';
import { chooseLocale, initLocale, localeLoader, localeOf } from './locale';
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

it('keeps the chosen language if its texts reload the page, but not if they fail to load', async () => {
  GameConfig.EnableAccountLogin = true;
  const load = vi.spyOn(localeLoader, 'load').mockReturnValueOnce(new Promise(() => {}));
  void chooseLocale('ar');
  initLocale();
  expect(language.locale).toBe('ar_SD');

  load.mockRejectedValueOnce(new Error('offline'));
  await expect(chooseLocale('en')).rejects.toThrow();
  initLocale();
  expect(language.locale).toBe('ar_SD');
});
