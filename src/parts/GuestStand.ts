/*
 * Stages one or two guests of a gift in front of a background, with a paper of notes for each.
 * `show` looks up both ids and lets the results steer the rest: the background, whether a lone
 * guest takes the large slot or two share the smaller ones, and which notes are visible.
 * `specialityText` reads the same list as the row of marks, so text and icons agree.
 */
import { language } from '../core/language';
import { phrase, type Text } from '../core/phrases';
import { GameData } from '../core/services';
import { type AttributeType, attributeLooks, attributeNames } from '../game/attributes';
import { beautyBody, heroPath, imgFilePath } from '../game/paths';
import { addTip } from '../ui/feedback/Tip';
import { column, group, label, picture, row, skin } from '../widgets/build';
import { halo } from '../widgets/halo';
import { fillParent } from '../widgets/part';
import { piece } from '../widgets/piece';
import { several } from '../widgets/several';

/**
 * An unknown hero, or one without the field, yields an empty list, so callers can map over it
 * without a check. The cast is unchecked: lookups in `attributeNames` and `attributeLooks` rely on
 * each entry being a key of both.
 */
const specialities = (heroID: number): AttributeType[] =>
  (GameData.HeroProxy.getHeroTemplate(heroID)?.speciality_icon1 ?? []) as AttributeType[];

/** Describes what a hero is good at. */
export function specialityText(heroID: number): Text {
  const names = specialities(heroID).map((kind) => phrase(`attribute_short_${attributeNames[kind]}`));
  // Up to three names are listed, joined with the comma of the current language; from four on, the
  // single phrase `halvix_82` replaces them. Two kinds thus give `halvix_81` with one value that
  // holds both names.
  return names.length < 4 ? ['halvix_81', [names.join(language.comma)]] : ['halvix_82'];
}

const mark = group(
  { img_mark: picture('', { size: [44, 44], centerX: 0, centerY: 0 }) },
  { width: 52, height: 52 },
);
class Speciality extends piece(mark) {}

const line = { width: 252, lines: 2 };
const chamber = (who: string) => imgFilePath(`vamdo/welfare/vip/${who}`);

const layout = group(
  {
    img_bg: picture('', { centerX: 0, top: 0 }),
    img_light: halo({ size: 780, centerX: -96, top: 0 }),
    img_person: picture('', { size: [504, 810], centerX: -96, top: 44 }),
    img_hero: picture('', { size: [436, 700], centerX: -256, top: 120 }),
    img_beauty: picture('', { size: [436, 700], centerX: -78, top: 120 }),
    node_notes: column(
      {
        node_hero: column(
          {
            img_heroPaper: skin('strip', fillParent),
            lab_heroName: label('name', '', line),
            lab_heroBook: label('body', '', line),
            lab_speciality: label('body', '', line),
            list_speciality: several(Speciality, { gap: 6 }),
          },
          { padding: [16, 20], gap: 8 },
        ),
        node_beauty: column(
          {
            img_beautyPaper: skin('strip', fillParent),
            lab_beautyName: label('name', '', line),
            lab_beautySkill: label('body', '', line),
            node_charm: row(
              { lab_charmName: label('body', 'beauty_7'), lab_charm: label('number') },
              { gap: 8 },
            ),
          },
          { padding: [16, 20], gap: 8 },
        ),
      },
      { right: 20, top: 190, gap: 16 },
    ),
  },
  fillParent,
);

/** The hero, the beauty or both that come with a gift, in their chamber. */
export class GuestStand extends piece(layout) {
  show(heroID: number, beautyID: number): void {
    const { ui } = this;
    const { HeroProxy, BeautyProxy } = GameData;
    const hero = HeroProxy.getHeroTemplate(heroID);
    const beauty = BeautyProxy.getBeautyTemplate(beautyID);
    // A guest counts as present if its template is found, so an id without a template just leaves
    // that guest out.
    const isPair = hero !== undefined && beauty !== undefined;
    const heroBody = hero ? heroPath(hero.icon) : '';
    const body = beauty ? beautyBody(beauty.icon) : '';
    ui.img_bg.path = chamber(beauty ? 'vip_woman' : 'vip_man');
    // One guest alone takes `img_person`, 504 by 810; a pair uses the two smaller slots of 436 by
    // 700 instead. All three paths are set on each call, so that no picture of an earlier gift
    // remains.
    ui.img_person.path = isPair ? '' : body || heroBody;
    ui.img_hero.path = isPair ? heroBody : '';
    ui.img_beauty.path = isPair ? body : '';
    ui.node_hero.active = hero !== undefined;
    ui.node_beauty.active = beauty !== undefined;
    if (hero) {
      ui.lab_heroName.text = hero.name;
      ui.lab_heroBook.say('welfare_15', [HeroProxy.getBookStars(heroID)]);
      ui.lab_speciality.say(...specialityText(heroID));
      ui.list_speciality.show(specialities(heroID), (cell, kind) => {
        cell.ui.img_mark.path = attributeLooks[kind].icon;
        addTip(cell, `tip_${kind}`);
      });
    }
    if (beauty) {
      ui.lab_beautyName.text = beauty.name;
      // Names the hero linked to the beauty by `hero_id`, who need not be the hero shown beside
      // her.
      ui.lab_beautySkill.say('welfare_14', [HeroProxy.getHeroTemplate(beauty.hero_id)?.name ?? '']);
      ui.lab_charm.text = String(beauty.beauty_charm);
    }
  }
}
