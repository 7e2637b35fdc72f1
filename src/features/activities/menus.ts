/*
 * Adds the activity icons to the home and city menus and puts both menus into the main scene. Each
 * row has a sign function that works out the icon, badge and action from the current state, or
 * returns undefined when there is nothing to show. This runs on import, so the module must be
 * loaded before the main scene is built.
 */
import { clock } from '../../core/clock';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { storage } from '../../core/storage';
import { activitySign, imgFilePath } from '../../game/paths';
import { ActivityMenu, activityRows } from '../../parts/ActivityMenu';
import { addToMainScene } from '../../parts/entrances';
import { isRecharge, rechargeActivities } from './rules';

/** Returns the number of claimable gifts, or 1 if there are none but the player hasn't looked today. */
function rechargeBadge(): number {
  // Activities that can't be found count as 0.
  const waiting = rechargeActivities.reduce(
    (sum, id) => sum + (GameData.ActivityBaseProxy.getActivity(id)?.reminderCnt ?? 0),
    0,
  );
  const openedAt = storage.ofRole.get('ActivityRechargeOpenTime', 0);
  // A time of 0 is the default for a player who has never opened the screen.
  const isNewToday = openedAt === 0 || clock.deltaDay(0, openedAt) >= 1;
  // Three waiting gifts give 3, whether or not the screen was opened today. With none waiting, the
  // result is 1 before the first look of the day and 0 after it.
  return waiting || Number(isNewToday);
}

activityRows.home.push(
  {
    order: 4,
    sign: () =>
      GameData.ActivityProxy.listed.length > 0
        ? {
            title: ['activity_23'],
            icon: activitySign('grcb'),
            badge: GameData.ActivityProxy.reminderCnt,
            open: () => ports.open('UI_ActivityPersonal'),
          }
        : undefined,
  },
  {
    order: 5,
    sign: () =>
      GameData.ActivityClanProxy.listed.length > 0
        ? {
            title: ['activity_24'],
            icon: activitySign('lmcb'),
            badge: GameData.ActivityClanProxy.reminderCnt,
            open: () => ports.open('UI_ActivityClan'),
          }
        : undefined,
  },
  {
    order: 9,
    sign() {
      // The same filter as in UI_TimeReward, so the icon doesn't lead to an empty list and top-up
      // gifts aren't counted here as well as under their own icon.
      const rewards = GameData.TimeRewardProxy.listed.filter(({ id }) => !isRecharge(id));
      if (rewards.length === 0) return undefined;
      return {
        title: ['activity_1'],
        icon: activitySign('xsjl'),
        badge: rewards.reduce((sum, { reminderCnt }) => sum + reminderCnt, 0),
        open: () => ports.open('UI_TimeReward'),
      };
    },
  },
  {
    order: 13,
    // One shown activity is enough, which matches the screen: it closes itself when none is left.
    sign: () =>
      GameConfig.EnableRecharge &&
      rechargeActivities.some((id) => GameData.ActivityBaseProxy.getActivity(id)?.isShow)
        ? {
            title: ['activity_123'],
            icon: activitySign('czhd'),
            badge: rechargeBadge(),
            open: () => ports.open('UI_ActivityRechageReward'),
          }
        : undefined,
  },
);

activityRows.city.push({
  order: 2,
  sign() {
    const { openClientQuestion, clientQuestionUrl: url, isCheck } = GameConfig;
    // Hidden when switched off, and also during a review of the app if isCheck is set. Either
    // condition alone is not enough for the second case.
    if (!openClientQuestion || (isCheck && GameData.AppProxy.isInReview)) return undefined;
    return {
      title: ['clientquestion_1'],
      icon: imgFilePath('vamdo/activity/dcwj_icon'),
      open: () => void GameData.NativeBridgeProxy.send('openurl', { url }),
    };
  },
});

// The menu is created when make is called, so it gets the rows added by then.
addToMainScene('homeSigns', { node: 'ActivityMainMenu', make: () => new ActivityMenu(activityRows.home) });
addToMainScene('citySigns', { node: 'ActivityOuterMenu', make: () => new ActivityMenu(activityRows.city) });
