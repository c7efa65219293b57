import type { SceneNode, Texture } from '../../../../engine/index';
import { ownerId } from '../../../src/packages';
import { fieldsOf, list, type Fields } from '../../../src/packages/model/records';
import { IMAGE_FILE } from '../../../src/packages/model/asset-source';
import { fail, requireValue } from '../../../src/primitives';
import type { VoskSourceArt } from '../art';
import type { SkeletonPlace } from './source-layout';

/** A skeleton that can be played. */
export interface LobbyActor {
  readonly node: SceneNode;
  animations(): readonly string[];
  has(animation: string): boolean;
  play(animation: string, loop: boolean): void;
  tick(seconds: number): void;
}

/** A skeleton as a package has it. */
export interface SkeletonFile {
  /** A binary one, or the document of one that an older version has made. */
  readonly data: Uint8Array | Fields;
  readonly atlas: string;
  readonly pages: ReadonlyMap<string, Texture>;
}

/** Reads a skeleton and gives what makes an actor of it. */
export type SkeletonDecoder = (file: SkeletonFile) => () => LobbyActor;

let decoder: SkeletonDecoder | undefined;

/** Names what plays skeletons. Lobbies go without them until then. */
export const useLobbySkeletons = (decode: SkeletonDecoder | undefined): void => void (decoder = decode);

export interface LobbySkeleton {
  readonly place: SkeletonPlace;
  create(): LobbyActor;
}

export async function lobbySkeleton(source: VoskSourceArt, place: SkeletonPlace): Promise<LobbySkeleton> {
  const decode = decoder ?? fail('缺少原版选场所需的 Spine 运行库');
  const record = await source.read(place.asset);
  const { _atlasText: atlas, textureNames, _skeletonJson: document } = fieldsOf(record.fields(0)?.data);
  const names = list(textureNames);
  const isWhole =
    typeof atlas === 'string' && Array.isArray(textureNames) && names.length === record.dependencies.length;
  requireValue(isWhole, '原版选场动画数据不完整');
  const pages = names.map(async (name, i) => {
    if (typeof name !== 'string') return fail('原版选场动画贴图名无效');
    const image = ownerId(record.dependencies[i]!.uuid) || fail('原版选场动画缺少贴图');
    return [name, await source.texture(source.nativeFile(image, IMAGE_FILE))] as const;
  });
  const isDocument = typeof document === 'object' && document !== null;
  const data = isDocument ? fieldsOf(document) : await source.binary(source.nativeFile(place.asset, /\.bin$/));
  return {
    place,
    create: decode({ data, atlas: (atlas as string).trimStart(), pages: new Map(await Promise.all(pages)) }),
  };
}
