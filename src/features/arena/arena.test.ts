/*
 * Plays the arena through its real screens and proxies against a test server, then compares what
 * the client shows and stores with the server's state. `enter` creates the world, `begin` opens a
 * series, and `fight` plays one round, so they have to run in that order. Time advances through
 * `world.step`, which is why requests are often started without awaiting them. The last tests
 * cover changed lists, random faults and touch targets.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { command } from '../../../server/console';
import { record } from '../../../server/features/arena/record';
import { Random } from '../../../server/random';
import { gatherCourt } from '../../../test/court';
import { TestWorld } from '../../../test/world';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { Node } from '../../engine/node';
import { stage } from '../../engine/stage';
import { nodeAt } from '../../engine/touch';
import type { UIID } from '../../ui/registry';
import { screens } from '../../ui/screens';
import type { List } from '../../widgets/list';
import type { Piece } from '../../widgets/piece';
import type { Progress } from '../../widgets/progress';
import type { Several } from '../../widgets/several';
import type { Tappable } from '../../widgets/tappable';
import { BonusKind } from './rules';
import { YaMenStatus } from './YaMenProxy';

/**
 * Replaced by each `enter`, so every test has to call that before using the helpers below.
 */
let world: TestWorld;
afterEach(() => {
  // Spies are removed before the world ends, so its shutdown runs with the real functions.
  vi.restoreAllMocks();
  world.end();
});

const champion = 900047;

async function enter(): Promise<void> {
  world = await TestWorld.enter({
    player: (player) => {
      gatherCourt(player);
      player.person.memberId = 1001;
      player.person.vip = 6;
      // The huge force lets the champion win by default; `fight` lowers the health when a loss is
      // wanted.
      player.state.heroes.get(champion)!.extr_attr = { force: 1e8, intelligence: 0, politics: 0, charm: 0 };
      for (const id of [106011, 106012, 106033]) player.give({ id, amount: 3 });
    },
  });
}

const ui = (id: UIID) => (screens.get(id) as unknown as { ui: Record<string, Node> }).ui;
const cellsOf = (id: UIID, name: string) => (ui(id)[name] as unknown as Several<Tappable>).cells;
/**
 * Looked up on every call, because a later series is a different object. Use it only while a
 * series exists.
 */
const series = () => world.player.state.yamen.series!;

/** Opens the yamen and starts a series of the champion against three heroes. */
async function begin(): Promise<void> {
  void screens.open('UI_YaMen');
  await world.step(0.5);
  await world.tap(ui('UI_YaMen').img_hero!);
  await world.step(0.5);
  // Shortens the server's team to three before the series is confirmed, so that three wins finish
  // it. The candidates are a copy, so changes to one array don't affect the other.
  const { team } = series();
  team.length = 3;
  series().candidates = [...team];
  await world.tap(ui('UI_YaMenBtReady').btn_confirm!);
  await world.step(0.8);
}

/** Fights once. Losing is forced by reducing the health. */
async function fight(how: string): Promise<void> {
  const { faults } = world.server;
  // The words in `how` can be combined: "lose cut off" lowers the health and also withholds the
  // answer. Faults have to be set before the tap that sends the request.
  if (how.includes('lose')) series().health = 1;
  if (how.includes('refused')) faults.refuse('C2S_YAMEN_FIGHT_REQ', 2009);
  if (how.includes('cut off')) faults.never('C2S_YAMEN_FIGHT_REQ');
  // An exact comparison, unlike the others: the single request for all enemies has its own button
  // and confirmation.
  if (how === 'all') {
    await world.tap(ui('UI_YaMenBattleSel').btn_oneKey!);
    await world.step(0.5);
    await world.tap(ui('UI_Alert').btn_confirm!);
  } else {
    await world.tap(cellsOf('UI_YaMenBattleSel', 'node_rivals')[0]!);
    await world.step(0.5);
    if (screens.isOpen('UI_Alert')) await world.tap(ui('UI_Alert').btn_confirm!);
    await world.step(0.5);
    // Tested before the other endings, so a fight without an answer is waited out and never
    // skipped.
    if (how.includes('cut off')) await world.step(11);
    else if (how.includes('watched')) await world.step(25);
    else if (screens.isOpen('UI_YaMenBattle')) await world.tap(ui('UI_YaMenBattle').btn_skip!);
  }
  await world.step(0.6);
  // A streak has to be played through before the toast is closed, because its cards are drawn
  // inside it.
  if (screens.isOpen('UI_YaMenToast') && ui('UI_YaMenToast').node_streak!.active) {
    await world.tap(ui('UI_YaMenToast').btn_cards!);
    await world.step(1);
    await world.tap(cellsOf('UI_YaMenToast', 'grid_cards')[2]!);
    await world.step(2);
  }
  screens.close('UI_YaMenToast');
  await world.step(0.6);
  // The bonus offer follows the toast only if the series goes on, so it may be absent.
  if (screens.isOpen('UI_YaMenTempAtt')) await world.tap(ui('UI_YaMenTempAtt').btn_close!);
  await world.step(0.4);
}

/**
 * A fight that ends the series shows these two; one that is followed by another fight adds the
 * bonus offer.
 */
const battle = ['UI_YaMenBattle', 'UI_YaMenToast'];
const between = [...battle, 'UI_YaMenTempAtt'];

// Without an `outcome` the series is still running at the end. For "win", "lose watched" the
// expected order is battle, toast, offer, battle, toast, and then UI_YaMenBtReady, which the test
// appends for every finished series.
it.each<{ fights: string[]; shown: string[]; outcome?: string; after?: string[] }>([
  {
    fights: ['win', 'win watched', 'win'],
    shown: [...between, ...between, ...battle],
    outcome: 'all speechless',
  },
  { fights: ['win', 'lose watched'], shown: [...between, ...battle], outcome: 'won some rounds' },
  { fights: ['lose'], shown: battle, outcome: 'lost before' },
  { fights: ['all'], shown: ['UI_YaMenToast'], outcome: 'all speechless' },
  { fights: ['win', 'all'], shown: [...between, 'UI_YaMenToast'], outcome: 'all speechless' },
  { fights: ['refused', 'lose'], shown: ['UI_YaMenBattle', ...battle], outcome: 'lost before' },
  { fights: ['win', 'lose cut off'], shown: [...between, 'UI_YaMenBattle'], outcome: 'won some rounds' },
  {
    fights: ['win', 'win', 'win cut off'],
    shown: [...between, ...between, 'UI_YaMenBattle'],
    outcome: 'all speechless',
    // The cards haven't been shown yet.
    after: ['UI_YaMen', 'UI_YaMenToast'],
  },
  { fights: ['win', 'refused'], shown: [...between, 'UI_YaMenBattle'] },
])(
  'shows each dialog once and in order after $fights',
  async ({ fights, shown, outcome, after = ['UI_YaMen'] }) => {
    await enter();
    await begin();
    const opened: UIID[] = [];
    // Subscribed after `begin`, so the screens opened on the way into the series aren't counted.
    hub.on('OnViewOpened', (id) => id.startsWith('UI_YaMen') && opened.push(id), world.scope);
    for (const how of fights) await fight(how);
    await world.step(0.5);
    expect(opened).toEqual([...shown, ...(outcome ? ['UI_YaMenBtReady'] : [])]);
    // A series that is still running is recognised by the count of remaining enemies instead of a
    // result.
    expect(world.texts.some((text) => text.includes(outcome ?? 'Viziers left'))).toBe(true);

    const { YaMenProxy, HeroProxy } = GameData;
    const { state, person } = world.player;
    const { book_exp, skill_exp } = state.heroes.get(champion)!;
    // The client credits experience itself after a win, so this detects rewards counted twice or
    // lost when an answer is cut off.
    expect(HeroProxy.getHero(champion)).toMatchObject({ bookExp: book_exp, skillExp: skill_exp });
    expect(YaMenProxy.record).toMatchObject({ green_pill: state.yamen.pills, scores: person.yamen.score });
    // An unfinished series has no result dialog to confirm.
    if (!outcome) return;
    await world.tap(ui('UI_YaMenBtReady').btn_confirm!);
    await world.step(1);
    expect(screens.opened.filter((id) => id.startsWith('UI_YaMen'))).toEqual(after);
    expect(world.texts.some((text) => text.startsWith('Resting'))).toBe(true);
  },
);

it('clears the victories of a series that ended while the player was offline', async () => {
  await enter();
  await begin();
  await fight('win');
  series().health = 1;
  // Goes straight to the server, so the client never learns that this fight was lost.
  world.server.handle(world.player, 'C2S_YAMEN_FIGHT_REQ', { enemy_hero_idx: 0 });
  world.server.world.moveClock(3600);
  await world.reload();
  await begin();
  await fight('lose');
  // The first series left one victory in storage. If the new series didn't overwrite it with 0,
  // the loss would be reported as "won some rounds".
  expect(world.texts.some((text) => text.includes('lost before'))).toBe(true);
});

it('reports another card after drawing one of two', async () => {
  await enter();
  await begin();
  world.player.state.yamen.cards = 2;
  const { YaMenProxy } = GameData;
  // `turnCard` clears the flag at once and then requests a new record. With two cards, that record
  // sets it again after the first draw and leaves it false after the second.
  for (const isLeft of [true, false]) {
    void YaMenProxy.turnCard();
    await world.step(0.3);
    expect(YaMenProxy.record!.is_combo_reward).toBe(isLeft);
  }
});

it('calls the next hero after the rest, even if the clock of the device has become fast', async () => {
  await enter();
  const { player, server } = world;
  const { YaMenProxy } = GameData;
  await world.step(2);
  // Moves only the server's clock back, which leaves the device ahead of it.
  server.world.moveClock(-1.4);
  Object.assign(player.state.yamen, { series: undefined, nextFree: server.world.now + 1000 });
  YaMenProxy.reload();
  await world.step(0.5);
  expect(YaMenProxy.status).not.toBe(YaMenStatus.Ready);
  await world.step(5);
  // The status can't become Ready from elapsed time alone: a new record with a waiting hero has to
  // arrive, and the client has to request it by itself.
  expect(YaMenProxy.status).toBe(YaMenStatus.Ready);
});

it('restores as much health as the server, and keeps the bars of a fight during updates', async () => {
  await enter();
  await begin();
  await fight('win');
  const { offer, fullHealth } = series();
  offer[1] = { type: BonusKind.Health, percent: 1234, is_got: false };
  // Far enough below full health that `buyBonus` doesn't stop to ask for confirmation.
  series().health = 1000;
  const { YaMenProxy } = GameData;
  void YaMenProxy.requestRecord();
  await world.step(0.2);
  const pills = world.player.state.yamen.pills;
  void YaMenProxy.buyBonus(1);
  await world.step(0.2);
  // Checks the client's own calculation first; the record requested afterwards must agree with it.
  expect(YaMenProxy.record).toMatchObject({ hero_hp: series().health, green_pill: pills - 1 });
  // The percent is in hundredths, so 1234 means 12.34%. A full health of 12345 would restore 1523
  // after rounding down, giving 2523.
  expect(series().health).toBe(1000 + Math.floor(fullHealth * 0.1234));
  void YaMenProxy.requestRecord();
  await world.step(0.2);
  expect(YaMenProxy.record!.hero_hp).toBe(series().health);

  await world.tap(cellsOf('UI_YaMenBattleSel', 'node_rivals')[0]!);
  await world.step(0.5);
  const bar = ui('UI_YaMenBattle').bar_my as Progress;
  const shown = bar.caption!.text;
  // Values that would visibly change the bar if an open battle followed new records.
  world.player.push('S2C_YAMEN_RET', { data: { hero_hp: 5, hero_base_hp: 10, fight_hero_id: champion } });
  await world.step(0.5);
  expect(bar.caption!.text).toBe(shown);
});

it('takes revenge on the chosen foe, even if the list has changed meanwhile', async () => {
  await enter();
  const { people } = world.server.world;
  // Two different people are needed, so that the list can later start with the wrong one.
  const [first, second] = [...people.values()].filter(({ heroes }) => heroes.length > 5);
  const foe = ({ rid, name, lv }: typeof first & object, time: number) => ({
    rid,
    name,
    lv,
    combat: 1,
    time,
  });
  const { yamen } = world.player.state;
  yamen.foes = [foe(first!, 1000)];
  const { YaMenProxy, GrudgeProxy } = GameData;
  void YaMenProxy.requestRecord();
  await world.step(0.2);
  const [meant] = GrudgeProxy.foes;
  // Not awaited, because it can't finish until the item dialog is confirmed below.
  const sending = GrudgeProxy.startRevengeHero(meant!, champion);
  await world.step(0.5);
  // The chosen foe moves from the first place to the second, so a lookup by position would now hit
  // someone else.
  yamen.foes = [foe(second!, 2000), foe(first!, 3000)];
  void YaMenProxy.requestRecord();
  await world.step(0.2);
  await world.tap(ui('UI_UseItem').btn_confirm!);
  await world.step(0.5);
  // One of the three items given by `enter` has been spent, which leaves 2.
  expect([await sending, series().enemy, world.player.count(106011)]).toEqual([true, first!.rid, 2]);
});

it('matches the server after random fights and faults', async () => {
  await enter();
  const { player, server } = world;
  for (const hero of player.state.heroes.values()) {
    // Raises low levels to 60 and keeps higher ones, so that every hero is strong enough to take
    // part.
    hero.lv = Math.max(hero.lv, 60);
    hero.extr_attr = { force: 3e4, intelligence: 0, politics: 0, charm: 0 };
  }
  player.give({ id: 'emoney', amount: 1e6 }, { id: 106011, amount: 50 }, { id: 106033, amount: 50 });
  vi.spyOn(ports, 'alert').mockResolvedValue(true);
  // Confirms the item dialog immediately and opens no other screen, so the random acts never wait
  // for a tap.
  vi.spyOn(ports, 'open').mockImplementation((screen, ...[params]) => {
    if (screen === 'UI_UseItem') (params as unknown as { onConfirm(): void }).onConfirm();
  });
  // A fixed seed repeats the same sequence on each run, so a failure can be reproduced.
  const random = new Random(3);
  const { YaMenProxy, GrudgeProxy, HeroProxy, ItemProxy } = GameData;
  const others = [...server.world.people.values()].filter(({ heroes }) => heroes.length > 0);
  const hero = () => random.pick(HeroProxy.heroInfos).heroID;
  const fightOnce = () => void YaMenProxy.fight(random.int(0, 2));
  // Fighting is listed three times to make it more frequent than the other acts.
  const acts = [
    ...[fightOnce, fightOnce, fightOnce],
    () => void YaMenProxy.startSeries(),
    () => void YaMenProxy.buyBonus(random.int(1, 3)),
    () => void YaMenProxy.turnCard(),
    () => random.next() < 0.2 && void YaMenProxy.fightAll(),
    () => void GrudgeProxy.useYamenToken(),
    () => void GrudgeProxy.sendArrestHero(random.pick(others).rid, hero(), random.int(0, 1) as 0 | 1),
    () => void command(server, 'clock +40m'),
  ];
  const requests = ['FIGHT', 'ONEKEY_FIGHT', 'EXTRA_ATTR', 'WIN_COMBO', 'NORMAL_READY', 'HUNT_READY'];
  const request = () => `C2S_YAMEN_${random.pick(requests)}_REQ`;
  const troubles = [
    () => server.faults.refuse(request(), 2009),
    () => server.faults.never(request()),
    () => server.drop(),
  ];
  // Acts aren't awaited and some steps are 0, so requests overlap and faults can strike while
  // others are pending.
  for (let n = 0; n < 250; n++) {
    if (random.next() < 0.12) random.pick(troubles)();
    random.pick(acts)();
    await world.step(random.pick([0, 0.05, 0.3, 1.2]));
  }
  // Gives pending requests and their reloads time to settle before the two sides are compared.
  await world.step(25);
  // The three named lists are taken out, and everything else in the server's record has to match
  // the client's.
  const { foe_list: _foes, defense_list: _log, enemy_ready_hero: _enemies, ...message } = record(player);
  expect(YaMenProxy.record).toMatchObject(message);
  expect(HeroProxy.heroInfos.map(({ heroID, bookExp, skillExp }) => [heroID, bookExp, skillExp])).toEqual(
    [...player.state.heroes.values()].map((each) => [each.hero_id, each.book_exp, each.skill_exp]),
  );
  for (const id of [106011, 106012, 106033, 'emoney'] as const) {
    expect(ItemProxy.getItemCount(id)).toBe(player.count(id));
  }
});

it('captions belong to their buttons, and the notices close after a challenge', async () => {
  await enter();
  void screens.open('UI_YaMen');
  await world.step(0.5);
  const { node_visit, btn_visit, node_rank, btn_rank, btn_more, node_notice, list_notice } = ui('UI_YaMen');
  // Finds the node that a touch at the centre of the given node would reach, so a caption has to
  // lead to its button.
  const hit = ({ worldBox: { x, y, width, height } }: Node) =>
    nodeAt(stage.root, { x: x + width / 2, y: y + height / 2 });
  expect([hit(node_visit!), hit(node_rank!)]).toEqual([btn_visit, btn_rank]);
  await world.tap(btn_more!);
  expect(node_notice!.active).toBe(true);
  const row = (list: Node | undefined) => (list as List<Piece<Record<string, Node>>>).cellAt(0)!.ui;
  await world.tap(row(list_notice).btn_challenge!);
  await world.step(0.5);
  await world.tap(row(ui('UI_YaMenZdList').list_heroes).btn_send!);
  await world.step(0.5);
  await world.tap(ui('UI_UseItem').btn_confirm!);
  await world.step(0.5);
  expect(screens.isOpen('UI_YaMenBattleSel')).toBe(true);
  // The notices were open before the challenge, so this proves that they were closed along the
  // way.
  expect(node_notice!.active).toBe(false);
});
