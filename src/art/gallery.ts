import { families } from '.';

/** Shows samples of every family side by side, for whoever draws. It isn't part of the game. */
for (const { name, samples, paths, draw } of families) {
  const section = document.createElement('section');
  section.append(Object.assign(document.createElement('h2'), { textContent: name }));
  const row = section.appendChild(document.createElement('div'));
  for (const path of samples) {
    const match = path.match(paths);
    if (!match) continue;
    const { width, height, svg } = draw(match);
    const figure = row.appendChild(document.createElement('figure'));
    figure.innerHTML = `<svg viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${svg}</svg>`;
    figure.append(Object.assign(document.createElement('figcaption'), { textContent: path }));
  }
  document.body.append(section);
}
