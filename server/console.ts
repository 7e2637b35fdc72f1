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
    /** What can be typed for everyone who is there, by its first word, with a number after it. */
    commands?: Readonly<Record<string, { help: string; run: (player: Player, value: number) => void }>>;
  }
}

const own = `refuse NAME CODE     refuse the next request of this name
late NAME SECONDS    answer it late
twice NAME           answer it twice
never NAME           do it, and lose the answer
push NAME JSON       send a message to everyone
drop                 cut every connection
clock +2h            move the server's clock (s, m, h or d)
give ITEM N          give everyone so many of an item`;

const others = new Map(features.flatMap((feature) => Object.entries(feature.commands ?? {})));
const help = [own, ...[...others.values()].map((command) => command.help)].join('\n');

const seconds: Record<string, number> = { s: 1, m: 60, h: 3600, d: 86_400 };

function message({ protocol }: GameServer, name: string, way: 'C2S_' | 'S2C_'): MessageName {
  if (!name.startsWith(way) || !protocol.knows(name)) throw new Error(`'${name}' is no ${way} message`);
  return name;
}
const request = (game: GameServer, name: string): MessageName => message(game, name, 'C2S_');

function number(text: string): number {
  if (text === '' || !Number.isFinite(Number(text))) throw new Error(`'${text}' is no number`);
  return Number(text);
}

function item(text: string): ItemId {
  const id = itemKey((Number(text) || text) as ItemId);
  const isKnown = typeof id === 'string' ? itemNumber(id) > 0 : itemTemplates.get(id);
  if (!isKnown) throw new Error(`there is no item '${text}'`);
  return id;
}

const commands: Record<string, (game: GameServer, name: string, value: string) => void> = {
  refuse: (game, name, code) => game.faults.refuse(request(game, name), number(code)),
  late: (game, name, delay) => game.faults.late(request(game, name), number(delay)),
  twice: (game, name) => game.faults.twice(request(game, name)),
  never: (game, name) => game.faults.never(request(game, name)),
  push: (game, name, values) => game.world.pushAll(message(game, name, 'S2C_'), JSON.parse(values || '{}')),
  drop: (game) => game.drop(),
  clock(game, way) {
    const [, amount = way, unit = ''] = /^([+-]?\d{1,6}(?:\.\d+)?)([smhd])$/.exec(way) ?? [];
    game.world.moveClock(number(amount) * (seconds[unit] ?? 1));
    game.world.pushAll('S2C_AUTH', game.world.calendar);
  },
  give(game, name, amount) {
    const gift = itemInfo(item(name), number(amount));
    for (const player of game.world.online) player.give(gift);
  },
};

/** Does what a typed line says, and tells how it went. */
export function command(game: GameServer, line: string): string {
  const [, verb = '', name = '', value = ''] = /^\s*(\S*)\s*(\S*)\s*(.*?)\s*$/.exec(line) ?? [];
  const run = Object.hasOwn(commands, verb) ? commands[verb] : undefined;
  const other = others.get(verb);
  if (!run && !other) return help;
  try {
    game.world.act(() => {
      if (run) run(game, name, value);
      else for (const player of game.world.online) other?.run(player, number(name));
    });
    game.tellChanges();
    return 'done';
  } catch (error) {
    return error instanceof Error ? error.message : String(error);
  }
}

/** Whoever reads from the terminal in the background is stopped by it. */
function isInFront(): boolean {
  const { stdout } = spawnSync('ps', ['-o', 'stat=', '-p', String(process.pid)], { encoding: 'utf8' });
  return !stdout || stdout.includes('+');
}

/** Takes lines from someone who plays and wants to see the client in trouble. */
export function listen(game: GameServer): void {
  const { stdin } = process;
  const lines = createInterface({ input: stdin });
  lines.on('line', (line) => console.log(command(game, line)));
  // The game goes on without a terminal.
  lines.on('error', () => {});
  if (!stdin.isTTY) return;
  const isListening = () => {
    const isHeard = isInFront();
    if (isHeard) lines.resume();
    else lines.pause();
    return isHeard;
  };
  process.on('SIGCONT', isListening);
  if (isListening()) console.log('Type help to see how the server can be made to misbehave.');
}
