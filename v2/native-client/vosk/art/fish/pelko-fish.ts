/*
 * Reads each row of the fish table of 38003 into a look under its type number. A row that lists
 * clips becomes a textured model with one set of parts for each clip name; any other becomes a
 * flat swim clip. Rows are read side by side, and one that fails is left out of the map.
 */
import { M7011MeshReader } from '../../../../src/packages/model';
import { requireValue } from '../../../../src/primitives';
import { PELKO_BOSS, PELKO_FISH, type PelkoFishArt } from '../../../../src/vosk/pelko-art/fish';
import type { ClipArt } from '../../../kit/picture/clip-art';
import { loadPrefabVisual } from '../../../kit/prefab/prefab-visual';
import { DEFAULT_CLIP, withTextures, type VoskModel, type VoskTexturedPart } from '../models/model';
import type { VoskSourceArt } from '../package/VoskSourceArt';
import type { FishArt } from './fish-art';
import type { VoskFishClips } from './fish-clips';

/** The fish of game 38003: small ones are clips, great ones models. */
export async function readPelkoFish(source: VoskSourceArt): Promise<FishArt> {
  const reader = new M7011MeshReader(source, (path) => source.binary(path));
  const read = async (row: PelkoFishArt): Promise<VoskFishClips> =>
    row.clips
      ? { swim: NO_CLIP, model: await readModel(source, reader, row) }
      : { swim: await readSwim(source, row.prefab) };
  const fish = await Promise.all(
    PELKO_FISH.map(async (row) => [String(row.type), await source.optional(row.prefab, read(row))] as const),
  );
  // One reader serves all models, so its list of gaps is complete only after every fish has been
  // read.
  for (const gap of reader.animationGaps) source.lacks(gap);
  const fishClips = new Map(fish.flatMap(([key, clips]) => (clips ? [[key, clips] as const] : [])));
  return { fishClips, bonusClips: new Map(), fish: (type) => fishClips.get(String(type)) };
}

/** Most fish are one picture that the prefab's own clip changes, whatever that calls the node. */
async function readSwim(source: VoskSourceArt, path: string): Promise<ClipArt> {
  const { dependencies } = await source.prefab(path);
  const own = dependencies.find(({ field }) => field === '_defaultClip');
  // A prefab without a default clip, or with one that has no tracks, is drawn from its nodes
  // instead.
  const clip = own && (await source.clipOrGap(own.uuid));
  return clip?.tracks.length ? clip : loadPrefabVisual(source, path, { centerRoot: true });
}

/**
 * A look must have a swim, so a fish that is shown by its model gets this empty one.
 */
const NO_CLIP = { duration: 1, speed: 1, tracks: [] };

async function readModel(
  source: VoskSourceArt,
  reader: M7011MeshReader,
  { type, prefab: path, clips = [], scale }: PelkoFishArt,
): Promise<VoskModel> {
  const ref = { bundle: 'GameResources', path };
  await source.prepareMesh(ref);
  const read = clips.map(async (clipName): Promise<[string, readonly VoskTexturedPart[]]> => {
    const { parts } = await reader.model(ref, {
      preferredScale: scale,
      clipName,
      skipUntextured: type === PELKO_BOSS,
      includeSkinRoot: true,
      globalJoints: true,
    });
    requireValue(parts.length > 0, 'VOSK_NATIVE_MODEL_EMPTY');
    // Parts without a wave pass; a part with one needs its second set of texture coordinates.
    const hasWaves = parts.every(({ wave, uvs2 }) => !wave || uvs2);
    requireValue(hasWaves, `VOSK_PELKO_WAVE_UV_MISSING:${path}`);
    return [clipName, await Promise.all(parts.map((part) => withTextures(source, part)))];
  });
  // The order of the names is kept, so the default is the first one listed, whichever was read
  // first. An empty list would have no model[0] and fail.
  const model = await Promise.all(read);
  return new Map([...model, [DEFAULT_CLIP, model[0]![1]]]);
}
