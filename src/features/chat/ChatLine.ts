/*
 * Shows one line with the sender and text of the newest message, and adds itself to the main
 * scene. It keeps no message of its own: each refresh asks the ChatProxy again.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { addToMainScene } from '../../parts/entrances';
import { badge } from '../../widgets/badge';
import { group, label, picture, row, skin } from '../../widgets/build';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { ChatType } from './rules';

const layout = group(
  {
    img_ground: skin('toast', fillParent),
    img_sign: picture('icon/chat', { size: [32, 32], left: 20, centerY: 0, tint: 0xf6dc94 }),
    node_words: row(
      {
        lab_playerName: label('noteOnLacquer', '', { maxWidth: 200, align: 'start', color: '#F6DC94' }),
        lab_chat: label('noteOnLacquer', '', {
          maxWidth: 372,
          align: 'start',
          color: '#FFF3D6',
          mayBeCut: true,
        }),
      },
      { left: 64, centerY: 0, gap: 10 },
    ),
    badge: badge('PrivateChat'),
  },
  { height: 48 },
);

/** The latest message of the server's channel, above the menu. A tap opens the chat. */
class ChatLine extends piece(layout) {
  /**
   * Blocking matters too, since `getNewest` skips blocked players: the line must then fall back to
   * an older message.
   */
  protected override changesWith = ['ChatChange', 'BlackChange'] as const;

  constructor() {
    super();
    this.onTap = () => ports.open('UI_Chat', { type: ChatType.Nomal });
  }

  /**
   * Without a message, the name is hidden and the text emptied, so nothing remains of a message
   * that no longer counts.
   */
  override refresh(): void {
    const { ui } = this;
    const newest = GameData.ChatProxy.getNewest(ChatType.Nomal);
    ui.lab_playerName.active = newest !== undefined;
    if (newest) ui.lab_playerName.say('chat_17', [newest.name]);
    ui.lab_chat.runs = newest?.runs ?? [];
  }
}

addToMainScene('strips', { node: 'btn_chat', make: () => new ChatLine() });
