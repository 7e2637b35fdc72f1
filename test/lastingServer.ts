import { resumeWorld } from '../server/play';
import { Store } from '../server/store';

// A server whose player earns money all the time. Prints each confirmed amount until it is killed.
const { game } = resumeWorld(new Store(process.argv[2]!));
game.issueTicket(1);
const player = game.playerOf(1, 1)!;
const say = (text: string) => process.stdout.write(`${text}\n`);

say(`begin ${player.count('money')}`);
setInterval(() => {
  game.world.act(() => player.give({ id: 'money', amount: 1 }));
  say(`${Date.now()} ${player.count('money')}`);
}, 2);
