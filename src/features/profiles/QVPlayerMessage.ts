/*
 * Lays out the profile dialog of a player and fills it from what the game's proxies hold. prepare
 * requests the details and decides whether the dialog opens at all. After that, refresh takes the
 * player synchronously from PlayerProxy by the same playerID, looks up the level, titles and
 * chapter, and writes the results into the widgets. The block and chat buttons run callbacks found
 * in PlayerProxy.actions, and the callback's answer decides whether the dialog closes.
 */
import { intToRome } from '../../core/numbers';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { sortBy } from '../../core/sort';
import { playerLvIcon, titlePath, vipPath } from '../../game/paths';
import { playerFigure } from '../../parts/PlayerFigure';
import { copyToClipBoard } from '../../ui/clipboard';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, column, group, label, picture, row, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { counter } from '../../widgets/counter';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import type { PlayerProxy } from './PlayerProxy';
import { chapters } from './tables';

const titleLayout = group(
  { img_title: picture('', { size: [281, 82], centerX: 0, top: 0 }) },
  { width: 299, height: 82 },
);
class TitleCell extends piece(titleLayout) {}

/**
 * These small builders give the four strength columns the same look, so a change here reaches
 * force, brains, politics and charm together.
 */
const sign = (name: string) => picture(`icon/${name}-mark`, { size: [44, 44] });
const kind = (key: string) => label('noteOnLacquer', key, { maxWidth: 150 });
const sum = () => counter('numberOnLacquer', { format: String, maxWidth: 140 });
const strength = { width: 168 };

const about = (key: string) => label('note', key);
const answer = (maxWidth = 190) => label('item', '', { maxWidth, align: 'start' });
const fact = { gap: 8, width: 296, height: 40 };
/** Names need a line of their own. */
const longFact = { ...fact, width: 600 };

/**
 * The nesting sets only the placement. refresh and taps reach a widget directly by its key, as in
 * ui.lab_name, however deep it lies, so keys have to stay unique in the whole tree and match their
 * uses below.
 */
const layout = dialog(
  'QVPlayerMessage',
  { title: 'userMain_13', gap: 14 },
  {
    node_portrait: group(
      {
        img_ground: picture('skin/portraitGround', { left: -26, top: -46 }),
        node_figure: clip(
          { MemberBody: playerFigure('large', { width: 260, left: 10, top: 0 }) },
          { left: 0, top: -22, bottom: -16, width: 300 },
        ),
        node_who: column(
          {
            node_name: row(
              { lab_name: label('name', '', { maxWidth: 210, lines: 2, height: 70 }), img_vip: picture() },
              { gap: 8 },
            ),
            node_lv: row(
              { img_lv: picture('', { size: [52, 52] }), lab_lv: label('heading', '', { maxWidth: 220 }) },
              { gap: 8 },
            ),
            node_worn: row(
              { img_worn: skin('plateSmall', fillParent), lab_worn: label('plate', '', { maxWidth: 190 }) },
              { padding: [50, 0], height: 52 },
            ),
            node_power: row(
              {
                img_power: picture('icon/fight', { size: [40, 40], tint: 0xa8701c }),
                lab_power: label('name', '', { maxWidth: 240 }),
              },
              { gap: 10 },
            ),
            lab_area: label('body'),
            node_id: row({ lab_id: label('body'), btn_copy: pictureButton('icon/copy') }, { gap: 2 }),
          },
          { right: 0, top: 22, width: 300, gap: 10 },
        ),
      },
      { width: 608, height: 414 },
    ),
    node_strength: group(
      {
        img_belt: skin('namePlate', fillParent),
        list_strength: row(
          {
            node_force: column(
              { img_force: sign('sword'), lab_forceName: kind('playermsg_9'), lab_force: sum() },
              strength,
            ),
            node_brains: column(
              { img_brains: sign('scroll'), lab_brainsName: kind('playermsg_10'), lab_brains: sum() },
              strength,
            ),
            node_politics: column(
              { img_politics: sign('seal'), lab_politicsName: kind('playermsg_11'), lab_politics: sum() },
              strength,
            ),
            node_charm: column(
              { img_charm: sign('lotus'), lab_charmName: kind('playermsg_12'), lab_charm: sum() },
              strength,
            ),
          },
          { centerX: 0, centerY: 0 },
        ),
      },
      { width: 696, height: 142 },
    ),
    node_facts: column({
      node_family: row({ lab_familyName: about('playermsg_13'), lab_family: answer(440) }, longFact),
      node_chapter: row({ lab_chapterName: about('playermsg_16'), lab_chapter: answer(440) }, longFact),
      node_sums: row(
        {
          node_exp: row({ lab_expName: about('playermsg_14'), lab_exp: answer() }, fact),
          node_intimacy: row({ lab_intimacyName: about('playermsg_15'), lab_intimacy: answer() }, fact),
        },
        { gap: 8 },
      ),
    }),
    list_title: list(TitleCell, { columns: 2, gap: 10, width: 608 }),
    node_buttons: row(
      {
        btn_block: button('playermsg_1', { kind: 'quiet', small: true, width: 180 }),
        btn_report: button('playermsg_2', { kind: 'quiet', small: true, width: 180 }),
        btn_chat: button('playermsg_19', { kind: 'secondary', small: true, width: 200 }),
      },
      { gap: 16 },
    ),
  },
);

export class QVPlayerMessage extends view('UI_PlayerMessage', layout) {
  /** Opens only after the profile has loaded. */
  static async prepare({ playerID }: { playerID: number }): Promise<boolean> {
    // An undefined result means that no such player could be loaded. The false returned then keeps
    // the dialog from opening, as the test with player 7 expects.
    return (await GameData.PlayerProxy.getDetails(playerID)) !== undefined;
  }

  protected override taps = this.onTaps({
    btn_copy: () => {
      void copyToClipBoard(String(this.params.playerID));
      ports.toast('copyBoard_1');
    },
    btn_block: () => this.act('block'),
    btn_report: () => ports.toast('common_1'),
    btn_chat: () => this.act('chat'),
  });

  override start(): void {
    this.ui.btn_copy.picture.setSize(32, 32).tint = 0x7a231d;
  }

  /**
   * Runs the named action with the player and closes the dialog if the answer is truthy. Actions
   * are optional: a missing one gives undefined through the optional call, and the dialog stays
   * open. An action may answer with a plain value or a promise, and Promise.resolve turns both
   * into the promise that whileValid takes.
   */
  private async act(name: keyof PlayerProxy['actions']): Promise<void> {
    const player = GameData.PlayerProxy.getPlayer(this.params.playerID);
    const closes =
      player && (await this.whileValid(Promise.resolve(GameData.PlayerProxy.actions[name]?.(player))));
    if (closes) this.close();
  }

  override refresh(): void {
    const { ui } = this;
    const { LevelProxy, PlayerProxy, TitleProxy, UserProxy } = GameData;
    // A showBtn of true hides the buttons, hence the local name. Leaving it out permits them.
    const { playerID, showBtn: hidesButtons } = this.params;
    const player = PlayerProxy.getPlayer(playerID);
    // Without a player the widgets keep what they showed before.
    if (!player) return;
    const { member_id: memberId, lv, title: titleId } = player;
    const worn = TitleProxy.getTitleInfo(titleId);
    ui.MemberBody.show({ memberId, lv, titleId });
    ui.lab_name.text = player.name;
    ui.img_vip.path = vipPath(player.vip);
    // The icon follows the lv of the level's config row, not the player's own lv, which serves
    // here as the key for the lookup.
    ui.img_lv.path = playerLvIcon(LevelProxy.getLvConfig(lv).lv);
    ui.lab_lv.text = LevelProxy.getLvConfig(lv).lv_name;
    // The plate disappears when no title is worn or the id has no info. The empty text below then
    // replaces the name left by an earlier refresh.
    ui.node_worn.active = worn !== undefined;
    ui.lab_worn.text = worn?.name1 ?? '';
    ui.lab_power.say('playermsg_7', [player.battlevalue]);
    ui.lab_area.say('chat_6', { num: player.server_id });
    ui.lab_id.say('userMain_14', { id: player.rid });
    ui.lab_force.show(player.force, { from: 0 });
    ui.lab_brains.show(player.brains, { from: 0 });
    ui.lab_politics.show(player.politics, { from: 0 });
    ui.lab_charm.show(player.charm, { from: 0 });
    if (player.family) ui.lab_family.text = player.family;
    else ui.lab_family.say('playermsg_17');
    ui.lab_exp.text = String(player.exp);
    ui.lab_intimacy.text = String(player.intimacy);
    // The chapter line needs both a chapter other than 0 and a name in the table. If either is
    // missing, the fallback text is shown.
    const chapter = chapters.get(player.chapter)?.name;
    if (player.chapter && chapter) {
      ui.lab_chapter.say('playermsg_18', [chapter, intToRome(player.chapterLvId)]);
    } else ui.lab_chapter.say('halvix_31');
    // flatMap drops ids without title info, because an empty array adds nothing to the result.
    // Three ids with one unknown give two cells.
    const held = player.titles.flatMap((id) => TitleProxy.getTitleInfo(id) ?? []);
    ui.list_title.active = held.length > 0;
    // Cells are 82 high and stand in two columns. One or two titles make one line, which fits into
    // 92. Three or four make two lines with a gap of 10, so 2 * 82 + 10 = 174 fits into 186. The
    // height doesn't grow further with more titles.
    ui.list_title.height = held.length > 2 ? 186 : 92;
    ui.list_title.show(
      sortBy(held, ({ type }) => type),
      (cell, { icon }) => {
        cell.ui.img_title.path = titlePath(icon);
      },
    );
    // Players get no buttons in their own profile, whatever the caller passed.
    const canAct = !hidesButtons && playerID !== UserProxy.userInfo.roleID;
    // Blocking and chatting also need a registered action, so a button without one stays hidden
    // instead of doing nothing when tapped. This is read at each refresh, so an action registered
    // later shows up with the next one.
    ui.btn_block.active = canAct && PlayerProxy.actions.block !== undefined;
    ui.btn_report.active = canAct;
    ui.btn_chat.active = canAct && PlayerProxy.actions.chat !== undefined;
    ui.node_buttons.active = canAct;
  }
}
