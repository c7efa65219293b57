import { createHash } from 'node:crypto';
import { cpSync, existsSync, mkdirSync, readFileSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';

interface FileRow {
  path: string;
  bytes: number;
  sha256: string;
}

/** The file that a client must have verified before it opens a game. */
function entryOf(gameId: string, files: readonly FileRow[]): string {
  const candidates = [`dragon${gameId}/meta.json`, `vosk/${gameId}/index.html`, `migration/${gameId}/room.html`];
  const entry = candidates.find((candidate) => files.some((file) => file.path === candidate)) ?? files[0]?.path;
  if (!entry) throw new Error(`The package of game ${gameId} is empty.`);
  return entry;
}

const sha256 = (bytes: Uint8Array | string) => createHash('sha256').update(bytes).digest('hex');

/** Publishes each game package as a directory named by its content, with a manifest that a client can verify. */
export function publishReleases(packages: string, site: string): object[] {
  if (!existsSync(packages)) return [];
  return readdirSync(packages)
    .sort()
    .map((gameId) => publish(path.join(packages, gameId), gameId, site));
}

function publish(source: string, gameId: string, site: string): object {
  const files = readdirSync(source, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => path.join(entry.parentPath, entry.name))
    .sort()
    .map((file): FileRow => {
      const bytes = readFileSync(file);
      return {
        path: path.relative(source, file).replaceAll(path.sep, '/'),
        bytes: bytes.length,
        sha256: sha256(bytes),
      };
    });
  const version = sha256(files.map((file) => `${file.path}\0${file.sha256}\n`).join(''));
  const entry = entryOf(gameId, files);
  const identity = { gameId, sourceId: Number(gameId), version, entry };
  const manifest = JSON.stringify({ schema: 'tidewyn-subgame-v1', ...identity, files });
  const baseUrl = `/__games/${gameId}/${version}/`;
  const manifestPath = `subgame-manifests/${gameId}/${version}.json`;

  const folder = path.join(site, baseUrl);
  if (!existsSync(path.join(folder, manifestPath))) {
    rmSync(path.join(site, '__games', gameId), { recursive: true, force: true });
    cpSync(source, folder, { recursive: true });
    mkdirSync(path.dirname(path.join(folder, manifestPath)), { recursive: true });
    writeFileSync(path.join(folder, manifestPath), manifest);
  }
  return { ...identity, baseUrl, manifestUrl: baseUrl + manifestPath, manifestSha256: sha256(manifest) };
}
