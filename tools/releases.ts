import { createHash } from 'node:crypto';
import { cpSync, existsSync, mkdirSync, readFileSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { latePictures } from './late-pictures';
import type { PageFiles } from './pages';

interface FileRow {
  path: string;
  bytes: number;
  sha256: string;
}

export interface Release {
  readonly gameId: string;
  /** Its folder, from the site on. */
  readonly baseUrl: string;
}

/** The first file that a client opens of each kind of package. */
const ENTRIES = [
  'dragon$/meta.json',
  'vosk/$/index.html',
  'vosk/brann/index.html',
  'migration/corvo/$/index.html',
  'migration/corvo/$/world-contract.json',
  'migration/marl/$/src/settings.js',
  'migration/$/room.html',
  // Until its pages are there.
  'migration/$/room-art.json',
];

export const sha256 = (bytes: Uint8Array | string) => createHash('sha256').update(bytes).digest('hex');

/**
 * Publishes each game package as a directory named by its content, with a manifest that a client can verify. Pages are put
 * into the packages that have art in the page's folder.
 */
export function publishReleases(packages: string, pages: ReadonlyMap<string, PageFiles>, site: string): Release[] {
  const gameIds = existsSync(packages) ? readdirSync(packages).toSorted() : [];
  return gameIds.flatMap((gameId) => {
    const source = path.join(packages, gameId);
    const own = [...pages].filter(([page]) => existsSync(path.join(source, path.dirname(page))));
    const late = [`late/${gameId}.json`, JSON.stringify(latePictures(source, Number(gameId)))] as const;
    return publish(source, new Map([...own.flatMap(([, files]) => [...files]), late]), gameId, site);
  });
}

function publish(source: string, pages: PageFiles, gameId: string, site: string): Release[] {
  const files = [...filesOf(source), ...Array.from(pages, ([name, content]) => rowOf(name, Buffer.from(content)))];
  const names = new Set(files.map((file) => file.path));
  const entry = ENTRIES.map((name) => name.replaceAll('$', gameId)).find((name) => names.has(name));
  if (!entry) {
    console.warn(`The package of game ${gameId} has no file that opens it, so it isn't published.`);
    return [];
  }
  const version = sha256(files.map((file) => `${file.path}\0${file.sha256}\n`).join(''));
  const identity = { gameId, sourceId: Number(gameId), version, entry };
  const manifest = JSON.stringify({ schema: 'tidewyn-subgame-v1', ...identity, files });
  const baseUrl = `/__games/${gameId}/${version}/`;
  const manifestUrl = `${baseUrl}subgame-manifests/${gameId}/${version}.json`;

  // Written last: a folder without it was left half-way.
  const manifestFile = path.join(site, manifestUrl);
  if (!existsSync(manifestFile)) {
    rmSync(path.join(site, '__games', gameId), { recursive: true, force: true });
    cpSync(source, path.join(site, baseUrl), { recursive: true });
    for (const [name, content] of pages) write(path.join(site, baseUrl, name), content);
    write(manifestFile, manifest);
  }
  const release = { ...identity, baseUrl, manifestUrl, manifestSha256: sha256(manifest) };
  return [release];
}

function filesOf(folder: string): FileRow[] {
  return readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => path.join(entry.parentPath, entry.name))
    .toSorted()
    .map((file) => rowOf(path.relative(folder, file).replaceAll(path.sep, '/'), readFileSync(file)));
}

const rowOf = (name: string, bytes: Uint8Array): FileRow => ({
  path: name,
  bytes: bytes.length,
  sha256: sha256(bytes),
});

function write(file: string, content: string | Uint8Array): void {
  mkdirSync(path.dirname(file), { recursive: true });
  writeFileSync(file, content);
}
