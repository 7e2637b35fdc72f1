/*
 * Shows the chat screen: one page for each channel, with a shared footer for writing. The channel
 * on display is kept in ChatProxy.shown, not here; a tab only tells the proxy, and refresh then
 * brings tabs, pages, costs and notice in line with it. Pages and lists are found by using the
 * channel as an index, so their order must match the values of ChatType. Private messages are
 * drawn by PrivatePage, while this screen still sends them. Sending runs through checks, delivery
 * by the proxy, and a scroll to the end.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { sanitizeLine } from '../../core/texts';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { group, label, row, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { input } from '../../widgets/input';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { use } from '../../widgets/piece';
import { runningText } from '../../widgets/runningText';
import { tabs } from '../../widgets/tabs';
import type { ChatInfo } from './ChatProxy';
import { MessageCell, type MessageData } from './MessageCell';
import { PrivatePage } from './PrivatePage';
import { ChatType, channelRules, writeText } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_Chat: { type?: ChatType };
  }
}

const emptyText = { empty: 'chat_26', emptyRole: 'overPicture' } as const;
/**
 * A function, because each of the three channels needs a list of its own.
 */
const messages = () =>
  list(MessageCell, { measured: true, startsAtEnd: true, gap: 8, padding: 20, ...emptyText, ...fillParent });
/**
 * The bottom of 172 is the height of the footer, so the messages end where it begins.
 */
const page = { left: 0, right: 0, top: 218, bottom: 172, hidden: true };

/**
 * The alliance page starts lower than the others, at 278, to leave room for the notice, which ends
 * at 226 + 48 = 274.
 */
const layout = fullScreen(
  'QVUIChat',
  { title: 'chat_4', background: 'scene/teahouse' },
  {
    tab_type: tabs(['chat_1', 'chat_2', 'chat_3', 'chat_19'], { top: 122, centerX: 0 }),
    node_common: group({ list_chatCommon: messages() }, page),
    node_family: group({ list_chatFamily: messages() }, { ...page, top: 278 }),
    node_world: group({ list_chatWorld: messages() }, page),
    node_private: use(PrivatePage, page),
    node_notice: group(
      {
        img_notice: skin('toast', fillParent),
        lab_notice: runningText('noteOnLacquer', { left: 24, right: 24, top: 0, bottom: 0 }),
      },
      { left: 36, right: 36, top: 226, height: 48, hidden: true },
    ),
    node_shield: row(
      { img_shield: skin('namePlate', fillParent), lab_shield: label('plate', 'setting_38') },
      { centerX: 0, centerY: 0, padding: [32, 12], hidden: true },
    ),
    node_input: group(
      {
        img_footer: skin('footer', fillParent),
        lab_hint: label('noteOnLacquer', 'chat_12', { left: 28, top: 16, align: 'start', maxWidth: 390 }),
        lab_costItemNum: label('noteOnLacquer', '', {
          left: 28,
          top: 16,
          align: 'start',
          maxWidth: 390,
          hidden: true,
        }),
        lab_limit: label('noteOnLacquer', '', { right: 210, top: 16, align: 'end' }),
        btn_share: pictureButton('skin/sideIcon', { sign: 'share', left: 24, bottom: 28 }),
        btn_black: pictureButton('skin/sideIcon', { sign: 'mute', left: 100, bottom: 28 }),
        input_content: input('chat_11', { left: 180, right: 206, bottom: 28 }),
        btn_sent: button('chat_15', { right: 24, bottom: 24, width: 164 }),
      },
      { left: 0, right: 0, bottom: 0, height: 172 },
    ),
  },
);

const withinLimit = '#CDBE78';
const beyondLimit = '#FF9A7E';

/** The channels of the server, the alliance and all servers, and private messages. */
export class QVChat extends view('UI_Chat', layout) {
  /** The announcement that is shown. */
  private notice: string | undefined;

  /**
   * Item changes belong here because the footer shows how many of the items needed for writing the
   * player has.
   */
  protected override changesWith = [
    'ChatChange',
    'ClanChange',
    'ChatSwitched',
    'BlackChange',
    'PrivateChatChange',
    'S2C_MARRIAGE_GET_CHILD_STATUS',
    'ItemChange',
    'VipChange',
  ] as const;
  protected override on = { S2C_FORBID_CHAT: () => this.close() };
  protected override taps = this.onTaps({
    btn_sent: () => void this.send(),
    btn_share: () => this.canSpeak() && ports.open('UI_Share'),
    btn_black: () => ports.open('UI_BlackList'),
  });

  /**
   * In the order of the tabs, since refresh compares the index of each page with the channel.
   */
  private get pages() {
    const { node_common, node_family, node_world, node_private } = this.ui;
    return [node_common, node_family, node_world, node_private];
  }
  /**
   * Private messages have no entry, so looking up that channel gives undefined. showWords and send
   * both count on this.
   */
  private get lists() {
    const { list_chatCommon, list_chatFamily, list_chatWorld } = this.ui;
    return [list_chatCommon, list_chatFamily, list_chatWorld];
  }

  override start(): void {
    const { ui } = this;
    ui.tab_type.onSelect = (channel) => GameData.ChatProxy.show(channel as ChatType);
    ui.tab_type.badge(ChatType.Private).watch('PrivateChat');
    ui.input_content.onChange = () => this.updateCounter();
    for (const [channel, list] of this.lists.entries()) {
      list.onOlder = () => void this.loadOlder(channel as ChatType);
    }
    // Without a channel from the caller, the screen opens on ChatType.Nomal.
    GameData.ChatProxy.show(this.params.type ?? ChatType.Nomal);
  }

  private async loadOlder(channel: ChatType): Promise<void> {
    const hasMore = await this.whileValid(GameData.ChatProxy.requestHistory(channel));
    ports.toast(hasMore ? 'chat_10' : 'chat_16');
  }

  override refresh(): void {
    const { ui } = this;
    const { ChatProxy, PrivateChatProxy, ClanProxy, ItemProxy } = GameData;
    const { shown } = ChatProxy;
    const isPrivate = shown === ChatType.Private;
    ui.tab_type.showTab(ChatType.Family, ClanProxy.clanID !== 0);
    // The partner needn't be a contact yet, so the tab also stays while private messages are on
    // display, even with no contacts.
    ui.tab_type.showTab(ChatType.Private, isPrivate || PrivateChatProxy.getContacts().length > 0);
    ui.tab_type.select(shown);
    // ChatType.World is left out of this test and its page is always shown. For any other channel
    // that is off, no page is active and the shield is shown instead.
    const isOff = shown !== ChatType.World && !ChatProxy.isOn(shown);
    for (const [channel, page] of this.pages.entries()) page.active = channel === shown && !isOff;
    ui.node_shield.active = isOff;
    // Only dims the button, which can still be tapped; send checks again whether the player may
    // write.
    ui.btn_sent.opacity = ChatProxy.canSpeak(shown, false) ? 255 : 150;

    // An id of 0 means that writing is free. The cost and the hint occupy the same place in the
    // footer, so they depend on opposite conditions.
    const { price } = channelRules(shown);
    ui.lab_costItemNum.active = price.id > 0;
    ui.lab_hint.active = price.id === 0;
    // Shows why the player can't write here, before the text is typed.
    ui.lab_hint.say(...(ChatProxy.unmetRequirement(shown) ?? (['chat_12'] as const)));
    const costs = { name: ItemProxy.getItemName(price.id), num: ItemProxy.getItemCount(price.id) };
    ui.lab_costItemNum.say('chat_5', costs);
    this.updateCounter();
    if (shown === ChatType.Family) ChatProxy.openAlliance();
    this.showNotice();
    // PrivatePage listens to its own events and refreshes itself.
    if (!isPrivate) this.showWords(shown);
  }

  private showWords(channel: ChatType): void {
    const words = GameData.ChatProxy.getWords(channel);
    this.lists[channel]?.show(words, (cell, word, at) => {
      const before = words[at - 1];
      cell.show(toMessageData(channel, word), before && toMessageData(channel, before));
    });
  }

  /** Shows the latest announcement to the alliance above its messages. */
  private showNotice(): void {
    const { node_notice, lab_notice } = this.ui;
    const { shown } = GameData.ChatProxy;
    const notice = shown === ChatType.Family ? GameData.ChatProxy.getNotice() : undefined;
    node_notice.active = notice !== undefined;
    // refresh runs after many kinds of change. Stopping here lets an unchanged notice run on
    // instead of starting over.
    if (notice === this.notice) return;
    // Has to be set before runNotice, whose loop goes on only while this field holds the same
    // text.
    this.notice = notice;
    if (notice === undefined) return;
    lab_notice.caption.say('chat_18', [notice]);
    void this.runNotice(notice);
  }

  private async runNotice(notice: string): Promise<void> {
    const { lab_notice } = this.ui;
    if (lab_notice.rest()) return;
    // The condition does all the work: each pass waits for one run of the text. Once another
    // notice is shown, or none, the loop for the old one ends after its current run.
    while (this.notice === notice && (await lab_notice.run()));
  }

  /** Shows the length of the input, and its limit. */
  private updateCounter(): void {
    // This counts UTF-16 units, as send does, so some emoji count as two or more. With a limit of
    // 50, a text of 50 keeps the usual colour and one of 51 changes it.
    const { length } = this.ui.input_content.text;
    const { maxLength } = channelRules(GameData.ChatProxy.shown);
    this.ui.lab_limit.text = `${length}/${maxLength}`;
    this.ui.lab_limit.color = length > maxLength ? beyondLimit : withinLimit;
  }

  private canSpeak(): boolean {
    return GameData.ChatProxy.canSpeak(GameData.ChatProxy.shown);
  }

  private async send(): Promise<void> {
    // Read once, before the wait below, so the list that scrolls at the end is that of the channel
    // in which sending began, even if the player has switched tabs meanwhile.
    const { shown } = GameData.ChatProxy;
    const { input_content: input, node_private } = this.ui;
    const { text } = input;
    if (!this.canSpeak()) return;
    const isTooLong = text.length > channelRules(shown).maxLength;
    // The first fault found is the one reported. Three spaces aren't empty and are within the
    // limit, but nothing is left after trimming, which gives 'chat_13'.
    const fault =
      text === ''
        ? 'chat_8'
        : isTooLong
          ? 'chat_7'
          : sanitizeLine(text).trim() === ''
            ? 'chat_13'
            : undefined;
    if (fault) {
      ports.toast(fault);
      return;
    }
    // Private messages go out as typed; the other channels get the form made by writeText.
    const content = shown === ChatType.Private ? text : writeText(text);
    // If delivery fails, the input keeps its text, so the player can try again without retyping.
    if (!(await this.whileValid(GameData.ChatProxy.deliver(content)))) return;
    // An open drawer would cover the message just sent.
    node_private.toggleDrawer(false);
    // Shows the player's message, even if older ones were on the screen.
    const list = this.lists[shown] ?? node_private.ui.list_chatPrivate;
    // Passes a function rather than a number, so the end of the list is worked out when the list
    // asks for it.
    list.scrollTo(() => list.maximum, 0.5);
    // Keeps text typed while the message was being sent.
    if (input.text === text) input.text = '';
    this.updateCounter();
  }
}

/**
 * Server and position are passed on only in the channel where they matter, because the cell shows
 * whichever it receives. A word of the alliance gets a rank but no server, and one in
 * ChatType.World the reverse.
 */
const toMessageData = (channel: ChatType, word: ChatInfo): MessageData => ({
  rid: word.id,
  name: word.name,
  time: word.time,
  content: word.content,
  vip: word.vip,
  title: word.title,
  lv: word.lv,
  memberId: word.member_id,
  server: channel === ChatType.World ? word.serverID : undefined,
  position: channel === ChatType.Family ? word.position : undefined,
});
