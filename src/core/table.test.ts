/*
 * Reads one small table through typed columns, then again in another language, to show that rows
 * are built on demand from the current tables and language.
 */
import { afterEach, expect, it } from 'vitest';
import { language } from './language';
import { phrase } from './phrases';
import { int, ints, pairs, setTables, table, text } from './table';

afterEach(() => {
  setTables({});
  language.choose('zh_CN');
});

it('reads typed rows in their order, with localized texts', () => {
  const goods = table('cfg_shop', {
    id: int,
    kind: int,
    name: text,
    days: ints,
    gains: pairs('id', 'number'),
  });
  setTables({
    cfg_shop: {
      TITLES: ['id', 'kind', 'name', 'days', 'id1', 'number1', 'id2', 'number2'],
      RECORDS: [
        [3, 1, 'lan_gift#lan_tea$<0>', '1,2', 5, 10, 0, 0],
        [1, 2, 'plain', '', 5, 10, 7, 1],
        [2, 1, 'plain', null, 0, 0],
      ],
    },
    cfg_characters1: {
      TITLES: ['id', 'lan', 'key', 'content'],
      RECORDS: [
        [1, 'cn', 'lan_gift', '<0>和<1>'],
        [2, 'cn', 'lan_tea', '茶'],
        [3, 'en', 'lan_gift', '<0> and <1>'],
        [4, 'en', 'lan_tea', 'tea'],
      ],
    },
  });
  expect(phrase('lan_tea')).toBe('茶');
  // `lan_gift` gives `<0>和<1>`. Argument 0, `lan_tea`, is itself a text and becomes `茶`; argument
  // 1 is the literal `<0>`, which isn't replaced again. The pair with id 0 is dropped.
  expect(goods.get(3)).toEqual({
    id: 3,
    kind: 1,
    name: '茶和<0>',
    days: [1, 2],
    gains: [{ id: 5, amount: 10 }],
  });
  expect(goods.with('kind', 1).map((row) => row.id)).toEqual([3, 2]);
  // Raises the tables' version, so the next `get` rebuilds the rows.
  language.choose('en_US');
  expect(goods.get(3)?.name).toBe('tea and <0>');
  expect(goods.get(4)).toBeUndefined();
});
