/** A line of text, painted over the drawing, since SVG images can't use the page's fonts. */
export interface Words {
  text: string;
  /** Center of the line, in the picture's units. */
  x: number;
  y: number;
  size: number;
  color: string;
  outline?: string;
  face?: 'title' | 'text';
  /** Maximum width. Longer text is compressed. */
  width?: number;
}

/** An SVG drawing in its own units. `svg` is markup without the svg element. */
export interface Picture {
  width: number;
  height: number;
  svg: string;
  words?: Words[];
  /** Borders that keep their size when the picture is stretched (nine-slice): left, top, right, bottom. */
  slice?: [number, number, number, number];
  /** Space on each side for shadows and rings, outside of the node's box. */
  bleed?: number;
}

/** Draws all pictures whose path matches. The result must depend only on the path. */
export interface Family {
  name: string;
  paths: RegExp;
  draw(match: RegExpMatchArray): Picture;
  /** Example paths, for the gallery and tests. */
  samples: string[];
}

/** Creates a family whose paths are `folder` and the name of a drawing. */
export const familyOf = (name: string, folder: string, drawings: Record<string, () => Picture>): Family => ({
  name,
  paths: new RegExp(`^${folder}(${Object.keys(drawings).join('|')})$`),
  draw: ([, key = '']) => drawings[key]!(),
  samples: Object.keys(drawings).map((key) => folder + key),
});
