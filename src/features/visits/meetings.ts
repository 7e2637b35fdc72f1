import { pickRandom } from '../../core/chance';
import { formatRewardResourceNum } from '../../core/numbers';
import { phrase } from '../../core/phrases';
import { GameData } from '../../core/services';
import { type ItemInfo, itemInfo } from '../../game/items';
import { beautyBody, findRole } from '../../game/paths';
import type { Messages } from '../../net/protocol/messages';
import { opinionAt } from './rules';
import { EventType, encounters, events, people, type Resident } from './tables';

/** The result of a visit. */
export interface Meeting {
  /** The `role_id` of the person. */
  readonly person: number;
  readonly gain?: ItemInfo;
  readonly loss?: ItemInfo;
  /** Gained intimacy with one of the player's beauties. */
  readonly intimacy?: number;
  /** Total of hearts won from a beauty that the player doesn't have yet. */
  readonly hearts?: number;
  /** All hearts are won: the beauty joins the player. */
  readonly isWon?: boolean;
}

/** Picks a person for the event, when the server hasn't named one. */
function pickPerson(event: number): number | undefined {
  const ids = [...new Set(encounters.with('event_id', event).map(({ role_id }) => role_id))];
  return pickRandom(ids);
}

/** Parses a reply, and adds the hearts won. Returns undefined for unknown events. */
export function meetingOf(
  { event_id, role_id, crit, reward_count }: Messages['S2C_FIND_DISCOVERY_RET'],
  hearts: Map<number, number>,
): Meeting | undefined {
  const event = events.get(event_id);
  const person = people.get(role_id || (pickPerson(event_id) ?? 0));
  if (!event || !person) return undefined;
  const id = person.role_id;
  const times = Math.max(1, crit);
  if (event.event_type !== EventType.Beauty) {
    const reward = event.reward_id ? itemInfo(event.reward_id, reward_count) : undefined;
    if (!reward) return { person: id };
    return event.add_deduct > 0 ? { person: id, gain: reward } : { person: id, loss: reward };
  }
  if (GameData.BeautyProxy.getBeauty(person.object)) {
    return { person: id, intimacy: person.beauty_intimacy * times };
  }
  const won = (hearts.get(person.object) ?? 0) + person.advanced * times;
  hearts.set(person.object, won);
  return { person: id, hearts: won, isWon: won >= person.full };
}

/** Describes the result; empty if there is none. */
export function outcomeOf({ person, gain, loss, intimacy, hearts }: Meeting): string {
  const say = (key: string, { id, amount }: ItemInfo) =>
    phrase(key, { name: GameData.ItemProxy.getItemName(id), num: formatRewardResourceNum(amount) });
  if (gain) return say('find_gain', gain);
  if (loss) return say('find_loss', loss);
  if (intimacy) return phrase('find_26', { num: intimacy });
  return (hearts !== undefined && opinionAt(hearts, people.get(person)!.full)) || '';
}

/** Beauties have their texts and pictures in their own records. */
export function describe({ isBeauty, object, ...person }: Resident) {
  const beauty = isBeauty ? GameData.BeautyProxy.getBeautyTemplate(object) : undefined;
  const { name, identity, description } = beauty ?? person;
  return {
    name,
    identity,
    description,
    way: beauty?.unlock_way ?? '',
    picture: beauty ? beautyBody(beauty.icon) : object === 0 ? '' : findRole(person.icon),
  };
}
