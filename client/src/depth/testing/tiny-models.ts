/*
 * Makes small models and pictures for tests. A model takes the whole way round: its texture,
 * effect, material, mesh and swimming clip are written into a bundle as a prefab, and the mesh
 * reader then builds the model from that bundle, so writer and reader must agree on it. Pictures
 * are drawn on a canvas and adopted as textures, apart from any model.
 */
import { assets, type Texture } from '../../../../engine/index';
import { M7011MeshReader, type M7011Model } from '../../../../v2/src/packages/model';
import { writtenSource } from '../../../../v2/src/packages/model/testing/written-source';
import {
  BundleWriter,
  component,
  modelNode,
  ModelWriter,
  turns,
  type MaterialOptions,
  type MeshPiece,
} from '../../../../v2/src/packages/write';

export interface ModelLook {
  readonly mesh: MeshPiece;
  /** States of the effect's pass. */
  readonly pass?: Record<string, never> | object;
  readonly material?: Partial<MaterialOptions>;
  readonly effect?: string;
  readonly programs?: Readonly<Record<string, string>>;
  /** More properties that take the picture. */
  readonly links?: readonly string[];
}

export const ADDED = {
  blendState: { targets: [{ blend: true, blendSrc: 2, blendDst: 1, blendSrcAlpha: 0, blendDstAlpha: 1 }] },
};

/** Writes a model into a package and reads it back. A mesh with joints swings its tail once in two seconds. */
export async function tinyModel({
  mesh,
  pass = {},
  material,
  effect = 'builtin-unlit',
  programs,
  links = [],
}: ModelLook): Promise<M7011Model> {
  const bundle = new BundleWriter('batch2');
  const models = new ModelWriter(bundle);
  const mainTexture = models.texture('skin/texture', bundle.image('skin', new Uint8Array([1])));
  // `material` is spread last, so textures or an effect given there replace the ones built here as
  // a whole; they aren't merged.
  const skin = models.material('skin/material', {
    effect: models.effect('effect', { name: effect, techniques: [pass as never], programs }),
    textures: Object.fromEntries(['mainTexture', ...links].map((name) => [name, mainTexture])),
    ...material,
  });
  const shown = { mesh: models.mesh('body', [mesh]), materials: [skin] };
  const tail = modelNode('Tail');
  const rig = modelNode('Rig', { children: [modelNode('Body', { children: [tail] })] });
  // Keys are in seconds: the tail turns to 60 degrees at 0.5, to -60 at 1.5 and ends at 0, where
  // it began, so a repeat has no jump.
  const swing = { rotation: turns({ 0: [0, 0, 0], 0.5: [0, 0, 60], 1.5: [0, 0, -60], 2: [0, 0, 0] }) };
  // The path must keep to the names of the nodes below Rig.
  const swim = models.clip('swim', { duration: 2, tracks: new Map([['Body/Tail', swing]]) });
  // Only a mesh with joints is bound to the skeleton; another gets the plain renderer, though the
  // clip is written for both.
  const renderer = mesh.joints
    ? component('cc.SkinnedMeshRenderer', { ...shown, skeleton: models.skeleton('skeleton', rig), skinningRoot: rig })
    : component('cc.MeshRenderer', shown);
  const clips = component('cc.Animation', { clips: [swim] });
  bundle.prefab('Model', modelNode('Model', { components: [renderer, clips], children: [rig] }));
  const { source, readBinary } = writtenSource(bundle);
  const reader = new M7011MeshReader(source, readBinary, true);
  const model = await reader.model({ bundle: 'batch2', path: 'Model' }, { clipName: 'swim' });
  // Gaps are known only once the model has been read; throwing here keeps a test from going on
  // with a partly animated model.
  if (reader.animationGaps.length) throw new Error(reader.animationGaps.join());
  return model;
}

/** A picture drawn on a canvas. */
export function painted(name: string, draw: (pen: CanvasRenderingContext2D, size: number) => void, size = 64): Texture {
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = size;
  draw(canvas.getContext('2d')!, size);
  return assets.adopt(name, canvas);
}

export const plain = (color: string): Texture =>
  painted(`plain ${color}`, (pen, size) => {
    pen.fillStyle = color;
    pen.fillRect(0, 0, size, size);
  });
