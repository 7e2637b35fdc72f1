/*
 * Shows a hero's two skills with their present and next values, and raises one on a tap.
 * `SkillsPanel` passes each cell the hero, the skill type and a callback; the cell takes its
 * phrases and table column from `skills` by that type. The callback leads back to the panel's
 * `raise`, which asks `TrainingProxy` to raise the skill and then plays the cell's effect. Both
 * cells share the panel's `isPlaying` flag.
 */
import { GameData } from '../../../core/services';
import { play } from '../../../engine/clips';
import { group, label, picture, row, skin } from '../../../widgets/build';
import { button } from '../../../widgets/button';
import { appear, shine } from '../../../widgets/clips';
import { fillParent } from '../../../widgets/part';
import { piece, use } from '../../../widgets/piece';
import { tones } from '../../../widgets/roles';
import type { HeroInfo } from '../HeroInfo';
import { SkillType } from '../rules';
import { skillLevels } from '../tables';

/** Icon, phrases and table column of each skill. */
const skills = {
  [SkillType.Debate]: {
    icon: 'image/vamdo/hero/hero_2.plist/bf_tb',
    name: 'halvix_23',
    effect: 'halvix_282',
    now: 'halvix_71',
    next: 'halvix_72',
    column: 'crit_probability',
  },
  [SkillType.Know]: {
    icon: 'image/vamdo/hero/hero_2.plist/wq_tb',
    name: 'halvix_24',
    effect: 'halvix_302',
    now: 'halvix_77',
    next: 'halvix_78',
    column: 'crit',
  },
} as const;

/** The table stores ten thousandths. */
const percent = (value: number) => value / 100;
const skillUpSound = 30049;

const cellLayout = group(
  {
    img_row: skin('row', fillParent),
    img_light: picture('skin/halo', { size: [200, 200], left: -30, centerY: 0, opacity: 0 }),
    img_icon: picture('', { size: [92, 92], left: 24, centerY: 0 }),
    lab_lv: label('item', '', { left: 140, top: 18, width: 300, align: 'start' }),
    node_value: row(
      {
        lab_effect: label('body', '', { maxWidth: 180, align: 'start' }),
        lab_value: label('smallNumber'),
        img_add: skin('becomes', { size: [22, 22] }),
        lab_next: label('smallNumber', '', { color: tones.good }),
      },
      { left: 140, top: 62, gap: 10 },
    ),
    lab_cost: label('note', '', { left: 140, top: 102, align: 'start' }),
    btn_up: button('halvix_11', { kind: 'secondary', small: true, width: 160, right: 20, centerY: 0 }),
    lab_max: label('body', 'halvix_32', { right: 40, centerY: 0 }),
  },
  { width: 680, height: 144 },
);

class SkillCell extends piece(cellLayout) {
  show(hero: HeroInfo, type: SkillType, raise: () => void): void {
    const { ui } = this;
    const look = skills[type];
    // A skill without an entry counts as level 0. If the table has no row for a level, the value
    // and the cost below show 0.
    const level = hero.skills[type] ?? 0;
    const now = skillLevels.get(level);
    const next = skillLevels.get(level + 1);
    const isMax = GameData.TrainingProxy.isMaxSkillLv(level);
    ui.img_icon.path = look.icon;
    ui.lab_lv.say(look.name, { lv: level });
    ui.lab_effect.say(look.effect);
    // The look's column decides which number is read, so one cell class serves both skills. A
    // stored 1250 is shown as 12.5.
    ui.lab_value.say(look.now, [percent(now?.[look.column] ?? 0)]);
    // Without a next row the label keeps its old text, but the line below hides it together with
    // the arrow.
    if (next) ui.lab_next.say(look.next, [percent(next[look.column])]);
    ui.lab_next.active = next !== undefined;
    ui.img_add.active = next !== undefined;
    ui.lab_cost.say('halvix_83', [now?.skill_exp ?? 0]);
    // Cost, button and the label for the maximum follow `isMaxSkillLv`, while the preview of the
    // next value follows the table row.
    ui.lab_cost.active = !isMax;
    ui.btn_up.active = !isMax;
    ui.btn_up.isReady = GameData.TrainingProxy.canUpSkill(hero.heroID, type);
    ui.lab_max.active = isMax;
    ui.btn_up.onTap = raise;
  }

  async celebrate(): Promise<void> {
    const { ui } = this;
    GameData.SoundProxy.playSound(skillUpSound, this.scope);
    // These clips are started without waiting, so they run together with the light. Only the
    // light's clip determines when the method finishes.
    for (const node of [ui.img_icon, ui.lab_value, ui.lab_next]) play(node, appear);
    await play(ui.img_light, shine);
  }
}

const layout = group(
  {
    lab_skillExp: label('body', '', { left: 24, top: 0, align: 'start' }),
    node_debate: use(SkillCell, { centerX: 0, top: 42 }),
    node_know: use(SkillCell, { centerX: 0, top: 196 }),
  },
  { width: 720, height: 380 },
);

/** The two skills of a hero, raised with the hero's own experience. */
export class SkillsPanel extends piece(layout) {
  heroID = 0;
  /** True during the effect of a raised skill. Taps are ignored then. */
  private isPlaying = false;

  override refresh(): void {
    const { node_debate, node_know, lab_skillExp } = this.ui;
    const hero = GameData.HeroProxy.getHero(this.heroID);
    if (!hero) return;
    lab_skillExp.say('halvix_22', { skillExp: hero.skillExp });
    // The callback holds its own cell, so the effect plays on the skill that was tapped.
    node_debate.show(hero, SkillType.Debate, () => this.raise(node_debate, SkillType.Debate));
    node_know.show(hero, SkillType.Know, () => this.raise(node_know, SkillType.Know));
  }

  private async raise(cell: SkillCell, type: SkillType): Promise<void> {
    // The flag is tested first, so a tap during the effect never reaches `skillUp`. When `skillUp`
    // returns a falsy result, the method ends without an effect.
    if (this.isPlaying || !GameData.TrainingProxy.skillUp(this.heroID, type)) return;
    // Blocks both skills, not just the one raised, until the light's clip in `celebrate` has
    // ended.
    this.isPlaying = true;
    await cell.celebrate();
    this.isPlaying = false;
  }
}
