import { on } from '../../core/hub';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { play } from '../../engine/clips';
import type { Box } from '../../engine/geometry';
import { time } from '../../engine/time';
import { DuelBar } from '../../parts/DuelBar';
import { LevyRow } from '../../parts/LevyRow';
import { Spotlight } from '../../parts/Spotlight';
import { blockTouches } from '../../ui/block';
import { overlay } from '../../ui/frames';
import { findNode } from '../../ui/nodes';
import { view } from '../../ui/view';
import { clip, column, label, picture, skin } from '../../widgets/build';
import { pulse } from '../../widgets/clips';
import { fillParent } from '../../widgets/part';
import { use } from '../../widgets/piece';
import type { Step } from './tables';

const layout = overlay('QVGuide', {
  node_reference: use(Spotlight, fillParent),
  node_words: column(
    {
      node_talkman: clip(
        { img_talkman: picture('', { size: [540, 868], left: 0, top: 0 }) },
        { width: 540, height: 336 },
      ),
      node_manage: use(LevyRow),
      // Not mirrored, as in the battle: the player is always on the left.
      node_chapter: use(DuelBar, { upright: true }),
      node_bubble: column(
        {
          img_bubble: skin('bubble', fillParent),
          txt_bubble: label('story', '', { width: 620, lines: 0 }),
          lab_next: label('note', 'guide_1'),
        },
        { padding: [36, 26], gap: 6 },
      ),
    },
    { centerX: 0, width: 720, hidden: true },
  ),
});

const textDistance = 60;
/** Used instead on the side of the finger. */
const textDistanceAtFinger = 96;
const blockDuration = 0.3;

/** Shows the current step: where to tap, and why. */
export class QVGuide extends view('UI_GUIDE', layout) {
  protected override changesWith = ['GuideStatusChange', 'LocaleChange'] as const;
  private step: Step | undefined;

  protected override on = on({ OnViewClosed: (id) => id === 'UI_GameDrama' && this.blockTaps() });

  protected override onLoad(): void {
    super.onLoad();
    const { node_reference: light } = this.ui;
    light.seek = () => (this.step ? findNode(this.step.btn_name) : undefined);
    this.ui.node_chapter.ui.node_title.active = false;
    light.onTargetTap = () => {
      GameData.GuideProxy.finish();
      this.refresh();
    };
    light.around = (node) => (this.step?.touch_rectSize.x && node.parent) || node;
    light.onPlace = (box) => this.place(box);
    void play(this.ui.lab_next, pulse, { isLooped: true });
  }

  override refresh(): void {
    const step = GameData.GuideProxy.currSubGuideModule;
    this.step = step?.group ? undefined : step;
    const { ui } = this;
    if (!this.step) return;
    const { text, head_id, show_ui_type, ui_subclass, is_full_screen, is_show_finger, finger_offset } =
      this.step;
    ui.node_reference.isAnywhere = is_full_screen;
    ui.lab_next.active = is_full_screen;
    ui.node_reference.hasFinger = is_show_finger;
    ui.node_reference.fingerOffset = finger_offset;
    ui.txt_bubble.text = text;
    ui.node_bubble.active = text !== '';
    ui.node_talkman.active = head_id !== '0';
    ui.img_talkman.path = head_id === '0' ? '' : head_id;
    ui.node_manage.active = show_ui_type === 1;
    if (show_ui_type === 1) {
      ui.node_manage.show(ui_subclass as 1 | 2 | 3);
      // The row is only an illustration.
      ui.node_manage.ui.btn_get.opacity = 90;
    }
    ui.node_chapter.active = show_ui_type === 2;
    if (show_ui_type === 2) this.showFoe();
  }

  /** Quick taps through a story must not hit what is below it before the next step is shown. */
  private blockTaps(): void {
    if (GameConfig.guideFlag !== 0) time.after(blockDuration, blockTouches(this), this.scope);
  }

  private showFoe(): void {
    const { ChapterProxy, UserProxy } = GameData;
    const section = ChapterProxy.getCurSection();
    const all = ChapterProxy.getCurChapterSoldier();
    if (!section) return;
    this.ui.node_chapter.show(section.name, section, { ours: all, foes: all });
    this.ui.node_chapter.count({ ours: UserProxy.userInfo.soldier, foes: ChapterProxy.theRestOfSoldier });
  }

  /** Places the text above or below the node, where there is more room. */
  private place(box: Box | undefined): void {
    const { node_words, node_reference: light } = this.ui;
    node_words.active = box !== undefined;
    if (!box) return;
    const isLow = box.y + box.height / 2 < this.height / 2;
    const hasHand = light.hasFinger && light.pointsDown === isLow;
    const gap = hasHand ? textDistanceAtFinger : textDistance;
    node_words.pin(
      isLow
        ? { centerX: 0, bottom: box.y + box.height + gap }
        : { centerX: 0, top: this.height - box.y + gap },
    );
  }
}
