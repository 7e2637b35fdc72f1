import { expect, it } from 'vitest';
import { PacePlayer } from './player';

it('a week', () => {
  const one = new PacePlayer();
  for (let day = 1; day <= 7; day++) one.playDay(60);
  let last = '';
  for (const { day, minute, what } of one.news) {
    const at = `day ${day} ${minute}'`;
    process.stdout.write(at === last ? `, ${what}` : `\n${at}: ${what}`);
    last = at;
  }
  const p = one.player;
  console.log('\n', one.mainQuest?.quest_id, one.mainQuest?.deed, one.mainQuest?.need_data, p.items.filter(({id}) => typeof id === 'string'), [...p.state.heroes.values()].map(h => h.lv).join(), p.world.powerOf(p.person), p.person.fightsWon);
  expect(one.news.length).toBeGreaterThan(0);
}, 300_000);
