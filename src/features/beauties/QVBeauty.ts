/*
 * Shows one beauty on a full screen: her room and figure, a speech bubble, her description and
 * four counted values. The getter looks her up by the id in the screen's parameters at each read,
 * so no copy is kept here. Pictures, first words and music are set in start, while refresh writes
 * the values that can change and the two badge dots. The taps pass the same id on to a greeting
 * request, to the award screen or to the skill screen, or make the bubble speak.
 */
import { formatResourceNum } from '../../core/numbers';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { run, scale } from '../../engine/motion';
import { ModuleID } from '../../game/modules';
import { beautyBody } from '../../game/paths';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { badge } from '../../widgets/badge';
import { clip, column, fillColor, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { counter } from '../../widgets/counter';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import type { BeautyInfo } from './BeautyInfo';

/**
 * The size shared by the four value rows. Together they take 4 * 37 = 148, which with the column's
 * top of 36 gives 184, the height of node_words, so a fifth row would run out of the group.
 */
const line = { width: 330, height: 37 };
/**
 * Fits between sign and value: the 34 wide sign leaves a space of 12 before 46, and the caption
 * ends at 46 + 138 = 184. The value, 144 wide at the right of a 330 wide row, starts at 186, so a
 * wider caption would run into it.
 */
const words = (key: string) => label('body', key, { left: 46, centerY: 0, width: 138, align: 'start' });
const value = () =>
  counter('number', { right: 0, centerY: 0, width: 144, align: 'end', format: formatResourceNum });
const sign = (path: string, tint?: number) => picture(path, { size: [34, 34], left: 0, centerY: 0, tint });
const common = 'image/vamdo/common/common_box.plist/';

const chat = group(
  {
    img_bubble: skin('bubble', fillParent),
    img_tail: skin('bubbleTailDown', { left: 26, bottom: -27 }),
    lab_chat: label('body', '', { centerX: 0, centerY: 0, width: 216, lines: 4 }),
  },
  { width: 252, height: 152 },
);

/** A speech bubble. */
class Chat extends piece(chat) {
  /**
   * Puts the new text in and lets the bubble pop from 0.8 back to its full size. The scale is set
   * outright first, so a repeated tap starts from the same size and not from the point an earlier
   * motion had reached.
   */
  say(text: string): void {
    this.ui.lab_chat.text = text;
    this.scale = 0.8;
    void run(this.scope, scale(this, 0.2, 1));
  }
}

/**
 * The badge offsets in node_buttons are worked out by hand from the button widths and the gap of
 * 12. The right edge of btn_award lies 220 + 12 = 232 from the row's right, that of btn_skill 146
 * + 12 further at 390; with 224 and 382 each dot sticks out by 8. Whoever changes a width or the
 * gap has to change these too. The paper is 360 high while the room ends 352 above the bottom, so
 * the two overlap by 8 and leave no seam.
 */
const layout = fullScreen(
  'QVUIBeauty',
  { title: 'beauty_1', help: ModuleID.Beauty },
  {
    node_room: clip(
      {
        img_room: picture('', { top: -244, centerX: 0 }),
        img_light: halo({ size: 820, centerX: 0, top: -170, opacity: 110 }),
        img_body: picture('', { size: [660, 1060], centerX: 0, top: 76 }),
      },
      { left: 0, right: 0, top: 104, bottom: 352 },
    ),
    btn_chat: use(Chat, { right: 14, top: 128 }),
    img_paper: skin('sheet', { left: 0, right: 0, bottom: 0, height: 360 }),
    node_name: row(
      { img_name: skin('plate', fillParent), lab_name: label('title', '', { maxWidth: 460 }) },
      { centerX: 0, bottom: 320, height: 76, padding: [75, 0] },
    ),
    node_words: group(
      {
        lab_profile: label('heading', 'beauty_39', { left: 28, top: 0, align: 'start' }),
        lab_description: label('story', '', { left: 28, top: 40, width: 276, lines: 4, align: 'start' }),
        img_line: fillColor(0xd8c08e, { left: 326, top: 6, width: 2, height: 174 }),
        lab_together: label('heading', 'beauty_40', { left: 350, top: 0, align: 'start' }),
        node_together: column(
          {
            node_intimacy: group(
              { img_i: sign(`${common}qmd_hy`), lab_i: words('beauty_6'), lab_intimacy: value() },
              line,
            ),
            node_charm: group(
              { img_c: sign(`${common}mlz_hy`), lab_c: words('beauty_7'), lab_charm: value() },
              line,
            ),
            node_children: group(
              {
                img_children: sign('icon/friends', 0x2f7a60),
                lab_childrenCaption: words('beauty_8'),
                lab_children: value(),
              },
              line,
            ),
            node_exp: group(
              { img_e: sign('icon/star', 0xa8701c), lab_e: words('beauty_9'), lab_exp: value() },
              line,
            ),
          },
          { left: 350, top: 36 },
        ),
      },
      { left: 0, right: 0, bottom: 112, height: 184 },
    ),
    node_buttons: row(
      {
        btn_skin: button('beauty_5', { kind: 'quiet', width: 126 }),
        btn_skill: button('beauty_4', { kind: 'secondary', width: 146 }),
        btn_award: button('beauty_3', { kind: 'secondary', width: 146 }),
        btn_greeting: button('beauty_2', { width: 220 }),
        badge_skill: badge([], undefined, { look: 'dot', right: 382, top: -8 }),
        badge_award: badge([], undefined, { look: 'dot', right: 224, top: -8 }),
      },
      { centerX: 0, bottom: 22, gap: 12 },
    ),
  },
);

/** A beauty in her room. */
export class QVBeauty extends view('UI_Beauty', layout) {
  protected override changesWith = ['BeautyChange', 'ItemChange'] as const;

  /**
   * The greeting request isn't awaited, so its handler doesn't learn the outcome. A tap on the
   * bubble asks getChat again for the words to say.
   */
  protected override taps = this.onTaps({
    btn_greeting: () => void GameData.GreetingProxy.requestExactGreeting(this.params.id),
    btn_award: () => ports.open('UI_BeautyAward', { id: this.params.id }),
    btn_skill: () => ports.open('UI_BeautySkill', { id: this.params.id }),
    btn_skin: () => ports.toast('common_1'),
    btn_chat: () => this.ui.btn_chat.say(this.beauty.getChat()),
  });

  /**
   * The screen must be opened with the id of a beauty the player has. For another id the lookup
   * finds nothing, and start would already fail when it reads the template.
   */
  private get beauty(): BeautyInfo {
    return GameData.BeautyProxy.getBeauty(this.params.id)!;
  }

  /**
   * Sets what hangs on the template once. The first words go straight into the label and not
   * through say, so the bubble doesn't pop when the screen starts. The sound is given the screen's
   * scope.
   */
  override start(): void {
    const { template } = this.beauty;
    const { ui } = this;
    ui.img_room.path = `scene/chamber/${template.icon}`;
    ui.img_body.path = beautyBody(template.icon);
    ui.btn_chat.ui.lab_chat.text = this.beauty.getChat();
    GameData.SoundProxy.playSound(template.music_id, this.scope);
  }

  override refresh(): void {
    const { beauty, ui } = this;
    const { CareProxy } = GameData;
    ui.lab_name.text = beauty.template.name;
    ui.lab_description.text = beauty.template.description;
    ui.lab_intimacy.show(beauty.intimacy);
    ui.lab_charm.show(beauty.charm);
    ui.lab_children.show(beauty.childrenNum);
    ui.lab_exp.show(beauty.exp);
    // A yes or no becomes 1 or 0 here, as the badge is given a number. hasPresents is read without
    // naming a beauty, so this dot doesn't depend on whose room is shown, unlike the skill dot
    // below.
    ui.badge_award.show(Number(CareProxy.hasPresents));
    ui.badge_skill.show(CareProxy.risingSkills(beauty));
  }
}
