/*
 * Collects a name, a declaration and the choice of automatic joining, then asks ClanJoinProxy to
 * found the alliance. Success leads on to the hall, which takes over the closing of this dialog.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { itemAndResourceIcon } from '../../game/paths';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, label, picture } from '../../widgets/build';
import { button } from '../../widgets/button';
import { check } from '../../widgets/check';
import { input } from '../../widgets/input';
import { allianceSettings } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVClanCreate: object;
  }
}

const layout = dialog(
  'QVClanCreate',
  { title: 'clan_34_title', centerY: -60 },
  {
    img_banner: picture('scene/clan/way/create', { size: [150, 150], top: -150, z: -1 }),
    node_name: column(
      {
        lab_name: label('item', 'clan_36', { width: 560, align: 'start' }),
        input_name: input('clan_40', {
          width: 560,
          // Given as a function, so allianceSettings() isn't called while this module loads.
          values: () => ({ number: allianceSettings().maxNameLength }),
        }),
      },
      { gap: 8, across: 'start' },
    ),
    node_declaration: column(
      {
        lab_declaration: label('item', 'clan_37', { width: 560, align: 'start' }),
        input_declaration: input('clan_41', {
          width: 560,
          lines: 4,
          // Read late for the same reason as the name's limit.
          values: () => ({ number: allianceSettings().maxDeclarationLength }),
        }),
      },
      { gap: 8, across: 'start' },
    ),
    check_auto: check('clan_38', { maxWidth: 480 }),
    lab_cost: label('body', '', { width: 560, lines: 2 }),
    btn_create: button('clan_39_button', { width: 300 }),
  },
);

/** Founds an alliance. */
export class QVClanCreate extends view('UI_QVClanCreate', layout) {
  protected override taps = this.onTaps({ btn_create: () => void this.create() });

  /**
   * Takes the price from the settings on each drawing; the icon's path is passed into the phrase
   * along with the number.
   */
  override refresh(): void {
    const { foundingPrice } = allianceSettings();
    this.ui.lab_cost.say('clan_35', { src: itemAndResourceIcon('emoney'), number: foundingPrice });
  }

  /**
   * A falsy result leaves the dialog open with everything typed still in place. On success, tip
   * makes the hall show its celebration, and the hall's onOpened closes this screen because it is
   * among its entryScreens.
   */
  private async create(): Promise<void> {
    const { input_name: name, input_declaration: declaration, check_auto: auto } = this.ui;
    if (!(await GameData.ClanJoinProxy.createClan(name.text, declaration.text, auto.isOn))) return;
    ports.open('UI_QVClan', { tip: 'create' });
  }
}
