/*
 * Lists, for each screen, the parameters with which it can be opened, one entry per opening. Most
 * entries are built from shared rows and from GameData, which is read only when an entry's
 * function is called, so the data must be loaded by then. requestLists asks for rankings and other
 * lists in advance, using the same activity ids as the entries. A few functions also change
 * GameData or replace a function before they return. The types at the top let the compiler check
 * that no screen with a required parameter is left out.
 */
import { vi } from 'vitest';
import type { ParamsOf } from '../../src/core/ports';
import { GameData } from '../../src/core/services';
import { stage } from '../../src/engine/stage';
import { bosses } from '../../src/features/alliances/tables';
import { feastTypes } from '../../src/features/banquets/tables';
import { ShareType } from '../../src/features/chat/rules';
import { MarriagePartnerType } from '../../src/features/family/rules';
import { heroTemplates } from '../../src/features/heroes/tables';
import { prisoners } from '../../src/features/offices/prison/tables';
import { cinema } from '../../src/features/opening/cinema';
import { itemTemplates, recipes, titles } from '../../src/features/player/tables';
import { chests } from '../../src/features/quests/tables';
import { RaidRanking } from '../../src/features/raids/DungeonProxy';
import { type Condition, conditions } from '../../src/features/unlocking/rules';
import { features, firstShows } from '../../src/features/unlocking/tables';
import { people } from '../../src/features/visits/tables';
import { itemInfo } from '../../src/game/items';
import { MiracleType } from '../../src/game/miracleTypes';
import { ModuleID } from '../../src/game/modules';
import type { UIID } from '../../src/ui/registry';
import { names } from './lateGame';

/**
 * The first parameter of a screen without null and undefined, as a list with one item per opening.
 */
type Params<K extends UIID> = readonly NonNullable<ParamsOf<K>[0]>[];
/**
 * Keeps only the screens that cannot be opened without arguments: where an empty list fits the
 * parameters, the key becomes never and drops out.
 */
type Needed = { [K in UIID as [] extends ParamsOf<K> ? never : K]: () => Params<K> };
/**
 * Allows any screen, so that those with optional parameters can be listed as well.
 */
type Possible = { [K in UIID]?: () => Params<K> };

const much = 12_345_678_901;
const rewards = [101001, 106008, 106011, 106012, 106013].map((id) => itemInfo(id, 123_456));
/**
 * Takes the first, middle and last item: of five, those at 0, 2 and 4. A list of one gives the
 * same item three times, and an empty one gives undefined, so the list must have content.
 */
const some = <T>(list: readonly T[]): T[] => [list[0]!, list[Math.floor(list.length / 2)]!, list.at(-1)!];

/**
 * These are functions rather than values because GameData is not filled yet when the module loads;
 * each call sees the current state.
 */
const heroes = () => GameData.HeroProxy.heroInfos.map(({ heroID }) => ({ heroID }));
/**
 * One entry per pair of hero and halo, so a hero with two halos appears twice and one without any
 * not at all.
 */
const halos = () =>
  heroTemplates.all.flatMap(({ hero_id: heroID, fetter_id }) =>
    fetter_id.map((haloID) => ({ heroID, haloID })),
  );
const beauties = () => [...GameData.BeautyProxy.beautyInfos.keys()].map((id) => ({ id }));
const children = () => GameData.ChildProxy.getChildInfos().map(({ child_id }) => ({ child_id }));
const adults = () => GameData.MarriageProxy.getChildInfos().map(({ child_id }) => ({ child_id }));
const suitors = () => GameData.MarriageProxy.proposalListFromOthers.map((partnerInfo) => ({ partnerInfo }));
const halls = () => GameData.ImperialProxy.halls.map((roomInfo) => ({ roomInfo }));
const matters = () => GameData.CabinetProxy.getEventStatusInfos().map(({ event_id }) => ({ event_id }));
const monsters = () => [...GameData.DemonQueenProxy.monsters.values()].map((monster) => ({ monster }));
/**
 * The player must be holding a feast, since the missing case is not handled here.
 */
const feasts = () => [GameData.BarProxy.own!];
const openedBy = () => features.all.map(({ id }) => ({ feature_id: id }));
/** What a tap on a locked feature shows. */
const unmetConditions = () =>
  features.all.flatMap((feature) =>
    (Object.keys(conditions) as Condition[]).flatMap((condition) => {
      // A requirement of 0 or less means that the condition does not apply and gives no message.
      // Where the proxy has no naming function for a condition, or that returns nothing, the
      // number itself is shown.
      const required = feature[condition];
      const name = GameData.FeatureUnlockProxy.names[condition]?.(required) ?? required;
      return required > 0 ? [{ content: conditions[condition], values: [name, feature.name] }] : [];
    }),
  );
/**
 * The common part of the results of using items on many heroes or beauties; the entries below add
 * their gains.
 */
const used = { itemID: 101001, count: 12, items: rewards, wealth: 0 };

const row = { title_id: 103_001, server_id: 1, lv: 18, rank_type: 1, str_data: [] };
/**
 * The three names get the ids 100,001 to 100,003, which the entries for foes and player messages
 * use too.
 */
const places = names.map((name, at) => ({ ...row, id: 100_001 + at, name, data: [123_456, 123_456] }));
const ranking = { rankData: places, userMyInfo: 1234 };
/**
 * The count has to agree with the number of places, which is the number of names.
 */
const reply = {
  code: 0,
  begin_idx: 0,
  count: 3,
  rank_type: 1,
  objs: places,
  self_rank: 1233,
  self_obj: places[0]!,
};
const foe = { rid: 100_001, name: names[0]!, lv: 18, combat: much, time: 0 };
/**
 * A fight as seen by the defender, with attack and defense fields instead of the plain ones of
 * foe.
 */
const notice = {
  ...{
    id: 1,
    time: 0,
    attack_rid: 100_001,
    attack_name: names[0]!,
    attack_hero_id: 900_001,
    attack_title_id: 103_001,
  },
  ...{
    attack_kill_count: 12,
    attack_is_kill_all: true,
    defense_rid: 100_002,
    defense_name: names[1]!,
    fight_type: 1,
  },
};
/**
 * Shared by the dungeon screens, which add a wave and rewards or a place.
 */
const hit = { heroID: 900_001, damage: much, isLast: true };

/** Rules that have screens of their own, which fill in values. */
const separateRules: readonly number[] = [ModuleID.Prison, ModuleID.ActivityServer];

/**
 * These ids are used both for the requests and for the entries, so that a screen opens on the
 * activity whose list was requested.
 */
const personal = { id: 10_001 };
const clan = { id: 20_001 };
const reward = { id: 51_001 };
const dig = { id: 62_001 };
const duel = { id: 30_003 };

/** Requests the lists that other screens load before they open one. */
export function requestLists(): void {
  // Nothing is awaited or returned: the requests are only started, and the caller has to let the
  // replies arrive before it opens the screens.
  const { ActivityBaseProxy, ActivityGameProxy, ActivityServerProxy, DungeonProxy } = GameData;
  const { ClanDungeonProxy, ClanJoinProxy, ClanProxy, DemonQueenProxy } = GameData;
  // Without contests both names are undefined, and the optional call below skips them, as it does
  // activities that are not found.
  const { personal: alone, team } = DemonQueenProxy.contests ?? {};
  const contests = [personal, clan, reward].map(({ id }) => ActivityBaseProxy.getActivity(id));
  for (const contest of [...contests, alone, team]) void contest?.requestRank(true);
  void ActivityGameProxy.requestRanks(dig.id, true);
  void ActivityServerProxy.requestRanks(duel.id);
  for (const type of Object.values(RaidRanking)) void DungeonProxy.requestRanking(type);
  void DemonQueenProxy.requestLeft();
  // The monsters are requested one by one only after the pool has arrived, because the loop takes
  // their ids from the proxy.
  void DemonQueenProxy.requestPool().then(() => {
    for (const { id } of DemonQueenProxy.monsters.values()) void DemonQueenProxy.requestMonster(id, true);
  });
  void ClanJoinProxy.requestRanking();
  void ClanProxy.requestMembers(true);
  // The ranking of the first boss waits for the raid infos in the same way.
  void ClanDungeonProxy.requestInfos(true).then(() =>
    ClanDungeonProxy.requestRanking(bosses.all[0]!.boss_id),
  );
}

/** Parameters for each screen. Those with many table rows are opened for each row. */
export const openings = {
  UI_AcademySelectHero: () => [{ seat_id: 1 }],
  UI_AchievementTaskDetail: () =>
    GameData.DailyTaskProxy.getAchievementTask().map(({ row }) => ({
      task_info: [row.second_type, row.quest_id] as const,
    })),
  UI_ActivityClanDetail: () => [clan],
  // The members get their position as rid, 0 to 2, and equal progress.
  UI_ActivityClanMemberRank: () => [
    {
      ...{ ...clan, name: 'Night Owls 7' },
      data: {
        id: clan.id,
        league_id: 1,
        member_progress: names.map((name, at) => ({ rid: at, name, lv: 18, progress: much, update_time: 0 })),
      },
    },
  ],
  UI_ActivityClanRank: () => [clan],
  UI_ActivityGame: () => [dig],
  UI_ActivityGameClanRank: () => [dig],
  UI_ActivityGameEnter: () => [dig],
  UI_ActivityGameExchange: () => [dig],
  UI_ActivityGameHitReward: () => [
    { data: { code: 0, ...dig, item_id: 106_164, reward_item_id: 101_001, reward_item_num: 123_456 } },
  ],
  UI_ActivityGamePersonalRank: () => [dig],
  UI_ActivityGameReward: () => [dig],
  // Opened twice, once for each value of hasGo.
  UI_ActivityGameShop: () => [
    { ...dig, hasGo: true },
    { ...dig, hasGo: false },
  ],
  UI_ActivityGetReward: () => [{ rewards }],
  UI_ActivityPersonalDetail: () => [personal],
  UI_ActivityPersonalRank: () => [personal],
  UI_ActivityRecruit: () => [{ id: 61_001 }],
  // Drops the hero from each pair, so a halo that several heroes share comes up once for each of
  // them.
  UI_ActivityRecruiyHalo: () => halos().map(({ haloID }) => ({ haloID })),
  UI_ActivityServer: () => [duel],
  UI_ActivityServerDetail: () => [duel],
  UI_ActivityServerList: () => [{ type: 1 }, { type: 2 }],
  UI_ActivityServerMainRank: () => [duel],
  UI_ActivityServerRank: () => [duel],
  UI_ActivityServerRule: () => [duel],
  // The rows carry the level as lev in addition to the lv they already have.
  UI_ActivityServerViceRank: () => [
    { ...duel, data: places.map((place) => ({ ...place, lev: 18 })), serverID: 1 },
  ],
  UI_Alert: () => [{ content: 'bar_51' }],
  UI_AlertLog: () => [{ content: 'a fault' }],
  // The text does not come as a parameter: it is put into the proxy first and the screen is opened
  // with an empty object. Each call adds one more announcement.
  UI_Announcement: () => {
    const words = {
      prefab_content: '',
      content_params: [],
      content: [{ lan: 'en', content: 'All is well.' }],
    };
    GameData.NoticeProxy.announcements.push({ ...words } as never);
    return [{}];
  },
  // The map holds each book once. If several heroes have the same book, the last one in the table
  // is used.
  UI_BOOKUPGRADE: () => {
    const heroOf = new Map(heroTemplates.all.flatMap((hero) => hero.book_id.map((id) => [id, hero.hero_id])));
    return [...heroOf].map(([bookID, heroID]) => ({ heroID, bookID }));
  },
  UI_BOTTOMTIP: () => (['money', 'soldier', 'fame'] as const).map((type) => ({ type })),
  // The callback does nothing, so choosing a hero here has no effect outside the screen.
  UI_BarHeroSel: () => [{ send: () => {} }],
  UI_BarInfield: () => feasts().map((feast) => ({ feast })),
  UI_BarMyFeastSucc: () => feastTypes.all.map(({ type }) => ({ type })),
  UI_BarRank: () => [{ ranking: reply }],
  UI_BarRecord: () => feasts().map((feast) => ({ feast, score: 123_456 })),
  UI_BarThanks: () => feasts().map((feast) => ({ feast, gifts: rewards })),
  UI_BarTransition: () => names.map((host) => ({ host })),
  UI_BatchUse: () => [{ id: 106_026, manage_type: 3 }],
  UI_BattleValueChange: () => [{ currValue: much, prevValue: 1 }],
  UI_Beauty: beauties,
  UI_BeautyAward: beauties,
  // Three beauties in two directions make six openings.
  UI_BeautyGrade: () =>
    some(beauties()).flatMap(({ id }) => [
      { id, type: 'up' as const },
      { id, type: 'down' as const },
    ]),
  UI_BeautyGradeDown: () => some(beauties()).map(({ id }) => ({ id, before: 3 })),
  UI_BeautyGradeUp: () => some(beauties()).map(({ id }) => ({ id, before: 0 })),
  UI_BeautyGreeting: () => beauties().map(({ id }) => ({ type: 'exact' as const, id })),
  // A single opening whose list holds all beauties, unlike the entries that open once per beauty.
  UI_BeautyQuick: () => [
    { data: beauties().map(({ id }) => ({ beauty_id: id, greeting_times: 12, miracle_times: 3 })) },
  ],
  UI_BeautySetGrade: () =>
    some(beauties()).flatMap(({ id }) => [
      { id, type: 'up' as const },
      { id, type: 'down' as const },
    ]),
  UI_BeautySkill: beauties,
  UI_BeautyUnlock: beauties,
  // Also a single opening, with one gain for each beauty; UI_HeroQuick does the same for heroes.
  UI_BeautyUserItemQuick: () => [
    {
      itemID: 101001,
      data: {
        ...used,
        gains: beauties().map(({ id }) => ({ target: id, gain: 'intimacy' as const, amount: 12_345 })),
      },
    },
  ],
  UI_CabinetDispatch: () => matters().map((matter) => ({ ...matter, pos: 0 })),
  UI_CabinetInEvent: matters,
  UI_CabinetRewardPreview: matters,
  UI_CabinetRewardSuccess: matters,
  UI_ChangeRole: () => [{ itemID: 106_177 }],
  // The chapter is set in the proxy, as the parameter is empty. The data is replaced by a copy
  // with a new level and node, and this remains after the call.
  UI_ChapterBoss: () => {
    const { ChapterProxy } = GameData;
    ChapterProxy.data = { ...ChapterProxy.data, lvId: 6, node: 1 };
    return [{}];
  },
  UI_ChapterProcess: () => [{ value: much }],
  UI_ChapterQuick: () => [{ value: { times: 12, costSoldier: much, level: 3, node: 5 } }],
  UI_ChapterQuickReward: () => [{ rewards }],
  UI_ChatMarriageChild: suitors,
  UI_ChildBecomeAdult: adults,
  UI_ChildBirth: children,
  UI_ChildFlyText: () => [{ content: 'bar_51' }],
  UI_ChildRename: children,
  UI_ChildSetName: children,
  UI_Compose: () => recipes.all.map(({ id }) => ({ id })),
  UI_DailyBox: () => chests.all.map(({ liveness }) => ({ activeNum: liveness })),
  UI_DemonQueenBattle: monsters,
  // The same hit as for UI_DemonQueenKillReward, except that isLast is false here and true there.
  UI_DemonQueenDamage: () =>
    monsters().map(({ monster }) => ({ hit: { monster, damage: much, points: 123_456, isLast: false } })),
  UI_DemonQueenFind: monsters,
  UI_DemonQueenKillReward: () =>
    monsters().map(({ monster }) => ({ hit: { monster, damage: much, points: 123_456, isLast: true } })),
  UI_DungeonHeroSelect: () => [{ type: 1 }, { type: 2 }],
  UI_DungeonSelfDefeat: () => [{ hit: { ...hit, wave: 3, rewards } }],
  UI_DungeonSelfVictory: () => [{ hit: { ...hit, wave: 3, rewards } }],
  UI_DungeonServerDamage: () => [{ hit: { ...hit, place: 1234 } }],
  UI_DungeonServerKillReward: () => [{ hit: { ...hit, place: 1234 } }],
  UI_DungeonServerRankingReward: () => [{ place: 12 }],
  UI_FeatureUnlockDeclaration: openedBy,
  UI_FeatureUnlockDetail: openedBy,
  UI_FeatureUnlockIndicator: () => openedBy().slice(0, 1),
  UI_FeatureUnlockPicture: () => firstShows.all.map(({ id }) => ({ id })),
  UI_FindEvent: () => people.all.map(({ role_id }) => ({ events: [{ person: role_id, intimacy: 123 }] })),
  // Several people can live in one house, and the set leaves each house once.
  UI_FindRoleList: () => [...new Set(people.all.map(({ house_id }) => house_id))].map((id) => ({ id })),
  UI_FlyItem: () => [{ itemInfo: itemInfo('money', much) }],
  UI_FlyText: () => [{ content: 'bar_51' }],
  UI_GameDrama: () => [{ dramaGroup: 1 }],
  UI_GetHero: heroes,
  UI_HERODETAIL: heroes,
  UI_HEROPEERAGEUP: heroes,
  UI_HEROTIP: heroes,
  UI_HeroDrama: heroes,
  UI_HeroHaloUp: () => halos(),
  UI_HeroQuick: () => [
    {
      itemID: 101001,
      data: {
        ...used,
        gains: heroes().map(({ heroID }) => ({ target: heroID, gain: 'force' as const, amount: 12_345 })),
      },
    },
  ],
  UI_ImperialAcademyPK: () => [{ id: 2, isWin: true, talkGroup: 1 }],
  UI_ImperialAcademyRoom: () => [{ id: 1 }],
  // Takes the first lord of each hall. The slice gives an empty list for a hall without lords, so
  // such a hall adds no opening.
  UI_ImperialPlayer: () =>
    halls().flatMap(({ roomInfo: { title_id } }) =>
      GameData.ImperialProxy.lordsOf(title_id)
        .slice(0, 1)
        .map((player_data) => ({ player_data, title_id })),
    ),
  UI_ImperialRank: () => [ranking],
  UI_ImperialRoom: halls,
  UI_InviteBox: () => [{ point: 1 }],
  UI_ItemCHSuccess: () => titles.all.map(({ title_id }) => ({ oId: title_id })),
  UI_ItemDetail: () => itemTemplates.all.map(({ item_id }) => ({ id: item_id })),
  UI_ItemUseBeautySelect: () => [{ id: 101_001 }],
  UI_ItemUseHeroSelect: () => [{ id: 101_001 }],
  UI_Mail: () =>
    GameData.MessageProxy.getMails()
      .slice(0, 3)
      .map(({ id }) => ({ id })),
  UI_MarriageChildSelection: suitors,
  // Combines each suitor with the player's first adult, so at least one adult is needed to supply
  // the child_id.
  UI_MarriageCostSelection: () =>
    suitors().map((suitor) => ({ ...suitor, ...adults()[0]!, partnerType: MarriagePartnerType.World })),
  UI_MarriageMethodSelection: adults,
  UI_MarriageProposalFromSelf: adults,
  UI_MarriageProposalFromWorld: adults,
  // simulateYear marries off the first two adults that it adds.
  UI_MarriageSuccess: () => adults().slice(0, 2),
  UI_Miracle: () => Object.values(MiracleType).map((type) => ({ type, times: 12 })),
  UI_PEERAGESUCCESS: heroes,
  UI_PlayerMessage: () => [100_001, 100_002, 100_003].map((playerID) => ({ playerID, showBtn: true })),
  UI_PrisonerArrest: () => prisoners.all.map(({ id }) => ({ prisoner_id: id })),
  UI_PrisonerDetail: () => prisoners.all.map(({ id }) => ({ prisoner_id: id })),
  // Leaves the clan in the proxy so that the player counts as having none. This outlasts the call:
  // UI_QVClanInfo, evaluated later on the same data, would pass 0 as well.
  UI_QVClanEnter: () => {
    GameData.ClanProxy.clanID = 0;
    return [{}];
  },
  UI_QVClanDungeon: () => [{ id: 1 }],
  UI_QVClanDungeonKill: () =>
    bosses.all.map(({ boss_id }) => ({ id: boss_id, damage: much, reward: rewards[0]! })),
  UI_QVClanDungeonOpen: () => bosses.all.map(({ boss_id }) => ({ id: boss_id })),
  UI_QVClanDungeonProcess: () => bosses.all.map(({ boss_id }) => ({ id: boss_id, damage: much })),
  UI_QVClanDungeonRank: () => [{ id: 1 }],
  UI_QVClanInfo: () => [{ id: GameData.ClanProxy.clanID }],
  UI_QVClanLvUp: () => [{ type: 'lvup' }],
  // Needs a clan of the player's own and takes the ids of its first three members.
  UI_QVClanSetMember: () =>
    [...GameData.ClanProxy.getMyClan()!.members.keys()].slice(0, 3).map((id) => ({ id })),
  UI_RULE: () =>
    Object.values(ModuleID)
      .filter((id) => !separateRules.includes(id))
      .map((id) => ({ id })),
  // One opening per place, built as the reply to a worship with the person's data merged in.
  UI_RankingWorship: () =>
    places.map(({ id, name }) => ({
      data: {
        ...{
          code: 0,
          rank_type: 1,
          worship_rank: 1,
          reward: { item_id: 1, item_num: 123 },
          miracle_reward: null,
        },
        ...{ rid: id, name, lv: 18, member_id: 1001, title: 103_001 },
      },
    })),
  UI_ShareBeauty: beauties,
  UI_ShareChild: () => [
    {
      data: {
        ...{
          type: ShareType.Child,
          id: 1,
          name: names[0]!,
          parent: 910_001,
          intimacy: 12_345,
          attribute: 1_234_567,
        },
        ...{ childIsAdult: 0, lv: 12, max_lev: 60, isBaby: false, figure_id: 1, sex: 1 },
      },
    },
  ],
  UI_ShareHero: () => heroes().map(({ heroID }) => ({ id: heroID })),
  UI_TimeRewardDetail: () => [reward],
  UI_TimeRewardRanking: () => [reward],
  // Points at the node of the first feature, or at the root of the stage if that node does not
  // exist at the moment.
  UI_Tip: () => [
    {
      target: GameData.FeatureUnlockProxy.getFeatureNode(features.all[0]!.id) ?? stage.root,
      content: 'tip_1',
    },
  ],
  // One plain message, then one for each condition of each feature.
  UI_Toast: () => [{ content: 'bar_51' }, ...unmetConditions()],
  UI_UpdateNotice: () => [{ content: 'A new version is here.' }],
  UI_UseItem: () => [{ itemInfo: itemInfo(101_001, 12), contentOrID: 'bar_51' }],
  // The film is replaced by a function that returns an empty callback, so nothing is played. The
  // replacement stays until the mocks are restored.
  UI_Video: () => {
    vi.spyOn(cinema, 'play').mockReturnValue(() => {});
    return [{}];
  },
  // Uses the first of the enemy's ready heroes. Without a record or such a hero the list is empty
  // and the screen is not opened.
  UI_YaMenBattle: () => {
    const [hero_data] = GameData.YaMenProxy.record?.enemy_ready_hero ?? [];
    return hero_data ? [{ hero_data: { ...hero_data, index: 0 } }] : [];
  },
  // One opening without a result and one for each of the three win types.
  UI_YaMenBtReady: () => [
    {},
    ...([1, 2, 3] as const).map((winType) => ({ winType, heroName: 'Liu Hongliang', rankHeroID: 900_001 })),
  ],
  UI_YaMenRank: () => [ranking],
  UI_YaMenToast: () => [
    { isWin: true, winCount: 3, heroName: 'Liu Hongliang' },
    { isWin: false, heroName: 'Liu Hongliang' },
  ],
  // The first two types take a foe; type 2 takes the notice with its attack and defense fields.
  UI_YaMenZdList: () => [
    { type: 0, player_data: foe },
    { type: 1, player_data: foe },
    { type: 2, player_data: notice },
  ],
} satisfies Possible;

/**
 * The assignment is a check at compile time: it fails if a screen with a required parameter has no
 * entry above.
 */
export const isComplete: Needed = openings;
