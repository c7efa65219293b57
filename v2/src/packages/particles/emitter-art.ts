import type { AssetRecord } from '../import-document';
import { prefabNode } from '../model/prefab/prefab';
import { list, numberOr, type Fields } from '../model/records';
import { readColor, type ColorSampler } from './color-range';
import { always, readCurve, type Sampler } from './curve-range';
import { readShape, type EmitterShape } from './shape';
import { readTrail, type TrailArt } from './trail';

/** What a particle looks like. */
export const FACING = 0;
export const STRETCHED = 1;
export const LYING = 2;
export const MESH = 4;

/** One number for each axis. */
export type Axes = readonly [x: Sampler, y: Sampler, z: Sampler];

/** A push or a drift. */
export interface Pull {
  readonly axes: Axes;
  /** Along the world's axes, or the emitter's own. */
  readonly world: boolean;
}

export interface Birth {
  /** Seconds of the cycle. */
  readonly at: number;
  readonly count: Sampler;
}

/**
 * How the particles of a 3D emitter live. Seconds, world units, radians. Curves of a beginning take the share of the cycle,
 * those of a life the share of that.
 */
export interface EmitterArt {
  /** `FACING`, `STRETCHED`, `LYING` or `MESH`. */
  readonly render: number;
  /** For meshes: 2 face the camera, 1 stand as the node does, others as it does in the world. */
  readonly align: number;
  /** Particles stay where they are when the emitter moves. */
  readonly worldSimulation: boolean;
  /** Particles grow with everything above the emitter, not with its own node alone. */
  readonly worldScale: boolean;
  /** How long a stretched particle is, by its speed and by its size. */
  readonly velocityScale: number;
  readonly lengthScale: number;
  readonly duration: number;
  readonly delay: number;
  readonly births: readonly Birth[];
  /** How fast its time runs. */
  readonly speed: number;
  readonly loop: boolean;
  /** No more than these live at once. */
  readonly cap: number;
  /** Particles a second, and for each unit that the emitter moves. */
  readonly rate: Sampler;
  readonly distanceRate: Sampler;
  readonly life: Sampler;
  /** Times the earth's. */
  readonly gravity: Sampler;
  readonly startSpeed: Sampler;
  readonly startSize: Axes;
  readonly startRotation: Axes;
  readonly startColor: ColorSampler;
  readonly flatStartColor: boolean;
  /** These multiply what a particle has begun with. */
  readonly lifeColor?: ColorSampler;
  readonly size?: Axes;
  readonly spin?: Axes;
  readonly shape?: EmitterShape;
  readonly velocity?: Pull & { readonly speed: Sampler };
  readonly force?: Pull;
  readonly limit?: { readonly speed: Sampler; readonly dampen: number };
  /** The pictures of its texture. */
  readonly atlas?: Atlas;
  readonly trail?: TrailArt;
}

export interface Atlas {
  readonly columns: number;
  readonly rows: number;
  readonly cycles: number;
  /** A share of all pictures. */
  readonly frame: Sampler;
  /** The picture that it begins with. */
  readonly start: Sampler;
}

/** Reads a "cc.ParticleSystem". Modules that are missing or off don't count. */
export function readEmitter(document: AssetRecord, data: Fields): EmitterArt {
  const read = (raw: unknown): Fields => prefabNode(document, raw)?.data ?? {};
  const curve = (raw: unknown, fallback?: number) => readCurve(document, raw, fallback);
  const axes = ({ x, y, z }: Fields): Axes => [curve(x), curve(y), curve(z)];
  const module = <Result>(name: string, make: (fields: Fields) => Result): Result | undefined => {
    const fields = read(data[name]);
    return fields._enable === true ? make(fields) : undefined;
  };
  const renderer = read(data.renderer);
  const render = numberOr(renderer._renderMode, FACING);
  const duration = numberOr(data.duration, 5);
  const sizeX = curve(data.startSizeX);
  const [none, one] = [always(0), always(1)];
  const is3D = (name: string) => data[name] === true;
  return {
    render,
    align: numberOr(renderer._alignSpace, 2),
    worldSimulation: data._simulationSpace === 0,
    worldScale: data.scaleSpace === 0,
    velocityScale: numberOr(renderer._velocityScale, 1),
    lengthScale: numberOr(renderer._lengthScale, 1),
    duration,
    delay: curve(data.startDelay)(0, 1),
    births: list(data.bursts).flatMap((raw) => birthsOf(read(raw), curve, duration)),
    speed: numberOr(data.simulationSpeed, 1),
    loop: data.loop !== false,
    cap: numberOr(data._capacity, 100),
    rate: curve(data.rateOverTime),
    distanceRate: curve(data.rateOverDistance),
    life: curve(data.startLifetime),
    gravity: curve(data.gravityModifier),
    startSpeed: curve(data.startSpeed),
    startSize: is3D('startSize3D') ? [sizeX, curve(data.startSizeY), curve(data.startSizeZ)] : [sizeX, sizeX, one],
    startRotation: [
      is3D('startRotation3D') ? curve(data.startRotationX) : none,
      is3D('startRotation3D') ? curve(data.startRotationY) : none,
      curve(data.startRotationZ),
    ],
    startColor: readColor(document, data.startColor),
    flatStartColor: numberOr(read(data.startColor)._mode, 0) === 0,
    lifeColor: module('_colorOverLifetimeModule', ({ color }) => readColor(document, color)),
    size: module('_sizeOvertimeModule', (fields): Axes => {
      if (fields.separateAxes) return axes(fields);
      const size = curve(fields.size, 1);
      return [size, size, size];
    }),
    spin: module('_rotationOvertimeModule', (fields): Axes => {
      const isFree = fields._separateAxes === true && (render === FACING || render === MESH);
      return isFree ? axes(fields) : [none, none, curve(fields.z)];
    }),
    shape: module('_shapeModule', (fields) => readShape(document, fields)),
    velocity: module('_velocityOvertimeModule', (fields) => ({
      axes: axes(fields),
      world: fields.space === 0,
      speed: curve(fields.speedModifier, 1),
    })),
    force: module('_forceOvertimeModule', (fields) => ({ axes: axes(fields), world: fields.space === 0 })),
    limit: module('_limitVelocityOvertimeModule', ({ limit, dampen }) => ({
      speed: curve(limit),
      dampen: numberOr(dampen, 3),
    })),
    atlas: module('_textureAnimationModule', (fields) => ({
      columns: numberOr(fields._numTilesX, 1),
      rows: numberOr(fields._numTilesY, 1),
      cycles: numberOr(fields.cycleCount, 1),
      frame: curve(fields.frameOverTime),
      start: curve(fields.startFrame),
    })),
    trail: module('_trailModule', (fields) => readTrail(document, fields)),
  };
}

/** Those after the end of the cycle never come. */
function birthsOf(burst: Fields, curve: (raw: unknown) => Sampler, duration: number): Birth[] {
  const count = curve(burst.count);
  const [first, interval] = [numberOr(burst._time, 0), numberOr(burst.repeatInterval, 1)];
  return Array.from({ length: Math.ceil(numberOr(burst._repeatCount, 1)) }, (_, i) => ({
    at: first + i * interval,
    count,
  })).filter(({ at }) => at < duration);
}
