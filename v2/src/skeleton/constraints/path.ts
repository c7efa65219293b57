import { angleOf, RADIANS, shortTurn } from '../angles';
import type { Bone } from '../Bone';
import type { PathAttachment } from '../data';
import type { Skeleton, Slot } from '../Skeleton';

/** How bones lie along a path. */
export interface PathSettings {
  /** Whether the first bone's place is a share of the path, or a length along it as it was drawn. */
  readonly positionMode: 'percent' | 'fixed';
  /** From bone to bone: its length and the spacing, the spacing alone, or a share of the path. */
  readonly spacingMode: 'length' | 'fixed' | 'percent';
  /** Bones lie along the path, or point at the next one, and may grow until they touch it. */
  readonly rotateMode: 'tangent' | 'chain' | 'chainScale';
  /** Added to what the path says. */
  readonly rotation: number;
  position: number;
  spacing: number;
  /** 0 leaves the bones as they are, 1 takes them all the way. */
  rotateMix: number;
  translateMix: number;
}

const TINY = 1e-5;

export function lineUp(skeleton: Skeleton, bones: readonly Bone[], slot: Slot, settings: Readonly<PathSettings>): void {
  const { attachment: path } = slot;
  const { rotateMode, rotateMix, translateMix, spacingMode, spacing } = settings;
  if (path?.kind !== 'path' || (!rotateMix && !translateMix)) return;
  const road = new Road(skeleton, slot, path);
  const lengths = bones.map(({ data, a, c }) => data.length * Math.hypot(a, c));
  const share = spacingMode === 'percent' ? road.length : 1;
  const gapAfter = ({ data }: Bone, length: number) => {
    // Bones that grow, or whose lengths count, have gaps that grow with them.
    if (spacingMode !== 'length' && rotateMode !== 'chainScale') return spacing * share;
    if (data.length < TINY) return 0;
    return ((spacingMode === 'length' ? data.length : 0) + spacing) * share * (length / data.length);
  };
  const { a, b, c, d } = slot.bone;
  const offset = a * d - b * c < 0 ? -settings.rotation : settings.rotation;

  let distance = settings.position * (settings.positionMode === 'percent' ? road.length : road.growth);
  let here = road.at(distance);
  let [x, y] = [here.x, here.y];
  for (const [i, bone] of bones.entries()) {
    const length = lengths[i]!;
    const gap = gapAfter(bone, length);
    const next = road.at((distance += gap));
    const stance = bone.stanceInSkeleton();
    stance.x += (x - stance.x) * translateMix;
    stance.y += (y - stance.y) * translateMix;
    const [alongX, alongY] = [next.x - x, next.y - y];
    const heading = rotateMode === 'tangent' ? here.angle : gap === 0 ? next.angle : angleOf(alongX, alongY);
    if (rotateMode === 'chainScale' && length > TINY)
      stance.scaleX *= 1 + (Math.hypot(alongX, alongY) / length - 1) * rotateMix;
    stance.rotation += shortTurn(heading + offset - stance.rotation) * rotateMix;
    [x, y] = [next.x, next.y];
    // Links of a chain hang on each other's ends.
    if (rotateMode === 'chain' && offset === 0) {
      x += (length * Math.cos(heading * RADIANS) - alongX) * rotateMix;
      y += (length * Math.sin(heading * RADIANS) - alongY) * rotateMix;
    }
    bone.placeInSkeleton(stance);
    here = next;
  }
}

interface Stop {
  readonly x: number;
  readonly y: number;
  /** Of the path there, in degrees. */
  readonly angle: number;
}

/** Lengths are measured as roughly as artists' tools do it, so that bones come to lie where they were seen. */
const PIECES = { ofPath: 4, ofCurve: 10 };

/** A path as it stands now. */
class Road {
  /** x and y of a curve's start, its two handles, its end, which is the next one's start, and so on. */
  private readonly points: Float32Array;
  /** Lengths from the start to the end of each curve. */
  private readonly ends: readonly number[];
  /** How many times as long it is as it was drawn. */
  readonly growth: number;
  /** The curve that was asked for last, in pieces. */
  private measured: { readonly curve: number; readonly ends: readonly number[] } | undefined;

  constructor(
    skeleton: Skeleton,
    slot: Slot,
    private readonly path: PathAttachment,
  ) {
    const { corners, isClosed, isEven, lengths } = path;
    const all = new Float32Array(corners.count * 2);
    skeleton.worldCorners(slot, corners, all);
    // Each knot stands between its handles. An open path has no use for the first and the last one.
    this.points = isClosed ? Float32Array.of(...all.subarray(2), ...all.subarray(0, 4)) : all.subarray(2, -2);
    const drawn = lengths.slice(0, Math.floor((this.points.length / 2 - 1) / 3));
    let end = 0;
    this.ends = isEven ? drawn.map((_, curve) => (end += this.measure(curve, PIECES.ofPath).at(-1)!)) : drawn;
    this.growth = this.length / (drawn.at(-1) || 1);
  }

  get length(): number {
    return this.ends.at(-1) ?? 0;
  }

  at(distance: number): Stop {
    const { ends, length, path } = this;
    const along = path.isClosed && length > 0 ? distance - length * Math.floor(distance / length) : distance;
    if (along < 0 || along > length) return this.beyond(along);
    const [curve, share] = stretchAt(ends, along);
    return this.stop(curve, path.isEven ? this.evenly(curve, share) : share);
  }

  /** An open path goes on straight ahead at both ends. */
  private beyond(distance: number): Stop {
    const { x, y, angle } = distance < 0 ? this.stop(0, 0) : this.stop(this.ends.length - 1, 1);
    const rest = distance < 0 ? distance : distance - this.length;
    return { x: x + rest * Math.cos(angle * RADIANS), y: y + rest * Math.sin(angle * RADIANS), angle };
  }

  /** Curves are run through faster where their handles are far: gives where a share of the length is reached. */
  private evenly(curve: number, share: number): number {
    if (this.measured?.curve !== curve) this.measured = { curve, ends: this.measure(curve, PIECES.ofCurve) };
    const { ends } = this.measured;
    const [piece, rest] = stretchAt(ends, share * ends.at(-1)!);
    return (piece + rest) / ends.length;
  }

  private measure(curve: number, pieces: number): number[] {
    const ends: number[] = [];
    let length = 0;
    let [x, y] = [this.place(curve, 0, 0), this.place(curve, 0, 1)];
    for (let piece = 1; piece <= pieces; piece++) {
      const toX = this.place(curve, piece / pieces, 0);
      const toY = this.place(curve, piece / pieces, 1);
      ends.push((length += Math.hypot(toX - x, toY - y)));
      [x, y] = [toX, toY];
    }
    return ends;
  }

  private stop(curve: number, t: number): Stop {
    // A handle may lie on its knot, where the curve has no direction yet.
    const near = Math.min(Math.max(t, 0.001), 0.999);
    const angle = angleOf(this.slope(curve, near, 0), this.slope(curve, near, 1));
    return { x: this.place(curve, t, 0), y: this.place(curve, t, 1), angle };
  }

  /** `axis`: 0 for x, 1 for y. */
  private place(curve: number, t: number, axis: number): number {
    const { points } = this;
    const at = curve * 6 + axis;
    const left = 1 - t;
    const middle = 3 * left * t * (left * points[at + 2]! + t * points[at + 4]!);
    return left * left * left * points[at]! + middle + t * t * t * points[at + 6]!;
  }
  private slope(curve: number, t: number, axis: number): number {
    const { points } = this;
    const at = curve * 6 + axis;
    const left = 1 - t;
    const middle = 2 * left * t * (points[at + 4]! - points[at + 2]!);
    return left * left * (points[at + 2]! - points[at]!) + middle + t * t * (points[at + 6]! - points[at + 4]!);
  }
}

/** In which stretch a length lies, and at which share of it. */
function stretchAt(ends: readonly number[], along: number): readonly [index: number, share: number] {
  const found = ends.findIndex((end) => end >= along);
  const index = found < 0 ? ends.length - 1 : found;
  const start = ends[index - 1] ?? 0;
  const length = ends[index]! - start;
  return [index, length > 0 ? (along - start) / length : 0];
}
