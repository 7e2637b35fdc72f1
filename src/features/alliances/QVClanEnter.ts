/*
 * Greets a player who belongs to no alliance with a signpost of four boards: found one, join any,
 * search, or see the ranking. The host's speech bubble tells how long the player must still wait,
 * or shows a standing text once the wait is over. That text is renewed every second, on refresh
 * and on a tap. As soon as the player has an alliance, `refresh` opens its main screen.
 */
import { formatDuration } from '../../core/clock';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { backOut, run, scale } from '../../engine/motion';
import { time } from '../../engine/time';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { bubble } from '../../widgets/bubble';
import { group, label, picture } from '../../widgets/build';
import { fillParent, type Place } from '../../widgets/part';
import { tapArea } from '../../widgets/tapArea';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVClanEnter: object;
  }
}

/** A board of the signpost. The whole board is the button. */
const signBoard = (board: string, name: string, phrase: string, where: Place) =>
  tapArea(
    { width: 412, height: 124, ...where },
    {
      [`img_${name}Board`]: picture(`scene/clan/${board}`, fillParent),
      [`img_${name}`]: picture(`scene/clan/way/${name}`, { size: [84, 84], left: 54, top: 16 }),
      [`lab_${name}`]: label('title', phrase, { left: 146, top: 34, width: 206 }),
    },
  );

/**
 * The names given to `signBoard` become part of the widget names, such as `img_createBoard` and
 * `lab_create`, so they must differ within the post.
 */
const layout = fullScreen(
  'QVClanEnter',
  { title: 'clan_25_title', background: 'scene/clan/crossroads' },
  {
    img_host: picture('scene/clan/host', { left: 0, bottom: 40 }),
    node_post: group(
      {
        img_post: picture('scene/clan/post', { centerX: 0, bottom: 0 }),
        btn_create: signBoard('board', 'create', 'clan_26_button', { centerX: 10, top: 30 }),
        btn_random: signBoard('boardRed', 'random', 'clan_27_button', { centerX: -10, top: 166 }),
        btn_search: signBoard('board', 'search', 'clan_28_button', { centerX: 10, top: 302 }),
        btn_ranking: signBoard('boardBack', 'ranking', 'clan_29_button', { centerX: -10, top: 438 }),
      },
      { right: 14, bottom: 20, width: 420, height: 640 },
    ),
    node_talk: bubble(
      { lab_talk: label('story', '', { width: 450, lines: 0 }), btn_talk: tapArea(fillParent) },
      { left: 16, bottom: 702, padding: [24, 16], tail: -130 },
    ),
  },
);

/** Ways to join or found an alliance. */
export class QVClanEnter extends view('UI_QVClanEnter', layout) {
  /**
   * Joining changes the alliance data, and `refresh` has to run again then to notice the new
   * `clanID`.
   */
  protected override readonly changesWith = ['ClanChange'] as const;

  protected override taps = this.onTaps({
    btn_create: () => ports.open('UI_QVClanCreate'),
    btn_random: () => void this.joinAny(),
    btn_search: () => ports.open('UI_QVClanSearch'),
    btn_ranking: () => void this.showRanking(),
    btn_talk: () => this.repeat(),
  });

  override start(): void {
    // Besides counting down, the tick switches the bubble to the other text once the wait reaches
    // 0.
    time.every(1, () => this.updateTalk(), this.scope);
  }

  override refresh(): void {
    this.updateTalk();
    // An application was accepted.
    if (GameData.ClanProxy.clanID !== 0) ports.open('UI_QVClan');
  }

  /**
   * The bubble has just two texts: a remaining time above 0 is formatted into the first, while 0
   * or less selects the second.
   */
  private updateTalk(): void {
    const left = GameData.ClanProxy.getFreezeCountDown();
    if (left > 0) this.ui.lab_talk.say('clan_31', { time: formatDuration(left) });
    else this.ui.lab_talk.say('clan_32');
  }

  private repeat(): void {
    this.updateTalk();
    // Shrinking first gives the animation its starting point: the bubble jumps to half size, then
    // grows back to 1, slightly overshooting because of `backOut`.
    this.ui.node_talk.scale = 0.5;
    run(this.scope, scale(this.ui.node_talk, 0.2, 1, backOut));
  }

  private async joinAny(): Promise<void> {
    // Without a confirmation no request is sent. Nothing is opened here after joining; `refresh`
    // does that when `clanID` is no longer 0.
    if (await ports.alert('clan_30', { cancel: true })) await GameData.ClanJoinProxy.joinAnyClan();
  }

  private async showRanking(): Promise<void> {
    // The ranking is requested before its screen opens, and a falsy result leaves the player at
    // the signpost.
    if (await this.whileValid(GameData.ClanJoinProxy.requestRanking())) ports.open('UI_QVClanRanking');
  }
}
