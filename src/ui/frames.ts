import { ports } from '../core/ports';
import { Node } from '../engine/node';
import { column, fillColor, label, picture, row, skin } from '../widgets/build';
import { type Button, type PictureButton, pictureButton } from '../widgets/button';
import { fill, fillParent, type Named, type Part, type Parts, place } from '../widgets/part';
import type { TextLabel } from '../widgets/textLabel';
import { fitBackgrounds } from './backgrounds';
import type { ScreenLayout } from './view';

interface FrameParts {
  readonly lab_title: TextLabel;
  readonly btn_close: PictureButton;
}

const paper = 0xefdfbd;

const plateMargin = 150;
const plateHeight = 76;

/** A title on a plate that fits its text. `middle` is the distance of its center from the upper edge. */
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
    const caption = plate.children[1]!;
    const fitPlate = () => {
      const height = Math.max(plateHeight, caption.height + 22);
      plate.setSize(caption.width + plateMargin, height).pin({ top: middle - height / 2, centerX: 0 });
    };
    caption.onResize = fitPlate;
    fitPlate();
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
  /** A color, or the path of a picture. */
  background?: number | string;
  /** The feature whose rules the help button shows. */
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
 * An opaque screen with a header for its title and close button. The content belongs below, from `top: 120`.
 */
export const fullScreen = <P extends Parts>(
  node: string,
  { title, background = paper, help }: FullScreenOptions,
  children: P,
): ScreenLayout<Named<P> & FrameParts> => ({
  isOpaque: true,
  ...screen(node, false, (found) => {
    const wrapper = place(new Node(), fillParent);
    const frame: Parts = {
      img_ground:
        typeof background === 'string'
          ? picture(background, { top: 0, centerX: 0 })
          : fillColor(background, fillParent),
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

/** A bar at the lower edge of a full screen, for a summary and buttons. */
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
  /** False hides the close button, for dialogs that need an answer. */
  closes?: boolean;
  /**
   * Offset from the center of the screen; negative is lower, and leaves room for something above the dialog.
   */
  centerY?: number;
}

/** Width that the close button takes from the title. The other side gets the same margin. */
const closeRoom = 124;

/**
 * A sheet of paper that fits its content, a column of children. A figure or scene above the paper is a child
 * too, pinned by its `top`, with a `z` of -1.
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
    // Keep the title above pictures of the content that reach up to it.
    wrapper.find('node_title')!.z = 1;
    fill(wrapper, children, found);
    return place(wrapper, { centerX: 0, centerY });
  });

/** The buttons of a dialog, the main one last. */
export const buttons = <P extends Record<string, Part<Button>>>(children: P): Part<Node, Named<P>> =>
  row(children, { gap: 24 });

/** A screen without a frame: a scene, or something that floats above other screens. */
export const floating = <P extends Parts>(node: string, children: P): ScreenLayout<Named<P>> =>
  screen(node, false, (found) => {
    const wrapper = place(new Node(), fillParent);
    fill(wrapper, children, found);
    fitBackgrounds(wrapper);
    return wrapper;
  });

/** A floating screen that also covers the margins of tall screens. */
export const overlay = <P extends Parts>(node: string, children: P): ScreenLayout<Named<P>> => ({
  ...floating(node, children),
  isTall: true,
});

/** An opaque scene that also covers the margins of tall screens. */
export const scene = <P extends Parts>(node: string, children: P): ScreenLayout<Named<P>> => ({
  ...overlay(node, children),
  isOpaque: true,
});

/** A dialog without the paper. Its content is pinned to the screen. */
export const popup = <P extends Parts>(node: string, children: P): ScreenLayout<Named<P>> => ({
  ...floating(node, children),
  isDialog: true,
  isSpread: true,
});
