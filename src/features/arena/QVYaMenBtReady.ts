/*
 * Shows one dialog for two moments, told apart by winType: without it a hero asks to fight, with
 * it the result of a series is reported. refresh picks the texts and the hero, and confirm either
 * starts the series and opens the selection of enemies, or requests a new record and closes.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { heroPath } from '../../game/paths';
import { buttons, dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { label, picture } from '../../widgets/build';
import { button } from '../../widgets/button';
import { halo } from '../../widgets/halo';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_YaMenBtReady: {
      /** The result: all enemies beaten, some, or none. Undefined before the series. */
      winType?: 1 | 2 | 3;
      heroName?: string;
      rankHeroID?: number;
    };
  }
}

const layout = dialog(
  'QVYaMenBtReady',
  { title: 'yamen_121', centerY: -240, closes: false },
  {
    img_light: halo({ size: 900, centerX: 0, top: -560, z: -2, opacity: 170 }),
    img_hero: picture('', { size: [498, 800], centerX: 0, top: -590, z: -1 }),
    lab_words: label('story', '', { width: 560, lines: 0 }),
    node_buttons: buttons({
      btn_wait: button('yamen_129', { kind: 'quiet', width: 240 }),
      btn_confirm: button('', { width: 260 }),
    }),
  },
);

/**
 * Words and answer by winType, with 0 standing for the request before a series.
 */
const faces = {
  0: ['yamen_16', 'yamen_96'],
  1: ['yamen_83', 'yamen_84'],
  2: ['yamen_85', 'yamen_86'],
  3: ['yamen_87', 'yamen_88'],
} as const;

/** A hero asks for permission to fight, or reports the result. */
export class QVYaMenBtReady extends view('UI_YaMenBtReady', layout) {
  protected override taps = this.onTaps({
    btn_wait: () => this.close(),
    btn_confirm: () => void this.confirm(),
  });

  override refresh(): void {
    const { ui, params } = this;
    const { YaMenProxy, HeroProxy } = GameData;
    const [words, answer] = faces[params.winType ?? 0];
    // A missing or zero rankHeroID falls back to the proxy's current hero.
    const hero = HeroProxy.getHeroTemplate(params.rankHeroID || YaMenProxy.heroID);
    ui.img_hero.path = hero ? heroPath(hero.icon) : '';
    ui.lab_words.say(words, { name: params.heroName || YaMenProxy.enemy.name });
    ui.btn_confirm.say(answer);
    // Declining makes sense only before a series, so a result leaves just the confirm button.
    ui.btn_wait.active = !params.winType;
  }

  private async confirm(): Promise<void> {
    const { YaMenProxy } = GameData;
    if (this.params.winType) {
      // The answer is not awaited; the dialog closes at once.
      void YaMenProxy.requestRecord();
      this.close();
      return;
    }
    // If the series doesn't start, the dialog stays open and can be confirmed again.
    if (!(await this.whileValid(YaMenProxy.startSeries()))) return;
    ports.open('UI_YaMenBattleSel');
    this.close();
  }
}
