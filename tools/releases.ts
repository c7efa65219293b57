import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, readdirSync, statSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { realPackage, realPackages } from '../content/real-packages';
import { isFurtherParcel, isParcel } from '../files/parcel';
import { SCRIPT_LIST } from '../migration/corvo/21008/client/scripts';
import type { SubgameRecord } from '../v2/client/SubgameAssets/records';
import type { PageFiles } from './adapters';
import type { PackageReport } from './check/package-check';
import { entranceOf, isPage, pagesFor } from './game-pages';
import { addLobbyFiles, LOBBY_FILES } from './lobby-files';
import { MANIFESTS, packageFiles } from './package-files';
import { orderOfOurPages, orderOfTheirPages } from './page-order';
import { parcelsOf, wantedTogether } from './parcels';

export const sha256 = (bytes: Uint8Array | string) => createHash('sha256').update(bytes).digest('hex');

/** What hosted games are shown by. */
export interface HostedPages {
  /** The files of each page of ours, which runs the samples. */
  readonly pages: ReadonlyMap<string, PageFiles>;
  /** The scripts that the pages of real packages end with. */
  readonly adapters: PageFiles;
}

const ALL_WELL = { unusable: new Set<string>(), inBrowserAlone: new Set<string>() };

/**
 * Publishes each game package as a directory named by its content, with a manifest that a client can verify. A real package
 * takes the samples' place.
 */
export function publishReleases(
  samples: string,
  hosted: HostedPages,
  site: string,
  { unusable, inBrowserAlone }: Pick<PackageReport, 'unusable' | 'inBrowserAlone'> = ALL_WELL,
): SubgameRecord[] {
  const drawn = existsSync(samples) ? readdirSync(samples) : [];
  return [...new Set([...drawn, ...realPackages()])].toSorted().flatMap((gameId) => {
    const source = realPackage(gameId) ?? path.join(samples, gameId);
    if (unusable.has(source)) return [];
    const release = publish(source, (file) => !unusable.has(path.join(source, file)), hosted, gameId, site);
    return inBrowserAlone.has(gameId) ? { ...release, inBrowserAlone: true } : release;
  });
}

/** Our pages go into the packages that have art for them. One that brings its own page gets only the adapters. */
function addedTo(source: string, { pages, adapters }: HostedPages): PageFiles {
  const folders = new Set(Array.from(pages.keys(), (page) => path.posix.dirname(page)));
  const added = [...folders].flatMap((folder) => {
    const home = path.join(source, folder);
    const whose = pagesFor(home);
    if (whose === 'none') return [];
    if (whose === 'own') {
      const ours = [...adapters].filter(([file]) => file.startsWith(`${folder}/`));
      const theirs = packageFiles(home).filter((file) => !adapters.has(`${folder}/${file}`));
      return [...ours, [`${folder}/${SCRIPT_LIST}`, scriptList(home, theirs)] as const];
    }
    return [...pages].flatMap(([page, files]) => (path.posix.dirname(page) === folder ? [...files] : []));
  });
  return new Map(added);
}

/** A page that fetches its game's scripts by itself finds here what they are called, with their bytes. */
const scriptList = (home: string, files: readonly string[]): string =>
  JSON.stringify(
    files
      .filter((file) => file.endsWith('.js') && !file.startsWith('assets/'))
      .map((file) => [file, statSync(path.join(home, file)).size]),
  );

function publish(
  source: string,
  isUsable: (file: string) => boolean,
  hosted: HostedPages,
  gameId: string,
  site: string,
): SubgameRecord {
  const own = packageFiles(source).filter(isUsable);
  const added = new Map([...addedTo(source, hosted)].filter(([file]) => isUsable(file)));
  const contents = new Map<string, Uint8Array>([
    ...own.map((name) => [name, readFileSync(path.join(source, name))] as const),
    ...Array.from(added, ([name, content]) => [name, Buffer.from(content)] as const),
  ]);
  // Those of an earlier release hold its files as they were then.
  const oldParcels = Array.from(contents).flatMap(([name, bytes]) => (isParcel(name, bytes) ? name : []));
  for (const name of oldParcels) contents.delete(name);
  const entrance = entranceOf(gameId).entry;
  const home = `${path.posix.dirname(entrance)}/`;
  // What isn't a page tells the browser that the game is for the app.
  const isForApp = (name: string) => name.startsWith(home) && !isPage(name);
  const entry = contents.has(entrance) ? entrance : ([...contents.keys()].find(isForApp) ?? entrance);
  const hasOurLobby = added.has(`${home}lobby.html`) || contents.has(home + LOBBY_FILES);
  if (home.startsWith('vosk/') && hasOurLobby) addLobbyFiles(contents, source, home);
  // A page that comes with its package fetches its files in its own way.
  const isOurPage = added.has(entry);
  const together = isOurPage || oldParcels.some(isFurtherParcel) ? wantedTogether(gameId, source, own) : [];
  for (const [name, parcel] of parcelsOf(home, contents, together)) {
    if (!contents.has(name)) contents.set(name, parcel);
  }
  const ours = Array.from(hosted.pages).filter(([page]) => added.has(page));
  const order = isOurPage ? orderOfOurPages(home, contents, ours) : orderOfTheirPages(contents);
  const files = Array.from(contents, ([name, bytes]) => ({
    path: name,
    bytes: bytes.length,
    sha256: sha256(bytes),
    page: order.get(name),
  }));
  const version = sha256(JSON.stringify(files));
  const identity = { gameId, sourceId: Number(gameId), version, entry };
  const manifest = JSON.stringify({ schema: 'tidewyn-subgame-v1', ...identity, files });
  const baseUrl = `/__games/${gameId}/${version}/`;
  const manifestUrl = `${baseUrl}${MANIFESTS}${gameId}/${version}.json`;

  for (const [name, bytes] of contents) write(path.join(site, baseUrl, name), bytes);
  write(path.join(site, manifestUrl), manifest);
  return { ...identity, baseUrl, manifestUrl, manifestSha256: sha256(manifest) };
}

function write(file: string, content: string | Uint8Array): void {
  mkdirSync(path.dirname(file), { recursive: true });
  writeFileSync(file, content);
}
