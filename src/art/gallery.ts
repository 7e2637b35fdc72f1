import { language } from '../core/language';
import { setTables } from '../core/table';
import { families } from '.';
import { svgOf } from './kit';
import type { Words } from './picture';

const textOf = ({ text, x, y, size, color, outline, width }: Words) =>
  `<text x="${x}" y="${y}" font-size="${size}" fill="${color}" text-anchor="middle" dominant-baseline="central" font-weight="700"${
    outline ? ` stroke="${outline}" stroke-width="${size / 5}" paint-order="stroke"` : ''
  }${width && text.length * size * 0.55 > width ? ` textLength="${width}" lengthAdjust="spacingAndGlyphs"` : ''}><![CDATA[${text}]]></text>`;

language.choose('en_US');
setTables(await (await fetch('/data/tables.json')).json());

/** Shows samples of every family side by side, for whoever draws. It isn't part of the game. */
for (const { name, samples, paths, draw } of families) {
  const section = document.createElement('section');
  section.append(Object.assign(document.createElement('h2'), { textContent: name }));
  const row = section.appendChild(document.createElement('div'));
  for (const path of samples) {
    const match = path.match(paths);
    if (!match) continue;
    const { width, height, svg, words = [] } = draw(match);
    const figure = row.appendChild(document.createElement('figure'));
    // Each is a document of its own, as in the game: pictures may use the same names for their parts.
    const drawing = svgOf({ width, height, svg: svg + words.map(textOf).join('') });
    figure.append(
      Object.assign(new Image(), { src: `data:image/svg+xml,${encodeURIComponent(drawing)}` }),
      Object.assign(document.createElement('figcaption'), { textContent: path }),
    );
  }
  document.body.append(section);
}
