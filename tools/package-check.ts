import { readFileSync } from 'node:fs';
import path from 'node:path';
import { realPackage, realPackages } from '../content/real-packages';
import type { PymPackMeta } from '../v2/client/pym/art/pack-meta';
import { lobbyPlaces } from '../v2/client/pym/lobby/lobby-looks';
import { pathOK } from '../v2/client/SubgameAssets/records';
import { marlAssetId, parseMarlSettings } from '../v2/native-client/marl/package/settings';
import { CORVO_BUNDLES } from '../v2/src/mirror-corvo/art';
import { expandId, type BundleConfig } from '../v2/src/packages';
import { familyOf, type Family } from '../v2/src/primitives/sources';
import { adapterNames } from './adapters';
import { damageOf } from './damage';
import { missingPage, roomPage } from './game-pages';
import { isBundleConfig, packageFiles } from './package-files';
import { root } from './stamp';

/** What no room of a family's games opens without. "$" is the game, "*" what its build puts there. */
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
    ...['batch0', 'batch1', 'batch2', 'bonus1', 'bonus2'].map((bundle) => `migration/$/assets/${bundle}/config.json`),
  ],
};

/** The first family's games have little in common. */
const VOSK_NEEDS: Readonly<Record<string, readonly string[]>> = {
  14003: ['vosk/14003/remote/Quillvane/config.*.json'],
  38001: ['vosk/brann/assets/Brannock/config.*.json'],
  38002: ['vosk/brann/assets/Wendlow/config.*.json'],
  38003: ['vosk/38003/remote/GameResources/config.*.json'],
};

/** Our pages begin with these; the app does without. */
const PAGE_SETTINGS: Readonly<Record<string, string>> = {
  14003: 'vosk/14003/src/settings.*.json',
  38001: 'vosk/brann/src/settings.*.json',
  38002: 'vosk/brann/src/settings.*.json',
  38003: 'vosk/38003/src/settings.*.json',
  7011: 'migration/7011/src/settings-preview.json',
};

export interface PackageReport {
  /** A sentence for each package that no room opens with. */
  readonly refusals: readonly string[];
  /** What the others lack, and which of them no browser can show. */
  readonly warnings: readonly string[];
  /** Folders of refused packages, and broken files of others: clients know how to do without a file, and not how to read it. */
  readonly unusable: ReadonlySet<string>;
}

/** Looks through the real packages. One that is refused keeps out its own game alone. */
export function checkPackages(): PackageReport {
  const refusals: string[] = [];
  const warnings: string[] = [];
  const unusable = new Set<string>();
  for (const game of realPackages()) {
    const folder = realPackage(game)!;
    const subject = `The package in ${path.relative(root, folder)}`;
    const { refusal, lacks, broken } = faultsOf(game, folder);
    if (refusal) {
      refusals.push(`${subject} ${refusal}.`);
      unusable.add(folder);
      continue;
    }
    if (lacks) warnings.push(`${subject} ${lacks}. Its game opens without.`);
    for (const file of broken) unusable.add(path.join(folder, file));
    const page = missingPage(game, folder);
    if (page) warnings.push(`${subject} has no page (${page}), so its game plays in the app alone.`);
  }
  return { refusals, warnings, unusable };
}

interface Faults {
  /** Why no room opens. */
  readonly refusal?: string;
  /** What a room opens without. */
  readonly lacks?: string;
  readonly broken: readonly string[];
}

function faultsOf(game: string, folder: string): Faults {
  const family = familyOf(Number(game));
  if (!family) return { refusal: 'belongs to no game: its folder has to be named by the number of one', broken: [] };
  const needed = [...NEEDS[family], ...(VOSK_NEEDS[game] ?? [])].map((name) => name.replaceAll('$', game));
  const wanted = [PAGE_SETTINGS[game] ?? []].flat();
  const files = packageFiles(folder);
  const damages = new Map<string, string>();
  for (const file of files) {
    const bytes = readFileSync(path.join(folder, file));
    // The app reads those of all bundles.
    if (isBundleConfig(file)) needed.push(file);
    try {
      const damage = damageOf(file, bytes);
      if (damage) throw new Error(damage);
      const named = namedIn(game, file, () => new TextDecoder().decode(bytes));
      needed.push(...(named.needed ?? []));
      wanted.push(...(named.wanted ?? []));
    } catch (error) {
      damages.set(file, error instanceof Error ? error.message : String(error));
    }
  }
  const broken = [...damages.keys()];
  const added = adapterNames();
  const isThere = finder([...files, ...added]);
  const isWhole = finder([...files.filter((file) => !damages.has(file)), ...added]);
  const lacks = (names: readonly string[]) => {
    const [first, ...others] = new Set(names);
    if (!first) return undefined;
    const file = broken.find((each) => finder([each])(first));
    const why = file ? damages.get(file) : !pathOK(first) && 'no client can ask for a file of this name';
    return `lacks ${first}${why ? ` (${why})` : ''}${others.length > 0 ? ` and ${others.length} more files` : ''}`;
  };
  return {
    refusal: lacks(needed.filter((name) => !isWhole(name))),
    lacks: lacks([...broken, ...wanted.filter((name) => !isThere(name))]),
    broken,
  };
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

/** What a list of the package names, by the paths in it: what no room opens without, and what it only wants. */
interface Named {
  readonly needed?: readonly string[];
  readonly wanted?: readonly string[];
}

function namedIn(game: string, file: string, read: () => string): Named {
  const home = file.slice(0, file.lastIndexOf('/') + 1);
  const from = (folder: string, names: readonly string[]) => names.map((name) => path.posix.join(folder, name));
  if (file.endsWith('.html')) {
    const { scripts, links } = loadedBy(read());
    // Where its lobby doesn't start, the hall offers a game's rooms itself.
    if (file !== roomPage(game)) return { wanted: from(home, [...scripts, ...links]) };
    // Without it no client opens such a page.
    const protocol = familyOf(Number(game)) === 'marl' ? ['protocol.json'] : [];
    return { needed: from(home, [...scripts, ...protocol]), wanted: from(home, links) };
  }
  if (file === `dragon${game}/meta.json`) {
    const { resources, sheets } = JSON.parse(read()) as PymPackMeta;
    const lobby = Object.values(lobbyPlaces(Number(game)))
      .flat()
      .map((place) => `assets/${place}`)
      .filter((place) => !(place in resources));
    const listed = [...Object.values(resources), ...sheets.flatMap(({ json, png }) => [json, png])];
    return { needed: [...listed, ...from(home, lobby)] };
  }
  if (file === `migration/marl/${game}/src/settings.js`) return { wanted: from(`${home}..`, marlFiles(read())) };
  if (isBundleConfig(file)) return { wanted: from(home, bundleFiles(read())) };
  return {};
}

const ADDRESS = /<(script|link)\b[^>]*\s(?:src|href)="([^"?#]+)/gi;
/** On a server, this one or another, or in the page itself. */
const ELSEWHERE = /^(?:\/|[a-z][\w+.-]*:)/i;

/** What a page loads from its package. */
function loadedBy(html: string) {
  const scripts: string[] = [];
  const links: string[] = [];
  for (const [, kind, address] of html.replace(/<!--.*?-->/gs, '').matchAll(ADDRESS))
    if (!ELSEWHERE.test(address!)) (kind!.toLowerCase() === 'script' ? scripts : links).push(address!);
  return { scripts, links };
}

function marlFiles(script: string): string[] {
  const settings = parseMarlSettings(script);
  const { assetTypes, rawAssets, packedAssets } = settings;
  const placed = (kind: string, id: string, ending: string) => `res/${kind}/${id.slice(0, 2)}/${id}.${ending}`;
  const raw = Object.entries(rawAssets.assets) as [string, readonly [path: string, type: number]][];
  return [
    ...Object.keys(packedAssets).map((pack) => placed('import', pack, 'json')),
    ...raw.flatMap(([ref, [, type]]) =>
      STORED.test(String(assetTypes[type])) ? [placed('raw-assets', expandId(marlAssetId(settings, ref)), '*')] : [],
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
