/*
 * Drives the widgets as the game would and checks what a player could see or touch. Each test
 * shows a widget on the shared stage, calls its methods or sends it touches, lets time pass with
 * `step`, and then compares visible state such as runs, names, sizes or active children. Stage,
 * services and language are shared by all tests here, so a hook resets them after each one. The
 * expected numbers follow from the sizes and durations chosen in the test, so change both
 * together.
 */
import '../../test/setup';
import { afterEach, expect, test } from 'vitest';
import { clearStage, show, step } from '../../test/stage';
import { hub } from '../core/hub';
import { language } from '../core/language';
import { RefillingCount } from '../core/refillingCount';
import { GameData, resetServices } from '../core/services';
import { isDisabled, setDisabled } from '../engine/grey';
import { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { stage } from '../engine/stage';
import { Badge } from './badge';
import { group } from './build';
import { Button } from './button';
import { FlipCard } from './flipCard';
import { List } from './list';
import { piece } from './piece';
import { Progress } from './progress';
import { RefillLabel } from './refillLabel';
import { Slider } from './slider';
import { Splash } from './splash';
import { Tappable } from './tappable';
import { TextLabel } from './textLabel';
import { Typewriter } from './typewriter';

afterEach(() => {
  clearStage();
  resetServices(true);
  language.choose('zh_CN');
});

/**
 * The typewriter keeps the untyped rest in its runs with `isHidden` set, so only the runs without
 * that flag are what a player can read.
 */
const readable = (label: Typewriter) => {
  const shown = label.runs.filter((run) => !run.isHidden);
  return shown.map((run) => run.text).join('');
};

// English advances by one character and Arabic by a whole word with the space after it, so one
// tick reveals the four characters of the first Arabic word at once. `after` lists the readable
// text after 0, 1, 2 and 3 ticks.
test.each([
  { locale: 'en_US' as const, text: 'Go now', after: ['', 'G', 'Go', 'Go '] },
  {
    locale: 'ar_SD' as const,
    text: 'إلى المعركة الآن',
    after: ['', 'إلى ', 'إلى المعركة ', 'إلى المعركة الآن'],
  },
])('types a text in $locale', ({ locale, text, after }) => {
  language.choose(locale);
  const label = show(new Typewriter('body', 0.1));
  let ends = 0;
  label.onTyped = () => ends++;
  label.text = text;
  // The width is measured with the full text. It must not change while typing: hidden runs still
  // take up room, so the visible letters don't shift.
  const { width } = label;
  label.type();
  for (const part of after) {
    expect(readable(label)).toBe(part);
    expect(label.width).toBe(width);
    // Slightly more than the interval of 0.1, so each step brings one tick despite rounding. Four
    // steps make 0.46 seconds, which is still only four ticks.
    step(0.115);
  }
  // In English, four ticks have shown "Go n", and the first call reveals the rest. In Arabic, the
  // fourth tick found no further word and has already finished the text. Either way `onTyped` must
  // run once, as `finish` returns early when nothing is being typed.
  label.finish();
  label.finish();
  expect([readable(label), ends]).toEqual([text, 1]);
});

test('fills a progress bar in 0.4 seconds from its current value', () => {
  const bar = show(new Progress({}));
  // The first value appears at once, without an animation: the bar is at 0.2 before any time has
  // passed.
  bar.show(20, 100);
  expect(bar.value).toBe(0.2);
  // 300 of 100 is limited to a full bar. After half of the 0.4 seconds, the value has to lie
  // between 0.2 and 1.
  bar.show(300, 100);
  step(0.2);
  expect(bar.value).toBeGreaterThan(0.2);
  const { value } = bar;
  expect(value).toBeLessThan(1);
  // Stopping keeps the value reached so far. The next `show` starts from there and again needs 0.4
  // seconds.
  bar.stop();
  step(0.25);
  expect(bar.value).toBe(value);
  bar.show(300, 100);
  step(0.45);
  expect(bar.value).toBe(1);
  // A maximum of 0 gives an empty bar instead of a division by zero. The duration of 0 applies the
  // value without a step.
  bar.show(5, 0, 0);
  expect(bar.value).toBe(0);
});

test('moves a slider to a touch, from the right in Arabic', () => {
  const slider = show(new Slider());
  slider.setRange(1, 11);
  const chosen: number[] = [];
  slider.onChange = (value) => chosen.push(value);
  // A start and an end at the same point. Each such touch may report just one value, as an
  // additional call of `onChange` would lengthen `chosen`.
  const touch = (x: number) => {
    stage.touch(1, 'start', { x, y: 622 });
    stage.touch(1, 'end', { x, y: 622 });
  };
  // The range from 1 to 11 has its middle, 6, at x 360. The touch at 500 lies 140 to the right and
  // gives 10, four more. Mirrored, the same touch counts as four less and gives 2.
  touch(360);
  touch(500);
  expect(chosen).toEqual([6, 10]);
  stage.isMirrored = true;
  touch(500);
  // Reset before the assertion, so that a failure doesn't leave the stage mirrored for the tests
  // that follow.
  stage.isMirrored = false;
  expect(chosen).toEqual([6, 10, 2]);
});

test('disables the buttons of a slider at the ends of its range', () => {
  const slider = show(new Slider());
  slider.setRange(1, 3);
  // Sets the value and returns whether minus and plus are disabled, in this order. At 1 only minus
  // is off, at 3 only plus, and at 2 neither.
  const offAt = (value: number) => {
    slider.value = value;
    return ['btn_minus', 'btn_plus'].map((name) => isDisabled(slider.find(name)!));
  };
  expect([1, 2, 3].map(offAt)).toEqual([
    [true, false],
    [false, false],
    [false, true],
  ]);
});

test('restores the width of a card that is turned during a turn', () => {
  const card = show(new FlipCard(''));
  // Each turn begins before the previous one has ended. If a turn took the narrowed width it finds
  // as the full one, the card would stay narrow; the last step is long enough for the final turn
  // to end at a scale of 1.
  card.turn(true);
  step(0.3);
  card.turn(false);
  step(0.2);
  card.turn(true);
  step(1.1);
  expect([card.scaleX, card.isOpen]).toEqual([1, true]);
});

test('throws up pictures according to the amount, and removes them', () => {
  const splash = show(new Splash());
  splash.show('', 100);
  splash.show('', 1_000_000);
  step(1);
  // Both calls together throw 41 pictures, although the second amount is 10,000 times the first:
  // the number of pictures grows far more slowly than the amount.
  expect(splash.children).toHaveLength(41);
  step(5);
  expect(splash.children).toHaveLength(0);
});

test('ignores taps in a disabled node', () => {
  const panel = show(new Node());
  const button = panel.add(new Tappable());
  let taps = 0;
  button.onTap = () => taps++;
  // The panel is disabled, not the button: `tap` has to respect a disabled ancestor as well. The
  // refused tap leaves no trace, so the one after it counts.
  setDisabled(panel, true);
  button.tap();
  setDisabled(panel, false);
  button.tap();
  expect(taps).toBe(1);
});

test("greys out a button that isn't ready, but accepts its taps", () => {
  const button = show(new Button('primary', false));
  let taps = 0;
  button.onTap = () => taps++;
  // Returns the paths of the pictures in the button. The empty array drops other nodes and lets
  // the compiler narrow the type, which a plain filter and map might not.
  const look = () => [...button.tree()].flatMap((node) => (node instanceof Picture ? [node.path] : []));
  // Unlike a disabled node, one that isn't ready changes only its look. The single tap of this
  // test happens in this state and must reach the action.
  button.isReady = false;
  expect(look()).toEqual(['skin/button-disabled']);
  button.tap();
  button.isReady = true;
  expect(look()).toEqual(['skin/button-primary']);
  expect(taps).toBe(1);
});

test('updates a badge only while it is visible', () => {
  let mails = 0;
  GameData.ReminderProxy.registerCommand('Mail', () => mails);
  const badge = show(new Badge()).watch('Mail');
  const shown = () => badge.children.filter((child) => child.active).length;
  expect(shown()).toBe(0);
  mails = 1;
  GameData.ReminderProxy.changeValue('Mail');
  // The badge doesn't have to follow a change at once, so the test gives it time before looking.
  step(0.6);
  expect(shown()).toBe(1);
  // A change that arrives while the badge is hidden must not be lost: it shows the new number as
  // soon as it is active again, without another step. 120 is displayed as 99, the highest number.
  badge.active = false;
  mails = 120;
  GameData.ReminderProxy.changeValue('Mail');
  step(0.6);
  expect(shown()).toBe(1);
  badge.active = true;
  expect(badge.children.flatMap((child) => ('text' in child && child.active ? child.text : []))).toEqual([
    '99',
  ]);
});

test('reuses cells when a list shrinks or scrolls quickly', () => {
  const list = show(new List(() => new Node().setSize(100, 100), {}));
  list.setSize(100, 300);
  const seen = () => list.content.children.filter((child) => child.active).map((child) => child.name);
  // The name tells which item a cell shows at the moment, since the same node serves many items in
  // turn.
  const fill = (cell: Node, item: number) => {
    cell.name = String(item);
  };
  const items = Array.from({ length: 1000 }, (_, at) => at);
  list.show(items, fill);
  list.scrollToIndex(500);
  // Three cells of 100 fit into the height of 300: 500 to 502. One more is kept ready on each
  // side. The names are also expected in ascending order among the children.
  expect(seen()).toEqual(['499', '500', '501', '502', '503']);
  // 90,000 divided by 100 leads to item 900. The scroll passes about 400 items within 0.05
  // seconds, so cells can't be handed on row by row.
  list.scrollTo({ y: 90_000 }, 0.05);
  step(0.1);
  expect(seen()).toEqual(['899', '900', '901', '902', '903']);
  // The list is still scrolled far beyond the two remaining items, so it has to return to the
  // start. The total of children shows that cells were reused rather than created for each item
  // passed.
  list.show(items.slice(0, 2), fill);
  expect(seen()).toEqual(['0', '1']);
  expect(list.content.children.length).toBeLessThan(12);
});

test('keeps the visible rows in place when rows above them change their height', () => {
  const list = show(new List(() => new Node().setSize(100, 100), { measured: true, gap: 10 }));
  list.setSize(100, 300);
  // Uneven but repeatable heights from 40 to 199: the first rows get 40, 77, 114 and 151.
  const heights = Array.from({ length: 50 }, (_, at) => 40 + ((at * 37) % 160));
  const fill = (cell: Node, height: number, index: number) => {
    cell.name = String(index);
    cell.height = height;
  };
  // The y axis points up, so the upper edge is the lower one plus the height.
  const top = (index: number) => {
    const { y, height } = list.cellAt(index)!.worldBox;
    return y + height;
  };
  list.show(heights, fill);
  for (let y = 0; y < 2000; y += 150) {
    list.scrollTo({ y });
    const seen = list.content.children.filter((child) => child.active).map((child) => Number(child.name));
    // The visible rows must follow each other without a gap or a repetition, for example 7, 8, 9,
    // whichever row is the first.
    expect(seen).toEqual(seen.map((_, at) => seen[0]! + at));
  }
  list.scrollToIndex(30);
  expect(top(30)).toBe(790);
  list.show(heights, fill);
  expect(top(30)).toBe(790);
  // Scrolling back by 200 brings rows above row 30 into view. Whatever height they turn out to
  // have, row 30 has to move by exactly 200, from 790 to 590.
  list.scrollTo({ y: list.offset.y - 200 });
  expect(top(30)).toBe(590);
});

test.each([false, true])(
  'scrolls a horizontal list until an item is fully visible, mirrored: %s',
  (isMirrored) => {
    stage.isMirrored = isMirrored;
    const list = show(new List(() => new Node().setSize(100, 100), { rows: 1, gap: 10, padding: 20 }));
    list.setSize(300, 100);
    list.show([...'abcdefgh'], (cell, letter) => {
      cell.name = letter;
    });
    expect(list.isWhollyVisible(4)).toBe(false);
    list.scrollToIndex(4, 0, true);
    // Item 4 begins at 20 + 4 × 110 = 460 and ends at 560. With the padding of 20 that makes 580,
    // and minus the width of 300 an offset of 280. Mirroring must not change this number.
    expect([list.offset.x, list.isWhollyVisible(4)]).toEqual([280, true]);
    stage.isMirrored = false;
  },
);

test('counts a refilling value and, at 0, the time until the next one', () => {
  const count = new RefillingCount(() => ({ cap: 2, period: 3000 }));
  count.state = { value: 2, since: 1 };
  const label = show(new RefillLabel('body', {}));
  const turns: boolean[] = [];
  label.onTurn = (hasSome) => turns.push(hasSome);
  label.show(count);
  const texts = [label.text];
  count.spend(2);
  // One unit returns every 3 seconds. After 1 and 2 seconds, 2 and 1 remain; after 3.1 the first
  // unit is back, and after 6.1 the second.
  for (const seconds of [1, 1, 1.1, 3]) {
    step(seconds);
    texts.push(label.text);
  }
  expect(texts).toEqual(['2/2', '00:00:02', '00:00:01', '1/2', '2/2']);
  // `onTurn` reports the first state, then only changes between none and some. The step from 1 to
  // 2 isn't reported.
  expect(turns).toEqual([true, false, true]);
});

test('refreshes a piece once per frame, however many events it receives', () => {
  let drawn = 0;
  class Purse extends piece(group({})) {
    protected override changesWith = ['ItemChange', 'S2C_SYNC_NUM'] as const;
    override refresh(): void {
      drawn++;
    }
  }
  const purse = show(new Purse());
  expect(drawn).toBe(1);
  // Eleven events of two kinds arrive before the next frame. They only mark the piece as outdated,
  // so `drawn` stays at 1 until the step.
  for (let tap = 0; tap < 10; tap++) hub.send('ItemChange', 'money', tap + 1, tap);
  hub.send('S2C_SYNC_NUM', { nums: [] });
  expect(drawn).toBe(1);
  step(0.1);
  expect(drawn).toBe(2);
  // This refresh is still due when the piece is destroyed, and must not happen afterwards.
  hub.send('ItemChange', 'money', 1, 0);
  purse.destroy();
  step(0.1);
  expect(drawn).toBe(2);
});

test.each([
  { role: 'body', green: '#286B54', orange: '#9a4d00', pale: '#6b601b' },
  { role: 'noteOnLacquer', green: '#8CC7AE', orange: '#ea9d3d', pale: '#fff4af' },
] as const)('adapts the colors of a text to the background of $role', ({ role, green, orange, pale }) => {
  const label = show(new TextLabel(role));
  label.markup = '<color=green>1</c><color=#EA9D3D>2</c><color=#fff4af>3</c>';
  // For `noteOnLacquer`, orange and the pale tone keep their values, merely in lower case. For
  // `body`, both become darker. The named green has a different value in each role.
  expect(label.runs.map(({ color }) => color)).toEqual([green, orange, pale]);
});
