/*
 * Plays the hero features against a simulated server and checks that the client's early changes
 * and the server's state end up equal. Each test enters a fresh world, acts through proxies or
 * taps, moves time on with world.step, and then compares results. Requests and toasts are recorded
 * in shared variables that are reset before every test. Several tests delay, refuse or lose
 * replies on purpose, so the lengths of the steps matter: they decide which request or reply is
 * still under way at the next action.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { fightingOf } from '../../../server/features/heroes/strength';
import { gatherCourt } from '../../../test/court';
import { TestWorld } from '../../../test/world';
import { abandonRequests } from '../../core/ask';
import { clock } from '../../core/clock';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { day } from '../../core/spans';
import { ScrollView } from '../../engine/scroll';
import { stage } from '../../engine/stage';
import { attributeNames, attributeTypes } from '../../game/attributes';
import { itemInfo } from '../../game/items';
import { MiracleType } from '../../game/miracleTypes';
import { screens } from '../../ui/screens';
import { itemTemplates } from '../player/tables';
import type { QVBookUpgrade } from './QVBookUpgrade';
import type { QVHeroDetail } from './QVHeroDetail';
import { bookPart, fightingValue, SkillType } from './rules';

/**
 * Both heroes start below their level limit: this one at level 25, the other at 16. The expected
 * levels and prices below build on that.
 */
const id = 900002;
const other = 900004;
let world: TestWorld;
let sent: [name: string, values: object][];
let toasts: string[];

beforeEach(async () => {
  world = await TestWorld.enter({
    player: (player) => {
      gatherCourt(player);
      player.state.miracles.set(3, { times: 1, last: 0 });
    },
  });
  // A high draw keeps miracles from happening, so that a paid level counts as one. Tests that want
  // a miracle return 0 or 0.1 instead.
  vi.spyOn(Math, 'random').mockReturnValue(0.9);
  // The original function is kept before the spy replaces it; calling ports.send inside the mock
  // would call the mock again.
  const { send } = ports;
  sent = [];
  vi.spyOn(ports, 'send').mockImplementation((name, values) => {
    // The trailing underscore matters: C2S_HEROS_REQ, which refetches the roster, doesn't match
    // and so isn't counted in sent.
    if (name.startsWith('C2S_HERO_')) sent.push([name, values]);
    return send(name, values);
  });
  toasts = [];
  vi.spyOn(ports, 'toast').mockImplementation((phrase) => void toasts.push(phrase));
});
afterEach(() => {
  vi.restoreAllMocks();
  world.end();
});

const hero = (heroID = id) => GameData.HeroProxy.getHero(heroID)!;
const levelUp = (times = 1, heroID = id) => GameData.TrainingProxy.levelUp(heroID, times);

/** The same values as known by the client and by the server. */
const views = () => {
  // Both lists are compared by position, so a value added to one needs its counterpart at the same
  // place in the other. For example, keepMoney corresponds to exp, and bookDic has to list its
  // levels in the order of the server's books.
  const { state, person } = world.player;
  const ids = [id, other];
  return {
    client: [
      GameData.UserProxy.userInfo.money,
      GameData.UserProxy.userInfo.battlevalue,
      ...ids.map((each) => {
        const { heroLv, keepMoney, bookExp, skillExp, skills, bookDic } = hero(each);
        return [heroLv, keepMoney, bookExp, skillExp, skills, [...bookDic.values()]];
      }),
      hero().fighting,
      ...attributeTypes.map((kind) => GameData.UserProxy.strength.heroes(kind)),
    ],
    server: [
      world.player.count('money'),
      world.server.world.powerOf(person),
      ...ids.map((each) => {
        const { lv, exp, book_exp, skill_exp, skill_lv, books } = state.heroes.get(each)!;
        return [lv, exp, book_exp, skill_exp, skill_lv, books.map((book) => book.lv)];
      }),
      fightingOf(person, state.heroes.get(id)!, world.server.world),
      ...attributeTypes.map((kind) => world.server.world.strengthOf(person)[attributeNames[kind]]),
    ],
  };
};
/**
 * Call this after enough time for pending batches and replies. Until then the client is ahead of
 * the server by the taps not yet confirmed.
 */
const expectAgreement = () => {
  const { client, server } = views();
  expect(client).toEqual(server);
};

it.each([
  { what: 'one book', books: [{ star: 3, kind: 1, level: 5 }], part: 312 },
  { what: 'the levels of the academy', books: [{ star: 3, kind: 1, level: 7 }], part: 436 },
  {
    what: 'several books, rounded once',
    books: [
      { star: 1, kind: 1, level: 1 },
      { star: 2, kind: 1, level: 2 },
      { star: 8, kind: 2, level: 9 },
    ],
    part: 104,
  },
])('counts $what', ({ books, part }) => {
  expect(bookPart(books, 10, 1)).toBe(part);
});

it('excludes the academy from the fighting value', () => {
  const books = [
    { star: 2, kind: 1, level: 3 },
    { star: 4, kind: 1, level: 1 },
  ];
  expect(fightingValue(books, 10, 77)).toBe(500_077);
});

it('adds up the bonuses of medicine, a beauty and a halo, and updates them after every change', () => {
  const { HeroProxy } = GameData;
  // Yun Wuxin has a halo from the start, which adds 25 %.
  const one = HeroProxy.heroInfos.find(({ template }) => template!.fetter_id.length > 0)!;
  // With a book part of 400, the halo adds 100 at first. After the changes, the percentages apply
  // to book and medicine together, 1400: the beauty gives 50 + 140 = 190 and the halo 350. Neither
  // bonus raises the other.
  const { book } = one.getParts(1);
  expect(one.getParts(1)).toEqual({ book, medicine: 0, beauty: 0, halo: Math.floor(book / 4) });
  one.medicine.increase(1, 1000);
  // A percent of 1000 means 10 %, as the division by 10 below shows. The event after this line
  // announces the new bonus.
  HeroProxy.bonuses.beauty = (_, kind) => (kind === 1 ? { number: 50, percent: 1000 } : undefined);
  hub.send('BeautySkillUp');
  expect(one.getParts(1)).toEqual({
    book,
    medicine: 1000,
    beauty: Math.floor(50 + (book + 1000) / 10),
    halo: Math.floor((book + 1000) / 4),
  });
  const before = one.attribute;
  one.heroLv++;
  expect(one.attribute).toBeGreaterThan(before);
});

it('batches quick taps into one request, and agrees with the server', async () => {
  for (let tap = 0; tap < 3; tap++) {
    levelUp();
    await world.step(0.4);
  }
  // The level has risen with each tap, but after 1.2 seconds no request has left, because the taps
  // are less than the batch's pause apart.
  expect([sent.length, hero().heroLv]).toEqual([0, 28]);
  await world.step(1);
  expect(sent).toEqual([['C2S_HERO_LVUP_REQ', { hero_id: id, up_lv: 3, add_exp: 0, miracle_lv: [] }]]);
  expect(GameData.UserProxy.userInfo.money).toBe(500_000 - 9897 - 10_988 - 12_161);
  expectAgreement();
});

it('pays the last money towards the next level', async () => {
  // Leaves 22,000. Two levels cost 9897 + 10,988 = 20,885, and the remaining 1115 go into
  // keepMoney, which ends the loop of levelUp long before ten rounds. The request then carries two
  // full levels and 1115 as add_exp.
  world.player.pay(itemInfo('money', 500_000 - 22_000));
  world.server.sendChanges();
  await world.step(0.1);
  levelUp(10);
  expect([hero().heroLv, hero().keepMoney, GameData.UserProxy.userInfo.money]).toEqual([27, 1115, 0]);
  // With no money left, this tap only shows a toast and opens a tip; it adds nothing to the batch,
  // so there is still one request below.
  levelUp();
  expect(toasts).toEqual(['halvix_55']);
  await world.step(0.5);
  expect(sent.map(([, values]) => values)).toEqual([
    { hero_id: id, up_lv: 2, add_exp: 1115, miracle_lv: [] },
  ]);
  expectAgreement();
});

it('batches several heroes and skills separately, with their own miracles', async () => {
  // Client and server each hold their own VIP level, so both have to be set before a miracle is
  // provoked.
  GameData.UserProxy.userInfo.vipLevel = 4;
  world.player.person.vip = 4;
  // Applies to one draw, which the first levelUp uses up. That hero gains three levels for the
  // price of one, 16 to 19, and reports the level before the miracle, 16. The next hero draws 0.9
  // again and gains one.
  vi.mocked(Math.random).mockReturnValueOnce(0.1);
  levelUp(1, other);
  levelUp();
  GameData.TrainingProxy.skillUp(id, SkillType.Know);
  GameData.TrainingProxy.skillUp(id, SkillType.Know);
  await world.step(2);
  expect(sent).toEqual([
    ['C2S_HERO_SKILL_LVUP_REQ', { hero_id: id, skill_idx: 1, up_lv: 2 }],
    ['C2S_HERO_LVUP_REQ', { hero_id: other, up_lv: 3, add_exp: 0, miracle_lv: [16] }],
    ['C2S_HERO_LVUP_REQ', { hero_id: id, up_lv: 1, add_exp: 0, miracle_lv: [] }],
  ]);
  expect([hero(other).heroLv, hero().skills]).toEqual([19, [1, 3]]);
  expectAgreement();
});

it('stays consistent when replies are late and taps continue', async () => {
  for (const name of ['C2S_HERO_LVUP_REQ', 'C2S_HEROS_REQ', 'C2S_HERO_LVUP_REQ', 'C2S_HERO_LVUP_REQ']) {
    world.server.faults.late(name, 1);
  }
  levelUp();
  await world.step(1.5);
  levelUp();
  levelUp();
  // Sends the two pending taps before asking for the roster. The fourth tap follows that request,
  // so the late roster doesn't contain it and must not undo it: 25 + 4 = 29.
  GameData.HeroProxy.requestInfos();
  levelUp();
  await world.step(6);
  expect(hero().heroLv).toBe(29);
  expectAgreement();
});

it('never spends the same money twice', async () => {
  // Leaves 30,000. The second tap is paid while the reply to the first is still on its way, so a
  // balance that reflects only the first payment must not bring back the 10,988 already spent.
  // After both, 9115 remain, less than the 12,161 of the third level, and become keepMoney.
  world.player.pay(itemInfo('money', 500_000 - 30_000));
  world.server.sendChanges();
  world.server.faults.late('C2S_HERO_LVUP_REQ', 0.5);
  await world.step(0.1);
  levelUp();
  await world.step(1.1);
  levelUp();
  await world.step(0.6);
  expect(GameData.UserProxy.userInfo.money).toBe(30_000 - 9897 - 10_988);
  levelUp();
  await world.step(2);
  expect(hero().keepMoney).toBe(9115);
  expectAgreement();
});

it.each([
  { trouble: 'refuses', plan: () => world.server.faults.refuse('C2S_HERO_LVUP_REQ', 3001), lv: 25 },
  { trouble: 'never answers', plan: () => world.server.faults.never('C2S_HERO_LVUP_REQ'), lv: 27 },
  { trouble: 'disconnects after the taps', plan: () => world.server.drop(), lv: 27 },
])('recovers the state when the server $trouble', async ({ plan, lv }) => {
  ports.open('UI_HEROLIST');
  await world.step(0.5);
  plan();
  levelUp();
  levelUp();
  // Long enough for a missing reply to be given up and the state to be fetched again.
  await world.step(25);
  expect(hero().heroLv).toBe(lv);
  expectAgreement();
  // At level 27 the list has to stay open. After a refusal, which makes TrainingProxy close it, it
  // may be closed only if a toast was shown as well.
  expect(screens.isOpen('UI_HEROLIST')).toBe(lv !== 25 || toasts.length === 0);
});

it.each([
  { what: 'heroes', again: () => GameData.HeroProxy.requestInfos() },
  { what: 'miracles', again: () => GameData.MiracleProxy.requestMiracleData() },
])('flushes pending taps before it refetches the $what', async ({ again }) => {
  levelUp();
  again();
  // Too short for the batch's own pause, so the request can only come from the flush. A roster
  // fetched before the tap was sent would still hold level 25.
  await world.step(0.2);
  expect([sent.length, hero().heroLv]).toEqual([1, 26]);
});

it('reverts a skill that the server has refused', async () => {
  world.server.faults.refuse('C2S_HERO_SKILL_LVUP_REQ', 3001);
  GameData.TrainingProxy.skillUp(id, SkillType.Debate);
  expect(hero().skills).toEqual([2, 1]);
  await world.step(1);
  expect(hero().skills).toEqual([1, 1]);
  expectAgreement();
});

it('animates ten levels at once like one, but each level of a miracle', async () => {
  ports.open('UI_HERODETAIL', { heroID: id });
  await world.step(0.5);
  const { btn_upgrade, node_level } = (screens.get('UI_HERODETAIL') as QVHeroDetail).ui;
  const playSound = vi.spyOn(GameData.SoundProxy, 'playSound');
  // Shadows the helper above: this one taps the real button and returns how often the success
  // sound was played, which stands for the number of animated steps.
  const levelUp = async (isTen: boolean) => {
    node_level.ui.check_ten.isOn = isTen;
    playSound.mockClear();
    await world.tap(btn_upgrade);
    await world.step(2);
    return playSound.mock.calls.filter(([sound]) => sound === audioID.up_success).length;
  };
  // The array is evaluated in order, so the level is read after the tap and its animation are
  // done.
  expect([await levelUp(true), hero().heroLv]).toEqual([1, 35]);
  world.player.person.vip = GameData.UserProxy.userInfo.vipLevel = 2;
  vi.spyOn(Math, 'random').mockReturnValue(0);
  // The miracle's three levels, 35 to 38, are animated one by one, unlike the ten levels bought at
  // once, which make one sound.
  expect([await levelUp(false), hero().heroLv]).toEqual([3, 38]);
});

it('ignores taps on levels, skills and other heroes while the last one is animated', async () => {
  ports.open('UI_HERODETAIL', { heroID: id });
  await world.step(0.5);
  const { ui } = screens.get('UI_HERODETAIL') as QVHeroDetail;
  const { btn_selectHero, btn_upgrade, item_skill, lab_name, node_heroes, tab_panel } = ui;
  await world.tap(btn_selectHero);
  const { heroLv } = hero();
  const { text } = lab_name;
  const face = node_heroes.ui.list_hero.cells.find((cell) => !cell.ui.img_chosen.active)!;
  // The second tap on the button and the one on another portrait fall into the animation of the
  // first, so one level is gained and the name stays.
  for (const node of [btn_upgrade, btn_upgrade, face]) await world.tap(node);
  expect([hero().heroLv, lab_name.text]).toEqual([heroLv + 1, text]);
  await world.step(0.3);
  await world.tap(btn_upgrade);
  expect(hero().heroLv).toBe(heroLv + 2);
  await world.step(0.5);
  await world.tap(face);
  expect(lab_name.text).not.toBe(text);

  await world.tap(tab_panel.tabs[1]!);
  const { node_debate, node_know } = item_skill.ui;
  // Holds the hero's own array, which skillUp changes in place, so both expectations below see the
  // current levels without reading the hero again. The hero is the one picked by the portrait.
  const { skills } = hero(item_skill.heroID);
  for (const { ui } of [node_debate, node_know]) await world.tap(ui.btn_up);
  expect(skills).toEqual([2, 1]);
  await world.step(0.5);
  await world.tap(node_know.ui.btn_up);
  expect(skills).toEqual([2, 2]);
});

it("identifies books by their index in the hero's list", async () => {
  const { BookProxy } = GameData;
  const books = hero().template!.book_id;
  // The last book is used because its index differs clearly from its ID and from the first
  // position; a mix-up would raise another book or fail.
  const last = books.at(-1)!;
  const [first, experience] = BookProxy.getStudies(last);
  // Resolves to true if the study went through. A refusal by the server and a lack of experience
  // both give undefined.
  const study = async (way: typeof first) => {
    const done = BookProxy.study(id, last, way!);
    await world.step(0.2);
    return done;
  };
  expect(await study(experience)).toBe(true);
  expect(hero().bookDic.get(last)).toBe(2);
  world.server.faults.refuse('C2S_HERO_BOOK_LVUP_REQ', 2002);
  expect(await study(experience)).toBe(undefined);
  await world.step(0.2);
  expectAgreement();
  world.player.state.heroes.get(id)!.peerage_lv = 0;
  // Emptying the experience on the client makes the study fail there, which the last toast shows.
  hero().bookExp = 0;
  expect(await study(experience)).toBe(undefined);
  expect(toasts.at(-1)).toBe('bookUpgrade_3');
});

it('ignores taps on a book while the effect of the last one runs, unless no more are affordable', async () => {
  const book = hero().template!.book_id[0]!;
  const { cost } = GameData.BookProxy.getStudies(book)[1]!;
  // Pays for exactly two studies, on both sides, so that the client and the server run out
  // together.
  hero().bookExp = world.player.state.heroes.get(id)!.book_exp = 2 * cost.amount;
  ports.open('UI_BOOKUPGRADE', { heroID: id, bookID: book });
  await world.step(0.5);
  const { btn_up } = (screens.get('UI_BOOKUPGRADE') as QVBookUpgrade).ui.study_1.ui;
  const levels = [];
  // Taps come about 0.6 seconds apart, shorter than the effect. The first raises the book to 2,
  // the second is ignored, the third raises it to 3. The fourth also comes during an effect, but
  // as nothing more is affordable it isn't swallowed: it shows the toast.
  for (let tap = 0; tap < 4; tap++) {
    await world.tap(btn_up);
    await world.step(0.6);
    levels.push(hero().bookDic.get(book));
  }
  expect([levels, toasts]).toEqual([[2, 2, 3, 3], ['bookUpgrade_3']]);
  expectAgreement();
});

it('pays for a study once, even if an older roster arrives in between', async () => {
  const { BookProxy, HeroProxy } = GameData;
  const book = hero().template!.book_id[0]!;
  // The roster was requested before the study and arrives 0.2 seconds earlier than its reply,
  // still with the old book level. The result has to be level 2 with one payment, whichever state
  // the client held in between.
  world.server.faults.late('C2S_HEROS_REQ', 0.3);
  world.server.faults.late('C2S_HERO_BOOK_LVUP_REQ', 0.5);
  HeroProxy.requestInfos();
  void BookProxy.study(id, book, BookProxy.getStudies(book)[1]!);
  await world.step(1);
  expect(hero().bookDic.get(book)).toBe(2);
  expectAgreement();
});

it('applies the gains of an item to all heroes, with one event', async () => {
  const [forOne, forAll] = [101002, 105001];
  world.player.give(itemInfo(forOne, 3), itemInfo(forAll, 2));
  world.server.sendChanges();
  await world.step(0.1);
  const changes: number[] = [];
  hub.on('HeroAttributeChange', (heroID) => changes.push(heroID), world.scope);
  const give = async (item: number, count: number) => {
    const result = GameData.ItemProxy.requestUseItem(item, count, { heroID: id });
    await world.step(0.2);
    return (await result)?.gains.length;
  };
  // Two items give one combined gain of 100, thus 50 each, which explains the 150 after the third
  // item.
  expect([await give(forOne, 2), hero().medicine.get(1)]).toEqual([1, 100]);
  expect(await give(forAll, 2)).toBe(14);
  // One event for each of the two uses, although the second one changed many heroes.
  expect(changes).toHaveLength(2);
  expectAgreement();
  // The outcome on the server is unknown.
  world.server.faults.never('C2S_USE_PROP');
  // The server uses the item, but its reply is lost. Abandoning the requests ends the wait at
  // once; the caller gets undefined, and the medicine still has to arrive by a refetch.
  const lost = give(forOne, 1);
  abandonRequests();
  expect([await lost, hero().medicine.get(1)]).toEqual([undefined, 150]);
});

it('shows the gains of all heroes until a tap; a drag scrolls the list', async () => {
  world.player.give(itemInfo(105001, 1));
  world.server.sendChanges();
  await world.step(0.1);
  GameData.ItemProxy.useItem(105001);
  await world.step(1);
  const list = [...screens.get('UI_HeroQuick')!.tree()].find((node) => node instanceof ScrollView)!;
  // Moves the finger by 160 units before lifting it, which has to scroll the list and must not
  // count as the tap that closes the screen.
  stage.touch(0, 'start', { x: 360, y: 600 });
  for (const y of [640, 700, 760]) stage.touch(0, 'move', { x: 360, y });
  stage.touch(0, 'end', { x: 360, y: 760 });
  await world.step(1);
  expect([list.offset.y > 0, screens.isOpen('UI_HeroQuick')]).toEqual([true, true]);
  await world.tap(list);
  await world.step(1);
  expect(screens.isOpen('UI_HeroQuick')).toBe(false);
});

it('shows details of a hero while a finger rests on the portrait', async () => {
  const dialog = (await screens.open('UI_ItemUseHeroSelect', { id: 101001 }))!;
  await world.step(0.5);
  // Takes the first portrait, which belongs to the hero sorted to the top. The text expected below
  // starts with the level and speciality, the first two entries of that row's details.
  const { x, y, width, height } = [...dialog.tree()].find(({ name }) => name === 'node_portrait')!.worldBox;
  const details = () =>
    world.texts.filter((text) => text.startsWith('Level: 60\nSpeciality: Force, Wisdom\n'));
  stage.touch(0, 'start', { x: x + width / 2, y: y + height / 2 });
  await world.step(0.1);
  expect(details()).toHaveLength(1);
  stage.touch(0, 'end', { x, y });
  await world.step(0.1);
  expect(details()).toEqual([]);
});

it('shows a promotion only after the server has accepted it', async () => {
  // Changed on the server alone, so the client has to fetch the roster before it knows.
  world.player.state.heroes.get(id)!.lv = 100;
  GameData.HeroProxy.requestInfos();
  await world.step(0.2);
  const promote = async () => {
    void GameData.TrainingProxy.promote(id);
    await world.step(0.5);
    return [hero().peerageLv, hero().bookExp, screens.isOpen('UI_PEERAGESUCCESS')];
  };
  world.server.faults.refuse('C2S_HERO_PEERAGE_LVUP_REQ', 3001);
  // The refusal affects one request. The second attempt succeeds and adds 200 book experience, the
  // grant of rank 1, which promote reads before it raises the rank.
  expect(await promote()).toEqual([1, 2000, false]);
  expect(await promote()).toEqual([2, 2200, true]);
  expect(GameData.TrainingProxy.canUpPeerage(id)).toBe(true);
});

it.each([
  { trouble: 'answer', plan: () => world.server.faults.never('C2S_HERO_PEERAGE_LVUP_REQ'), lv: 2 },
  { trouble: 'request', plan: () => world.server.drop(), lv: 1 },
])('offers a promotion until it has happened, even if the $trouble is lost', async ({ plan, lv }) => {
  world.player.state.heroes.get(id)!.lv = 100;
  GameData.HeroProxy.requestInfos();
  ports.open('UI_HEROPEERAGEUP', { heroID: id });
  await world.step(0.5);
  plan();
  void GameData.TrainingProxy.promote(id);
  await world.step(15);
  expect([hero().peerageLv, screens.isOpen('UI_HEROPEERAGEUP')]).toEqual([lv, lv === 1]);
});

it('raises a halo after the server has accepted it, and keeps those locked that require others', async () => {
  const { HaloProxy } = GameData;
  const owner = 900058;
  const [, byItems, locked] = hero(owner).template!.fetter_id as [number, number, number];
  const raise = async () => {
    void HaloProxy.raise(owner, byItems);
    await world.step(0.5);
    return [HaloProxy.getLevel(owner, byItems), screens.isOpen('UI_HeroHaloUp')];
  };
  // Without the items, the attempt ends in a toast and leaves level 0. Once they are given, the
  // refused attempt changes nothing either, and the next one reaches level 1 and opens the screen.
  expect([await raise(), toasts]).toEqual([[0, false], ['halvix_67']]);
  world.player.give(itemInfo(106098, 5));
  world.server.sendChanges();
  world.server.faults.refuse('C2S_HERO_FETTER_LVUP_REQ', 3002);
  await world.step(0.1);
  expect([await raise(), await raise()]).toEqual([
    [0, false],
    [1, true],
  ]);
  const isOpen = () => HaloProxy.canUnlock(owner, HaloProxy.getHaloLvTemplate(locked)!);
  expect(isOpen()).toBe(false);
  // Set on the client alone, which is enough because canUnlock judges by the levels known there.
  hero(owner).haloDic.set(byItems, 10);
  expect(isOpen()).toBe(true);
});

it('grants a hero for a card, once', async () => {
  // Picks a card whose hero hasn't joined yet; otherwise even the first use would fail to grant
  // anyone.
  const card = itemTemplates.all.find(
    (item) => item.use_type === 10 && !GameData.HeroProxy.getHero(item.hero_id),
  )!;
  world.player.give(itemInfo(card.item_id, 6));
  world.server.sendChanges();
  await world.step(0.1);
  // Keeps the presentation from opening while still recording the calls.
  const open = vi.spyOn(ports, 'open').mockImplementation(() => {});
  for (let tap = 0; tap < 2; tap++) {
    GameData.ItemProxy.useItem(card.item_id);
    await world.step(0.5);
  }
  // Of six cards, the first tap uses one and the hero joins at level 1. The second tap uses none
  // and shows a toast.
  expect([hero(card.hero_id).heroLv, GameData.ItemProxy.getItemCount(card.item_id)]).toEqual([1, 5]);
  expect(open.mock.calls.filter(([screen]) => screen === 'UI_HeroDrama')).toHaveLength(1);
  expect(toasts).toEqual(['item_29']);
});

it('presents new heroes one by one, back on the main scene', async () => {
  ports.open('UI_MAINSCENE');
  await world.step(0.5);
  screens.close('UI_Notice');
  await world.step(1);
  ports.open('UI_HEROLIST');
  await world.step(0.1);
  const next = vi.fn();
  const { HeroProxy } = GameData;
  // The first hero has already joined and 0 stands for no hero of the roster. Together the two
  // calls run next once, and neither queues a presentation.
  HeroProxy.getNewHero(id, { next });
  HeroProxy.getNewHero(0, { next });
  expect([next.mock.calls.length, HeroProxy.lightHero]).toEqual([1, []]);
  const changes: number[] = [];
  hub.on('HeroNumChange', (heroID) => changes.push(heroID), world.scope);
  // Both heroes join on the server first, then are announced with isAtOnce false, so they are
  // queued while the hero list covers the main scene. Closing the list starts the presentations in
  // order of arrival.
  for (const heroID of [900020, 900021]) {
    world.player.state.heroes.set(heroID, { ...world.player.state.heroes.get(id)!, hero_id: heroID });
    hub.send('GetNewHero', heroID, { isAtOnce: false });
  }
  await world.step(1);
  expect([changes, HeroProxy.lightHero]).toEqual([
    [900020, 900021],
    [900020, 900021],
  ]);
  const met = () => screens.get('UI_HeroDrama')?.params;
  expect(met()).toBeUndefined();
  screens.close('UI_HEROLIST');
  await world.step(0.5);
  expect(met()).toEqual({ heroID: 900020 });
  // A hero who joins during a presentation waits for its end.
  hub.send('GetNewHero', 900022);
  screens.close('UI_HeroDrama');
  await world.step(0.5);
  expect(met()).toEqual({ heroID: 900021 });
  screens.close('UI_HeroDrama');
  await world.step(0.5);
  expect(met()).toEqual({ heroID: 900022 });
});

it('restores everything after the page was reloaded', async () => {
  // Several levels at once are flushed without the batch's pause, so half a second is enough for
  // the server to have them before the reload.
  levelUp(3);
  await world.step(0.5);
  const before = views();
  await world.reload();
  expect(views()).toEqual(before);
  levelUp(1);
  await world.step(2);
  expect(hero().heroLv).toBe(29);
  expectAgreement();
});

it('counts a miracle for the new day if its taps were sent after midnight', async () => {
  // Jumps to half a second before midnight; after the next step 0.4 seconds remain. The batch
  // waits longer than that, so the tap falls on the old day and its request on the new one, where
  // both sides have to count the miracle.
  world.jump((day - clock.todayTime()) / 1000 - 0.5);
  await world.step(0.1);
  vi.spyOn(Math, 'random').mockReturnValue(0);
  GameData.UserProxy.userInfo.vipLevel = 2;
  GameData.TrainingProxy.levelUp(id);
  await world.step(2);
  expect(world.player.state.miracles.get(MiracleType.Hero)?.times).toBe(1);
  expect(GameData.MiracleProxy.getTimes(MiracleType.Hero)).toBe(1);
});
