import type { AssetRecord } from '../import-document';
import { numberOr, type Fields } from '../model/records';
import { readColor, type ColorSampler } from './color-range';
import { readCurve, type Sampler } from './curve-range';

/** The ribbon that a particle leaves in the world. It goes with its particle. */
export interface TrailArt {
  /** Seconds that a point of it lives, and how wide it is by the share of them. */
  readonly life: Sampler;
  readonly width: Sampler;
  /** Colours by the way back from the particle, and by its life. They multiply. */
  readonly along: ColorSampler;
  readonly overTime: ColorSampler;
  /** Between two points. */
  readonly distance: number;
}

export const readTrail = (document: AssetRecord, data: Fields): TrailArt => ({
  life: readCurve(document, data.lifeTime),
  width: readCurve(document, data.widthRatio, 1),
  along: readColor(document, data.colorOverTrail),
  overTime: readColor(document, data.colorOvertime),
  distance: numberOr(data._minParticleDistance, 0.1),
});

export interface TrailPoint {
  x: number;
  y: number;
  z: number;
  age: number;
  /** Whether the ribbon lies the other way round here, as it does behind a sharp turn. */
  reverse: boolean;
}

/** A particle's way must be clear before it leaves a trail. */
const FIRST_STEPS = 4;

export class Trail {
  /** The oldest first. */
  readonly points: TrailPoint[] = [];
  private readonly spare: TrailPoint[] = [];
  private steps = 0;

  restart(): void {
    this.steps = 0;
    this.spare.push(...this.points);
    this.points.length = 0;
  }

  /** The particle has come to a place of the world. */
  follow(place: ArrayLike<number>, seconds: number, life: number, distance: number): void {
    if (++this.steps <= FIRST_STEPS) return;
    const { points, spare } = this;
    for (const point of points) point.age += seconds;
    while (points.length && points[0]!.age > life) spare.push(points.shift()!);
    const last = points.at(-1);
    const [x, y, z] = [place[0]!, place[1]!, place[2]!];
    if (last && Math.hypot(x - last.x, y - last.y, z - last.z) < distance) return;
    const point = spare.pop() ?? { x, y, z, age: 0, reverse: false };
    points.push(Object.assign(point, { x, y, z, age: 0, reverse: false }));
  }
}
