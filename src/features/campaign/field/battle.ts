import { CrowdMarch } from './crowdMarch';
import { distance, type Fighter, isDown, type March } from './fighter';
import { groundOf, type Troop } from './formation';
import { PathMarch } from './pathMarch';

interface Army {
  readonly groups: readonly Fighter[][];
  readonly all: readonly Fighter[];
  /** The total loss, and how much of it has been dealt. */
  loss: number;
  lost: number;
}

/** Losses of each side, decided before the battle. */
export interface Losses {
  readonly ourLoss: number;
  readonly foeLoss: number;
}

/** In units per second while marching in. During the fight, soldiers are half as fast. */
const marchSpeed = 100;
export const wayIn = 100;
const pauseBefore = 0.5;
/** Time for all losses, as long as both sides are striking. */
export const fightSeconds = 3;
const stepSeconds = 1 / 30;
const sight = 20_000;
const rowLength = 4;
/** Fractions of a soldier below this count as none. */
const minSoldiers = 1e-6;

/**
 * Simulates a fight whose result is already decided: soldiers look for foes, and the losses are dealt to
 * those who are being struck.
 */
export class Battle {
  readonly ours: Army;
  readonly foes: Army;
  readonly fighters: readonly Fighter[];
  onFirstBlow: (() => void) | undefined;
  /** Whether one side has nobody left. */
  isOver = false;
  private readonly march: March;
  private isWaiting = true;
  private hasEnded = false;
  private elapsed = 0;
  private pendingTime = 0;
  private hasBegun = false;
  private turn = 0;

  constructor(ours: readonly Troop[], foes: readonly Troop[], usesPaths = false) {
    this.ours = createArmy(ours, true);
    this.foes = createArmy(foes, false);
    for (const fighter of this.ours.all) fighter.y -= wayIn;
    this.fighters = [...this.ours.all, ...this.foes.all];
    this.march = new (usesPaths ? PathMarch : CrowdMarch)(this.fighters, marchSpeed / 2);
  }

  /** Both sides stand still before. */
  begin({ ourLoss, foeLoss }: Losses): void {
    this.ours.loss = ourLoss;
    this.foes.loss = foeLoss;
    this.isWaiting = false;
  }

  /** Share of the way onto the field that our side still has to march, from 1 to 0. */
  get wayLeft(): number {
    return Math.max(0, 1 - (this.elapsed * marchSpeed) / wayIn);
  }

  /** Whether our side has marched onto the field. */
  get hasEntered(): boolean {
    return this.elapsed >= wayIn / marchSpeed + pauseBefore;
  }

  /**
   * Advances the battle in fixed steps, so that it is the same on every device. Returns whether anything has
   * moved.
   */
  step(seconds: number): boolean {
    if (this.isWaiting || this.hasEnded) return false;
    this.pendingTime += seconds;
    const steps = Math.floor(this.pendingTime / stepSeconds);
    this.pendingTime -= steps * stepSeconds;
    for (let step = 0; step < steps; step++) {
      if (this.hasEntered) this.advance();
      else this.enter();
    }
    return steps > 0;
  }

  private advance(): void {
    for (const fighter of this.fighters) this.decide(fighter);
    this.march.step(stepSeconds);
    this.resetAims();
    if (this.hasBegun && !this.isOver) this.dealLosses(stepSeconds);
  }

  /** Ends the battle at once: the winners cheer, the others fall. */
  end(haveWeWon: boolean): void {
    this.isOver = true;
    this.hasEnded = true;
    for (const fighter of this.fighters) {
      if (!isDown(fighter)) fighter.action = fighter.isOurs === haveWeWon ? 'cheer' : 'fall';
    }
  }

  private enter(): void {
    const walked = Math.min(wayIn, this.elapsed * marchSpeed);
    this.elapsed += stepSeconds;
    const step = Math.min(wayIn, this.elapsed * marchSpeed) - walked;
    for (const fighter of this.ours.all) {
      fighter.y += step;
      fighter.action = step > 0 ? 'march' : 'stand';
    }
  }

  private decide(fighter: Fighter): void {
    if (isDown(fighter) || fighter.action === 'cheer') return;
    if (!fighter.aim || isDown(fighter.aim)) {
      fighter.aim = this.nearestFoe(fighter);
      fighter.action = fighter.aim ? 'march' : 'stand';
    }
    if (!fighter.aim || fighter.action === 'strike' || distance(fighter, fighter.aim) > this.march.reach)
      return;
    fighter.action = 'strike';
    if (!this.hasBegun) this.onFirstBlow?.();
    this.hasBegun = true;
  }

  /** Of two at the same distance, returns the one farther back in the formation. */
  private nearestFoe(fighter: Fighter): Fighter | undefined {
    let found: Fighter | undefined;
    let least = sight;
    for (const foe of (fighter.isOurs ? this.foes : this.ours).all) {
      if (isDown(foe)) continue;
      const far = distance(fighter, foe);
      if (far <= least) [found, least] = [foe, far];
    }
    return found;
  }

  /** Makes marching soldiers look for the nearest foe again, two rows at a time. */
  private resetAims(): void {
    const first = this.turn * rowLength;
    for (const group of [...this.ours.groups, ...this.foes.groups]) {
      for (const fighter of group.slice(first, first + 2 * rowLength)) {
        if (fighter.action === 'march') fighter.aim = undefined;
      }
    }
    this.turn = (this.turn + 1) % 5;
  }

  private dealLosses(seconds: number): void {
    const struckBy = ({ all }: Army) =>
      all.flatMap(({ action, aim }) => (action === 'strike' && aim ? aim : []));
    const [ourWounded, theirWounded] = [struckBy(this.foes), struckBy(this.ours)];
    hurt(this.ours, ourWounded, seconds);
    hurt(this.foes, theirWounded, seconds);
    this.isOver = this.ours.all.every(isDown) || this.foes.all.every(isDown);
  }
}

function createArmy(troops: readonly Troop[], isOurs: boolean): Army {
  const groups: Fighter[][] = [[], [], [], [], []];
  const all = troops.map(({ post, skin, soldiers }) => {
    const at = groundOf(post, isOurs);
    const fighter: Fighter = { isOurs, skin, ...at, action: 'stand', soldiers, aim: undefined };
    groups[post.group]!.push(fighter);
    return fighter;
  });
  return { groups, all, loss: 0, lost: 0 };
}

/** Deals an army's losses for this time. Soldiers with no more than their share fall. */
function hurt(army: Army, struck: readonly Fighter[], seconds: number): void {
  const loss = Math.min((army.loss * seconds) / fightSeconds, army.loss - army.lost);
  let left = loss;
  const weakestFirst = [...struck].sort((a, b) => a.soldiers - b.soldiers);
  for (const [at, fighter] of weakestFirst.entries()) {
    if (isDown(fighter)) continue;
    const dealt = Math.min(fighter.soldiers, left / (struck.length - at));
    fighter.soldiers -= dealt;
    left -= dealt;
    if (fighter.soldiers <= minSoldiers)
      Object.assign(fighter, { action: 'fall', soldiers: 0, aim: undefined });
  }
  army.lost += loss - left;
}
