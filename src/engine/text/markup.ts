/** A stretch of text in one style. What it leaves out comes from the label. */
export interface Run {
  text: string;
  color?: string;
  size?: number;
  underline?: boolean;
  outline?: Outline;
  /** The path of a picture that stands in the line like a letter. */
  image?: string;
  /** Keeps its place, but isn't drawn. */
  isHidden?: boolean;
}

export interface Outline {
  color: string;
  width: number;
}

type Style = Omit<Run, 'text' | 'image'>;
/** What a place holder such as {0} or {name} stands for: plain text, never read as markup, or a picture. */
export type Values = (name: string) => string | Run | undefined;

const token = /<(\/?)([a-z]+)\s*(=?)([^<>]*?)(\/?)>|\{([^\s{}]+)\}/gi;

/** They keep a value apart from the words around it; in a tag there are none. */
const isolates = /[\u2068\u2069]/g;

const cssColor = (value: string): string => (/^[0-9a-f]{3,8}$/i.test(value) ? `#${value}` : value);

const attribute = (text: string, name: string): string | undefined =>
  text.match(new RegExp(`${name}\\s*=\\s*['"]?([^'"\\s]+)`, 'i'))?.[1];

/** The style a tag begins, or nothing for a tag nobody knows. */
function opened(tag: string, value: string): Style | undefined {
  const plain = value.trim().replace(/^['"]|['"]$/g, '');
  switch (tag) {
    case 'color':
      return { color: cssColor(plain) };
    case 'size':
      return Number(plain) > 0 ? { size: Number(plain) } : undefined;
    case 'u':
      return { underline: true };
    case 'b':
    case 'i':
      return {};
    case 'outline':
      return {
        outline: {
          color: cssColor(attribute(value, 'color') ?? '2A1D18'),
          width: Number(attribute(value, 'width') ?? 2),
        },
      };
  }
  return undefined;
}

/**
 * Reads a text with tags and place holders. The tags of the template count, those inside a value don't:
 * a player's name can't colour a sentence.
 */
export function readMarkup(template: string, values: Values = () => undefined): Run[] {
  const runs: Run[] = [];
  const open: { tag: string; style: Style }[] = [];
  const style = (): Style => Object.assign({}, ...open.map((each) => each.style));
  const push = (text: string) => {
    if (text) runs.push({ ...style(), text });
  };
  let from = 0;
  for (const match of template.matchAll(token)) {
    const [whole, slash, rawTag = '', , rawValue = '', single, holder] = match;
    const tag = rawTag.toLowerCase();
    const value = rawValue.replace(/\{([^\s{}]+)\}/g, (place, name) => {
      const found = values(name);
      return typeof found === 'string' ? found.replace(isolates, '') : place;
    });
    push(template.slice(from, match.index));
    from = match.index + whole.length;
    if (holder !== undefined) {
      const found = values(holder);
      if (typeof found === 'object') runs.push({ ...style(), ...found });
      else push(found ?? whole);
    } else if (slash) {
      const name = tag === 'c' ? 'color' : tag;
      const at = open.findLastIndex((each) => each.tag === name);
      if (at >= 0) open.splice(at, 1);
      else push(whole);
    } else if (tag === 'br') {
      push('\n');
    } else if (tag === 'img') {
      const image = attribute(value, 'src');
      if (image) runs.push({ ...style(), text: '', image });
      else push(whole);
    } else {
      const begun = opened(tag, value);
      if (begun && !single) open.push({ tag, style: begun });
      else push(whole);
    }
  }
  push(template.slice(from));
  return runs;
}

export const plainText = (runs: readonly Run[]): string => runs.map((run) => run.text).join('');
