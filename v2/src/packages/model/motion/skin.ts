import { multiply, multiplyInto, trs, trsInto, type M7011NodePose, type Matrix4 } from '../space/matrix';
import { SAMPLE_RATE, sampleM7011Node, type M7011Clip, type M7011NodeTracks } from './clip';
import { sampleKeysInto } from './key-track';
import type { M7011Bone, M7011Rig } from './rig';
import { skinCosts } from './skin-costs';

export interface M7011SkinWeights {
  /** Four joints for each vertex. */
  readonly joints: Uint16Array;
  readonly weights: Float32Array;
  /** The weights count as they are, also where those of a vertex don't make up one. */
  readonly isExact?: boolean;
}

/** Three numbers for each vertex. Kept and shared: nobody may change them. */
export interface M7011SkinFrame {
  readonly points: Float32Array;
  readonly normals?: Float32Array;
}

const KEPT_FRAMES = 16;
const INFLUENCES = 4;
const SOCKET = ' Socket';

/** Poses one skinned mesh by the frame of its clip. */
export class M7011Skin {
  readonly sampleRate: number;
  /** By frame, the one used last at the end. */
  private readonly frames = new Map<number, M7011SkinFrame>();
  private readonly attachments = new Map<string, { frame: number; matrix: Matrix4 }>();
  private readonly bones: readonly PosedBone[];
  private readonly boneAt: ReadonlyMap<string, number>;
  private readonly jointMatrices: readonly Matrix4[];
  private readonly normalMatrices: readonly Matrix4[];
  private readonly base: Matrix4;
  private readonly normalBase: Matrix4;
  private readonly scratch = new Float64Array(16);

  /**
   * `base` places the whole model. Lit surfaces give normals. With `includeRoot` the pose of the skin's root counts too, and
   * a bone "Head Socket" follows "Head" beside it.
   */
  constructor(
    private readonly rig: M7011Rig,
    private readonly clip: M7011Clip,
    /** The resting mesh, and what it hangs on: for those who bend it themselves. */
    readonly vertices: Float32Array,
    readonly weights: M7011SkinWeights,
    base: M7011NodePose,
    private readonly bindNormals?: Float32Array,
    includeRoot = false,
  ) {
    this.sampleRate = clip.sampleRate ?? SAMPLE_RATE;
    this.boneAt = new Map(rig.bones.map(({ path }, i) => [path, i]));
    this.bones = rig.bones.map((bone) => posedBone(clip, includeRoot ? this.sourceOf(bone) : bone, bone.parent));
    const matrices = (count: number) => Array.from({ length: count }, () => new Float64Array(16));
    this.jointMatrices = matrices(rig.jointIndices.length);
    this.normalMatrices = matrices(bindNormals ? rig.jointIndices.length : 0);
    this.base = includeRoot ? multiply(trs(base), trs(rig.root)) : trs(base);
    this.normalBase = includeRoot ? multiply(trs(forNormals(base)), trs(forNormals(rig.root))) : trs(forNormals(base));
  }

  /** The frame at an age in milliseconds. The clip begins anew at its end. */
  frame(ms: number): number {
    const { duration, speed } = this.clip;
    const count = Math.max(1, Math.ceil(duration * this.sampleRate));
    return Math.floor((Math.max(0, ms) / 1000) * speed * this.sampleRate) % count;
  }

  points(frame: number): Float32Array {
    return this.sample(frame).points;
  }

  normals(frame: number): Float32Array | undefined {
    return this.sample(frame).normals;
  }

  /** How the joints have moved the resting mesh at a frame. The next call rewrites them. */
  joints(frame: number): readonly Matrix4[] {
    this.pose(frame / this.sampleRate);
    return this.jointMatrices;
  }

  /** From a bone's space to the model's, sixteen numbers by column; nothing where no bone has that path. */
  attachment(frame: number, path: string): Matrix4 | undefined {
    const known = this.attachments.get(path);
    if (known?.frame === frame) return known.matrix;
    let place = this.boneAt.get(path) ?? -1;
    if (place < 0) return undefined;
    const chain: PosedBone[] = [];
    for (; place >= 0; place = this.rig.bones[place]!.parent) chain.unshift(this.bones[place]!);
    const seconds = frame / this.sampleRate;
    const matrix = chain.reduce(
      (above, { source }) => multiply(above, trs(sampleM7011Node(this.clip, source.path, seconds, source.base))),
      this.base,
    );
    this.attachments.set(path, { frame, matrix });
    return matrix;
  }

  private sourceOf(bone: M7011Bone): M7011Bone {
    if (!bone.path.endsWith(SOCKET)) return bone;
    const source = this.rig.bones[this.boneAt.get(bone.path.slice(0, -SOCKET.length)) ?? -1];
    return source?.parent === bone.parent ? source : bone;
  }

  private sample(frame: number): M7011SkinFrame {
    const known = this.frames.get(frame);
    if (known) {
      this.frames.delete(frame);
      this.frames.set(frame, known);
      return known;
    }
    const start = skinCosts.begin();
    this.pose(frame / this.sampleRate);
    const sampled = this.bend();
    skinCosts.end(start);
    this.frames.set(frame, sampled);
    if (this.frames.size > KEPT_FRAMES) this.frames.delete(this.frames.keys().next().value!);
    return sampled;
  }

  private pose(seconds: number): void {
    const { bones, scratch } = this;
    for (const { source, tracks, parent, position, rotation, scale, local, matrix } of bones) {
      sampleKeysInto(tracks?.position, seconds, source.base.position, false, position);
      sampleKeysInto(tracks?.rotation, seconds, source.base.rotation, true, rotation);
      sampleKeysInto(tracks?.scale, seconds, source.base.scale, false, scale);
      if (parent < 0) trsInto(rotation, scale, position, matrix);
      else multiplyInto(bones[parent]!.matrix, trsInto(rotation, scale, position, local), matrix);
    }
    const { jointIndices, inverseBind } = this.rig;
    for (let i = 0; i < jointIndices.length; i++) {
      multiplyInto(bones[jointIndices[i]!]!.matrix, inverseBind[i]!, scratch);
      multiplyInto(this.base, scratch, this.jointMatrices[i]!);
      if (this.bindNormals) multiplyInto(this.normalBase, scratch, this.normalMatrices[i]!);
    }
  }

  private bend(): M7011SkinFrame {
    const { vertices, weights, bindNormals } = this;
    const bent = (vectors: Float32Array, place: VectorPlace, matrices: readonly Matrix4[]) =>
      bendInto(vectors, new Float32Array(vectors.length), place, weights, matrices);
    const points = bent(vertices, POINTS, this.jointMatrices);
    return bindNormals ? { points, normals: bent(bindNormals, DIRECTIONS, this.normalMatrices) } : { points };
  }
}

/** A bone with room for its pose. */
interface PosedBone {
  /** The bone that it follows: itself, but for sockets. */
  readonly source: M7011Bone;
  readonly tracks: M7011NodeTracks | undefined;
  readonly parent: number;
  readonly position: number[];
  readonly rotation: number[];
  readonly scale: number[];
  readonly local: Matrix4;
  /** To the skin's root. */
  readonly matrix: Matrix4;
}

const posedBone = (clip: M7011Clip, source: M7011Bone, parent: number): PosedBone => ({
  source,
  tracks: clip.tracks.get(source.path),
  parent,
  position: [0, 0, 0],
  rotation: [0, 0, 0, 1],
  scale: [1, 1, 1],
  local: new Float64Array(16),
  matrix: new Float64Array(16),
});

/** Normals of a stretched model lean the other way. */
const forNormals = ({ rotation, scale }: M7011NodePose): M7011NodePose => ({
  position: [0, 0, 0],
  rotation,
  scale: scale.map((each) => 1 / each),
});

/** Where the vectors of a mesh lie in a list of numbers. */
export interface VectorPlace {
  /** Of the first one, and from one to the next. */
  readonly offset: number;
  readonly stride: number;
  /** 1 for points, 0 for directions. */
  readonly moves: 0 | 1;
}

const POINTS: VectorPlace = { offset: 0, stride: 3, moves: 1 };
const DIRECTIONS: VectorPlace = { ...POINTS, moves: 0 };

/** Moves each vector with its joints, from one list to the same place in another. What hangs on no joint stays, or goes with `rest`. */
export function bendInto(
  from: Float32Array,
  out: Float32Array,
  { offset, stride, moves }: VectorPlace,
  { joints, weights, isExact }: M7011SkinWeights,
  matrices: readonly Matrix4[],
  rest?: Matrix4,
): Float32Array {
  for (let at = offset, influence = 0; influence < weights.length; at += stride, influence += INFLUENCES) {
    const x = from[at]!;
    const y = from[at + 1]!;
    const z = from[at + 2]!;
    let total = 0;
    let sumX = 0;
    let sumY = 0;
    let sumZ = 0;
    for (let i = influence; i < influence + INFLUENCES; i++) {
      const weight = weights[i]!;
      const m = matrices[joints[i]!];
      if (!(weight > 0) || !m) continue;
      total += weight;
      sumX += weight * (m[0]! * x + m[4]! * y + m[8]! * z + m[12]! * moves);
      sumY += weight * (m[1]! * x + m[5]! * y + m[9]! * z + m[13]! * moves);
      sumZ += weight * (m[2]! * x + m[6]! * y + m[10]! * z + m[14]! * moves);
    }
    if (total && isExact) total = 1;
    if (!total && rest) {
      total = 1;
      sumX = rest[0]! * x + rest[4]! * y + rest[8]! * z + rest[12]! * moves;
      sumY = rest[1]! * x + rest[5]! * y + rest[9]! * z + rest[13]! * moves;
      sumZ = rest[2]! * x + rest[6]! * y + rest[10]! * z + rest[14]! * moves;
    }
    out[at] = total ? sumX / total : x;
    out[at + 1] = total ? sumY / total : y;
    out[at + 2] = total ? sumZ / total : z;
  }
  return out;
}
