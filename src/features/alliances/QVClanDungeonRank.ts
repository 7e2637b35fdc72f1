/*
 * Configures the shared ranking dialog for the damage dealt to one boss. The rows, the note about
 * the kill and the player's own lines are all read from the raid state in `ClanDungeonProxy`,
 * looked up by the boss id on each call. Nothing is requested here.
 */
import { formatResourceNum } from '../../core/numbers';
import { phrase, type Text } from '../../core/phrases';
import { GameData } from '../../core/services';
import type { GlobalRankObj } from '../../net/protocol/messages';
import { rankedDialog } from '../../parts/rankedDialog';
import { ClanBossState } from './rules';
import { bosses } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVClanDungeonRank: { id: number };
  }
}

const stateOf = (id: number) => GameData.ClanDungeonProxy.getState(id);

/** Names the player who killed the boss. Empty if it has escaped. */
function killOf(id: number): Text {
  // An escaped boss has no killer to name, and without a table entry there is neither a name nor
  // experience to fill the sentence.
  const { state, killName } = stateOf(id);
  const boss = bosses.get(id);
  return state === ClanBossState.Escaped || !boss
    ? ['']
    : ['clandungeon_35', { name: killName, boss: boss.name, exp: boss.clan_exp }];
}

/**
 * Builds the player's own summary from the same ranking as the rows. A player who is not in it
 * gets place -1, so `ranking[-1]` is undefined and the empty array lets damage and contribution
 * default to 0. The place is counted from 1: index 0 shows as 1, while -1 shows a phrase instead.
 */
function ownLines(id: number): Text[] {
  const { roleID, name } = GameData.UserProxy.userInfo;
  const { ranking } = stateOf(id);
  const place = ranking.findIndex((row) => row.id === roleID);
  const [damage = 0, , contribution = 0] = ranking[place]?.data ?? [];
  return [
    ['clandungeon_36', { name }],
    ['clandungeon_37', { number: place < 0 ? phrase('clandungeon_40') : place + 1 }],
    ['clandungeon_39', { number: formatResourceNum(damage) }],
    ['clandungeon_38', { number: contribution }],
  ];
}

/** Members by their damage to a boss. */
export const QVClanDungeonRank = rankedDialog('UI_QVClanDungeonRank', {
  node: 'QVClanDungeonRank',
  title: 'clandungeon_31_title',
  note: ({ id }) => killOf(id),
  places: 'clandungeon_28_title',
  empty: 'activity_77',
  isBlueSecond: true,
  columns: [
    { title: 'clandungeon_27_title', share: 1.5, content: ({ name }: GlobalRankObj) => name },
    {
      title: 'clandungeon_29_title',
      as: 'number',
      content: ({ data: [damage = 0] }) => formatResourceNum(damage),
    },
    {
      title: 'clandungeon_30_title',
      as: 'number',
      // Damage is at index 0 of `data` and contribution at index 2; the hole skips index 1.
      // `ownLines` reads the same positions.
      content: ({ data: [, , contribution = 0] }) => contribution,
    },
  ],
  rows: ({ id }) => stateOf(id).ranking,
  own: ({ id }) => ownLines(id),
  player: (row) => row,
});
