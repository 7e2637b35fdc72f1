/*
 * Lets whoever runs the server change the world and disturb its replies by typed commands.
 * `listen` passes each line of stdin to `command`, which splits it into a verb and two arguments,
 * finds the verb among the built-in or the features' commands, and runs it within `world.act`
 * before the changes are sent. The helpers that parse arguments throw on bad input, and `command`
 * turns the error into the printed answer.
 */
import { spawnSync } from 'node:child_process';
import { createInterface } from 'node:readline';
import { itemTemplates } from '../src/features/player/tables';
import { type ItemId, itemInfo, itemKey, itemNumber } from '../src/game/items';
import type { MessageName } from '../src/net/protocol/messages';
import { features } from './features';
import type { GameServer } from './game';
import type { Player } from './player';

declare module './feature' {
  interface Feature {
    /** Console commands by name. Each runs for every online player, with a number as its argument. */
    commands?: Readonly<Record<string, { help: string; run: (player: Player, value: number) => void }>>;
  }
}

const ownHelp = `refuse NAME CODE     refuse the next request with this name
late NAME SECONDS    delay its reply
twice NAME           send its reply twice
never NAME           run it, but drop its reply
push NAME JSON       send a message to all players
drop                 close all connections
clock +2h            move the server's clock (s, m, h or d)
give ITEM N          give an item to all players`;

/**
 * If two features use the same name, the later one wins. A built-in command goes before both.
 */
const featureCommands = new Map(features.flatMap((feature) => Object.entries(feature.commands ?? {})));
const help = [ownHelp, ...[...featureCommands.values()].map((command) => command.help)].join('\n');

const seconds: Record<string, number> = { s: 1, m: 60, h: 3600, d: 86_400 };
/** In ms. Later times don't fit into the login messages. */
const maxTime = 2 ** 31 * 1000;
const dateOf = (time: number): string => new Date(time).toISOString().slice(0, 10);

function message({ protocol }: GameServer, name: string, prefix: 'C2S_' | 'S2C_'): MessageName {
  if (!name.startsWith(prefix) || !protocol.knows(name))
    throw new Error(`Unknown ${prefix} message '${name}'`);
  return name;
}
const request = (game: GameServer, name: string): MessageName => message(game, name, 'C2S_');

/**
 * `Number('')` is 0, so without the first check a missing argument would count as zero.
 */
function number(text: string): number {
  if (text === '' || !Number.isFinite(Number(text))) throw new Error(`'${text}' is not a number`);
  return Number(text);
}

function item(text: string): ItemId {
  // Digits become a numeric id, other text stays a name. The two kinds are then looked up in
  // different ways.
  const id = itemKey((Number(text) || text) as ItemId);
  const isKnown = typeof id === 'string' ? itemNumber(id) > 0 : itemTemplates.get(id);
  if (!isKnown) throw new Error(`Unknown item '${text}'`);
  return id;
}

const commands: Record<string, (game: GameServer, name: string, value: string) => void> = {
  refuse: (game, name, code) => game.faults.refuse(request(game, name), number(code)),
  late: (game, name, delay) => game.faults.late(request(game, name), number(delay)),
  twice: (game, name) => game.faults.twice(request(game, name)),
  never: (game, name) => game.faults.never(request(game, name)),
  // Without JSON, the message is sent with no fields set.
  push: (game, name, values) => game.world.pushAll(message(game, name, 'S2C_'), JSON.parse(values || '{}')),
  drop: (game) => game.drop(),
  clock(game, shift) {
    // '+2h' gives '+2' and 'h', thus 7200 seconds. Text that doesn't match is taken whole as
    // seconds: '90' means 90, while 'soon' fails in `number`.
    const [, amount = shift, unit = ''] = /^([+-]?\d{1,6}(?:\.\d+)?)([smhd])$/.exec(shift) ?? [];
    const { world } = game;
    const { openedAt } = world.record;
    const distance = number(amount) * (seconds[unit] ?? 1);
    const time = world.now + distance * 1000;
    // Checked before the move, because `moveClock` also runs the moments that become due.
    if (time < openedAt || time >= maxTime)
      throw new Error(`The clock must stay between ${dateOf(openedAt)} and ${dateOf(maxTime)}`);
    world.moveClock(distance);
    world.pushAll('S2C_AUTH', world.calendar);
  },
  give(game, name, amount) {
    // Both arguments are parsed before the loop, so a wrong one fails before any player gets
    // something.
    const gift = itemInfo(item(name), number(amount));
    for (const player of game.world.online) player.give(gift);
  },
};

/** Runs a console command and returns its output. */
export function command(game: GameServer, line: string): string {
  // The third group takes the rest of the line, so the JSON of `push` may contain spaces. Missing
  // parts become empty strings.
  const [, verb = '', name = '', value = ''] = /^\s*(\S*)\s*(\S*)\s*(.*?)\s*$/.exec(line) ?? [];
  // A plain lookup would also find inherited members, such as 'toString'.
  const run = Object.hasOwn(commands, verb) ? commands[verb] : undefined;
  const other = featureCommands.get(verb);
  if (!run && !other) return help;
  try {
    game.world.act(() => {
      if (run) run(game, name, value);
      else for (const player of game.world.online) other?.run(player, number(name));
    });
    game.sendChanges();
    return 'done';
  } catch (error) {
    return error instanceof Error ? error.message : String(error);
  }
}

/** A background job that reads stdin gets stopped (SIGTTIN). */
function isForeground(): boolean {
  // `ps` marks a process of the foreground group with '+'. If it gives no output, the server
  // counts as being in the foreground.
  const { stdout } = spawnSync('ps', ['-o', 'stat=', '-p', String(process.pid)], { encoding: 'utf8' });
  return !stdout || stdout.includes('+');
}

/** Runs the commands that are typed at the server. */
export function listen(game: GameServer): void {
  const { stdin } = process;
  const lines = createInterface({ input: stdin });
  lines.on('line', (line) => console.log(command(game, line)));
  // `nohup` provides an unreadable stdin.
  lines.on('error', () => {});
  // Piped input has no job control, so it is read without further checks.
  if (!stdin.isTTY) return;
  const updateListening = () => {
    const canRead = isForeground();
    if (canRead) lines.resume();
    else lines.pause();
    return canRead;
  };
  // The shell sends SIGCONT when it resumes a job by `fg` or `bg`, so reading starts or pauses to
  // suit the new state.
  process.on('SIGCONT', updateListening);
  if (updateListening()) console.log('Type help for a list of commands.');
}
