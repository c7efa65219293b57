import { existsSync, readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { pathsOf } from '../migration/corvo/21008/client/world/contract';
import type { Product } from '../v2/config/products';
import { MAIN_FOLDERS } from '../v2/native-client/vosk/art/package/game-bundles';
import { CORVO_ASSETS, CORVO_BUNDLES, CORVO_CONTRACT, CORVO_HOME } from '../v2/src/mirror-corvo/art';
import { MIRROR7011_HOME, MIRROR7011_ROOM_ART, MIRROR7011_SETTINGS } from '../v2/src/mirror7011/art/asset';
import type { VoskSourceId } from '../v2/src/vosk/products';
import { isBundleConfig, packageFiles } from './package-files';
import { root } from './stamp';

/** What the browser needs of a game's package. What the app needs, its own rooms say (`check/open-room.ts`). */
interface Entrance {
  /** Opened first: the page that shows a room. The second family has none: there it is the list of the art. */
  readonly entry: string;
  /** The page shows no room without these, whoever has made it. "*" stands for what a build puts there. */
  readonly begins: readonly string[];
  /** Where the player chooses a hall first. */
  readonly halls?: string;
  /** Fails where the page can't go by the world in the package. */
  readonly checkWorld?: (world: unknown) => unknown;
}

const pym = (game: number): Entrance => ({ entry: `dragon${game}/meta.json`, begins: [] });
const vosk = (game: VoskSourceId, home: string): Entrance => ({
  entry: `${home}index.html`,
  begins: [`${home}src/settings.*.json`, `${MAIN_FOLDERS[game]}config.*.json`],
});
const marl = (game: number): Entrance => ({
  entry: `migration/marl/${game}/index.html`,
  begins: [`migration/marl/${game}/protocol.json`],
});
const corvo: Entrance = {
  entry: `${CORVO_HOME}index.html`,
  begins: [CORVO_CONTRACT, ...Object.keys(CORVO_BUNDLES).map((bundle) => `${CORVO_ASSETS}${bundle}/config.*.json`)],
  checkWorld: pathsOf,
};
const m7011: Entrance = {
  entry: `${MIRROR7011_HOME}room.html`,
  halls: `${MIRROR7011_HOME}selector.html`,
  begins: [
    MIRROR7011_HOME + MIRROR7011_SETTINGS,
    MIRROR7011_ROOM_ART,
    ...['batch2', 'bonus1', 'bonus2'].map((bundle) => `${MIRROR7011_HOME}assets/${bundle}/config.json`),
  ],
};

const ENTRANCES: Readonly<Record<Product['sourceId'], Entrance>> = {
  7001: pym(7001),
  7003: pym(7003),
  7004: pym(7004),
  14003: vosk(14003, 'vosk/14003/'),
  38001: vosk(38001, 'vosk/brann/'),
  38002: vosk(38002, 'vosk/brann/'),
  38003: vosk(38003, 'vosk/38003/'),
  5001: marl(5001),
  5004: marl(5004),
  5005: marl(5005),
  5009: marl(5009),
  21008: corvo,
  7011: m7011,
};

export const entranceOf = (game: string): Entrance => (ENTRANCES as Readonly<Record<string, Entrance>>)[game]!;

export const isPage = (file: string): boolean => file.endsWith('.html');

/**
 * Whose pages show what lies in a package's folder: its own, as soon as it has one, else ours. They read only bundles that
 * tell the endings of their files, as our own writer's do (`v2/src/packages/write`).
 */
export function pagesFor(home: string): 'own' | 'ours' | 'none' {
  if (!existsSync(home)) return 'none';
  if (readdirSync(home).some(isPage)) return 'own';
  const tellsEndings = (file: string) => readFileSync(path.join(home, file)).includes('"suffixes":');
  return packageFiles(home).filter(isBundleConfig).every(tellsEndings) ? 'ours' : 'none';
}

/** Ours have their sources where the packages have the pages. */
export const hasOurPage = (entry: string, folder: string): boolean =>
  existsSync(path.join(root, entry)) && pagesFor(path.join(folder, path.dirname(entry))) === 'ours';
