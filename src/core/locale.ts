import { folderOf, type LanguageFolder, type LocaleID, language } from './language';
import { entryParams, GameConfig } from './settings';
import { storage } from './storage';

interface Locale {
  id: LocaleID;
  /** In the language itself. */
  name: string;
  /** Matches language tags such as `en-GB`. */
  begins: RegExp;
}

const locales: Locale[] = [
  { id: 'zh_CN', name: '中文', begins: /^(zh|cn)/i },
  { id: 'en_US', name: 'English', begins: /^(en|us|gb)/i },
  { id: 'ar_SD', name: 'لغة عربية', begins: /^(ar|sd)/i },
];

/** The languages that players can choose. */
export const allowedLocales = (): readonly Locale[] =>
  GameConfig.EnableAccountLogin || GameConfig.debugMode ? locales : locales.slice(0, 1);

/** Finds the allowed language for a language tag. */
export function localeOf(text: string, otherwise = language.locale): LocaleID {
  const allowed = allowedLocales();
  const found = allowed.find(({ begins }) => begins.test(text)) ?? allowed.find(({ id }) => id === otherwise);
  return found?.id ?? 'zh_CN';
}

/** The current language's name in that language. */
export const localeName = (): string => locales.find(({ id }) => id === language.locale)!.name;

/** Sets the language chosen by the player, otherwise that of the URL or the device. */
export function initLocale(): void {
  const preferred =
    storage.ofDevice.get('LangKey', '') || entryParams.get('locale') || globalThis.navigator?.language || '';
  language.choose(localeOf(preferred, 'en_US'));
}

/** Loads the texts of a language, unless they are bundled. */
export const localeLoader = { load: async (_language: LanguageFolder): Promise<void> => {} };

/** Switches the language. Saves the choice first: loading its texts may reload an outdated page. */
export async function chooseLocale(text: string): Promise<void> {
  const locale = localeOf(text);
  const before = storage.ofDevice.get('LangKey', '');
  storage.ofDevice.set('LangKey', locale);
  try {
    await localeLoader.load(folderOf(locale));
  } catch (error) {
    storage.ofDevice.set('LangKey', before);
    throw error;
  }
  language.choose(locale);
}
