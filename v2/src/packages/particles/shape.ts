import { requireValue } from '../../primitives';
import type { AssetRecord } from '../import-document';
import { list, numberOr, type Fields } from '../model/records';
import type { M7011Transform } from '../model/space/transform';
import { fromEuler, ORIGIN, type Point3 } from '../model/space/vector';
import { readCurve, type Sampler } from './curve-range';

export const BOX = 0;
export const CIRCLE = 1;
export const CONE = 2;
export const SPHERE = 3;

export const SHELL = 2;
export const VOLUME = 3;

export const RANDOM_ARC = 0;
export const LOOPING_ARC = 1;

/** Where particles begin, and which way they start. */
export interface EmitterShape {
  /** `BOX` to `SPHERE`. */
  readonly type: number;
  /** 0 the base, `SHELL` or `VOLUME`. */
  readonly from: number;
  /** `RANDOM_ARC`, `LOOPING_ARC`, or 2 for there and back again. */
  readonly arcMode: number;
  readonly radius: number;
  /** How much of the radius is used, from the rim inwards. */
  readonly thickness: number;
  /** Radians, as the cone's own angle. */
  readonly arc: number;
  /** The steps that the arc is taken in, as a share of it. */
  readonly arcSpread: number;
  /** Turns a second. */
  readonly arcSpeed: Sampler;
  readonly angle: number;
  /** How deep a cone's volume is. */
  readonly length: number;
  /** How the shape stands in the emitter. */
  readonly transform: M7011Transform;
  /** How far a particle may begin beside its place. */
  readonly scatter: number;
  /** How much of the way leads straight away from the shape's middle. */
  readonly spherical: number;
}

const UNIT: Point3 = { x: 1, y: 1, z: 1 };
const USUAL_ANGLE = (25 * Math.PI) / 180;

/** Vectors of particle records count whatever they leave out as absent. */
export function vectorOr(value: unknown, otherwise: Point3): Point3 {
  const [, x, y, z] = list(value);
  return { x: numberOr(x, otherwise.x), y: numberOr(y, otherwise.y), z: numberOr(z, otherwise.z) };
}

export function readShape(document: AssetRecord, data: Fields): EmitterShape {
  const type = numberOr(data._shapeType, CONE);
  const from = numberOr(data.emitFrom, VOLUME);
  const arcMode = numberOr(data.arcMode, RANDOM_ARC);
  const isKnown =
    [BOX, CIRCLE, CONE, SPHERE].includes(type) &&
    [0, SHELL, VOLUME].includes(from) &&
    (type !== BOX || from === VOLUME) &&
    [0, 1, 2].includes(arcMode);
  requireValue(isKnown, `M7011_SOURCE_BATTLE_PARTICLE_SHAPE:${type}:${from}`);
  return {
    type,
    from,
    arcMode,
    radius: numberOr(data.radius, 1),
    thickness: numberOr(data.radiusThickness, 1),
    arc: numberOr(data._arc, Math.PI * 2),
    arcSpread: numberOr(data.arcSpread, 0),
    arcSpeed: readCurve(document, data.arcSpeed),
    angle: numberOr(data._angle, USUAL_ANGLE),
    length: numberOr(data.length, 5),
    transform: {
      p: vectorOr(data._position, ORIGIN),
      q: fromEuler(vectorOr(data._rotation, ORIGIN)),
      s: vectorOr(data._scale, UNIT),
    },
    scatter: numberOr(data.randomPositionAmount, 0),
    spherical: numberOr(data.sphericalDirectionAmount, 0),
  };
}
