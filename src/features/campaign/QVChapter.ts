/*
 * Shows the current chapter as a map with six stops and opens the fight for the one whose turn it
 * is. Every refresh redraws the view from the position that ChapterProxy holds; the view itself
 * keeps only the position it drew last and a stop waiting for its stamp. Comparing the two
 * positions reveals a fresh win, and the stamp follows once the fight screen has closed. Tapping
 * an open stop leads to the fight, by way of a drama if one is due.
 */
import { chapterStops } from '../../art/places/campaign/journey';
import { on } from '../../core/hub';
import { language } from '../../core/language';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { designWidth } from '../../engine/stage';
import { time } from '../../engine/time';
import { ModuleID, moduleSettings } from '../../game/modules';
import { beautyHead, chapterMap } from '../../game/paths';
import { QVUserData } from '../../parts/QVUserData';
import { scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, group, label, picture, skin } from '../../widgets/build';
import { pictureButton } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { use } from '../../widgets/piece';
import { tapArea } from '../../widgets/tapArea';
import { bossStep, isAtBoss, type Position, progressOf } from './rules';
import { Stop } from './Stop';
import { seenDramas, seenSynopses } from './stories';
import type { Chapter } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_Chapter: object;
  }
}

const layout = scene('QVUIChapter', {
  img_map: picture('', { centerX: 0, centerY: 0 }),
  node_layout: group(
    {
      node_enemy1: use(Stop),
      node_enemy2: use(Stop),
      node_enemy3: use(Stop),
      node_enemy4: use(Stop),
      node_enemy5: use(Stop),
      node_enemy6: use(Stop),
      node_beauty: tapArea(
        { width: 116, height: 116 },
        {
          img_bubble: skin('bubble', fillParent),
          node_face: clip(
            { img_beauty: picture('', { size: [104, 130], centerX: 0, top: 4 }) },
            { left: 6, right: 6, top: 6, bottom: 6, shape: { radius: 13 } },
          ),
          img_lock: skin('lock', { size: [40, 40], right: -12, bottom: -10 }),
        },
      ),
    },
    { centerX: 0, centerY: 0, upright: true },
  ),
  userData: use(QVUserData, { left: 0, right: 0, top: 0 }),
  node_title: group(
    {
      img_plate: skin('plate', fillParent),
      lab_name: label('title', '', { centerX: 0, centerY: 0, width: 350 }),
    },
    { centerX: 0, top: 116, width: 510, height: 76 },
  ),
  btn_rule: pictureButton('skin/help', { left: 18, top: 146 }),
  btn_close: pictureButton('skin/close', { right: 18, top: 146 }),
  node_story: group(
    {
      img_sheet: skin('sheet', fillParent),
      lab_chapter: label('heading', '', { left: 28, top: 18, align: 'start', maxWidth: 300 }),
      lab_quickTip: label('note', '', { right: 28, top: 20, align: 'end', maxWidth: 360 }),
      txt_synopsis: label('body', '', { left: 28, top: 58, width: 664, lines: 0, align: 'start' }),
    },
    { left: 0, right: 0, bottom: 0, height: 202 },
  ),
  // In a gap of the map, which isn't mirrored.
  node_quick: group(
    { btn_quick: pictureButton('scene/mark/quick', { right: 24, bottom: 0 }) },
    { left: 0, right: 0, bottom: 206, height: 92, upright: true },
  ),
});

/** Vertical center of the map, measured from its top like the positions of the stops. */
const mapMiddle = 780;
/**
 * Distance from the boss to the bubble of the beauty, sideways and upwards.
 */
const hintOffset = { x: 200, y: 214 };

/** The map of the current chapter, with a stop for each checkpoint and the boss. */
export class QVChapter extends view('UI_Chapter', layout) {
  /**
   * Position drawn last. Starting from the current one means that wins from before this view was
   * created aren't stamped.
   */
  private shown: Position = GameData.ChapterProxy.data;
  /** A stop won while the fight covered the map. Stamped when the player is back. */
  private justWon: Stop | undefined;

  protected override changesWith = [
    'S2C_CHAPTER_RET',
    'S2C_CHAPTER_PLAY_RET',
    'S2C_CHAPTER_PLAY_TO_RET',
    'S2C_CHAPTER_BOSS_RET',
  ] as const;

  protected override on = on({
    S2C_SYNC_NUM: () => this.ui.userData.refreshUI('chapter'),
    OnViewClosed: (id) => {
      // Only this screen matters here: beating the boss changes the chapter, which leaves no stop
      // to stamp on the new map.
      if (id === 'UI_CheckPoint') time.after(0.3, () => this.stamp(), this.scope);
    },
  });

  protected override taps = this.onTaps({
    btn_rule: () => ports.open('UI_RULE', { id: ModuleID.Chapter }),
    btn_quick: () => GameData.ChapterProxy.quickRequestChapterPlay(),
    node_beauty: () => ports.toast('chapter_36'),
  });

  protected override onOpened(): void {
    // Zero progress means that no fight has been won yet, so the synopsis of chapter 1 opens by
    // itself only for a new campaign.
    const isBeginning = progressOf(GameData.ChapterProxy.data) === 0;
    if (isBeginning && !seenSynopses.has(1)) ports.open('UI_ChapterSynopsis');
  }

  override refresh(): void {
    const { ui } = this;
    const { ChapterProxy, DramaProxy } = GameData;
    const chapter = ChapterProxy.getCurChapter();
    ui.userData.refreshUI('chapter');
    ui.img_map.path = chapterMap(chapter.backIcon);
    ui.lab_name.text = chapter.name;
    ui.lab_chapter.text = chapter.name;
    ui.txt_synopsis.text = DramaProxy.getSynopsisTpl(chapter.id)?.synopsis_content ?? '';
    // False once the last chapter is done. The map then still shows that chapter, because
    // getCurChapter falls back to it, but no stop is marked as next.
    const canFight = ChapterProxy.isRoadOpen;
    ui.btn_quick.isFlipped = language.isRtl;
    ui.btn_quick.active = canFight && ChapterProxy.showBtnQuick;
    // While quick battles are locked, the tip tells what unlocks them, so it is always visible.
    // Afterwards it shows only where one can start, which excludes the boss.
    ui.lab_quickTip.active = !ChapterProxy.showBtnQuick || (canFight && !isAtBoss(ChapterProxy.data));
    if (ChapterProxy.showBtnQuick) ui.lab_quickTip.say('chapter_38');
    else ui.lab_quickTip.say('chapter_35', [moduleSettings(ModuleID.Chapter).data4]);
    // Lessons find the stops by the number of the chapter's layout.
    ui.node_layout.name = `node_layout${chapter.layout}`;
    this.showStops(chapter, canFight);
  }

  private get stops(): Stop[] {
    const { ui } = this;
    return [ui.node_enemy1, ui.node_enemy2, ui.node_enemy3, ui.node_enemy4, ui.node_enemy5, ui.node_enemy6];
  }

  /**
   * With lvId 3, stops 1 and 2 are won, 3 is next and 4 to 6 lie ahead.
   */
  private showStops({ backIcon, bossIcon, beautyID }: Chapter, canFight: boolean): void {
    const { data, spoils } = GameData.ChapterProxy;
    const places = chapterStops(backIcon);
    for (const [at, stop] of this.stops.entries()) {
      const step = at + 1;
      const isNext = step === data.lvId && canFight;
      const [x, y] = places[at]!;
      // Converts from map coordinates, with y counted down from the top, to ones around the center
      // with y pointing up: a y of 500 becomes 280.
      stop.setPosition(x - designWidth / 2, mapMiddle - y);
      stop.show(
        step < data.lvId ? 'won' : isNext ? 'next' : 'ahead',
        step === bossStep ? bossIcon : undefined,
      );
      // The first lessons need the first stop, even if the player has won it already.
      const isOpen = isNext || (at === 0 && canFight && GameData.GuideProxy.isNewcomer);
      // The stops are reused for every chapter, so a closed one must lose the handler it may have
      // had before.
      stop.onTap = isOpen ? () => this.startFight() : undefined;
      stop.ui.node_body.onTap = step === bossStep ? stop.onTap : undefined;
    }
    // Within a chapter, a higher lvId means a checkpoint was won. Going from 2 to 3 picks index 1,
    // the second stop. A jump over several checkpoints keeps just the last.
    if (data.chapterId === this.shown.chapterId && data.lvId > this.shown.lvId) {
      this.justWon = this.stops[data.lvId - 2];
    }
    // Must follow the comparison above, which needs the old position.
    this.shown = data;

    const boss = this.stops.at(-1)!;
    const hint = this.ui.node_beauty;
    // Hidden if the chapter has no beauty, and also until another feature replaces hasBeauty,
    // which returns true by default.
    hint.active = isAtBoss(data) && beautyID > 0 && !spoils.hasBeauty(beautyID);
    // Goes to the side with more room: a boss at x 100 gets the bubble at -100, one at -100 gets
    // it at 100.
    hint.setPosition(boss.x + (boss.x > 0 ? -hintOffset.x : hintOffset.x), boss.y + hintOffset.y);
    this.ui.img_beauty.path = hint.active ? beautyHead(beautyID) : '';
  }

  private stamp(): void {
    // Cleared afterwards, so that closing a later fight without a win stamps nothing.
    this.justWon?.stamp();
    this.justWon = undefined;
  }

  /** Opens the next fight, the first time after its story. */
  private startFight(): void {
    const { ChapterProxy, DramaProxy } = GameData;
    const { data, lesson } = ChapterProxy;
    const { chapterId, lvId, node } = data;
    const isBoss = isAtBoss(data);
    const fight = () => ports.open(isBoss ? 'UI_ChapterBoss' : 'UI_CheckPoint');
    // A lesson's battle has a fixed story, whatever the player's position. The boss has no
    // sections, hence no node.
    const story = lesson.hasBattle()
      ? DramaProxy.getChapterDramaTpl(0, 0, 1)
      : DramaProxy.getChapterDramaTpl(chapterId, lvId, isBoss ? undefined : node);
    // Key for the stories already seen: section 4 of checkpoint 3 in chapter 2 gives 234, the boss
    // of chapter 2 gives 26.
    const place = isBoss ? 10 * chapterId + lvId : 100 * chapterId + 10 * lvId + node;
    // Lessons play the story again even if it was seen.
    const wasSeen = seenDramas.has(place) && !lesson.isRunning();
    if (!story?.before_story_group || wasSeen) {
      fight();
      return;
    }
    // Noted when the drama opens rather than when it ends, so breaking it off doesn't bring it
    // back.
    seenDramas.add(place);
    const { before_story_group: dramaGroup } = story;
    ports.open('UI_GameDrama', { dramaGroup, dramaIsChapter: true, backHandler: fight });
  }
}
