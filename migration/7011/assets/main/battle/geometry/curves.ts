import { getLengthByNumber, getRotationByNumber, type Heading, type Spot } from './angles';

export interface Place {
  readonly x: number;
  readonly y: number;
  readonly z: number;
}

const SAMPLES = 100;
const CLOSE = 0.001;

/** How paths turn what swims on them. Flat pictures look to the side, models ahead. */
export const PathSetting = { is3D: false };

const length = (from: Place, to: Place) => Math.hypot(to.x - from.x, to.y - from.y, to.z - from.z);

/** Curves through as many points as they have; `t` runs from 0 to 1. */
export const BezierUtil = {
  binomialCoefficient(n: number, k: number): number {
    let product = 1;
    for (let i = 1; i <= k; i++) product = (product * (n - k + i)) / i;
    return product;
  },

  bezier(t: number, points: readonly Place[]): Place {
    const at = { x: 0, y: 0, z: 0 };
    const n = points.length - 1;
    for (const [i, { x, y, z }] of points.entries()) {
      const share = BezierUtil.binomialCoefficient(n, i) * (1 - t) ** (n - i) * t ** i;
      at.x += x * share;
      at.y += y * share;
      at.z += z * share;
    }
    return at;
  },

  getPoint: (t: number, points: readonly Place[]): Place => BezierUtil.bezier(t, points),

  /** Up to a place on the curve. */
  lengthUntil(end: number, points: readonly Place[]): number {
    let [sum, last] = [0, BezierUtil.bezier(0, points)];
    for (let i = 1; i <= Math.ceil(SAMPLES * end); i++) {
      const next = BezierUtil.bezier(Math.min(i / SAMPLES, end), points);
      sum += length(last, next);
      last = next;
    }
    return sum;
  },

  getTotalLength: (points: readonly Place[]): number => BezierUtil.lengthUntil(1, points),

  /** After a share of the curve's length. */
  getPointByUniformDistance(share: number, points: readonly Place[]): Place {
    const goal = share * BezierUtil.getTotalLength(points);
    let [low, high, t] = [0, 1, share];
    while (high - low > CLOSE) {
      t = (low + high) / 2;
      const so = BezierUtil.lengthUntil(t, points);
      if (Math.abs(so - goal) < CLOSE) break;
      if (so < goal) low = t;
      else high = t;
    }
    return BezierUtil.bezier(t, points);
  },

  getRotation(t: number, points: readonly Place[]): Heading {
    const next = Math.min(t + 1 / SAMPLES, 1);
    // At its very end a curve goes on as it came.
    const from = next === t ? t - 1 / SAMPLES : t;
    const heading = getRotationByNumber(BezierUtil.bezier(from, points), BezierUtil.bezier(next, points));
    return PathSetting.is3D ? heading : heading + 90;
  },
};

const ARC = 0.4;

export const ParabolaUtil = {
  /** A throw from one place to another, from 0 to 1. The larger `k`, the higher it goes. */
  parabola(t: number, from: Place, to: Place, k = ARC): Place {
    const [dx, dy, dz] = [to.x - from.x, to.y - from.y, to.z - from.z];
    const x = from.x + dx * t;
    const z = from.z + dz * t;
    const ground = Math.hypot(dx, dz);
    const steepness = 4 * dy - 16 * k * ground;
    // Straight up, or so steep that no arc leads there.
    if (!ground || !steepness) return { x, y: from.y + dy * t, z };
    const c = ground ** 2 / steepness;
    const h = (-8 * k * ground ** 2) / steepness;
    const m = (-16 * k ** 2 * ground ** 2) / steepness;
    return { x, y: from.y + (ground * t - h) ** 2 / (4 * c) + m, z };
  },
};

const onGround = ({ x, z }: Place): Spot => ({ x, y: z });

export const RotationUtil = {
  /** The heading on the ground. */
  getRotationByPoint: (from: Place, to: Place): Heading => getRotationByNumber(onGround(from), onGround(to)),
  getLengthByPoint: (from: Place, to: Place): number => getLengthByNumber(onGround(from), onGround(to)),
};

/** A direction on the plane. */
export class Vector {
  constructor(
    public x = 0,
    public y = 0,
  ) {}

  /** Across it. */
  getNormalVector(): Vector {
    return new Vector(this.y, -this.x);
  }

  Normalize(): this {
    const size = Math.hypot(this.x, this.y) || 1;
    this.x /= size;
    this.y /= size;
    return this;
  }
}
