import '../../test/setup';
import { afterEach, expect, test } from 'vitest';
import { clearStage, frames, show } from '../../test/stage';
import { ports } from '../core/ports';
import { Node } from '../engine/node';
import { Pages } from './pages';
import { Tabs } from './tabs';

afterEach(clearStage);

test('shows why a tab is disabled, and scrolls to a selected one', () => {
  const tabs = show(new Tabs(Array.from({ length: 8 }, (_, at) => `A long name ${at}`)));
  const chosen: number[] = [];
  const said: string[] = [];
  const { toast } = ports;
  ports.toast = (text) => said.push(text);
  tabs.onSelect = (index) => chosen.push(index);
  tabs.enable(1, false, 'not yet');
  tabs.tabs[1]!.tap();
  tabs.tabs[2]!.tap();
  ports.toast = toast;
  expect([chosen, said, tabs.selected]).toEqual([[2], ['not yet'], 2]);
  tabs.select(7);
  frames(30);
  const { x, width } = tabs.tabs[7]!.worldBox;
  expect(x + width).toBeLessThanOrEqual(tabs.worldBox.x + tabs.width);
});

test('creates a page when it is first shown, and keeps it', () => {
  const pages = show(new Pages()).setSize(100, 100);
  let made = 0;
  const make = () => {
    made++;
    return new Node();
  };
  const first = pages.show('first', make);
  const second = pages.show('second', make);
  expect([first.active, second.active, pages.show('first', make) === first, made]).toEqual([
    false,
    true,
    true,
    2,
  ]);
  expect([first.active, second.active, first.width]).toEqual([true, false, 100]);
});
