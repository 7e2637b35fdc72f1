/*
 * Runs the dinner, a fight whose enemy is shared with other players, on top of the shared
 * bossBattle screen. The admiral, the roster and the damage ranking are read from
 * GameData.DungeonProxy, and refresh turns them into the list, the player's own line and the
 * result panel. The admiral can fall to somebody else's hit while the player's own is still being
 * shown. For that reason the reward is tried at two moments, when the server reports and when the
 * screen resumes, and claimPlace decides whether it is due.
 */
import { on } from '../../core/hub';
import { formatResourceNum } from '../../core/numbers';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { GlobalRankObj } from '../../net/protocol/messages';
import { battleHead, ownSide, percent, shoutBubble } from '../../parts/battleParts';
import { bossBattle, type Enemy } from '../../parts/bossBattle';
import { titleTag } from '../../parts/TitleTag';
import { scene } from '../../ui/frames';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { type DinnerHit, RaidRanking } from './DungeonProxy';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_DungeonServer: object;
  }
}

const line = group(
  {
    node_name: row(
      {
        lab_name: label('itemOnColor', '', { align: 'start' }),
        node_title: titleTag({ maxWidth: 208 }),
      },
      { left: 0, centerY: 0, gap: 8 },
    ),
    lab_damage: label('noteOnLacquer', '', { right: 0, centerY: 0, align: 'end', maxWidth: 188 }),
  },
  { width: 664, height: 42 },
);

/** The damage of one player. */
class DamageLine extends piece(line) {
  /**
   * Takes a place that already starts at 1, unlike the ranks in the protocol.
   */
  show({ name, title_id, data }: GlobalRankObj, index: number): void {
    const { ui } = this;
    // A title leaves less room for the name: 252 + 8 gap + 208 for the tag makes 468, which still
    // fits beside the 188 of the damage in a line of 664. Without a title the name may take 460.
    ui.lab_name.fit = { width: title_id ? 252 : 460, hugs: true, lines: 2 };
    ui.lab_name.say('common_3', { index, name });
    ui.node_title.show(title_id);
    ui.lab_damage.say('dungeon_12', { num: formatResourceNum(data[0] ?? 0) });
    // Has to come after the texts are set, because a name on two lines can make the row higher
    // than 42.
    this.height = Math.max(42, ui.node_name.height);
  }
}

/**
 * The own line sits on its plate: the plate's middle is 6 + 35 = 41 above the footer's lower edge,
 * and 41 minus half the footer's height, 163, gives the -122 of node_own. Changing one of these
 * sizes means changing the offset too.
 */
const layout = scene('QVUIDungeonServer', {
  node_evening: group(
    {
      img_bg: picture('scene/dinner/evening', { centerX: 0, centerY: 0 }),
      img_boss: picture('scene/dinner/bao', { size: [653, 744], centerX: 46, centerY: 74 }),
      shine: skin('haloRed', { size: [560, 560], centerX: 46, centerY: 74, hidden: true }),
      img_table: picture('scene/dinner/feast', { centerX: 0, centerY: -140 }),
      lab_damage: label('damage', '', { centerX: 46, centerY: 229, maxWidth: 620, hidden: true }),
      node_shout: shoutBubble({ x: -218, y: 484 }),
      ...ownSide(336, -232),
    },
    { ...fillParent, upright: true },
  ),
  node_head: battleHead(percent, 'dungeon_10'),
  node_result: column(
    {
      img_panel: skin('panelNoClose', fillParent),
      lab_kill: label('name', 'dungeon_24', { maxWidth: 500 }),
      lab_killer: label('body', '', { width: 500, lines: 0 }),
      lab_number: label('note', '', { maxWidth: 500 }),
    },
    { width: 580, padding: [32, 40], gap: 12, centerX: 0, centerY: 120, hidden: true },
  ),
  node_foot: group(
    {
      img_footer: skin('footer', fillParent),
      lab_caption: label('plate', 'dungeon_11', { left: 28, top: 32, align: 'start', maxWidth: 440 }),
      btn_ranking: button('dungeon_27', { kind: 'secondary', small: true, right: 24, top: 22, width: 180 }),
      list_damage: list(DamageLine, {
        left: 28,
        top: 92,
        width: 664,
        height: 154,
        measured: true,
        empty: 'dungeon_empty',
        emptyRole: 'noteOnLacquer',
        fadesInto: 'lacquer',
      }),
      img_own: skin('namePlate', { left: 14, right: 14, bottom: 6, height: 70 }),
      node_own: use(DamageLine, { left: 28, centerY: -122 }),
    },
    { left: 0, right: 0, bottom: 0, height: 326 },
  ),
});

/** The admiral's dinner, where all players of the server attack him. */
export class QVDungeonServer extends bossBattle('UI_DungeonServer', layout) {
  protected override changesWith = ['S2C_GLOBAL_GAERDAN_RET', 'S2C_RANK_RET'] as const;
  protected override on = on({
    // Asks for the admiral again after the game has been entered anew while this screen is open.
    EnterGameForHasRole: () => GameData.DungeonProxy.requestBoss(),
    // Does nothing during the player's own attack; resume then makes up for it.
    S2C_USER_GAERDAN_RET: () => this.claimPlace(),
  });

  protected override onLoad(): void {
    super.onLoad();
    this.nodes.btn_ranking.onTap = () => ports.open('UI_DungeonServerRanking');
  }

  protected override onOpened(): void {
    this.shout(GameData.DungeonProxy.getChat(2));
  }

  protected override get roster() {
    return GameData.DungeonProxy.hosts;
  }

  protected override get enemy(): Enemy | undefined {
    return GameData.DungeonProxy.boss;
  }

  protected override choose(): void {
    ports.open('UI_DungeonHeroSelect', { type: 2 });
  }

  protected override attack(heroID: number) {
    return GameData.DungeonProxy.attackBoss(heroID);
  }

  /**
   * Opens the reward for the kill if this hit ended the dinner, and the damage report otherwise,
   * and returns the ID of the screen it opened.
   */
  protected override showResult(hit: DinnerHit) {
    const id = hit.isLast ? 'UI_DungeonServerKillReward' : 'UI_DungeonServerDamage';
    ports.open(id, { hit });
    return id;
  }

  /**
   * Retries the claim, as the admiral may have fallen while the player's hit was on show. The base
   * class goes first so that the check sees the state after the attack.
   */
  protected override resume(): void {
    super.resume();
    this.claimPlace();
  }

  /** Claims the reward after the admiral's defeat, once the player's own last hit has been shown. */
  private claimPlace(): void {
    // An admiral who has not been loaded has no left, so he does not count as defeated.
    const isOver = !this.isAttacking && this.enemy?.left === 0;
    // A negative rank means the player has no place, and so nothing to claim.
    if (isOver && GameData.DungeonProxy.selfRank >= 0) void GameData.DungeonProxy.claimPlace();
  }

  override refresh(): void {
    super.refresh();
    const { DungeonProxy } = GameData;
    const { nodes: ui } = this;
    const ranking = DungeonProxy.rankings.get(RaidRanking.Damage);
    const { objs = [], self_rank = -1, self_obj } = ranking ?? {};
    // Without a ranking the list is left alone, so missing data does not pass for a dinner without
    // guests.
    if (ranking) ui.list_damage.show(objs, (row, each, index) => row.show(each, index + 1));
    // The server may send no own entry, as null or undefined, so both the rank and the entry are
    // checked. This is what makes the assertion on self_obj below hold.
    ui.img_own.active = self_rank >= 0 && self_obj !== null && self_obj !== undefined;
    ui.node_own.active = ui.img_own.active;
    if (ui.node_own.active) ui.node_own.show(self_obj!, self_rank + 1);
    // Sets the own line apart from the list, which uses the same class.
    ui.node_own.ui.lab_name.color = tones.goodOnLacquer;
    ui.lab_killer.say('dungeon_25', { name: DungeonProxy.killerOfToday });
    // The participants are counted from the ranking's entries, giving 0 until it arrives.
    ui.lab_number.say('dungeon_26', { num: objs.length });
  }
}
