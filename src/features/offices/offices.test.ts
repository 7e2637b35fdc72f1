/*
 * Checks that the client's picture of the offices stays true to the server's state when requests
 * fail. `views` gathers the same values from both sides in the same shape, so they can be compared
 * directly. One test does so after a long run of random taps with injected faults, the other after
 * refused queries. Taps and faults are drawn from a seeded generator, so the same sequence can be
 * run again.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { Random } from '../../../server/random';
import { TestWorld } from '../../../test/world';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { itemInfo } from '../../game/items';
import type { Messages } from '../../net/protocol/messages';
import { businessTypes } from './business/rules';

let world: TestWorld;
afterEach(() => world.end());

/** The same state on the client and on the server. */
function views() {
  const { AcademyProxy, AffairProxy, HeroProxy, ImperialProxy, ManageProxy, PrisonProxy, UserProxy } =
    GameData;
  const { userInfo } = UserProxy;
  const { player } = world;
  const { state } = player;
  // Calls the server's handler directly. The remaining levies and petitions are taken from its
  // replies, while the other server values come from `state` and `count`.
  const query = (name: 'C2S_BUSINESS_GET_DATA' | 'C2S_AFFAIRS_GET_DATA') =>
    world.server.handle(player, name, {});
  const levy = query('C2S_BUSINESS_GET_DATA') as Messages['S2C_BUSINESS_GET_DATA'];
  const affairs = query('C2S_AFFAIRS_GET_DATA') as Messages['S2C_AFFAIRS_GET_DATA'];
  // Keys and the order within arrays must match on both sides, as `toEqual` compares arrays by
  // position.
  return {
    client: {
      seats: AcademyProxy.getSeatInfos().map(({ hero_id }) => hero_id),
      heroes: HeroProxy.heroInfos.map(({ bookExp, skillExp }) => [bookExp, skillExp]),
      prison: [PrisonProxy.curPrisonerIdx, PrisonProxy.play_count],
      levy: businessTypes.map((type) => ManageProxy.getTimes(type)),
      petitions: AffairProxy.times,
      canBow: ImperialProxy.canBow,
      purse: [userInfo.money, userInfo.rice, userInfo.soldier, userInfo.fame, userInfo.exp, userInfo.emoney],
    },
    server: {
      seats: state.study.map(({ hero }) => hero),
      heroes: [...state.heroes.values()].map(({ book_exp, skill_exp }) => [book_exp, skill_exp]),
      prison: [state.prison.taught, state.prison.lessons],
      levy: levy.data.map(({ remain_times }) => remain_times),
      petitions: affairs.remain_times,
      canBow: !state.hasBowed,
      purse: (['money', 'rice', 'soldier', 'fame', 'exp', 'emoney'] as const).map((id) => player.count(id)),
    },
  };
}

it('client and server agree after 600 quick taps in all offices, despite faults', async () => {
  world = await TestWorld.enter({
    player(player) {
      // Prisoners, six empty study seats, fame and items are given up front, so that the taps have
      // something to work on.
      player.state.prison = { prisoners: [1, 2, 3, 4, 5], taught: 0, lessons: 0 };
      player.state.study = Array.from({ length: 6 }, () => ({ hero: 0, until: 0 }));
      player.give(itemInfo('fame', 5000), itemInfo(106026, 99), itemInfo(106007, 99));
    },
  });
  // The taps call the proxies directly; with `open` replaced, screens that these would open stay
  // out of the run.
  vi.spyOn(ports, 'open').mockImplementation(() => {});
  const random = new Random(3);
  const { AcademyProxy, AffairProxy, ImperialProxy, ItemProxy, ManageProxy, PrisonProxy } = GameData;
  // None of these waits for a reply, so requests of several offices can be under way together.
  const taps = [
    () => void ManageProxy.requestGet(random.pick(businessTypes)),
    () => void ManageProxy.requestAll(),
    () => ItemProxy.special.get(106026)!.use(2, { manage_type: random.pick(businessTypes) }),
    () => AffairProxy.times > 0 && AffairProxy.answer(random.next() < 0.5),
    () => ItemProxy.special.get(106007)!.use(1, {}),
    () => void PrisonProxy.requestPlay(),
    () => void PrisonProxy.requestQuickPlay(),
    () => AcademyProxy.finishStudies(AcademyProxy.finishedSeats),
    () => {
      // Leaves out heroes who already study and offers no more than there are free seats; with
      // none free the list is empty.
      const free = AcademyProxy.candidates.filter(({ heroID }) => !AcademyProxy.getSeatInfoByHero(heroID));
      AcademyProxy.requestAcademyQuickStudy(
        free.slice(0, AcademyProxy.freeSeats.length).map(({ heroID }) => heroID),
      );
    },
    () => void ImperialProxy.bow(103012, undefined),
  ];
  // The requests that can be hit by a fault. A fault is set for a name picked at random, which
  // needn't belong to the tap that follows.
  const requests = [
    ...['C2S_BUSINESS_COLLECT', 'C2S_AFFAIRS_COLLECT', 'C2S_PRISON_PLAY_REQ', 'C2S_ACADEMY_STUDY_REQ'],
    ...['C2S_ACADEMY_FINISH_REQ', 'C2S_RECEIVE_REWARD_REQ', 'C2S_BUSINESS_ADD_TIMES'],
  ];
  const { faults } = world.server;
  for (let tap = 0; tap < 600; tap++) {
    // Over 600 taps this makes about 60 refusals, 12 `never` faults, 12 drops and 6 jumps of three
    // hours.
    if (random.next() < 0.1) faults.refuse(random.pick(requests), 2009);
    if (random.next() < 0.02) faults.never(random.pick(requests));
    if (random.next() < 0.02) world.server.drop();
    if (random.next() < 0.01) {
      world.jump(3 * 3600);
    }
    random.pick(taps)();
    // At most 0.2 seconds pass between taps, so a reply can still be outstanding when the next one
    // comes.
    await world.step(random.next() / 5);
  }
  // Requests still open and reloads after faults need time to finish; comparing earlier could
  // catch the two sides in between.
  await world.step(25);
  const { client, server } = views();
  expect(client).toEqual(server);
});

it('keeps the state of the offices when a request is refused', async () => {
  world = await TestWorld.enter();
  const before = views();
  // Set before the requests below, so that these queries meet the refusal.
  world.server.faults.refuse('C2S_BUSINESS_GET_DATA', 2009);
  world.server.faults.refuse('C2S_AFFAIRS_GET_DATA', 2009);
  GameData.ManageProxy.requestGet(1);
  GameData.ManageProxy.requestInfos();
  GameData.AffairProxy.requestAffairsData();
  await world.step(1);
  // The levy of type 1 stands at 2 after its collection. The refused queries must neither undo
  // that nor touch the petitions.
  expect(views().client).toMatchObject({ levy: [2, 3, 3], petitions: before.client.petitions });
});
