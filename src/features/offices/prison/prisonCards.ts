/*
 * Announces prisoners in two ways: a brief card for the next one in the cell, and a capture scene
 * for the boss of a chapter. The capture scene opens a dialog over itself after a delay, and the
 * player's answer there closes the scene and leads either to the prison or onward in the chapters.
 * Both scenes take their portrait from PrisonProxy and share the dimmed background.
 */
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { clipMotion } from '../../../engine/clips';
import { fade, type Motion, moveBy, repeat, run, sequence, wait } from '../../../engine/motion';
import { time } from '../../../engine/time';
import { chapterBossBody } from '../../../game/paths';
import { announcement } from '../../../ui/announcement';
import { buttons, dialog, floating } from '../../../ui/frames';
import { view } from '../../../ui/view';
import { column, fillColor, group, label, picture, skin } from '../../../widgets/build';
import { button } from '../../../widgets/button';
import { descend } from '../../../widgets/clips';
import { halo } from '../../../widgets/halo';
import { fillParent } from '../../../widgets/part';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_PrisonerUnlock: object;
    UI_PrisonerArrest: { prisoner_id: number };
  }
}

/**
 * Reaches 400 beyond each edge of its parent, so the dimming also covers space around the layout.
 */
const dim = fillColor(0x1a0c08, { left: -400, right: -400, top: -400, bottom: -400, alpha: 0.66 });

const nextLayout = floating('QVPrisonerUnlock', {
  img_dim: dim,
  node_card: group(
    {
      img_light: halo({ size: 900, centerX: 0, centerY: 60 }),
      img_prisoner: picture('', { size: [404, 649], centerX: 0, centerY: 60 }),
      node_words: column(
        {
          img_plate: skin('plate', fillParent),
          lab_number: label('noteOnLacquer', '', { maxWidth: 420 }),
          lab_name: label('title', '', { maxWidth: 420 }),
        },
        { centerX: 0, bottom: 0, padding: [80, 16] },
      ),
    },
    { width: 640, height: 800, centerX: 0, centerY: 0 },
  ),
});

export class QVPrisonUnlock extends announcement('UI_PrisonerUnlock', nextLayout, {
  lasts: 1.5,
  tapFrom: 0.5,
}) {
  /**
   * Reads the current prisoner from the service, which is already the next one while the prison
   * screen still shows the last.
   */
  override refresh(): void {
    const { lab_number, lab_name, img_prisoner } = this.ui;
    const { PrisonProxy } = GameData;
    const prisoner = PrisonProxy.getPrisoner();
    // The index starts at 0, the number shown at 1.
    lab_number.say('prison_19', [PrisonProxy.curPrisonerIdx + 1]);
    if (!prisoner) return;
    lab_name.say('prison_16', [prisoner.name]);
    img_prisoner.path = chapterBossBody(prisoner.boss_head);
  }

  protected override opening(): Motion {
    return clipMotion(this.ui.node_card, descend);
  }

  protected override closing(): Motion {
    return fade(this.wrapper, 0.5, 0);
  }
}

/**
 * The name starts transparent because opening() fades it in after the card has come down.
 */
const arrestLayout = floating('QVPrisonerArrest', {
  img_dim: dim,
  node_card: group(
    {
      img_light: halo({ size: 1100, centerX: 0, centerY: 120 }),
      img_scroll: picture('scene/arrest', { centerX: 0, centerY: 0 }),
      img_prisoner: picture('', { size: [508, 816], centerX: 0, centerY: 46 }),
      img_rope: picture('scene/arrest/rope', { centerX: 0, centerY: -92 }),
      node_name: group(
        {
          img_plate: skin('plate', fillParent),
          lab_name: label('title', '', { centerX: 0, centerY: 0, width: 380 }),
        },
        { width: 520, height: 80, centerX: 0, centerY: -458, opacity: 0 },
      ),
    },
    { width: 640, height: 1060, centerX: 0, centerY: 0 },
  ),
});

/** The capture of a chapter's boss. Closed by the dialog that opens over it. */
export class QVPrisonerArrest extends view('UI_PrisonerArrest', arrestLayout) {
  override refresh(): void {
    const prisoner = GameData.PrisonProxy.getPrisonTplInfo(this.params.prisoner_id);
    // An unknown id gives an empty picture and name instead of an error.
    this.ui.img_prisoner.path = prisoner ? chapterBossBody(prisoner.boss_head) : '';
    this.ui.lab_name.text = prisoner?.name ?? '';
  }

  protected override opening(): Motion {
    return sequence(clipMotion(this.ui.node_card, descend), fade(this.ui.node_name, 0.5, 255));
  }

  /** Opens the dialog later, so that the prisoner is seen first. */
  protected override onOpened(): void {
    const { img_rope } = this.ui;
    // The moves of +4 and -4 cancel out, so the rope doesn't drift however often the 2.4 s cycle
    // repeats.
    const pull = sequence(moveBy(img_rope, 0.3, 4, 0), wait(0.4), moveBy(img_rope, 0.2, -4, 0), wait(1.5));
    run(this.scope, repeat(pull));
    // Bound to the view's scope, like the rope's motion, so that it belongs to this screen's
    // lifetime.
    time.after(1.5, () => ports.open('UI_PrisonWarn'), this.scope);
  }
}

/** Below the prisoner's face. */
const warnLayout = dialog(
  'QVPrisonWarn',
  { title: 'setting_13', closes: false, centerY: -436 },
  {
    lab_question: label('body', 'prison_24', { width: 560, lines: 0 }),
    node_buttons: buttons({
      btn_prison: button('prison_25', { kind: 'secondary', width: 260 }),
      btn_march: button('prison_26', { width: 260 }),
    }),
  },
);

/**
 * Asks what to do after a capture. Each answer opens its target first and then closes the screens
 * beneath, this dialog last.
 */
export class QVPrisonWarn extends view('UI_PrisonWarn', warnLayout) {
  protected override taps = this.onTaps({
    btn_prison: () => {
      ports.open('UI_Prison');
      // Going to prison leaves the chapters altogether, so UI_Chapter closes too; marching on
      // keeps it.
      this.closeScreens('UI_PrisonerArrest', 'UI_ChapterBoss', 'UI_Chapter');
    },
    btn_march: () => {
      ports.open('UI_ChapterSynopsis');
      this.closeScreens('UI_PrisonerArrest', 'UI_ChapterBoss');
    },
  });

  /**
   * Makes the player choose: a tap beside the dialog would otherwise leave the capture scene
   * without its buttons.
   */
  protected override get closesOnOutsideTap(): boolean {
    return false;
  }

  private closeScreens(...screens: Parameters<typeof ports.close>[0][]): void {
    for (const id of screens) ports.close(id);
    this.close();
  }
}
