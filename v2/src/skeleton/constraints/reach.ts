import { angleOf, RADIANS, shortTurn } from '../angles';
import type { Bone } from '../Bone';

/** How one bone, or two with a joint between them, reach for another one. */
export interface ReachSettings {
  /** 0 leaves the bones as they are, 1 takes them all the way. */
  mix: number;
  /** How long before its full length a limb slows down. */
  softness: number;
  /** Whether the joint bends anticlockwise. */
  bendPositive: boolean;
  /** One bone grows shorter for a target that is too near. */
  compress: boolean;
  /** The first bone grows longer for a target that is too far. */
  stretch: boolean;
  /** One bone grows in both directions. */
  uniform: boolean;
}

const TINY = 1e-4;

export function reach([first, second]: readonly Bone[], target: Bone, settings: Readonly<ReachSettings>): void {
  if (!first || settings.mix === 0) return;
  const way = first.seen(target.worldX - first.worldX, target.worldY - first.worldY);
  if (second) bendTowards(first, second, way, settings);
  else turnTowards(first, way, settings);
}

type Way = readonly [x: number, y: number];

function turnTowards(bone: Bone, [x, y]: Way, { mix, compress, stretch, uniform }: Readonly<ReachSettings>): void {
  const stance = bone.stance();
  // A mirrored bone points the other way.
  const aim = angleOf(x, y) - stance.shearX + (stance.scaleX < 0 ? 180 : 0);
  stance.rotation += shortTurn(aim - stance.rotation) * mix;
  const length = bone.data.length * Math.abs(stance.scaleX);
  const distance = Math.hypot(x, y);
  if (length > TINY && ((compress && distance < length) || (stretch && distance > length))) {
    const growth = 1 + (distance / length - 1) * mix;
    stance.scaleX *= growth;
    if (uniform) stance.scaleY *= growth;
  }
  bone.place(stance);
}

/** Lengths are those that the first bone's parent sees. */
function bendTowards(first: Bone, second: Bone, [x, y]: Way, settings: Readonly<ReachSettings>): void {
  const { mix, softness, bendPositive, stretch } = settings;
  const upper = first.stance();
  const lower = second.stance();
  const { scaleX, scaleY } = upper;
  const isEven = Math.abs(Math.abs(scaleX) - Math.abs(scaleY)) <= TINY;
  // Where the first bone grows unevenly, the joint lies on its axis.
  if (!isEven) lower.y = 0;
  const upperLength = Math.hypot(lower.x, lower.y);
  const lowerLength = second.data.length * Math.abs(lower.scaleX);
  const whole = Math.abs(scaleX) * (upperLength + lowerLength);
  const soft = softness * Math.abs(scaleX) * ((Math.abs(lower.scaleX) + 1) / 2);
  const distance = softened(Math.hypot(x, y), whole, soft);

  const cos = bendCosine(upperLength, lowerLength, Math.abs(scaleX), Math.abs(scaleY), distance);
  if (isEven && stretch && distance > whole && whole > TINY) upper.scaleX *= 1 + (distance / whole - 1) * mix;
  const side = (bendPositive ? 1 : -1) * (scaleX * scaleY < 0 ? -1 : 1);
  const bend = angleOf(lower.x, lower.y) + (Math.acos(cos) / RADIANS) * side;
  // The end of the limb while the first bone isn't turned.
  const endX = scaleX * (lower.x + lowerLength * Math.cos(bend * RADIANS));
  const endY = scaleY * (lower.y + lowerLength * Math.sin(bend * RADIANS));

  upper.rotation += shortTurn(angleOf(x, y) - angleOf(endX, endY) - upper.rotation) * mix;
  upper.shearX = upper.shearY = 0;
  const turn = bend - lower.shearX + (lower.scaleX < 0 ? 180 : 0);
  lower.rotation += shortTurn(turn - lower.rotation) * mix;
  first.place(upper);
  second.place(lower);
}

/** Distances near the limb's whole length count for less: it slows down before it is stretched out. */
function softened(distance: number, whole: number, soft: number): number {
  const over = distance - whole + soft;
  if (soft <= 0 || over <= 0) return distance;
  const left = 1 - Math.min(1, over / (soft * 2));
  return whole - soft * left * left;
}

/**
 * Cosine of the bend with which the limb is as long as the distance, or as near to it as it gets: the root of a c² + b c +
 * rest, since the bent bone's end runs along an ellipse.
 */
function bendCosine(upper: number, lower: number, scaleX: number, scaleY: number, distance: number): number {
  const a = lower * lower * (scaleX * scaleX - scaleY * scaleY);
  const b = 2 * scaleX * scaleX * upper * lower;
  const rest = (scaleX * upper) ** 2 + (scaleY * lower) ** 2 - distance * distance;
  if (b < TINY) return 1;
  const inside = b * b - 4 * a * rest;
  const cos = inside > 0 ? (-2 * rest) / (b + Math.sqrt(inside)) : -b / (2 * a);
  return Math.min(Math.max(cos, -1), 1);
}
