/*
 * Turns a prefab and its clips into art that can be shared, and plays that art in a node by age.
 * `readBurst` joins each mesh with its material, its chain of nodes and its colour channels, while
 * `readStill` makes the same kind of art from a model without such clips. `createBurst` keeps only
 * the age at which it was closed; each draw picks a clip, finds the places and colours for that
 * age and gives the visible parts to a `SolidView`. Places are kept per clip for the whole module.
 */
import type { SceneNode } from '../../../../../engine/index';
import { readVoskChannels, sampleVoskChannel, type VoskChannel } from '../../../../src/packages';
import {
  M7011MeshReader,
  MaterialReader,
  multiply,
  prefabNode,
  readM7011Ccon,
  readM7011Clip,
  sampleM7011Node,
  transform,
  trs,
  type AssetDocument,
  type M7011Clip,
  type M7011NodePose,
  type Matrix4,
} from '../../../../src/packages/model';
import { meshNodes } from '../../../../src/packages/model/prefab/mesh-nodes';
import { fail, requireValue } from '../../../../src/primitives';
import type { VoskRoomEffect } from '../effects/room-effect';
import type { VoskSourceArt } from '../package/VoskSourceArt';
import { asSeen, colorAt, frameAt, withTextures, type VoskTexturedPart } from './model';
import { SolidView, type ShownPart } from './SolidView';
import type { VoskPelkoDepthPass } from './VoskPelkoDepthPass';

/*
 * Bursts are meshes, most of them sheets of light, that one clip moves and another one colours.
 */

/** What to read of a prefab. */
export interface BurstPlan {
  readonly prefab: string;
  /** The node that holds everything; clips name nodes by their paths below it. */
  readonly root: string;
  /** Clips by their names. */
  readonly motion: string;
  readonly colors: string;
  /** What it does after that: again and again, and as it ends. */
  readonly later?: { readonly idle: string; readonly out: string };
  /** How many parts it must have. */
  readonly count?: number;
  /** What the prefab has switched off counts, too. */
  readonly countsHidden?: true;
  /** Begins the codes of what goes wrong. */
  readonly code: string;
}

/**
 * One node on the way up from a mesh: its path as clips name it, and the pose it has in the
 * prefab.
 */
interface Link {
  readonly path: string;
  readonly rest: M7011NodePose;
}

interface BurstPart {
  readonly part: VoskTexturedPart;
  /** The node that carries it, then those above it. */
  readonly chain: readonly Link[];
  readonly colors: readonly VoskChannel[];
}

export interface BurstArt {
  readonly parts: readonly BurstPart[];
  readonly root: Matrix4;
  readonly motion: M7011Clip;
  readonly idle?: M7011Clip;
  readonly out?: M7011Clip;
}

const BUNDLE = 'GameResources';

export async function readBurst(source: VoskSourceArt, plan: BurstPlan): Promise<BurstArt> {
  const { prefab, root: rootName, motion, colors, later, count, countsHidden, code } = plan;
  const document = await source.prefab(prefab);
  await source.prepareMesh({ bundle: BUNDLE, path: prefab });
  // Only the last piece of an asset's name is compared, so `some/folder/grows` answers to `grows`.
  // The first animation clip that fits is taken; none fails with the plan's code and the name.
  const bytesOf = (name: string) => {
    const isNamed = ({ uuid }: { uuid: string }) => source.assetName(uuid)?.split('/').at(-1) === name;
    const id = document.dependencies.find(
      (each) => isNamed(each) && source.hasAsset(each.uuid, 'cc.AnimationClip'),
    )?.uuid;
    const file = id && source.animationFile(id, BUNDLE);
    return source.binary(file ?? fail(`${code}_CLIP: ${name}`));
  };
  const clip = async (name: string) => readM7011Clip(await bytesOf(name));
  const [moving, colorBytes, idle, out] = await Promise.all([
    clip(motion),
    bytesOf(colors),
    later && clip(later.idle),
    later && clip(later.out),
  ]);
  const channels = readVoskChannels(colorBytes, readM7011Ccon(colorBytes).document, true);
  // Both the motion and the colour clip must hold something. The idle and closing clips aren't
  // checked here.
  requireValue(moving.tracks.size > 0 && channels.size > 0, `${code}_TRACK`);

  const reader = new M7011MeshReader(source, (path) => source.binary(path));
  const materialReader = new MaterialReader(source, true);
  const root = nodeNamed(document, rootName) ?? fail(`${code}_ROOT`);
  // A mesh counts if it is on and its own node is active, unless the plan takes hidden ones too.
  const nodes = meshNodes(document).filter(({ fields, isOn }) => countsHidden || (isOn && fields._active !== false));
  const parts = await Promise.all(
    nodes.map(async ({ fields, index, materials }): Promise<BurstPart[]> => {
      const mesh = document.dependencies[index as number]?.uuid;
      const material = materials[0] && (await materialReader.readMaterial(materials[0], BUNDLE));
      if (!mesh || !material) return fail(`${code}_REFERENCE`);
      const chain = chainOf(document, fields, rootName);
      const meshes = await reader.particleMesh(mesh, BUNDLE, material.image, true, material.wave !== undefined);
      // One mesh can give several parts, which share a chain and colours. Channels are looked up
      // by the node's bare name first, then by its path below the root; without either the part
      // keeps its material's colour.
      return Promise.all(
        meshes.map(async (part) => ({
          part: await withTextures(source, { ...part, ...material }, true),
          chain,
          colors: channels.get(String(fields._name)) ?? channels.get(chain[0]?.path ?? '') ?? [],
        })),
      );
    }),
  );
  const all = parts.flat();
  // Counts parts, not nodes, so a mesh that gives two parts counts twice.
  requireValue(count === undefined || all.length === count, `${code}_COUNT`);
  return { parts: all, root: trs(poseOf(root)), motion: moving, ...(idle && { idle }), ...(out && { out }) };
}

/** A model that only tells how it looks: it stands still for so many seconds. */
export async function readStill(source: VoskSourceArt, prefab: string, seconds: number): Promise<BurstArt> {
  const ref = { bundle: BUNDLE, path: prefab };
  await source.prepareMesh(ref);
  const reader = new M7011MeshReader(source, (path) => source.binary(path));
  const { parts } = await reader.model(ref, { clipName: 'animations' });
  // Empty chains and tracks leave every part at the unmoved root. The clip is there for its
  // length: 0.5 seconds make a burst of 500 ms. A part's own motion still runs by age.
  return {
    parts: await Promise.all(
      parts.map(async (part) => ({ part: await withTextures(source, part), chain: [], colors: [] })),
    ),
    root: UNMOVED,
    motion: { duration: seconds, speed: 1, tracks: new Map(), events: [], particles: [] },
  };
}

const nodeNamed = (document: AssetDocument, name: string) =>
  document.instances
    .map((raw) => document.fields(raw))
    .find((node) => node?.kind === 'cc.Node' && node.data._name === name)?.data;

function poseOf(node: Readonly<Record<string, unknown>>): M7011NodePose {
  const { p, q, s } = transform(node);
  return { position: [p.x, p.y, p.z], rotation: q, scale: [s.x, s.y, s.z] };
}

/**
 * Ends the climb even if the parents never reach the root's name.
 */
const DEEPEST = 20;

/**
 * Climbs from the node to just below the root, so the root itself gives an empty chain. For Ray in
 * Group the links are `Group/Ray`, then `Group`: the nearest node first, as `placesAt` needs it.
 */
function chainOf(document: AssetDocument, node: Readonly<Record<string, unknown>>, root: string): Link[] {
  const nodes: Readonly<Record<string, unknown>>[] = [];
  for (let next: typeof node | undefined = node; next && next._name !== root && nodes.length < DEEPEST;) {
    nodes.push(next);
    next = prefabNode(document, next._parent)?.data;
  }
  const names = nodes.map(({ _name }) => String(_name)).reverse();
  return nodes.map((each, i) => ({ path: names.slice(0, nodes.length - i).join('/'), rest: poseOf(each) }));
}

/** How long it takes to open. */
export const burstMs = ({ duration, speed }: M7011Clip): number => (duration * 1000) / speed;

export interface Burst extends VoskRoomEffect {
  /** Begins to end. Only the first call counts. */
  close(ageMs: number): void;
  ended(ageMs: number): boolean;
}

/** Plays a burst in a node. */
export function createBurst(node: SceneNode, art: BurstArt, pass?: VoskPelkoDepthPass): Burst {
  const { motion, idle, out, parts } = art;
  const view = new SolidView(node, pass);
  const duration = burstMs(motion);
  let closedAt = Infinity;

  // Closing goes first, even if the burst is still opening. With an opening of 500 ms and an idle
  // clip of 200 ms, age 750 is 50 ms into the second idle round. Without an idle clip the age runs
  // on, and `draw` holds the last pose.
  const clipAt = (age: number): readonly [clip: M7011Clip, ms: number] => {
    if (out && age >= closedAt) return [out, age - closedAt];
    if (idle && age >= duration) return [idle, (age - duration) % burstMs(idle)];
    return [motion, age];
  };

  return {
    node,
    duration,
    // The smallest age wins, so while ages only grow, later calls change nothing.
    close: (age) => void (closedAt = Math.min(closedAt, age)),
    // Never true before closing, as `closedAt` is infinite until then. Without a closing clip it
    // ends at once; with one of 300 ms, a burst closed at 700 ends at 1000.
    ended: (age) => age >= closedAt + (out ? burstMs(out) : 0),
    draw(age) {
      const [clip, ms] = clipAt(age);
      // From ms to the clip's own seconds, held at its end: at speed 2 a clip of 1 second is half
      // done after 250 ms.
      const seconds = Math.min(clip.duration, (ms * clip.speed) / 1000);
      const places = placesAt(art, clip, seconds);
      const shown = parts.flatMap(({ part, colors }, i): ShownPart[] => {
        // Frames and colours follow the whole age, not the time within the chosen clip, so they
        // don't start over when idling or closing begins.
        const frame = frameAt(part, age);
        const [color, tiling] = uniformsAt(part, frame, colors, age / 1000);
        // Wholly clear parts are left out, and the view then hides them. `places` goes by the
        // index in `parts`, so it has to be read before any are dropped.
        return color[3]! > 0 ? [{ part, frame, matrix: places[i]!, color, tiling }] : [];
      });
      view.show(shown);
    },
  };
}

/** Steps of a second that the eye can't tell apart. */
const STEPS = 60;
/**
 * The clip object alone is the key, so it must belong to one set of parts and one root. Entries go
 * when their clip is no longer held.
 */
const known = new WeakMap<M7011Clip, Map<number, readonly Matrix4[]>>();

/** Where a clip of the burst moves its parts, in their order: found once for all bursts that are alike. */
function placesAt({ parts, root }: BurstArt, clip: M7011Clip, seconds: number): readonly Matrix4[] {
  let steps = known.get(clip);
  if (!steps) known.set(clip, (steps = new Map()));
  // 0.51 seconds become step 31, which is sampled at about 0.517.
  const step = Math.round(seconds * STEPS);
  let places = steps.get(step);
  if (!places) {
    // Puts a node's pose around what lies below it, from the mesh upwards, with the root last.
    // Rounding can step past the end of a clip, hence the limit.
    const placeOf = (below: Matrix4, { path, rest }: Link) =>
      multiply(trs(sampleM7011Node(clip, path, Math.min(clip.duration, step / STEPS), rest)), below);
    places = parts.map(({ chain }) => multiply(root, chain.reduce(placeOf, UNMOVED)));
    steps.set(step, places);
  }
  return places;
}

const UNMOVED = trs({ position: [], rotation: [], scale: [] });

function uniformsAt(part: VoskTexturedPart, frame: number, channels: readonly VoskChannel[], seconds: number) {
  const color = colorAt(part, frame);
  // A copy, because the channels write into it and the part is shared by all bursts of this art.
  const tiling = [...(part.tiling ?? [1, 1, 0, 0])];
  for (const { property, component, keys } of channels) {
    // Each channel sets one component. Colours come as 0 to 255 and are clamped to a share before
    // `asSeen`: 64 is about 0.25. Whatever isn't `mainColor` is written to the tiling as it is.
    const value = sampleVoskChannel(keys, seconds);
    if (property === 'mainColor') color[component] = asSeen(Math.min(1, Math.max(0, value / 255)), component);
    else tiling[component] = value;
  }
  return [color, tiling] as const;
}
