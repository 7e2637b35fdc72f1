/*
 * Plays a short exchange in which the hero speaks, then the player, and then the hero's card takes
 * over. Opening the screen starts the first line, and taps drive the rest through `lineIndex`: 0
 * is the hero's line, 1 the player's, and 2 leaves for the card.
 */
import { phrase } from '../../core/phrases';
import { GameData } from '../../core/services';
import { quadOut, run, to } from '../../engine/motion';
import { designWidth } from '../../engine/stage';
import { heroPath } from '../../game/paths';
import { playerFigure } from '../../parts/PlayerFigure';
import { overlay } from '../../ui/frames';
import { screens } from '../../ui/screens';
import { view } from '../../ui/view';
import { fillColor, picture } from '../../widgets/build';
import { fillParent } from '../../widgets/part';
import { use } from '../../widgets/piece';
import { Speech } from './Speech';
import { heroes } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_HeroDrama: { heroID: number };
    UI_GetHero: { heroID: number };
  }
}

const layout = overlay('QVUIHeroDrama', {
  img_bg: fillColor(0x4a281b, fillParent),
  img_room: picture('scene/room/study', { top: 0, centerX: 0 }),
  node_myBody: playerFigure('large', { bottom: 70, centerX: 0, hidden: true }),
  img_otherBody: picture('', { bottom: 40, centerX: 0, hidden: true }),
  node_speech: use(Speech, { centerX: 0, bottom: 15 }),
});

/** A dialogue between a new hero and the player: one line each, the hero first. */
export class QVHeroDrama extends view('UI_HeroDrama', layout) {
  /**
   * Picked once per screen, so that both lines come from the same entry. Without an entry, the
   * lines are empty.
   */
  private readonly talk = GameData.DramaProxy.getHeroDramaTack();
  private lineIndex = 0;

  protected override onLoad(): void {
    super.onLoad();
    this.ui.img_otherBody.path = heroPath(heroes.get(this.params.heroID)?.icon ?? this.params.heroID);
    this.ui.node_myBody.show();
    this.onTap = () => this.advance();
  }

  protected override onOpened(): void {
    this.speak();
  }

  private advance(): void {
    // If the speech still had something to finish, the tap is used up and the index stays.
    if (this.ui.node_speech.finish()) return;
    this.lineIndex++;
    // Testing for exactly 2 opens the card once: a further tap while it loads makes the index 3
    // and does nothing.
    if (this.lineIndex < 2) this.speak();
    else if (this.lineIndex === 2) void this.reveal();
  }

  private speak(): void {
    const { node_myBody: own, img_otherBody: other, node_speech: speech } = this.ui;
    const isHero = this.lineIndex === 0;
    const name = isHero ? (heroes.get(this.params.heroID)?.name ?? '') : phrase('drama_3');
    speech.say(name, [{ text: (isHero ? this.talk?.hero : this.talk?.role) ?? '' }]);
    own.active = !isHero;
    other.active = isHero;
    const speaker = isHero ? other : own;
    // The resting position has to be read before the speaker is moved off by one design width. The
    // hero slides in from the right, the player from the left.
    const { x } = speaker;
    speaker.x = x + (isHero ? designWidth : -designWidth);
    run(this.scope, to(speaker, 0.3, { x }, quadOut));
  }

  /** Opens the hero's card, and passes the back handler on to it. */
  private async reveal(): Promise<void> {
    const { heroID, backHandler } = this.params;
    // This screen stays until the card has opened, so the scene behind does not show in between.
    await screens.open('UI_GetHero', { heroID, backHandler });
    this.close('abnormal');
  }
}
