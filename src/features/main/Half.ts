import type { Panorama } from '../../art/places/panorama';
import { hub } from '../../core/hub';
import type { ReminderType } from '../../core/reminders';
import { GameData } from '../../core/services';
import { Node } from '../../engine/node';
import { stage } from '../../engine/stage';
import { Building, house, plateRoom } from '../../parts/Building';
import { type Entrance, enter, mainSceneItems } from '../../parts/entrances';
import type { Moving } from '../../parts/moving';
import { Scenery } from '../../parts/Scenery';
import { sceneQueue } from '../../ui/sceneQueue';
import { screens } from '../../ui/screens';

/** Reminders that only the building shows. That the raids are open, for example, stays true for hours. */
const shownInPlace: readonly ReminderType[] = ['CityName', 'Cabinet'];

/** One half of the main scene, with the buildings that open the features. */
export abstract class Half extends Scenery {
  private readonly buildings: Building[] = [];

  constructor(place: Panorama, region: 'home' | 'city', groupName: string, movingObjects: readonly Moving[]) {
    super(place, movingObjects);
    const ground = this.ground.content.add(new Node(groupName));
    const entrances = new Map(mainSceneItems(region).map((entrance) => [entrance.picture, entrance]));
    const nearestLast = Object.entries(place.places).sort(([, a], [, b]) => a.y - b.y);
    for (const [name, { x, y, scale }] of nearestLast) {
      const entrance = entrances.get(name);
      // Buildings without an entrance are decoration.
      if (entrance) this.build(ground, entrance, scale).setPosition(x, -y - plateRoom);
      else ground.add(house(name, scale)).setPosition(x, -y);
    }
  }

  /** Names the nodes by the path of the entrance, `home_3/btn_3`. */
  private build(ground: Node, entrance: Entrance, scale: number): Node {
    const [name = '', inner] = entrance.node.split('/');
    const building = new Building(entrance, scale);
    building.name = inner ?? name;
    const { feature } = entrance;
    building.onTap = () => {
      const { FeatureUnlockProxy } = GameData;
      const isOpen = !feature || FeatureUnlockProxy.hasUnlocked(feature) || FeatureUnlockProxy.check(feature);
      if (isOpen) enter(entrance);
      else this.onLockedTap(building, feature);
    };
    this.buildings.push(building);
    const parent = ground.add(inner ? new Node(name) : building);
    if (inner) parent.add(building);
    return parent;
  }

  /** Called when a locked building is tapped. */
  protected onLockedTap(building: Building, _feature: number): void {
    enter(building.entrance);
  }

  protected get unlockedBuildings(): Building[] {
    return this.buildings.filter(
      ({ entrance: { feature } }) => !feature || GameData.FeatureUnlockProxy.hasUnlocked(feature),
    );
  }

  /** Distance from the top of the screen to the highest roof. */
  get skyline(): number {
    const roofs = this.buildings.map(({ worldBox: { y, height } }) => y + height);
    return stage.height - Math.max(...roofs);
  }

  /** Number of reminders on the unlocked buildings, for the button that switches to this half. */
  get pending(): number {
    const badges = this.unlockedBuildings.flatMap(({ entrance }) => entrance.badges ?? []);
    return GameData.ReminderProxy.getReminderCount(badges.filter((type) => !shownInPlace.includes(type)));
  }

  protected override onEnable(): void {
    super.onEnable();
    for (const event of ['FeatureUnlock', 'FeatureHasUnlocked'] as const) {
      hub.on(event, () => this.updateBuildings(), this.enabledScope);
    }
    this.updateBuildings();
    // A pointer to a new building may be waiting for this half.
    sceneQueue.plan();
  }

  private updateBuildings(): void {
    const { unlockedBuildings } = this;
    for (const building of this.buildings) building.active = unlockedBuildings.includes(building);
  }

  /** Cancels screens that are still loading, since the player has left. */
  protected override onDisable(): void {
    for (const { entrance } of this.buildings) {
      const { target } = entrance;
      if (typeof target === 'string' && screens.isOpen(target) && !screens.get(target)) screens.close(target);
    }
  }
}
