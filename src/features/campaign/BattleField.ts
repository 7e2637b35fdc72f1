import { pickRandom } from '../../core/chance';
import { Node } from '../../engine/node';
import { Picture } from '../../engine/picture';
import { pictures } from '../../engine/pictures';
import { time } from '../../engine/time';
import { type Battle, type Losses, wayIn } from './field/battle';
import { isDown } from './field/fighter';
import { looksOf, onScreen, Soldier } from './Soldier';

/** Small battles, with up to this many soldiers in total, are shown larger. */
const maxSmallBattle = 24;
const smallBattleScale = 1.3;
/** Shifts soldiers who wait to march in to the edge of the field, since they start beyond it. */
const entryShift = 0.65 * wayIn;
/** Of soldiers who have fallen in the last battle. */
const fallenOpacity = 32;
/** Sparks where blades meet. They move at this interval, in seconds. */
const strikersPerSpark = 6;
const sparkInterval = 0.2;

/** Draws the soldiers of a battle. */
export class BattleField extends Node {
  readonly events = { entered: () => {}, clashed: () => {}, over: () => {} };
  private battle: Battle | undefined;
  private soldiers: Soldier[] = [];
  private readonly sparks: Picture[] = [];
  private reported = { entered: false, over: false };

  /** Shows both armies. `keepsFallen` keeps soldiers who have fallen in the last battle. */
  show(battle: Battle, keepsFallen = false): void {
    for (const soldier of this.children) {
      if (!(soldier instanceof Soldier)) continue;
      if (keepsFallen && isDown(soldier.fighter)) soldier.opacity = fallenOpacity;
      else soldier.destroy();
    }
    this.battle = battle;
    this.reported = { entered: false, over: false };
    battle.onFirstBlow = () => this.events.clashed();
    this.scale = battle.fighters.length <= maxSmallBattle ? smallBattleScale : 1;
    this.soldiers = battle.fighters.map((fighter) => this.add(new Soldier(fighter)));
    this.syncSoldiers();
  }

  /** Starts the battle as soon as all pictures have loaded. */
  async fight(losses: Losses): Promise<void> {
    const { battle } = this;
    const skins = new Set(battle?.fighters.map(({ skin }) => skin));
    const looks = [...skins].flatMap((skin) => Object.values(looksOf(skin)));
    await pictures.loadAll(looks.flatMap(({ paths }) => paths));
    battle?.begin(losses);
  }

  finish(haveWeWon: boolean): void {
    this.battle?.end(haveWeWon);
    this.syncSoldiers();
  }

  protected override onEnable(): void {
    time.every(sparkInterval, () => this.updateSparks(), this.enabledScope);
  }

  override update(dt: number): void {
    const { battle, reported, events } = this;
    if (!battle?.step(dt)) return;
    this.syncSoldiers();
    if (battle.hasEntered && !reported.entered) {
      reported.entered = true;
      events.entered();
    }
    if (battle.isOver && !reported.over) {
      reported.over = true;
      events.over();
    }
  }

  /** Draws nearer soldiers in front. */
  private syncSoldiers(): void {
    const ahead = entryShift * (this.battle?.wayLeft ?? 0);
    for (const soldier of this.soldiers) soldier.sync(ahead);
    const { children } = this;
    const isInOrder = children.every((child, at) => at === 0 || child.y <= children[at - 1]!.y);
    if (!isInOrder) this.reorder([...children].sort((a, b) => b.y - a.y));
  }

  private updateSparks(): void {
    const strikers = this.battle?.fighters.filter(({ action }) => action === 'strike') ?? [];
    const count = Math.ceil(strikers.length / strikersPerSpark);
    while (this.sparks.length < count) this.sparks.push(this.add(new Picture('scene/spark/clash')));
    for (const [at, spark] of this.sparks.entries()) {
      spark.active = at < count;
      const striker = pickRandom(strikers);
      if (!spark.active || !striker?.aim) continue;
      const [from, to] = [onScreen(striker), onScreen(striker.aim)];
      spark.setPosition((from.x + to.x) / 2, (from.y + to.y) / 2 + 40);
    }
  }
}
