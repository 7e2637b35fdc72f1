/*
 * Assembles the two halves, their signs, the player's bar and the menu, and decides what runs when
 * the player arrives. Opening holds the scene queue with either the opening story or the login
 * steps, then announces the current half. Which half is shown is kept in MainProxy: the turn
 * button flips it there, and the event that follows brings this view to refresh, which switches
 * halves and signs together. The signs are fitted between the roofs and the strips, so they are
 * placed again on refresh and on resize.
 */
import { clock } from '../../core/clock';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { chooseMusic } from '../../core/sound';
import { storage } from '../../core/storage';
import { columnNode } from '../../engine/layout';
import { fade, run } from '../../engine/motion';
import { stage } from '../../engine/stage';
import { time } from '../../engine/time';
import { loginSteps, mainSceneItems } from '../../parts/entrances';
import { Sign } from '../../parts/Sign';
import { overlay } from '../../ui/frames';
import { sceneQueue } from '../../ui/sceneQueue';
import { view } from '../../ui/view';
import { fillColor, group } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fillParent, part } from '../../widgets/part';
import { use } from '../../widgets/piece';
import { openingDrama } from './DramaProxy';
import { QVMainCity } from './QVMainCity';
import { QVMainHome } from './QVMainHome';
import { QVMainMenu } from './QVMainMenu';
import { QVMainUser } from './QVMainUser';
import { SignGrid } from './SignGrid';

const strips = part(
  () => {
    const column = columnNode({ gap: 8, along: 'end', across: 'stretch' });
    // Added in reverse, so the first strip of the list comes last in the column, nearest the menu.
    for (const { node, make } of mainSceneItems('strips').toReversed()) column.add(make()).name = node;
    return column;
  },
  { left: 14, right: 14, bottom: 138 },
);

/**
 * Keyed by `isHome`. The button shows where it leads, so at home it has the look of the city.
 */
const turnLooks = new Map([
  [true, { picture: 'realm', phrase: 'city_4' }],
  [false, { picture: 'palace', phrase: 'city_16' }],
]);

const layout = overlay('Canvas', {
  QVUIMainHome: use(QVMainHome),
  QVUImainCity: group({ node_scenes: use(QVMainCity) }, fillParent),
  img_veil: fillColor(0xf4e3bf, { ...fillParent, opacity: 0 }),
  node_homeSigns: part(() => new SignGrid('homeSigns'), fillParent),
  node_citySigns: part(() => new SignGrid('citySigns'), fillParent),
  QVUIMainUser: use(QVMainUser, { left: 0, right: 0, top: 0, height: 190 }),
  node_btns: strips,
  QVUIMainMenu: use(QVMainMenu, { left: 0, right: 0, bottom: 0, height: 130 }),
  btn_turn: part(
    () =>
      new Sign(
        { node: '', phrase: 'city_4', picture: 'realm', target: () => GameData.MainProxy.turn() },
        'turn',
      ),
    { left: 12, bottom: 6 },
  ),
  btn_test: button('debug_1', { small: true, right: 12, bottom: 230 }),
});

// Evaluated when music is chosen. `MainProxy.turn` therefore flips `isHome` before it calls
// `refreshBGM`.
chooseMusic('UI_MAINSCENE', () => (GameData.MainProxy.isHome ? 'home' : 'map'));

/** The main scene: home or city, with the player's bar above and the menu below. */
export class QVMainScene extends view('UI_MAINSCENE', layout) {
  protected override changesWith = ['BackToMainHome', 'BackToMainCity'] as const;
  protected override taps = this.onTaps({ btn_test: () => ports.open('UI_QVTest') });

  protected override onOpened(): void {
    hub.send('MainSceneLoaded');
    // None of the events in `changesWith` tells of a new reminder, so the count is polled.
    time.every(1, () => this.showPending(), this.scope);
    // Despite its name, the key holds the time of the latest opening. It has to be read before the
    // next line overwrites it, and 0 means that there was none yet, which counts as the first
    // today.
    const last = storage.ofRole.get('FirstLoginTime', 0);
    storage.ofRole.set('FirstLoginTime', clock.now());
    const isFirstToday = last === 0 || clock.deltaDay(0, last) >= 1;
    sceneQueue.hold(
      GameData.LoginProxy.isNewRole ? this.playOpening() : this.runLoginSteps(isFirstToday),
      this.scope,
    );
    // Announced directly, without asking whether the queue is free as MainProxy's own handlers do,
    // so the scene is filled in while the story or the login steps still run.
    GameData.MainProxy.announce();
  }

  private async runLoginSteps(isFirstToday: boolean): Promise<void> {
    // Sorts a copy, since `loginSteps` is shared. Each step is awaited before the next starts, and
    // `Promise.resolve` also admits steps that return no promise.
    for (const { run } of loginSteps.toSorted((a, b) => a.order - b.order)) {
      await this.whileValid(Promise.resolve(run({ isFirstToday })));
    }
  }

  /** Plays the intro video, if there is one, and the opening story. */
  private async playOpening(): Promise<void> {
    // Hides the scene until video and story are over.
    this.wrapper.active = false;
    // Turns a screen into something to await: the promise's resolve function is handed over as the
    // back handler, so the wait ends when the screen calls it.
    const isOver = (show: (backHandler: () => void) => void) => this.whileValid(new Promise<void>(show));
    if (GameData.VideoProxy.hasFilm) {
      await isOver((backHandler) => ports.open('UI_Video', { backHandler }));
    }
    await isOver((backHandler) => ports.open('UI_GameDrama', { dramaGroup: openingDrama, backHandler }));
    this.wrapper.active = true;
    GameData.LoginProxy.isNewRole = false;
    hub.send('FirstDrama');
  }

  protected override onLoad(): void {
    super.onLoad();
    // The skyline and the top of the strips are both measured from the top of the screen, so they
    // move with its height.
    stage.onResize(() => this.placeSigns(), this.scope);
  }

  private placeSigns(): void {
    const { QVUIMainHome: home, node_scenes: city, node_homeSigns, node_citySigns, node_btns } = this.ui;
    const { y, height } = node_btns.worldBox;
    // World boxes count y from the bottom, while the signs need the distance from the top. On a
    // stage 1280 high, strips at y = 138 with a height of 200 give 942.
    const strips = stage.height - y - height;
    node_homeSigns.fit(home.skyline, strips);
    node_citySigns.fit(city.skyline, strips);
  }

  override refresh(): void {
    const { isHome } = GameData.MainProxy;
    const { ui } = this;
    // Has to come before `active` is set, or the change could no longer be seen. A refresh that
    // keeps the same half plays nothing.
    if (ui.QVUIMainHome.active !== isHome) this.playTransition();
    ui.QVUIMainHome.active = isHome;
    ui.node_homeSigns.active = isHome;
    ui.QVUImainCity.active = !isHome;
    ui.node_citySigns.active = !isHome;
    ui.btn_turn.show(turnLooks.get(isHome)!);
    ui.btn_test.active = isHome && GameConfig.debugMode;
    this.placeSigns();
    this.showPending();
  }

  private playTransition(): void {
    // The veil covers the halves at once and then fades, which softens the switch made right after
    // this call.
    this.ui.img_veil.opacity = 255;
    run(this.scope, fade(this.ui.img_veil, 0.35, 0));
  }

  /** Shows the reminders of the other half on the button that switches to it. */
  private showPending(): void {
    // `pending` goes by the list of buildings and what is unlocked, not by what is displayed, so
    // it also works for the hidden half.
    const { QVUIMainHome: home, node_scenes: city, btn_turn } = this.ui;
    btn_turn.badge.show((GameData.MainProxy.isHome ? city : home).pending);
  }
}
