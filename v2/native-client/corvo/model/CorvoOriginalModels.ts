/*
 * Builds a model for a fish's symbol from the game's package: textured parts for each role, whose
 * corners can be asked for at any second. prepare reads the idle prefab first, then all roles side
 * by side; for each, needsOf lists meshes with their materials and skins, and readRole joins them
 * with the node tree and the clip. readNodes turns that tree into bones, and every index from a
 * file passes through its boneOf table before it reaches a skin. partOf and fireMount leave
 * functions behind that compute a pose only when called.
 */
import type { Texture } from '../../../../engine/index';
import {
  CORVO_BANNED_MATERIAL,
  CORVO_FIRE_JOINT,
  CORVO_MODEL_ROLES,
  corvoModelPath,
  type CorvoModelRole,
} from '../../../src/mirror-corvo/art';
import { M7011Skin, multiply, trs, type M7011Bone, type M7011Clip, type Matrix4 } from '../../../src/packages/model';
import type { M7011SkinWeights } from '../../../src/packages/model/motion/skin';
import { fieldsOf, isFinite, list, numberOr } from '../../../src/packages/model/records';
import { fail, isInteger, requireValue } from '../../../src/primitives';
import { readOnce } from '../../kit/package/read-once';
import type { CorvoSourceAssets } from '../package/CorvoSourceAssets';
import { readCorvoClip } from './clip';
import { decodeCorvoMesh, type CorvoMeshShape } from './mesh';

/** One piece of a model, drawn with one picture. */
export interface CorvoModelPart {
  readonly texture: Texture;
  readonly uv: Float32Array;
  readonly triangles: Uint16Array;
  /** x, y and z of each corner in the model's space, at so many seconds of its clip. Shared: nobody may change them. */
  positions(seconds: number): Float32Array;
}

export interface CorvoModel {
  /** By what the fish is seen doing. */
  readonly variants: ReadonlyMap<string, readonly CorvoModelPart[]>;
  /** Seconds. */
  readonly durations: ReadonlyMap<string, number>;
  /** How the fish looks while it can't be caught. */
  readonly bannedTexture?: Texture;
  /** The dragon's mouth in the model's space, at so many seconds. */
  readonly fireMounts: ReadonlyMap<string, (seconds: number) => Matrix4>;
}

/**
 * Each corner has this many slots for joints and weights.
 */
const INFLUENCES = 4;
/**
 * The only symbol for which the banned material is loaded.
 */
const GAUSS_FISH = 203;
/**
 * The only symbol whose fire mounts are kept.
 */
const DRAGON = 105;

/** The flame, as it stands at its joint. */
const dragonFireTransform = trs({
  position: [0.005, -0.013, -0.006],
  rotation: [-0.12278780396897285, -0.6963642403200189, -0.12278780396897285, 0.696364240320019],
  scale: [1, 1, 1],
});

/** A model without a clip rests. */
const AT_REST: M7011Clip = { duration: 1, speed: 1, sampleRate: 1, tracks: new Map(), events: [], particles: [] };
/**
 * Stands in for a node's missing numbers, and as the root of every rig.
 */
const IN_PLACE = { position: [0, 0, 0], rotation: [0, 0, 0, 1], scale: [1, 1, 1] };

interface MeshNeeds {
  readonly mesh: string;
  /**
   * In the order of the mesh's pieces: the image at index k belongs to piece k.
   */
  readonly materials: readonly string[];
  readonly skin: string | undefined;
}

interface ModelNodes {
  /**
   * A parent comes before its children, and the parent of a root is -1.
   */
  readonly bones: readonly M7011Bone[];
  /** By a node's place in the record: its bone's. */
  readonly boneOf: readonly number[];
  readonly rows: readonly Readonly<Record<string, unknown>>[];
}

/** Loads the game's fish as models that swim, each once. */
export class CorvoOriginalModels {
  /**
   * Holds promises by symbol, so a model still being loaded has its entry already.
   */
  private readonly models = new Map<number, Promise<CorvoModel>>();

  constructor(private readonly source: CorvoSourceAssets) {}

  load(symbol: number): Promise<CorvoModel> {
    return readOnce(this.models, symbol, () => this.prepare(symbol));
  }

  private async prepare(symbol: number): Promise<CorvoModel> {
    const path = corvoModelPath(symbol);
    // Idle comes first because its images fill gaps in the other roles. It is also the one role
    // that must exist.
    const idle = await this.needsOf(symbol, 'idle');
    if (!idle) return fail(`CORVO_NATIVE_MODEL_MISSING: ${symbol}`);
    const [banned, idleImages] = await Promise.all([
      symbol === GAUSS_FISH ? this.materialImage(this.source.resolve(CORVO_BANNED_MATERIAL, 'cc.Material')) : undefined,
      Promise.all(idle.map(({ materials }) => this.imagesOf(materials))),
    ]);
    const roles = CORVO_MODEL_ROLES.map(async (role) => {
      // A role without a prefab gives undefined here and is dropped below, so it has no entry in
      // variants.
      const needs = role === 'idle' ? idle : await this.needsOf(symbol, role);
      return needs && { role, ...(await this.readRole(`${path}@${role}`, needs, idleImages)) };
    });
    const found = (await Promise.all(roles)).filter((role) => role !== undefined);
    // A role without a clip has no duration, though its resting parts are there. The banned
    // picture's key is left out when there is none.
    return {
      variants: new Map(found.map(({ role, parts }) => [role, parts])),
      durations: new Map(found.flatMap(({ role, clip }) => (clip ? [[role, clip.duration] as const] : []))),
      ...(banned && { bannedTexture: await this.source.image(banned) }),
      fireMounts: new Map(symbol === DRAGON ? found.flatMap(({ role, mount }) => (mount ? [[role, mount]] : [])) : []),
    };
  }

  /** What the prefab of a role needs: the materials of a mesh, the mesh, and its skin, one mesh after the other. */
  private async needsOf(symbol: number, role: CorvoModelRole): Promise<MeshNeeds[] | undefined> {
    const { source } = this;
    const [prefab] = source.find(`${corvoModelPath(symbol)}@${role}`, 'cc.Prefab');
    if (!prefab) return undefined;
    const { dependencies } = await source.original(prefab);
    const meshes: { mesh: string; materials: string[]; skin: string | undefined }[] = [];
    let materials: string[] = [];
    // The order of the dependencies decides what belongs together: materials A and B, mesh 1,
    // skeleton S, material C, mesh 2 give mesh 1 with A, B and S, and mesh 2 with C and no skin.
    for (const id of dependencies) {
      const type = source.type(id);
      if (type === 'cc.Material') materials.push(id);
      if (type === 'cc.Mesh') {
        meshes.push({ mesh: id, materials, skin: undefined });
        // A new list, because the mesh just added keeps the old one.
        materials = [];
      }
      const last = meshes.at(-1);
      // The first skeleton after a mesh counts; one before any mesh is passed over.
      if (type === 'cc.Skeleton' && last) last.skin ??= id;
    }
    return meshes;
  }

  private async materialImage(material: string): Promise<string | undefined> {
    return this.source.imageOf(await this.source.original(material));
  }

  private imagesOf(materials: readonly string[]): Promise<(string | undefined)[]> {
    return Promise.all(materials.map((material) => this.materialImage(material)));
  }

  private async readRole(
    path: string,
    needs: readonly MeshNeeds[],
    idleImages: readonly (readonly (string | undefined)[])[],
  ) {
    const { source } = this;
    const [model] = source.find(path, 'cc.Model');
    if (!model) return fail(`CORVO_NATIVE_MODEL_LAYOUT: ${path}`);
    // A clip may be missing: the parts and the mount then use AT_REST.
    const [clipId] = source.find(path, 'cc.SkeletonAnimationClip');
    const [{ value }, clip] = await Promise.all([source.original(model), clipId ? this.readClip(clipId) : undefined]);
    const nodes = readNodes(list(value)[2]);
    // Nodes that carry a mesh, ordered by their mesh number. The i-th of them is taken to carry
    // the i-th mesh of the prefab, so the sort mustn't be dropped.
    const carriers = nodes.rows
      .map(({ mesh }, at) => ({ mesh, at }))
      .filter(({ mesh }) => isFinite(mesh))
      .sort((one, other) => Number(one.mesh) - Number(other.mesh));
    // Pairing goes by position alone, so with unequal counts a mesh could land on the wrong node
    // or on none.
    requireValue(carriers.length === needs.length, `CORVO_NATIVE_MODEL_MESH_MAP: ${path}`);

    const meshes = needs.map(async ({ mesh, materials, skin }, i) => {
      const [{ value: record }, bytes, images, skinRecord] = await Promise.all([
        source.original(mesh),
        source.bytes(mesh),
        this.imagesOf(materials),
        skin && source.original(skin),
      ]);
      const joints = skinRecord ? readSkin(skinRecord.value, nodes) : undefined;
      const parts = decodeCorvoMesh(record, bytes).map(async (shape, k) => {
        // The piece's own image comes first, then idle's for the same mesh and piece, then the
        // first of this mesh, then idle's first. With one image for three pieces and none in idle,
        // all three share it.
        const image = images[k] ?? idleImages[i]?.[k] ?? images[0] ?? idleImages[i]?.[0];
        const texture = await source.image(image ?? fail(`CORVO_NATIVE_MODEL_MATERIAL: ${path}`));
        return partOf(shape, texture, nodes, carriers[i]!.at, joints, clip);
      });
      return Promise.all(parts);
    });
    // Promise.all keeps the order, so parts stay in the order of meshes and pieces however the
    // loading went.
    const parts = (await Promise.all(meshes)).flat();
    return { clip, parts, mount: fireMount(nodes, clip) };
  }

  private async readClip(id: string): Promise<M7011Clip> {
    const [{ value }, bytes] = await Promise.all([this.source.original(id), this.source.bytes(id)]);
    return readCorvoClip(value, bytes);
  }
}

/** Puts every node behind its parent. */
function readNodes(value: unknown): ModelNodes {
  if (!Array.isArray(value)) return fail('CORVO_NATIVE_MODEL_NODES');
  const rows = value.map(fieldsOf);
  const childrenOf = rows.map(({ children }) => list(children).map(Number));
  // Every index that some node names as its child; whatever isn't in here is a root.
  const inner = new Set(childrenOf.flat());
  const bones: M7011Bone[] = [];
  const boneOf: number[] = [];
  // Depth first, so bones are numbered in the order of the visit. If node 0 has child 2 and that
  // has child 1, boneOf becomes [0, 2, 1].
  const visit = (at: number, parent: number): void => {
    const row = rows[at];
    // An index without a row is ignored, and a node named by two parents stays with the first that
    // reaches it.
    if (!row || boneOf[at] !== undefined) return;
    const { path, position, quat, scale } = row;
    const base = {
      position: numbers(position, IN_PLACE.position),
      rotation: numbers(quat, IN_PLACE.rotation),
      scale: numbers(scale, IN_PLACE.scale),
    };
    // push returns the new length, so one less is the bone's place. It is stored before the
    // children are visited, which also ends a circle of nodes.
    const place = (boneOf[at] = bones.push({ path: String(path ?? ''), parent, base }) - 1);
    for (const child of childrenOf[at]!) visit(child, place);
  };
  rows.forEach((_, at) => {
    if (!inner.has(at)) visit(at, -1);
  });
  return { bones, boneOf, rows };
}

/**
 * Fills gaps number by number and takes its length from the default: a position [5] becomes [5, 0,
 * 0].
 */
const numbers = (value: unknown, otherwise: readonly number[]) =>
  otherwise.map((number, i) => numberOr(list(value)[i], number));

interface Joints {
  readonly jointIndices: readonly number[];
  readonly inverseBind: readonly Matrix4[];
}

function readSkin(value: unknown, { rows, boneOf }: ModelNodes): Joints {
  const [, pose, joints] = list(value);
  // pose chooses among a joint's bind poses, so it has to be a whole number.
  if (!isInteger(pose) || !Array.isArray(joints)) return fail('CORVO_NATIVE_MODEL_SKIN');
  return {
    jointIndices: joints.map((joint) => boneOf[Number(joint)] ?? fail('CORVO_NATIVE_MODEL_SKIN')),
    inverseBind: joints.map((joint) => {
      // The row is there: the joint indices are made first and fail for a joint that has no bone.
      const { uniqueBindPose, bindpose } = rows[Number(joint)]!;
      // A joint's single pose goes before its list of poses.
      const matrix = uniqueBindPose ?? list(bindpose)[pose];
      // Anything but 16 finite numbers fails here instead of bending the mesh later.
      const isMatrix = Array.isArray(matrix) && matrix.length === 16 && matrix.every(isFinite);
      return isMatrix ? Float64Array.from(matrix) : fail('CORVO_NATIVE_MODEL_BINDPOSE');
    }),
  };
}

function partOf(
  shape: CorvoMeshShape,
  texture: Texture,
  { bones, boneOf }: ModelNodes,
  node: number,
  skinned: Joints | undefined,
  clip: M7011Clip = AT_REST,
): CorvoModelPart {
  // What hangs on no joint goes with the node that carries the mesh, as if that were one more.
  const rig = {
    bones,
    jointIndices: [...(skinned?.jointIndices ?? []), boneOf[node]!],
    inverseBind: [...(skinned?.inverseBind ?? []), trs(IN_PLACE)],
    root: IN_PLACE,
  };
  const { positions, uv, triangles } = shape;
  // The carrier was added last, so its index is the number of the skin's joints: 20 joints have 0
  // to 19, the carrier 20. Without a skin it is 0 and holds every corner.
  const skin = new M7011Skin(rig, clip, positions, heldBy(shape, rig.jointIndices.length - 1), IN_PLACE);
  return { texture, uv, triangles, positions: (seconds) => skin.points(frameAt(skin, clip, seconds)) };
}

/** A clip begins anew when its time is over, also within a frame: else the body falls behind what goes by that time. */
const frameAt = (skin: M7011Skin, { duration }: M7011Clip, seconds: number): number =>
  skin.frame((Math.max(0, seconds) % duration) * 1000);

/** What each corner hangs on: its joints before that of the carrier, or the carrier. */
function heldBy({ positions, joints, weights }: CorvoMeshShape, carrier: number): M7011SkinWeights {
  // 100 corners are 300 numbers in positions and get 400 slots.
  const count = (positions.length / 3) * INFLUENCES;
  const held = { joints: new Uint16Array(count), weights: new Float32Array(count), isExact: true };
  for (let corner = 0; corner < count; corner += INFLUENCES) {
    let isHeld = false;
    for (let i = corner; i < corner + INFLUENCES; i++) {
      // Leaves a slot empty if the mesh has no joints or weights, if the index isn't one of the
      // skin's joints, or if the weight isn't above 0, which NaN isn't either.
      if (!joints || !weights || joints[i]! >= carrier || !(weights[i]! > 0)) continue;
      held.joints[i] = joints[i]!;
      // Weights are taken as they are, not scaled to a sum of 1 after slots were left out.
      held.weights[i] = weights[i]!;
      isHeld = true;
    }
    if (isHeld) continue;
    // No slot was filled, so the carrier takes the whole corner; with all weights 0 it would
    // follow nothing.
    held.joints[corner] = carrier;
    held.weights[corner] = 1;
  }
  return held;
}

/** The dragon's flame goes with a joint of its head. */
function fireMount({ bones, rows, boneOf }: ModelNodes, clip: M7011Clip = AT_REST) {
  // Without such a node findIndex gives -1, boneOf has nothing there, and the role gets no mount.
  const joint = boneOf[rows.findIndex(({ name }) => name === CORVO_FIRE_JOINT)];
  const path = joint === undefined ? undefined : bones[joint]!.path;
  if (path === undefined) return undefined;
  // This skin moves no corners. It is only asked where the joint is, so its lists stay empty.
  const none = { joints: new Uint16Array(), weights: new Float32Array() };
  const rig = { bones, jointIndices: [], inverseBind: [], root: IN_PLACE };
  // Runs on the same clip and through the same frameAt as the body, which keeps the flame at the
  // mouth when the clip begins anew.
  const skin = new M7011Skin(rig, clip, new Float32Array(), none, IN_PLACE);
  return (seconds: number) => multiply(skin.attachment(frameAt(skin, clip, seconds), path)!, dragonFireTransform);
}
