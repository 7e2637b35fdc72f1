import type { Point } from '../../engine/geometry';
import { fade, run } from '../../engine/motion';
import { Picture } from '../../engine/picture';
import { chapterRoleSkin } from '../../game/paths';
import { Animation, type Frames } from '../../widgets/animation';
import type { Action, Fighter } from './field/fighter';

type Looks = Record<Action, Frames>;
const skins = new Map<number, Looks>();

/** Returns the animations of a skin. */
export function looksOf(skin: number): Looks {
  const clip = (name: string, isOnce = false): Frames => ({
    paths: [0, 1, 2, 3].map((frame) => `${chapterRoleSkin(skin)}/${name}.plist/${frame}`),
    isOnce,
  });
  const looks = skins.get(skin) ?? {
    stand: clip('stand'),
    march: clip('running'),
    strike: clip('attack'),
    fall: clip('death', true),
    cheer: clip('victory'),
  };
  skins.set(skin, looks);
  return looks;
}

/** Projects a position on the field, which is seen from a hill. Soldiers farther back are smaller. */
export const onScreen = ({ x, y }: Point): Point => ({ x: 1.35 * (x + y) + 60, y: 0.9 * (y - x) + 60 });
const sizeAt = (y: number) => 0.95 - y / 2000;
const fadeSeconds = 1.5;
/** Height of the feet in the pictures. */
const foot = 14 / 120;

/** Draws a fighter. */
export class Soldier extends Animation<Action> {
  private readonly dust = this.add(new Picture('scene/spark/dust')).setAnchor(0.5, 0.2);
  private shownAction: Action | undefined;

  constructor(readonly fighter: Fighter) {
    super(looksOf(fighter.skin));
    this.setAnchor(0.5, foot);
    this.dust.z = -1;
    this.sync();
  }

  /** Applies the fighter's position and action. `ahead` shifts our side towards the field. */
  sync(ahead = 0): void {
    const { x, y, action, isOurs } = this.fighter;
    const at = onScreen({ x, y: isOurs ? y + ahead : y });
    this.setPosition(at.x, at.y);
    this.scale = sizeAt(at.y);
    if (action === this.shownAction) return;
    this.shownAction = action;
    this.play(action);
    this.dust.active = action === 'strike';
    if (action === 'fall') run(this.scope, fade(this, fadeSeconds, 0));
  }
}
