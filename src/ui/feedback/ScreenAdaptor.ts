import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { Node } from '../../engine/node';
import { Fill, Picture } from '../../engine/picture';
import { Scope } from '../../engine/scope';
import { stage } from '../../engine/stage';
import { part, whole } from '../../widgets/part';
import { floating } from '../frames';
import { layerOf, type UIID, UIOrder } from '../registry';
import { screens } from '../screens';
import { shades } from '../shades';
import { view } from '../view';

class Strip extends Node {
  private readonly shade = new Fill(0x1a0c08);

  constructor(color: number) {
    super();
    this.blocksTouches = true;
    const clouds = new Picture('skin/barClouds');
    clouds.tiled = true;
    for (const picture of [new Fill(color), clouds, this.shade]) {
      this.add(picture).pin(whole);
    }
  }

  darken(opacity: number): void {
    this.shade.opacity = opacity;
  }
}

const layout = floating('ScreenAdaptor', {
  node_top: part(() => new Strip(0x6b1e1a), { left: 0, right: 0, top: 0 }),
  node_bottom: part(() => new Strip(0x3f0f0e), { left: 0, right: 0, bottom: 0 }),
});

const covers = (id: UIID) => layerOf(id) < UIOrder.Toast && !!screens.get(id)?.isOpaque;

/**
 * Lacquer above and below the content of a tall screen, unless the scene that is seen fills it. It lies above
 * everything, and darkens with what it frames.
 */
export class ScreenAdaptor extends view('UI_ScreenAdaptor', layout) {
  protected override changesWith = ['OnViewOpened', 'OnViewClosed', 'ShadeChange'] as const;

  protected override onLoad(): void {
    super.onLoad();
    stage.onResize(() => this.refresh(), this.scope);
  }

  override refresh(): void {
    const { opened } = screens;
    const seen = opened.findLast(covers);
    const above = seen ? opened.slice(opened.indexOf(seen) + 1) : [];
    const shade = Math.max(0, ...shades.values(), ...above.map((id) => screens.get(id)?.shade ?? 0));
    this.wrapper.active = stage.margin > 0 && !!seen && !!screens.get(seen)?.isInBand;
    for (const strip of [this.ui.node_top, this.ui.node_bottom]) {
      strip.height = stage.margin;
      strip.darken(shade);
      // A tap beside a dialog closes it here too.
      strip.blocksTouches = shade === 0;
    }
  }
}

/** It comes with the first screen, or when the window becomes tall. */
const comeWhenNeeded = () => {
  const hasScreens = screens.opened.length > 0;
  if (hasScreens && stage.margin > 0 && !ports.isOpen('UI_ScreenAdaptor')) ports.open('UI_ScreenAdaptor');
};
const always = new Scope();
stage.onResize(comeWhenNeeded, always);
hub.on('OnViewOpened', comeWhenNeeded, always);
