import { heroPath } from '../core/paths';
import { phrase } from '../core/phrases';
import { GameData } from '../core/services';
import { quadOut, run, to } from '../engine/motion';
import { designWidth } from '../engine/stage';
import { floating } from '../ui/frames';
import { screens } from '../ui/screens';
import { view } from '../ui/view';
import { fillColor, picture } from '../widgets/build';
import { use } from '../widgets/piece';
import { Speech } from './Speech';

declare module '../core/ports' {
  interface ScreenParams {
    UI_HeroDrama: { heroID: number };
    UI_GetHero: { heroID: number };
  }
}

const layout = floating('QVUIHeroDrama', {
  img_bg: fillColor(0x1a0c08, { left: 0, right: 0, top: 0, bottom: 0, alpha: 0.82 }),
  node_myBody: picture('', { bottom: 40, centerX: 0, hidden: true }),
  img_otherBody: picture('', { bottom: 40, centerX: 0, hidden: true }),
  node_speech: use(Speech, { centerX: 0, bottom: 40 }),
});

/** A new hero and the player greet each other. */
export class QVHeroDrama extends view('UI_HeroDrama', layout) {
  private readonly talk = GameData.DramaProxy.getHeroDramaTack();
  private linesLeft = 2;

  protected override onLoad(): void {
    super.onLoad();
    this.ui.img_otherBody.path = heroPath(this.hero?.template?.icon ?? this.params.heroID);
    this.onTap = () => this.advance();
  }

  protected override onOpened(): void {
    this.speak();
  }
}
