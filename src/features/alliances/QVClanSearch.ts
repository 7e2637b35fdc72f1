/*
 * Looks up an alliance by a typed number and shows its facts below the form, with a button to
 * apply. The field found links the steps: search sets it after a successful lookup, refresh draws
 * from it, and the apply button sends it. While it is 0, the result part stays hidden.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { popup } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { input } from '../../widgets/input';
import { fillParent } from '../../widgets/part';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVClanSearch: object;
  }
}

/**
 * Shared by the four facts, which stand in two columns at 0 and 324. With a width of 292 the first
 * ends 32 before the second, and the second ends at 616, the width of the group.
 */
const line = { align: 'start', maxWidth: 292 } as const;

const layout = popup('QVClanSearch', {
  node_search: column(
    {
      node_view: group(
        {
          img_village: picture('scene/clan/village', { centerX: 0, top: 0 }),
          img_lens: picture('scene/clan/lens', { centerX: 0, top: 0 }),
          node_title: group(
            {
              img_title: skin('plate', fillParent),
              lab_title: label('title', 'clan_43_title', { centerX: 0, centerY: 0, maxWidth: 330 }),
            },
            { centerX: 0, top: -46, width: 450, height: 76 },
          ),
          btn_close: pictureButton('skin/close', { right: -6, top: -42 }),
        },
        { width: 680, height: 452 },
      ),
      node_ask: group(
        {
          img_ask: skin('well', { left: -2, right: -2, top: -4, bottom: 0 }),
          lab_ask: label('noteOnLacquer', 'clan_46', { left: 26, top: 14, align: 'start', maxWidth: 420 }),
          input_id: input('clan_127', { left: 24, top: 50, width: 430, keyboard: 'number', maxLength: 9 }),
          btn_search: button('clan_44_button', {
            kind: 'secondary',
            small: true,
            right: 24,
            top: 54,
            width: 186,
          }),
        },
        { width: 680, height: 130 },
      ),
      node_result: column(
        {
          img_result: skin('strip', { left: 0, right: 0, top: -8, bottom: 0 }),
          node_heading: row(
            { img_heading: skin('plateSmall', fillParent), lab_heading: label('plate', 'clan_47') },
            { padding: [52, 11] },
          ),
          lab_name: label('name', '', { width: 616 }),
          node_facts: group(
            {
              lab_chief: label('body', '', { ...line, left: 0, top: 0 }),
              lab_exp: label('body', '', { ...line, left: 0, top: 38 }),
              lab_power: label('body', '', { ...line, left: 324, top: 0 }),
              lab_members: label('body', '', { ...line, left: 324, top: 38 }),
            },
            { width: 616, height: 70 },
          ),
          img_line: skin('line', { width: 616, height: 2 }),
          lab_declaration: label('story', '', { width: 616, lines: 3, align: 'start', mayBeCut: true }),
          btn_apply: button('clan_45_button', { width: 360 }),
        },
        { width: 680, gap: 14, padding: [32, 22], hidden: true },
      ),
    },
    { gap: 0, centerX: 0, centerY: 20 },
  ),
});

/** Finds an alliance by its id. */
export class QVClanSearch extends view('UI_QVClanSearch', layout) {
  /** Id of the alliance found; 0 for none. */
  private found = 0;

  protected override readonly changesWith = ['ClanChange'] as const;

  protected override taps = this.onTaps({
    btn_search: () => void this.search(),
    // Reads found at the time of the tap, so the application goes to the alliance on display, even
    // if another number has been typed since.
    btn_apply: () => void GameData.ClanJoinProxy.applyAddClan(this.found),
  });

  /**
   * Checks the text, asks the server, and then redraws. Each failure returns before found is
   * touched, so an earlier result stays on screen and can still be applied to.
   */
  private async search(): Promise<void> {
    const typed = this.ui.input_id.text.trim();
    // Digits alone pass, after trimming: " 12 " is accepted, while an empty field, "tea", "-5" and
    // "1.5" bring the toast and send no request.
    if (!/^\d+$/.test(typed)) {
      ports.toast('clan_127');
      return;
    }
    // Leading zeros vanish here, so "007" looks for 7. The input's limit of nine digits keeps the
    // number exact.
    const id = Number(typed);
    if (!(await this.whileValid(GameData.ClanJoinProxy.findClan(id)))) return;
    this.found = id;
    // found is a plain field, so setting it draws nothing by itself.
    this.refresh();
  }

  override refresh(): void {
    const { ui } = this;
    const { ClanProxy } = GameData;
    // Also runs before the first search, with id 0, so getClan has to return an object with
    // readable fields for that id as well.
    const clan = ClanProxy.getClan(this.found);
    // Gives scene/clan/lens while nothing is found and scene/clan/lensFound afterwards.
    ui.img_lens.path = `scene/clan/lens${this.found ? 'Found' : ''}`;
    ui.node_result.active = this.found !== 0;
    ui.lab_name.say('clan_48', { name: clan.name });
    ui.lab_chief.say('clan_49', { name: clan.masterName });
    ui.lab_exp.say('clan_50', { exp: clan.exp });
    ui.lab_power.say('clan_51', { number: clan.battleValue });
    ui.lab_members.say('clan_52', { number: clan.memberNumber });
    // An empty declaration hides the label, which would otherwise show the phrase clan_53 with
    // nothing filled in.
    ui.lab_declaration.active = clan.declaration !== '';
    ui.lab_declaration.say('clan_53', { text: clan.declaration });
    const hasApplied = ClanProxy.applyClans.includes(this.found);
    // A pending application changes the wording and disables the button; it can't be cancelled
    // from this screen, unlike in the ranking.
    ui.btn_apply.say(hasApplied ? 'clan_123_button' : 'clan_45_button');
    ui.btn_apply.enable(!hasApplied);
  }
}
