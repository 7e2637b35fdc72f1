import { language } from '../core/language';
import { setTables } from '../core/table';
import { families } from '.';
import type { Words } from './picture';

const textOf = ({ text, x, y, size, color, outline, width }: Words) =>
  `<text x="${x}" y="${y}" font-size="${size}" fill="${color}" text-anchor="middle" dominant-baseline="central" font-weight="700"${
    outline ? ` stroke="${outline}" stroke-width="${size / 5}" paint-order="stroke"` : ''
  }${width && text.length * size * 0.55 > width ? ` textLength="${width}" lengthAdjust="spacingAndGlyphs"` : ''}>${text}</text>`;

language.choose('en_US');
const [tables, texts] = await Promise.all(
  ['moreTables', 'texts_en'].map(async (piece) => (await fetch(`/data/${piece}.json`)).json()),
);
setTables({ ...tables, ...texts });

/** Shows samples of all families. A development page, not part of the game. */
for (const { name, samples, paths, draw } of families) {
  const section = document.createElement('section');
  section.append(Object.assign(document.createElement('h2'), { textContent: name }));
  const row = section.appendChild(document.createElement('div'));
  for (const path of samples) {
    const match = path.match(paths);
    if (!match) continue;
    const { width, height, svg, words = [] } = draw(match);
    const size = Math.min(1, 216 / width, 320 / height);
    const figure = row.appendChild(document.createElement('figure'));
    // Each drawing gets a shadow root, since ids are only unique within a drawing.
    const shadow = figure.appendChild(document.createElement('span')).attachShadow({ mode: 'open' });
    shadow.innerHTML = `<svg viewBox="0 0 ${width} ${height}" width="${width * size}" height="${height * size}">${svg}${words.map(textOf).join('')}</svg>`;
    figure.append(Object.assign(document.createElement('figcaption'), { textContent: path }));
  }
  document.body.append(section);
}
