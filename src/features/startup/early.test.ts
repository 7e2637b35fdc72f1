/*
 * Guards the split between what the login needs and what arrives later with the game. The first
 * test builds the early screens, taps through the login's dialogs and checks that no picture or
 * letter belongs to the game's share. The second checks that the fonts cover the Chinese
 * characters on the agreement pictures.
 */
import { afterEach, expect, it } from 'vitest';
import { cuts } from '../../../scripts/fontsPlugin';
import { TestWorld } from '../../../test/world';
import { pictureOf } from '../../art/early';
import { paper } from '../../art/places/papers';
import { Label } from '../../engine/label';
import { Picture } from '../../engine/picture';
import { LoadingProgress } from '../../ui/feedback/LoadingProgress';
import { screens } from '../../ui/screens';
import { QVLogin } from '../login/QVLogin';
import { QVUIMaincityLoading } from './QVUIMaincityLoading';

let world: TestWorld;
afterEach(() => world.end());

it("shows the login without loading the game's pictures and fonts", async () => {
  world = await TestWorld.arrive({ locale: 'zh_CN' });
  const nodes = [QVLogin, QVUIMaincityLoading, LoadingProgress].flatMap((Screen) => [...new Screen().tree()]);
  const paths = nodes.flatMap((node) => (node instanceof Picture && node.path ? [node.path] : []));
  // A promise means that the picture still has to be loaded. Comparing lists instead of counts
  // makes a failure print the paths.
  expect(paths.filter((path) => pictureOf(path) instanceof Promise)).toEqual([]);
  const [, ofGame = ''] = cuts();
  const texts = nodes.flatMap((node) => (node instanceof Label ? [node.text] : []));
  void screens.open('UI_LOGIN');
  await world.step(0.5);
  const { ui } = screens.get('UI_LOGIN') as QVLogin;
  for (const button of [ui.btn_quicklogin, ui.btn_notice]) {
    await world.tap(button);
    await world.step(0.6);
    // Dialogs set some texts only when they open, so the trees built above don't contain them.
    texts.push(...world.texts);
  }
  expect(texts.filter((text) => [...text].some((letter) => ofGame.includes(letter)))).toEqual([]);
});

it('includes the characters on pictures in the fonts of the game', () => {
  const inFonts = cuts().join('');
  const words = ['agreement', 'private'].flatMap((kind) =>
    [1, 2, 3, 4, 5].map((page) => paper(kind, page).words),
  );
  const letters = words.flat().flatMap((each) => each?.text.match(/[\u4e00-\u9fff]/g) ?? []);
  // Without this, an empty list of letters would let the next check pass without testing anything.
  expect(letters.length).toBeGreaterThan(100);
  expect(letters.filter((letter) => !inFonts.includes(letter))).toEqual([]);
});
