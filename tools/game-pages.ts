import { existsSync, readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import type { Product } from '../v2/config/products';
import { familyOf } from '../v2/src/primitives/sources';
import { isBundleConfig, packageFiles } from './package-files';

/** The page of a game's package that shows a room in the browser. The second family needs none. */
const ROOM_PAGES: Readonly<Partial<Record<Product['sourceId'], string>>> = {
  14003: 'vosk/14003/index.html',
  38001: 'vosk/brann/index.html',
  38002: 'vosk/brann/index.html',
  38003: 'vosk/38003/index.html',
  5001: 'migration/marl/5001/index.html',
  5004: 'migration/marl/5004/index.html',
  5005: 'migration/marl/5005/index.html',
  5009: 'migration/marl/5009/index.html',
  21008: 'migration/corvo/21008/index.html',
  7011: 'migration/7011/room.html',
};

export const roomPage = (game: string): string | undefined =>
  (ROOM_PAGES as Readonly<Record<string, string | undefined>>)[game];

/**
 * Whose pages show what lies in a package's folder: its own, as soon as it has one, else ours. They read only bundles that
 * tell the endings of their files, as our own writer's do (`v2/src/packages/write`).
 */
export function pagesFor(home: string): 'own' | 'ours' | 'none' {
  if (readdirSync(home).some((file) => file.endsWith('.html'))) return 'own';
  const tellsEndings = (file: string) => readFileSync(path.join(home, file)).includes('"suffixes":');
  return packageFiles(home).filter(isBundleConfig).every(tellsEndings) ? 'ours' : 'none';
}

/** The page without which a package's game plays in the app alone; nothing where there is one, or no need of it. */
export function missingPage(game: string, folder: string): string | undefined {
  const page = roomPage(game);
  if (!page || existsSync(path.join(folder, page))) return undefined;
  // We have none for the fourth family.
  const hasOurs = familyOf(Number(game)) !== 'marl' && pagesFor(path.join(folder, path.dirname(page))) === 'ours';
  return hasOurs ? undefined : page;
}
