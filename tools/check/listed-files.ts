import path from 'node:path';
import type { PymPackMeta } from '../../v2/client/pym/art/pack-meta';
import { lobbyPlaces } from '../../v2/client/pym/lobby/lobby-looks';
import { marlAssetId, parseMarlSettings } from '../../v2/native-client/marl/package/settings';
import { expandId, type BundleConfig } from '../../v2/src/packages';
import { isPage } from '../game-pages';
import { isBundleConfig } from '../package-files';

/** Whether there is a file of that name. "*" stands for what a build or a kind of file puts there. */
export function finder(files: readonly string[]): (name: string) => boolean {
  // Builds may write a file's version before its ending, and lists don't tell it.
  const plain = files.map((file) => file.replace(/\.[\da-f]{5}(?=\.\w+$)/, ''));
  const known = new Set(
    [...files, ...plain].flatMap((file) => [file, file.replace(/\.\w+$/, '.*'), file.replace(/\.\w+(?=\.\w+$)/, '.*')]),
  );
  return (name) => known.has(name);
}

/** What our pages start the engine with: it names the lists of the bundles, which others find in their own way. */
const SETTINGS = /\/src\/settings[\w.-]*\.json$/;
interface Settings {
  readonly bundles?: Readonly<Record<string, string>>;
}

/** The files that a list of the package names, by their paths in it. */
export function listedIn(game: string, file: string, text: () => string): string[] {
  const home = path.posix.dirname(file);
  const from = (folder: string, names: readonly string[]) => names.map((name) => path.posix.join(folder, name));
  if (isPage(file)) return loadedBy(file, text(), 'link');
  if (file === `dragon${game}/meta.json`) {
    const { resources, sheets } = JSON.parse(text()) as PymPackMeta;
    const lobby = Object.values(lobbyPlaces(Number(game)))
      .flat()
      .map((place) => `assets/${place}`)
      .filter((place) => !(place in resources));
    return [...Object.values(resources), ...sheets.flatMap(({ json, png }) => [json, png]), ...from(home, lobby)];
  }
  if (file === `migration/marl/${game}/src/settings.js`) return from(`${home}/..`, marlFiles(text()));
  if (SETTINGS.test(file))
    return from(`${home}/..`, Object.values((JSON.parse(text()) as Settings).bundles ?? {}).filter(isBundleConfig));
  if (isBundleConfig(file)) return from(home, bundleFiles(text()));
  return [];
}

const ADDRESS = /<(script|link)\b[^>]*\s(?:src|href)="([^"?#]+)/gi;
/** On a server, this one or another, or in the page itself. */
const ELSEWHERE = /^(?:\/|[a-z][\w+.-]*:)/i;

/** What a page loads from its package by elements of that kind. */
export const loadedBy = (page: string, html: string, wanted: 'script' | 'link'): string[] =>
  Array.from(html.replace(/<!--.*?-->/gs, '').matchAll(ADDRESS)).flatMap(([, kind, address]) =>
    kind!.toLowerCase() === wanted && !ELSEWHERE.test(address!)
      ? path.posix.join(path.posix.dirname(page), address!)
      : [],
  );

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
