import { both, circle, ellipse, gold, gradient, line, path, rect } from '../../kit';
import { childFigure } from '../../people/children';
import { type Family, familyOf, type Picture } from '../../picture';
import { firework, skyLantern } from '../bits';
import { floorboards, hall, terrace, tiles } from '../masonry';
import { at, cloud, crane, glow, grove, mist, mountains, pine, rays, specks, wash } from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const middle = width / 2;
const floor = 1070;

/** Fireworks above a terrace at night. */
function night(): Picture {
  const joints = floorboards(middle, floor, height, 96, 190);
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${floor}H0Z`, '#1B2148', '#8A4A6E') +
      line(specks(5, 60, width, 700), '#FFF3D6', 3, 'opacity=".7"') +
      at(96, 300, 1, firework('#F9D98A', '#E2553F')) +
      at(636, 250, 1.15, firework('#FFB3A0', '#E2553F')) +
      at(40, 640, 0.75, firework('#B9F0D2', '#4FA88A')) +
      at(690, 600, 0.8, firework('#E3C2F0', '#A673BE')) +
      both(at(80, floor - 6, 0.9, terrace(230, 12, 40) + hall(12, [[200, 60, 5, 46]], tiles.jade)), middle) +
      at(30, 830, 0.6, skyLantern) +
      at(688, 800, 0.7, skyLantern) +
      wash(`M0 ${floor}H${width}V${height}H0Z`, '#6E4A5E', '#2A1830') +
      line(`${joints}M0 ${floor + 60}H${width}M0 ${floor + 150}H${width}`, '#1B1028', 3, 'opacity=".4"') +
      wash(`M170 ${floor}H550L700 ${height}H20Z`, '#D0402F', '#6B1E1A') +
      line(`M190 ${floor}L54 ${height}M530 ${floor}L666 ${height}`, gold.base, 5) +
      glow(middle, floor + 60, 380, 120, '#FFD98A', 0.7) +
      ellipse(middle, floor + 144, 112, 12, '#3A0E0C', 'opacity=".5"'),
  };
}

const scrollHeight = 800;

/** The painting behind the honored player. */
function painting(): Picture {
  const [w, h] = [632, scrollHeight];
  const band = (y: number) =>
    wash(`M0 ${y}H${w}V${y + 46}H0Z`, '#B5392E', '#7A211D') +
    line(`M14 ${y + 23}H${w}`, gold.base, 11, 'stroke-dasharray="2 32"') +
    line(`M0 ${y + 3}H${w}M0 ${y + 43}H${w}`, gold.base, 3);
  return {
    width: w,
    height: h,
    svg:
      `<defs><clipPath id="silk"><path d="M0 0H${w}V${h}H0Z"/></clipPath></defs><g clip-path="url(#silk)">` +
      wash(`M0 0H${w}V${h}H0Z`, '#F3B868', '#FFF1CC') +
      `<defs><radialGradient id="day" gradientUnits="userSpaceOnUse" cx="316" cy="300" r="560"><stop stop-color="#FFFBEA" stop-opacity=".85"/><stop offset="1" stop-color="#FFFBEA" stop-opacity="0"/></radialGradient></defs>` +
      path(rays(316, 300, 620, 14), 'url(#day)') +
      circle(316, 300, 206, '#FFF3CE', 'opacity=".6"') +
      circle(316, 300, 176, '#FFFBEA') +
      mountains(w, 690, 210, '#7FA39A', 8, 0.75) +
      mountains(w, 740, 110, '#4F7F78', 14, 0.7) +
      mist(200, 690, 280, 34) +
      mist(470, 700, 280, 34) +
      cloud(84, 176, 1, '#FFF8E6', 0.95) +
      cloud(556, 216, 1.1, '#FFF8E6', 0.95) +
      crane(86, 300, 1.4) +
      crane(548, 330, 1.2) +
      crane(566, 130, 0.9) +
      grove([
        [pine, 66, 752, 1.9],
        [pine, 560, 752, 2.1],
      ]) +
      '</g>' +
      band(0) +
      band(h - 46),
  };
}

/** One end of the painting, with the child who pulls it open. */
function bearer(sex: 'boy' | 'girl'): Picture {
  const wood = gradient('#9C3A2C', '#4A1310', 'across');
  const child = childFigure(sex === 'girl' ? 2 : 4, sex);
  const knob = (y: number) =>
    rect(78, y, 44, 20, gold.base, `rx="7" stroke="${gold.dark}" stroke-width="2.5"`) +
    line(`M86 ${y + 7}H112`, gold.light, 3);
  return {
    width: 200,
    height: 950,
    svg:
      wood.defs +
      rect(82, 18, 36, 838, wood.fill, 'rx="8" stroke="#2A0B0A" stroke-width="2.5"') +
      line('M90 40V830', '#FFFFFF', 4, 'opacity=".22"') +
      [2, 44, 812, 852].map(knob).join('') +
      ellipse(100, 934, 52, 10, '#140A20', 'opacity=".4"') +
      at(100 - child.width * 0.24, 936 - child.height * 0.48, 0.48, child.svg),
  };
}

export const families: Family[] = [
  familyOf('a new title', 'scene/honour/', {
    night,
    painting,
    girl: () => bearer('girl'),
    boy: () => bearer('boy'),
  }),
];
