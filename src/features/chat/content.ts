import { phraseRuns } from '../../core/phrases';
import { GameData } from '../../core/services';
import { filterWord } from '../../core/words';
import type { Run } from '../../engine/text/markup';
import { attributeTypes } from '../../game/attributes';
import { imgFilePath } from '../../game/paths';
import type { ChildAdultPartnerInfo } from '../family/marriage/adults';
import type { HeroInfo } from '../heroes/HeroInfo';
import { plainLine, ShareType } from './rules';

export interface HeroShare {
  readonly type: typeof ShareType.Hero;
  readonly id: number;
  readonly lv: number;
  readonly attribute: number;
  readonly peerage: number;
  readonly force: number;
  readonly brains: number;
  readonly politics: number;
  readonly charm: number;
  /** Levels by book. */
  readonly books: ReadonlyMap<number, number>;
}

export interface BeautyShare {
  readonly type: typeof ShareType.Beauty;
  readonly id: number;
  readonly intimacy: number;
  readonly charm: number;
  readonly child: number;
}

export interface ChildShare {
  readonly type: typeof ShareType.Child;
  readonly id: number;
  readonly name: string;
  /** The mother, one of the beauties. */
  readonly parent: number;
  readonly intimacy: number;
  readonly attribute: number;
  readonly childIsAdult: number;
  /** Level of a minor, or identity of an adult. */
  readonly lv: number;
  readonly max_lev: number;
  readonly isBaby: boolean;
  readonly figure_id: number;
  readonly sex: number;
}

/** A parsed message. Its content was validated, since other clients may be modified. */
export type Content =
  | { readonly type: typeof ShareType.Common; readonly text: string }
  | { readonly type: typeof ShareType.Marriage; readonly suitor: ChildAdultPartnerInfo }
  | HeroShare
  | BeautyShare
  | ChildShare;

type Raw = Record<string, unknown>;

const isInt = (value: unknown, min = 0, max = Number.MAX_SAFE_INTEGER): value is number =>
  Number.isSafeInteger(value) && (value as number) >= min && (value as number) <= max;
const areInts = (card: Raw, ...names: string[]): boolean => names.every((name) => isInt(card[name]));
/** More than any hero has. */
const maxBooks = 50;
const maxNameLength = 60;
/** Limits what a modified client can fill the chat with. */
const maxTextLength = 200;
const lastIdentity = 7;

function readHero(card: Raw): HeroShare | undefined {
  const { _keys: keys, _values: levels } = Object(card.books) as Raw;
  const isValid =
    areInts(card, 'lv', 'attribute', 'peerage', 'force', 'brains', 'politics', 'charm') &&
    Array.isArray(keys) &&
    Array.isArray(levels) &&
    keys.length === levels.length &&
    keys.length <= maxBooks &&
    [...keys, ...levels].every((value) => isInt(value)) &&
    GameData.HeroProxy.getHeroTemplate(Number(card.id)) !== undefined;
  if (!isValid) return undefined;
  const books = new Map(keys.map((id: number, at) => [id, levels[at] as number]));
  return { ...(card as unknown as HeroShare), books };
}

function readChild(card: Raw): ChildShare | undefined {
  const { childIsAdult, lv, name, max_lev = 0, isBaby = false, figure_id = 1 } = card;
  const isValid =
    areInts(card, 'id', 'intimacy', 'attribute') &&
    isInt(childIsAdult, 0, 1) &&
    isInt(lv, 1, childIsAdult === 1 ? lastIdentity : undefined) &&
    isInt(card.sex, 0, 1) &&
    isInt(max_lev) &&
    isInt(figure_id, 1, 6) &&
    typeof isBaby === 'boolean' &&
    typeof name === 'string' &&
    name.length <= maxNameLength &&
    GameData.BeautyProxy.getBeautyTemplate(Number(card.parent)) !== undefined;
  return isValid ? { ...(card as unknown as ChildShare), max_lev, isBaby, figure_id } : undefined;
}

function readBeauty(card: Raw): BeautyShare | undefined {
  const isValid =
    areInts(card, 'intimacy', 'charm', 'child') &&
    GameData.BeautyProxy.getBeautyTemplate(Number(card.id)) !== undefined;
  return isValid ? (card as unknown as BeautyShare) : undefined;
}

/** Parses a message. An invalid card is shown as its plain text. */
export function readContent(content: string, sender: { rid: number; name: string }): Content {
  const plain = (text: string) => ({
    type: ShareType.Common,
    text: plainLine(text).slice(0, maxTextLength),
  });
  const asText = plain(content);
  let card: Raw;
  try {
    card = Object(JSON.parse(content));
  } catch {
    return asText;
  }
  switch (card.type) {
    case ShareType.Common:
      return plain(typeof card.content === 'string' ? card.content : content);
    case ShareType.Hero:
      return readHero(card) ?? asText;
    case ShareType.Beauty:
      return readBeauty(card) ?? asText;
    case ShareType.Child:
      return readChild(card) ?? asText;
    case ShareType.Marriage: {
      const suitor = GameData.MarriageProxy.readShare(content, sender);
      return suitor ? { type: ShareType.Marriage, suitor } : asText;
    }
  }
  return asText;
}

const shareSign = imgFilePath('vamdo/chat/emoji/xq_lt');

/** Converts a message to a line of text. Text from other players is never read as markup. */
export function runsOf(content: Content): readonly Run[] {
  const { HeroProxy, BeautyProxy } = GameData;
  switch (content.type) {
    case ShareType.Common:
      return [{ text: filterWord(content.text) }];
    case ShareType.Hero:
      return phraseRuns('share_12', [shareSign, HeroProxy.getHeroTemplate(content.id)?.name ?? '']);
    case ShareType.Beauty:
      return phraseRuns('share_11', [shareSign, BeautyProxy.getBeautyTemplate(content.id)?.name ?? '']);
    case ShareType.Child:
      return phraseRuns('share_10', [shareSign, filterWord(content.name)]);
    case ShareType.Marriage: {
      const { sex, identityName } = content.suitor;
      return phraseRuns(sex === 0 ? 'share_31' : 'share_32', [identityName]);
    }
  }
}

const write = (card: object): string => JSON.stringify(card);

export function writeHero(hero: HeroInfo): string {
  const [force, brains, politics, charm] = attributeTypes.map((kind) => hero.getAttribute(kind));
  return write({
    type: ShareType.Hero,
    id: hero.heroID,
    lv: hero.heroLv,
    attribute: hero.attribute,
    peerage: hero.peerageLv,
    ...{ force, brains, politics, charm },
    books: { _keys: [...hero.bookDic.keys()], _values: [...hero.bookDic.values()] },
  });
}

/** Returns the card of a beauty, or undefined if the player doesn't have her. */
export function writeBeauty(id: number): string | undefined {
  const beauty = GameData.BeautyProxy.getBeauty(id);
  if (!beauty) return undefined;
  return write({
    type: ShareType.Beauty,
    id,
    intimacy: beauty.intimacy,
    shout: beauty.template.description,
    child: beauty.childrenNum,
    charm: beauty.charm,
  });
}

/** Returns the card of a minor or adult child, or undefined if there is none. */
export function writeChild(childId: number): string | undefined {
  const { ChildProxy, MarriageProxy, BeautyProxy } = GameData;
  const child = ChildProxy.getChildInfo(childId);
  const either = child ?? MarriageProxy.getChildInfo(childId);
  if (!either) return undefined;
  const { attributeValue: attribute, beauty_id: parent, sex, name, identity } = either;
  return write({
    type: ShareType.Child,
    id: childId,
    lv: child?.lev ?? identity,
    attribute,
    parent,
    intimacy: BeautyProxy.getBeauty(parent)?.intimacy ?? 0,
    childIsAdult: child ? 0 : 1,
    max_lev: child?.max_lev ?? 0,
    isBaby: child?.isBaby,
    figure_id: child?.figure_id,
    sex,
    name,
  });
}
