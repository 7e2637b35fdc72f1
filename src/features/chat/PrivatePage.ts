/*
 * Shows the private messages with one partner, and a drawer to pick another. The partner and all
 * messages live in PrivateChatProxy; the page itself only remembers whether the drawer is open.
 * refresh reads the contacts, settles on a partner, marks that contact as read and then draws the
 * messages. Picking a contact in the drawer changes the partner in the proxy and refreshes the
 * page.
 */
import { clock } from '../../core/clock';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { run, to } from '../../engine/motion';
import { badge } from '../../widgets/badge';
import { clip, group, label, picture, skin } from '../../widgets/build';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tapArea } from '../../widgets/tapArea';
import { MessageCell, type MessageData } from './MessageCell';
import type { ChatPrivateInfo, PrivateMessage } from './PrivateChatProxy';

const contact = group(
  {
    img_row: skin('row', fillParent),
    img_chosen: skin('rowOwn', { ...fillParent, hidden: true }),
    img_talk: picture('icon/chat', { size: [40, 40], left: 16, centerY: 0 }),
    lab_name: label('item', '', { left: 70, top: 12, width: 240, align: 'start' }),
    lab_time: label('note', '', { left: 70, bottom: 10, align: 'start' }),
    badge: badge(),
  },
  { width: 330, height: 88 },
);
const sign = { usual: 0x7a5a40, chosen: 0xb8301f };

class ContactCell extends piece(contact) {
  show({ role_id: contact_rid, name, time }: ChatPrivateInfo, isChosen: boolean): void {
    const { ui } = this;
    ui.img_chosen.active = isChosen;
    ui.img_talk.tint = isChosen ? sign.chosen : sign.usual;
    ui.lab_name.text = name;
    ui.lab_time.text = clock.formatDate(time, phrase('chat_21'));
    // The reminder registered by PrivateChatProxy compares this contact_rid with its contacts, so
    // the key must have the same name there.
    ui.badge.watch('PrivateTargetChat', { contact_rid });
  }
}

const gold = 0xf6dc94;
/** Angles of the arrow beside the contact's name. */
const closedAngle = 90;
const openAngle = -90;

/**
 * The bar with the partner's name ends at 14 + 56 = 70. The messages and the drawer both start at
 * 76, so the open drawer covers the messages but not the bar with its arrow.
 */
const layout = group(
  {
    list_chatPrivate: list(MessageCell, {
      measured: true,
      startsAtEnd: true,
      gap: 8,
      padding: 20,
      ...fillParent,
      top: 76,
    }),
    mask_more: clip(
      {
        node_more: group(
          {
            img_more_paper: skin('sheet', fillParent),
            list_player: list(ContactCell, { columns: 2, gap: 12, padding: 12, ...fillParent }),
          },
          fillParent,
        ),
      },
      { ...fillParent, top: 76, hidden: true },
    ),
    node_target: group(
      {
        img_target: skin('toast', fillParent),
        lab_targetName: label('plate', '', { left: 28, width: 520, centerY: 0, align: 'start' }),
        btn_more: tapArea(fillParent, {
          img_more: picture('icon/arrow', {
            size: [36, 36],
            right: 40,
            centerY: 0,
            angle: closedAngle,
            flipped: true,
            upright: true,
            tint: gold,
          }),
        }),
        badge_more: badge('PrivateChat'),
      },
      { left: 24, right: 24, top: 14, height: 56 },
    ),
  },
  fillParent,
);

const slide = 0.2;

/** The messages of one contact, and a drawer with all contacts. */
export class PrivatePage extends piece(layout) {
  protected override changesWith = ['PrivateChatChange', 'BlackChange', 'ChatSwitched'] as const;
  protected override taps = this.onTaps({ btn_more: () => this.toggleDrawer() });
  private isDrawerOpen = false;

  constructor() {
    super();
    this.ui.list_chatPrivate.onOlder = () => void this.loadOlder();
  }

  /**
   * Closes the drawer along with the page, so that the messages are in view when the page comes
   * back.
   */
  protected override onDisable(): void {
    super.onDisable();
    this.toggleDrawer(false);
  }

  private async loadOlder(): Promise<void> {
    const { partner } = GameData.PrivateChatProxy;
    if (!partner) return;
    // The result only chooses the toast. The messages themselves are stored by the proxy's handler
    // for the history, which sends PrivateChatChange and so leads to a refresh.
    const hasMore = await this.whileValid(GameData.PrivateChatProxy.requestHistory(partner.rid));
    ports.toast(hasMore ? 'chat_10' : 'chat_16');
  }

  override refresh(): void {
    const { ui } = this;
    const { PrivateChatProxy } = GameData;
    const contacts = PrivateChatProxy.getContacts();
    const [first] = contacts;
    // The contacts are sorted with the latest first, so this picks the most recent one. Without
    // contacts the partner stays undefined, and the list of messages is empty.
    if (!PrivateChatProxy.partner && first) {
      PrivateChatProxy.partner = { rid: first.role_id, name: first.name };
    }
    const { partner } = PrivateChatProxy;
    ui.lab_targetName.text = partner?.name ?? '';
    ui.btn_more.active = contacts.length > 0;
    ui.list_player.show(contacts, (cell, each) => {
      cell.show(each, each.role_id === partner?.rid);
      cell.onTap = () => this.choose(each);
    });
    // This may send PrivateChatChange, to which the page itself listens. The proxy clears the mark
    // for new messages before sending, so the refresh that follows doesn't send it again.
    if (partner) PrivateChatProxy.read(partner.rid);
    const messages = partner ? PrivateChatProxy.getMessages(partner.rid) : [];
    ui.list_chatPrivate.show(messages, (cell, each, at) => {
      // At index 0 this is undefined, which makes the cell show the time above the first message.
      const before = messages[at - 1];
      cell.show(toMessageData(each), before && toMessageData(before));
    });
  }

  private choose({ role_id: rid, name }: ChatPrivateInfo): void {
    if (rid === GameData.PrivateChatProxy.partner?.rid) return;
    GameData.PrivateChatProxy.partner = { rid, name };
    this.toggleDrawer(false);
    // Setting the partner sends no event, so the page has to redraw itself.
    this.refresh();
  }

  /**
   * Without an argument it switches to the other state. A call for the present state does nothing,
   * so callers can close the drawer without asking whether it is open.
   */
  toggleDrawer(isOpen = !this.isDrawerOpen): void {
    if (isOpen === this.isDrawerOpen) return;
    this.isDrawerOpen = isOpen;
    const { mask_more: mask, node_more: drawer, img_more, list_player } = this.ui;
    img_more.angle = isOpen ? openAngle : closedAngle;
    mask.active = isOpen;
    if (!isOpen) return;
    list_player.scrollToIndex(0);
    const { y } = drawer;
    // Starts one full height away from its place and slides back; the mask cuts off what is
    // outside. Closing hides it at once, without motion.
    drawer.y = y + drawer.height;
    run(drawer.scope, to(drawer, slide, { y }));
  }
}

function toMessageData({ rid, time, content }: PrivateMessage): MessageData {
  const { userInfo } = GameData.UserProxy;
  // The player isn't among the contacts, so own messages find nothing here and take name, title
  // and portrait from the player's own data. Server and position are left out, which hides both
  // labels in the cell.
  const who = GameData.PrivateChatProxy.getPrivatePlayerInfo(rid);
  if (!who) {
    const { name, vipLevel: vip, title_id: title, lv, member_id: memberId } = userInfo;
    return { rid, time, content, name, vip, title, lv, memberId };
  }
  const { name, vip, title_id: title, lv, member_id: memberId } = who;
  return { rid, time, content, name, vip, title, lv, memberId };
}
