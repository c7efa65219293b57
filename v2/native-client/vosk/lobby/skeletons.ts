/*
 * Turns a skeleton place of the lobby layout into a factory for its actors. The asset's record
 * gives the atlas text, the texture names and perhaps the skeleton as JSON; without that, a native
 * binary is read. Skeleton and pages load side by side and are decoded once, so each `create()`
 * builds a new actor from the same decoded data.
 */
import { ownerId } from '../../../src/packages';
import { IMAGE_FILE } from '../../../src/packages/model/asset-source';
import { fieldsOf, list } from '../../../src/packages/model/records';
import { fail, isRecord, requireValue } from '../../../src/primitives';
import { decodeVexaSpine38, VexaSpine38 } from '../../kit/skeleton';
import type { VoskSourceArt } from '../art';
import type { SkeletonPlace } from './source-layout';

export type LobbyActor = VexaSpine38;

export interface LobbySkeleton {
  readonly place: SkeletonPlace;
  create(): LobbyActor;
}

export async function lobbySkeleton(source: VoskSourceArt, place: SkeletonPlace): Promise<LobbySkeleton> {
  const record = await source.read(place.asset);
  const { _atlasText: atlas, textureNames, _skeletonJson: document } = fieldsOf(record.fields(0)?.data);
  const names = list(textureNames);
  // Names and dependencies are paired by index below, so their counts must agree: three names with
  // two dependencies are refused here.
  const isWhole =
    typeof atlas === 'string' && Array.isArray(textureNames) && names.length === record.dependencies.length;
  requireValue(isWhole, '原版选场动画数据不完整');
  const pages = names.map(async (name, i) => {
    if (typeof name !== 'string') return fail('原版选场动画贴图名无效');
    const image = ownerId(record.dependencies[i]!.uuid) || fail('原版选场动画缺少贴图');
    return [name, await source.texture(source.nativeFile(image, IMAGE_FILE))] as const;
  });
  const [data, textures] = await Promise.all([
    isRecord(document) ? document : source.binary(source.nativeFile(place.asset, /\.bin$/)),
    Promise.all(pages),
  ]);
  const decoded = decodeVexaSpine38(data, (atlas as string).trimStart(), new Map(textures));
  return { place, create: () => new VexaSpine38(decoded) };
}
