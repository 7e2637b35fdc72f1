import { formatRewardResourceNum } from '../../core/numbers';
import type { Text } from '../../core/phrases';
import { GameData } from '../../core/services';
import { descending, sortBy } from '../../core/sort';
import { beautyBody, beautyHead, heroAvatar, heroPath } from '../../game/paths';
import { writeBeauty, writeChild, writeHero } from './content';

/** A hero, beauty or child that the player can show in the chat. */
export interface Showpiece {
  readonly id: number;
  readonly head: string;
  readonly body: string;
  readonly name: string;
  /** Texts below the name. */
  readonly lines: readonly Text[];
  /** Returns the content of the message, or undefined if it can't be shown yet. */
  write(): string | undefined;
}

function heroes(): Showpiece[] {
  const best = sortBy(
    GameData.HeroProxy.heroInfos,
    descending(({ attribute }) => attribute),
  );
  return best.map((hero) => ({
    id: hero.heroID,
    head: heroAvatar(hero.template?.icon ?? hero.heroID),
    body: heroPath(hero.template?.icon ?? hero.heroID),
    name: hero.template?.name ?? '',
    lines: [
      ['halvix_75', [hero.heroLv]],
      ['share_6', [hero.getHeroAptitude()]],
      ['share_7', [formatRewardResourceNum(hero.attribute)]],
    ],
    write: () => writeHero(hero),
  }));
}

function beauties(): Showpiece[] {
  const closest = sortBy(
    GameData.BeautyProxy.beautyInfos.values(),
    descending(({ intimacy }) => intimacy),
  );
  return closest.map(({ id, template, intimacy, charm }) => ({
    id,
    head: beautyHead(template.icon),
    body: beautyBody(template.icon),
    name: template.name,
    lines: [
      ['beauty_41', [intimacy]],
      ['beauty_42', [charm]],
    ],
    write: () => writeBeauty(id),
  }));
}

function children(): Showpiece[] {
  const { ChildProxy, MarriageProxy } = GameData;
  const minors = ChildProxy.getChildInfos().map((child) => ({
    child,
    level: ['share_8', [child.lev, child.max_lev]] as const,
  }));
  const adults = MarriageProxy.getUnmarriedChildInfos().map((child) => ({
    child,
    level: [`childadulttype_${child.identity}`] as const,
  }));
  const ablest = sortBy(
    [...minors, ...adults],
    descending(({ child }) => child.attributeValue),
  );
  return ablest.map(({ child, level }) => ({
    id: child.child_id,
    head: child.getHead(),
    body: child.getBody(),
    name: child.name,
    lines: [level, ['share_7', [formatRewardResourceNum(child.attributeValue)]]],
    write: () => (child.name ? writeChild(child.child_id) : undefined),
  }));
}

/** By tab. */
export const showpieces = [heroes, beauties, children] as const;
