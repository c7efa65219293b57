/*
 * Turns the particle component of a prefab's node into the picture, place and settings that
 * playParticles runs on. The component is checked first, then its picture, and the numbers last,
 * each with a failure code from the caller. Place and scale come from the node, all else from the
 * component.
 */
import type { AssetRecord } from '../../../src/packages';
import { componentsOf } from '../../../src/packages/model/prefab/prefab';
import { isFinite, type Fields } from '../../../src/packages/model/records';
import { fail } from '../../../src/primitives';
import type { PackageArt } from '../package/PackageArt';
import type { ParticleArt } from '../picture/particles';
import { linkedId, rgba, vector, type Rgba } from './values';

/** How a reader of particles calls what goes wrong. */
export interface ParticleCodes {
  /** The node has no particles, or they are switched off, or have a file of their own. */
  readonly emitter: string;
  readonly frame: string;
  /** A setting is no number; its name comes behind. */
  readonly value: string;
}

/**
 * Only the first such component counts, switched on or not; readParticles does the checking.
 */
export const emitterOf = (document: AssetRecord, node: Fields | undefined): Fields | undefined =>
  componentsOf(document, node, 'cc.ParticleSystem2D')[0]?.data;

/** Reads the particles that a prefab's node gives off. Only what is absent has a default: a broken number isn't guessed. */
export async function readParticles(
  source: PackageArt,
  document: AssetRecord,
  node: Fields | undefined,
  codes: ParticleCodes,
): Promise<ParticleArt> {
  const data = emitterOf(document, node);
  if (!node || !data || data._enabled === false || data._custom !== true) return fail(codes.emitter);
  const frame = linkedId(document, data._spriteFrame) ?? fail(codes.frame);
  // Null counts as absent, while a 0 is kept and not replaced by the default. A life of NaN fails
  // with codes.value followed by "life".
  const number = (key: string, otherwise = 0): number => {
    const value = data[key] ?? otherwise;
    return isFinite(value) ? value : fail(codes.value + key);
  };
  // The fields are worked out in order, so the picture is awaited before any number is checked,
  // and a picture that can't be read is reported first. Of the node's scale only x is used, as the
  // particles take a single factor for both directions.
  return {
    frame: await source.frameUuid(frame),
    origin: pointOf(node._lpos),
    scale: vector(node._lscale, [1])[0]!,
    settings: {
      duration: number('duration', -1),
      emissionRate: number('emissionRate', 10),
      totalParticles: number('_totalParticles', 150),
      life: number('life', 1),
      lifeVar: number('lifeVar'),
      angle: number('angle', 90),
      angleVar: number('angleVar', 20),
      speed: number('speed', 180),
      speedVar: number('speedVar', 50),
      startSize: number('startSize', 50),
      startSizeVar: number('startSizeVar'),
      endSize: number('endSize'),
      endSizeVar: number('endSizeVar'),
      startSpin: number('startSpin'),
      startSpinVar: number('startSpinVar'),
      endSpin: number('endSpin'),
      endSpinVar: number('endSpinVar'),
      radialAccel: number('radialAccel'),
      radialAccelVar: number('radialAccelVar'),
      gravity: pointOf(data.gravity),
      posVar: pointOf(data.posVar),
      startColor: colorOf(data._startColor, [255, 255, 255, 255]),
      startColorVar: colorOf(data._startColorVar, [0, 0, 0, 0]),
      endColor: colorOf(data._endColor, [255, 255, 255, 0]),
      endColorVar: colorOf(data._endColorVar, [0, 0, 0, 0]),
      rotationIsDir: data.rotationIsDir === true,
    },
  };
}

/**
 * Keeps y upwards as the prefab has it; playParticles turns it over when drawing.
 */
function pointOf(value: unknown) {
  const [x = 0, y = 0] = vector(value, [0, 0]);
  return { x, y };
}

/**
 * The default stands in for an absent colour: particles then begin opaque white and end with an
 * alpha of 0, without variation.
 */
function colorOf(value: unknown, otherwise: Rgba) {
  const [r, g, b, a] = rgba(value, otherwise);
  return { r, g, b, a };
}
