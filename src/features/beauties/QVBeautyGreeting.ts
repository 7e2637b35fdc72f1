/*
 * Plays the outcome of a greeting as an announcement: the figure turns around into a second gown,
 * the beauty speaks and the gains fly up. The parameters come in two shapes, a 'random' one with
 * the server's result and an 'exact' one with just an id, and the getters hide that difference
 * from the rest. start sets the pictures and words, then opening begins the sound, the speech, the
 * gains and the turn, all on timings that overlap. Delayed steps are bound to the screen's scope.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { clipMotion } from '../../engine/clips';
import { backOut, call, type Motion, parallel, quadIn, run, sequence, to, wait } from '../../engine/motion';
import { time } from '../../engine/time';
import { MiracleType } from '../../game/miracleTypes';
import { beautyBody, beautyChangeBody } from '../../game/paths';
import { announcement } from '../../ui/announcement';
import { scene } from '../../ui/frames';
import { group, label, picture, row, skin } from '../../widgets/build';
import { appear } from '../../widgets/clips';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { use } from '../../widgets/piece';
import type { BeautyInfo } from './BeautyInfo';
import { Petals } from './Petals';
import { beautyTemplates } from './tables';

/**
 * Both gowns share this place and size, so one stands exactly over the other when they are
 * swapped.
 */
const figure = { size: [784, 1260] as [number, number], centerX: 0, centerY: -140 };

const layout = scene('QVUIBeautyGreeting', {
  img_room: picture('', { centerX: 0, centerY: 0 }),
  img_light: halo({ size: 860, centerX: 0, centerY: 250, opacity: 120 }),
  img_body: picture('', figure),
  img_changeBody: picture('', { ...figure, opacity: 0 }),
  node_petals: use(Petals, { centerX: 0, centerY: 0 }),
  node_chat: group(
    {
      img_bubble: skin('bubble', fillParent),
      img_tail: skin('bubbleTail', { centerX: 120, top: -27 }),
      lab_chat: label('story', '', { left: 40, centerY: -10, width: 600, lines: 3, align: 'start' }),
      node_name: row(
        { img_name: skin('plate', fillParent), lab_name: label('title', '', { maxWidth: 400 }) },
        { left: 20, top: -44, height: 76, padding: [64, 0] },
      ),
    },
    { left: 20, right: 20, bottom: 44, height: 160 },
  ),
});

/**
 * The turn starts at 0.9 and takes 0.2 + 0.3, so it ends at 1.4, just after the speech sets in at
 * 1.3. Both are over well before tapFrom, 2.5, unless these delays are raised.
 */
const changeDelay = 0.9;
const speechDelay = 1.3;
const gainInterval = 0.7;
const miracleBottom = 264;

/** Returns the pictures of a beauty's room and of both her gowns. */
export function picturesOf(id: number): readonly [room: string, body: string, changeBody: string] {
  // An id without a template is used as the icon itself. The list of beauties calls this too, to
  // load the same three pictures ahead, so a path changed here stays the same in both places.
  const icon = beautyTemplates.get(id)?.icon ?? id;
  return [`scene/chamber/${icon}`, beautyBody(icon), beautyChangeBody(icon)];
}

/** The result of a greeting: the beauty changes her gown and gains experience. */
export class QVBeautyGreeting extends announcement('UI_BeautyGreeting', layout, { tapFrom: 2.5 }) {
  private get id(): number {
    const { params } = this;
    return params.type === 'random' ? params.data.beauty_id : params.id;
  }

  /**
   * An 'exact' greeting carries no miracle count and therefore never counts as a miracle here.
   */
  private get isMiracle(): boolean {
    const { params } = this;
    return params.type === 'random' && params.data.miracle_times > 0;
  }

  private get beauty(): BeautyInfo {
    return GameData.BeautyProxy.getBeauty(this.id)!;
  }

  override start(): void {
    const { ui } = this;
    const [room, body, changeBody] = picturesOf(this.id);
    ui.img_room.path = room;
    ui.img_body.path = body;
    ui.img_changeBody.path = changeBody;
    ui.lab_name.text = this.beauty.template.name;
    ui.lab_chat.text = this.beauty.getChat();
    // Keeps the speech out of sight until its clip starts after speechDelay.
    ui.node_chat.opacity = 0;
  }

  protected override opening(): Motion {
    const { img_body, img_changeBody, node_chat } = this.ui;
    GameData.SoundProxy.playSound(this.beauty.template.music_id, this.scope);
    void run(this.scope, wait(speechDelay), clipMotion(node_chat, appear));
    this.showGains();
    // Turns the figure around to change the gown.
    img_changeBody.scaleX = 0;
    const swap = call(() => {
      img_body.opacity = 0;
      img_changeBody.opacity = 255;
    });
    const turn = [
      to(img_body, 0.2, { scaleX: 0 }, quadIn),
      swap,
      to(img_changeBody, 0.3, { scaleX: 1 }, backOut),
    ];
    // The turn waits inside the parallel motion, so the screen's own opening runs from the start
    // and isn't held up by the delay.
    return parallel(super.opening()!, sequence(wait(changeDelay), ...turn));
  }

  private showGains(): void {
    const { isMiracle } = this;
    const isCall = this.params.type === 'exact';
    const gains = [
      ['beauty_23', { exp: this.beauty.greetingExp }] as const,
      ...(isCall ? [['beauty_24'] as const] : []),
    ];
    // The gains fly as often as the miracle multiplies them, and once without a miracle, a config
    // or a value other than 0. With 3 the texts come at 0.7, 1.4 and 2.1; with 1 they come at 0.7
    // alone.
    const times = (isMiracle && GameData.MiracleProxy.getConfig(MiracleType.Wife)?.data) || 1;
    for (let n = 1; n <= times; n++) time.after(n * gainInterval, () => ports.flyTexts(gains), this.scope);
    const showMiracle = () => ports.open('UI_Miracle', { type: MiracleType.Wife, bottom: miracleBottom });
    if (isMiracle) time.after(0.8, showMiracle, this.scope);
  }
}
