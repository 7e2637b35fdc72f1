/*
 * Makes bots chat, in the channels and privately. Pauses, bots' turns, and the deeds and messages
 * of players lead to lists of steps, which plan() turns into "speaks" moments. When such a moment
 * is due, speak() chooses the text and passes it to say() or whisper(), so the choice takes into
 * account what was written in the meantime. Loading this module also replaces the default
 * functions of bots in rooms.ts; the earlier messages made here skip the steps and are returned
 * directly.
 */
import { hour, minute } from '../../../src/core/spans';
import { ChatType, ShareType, writeText } from '../../../src/features/chat/rules';
import { feature } from '../../feature';
import type { Person } from '../../people';
import { Random, seedOf } from '../../random';
import type { World } from '../../world';
import { attributesOf, heroesOf } from '../heroes/strength';
import { botsNear, language, news, type Speech, type Step, talk } from './dialogues';
import { answerTopics, languageOfText, linesAbout, type Named, type Topic } from './lines';
import { bots, canSpeak, messageOf, messagesIn, roomOf, say } from './rooms';
import { isOpenTo, whisper } from './whispers';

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

/** Returns a line that isn't among the messages yet, or undefined if there is none. */
function freshLine({ topic, language, named = {} }: Speech, said: ReadonlySet<string>, random: Random) {
  // The set holds written content, so a line must pass through writeText before the comparison.
  // Placeholders are filled in by then: the same congratulation with another name counts as fresh.
  const fresh = linesAbout(topic, language, named).filter((line) => !said.has(writeText(line)));
  return fresh.length > 0 ? random.pick(fresh) : undefined;
}

/**
 * Returns a hero's card as JSON, or undefined if the person doesn't have that hero, in which case
 * nothing is said. The attribute is the sum of the four values, such as 280 for 100, 80, 60 and
 * 40.
 */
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
  // Checked on delivery, since the player can switch private messages off or block the bot after
  // the step was planned.
  const isWelcome = listener && isOpenTo(world, listener.person) && !listener.state.blocked.has(who.rid);
  if (isWelcome) whisper(world, who, listener.person, content);
}

function plan(world: World, steps: readonly Step[], delay = 0): void {
  let at = world.now + delay * second;
  for (const [seconds, speech] of steps) {
    // Each wait counts from the step before, not from now: steps of 4 and 10 seconds with a delay
    // of 7 are due after 11 and 21 seconds.
    at += seconds * second;
    world.plan(at, 'speaks', speech);
  }
}

/** Returns one player for each language in each room. */
const listenersIn = (people: readonly Person[], room: (person: Person) => number): Iterable<Person> =>
  new Map(people.map((person) => [`${room(person)} ${language(person)}`, person])).values();

const pause = [15, 50] as const;
/**
 * Worlds with a round of talk waiting. keepTalking() is called from several places, and without
 * this each call would start a chain of its own.
 */
const talking = new WeakSet<World>();

/** Bots talk while players are online. */
function keepTalking(world: World): void {
  if (talking.has(world) || world.online.length === 0) return;
  talking.add(world);
  const random = new Random(seedOf('talk', world.now));
  world.after(random.int(...pause), () => {
    // Must come before the call at the end, which would otherwise return at once and end the talk
    // for good.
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
    // Plans the next round after a new pause. Once nobody is online the chain ends, until a
    // request for messages or a bot's turn starts it again.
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
    // All deeds share this limit: a birth three minutes after a praised promotion passes without a
    // word. The time is set before bots are looked for, so it also counts when none are near.
    if (world.now - praised.at < 5 * minute) return;
    praised.at = world.now;
    const random = new Random(seedOf('praise', who.rid, world.now));
    const lan = language(who);
    const named = { name: who.name, ...about(who, world) };
    // The first bot is kept for the private message, and at most the next two write in the
    // channel. With a single bot near, the channel stays silent.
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
    // Twelve steps of at most 9 minutes add up to 108, less than the 120 that the clock starts
    // back, so all times lie in the past. It also moves on when no bot or line is found, which
    // leaves a gap.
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
    // Runs before the check of the delay, so news() is called on every turn, even when its steps
    // are too old to be planned.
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
      // Answers follow the script of the message: Arabic text from a player whose language is
      // English is answered in Arabic. Cards and texts without a known script, such as bare
      // digits, fall back to the player's language.
      const lan = (!isCard && languageOfText(text)) || language(person);
      const random = new Random(seedOf('answer', rid, world.now));
      const topics = isCard ? ['answer_card' as const] : answerTopics(text, lan);
      const named = { name: person.name, hero: type === ShareType.Hero ? heroOf(text) : undefined };
      const speech = { channel, language: lan, named };
      if (to === undefined) {
        const near = botsNear(world, person, channel, lan, random);
        // Without a topic no bot answers in a channel. Otherwise one extra bot may join in, and
        // the modulo below hands out the topics in turn: with two topics and three bots, the third
        // repeats the first topic.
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
      // A single bot gives a single answer here, so the topic of the question, which comes last,
      // wins over the polite one.
      const topic = topics.at(-1) ?? 'private_answer';
      plan(world, [[random.int(3, 9), { ...speech, rid: to, to: rid, topic }]]);
    },
  },
});
