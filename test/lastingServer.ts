import { resumeWorld } from '../server/play';
import { Store } from '../server/store';

// A server whose player never rests. It tells what it has confirmed, until somebody kills it.
const { game } = resumeWorld(new Store(process.argv[2]!));
game.invite(1);
const player = game.playerOf(1, 1)!;
const say = (text: string) => process.stdout.write(`${text}\n`);

say(`begin ${player.count('money')}`);
setInterval(() => {
  game.world.act(() => player.give({ id: 'money', amount: 1 }));
  say(`${Date.now()} ${player.count('money')}`);
}, 2);
