/** A line of text on a picture. It is painted over the drawing, for a drawing can't use the page's fonts. */
export interface Words {
  text: string;
  /** Centre of the line, in the picture's units. */
  x: number;
  y: number;
  size: number;
  color: string;
  outline?: string;
  face?: 'title' | 'text';
  /** Shrinks the line to this width. */
  width?: number;
}

/** A picture as data: SVG markup (without the svg element itself) in its own units. */
export interface Picture {
  width: number;
  height: number;
  svg: string;
  words?: Words[];
  /** Edges that keep their size when the picture is stretched: left, top, right, bottom. */
  slice?: [number, number, number, number];
  /** How far shadows and rings reach beyond the box the picture is given, on every side. */
  bleed?: number;
}

/** One kind of picture: the paths it answers to and how it is drawn. The same path always gives the same picture. */
export interface Family {
  name: string;
  paths: RegExp;
  draw(match: RegExpMatchArray): Picture;
  /** Paths worth looking at, for the gallery. */
  samples: string[];
}

/** A family of drawings that are known by name: each answers to its name below `folder`. */
export const familyOf = (name: string, folder: string, drawings: Record<string, () => Picture>): Family => ({
  name,
  paths: new RegExp(`^${folder}(${Object.keys(drawings).join('|')})$`),
  draw: ([, key = '']) => drawings[key]!(),
  samples: Object.keys(drawings).map((key) => folder + key),
});
