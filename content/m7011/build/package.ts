import { MIRROR7011_HOME, MIRROR7011_SETTINGS } from '../../../v2/src/mirror7011/art';
import { expandId, ownerId } from '../../../v2/src/packages';
import type { FileContent } from '../../../v2/src/packages/write';
import { makeBundle, type BundlePlan } from '../../hosted/bundle/bundle';
import { keyOf, withoutPieces, type Made, type PlacedBundle } from '../../hosted/bundle/pieces';
import type { Row } from '../../hosted/bundle/rows';
import type { SheetImage } from '../../hosted/bundle/sheets';
import { writeFile } from '../../hosted/bundle/write-file';
import type { Output } from '../../kit';

/** Layers of the game's own, by their bits. */
export const CUSTOM_LAYERS = ['SYMBOL_3D', 'BONUS_3D'] as const;

/** The folder of the page, from the assets on. */
export const HOME = `games/7011/${MIRROR7011_HOME}`;

export const bundle = (name: string, rows: readonly Row[]): PlacedBundle => {
  const folder = `assets/${name}` as const;
  return [`${HOME}${folder}`, { name, folder, rows } satisfies BundlePlan];
};

/** Players of these languages read texts in their own, and see the English pictures. */
const READ_ENGLISH = ['kor', 'pt', 'spa', 'th', 'vn'];

/** Where each bundle's configuration lies. */
function addressesOf(bundles: readonly PlacedBundle[]): Record<string, string> {
  const addresses = bundles.map(([, { name, folder }]) => [name, `${folder}/config.json`] as const);
  const shared = addresses
    .filter(([name]) => name.endsWith('_en'))
    .flatMap(([name, address]) => READ_ENGLISH.map((language) => [name.replace(/en$/u, language), address] as const));
  return Object.fromEntries([...addresses, ...shared]);
}

/** Writes all bundles but for their pieces, and the settings of the pages' engine. */
export function writeBundles(output: Output, bundles: readonly PlacedBundle[], made: ReadonlyMap<string, Made>): void {
  const has = new Set<string>();
  const needs = new Map<string, string>();
  for (const [folder, plan] of bundles) {
    const files = makeBundle(withoutPieces(plan, made), (rows) => made.get(keyOf(rows)) as SheetImage[]);
    const [config] = files.keys();
    for (const [path, content] of files) {
      note(plan.name, path === config, path, content, has, needs);
      // The app looks for this very name.
      writeFile(output, `${folder}/${path === config ? 'config.json' : path}`, content);
    }
  }
  for (const [id, user] of needs) if (!has.has(id)) throw new Error(`M7011_ART_MISSING ${user} needs ${id}`);
  const settings = {
    screen: { designResolution: { width: 1564, height: 640 }, orientation: 'auto' },
    engine: { customLayers: CUSTOM_LAYERS.map((name, bit) => ({ name, bit })) },
    bundles: addressesOf(bundles),
  };
  output.json(`${HOME}${MIRROR7011_SETTINGS}`, settings);
  output.json(`${HOME}src/settings.json`, {
    ...settings,
    // Assets of one bundle may need some of another.
    preload: bundles.map(([, { name }]) => name),
    launch: { launchScene: 'Launch' },
  });
}

/** Bundles may need assets of each other, which are all there in the end. */
function note(
  name: string,
  isConfig: boolean,
  path: string,
  content: FileContent,
  has: Set<string>,
  needs: Map<string, string>,
): void {
  if (!path.endsWith('.json') || path.startsWith('native/') || typeof content !== 'string') return;
  const document = JSON.parse(content) as { uuids: string[] } & string[][];
  if (isConfig) for (const id of document.uuids) has.add(ownerId(expandId(id)));
  else for (const id of document[1] ?? []) needs.set(ownerId(expandId(id)), `${name}/${path}`);
}
