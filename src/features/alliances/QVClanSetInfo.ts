/*
 * Shows the facts of the player's alliance above two text fields, one for the notice and one for
 * the declaration. The fields are filled once at the start, while the facts are drawn in refresh,
 * so the two never interfere. Confirming sends both texts together and closes the dialog on
 * success. The name is changed in a dialog of its own, opened from here.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { input } from '../../widgets/input';
import { fillParent } from '../../widgets/part';
import { allianceSettings } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVClanSetInfo: object;
  }
}

/**
 * Has to be spread before a label's own settings, so that those win: lab_members ends up with a
 * maxWidth of 226, not 280.
 */
const fact = { align: 'start', maxWidth: 280 } as const;

const layout = dialog(
  'QVClanSetInfo',
  { title: 'clan_77_title', gap: 18 },
  {
    node_facts: group(
      {
        img_facts: skin('inset', fillParent),
        lab_name: label('item', '', { left: 20, top: 16, align: 'start', maxWidth: 480 }),
        btn_rename: pictureButton('skin/sideIcon', { right: 10, top: 6, scale: 0.8, sign: 'edit' }),
        lab_chief: label('body', '', { ...fact, left: 20, top: 60, maxWidth: 480 }),
        lab_members: label('body', '', { ...fact, left: 366, top: 136, maxWidth: 226 }),
        lab_lv: label('body', '', { ...fact, left: 20, top: 98, maxWidth: 560 }),
        lab_wealth: label('body', '', { ...fact, left: 20, top: 136, maxWidth: 334 }),
      },
      { width: 608, height: 180 },
    ),
    node_notice: column(
      {
        lab_notice: label('item', 'clan_78', { width: 600, align: 'start' }),
        input_notice: input('clan_41', {
          width: 600,
          lines: 4,
          // Read on demand through a function, as is the separate limit for the declaration below.
          values: () => ({ number: allianceSettings().maxNoticeLength }),
        }),
      },
      { gap: 8 },
    ),
    node_declaration: column(
      {
        lab_declaration: label('item', 'clan_79', { width: 600, align: 'start' }),
        input_declaration: input('clan_41', {
          width: 600,
          lines: 4,
          values: () => ({ number: allianceSettings().maxDeclarationLength }),
        }),
      },
      { gap: 8 },
    ),
    btn_confirm: button('alert_3', { width: 300 }),
  },
);

/** Edits the notice for members and the public declaration. */
export class QVClanSetInfo extends view('UI_QVClanSetInfo', layout) {
  protected override readonly changesWith = ['ClanChange'] as const;

  protected override taps = this.onTaps({
    btn_rename: () => ports.open('UI_QVClanRename'),
    btn_confirm: () => void this.confirm(),
  });

  /**
   * Filling the inputs belongs here and not in refresh, where a redraw would overwrite what the
   * player is typing.
   */
  override start(): void {
    const { notice, declaration } = GameData.ClanProxy.getMyClan();
    this.ui.input_notice.text = notice;
    this.ui.input_declaration.text = declaration;
  }

  override refresh(): void {
    const { ui } = this;
    const clan = GameData.ClanProxy.getMyClan();
    ui.lab_name.say('clan_80', { name: clan.name });
    ui.lab_chief.say('clan_81', { name: clan.masterName });
    // An expLimit of 0 stands for no further level: with exp 120 the phrase gets 120 and "max" in
    // place of 120 and 0.
    ui.lab_lv.say('clan_82', { lv: clan.lv, cur: clan.exp, all: clan.expLimit || 'max' });
    ui.lab_members.say('clan_83', { cur: clan.memberNumber, all: clan.memberLimit });
    ui.lab_wealth.say('clan_84', { num: clan.wealth });
  }

  private async confirm(): Promise<void> {
    const { input_declaration: declaration, input_notice: notice } = this.ui;
    // The declaration goes first, although the notice comes first on screen. Both are strings, so
    // the type checker wouldn't notice a swap. Both are sent even if just one was edited, and a
    // refusal keeps the dialog open with the texts.
    if (await this.whileValid(GameData.ClanManageProxy.setTexts(declaration.text, notice.text))) this.close();
  }
}
