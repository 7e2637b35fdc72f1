import { hub } from '../core/hub';
import { formatResourceNum } from '../core/numbers';
import type { Text } from '../core/phrases';
import { ports } from '../core/ports';
import { GameData } from '../core/services';
import { audioID } from '../core/soundIds';
import { waits } from '../core/waits';
import { play } from '../engine/clips';
import { setDisabled } from '../engine/grey';
import { call, fade, parallel, quadIn, run, scale, to, wait } from '../engine/motion';
import type { Node } from '../engine/node';
import type { Picture } from '../engine/picture';
import { pictures } from '../engine/pictures';
import { time } from '../engine/time';
import type { HeroAttackRoster } from '../game/heroRoster';
import type { UIID } from '../ui/registry';
import { type ScreenLayout, view } from '../ui/view';
import { pulse } from '../widgets/clips';
import type { Counter } from '../widgets/counter';
import type { Progress } from '../widgets/progress';
import type { Tappable } from '../widgets/tappable';
import type { TextLabel } from '../widgets/textLabel';
import type { Challenger } from './Challenger';
import { hitPicture } from './hitDialog';

/** Nodes that the layout of every battle must have. */
interface BattleNodes {
  readonly img_boss: Picture;
  /** The flash of a hit, and the damage that rises from it. */
  readonly shine: Node;
  readonly lab_damage: TextLabel;
  readonly btn_hero: Challenger;
  readonly node_fighting: Node;
  readonly lab_fighting: TextLabel;
  readonly btn_start: Tappable;
  readonly progress_hp: Progress;
  readonly lab_hp: Counter;
  readonly lab_name: TextLabel;
  readonly btn_close: Node;
  readonly node_shout?: Node;
  readonly lab_shout?: TextLabel;
  /** Shown when the enemy is defeated. */
  readonly node_result?: Node;
}

export interface Enemy {
  left: number;
  whole: number;
  /** A phrase, or a plain name. */
  name?: Text | string;
  picture?: string;
}

/** The effect of an attack, from the server's reply. */
interface Hit {
  damage: number;
}

/** Returns what a battle shows. An enemy who hasn't loaded yet is neither present nor defeated. */
export const battleLook = (enemy: Pick<Enemy, 'left'> | undefined, heroID: number, isAttacking: boolean) => {
  const isThere = enemy !== undefined && (enemy.left > 0 || isAttacking);
  return {
    isThere,
    isBeaten: enemy !== undefined && !isThere,
    canStart: isThere && heroID !== 0 && !isAttacking,
  };
};

const hitDuration = 0.7;
const fallDuration = 1.5;
const shoutDuration = 4;

/**
 * Creates the base class of a battle in which heroes attack a strong enemy one after the other. The feature
 * provides the layout, the enemy, the request for an attack, and the screen with its result. See
 * `QVDungeonSelf`.
 */
export function bossBattle<K extends UIID, N extends BattleNodes>(uiId: K, layout: ScreenLayout<N>) {
  abstract class BossBattle extends view<K, BattleNodes>(uiId, layout as ScreenLayout<BattleNodes>) {
    private heroID = 0;
    protected isAttacking = false;
    /** The screen with the last result. */
    private resultScreen: UIID | undefined;
    private pendingShout = '';

    /** Phrase for a tap on the drum when no hero is left. By default, the drum is hidden then. */
    protected readonly noHeroLeft: string | undefined;
    /** Whether the enemy strikes back before the last hit. */
    protected readonly fightsBack: boolean = false;

    protected abstract get roster(): HeroAttackRoster;
    /** Undefined until it has loaded. */
    protected abstract get enemy(): Enemy | undefined;
    /** Opens the dialog for choosing a hero. */
    protected abstract choose(): void;
    /** Sends the request. Returns undefined if the attack didn't count. */
    protected abstract attack(heroID: number): Promise<Hit | undefined>;
    /** Opens the screen with the result. The battle continues when it has closed. */
    protected abstract showResult(hit: Hit): UIID;

    /** All nodes of the feature's layout. */
    protected get nodes(): N {
      return this.ui as unknown as N;
    }

    /** Returns the suggested hero. */
    protected nextHero(): number {
      return this.roster.getNextHero();
    }

    /** Returns a hero's strength in this battle. */
    fightingOf(heroID: number): number {
      return GameData.HeroProxy.getHero(heroID)?.fighting ?? 0;
    }

    protected override onLoad(): void {
      super.onLoad();
      const { btn_start, btn_hero } = this.ui;
      btn_start.onTap = () => void this.strike();
      btn_hero.onTap = () => {
        if (!this.isAttacking) this.choose();
      };
      void play(btn_start, pulse, { isLooped: true });
      // Load the picture of the result now, to avoid a wait after the hit.
      void pictures.loadAll([hitPicture]);
      const onClosed = (id: UIID) => {
        if (id === this.resultScreen) this.resume();
        // A hero may have been revived.
        else if (!this.heroID) this.changed();
      };
      hub.on('OnViewClosed', onClosed, this.scope);
    }

    /** Keeps the chosen hero as long as it can fight. */
    override refresh(): void {
      if (this.isAttacking) return;
      if (!this.heroID || !this.roster.canFight(this.heroID)) this.heroID = this.nextHero();
      this.draw();
    }

    /** Selects a hero, by default the suggested one. */
    setHero(heroID = this.nextHero()): void {
      if (this.isAttacking) return;
      this.heroID = heroID;
      this.draw();
    }

    /** Shows the enemy's speech bubble, as soon as the enemy has loaded. */
    protected shout(words: string): void {
      this.pendingShout = words;
      this.showShout();
    }

    private showShout(): void {
      const { node_shout, lab_shout } = this.ui;
      if (!node_shout || !lab_shout || !this.pendingShout || !this.enemy?.left) return;
      lab_shout.text = this.pendingShout;
      this.pendingShout = '';
      node_shout.active = true;
      Object.assign(node_shout, { scale: 0.01, opacity: 255 });
      run(node_shout.scope, scale(node_shout, 0.2, 1), wait(shoutDuration), fade(node_shout, 2, 0));
    }

    private draw(): void {
      const { ui, enemy, heroID } = this;
      const { isThere, isBeaten, canStart } = battleLook(enemy, heroID, this.isAttacking);
      const ofEnemy = [ui.img_boss, ui.progress_hp, ui.lab_hp, ui.btn_hero, ui.lab_name.parent!];
      for (const node of ofEnemy) node.active = isThere;
      if (ui.node_shout && isBeaten) ui.node_shout.active = false;
      if (ui.node_result) ui.node_result.active = isBeaten;
      ui.btn_start.active = canStart || (isThere && this.noHeroLeft !== undefined);
      ui.node_fighting.active = canStart;
      if (!enemy || !isThere) return;
      ui.img_boss.opacity = 255;
      if (enemy.picture) ui.img_boss.path = enemy.picture;
      if (typeof enemy.name === 'string') ui.lab_name.text = enemy.name;
      else if (enemy.name) ui.lab_name.say(...enemy.name);
      this.showHealth(enemy, 0);
      ui.btn_hero.show(heroID);
      ui.lab_fighting.say('chapter_7', { num: formatResourceNum(this.fightingOf(heroID)) });
      this.showShout();
    }

    /**
     * Returns the number on the health bar: by default the remaining share, in some battles the hit points.
     */
    protected healthOf({ left, whole }: Enemy): number {
      return left / whole;
    }

    private showHealth(enemy: Enemy, seconds: number): void {
      this.ui.progress_hp.show(enemy.left, enemy.whole, seconds);
      this.ui.lab_hp.show(this.healthOf(enemy), { seconds: 2 * seconds });
    }

    private async strike(): Promise<void> {
      const { ui, heroID } = this;
      const before = this.enemy;
      if (this.isAttacking || !before) return;
      if (!heroID) {
        if (this.noHeroLeft) ports.toast(this.noHeroLeft);
        return;
      }
      this.isAttacking = true;
      // Leaving now would skip the result of the attack.
      setDisabled(ui.btn_close, true);
      ui.btn_start.active = false;
      ui.node_fighting.active = false;
      GameData.SoundProxy.playSound(audioID.start, this.scope);
      const answer = this.attack(heroID);
      await ui.btn_hero.runTo(ui.img_boss);
      if (this.fightsBack && this.fightingOf(heroID) >= before.left)
        await ui.btn_hero.duel(ui.img_boss, ui.shine);
      const hit = await this.whileValid(waits.showUntil(answer));
      if (hit && hit.damage > 0) await this.showHit(hit, before);
      setDisabled(ui.btn_close, false);
      if (hit) this.resultScreen = this.showResult(hit);
      else this.resume();
    }

    /** Continues after the result has been shown. */
    protected resume(): void {
      this.resultScreen = undefined;
      this.isAttacking = false;
      this.refresh();
    }

    private showHit({ damage }: Hit, before: Enemy): Promise<void> {
      const { ui } = this;
      GameData.SoundProxy.playSound(audioID.raidHit, this.scope);
      ui.btn_hero.strike(ui.shine, ui.lab_damage, damage);
      const left = Math.max(0, before.left - damage);
      this.showHealth({ ...before, left }, 0.2);
      if (left > 0) return time.wait(hitDuration, this.scope);
      this.fall(ui.img_boss);
      return time.wait(fallDuration, this.scope);
    }

    private fall(boss: Picture): void {
      const { x, y } = boss;
      const stagger = [14, -10, 6].map((way) => to(boss, 0.09, { x: x + way, angle: way / 3 }));
      const sink = parallel(to(boss, 0.7, { x: x + 40, y: y - 90, angle: -16 }, quadIn), fade(boss, 0.7, 0));
      const rest = call(() => Object.assign(boss, { x, y, angle: 0 }));
      run(boss.scope, ...stagger, wait(0.15), sink, rest);
    }
  }
  return BossBattle;
}

/**
 * Shows that the time of a battle is over, if the player is in it, then closes its screens. Pass the battle
 * itself last.
 */
export async function endBattle(phrase: string, ...battle: readonly UIID[]): Promise<void> {
  if (!battle.some((id) => ports.isOpen(id))) return;
  await ports.alert(phrase);
  for (const id of battle) if (ports.isOpen(id)) ports.close(id);
}
