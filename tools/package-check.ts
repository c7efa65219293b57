import { readFileSync } from 'node:fs';
import path from 'node:path';
import { realPackage, realPackages } from '../content/real-packages';
import type { PymPackMeta } from '../v2/client/pym/art/pack-meta';
import { lobbyPlaces } from '../v2/client/pym/lobby/lobby-looks';
import { pathOK } from '../v2/client/SubgameAssets/records';
import { parseMarlSettings } from '../v2/native-client/marl/package/settings';
import { CORVO_BUNDLES } from '../v2/src/mirror-corvo/art';
import { expandId, type BundleConfig } from '../v2/src/packages';
import { familyOf, type Family } from '../v2/src/primitives/sources';
import { adapterNames } from './adapters';
import { damageOf } from './damage';
import { missingPage } from './game-pages';
import { isBundleConfig, packageFiles } from './package-files';
import { root } from './stamp';

/** What every game of a family begins with. "$" is the game, "*" what its build puts there. */
const NEEDS: Readonly<Record<Family, readonly string[]>> = {
  pym: ['dragon$/meta.json'],
  vosk: [],
  marl: ['migration/marl/$/src/settings.js', 'migration/marl/$/world-contract.json'],
  corvo: [
    'migration/corvo/$/world-contract.json',
    ...Object.keys(CORVO_BUNDLES).map((bundle) => `migration/corvo/$/assets/${bundle}/config.*.json`),
  ],
  m7011: [
    'migration/$/room-art.json',
    'migration/$/src/settings-preview.json',
    ...['batch0', 'batch1', 'batch2', 'bonus1', 'bonus2'].map((bundle) => `migration/$/assets/${bundle}/config.json`),
  ],
};

/** The first family's games have little in common. */
const VOSK_NEEDS: Readonly<Record<string, readonly string[]>> = {
  14003: ['vosk/14003/src/settings.*.json', 'vosk/14003/remote/Quillvane/config.*.json'],
  38001: ['vosk/brann/src/settings.*.json', 'vosk/brann/assets/Brannock/config.*.json'],
  38002: ['vosk/brann/src/settings.*.json', 'vosk/brann/assets/Wendlow/config.*.json'],
  38003: ['vosk/38003/src/settings.*.json', 'vosk/38003/remote/GameResources/config.*.json'],
};

/** What is wrong with the real packages: one lacks what its game needs, or what its own lists name. */
export function packageFault(): string | undefined {
  for (const game of realPackages()) {
    const folder = realPackage(game)!;
    const fault = faultOf(game, folder, packageFiles(folder));
    if (fault) return `The package in ${path.relative(root, folder)} ${fault}.`;
  }
  return undefined;
}

/** A sentence for each real package that no browser can show. */
export const packagesForApp = (): string[] =>
  realPackages().flatMap((game) => {
    const folder = realPackage(game)!;
    const page = missingPage(game, folder);
    if (!page) return [];
    return [`The package in ${path.relative(root, folder)} has no page (${page}), so its game plays in the app alone.`];
  });

/** Why a package can't be published; nothing where it can. */
export function faultOf(game: string, folder: string, files: readonly string[]): string | undefined {
  const family = familyOf(Number(game));
  if (!family) return 'belongs to no game: its folder has to be named by the number of one';
  const odd = files.find((file) => !pathOK(file));
  if (odd !== undefined) return `has a file that no client can ask for by this name: ${odd}`;
  const named = NEEDS[family].map((name) => name.replaceAll('$', game));
  named.push(...(VOSK_NEEDS[game] ?? []));
  for (const file of files) {
    const bytes = readFileSync(path.join(folder, file));
    const damage = damageOf(file, bytes);
    if (damage) return `has a broken file: ${file} (${damage})`;
    try {
      named.push(...namedIn(file, () => new TextDecoder().decode(bytes)));
    } catch (error) {
      return `has a list that is broken: ${file} (${error instanceof Error ? error.message : String(error)})`;
    }
  }
  const has = finder([...files, ...adapterNames()]);
  const missing = named.filter((name) => !has(name));
  if (missing.length === 0) return undefined;
  return `lacks ${missing[0]}${missing.length > 1 ? ` and ${missing.length - 1} more files` : ''}`;
}

/** Whether there is a file of that name. "*" stands for what a build or a kind of file puts there. */
function finder(files: readonly string[]): (name: string) => boolean {
  // Builds may write a file's version before its ending, and lists don't tell it.
  const plain = files.map((file) => file.replace(/\.[\da-f]{5}(?=\.\w+$)/, ''));
  const known = new Set(
    [...files, ...plain].flatMap((file) => [file, file.replace(/\.\w+$/, '.*'), file.replace(/\.\w+(?=\.\w+$)/, '.*')]),
  );
  return (name) => known.has(name);
}

/** The files that a list of the package names, by their paths in it. */
function namedIn(file: string, read: () => string): string[] {
  const home = file.slice(0, file.lastIndexOf('/') + 1);
  if (file.endsWith('.html')) {
    // Without it no client opens such a page.
    const protocol = /^migration\/marl\/\d+\/index\.html$/.test(file) ? ['protocol.json'] : [];
    return [...scriptsOf(read()), ...protocol].map((name) => path.posix.join(home, name));
  }
  const pack = /^dragon(\d+)\/meta\.json$/.exec(file)?.[1];
  if (pack) {
    const { resources, sheets } = JSON.parse(read()) as PymPackMeta;
    const lobby = Object.values(lobbyPlaces(Number(pack)))
      .flat()
      .map((place) => `assets/${place}`)
      .filter((place) => !(place in resources));
    return [
      ...Object.values(resources),
      ...sheets.flatMap(({ json, png }) => [json, png]),
      ...lobby.map((place) => home + place),
    ];
  }
  if (/^migration\/marl\/\d+\/src\/settings\.js$/.test(file)) {
    return marlFiles(read()).map((name) => path.posix.join(home, '..', name));
  }
  if (isBundleConfig(file)) return bundleFiles(read()).map((name) => home + name);
  return [];
}

/** What a page loads from its package. */
const scriptsOf = (html: string) =>
  Array.from(html.matchAll(/<(?:script|link)\b[^>]*\s(?:src|href)="([^"?#:]+)/g), ([, address]) => address!).filter(
    (address) => !address.startsWith('/'),
  );

function marlFiles(script: string): string[] {
  const { uuids, assetTypes, rawAssets, packedAssets } = parseMarlSettings(script);
  const placed = (kind: string, id: string, ending: string) => `res/${kind}/${id.slice(0, 2)}/${id}.${ending}`;
  const raw = Object.entries(rawAssets.assets) as [string, readonly [path: string, type: number]][];
  return [
    ...Object.keys(packedAssets).map((pack) => placed('import', pack, 'json')),
    ...raw.flatMap(([place, [, type]]) =>
      STORED.test(String(assetTypes[type])) ? [placed('raw-assets', expandId(String(uuids[Number(place)])), '*')] : [],
    ),
  ];
}

/** Assets that are more than a record. */
const STORED = /^cc\.(?:Texture2D|AudioClip)$/;

/** Only a list with endings says which files there are: others leave out what lies elsewhere. */
function bundleFiles(text: string): string[] {
  const { suffixes, uuids = [], packs } = JSON.parse(text) as Partial<BundleConfig>;
  if (!suffixes) return [];
  const placed = (kind: string, id: string, ending: string) => `${kind}/${id.slice(0, 2)}/${id}${ending}`;
  return [
    ...Object.keys({ ...packs, ...suffixes.import }).map((id) => placed('import', id, suffixes.import[id] ?? '.json')),
    ...Object.entries(suffixes.native).map(([place, ending]) =>
      placed('native', expandId(uuids[Number(place)]!), ending),
    ),
  ];
}
