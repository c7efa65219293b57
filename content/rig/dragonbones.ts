/*
 * Turns rigs into a DragonBones skeleton file and one texture sheet. `exportSkeleton` trims the
 * rigs, gathers their pictures and packs them; `armatureJson` then writes the bones, slots and
 * displays of each rig, and `animationJson` samples its clips frame by frame and keeps the few
 * keys that are needed. Bones, slots and displays refer to each other by name or by position, so
 * the lists must keep the same order throughout.
 */
import { packSheet, type Canvas } from '../kit';
import { boundsOf, trimmed } from './bounds';
import { keyFrames, round, SLACK } from './keys';
import type { Matrix } from './matrix';
import { meshOf } from './mesh';
import { jointMatrices } from './posed';
import {
  artsOf,
  bendJoints,
  boneOf,
  jointsOf,
  slotsOf,
  type Art,
  type Clip,
  type Part,
  type Pose,
  type Rig,
} from './rig';

/** The published skeleton format, as far as our armatures use it. */
export interface SkeletonFile {
  frameRate: number;
  name: string;
  version: '5.5';
  compatibleVersion: '5.5';
  armature: ArmatureJson[];
}

export interface ArmatureJson {
  type: 'Armature';
  name: string;
  frameRate: number;
  aabb: { x: number; y: number; width: number; height: number };
  bone: { name: string; parent?: string; transform?: Record<string, number> }[];
  slot: { name: string; parent: string; blendMode?: 'add'; displayIndex?: number }[];
  skin: [{ slot: { name: string; display: DisplayJson[] }[] }];
  animation: AnimationJson[];
  defaultActions: [{ gotoAndPlay: string }];
}

interface DisplayJson {
  name: string;
  path: string;
  type?: 'mesh' | 'armature';
  [geometry: string]: unknown;
}

/**
 * `duration` counts the frames up to the next key, so the durations of a track add up to the
 * length of its clip.
 */
interface Key {
  duration: number;
  [value: string]: unknown;
}

export interface AnimationJson {
  name: string;
  duration: number;
  /**
   * Zero repeats the clip without end.
   */
  playTimes: 0;
  frame?: (Key & { events?: { name: string; event: string }[] })[];
  bone: { name: string; translateFrame?: Key[]; rotateFrame?: Key[]; scaleFrame?: Key[] }[];
  slot: { name: string; displayFrame?: Key[]; colorFrame?: Key[] }[];
  /** How opaque slots are whose display isn't the skeleton's own. */
  timeline?: { type: number; name: string; frame: Key[] }[];
}

/**
 * The timeline type under which the format keeps a slot's opacity.
 */
const SLOT_ALPHA = 24;

export interface Atlas {
  image: Canvas;
  json: {
    name: string;
    imagePath: string;
    width: number;
    height: number;
    scale: number;
    SubTexture: { name: string; x: number; y: number; width: number; height: number }[];
  };
}

/** A skeleton file with its textures. Every armature keeps its own names. */
export function exportSkeleton(name: string, rigs: readonly Rig[]): { skeleton: SkeletonFile; atlas: Atlas } {
  // Keyed by the image itself, so a picture used by several parts or rigs is packed once, under
  // the name of the first that wears it.
  const textures = new Map<Canvas, { name: string; art: Art }>();
  // Trimming comes first, because the texture keys, the bounds and the places of the displays must
  // all speak of the same cut pictures.
  const fitted = rigs.map(trimmed);
  for (const rig of fitted) {
    for (const part of rig.parts) {
      for (const [display, art] of artsOf(part)) {
        if (!textures.has(art.image)) textures.set(art.image, { name: `${rig.name}/${display}`, art });
      }
    }
  }
  const arts = [...textures.values()];
  // The atlas has a single scale for all its textures, so pictures of different detail can't share
  // it. Without pictures it is 1.
  const detail = arts[0]?.art.detail ?? 1;
  const odd = arts.find(({ art }) => art.detail !== detail);
  if (odd) throw new Error(`SKELETON_DETAIL_MIXED ${odd.name}`);
  // The pictures are cut already. Packing them untrimmed keeps the frames at the sizes that the
  // displays' centres and the meshes' coordinates were reckoned with.
  const sheet = packSheet(Object.fromEntries(arts.map(({ name: key, art }) => [key, art.image])), { trim: false });
  const SubTexture = Object.entries(sheet.frames).map(([key, { x, y, w, h }]) => ({
    name: key,
    x,
    y,
    width: w,
    height: h,
  }));
  const { width, height } = sheet.image;
  return {
    skeleton: {
      frameRate: fitted[0]?.frameRate ?? 24,
      name,
      version: '5.5',
      compatibleVersion: '5.5',
      armature: fitted.map((rig) => armatureJson(rig, (art) => textures.get(art.image)!.name)),
    },
    atlas: {
      image: sheet.image,
      json: { name, imagePath: `${name}_tex.png`, width, height, scale: detail, SubTexture },
    },
  };
}

/**
 * Writes one rig. The order of the joints gives the bone numbers that mesh weights refer to. Slots
 * that are hidden, or have neither a picture nor a nested rig, start with display -1, which shows
 * nothing. The first clip becomes the default action, so a rig needs at least one.
 */
function armatureJson(rig: Rig, textureOf: (art: Art) => string): ArmatureJson {
  const joints = jointsOf(rig);
  const rest = jointMatrices(rig);
  const order = joints.map(({ name }) => name);
  const clips = Object.entries(rig.clips);
  return {
    type: 'Armature',
    name: rig.name,
    frameRate: rig.frameRate,
    aabb: boundsOf(rig),
    bone: joints.map(({ name, parent, x, y, turn, scale }) => ({
      name,
      ...(parent && { parent }),
      transform: { x: round(x), y: round(y), skX: turn, skY: turn, scX: scale, scY: scale },
    })),
    slot: slotsOf(rig).map((part) => ({
      name: part.name,
      parent: boneOf(part),
      ...(part.add && { blendMode: 'add' as const }),
      ...(((!part.art && !part.rig) || part.hidden) && { displayIndex: -1 }),
    })),
    skin: [
      {
        slot: slotsOf(rig).map((part) => ({
          name: part.name,
          display: [
            ...(part.rig ? [{ name: part.rig, path: part.rig, type: 'armature' as const }] : []),
            ...artsOf(part).map(([name, art]) => ({
              name,
              path: textureOf(art),
              ...placed(part, art, order, rest),
            })),
          ],
        })),
      },
    ],
    animation: clips.map(([name, clip]) => animationJson(rig, name, clip)),
    defaultActions: [{ gotoAndPlay: clips[0]![0] }],
  };
}

function placed(
  part: Part,
  art: Art,
  order: readonly string[],
  rest: ReadonlyMap<string, Matrix>,
): Record<string, unknown> {
  // A plain picture is placed by its centre: x of -10 with a width of 30 gives 5.
  if (!part.bend) return { transform: { x: round(art.x + art.w / 2), y: round(art.y + art.h / 2) } };
  const { points, triangles } = meshOf(part, art);
  // The mesh numbers its joints by their place among the part's bend joints, while the file wants
  // their place in the armature's bone list. The weights give for each point the number of its
  // bones, then pairs of bone and share. The resting matrices of slot and bones let the reader
  // work out where a point lies seen from each bone.
  const joints = bendJoints(part).map(({ name }) => order.indexOf(name));
  return {
    type: 'mesh',
    width: art.image.width,
    height: art.image.height,
    vertices: points.flatMap(({ x, y }) => [round(x), round(y)]),
    uvs: points.flatMap(({ u, v }) => [round(u, 4), v]),
    triangles,
    weights: points.flatMap(({ hold }) => [
      hold.length,
      ...hold.flatMap(([joint, share]) => [joints[joint]!, round(share)]),
    ]),
    slotPose: rest.get(boneOf(part))!.map((value) => round(value, 4)),
    bonePose: joints.flatMap((joint) => [joint, ...rest.get(order[joint]!)!.map((value) => round(value, 4))]),
  };
}

/**
 * Writes one clip. A move is a function of the share of the clip that has passed, and its values
 * are changes from the resting bone: 0 leaves place and turn as they are, 1 leaves the scale.
 */
function animationJson(rig: Rig, name: string, { frames, moves = {}, events = {} }: Clip): AnimationJson {
  const poses = (bone: string): Pose[] | undefined => {
    const move = moves[bone];
    // One pose more than there are frames, so that both ends are sampled: 24 frames give 25 poses,
    // and frame 6 asks for 0.25.
    return move && Array.from({ length: frames + 1 }, (_, frame) => move(frame / frames));
  };
  const bone = jointsOf(rig).flatMap((joint) => {
    const steps = poses(joint.name);
    if (!steps) return [];
    const track = {
      translateFrame: keysOf(steps, ['x', 'y'], 0, SLACK.place),
      rotateFrame: keysOf(
        steps.map(({ turn, skew }) => ({ rotate: turn, skew })),
        ['rotate', 'skew'],
        0,
        SLACK.turn,
      ),
      scaleFrame: keysOf(
        steps.map(({ scaleX, scaleY }) => ({ x: scaleX, y: scaleY })),
        ['x', 'y'],
        1,
        SLACK.scale,
      ),
    };
    // Tracks that rest all the time come back undefined and are left out, and a bone with no track
    // left isn't written.
    const used = Object.fromEntries(Object.entries(track).filter(([, keys]) => keys));
    return Object.keys(used).length > 0 ? [{ name: joint.name, ...used }] : [];
  });
  // Colours pass by what was hung into a slot from outside, so texts have a strength of their own.
  const timeline = slotsOf(rig).flatMap((part) => {
    // The check looks at all clips of the rig, not just this one. A clip that doesn't fade still
    // writes a steady 1, so each clip sets the strength for itself.
    if (part.art || !fades(rig, boneOf(part))) return [];
    const keys = strengths(poses(boneOf(part)) ?? []) ?? [{ duration: frames, alpha: 1 }];
    const frame = keys.map(({ alpha, ...key }) => ({ ...key, value: alpha }));
    return [{ type: SLOT_ALPHA, name: part.name, frame }];
  });
  const slot = slotsOf(rig).flatMap((part) => {
    const steps = poses(boneOf(part));
    if (!steps) return [];
    // In the order of the skin's pictures, since a display key holds a position and not a name.
    const names = artsOf(part).map(([display]) => display);
    // The format counts opacity in percent: 0.5 becomes 50.
    const colorFrame = part.art
      ? strengths(steps)?.map(({ alpha, ...key }) => ({ ...key, value: { aM: Math.round(alpha * 100) } }))
      : undefined;
    const displayFrame = displayKeys(steps, names, part.hidden ? -1 : 0);
    return colorFrame || displayFrame
      ? [{ name: part.name, ...(displayFrame && { displayFrame }), ...(colorFrame && { colorFrame }) }]
      : [];
  });
  return {
    name,
    duration: frames,
    playTimes: 0,
    ...(Object.keys(events).length > 0 && { frame: eventKeys(events, frames) }),
    bone,
    slot,
    ...(timeline.length > 0 && { timeline }),
  };
}

/** True when a clip of the rig makes the joint's picture paler. */
const fades = ({ clips }: Rig, bone: string): boolean =>
  Object.values(clips).some(({ frames, moves }) =>
    Array.from({ length: frames + 1 }, (_, frame) => moves?.[bone]?.(frame / frames).alpha ?? 1).some((a) => a < 1),
  );

/** Nothing for a picture that is fully seen all the time. */
const strengths = (steps: readonly Pose[]): (Key & { alpha: number })[] | undefined =>
  keysOf(
    steps.map(({ alpha = 1 }) => ({ alpha })),
    ['alpha'],
    1,
    SLACK.alpha,
  )?.map((key) => ({ ...key, alpha: typeof key.alpha === 'number' ? key.alpha : 1 }));

/** As few keys as keep every value within `slack` of its line. Nothing when the values rest all the time. */
function keysOf(steps: readonly object[], names: readonly string[], rest: number, slack: number): Key[] | undefined {
  // A value that a pose doesn't give counts as resting.
  const rows = steps.map((step) => names.map((name) => (step as Record<string, number | undefined>)[name] ?? rest));
  const kept = keyFrames(rows, rest, slack);
  // The last key lasts 0 frames: keys at 0, 10 and 24 last 10, 14 and 0. Between keys the values
  // run in a straight line, the same line `keyFrames` measured against. Resting values are left
  // out of a key, which is why `strengths` has to put the 1 back.
  return kept?.map((frame, i) => ({
    duration: (kept[i + 1] ?? frame) - frame,
    tweenEasing: 0,
    ...Object.fromEntries(
      names.flatMap((name, column) => (rows[frame]![column] === rest ? [] : [[name, round(rows[frame]![column]!, 3)]])),
    ),
  }));
}

/**
 * A pose that names no picture shows the resting display, and a name that isn't among the pictures
 * gives -1, which shows none.
 */
function displayKeys(steps: readonly Pose[], names: readonly string[], rest: number): Key[] | undefined {
  const shown = steps.map(({ show }) => (show === undefined ? rest : names.indexOf(show)));
  if (steps.every(({ show }) => show === undefined)) return undefined;
  // Pictures switch and don't blend, so a key is needed only at the start and where the index
  // changes. With 25 poses and a change at frame 10, the keys last 10 and 14 frames.
  const starts = shown.flatMap((index, frame) => (frame === 0 || index !== shown[frame - 1] ? [frame] : []));
  return starts.map((frame, i) => ({ duration: (starts[i + 1] ?? steps.length - 1) - frame, value: shown[frame] }));
}

function eventKeys(events: Readonly<Record<number, string>>, frames: number): AnimationJson['frame'] {
  // Whole-number keys of an object are listed in rising order, so the marks come sorted by frame
  // however they were written.
  const marks = Object.entries(events).map(([frame, name]) => ({ frame: Number(frame), name }));
  // The track has to start at frame 0, so an empty key fills the time before the first event:
  // events at 6 and 18 in a clip of 24 frames give durations of 6, 12 and 6.
  const starts = marks[0]?.frame === 0 ? marks : [{ frame: 0, name: '' }, ...marks];
  return starts.map(({ frame, name }, i) => ({
    duration: (starts[i + 1]?.frame ?? frames) - frame,
    ...(name && { events: [{ name, event: name }] }),
  }));
}
