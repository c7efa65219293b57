/*
 * Turns a rig into the skeleton and atlas objects of an armature, and the one image that both rely
 * on. The pictures are packed first under names made of part and art, and the skeleton's displays
 * use the same names to find their regions. The motions of each clip are then sampled at even
 * steps into keys, which hold a bone's rest place and its pose taken together.
 */
import { packSheet, type Canvas } from '../../kit';
import { boundsOf, trimmed } from '../../rig/bounds';
import { artsOf, boneOf, jointsOf, slotsOf, type Pose, type Rig } from '../../rig/rig';

/** Frames from one key to the next. Between them everything runs evenly. */
const STEP = 2;

/**
 * Writes a rig in the older form of armatures that the tier screens read: one list of whole poses for each bone and slot.
 * It knows no bending parts.
 */
export function armatureFiles(figure: Rig): { skeleton: object; atlas: object; image: Canvas } {
  const rig = trimmed(figure);
  const { name, frameRate, clips } = rig;
  const joints = jointsOf(rig);
  const slots = slotsOf(rig);
  const pictures = Object.fromEntries(
    slots.flatMap((part) => artsOf(part).map(([art, { image }]) => [`${part.name}/${art}`, image])),
  );
  // A region carries only a place and a size, with no offset for borders cut away. The packer must
  // therefore leave each picture whole, because a display's middle, x + w / 2, is reckoned from
  // the full picture.
  const { image, frames } = packSheet(pictures, { trim: false });
  const SubTexture = Object.entries(frames).map(([region, { x, y, w, h }]) => ({
    name: region,
    x,
    y,
    width: w,
    height: h,
  }));

  const skeleton = {
    name,
    frameRate,
    armature: [
      {
        name,
        aabb: boundsOf(rig),
        bone: joints.map((joint) => ({
          name: joint.name,
          ...(joint.parent && { parent: joint.parent }),
          transform: transformOf(joint),
        })),
        slot: slots.map((part, z) => ({
          name: part.name,
          parent: boneOf(part),
          z,
          displayIndex: part.hidden ? -1 : 0,
        })),
        skin: [
          {
            name: 'default',
            slot: slots.map((part) => ({
              name: part.name,
              display: artsOf(part).map(([art, { x, y, w, h, detail }]) => ({
                path: `${part.name}/${art}`,
                transform: { x: x + w / 2, y: y + h / 2, scX: 1 / detail, scY: 1 / detail },
              })),
            })),
          },
        ],
        animation: Object.entries(clips).map(([clip, { frames: duration, moves = {} }]) => {
          // Samples a motion every STEP frames, with one more key for the end. A clip of 40 frames
          // gets 21 keys: twenty last 2 frames each, at shares 0, 0.05 and so on, and the last
          // lasts 0 at share 1.
          const keys = (write: (pose: Pose) => object, bone: string) =>
            Array.from({ length: Math.ceil(duration / STEP) + 1 }, (_, i) => ({
              duration: Math.min(STEP, duration - i * STEP),
              tweenEasing: 0,
              ...write(moves[bone]?.(Math.min(1, (i * STEP) / duration)) ?? {}),
            }));
          return {
            name: clip,
            duration,
            playTimes: 0,
            bone: joints.flatMap((joint) =>
              moves[joint.name]
                ? [{ name: joint.name, frame: keys((pose) => ({ transform: transformOf(joint, pose) }), joint.name) }]
                : [],
            ),
            slot: slots.flatMap((part) => {
              const names = artsOf(part).map(([art]) => art);
              const rest = part.hidden ? -1 : 0;
              // An unset show keeps the rest picture. A name that the part has no art for, such as
              // '', gives -1, the same index that a hidden part rests at.
              const write = ({ show, alpha = 1 }: Pose) => ({
                displayIndex: show === undefined ? rest : names.indexOf(show),
                color: { aM: round(alpha) },
              });
              return moves[boneOf(part)] ? [{ name: part.name, frame: keys(write, boneOf(part)) }] : [];
            }),
          };
        }),
      },
    ],
  };
  return { skeleton, atlas: { name, SubTexture }, image };
}

const round = (value: number) => Math.round(value * 1000) / 1000;

/**
 * Lays the pose over the joint's rest: place and turn add, scale multiplies. A joint at x 10 with
 * scale 2, under a pose of x 5 and scaleX 1.5, gives x 15 and scX 3.
 */
function transformOf({ x, y, turn, scale }: ReturnType<typeof jointsOf>[number], pose: Pose = {}) {
  const angle = round(turn + (pose.turn ?? 0));
  return {
    x: round(x + (pose.x ?? 0)),
    y: round(y + (pose.y ?? 0)),
    skX: angle,
    skY: angle,
    scX: round(scale * (pose.scaleX ?? 1)),
    scY: round(scale * (pose.scaleY ?? 1)),
  };
}
