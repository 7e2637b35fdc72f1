import { createInterface } from 'node:readline';
import { type ItemId, itemInfo } from '../src/core/items';
import type { MessageName } from '../src/net/protocol/messages';
import { messageNames } from '../src/net/protocol/names';
import type { GameServer } from './game';

const help = `refuse NAME CODE     refuse the next request of this name
late NAME SECONDS    answer it late
twice NAME           answer it twice
never NAME           do it, and lose the answer
push NAME JSON       send a message to everyone
drop                 cut every connection
clock +2h            move the server's clock (s, m, h or d)
give ITEM N          give everyone so many of an item`;

const seconds: Record<string, number> = { s: 1, m: 60, h: 3600, d: 86_400 };

function message(name: string): MessageName {
  if (!messageNames.includes(name)) throw new Error(`there is no message ${name}`);
  return name as MessageName;
}

function number(text: string): number {
  if (text === '' || !Number.isFinite(Number(text))) throw new Error(`'${text}' is no number`);
  return Number(text);
}

const commands: Record<string, (game: GameServer, name: string, value: string) => void> = {
  refuse: ({ mischief }, name, code) => mischief.refuse(message(name), number(code)),
  late: ({ mischief }, name, delay) => mischief.late(message(name), number(delay)),
  twice: ({ mischief }, name) => mischief.twice(message(name)),
  never: ({ mischief }, name) => mischief.never(message(name)),
  push: (game, name, values) => game.push(message(name), JSON.parse(values || '{}')),
  drop: (game) => game.drop(),
  clock(game, way) {
    const [, amount = '', unit = ''] = /^([+-]?[\d.]+)([smhd])$/.exec(way) ?? [];
    game.world.moveClock(number(amount) * (seconds[unit] ?? 1));
  },
  give(game, item, amount) {
    const id = (Number(item) || item) as ItemId;
    for (const player of game.present) player.give(itemInfo(id, number(amount)));
    game.tellChanges();
  },
};

/** Does what a typed line says, and tells how it went. */
export function command(game: GameServer, line: string): string {
  const [, verb = '', name = '', value = ''] = /^\s*(\S*)\s*(\S*)\s*(.*?)\s*$/.exec(line) ?? [];
  const run = Object.hasOwn(commands, verb) ? commands[verb] : undefined;
  if (!run) return help;
  try {
    run(game, name, value);
    return 'done';
  } catch (error) {
    return error instanceof Error ? error.message : String(error);
  }
}

/** Takes lines from someone who plays and wants to see the client in trouble. */
export function listen(game: GameServer, input: NodeJS.ReadableStream): void {
  createInterface({ input }).on('line', (line) => console.log(command(game, line)));
}
