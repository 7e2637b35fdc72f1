/*
 * Opens the hero list, an alert and a toast one after another in three locales, and saves a
 * picture of each result.
 */
import { test } from 'vitest';
import { ports } from '../src/core/ports';
import * as proxy from '../src/heroes/HeroProxy';
import * as list from '../src/heroes/QVHeroList';
import * as alert from '../src/ui/feedback/Alert';
import * as toast from '../src/ui/feedback/Toast';
import { TestWorld } from './world';

test.each(['en_US', 'zh_CN', 'ar_SD'] as const)('list in %s', async (locale) => {
  const world = await TestWorld.enter([proxy, list, alert, toast], { draws: true, locale });
  ports.open('UI_HEROLIST');
  await world.step(0.5);
  // Not awaited, so the test can step the world while the alert is open.
  void ports.alert('error_server_204', { cancel: true });
  await world.step(0.5);
  ports.toast('common_7');
  await world.step(0.3);
  await world.picture(`/tmp/me/${locale}.png`);
  world.end();
});
