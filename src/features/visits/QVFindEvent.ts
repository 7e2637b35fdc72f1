/*
 * Plays back a list of visit results one at a time inside the scene of the house visited. For each
 * entry of `params.events`, `show` fills in the texts and pictures and hides the moving parts,
 * then `animateIn` reveals them step by step. A tap either completes the running reveal or moves
 * `at` to the next entry and repeats that pair; after the last entry the screen closes.
 * `animation` tells these two cases apart, as it is set only while a reveal runs. Once the closed
 * screen is destroyed, the beauties won on the way are announced in a single message.
 */
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { clipMotion } from '../../engine/clips';
import { call, fade, type MotionHandle, parallel, run } from '../../engine/motion';
import { pictures } from '../../engine/pictures';
import { imgFilePath } from '../../game/paths';
import { view } from '../../ui/view';
import { clip, column, group, label, picture, row, skin } from '../../widgets/build';
import { appear } from '../../widgets/clips';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { progress } from '../../widgets/progress';
import { tones } from '../../widgets/roles';
import { describe, type Meeting, outcomeOf } from './meetings';
import { people } from './tables';

const common = 'image/vamdo/common/common_box.plist/';

/** Not built with `dialog`, since the house itself is the frame. */
const layout = {
  node: 'QVUIFindEvent',
  isDialog: true,
  ...group(
    {
      img_frame: skin('panel', fillParent),
      node_house: clip(
        {
          img_bg: picture('', { top: -40, centerX: 0 }),
          img_light: halo({ size: 900, centerX: 0, top: -120, opacity: 110 }),
          img_role: picture('', { size: [660, 1060], centerX: 0, top: 84 }),
        },
        { left: 6, right: 6, top: 6, bottom: 6, shape: { radius: 12 } },
      ),
      node_title: row(
        { img_plate: skin('plate', fillParent), lab_house: label('title', '', { maxWidth: 400 }) },
        { centerX: 0, top: -38, height: 76, padding: [75, 0] },
      ),
      img_shine: halo({ size: 620, centerX: 0, bottom: -310 }),
      node_words: column(
        {
          img_bubble: skin('bubble', fillParent),
          img_tail: skin('bubbleTail', { centerX: 150, top: -27 }),
          lab_dialogue: label('story', '', { width: 568, lines: 0, align: 'start' }),
          node_name: row(
            { img_name: skin('plate', fillParent), lab_name: label('title', '', { maxWidth: 340 }) },
            { left: 16, top: -46, height: 76, padding: [64, 0] },
          ),
        },
        { centerX: 0, bottom: 84, width: 632, padding: [32, 40] },
      ),
      node_reward: group(
        {
          img_ribbon: picture('scene/gain', { centerX: 0, centerY: 0 }),
          lab_reward: label('name', '', {
            width: 530,
            lines: 2,
            height: 66,
            centerX: 0,
            centerY: 12,
            color: tones.proudOnLacquer,
          }),
          node_hearts: group(
            {
              bar_hearts: progress({ ...fillParent, kind: 'foe', height: 18 }),
              img_heart: picture(`${common}qmd_hy`, { size: [46, 46], left: -24, centerY: 2 }),
            },
            { centerX: 0, bottom: -6, width: 300, height: 18 },
          ),
        },
        { centerX: 0, bottom: -62, width: 680, height: 124 },
      ),
    },
    { width: 680, height: 1030, centerX: 0, centerY: 10 },
  ),
};

/**
 * The person takes the full 0.8; the words and the shine take half of it, 0.4.
 */
const fadeTime = 0.8;

/** The value of `way` in `GetNewBeauty` for visits. */
const fromVisit = 3;

/**
 * Used for both the display and the preloading, so that the two ask for the same path.
 */
const scenePicture = (house: number): string => imgFilePath(`vamdo/find/scene/${house}`);

/** The people met on a visit, with their lines and the results. */
export class QVFindEvent extends view('UI_FindEvent', layout) {
  /**
   * Index of the entry on screen. The list must not be empty, since `onLoad` already reads entry
   * 0.
   */
  private at = 0;
  /**
   * Cleared by the last step of the reveal or by `finish`; if it stayed set, taps would never
   * reach the next entry.
   */
  private animation: MotionHandle | undefined;
  /**
   * Both the reveal and `finish` call `flyGain`; this lets the gain of an entry fly only once.
   */
  private hasFlown = false;

  protected override onLoad(): void {
    super.onLoad();
    // Reacts to the end of a touch only, so one tap counts as one step.
    this.wrapper.onTouch = ({ phase }) => phase === 'end' && this.advance();
    this.show();
  }

  /**
   * `show` has already run in `onLoad` and left the parts invisible, so nothing flashes up before
   * the reveal starts.
   */
  protected override onOpened(): void {
    this.animateIn();
  }

  private get meeting(): Meeting {
    return this.params.events[this.at]!;
  }

  /**
   * The parts that start invisible. One that is faded in by `animateIn` but not listed here would
   * miss both the reset in `show` and the jump to full opacity in `finish`.
   */
  private get parts() {
    const { img_role, node_words, node_reward, img_shine } = this.ui;
    return [img_role, node_words, node_reward, img_shine];
  }

  private show(): void {
    const { ui } = this;
    const person = people.get(this.meeting.person)!;
    const { name, picture } = describe(person);
    const reward = outcomeOf(this.meeting);
    ui.img_bg.path = scenePicture(person.house_id);
    ui.lab_house.text = person.house_name;
    ui.img_role.path = picture;
    // Some people have no name; the plate would otherwise stay behind as an empty box.
    ui.node_name.active = name !== '';
    ui.lab_name.text = name;
    ui.lab_dialogue.text = person.dialogue;
    ui.node_reward.active = reward !== '';
    ui.img_shine.active = reward !== '';
    ui.lab_reward.text = reward;
    // Tests for undefined, not for zero: a beauty with 0 hearts so far still gets her bar, while
    // items and intimacy get none.
    ui.node_hearts.active = this.meeting.hearts !== undefined;
    ui.bar_hearts.show(this.meeting.hearts ?? 0, person.full);
    // The parts are at 255 after the previous entry, so without this reset the next fades would
    // have nothing to show.
    for (const part of this.parts) part.opacity = 0;
  }

  /** Shows the person, then the text, then the result. */
  private animateIn(): void {
    const { img_role, node_words, node_reward, img_shine } = this.ui;
    GameData.SoundProxy.playSound(audioID.findHouse, this.scope);
    this.hasFlown = false;
    // The steps follow one another, so the gain flies after 0.8 + 0.4 = 1.2, just as the result
    // begins to appear.
    this.animation = run(
      this.scope,
      fade(img_role, fadeTime, 255),
      fade(node_words, fadeTime / 2, 255),
      call(() => this.flyGain()),
      parallel(clipMotion(node_reward, appear), fade(img_shine, fadeTime / 2, 255)),
      call(() => {
        this.animation = undefined;
      }),
    );
    // Loads the pictures of the next entry while the player reads this one. After the last entry
    // the id falls back to 0, and nothing is loaded unless a person is found.
    const next = people.get(this.params.events[this.at + 1]?.person ?? 0);
    if (next) void pictures.loadAll([scenePicture(next.house_id), describe(next).picture]);
  }

  /**
   * Only item gains and intimacy fly; losses and hearts are told by the text and the bar alone.
   */
  private flyGain(): void {
    const { gain, intimacy } = this.meeting;
    const { node_reward } = this.ui;
    if (this.hasFlown) return;
    this.hasFlown = true;
    if (gain) ports.flyItems([gain], node_reward);
    if (intimacy) ports.flyTexts([['find_26', { num: intimacy }]], node_reward);
  }

  /** The first tap completes the animation, the next one continues. */
  private advance(): void {
    if (this.animation) this.finish();
    else this.showNext();
  }

  /**
   * Sets the end state by hand, because a stopped reveal can leave parts half faded or, for the
   * reward, half scaled. The gain still flies if the tap came before its step.
   */
  private finish(): void {
    this.animation?.stop();
    this.animation = undefined;
    for (const part of this.parts) part.opacity = 255;
    this.ui.node_reward.scale = 1;
    this.flyGain();
  }

  private showNext(): void {
    // With three entries, `at` is 2 on the last one, and 2 + 1 >= 3 closes the screen. This check
    // also keeps `meeting` within the list.
    if (this.at + 1 >= this.params.events.length) {
      this.close();
      return;
    }
    this.at++;
    this.show();
    this.animateIn();
  }

  /**
   * A tap outside never cuts the reveal short, unlike one handled by `advance`; it only counts
   * once the reveal is over.
   */
  protected override onOutsideTap(): void {
    if (!this.animation) this.showNext();
  }

  protected override onDestroy(): void {
    super.onDestroy();
    // Closed by leaving the game, not by the player.
    if (this.isOpened) return;
    // A meeting holds the id of the person, but the message needs the id of the beauty, which is
    // `object`.
    const won = this.params.events
      .filter(({ isWon }) => isWon)
      .map(({ person }) => people.get(person)!.object);
    // The same beauty can be won twice in one list: if 100 hearts win her and each meeting adds
    // 20, the totals 100 and 120 both count as won. The set names her once.
    if (won.length > 0) hub.send('GetNewBeauty', [...new Set(won)], { way: fromVisit });
  }
}
