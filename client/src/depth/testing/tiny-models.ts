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

const SIDES = 24;
const RINGS = 16;

/** A spindle along x from -1 to 1, thickest in its middle. With `bends`, its half towards -1 hangs on the second joint. */
export function spindle(thickness: number, bends = false): MeshPiece {
  const points: number[] = [];
  const normals: number[] = [];
  const uvs: number[] = [];
  const weights: number[] = [];
  const indices: number[] = [];
  for (let ring = 0; ring <= RINGS; ring++) {
    for (let side = 0; side <= SIDES; side++) {
      const x = (ring / RINGS) * 2 - 1;
      const angle = (side / SIDES) * 2 * Math.PI;
      const radius = thickness * Math.sqrt(Math.max(0, 1 - x * x));
      points.push(x, Math.cos(angle) * radius, Math.sin(angle) * radius);
      normals.push(x * thickness, Math.cos(angle), Math.sin(angle));
      uvs.push(ring / RINGS, side / SIDES);
      const share = Math.min(1, Math.max(0, -x * 2));
      weights.push(1 - share, share, 0, 0);
      if (ring === RINGS || side === SIDES) continue;
      const at = ring * (SIDES + 1) + side;
      const next = at + SIDES + 1;
      indices.push(at, next + 1, next, at, at + 1, next + 1);
    }
  }
  const joints = weights.map((_, i) => i % 4);
  return { points, normals, uvs, indices, ...(bends && { joints, weights }) };
}

/** A square from -1 to 1 that faces z. */
export const SQUARE: MeshPiece = {
  points: [-1, -1, 0, 1, -1, 0, 1, 1, 0, -1, 1, 0],
  uvs: [0, 1, 1, 1, 1, 0, 0, 0],
  normals: [0, 0, 1, 0, 0, 1, 0, 0, 1, 0, 0, 1],
  tangents: [1, 0, 0, 1, 1, 0, 0, 1, 1, 0, 0, 1, 1, 0, 0, 1],
  indices: [0, 1, 2, 0, 2, 3],
};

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
  const skin = models.material('skin/material', {
    effect: models.effect('effect', { name: effect, techniques: [pass as never], programs }),
    textures: Object.fromEntries(['mainTexture', ...links].map((name) => [name, mainTexture])),
    ...material,
  });
  const shown = { mesh: models.mesh('body', [mesh]), materials: [skin] };
  const tail = modelNode('Tail');
  const rig = modelNode('Rig', { children: [modelNode('Body', { children: [tail] })] });
  const swing = { rotation: turns({ 0: [0, 0, 0], 0.5: [0, 0, 60], 1.5: [0, 0, -60], 2: [0, 0, 0] }) };
  const swim = models.clip('swim', { duration: 2, tracks: new Map([['Body/Tail', swing]]) });
  const renderer = mesh.joints
    ? component('cc.SkinnedMeshRenderer', { ...shown, skeleton: models.skeleton('skeleton', rig), skinningRoot: rig })
    : component('cc.MeshRenderer', shown);
  const clips = component('cc.Animation', { clips: [swim] });
  bundle.prefab('Model', modelNode('Model', { components: [renderer, clips], children: [rig] }));
  const { source, readBinary } = writtenSource(bundle);
  const reader = new M7011MeshReader(source, readBinary, true);
  const model = await reader.model({ bundle: 'batch2', path: 'Model' }, { clipName: 'swim' });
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
