import { afterEach, expect, it } from 'vitest';
import { language } from './language';
import { chooseLocale, localeOf, settleLocale } from './locale';
import { GameConfig, readEntry } from './settings';
import { MemoryStore, storage } from './storage';

afterEach(() => {
  GameConfig.EnableAccountLogin = false;
  readEntry('https://play.example/');
  storage.store = new MemoryStore();
  language.choose('zh_CN');
});

it.each([
  ['zh-Hans', 'zh_CN'],
  ['EN_gb', 'en_US'],
  ['ar', 'ar_SD'],
  ['es-AR', 'zh_CN'],
  ['', 'zh_CN'],
])('takes %j for %s', (text, locale) => {
  expect(localeOf(text)).toBe('zh_CN');
  GameConfig.EnableAccountLogin = true;
  expect(localeOf(text)).toBe(locale);
});

it('keeps the choice of the player above what the address asks for', async () => {
  GameConfig.EnableAccountLogin = true;
  readEntry('https://play.example/?locale=ar');
  settleLocale();
  expect(language.locale).toBe('ar_SD');
  await chooseLocale('en');
  settleLocale();
  expect(language.locale).toBe('en_US');

  GameConfig.EnableAccountLogin = false;
  settleLocale();
  expect(language.locale).toBe('zh_CN');
});
