// Written by scripts/protocol.mjs from data/protobuf.

// Numbers beyond 2^53 - 1 come as text, and may be sent as text.

export interface BeautyData {
  id: number;
  charm: number;
  favor: number;
  exp: number;
  children_num: number;
  grade: number;
  skill_lev: number[];
  status: number;
}

export interface BusinessData {
  type: number;
  remain_times: number;
  last_calc_time: number;
}

export interface CharactersParam {
  param_type: number;
  param_value: string;
}

export interface ChildrenTrainParam {
  child_id: number;
  times: number;
}

export interface ChildrenTrainResult {
  child_id: number;
  times: number;
  miracle_times: number;
}

export interface ChildAdultData {
  child_id: number;
  beauty_id: number;
  birthday: number;
  standing: number;
  name: string;
  sex: number;
  attr: BaseAttribute | null;
  partner: ChildPartnerData | null;
  marriage_time: number;
  read: boolean;
  status: number;
  propose_data: ChildProposeData | null;
}

export interface ChildKey {
  rid: number;
  child_id: number;
}

export interface ChildMinorData {
  child_id: number;
  beauty_id: number;
  birthday: number;
  natural_type: number;
  max_lev: number;
  lev: number;
  exp: number;
  name: string;
  attr: BaseAttribute | null;
  stamina: number;
  last_stamina_calc_time: number;
  sex: number;
  figure_id: number;
}

export interface ChildPartnerData {
  rid: number;
  child_id: number;
  parent_name: string;
  standing: number;
  name: string;
  sex: number;
  attr: BaseAttribute | null;
}

export interface ChildProposeData {
  propose_rid: number;
  propose_name: string;
  propose_expire_time: number;
}

export interface ChildStatus {
  key: ChildKey | null;
  status: number;
}

export interface ComboIdExp {
  combo_id: number;
  expire_ts: number;
}

export interface ComposeStatus {
  item_id: number;
  times: number;
  last_compose_time: number;
}

export interface DailyTargetActivity {
  id: number;
  start_time: number;
  duration: number;
  data_id: number;
  start_day: number;
  progress: number;
  got_reward: number[];
}

export interface DemonQueenActivity {
  id: number;
  start_time: number;
  duration: number;
  remain: number;
  data_id: number;
  start_day: number;
  personal_progress: number;
  got_personal_reward: boolean;
  league_progress: number;
  got_league_reward: boolean;
  league_reward_type: number;
  league_reward_rank: number;
  ticket_id: number;
  inspire_times: number;
  buy_search_times: number;
  last_buy_search_time: number;
  search_times: number;
  search_last_calc_time: number;
}

export interface DemonQueenHeroFightTime {
  hero_id: number;
  fight_time: number;
  use_fight_token_time: number;
}

export interface DemonQueenLeagueMonster {
  monster_id: number;
  cfg_id: number;
  hp: number;
  dead: boolean;
  owner: number;
  owner_name: string;
  killer: number;
  killer_name: string;
  drop: ItemNum | null;
}

export interface DemonQueenMonster {
  monster_id: number;
  cfg_id: number;
  hp: number;
  dead: boolean;
  killer: number;
  killer_name: string;
  drop: ItemNum | null;
}

export interface DemonQueenMonsterDamage {
  rid: number;
  name: string;
  damage: number;
}

export interface DemonQueenMonsterNum {
  cfg_id: number;
  num: number;
}

export interface DinnerBrief {
  rid: number;
  name: string;
  type: number;
  expire_time: number;
  hero_num: number;
  same_league: boolean;
}

export interface DinnerData {
  rid: number;
  name: string;
  type: number;
  expire_time: number;
  seats: DinnerSeat[];
  head: number;
  lev: number;
  title_id: number;
}

export interface DinnerDispatch {
  hero_id: number;
  last_dispatch_time: number;
}

export interface DinnerHistory {
  type: number;
  hero_num: number;
  total_combat: number;
  time: number;
  score: number;
}

export interface DinnerSeat {
  rid: number;
  pos: number;
  time: number;
  name: string;
  head: number;
  hero_id: number;
  combat: number;
  lev: number;
  title_id: number;
}

export interface GreetingResult {
  beauty_id: number;
  miracle_times: number;
  greeting_times: number;
}

export interface HeroRecruitActivity {
  id: number;
  start_time: number;
  duration: number;
  data_id: number;
  start_day: number;
}

export interface HornContent {
  lan: string;
  content: string;
}

export interface ItemNum {
  id: number;
  num: number;
}

export interface Item {
  item_id: number;
  item_num: number;
}

export interface LeagueRankActivity {
  id: number;
  start_time: number;
  duration: number;
  remain: number;
  data_id: number;
  start_day: number;
  progress: number;
  got_reward: boolean;
  ticket_id: number;
  reward_rank: number;
}

export interface LeagueRankActivityMemberProgress {
  rid: number;
  name: string;
  progress: number;
  update_time: number;
}

export interface LeagueRewardActivity {
  id: number;
  start_time: number;
  duration: number;
  remain: number;
  data_id: number;
  start_day: number;
  progress: number;
  extra: number;
  got_reward: number[];
}

export interface LeagueRewardActivityMemberProgress {
  rid: number;
  name: string;
  progress: number;
  update_time: number;
  authority: number;
}

export interface MailAttachment {
  id: number;
  num: number;
  extra: number[];
}

export interface MailInfo {
  mail_id: number;
  first_type: number;
  second_type: number;
  mail_title: string;
  title_params: CharactersParam[];
  mail_desc: string;
  desc_params: CharactersParam[];
  ts: number;
  items: MailAttachment[];
  is_new: boolean;
  is_item_got: boolean;
  is_readed: boolean;
}

export interface MiracleData {
  type: number;
  trigger_times: number;
  last_trigger_time: number;
}

export interface MongoliaHero {
  hero_id: number;
  fight_time: number;
  use_item_time: number;
}

export interface MongoliaRewardRecord {
  rid: number;
  name: string;
  title_id: number;
  wave: number;
  extra_reward: ItemNum[];
}

export interface MultiServerRankActivity {
  id: number;
  start_time: number;
  duration: number;
  remain: number;
  data_id: number;
  progress: number;
  server_ids: number[];
  got_personal_reward: boolean;
  got_server_reward: boolean;
  ticket_id: number;
}

export interface MultiServerRankObj {
  id: number;
  data: number[];
  name: string;
  lev: number;
  title_id: number;
  server_id: number;
}

export interface NeigeEventData {
  event_id: number;
  is_dispatch: boolean;
  rank: number;
  get_reward: boolean;
  idle_seat: number;
}

export interface NeigeHeroBrief {
  hero_id: number;
  peerage_lv: number;
}

export interface NeigeHeroDispatchTime {
  hero_id: number;
  last_dispatch_time: number;
}

export interface NeigePlayerData {
  rid: number;
  pos: number;
  name: string;
  head_id: number;
  total_attr: number;
  hero_brief: NeigeHeroBrief[];
  rank: number;
}

export interface Num {
  num_type: number;
  num: number;
  data1: number;
}

export interface PersonalRankActivity {
  id: number;
  start_time: number;
  duration: number;
  remain: number;
  data_id: number;
  start_day: number;
  progress: number;
  got_reward: boolean;
  ticket_id: number;
}

export interface PersonalRewardActivity {
  id: number;
  start_time: number;
  duration: number;
  remain: number;
  data_id: number;
  start_day: number;
  progress: number;
  got_reward: number[];
}

export interface PrivateChatContact {
  server_id: number;
  role_id: number;
  name: string;
  time: number;
  vip: number;
  title_id: number;
  lv: number;
  member_id: number;
  new_message: boolean;
}

export interface PrivateChatContent {
  id: number;
  rid: number;
  content: string;
  time: number;
}

export interface Product {
  sdk_product_id: string;
  product_id: number;
  first_flag: boolean;
  card_expire_time: number;
}

export interface ProductPurchase {
  product_id: number;
  times: number;
}

export interface RoleItem {
  item_id: number;
  first_type: number;
  second_type: number;
  quality: number;
  num: number;
  lucky: number;
}

export interface RoleQuest {
  quest_id: number;
  progress: number;
  is_finish: boolean;
}

export interface TitleData {
  title_id: number;
  expire_time: number;
}

export interface UserCahtSettings {
  private_chat_switch: number;
  chat_switch: number;
  global_chat_switch: number;
}

export interface VipGiftStatus {
  vip_lev: number;
  get_reward: boolean;
}

export interface WabaozangActivity {
  id: number;
  start_time: number;
  duration: number;
  remain: number;
  data_id: number;
  start_day: number;
  personal_progress: number;
  got_personal_reward: boolean;
  league_progress: number;
  got_league_reward: boolean;
  league_reward_type: number;
  league_reward_rank: number;
}

export interface WabaozangHistory {
  name: string;
  use_item_id: number;
  reward_item_id: number;
  reward_item_num: number;
}

export interface AcademySeat {
  hero_id: number;
  finish_time: number;
}

export interface ArrMsgMember {
  members: MsgMember[];
}

export interface BaseAttribute {
  force: number;
  intelligence: number;
  politics: number;
  charm: number;
}

export interface BlacklistObj {
  rid: number;
  name: string;
  server_id: number;
}

export interface BookInfo {
  id: number;
  lv: number;
}

export interface ChatContent {
  server_id: number;
  role_id: number;
  name: string;
  content: string;
  time: number;
  vip: number;
  title_id: number;
  extra: number[];
  lv: number;
  member_id: number;
}

export interface FightData {
  atk: number;
  is_crit: boolean;
}

export interface GaerdanKillData {
  rid: number;
  name: string;
  time: number;
}

export interface GlobalLeague {
  id: number;
  name: string;
  jobs: LeagueJob[];
  lv: number;
  exp: number;
  money: number;
  notice: string;
  join_req_list: Record<string, number>;
  is_auto_join: number;
  qq: string;
  vx: string;
  declaration: string;
  create_time: number;
  chat_room_id: number;
  cur_member_count: number;
  max_member_count: number;
  last_refresh_time: number;
  history_idx: number;
  boss_begin_time: number;
  boss_state: number;
  boss_his_idx: number;
  build_count: number;
  map_killer_name: Record<string, string>;
}

export interface GlobalRankObj {
  rank_type: number;
  id: number;
  name: string;
  lv: number;
  data: number[];
  title_id: number;
  str_data: string[];
  server_id: number;
}

export interface GlobalYamenNotice {
  time: number;
  attack_rid: number;
  attack_name: string;
  attack_hero_id: number;
  attack_kill_count: number;
  attack_is_kill_all: boolean;
  defense_rid: number;
  defense_name: string;
  attack_title_id: number;
  id: number;
  fight_type: number;
}

export interface GoodsBuyInfo {
  map_info: Record<string, number>;
}

export interface HanlinNotice {
  type: number;
  args: string[];
}

export interface HanlinSeat {
  rid: number;
  lv: number;
  name: string;
  title_id: number;
  begin_time: number;
  shield_time: number;
  memeber_id: number;
}

export interface HanlinTeam {
  id: number;
  name: string;
  begin_time: number;
  count: number;
  lv: number;
  member_id: number;
  title_id: number;
}

export interface LeagueBoss {
  league_id: number;
  id: number;
  damage: number;
  state: number;
}

export interface LeagueHistory {
  league_id: number;
  id: number;
  type: number;
  time: number;
  content: string[];
}

export interface LeagueJob {
  members: Record<string, number>;
}

export interface LeagueMember {
  league_id: number;
  rid: number;
  job: number;
  login_time: number;
  logout_time: number;
  combat: number;
  lv: number;
  name: string;
  contribution: number;
  total_contribution: number;
  member_id: number;
  build_type: number;
  build_time: number;
  title: number;
}

export interface MsgMapRidTitle {
  map_info: Record<string, MsgPalaceTitle>;
}

export interface MsgMember {
  rid: number;
  name: string;
}

export interface MsgPalaceTitle {
  title: PalaceTitle | null;
  name: string;
  hot: number;
  member_id: number;
}

export interface PalaceTitle {
  data: UserTitle | null;
  server_id: number;
}

export interface PreyData {
  rid: number;
  name: string;
  lv: number;
  combat: number;
  hero_count: number;
  scores: number;
  rank: number;
  member_id: number;
  title_id: number;
}

export interface ShopObj {
  id: number;
  mapGoods: Record<string, number>;
  cur_price: Item | null;
  orign_price: Item | null;
  limit_count: number;
  vip: number;
  expire_time: number;
  rmb_limit: number;
}

export interface UserAcademy {
  rid: number;
  map_seat: Record<string, AcademySeat>;
  is_db: boolean;
}

export interface UserBlacklist {
  rid: number;
  map_obj: Record<string, BlacklistObj>;
  is_db: boolean;
}

export interface UserChapter {
  rid: number;
  chapter_id: number;
  lv_id: number;
  node: number;
  solider: number;
  played: number[];
  boss_hp: number;
  hero_use_item: number[];
  is_db: boolean;
  time: number;
}

export interface UserChat {
  map_global_room_id: Record<string, number>;
}

export interface UserEnemyHero {
  hero_id: number;
  peerage_lv: number;
  atk: number;
  hp: number;
  lv: number;
}

export interface UserFind {
  rid: number;
  help_count: number;
  beauty_advanced: Record<string, number>;
  free_count: number;
  is_db: boolean;
}

export interface UserGaerdan {
  rid: number;
  damage_rank: number;
  map_hero_played: Record<string, number>;
  map_hero_use_item: Record<string, number>;
  scores: number;
  begin_time: number;
  damage: number;
  is_db: boolean;
}

export interface UserGuide {
  rid: number;
  data: string;
}

export interface UserHanlin {
  rid: number;
  is_db: boolean;
  team_id: number;
  study_duration: number;
  add_exp: number;
  murderer: string;
  killed_time: number;
  begin_time: number;
  exp: number;
  lv: number;
  book_lv: Record<string, number>;
  shield_time: number;
}

export interface UserHero {
  rid: number;
  hero_id: number;
  lv: number;
  peerage_lv: number;
  exp: number;
  book_exp: number;
  skill_exp: number;
  skill_lv: number[];
  extr_attr: BaseAttribute | null;
  books: BookInfo[];
  fetter_info: Record<string, number>;
  base_attr: BaseAttribute | null;
  total_attr: BaseAttribute | null;
  attr_star: BaseAttribute | null;
  beauty_attr: BaseAttribute | null;
  beauty_attr_per: BaseAttribute | null;
  fetter_attr_per: BaseAttribute | null;
}

export interface UserLeague {
  rid: number;
  league_id: number;
  join_req_list: Record<string, number>;
  contribution: number;
  exit_time: number;
  is_build: boolean;
  boss_begin_time: number;
  hero_played: Record<string, number>;
  extra_msg: string[];
  hero_use_item: Record<string, number>;
  is_db: boolean;
}

export interface UserPalace {
  rid: number;
  is_receive: boolean;
  hot: number;
  is_db: boolean;
}

export interface UserPrison {
  rid: number;
  curPrisonerIdx: number;
  play_count: number;
  prisoner: number[];
  dead: number[];
  is_db: boolean;
}

export interface UserRank {
  rid: number;
  is_db: boolean;
  time: number;
  map_worship_count: Record<string, number>;
}

export interface UserShop {
  rid: number;
  map_info: Record<string, GoodsBuyInfo>;
  is_db: boolean;
}

export interface UserTitle {
  rid: number;
  title_id: number;
  expire_time: number;
}

export interface UserYamen {
  rid: number;
  ready_hero_id: number;
  fight_hero_id: number;
  hero_hp: number;
  next_free_time: number;
  play_count: number;
  normal_played: Record<string, number>;
  initiative_played: Record<string, number>;
  enemy_rid: number;
  killed_hero: Record<string, number>;
  enemy_ready_hero: UserEnemyHero[];
  enemy_fighted: Record<string, number>;
  win_count: number;
  is_combo_reward: boolean;
  foe_list: YamenFoe[];
  green_pill: number;
  map_rand_attribute: Record<string, YamenAttribute>;
  extra_attribute: Record<string, number>;
  scores: number;
  fight_type: number;
  item_fight_count: number;
  hero_base_hp: number;
  defense_list: YamenDefense[];
  hero_atk: number;
  is_db: boolean;
}

export interface YamenAttribute {
  type: number;
  percent: number;
  is_got: boolean;
}

export interface YamenDefense {
  rid: number;
  name: string;
  hero_id: number;
  kill_count: number;
  fight_type: number;
  time: number;
  is_kill_all: boolean;
}

export interface YamenFightList {
  list: FightData[];
  begin: number;
}

export interface YamenFoe {
  rid: number;
  name: string;
  lv: number;
  combat: number;
  time: number;
}

export interface YamenReward {
  skill_exp: number;
  book_exp: number;
  green_pill: number;
  id: number;
  number: number;
}

export interface Messages {
  C2S_ACADEMY_FINISH_REQ: {
    seat_id: number;
    miracle: boolean;
  };
  C2S_ACADEMY_OPENSEAT_REQ: Record<string, never>;
  C2S_ACADEMY_REQ: Record<string, never>;
  C2S_ACADEMY_STUDY_REQ: {
    map_seat_hero: Record<string, number>;
  };
  C2S_AFFAIRS_ADD_TIMES: {
    times: number;
  };
  C2S_AFFAIRS_COLLECT: {
    type: number;
  };
  C2S_AFFAIRS_GET_DATA: Record<string, never>;
  C2S_APPLY_FRIEND: Record<string, never>;
  C2S_AUTH: {
    uid: number;
    rid: number;
    ts: number;
    token: string;
    serv_id: number;
  };
  C2S_BEAUTY_AWARD: {
    beauty_id: number;
    item_id: number;
    item_num: number;
  };
  C2S_BEAUTY_EXACT_GREETING: {
    beauty_id: number;
  };
  C2S_BEAUTY_GET_DATA: Record<string, never>;
  C2S_BEAUTY_RANDOM_GREETING: {
    times: number;
    conception: boolean;
  };
  C2S_BEAUTY_RECOVER_STAMINA: Record<string, never>;
  C2S_BEAUTY_SET_GRADE: {
    beauty_id: number;
    grade_id: number;
  };
  C2S_BEAUTY_UPGRADE_SKILL: {
    beauty_id: number;
    skill_idx: number;
  };
  C2S_BIND_ACCOUNT_REWARD_STATUS: Record<string, never>;
  C2S_BLACKLIST_ADD_REQ: {
    rid: number;
  };
  C2S_BLACKLIST_CLEAR_ALL_REQ: Record<string, never>;
  C2S_BLACKLIST_REMOVE_REQ: {
    rid: number;
  };
  C2S_BLACKLIST_REQ: Record<string, never>;
  C2S_BUSINESS_ADD_TIMES: {
    type: number;
    times: number;
  };
  C2S_BUSINESS_COLLECT: {
    type: number;
    collect_times: number;
    miracle_times: number;
  };
  C2S_BUSINESS_GET_DATA: Record<string, never>;
  C2S_BUY_REQ: {
    type: number;
    goods_id: number;
    count: number;
  };
  C2S_CHAPTER_BOSS_REQ: {
    hero_id: number;
  };
  C2S_CHAPTER_HERO_RECOVERY_REQ: {
    hero_id: number;
  };
  C2S_CHAPTER_PLAY_REQ: Record<string, never>;
  C2S_CHAPTER_PLAY_TO_REQ: {
    node: number;
    level: number;
  };
  C2S_CHAPTER_REQ: Record<string, never>;
  C2S_CHAT_CONTENT_REQ: {
    channel_id: number;
    room_id: number;
    time: number;
    count: number;
  };
  C2S_CHAT_TALK_REQ: {
    channel_id: number;
    room_id: number;
    content: string;
  };
  C2S_CHILDREN_ADULT_GET_LIST: Record<string, never>;
  C2S_CHILDREN_GET_MINOR: {
    child_id: number;
  };
  C2S_CHILDREN_SET_NAME: {
    child_id: number;
    child_type: number;
    name: string;
  };
  C2S_CHILDREN_TRAIN_EXAM: {
    child_id: number;
  };
  C2S_CHILDREN_TRAIN_EXPAND: Record<string, never>;
  C2S_CHILDREN_TRAIN_GET_DATA: Record<string, never>;
  C2S_CHILDREN_TRAIN_RECOVER_STAMINA: {
    child_id: number[];
  };
  C2S_CHILDREN_TRAIN_TRAIN: {
    param: ChildrenTrainParam[];
  };
  C2S_COMBAT_GIFT_GET_DATA: Record<string, never>;
  C2S_COMBAT_GIFT_GET_GIFT: {
    id: number;
  };
  C2S_COMPOSE: {
    id: number;
    num: number;
  };
  C2S_DAILY_SIGN_GET_DATA: Record<string, never>;
  C2S_DAILY_SIGN_REWARD: Record<string, never>;
  C2S_DAILY_TARGET_ACTIVITY_GET: Record<string, never>;
  C2S_DAILY_TARGET_ACTIVITY_GET_REWARD: {
    id: number;
    progress: number;
  };
  C2S_DELETE_FRIEND: Record<string, never>;
  C2S_DEMON_QUEEN_ACTIVITY_GET: Record<string, never>;
  C2S_DEMON_QUEEN_ACTIVITY_GET_REWARD: {
    type: number;
  };
  C2S_DEMON_QUEEN_ATTACK: {
    monster_id: number;
    hero_id: number;
  };
  C2S_DEMON_QUEEN_BUY_SEARCH_TIMES: Record<string, never>;
  C2S_DEMON_QUEEN_GET_LEAGUE_MONSTER: Record<string, never>;
  C2S_DEMON_QUEEN_GET_MONSTER_INFO: {
    monster_id: number;
  };
  C2S_DEMON_QUEEN_HERO_FIGHT_TIME: Record<string, never>;
  C2S_DEMON_QUEEN_INSPIRE: Record<string, never>;
  C2S_DEMON_QUEEN_MONSTER_NUM: Record<string, never>;
  C2S_DEMON_QUEEN_OPEN_TREASURE: {
    monster_id: number;
  };
  C2S_DEMON_QUEEN_SEARCH_MONSTER: Record<string, never>;
  C2S_DEMON_QUEEN_USE_BATTLE_TOKEN: {
    hero_id: number;
  };
  C2S_DINNER_GET_DINNER_BRIEF: {
    rid: number;
  };
  C2S_DINNER_GET_DINNER_DATA: {
    rid: number;
  };
  C2S_DINNER_GET_DISPATCH_DATA: Record<string, never>;
  C2S_DINNER_GET_HISTORY: Record<string, never>;
  C2S_DINNER_GET_LIST: Record<string, never>;
  C2S_DINNER_GET_REWARD: Record<string, never>;
  C2S_DINNER_JOIN: {
    rid: number;
    pos: number;
    hero_id: number;
  };
  C2S_DINNER_OPEN: {
    type: number;
    hide: boolean;
  };
  C2S_DO_APPLY_FRIEND: Record<string, never>;
  C2S_DO_FRIEND_BLACKLIST: Record<string, never>;
  C2S_FIND_DISCOVERY_ONEKEY_REQ: Record<string, never>;
  C2S_FIND_DISCOVERY_REQ: Record<string, never>;
  C2S_FIND_ENERGY_RECOVER_REQ: Record<string, never>;
  C2S_FIND_FATE_RECOVER_REQ: {
    fate_type: number;
  };
  C2S_FIND_REQ: Record<string, never>;
  C2S_FIRST_RECHARGE_GIFT: Record<string, never>;
  C2S_FRIENDS_STAMINA: Record<string, never>;
  C2S_FRIEND_RECOMMEND: Record<string, never>;
  C2S_GAERDAN_DAMAGE_REWARD_REQ: Record<string, never>;
  C2S_GAERDAN_FIGHT_REQ: {
    hero_id: number;
  };
  C2S_GAERDAN_HERO_USE_ITEM_REQ: {
    hero_id: number;
  };
  C2S_GET_BIND_ACCOUNT_REWARD: Record<string, never>;
  C2S_GET_COMPOSE_DATA: Record<string, never>;
  C2S_GET_DAILY_RECHARGE: Record<string, never>;
  C2S_GET_OTHER_SERVER_RANK_REQ: {
    begin_idx: number;
    count: number;
    rank_type: number;
    server_id: number;
  };
  C2S_GET_RUNNING_COMBO: Record<string, never>;
  C2S_GET_SETTINGS: Record<string, never>;
  C2S_GET_SEVEN_DAY_REWARD: {
    day: number;
  };
  C2S_GET_TOTAL_RECHARGE_GIFT: {
    gift_lev: number;
  };
  C2S_GET_TOTAL_RECHARGE_GIFT_STATUS: Record<string, never>;
  C2S_GLOBAL_GAERDAN_REQ: Record<string, never>;
  C2S_GLOBAL_LEAGUE_REQ: Record<string, never>;
  C2S_GLOBAL_PALACE_REQ: Record<string, never>;
  C2S_GUIDE_REQ: Record<string, never>;
  C2S_GUIDE_UPDATE: {
    data: string;
  };
  C2S_HANLIN_CREATE_TEAM_REQ: Record<string, never>;
  C2S_HANLIN_LVUP_REQ: Record<string, never>;
  C2S_HANLIN_REQ: {
    is_clear: boolean;
  };
  C2S_HANLIN_SHIELD_REQ: {
    count: number;
  };
  C2S_HANLIN_SIT_REQ: {
    team_id: number;
    idx: number;
  };
  C2S_HANLIN_TEAM_DETAILS_REQ: {
    team_id: number;
  };
  C2S_HANLIN_TEAM_REQ: {
    begin_id: number;
    count: number;
  };
  C2S_HANLIN_TEAM_SEARCH_REQ: {
    rid: number;
  };
  C2S_HEARTBEAT: Record<string, never>;
  C2S_HEROS_REQ: Record<string, never>;
  C2S_HERO_BOOK_LVUP_REQ: {
    hero_id: number;
    book_idx: number;
    lvup_type: number;
  };
  C2S_HERO_FETTER_LVUP_REQ: {
    hero_id: number;
    fetter_id: number;
    uplv: number;
  };
  C2S_HERO_LVUP_REQ: {
    hero_id: number;
    up_lv: number;
    add_exp: number;
    miracle_lv: number[];
  };
  C2S_HERO_PEERAGE_LVUP_REQ: {
    hero_id: number;
  };
  C2S_HERO_RECRUIT_ACTIVITY_BUY: {
    id: number;
    hero_id: number;
  };
  C2S_HERO_RECRUIT_ACTIVITY_GET: Record<string, never>;
  C2S_HERO_SKILL_LVUP_REQ: {
    hero_id: number;
    skill_idx: number;
    up_lv: number;
  };
  C2S_INVITE_BE_INVITE: {
    invite_code: string;
  };
  C2S_INVITE_GET_DATA: Record<string, never>;
  C2S_INVITE_GET_POINT_REWARD: {
    point: number;
  };
  C2S_INVITE_GET_REWARD: {
    reward_type: number;
  };
  C2S_LEAGUE_APPOINT_REQ: {
    job: number;
    rid: number;
  };
  C2S_LEAGUE_BOSS_HISTORY_REQ: {
    begin_time: number;
    count: number;
    boss_id: number;
  };
  C2S_LEAGUE_BOSS_INFO_REQ: Record<string, never>;
  C2S_LEAGUE_BOSS_RANK_REQ: {
    boss_id: number;
  };
  C2S_LEAGUE_BUILD_REQ: {
    build_type: number;
  };
  C2S_LEAGUE_CANCEL_JOIN_REQ: {
    rid: number;
  };
  C2S_LEAGUE_CHECK_JOIN_REQ: {
    rid: number;
  };
  C2S_LEAGUE_CREATE_REQ: {
    name: string;
    declaration: string;
    vx: string;
    qq: string;
    is_auto: number;
  };
  C2S_LEAGUE_DELETE_JOIN_REQ: {
    league_id: number;
  };
  C2S_LEAGUE_DESTROY_REQ: Record<string, never>;
  C2S_LEAGUE_EDIT_NAME_REQ: {
    name: string;
  };
  C2S_LEAGUE_EXIT_REQ: Record<string, never>;
  C2S_LEAGUE_HERO_RECOVERY_REQ: {
    hero_id: number;
  };
  C2S_LEAGUE_HISTORY_REQ: {
    begin_time: number;
    count: number;
  };
  C2S_LEAGUE_INFO_REQ: {
    league_id: number;
  };
  C2S_LEAGUE_JOIN_REQ: {
    league_id: number;
  };
  C2S_LEAGUE_KICK_REQ: {
    rid: number;
  };
  C2S_LEAGUE_LEADER_EXCHANGE_REQ: {
    rid: number;
  };
  C2S_LEAGUE_MEMBER_REQ: Record<string, never>;
  C2S_LEAGUE_OPEN_BOSS_REQ: {
    boss_id: number;
    cost_type: number;
  };
  C2S_LEAGUE_PLAY_BOSS_REQ: {
    boss_id: number;
    hero_id: number;
  };
  C2S_LEAGUE_RANDOM_JOIN_REQ: Record<string, never>;
  C2S_LEAGUE_RANK_ACTIVITY_GET: Record<string, never>;
  C2S_LEAGUE_RANK_ACTIVITY_GET_REWARD: {
    id: number;
  };
  C2S_LEAGUE_RANK_ACTIVITY_MEMBER_PROGRESS: {
    id: number;
    league_id: number;
  };
  C2S_LEAGUE_REWARD_ACTIVITY_GET: Record<string, never>;
  C2S_LEAGUE_REWARD_ACTIVITY_GET_REWARD: {
    id: number;
    progress: number;
  };
  C2S_LEAGUE_REWARD_ACTIVITY_MEMBER_PROGRESS: {
    id: number;
    league_id: number;
  };
  C2S_LEAGUE_SET_AUTO_REQ: {
    is_auto: number;
  };
  C2S_LEAGUE_SET_DECLARATION_REQ: {
    declaration: string;
  };
  C2S_LEAGUE_SET_NOTICE_REQ: {
    notice: string;
  };
  C2S_LEAGUE_SET_QQ_REQ: {
    qq: string;
  };
  C2S_LEAGUE_SET_VX_REQ: {
    vx: string;
  };
  C2S_LIVENESS_GET_REWARD: {
    liveness: number;
  };
  C2S_MAIL: {
    lan: string;
  };
  C2S_MAIL_ATTACHMENTS: {
    ids: number[];
  };
  C2S_MAIL_DEL: {
    ids: number[];
  };
  C2S_MAIL_READ_REQ: {
    ids: number[];
  };
  C2S_MARRIAGE_ACCEPT: {
    child_id: number;
    target_rid: number;
    target_child_id: number;
    cost_type: number;
    target_type: number;
  };
  C2S_MARRIAGE_BLIND_DATE_LIST: {
    child_id: number;
  };
  C2S_MARRIAGE_BLIND_DATE_REFRESH: {
    child_id: number;
  };
  C2S_MARRIAGE_CANCEL_REQUEST: {
    child_id: number;
  };
  C2S_MARRIAGE_GET_CHILD_STATUS: {
    children: ChildKey[];
  };
  C2S_MARRIAGE_GET_REFUND: {
    child_id: number;
  };
  C2S_MARRIAGE_GET_REQUEST_LIST: Record<string, never>;
  C2S_MARRIAGE_GET_REWARD: {
    child_id: number;
  };
  C2S_MARRIAGE_REJECT: {
    target_rid: number;
    target_child_id: number;
  };
  C2S_MARRIAGE_REQUEST: {
    child_id: number;
    rid: number;
    cost_type: number;
  };
  C2S_MESSAGE_HERO_REQ: Record<string, never>;
  C2S_MESSAGE_ROLE_REQ: {
    server_id: number;
    role_id: number;
  };
  C2S_MIRACLE_GET_DATA: Record<string, never>;
  C2S_MONGOLIA_ATTACK: {
    hero_id: number;
  };
  C2S_MONGOLIA_GET_DATA: Record<string, never>;
  C2S_MONGOLIA_USE_BATTLE_TOKEN: {
    hero_id: number;
  };
  C2S_MULTI_SERVER_ACTIVITY_RANK_REQ: {
    begin_idx: number;
    count: number;
    self_id: number;
    activity_id: number;
    rank_type: number;
  };
  C2S_MULTI_SERVER_RANK_ACTIVITY_GET: Record<string, never>;
  C2S_MULTI_SERVER_RANK_ACTIVITY_GET_REWARD: {
    id: number;
    type: number;
  };
  C2S_NEIGE_DISPATCH: {
    event_id: number;
    pos: number;
    hero_id: number[];
  };
  C2S_NEIGE_GET_EVENT_DATA: {
    event_id: number;
  };
  C2S_NEIGE_GET_EVENT_LIST: Record<string, never>;
  C2S_NEIGE_GET_HERO_DISPATCH_TIME: Record<string, never>;
  C2S_NEIGE_GET_REWARD: {
    event_id: number;
  };
  C2S_NEW_RANDOM_NAME: {
    lan: string;
  };
  C2S_OTHER_SHOW_ROLE_INFO: Record<string, never>;
  C2S_PERSONAL_RANK_ACTIVITY_GET: Record<string, never>;
  C2S_PERSONAL_RANK_ACTIVITY_GET_REWARD: {
    id: number;
  };
  C2S_PERSONAL_REWARD_ACTIVITY_GET: Record<string, never>;
  C2S_PERSONAL_REWARD_ACTIVITY_GET_REWARD: {
    id: number;
    progress: number;
  };
  C2S_PRISON_PLAY_REQ: {
    count: number;
  };
  C2S_PRISON_REQ: Record<string, never>;
  C2S_PRIVATE_CHAT_GET_CONTACT_LIST: Record<string, never>;
  C2S_PRIVATE_CHAT_GET_HISTORY: {
    contact_rid: number;
    begin_id: number;
    count: number;
  };
  C2S_PRIVATE_CHAT_SEND: {
    rid: number;
    content: string;
  };
  C2S_PRODUCT: {
    package_type: number;
    pay_type: string;
  };
  C2S_PRODUCT_BUY: {
    package_type: number;
    pay_type: string;
    sdk_product_id: string;
  };
  C2S_RANK_DATA_REQ: Record<string, never>;
  C2S_RANK_REQ: {
    begin_idx: number;
    count: number;
    rank_type: number;
    self_id: number;
  };
  C2S_RANK_WORSHIP_REQ: {
    rank_type: number;
  };
  C2S_RECEIVE_REWARD_REQ: {
    target_rid: number;
    target_title_id: number;
  };
  C2S_ROLE_FRIENDS: Record<string, never>;
  C2S_ROLE_HEAD: Record<string, never>;
  C2S_ROLE_INFO: Record<string, never>;
  C2S_ROLE_ITEMS: Record<string, never>;
  C2S_ROLE_LVUP_REQ: Record<string, never>;
  C2S_ROLE_QUESTS: Record<string, never>;
  C2S_ROLE_QUEST_GET_REWARD: {
    quest_id: number;
  };
  C2S_SELECT_MEMBER: {
    member_id: number;
    name: string;
  };
  C2S_SELECT_PET: {
    item_id: number;
  };
  C2S_SET_HEAD: Record<string, never>;
  C2S_SET_ROLE_NAME: {
    name: string;
  };
  C2S_SET_SETTINGS: {
    chat_settings: UserCahtSettings | null;
  };
  C2S_SEVEN_DAY_REWARD_STATUS: Record<string, never>;
  C2S_SHOP_GOODS_REQ: {
    type: number;
    goods_id: number;
  };
  C2S_SHOP_INFO_REQ: {
    type: number;
  };
  C2S_SHOW_ROLE_INFO: Record<string, never>;
  C2S_SNS_SHARE: Record<string, never>;
  C2S_TITLE_INFO: Record<string, never>;
  C2S_USER_GAERDAN_REQ: Record<string, never>;
  C2S_USER_LEAGUE_REQ: Record<string, never>;
  C2S_USER_PALACE_REQ: Record<string, never>;
  C2S_USER_SHOP_REQ: Record<string, never>;
  C2S_USE_CGP: {
    package_type: number;
    cgp: string;
  };
  C2S_USE_PROP: {
    item_id: number;
    item_num: number;
    ext1: number;
  };
  C2S_VIP_COLLECT_GIFT: {
    gift_lev: number;
  };
  C2S_VIP_GET_GIFT_STATUS: Record<string, never>;
  C2S_WABAOZANG_ACTIVITY_GET: Record<string, never>;
  C2S_WABAOZANG_ACTIVITY_GET_HISTORY: {
    id: number;
  };
  C2S_WABAOZANG_ACTIVITY_GET_REWARD: {
    id: number;
    type: number;
  };
  C2S_WABAOZANG_ACTIVITY_USE_ITEM: {
    id: number;
    item_id: number;
  };
  C2S_WEAR_TITLE: {
    title_id: number;
  };
  C2S_YAMEN_EXTRA_ATTR_REQ: {
    lv_type: number;
  };
  C2S_YAMEN_FIGHT_REQ: {
    enemy_hero_idx: number;
  };
  C2S_YAMEN_HUNT_READY_REQ: {
    prey_rid: number;
    hero_id: number;
    hunt_type: number;
  };
  C2S_YAMEN_ITEM_FIGHT_REQ: Record<string, never>;
  C2S_YAMEN_NORMAL_READY_REQ: Record<string, never>;
  C2S_YAMEN_NOTICE_REQ: Record<string, never>;
  C2S_YAMEN_ONEKEY_FIGHT_REQ: Record<string, never>;
  C2S_YAMEN_PREY_REQ: {
    prey_rid: number;
  };
  C2S_YAMEN_REQ: Record<string, never>;
  C2S_YAMEN_REVENGE_READY_REQ: {
    foe_idx: number;
    hero_id: number;
  };
  C2S_YAMEN_WIN_COMBO_REQ: Record<string, never>;
  S2C_ACADEMY_FINISH_RET: {
    seat_id: number;
    code: number;
  };
  S2C_ACADEMY_OPENSEAT_RET: {
    data: UserAcademy | null;
    code: number;
  };
  S2C_ACADEMY_RET: {
    data: UserAcademy | null;
  };
  S2C_ACADEMY_STUDY_RET: {
    map_seat_hero: Record<string, number>;
    finish_time: number;
    code: number;
  };
  S2C_AFFAIRS_ADD_TIMES: {
    code: number;
  };
  S2C_AFFAIRS_COLLECT: {
    code: number;
  };
  S2C_AFFAIRS_GET_DATA: {
    code: number;
    cur_affair: number;
    remain_times: number;
    last_calc_time: number;
  };
  S2C_APPLY_FRIEND: Record<string, never>;
  S2C_AUTH: {
    serv_ts: number;
    offset: number;
    open_server_day: number;
  };
  S2C_BEAUTY_AWARD: {
    code: number;
  };
  S2C_BEAUTY_EXACT_GREETING: {
    code: number;
    child_id: number;
  };
  S2C_BEAUTY_GET_DATA: {
    code: number;
    beauty_list: BeautyData[];
    stamina: number;
    last_stamina_calc_time: number;
  };
  S2C_BEAUTY_RANDOM_GREETING: {
    code: number;
    result: GreetingResult[];
    child_id: number;
  };
  S2C_BEAUTY_RECOVER_STAMINA: {
    code: number;
  };
  S2C_BEAUTY_SET_GRADE: {
    code: number;
  };
  S2C_BEAUTY_UPGRADE_SKILL: {
    code: number;
  };
  S2C_BIND_ACCOUNT_REWARD_STATUS: {
    code: number;
    got: number;
  };
  S2C_BLACKLIST_ADD_RET: {
    rid: number;
    code: number;
  };
  S2C_BLACKLIST_CLEAR_ALL_RET: {
    code: number;
  };
  S2C_BLACKLIST_REMOVE_RET: {
    rid: number;
    code: number;
  };
  S2C_BLACKLIST_RET: {
    data: UserBlacklist | null;
  };
  S2C_BUSINESS_ADD_TIMES: {
    code: number;
  };
  S2C_BUSINESS_COLLECT: {
    code: number;
  };
  S2C_BUSINESS_GET_DATA: {
    code: number;
    data: BusinessData[];
  };
  S2C_BUY_RET: {
    type: number;
    goods_id: number;
    count: number;
    code: number;
  };
  S2C_CHAPTER_BOSS_RET: {
    data: UserChapter | null;
    extra_reward: Item[];
    code: number;
  };
  S2C_CHAPTER_HERO_RECOVERY_RET: {
    code: number;
    hero_id: number;
  };
  S2C_CHAPTER_PLAY_RET: {
    data: UserChapter | null;
    extra_reward: Item[];
    code: number;
  };
  S2C_CHAPTER_PLAY_TO_RET: {
    data: UserChapter | null;
    extra_reward: Item[];
    code: number;
  };
  S2C_CHAPTER_RET: {
    data: UserChapter | null;
  };
  S2C_CHAT_CONTENT_RET: {
    channel_id: number;
    room_id: number;
    arr_content: ChatContent[];
    code: number;
  };
  S2C_CHAT_TALK_RET: {
    code: number;
  };
  S2C_CHILDREN_ADULT_DATA_MODIFY: {
    child: ChildAdultData | null;
  };
  S2C_CHILDREN_ADULT_GET_LIST: {
    code: number;
    children: ChildAdultData[];
  };
  S2C_CHILDREN_GET_MINOR: {
    code: number;
    child: ChildMinorData | null;
  };
  S2C_CHILDREN_SET_NAME: {
    code: number;
  };
  S2C_CHILDREN_TRAIN_EXAM: {
    code: number;
  };
  S2C_CHILDREN_TRAIN_EXPAND: {
    code: number;
  };
  S2C_CHILDREN_TRAIN_GET_DATA: {
    code: number;
    children_list: ChildMinorData[];
    slot_num: number;
  };
  S2C_CHILDREN_TRAIN_RECOVER_STAMINA: {
    code: number;
    fail_list: number[];
  };
  S2C_CHILDREN_TRAIN_TRAIN: {
    code: number;
    result: ChildrenTrainResult[];
  };
  S2C_CLOSE: {
    code: number;
  };
  S2C_COMBAT_GIFT_GET_DATA: {
    code: number;
    get_reward: number[];
  };
  S2C_COMBAT_GIFT_GET_GIFT: {
    code: number;
    id: number;
  };
  S2C_COMPOSE: {
    code: number;
  };
  S2C_CONNECTED: Record<string, never>;
  S2C_DAILY_RECHARGE: {
    data: ProductPurchase[];
  };
  S2C_DAILY_SIGN_GET_DATA: {
    code: number;
    day: number;
    last_sign_time: number;
  };
  S2C_DAILY_SIGN_REWARD: {
    code: number;
  };
  S2C_DAILY_TARGET_ACTIVITY_GET: {
    code: number;
    activity_list: DailyTargetActivity[];
  };
  S2C_DAILY_TARGET_ACTIVITY_GET_REWARD: {
    code: number;
    id: number;
    progress: number;
  };
  S2C_DAILY_TARGET_ACTIVITY_PROGRESS: {
    id: number;
    progress: number;
  };
  S2C_DELETE_FRIEND: Record<string, never>;
  S2C_DEMON_QUEEN_ACTIVITY_GET: {
    code: number;
    activity: DemonQueenActivity | null;
  };
  S2C_DEMON_QUEEN_ACTIVITY_GET_REWARD: {
    code: number;
    rank: number;
    type: number;
  };
  S2C_DEMON_QUEEN_ACTIVITY_LEAGUE_END: {
    rank: number;
    reward_type: number;
  };
  S2C_DEMON_QUEEN_ACTIVITY_LEAGUE_PROGRESS: {
    progress: number;
  };
  S2C_DEMON_QUEEN_ACTIVITY_PERSONAL_END: {
    rank: number;
  };
  S2C_DEMON_QUEEN_ACTIVITY_PERSONAL_PROGRESS: {
    progress: number;
  };
  S2C_DEMON_QUEEN_ATTACK: {
    code: number;
    monster_id: number;
    hero_id: number;
    damage: number;
    hp_left: number;
    point: number;
    reward: ItemNum[];
  };
  S2C_DEMON_QUEEN_BUY_SEARCH_TIMES: {
    code: number;
  };
  S2C_DEMON_QUEEN_GET_LEAGUE_MONSTER: {
    code: number;
    monster: DemonQueenLeagueMonster[];
  };
  S2C_DEMON_QUEEN_GET_MONSTER_INFO: {
    code: number;
    monster: DemonQueenMonster | null;
    damage_list: DemonQueenMonsterDamage[];
  };
  S2C_DEMON_QUEEN_HERO_FIGHT_TIME: {
    code: number;
    data: DemonQueenHeroFightTime[];
  };
  S2C_DEMON_QUEEN_INSPIRE: {
    code: number;
    inspire_times: number;
  };
  S2C_DEMON_QUEEN_KILL_NOTIFY: {
    rid: number;
    name: string;
    monster_cfg_id: number;
    reward: ItemNum | null;
  };
  S2C_DEMON_QUEEN_MONSTER_NUM: {
    code: number;
    boss: DemonQueenMonster | null;
    num: DemonQueenMonsterNum[];
  };
  S2C_DEMON_QUEEN_OPEN_TREASURE: {
    code: number;
    monster_id: number;
    point: number;
    reward: ItemNum[];
  };
  S2C_DEMON_QUEEN_SEARCH_MONSTER: {
    code: number;
    monster: DemonQueenMonster | null;
  };
  S2C_DEMON_QUEEN_USE_BATTLE_TOKEN: {
    code: number;
    hero_id: number;
  };
  S2C_DINNER_GET_DINNER_BRIEF: {
    code: number;
    brief: DinnerBrief | null;
  };
  S2C_DINNER_GET_DINNER_DATA: {
    code: number;
    data: DinnerData | null;
    point: number;
  };
  S2C_DINNER_GET_DISPATCH_DATA: {
    code: number;
    dispatch_data: DinnerDispatch[];
  };
  S2C_DINNER_GET_HISTORY: {
    code: number;
    history: DinnerHistory[];
  };
  S2C_DINNER_GET_LIST: {
    code: number;
    list: DinnerBrief[];
  };
  S2C_DINNER_GET_REWARD: {
    code: number;
    score: number;
  };
  S2C_DINNER_HERO_JOIN_NOTIFY: {
    seat: DinnerSeat | null;
  };
  S2C_DINNER_JOIN: {
    code: number;
    rid: number;
    pos: number;
    hero_id: number;
    reward: ItemNum[];
  };
  S2C_DINNER_OPEN: {
    code: number;
    data: DinnerData | null;
  };
  S2C_DO_APPLY_FRIEND: Record<string, never>;
  S2C_DO_FRIEND_BLACKLIST: Record<string, never>;
  S2C_ENTER_GAME: {
    is_created: boolean;
  };
  S2C_ERROR: {
    code: number;
  };
  S2C_FIND_DISCOVERY_ONEKEY_RET: {
    arr_ret: Messages['S2C_FIND_DISCOVERY_RET'][];
  };
  S2C_FIND_DISCOVERY_RET: {
    code: number;
    event_id: number;
    crit: number;
    reward_count: number;
    fate: number;
    role_id: number;
  };
  S2C_FIND_ENERGY_RECOVER_RET: {
    code: number;
    energy: number;
    last_energy_time: number;
  };
  S2C_FIND_FATE_RECOVER_RET: {
    code: number;
    fate_type: number;
  };
  S2C_FIND_RET: {
    data: UserFind | null;
    energy: number;
    last_energy_time: number;
    fate: number;
    last_fate_time: number;
  };
  S2C_FIRST_RECHARGE_GIFT: {
    code: number;
  };
  S2C_FORBID_CHAT: {
    forbid: boolean;
    expire_time: number;
  };
  S2C_FRIENDS_STAMINA: Record<string, never>;
  S2C_FRIEND_RECOMMEND: Record<string, never>;
  S2C_GAERDAN_DAMAGE_REWARD_RET: {
    code: number;
    rank: number;
  };
  S2C_GAERDAN_FIGHT_RET: {
    hero_id: number;
    code: number;
    rank: number;
    is_kill: boolean;
    cur_hp: number;
    atk: number;
  };
  S2C_GAERDAN_HERO_USE_ITEM_RET: {
    hero_id: number;
    code: number;
  };
  S2C_GET_BIND_ACCOUNT_REWARD: {
    code: number;
  };
  S2C_GET_COMPOSE_DATA: {
    code: number;
    data: ComposeStatus[];
  };
  S2C_GET_OTHER_SERVER_RANK_RET: {
    code: number;
    begin_idx: number;
    count: number;
    rank_type: number;
    server_id: number;
    objs: MultiServerRankObj[];
  };
  S2C_GET_SETTINGS: {
    code: number;
    chat_settings: UserCahtSettings | null;
  };
  S2C_GET_SEVEN_DAY_REWARD: {
    code: number;
    day: number;
  };
  S2C_GET_TOTAL_RECHARGE_GIFT: {
    code: number;
    gift_lev: number;
  };
  S2C_GET_TOTAL_RECHARGE_GIFT_STATUS: {
    gift_lev: number[];
  };
  S2C_GLOBAL_GAERDAN_RET: {
    cur_hp: number;
    kill_data: GaerdanKillData[];
    total_hp: number;
    state: number;
  };
  S2C_GLOBAL_LEAGUE_RET: {
    data: GlobalLeague | null;
  };
  S2C_GLOBAL_PALACE_RET: {
    map_title_info: Record<string, MsgMapRidTitle>;
  };
  S2C_GUIDE_RET: {
    data: UserGuide | null;
  };
  S2C_HANLIN_CREATE_TEAM_RET: {
    code: number;
    data: UserHanlin | null;
  };
  S2C_HANLIN_KILLED: Record<string, never>;
  S2C_HANLIN_LVUP_RET: {
    code: number;
  };
  S2C_HANLIN_RET: {
    data: UserHanlin | null;
  };
  S2C_HANLIN_SHIELD_RET: {
    code: number;
    finish_time: number;
    count: number;
  };
  S2C_HANLIN_SIT_RET: {
    code: number;
    team_id: number;
    idx: number;
    data: UserHanlin | null;
  };
  S2C_HANLIN_TEAM_DETAILS_RET: {
    team_id: number;
    seats: HanlinSeat[];
    notices: HanlinNotice[];
  };
  S2C_HANLIN_TEAM_RET: {
    teams: HanlinTeam[];
    total_count: number;
  };
  S2C_HANLIN_TEAM_SEARCH_RET: {
    team: HanlinTeam | null;
  };
  S2C_HEARTBEAT: Record<string, never>;
  S2C_HEROS_RET: {
    arr_hero: UserHero[];
  };
  S2C_HERO_BOOK_LVUP_RET: {
    hero_id: number;
    book_idx: number;
    succ: boolean;
    code: number;
  };
  S2C_HERO_FETTER_LVUP_RET: {
    hero_id: number;
    fetter_id: number;
    uplv: number;
    code: number;
  };
  S2C_HERO_LVUP_RET: {
    hero_id: number;
    up_lv: number;
    add_exp: number;
    code: number;
  };
  S2C_HERO_PEERAGE_LVUP_RET: {
    hero_id: number;
    lv: number;
    code: number;
  };
  S2C_HERO_RECRUIT_ACTIVITY_BUY: {
    code: number;
    id: number;
    hero_id: number;
  };
  S2C_HERO_RECRUIT_ACTIVITY_GET: {
    code: number;
    activity_list: HeroRecruitActivity[];
  };
  S2C_HERO_SKILL_LVUP_RET: {
    hero_id: number;
    skill_idx: number;
    up_lv: number;
    code: number;
  };
  S2C_INVITE_BE_INVITE: {
    code: number;
    invite_code: string;
  };
  S2C_INVITE_DATA_CHANGE_NOTIFY: {
    invite_num: number;
    invite_point: number;
  };
  S2C_INVITE_GET_DATA: {
    code: number;
    invite_code: string;
    be_invited_code: string;
    be_invited_reward: number;
    invite_num: number;
    invite_point: number;
    share_reward: number;
    invite_reward: number;
    point_reward: number[];
    share_times: number;
  };
  S2C_INVITE_GET_POINT_REWARD: {
    code: number;
    point: number;
    item_id: number;
    item_num: number;
  };
  S2C_INVITE_GET_REWARD: {
    code: number;
    reward_type: number;
  };
  S2C_LEAGUE_APPOINT_RET: {
    job: number;
    rid: number;
    code: number;
  };
  S2C_LEAGUE_BOSS_HISTORY_RET: {
    boss_id: number;
    data: LeagueHistory[];
  };
  S2C_LEAGUE_BOSS_INFO_RET: {
    data: LeagueBoss[];
  };
  S2C_LEAGUE_BOSS_RANK_RET: {
    boss_id: number;
    rank: GlobalRankObj[];
    killer_name: string;
  };
  S2C_LEAGUE_BUILD_RET: {
    build_type: number;
    code: number;
  };
  S2C_LEAGUE_CANCEL_JOIN_RET: {
    rid: number;
    code: number;
  };
  S2C_LEAGUE_CHECK_JOIN_RET: {
    rid: number;
    code: number;
  };
  S2C_LEAGUE_CREATE_RET: {
    code: number;
    data: GlobalLeague | null;
  };
  S2C_LEAGUE_DELETE_JOIN_RET: {
    code: number;
    league_id: number;
  };
  S2C_LEAGUE_DESTROY_RET: {
    code: number;
  };
  S2C_LEAGUE_EDIT_NAME_RET: {
    name: string;
    code: number;
  };
  S2C_LEAGUE_EXIT_RET: {
    code: number;
  };
  S2C_LEAGUE_HERO_RECOVERY_RET: {
    code: number;
    hero_id: number;
  };
  S2C_LEAGUE_HISTORY_RET: {
    data: LeagueHistory[];
  };
  S2C_LEAGUE_INFO_RET: {
    league_id: number;
    name: string;
    leader_name: string;
    exp: number;
    money: number;
    combat: number;
    member_count: number;
    qq: string;
    declaration: string;
    lv: number;
    map_jobs: Record<string, ArrMsgMember>;
  };
  S2C_LEAGUE_JOIN_RET: {
    code: number;
    league_id: number;
    is_join: boolean;
  };
  S2C_LEAGUE_KICK_RET: {
    rid: number;
    code: number;
  };
  S2C_LEAGUE_LEADER_EXCHANGE_RET: {
    rid: number;
    code: number;
  };
  S2C_LEAGUE_MEMBER_RET: {
    members: LeagueMember[];
  };
  S2C_LEAGUE_OPEN_BOSS_RET: {
    boss_id: number;
    cost_type: number;
    code: number;
  };
  S2C_LEAGUE_PLAY_BOSS_RET: {
    boss_id: number;
    hero_id: number;
    code: number;
    is_kill: boolean;
    kill_reward: Item | null;
  };
  S2C_LEAGUE_RANDOM_JOIN_RET: {
    code: number;
    league_id: number;
  };
  S2C_LEAGUE_RANK_ACTIVITY_END: {
    id: number;
    rank: number;
  };
  S2C_LEAGUE_RANK_ACTIVITY_GET: {
    code: number;
    activity_list: LeagueRankActivity[];
  };
  S2C_LEAGUE_RANK_ACTIVITY_GET_REWARD: {
    code: number;
    id: number;
    rank: number;
    type: number;
  };
  S2C_LEAGUE_RANK_ACTIVITY_MEMBER_PROGRESS: {
    id: number;
    league_id: number;
    member_progress: LeagueRankActivityMemberProgress[];
  };
  S2C_LEAGUE_RANK_ACTIVITY_PROGRESS: {
    id: number;
    member_progress: LeagueRankActivityMemberProgress | null;
    progress: number;
  };
  S2C_LEAGUE_REWARD_ACTIVITY_GET: {
    code: number;
    activity_list: LeagueRewardActivity[];
  };
  S2C_LEAGUE_REWARD_ACTIVITY_GET_REWARD: {
    code: number;
    id: number;
    progress: number;
  };
  S2C_LEAGUE_REWARD_ACTIVITY_MEMBER_PROGRESS: {
    id: number;
    league_id: number;
    member_progress: LeagueRewardActivityMemberProgress[];
  };
  S2C_LEAGUE_REWARD_ACTIVITY_PROGRESS: {
    id: number;
    member_progress: LeagueRewardActivityMemberProgress | null;
    progress: number;
    extra: number;
  };
  S2C_LEAGUE_SET_AUTO_RET: {
    is_auto: number;
    code: number;
  };
  S2C_LEAGUE_SET_DECLARATION_RET: {
    declaration: string;
    code: number;
  };
  S2C_LEAGUE_SET_NOTICE_RET: {
    notice: string;
    code: number;
  };
  S2C_LEAGUE_SET_QQ_RET: {
    qq: string;
    code: number;
  };
  S2C_LEAGUE_SET_VX_RET: {
    vx: string;
    code: number;
  };
  S2C_LIVENESS_GET_REWARD: {
    code: number;
    liveness: number;
    reward: ItemNum[];
  };
  S2C_LOADED: Record<string, never>;
  S2C_MAIL: {
    mails: MailInfo[];
  };
  S2C_MAIL_ATTACHMENTS: Record<string, never>;
  S2C_MAIL_DEL: Record<string, never>;
  S2C_MAIL_READ_RET: {
    ids: number[];
  };
  S2C_MARRIAGE_ACCEPT: {
    code: number;
    target_type: number;
  };
  S2C_MARRIAGE_BLIND_DATE_LIST: {
    code: number;
    child_id: number;
    blind_date_list: ChildPartnerData[];
    last_refresh_time: number;
  };
  S2C_MARRIAGE_BLIND_DATE_REFRESH: {
    code: number;
    child_id: number;
    blind_date_list: ChildPartnerData[];
    last_refresh_time: number;
  };
  S2C_MARRIAGE_CANCEL_REQUEST: {
    code: number;
    item_id: number;
    item_num: number;
  };
  S2C_MARRIAGE_GET_CHILD_STATUS: {
    code: number;
    status: ChildStatus[];
  };
  S2C_MARRIAGE_GET_REFUND: {
    code: number;
    item_id: number;
    item_num: number;
  };
  S2C_MARRIAGE_GET_REQUEST_LIST: {
    code: number;
    req_list: ChildPartnerData[];
  };
  S2C_MARRIAGE_GET_REWARD: {
    code: number;
    child_id: number;
  };
  S2C_MARRIAGE_REJECT: {
    code: number;
  };
  S2C_MARRIAGE_REQUEST: {
    code: number;
  };
  S2C_MARRIAGE_REQUEST_MODIFY: {
    type: number;
    req: ChildPartnerData | null;
  };
  S2C_MESSAGE_HERO_RET: Record<string, never>;
  S2C_MESSAGE_ROLE_RET: {
    server_id: number;
    role_id: number;
    member_id: number;
    name: string;
    lv: number;
    attr: BaseAttribute | null;
    exp: number;
    favor: number;
    chapter_id: number;
    lv_id: number;
    node_id: number;
    league_id: number;
    league_name: string;
    cur_title: number;
    title_list: number[];
    hot: number;
    vip: number;
    league_job: number;
  };
  S2C_MIRACLE_GET_DATA: {
    data: MiracleData[];
  };
  S2C_MONGOLIA_ATTACK: {
    code: number;
    hero_id: number;
    damage: number;
    hp_left: number;
    reward: ItemNum[];
  };
  S2C_MONGOLIA_GET_DATA: {
    code: number;
    wave: number;
    hp_left: number;
    reward_record: MongoliaRewardRecord[];
    hero_fight: MongoliaHero[];
  };
  S2C_MONGOLIA_REWARD_RECORD_NOTIFY: {
    reward_record: MongoliaRewardRecord | null;
  };
  S2C_MONGOLIA_USE_BATTLE_TOKEN: {
    code: number;
    hero_id: number;
  };
  S2C_MULTI_SERVER_ACTIVITY_RANK_RET: {
    code: number;
    begin_idx: number;
    count: number;
    activity_id: number;
    rank_type: number;
    objs: MultiServerRankObj[];
    self_rank: number;
    self_obj: MultiServerRankObj | null;
  };
  S2C_MULTI_SERVER_RANK_ACTIVITY_GET: {
    code: number;
    activity_list: MultiServerRankActivity[];
  };
  S2C_MULTI_SERVER_RANK_ACTIVITY_GET_REWARD: {
    code: number;
    id: number;
    rank: number;
    type: number;
  };
  S2C_MULTI_SERVER_RANK_ACTIVITY_PROGRESS: {
    id: number;
    progress: number;
  };
  S2C_MULTI_SERVER_RANK_PERSONAL: {
    id: number;
    rank: number;
  };
  S2C_MULTI_SERVER_RANK_SERVER: {
    id: number;
    rank: number;
  };
  S2C_NEIGE_DISPATCH: {
    code: number;
    event_id: number;
    pos: number;
  };
  S2C_NEIGE_GET_EVENT_DATA: {
    code: number;
    event_id: number;
    data: NeigePlayerData[];
  };
  S2C_NEIGE_GET_EVENT_LIST: {
    code: number;
    event_list: NeigeEventData[];
  };
  S2C_NEIGE_GET_HERO_DISPATCH_TIME: {
    code: number;
    data: NeigeHeroDispatchTime[];
  };
  S2C_NEIGE_GET_REWARD: {
    code: number;
    event_id: number;
  };
  S2C_NEW_RANDOM_NAME: {
    name: string;
  };
  S2C_NOTIFY_UPDATE: Record<string, never>;
  S2C_OTHER_SHOW_ROLE_INFO: Record<string, never>;
  S2C_PERSONAL_RANK_ACTIVITY_END: {
    id: number;
    rank: number;
  };
  S2C_PERSONAL_RANK_ACTIVITY_GET: {
    code: number;
    activity_list: PersonalRankActivity[];
  };
  S2C_PERSONAL_RANK_ACTIVITY_GET_REWARD: {
    code: number;
    id: number;
    rank: number;
  };
  S2C_PERSONAL_RANK_ACTIVITY_PROGRESS: {
    id: number;
    progress: number;
  };
  S2C_PERSONAL_REWARD_ACTIVITY_GET: {
    code: number;
    activity_list: PersonalRewardActivity[];
  };
  S2C_PERSONAL_REWARD_ACTIVITY_GET_REWARD: {
    code: number;
    id: number;
    progress: number;
  };
  S2C_PERSONAL_REWARD_ACTIVITY_PROGRESS: {
    id: number;
    progress: number;
  };
  S2C_PRISON_PLAY_RET: {
    reward: Item[];
    code: number;
    count: number;
  };
  S2C_PRISON_RET: {
    prison: UserPrison | null;
  };
  S2C_PRIVATE_CHAT_GET_CONTACT_LIST: {
    code: number;
    contact_list: PrivateChatContact[];
  };
  S2C_PRIVATE_CHAT_GET_HISTORY: {
    code: number;
    contact_rid: number;
    begin_id: number;
    count: number;
    content: PrivateChatContent[];
  };
  S2C_PRIVATE_CHAT_NEW_CONTACT_NOTIFY: {
    contact: PrivateChatContact | null;
  };
  S2C_PRIVATE_CHAT_NEW_MESSAGE_NOTIFY: {
    content: PrivateChatContent | null;
  };
  S2C_PRIVATE_CHAT_SEND: {
    code: number;
    id: number;
    rid: number;
    content: string;
  };
  S2C_PRODUCT: {
    items: Product[];
    recharge_count: number;
    get_first_gift: boolean;
  };
  S2C_PRODUCT_BUY: Record<string, never>;
  S2C_RANK_DATA_RET: {
    data: UserRank | null;
  };
  S2C_RANK_RET: {
    begin_idx: number;
    count: number;
    rank_type: number;
    objs: GlobalRankObj[];
    code: number;
    self_rank: number;
    self_obj: GlobalRankObj | null;
  };
  S2C_RANK_WORSHIP_RET: {
    rank_type: number;
    worship_rank: number;
    reward: Item | null;
    rid: number;
    name: string;
    lv: number;
    member_id: number;
    code: number;
    miracle_reward: Item | null;
    title: number;
  };
  S2C_RECEIVE_REWARD_RET: {
    target_rid: number;
    target_title_id: number;
    code: number;
    reward: Item | null;
  };
  S2C_RECHARGE_NOTIFY: {
    product_id: number;
  };
  S2C_RESET_NOTIFY: Record<string, never>;
  S2C_REWARD_NOTIFY: {
    action_source: number;
    items: ItemNum[];
  };
  S2C_ROLE_FRIENDS: Record<string, never>;
  S2C_ROLE_HEAD: Record<string, never>;
  S2C_ROLE_INFO: {
    uid: number;
    rid: number;
    name: string;
    serv_id: number;
    head: number;
    head_frame: number;
    lv: number;
    vip_lv: number;
    vip_exp: number;
    ce: number;
    member_id: number;
    title_id: number;
    guild_id: number;
    guild_name: string;
    current_ranking: number;
    created_ts: number;
    exp: number;
    res: Record<string, number>;
    recharge_amount: number;
  };
  S2C_ROLE_ITEMS: {
    items: RoleItem[];
  };
  S2C_ROLE_LVUP_RET: {
    lv: number;
    code: number;
  };
  S2C_ROLE_QUESTS: {
    code: number;
    quests: RoleQuest[];
    liveness: number;
    liveness_reward_get: number[];
  };
  S2C_ROLE_QUEST_GET_REWARD: {
    code: number;
    quest_id: number;
    next_quest: RoleQuest | null;
  };
  S2C_ROLE_QUEST_NOTIFY: {
    quest: RoleQuest | null;
  };
  S2C_RUNNING_COMBO: {
    data: ComboIdExp[];
  };
  S2C_SELECT_MEMBER: Record<string, never>;
  S2C_SELECT_PET: {
    created_ts: number;
  };
  S2C_SET_HEAD: Record<string, never>;
  S2C_SET_ROLE_NAME: {
    name: string;
    code: number;
  };
  S2C_SET_SETTINGS: {
    code: number;
    chat_settings: UserCahtSettings | null;
  };
  S2C_SEVEN_DAY_REWARD_STATUS: {
    code: number;
    got_day: number[];
    login_day: number;
  };
  S2C_SHOP_GOODS_RET: {
    type: number;
    goods_id: number;
    code: number;
    goods: ShopObj | null;
  };
  S2C_SHOP_INFO_RET: {
    type: number;
    map_goods: Record<string, ShopObj>;
    code: number;
    time: number;
  };
  S2C_SHOW_ROLE_INFO: Record<string, never>;
  S2C_SNS_SHARE: {
    code: number;
  };
  S2C_SYNC_GLOBAL_CHAT_ROOM: {
    data: UserChat | null;
  };
  S2C_SYNC_HORN: {
    prefab_content: string;
    content_params: CharactersParam[];
    content: HornContent[];
  };
  S2C_SYNC_ITEMS: {
    items: RoleItem[];
  };
  S2C_SYNC_ITEMS_DEL: {
    del_ids: number[];
  };
  S2C_SYNC_MAILS: {
    mails: MailInfo[];
  };
  S2C_SYNC_NUM: {
    nums: Num[];
  };
  S2C_TITLE_INFO: {
    code: number;
    titles: TitleData[];
  };
  S2C_TITLE_NOTIFY: Record<string, never>;
  S2C_USER_GAERDAN_RET: {
    data: UserGaerdan | null;
  };
  S2C_USER_LEAGUE_RET: {
    data: UserLeague | null;
  };
  S2C_USER_PALACE_RET: {
    data: UserPalace | null;
  };
  S2C_USER_SHOP_RET: {
    data: UserShop | null;
  };
  S2C_USE_CGP: {
    code: number;
    items: ItemNum[];
  };
  S2C_USE_PROP: {
    result: number[];
  };
  S2C_VIP_COLLECT_GIFT: {
    code: number;
    gift_lev: number;
  };
  S2C_VIP_GET_GIFT_STATUS: {
    code: number;
    status: VipGiftStatus[];
  };
  S2C_VIP_NOTIFY: {
    vip_lev: number;
    vip_exp: number;
  };
  S2C_WABAOZANG_ACTIVITY_GET: {
    code: number;
    activity_list: WabaozangActivity[];
  };
  S2C_WABAOZANG_ACTIVITY_GET_HISTORY: {
    code: number;
    id: number;
    history: WabaozangHistory[];
  };
  S2C_WABAOZANG_ACTIVITY_GET_REWARD: {
    code: number;
    id: number;
    rank: number;
    type: number;
  };
  S2C_WABAOZANG_ACTIVITY_LEAGUE_END: {
    id: number;
    rank: number;
  };
  S2C_WABAOZANG_ACTIVITY_LEAGUE_PROGRESS: {
    id: number;
    progress: number;
  };
  S2C_WABAOZANG_ACTIVITY_NOTIFY_HISTORY: {
    id: number;
    history: WabaozangHistory | null;
  };
  S2C_WABAOZANG_ACTIVITY_PERSONAL_END: {
    id: number;
    rank: number;
  };
  S2C_WABAOZANG_ACTIVITY_PERSONAL_PROGRESS: {
    id: number;
    progress: number;
  };
  S2C_WABAOZANG_ACTIVITY_USE_ITEM: {
    code: number;
    id: number;
    item_id: number;
    reward_item_id: number;
    reward_item_num: number;
  };
  S2C_WEAR_TITLE: {
    code: number;
    title_id: number;
  };
  S2C_YAMEN_EXTRA_ATTR_RET: {
    code: number;
    extra_attr: Record<string, number>;
  };
  S2C_YAMEN_FIGHT_RET: {
    code: number;
    fight_list: YamenFightList | null;
    data: UserYamen | null;
    is_finish: boolean;
  };
  S2C_YAMEN_HUNT_READY_RET: {
    code: number;
    data: UserYamen | null;
    enemy_name: string;
    enemy_hero_count: number;
    enemy_scores: number;
    enemy_lv: number;
  };
  S2C_YAMEN_ITEM_FIGHT_RET: {
    code: number;
    data: UserYamen | null;
    enemy_name: string;
    enemy_hero_count: number;
    enemy_scores: number;
    enemy_lv: number;
  };
  S2C_YAMEN_NORMAL_READY_RET: {
    code: number;
  };
  S2C_YAMEN_NOTICE_RET: {
    list: GlobalYamenNotice[];
  };
  S2C_YAMEN_NOTICE_SYN: {
    notice: GlobalYamenNotice | null;
  };
  S2C_YAMEN_ONEKEY_FIGHT_RET: {
    code: number;
    is_finish: boolean;
    kill_num: number;
    reward: YamenReward | null;
    map_item: Record<string, number>;
  };
  S2C_YAMEN_PREY_RET: {
    data: PreyData | null;
  };
  S2C_YAMEN_RET: {
    data: UserYamen | null;
    enemy_name: string;
    enemy_hero_count: number;
    enemy_scores: number;
    enemy_lv: number;
  };
  S2C_YAMEN_REVENGE_READY_RET: {
    code: number;
    data: UserYamen | null;
    enemy_name: string;
    enemy_hero_count: number;
    enemy_scores: number;
    enemy_lv: number;
  };
  S2C_YAMEN_WIN_COMBO_RET: {
    code: number;
    reward: YamenReward | null;
  };
}

/** The message that answers each request. */
export interface Replies {
  C2S_ACADEMY_FINISH_REQ: 'S2C_ACADEMY_FINISH_RET';
  C2S_ACADEMY_OPENSEAT_REQ: 'S2C_ACADEMY_OPENSEAT_RET';
  C2S_ACADEMY_REQ: 'S2C_ACADEMY_RET';
  C2S_ACADEMY_STUDY_REQ: 'S2C_ACADEMY_STUDY_RET';
  C2S_AFFAIRS_ADD_TIMES: 'S2C_AFFAIRS_ADD_TIMES';
  C2S_AFFAIRS_COLLECT: 'S2C_AFFAIRS_COLLECT';
  C2S_AFFAIRS_GET_DATA: 'S2C_AFFAIRS_GET_DATA';
  C2S_APPLY_FRIEND: 'S2C_APPLY_FRIEND';
  C2S_AUTH: 'S2C_AUTH';
  C2S_BEAUTY_AWARD: 'S2C_BEAUTY_AWARD';
  C2S_BEAUTY_EXACT_GREETING: 'S2C_BEAUTY_EXACT_GREETING';
  C2S_BEAUTY_GET_DATA: 'S2C_BEAUTY_GET_DATA';
  C2S_BEAUTY_RANDOM_GREETING: 'S2C_BEAUTY_RANDOM_GREETING';
  C2S_BEAUTY_RECOVER_STAMINA: 'S2C_BEAUTY_RECOVER_STAMINA';
  C2S_BEAUTY_SET_GRADE: 'S2C_BEAUTY_SET_GRADE';
  C2S_BEAUTY_UPGRADE_SKILL: 'S2C_BEAUTY_UPGRADE_SKILL';
  C2S_BIND_ACCOUNT_REWARD_STATUS: 'S2C_BIND_ACCOUNT_REWARD_STATUS';
  C2S_BLACKLIST_ADD_REQ: 'S2C_BLACKLIST_ADD_RET';
  C2S_BLACKLIST_CLEAR_ALL_REQ: 'S2C_BLACKLIST_CLEAR_ALL_RET';
  C2S_BLACKLIST_REMOVE_REQ: 'S2C_BLACKLIST_REMOVE_RET';
  C2S_BLACKLIST_REQ: 'S2C_BLACKLIST_RET';
  C2S_BUSINESS_ADD_TIMES: 'S2C_BUSINESS_ADD_TIMES';
  C2S_BUSINESS_COLLECT: 'S2C_BUSINESS_COLLECT';
  C2S_BUSINESS_GET_DATA: 'S2C_BUSINESS_GET_DATA';
  C2S_BUY_REQ: 'S2C_BUY_RET';
  C2S_CHAPTER_BOSS_REQ: 'S2C_CHAPTER_BOSS_RET';
  C2S_CHAPTER_HERO_RECOVERY_REQ: 'S2C_CHAPTER_HERO_RECOVERY_RET';
  C2S_CHAPTER_PLAY_REQ: 'S2C_CHAPTER_PLAY_RET';
  C2S_CHAPTER_PLAY_TO_REQ: 'S2C_CHAPTER_PLAY_TO_RET';
  C2S_CHAPTER_REQ: 'S2C_CHAPTER_RET';
  C2S_CHAT_CONTENT_REQ: 'S2C_CHAT_CONTENT_RET';
  C2S_CHAT_TALK_REQ: 'S2C_CHAT_TALK_RET';
  C2S_CHILDREN_ADULT_GET_LIST: 'S2C_CHILDREN_ADULT_GET_LIST';
  C2S_CHILDREN_GET_MINOR: 'S2C_CHILDREN_GET_MINOR';
  C2S_CHILDREN_SET_NAME: 'S2C_CHILDREN_SET_NAME';
  C2S_CHILDREN_TRAIN_EXAM: 'S2C_CHILDREN_TRAIN_EXAM';
  C2S_CHILDREN_TRAIN_EXPAND: 'S2C_CHILDREN_TRAIN_EXPAND';
  C2S_CHILDREN_TRAIN_GET_DATA: 'S2C_CHILDREN_TRAIN_GET_DATA';
  C2S_CHILDREN_TRAIN_RECOVER_STAMINA: 'S2C_CHILDREN_TRAIN_RECOVER_STAMINA';
  C2S_CHILDREN_TRAIN_TRAIN: 'S2C_CHILDREN_TRAIN_TRAIN';
  C2S_COMBAT_GIFT_GET_DATA: 'S2C_COMBAT_GIFT_GET_DATA';
  C2S_COMBAT_GIFT_GET_GIFT: 'S2C_COMBAT_GIFT_GET_GIFT';
  C2S_COMPOSE: 'S2C_COMPOSE';
  C2S_DAILY_SIGN_GET_DATA: 'S2C_DAILY_SIGN_GET_DATA';
  C2S_DAILY_SIGN_REWARD: 'S2C_DAILY_SIGN_REWARD';
  C2S_DAILY_TARGET_ACTIVITY_GET: 'S2C_DAILY_TARGET_ACTIVITY_GET';
  C2S_DAILY_TARGET_ACTIVITY_GET_REWARD: 'S2C_DAILY_TARGET_ACTIVITY_GET_REWARD';
  C2S_DELETE_FRIEND: 'S2C_DELETE_FRIEND';
  C2S_DEMON_QUEEN_ACTIVITY_GET: 'S2C_DEMON_QUEEN_ACTIVITY_GET';
  C2S_DEMON_QUEEN_ACTIVITY_GET_REWARD: 'S2C_DEMON_QUEEN_ACTIVITY_GET_REWARD';
  C2S_DEMON_QUEEN_ATTACK: 'S2C_DEMON_QUEEN_ATTACK';
  C2S_DEMON_QUEEN_BUY_SEARCH_TIMES: 'S2C_DEMON_QUEEN_BUY_SEARCH_TIMES';
  C2S_DEMON_QUEEN_GET_LEAGUE_MONSTER: 'S2C_DEMON_QUEEN_GET_LEAGUE_MONSTER';
  C2S_DEMON_QUEEN_GET_MONSTER_INFO: 'S2C_DEMON_QUEEN_GET_MONSTER_INFO';
  C2S_DEMON_QUEEN_HERO_FIGHT_TIME: 'S2C_DEMON_QUEEN_HERO_FIGHT_TIME';
  C2S_DEMON_QUEEN_INSPIRE: 'S2C_DEMON_QUEEN_INSPIRE';
  C2S_DEMON_QUEEN_MONSTER_NUM: 'S2C_DEMON_QUEEN_MONSTER_NUM';
  C2S_DEMON_QUEEN_OPEN_TREASURE: 'S2C_DEMON_QUEEN_OPEN_TREASURE';
  C2S_DEMON_QUEEN_SEARCH_MONSTER: 'S2C_DEMON_QUEEN_SEARCH_MONSTER';
  C2S_DEMON_QUEEN_USE_BATTLE_TOKEN: 'S2C_DEMON_QUEEN_USE_BATTLE_TOKEN';
  C2S_DINNER_GET_DINNER_BRIEF: 'S2C_DINNER_GET_DINNER_BRIEF';
  C2S_DINNER_GET_DINNER_DATA: 'S2C_DINNER_GET_DINNER_DATA';
  C2S_DINNER_GET_DISPATCH_DATA: 'S2C_DINNER_GET_DISPATCH_DATA';
  C2S_DINNER_GET_HISTORY: 'S2C_DINNER_GET_HISTORY';
  C2S_DINNER_GET_LIST: 'S2C_DINNER_GET_LIST';
  C2S_DINNER_GET_REWARD: 'S2C_DINNER_GET_REWARD';
  C2S_DINNER_JOIN: 'S2C_DINNER_JOIN';
  C2S_DINNER_OPEN: 'S2C_DINNER_OPEN';
  C2S_DO_APPLY_FRIEND: 'S2C_DO_APPLY_FRIEND';
  C2S_DO_FRIEND_BLACKLIST: 'S2C_DO_FRIEND_BLACKLIST';
  C2S_FIND_DISCOVERY_ONEKEY_REQ: 'S2C_FIND_DISCOVERY_ONEKEY_RET';
  C2S_FIND_DISCOVERY_REQ: 'S2C_FIND_DISCOVERY_RET';
  C2S_FIND_ENERGY_RECOVER_REQ: 'S2C_FIND_ENERGY_RECOVER_RET';
  C2S_FIND_FATE_RECOVER_REQ: 'S2C_FIND_FATE_RECOVER_RET';
  C2S_FIND_REQ: 'S2C_FIND_RET';
  C2S_FIRST_RECHARGE_GIFT: 'S2C_FIRST_RECHARGE_GIFT';
  C2S_FRIENDS_STAMINA: 'S2C_FRIENDS_STAMINA';
  C2S_FRIEND_RECOMMEND: 'S2C_FRIEND_RECOMMEND';
  C2S_GAERDAN_DAMAGE_REWARD_REQ: 'S2C_GAERDAN_DAMAGE_REWARD_RET';
  C2S_GAERDAN_FIGHT_REQ: 'S2C_GAERDAN_FIGHT_RET';
  C2S_GAERDAN_HERO_USE_ITEM_REQ: 'S2C_GAERDAN_HERO_USE_ITEM_RET';
  C2S_GET_BIND_ACCOUNT_REWARD: 'S2C_GET_BIND_ACCOUNT_REWARD';
  C2S_GET_COMPOSE_DATA: 'S2C_GET_COMPOSE_DATA';
  C2S_GET_DAILY_RECHARGE: 'S2C_DAILY_RECHARGE';
  C2S_GET_OTHER_SERVER_RANK_REQ: 'S2C_GET_OTHER_SERVER_RANK_RET';
  C2S_GET_RUNNING_COMBO: 'S2C_RUNNING_COMBO';
  C2S_GET_SETTINGS: 'S2C_GET_SETTINGS';
  C2S_GET_SEVEN_DAY_REWARD: 'S2C_GET_SEVEN_DAY_REWARD';
  C2S_GET_TOTAL_RECHARGE_GIFT: 'S2C_GET_TOTAL_RECHARGE_GIFT';
  C2S_GET_TOTAL_RECHARGE_GIFT_STATUS: 'S2C_GET_TOTAL_RECHARGE_GIFT_STATUS';
  C2S_GLOBAL_GAERDAN_REQ: 'S2C_GLOBAL_GAERDAN_RET';
  C2S_GLOBAL_LEAGUE_REQ: 'S2C_GLOBAL_LEAGUE_RET';
  C2S_GLOBAL_PALACE_REQ: 'S2C_GLOBAL_PALACE_RET';
  C2S_GUIDE_REQ: 'S2C_GUIDE_RET';
  C2S_HANLIN_CREATE_TEAM_REQ: 'S2C_HANLIN_CREATE_TEAM_RET';
  C2S_HANLIN_LVUP_REQ: 'S2C_HANLIN_LVUP_RET';
  C2S_HANLIN_REQ: 'S2C_HANLIN_RET';
  C2S_HANLIN_SHIELD_REQ: 'S2C_HANLIN_SHIELD_RET';
  C2S_HANLIN_SIT_REQ: 'S2C_HANLIN_SIT_RET';
  C2S_HANLIN_TEAM_DETAILS_REQ: 'S2C_HANLIN_TEAM_DETAILS_RET';
  C2S_HANLIN_TEAM_REQ: 'S2C_HANLIN_TEAM_RET';
  C2S_HANLIN_TEAM_SEARCH_REQ: 'S2C_HANLIN_TEAM_SEARCH_RET';
  C2S_HEARTBEAT: 'S2C_HEARTBEAT';
  C2S_HEROS_REQ: 'S2C_HEROS_RET';
  C2S_HERO_BOOK_LVUP_REQ: 'S2C_HERO_BOOK_LVUP_RET';
  C2S_HERO_FETTER_LVUP_REQ: 'S2C_HERO_FETTER_LVUP_RET';
  C2S_HERO_LVUP_REQ: 'S2C_HERO_LVUP_RET';
  C2S_HERO_PEERAGE_LVUP_REQ: 'S2C_HERO_PEERAGE_LVUP_RET';
  C2S_HERO_RECRUIT_ACTIVITY_BUY: 'S2C_HERO_RECRUIT_ACTIVITY_BUY';
  C2S_HERO_RECRUIT_ACTIVITY_GET: 'S2C_HERO_RECRUIT_ACTIVITY_GET';
  C2S_HERO_SKILL_LVUP_REQ: 'S2C_HERO_SKILL_LVUP_RET';
  C2S_INVITE_BE_INVITE: 'S2C_INVITE_BE_INVITE';
  C2S_INVITE_GET_DATA: 'S2C_INVITE_GET_DATA';
  C2S_INVITE_GET_POINT_REWARD: 'S2C_INVITE_GET_POINT_REWARD';
  C2S_INVITE_GET_REWARD: 'S2C_INVITE_GET_REWARD';
  C2S_LEAGUE_APPOINT_REQ: 'S2C_LEAGUE_APPOINT_RET';
  C2S_LEAGUE_BOSS_HISTORY_REQ: 'S2C_LEAGUE_BOSS_HISTORY_RET';
  C2S_LEAGUE_BOSS_INFO_REQ: 'S2C_LEAGUE_BOSS_INFO_RET';
  C2S_LEAGUE_BOSS_RANK_REQ: 'S2C_LEAGUE_BOSS_RANK_RET';
  C2S_LEAGUE_BUILD_REQ: 'S2C_LEAGUE_BUILD_RET';
  C2S_LEAGUE_CANCEL_JOIN_REQ: 'S2C_LEAGUE_CANCEL_JOIN_RET';
  C2S_LEAGUE_CHECK_JOIN_REQ: 'S2C_LEAGUE_CHECK_JOIN_RET';
  C2S_LEAGUE_CREATE_REQ: 'S2C_LEAGUE_CREATE_RET';
  C2S_LEAGUE_DELETE_JOIN_REQ: 'S2C_LEAGUE_DELETE_JOIN_RET';
  C2S_LEAGUE_DESTROY_REQ: 'S2C_LEAGUE_DESTROY_RET';
  C2S_LEAGUE_EDIT_NAME_REQ: 'S2C_LEAGUE_EDIT_NAME_RET';
  C2S_LEAGUE_EXIT_REQ: 'S2C_LEAGUE_EXIT_RET';
  C2S_LEAGUE_HERO_RECOVERY_REQ: 'S2C_LEAGUE_HERO_RECOVERY_RET';
  C2S_LEAGUE_HISTORY_REQ: 'S2C_LEAGUE_HISTORY_RET';
  C2S_LEAGUE_INFO_REQ: 'S2C_LEAGUE_INFO_RET';
  C2S_LEAGUE_JOIN_REQ: 'S2C_LEAGUE_JOIN_RET';
  C2S_LEAGUE_KICK_REQ: 'S2C_LEAGUE_KICK_RET';
  C2S_LEAGUE_LEADER_EXCHANGE_REQ: 'S2C_LEAGUE_LEADER_EXCHANGE_RET';
  C2S_LEAGUE_MEMBER_REQ: 'S2C_LEAGUE_MEMBER_RET';
  C2S_LEAGUE_OPEN_BOSS_REQ: 'S2C_LEAGUE_OPEN_BOSS_RET';
  C2S_LEAGUE_PLAY_BOSS_REQ: 'S2C_LEAGUE_PLAY_BOSS_RET';
  C2S_LEAGUE_RANDOM_JOIN_REQ: 'S2C_LEAGUE_RANDOM_JOIN_RET';
  C2S_LEAGUE_RANK_ACTIVITY_GET: 'S2C_LEAGUE_RANK_ACTIVITY_GET';
  C2S_LEAGUE_RANK_ACTIVITY_GET_REWARD: 'S2C_LEAGUE_RANK_ACTIVITY_GET_REWARD';
  C2S_LEAGUE_RANK_ACTIVITY_MEMBER_PROGRESS: 'S2C_LEAGUE_RANK_ACTIVITY_MEMBER_PROGRESS';
  C2S_LEAGUE_REWARD_ACTIVITY_GET: 'S2C_LEAGUE_REWARD_ACTIVITY_GET';
  C2S_LEAGUE_REWARD_ACTIVITY_GET_REWARD: 'S2C_LEAGUE_REWARD_ACTIVITY_GET_REWARD';
  C2S_LEAGUE_REWARD_ACTIVITY_MEMBER_PROGRESS: 'S2C_LEAGUE_REWARD_ACTIVITY_MEMBER_PROGRESS';
  C2S_LEAGUE_SET_AUTO_REQ: 'S2C_LEAGUE_SET_AUTO_RET';
  C2S_LEAGUE_SET_DECLARATION_REQ: 'S2C_LEAGUE_SET_DECLARATION_RET';
  C2S_LEAGUE_SET_NOTICE_REQ: 'S2C_LEAGUE_SET_NOTICE_RET';
  C2S_LEAGUE_SET_QQ_REQ: 'S2C_LEAGUE_SET_QQ_RET';
  C2S_LEAGUE_SET_VX_REQ: 'S2C_LEAGUE_SET_VX_RET';
  C2S_LIVENESS_GET_REWARD: 'S2C_LIVENESS_GET_REWARD';
  C2S_MAIL: 'S2C_MAIL';
  C2S_MAIL_ATTACHMENTS: 'S2C_MAIL_ATTACHMENTS';
  C2S_MAIL_DEL: 'S2C_MAIL_DEL';
  C2S_MAIL_READ_REQ: 'S2C_MAIL_READ_RET';
  C2S_MARRIAGE_ACCEPT: 'S2C_MARRIAGE_ACCEPT';
  C2S_MARRIAGE_BLIND_DATE_LIST: 'S2C_MARRIAGE_BLIND_DATE_LIST';
  C2S_MARRIAGE_BLIND_DATE_REFRESH: 'S2C_MARRIAGE_BLIND_DATE_REFRESH';
  C2S_MARRIAGE_CANCEL_REQUEST: 'S2C_MARRIAGE_CANCEL_REQUEST';
  C2S_MARRIAGE_GET_CHILD_STATUS: 'S2C_MARRIAGE_GET_CHILD_STATUS';
  C2S_MARRIAGE_GET_REFUND: 'S2C_MARRIAGE_GET_REFUND';
  C2S_MARRIAGE_GET_REQUEST_LIST: 'S2C_MARRIAGE_GET_REQUEST_LIST';
  C2S_MARRIAGE_GET_REWARD: 'S2C_MARRIAGE_GET_REWARD';
  C2S_MARRIAGE_REJECT: 'S2C_MARRIAGE_REJECT';
  C2S_MARRIAGE_REQUEST: 'S2C_MARRIAGE_REQUEST';
  C2S_MESSAGE_HERO_REQ: 'S2C_MESSAGE_HERO_RET';
  C2S_MESSAGE_ROLE_REQ: 'S2C_MESSAGE_ROLE_RET';
  C2S_MIRACLE_GET_DATA: 'S2C_MIRACLE_GET_DATA';
  C2S_MONGOLIA_ATTACK: 'S2C_MONGOLIA_ATTACK';
  C2S_MONGOLIA_GET_DATA: 'S2C_MONGOLIA_GET_DATA';
  C2S_MONGOLIA_USE_BATTLE_TOKEN: 'S2C_MONGOLIA_USE_BATTLE_TOKEN';
  C2S_MULTI_SERVER_ACTIVITY_RANK_REQ: 'S2C_MULTI_SERVER_ACTIVITY_RANK_RET';
  C2S_MULTI_SERVER_RANK_ACTIVITY_GET: 'S2C_MULTI_SERVER_RANK_ACTIVITY_GET';
  C2S_MULTI_SERVER_RANK_ACTIVITY_GET_REWARD: 'S2C_MULTI_SERVER_RANK_ACTIVITY_GET_REWARD';
  C2S_NEIGE_DISPATCH: 'S2C_NEIGE_DISPATCH';
  C2S_NEIGE_GET_EVENT_DATA: 'S2C_NEIGE_GET_EVENT_DATA';
  C2S_NEIGE_GET_EVENT_LIST: 'S2C_NEIGE_GET_EVENT_LIST';
  C2S_NEIGE_GET_HERO_DISPATCH_TIME: 'S2C_NEIGE_GET_HERO_DISPATCH_TIME';
  C2S_NEIGE_GET_REWARD: 'S2C_NEIGE_GET_REWARD';
  C2S_NEW_RANDOM_NAME: 'S2C_NEW_RANDOM_NAME';
  C2S_OTHER_SHOW_ROLE_INFO: 'S2C_OTHER_SHOW_ROLE_INFO';
  C2S_PERSONAL_RANK_ACTIVITY_GET: 'S2C_PERSONAL_RANK_ACTIVITY_GET';
  C2S_PERSONAL_RANK_ACTIVITY_GET_REWARD: 'S2C_PERSONAL_RANK_ACTIVITY_GET_REWARD';
  C2S_PERSONAL_REWARD_ACTIVITY_GET: 'S2C_PERSONAL_REWARD_ACTIVITY_GET';
  C2S_PERSONAL_REWARD_ACTIVITY_GET_REWARD: 'S2C_PERSONAL_REWARD_ACTIVITY_GET_REWARD';
  C2S_PRISON_PLAY_REQ: 'S2C_PRISON_PLAY_RET';
  C2S_PRISON_REQ: 'S2C_PRISON_RET';
  C2S_PRIVATE_CHAT_GET_CONTACT_LIST: 'S2C_PRIVATE_CHAT_GET_CONTACT_LIST';
  C2S_PRIVATE_CHAT_GET_HISTORY: 'S2C_PRIVATE_CHAT_GET_HISTORY';
  C2S_PRIVATE_CHAT_SEND: 'S2C_PRIVATE_CHAT_SEND';
  C2S_PRODUCT: 'S2C_PRODUCT';
  C2S_PRODUCT_BUY: 'S2C_PRODUCT_BUY';
  C2S_RANK_DATA_REQ: 'S2C_RANK_DATA_RET';
  C2S_RANK_REQ: 'S2C_RANK_RET';
  C2S_RANK_WORSHIP_REQ: 'S2C_RANK_WORSHIP_RET';
  C2S_RECEIVE_REWARD_REQ: 'S2C_RECEIVE_REWARD_RET';
  C2S_ROLE_FRIENDS: 'S2C_ROLE_FRIENDS';
  C2S_ROLE_HEAD: 'S2C_ROLE_HEAD';
  C2S_ROLE_INFO: 'S2C_ROLE_INFO';
  C2S_ROLE_ITEMS: 'S2C_ROLE_ITEMS';
  C2S_ROLE_LVUP_REQ: 'S2C_ROLE_LVUP_RET';
  C2S_ROLE_QUESTS: 'S2C_ROLE_QUESTS';
  C2S_ROLE_QUEST_GET_REWARD: 'S2C_ROLE_QUEST_GET_REWARD';
  C2S_SELECT_MEMBER: 'S2C_SELECT_MEMBER';
  C2S_SELECT_PET: 'S2C_SELECT_PET';
  C2S_SET_HEAD: 'S2C_SET_HEAD';
  C2S_SET_ROLE_NAME: 'S2C_SET_ROLE_NAME';
  C2S_SET_SETTINGS: 'S2C_SET_SETTINGS';
  C2S_SEVEN_DAY_REWARD_STATUS: 'S2C_SEVEN_DAY_REWARD_STATUS';
  C2S_SHOP_GOODS_REQ: 'S2C_SHOP_GOODS_RET';
  C2S_SHOP_INFO_REQ: 'S2C_SHOP_INFO_RET';
  C2S_SHOW_ROLE_INFO: 'S2C_SHOW_ROLE_INFO';
  C2S_SNS_SHARE: 'S2C_SNS_SHARE';
  C2S_TITLE_INFO: 'S2C_TITLE_INFO';
  C2S_USER_GAERDAN_REQ: 'S2C_USER_GAERDAN_RET';
  C2S_USER_LEAGUE_REQ: 'S2C_USER_LEAGUE_RET';
  C2S_USER_PALACE_REQ: 'S2C_USER_PALACE_RET';
  C2S_USER_SHOP_REQ: 'S2C_USER_SHOP_RET';
  C2S_USE_CGP: 'S2C_USE_CGP';
  C2S_USE_PROP: 'S2C_USE_PROP';
  C2S_VIP_COLLECT_GIFT: 'S2C_VIP_COLLECT_GIFT';
  C2S_VIP_GET_GIFT_STATUS: 'S2C_VIP_GET_GIFT_STATUS';
  C2S_WABAOZANG_ACTIVITY_GET: 'S2C_WABAOZANG_ACTIVITY_GET';
  C2S_WABAOZANG_ACTIVITY_GET_HISTORY: 'S2C_WABAOZANG_ACTIVITY_GET_HISTORY';
  C2S_WABAOZANG_ACTIVITY_GET_REWARD: 'S2C_WABAOZANG_ACTIVITY_GET_REWARD';
  C2S_WABAOZANG_ACTIVITY_USE_ITEM: 'S2C_WABAOZANG_ACTIVITY_USE_ITEM';
  C2S_WEAR_TITLE: 'S2C_WEAR_TITLE';
  C2S_YAMEN_EXTRA_ATTR_REQ: 'S2C_YAMEN_EXTRA_ATTR_RET';
  C2S_YAMEN_FIGHT_REQ: 'S2C_YAMEN_FIGHT_RET';
  C2S_YAMEN_HUNT_READY_REQ: 'S2C_YAMEN_HUNT_READY_RET';
  C2S_YAMEN_ITEM_FIGHT_REQ: 'S2C_YAMEN_ITEM_FIGHT_RET';
  C2S_YAMEN_NORMAL_READY_REQ: 'S2C_YAMEN_NORMAL_READY_RET';
  C2S_YAMEN_NOTICE_REQ: 'S2C_YAMEN_NOTICE_RET';
  C2S_YAMEN_ONEKEY_FIGHT_REQ: 'S2C_YAMEN_ONEKEY_FIGHT_RET';
  C2S_YAMEN_PREY_REQ: 'S2C_YAMEN_PREY_RET';
  C2S_YAMEN_REQ: 'S2C_YAMEN_RET';
  C2S_YAMEN_REVENGE_READY_REQ: 'S2C_YAMEN_REVENGE_READY_RET';
  C2S_YAMEN_WIN_COMBO_REQ: 'S2C_YAMEN_WIN_COMBO_RET';
}

export type MessageName = keyof Messages;
export type RequestName = Extract<MessageName, `C2S_${string}`>;

type Part<T> = T extends (infer Item)[] ? Part<Item>[] : { [K in keyof T]?: Part<T[K]> };
/** What is left out stays empty. */
export type Sendable<N extends MessageName> = Part<Messages[N]>;
