/*
 * Loads pictures first and hands back plain functions that make or draw them later without
 * waiting. Pictures can be asked for by reference, by name within an atlas, or as a whole atlas at
 * once. The ways that make nodes all end in prepareSprite, while prepareSlice draws into a node
 * that the caller already has.
 */
import { SceneNode } from '../../../../engine/index';
import { fieldsOf } from '../../../src/packages/model/records';
import { fail, isRecord, requireValue, type Fields } from '../../../src/primitives';
import { refOf, type AssetRef } from '../package/rows';
import { drawMarlFrame, drawSlicedFrame, hasInsets } from './frame-art';
import type { MarlVexaArt } from './MarlVexaArt';

/** Makes a node with the picture, the middle of it on the node's point. */
export type MakeSprite = () => SceneNode;

export async function prepareSprite(art: MarlVexaArt, ref: AssetRef): Promise<MakeSprite> {
  const frame = await art.frameOf(ref);
  return () => {
    // The node has the size of the untrimmed picture, though only the trimmed part is drawn.
    const node = new SceneNode('sprite').size(frame.originalWidth, frame.originalHeight);
    // The offset keeps the untrimmed picture's middle on the point: a part 80 wide with offset 5
    // runs from -35 to 45.
    drawMarlFrame(node, frame, frame.offsetX - frame.width / 2, frame.offsetY - frame.height / 2);
    return node;
  };
}

export async function prepareAtlasSprite(art: MarlVexaArt, path: string, name: string): Promise<MakeSprite> {
  const frames = await atlasFrames(art, path);
  // An unknown atlas gives an empty record, so it fails here in the same way as an unknown name.
  return prepareSprite(art, refOf(frames[name]) ?? fail(`MARL_NATIVE_ATLAS_FRAME: ${name}`));
}

/** The pictures of an atlas by their names. */
export async function atlasFrames(art: MarlVexaArt, path: string): Promise<Fields> {
  const atlas = art.assets.named(path, 'cc.SpriteAtlas');
  return atlas ? fieldsOf((await art.assets.record(atlas))._spriteFrames) : {};
}

export async function prepareAtlasSprites(art: MarlVexaArt, ref: AssetRef): Promise<Map<string, MakeSprite>> {
  const { __type__: type, _spriteFrames: frames } = await art.assets.record(ref);
  if (type !== 'cc.SpriteAtlas' || !isRecord(frames)) return fail(`MARL_NATIVE_SPRITE_ATLAS: ${ref}`);
  // The pictures load side by side, and one that can't be read fails the whole atlas.
  const sprites = Object.entries(frames).map(
    async ([name, frame]) => [name, await prepareSprite(art, refOf(frame) ?? '')] as const,
  );
  return new Map(await Promise.all(sprites));
}

/** Adds a picture whose borders keep their width to a node's drawing. */
export type DrawSlice = (node: SceneNode, x: number, y: number, width: number, height: number) => void;

export async function prepareSlice(art: MarlVexaArt, ref: AssetRef): Promise<DrawSlice> {
  const frame = await art.frameOf(ref);
  // Checked while loading, so a picture without borders is refused before anything is drawn with
  // it.
  requireValue(hasInsets(frame), `MARL_NATIVE_SLICED_FRAME: ${ref}`);
  return (node, x, y, width, height) => drawSlicedFrame(node, frame, x, y, width, height);
}
