import { GameData } from '../core/services';
import { rankingGrade } from '../game/paths';
import { group, picture } from '../widgets/build';
import { piece } from '../widgets/piece';
import { type PlayerFigure, playerFigure } from './PlayerFigure';

/** A player in a ranking. */
export interface Ranked {
  readonly id: number;
  readonly server_id?: number;
}

const figure = (width: number, centerX: number, bottom: number) =>
  playerFigure('small', { width, centerX, bottom, hidden: true });
const standard = (place: number, width: number, centerX: number, bottom: number) =>
  picture(`scene/winners/standard/${place}`, {
    size: [width, width * 1.58],
    centerX,
    bottom,
    hidden: true,
  });
const medal = (place: number, centerX: number) =>
  picture(rankingGrade(place), { size: [42, 50], centerX, bottom: 2 });

const layout = group(
  {
    img_evening: picture('scene/winners/evening'),
    node_second: figure(118, -154, 40),
    node_third: figure(118, 154, 34),
    node_first: figure(140, 0, 58),
    img_standard2: standard(1, 92, -154, 40),
    img_standard3: standard(2, 92, 154, 34),
    img_standard1: standard(0, 110, 0, 58),
    img_steps: picture('scene/winners/steps'),
    img_medal1: medal(0, 0),
    img_medal2: medal(1, -154),
    img_medal3: medal(2, 154),
  },
  { width: 616, height: 236, upright: true },
);

/** The top three on a podium: players as figures, alliances and servers as banners. */
export class Winners extends piece(layout) {
  // Loads figures again that failed with a lost connection.
  protected override changesWith = ['EnterGameForHasRole'] as const;
  private best: readonly Ranked[] = [];
  /** Ids of the players whose figures are shown or loading. */
  private readonly figures: (number | undefined)[] = [];

  show(ranked: readonly Ranked[]): void {
    this.best = ranked.slice(0, 3);
    this.refresh();
  }

  override refresh(): void {
    const { node_first, node_second, node_third } = this.ui;
    for (const [at, node] of [node_first, node_second, node_third].entries()) {
      const player = this.best[at];
      if (player?.id === this.figures[at]) continue;
      this.figures[at] = player?.id;
      node.active = false;
      if (player) void this.showPlayer(player, at, node);
    }
  }

  showStandards(count: number): void {
    const { img_standard1, img_standard2, img_standard3 } = this.ui;
    for (const [at, node] of [img_standard1, img_standard2, img_standard3].entries())
      node.active = at < count;
  }

  private async showPlayer({ id, server_id }: Ranked, at: number, node: PlayerFigure): Promise<void> {
    const { PlayerProxy, UserProxy } = GameData;
    if (id === UserProxy.userInfo.roleID) node.show();
    else {
      const player = await PlayerProxy.getDetails(id, server_id || undefined, true);
      if (this.figures[at] !== id) return;
      if (!player) {
        this.figures[at] = undefined;
        return;
      }
      node.show({ memberId: player.member_id, lv: player.lv, titleId: player.title });
    }
    node.active = true;
  }
}
