import { fail, requireValue } from '../../../../src/primitives';
import { isVoskSource, type VoskSourceId } from '../../../../src/vosk/products';

/** Where each game's own bundle lies. The first two folders are the game's: all its other bundles lie below them. */
export const MAIN_FOLDERS: Readonly<Record<VoskSourceId, string>> = {
  14003: 'vosk/14003/remote/Quillvane/',
  38001: 'vosk/brann/assets/Brannock/',
  38002: 'vosk/brann/assets/Wendlow/',
  38003: 'vosk/38003/remote/GameResources/',
};

const CONFIG = /^config\.[\da-f]+\.json$/;
const COMPANION = /^(?:assets|remote)\/[^/]+\/config\.[\da-f]+\.json$/;
/** Games without wave art of their own borrow it from 14003. */
const BORROWED = /^vosk\/14003\/remote\/fishCommon\/config\.[\da-f]+\.json$/;
const BORROWERS: readonly number[] = [38001, 38002];

/** The configurations of all bundles in a game's package, the game's own first. */
export function bundleConfigs(sourceId: number, files: readonly string[]): string[] {
  const folder = isVoskSource(sourceId) ? MAIN_FOLDERS[sourceId] : fail('VOSK_NATIVE_SOURCE');
  const below = (home: string, pattern: RegExp) =>
    files.filter((file) => file.startsWith(home) && pattern.test(file.slice(home.length)));
  const main = below(folder, CONFIG);
  requireValue(main.length === 1, 'VOSK_NATIVE_BUNDLE_CONFIG');
  const home = folder.split('/', 2).join('/');
  const companions = below(`${home}/`, COMPANION).filter((file) => file !== main[0]);
  return [...main, ...companions, ...(BORROWERS.includes(sourceId) ? below('', BORROWED) : [])];
}
