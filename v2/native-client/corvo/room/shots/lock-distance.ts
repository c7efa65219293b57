import { corvoCameraZ, CORVO_PLANE } from '../../../../src/mirror-corvo/geometry';
import { corvoBoxes, type CorvoBox, type Vector3 } from '../../../../src/mirror-corvo/source';
import type { CorvoPose } from '../../../../src/mirror-corvo/world/pose';
import type { Point } from '../../../../src/records/geometry';
import type { CorvoSymbolConfig } from '../../art/CorvoRoomArt';

const FARTHEST = 5000;
const PARALLEL = 1e-10;
const MIDDLE = { x: CORVO_PLANE.width / 2, y: CORVO_PLANE.height / 2 };

const dot = (a: Vector3, b: Vector3) => a.x * b.x + a.y * b.y + a.z * b.z;

/** The one box of a fish that has none of its own. */
function plainBox(row: CorvoSymbolConfig): CorvoBox {
  const half = (size: unknown) => Number(size) / 2;
  return {
    centre: { x: Number(row.colliderCenterX), y: Number(row.colliderCenterY), z: Number(row.colliderCenterZ) },
    rotation: { x: 0, y: 0, z: 0, w: 1 },
    halfExtents: { x: half(row.colliderW), y: half(row.colliderH), z: half(row.colliderD) },
  };
}

/**
 * How far before the eye a fish lies under a touched point of the plane, y upwards: the fish with the smallest distance is the
 * one that was meant. Infinity beside it.
 */
export function corvoLockDistance(point: Point, pose: CorvoPose, symbolId: number, info: CorvoSymbolConfig): number {
  const { position, right, up, forward } = pose;
  const { scale } = info;
  const inModel = (vector: Vector3, size: number): Vector3 => ({
    x: dot(vector, right) / size,
    y: dot(vector, up) / size,
    z: dot(vector, forward) / size,
  });
  const eye = inModel({ x: MIDDLE.x - position.x, y: MIDDLE.y - position.y, z: corvoCameraZ - position.z }, scale);
  const ray = { x: point.x - MIDDLE.x, y: point.y - MIDDLE.y, z: -corvoCameraZ };
  const way = inModel(ray, Math.hypot(ray.x, ray.y, ray.z) * scale);
  const boxes = corvoBoxes(symbolId) ?? [plainBox(info)];
  return Math.min(...boxes.map((box) => entry(box, eye, way)));
}

/** Where the ray enters the box; 0 from within. */
function entry({ centre, rotation, halfExtents }: CorvoBox, eye: Vector3, way: Vector3): number {
  const from = turned({ x: eye.x - centre.x, y: eye.y - centre.y, z: eye.z - centre.z }, rotation);
  const along = turned(way, rotation);
  let low = 0;
  let high = FARTHEST;
  for (const axis of ['x', 'y', 'z'] as const) {
    const [start, speed, half] = [from[axis], along[axis], halfExtents[axis]];
    // Also beside a box without numbers.
    if (!(half > 0)) return Infinity;
    if (Math.abs(speed) < PARALLEL) {
      if (Math.abs(start) > half) return Infinity;
      continue;
    }
    const [one, other] = [(-half - start) / speed, (half - start) / speed];
    low = Math.max(low, Math.min(one, other));
    high = Math.min(high, Math.max(one, other));
  }
  return low <= high ? low : Infinity;
}

function turned({ x, y, z }: Vector3, turn: CorvoBox['rotation']): Vector3 {
  const a = 2 * (turn.y * z - turn.z * y);
  const b = 2 * (turn.z * x - turn.x * z);
  const c = 2 * (turn.x * y - turn.y * x);
  return {
    x: x + turn.w * a + turn.y * c - turn.z * b,
    y: y + turn.w * b + turn.z * a - turn.x * c,
    z: z + turn.w * c + turn.x * b - turn.y * a,
  };
}
