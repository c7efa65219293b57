import {
  component,
  ModelWriter,
  moves,
  turns,
  type AssetLink,
  type AssetObject,
  type BoneClip,
  type BundleWriter,
  type MeshPiece,
} from '../../../v2/src/packages/write';
import type { Find } from '../../hosted/bundle/find';
import type { AssetRow } from '../../hosted/bundle/rows';
import { hang, known, plain, type Vector } from './nodes';
import { withNormals } from './solids';

type Steps = Readonly<Record<number, Vector>>;

/** How bones move, by second. */
export interface BoneMoves {
  readonly at?: Steps;
  /** Degrees. */
  readonly turn?: Steps;
  readonly scale?: Steps;
}

export interface ModelClip {
  readonly seconds: number;
  readonly loop?: boolean;
  readonly bones: Readonly<Record<string, BoneMoves>>;
  /** Calls by second. */
  readonly events?: readonly (readonly [at: number, name: string, ...args: readonly unknown[]])[];
  /** Particle systems that play meanwhile, by their paths from the animated node, and the seconds from and to. */
  readonly particles?: readonly (readonly [path: string, from: number, to: number])[];
}

export interface Bone {
  readonly parent?: string;
  readonly at?: Vector;
}

export interface Limb {
  readonly piece: MeshPiece;
  /** The bone that it hangs on; a piece with joints of its own counts them as the bones are listed. */
  readonly bone?: string;
}

export interface Model {
  readonly path: string;
  /** The path of its material. */
  readonly skin: string;
  /** Further materials that scripts may put in its place. */
  readonly looks?: readonly string[];
  /** The node that plays the clips, under which the bones are. */
  readonly rig?: string;
  /** Nodes between the root and that one. */
  readonly within?: readonly string[];
  /** Each after the one that it hangs on. */
  readonly bones: Readonly<Record<string, Bone>>;
  readonly limbs: () => readonly Limb[];
  /** Its material asks which way its surface looks. */
  readonly lit?: boolean;
  readonly clips?: Readonly<Record<string, ModelClip>>;
  /** Further nodes by the bone that carries them; "" for the animated node itself. */
  readonly carries?: (find: Find, writer: BundleWriter) => Readonly<Record<string, readonly AssetObject[]>>;
  /** Nodes beside the model. */
  readonly beside?: () => readonly AssetObject[];
  readonly layer?: number;
}

const MILLISECONDS = 1000;
const SAMPLE_RATE = 24;

/** A body on bones, with its clips. Nothing but the bones moves it, so that all readers pose it alike. */
export const model = (look: Model): AssetRow => ({
  path: look.path,
  type: 'cc.Prefab',
  write: (writer, find) => writeModel(writer, find, look),
});

function writeModel(writer: BundleWriter, find: Find, look: Model): AssetLink {
  const { path, bones, rig: rigName = 'FBX', within = [], layer, clips = {}, skin, looks = [], lit = false } = look;
  const models = new ModelWriter(writer);
  const nodes = new Map(Object.entries(bones).map(([name, { at }]) => [name, plain(name, { at, layer })]));
  const ways = new Map<string, string>();
  for (const [name, { parent }] of Object.entries(bones)) {
    ways.set(name, parent ? `${ways.get(parent)}/${name}` : name);
    if (parent) hang(nodes.get(parent)!, [nodes.get(name)!]);
  }
  const tops = Object.entries(bones).flatMap(([name, { parent }]) => (parent ? [] : [nodes.get(name)!]));
  const played = Object.entries(clips).map(([name, clip]) => models.clip(`${path}/${name}`, clipOf(clip, ways)));
  const animation = component('cc.SkeletalAnimation', {
    clips: played,
    defaultClip: played[0] ?? null,
    playOnLoad: true,
  });
  const rig = plain(rigName, { components: played.length ? [animation] : [], children: tops, layer });
  const skeleton = models.skeleton(`${path}/skeleton`, rig);
  const order = jointOrder(tops);
  const limbs = look.limbs().map((limb) => (lit ? { ...limb, piece: withNormals(limb.piece) } : limb));
  const mesh = models.mesh(`${path}/mesh`, [joined(limbs, Object.keys(bones), order)]);
  const materials = [skin, ...looks].map((each) => find('cc.Material', each));
  const renderer = component('cc.SkinnedMeshRenderer', { mesh, materials, skeleton, skinningRoot: rig });
  for (const [bone, carried] of Object.entries(look.carries?.(find, writer) ?? {}))
    hang(bone ? nodes.get(bone)! : rig, carried);
  const held = within.reduceRight((child, name) => plain(name, { children: [child], layer }), known('model', rig));
  const body = plain('Body', { components: [renderer], layer });
  const name = path.slice(path.lastIndexOf('/') + 1);
  return writer.prefab(path, known('root', plain(name, { children: [held, body, ...(look.beside?.() ?? [])], layer })));
}

/** Skeletons number their joints from the top down. */
function jointOrder(tops: readonly AssetObject[]): ReadonlyMap<string, number> {
  const order = new Map<string, number>();
  const visit = ({ fields }: AssetObject) => {
    order.set(String(fields._name), order.size);
    for (const child of fields._children as AssetObject[]) visit(child);
  };
  for (const top of tops) visit(top);
  return order;
}

/** One piece, whose every corner hangs on its bones. */
function joined(limbs: readonly Limb[], names: readonly string[], order: ReadonlyMap<string, number>): MeshPiece {
  const all = { points: [] as number[], uvs: [] as number[], joints: [] as number[], weights: [] as number[] };
  const normals = limbs[0]?.piece.normals && limbs.flatMap(({ piece }) => Array.from(piece.normals!));
  const indices: number[] = [];
  for (const { piece, bone } of limbs) {
    const first = all.points.length / 3;
    const count = piece.points.length / 3;
    const joint = order.get(bone ?? names[0]!);
    if (joint === undefined) throw new Error(`M7011_ART_BONE ${bone}`);
    push(all.points, piece.points);
    push(all.uvs, piece.uvs!);
    if (piece.joints && piece.weights) {
      for (let i = 0; i < count * 4; i++) all.joints.push(order.get(names[piece.joints[i]!]!)!);
      push(all.weights, piece.weights);
    } else {
      for (let i = 0; i < count; i++) {
        all.joints.push(joint, 0, 0, 0);
        all.weights.push(1, 0, 0, 0);
      }
    }
    for (let i = 0; i < piece.indices.length; i++) indices.push(piece.indices[i]! + first);
  }
  return { ...all, ...(normals && { normals }), indices };
}

const push = (list: number[], more: ArrayLike<number>) => {
  for (let i = 0; i < more.length; i++) list.push(more[i]!);
};

function clipOf(
  { seconds, loop = false, bones, events = [], particles = [] }: ModelClip,
  ways: ReadonlyMap<string, string>,
) {
  const tracks = Object.entries(bones).map(([bone, { at, turn, scale }]): [string, object] => {
    const way = ways.get(bone);
    if (way === undefined) throw new Error(`M7011_ART_BONE ${bone}`);
    return [
      way,
      {
        ...(at && { position: moves(at) }),
        ...(turn && { rotation: turns(turn) }),
        ...(scale && { scale: moves(scale) }),
      },
    ];
  });
  return {
    duration: seconds,
    loop,
    sampleRate: SAMPLE_RATE,
    tracks: new Map(tracks) as BoneClip['tracks'],
    events: events.map(([at, name, ...args]) => ({ at: at * MILLISECONDS, name, args })),
    particles: particles.map(([path, from, to]) => ({ path, begin: from * MILLISECONDS, end: to * MILLISECONDS })),
  };
}
