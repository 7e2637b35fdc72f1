import { folderOf, type LanguageFolder, type LocaleID, language } from './language';
import { entryParams, GameConfig } from './settings';
import { storage } from './storage';

interface Locale {
  id: LocaleID;
  /** As its speakers write it. */
  name: string;
  /** How a text such as `en-GB` begins. */
  begins: RegExp;
}

const locales: Locale[] = [
  { id: 'zh_CN', name: '中文', begins: /^(zh|cn)/i },
  { id: 'en_US', name: 'English', begins: /^(en|us|gb)/i },
  { id: 'ar_SD', name: 'لغة عربية', begins: /^(ar|sd)/i },
];

/** The languages that a player can choose among. */
export const allowedLocales = (): readonly Locale[] =>
  GameConfig.EnableAccountLogin || GameConfig.debugMode ? locales : locales.slice(0, 1);

/** The language that a text means, among those allowed. */
export function localeOf(text: string, otherwise = language.locale): LocaleID {
  const allowed = allowedLocales();
  const found = allowed.find(({ begins }) => begins.test(text)) ?? allowed.find(({ id }) => id === otherwise);
  return found?.id ?? 'zh_CN';
}

/** The language spoken now, as its speakers write it. */
export const localeName = (): string => locales.find(({ id }) => id === language.locale)!.name;

/** Speaks the language that the player chose; before that, what the page's address or the device asks for. */
export function initLocale(): void {
  const asked =
    storage.ofDevice.get('LangKey', '') || entryParams.get('locale') || globalThis.navigator?.language || '';
  language.choose(localeOf(asked, 'en_US'));
}

/** Brings the words of a language, where they aren't all here from the start. */
export const localeLoader = { load: async (_language: LanguageFolder): Promise<void> => {} };

/** The player's own choice. It is kept, once its words are here. */
export async function chooseLocale(text: string): Promise<void> {
  const locale = localeOf(text);
  await localeLoader.load(folderOf(locale));
  storage.ofDevice.set('LangKey', locale);
  language.choose(locale);
}
