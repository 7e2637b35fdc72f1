/*
 * Covers the visit of a guest: the transition to another feast, the choice of a hero and the
 * host's thanks. The two scenes are timed sequences that await each fade and stop as soon as one
 * reports that it did not run to its end. The hero choice sends no request itself but passes the
 * hero's id to the callback its opener supplied. The thanks likewise receive the gifts as a
 * parameter and only present them.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { fade, run, wait } from '../../engine/motion';
import type { ItemInfo } from '../../game/items';
import { heroPicker } from '../../parts/heroPicker';
import { playerFigure } from '../../parts/PlayerFigure';
import { scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { bubble } from '../../widgets/bubble';
import { fillColor, group, label, picture, row, skin } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { tapArea } from '../../widgets/tapArea';
import { typewriter } from '../../widgets/typewriter';
import type { HeroInfo } from '../heroes/HeroInfo';
import type { Feast } from './Feast';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_BarTransition: { host: string };
    UI_BarHeroSel: { send: (heroID: number) => void };
    UI_BarThanks: { feast: Feast; gifts: readonly ItemInfo[] };
  }
}

const wayLayout = scene('QVUIBarTransition', {
  img_feast: picture('scene/banquet/street', { centerX: 0, top: 0 }),
  node_words: row(
    { img_words: skin('namePlate', fillParent), lab_words: label('plate', '', { maxWidth: 600, lines: 2 }) },
    { centerX: 0, centerY: -120, padding: [36, 16] },
  ),
  img_black: fillColor(0x000000, fillParent),
});

/**
 * Length of each of the two fades, so an untouched transition takes twice as long.
 */
const fadeDuration = 3;

/** Transition to another player's feast. A tap skips it. */
export class QVBarTransition extends view('UI_BarTransition', wayLayout) {
  protected override onLoad(): void {
    super.onLoad();
    const { ui } = this;
    ui.lab_words.say('bar_76', { name: this.params.host });
    GameData.SoundProxy.playSound(audioID.joinFeast, this.scope);
    this.closeOnAnyTap();
    void this.fadeOut();
  }

  /**
   * First the black cover fades and reveals the street, then the whole screen fades and reveals
   * what lies beneath. Closing early makes run report failure, so close is not called a second
   * time from here.
   */
  private async fadeOut(): Promise<void> {
    const { img_black } = this.ui;
    if (!(await run(this.scope, fade(img_black, fadeDuration, 0)))) return;
    if (await run(this.scope, fade(this.wrapper, fadeDuration, 0))) this.close();
  }
}

/** Chooses the hero to send, available ones first. */
export class QVBarHeroSel extends heroPicker('UI_BarHeroSel', {
  node: 'QVUIBarHeroSel',
  title: 'bar_45',
  figure: { picture: 'caller/cook', rises: 242 },
  empty: 'bar_70',
  above: { lab_condition: label('note', 'bar_48', { width: 600 }) },
}) {
  protected override sorted(): HeroInfo[] {
    return GameData.BarProxy.getCanDispatchHero();
  }

  /**
   * A hero who was already sent gets a stamp in place of the send button, so exactly one of the
   * two keys is present.
   */
  protected override look({ heroLv, attribute, heroID }: HeroInfo) {
    return {
      level: ['dungeon_13', { num: heroLv }],
      values: [['bar_65', { num: attribute }]],
      ...(GameData.BarProxy.wasSent(heroID) ? { stamp: 'bar_47' } : { send: 'bar_46' }),
    } as const;
  }

  protected override choose(heroID: number): void {
    // Guards the rule once more at the moment of choice, since a hero may have been sent after the
    // row was drawn.
    if (GameData.BarProxy.wasSent(heroID)) return;
    this.params.send(heroID);
    this.close();
  }
}

const thanksLayout = scene('QVUIBarThanks', {
  img_gate: picture('scene/feast/gate', { centerX: 0, top: 0 }),
  img_light: halo({ size: 760, right: -136, bottom: 40, opacity: 190 }),
  node_host: group(
    { node_player: playerFigure('large', { width: 300, centerX: 0, top: 0 }) },
    { left: 80, bottom: 116, width: 300, height: 880 },
  ),
  node_talk: bubble(
    { lab_talk: typewriter('story', { width: 560, lines: 0 }) },
    { tail: -140, centerX: 0, top: 96, padding: [32, 22] },
  ),
  img_gift: picture('scene/feast/gift', { right: 4, bottom: 92 }),
  node_name: row(
    { img_name: skin('plate', fillParent), lab_name: label('title', '', { maxWidth: 420 }) },
    { left: 16, bottom: 36, padding: [56, 16] },
  ),
  btn_close: tapArea({ ...fillParent, hidden: true }),
});

/** The host thanks a guest and hands over the gifts. */
export class QVBarThanks extends view('UI_BarThanks', thanksLayout) {
  protected override taps = this.onTaps({
    // The first tap completes the text if it is still being typed, and the next one closes the
    // screen.
    btn_close: () => {
      if (this.ui.lab_talk.isTyping) this.ui.lab_talk.finish();
      else this.close();
    },
  });

  protected override onLoad(): void {
    super.onLoad();
    const { ui } = this;
    const { feast } = this.params;
    ui.lab_name.text = feast.hostName;
    ui.node_player.show(feast.look);
    // Everything that welcome fades in has to start invisible, or it would flash up before its
    // turn.
    for (const node of [ui.node_host, ui.node_name, ui.node_talk, ui.img_gift, ui.img_light])
      node.opacity = 0;
    void this.welcome();
  }

  /**
   * Brings in the host, then the bubble, then the gift, each awaited. The name and the light run
   * beside them in their own scopes and hold nothing up.
   */
  private async welcome(): Promise<void> {
    const { ui, scope } = this;
    void run(ui.node_name.scope, fade(ui.node_name, 1, 255));
    if (!(await run(scope, fade(ui.node_host, 1, 255)))) return;
    if (!(await run(scope, fade(ui.node_talk, 1, 255)))) return;
    // The text starts only now, because typing in a bubble that is still invisible would be
    // missed.
    ui.lab_talk.say('bar_75');
    ui.lab_talk.type();
    // Ends at 190, the opacity the layout gives the light, not at the full 255.
    void run(ui.img_light.scope, fade(ui.img_light, 1, 190));
    if (!(await run(scope, fade(ui.img_gift, 1, 255), wait(0.2)))) return;
    // The items fly from the gift's picture, so this has to wait until the gift can be seen.
    ports.flyItems(this.params.gifts, ui.img_gift);
    // The tap area is hidden until here, so a hasty tap cannot close the screen through it before
    // the gifts are handed over.
    ui.btn_close.active = true;
  }
}
