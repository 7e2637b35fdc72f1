/*
 * Turns the outcome of a raid into dialogs showing score, points and items. Dialogs that can list
 * items come from `result`, the ones that only report a hit from `hitDialog`. In both cases a
 * small function maps the screen's params to what is shown, so the wording and arithmetic sit in
 * the exports at the end and the widgets are filled in one place. Amounts are either read from the
 * rewards in the hit or worked out with `hitScore` and the row of `rankRewards` for the place.
 */
import type { Text } from '../../core/phrases';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import type { ItemInfo } from '../../game/items';
import { imgFilePath } from '../../game/paths';
import { hitDialog } from '../../parts/hitDialog';
import { itemGrid } from '../../parts/itemGrid';
import { PointTiles } from '../../parts/PointTiles';
import { dialog } from '../../ui/frames';
import type { UIID } from '../../ui/registry';
import { type View, view } from '../../ui/view';
import { clip, label, picture } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { use } from '../../widgets/piece';
import type { DinnerHit, FleetHit } from './DungeonProxy';
import { hitScore, placeReward } from './rules';
import { rankRewards, waves } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_DungeonSelfVictory: { hit: FleetHit };
    UI_DungeonSelfDefeat: { hit: FleetHit };
    UI_DungeonServerDamage: { hit: DinnerHit };
    UI_DungeonServerKillReward: { hit: DinnerHit };
    /**
     * The place counts from 0, so it needs 1 added before it is shown or used as an id in
     * `rankRewards`.
     */
    UI_DungeonServerRankingReward: { place: number };
  }
}

interface Result {
  /** The figure above the dialog, with its size. */
  figure: readonly [path: string, width: number, height: number];
  /**
   * A phrase key with its arguments, spread into `say`.
   */
  text: Text;
  score: number;
  points: number;
  rewards?: readonly ItemInfo[];
}

/**
 * The negative `z` values put the light behind the figure and both behind the dialog. The figure
 * hangs from the top of a window 330 high, so a captain 710 high shows only the upper part.
 */
const layoutOf = (node: string, title: string) =>
  dialog(
    node,
    { title, closes: false, width: 620, centerY: -110 },
    {
      img_light: halo({ size: 900, centerX: 0, top: -420, z: -2 }),
      node_figure: clip(
        { img_figure: picture('', { centerX: 0, top: 0 }) },
        { width: 420, height: 330, centerX: 0, top: -318, z: -1 },
      ),
      lab_told: label('item', '', { width: 520, lines: 0 }),
      node_gains: use(PointTiles),
      grid_reward: itemGrid({ columns: 3, cell: 112, names: 176 }),
    },
  );

/** A dialog with the rewards of a raid, closed by any tap. */
function result<K extends UIID>(
  uiId: K,
  node: string,
  title: string,
  resultOf: (params: View<object, K>['params']) => Result,
) {
  // Each call makes its own class, because the screen id and the layout are fixed when `view` is
  // called.
  return class RaidResult extends view(uiId, layoutOf(node, title)) {
    protected override onLoad(): void {
      super.onLoad();
      const { ui } = this;
      // A result without `rewards` is treated like one with an empty list.
      const { figure, text, score, points, rewards = [] } = resultOf(this.params);
      const [path, width, height] = figure;
      ui.img_figure.path = path;
      ui.img_figure.setSize(width, height);
      ui.lab_told.say(...text);
      ui.node_gains.show(['dungeon_17', { num: score }], ['dungeon_18', { num: points }], 'chapter_integral');
      // Without items the grid is switched off and the sound below is not played; score and points
      // alone do not count as items here.
      ui.grid_reward.active = rewards.length > 0;
      ui.grid_reward.show(rewards);
      ui.grid_reward.arrive();
      if (rewards.length > 0) GameData.SoundProxy.playSound(audioID.fight_success, this.scope);
      this.closeOnAnyTap();
    }
  };
}

const captainOf = (wave: number) =>
  [imgFilePath(`vamdo/dungeon/${waves.get(wave)?.icon}`), 442, 710] as const;
const nameOf = (wave: number) => ({ idx: wave, name: waves.get(wave)?.name ?? '' });
const admiral = ['scene/dinner/bao', 420, 479] as const;

/**
 * Takes the first entry with the id and does not add up repeated ones. Gives 0 if there is none.
 */
const amountOf = (rewards: readonly ItemInfo[], id: ItemInfo['id']): number =>
  rewards.find((each) => each.id === id)?.amount ?? 0;

/**
 * Score and points arrive among the rewards. They are moved to the gains line and filtered out of
 * the grid, or they would appear twice: a score of 50, points of 20 and money of 900 leave only
 * the money in the grid.
 */
export const QVDungeonSelfVictory = result(
  'UI_DungeonSelfVictory',
  'QVUIDungeonSelfVictory',
  'tiptishi_3',
  ({ hit: { wave, rewards } }) => ({
    figure: captainOf(wave),
    text: ['dungeon_39', nameOf(wave)],
    score: amountOf(rewards, 'chapter_score'),
    points: amountOf(rewards, 'chapter_integral'),
    rewards: rewards.filter(({ id }) => id !== 'chapter_score' && id !== 'chapter_integral'),
  }),
);

export const QVDungeonSelfDefeat = hitDialog('UI_DungeonSelfDefeat', {
  node: 'QVUIDungeonSelfDefeat',
  text: ({ hit: { wave, damage } }) => ['dungeon_42', { ...nameOf(wave), num: damage, value: damage }],
  gains: () => [['dungeon_40'], ['dungeon_41']],
});

export const QVDungeonServerDamage = hitDialog('UI_DungeonServerDamage', {
  node: 'QVUIDungeonServerDamage',
  text: ({ hit: { damage } }) => ['dungeon_16', { damage, value: damage }],
  // Score and points grow by the same amount. A damage of 250,000,000 gives 1000 * 0.25 / 1.25 =
  // 200 for each.
  gains: ({ hit: { damage } }) => [
    ['dungeon_65', { num: hitScore(damage) }],
    ['dungeon_66', { num: hitScore(damage) }],
  ],
});

export const QVDungeonServerKillReward = result(
  'UI_DungeonServerKillReward',
  'QVUIDungeonServerKillReward',
  'dungeon_19',
  ({ hit: { damage, place } }) => {
    // Place 0 reads row 1. Without a row the text names no place, the grid stays empty and only
    // the worth of the hit counts. With one, its score and points are added to that worth: damage
    // of 3,000,000,000 is worth 750, so a row score of 100 makes 850.
    const reward = rankRewards.get(place + 1);
    const worth = hitScore(damage);
    return {
      figure: admiral,
      text: reward ? ['dungeon_20', { num: place + 1 }] : ['dungeon_21'],
      score: worth + (reward?.score ?? 0),
      points: worth + (reward?.integral ?? 0),
      rewards: reward ? [placeReward(reward)] : [],
    };
  },
);

export const QVDungeonServerRankingReward = result(
  'UI_DungeonServerRankingReward',
  'QVUIDungeonServerRankingReward',
  'dungeon_22',
  ({ place }) => {
    // There is no hit in these params, so the amounts come from the row alone and are 0 without
    // one. The text names the place either way.
    const reward = rankRewards.get(place + 1);
    return {
      figure: admiral,
      text: ['dungeon_59', { idx: place + 1 }],
      score: reward?.score ?? 0,
      points: reward?.integral ?? 0,
      rewards: reward ? [placeReward(reward)] : [],
    };
  },
);
