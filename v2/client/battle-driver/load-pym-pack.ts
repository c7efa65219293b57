import { assets, type AssetRequest } from '../../../engine/index';
import { loadSourcePack, packageAccess } from '../pym/art';
import { packFiles } from '../pym/art/load-pack';
import { loadPymNativeCannonControls } from '../pym/controls';
import { loadPymMoneyView } from '../pym/money';
import { SCENE_PICTURES } from './scene';

/** What a second-family room draws with. */
const LOADERS: readonly ((sourceId: number, told?: (share: number) => void) => Promise<unknown>)[] = [
  loadSourcePack,
  loadPymNativeCannonControls,
  loadPymMoneyView,
];

export async function loadPymPack(sourceId: number, told?: (share: number) => void): Promise<void> {
  await Promise.all(LOADERS.map((load) => load(sourceId, told)));
}

/** All that a room of the game begins with. The scene's small pictures lie between the others: alone they don't fill a line. */
export async function pymFiles(sourceId: number): Promise<AssetRequest[]> {
  const files = packFiles(sourceId, await packageAccess().meta(sourceId));
  const small = [...SCENE_PICTURES];
  return [...files.flatMap((file) => [file, ...small.splice(0, 1)]), ...small];
}

/** So few that whatever the player wants instead is hardly held up. */
const AT_ONCE = 6;

/**
 * Fetches a game's art while the player still chooses his tier. It ends when he has turned to something else, and tells of
 * no fault: the entry asks for whatever is missing.
 */
export async function fetchPymPack(sourceId: number, isWanted: () => boolean): Promise<void> {
  const files = await pymFiles(sourceId);
  const fetchNext = async (): Promise<void> => {
    for (let file = files.shift(); file && isWanted(); file = files.shift()) await assets.load([file]);
  };
  await Promise.all(Array.from({ length: AT_ONCE }, fetchNext));
}
