/*
 * Shows one lord in a dialog: figure, title, name, id and combat strength, then eight facts in two
 * columns. What is shown comes from two sources. The Lord in the params supplies name, id, member
 * and server, while the details that prepare requests supply the attributes and progress, which
 * refresh then reads back from PlayerProxy by the same rid. The caller passes title_id separately,
 * and it chooses the terrace, the title picture and the look of the figure.
 */
import { formatBriefly, intToRome } from '../../../core/numbers';
import { phrase } from '../../../core/phrases';
import { GameData } from '../../../core/services';
import { titlePath, vipPath } from '../../../game/paths';
import { playerFigure } from '../../../parts/PlayerFigure';
import { dialog } from '../../../ui/frames';
import { view } from '../../../ui/view';
import { clip, column, grid, group, label, picture, row, skin } from '../../../widgets/build';
import { halo } from '../../../widgets/halo';
import { fillParent } from '../../../widgets/part';
import type { Lord } from './ImperialProxy';
import { houses } from './tables';

const sign = (name: string, tint?: number) => picture(`icon/${name}`, { size: [38, 38], tint });
/**
 * The width is tied to the other sizes in a fact: a sign of 38, a gap of 10 and a text of 252 make
 * 300, which fits the row's 304. Longer texts get a second line.
 */
const words = () => label('item', '', { width: 252, lines: 2, align: 'start' });
/**
 * Shared by the eight facts, so that the columns line up. Two of them are 608 wide together, as
 * wide as the portrait above.
 */
const fact = { gap: 10, width: 304, height: 64 };
const amber = 0xa8701c;

const layout = dialog(
  'QVImperialPlayer',
  { title: 'Imperial_21', gap: 16 },
  {
    node_portrait: group(
      {
        img_terrace: picture('', { centerX: 0, top: -10 }),
        img_light: halo({ size: 400, centerX: 0, top: -10 }),
        node_figure: clip(
          { MemberBody: playerFigure('large', { width: 252, centerX: 0, top: 18 }) },
          { left: 0, right: 0, top: -10, bottom: -20 },
        ),
        img_title: picture('', { centerX: 0, bottom: -12 }),
      },
      { width: 608, height: 462 },
    ),
    node_who: column(
      {
        img_belt: skin('namePlate', fillParent),
        node_name: row({ lab_name: label('title', '', { maxWidth: 520 }), img_vip: picture() }, { gap: 14 }),
        lab_id: label('noteOnLacquer', '', { maxWidth: 560 }),
      },
      { width: 696, padding: [32, 10] },
    ),
    node_combat: row(
      {
        img_combat: picture('icon/fight', { size: [44, 44], tint: amber }),
        txt_combat: label('name', '', { maxWidth: 500 }),
      },
      { gap: 12 },
    ),
    grid_facts: grid(
      {
        node_force: row({ img_force: sign('sword-mark'), lab_force: words() }, fact),
        node_brains: row({ img_brains: sign('scroll-mark'), lab_brains: words() }, fact),
        node_politics: row({ img_politics: sign('seal-mark'), lab_politics: words() }, fact),
        node_charm: row({ img_charm: sign('lotus-mark'), lab_charm: words() }, fact),
        node_rank: row({ img_rank: sign('crown', amber), lab_rank: words() }, fact),
        node_exp: row({ img_exp: sign('star', amber), lab_exp: words() }, fact),
        node_intimacy: row({ img_intimacy: sign('heart', 0xc4392e), lab_intimacy: words() }, fact),
        node_chapter: row({ img_chapter: sign('campaign', 0x2f7a60), lab_chapter: words() }, fact),
      },
      { columns: 2 },
    ),
  },
);

export class QVImperialPlayer extends view('UI_ImperialPlayer', layout) {
  static async prepare({ player_data }: { player_data: Lord }): Promise<boolean> {
    const { rid, title } = player_data;
    // Resolves to true only if details came back. The server id goes along when the lord has a
    // title.
    return (await GameData.PlayerProxy.getDetails(rid, title?.server_id)) !== undefined;
  }

  override refresh(): void {
    const { ui } = this;
    const { ChapterProxy, LevelProxy, PlayerProxy, TitleProxy } = GameData;
    const { player_data: lord, title_id } = this.params;
    const player = PlayerProxy.getPlayer(lord.rid);
    // Without details there is nothing to fill in, so the labels keep their empty layout texts.
    if (!player) return;
    const { force, brains, politics, charm } = player;
    ui.img_terrace.path = `scene/terrace/${houses.all.find((house) => house.title_id === title_id)?.icon1}`;
    ui.MemberBody.show({ memberId: lord.member_id, titleId: title_id });
    ui.img_title.path = titlePath(TitleProxy.getTitleInfo(title_id)?.icon ?? '');
    // The number beside the name is the server id from the lord's title, or 0 without a title.
    ui.lab_name.say('Imperial_7', { name: lord.name, num: lord.title?.server_id ?? 0 });
    // Only a VIP level above 0 gets a picture. For level 0 the path is cleared, which also removes
    // one left from an earlier refresh.
    ui.img_vip.path = player.vip > 0 ? vipPath(player.vip) : '';
    ui.lab_id.say('userMain_14', { id: lord.rid });
    ui.txt_combat.say('Imperial_11', { num: player.battlevalue });
    ui.lab_force.say('Imperial_12', { num: force });
    ui.lab_brains.say('Imperial_13', { num: brains });
    ui.lab_politics.say('Imperial_14', { num: politics });
    ui.lab_charm.say('Imperial_15', { num: charm });
    // The rank is shown by its name from the level table, not as the bare level number, although
    // the parameter is called num.
    ui.lab_rank.say('Imperial_16', { num: LevelProxy.getLvConfig(player.lv).name });
    ui.lab_exp.say('Imperial_17', { num: formatBriefly(player.exp) });
    ui.lab_intimacy.say('Imperial_18', { num: player.intimacy });
    const chapter = ChapterProxy.getChapterByID(player.chapter)?.name ?? '';
    // This text is built in two steps: the chapter's name and the Roman numeral of its level are
    // first joined by one phrase, and the result then fills the num of Imperial_19. The key 1 is
    // the name of a placeholder in playermsg_6, not an index. An unknown chapter leaves its name
    // empty but still shows the numeral.
    const num = phrase('playermsg_6', { name: chapter, 1: intToRome(player.chapterLvId) });
    ui.lab_chapter.say('Imperial_19', { num });
  }
}
