import { familyOf, type Family } from '../../src/primitives/sources';

/**
 * The first part of a game's package: what tells where all else lies. A game opens once it is there; from then on its
 * screens get each file as they ask for it, and what nobody has asked for comes by itself.
 */
const FIRST: Readonly<Record<Family, RegExp>> = {
  pym: /\/meta\.json$/,
  vosk: /\/config\.\w+\.json$/,
  marl: /\/(?:settings\.js|world-contract\.json)$|\/res\/import\//,
  corvo: /\/(?:config\.\w+|world-contract)\.json$/,
  m7011: /\/config\.json$/,
};

/** The game's page, which lies in the package for browsers: the app draws the game itself. And what holds other files once more. */
const PAGE = /^assets\/|\.(?:html|css|woff2)$|^(?!.*\/settings\.js$).*\.js$|\/parcel(?:-\d+)?\.bin$/;

export function needsFirst(sourceId: number, path: string): boolean {
  const family = familyOf(sourceId);
  return path.startsWith('late/') || (family !== undefined && FIRST[family].test(path));
}

/** Pictures that no room draws: those of the page, and of the help. */
const ASIDE = /^assets\/|\/(?:help\/|loading\.\w+$)/;

export const isRoomPicture = (path: string): boolean => /\.(?:png|jpe?g|webp)$/.test(path) && !ASIDE.test(path);

/** Whether the app has any use for a file. */
export const isForApp = (path: string): boolean => !PAGE.test(path);
