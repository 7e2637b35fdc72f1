import { pickRandom } from '../../core/chance';
import { formatRewardResourceNum } from '../../core/numbers';
import { phrase } from '../../core/phrases';
import { GameData } from '../../core/services';
import { type ItemInfo, itemInfo } from '../../game/items';
import { beautyBody, findRole } from '../../game/paths';
import type { Messages } from '../../net/protocol/messages';
import { thoughtAt } from './rules';
import { EventType, encounters, events, people, type Resident } from './tables';

/** What has come of a visit. */
export interface Meeting {
  /** The number of whom the player has met. */
  readonly person: number;
  /** What was gained. */
  readonly gain?: ItemInfo;
  readonly loss?: ItemInfo;
  /** By how much one of the own beauties has grown fonder. */
  readonly intimacy?: number;
  /** What was won of a stranger's heart until then. */
  readonly hearts?: number;
  /** All of it: she comes along. */
  readonly isWon?: boolean;
}

/** Anybody of those who are known for this event. */
function anybody(event: number): number | undefined {
  const ids = [...new Set(encounters.with('event_id', event).map(({ role_id }) => role_id))];
  return pickRandom(ids);
}

/** Reads an answer, and counts the hearts that were won; nothing for what isn't known here. */
export function meetingOf(
  { event_id, role_id, crit, reward_count }: Messages['S2C_FIND_DISCOVERY_RET'],
  hearts: Map<number, number>,
): Meeting | undefined {
  const event = events.get(event_id);
  const person = people.get(role_id || (anybody(event_id) ?? 0));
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

/** What it has brought, in words; not everything needs any. */
export function outcomeOf({ person, gain, loss, intimacy, hearts }: Meeting): string {
  const tell = (sign: string, { id, amount }: ItemInfo) =>
    `${GameData.ItemProxy.getItemName(id)}${sign}${formatRewardResourceNum(amount)}`;
  if (gain) return tell('+', gain);
  if (loss) return tell('-', loss);
  if (intimacy) return phrase('find_26', { num: intimacy });
  return (hearts !== undefined && thoughtAt(hearts, people.get(person)!.full)) || '';
}

/** Who somebody is. The beauties among them have their own records. */
export function describe({ isBeauty, object, ...person }: Resident) {
  const beauty = isBeauty ? GameData.BeautyProxy.getBeautyTemplate(object) : undefined;
  const { name, identity, description } = beauty ?? person;
  return {
    name,
    identity,
    description,
    way: beauty?.unlock_way ?? '',
    picture: beauty
      ? beautyBody(beauty.icon)
      : object === 0
        ? `scene/alone/${person.role_id}`
        : findRole(person.icon),
  };
}
