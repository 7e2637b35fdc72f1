/*
 * Checks how a broadcast becomes text: the phrase is found by its key, and each parameter is
 * filled in by its type.
 */
import { afterEach, expect, it } from 'vitest';
import { TestWorld } from '../../../test/world';
import { GameData } from '../../core/services';

let world: TestWorld;
afterEach(() => world.end());

/**
 * With type 1 the value is itself a key, so 'find_33' turns into 'Free'. With type 0 it is
 * inserted as it stands.
 */
const key = (param_value: string) => ({ param_type: 1, param_value });
const word = (param_value: string) => ({ param_type: 0, param_value });

it.each([
  { prefab_content: 'find_26', content_params: [], text: 'Intimacy +{num}' },
  {
    prefab_content: 'lan_clan_news_7001',
    content_params: [key('find_33')],
    text: 'Raised the banner. Free is open.',
  },
  {
    prefab_content: 'lan_clan_news_7001',
    content_params: [word('find_33')],
    text: 'Raised the banner. find_33 is open.',
  },
])('looks up the text of a broadcast in phrases and tables: $text', async ({ text, ...horn }) => {
  world = await TestWorld.enter();
  expect(GameData.NoticeProxy.hornText({ ...horn, content: [] })).toBe(text);
});
