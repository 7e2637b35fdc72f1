import { GameData } from '../core/services';
import { int, raw, table } from '../core/table';
import { call, fade, type MotionHandle, moveBy, parallel, run } from '../engine/motion';
import { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { pictures } from '../engine/pictures';
import { memberHead, memberHeadAni, memberSmallBody } from '../game/paths';
import { type Part, type Place, part } from '../widgets/part';

const members = table('cfg_choose_head', {
  id: int,
  head: raw,
  anchor_x: int,
  anchor_y: int,
  anchor_x1: int,
  anchor_y1: int,
  figure: raw,
  head_frame: raw,
});
const ranks = table('cfg_lv', { lv: int, figure: raw, head: raw });
const titles = table('cfg_title', { title_id: int, figure: raw, head: raw });

export interface Look {
  memberId?: number;
  lv?: number;
  /** The worn title; 0 shows the clothes of the rank. */
  titleId?: number;
  /** Shows the clothes of the character selection instead. */
  isOffered?: boolean;
}

/** Size of the pictures, and the point where clothes and head meet, from the center. */
const frames = {
  large: { width: 300, height: 880, joint: { x: -2, y: 26 } },
  small: { width: 240, height: 316, joint: { x: 0, y: -50 } },
};

/** Duration and distance of each half of a slide. */
const slideSeconds = 0.18;
const slideWidth = 90;

/** The figure of a player: a face above the clothes of a rank or a title. */
export class PlayerFigure extends Node {
  private readonly figure = this.add(new Node());
  private readonly clothes = this.figure.add(new Picture());
  private readonly head = this.figure.add(new Picture());
  private slideMotion: MotionHandle | undefined;

  constructor(
    private readonly kind: keyof typeof frames,
    width: number = frames[kind].width,
  ) {
    super();
    // Head and clothes are joined at a point, which mirroring would separate.
    this.figure.isUpright = true;
    this.setSize(width, (width / frames[kind].width) * frames[kind].height);
  }

  /** By default, shows the player of this client. */
  show({ memberId, lv, titleId, isOffered = false }: Look = {}): void {
    const { userInfo } = GameData.UserProxy;
    const member = members.get(memberId ?? userInfo.member_id);
    if (!member) return;
    const title = titleId ?? (memberId === undefined ? userInfo.title_id : 0);
    const dress = titles.get(title) ?? ranks.get(lv ?? userInfo.lv);
    const isLarge = this.kind === 'large';
    this.head.setAnchor(
      isLarge ? member.anchor_x : member.anchor_x1,
      isLarge ? member.anchor_y : member.anchor_y1,
    );
    this.clothes.setAnchor(isLarge ? 0.496 : 0.5, isLarge ? 0.67 : 0.7);
    this.head.path = memberHead(member.head);
    const figure = isOffered ? member.figure : (dress?.figure ?? '');
    const bust = isOffered ? member.head_frame : (dress?.head ?? '');
    this.clothes.path = isLarge ? memberHeadAni(figure) : memberSmallBody(bust);
    void this.showWhenLoaded();
  }

  /** Moves the figure out to one side, and another one in from the other. `direction` is 1 or -1. */
  slideTo(look: Look, direction: number): void {
    const { figure } = this;
    this.slideMotion?.stop();
    this.resized();
    const slide = (opacity: number) =>
      parallel(moveBy(figure, slideSeconds, -slideWidth * direction, 0), fade(figure, slideSeconds, opacity));
    const replace = call(() => {
      this.show(look);
      figure.x += 2 * slideWidth * direction;
    });
    this.slideMotion = run(this.scope, slide(0), replace, slide(255));
  }

  /** Hides the figure until both pictures have loaded. */
  private async showWhenLoaded(): Promise<void> {
    const { figure, head, clothes } = this;
    const paths = [head.path, clothes.path];
    figure.visible = paths.every((path) => pictures.get(path));
    if (figure.visible) return;
    await pictures.loadAll(paths);
    if (head.path === paths[0] && clothes.path === paths[1]) figure.visible = true;
  }

  protected override resized(): void {
    const { width, joint } = frames[this.kind];
    const scale = this.width / width;
    this.figure.scale = scale;
    this.figure.setPosition(joint.x * scale, joint.y * scale);
  }
}

/** The height depends on the width. */
export const playerFigure = (kind: keyof typeof frames, where: Place = {}): Part<PlayerFigure> =>
  part(() => new PlayerFigure(kind, where.width), where);
