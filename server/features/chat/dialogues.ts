import { hour } from '../../../src/core/spans';
import { ChatType } from '../../../src/features/chat/rules';
import { mallGoods, packs } from '../../../src/features/shop/tables';
import type { Language } from '../../names';
import type { Person } from '../../people';
import type { Random } from '../../random';
import type { World } from '../../world';
import { codeOf } from '../welfare/invitations';
import type { Named, Topic } from './lines';
import { canSpeak, roomOf } from './rooms';

/** What a bot says. Its words are chosen when it speaks. */
export interface Speech {
  rid: number;
  channel: ChatType;
  language: Language;
  topic: Topic;
  /** Recipient of a private message. */
  to?: number;
  named?: Named;
  /** Hero to show instead of writing a line. */
  card?: number;
}

const topicsToAsk = [
  ...['silver', 'soldiers', 'merit', 'books', 'beauties', 'luck', 'children', 'marriage'],
  ...['tired', 'seat', 'banquet', 'herald', 'midnight', 'wages'],
];

export const language = (person: Person): Language => person.language || 'cn';

/** Returns up to four random bots who can speak in the same room, and do so in the language. */
export function botsNear(
  world: World,
  near: Person,
  channel: ChatType,
  language: Language,
  random: Random,
): Person[] {
  const there = [...world.people.values()].filter(
    (person) =>
      person.rid !== near.rid &&
      world.isBot(person) &&
      canSpeak(person, channel) &&
      roomOf(person, channel) === roomOf(near, channel) &&
      person.language === language,
  );
  return random.some(there, 4);
}

/** A message of a dialogue, and its delay after the previous one. */
export type Step = readonly [seconds: number, speech: Speech];

/** There is no greeting for the afternoon: the one for noon is about lunch. */
function greetingAt(world: World): Topic | undefined {
  const time = ((world.now + world.zone) / hour) % 24;
  if (time < 5 || time >= 22) return 'greeting_night';
  if (time < 11) return 'greeting_morning';
  if (time >= 17) return 'greeting_evening';
  return time < 14 ? 'greeting_noon' : undefined;
}

/** Creates a short dialogue that a bot begins. */
export function talk(world: World, who: Person, channel: ChatType, random: Random): Step[] {
  const lan = language(who);
  const near = botsNear(world, who, channel, lan, random);
  const named = { name: who.name };
  const by = (person: Person, topic: Topic, more: Partial<Speech> = {}): Speech => {
    return { rid: person.rid, channel, language: lan, topic, ...more };
  };
  const answers = (topic: Topic, count: number, more: Named = {}): Step[] =>
    near
      .slice(0, count)
      .map((person) => [random.int(5, 20), by(person, topic, { named: { ...named, ...more } })]);

  const kind = random.next();
  const greeting = kind >= 0.4 ? greetingAt(world) : undefined;
  if (kind < 0.5 && greeting)
    return [[1, by(who, greeting)], ...answers('answer_greeting', random.int(1, 2))];
  if (kind < 0.5) return [[1, by(who, 'small_talk')]];
  if (kind < 0.8) {
    const about = random.pick(topicsToAsk);
    return [
      [1, by(who, `question_${about}` as Topic)],
      ...answers(`answer_${about}` as Topic, random.int(1, 2)),
      ...(near.length > 0 && random.next() < 0.5 ? [[9, by(who, 'thanks')] as const] : []),
    ];
  }
  const hero = who.heroes.length > 0 ? random.pick(who.heroes).id : undefined;
  if (kind < 0.9 && hero) {
    return [
      [1, by(who, 'card', { card: hero })],
      [3, by(who, 'card')],
      ...answers('answer_card', 2, { hero }),
    ];
  }
  // Invitation codes are only valid on their own server.
  if (kind < 0.93 && channel === ChatType.Nomal)
    return [[1, by(who, 'invitation', { named: { code: codeOf(who) } })]];
  if (kind < 0.97 && channel !== ChatType.Family)
    return [[1, by(who, 'alliance')], ...answers('answer_alliance', 2)];
  return [[1, by(who, 'farewell')], ...answers('answer_farewell', 1)];
}

/** Returns messages about a bot's latest progress, and the answers of others. */
export function news(world: World, who: Person, random: Random): Step[] {
  const { told, lv, heroes } = who;
  const before = { ...told };
  Object.assign(told, { lv, heroes: heroes.length });
  const speechWithAnswers = (own: Topic, answer: Topic, named: Named): Step[] => {
    const speech = { channel: ChatType.Nomal, language: language(who), named: { name: who.name, ...named } };
    const near = botsNear(world, who, ChatType.Nomal, speech.language, random).slice(0, 2);
    const answers = near.map(({ rid }): Step => [random.int(5, 15), { ...speech, rid, topic: answer }]);
    return [[1, { ...speech, rid: who.rid, topic: own }], ...answers];
  };
  if (lv > before.lv) return speechWithAnswers('own_promotion', 'promotion', { lv });
  const newest = heroes.at(-1);
  if (newest && heroes.length > before.heroes)
    return speechWithAnswers('own_vizier', 'new_vizier', { hero: newest.id });
  if (random.next() > 0.05) return [];
  const { reward_id } = random.pick(mallGoods.with('type', 2));
  const item = packs.with('reward_id', reward_id)[0]?.item_id;
  world.did(who, 'purchases');
  const bought = { channel: ChatType.Nomal, language: language(who), topic: 'own_purchase' as const };
  return item ? [[1, { ...bought, rid: who.rid, named: { item } }]] : [];
}
