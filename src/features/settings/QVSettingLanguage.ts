/*
 * Lets the player pick one of the allowed languages, and applies it only on the button. A real
 * change is saved and leads back to the login; the choice that is already in use just closes the
 * dialog.
 */
import { type LocaleID, language } from '../../core/language';
import { allowedLocales, chooseLocale } from '../../core/locale';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { waits } from '../../core/waits';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { button } from '../../widgets/button';
import { Choice } from '../../widgets/check';
import { part } from '../../widgets/part';

const layout = dialog(
  'QVSettingLanguage',
  { title: 'language_1', width: 480 },
  {
    node_languages: part(
      () =>
        new Choice(
          allowedLocales().map(({ name }) => name),
          { isColumn: true, gap: 16 },
        ),
    ),
    btn_apply: button('language_3', { width: 230 }),
  },
);

const languageWait = 'another language';

/**
 * The login follows only once the language has been chosen successfully. A failure leaves the
 * player where they are, with a toast, and the wait is removed in both cases.
 */
async function changeLanguage(locale: LocaleID): Promise<void> {
  waits.add(languageWait);
  try {
    await chooseLocale(locale);
    GameData.LoginProxy.back2Login();
  } catch {
    ports.toast('common_7');
  } finally {
    waits.remove(languageWait);
  }
}

/** Changing the language returns to the login. */
export class QVSettingLanguage extends view('UI_SettingLanguage', layout) {
  protected override taps = this.onTaps({ btn_apply: () => this.apply() });

  override refresh(): void {
    // Options are built in the order of allowedLocales, so an index there is also the index of the
    // option.
    this.ui.node_languages.select(allowedLocales().findIndex(({ id }) => id === language.locale));
  }

  private apply(): void {
    // If no option is selected, the current language stands in, and nothing changes.
    const chosen = allowedLocales()[this.ui.node_languages.selected]?.id ?? language.locale;
    this.close();
    if (chosen !== language.locale) void changeLanguage(chosen);
  }
}
