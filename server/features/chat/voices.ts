import { hour, minute } from '../../../src/core/spans';
import { ChatType, ShareType, writeText } from '../../../src/features/chat/rules';
import { mallGoods, packs } from '../../../src/features/shop/tables';
import { feature } from '../../feature';
import type { Language, Person } from '../../people';
import { Random, seedOf } from '../../random';
import type { World } from '../../world';
import { attributesOf, heroesOf } from '../heroes/strength';
import { codeOf } from '../welfare/invitations';
import { answerTopics, languageOfText, linesAbout, type Named, type Topic } from './lines';
import { bots, canSpeak, messageOf, messagesIn, roomOf, say } from './rooms';
import { isOpenTo, whisper } from './whispers';

interface Speech {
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

declare module '../../world' {
  interface Moments {
    speaks: Speech;
  }
}

declare module '../../people' {
  interface Person {
    /** What the bot has announced already: its rank, and the number of its heroes. */
    told: { lv: number; heroes: number };
  }
}

declare module '../../player' {
  interface PlayerState {
    /** When bots last congratulated the player, in the channel and privately. */
    praised: { at: number; aloneAt: number };
  }
}

const second = 1000;
/** Older messages are skipped while the world catches up, since nobody would read them. */
const maxMessageAge = 6 * hour;
const topicsToAsk = [
  ...['silver', 'soldiers', 'merit', 'books', 'beauties', 'luck', 'children', 'marriage'],
  ...['tired', 'seat', 'banquet', 'herald', 'midnight', 'wages'],
];

/** Returns up to four random bots who can speak in the same room, and do so in the language. */
function botsNear(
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

/** Returns a line that isn't among the messages yet, or undefined if there is none. */
function freshLine({ topic, language, named = {} }: Speech, said: ReadonlySet<string>, random: Random) {
  const fresh = linesAbout(topic, language, named).filter((line) => !said.has(writeText(line)));
  return fresh.length > 0 ? random.pick(fresh) : undefined;
}

function cardOf(who: Person, id: number, world: World): string | undefined {
  const hero = heroesOf(who, world).find(({ hero_id }) => hero_id === id);
  if (!hero) return undefined;
  const { force, intelligence: brains, politics, charm } = attributesOf(who, hero, world);
  return JSON.stringify({
    type: ShareType.Hero,
    id,
    lv: hero.lv,
    attribute: force + brains + politics + charm,
    peerage: hero.peerage_lv,
    ...{ force, brains, politics, charm },
    books: { _keys: hero.books.map((book) => book.id), _values: hero.books.map(({ lv }) => lv) },
  });
}

/** Returns the content of the message, or undefined if all lines were used recently. */
function contentOf(world: World, who: Person, speech: Speech, random: Random): string | undefined {
  if (speech.card) return cardOf(who, speech.card, world);
  if (speech.to) return freshLine(speech, new Set(), random);
  const words = messagesIn(world, speech.channel, roomOf(who, speech.channel));
  const line = freshLine(speech, new Set(words.map(({ content }) => content)), random);
  return line && writeText(line);
}

function speak(world: World, speech: Speech): void {
  const who = world.people.get(speech.rid);
  if (!who) return;
  const random = new Random(seedOf('line', who.rid, speech.channel, world.now, speech.topic));
  const content = contentOf(world, who, speech, random);
  if (!content) return;
  if (speech.to === undefined) {
    say(world, who, speech.channel, content);
    return;
  }
  const listener = world.players.get(speech.to);
  const isWelcome = listener && isOpenTo(world, listener.person) && !listener.state.blocked.has(who.rid);
  if (isWelcome) whisper(world, who, listener.person, content);
}

/** A message of a dialogue, and its delay after the previous one. */
type Step = readonly [seconds: number, speech: Speech];

/** There is no greeting for the afternoon: the one for noon is about lunch. */
function greetingAt(world: World): Topic | undefined {
  const time = ((world.now + world.zone) / hour) % 24;
  if (time < 5 || time >= 22) return 'greeting_night';
  if (time < 11) return 'greeting_morning';
  if (time >= 17) return 'greeting_evening';
  return time < 14 ? 'greeting_noon' : undefined;
}

const language = (person: Person): Language => person.language || 'cn';

/** Creates a short dialogue that a bot begins. */
function talk(world: World, who: Person, channel: ChatType, random: Random): Step[] {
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

function plan(world: World, steps: readonly Step[], delay = 0): void {
  let at = world.now + delay * second;
  for (const [seconds, speech] of steps) {
    at += seconds * second;
    world.plan(at, 'speaks', speech);
  }
}

/** Returns messages about a bot's latest progress, and the answers of others. */
function news(world: World, who: Person, random: Random): Step[] {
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

/** Returns one player for each language in each room. */
const listenersIn = (people: readonly Person[], room: (person: Person) => number): Iterable<Person> =>
  new Map(people.map((person) => [`${room(person)} ${language(person)}`, person])).values();

const pause = [15, 50] as const;
const talking = new WeakSet<World>();

/** Bots talk while players are online. */
function keepTalking(world: World): void {
  if (talking.has(world) || world.online.length === 0) return;
  talking.add(world);
  const random = new Random(seedOf('talk', world.now));
  world.after(random.int(...pause), () => {
    talking.delete(world);
    const talkIn = (channel: ChatType, listeners: Iterable<Person>) => {
      // Staggers the dialogues, so that each language has the last message for a while.
      let delay = 0;
      for (const listener of listeners) {
        const [speaker] = botsNear(world, listener, channel, language(listener), random);
        if (speaker) plan(world, talk(world, speaker, channel, random), delay);
        delay += 7;
      }
    };
    const present = world.online.map(({ person }) => person);
    const channel = random.next() < 0.8 ? ChatType.Nomal : ChatType.World;
    talkIn(
      channel,
      listenersIn(present, ({ serverId }) => serverId),
    );
    // Alliances talk less often.
    const members = present.filter(({ allianceId }) => allianceId !== 0);
    if (random.next() < 0.15)
      talkIn(
        ChatType.Family,
        listenersIn(members, ({ allianceId }) => allianceId),
      );
    keepTalking(world);
  });
}

/** Returns a listener that lets bots congratulate a player, in the channel and sometimes privately. */
const congratulate =
  (topic: Topic, about: (player: Person, world: World) => Named = () => ({})) =>
  (who: Person, _amount: number, world: World): void => {
    const player = world.players.get(who.rid);
    if (!player?.isOnline || who.memberId === 0) return;
    const { praised } = player.state;
    if (world.now - praised.at < 5 * minute) return;
    praised.at = world.now;
    const random = new Random(seedOf('praise', who.rid, world.now));
    const lan = language(who);
    const named = { name: who.name, ...about(who, world) };
    const [friend, ...near] = botsNear(world, who, ChatType.Nomal, lan, random);
    const speech = { channel: ChatType.Nomal, language: lan, topic, named };
    plan(
      world,
      near.slice(0, 2).map(({ rid }) => [random.int(4, 12), { ...speech, rid }]),
    );
    if (!friend || !isOpenTo(world, friend) || world.now - praised.aloneAt < 4 * hour) return;
    praised.aloneAt = world.now;
    const alone = { ...speech, channel: ChatType.Private, rid: friend.rid, to: who.rid };
    plan(world, [[random.int(20, 40), { ...alone, topic: 'private_deed' }]]);
  };

bots.startTalking = keepTalking;
bots.earlierMessages = (world, listener, channel) => {
  const random = new Random(seedOf('memories', channel, listener.serverId, language(listener)));
  const spoken = new Set<string>();
  let at = world.now - 2 * hour;
  return Array.from({ length: 12 }, () => {
    at += random.int(2, 9) * minute;
    const [who] = botsNear(world, listener, channel, language(listener), random);
    if (!who) return [];
    const speech = { rid: who.rid, channel, language: language(who), topic: 'small_talk' as const };
    const line = freshLine(speech, spoken, random);
    if (!line) return [];
    const content = writeText(line);
    spoken.add(content);
    return messageOf(world, who, content, at);
  }).flat();
};

const heroOf = (text: string): number | undefined => {
  const { id } = JSON.parse(text);
  return typeof id === 'number' ? id : undefined;
};

export default feature({
  person: ({ lv, heroes }) => ({ told: { lv, heroes: heroes.length } }),
  newState: () => ({ praised: { at: 0, aloneAt: 0 } }),
  playBot(person, world, random) {
    const steps = news(world, person, random);
    if (world.delay > maxMessageAge) return;
    if (canSpeak(person, ChatType.Nomal)) {
      if (steps.length > 0) plan(world, steps);
      else if (random.next() < 0.3) plan(world, talk(world, person, ChatType.Nomal, random));
    }
    keepTalking(world);
  },
  onDeeds: {
    rank: congratulate('promotion', ({ lv }) => ({ lv })),
    heroes: congratulate('new_vizier', (who) => ({ hero: who.heroes.at(-1)?.id })),
    births: congratulate('birth'),
    marriages: congratulate('marriage'),
    chapters: congratulate('fight_won'),
  },
  moments: {
    speaks: (speech, world) => speak(world, speech),
    heard({ rid, channel, type, text, to }, world) {
      const player = world.players.get(rid);
      if (!player) return;
      const { person } = player;
      const isCard = type !== ShareType.Common;
      const lan = (!isCard && languageOfText(text)) || language(person);
      const random = new Random(seedOf('answer', rid, world.now));
      const topics = isCard ? ['answer_card' as const] : answerTopics(text, lan);
      const named = { name: person.name, hero: type === ShareType.Hero ? heroOf(text) : undefined };
      const speech = { channel, language: lan, named };
      if (to === undefined) {
        const near = botsNear(world, person, channel, lan, random);
        const count = topics.length + (topics.length > 0 ? random.int(0, 1) : 0);
        plan(
          world,
          near.slice(0, count).map(({ rid }, at) => {
            return [random.int(4, 10), { ...speech, rid, topic: topics[at % topics.length]! }];
          }),
        );
        return;
      }
      const listener = world.people.get(to);
      if (!listener || !world.isBot(listener)) return;
      const topic = topics.at(-1) ?? 'private_answer';
      plan(world, [[random.int(3, 9), { ...speech, rid: to, to: rid, topic }]]);
    },
  },
});
