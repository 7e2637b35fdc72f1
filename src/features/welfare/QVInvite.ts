/*
 * Builds the invitation page with two tabs: one to invite friends and collect rewards, one to
 * enter a friend's code. All data comes from InviteProxy, and each InviteChange runs `refresh`,
 * which fills only the chosen tab. The buttons just start requests and do not touch the display.
 * The new state returns through that event, so no method here has to redraw after a claim.
 */
import { formatResourceNum } from '../../core/numbers';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { itemGrid } from '../../parts/itemGrid';
import { ShareType } from '../../parts/share';
import { copyToClipBoard } from '../../ui/clipboard';
import { column, group, label, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { input } from '../../widgets/input';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { progress } from '../../widgets/progress';
import { tones } from '../../widgets/roles';
import { tabs } from '../../widgets/tabs';
import { PointBox } from './PointBox';

const trackWidth = 648;
/** Points by which the track extends beyond the last box. */
const trackMargin = 10;
const words = { width: 620, lines: 2 } as const;
/**
 * Shared by the three sheets of the first tab and, with its own gap, by the second tab.
 */
const paper = { width: 680, padding: [20, 18] as [number, number], gap: 12 };

const layout = group(
  {
    img_paper: skin('sheet', fillParent),
    tab_mode: tabs(['invite_16', 'invite_24'], { centerX: 0, top: 14 }),
    node_invite: column(
      {
        node_code: column(
          {
            img_codePaper: skin('strip', fillParent),
            lab_codeCaption: label('note', 'invite_15'),
            lab_code: label('title', '', { color: tones.proud }),
            node_act: row(
              {
                btn_copy: button('invite_26', { kind: 'secondary', width: 220, small: true }),
                btn_share: button('share_33', { width: 220, small: true, pause: 1 }),
              },
              { gap: 20 },
            ),
            lab_server: label('note', 'invite_17', words),
          },
          paper,
        ),
        node_points: column(
          {
            img_pointPaper: skin('strip', fillParent),
            lab_rule: label('note', '', { width: 630, lines: 4 }),
            node_track: group(
              {
                progress_point: progress({ height: 18, centerX: 0, bottom: 10, width: trackWidth }),
              },
              { width: trackWidth, height: 112 },
            ),
            node_counts: row({ lab_friends: label('heading'), lab_point: label('heading') }, { gap: 40 }),
          },
          paper,
        ),
        node_reward: column(
          {
            img_rewardPaper: skin('strip', fillParent),
            lab_reward: label('body', '', words),
            grid_reward: itemGrid({ columns: 6, cell: 92 }),
            btn_get: button('invite_9', { width: 300, small: true }),
            btn_grey: button('invite_9', { kind: 'quiet', width: 300, small: true }),
          },
          paper,
        ),
      },
      { centerX: 0, top: 94, gap: 20 },
    ),
    node_accept: column(
      {
        img_acceptPaper: skin('strip', fillParent),
        lab_accept: label('heading', 'invite_12', words),
        grid_welcome: itemGrid({ columns: 4, cell: 104 }),
        input_code: input('invite_6', { width: 460 }),
        btn_bind: button('invite_24', { width: 300 }),
        btn_bound: button('invite_24', { kind: 'quiet', width: 300 }),
        lab_once: label('note', 'invite_13', words),
        lab_same: label('note', 'invite_14', words),
      },
      { ...paper, centerX: 0, top: 90, gap: 18 },
    ),
  },
  fillParent,
);

export class QVInvite extends piece(layout) {
  /**
   * Index of the open tab: 0 for inviting, 1 for entering a code.
   */
  private chosen = 0;

  protected override changesWith = ['InviteChange'] as const;
  protected override taps = this.onTaps({
    btn_copy: () => {
      void copyToClipBoard(GameData.InviteProxy.myCode);
      ports.toast('copyBoard_1');
    },
    btn_share: () => void GameData.ShareProxy.share(ShareType.invite),
    btn_get: () => this.claim(),
    // The grey button runs the same claim. InviteProxy refuses it with a toast that tells the
    // player why.
    btn_grey: () => this.claim(),
    btn_bind: () => this.bind(),
    // Once a code is bound, requestBind answers this button with a toast instead of a request.
    btn_bound: () => this.bind(),
  });

  protected override onLoad(): void {
    super.onLoad();
    const { tab_mode, input_code } = this.ui;
    // Selected before the handler is assigned, so that this first choice cannot start a refresh
    // during loading.
    tab_mode.select(0);
    tab_mode.onSelect = (index) => {
      this.chosen = index;
      this.refresh();
    };
    // Filled in only here. Doing it in `refresh` would overwrite what the player is typing
    // whenever an InviteChange arrives.
    input_code.text = GameData.InviteProxy.bindCode;
  }

  override refresh(): void {
    const { ui } = this;
    ui.node_invite.active = this.chosen === 0;
    ui.node_accept.active = this.chosen === 1;
    if (this.chosen === 0) this.showInvitation();
    else this.showAcceptance();
  }

  private showInvitation(): void {
    const { ui } = this;
    const { InviteProxy } = GameData;
    const { marks, point } = InviteProxy;
    // Points at the right end of the track. If the last box were at 100, the end would be 110 and
    // that box would stand at 100 / 110 of the width. Without any boxes it is 10, so the division
    // below never meets a zero.
    const end = (marks.at(-1) ?? 0) + trackMargin;
    ui.lab_code.text = InviteProxy.myCode;
    ui.btn_share.active = !GameConfig.banShare;
    ui.lab_rule.say('invite_22', [formatResourceNum(InviteProxy.friendPower)]);
    ui.lab_friends.say('invite_18', [InviteProxy.inviteNumber]);
    ui.lab_point.say('invite_25', [point]);
    ui.progress_point.show(point, end);
    // Boxes and progress bar use the same end, so the bar reaches a box just when the points reach
    // its mark.
    for (const [at, mark] of marks.entries()) this.boxAt(at, mark / end).show(mark);
    this.showReward();
  }

  /** Returns the box at its position on the track, and creates it if needed. */
  private boxAt(index: number, part: number): PointBox {
    const { node_track } = this.ui;
    const name = `box${index + 1}`;
    // Boxes are kept across refreshes, found by names from box1 on, which also keeps their shaking
    // going. `part` counts only at creation; a known box is not moved.
    const known = node_track.find(name) as PointBox | undefined;
    if (known) return known;
    const box = node_track.add(new PointBox());
    box.name = name;
    // Turns a share of the track into an offset from its center: 0 gives -324, 0.5 gives 0, and
    // 100 / 110 gives about 265.
    return box.pin({ centerX: (part - 0.5) * trackWidth, bottom: 0 });
  }

  /** The reward for sharing comes first, then the one for friends who have joined. */
  private get isForShare(): boolean {
    const { InviteProxy } = GameData;
    // True until the player has shared, and afterwards while that reward waits to be claimed. Once
    // it is taken, or if sharing is banned, the friends' reward has the place.
    return !GameConfig.banShare && (InviteProxy.shareTimes === 0 || InviteProxy.canGetFristReward());
  }

  private showReward(): void {
    const { ui, isForShare } = this;
    const { InviteProxy } = GameData;
    const { inviteNumber, inviteTimes } = InviteProxy;
    const canGet = isForShare ? InviteProxy.canGetFristReward() : InviteProxy.canGetInviteReward();
    if (isForShare) ui.lab_reward.say('invite_7');
    else ui.lab_reward.say('invite_8', [inviteNumber, inviteTimes]);
    ui.grid_reward.show(isForShare ? InviteProxy.fristReward : InviteProxy.inviteReward, {
      opensDetail: true,
      isPulsing: canGet,
    });
    ui.btn_get.active = canGet;
    ui.btn_grey.active = !canGet;
    // Only the friends' reward can be shown as taken, since a claimed sharing reward gives way to
    // it at once.
    ui.btn_grey.say(!isForShare && InviteProxy.gotInviteReward ? 'invite_10' : 'invite_9');
  }

  private async claim(): Promise<void> {
    const { InviteProxy } = GameData;
    // isForShare is read before the request, because a successful claim turns it to false. The
    // sharing reward flies from here, while requestInviteReward opens its own dialog.
    if (!this.isForShare) await InviteProxy.requestInviteReward();
    else if (await InviteProxy.requestFristReward()) ports.flyItems(InviteProxy.fristReward);
  }

  private showAcceptance(): void {
    const { ui } = this;
    // A bound code swaps the button for the quiet one and ends the pulsing of the gifts.
    const isBound = GameData.InviteProxy.bindCode !== '';
    ui.grid_welcome.show(GameData.InviteProxy.bindReward, { opensDetail: true, isPulsing: !isBound });
    ui.btn_bind.active = !isBound;
    ui.btn_bound.active = isBound;
  }

  private bind(): void {
    const code = this.ui.input_code.text;
    // Spaces alone count as no input and get a toast here, so requestBind receives a code with
    // some content.
    if (code.trim()) void GameData.InviteProxy.requestBind(code);
    else ports.toast('clan_138');
  }
}
