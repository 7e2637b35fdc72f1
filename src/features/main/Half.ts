import type { Panorama } from '../../art/places/panorama';
import { hub } from '../../core/hub';
import { GameData } from '../../core/services';
import { Node } from '../../engine/node';
import { stage } from '../../engine/stage';
import { Building, house, plateRoom } from '../../parts/Building';
import { type Entrance, enter, mainSceneItems } from '../../parts/entrances';
import type { Moving } from '../../parts/moving';
import { Scenery } from '../../parts/Scenery';
import { sceneQueue } from '../../ui/sceneQueue';
import { screens } from '../../ui/screens';

/** One half of the main scene: a place with the buildings that lead into the features. */
export abstract class Half extends Scenery {
  private readonly buildings: Building[] = [];

  constructor(place: Panorama, region: 'home' | 'city', street: string, life: readonly Moving[]) {
    super(place, life);
    const ground = this.ground.content.add(new Node(street));
    const entrances = new Map(mainSceneItems(region).map((entrance) => [entrance.picture, entrance]));
    const nearestLast = Object.entries(place.places).sort(([, a], [, b]) => a.y - b.y);
    for (const [name, { x, y, scale }] of nearestLast) {
      const entrance = entrances.get(name);
      // A house without an entrance belongs to the view.
      if (entrance) this.build(ground, entrance, scale).setPosition(x, -y - plateRoom);
      else ground.add(house(name, scale)).setPosition(x, -y);
    }
  }

  /** Stands where the path of its entrance says, `home_3/btn_3`. */
  private build(ground: Node, entrance: Entrance, scale: number): Node {
    const [name = '', inner] = entrance.node.split('/');
    const building = new Building(entrance, scale);
    building.name = inner ?? name;
    const { feature } = entrance;
    building.onTap = () => {
      const { FeatureUnlockProxy } = GameData;
      const isOpen = !feature || FeatureUnlockProxy.hasUnlocked(feature) || FeatureUnlockProxy.check(feature);
      if (isOpen) enter(entrance);
      else this.knock(building, feature);
    };
    this.buildings.push(building);
    const yard = ground.add(inner ? new Node(name) : building);
    if (inner) yard.add(building);
    return yard;
  }

  /** The player stands before a closed door. */
  protected knock(building: Building, _feature: number): void {
    enter(building.entrance);
  }

  /** The buildings that the player may enter. */
  protected get open(): Building[] {
    return this.buildings.filter(
      ({ entrance: { feature } }) => !feature || GameData.FeatureUnlockProxy.hasUnlocked(feature),
    );
  }

  /** How far the sky reaches down, from the top of the screen to the highest roof. */
  get skyline(): number {
    const roofs = this.buildings.map(({ worldBox: { y, height } }) => y + height);
    return stage.height - Math.max(...roofs);
  }

  /** How much there is to do here. */
  get pending(): number {
    return this.open.reduce(
      (sum, { entrance }) => sum + GameData.ReminderProxy.getReminderCount(entrance.badges ?? []),
      0,
    );
  }

  protected override onEnable(): void {
    super.onEnable();
    for (const event of ['FeatureUnlock', 'FeatureHasUnlocked'] as const) {
      hub.on(event, () => this.showOpen(), this.enabledScope);
    }
    this.showOpen();
    // A pointer may have waited for a building of this half.
    sceneQueue.plan();
  }

  /** A building appears when its feature is unlocked. */
  private showOpen(): void {
    const { open } = this;
    for (const building of this.buildings) building.active = open.includes(building);
  }

  /** Who leaves no longer wants what is still on its way. */
  protected override onDisable(): void {
    for (const { entrance } of this.buildings) {
      const { target } = entrance;
      if (typeof target === 'string' && screens.isOpen(target) && !screens.get(target)) screens.close(target);
    }
  }
}
