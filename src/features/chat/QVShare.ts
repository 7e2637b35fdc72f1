/*
 * Lets the player choose a showpiece from one of three tabs and deliver it to the channel that the
 * chat shows, followed by a pause before the next share. `refresh` derives the whole view from the
 * selected tab, `chosen` and the stored `ShareEndTime`. Tabs, heads and the end of the countdown
 * lead back to it. `share` writes the end time after a successful delivery, which is what swaps
 * the button for the countdown when the dialog is next drawn.
 */
import { clock } from '../../core/clock';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { storage } from '../../core/storage';
import { setDisabled } from '../../engine/grey';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, label, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { countdown } from '../../widgets/countdown';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { tabs } from '../../widgets/tabs';
import { Head } from './Head';
import { channelRules } from './rules';
import { type Showpiece, showpieces } from './sharing';
import { belowStage, onStage, stage } from './stage';

const line = { maxWidth: 258 };

const layout = dialog(
  'QVUIShare',
  { title: 'share_33', gap: 18, ...belowStage },
  {
    ...stage({ view: 'scene/outdoor/day', viewTop: -90, size: [460, 740], centerX: -150 }),
    node_details: column(
      {
        img_letter: skin('inset', fillParent),
        lab_name: label('heading', '', line),
        lab_line1: label('body', '', line),
        lab_line2: label('body', '', line),
        lab_line3: label('body', '', line),
      },
      { right: 26, ...onStage(236), width: 290, padding: [16, 16], gap: 4 },
    ),
    tab_type: tabs(['share_1', 'share_2', 'share_3'], { width: 620 }),
    list_head: list(Head, { rows: 1, gap: 14, padding: 16, width: 656, height: 132 }),
    btn_share: button('share_4', { width: 340 }),
    node_wait: row(
      {
        img_wait: skin('toast', fillParent),
        lab_wait: countdown('plate'),
      },
      { padding: [60, 16], height: 76, hidden: true },
    ),
  },
);

/** Shows a hero, beauty or child in the current channel. */
export class QVShare extends view('UI_Share', layout) {
  protected override taps = this.onTaps({ btn_share: () => void this.share() });
  private chosen: Showpiece | undefined;

  override start(): void {
    const { ui } = this;
    ui.tab_type.onSelect = () => {
      // Ids are compared within one tab, so a choice left over from another tab could hit an
      // unrelated entry with the same id. Clearing it makes `refresh` take the first entry.
      this.chosen = undefined;
      this.refresh();
      ui.list_head.scrollToIndex(0);
    };
    // Once the time is up, a redraw hides the countdown and brings the share button back.
    ui.lab_wait.onEnd = () => this.refresh();
    // Tabs without entries are not shown. This is decided once, at the start.
    for (const [tab, all] of showpieces.entries()) ui.tab_type.showTab(tab, all().length > 0);
  }

  override refresh(): void {
    const { ui } = this;
    const all = showpieces[ui.tab_type.selected]?.() ?? [];
    // Looks the choice up by id in the list just fetched, because the marking below compares
    // objects. A choice that is gone gives way to the first entry, and an empty list leaves
    // `undefined`.
    const chosen = all.find(({ id }) => id === this.chosen?.id) ?? all[0];
    this.chosen = chosen;
    ui.list_head.show(all, (cell, each) => {
      cell.show(each.head, each === chosen, () => {
        this.chosen = each;
        this.refresh();
      });
    });
    ui.node_details.active = chosen !== undefined;
    ui.img_figure.path = chosen?.body ?? '';
    ui.lab_name.text = chosen?.name ?? '';
    // A showpiece may have fewer than three lines: with two, the third label is switched off
    // instead of keeping its former words.
    for (const [at, label] of [ui.lab_line1, ui.lab_line2, ui.lab_line3].entries()) {
      const words = chosen?.lines[at];
      label.active = words !== undefined;
      if (words) label.say(...words);
    }
    // Without a stored time the default 0 lies in the past, so sharing is open. The wait ends at
    // the exact moment: with an end of 1000, 999 still waits and 1000 does not.
    const until = storage.ofRole.get('ShareEndTime', 0);
    const mustWait = until > clock.now();
    ui.btn_share.active = !mustWait;
    ui.node_wait.active = mustWait;
    if (mustWait) ui.lab_wait.show(until);
    setDisabled(ui.btn_share, !chosen);
  }

  private async share(): Promise<void> {
    const { chosen } = this;
    const { ChatProxy } = GameData;
    const content = chosen?.write();
    if (!chosen) return;
    if (!content) {
      await this.askForName(chosen.id);
      return;
    }
    // Read before the delivery, so that the pause belongs to the channel shown at the tap, even if
    // the player switches while waiting.
    const { sharePause } = channelRules(ChatProxy.shown);
    if (!(await this.whileValid(ChatProxy.deliver(content)))) return;
    // Set after the delivery has succeeded, so a failed one costs no pause. At 5000 with a pause
    // of 60, the next share opens at 5060.
    storage.ofRole.set('ShareEndTime', clock.now() + sharePause);
    this.close();
  }

  /** A child without a name can't be shown. */
  private async askForName(child_id: number): Promise<void> {
    // Unless the player confirms, this dialog and the chat stay open.
    if (!(await this.whileValid(ports.alert('share_9', { cancel: true })))) return;
    ports.open('UI_Child', { child_id });
    ports.close('UI_Chat');
    this.close('forward');
  }
}
