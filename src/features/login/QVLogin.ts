/*
 * Runs the start page, from discarding the last session to entering the game. Loading the page
 * resets and rebuilds the services that the later steps use. Opening it shows the notices and then
 * tries an automatic login. LoginProxy holds the account and the server; refresh only draws them,
 * and the buttons lead through a guest, platform or password login to its enter method. The
 * server's S2C_ENTER_GAME message then decides between the loading screen and role creation.
 */
import { clock } from '../../core/clock';
import { isDevice } from '../../core/device';
import { on } from '../../core/hub';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { createServices, GameData, resetServices } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { storage } from '../../core/storage';
import { clipMotion, play } from '../../engine/clips';
import { run } from '../../engine/motion';
import { time } from '../../engine/time';
import { isPlatform, LoginType } from '../../game/loginTypes';
import { DebugText } from '../../parts/DebugText';
import type { Entrance } from '../../parts/entrances';
import { Sign } from '../../parts/Sign';
import { scene } from '../../ui/frames';
import { screens } from '../../ui/screens';
import { view } from '../../ui/view';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fingerTap } from '../../widgets/clips';
import { fillParent, part } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { DebugLogins } from './DebugLogins';
import { hasGuest, lastAccount } from './memory';

/**
 * The parameter phrase hides the imported function of that name here. The target is either a
 * screen name or a function to run on a tap.
 */
const sign = (node: string, picture: string, phrase: string, target: Entrance['target']) =>
  part(() => new Sign({ node, picture, phrase, target }, 'side'));

/** Loads the notices again, since the language may have changed. */
async function showNotices(): Promise<void> {
  if (await GameData.NoticeProxy.requestSysNotice()) ports.open('UI_SysNotice');
}

class Hand extends piece(group({ img_hand: picture('skin/finger', { x: 52, y: -64 }) })) {}

const layout = scene('QVLogin', {
  img_bg: picture('scene/login', { centerX: 0, centerY: 0 }),
  node_name: group(
    {
      img_board: picture('scene/name'),
      lab_game: label('gameName', 'login_game', { centerX: 0, centerY: -2, maxWidth: 460 }),
    },
    { width: 620, height: 236, centerX: 0, centerY: 296 },
  ),
  node_signs: row(
    {
      btn_notice: sign('btn_notice', 'megaphone', 'login_notice', () => void showNotices()),
      btn_switchlocale: sign('btn_switchlocale', 'language', 'language_1', 'UI_SettingLanguage'),
      btn_switchaccount: sign('btn_switchaccount', 'person', 'login_switchaccount', () =>
        ports.open('UI_LOGINDIALOG'),
      ),
      btn_contactus: sign('btn_contactus', 'letters', 'login_contactus', () => {
        const visitor = { nickname: phrase('contact_1'), user_id: 0 };
        void GameData.NativeBridgeProxy.send('customerService', visitor);
      }),
    },
    { gap: 16, right: 20, top: 28 },
  ),
  node_enter: column(
    {
      lab_account: label('overPicture', '', { maxWidth: 560 }),
      node_server: row(
        {
          img_server: skin('toast', fillParent),
          lab_servername: label('itemOnColor', '', { width: 220 }),
          btn_switchserver: button('login_switchserver', { kind: 'quiet', small: true, width: 130 }),
        },
        { gap: 20, padding: [24, 10] },
      ),
      btn_entergame: button('login_entergame', { width: 340 }),
      btn_quicklogin: button('login_quick', { kind: 'secondary', width: 340 }),
      node_hand: use(Hand, { centerX: 146, bottom: 122 }),
      node_guestHand: use(Hand, { centerX: 146, bottom: 20 }),
    },
    { gap: 26, bottom: 96, centerX: 0 },
  ),
  node_debug: column(
    { node_text: use(DebugText), node_logins: use(DebugLogins) },
    { gap: 12, across: 'start', left: 20, top: 28, hidden: true },
  ),
  lab_version: label('overPicture', '', { left: 24, bottom: 16, align: 'start' }),
});

export class QVLogin extends view('UI_LOGIN', layout) {
  protected override taps = this.onTaps({
    btn_entergame: () => void this.startGame(),
    btn_quicklogin: () => void this.playAsGuest(),
    btn_switchserver: () => ports.open('UI_SERVERLISTNEW'),
  });

  protected override changesWith = ['ServerListChange', 'GameLoginFailed'] as const;

  protected override on = on({
    // Stores isNewRole before opening a screen, so code that runs during the opening already finds
    // the right value. An existing role leads to the loading screen, a missing one to role
    // creation.
    S2C_ENTER_GAME: ({ is_created }) => {
      GameData.LoginProxy.isNewRole = !is_created;
      ports.open(is_created ? 'UI_MAINCITYLOADING' : 'UI_CREATEROLE');
    },
  });

  protected override onLoad(): void {
    super.onLoad();
    // Discards the state of the last role. Services must exist before the first message arrives.
    resetServices();
    clock.reset();
    // Both onOpened and refresh read proxies from GameData, so these must exist before onLoad
    // ends.
    createServices();
    const { node_hand, node_guestHand } = this.ui;
    void play(node_hand, fingerTap, { isLooped: true });
    // Ends after ten times, since the page may stay open for hours.
    const taps = Array.from({ length: 10 }, () => clipMotion(node_guestHand, fingerTap));
    void run(node_guestHand.scope, ...taps);
  }

  protected override onOpened(): void {
    GameData.LoginProxy.completeLogin();
    void this.showStartDialogs();
  }

  /** Shows the notices, except on the first visit, then logs in automatically if possible. */
  private async showStartDialogs(): Promise<void> {
    // Read before the next line writes the flag; in the other order no visit would count as the
    // first. The flag belongs to the device, not to an account.
    const isFirstVisit = !storage.ofDevice.get('loginManyTimes', false);
    storage.ofDevice.set('loginManyTimes', true);
    // One frame later, so that it doesn't delay the login's first frame.
    if (isFirstVisit) time.nextFrame(() => void screens.preload('UI_CREATEROLE'));
    // An alert shows if the gate can't be reached. The player can still start.
    else if (!(await this.whileValid(GameData.NoticeProxy.requestSysNotice()))) return;
    // With notices to show, the account check waits in backHandler until the player leaves them,
    // so the login dialog doesn't cover them. The first visit sends no request for notices here.
    if (GameData.NoticeProxy.sysNotice.length === 0) this.checkAccount();
    else ports.open('UI_SysNotice', { backHandler: () => this.checkAccount() });
  }

  private checkAccount(): void {
    const { LoginProxy } = GameData;
    if (LoginProxy.account) return;
    const type = LoginProxy.loginType;
    // A platform login starts at once, here with true as second argument, unlike in startGame.
    // Other types open the dialog only if an account is remembered; without one the page waits for
    // a tap.
    if (isPlatform(type)) void LoginProxy.logInByPlatform(type, true);
    else if (lastAccount()) ports.open('UI_LOGINDIALOG', { autoLogin: true });
  }

  override refresh(): void {
    const { ui } = this;
    const { account, serverInfo } = GameData.LoginProxy;
    ui.node_server.active = account !== undefined && serverInfo !== undefined;
    ui.lab_servername.text = serverInfo?.ServName ?? '';
    ui.lab_account.active = account !== undefined;
    if (account)
      ui.lab_account.say(account.type === LoginType.Quick ? 'login_10' : 'login_9', [account.name]);
    // Hints for new players: first the guest login, then the start button.
    ui.node_guestHand.active = !account && !lastAccount() && !hasGuest();
    // Needs an account, while the guest hand needs none, so the two hands don't show together.
    // This one disappears once the server has a role.
    ui.node_hand.active = account !== undefined && !serverInfo?.RoleName;
    ui.btn_switchaccount.active = GameConfig.EnableAccountLogin || GameConfig.debugMode;
    ui.btn_switchlocale.active = GameConfig.EnableAccountLogin || GameConfig.debugMode;
    ui.btn_contactus.active = isDevice('Native');
    ui.node_debug.active = GameConfig.debugMode;
    ui.lab_version.say('login_version', [GameData.AppProxy.localVersion]);
  }

  private async playAsGuest(): Promise<void> {
    const { LoginProxy } = GameData;
    // A guest who is already in enters directly. After a new guest login, continueGame enters only
    // if the server has a role; otherwise the page stays, a server can be chosen, and the next tap
    // takes this first branch.
    if (LoginProxy.account?.type === LoginType.Quick) void LoginProxy.enter();
    else if (await LoginProxy.logInAsGuest()) this.continueGame();
  }

  /** Enters the game if the account has a role here. Others may choose a server first. */
  private continueGame(): void {
    const { LoginProxy } = GameData;
    if (LoginProxy.serverInfo?.RoleName) void LoginProxy.enter();
  }

  private async startGame(): Promise<void> {
    const { LoginProxy, StatisticProxy } = GameData;
    StatisticProxy.track('3006', 'start_game');
    const type = LoginProxy.loginType;
    // Has three outcomes: true for an account that is in, false for a failed platform login, and
    // undefined when there is no account and the type isn't a platform, so the player must be
    // asked.
    const isIn = LoginProxy.account
      ? true
      : isPlatform(type)
        ? await LoginProxy.logInByPlatform(type)
        : undefined;
    if (isIn) void LoginProxy.enter();
    // Otherwise an alert shows why the login failed.
    else if (isIn === undefined) this.askForAccount();
  }

  private askForAccount(): void {
    // A device that knows only a guest logs in as that guest without a question. Otherwise the
    // dialog opens, and leaving it runs continueGame, which does nothing unless there is a role on
    // the server.
    if (!lastAccount() && hasGuest()) void this.playAsGuest();
    else ports.open('UI_LOGINDIALOG', { autoLogin: true, backHandler: () => this.continueGame() });
  }
}
