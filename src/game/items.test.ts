import { afterEach, expect, it } from 'vitest';
import config from '../../data/vamdocfg/cfg_config.json';
import { language } from '../core/language';
import { setTables } from '../core/table';
import { isResource, itemInfo, itemNumber, mergeItemInfos } from './items';
import { ModuleID, moduleSettings } from './modules';
import { itemAndResourceIcon, lanCommonPath, titlePath } from './paths';

afterEach(() => {
  setTables({});
  language.choose('zh_CN');
});

it('identifies a resource by its item id or its name', () => {
  expect(itemInfo(5, 10)).toEqual({ id: 'emoney', amount: 10 });
  expect([itemNumber('emoney'), itemNumber(101001), itemNumber('greenpill')]).toEqual([5, 101001, 0]);
  expect([isResource(5), isResource('greenpill'), isResource(24), isResource(101001)]).toEqual([
    true,
    true,
    false,
    false,
  ]);
});

it('merges the amounts of the same item', () => {
  const merged = mergeItemInfos([itemInfo(101001, 2), itemInfo('money', 5), itemInfo(1, 3), itemInfo(7)]);
  expect(merged).toEqual([
    { id: 101001, amount: 2 },
    { id: 'money', amount: 8 },
  ]);
});

it('finds the pictures of items, resources and texts', () => {
  setTables({
    cfg_item: {
      TITLES: ['item_id', 'icon'],
      RECORDS: [
        [101002, '77'],
        [7, 'score'],
      ],
    },
  });
  expect(itemAndResourceIcon(1)).toBe('image/vamdo/common/common_box.plist/2');
  expect(itemAndResourceIcon('chapter_integral')).toBe('image/vamdo/items/score');
  expect(itemAndResourceIcon(101002)).toBe('image/vamdo/items/77');
  expect(itemAndResourceIcon(101003)).toBe('image/vamdo/items/101003');
  expect([lanCommonPath(), titlePath(3)]).toEqual(['image/zh/language2.plist/', 'image/zh/usertitle/3']);
  language.choose('ar_SD');
  expect([lanCommonPath(), titlePath(3)]).toEqual(['image/ar/language.plist/', 'image/ar/usertitle/3']);
});

it('has settings for every feature', () => {
  setTables({ cfg_config: config });
  expect(moduleSettings(ModuleID.Hero).help1).toBe('lan_hero_help_01');
  expect(moduleSettings(ModuleID.Ranking).help1).toBe('');
  for (const id of Object.values(ModuleID)) expect(moduleSettings(id).id).toBe(id);
  expect(() => moduleSettings(40)).toThrow();
});
