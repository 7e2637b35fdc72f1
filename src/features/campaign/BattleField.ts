import { chapterRoleSkin } from '../../core/paths';
import type { Point } from '../../engine/geometry';
import { Node } from '../../engine/node';
import { Picture } from '../../engine/picture';
import type { Battle, Losses } from './field/battle';
import { type Action, type Fighter, isDown } from './field/fighter';

const clips: Record<Action, string> = {
  stand: 'stand',
  march: 'running',
  strike: 'attack',
  fall: 'death',
  cheer: 'victory',
};

/** The field is seen from a hill: the ground lies at a slant, and who stands at the back looks smaller. */
const onScreen = ({ x, y }: Point): Point => ({ x: 1.35 * (x + y) + 60, y: 0.9 * (y - x) + 60 });
const sizeAt = (y: number) => 0.95 - y / 2000;
/** So many on both sides are seen from nearer by. */
const few = 24;
const fadeSeconds = 1.5;
const lying = 32;

class Figure extends Node {
  private readonly picture = this.add(new Picture());
  private passed = Math.random();

  constructor(readonly fighter: Fighter) {
    super();
    this.picture.setAnchor(0.5, 14 / 120);
  }

  follow(dt: number): void {
    const { action, skin } = this.fighter;
    this.passed += dt;
    const at = onScreen(this.fighter);
    this.setPosition(at.x, at.y);
    this.scale = sizeAt(at.y);
    const frame = Math.floor(this.passed * 4) % 4;
    this.picture.path = `${chapterRoleSkin(skin)}/${clips[action]}.plist/${frame}`;
    if (isDown(this.fighter)) this.opacity = Math.max(0, this.opacity - (255 * dt) / fadeSeconds);
  }
}

/** Shows the armies as the battle moves them. */
export class BattleField extends Node {
  readonly events = { entered: () => {}, clashed: () => {}, over: () => {} };
  private battle: Battle | undefined;
  private figures: Figure[] = [];
  private told = { entered: false, over: false };

  /** Who fell before can go on lying there. */
  show(battle: Battle, keepsFallen = false): void {
    const fallen = this.figures.filter(({ fighter }) => isDown(fighter));
    for (const figure of this.figures) if (!keepsFallen || !fallen.includes(figure)) figure.destroy();
    for (const figure of fallen) figure.opacity = lying;
    this.battle = battle;
    this.told = { entered: false, over: false };
    battle.onFirstBlow = () => this.events.clashed();
    this.scale = battle.fighters.length <= few ? 1.6 : 1;
    this.figures = battle.fighters.map((fighter) => this.add(new Figure(fighter)));
    this.follow(0);
  }

  fight(losses: Losses): void {
    this.battle?.begin(losses);
  }

  finish(haveWeWon: boolean): void {
    this.battle?.end(haveWeWon);
    this.told = { entered: true, over: true };
  }

  override update(dt: number): void {
    const { battle, told, events } = this;
    if (!battle) return;
    battle.step(dt);
    this.follow(dt);
    if (battle.hasEntered && !told.entered) {
      told.entered = true;
      events.entered();
    }
    if (battle.isOver && !told.over) {
      told.over = true;
      events.over();
    }
  }

  private follow(dt: number): void {
    for (const figure of this.figures) figure.follow(dt);
    this.reorder([...this.children].sort((a, b) => b.y - a.y));
  }
}
