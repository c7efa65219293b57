import { LAYERS } from '../layers';
import type { M7011Clip } from '../model/motion/clip';
import { fromEuler } from '../model/space/vector';
import { writeBoneClip } from './bone-clip';
import type { BundleWriter } from './bundle';
import { writeMesh, type MeshPiece } from './mesh';
import { restPose } from './rest-pose';
import { KINDS } from '../kinds';
import { AssetLink, AssetObject, Packed, vec3, type Data } from './values';

export interface TextureSettings {
  /** Between the picture's own dots; on by default. */
  readonly smooth?: boolean;
  readonly wrap?: 'repeat' | 'mirror' | 'clamp';
  readonly mipmaps?: boolean;
}

export interface EffectOptions {
  /** The name that readers know the effect by. */
  readonly name: string;
  /** Each with the states of its one pass: `depthStencilState`, `rasterizerState`, `blendState`, `properties`, `program`. */
  readonly techniques: readonly Data[];
  /** Fragment programs by the names that passes give them. */
  readonly programs?: Readonly<Record<string, string>>;
  /** For the few effects that readers know by their id. */
  readonly id?: string;
}

export interface MaterialOptions {
  /** Where readers look for it by its name. */
  readonly name?: string;
  readonly effect: AssetLink;
  readonly technique?: number;
  /** By property: "mainTexture" is the picture of the part. */
  readonly textures: Readonly<Record<string, AssetLink>>;
  readonly numbers?: Readonly<Record<string, number>>;
  /** Colours and vectors. */
  readonly values?: Readonly<Record<string, Packed>>;
  readonly defines?: Readonly<Record<string, boolean>>;
  /** What the material changes of its pass's states. */
  readonly states?: Data;
}

export type BoneClip = Partial<M7011Clip> &
  Pick<M7011Clip, 'duration' | 'tracks'> & { readonly loop?: boolean; readonly id?: string };

/** A value of four numbers, for a material. */
export const vec4 = (x: number, y: number, z: number, w: number): Packed => new Packed([KINDS.vec4, x, y, z, w]);

const WRAPS = { repeat: 0, mirror: 1, clamp: 2 };
/** How materials store what follows a property's name. Readers go by the value itself. */
const ANY_TYPE = 0;

/** The texture that a picture has been made one. */
export const textureOf = (image: AssetLink): AssetLink => new AssetLink(`${image.id}@6c48a`);

/** Adds models, and all that they are made of, to a bundle. */
export class ModelWriter {
  constructor(private readonly bundle: BundleWriter) {}

  mesh(path: string, pieces: readonly MeshPiece[]): AssetLink {
    const { layout, bytes } = writeMesh(pieces);
    const native = { suffix: '.bin', bytes };
    return this.bundle.asset(path, 'cc.Mesh', { _struct: layout as unknown as Data }, { native });
  }

  /** The bones below a node as they stand now. */
  skeleton(path: string, root: AssetObject): AssetLink {
    const { joints, binds } = restPose(root);
    return this.bundle.asset(path, 'cc.Skeleton', { _joints: joints, _bindposes: [binds] });
  }

  /** A clip that moves bones, made of `moves` and `turns`. */
  clip(path: string, { loop, id, ...clip }: BoneClip): AssetLink {
    const name = path.slice(path.lastIndexOf('/') + 1);
    const whole = { speed: 1, events: [], particles: [], ...clip };
    return this.bundle.clipFile(path, writeBoneClip(name, whole, loop), id);
  }

  /** An image as materials show it. */
  texture(path: string, image: AssetLink, settings: TextureSettings = {}): AssetLink {
    const { smooth = true, wrap = 'clamp', mipmaps = false } = settings;
    const filter = smooth ? 2 : 1;
    const base = [filter, filter, WRAPS[wrap], WRAPS[wrap], mipmaps ? filter : 0, 0].join(',');
    return this.bundle.data(path, 'cc.Texture2D', { base, mipmaps: [] }, { id: textureOf(image).id });
  }

  effect(path: string, { name, techniques, programs = {}, id }: EffectOptions): AssetLink {
    const shaders = Object.entries(programs).map(([program, frag]) => ({ name: program, glsl1: { frag } }));
    const fields = { _name: name, techniques: techniques.map((pass) => ({ passes: [pass] })), shaders };
    return this.bundle.asset(path, 'cc.EffectAsset', fields, { id });
  }

  material(path: string, options: MaterialOptions): AssetLink {
    const { name, effect, technique = 0, textures, numbers = {}, values = {}, defines = {}, states = {} } = options;
    const properties = Object.entries(values).flatMap(([property, { numbers: value }]) => [property, ANY_TYPE, value]);
    return this.bundle.asset(
      path,
      'cc.Material',
      {
        ...(name !== undefined && { _name: name }),
        _effectAsset: effect,
        _techIdx: technique,
        _defines: [defines],
        _states: [states],
        _props: [[[numbers, ...properties]]],
      },
      { links: textures },
    );
  }
}

export interface ModelNodeOptions {
  readonly at?: readonly [x: number, y: number, z: number];
  /** Degrees about x, y and z. */
  readonly turn?: readonly [x: number, y: number, z: number];
  readonly scale?: number | readonly [x: number, y: number, z: number];
  readonly active?: boolean;
  /** One of `LAYERS`, or a game's own. */
  readonly layer?: number;
  /** "cc.MeshRenderer" takes `mesh` and `materials`; "cc.SkinnedMeshRenderer" `skeleton` and `skinningRoot` too. */
  readonly components?: readonly AssetObject[];
  readonly children?: readonly AssetObject[];
}

/** A node of a 3D model: right-handed, y upwards. */
export function modelNode(name: string, options: ModelNodeOptions = {}): AssetObject {
  const { at = [0, 0, 0], turn = [0, 0, 0], scale = 1, active = true, components = [], children = [] } = options;
  const [x, y, z] = turn;
  const { layer = LAYERS.DEFAULT } = options;
  const size = typeof scale === 'number' ? ([scale, scale, scale] as const) : scale;
  const made = new AssetObject('cc.Node', {
    _name: name,
    _active: active,
    _parent: null,
    _children: children,
    _components: components,
    _lpos: vec3(...at),
    _lrot: new Packed([KINDS.quat, ...fromEuler({ x, y, z })]),
    _lscale: vec3(...size),
    _layer: layer,
  });
  for (const child of children) child.fields._parent = made;
  return made;
}
