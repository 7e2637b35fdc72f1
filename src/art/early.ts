import { importPart } from '../core/reload';
import { findPicture } from './find';
import type { Picture } from './picture';
import { slim } from './places/slim';
import { welcome } from './places/welcome';
import { families as guide } from './things/guide';
import { icons } from './things/icons';
import { skins } from './things/skins';

const early = [
  skins,
  ...guide,
  icons,
  { ...welcome, draw: (match: RegExpMatchArray) => slim(welcome.draw(match)) },
];

type Found = Picture | { url: string };

/** Loads all other drawings. */
export const loadArt = () => importPart(() => import('.'));

/** Returns drawings needed before the login at once; the first other path loads the rest. */
export const pictureOf = (path: string): Found | Promise<Found> =>
  findPicture(early, path) ?? loadArt().then((all) => all.pictureOf(path));
