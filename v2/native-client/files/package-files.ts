/*
 * Reads a game's package: single texts, the list of its files, and the description of a pack.
 * Addresses come from subgameUrl, which refuses malformed paths. The list comes from the index
 * inside the app or from a manifest in the downloaded package, and the latter needs the game
 * registered beforehand.
 */
import { assets } from '../../../engine/index';
import { failArt } from '../../client/pym/art/pack-files';
import { isPackMeta, type PymPackMeta } from '../../client/pym/art/pack-meta';
import { isRecord, type Fields } from '../../src/primitives';
import { BUILD } from '../build';
import { parseRecord } from './bytes';
import { embeddedGame } from './embedded-games';
import { readLocalText } from './NativeAssetFiles';
import { isPackagePath } from './package-path';
import { preparedGame, voskWaveFiles } from './prepared-games';
import { subgameUrl } from './SceneAssets';

export const readSubgameText = async (sourceId: number, path: string): Promise<string> =>
  readLocalText(subgameUrl(sourceId, path));

/** The package's files, in the order of its list. */
export async function subgameFiles(sourceId: number): Promise<string[]> {
  if (BUILD.embeddedSubgames) return [...embeddedGame(sourceId).files];
  const { gameId, version, voskWaveVersion } = preparedGame(sourceId);
  // Text that holds no record becomes an empty one, which then fails the check below with the same
  // error as a foreign manifest.
  const manifest = parseRecord(await readSubgameText(sourceId, `subgame-manifests/${gameId}/${version}.json`)) ?? {};
  const isOurs =
    manifest.schema === 'tidewyn-subgame-v1' && manifest.sourceId === sourceId && manifest.version === version;
  // An entry without a path yields undefined, which isPackagePath refuses, so one bad entry
  // rejects the whole list.
  const paths = isOurs && Array.isArray(manifest.files) ? manifest.files.map((file: Fields) => file?.path) : [];
  if (!isOurs || !Array.isArray(manifest.files) || !paths.every(isPackagePath)) throw new Error('子游戏资源清单无效');
  // The manifest may name wave files already; the set keeps the first mention.
  return [...new Set([...paths, ...(voskWaveVersion ? voskWaveFiles : [])])];
}

/** A second-family pack's description, its file names turned into addresses. */
export async function loadPymMeta(sourceId: number): Promise<PymPackMeta> {
  const file = subgameUrl(sourceId, `dragon${sourceId}/meta.json`);
  const faults = await assets.load([file]);
  const loaded = assets.json<Fields>(file);
  const meta = isRecord(loaded?.data) ? loaded.data : loaded;
  if (!isPackMeta(meta)) return failArt('游戏资料尚未加载', faults);
  const address = (path: string) => subgameUrl(sourceId, path);
  // A copy is returned, so the loaded record keeps its plain paths and they can't be turned into
  // addresses twice.
  return {
    ...meta,
    resources: Object.fromEntries(Object.entries(meta.resources).map(([name, path]) => [name, address(path)])),
    sheets: meta.sheets.map((sheet) => ({ ...sheet, json: address(sheet.json), png: address(sheet.png) })),
  };
}
