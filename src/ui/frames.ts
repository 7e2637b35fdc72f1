import { ports } from '../core/ports';
import { Node } from '../engine/node';
import { column, fillColor, label, picture, row, skin } from '../widgets/build';
import { type Button, type PictureButton, pictureButton } from '../widgets/button';
import { fill, fillParent, type Named, type Part, type Parts, place } from '../widgets/part';
import type { TextLabel } from '../widgets/textLabel';
import { keepCovered } from './backdrop';
import type { ScreenLayout } from './view';

interface FrameParts {
  /** The title of the screen. */
  readonly lab_title: TextLabel;
  readonly btn_close: PictureButton;
}

const paper = 0xefdfbd;

const plateMargin = 150;
const plateHeight = 76;

/** A title on a plate that is as large as its words. Its middle stays so far below the upper edge. */
const titlePlate = (
  title: string,
  middle: number,
  maxWidth: number,
): Part<Node, { readonly lab_title: TextLabel }> => ({
  make: (found) => {
    const plate = new Node();
    fill(
      plate,
      {
        img_plate: skin('plate', fillParent),
        lab_title: label('title', title, { maxWidth, lines: 2, height: 76 }),
      },
      found,
    );
    const words = plate.children[1]!;
    const follow = () => {
      const height = Math.max(plateHeight, words.height + 22);
      plate.setSize(words.width + plateMargin, height).pin({ top: middle - height / 2, centerX: 0 });
    };
    words.onResize = follow;
    follow();
    return plate;
  },
});

const screen = <N extends object>(
  node: string,
  isDialog: boolean,
  make: Part<Node, N>['make'],
): ScreenLayout<N> => ({
  node,
  isDialog,
  make,
});

interface FullScreenOptions {
  title: string;
  /** A colour or a picture. */
  ground?: number | string;
  /** The feature whose rules a button tells. */
  help?: number;
}

const helpButton = (id: number): Part<PictureButton> => ({
  make: (found) => {
    const button = pictureButton('skin/help', { left: 18, top: 20 }).make(found);
    button.onTap = () => ports.open('UI_RULE', { id });
    return button;
  },
});

/**
 * A screen that covers everything: the title above, the close button at its end, the content from 120 to
 * the lower edge.
 */
export const fullScreen = <P extends Parts>(
  node: string,
  { title, ground = paper, help }: FullScreenOptions,
  children: P,
): ScreenLayout<Named<P> & FrameParts> => ({
  isOpaque: true,
  ...screen(node, false, (found) => {
    const wrapper = place(new Node(), fillParent);
    const frame: Parts = {
      img_ground:
        typeof ground === 'string' ? picture(ground, { top: 0, centerX: 0 }) : fillColor(ground, fillParent),
      img_header: skin('bar', { left: 0, right: 0, top: 0, height: 104 }),
      node_title: titlePlate(title, 52, 390),
      btn_close: pictureButton('skin/close', { right: 18, top: 20 }),
      ...(help !== undefined && { btn_help: helpButton(help) }),
    };
    fill(wrapper, frame, found);
    fill(wrapper, children, found);
    return wrapper;
  }),
});

/** Summary and buttons on lacquer at the lower edge of a full screen. */
export const footer = <P extends Parts>(children: P): Part<Node, Named<P>> => ({
  make: (found) => {
    const node = place(new Node(), { left: 0, right: 0, bottom: 0, height: 112 });
    fill(node, { img_footer: skin('footer', fillParent) }, () => {});
    fill(node, children, found);
    return node;
  },
});

interface DialogOptions {
  title: string;
  width?: number;
  gap?: number;
  /** Without a close button; the player answers by the buttons. */
  closes?: boolean;
  /** How far it stands from the middle of the screen: lower, with a minus, where something rises above it. */
  centerY?: number;
}

/** What the close button takes of a dialog's upper edge, and the same at the other end. */
const closeRoom = 124;

/**
 * A sheet of paper over the screen, as high as its content; the children stand one below the other. A figure or a
 * scene above the paper is a child too, pinned by its `top`, with a `z` of -1.
 */
export const dialog = <P extends Parts>(
  node: string,
  { title, width = 672, gap = 24, closes = true, centerY = 0 }: DialogOptions,
  children: P,
): ScreenLayout<Named<P> & FrameParts> =>
  screen(node, true, (found) => {
    const wrapper = column({}, { gap, padding: [32, 64], width }).make(found);
    const frame: Parts = {
      img_panel: skin('panel', fillParent),
      node_title: titlePlate(title, 0, width - plateMargin - (closes ? closeRoom : 0)),
      btn_close: pictureButton('skin/close', { right: -14, top: -28, z: 1, hidden: !closes }),
    };
    fill(wrapper, frame, found);
    // Pictures of the content may reach up to the title.
    wrapper.find('node_title')!.z = 1;
    fill(wrapper, children, found);
    return place(wrapper, { centerX: 0, centerY });
  });

/** The buttons of a dialog: the main one stands at the end. */
export const buttons = <P extends Record<string, Part<Button>>>(children: P): Part<Node, Named<P>> =>
  row(children, { gap: 24 });

/** A screen without a frame: what floats above the others, or fills a scene. */
export const floating = <P extends Parts>(node: string, children: P): ScreenLayout<Named<P>> =>
  screen(node, false, (found) => {
    const wrapper = place(new Node(), fillParent);
    fill(wrapper, children, found);
    keepCovered(wrapper);
    return wrapper;
  });

/** The same over the whole height of a tall screen. */
export const overlay = <P extends Parts>(node: string, children: P): ScreenLayout<Named<P>> => ({
  ...floating(node, children),
  isTall: true,
});

/** A scene that fills the screen, a tall one too; nothing shows through it. */
export const scene = <P extends Parts>(node: string, children: P): ScreenLayout<Named<P>> => ({
  ...overlay(node, children),
  isOpaque: true,
});

/** A dialog with a shape of its own: it springs up over the dimmed screen, and its content is pinned to the screen. */
export const popup = <P extends Parts>(node: string, children: P): ScreenLayout<Named<P>> => ({
  ...floating(node, children),
  isDialog: true,
});
