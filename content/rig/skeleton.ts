/*
 * Converts a figure into a skeleton document, its binary form, an atlas and the packed picture.
 * Pictures are gathered and named first, because the attachments refer to them by those names.
 * Then the bones, slots and attachments are laid out, and each clip is sampled frame by frame and
 * thinned to the keys it needs. Signs are flipped wherever a y or an angle passes from the figure
 * to the document. Bones and slots are listed in the order that `jointsOf` and `slotsOf` give, and
 * meshes depend on the former.
 */
import {
  writeAtlas,
  writeSkeletonBinary,
  type AnimationDocument,
  type AttachmentDocument,
  type BoneDocument,
  type SkeletonDocument,
} from '../../v2/src/skeleton';
import { packSheet, type Canvas } from '../kit';
import { boundsOf, trimmed } from './bounds';
import { keyFrames, round, SLACK } from './keys';
import { meshOf } from './mesh';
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

/** All that a package needs of a skeleton. It has the same content in both forms: packages take one of them. */
export interface SkeletonFiles {
  readonly json: SkeletonDocument;
  readonly bin: Uint8Array<ArrayBuffer>;
  readonly atlas: string;
  /** The name by which the atlas knows its picture. */
  readonly page: string;
  readonly image: Canvas;
}

/** What only skeletons have, as their files tell it: y upwards, and angles anticlockwise. */
export interface SkeletonExtras extends Pick<SkeletonDocument, 'ik' | 'transform' | 'path' | 'skins'> {
  /** By the names of joints and clips. */
  readonly bones?: Readonly<Record<string, Partial<BoneDocument>>>;
  /**
   * These are laid over the finished clip one group at a time: a `bones` given here replaces all
   * the bone tracks made from the clip, including the root's keys that hold its length. Names that
   * match no clip of the figure are ignored.
   */
  readonly animations?: Readonly<Record<string, AnimationDocument>>;
}

/** The bone that all others hang on. Its keys hold each clip's length. */
const ROOT = 'root';

/** Turns a figure into a skeleton: parts become slots, and joints bones of the same names. */
export function skeletonFiles(figure: Rig, page = `${figure.name}.png`, extras: SkeletonExtras = {}): SkeletonFiles {
  const rig = trimmed(figure);
  // Keyed by the canvas itself, so arts that share one canvas share one region of the atlas, under
  // the name that was met first.
  const pictures = new Map<Canvas, string>();
  for (const part of rig.parts) {
    if (part.rig) throw new Error(`SKELETON_RIG_WITHIN ${rig.name}: ${part.name}`);
    for (const [name, { image }] of artsOf(part)) {
      if (pictures.has(image)) continue;
      // Two different canvases may bear the same name in different parts. The later one gets its
      // part's name in front: a second `up`, worn by a part `tail`, becomes `tail/up`. Without
      // this it would push the first out of `named`.
      const taken = [...pictures.values()].includes(name);
      pictures.set(image, taken ? `${part.name}/${name}` : name);
    }
  }
  const named = Object.fromEntries(Array.from(pictures, ([image, name]) => [name, image]));
  // The packer must not crop, since the regions below declare each picture whole, with nothing
  // missing at its left or below.
  const { image, frames } = packSheet(named, { trim: false });
  const regions = Object.entries(frames).map(([name, { x, y, w, h }]) => {
    const whole = { width: w, height: h, left: 0, below: 0 };
    return { name, page, x, y, width: w, height: h, turned: false, whole };
  });
  const json = documentOf(rig, (art) => pictures.get(art.image)!, extras);
  return { json, bin: writeSkeletonBinary(json), atlas: writeAtlas({ [page]: image }, regions), page, image };
}

/** Figures are drawn with y downwards and turn clockwise; skeletons have both the other way. */
const turned = (degrees: number) => round(-degrees);

function documentOf(rig: Rig, pictureOf: (art: Art) => string, extras: SkeletonExtras): SkeletonDocument {
  const joints = jointsOf(rig);
  // Meshes name their bones by number, so this must keep the order of `bones` in the document: the
  // root is 0 and the first joint 1.
  const places = [ROOT, ...joints.map(({ name }) => name)];
  const slots = slotsOf(rig);
  const attachments = slots.map((part) => {
    const worn = artsOf(part).map(([name, art]) => [name, attachmentOf(part, art, pictureOf(art), places)] as const);
    return [part.name, Object.fromEntries(worn)] as const;
  });
  // An event that several clips tell appears here several times. It becomes a single entry when
  // the names turn into keys.
  const events = Object.values(rig.clips).flatMap((clip) => Object.values(clip.events ?? {}));
  const { width, height } = boundsOf(rig);
  const { bones: more = {}, skins = [], animations = {}, ...constraints } = extras;
  return {
    ...constraints,
    skeleton: { spine: '3.8', width, height },
    bones: [
      { name: ROOT },
      ...joints.map(({ name, parent = ROOT, x, y, turn, scale }) => ({
        name,
        parent,
        ...(x && { x: round(x) }),
        ...(y && { y: round(-y) }),
        ...(turn && { rotation: turned(turn) }),
        ...(scale !== 1 && { scaleX: scale, scaleY: scale }),
        ...more[name],
      })),
    ],
    slots: slots.map((part) => {
      // A hidden part gets its slot and attachments all the same, but wears none until a clip
      // shows one.
      const first = part.hidden ? undefined : artsOf(part)[0]?.[0];
      return {
        name: part.name,
        bone: boneOf(part),
        ...(first !== undefined && { attachment: first }),
        ...(part.add && { blend: 'additive' as const }),
      };
    }),
    skins: [{ name: 'default', attachments: Object.fromEntries(attachments) }, ...skins],
    events: Object.fromEntries(events.map((name) => [name, {}])),
    animations: Object.fromEntries(
      Object.entries(rig.clips).map(([name, clip]) => [name, { ...animationOf(rig, clip), ...animations[name] }]),
    ),
  };
}

function attachmentOf(part: Part, art: Art, path: string, places: readonly string[]): AttachmentDocument {
  const size = { width: round(art.w), height: round(art.h) };
  // Figures place a picture by its upper left corner, skeletons by its middle. With x -5, y -4, w
  // 15 and h 10 the middle is at 2.5 and -1, y upwards.
  if (!part.bend) return { path, x: round(art.x + art.w / 2), y: round(-art.y - art.h / 2), ...size };
  const { points, triangles } = meshOf(part, art);
  const joints = bendJoints(part).map(({ name, x }) => ({ bone: places.indexOf(name), x }));
  // Each vertex is a run of varying length: how many bones hold it, then four numbers for each of
  // them, namely the bone, x and y as seen from it, and its share. A point held by two bones takes
  // 9 numbers.
  return {
    type: 'mesh',
    path,
    ...size,
    uvs: points.flatMap(({ u, v }) => [round(u, 4), v]),
    triangles,
    vertices: points.flatMap(({ x, y, hold }) => [
      hold.length,
      ...hold.flatMap(([joint, share]) => [joints[joint]!.bone, round(x - joints[joint]!.x), round(-y), round(share)]),
    ]),
  };
}

function animationOf(rig: Rig, { frames, moves = {}, events = {} }: Clip): AnimationDocument {
  const seconds = (frame: number) => round(frame / rig.frameRate, 4);
  // Both ends are sampled, so 60 frames give 61 poses and the last has a share of exactly 1. A
  // bone without a move gives an empty list.
  const posesOf = (bone: string): Pose[] =>
    moves[bone] ? Array.from({ length: frames + 1 }, (_, frame) => moves[bone]!(frame / frames)) : [];
  // `keyFrames` picks the rows worth keeping, judged by the slack, and `key` shapes each of them.
  // Where it returns nothing, the track stays undefined and `moving` drops it. `rest` is 0 for
  // places and angles and 1 for scale and alpha.
  const keysOf = <Key>(
    rows: readonly (readonly number[])[],
    rest: number,
    slack: number,
    key: (row: readonly number[]) => Key,
  ) => keyFrames(rows, rest, slack)?.map((frame) => ({ time: seconds(frame), ...key(rows[frame]!) }));
  const point = ([x = 0, y = 0]: readonly number[]) => ({ x: round(x, 3), y: round(y, 3) });

  const bones = jointsOf(rig).map(({ name }) => {
    const poses = posesOf(name);
    const tracks = {
      rotate: keysOf(
        poses.map(({ turn = 0 }) => [-turn]),
        0,
        SLACK.turn,
        ([angle = 0]) => ({ angle: round(angle) }),
      ),
      translate: keysOf(
        poses.map(({ x = 0, y = 0 }) => [x, -y]),
        0,
        SLACK.place,
        point,
      ),
      scale: keysOf(
        poses.map(({ scaleX = 1, scaleY = 1 }) => [scaleX, scaleY]),
        1,
        SLACK.scale,
        point,
      ),
      shear: keysOf(
        poses.map(({ skew = 0 }) => [0, -skew]),
        0,
        SLACK.turn,
        point,
      ),
    };
    return [name, tracks] as const;
  });
  // Slots take their poses from the bone they hang on. Alpha must stay between 0 and 1 to fit two
  // hex digits: 0.75 becomes 191, written `bf`.
  const slots = slotsOf(rig).map((part) => {
    const poses = posesOf(boneOf(part));
    const tracks = {
      attachment: shownKeys(part, poses)?.map(({ frame, name }) => ({ time: seconds(frame), name })),
      color: keysOf(
        poses.map(({ alpha = 1 }) => [alpha]),
        1,
        SLACK.alpha,
        ([alpha = 1]) => ({
          color: `ffffff${Math.round(alpha * 255)
            .toString(16)
            .padStart(2, '0')}`,
        }),
      ),
    };
    return [part.name, tracks] as const;
  });
  // The root gets a key at the beginning and one at the end, so a clip keeps its full length even
  // if its last moves rest or their keys were left out.
  return {
    slots: moving(slots),
    bones: {
      [ROOT]: { rotate: [{ time: 0 }, { time: seconds(frames) }] },
      ...moving(bones),
    },
    events: Object.entries(events).map(([frame, name]) => ({ time: seconds(Number(frame)), name })),
  };
}

/** Leaves out what rests. */
const moving = <Tracks extends object>(all: readonly (readonly [name: string, tracks: Tracks])[]) =>
  Object.fromEntries(
    all.flatMap(([name, tracks]) => {
      // A bone or slot whose tracks are all undefined is left out entirely, not written as an
      // empty entry.
      const used = Object.entries(tracks).filter(([, keys]) => keys);
      return used.length ? [[name, Object.fromEntries(used) as Tracks]] : [];
    }),
  );

/** Where a part changes its picture. */
function shownKeys(part: Part, poses: readonly Pose[]): { frame: number; name: string | null }[] | undefined {
  // This also catches a part without poses, as `every` holds for an empty list.
  if (poses.every(({ show }) => show === undefined)) return undefined;
  const names = artsOf(part).map(([name]) => name);
  const rest = part.hidden ? null : (names[0] ?? null);
  // Frames that name no picture fall back to what the part wears at rest. A name the part doesn't
  // have shows nothing.
  const shown = poses.map(({ show }) => (show === undefined ? rest : names.includes(show) ? show : null));
  // The first frame gets a key in any case, later ones only where the name differs from the frame
  // before. A fin that is `up` below a share of 0.5 and `down` from there on has keys at frames 0
  // and 30 of 60.
  return shown.flatMap((name, frame) => (frame === 0 || name !== shown[frame - 1] ? [{ frame, name }] : []));
}
