/*
 * Builds the dialog in which a beauty's experience is spent on her skills, next to the hero named
 * in her template. The only selection state is the chosen id, from which the beauty is looked up
 * again on each access, so picking another one in the strip changes the id and redraws. One
 * refresh fills the experience, the skill rows, the strip and the hero panel from the proxies in
 * GameData. A tap on a row's button goes through raise to CareProxy, and on success a short clip
 * plays on that row.
 */
import { language } from '../../core/language';
import { formatResourceNum } from '../../core/numbers';
import { phrase } from '../../core/phrases';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { play } from '../../engine/clips';
import { type AttributeType, attributeLooks, attributeNames, attributeTypes } from '../../game/attributes';
import { beautyHead, heroAvatar } from '../../game/paths';
import { addTip } from '../../ui/feedback/Tip';
import { view } from '../../ui/view';
import { badge } from '../../widgets/badge';
import {
  chosenMark,
  clip,
  column,
  cutout,
  grid,
  group,
  label,
  picture,
  row,
  skin,
} from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { pulse } from '../../widgets/clips';
import { halo } from '../../widgets/halo';
import { list } from '../../widgets/list';
import { fillParent, type Part } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { several } from '../../widgets/several';
import type { BeautyInfo } from './BeautyInfo';
import { skillCost, skillEffect } from './rules';
import { skillThresholds } from './tables';

const effect = (color?: string) => label('number', '', { maxWidth: 120, color });

/**
 * The button with its cost and node_locked occupy the same right side, so SkillRow.show makes at
 * most one of them visible: node_locked below the needed intimacy, the button while a next level
 * has a cost, neither at the highest level.
 */
const skill = group(
  {
    img_row: skin('row', fillParent),
    img_sign: picture('', { size: [52, 52], left: 13, centerY: 0 }),
    node_words: column(
      {
        lab_name: label('heading', '', { maxWidth: 296 }),
        node_effect: row(
          {
            lab_attribute: label('body', '', { maxWidth: 130 }),
            lab_effect: effect(),
            img_arrow: skin('becomes', { width: 22, height: 26 }),
            lab_next: effect(tones.good),
          },
          { gap: 10 },
        ),
      },
      { left: 76, centerY: 0, across: 'start', gap: 2 },
    ),
    lab_needed: label('note', '', { right: 16, top: 7, width: 240, align: 'end' }),
    btn_up: button('beauty_54', {
      kind: 'secondary',
      small: true,
      right: 16,
      bottom: 9,
      width: 150,
      sound: 'none',
    }),
    node_locked: group(
      {
        lab_limit: label('note', '', { right: 156, centerY: 0, width: 150, lines: 2, align: 'end' }),
        img_cord: picture('scene/cord', { size: [112, 98], right: 22, centerY: 3 }),
        img_locked: skin('namePlate', { right: 18, bottom: 3, width: 120, height: 34 }),
        lab_locked: label('plate', 'beauty_52', { right: 26, bottom: 5, width: 104 }),
      },
      { ...fillParent, hidden: true },
    ),
  },
  { width: 640, height: 104 },
);

/**
 * Icon for a skill that doesn't raise exactly one attribute, where no single attribute icon would
 * fit.
 */
const heart = 'image/vamdo/common/common_box.plist/qmd_hy';

const namesOf = (kinds: readonly AttributeType[]): string =>
  kinds.map((kind) => phrase(`attribute_short_${attributeNames[kind]}`)).join(language.comma);

/** A skill. Locked ones show the intimacy that they need. */
class SkillRow extends piece(skill) {
  /**
   * Here `at` counts from 0, while the thresholds and the number shown to the player count from 1,
   * hence the `at + 1`. Widths, opacity and visibility are set for both outcomes, so that a row
   * can be filled again for another beauty without keeping traces of the former one.
   */
  show(beauty: BeautyInfo, at: number): void {
    const { ui } = this;
    const { id, name } = beauty.template.skills[at]!;
    // A skill without a threshold gets the limit 0, which an intimacy of 0 already meets.
    const limit = skillThresholds.get(at + 1)?.intimacy ?? 0;
    const isLocked = beauty.intimacy < limit;
    // A skill that isn't open yet has level 0, so `||` rather than `??` lifts it to 1 and a locked
    // row previews the effect of its first level.
    const level = beauty.skills[at] || 1;
    // Undefined has two causes, a locked skill or one that can't be raised further. The code below
    // tells them apart with isLocked.
    const cost = isLocked ? undefined : skillCost(at, level);
    const { kinds, value } = skillEffect(id, level);
    ui.img_sign.path = kinds.length === 1 ? attributeLooks[kinds[0]!].icon : heart;
    // Without a button, the text can use its space.
    const isWide = cost === undefined && !isLocked;
    ui.lab_name.width = isWide ? 520 : 296;
    ui.lab_attribute.width = isWide ? 300 : 130;
    if (isLocked) ui.lab_name.say('common_3', { index: at + 1, name });
    else ui.lab_name.say('beauty_12', [at + 1, name, cost === undefined ? 'Max' : level]);
    // A skill that raises all attributes gets one common phrase, because the full list of names
    // would be long for this label.
    if (kinds.length === attributeTypes.length) ui.lab_attribute.say('halvix_79');
    else ui.lab_attribute.say('halvix_80', [namesOf(kinds)]);
    ui.lab_effect.say('beauty_56', [value]);
    // This also runs for a locked skill and for one at its highest level, where the label is
    // hidden, so skillEffect has to accept a level one above the last.
    ui.lab_next.say('beauty_56', [skillEffect(id, level + 1).value]);
    for (const part of [ui.img_sign, ui.node_words]) part.opacity = isLocked ? 160 : 255;
    ui.node_locked.active = isLocked;
    ui.lab_limit.say('beauty_17', { limit });
    for (const part of [ui.img_arrow, ui.lab_next, ui.btn_up, ui.lab_needed])
      part.active = cost !== undefined;
    ui.lab_needed.say('beauty_15', { num: formatResourceNum(cost ?? 0) });
    // With 250 experience and a cost of 300 the button isn't ready and the cost turns to the bad
    // tone. The fallback 0 only matters while both are hidden.
    ui.btn_up.isReady = (cost ?? 0) <= beauty.exp;
    ui.lab_needed.color = ui.btn_up.isReady ? '#7A5A40' : tones.bad;
  }
}

/**
 * The insets of 5 leave node_face 90 by 90, while the head is 110 tall and starts at the top, so
 * its lowest 20 fall outside the rounded shape.
 */
const face = group(
  {
    img_frame: skin('frame-1', fillParent),
    node_face: cutout(
      { img_head: picture('', { size: [88, 110], centerX: 0, top: 0 }) },
      { left: 5, right: 5, top: 5, bottom: 5, shape: { radius: 10 } },
    ),
    img_chosen: chosenMark,
    badge: badge([], undefined, { look: 'dot', right: -4, top: -4 }),
  },
  { width: 100, height: 100 },
);

/** A beauty in the selection below. */
class StripCell extends piece(face) {}

/**
 * Two cells and the gap of the grid fill node_hero exactly: 2 × 214 + 12 = 440, its width of 468
 * less a padding of 14 on both sides. A change to one of these numbers needs the others to follow.
 */
const cell = { width: 214, height: 38, gap: 6 };
/**
 * The kind is part of both keys because nested parts are reached by name through one `ui` object,
 * where four equal names would collide.
 */
const attribute = (kind: AttributeType, key: string): Part =>
  row(
    {
      [`img_${kind}`]: picture(attributeLooks[kind].icon, { size: [34, 34] }),
      [`lab_caption${kind}`]: label('note', key, { maxWidth: 100 }),
    },
    { gap: 4 },
  );
const value = () => label('smallNumber', '', { maxWidth: 70 });

/**
 * The panel ends 118 above the bottom edge, which leaves img_faces with its height of 112 a gap of
 * 6.
 */
const layout = {
  node: 'QVUIBeautySkill',
  isDialog: true,
  ...group(
    {
      img_panel: skin('strip', { left: 0, right: 0, top: 0, bottom: 118 }),
      node_study: clip(
        {
          img_study: picture('scene/room/study', { size: [1080, 2340], left: -400, top: -690 }),
          img_light: halo({ size: 560, left: -140, top: -130, opacity: 130 }),
          img_avatar: picture('', { size: [224, 280], left: 0, top: 40 }),
        },
        { left: 6, right: 6, top: 6, height: 264, shape: { radius: 12 } },
      ),
      node_hero: column(
        {
          img_paper: skin('strip', fillParent),
          lab_hero: label('item', '', { width: 420, lines: 2 }),
          lab_total: label('item', '', { width: 430, color: tones.proud }),
          node_attributes: grid(
            {
              row_force: row({ node_force: attribute(1, 'playermsg_9'), lab_force: value() }, cell),
              row_brains: row({ node_brains: attribute(2, 'playermsg_10'), lab_brains: value() }, cell),
              row_politics: row({ node_politics: attribute(3, 'playermsg_11'), lab_politics: value() }, cell),
              row_charm: row({ node_charm: attribute(4, 'playermsg_12'), lab_charm: value() }, cell),
            },
            { columns: 2, gap: 12 },
          ),
        },
        { right: 14, top: 46, width: 468, padding: [14, 10], gap: 2 },
      ),
      node_title: row(
        { img_plate: skin('plate', fillParent), lab_title: label('title', 'beauty_45', { maxWidth: 400 }) },
        { centerX: 0, top: -38, height: 76, padding: [75, 0] },
      ),
      btn_close: pictureButton('skin/close', { right: -14, top: -28 }),
      node_exp: row(
        { img_exp: skin('pill', fillParent), lab_exp: label('numberOnLacquer') },
        { centerX: 0, top: 248, height: 44, padding: [28, 0] },
      ),
      list_skills: several(SkillRow, { columns: 1, gap: 8, centerX: 0, top: 304 }),
      lab_note: label('note', 'beauty_50', { centerX: 0, bottom: 134, width: 640 }),
      img_faces: skin('toast', { left: -12, right: -12, bottom: 0, height: 112 }),
      list_beauties: list(StripCell, {
        rows: 1,
        gap: 12,
        padding: 10,
        left: -20,
        right: -20,
        bottom: -4,
        height: 116,
      }),
    },
    { width: 680, height: 1146, centerX: 0, centerY: -8 },
  ),
};

/** A beauty's six skills, and the hero whom they strengthen. */
export class QVBeautySkill extends view('UI_BeautySkill', layout) {
  /**
   * The chosen beauty. It is 0 until onLoad copies the parameter, and choose replaces it later
   * without touching the params.
   */
  private id = 0;
  /** True during the effect of a raised skill. Taps are ignored then. */
  private isPlaying = false;

  /**
   * Since raise doesn't call refresh itself, new levels and the remaining experience reach the
   * rows through this event.
   */
  protected override changesWith = ['BeautyChange'] as const;

  /**
   * The id must belong to a beauty whom the player has, or refresh fails at the first property
   * that it reads.
   */
  private get beauty(): BeautyInfo {
    return GameData.BeautyProxy.getBeauty(this.id)!;
  }

  /**
   * The strip and the index in start both use this order, so the index points at the right cell.
   */
  private get beauties(): BeautyInfo[] {
    return [...GameData.BeautyProxy.beautyInfos.values()];
  }

  /**
   * Both start and refresh read the id, so it has to be set here, before they run.
   */
  protected override onLoad(): void {
    super.onLoad();
    this.id = this.params.id;
    const { node_force, node_brains, node_politics, node_charm } = this.ui;
    for (const [at, node] of [node_force, node_brains, node_politics, node_charm].entries()) {
      addTip(node, `tip_${at + 1}`);
    }
  }

  /**
   * Brings the beauty for whom the dialog was opened into view. A later choice in the strip
   * redraws but doesn't scroll.
   */
  override start(): void {
    this.ui.list_beauties.scrollToIndex(
      this.beauties.findIndex(({ id }) => id === this.id),
      0,
      true,
    );
  }

  private choose(id: number): void {
    this.id = id;
    this.refresh();
  }

  override refresh(): void {
    const { beauty, ui } = this;
    ui.lab_exp.say('beauty_11', [formatResourceNum(beauty.exp)]);
    ui.list_skills.show(beauty.template.skills, (row, _, at) => {
      row.show(beauty, at);
      // Each refresh replaces the handler, so a tap acts on the row and index that were shown
      // last.
      row.ui.btn_up.onTap = () => this.raise(row, at);
    });
    // Hides the selection if there is only one beauty.
    for (const part of [ui.img_faces, ui.list_beauties]) part.active = this.beauties.length > 1;
    ui.list_beauties.show(this.beauties, (cell, other) => {
      cell.ui.img_head.path = beautyHead(other.template.icon);
      cell.ui.img_chosen.active = other.id === this.id;
      cell.ui.badge.show(GameData.CareProxy.risingSkills(other));
      cell.onTap = () => this.choose(other.id);
    });
    this.showHero();
  }

  /**
   * The name, icon and speciality come from the hero's template, so they also appear for a hero
   * whom the player lacks. The numbers come from the player's own hero and are 0 without one.
   */
  private showHero(): void {
    const { ui } = this;
    const { HeroProxy } = GameData;
    const { hero_id } = this.beauty.template;
    const { name = '', icon = '', speciality = '' } = HeroProxy.getHeroTemplate(hero_id) ?? {};
    const hero = HeroProxy.getHero(hero_id);
    ui.img_avatar.path = heroAvatar(icon);
    ui.lab_hero.say('beautySkill_1', [name, speciality]);
    ui.lab_total.say('beautySkill_2', [formatResourceNum(hero?.attribute ?? 0)]);
    // The order must match attributeTypes, since the loop pairs them by position. A further
    // attribute type would need its own label here.
    const values = [ui.lab_force, ui.lab_brains, ui.lab_politics, ui.lab_charm];
    for (const [at, kind] of attributeTypes.entries()) {
      values[at]!.text = formatResourceNum(hero?.getAttribute(kind) ?? 0);
    }
  }

  /**
   * The check of isPlaying comes first, so a tap during the effect never reaches raiseSkill. If
   * raiseSkill declines, there is neither sound nor effect.
   */
  private async raise(row: SkillRow, at: number): Promise<void> {
    if (this.isPlaying || !GameData.CareProxy.raiseSkill(this.id, at)) return;
    GameData.SoundProxy.playSound(audioID.skill_up, this.scope);
    // Set before the await, so that a second tap already finds it. The flag belongs to the screen
    // and therefore blocks the buttons of the other rows too.
    this.isPlaying = true;
    await play(row, pulse, { speed: 3 });
    this.isPlaying = false;
  }
}
