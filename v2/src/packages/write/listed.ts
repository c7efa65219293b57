import type { BundleWriter, FontOptions, FrameOptions } from './bundle';
import type { MeshPiece } from './mesh';
import type { AssetLink, Data } from './values';

/** What stands in a record for the file beside it. */
const BIN = '.bin';
const FLOAT = 5126;
const SHORT = 5123;
/** How a place in that file is written: this, where it begins, and its length. */
const VIEW = 13;

export interface ListedSkeleton {
  readonly atlas: string;
  readonly page: string;
  readonly bin?: Uint8Array;
}

/** One joint or part of a model in its rest. */
export interface ListedNode {
  readonly name: string;
  /** The names from the model's root down, by which clips know it. */
  readonly path: string;
  readonly position: readonly number[];
  readonly quat: readonly number[];
  readonly scale: readonly number[];
  /** Places in the model's list. */
  readonly children: readonly number[];
  /** Orders the nodes that carry meshes. */
  readonly mesh?: number;
  /** From the model's space into the joint's own. */
  readonly uniqueBindPose?: readonly number[];
}

export interface ListedClip {
  readonly duration: number;
  /** Frames a second. */
  readonly sample: number;
  /** By a node's path and "position", "scale" or "quat": keys of a time in seconds and its value. */
  readonly tracks: Readonly<Record<string, Readonly<Record<string, readonly (readonly number[])[]>>>>;
}

/**
 * Adds assets whose readers go by places in lists, not by the names of fields, and find what a record needs under its own
 * id. The names are written all the same, so that other readers understand most of them as well.
 */
export class ListedWriter {
  constructor(readonly bundle: BundleWriter) {}

  frame(path: string, image: AssetLink, options: FrameOptions): AssetLink {
    const { rect, offset = { x: 0, y: 0 }, originalSize = rect, rotated = false, capInsets = [0, 0, 0, 0] } = options;
    const head = {
      name: path.slice(path.lastIndexOf('/') + 1),
      rect: [rect.x, rect.y, rect.width, rect.height],
      offset: [offset.x, offset.y],
      originalSize: [originalSize.width, originalSize.height],
      rotated,
      capInsets,
    };
    return this.bundle.data(path, 'cc.SpriteFrame', head, { links: { texture: image }, id: options.id });
  }

  font(path: string, spriteFrame: AssetLink, { fontSize, lineHeight, glyphs }: FontOptions, id?: string): AssetLink {
    const fontDefDictionary = Object.fromEntries(
      Object.entries(glyphs).map(([character, glyph]) => [character.charCodeAt(0), glyph]),
    );
    const fntConfig = { fontSize, commonHeight: lineHeight, fontDefDictionary } as unknown as Data;
    return this.bundle.asset(path, 'cc.BitmapFont', { fontSize, fntConfig, spriteFrame }, { id });
  }

  json(path: string, json: Data): AssetLink {
    return this.bundle.asset(path, 'cc.JsonAsset', { json });
  }

  skeleton(path: string, image: AssetLink, { atlas, page, bin }: ListedSkeleton, id?: string): AssetLink {
    const fields = { _native: BIN, _atlasText: atlas, textureNames: [page], textures: [image] };
    return this.bundle.asset(path, 'sp.SkeletonData', fields, { native: { suffix: BIN, bytes: bin }, id });
  }

  /** Readers take up to 65,535 corners a piece. */
  mesh(path: string, pieces: readonly MeshPiece[]): AssetLink {
    const { bytes, bundles, primitives } = meshFile(pieces);
    const fields = { _name: undefined, _native: BIN, _vertexBundles: bundles, _primitives: primitives };
    return this.bundle.asset(path, 'cc.Mesh', fields, { native: { suffix: BIN, bytes } });
  }

  clip(path: string, { duration, sample, tracks }: ListedClip): AssetLink {
    const keys: number[] = [];
    const table = Object.fromEntries(
      Object.entries(tracks).map(([node, channels]) => {
        const placed = Object.entries(channels).map(([channel, rows]) => {
          const offset = keys.length;
          keys.push(...rows.flat());
          return [channel, { offset, frameCount: rows.length }] as const;
        });
        return [node, Object.fromEntries(placed)];
      }),
    );
    const bytes = new Uint8Array(new Float32Array(keys).buffer);
    const fields = { _native: BIN, _duration: duration, sample, speed: 1, desc: table };
    return this.bundle.asset(path, 'cc.SkeletonAnimationClip', fields, { native: { suffix: BIN, bytes } });
  }

  /** The joints that a mesh hangs on, by their places in the model's list. */
  skin(path: string, joints: readonly number[]): AssetLink {
    return this.bundle.asset(path, 'cc.Skeleton', { _name: undefined, _bindPose: 0, _joints: joints });
  }

  model(path: string, nodes: readonly ListedNode[]): AssetLink {
    return this.bundle.asset(path, 'cc.Model', { nodes: nodes as unknown as Data });
  }

  /** Techniques choose how the picture is blended. */
  material(path: string, effect: AssetLink, image: AssetLink, technique = 0): AssetLink {
    const fields = { _effectAsset: effect, _techniqueIndex: technique };
    return this.bundle.asset(path, 'cc.Material', fields, { links: { mainTexture: image } });
  }

  /** A prefab that readers take for a list of what it needs. */
  needs(path: string, needs: readonly AssetLink[]): AssetLink {
    return this.bundle.asset(path, 'cc.Prefab', { needs });
  }
}

function meshFile(pieces: readonly MeshPiece[]): { bytes: Uint8Array; bundles: Data[]; primitives: Data[] } {
  const blocks: Uint8Array[] = [];
  let end = 0;
  const place = (block: Uint8Array): Data => {
    const view = [VIEW, end, block.length];
    blocks.push(block);
    end += block.length;
    return view;
  };
  const bundles = pieces.map(({ points, uvs, joints, weights }): Data => {
    const count = points.length / 3;
    const attributes = [
      ['a_position', FLOAT, 3, points],
      ['a_uv0', FLOAT, 2, uvs],
      ['a_joints', SHORT, 4, joints],
      ['a_weights', FLOAT, 4, weights],
    ] as const;
    const used = attributes.filter(([, , , numbers]) => numbers);
    const stride = used.reduce((sum, [, type, width]) => sum + width * (type === FLOAT ? 4 : 2), 0);
    const view = new DataView(new ArrayBuffer(count * stride));
    let within = 0;
    for (const [name, type, width, numbers] of used) {
      if (numbers!.length !== count * width) throw new Error(`PACKAGE_MESH_VERTICES: ${name}`);
      const each = type === FLOAT ? 4 : 2;
      for (let i = 0; i < count * width; i++) {
        const at = Math.floor(i / width) * stride + within + (i % width) * each;
        if (type === FLOAT) view.setFloat32(at, numbers![i]!, true);
        else view.setUint16(at, numbers![i]!, true);
      }
      within += width * each;
    }
    return [
      0,
      count,
      place(new Uint8Array(view.buffer)),
      used.map(([name, type, width]): Data => [0, name, type, width]),
    ];
  });
  const primitives = pieces.map(({ indices }, i): Data => [
    0,
    [i],
    place(new Uint8Array(Uint16Array.from(indices).buffer)),
  ]);
  const bytes = new Uint8Array(end);
  let at = 0;
  for (const block of blocks) {
    bytes.set(block, at);
    at += block.length;
  }
  return { bytes, bundles, primitives };
}
