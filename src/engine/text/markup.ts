/** Text in one style. Undefined properties come from the label. */
export interface Run {
  text: string;
  color?: string;
  size?: number;
  underline?: boolean;
  outline?: Outline;
  /** Path of an inline picture. */
  image?: string;
  /** Takes up space, but isn't drawn. */
  isHidden?: boolean;
}

export interface Outline {
  color: string;
  width: number;
}

type Style = Omit<Run, 'text' | 'image'>;
/**
 * Resolves a placeholder such as {0} or {name} to plain text, which is never read as markup, or to a picture.
 */
export type Values = (name: string) => string | Run | undefined;

const token = /<(\/?)([a-z]+)\s*(=?)([^<>]*?)(\/?)>|\{([^\s{}]+)\}/gi;

/** Unicode isolates around inserted values; tags can't contain them. */
const isolates = /[\u2068\u2069]/g;

const cssColor = (value: string): string => (/^[0-9a-f]{3,8}$/i.test(value) ? `#${value}` : value);

const attribute = (text: string, name: string): string | undefined =>
  text.match(new RegExp(`${name}\\s*=\\s*['"]?([^'"\\s]+)`, 'i'))?.[1];

/** The style of an opening tag, undefined if unknown. */
function parseTag(tag: string, value: string): Style | undefined {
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
 * Parses tags and placeholders. Tags in inserted values don't count: a player's name can't style the
 * sentence.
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
      const begun = parseTag(tag, value);
      if (begun && !single) open.push({ tag, style: begun });
      else push(whole);
    }
  }
  push(template.slice(from));
  return runs;
}

export const plainText = (runs: readonly Run[]): string => runs.map((run) => run.text).join('');
