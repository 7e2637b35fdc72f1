/*
 * Draws the wide card of one beauty, either owned or not yet met. Both public methods pass her
 * table row to one private step, which sets the pictures and the name and switches the parts that
 * belong to a single state. They then fill in only the texts of their own state. Whatever depends
 * on the state is set in both directions there, so nothing it controls relies on what the card
 * showed before.
 */
import { GameData } from '../../core/services';
import { setGrey } from '../../engine/grey';
import { beautyBg, beautyHead, heroAvatar } from '../../game/paths';
import { addTip } from '../../ui/feedback/Tip';
import { badge } from '../../widgets/badge';
import { column, cutout, group, label, picture, row, skin } from '../../widgets/build';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import type { BeautyInfo } from './BeautyInfo';
import type { BeautyTemplate } from './tables';

const sign = (name: string) => picture(`image/vamdo/common/common_box.plist/${name}`, { size: [38, 38] });

/** Leaves space for the furniture in the background. */
const amount = label('number', '', { maxWidth: 196 });

/**
 * The columns `node_unlock` and `node_unmet` share the same area, so only one may be visible; the
 * card starts in the owned state. Texts begin at 286, which is 16 inside the paper's left edge at
 * 270. The hero's window is 84 - 2 * 9 = 66 wide, so a radius of 31 makes it almost a circle, and
 * the 84 wide picture loses 9 on either side.
 */
const layout = group(
  {
    img_bg: picture('', fillParent),
    node_head: cutout(
      { img_head: picture('', { size: [184, 230], left: 26, top: 14 }) },
      { left: 3, right: 3, top: 3, bottom: 3, shape: { radius: 15 } },
    ),
    img_paper: skin('inset', { left: 270, right: 3, top: 3, bottom: 3, hidden: true }),
    lab_name: label('name', '', { left: 286, width: 236, align: 'start' }),
    // Lessons point at its children.
    node_unlock: column(
      {
        love: row({ img_heart: sign('qmd_hy'), lab_intimacy: amount }, { gap: 8 }),
        flower: row({ img_flower: sign('mlz_hy'), lab_charm: amount }, { gap: 8 }),
      },
      { left: 286, top: 88, gap: 6, across: 'start' },
    ),
    node_unmet: column(
      {
        lab_description: label('note', '', { width: 364, lines: 2, align: 'start' }),
        lab_way: label('note', '', { width: 364, lines: 2, align: 'start', color: tones.proud }),
      },
      { left: 286, top: 76, gap: 4, across: 'start', hidden: true },
    ),
    node_hero: group(
      {
        node_face: cutout(
          { img_hero: picture('', { size: [84, 105], centerX: 0, top: 0 }) },
          { left: 9, right: 9, top: 9, bottom: 9, shape: { radius: 31 } },
        ),
        img_ring: skin('ring-1', fillParent),
      },
      { left: 184, bottom: 6, width: 84, height: 84 },
    ),
    img_new: picture('image/vamdo/common/common.plist/new', { left: 12, top: 12, hidden: true }),
    badge: badge([], undefined, { look: 'dot' }),
  },
  { width: 680, height: 208 },
);

/**
 * Red, green and blue are equal (117 of 255), so the portrait gets darker without a shift in hue.
 */
const unmetTint = 0x757575;

/** A beauty in her room, with the hero whom she strengthens. */
export class BeautyCard extends piece(layout) {
  protected override onLoad(): void {
    super.onLoad();
    addTip(this.ui.img_heart, 'tip_5');
    addTip(this.ui.img_flower, 'tip_6');
  }

  showOwned(beauty: BeautyInfo): void {
    const { ui } = this;
    const { BeautyProxy, CareProxy } = GameData;
    this.dress(beauty.template, true);
    ui.lab_intimacy.text = String(beauty.intimacy);
    ui.lab_charm.text = String(beauty.charm);
    ui.img_new.active = BeautyProxy.newBeauty.includes(beauty.id);
    ui.badge.show(CareProxy.risingSkills(beauty));
  }

  /**
   * Takes the table row instead of a `BeautyInfo`, because a beauty whom the player doesn't own
   * has no such record.
   */
  showUnmet(template: BeautyTemplate): void {
    this.dress(template, false);
    this.ui.lab_description.text = template.description;
    this.ui.lab_way.say('beauty_53', { desc: template.unlock_way });
  }

  private dress({ icon, background, name, hero_id }: BeautyTemplate, isMet: boolean): void {
    const { ui } = this;
    ui.img_bg.path = beautyBg(background);
    ui.img_head.path = beautyHead(icon);
    // White has to be set explicitly, or a card that showed an unmet beauty before would keep the
    // dark tint.
    ui.img_head.tint = isMet ? 0xffffff : unmetTint;
    ui.lab_name.text = name;
    ui.lab_name.pin({ left: 286, top: isMet ? 34 : 32 });
    // Without a hero template the hero's id itself serves as the icon.
    ui.img_hero.path = heroAvatar(GameData.HeroProxy.getHeroTemplate(hero_id)?.icon ?? hero_id);
    setGrey(ui.img_hero, !isMet);
    ui.node_unlock.active = isMet;
    ui.node_unmet.active = !isMet;
    ui.img_paper.active = !isMet;
  }
}
