/*
 * Adapts the shared boss battle to the alliance's raid and adds news and a ranking. bossBattle
 * drives the fight, while this class supplies the enemy, the roster, the attack request and the
 * screen for the result. Choosing a hero takes a detour: choose opens the picker, and the picker
 * hands its choice to setHero on the open battle, which it finds through screens.
 */
import { on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { ItemInfo } from '../../game/items';
import { attackerPicker } from '../../parts/attackerPicker';
import { battleHead, ownSide, percent } from '../../parts/battleParts';
import { bossBattle, type Enemy } from '../../parts/bossBattle';
import { scene } from '../../ui/frames';
import { screens } from '../../ui/screens';
import { column, group, label, picture, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { use } from '../../widgets/piece';
import { NewsSheet, NewsStrip, newsStripHeight } from './NewsBoard';
import { bossPath } from './QVClanDungeonList';
import { ClanBossState } from './rules';
import { bosses } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVClanDungeonHeroSelect: object;
  }
}

/**
 * Height of the footer behind the news strip: 108 + 8 = 116. With the strip at bottom 4, a margin
 * of 4 remains above and below.
 */
const strip = newsStripHeight + 8;

const layout = scene('QVClanDungeon', {
  node_lair: group(
    {
      img_lair: picture('scene/clan/lair', { centerX: 0, centerY: 0 }),
      img_boss: picture('', { size: [560, 900], centerX: 40, centerY: 60 }),
      shine: skin('haloRed', { size: [560, 560], centerX: 40, centerY: 160, hidden: true }),
      img_crowd: picture('scene/clan/crowd', { centerX: 0, bottom: 40 }),
      lab_damage: label('damage', '', { centerX: 40, centerY: 250, maxWidth: 560, hidden: true }),
      ...ownSide(strip + 40, -330),
    },
    { ...fillParent, upright: true },
  ),
  node_head: battleHead(percent),
  node_result: column(
    {
      img_panel: skin('panelNoClose', fillParent),
      lab_result: label('story', '', { width: 500, lines: 0 }),
      btn_ranking: button('clandungeon_34_button', { width: 260 }),
    },
    { centerX: 0, centerY: 0, width: 620, padding: [40, 44], gap: 32, hidden: true },
  ),
  node_news: use(NewsSheet, { left: 16, right: 16, top: 160, bottom: 108, hidden: true }),
  img_strip: skin('footer', { left: 0, right: 0, bottom: 0, height: strip }),
  node_newest: use(NewsStrip, { left: 0, right: 0, bottom: 4, height: newsStripHeight }),
});

const { Killed, Escaped } = ClanBossState;

/** The alliance's fight against a boss. */
export class QVClanDungeon extends bossBattle('UI_QVClanDungeon', layout) {
  protected override readonly changesWith = ['ClanRaidChange'] as const;
  // The new day's raids haven't started yet.
  protected override on = on({ NEW_DAY_COME: () => this.close() });

  /**
   * The id must exist in the bosses table; the exclamation mark merely tells the type checker so.
   */
  private get boss() {
    return bosses.get(this.params.id)!;
  }

  protected override get roster() {
    return GameData.ClanDungeonProxy.roster;
  }

  /**
   * A killed or escaped boss counts as having 0 hit points left, whatever hitPointsOf would
   * return. The full amount comes from the table, so an escaped boss with hp 1000 stands at 0 of
   * 1000.
   */
  protected override get enemy(): Enemy {
    const { boss } = this;
    const { ClanDungeonProxy } = GameData;
    const { state } = ClanDungeonProxy.getState(boss.boss_id);
    const isOver = state === Killed || state === Escaped;
    const left = isOver ? 0 : ClanDungeonProxy.hitPointsOf(boss);
    return { left, whole: boss.hp, name: boss.name, picture: bossPath(boss) };
  }

  protected override onLoad(): void {
    super.onLoad();
    const { id } = this.params;
    const { ClanDungeonProxy } = GameData;
    const { btn_ranking, node_newest, node_news } = this.nodes;
    btn_ranking.onTap = () => void this.showRanking();
    // Toggle first: showNews passes the sheet's new isOpen to the strip.
    node_newest.onTap = () => {
      node_news.toggle();
      this.showNews();
    };
    // Looks up the boss's state on every call instead of holding on to the one found while
    // loading.
    node_news.onOlder = () => ClanDungeonProxy.getState(id).news.requestOlder();
    ClanDungeonProxy.visited = id;
    ClanDungeonProxy.getState(id).news.requestNewest();
    // The state may be outdated: other members attack too.
    void ClanDungeonProxy.requestInfos(true);
  }

  /**
   * Chooses the words for the outcome: an escape has its own text, and every other state gets
   * clandungeon_32. Whether node_result is visible isn't decided here.
   */
  override refresh(): void {
    super.refresh();
    const { state } = GameData.ClanDungeonProxy.getState(this.params.id);
    this.nodes.lab_result.say(state === Escaped ? 'clandungeon_33' : 'clandungeon_32');
    this.showNews();
  }

  /**
   * Draws this boss's own news, not the alliance's general news from the hall. An empty list gives
   * the strip undefined, which hides its texts.
   */
  private showNews(): void {
    const { node_newest, node_news } = this.nodes;
    const news = GameData.ClanDungeonProxy.getState(this.params.id).news.all;
    node_newest.show(news[0], node_news.isOpen);
    node_news.show(news);
  }

  protected override choose(): void {
    ports.open('UI_QVClanDungeonHeroSelect');
  }

  protected override attack(heroID: number) {
    return GameData.ClanDungeonProxy.requestAttack(this.boss, heroID);
  }

  /**
   * A reward marks the killing blow and leads to the kill screen; without one the damage alone is
   * shown. The returned name must match the screen just opened, and as const keeps it a literal
   * type.
   */
  protected override showResult({ damage, reward }: { damage: number; reward?: ItemInfo }) {
    const { id } = this.params;
    if (!reward) {
      ports.open('UI_QVClanDungeonProcess', { id, damage });
      return 'UI_QVClanDungeonProcess' as const;
    }
    ports.open('UI_QVClanDungeonKill', { id, damage, reward });
    return 'UI_QVClanDungeonKill' as const;
  }

  /**
   * A ranking already loaded is shown without a new request. An empty one is requested on each
   * tap, and the screen opens if that succeeds.
   */
  private async showRanking(): Promise<void> {
    const { id } = this.params;
    const { ClanDungeonProxy } = GameData;
    const isKnown = ClanDungeonProxy.getState(id).ranking.length > 0;
    if (isKnown || (await this.whileValid(ClanDungeonProxy.requestRanking(id)))) {
      ports.open('UI_QVClanDungeonRank', { id });
    }
  }
}

/**
 * The picker shares the battle's roster. After a reordering it calls setHero without an id,
 * leaving the choice to the battle. battle is defined further down, which works because these
 * functions run after the module has loaded.
 */
export const QVClanDungeonHeroSelect = attackerPicker('UI_QVClanDungeonHeroSelect', {
  node: 'QVClanDungeonHeroSelect',
  roster: () => GameData.ClanDungeonProxy.roster,
  send: (heroID) => battle()?.setHero(heroID),
  reordered: () => battle()?.setHero(),
  movesRevived: true,
});

/**
 * Finds the open battle at the moment of the call. It is undefined when there is none, so the
 * picker's calls then do nothing.
 */
const battle = () => screens.get('UI_QVClanDungeon') as QVClanDungeon | undefined;
