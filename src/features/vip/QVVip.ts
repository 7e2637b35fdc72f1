import { type AttributeType, attributeLooks, attributeNames } from '../../core/attributes';
import { language } from '../../core/language';
import { beautyBody, heroPath, imgFilePath } from '../../core/paths';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { vipLevels } from '../../core/vip';
import { vipPage } from '../../core/welfare';
import { itemGrid } from '../../parts/itemGrid';
import { welfarePages } from '../../parts/welfarePages';
import { addTip } from '../../ui/feedback/Tip';
import { footer } from '../../ui/frames';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { halo } from '../../widgets/halo';
import { whole } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { several } from '../../widgets/several';

const act = { centerX: 0, bottom: 18, width: 400 };
const line = { width: 252, lines: 2 };
const chamber = (who: string) => imgFilePath(`vamdo/welfare/vip/${who}`);

const mark = group(
  { img_mark: picture('', { size: [44, 44], centerX: 0, centerY: 0 }) },
  { width: 52, height: 52 },
);
class Speciality extends piece(mark) {}

const layout = group(
  {
    img_bg: picture('', { centerX: 0, top: 0 }),
    img_light: halo({ size: 780, centerX: -96, top: 0 }),
    img_person: picture('', { size: [504, 810], centerX: -96, top: 44 }),
    img_hero: picture('', { size: [436, 700], centerX: -256, top: 120 }),
    img_beauty: picture('', { size: [436, 700], centerX: -78, top: 120 }),
    img_vip: picture('', { right: 0, top: 18 }),
    node_notes: column(
      {
        node_hero: column(
          {
            img_heroPaper: skin('strip', whole),
            lab_heroName: label('name', '', line),
            lab_heroBook: label('body', '', line),
            lab_speciality: label('body', '', line),
            list_speciality: several(Speciality, { gap: 6 }),
          },
          { padding: [16, 20], gap: 8 },
        ),
        node_beauty: column(
          {
            img_beautyPaper: skin('strip', whole),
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
    node_gift: group(
      {
        img_cushion: picture('task/cushion', { size: [704, 190], centerX: 0, top: 10 }),
        list_gift: itemGrid({ columns: 6, cell: 104, centerX: 0, top: 18 }),
        lab_tip: label('noteOnLacquer', '', { centerX: 0, top: 128, width: 620, lines: 2 }),
      },
      { left: 0, right: 0, bottom: 126, height: 190 },
    ),
    node_foot: footer({
      btn_recharge: button('welfare_2', act),
      btn_collect: button('achievement_130', act),
      btn_collected: button('achievement_127', { kind: 'quiet', ...act }),
    }),
  },
  whole,
);

/** The gift of a VIP level, and who comes with it. */
export class QVVip extends piece(layout) {
  private level = 2;

  protected override changesWith = [
    'VipChange',
    'S2C_VIP_GET_GIFT_STATUS',
    'S2C_VIP_COLLECT_GIFT',
    'UserLvChange',
  ] as const;
  protected override taps = this.onTaps({
    btn_recharge: () => this.recharge(),
    btn_collect: () => void GameData.VipProxy.requestCollectGift(this.level, this.ui.btn_collect),
    btn_collected: () => ports.toast('welfare_7'),
  });

  show(level: number): void {
    this.level = level;
    this.refresh();
  }

  override refresh(): void {
    const { ui, level } = this;
    const info = GameData.VipProxy.getVipInfo(level);
    if (!info) return;
    const { hero_id, beauty_id, rewards } = info;
    const isPair = hero_id > 0 && beauty_id > 0;
    const hero = GameData.HeroProxy.getHeroTemplate(hero_id);
    const beauty = GameData.BeautyProxy.getBeautyTemplate(beauty_id);
    const heroBody = hero ? heroPath(hero.icon) : '';
    const body = beauty ? beautyBody(beauty.icon) : '';
    ui.img_bg.path = chamber(beauty ? 'vip_woman' : 'vip_man');
    ui.img_person.path = isPair ? '' : body || heroBody;
    ui.img_hero.path = isPair ? heroBody : '';
    ui.img_beauty.path = isPair ? body : '';
    ui.img_vip.path = chamber(`vip.plist/vip_${level}`);
    ui.node_hero.active = hero !== undefined;
    ui.node_beauty.active = beauty !== undefined;
    if (hero) this.describeHero(hero_id, hero.name, hero.speciality_icon1 as AttributeType[]);
    if (beauty) {
      ui.lab_beautyName.text = beauty.name;
      ui.lab_beautySkill.say('welfare_14', [GameData.HeroProxy.getHeroTemplate(beauty.hero_id)?.name ?? '']);
      ui.lab_charm.text = String(beauty.beauty_charm);
    }
    const { VipProxy, UserProxy } = GameData;
    const isReached = UserProxy.userInfo.vipLevel >= level;
    const isCollected = VipProxy.isVipGifted(level);
    ui.list_gift.show(rewards, { opensDetail: true, isCalling: isReached && !isCollected });
    ui.btn_recharge.active = !isReached;
    ui.btn_collect.active = isReached && !isCollected;
    ui.btn_collected.active = isReached && isCollected;
    this.showHint();
  }

  private describeHero(id: number, name: string, specialities: AttributeType[]): void {
    const { ui } = this;
    ui.lab_heroName.text = name;
    ui.lab_heroBook.say('welfare_15', [GameData.HeroProxy.getBookStars(id)]);
    const names = specialities.map((kind) => phrase(`attribute_short_${attributeNames[kind]}`));
    if (names.length < 4) ui.lab_speciality.say('halvix_81', [names.join(language.comma)]);
    else ui.lab_speciality.say('halvix_82');
    ui.list_speciality.show(specialities, (cell, kind) => {
      cell.ui.img_mark.path = attributeLooks[kind].icon;
      addTip(cell, `tip_${kind}`);
    });
  }

  /** What is missing for the gift: experience, where the level can be earned by it, and a rank. */
  private showHint(): void {
    const { level } = this;
    const { lab_tip } = this.ui;
    const { vipLevel, vipExp, lv } = GameData.UserProxy.userInfo;
    const { vip_exp = 0, get_lv = 1 } = GameData.VipProxy.getVipInfo(level) ?? {};
    const missing = vip_exp - vipExp;
    const rank = GameData.LevelProxy.getLvConfig(get_lv).name;
    const isNext = vipLevel < level && level === Math.max(2, vipLevel + 1) && missing > 0;
    const isTooLow = lv < get_lv;
    lab_tip.active = isNext || isTooLow;
    if (isNext && isTooLow) lab_tip.say('welfare_21', [level, missing, rank]);
    else if (isNext) lab_tip.say('welfare_10', [level, missing]);
    else if (isTooLow) lab_tip.say('welfare_22', [rank]);
  }

  /** The way back from there leads to this page. */
  private recharge(): void {
    const viewMode = vipPage(this.level);
    ports.open('UI_Recharge', { backHandler: () => ports.open('UI_Welfare', { viewMode }) });
  }
}

/** The levels that have a page, as far as there is a gift. */
const levels = { first: 2, last: 13 };
/** Gifts that were taken stand behind all others. */
const behind = 1000;

for (let level = levels.first; level <= levels.last; level++) {
  welfarePages.push({
    viewMode: vipPage(level),
    tab: 'welfare_6',
    tabValues: [level],
    title: 'welfare_23',
    picture: 'welfare.plist/vip_bt',
    badge: { type: 'WelfareVip', params: { vipLevel: level } },
    order: () => level + (GameData.VipProxy.isVipGifted(level) ? behind : 0),
    isOffered: () => GameConfig.EnableRecharge && vipLevels.get(level) !== undefined,
    show: (pages) => pages.show('vipNode', () => new QVVip()).show(level),
  });
}
