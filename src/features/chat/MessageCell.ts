/*
 * Draws one chat message of any channel, on the right for the player's own and on the left for
 * others. The layout is built once for each side, and the cell holds both, hidden at first.
 * MessageCell.show compares the sender with the player's id, decides about the time line, and
 * hands the data to the side that fits. That side fills in the sender and either the speech or a
 * marriage proposal, then sets its own height from the result, so measuring has to come last.
 */
import { clock } from '../../core/clock';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { vipPath } from '../../game/paths';
import { playerFigure } from '../../parts/PlayerFigure';
import { titleTag } from '../../parts/TitleTag';
import { column, cutout, group, label, picture, row, skin } from '../../widgets/build';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { tapArea } from '../../widgets/tapArea';
import { type Content, runsOf } from './content';
import { answerProposal } from './proposals';
import { ShareType } from './rules';

/** A message of any channel, as shown in its cell. */
export interface MessageData {
  readonly rid: number;
  readonly name: string;
  readonly time: number;
  readonly content: Content;
  readonly vip: number;
  readonly title: number;
  readonly lv: number;
  readonly memberId: number;
  /** Shown beside the name. */
  readonly server?: number;
  /**
   * An index into positions below: 0 gives 'clan_4' and 3 gives 'clan_7'.
   */
  readonly position?: number;
}

/** Names of the ranks in an alliance. */
const positions = ['clan_4', 'clan_5', 'clan_6', 'clan_7'];

/** A portrait and its message. The player's own are on the other side. */
const message = (isOwn: boolean) =>
  group(
    {
      btn_face: tapArea(
        { [isOwn ? 'right' : 'left']: 20, top: 4, width: 112, height: 116 },
        {
          mask_face: cutout(
            {
              img_ground: skin('inset', fillParent),
              MemberSmallBody: playerFigure('small', { width: 116, centerX: 0, top: 6 }),
            },
            { ...fillParent, shape: { radius: 16 } },
          ),
          img_frame: skin('portraitFrame', fillParent),
        },
      ),
      node_content: column(
        {
          img_speech: picture('', { ...fillParent, [isOwn ? 'left' : 'right']: 20 }),
          node_name: row(
            {
              lab_name: label('item', '', { maxWidth: 270 }),
              img_vip: picture('', { size: [64, 30] }),
              lab_server: label('note'),
              lab_position: label('note'),
            },
            { gap: 8 },
          ),
          node_title: titleTag(),
          lab_content: label('body', '', { maxWidth: 400, lines: 0, align: 'start' }),
        },
        { [isOwn ? 'right' : 'left']: 136, top: 0, padding: [40, 12], gap: 6, across: 'start' },
      ),
      btn_marriage: tapArea(
        { width: 480, height: 190 },
        {
          img_silk: picture('chat/silk', fillParent),
          img_light: picture('skin/halo', { left: -20, centerY: 0, size: [230, 230], opacity: 150 }),
          img_child: picture('', { left: 20, bottom: 12, size: [158, 198] }),
          lab_childName: label('plate', '', { left: 196, top: 26, maxWidth: 246, align: 'start' }),
          lab_identity: label('noteOnLacquer', '', { left: 196, top: 74, align: 'start' }),
          lab_attribute: label('numberOnLacquer', '', { left: 196, bottom: 26, align: 'start' }),
          img_single: picture('chat/single', { right: 20, bottom: 20 }),
        },
      ),
    },
    { width: 720, height: 160 },
  );

/**
 * Leaves room for the portrait beside a short text: the portrait starts at 4 and is 116 high, so
 * it ends at 120.
 */
const minHeight = 128;

/**
 * The screen that shows each kind of card. openCard looks up every type here except Common and
 * Marriage, so a new type needs an entry or an exception there.
 */
const cards = {
  [ShareType.Hero]: 'UI_ShareHero',
  [ShareType.Beauty]: 'UI_ShareBeauty',
  [ShareType.Child]: 'UI_ShareChild',
} as const;

/**
 * Returns the tap handler of a shared card, or undefined for plain text and proposals. The caller
 * also uses the result to tell whether the message is a card.
 */
function openCard(content: Content): (() => void) | undefined {
  if (content.type === ShareType.Common || content.type === ShareType.Marriage) return undefined;
  // The casts merge the screens into one for the type checker, which therefore doesn't check that
  // a screen fits its content. Only the table above ensures that.
  return () => ports.open(cards[content.type] as 'UI_ShareHero', { data: content as never });
}

const speechOf = (isOwn: boolean) =>
  class extends piece(message(isOwn)) {
    show(data: MessageData): void {
      const { ui } = this;
      const { content, memberId, lv, title, vip, server, position } = data;
      ui.MemberSmallBody.show({ memberId, lv, titleId: title });
      ui.btn_face.onTap = () => ports.open('UI_PlayerMessage', { playerID: data.rid });
      ui.lab_name.text = data.name;
      ui.img_vip.active = vip > 0;
      ui.img_vip.path = vip > 0 ? vipPath(vip) : '';
      ui.node_title.show(title);
      ui.lab_server.active = server !== undefined;
      if (server !== undefined) ui.lab_server.say('chat_6', { num: server });
      // A position outside the list gives undefined, like a missing one, and hides the label.
      const rank = position === undefined ? undefined : positions[position];
      ui.lab_position.active = rank !== undefined;
      if (rank) ui.lab_position.text = `(${phrase(rank)})`;

      const isProposal = content.type === ShareType.Marriage;
      const card = openCard(content);
      // Being a card comes before being the player's own: an own card gets 'speechCard' and is
      // flipped below, while own plain text gets 'speechOwn'.
      const kind = card ? 'speechCard' : isOwn ? 'speechOwn' : 'speech';
      ui.img_speech.active = !isProposal;
      ui.img_speech.path = `chat/${kind}`;
      // The picture of cards is drawn for messages of others.
      ui.img_speech.isFlipped = isOwn && card !== undefined;
      ui.lab_content.active = !isProposal;
      ui.lab_content.runs = runsOf(content);
      ui.btn_marriage.active = isProposal;
      if (isProposal) {
        const { suitor } = content;
        ui.img_child.path = suitor.getHead();
        ui.lab_childName.text = suitor.name;
        ui.lab_identity.text = suitor.identityName;
        ui.lab_attribute.text = String(suitor.attributeValue);
        ui.img_single.active = GameData.MarriageProxy.isShareOpen(suitor);
        ui.btn_marriage.onTap = () => answerProposal(suitor);
      }
      // Assigned even when undefined, so that a cell which showed a card before doesn't keep its
      // tap.
      this.onTap = card;
      // Read after the name, title and text are set, because the height of the column depends on
      // them.
      const { height } = ui.node_content;
      // Below the name and the optional title.
      ui.btn_marriage.pin({ [isOwn ? 'right' : 'left']: 154, top: height + 6 });
      // A proposal adds a gap of 6, the card's 190 and 10 below it. With a column of 100, a
      // proposal is 306 high, and plain text is raised to 128.
      this.height = isProposal ? height + 206 : Math.max(minHeight, height);
    }
  };
class OwnMessage extends speechOf(true) {}
class OtherMessage extends speechOf(false) {}

const layout = column(
  {
    node_time: row(
      { img_time: skin('pill', fillParent), lab_time: label('noteOnLacquer') },
      { padding: [20, 2], hidden: true },
    ),
    item_other: use(OtherMessage, { hidden: true }),
    item_own: use(OwnMessage, { hidden: true }),
  },
  { width: 720, gap: 12 },
);

/** In ms. After a longer pause, the time is shown between two messages. */
const longPause = 900_000;

/** A message, with the time above it after a long pause. */
export class MessageCell extends piece(layout) {
  show(data: MessageData, before: MessageData | undefined): void {
    const { ui } = this;
    const isOwn = data.rid === GameData.UserProxy.userInfo.roleID;
    // The first message has none before it and gets a time. A pause of exactly 15 minutes doesn't
    // count as long; one of 16 minutes does.
    ui.node_time.active = !before || data.time - before.time > longPause;
    const isToday = clock.deltaDay(0, data.time) === 0;
    ui.lab_time.text = clock.formatDate(data.time, isToday ? 'HH:mm' : phrase('chat_21'));
    ui.item_own.active = isOwn;
    ui.item_other.active = !isOwn;
    // Only the visible side is filled. The hidden one may still hold an earlier message.
    (isOwn ? ui.item_own : ui.item_other).show(data);
  }
}
