/*
 * Shows the fight against one demon by supplying this event's monster, roster and requests to the
 * general boss battle that it extends. The monster comes in with the screen's parameters, and the
 * overridden members read it from there, so health, history and killer stem from one object.
 * Notices from the server cause it to be requested again. The hero picker at the end is a screen
 * of its own and hands its choice to the battle that is open at that moment.
 */
import { on } from '../../core/hub';
import { formatResourceNum } from '../../core/numbers';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { attackerPicker } from '../../parts/attackerPicker';
import { battleHead, ownSide, percent, shoutBubble } from '../../parts/battleParts';
import { bossBattle, type Enemy } from '../../parts/bossBattle';
import { itemBox } from '../../parts/itemBox';
import { PointTiles } from '../../parts/PointTiles';
import { scene } from '../../ui/frames';
import { screens } from '../../ui/screens';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import type { Monster, MonsterHit } from './DemonQueenProxy';
import { gainsOf, pictureOf } from './looks';
import { DemonQueenMonsterType, inspirationAfter } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_DemonQueenHeroSelect: object;
  }
}

const line = group(
  {
    lab_name: label('itemOnColor', '', { left: 0, centerY: 0, align: 'start', maxWidth: 330 }),
    lab_damage: label('noteOnLacquer', '', { right: 0, centerY: 0, align: 'end', maxWidth: 322 }),
  },
  { width: 664, height: 42 },
);

/** A player and the damage dealt. */
class HitLine extends piece(line) {
  /**
   * The place is passed in counting from 1, as it is printed without change. The parameter's type
   * is taken from the monster's history, so it follows that list if its entries change.
   */
  show({ name, damage }: Monster['history'][number], place: number): void {
    this.ui.lab_name.say('common_3', { index: place, name });
    this.ui.lab_damage.say('demonqueen_27', [formatResourceNum(damage)]);
  }
}

const layout = scene('DemonQueenBattle', {
  node_stage: group(
    {
      img_bg: picture('scene/demonQueen/stage', { centerX: 0, centerY: 14 }),
      img_boss: picture('', { size: [440, 707], centerX: 60, centerY: 116 }),
      shine: skin('haloRed', { size: [460, 460], centerX: 60, centerY: 150, hidden: true }),
      lab_damage: label('damage', '', { centerX: 60, centerY: 229, maxWidth: 620, hidden: true }),
      node_shout: shoutBubble({ x: -214, y: 484 }),
      ...ownSide(392, -150),
    },
    { ...fillParent, upright: true },
  ),
  node_head: battleHead(percent),
  node_result: column(
    {
      img_panel: skin('panelNoClose', fillParent),
      lab_title: label('heading', 'clandungeon_1_title', { maxWidth: 500 }),
      lab_headline: label('name', 'dungeon_24', { maxWidth: 500 }),
      lab_caption: label('note', 'demonqueen_54', { maxWidth: 500 }),
      lab_killer: label('item', '', { maxWidth: 500 }),
      item_drop: itemBox(116),
      node_gains: use(PointTiles),
    },
    { width: 620, padding: [32, 40], gap: 12, centerX: 0, centerY: 120, hidden: true },
  ),
  node_foot: group(
    {
      img_footer: skin('footer', fillParent),
      lab_ranking: label('plate', 'dungeon_11', { left: 28, top: 32, align: 'start', maxWidth: 330 }),
      node_drums: row(
        {
          img_drum: picture('scene/raid/drum', { size: [44, 44] }),
          lab_drums: label('plate', '', { maxWidth: 90 }),
        },
        { right: 214, top: 26, gap: 8 },
      ),
      btn_shop: button('activity_93', { kind: 'secondary', small: true, right: 24, top: 20, width: 170 }),
      list_damage: list(HitLine, {
        left: 28,
        top: 84,
        width: 664,
        height: 168,
        empty: 'dungeon_empty',
        emptyRole: 'noteOnLacquer',
        fadesInto: 'lacquer',
      }),
      img_own: skin('namePlate', { left: 14, right: 14, bottom: 8, height: 50 }),
      node_own: use(HitLine, { left: 28, bottom: 12 }),
    },
    { left: 0, right: 0, bottom: 0, height: 316 },
  ),
});

/** A fight against a demon, with one hero at a time. */
export class DemonQueenBattle extends bossBattle('UI_DemonQueenBattle', layout) {
  protected override changesWith = ['DemonQueenChange'] as const;
  protected override on = on({
    // Unlike the two notices below, this one requests the monster even while an attack is running,
    // and without the second argument.
    EnterGameForHasRole: () => void GameData.DemonQueenProxy.requestMonster(this.monster.id),
    // Another player may have beaten this demon.
    S2C_DEMON_QUEEN_KILL_NOTIFY: ({ monster_cfg_id }) => {
      // The comparison is by kind, not by single find, so the defeat of another monster of the
      // same kind also causes a reload.
      if (monster_cfg_id === this.monster.kind.id) this.reloadMonster();
    },
    // A member of the alliance has attacked, perhaps this demon.
    S2C_DEMON_QUEEN_ACTIVITY_LEAGUE_PROGRESS: () => this.reloadMonster(),
  });

  private reloadMonster(): void {
    // While an attack is running, the reload is dropped and not made up for later; the next notice
    // or refresh of the data has to bring the change.
    if (!this.isAttacking) void GameData.DemonQueenProxy.requestMonster(this.monster.id, true);
  }

  protected override onLoad(): void {
    super.onLoad();
    const { nodes } = this;
    nodes.btn_shop.onTap = () => ports.open('UI_DemonQueenShop');
    nodes.node_own.ui.lab_name.color = tones.goodOnLacquer;
    // This must agree with the health value supplied below: the queen's is a share of the whole,
    // and the others' is a plain amount.
    nodes.lab_hp.format = this.isQueen ? percent : formatResourceNum;
  }

  protected override onOpened(): void {
    this.shout(GameData.DemonQueenProxy.getShout());
  }

  /**
   * The battle keeps no copy, so its members see the very object that the opening screen passed
   * in.
   */
  private get monster(): Monster {
    return this.params.monster;
  }

  private get isQueen(): boolean {
    return this.monster.kind.type === DemonQueenMonsterType.boss;
  }

  protected override get roster() {
    return GameData.DemonQueenProxy.roster;
  }

  /**
   * Built anew at each read, so the remaining health follows the monster, while the full health,
   * name and picture come from its kind.
   */
  protected override get enemy(): Enemy {
    const { kind, hp } = this.monster;
    return { left: hp, whole: kind.hp, name: kind.name, picture: pictureOf(kind) };
  }

  /** The queen's health is too long a number, so it is shown in percent. */
  protected override healthOf({ left, whole }: Enemy): number {
    // With 300 of 1200 left, the queen gives 0.25, which the percent format turns into a
    // percentage, and any other demon gives 300.
    return this.isQueen ? left / whole : left;
  }

  /**
   * The picker below uses the same source, so a hero has the same figure on both screens.
   */
  override fightingOf(heroID: number): number {
    return GameData.DemonQueenProxy.fightingOf(heroID);
  }

  /**
   * Nothing is returned from the picker. It reports its choice later by calling the open battle.
   */
  protected override choose(): void {
    ports.open('UI_DemonQueenHeroSelect');
  }

  protected override attack(heroID: number) {
    return GameData.DemonQueenProxy.requestAttack(this.monster, heroID);
  }

  /**
   * The last hit leads to the window for a kill and any other to the one for damage. The id is
   * returned, so that the caller knows which of the two was opened.
   */
  protected override showResult(hit: MonsterHit) {
    const id = hit.isLast ? 'UI_DemonQueenKillReward' : 'UI_DemonQueenDamage';
    ports.open(id, { hit });
    return id;
  }

  override refresh(): void {
    super.refresh();
    const { nodes: ui, monster } = this;
    const { history, killer, drop } = monster;
    const { roleID } = GameData.UserProxy.userInfo;
    ui.lab_drums.say('demonqueen_45', [inspirationAfter(GameData.DemonQueenProxy.inspireTimes) / 100]);
    ui.list_damage.show(history, (line, hit, index) => line.show(hit, index + 1));
    // The index is -1 when the player has not hit this monster yet; the own line and its plate are
    // then hidden together. An index of 0 is shown as place 1.
    const place = history.findIndex(({ rid }) => rid === roleID);
    ui.img_own.active = place >= 0;
    ui.node_own.active = place >= 0;
    if (place >= 0) ui.node_own.show(history[place]!, place + 1);
    ui.lab_killer.text = killer.name;
    // A monster without a drop has no item to show, so the box is hidden, although it still
    // receives the empty value.
    ui.item_drop.active = drop !== undefined;
    ui.item_drop.setItem(drop, { opensDetail: true });
    const [score, points] = gainsOf(monster);
    ui.node_gains.show(['demonqueen_44', [score]], ['demonqueen_43', [points]], 'demon_queen_integral');
  }

  /**
   * The lists are refreshed on leaving the battle, whichever way it ended, as hits may have
   * changed what they show.
   */
  protected override onDestroy(): void {
    super.onDestroy();
    GameData.DemonQueenProxy.refreshLists();
  }
}

/**
 * Looked up at each use, because the battle may have closed or been opened anew in the meantime.
 * The class check narrows the type and also covers a screen that is not open: the result is then
 * undefined and the picker's calls do nothing.
 */
const battle = (): DemonQueenBattle | undefined => {
  const open = screens.get('UI_DemonQueenBattle');
  return open instanceof DemonQueenBattle ? open : undefined;
};

/**
 * Both callbacks end in the same method of the battle: a pick passes the hero, and a new order
 * passes none, which leaves the choice to the battle. The roster is given as a function, so it is
 * read when needed and not when this module loads.
 */
export const DemonQueenHeroSelect = attackerPicker('UI_DemonQueenHeroSelect', {
  node: 'DemonQueenHeroSelect',
  roster: () => GameData.DemonQueenProxy.roster,
  send: (heroID) => battle()?.setHero(heroID),
  reordered: () => battle()?.setHero(),
  fighting: ({ heroID }) => GameData.DemonQueenProxy.fightingOf(heroID),
});
