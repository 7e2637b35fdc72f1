import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { fade, run } from '../../engine/motion';
import type { Node } from '../../engine/node';
import { pictures } from '../../engine/pictures';
import { readMarkup } from '../../engine/text/markup';
import { playerFigure } from '../../parts/PlayerFigure';
import { overlay } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, fillColor, group, picture } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fillParent, type Place } from '../../widgets/part';
import { use } from '../../widgets/piece';
import { openingDrama } from './DramaProxy';
import { Speech } from './Speech';
import { type DramaLine, none } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_GameDrama: {
      dramaGroup: number;
      /** A story of the campaign, shown above the map of its chapter. */
      dramaIsChapter?: boolean;
    };
  }
}

const backdrop: Place = { centerX: 0, centerY: 0, hidden: true };

const layout = overlay('QVUIDrama', {
  img_bg: fillColor(0x1a0c08, { ...fillParent, alpha: 0.66 }),
  img_map: picture('', backdrop),
  img_scene: picture('', backdrop),
  img_dark: fillColor(0x0c0504, { ...fillParent, opacity: 0 }),
  node_lookout: group(
    {
      img_light: picture('scene/lookout/light', { centerX: 40, bottom: 330 }),
      img_hill: picture('', { centerX: 0, bottom: 0 }),
      img_branch: picture('scene/lookout/branch', { centerX: 0, top: 0 }),
    },
    fillParent,
  ),
  node_stage: clip(
    {
      node_myBody: playerFigure('large', { width: 400, centerX: -60, bottom: -170, hidden: true }),
      node_otherBody: picture('', { size: [760, 1221], centerX: 60, bottom: -180, hidden: true }),
    },
    { ...fillParent, bottom: 100 },
  ),
  node_speech: use(Speech, { centerX: 0, bottom: 15, hidden: true }),
  skip_button: button('drama_1', { kind: 'quiet', small: true, right: 20, top: 24 }),
});

const fadeDuration = 0.5;

/** The speakers of each side stand in front of their own camp. */
const hills = { ours: 'scene/lookout/hill', theirs: 'scene/lookout/camp' };
const isFoe = ({ head_id }: DramaLine): boolean => head_id.startsWith('image/vamdo/npc_body/');

/** Shows a story line by line. A tap shows the next line. */
export class QVUIDrama extends view('UI_GameDrama', layout) {
  private lines: readonly DramaLine[] = [];
  private at = 0;
  private isChanging = false;
  private scene = none;
  private music = 0;

  protected override taps = this.onTaps({
    skip_button: () => this.close(),
  });

  protected override onLoad(): void {
    super.onLoad();
    const { dramaGroup } = this.params;
    this.lines = GameData.DramaProxy.getDramaGroupTpl(dramaGroup);
    if (dramaGroup === openingDrama) GameData.SoundProxy.playMusic(audioID.story_begin);
    if (this.params.dramaIsChapter) void pictures.loadAll(Object.values(hills));
    this.onTap = () => this.advance();
  }

  protected override onOpened(): void {
    void this.showLine();
  }

  protected override onDestroy(): void {
    super.onDestroy();
    if (this.params.dramaGroup === openingDrama) GameData.SoundProxy.refreshBGM();
  }

  private advance(): void {
    if (this.isChanging || this.ui.node_speech.finish()) return;
    this.at++;
    void this.showLine();
  }

  private async showLine(): Promise<void> {
    const line = this.lines[this.at];
    if (!line) {
      this.close();
      return;
    }
    const { ui } = this;
    if (line.music) GameData.SoundProxy.playSound(line.music, this.scope);
    if (line.music_bgm && line.music_bgm !== this.music) {
      this.music = line.music_bgm;
      GameData.SoundProxy.playMusic(line.music_bgm);
    }
    const hasScene = line.background_id !== none;
    const hasMap = this.params.dramaIsChapter === true && line.is_background !== 0 && !hasScene;
    ui.skip_button.active = line.jump_btn === 1;
    ui.node_speech.hasNext = line.continue_btn === 1;
    ui.img_bg.active = !hasMap;
    ui.img_map.active = hasMap;
    ui.node_lookout.active = hasMap;
    if (hasMap) ui.img_map.path = GameData.DramaProxy.chapterMap();
    ui.img_hill.path = hills[isFoe(line) ? 'theirs' : 'ours'];
    ui.img_scene.active = hasScene;
    if (hasScene && line.background_id !== this.scene) await this.changeScene(line.background_id);
    this.talk(line);
  }

  /** Shows the first scene at once, later ones with a fade through black. */
  private async changeScene(scene: string): Promise<void> {
    const dark = this.ui.img_dark;
    this.isChanging = true;
    if (this.scene !== none) await run(this.scope, fade(dark, fadeDuration, 255));
    await this.whileValid(pictures.load(scene));
    this.ui.img_scene.path = scene;
    this.scene = scene;
    this.isChanging = false;
    run(this.scope, fade(dark, fadeDuration, 0));
  }

  private talk({ name, position, head_id, talk_content, is_print }: DramaLine): void {
    const { node_myBody: own, node_otherBody: other, node_speech: speech } = this.ui;
    const words = readMarkup(talk_content, (holder) =>
      holder === 'name' ? GameData.UserProxy.userInfo.name : undefined,
    );
    speech.active = true;
    speech.say(name === none ? '' : name, words, is_print === 1);
    const isNew = position === 1 ? !own.active : !other.active || other.path !== head_id;
    own.active = position === 1;
    other.active = position === 2;
    if (position === 1) own.show({ titleId: 0, ...(head_id === '1' && { lv: 0 }) });
    if (position === 2) other.path = head_id;
    if (isNew) this.fadeInFigure(position === 1 ? own : other);
  }

  private fadeInFigure(figure: Node): void {
    figure.opacity = 0;
    run(this.scope, fade(figure, fadeDuration, 255));
  }
}
