import { isInteger, isRecord } from '../../src/primitives';
import { familyOf } from '../../src/primitives/sources';

/** One game of the release index. */
export interface SubgameRecord {
  sourceId: number;
  gameId: string;
  /** SHA-256 digits that name the release's directory. */
  version: string;
  baseUrl: string;
  /** The file that a client opens first. */
  entry: string;
  manifestUrl: string;
  manifestSha256: string;
  /** The app can't open its rooms. It looks here before it asks its shell for the package. */
  inBrowserAlone?: boolean;
}

/** A package without a page, in a family whose games need one. */
export const isForAppAlone = ({ sourceId, entry }: SubgameRecord): boolean =>
  familyOf(sourceId) !== 'pym' && !entry.endsWith('.html');

/** In the order in which a player sees them. */
export type HostedPage = 'lobby' | 'room';

export interface SubgameFile {
  path: string;
  bytes: number;
  sha256: string;
  /** Which of a hosted game's pages asks for it first, if they begin with it. */
  page?: HostedPage | undefined;
}

const DIGEST = /^[a-f0-9]{64}$/;

const isDigest = (value: unknown): value is string => typeof value === 'string' && DIGEST.test(value);

/** A relative path that can only lead further down, whatever it is joined to. */
export function pathOK(path: unknown): path is string {
  // oxlint-disable-next-line no-control-regex
  if (typeof path !== 'string' || /[\\?#%:\u0000-\u001f]/.test(path)) return false;
  return path.split('/').every((segment) => segment !== '' && segment !== '.' && segment !== '..');
}

function isSubgameRecord(value: unknown): value is SubgameRecord {
  if (!isRecord(value)) return false;
  const { sourceId, gameId, version, baseUrl, entry, manifestUrl, manifestSha256 } = value;
  return (
    isInteger(sourceId, Number.MIN_SAFE_INTEGER) &&
    gameId === String(sourceId) &&
    isDigest(version) &&
    baseUrl === `/__games/${gameId}/${version}/` &&
    pathOK(entry) &&
    manifestUrl === `${baseUrl}subgame-manifests/${gameId}/${version}.json` &&
    isDigest(manifestSha256)
  );
}

/** The list of published games; the client's build comes with it. */
export const isReleaseIndex = (index: unknown): index is { readonly games: unknown[]; readonly releaseId: unknown } =>
  isRecord(index) && index.schema === 'tidewyn-subgames-v1' && Array.isArray(index.games);

/** The list of one release's files. */
export const isManifestOf = (record: SubgameRecord, manifest: unknown): manifest is { readonly files: unknown[] } =>
  isRecord(manifest) &&
  manifest.schema === 'tidewyn-subgame-v1' &&
  (['gameId', 'sourceId', 'version', 'entry'] as const).every((key) => manifest[key] === record[key]) &&
  Array.isArray(manifest.files);

/** The index's games by source id; nothing when one of them breaks a rule. */
export function readGames(games: readonly unknown[]): Map<number, SubgameRecord> | undefined {
  if (!games.every(isSubgameRecord)) return undefined;
  const byId = new Map(games.map((game) => [game.sourceId, game]));
  return byId.size === games.length ? byId : undefined;
}

/** A manifest's files by path; nothing when one of them breaks a rule. */
export function readFiles(files: readonly unknown[]): Map<string, SubgameFile> | undefined {
  if (!files.every(isSubgameFile)) return undefined;
  const byPath = new Map(files.map((file) => [file.path, file]));
  return byPath.size === files.length ? byPath : undefined;
}

function isSubgameFile(value: unknown): value is SubgameFile {
  return isRecord(value) && pathOK(value.path) && isInteger(value.bytes) && isDigest(value.sha256);
}
