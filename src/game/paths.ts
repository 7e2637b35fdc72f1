import { language } from '../core/language';
import { int, raw, table } from '../core/table';
import { type ItemId, itemKey, itemNumber } from './items';

type Name = number | string;

/** Paths of pictures. `.plist/` precedes a frame of an atlas. */
const vamdo = (path: string) => `image/vamdo/${path}`;
const common = (name: string) => vamdo(`common/common_box.plist/${name}`);
const boyOrGirl = (sex: number) => (sex === 0 ? 'boy' : 'girl');

/** A picture that depends on the language. */
export const imgLocalePath = (path: string): string => `image/${language.folder}/${path}`;

/** The atlas of pictures that contain text. */
export const lanCommonPath = (): string =>
  imgLocalePath(language.folder === 'zh' ? 'language2.plist/' : 'language.plist/');

export const imgFilePath = (path: string): string => `image/${path}`;

export const heroAvatar = (id: Name): string => vamdo(`heroavatar/${id}`);
export const heroPath = (id: Name): string => vamdo(`heropath/${id}`);
export const heroNameBg = (quality: Name): string => vamdo(`hero/hero.plist/heroNameBg_${quality}`);
/** Background of a hero's card, by peerage. */
export const peerageLvPath = (level: Name): string => vamdo(`peeragebg/peerageBg_${level}`);
export const peeragePath = (level: Name): string => imgLocalePath(`peerage/${level}`);
export const haloIcon = (id: Name): string => vamdo(`halo/${id}`);

export const beautyBody = (id: Name): string => vamdo(`beauty/role/${id}`);
export const beautyChangeBody = (id: Name): string => vamdo(`beauty/role_1/${id}`);
export const beautyHead = (id: Name): string => vamdo(`beauty/head/${id}`);
export const beautyBg = (id: Name): string => vamdo(`beauty/wife/${id}`);

export const memberHead = (id: Name): string => vamdo(`memberhead/${id}`);
export const memberHeadAni = (id: Name): string => vamdo(`memberhead/headani/${id}`);
export const memberSmallBody = (id: Name): string => vamdo(`membersmallbody/${id}`);
export const playerLvIcon = (level: Name): string => vamdo(`lv/${level}`);
export const vipPath = (level: Name): string => vamdo(`vip/vip${level}`);
export const titlePath = (icon: Name): string => imgLocalePath(`usertitle/${icon}`);

export const childBody = (id: Name, sex: number): string => vamdo(`child/${boyOrGirl(sex)}/${id}`);
export const childHead = (id: Name, sex: number): string => vamdo(`child/${boyOrGirl(sex)}/avatar/${id}`);
export const childBabyBody = vamdo('child/baby/1');
export const childBabyHead = vamdo('child/baby/avatar/1');
export const childIdentityIcon = (identity: Name): string => imgLocalePath(`child/identity/${identity}`);
export const childAdultBody = (id: Name, sex: number): string =>
  vamdo(`marriage/body/${boyOrGirl(sex)}/${id}`);
export const childAdultHead = (id: Name, sex: number): string =>
  vamdo(`marriage/avatar/${boyOrGirl(sex)}/${id}`);
export const childAdultBodyUnknown = (isGirl: boolean): string =>
  vamdo(`marriage/marriage.plist/wenhaoman_${isGirl ? 'girl' : 'boy'}`);

export const chapterMap = (map: Name): string => vamdo(`chapter/chaptermap${map}`);
export const checkpointMap = (map: Name): string => vamdo(`chapter/checkpointmap/checkpoint${map}`);
export const chapterBossHead = (id: Name): string => vamdo(`npc_head/${id}`);
export const chapterBossBody = (id: Name): string => vamdo(`npc_body/${id}`);
export const chapterRoleSkin = (name: Name): string => vamdo(`chapterani/${name}`);

/** Icon of an activity on the main scene. */
export const activitySign = (name: Name): string => vamdo(`activity/activity.plist/${name}_hdrk`);
export const activityGround = (icon: Name): string => vamdo(`activity/map_bg/${icon}`);

export const findRole = (id: Name): string => vamdo(`find/role/${id}`);
export const cabinetEventImg = (kind: Name): string => vamdo(`cabinet/event/${kind}`);
export const barImgPath = (name: Name): string => vamdo(`bar/bar.plist/${name}`);
export const achievementIcon = (icon: Name): string => vamdo(`achievement/achievement.plist/${icon}`);
export const agreementImg = (page: Name): string => vamdo(`setting/agreement/${page}`);
export const privateImg = (page: Name): string => vamdo(`setting/private/${page}`);
export const featureUnlockDeclarationBg = (name: Name): string =>
  imgLocalePath(`featureunlock/featureunlockdeclaration/${name}`);

/** Medal of a place, from 0, or the plate for its number. */
export const rankingGrade = (rank: number): string =>
  vamdo(`ranking/ranking.plist/${rank < 3 ? `${rank + 1}m` : 'mcd'}`);
const rankingGrounds = ['jinse', 'zise', 'lanse'];
export const rankingGradeBg = (rank: number): string =>
  vamdo(`ranking/ranking.plist/${rankingGrounds[rank] ?? 'lvse'}`);

const books = ['1-wu', '2-zhi', '3-zhen', '4-mei'];
/** By attribute, 1 to 4. */
export const bookItemPath = (attribute: number): string => common(books[attribute - 1] ?? '');

const attributes = ['zsx_hy', 'wl_hyjn', 'zh_hyjn', 'zz_hyjn', 'kc_hyjn'];
/** By attribute, 1 to 4, or 0 for their total, which has no second form. */
export const attributeIcon = (attribute: number, isSecond = false): string =>
  common(`${attributes[attribute]}${isSecond && attribute > 0 ? '_2' : ''}`);

const resourceIcons: Partial<Record<Name, string>> = {
  money: '2',
  rice: '3',
  emoney: '4',
  soldier: '1',
  force: '1-wu',
  exp: '5',
  greenpill: '6',
  liveness: '7',
  icon_wl: 'icon_wl',
};
/** Some resources have no icon. */
export const resourcesIcon = (name: string): string | undefined => {
  const frame = resourceIcons[name];
  return frame && common(frame);
};

const items = table('cfg_item', { item_id: int, icon: raw });
export const itemIcon = (icon: Name): string => vamdo(`items/${icon}`);
export function itemAndResourceIcon(id: ItemId): string {
  const key = itemKey(id);
  const icon = typeof key === 'string' ? resourcesIcon(key) : undefined;
  return icon ?? itemIcon(items.get(itemNumber(id))?.icon || id);
}
