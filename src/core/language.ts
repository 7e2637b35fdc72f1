import { setTextDirection } from '../engine/text/direction';
import { hub } from './hub';

export type LocaleID = 'zh_CN' | 'en_US' | 'ar_SD';
/** Folder of a language's pictures and phrases. */
export type LanguageFolder = 'zh' | 'en' | 'ar';

const folders: Record<LocaleID, LanguageFolder> = { zh_CN: 'zh', en_US: 'en', ar_SD: 'ar' };
const commas: Record<LanguageFolder, string> = { zh: '、', en: ', ', ar: '، ' };
const codes = { zh_CN: 'cn', en_US: 'en', ar_SD: 'ar' } as const;

export const folderOf = (locale: LocaleID): LanguageFolder => folders[locale];

/** The current language. */
class Language {
  private id: LocaleID = 'zh_CN';

  get locale(): LocaleID {
    return this.id;
  }
  get folder(): LanguageFolder {
    return folders[this.id];
  }
  /** Language code in the data and in requests. */
  get code(): 'cn' | 'en' | 'ar' {
    return codes[this.id];
  }
  /** Separator of list items. */
  get comma(): string {
    return commas[this.folder];
  }
  get isRtl(): boolean {
    return this.id === 'ar_SD';
  }

  choose(locale: LocaleID): void {
    if (locale === this.id) return;
    this.id = locale;
    setTextDirection(this.isRtl);
    hub.send('LocaleChange');
  }
}

export const language = new Language();
