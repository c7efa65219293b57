import { BUILD } from '../build';
import { embeddedGame } from './embedded-games';
import { fileUrl, isGameId, isPackagePath, localSegments } from './package-path';
import { preparedGame, preparedGames, voskWaveFiles, waveDirectory } from './prepared-games';

const EMBEDDED = 'tidewyn-embedded';

/** Address of a file of a game's package, or of a directory where the path ends in "/". Nobody else builds one. */
export function subgameUrl(sourceId: number, path: string): string {
  const directory = BUILD.embeddedSubgames ? embeddedDirectory(sourceId) : preparedDirectory(sourceId, path);
  if (!isPackagePath(path.replace(/\/$/, ''))) throw new Error('游戏资源路径无效');
  return fileUrl(directory, path);
}

function embeddedDirectory(sourceId: number): string {
  embeddedGame(sourceId);
  return `/${EMBEDDED}/${sourceId}`;
}

function preparedDirectory(sourceId: number, path: string): string {
  const game = preparedGame(sourceId);
  return game.voskWaveVersion && voskWaveFiles.includes(path) ? waveDirectory(game) : game.directory;
}

/** The packed asset behind such an address, where the packages are inside the app. */
export function embeddedSubgameAsset(url: string): string | undefined {
  if (!BUILD.embeddedSubgames) return undefined;
  const [root, id, ...parts] = localSegments(url);
  if (root !== EMBEDDED || !isGameId(id) || parts.length === 0) throw new Error('子游戏资源路径无效');
  const path = parts.join('/');
  if (!embeddedGame(Number(id)).files.has(path)) throw new Error('安装包中没有此游戏资源');
  return `tidewyn-games/files/${path}`;
}

/** The device's file behind such an address, where the packages are downloaded. */
export function localSubgamePath(url: string): string {
  const file = `/${localSegments(url).join('/')}`;
  for (const game of preparedGames()) {
    const path = below(game.directory, file);
    if (path === undefined) continue;
    const isShared = path.startsWith('.shared/');
    const wave = game.voskWaveVersion ? below(waveDirectory(game), file) : undefined;
    if (!isShared || (wave !== undefined && voskWaveFiles.includes(wave))) return file;
    break;
  }
  throw new Error('子游戏资源路径无效');
}

const below = (directory: string, file: string): string | undefined =>
  file.startsWith(`${directory}/`) ? file.slice(directory.length + 1) : undefined;

/** Names the installed version: every cache of loaded art carries it in its keys. */
export function subgameAssetCacheKey(sourceId: number): string {
  if (BUILD.embeddedSubgames) return `${sourceId}:${embeddedGame(sourceId).version}`;
  const { version, voskWaveVersion } = preparedGame(sourceId);
  return [sourceId, version, ...(voskWaveVersion ? [voskWaveVersion] : [])].join(':');
}
