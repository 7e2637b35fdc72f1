/*
 * Runs the fight against the current ship of the fleet on top of the shared bossBattle screen. The
 * getters translate the fleet's state and the table of waves into the enemy and roster which that
 * base works with, and the overrides send the attack and pick the result screen. Health and
 * progress live in GameData.DungeonProxy, so nothing here counts damage. Around the fight, the
 * ship's captain shouts on opening and whenever a new picture appears, and the footer lists recent
 * wins.
 */
import { formatResourceNum } from '../../core/numbers';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { imgFilePath } from '../../game/paths';
import { battleHead, ownSide, shoutBubble } from '../../parts/battleParts';
import { bossBattle, type Enemy } from '../../parts/bossBattle';
import { scene } from '../../ui/frames';
import { column, group, label, picture, skin } from '../../widgets/build';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import type { FleetHit } from './DungeonProxy';
import { waves } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_DungeonSelf: object;
  }
}

const line = group(
  {
    lab_name: label('itemOnColor', '', { left: 0, centerY: 0, align: 'start', maxWidth: 200, lines: 2 }),
    lab_news: label('noteOnLacquer', '', { left: 212, centerY: 0, width: 452, lines: 2, align: 'start' }),
  },
  { width: 664, height: 64 },
);

/** A win of a player against the fleet. */
class NewsLine extends piece(line) {}

/**
 * The names of the nodes matter beyond this file's own use, because bossBattle is given this
 * layout to work with. The nodes marked hidden start out of sight.
 */
const layout = scene('QVUIDungeonSelf', {
  node_quay: group(
    {
      img_bg: picture('scene/raid/deck', { centerX: 0, centerY: 0 }),
      img_boss: picture('', { size: [442, 710], centerX: 14, centerY: 70 }),
      img_prow: picture('scene/raid/prow', { centerX: 14, centerY: -92 }),
      shine: skin('haloRed', { size: [460, 460], centerX: 14, centerY: 160, hidden: true }),
      img_pier: picture('scene/raid/pier', { centerX: 0, centerY: -540 }),
      lab_damage: label('damage', '', { centerX: 14, centerY: 229, maxWidth: 620, hidden: true }),
      node_shout: shoutBubble({ x: -218, y: 484 }),
      ...ownSide(300, -222),
    },
    { ...fillParent, upright: true },
  ),
  node_head: battleHead((hp) => phrase('dungeon_60', { hp: formatResourceNum(hp) })),
  node_result: column(
    {
      img_panel: skin('panelNoClose', fillParent),
      lab_done: label('name', 'dungeon_44', { maxWidth: 500 }),
      lab_washed: label('body', 'dungeon_45', { width: 500, lines: 0 }),
    },
    { width: 580, padding: [32, 40], gap: 12, centerX: 0, centerY: 120, hidden: true },
  ),
  node_foot: group(
    {
      img_footer: skin('footer', fillParent),
      list_news: list(NewsLine, {
        left: 28,
        right: 28,
        top: 14,
        bottom: 10,
        gap: 4,
        empty: 'activity_77',
        emptyRole: 'noteOnLacquer',
        fadesInto: 'lacquer',
      }),
    },
    { left: 0, right: 0, bottom: 0, height: 290 },
  ),
});

/** The fight against the fleet, ship by ship. */
export class QVDungeonSelf extends bossBattle('UI_DungeonSelf', layout) {
  protected override changesWith = ['S2C_MONGOLIA_GET_DATA', 'S2C_MONGOLIA_REWARD_RECORD_NOTIFY'] as const;

  protected override get roster() {
    return GameData.DungeonProxy.sailors;
  }

  /**
   * Joins two sources: the remaining health comes from the fleet, while full health, name and icon
   * come from the table entry of its wave. If either is missing there is no enemy, and callers
   * must cope with undefined.
   */
  protected override get enemy(): Enemy | undefined {
    const { fleet } = GameData.DungeonProxy;
    const wave = waves.get(fleet?.wave ?? 0);
    if (!fleet || !wave) return undefined;
    return {
      left: fleet.left,
      whole: wave.hp,
      name: ['dungeon_38', { idx: wave.id, name: wave.name }],
      picture: imgFilePath(`vamdo/dungeon/${wave.icon}`),
    };
  }

  protected override healthOf({ left }: Enemy): number {
    return left;
  }

  /** The weakest hero who can defeat the ship, or else the strongest. */
  protected override nextHero(): number {
    // Without an enemy the roster is asked for a hero against 0 health.
    return this.roster.getNextHero(this.enemy?.left ?? 0);
  }

  /**
   * The type tells the shared hero picker which roster to show and which battle screen gets the
   * chosen hero.
   */
  protected override choose(): void {
    ports.open('UI_DungeonHeroSelect', { type: 1 });
  }

  protected override attack(heroID: number) {
    return GameData.DungeonProxy.attackFleet(heroID);
  }

  /**
   * The hit that finishes the ship leads to the victory screen, any other to the defeat screen.
   * The returned ID tells the caller which one was opened.
   */
  protected override showResult(hit: FleetHit) {
    const id = hit.isLast ? 'UI_DungeonSelfVictory' : 'UI_DungeonSelfDefeat';
    ports.open(id, { hit });
    return id;
  }

  protected override onOpened(): void {
    this.shoutRandom();
  }

  private shoutRandom(): void {
    this.shout(GameData.DungeonProxy.getChat(1));
  }

  /**
   * The picture's path is noted before the base class resumes, since that may move on to the next
   * ship. A changed path means a new captain, who then shouts; after a hit that left the ship
   * afloat the path is the same and he keeps quiet.
   */
  protected override resume(): void {
    const before = this.ui.img_boss.path;
    super.resume();
    if (this.ui.img_boss.path !== before) this.shoutRandom();
  }

  override refresh(): void {
    super.refresh();
    this.nodes.list_news.show(GameData.DungeonProxy.news, ({ ui }, { name, wave, extra_reward }, index) => {
      // One reward is named per win, the first; an empty reward list asks for the name of item 0.
      const item = GameData.ItemProxy.getItemName(extra_reward[0]?.id ?? 0);
      // The index starts at 0, so the first line is numbered 1.
      ui.lab_name.say('common_3', { index: index + 1, name });
      ui.lab_news.say('dungeon_43', { idx: wave, name: item });
    });
  }
}
