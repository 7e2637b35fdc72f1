import { formatDuration } from '../../../core/clock';
import { phrase, type Text } from '../../../core/phrases';
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { setDisabled } from '../../../engine/grey';
import { time } from '../../../engine/time';
import { ModuleID } from '../../../game/modules';
import { cabinetEventImg } from '../../../game/paths';
import { fullScreen } from '../../../ui/frames';
import { view } from '../../../ui/view';
import { badge } from '../../../widgets/badge';
import { bubble } from '../../../widgets/bubble';
import { clip, column, group, label, picture, row, skin } from '../../../widgets/build';
import { pictureButton } from '../../../widgets/button';
import { halo } from '../../../widgets/halo';
import { list } from '../../../widgets/list';
import { fillParent } from '../../../widgets/part';
import { piece } from '../../../widgets/piece';
import { tones } from '../../../widgets/roles';
import type { CabinetEventStatusInfo } from './CabinetProxy';
import { kindFlag, kindName, kindShortName, sizes } from './looks';
import { seatsPerMatter } from './rules';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_Cabinet: object;
    UI_CabinetInEvent: { event_id: number };
  }
}

const words = { width: 330, align: 'start' } as const;

const matterLayout = group(
  {
    img_paper: skin('row', fillParent),
    node_picture: clip(
      { img_matter: picture('', { size: [248, 196], centerX: 0, bottom: 0 }) },
      { left: 8, top: 8, width: 248, height: 188, shape: { radius: 12 } },
    ),
    img_frame: skin('frame-4', { left: 6, top: 6, width: 252, height: 192 }),
    img_kind: picture('', { size: [52, 61], left: 18, top: -4 }),
    lab_kind: label('captionOverPicture', '', { left: 78, top: 14, width: 170, align: 'start' }),
    node_reward: group(
      {
        img_shine: halo({ size: 180, centerX: 0, centerY: 0 }),
        btn_reward: pictureButton('image/vamdo/items/11', { centerX: 0, centerY: 0 }),
        badge_reward: badge(),
      },
      { width: 84, height: 84, right: 14, centerY: 0, hidden: true },
    ),
    node_words: column(
      {
        lab_name: label('item', '', { ...words, lines: 2 }),
        lab_calls: label('note', '', words),
        node_state: row({ lab_seats: label('note'), lab_state: label('note') }, { gap: 20 }),
        lab_clock: label('note', '', words),
      },
      { left: 274, centerY: 0, across: 'start', gap: 4 },
    ),
    btn_enter: pictureButton('skin/arrow', { right: 14, centerY: 0 }),
  },
  { width: 688, height: 204 },
);

/** Time left in the current phase. */
function timeLeft(): Text {
  const { phase, left } = GameData.CabinetProxy.now;
  const phrases = { over: 'cabinet_11', dispatch: 'cabinet_3', counting: 'cabinet_67', award: 'cabinet_10' };
  return [phrases[phase], [formatDuration(left)]];
}

class Matter extends piece(matterLayout) {
  show(info: CabinetEventStatusInfo): void {
    const { ui } = this;
    const { event, event_id, canClaim } = info;
    const { name, frame } = sizes[event.event_type]!;
    const kind = event.attribute_type;
    ui.img_matter.path = cabinetEventImg(kind);
    ui.img_frame.path = frame;
    ui.img_kind.path = kindFlag(kind);
    ui.lab_kind.say(kindShortName(kind));
    ui.lab_name.say('cabinet_2', [event.name, phrase(name)]);
    ui.lab_calls.say('cabinet_4', [phrase(kindName(kind))]);
    ui.lab_seats.say('cabinet_44', [seatsPerMatter() - info.idle_seat, seatsPerMatter()]);
    ui.lab_state.say(info.is_dispatch ? 'cabinet_5' : 'cabinet_6');
    ui.lab_state.color = info.is_dispatch ? tones.good : '#7A5A40';
    ui.lab_clock.say(...timeLeft());
    ui.node_reward.active = canClaim;
    ui.badge_reward.watch('CabinetWillReward', { event_id });
    ui.btn_enter.active = !canClaim;
    setDisabled(ui.btn_enter, GameData.CabinetProxy.now.phase === 'over');
  }
}

const layout = fullScreen(
  'QVCabinet',
  { title: 'city_15', background: 'scene/council', help: ModuleID.Cabinet },
  {
    img_ministers: picture('scene/council/ministers', { right: 14, top: 254 }),
    img_sovereign: picture('scene/council/sovereign', { left: 4, top: 106, size: [298, 270] }),
    node_intro: bubble(
      { lab_intro: label('body', '', { width: 340, lines: 0, align: 'start' }) },
      { tail: -90, right: 16, top: 114, padding: [24, 12] },
    ),
    list_event: list(Matter, { gap: 14, padding: 14, left: 0, right: 0, top: 382, bottom: 0 }),
  },
);

export class QVCabinet extends view('UI_Cabinet', layout) {
  static prepare(): Promise<boolean> {
    return GameData.CabinetProxy.requestEventList();
  }

  protected override changesWith = [
    'S2C_NEIGE_GET_EVENT_LIST',
    'S2C_NEIGE_GET_EVENT_DATA',
    'S2C_NEIGE_DISPATCH',
    'S2C_NEIGE_GET_REWARD',
  ] as const;

  override start(): void {
    time.every(1, this.changed, this.scope);
  }

  override refresh(): void {
    const infos = GameData.CabinetProxy.getEventStatusInfos();
    this.ui.lab_intro.say('cabinet_42', [infos.length]);
    this.ui.list_event.show(infos, (cell, info) => {
      const enter = () => this.openMatter(info.event_id);
      cell.show(info);
      cell.onTap = enter;
      cell.ui.btn_enter.onTap = enter;
      cell.ui.btn_reward.onTap = enter;
    });
  }

  private openMatter(event_id: number): void {
    const { phase } = GameData.CabinetProxy.now;
    if (phase === 'counting') ports.toast('cabinet_68');
    else if (phase !== 'over') ports.open('UI_CabinetInEvent', { event_id });
  }
}
