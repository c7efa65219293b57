/*
 * Translates a particle component's fields into the flat numbers of a property list, so that
 * components and property lists end up in the same form. Missing fields get the defaults in the
 * two tables. Capacity, duration, emission rate and blending aren't set here; the callers see to
 * them.
 */
import type { ParticleParams } from '../../../../client/src/particles/samples';
import { fieldsOf, isFinite, numberOr } from '../../../src/packages/model/records';
import type { Fields } from '../../../src/primitives';

/** Fields of a particle component by the keys of a property list, with what counts where one is missing. */
const NUMBERS: readonly (readonly [key: string, field: string, otherwise: number])[] = [
  ['angle', '_angle', 90],
  ['angleVariance', '_angleVar', 20],
  ['speed', '_speed', 180],
  ['speedVariance', '_speedVar', 50],
  ['particleLifespan', '_life', 1],
  ['particleLifespanVariance', '_lifeVar', 0],
  ['startParticleSize', '_startSize', 50],
  ['startParticleSizeVariance', '_startSizeVar', 0],
  ['finishParticleSize', '_endSize', 0],
  ['finishParticleSizeVariance', '_endSizeVar', 0],
  ['rotationStart', '_startSpin', 0],
  ['rotationStartVariance', '_startSpinVar', 0],
  ['rotationEnd', '_endSpin', 0],
  ['rotationEndVariance', '_endSpinVar', 0],
  ['radialAcceleration', '_radialAccel', 0],
  ['radialAccelVariance', '_radialAccelVar', 0],
  ['tangentialAcceleration', '_tangentialAccel', 80],
  ['tangentialAccelVariance', '_tangentialAccelVar', 0],
];

/**
 * Each default channel lies between 0 and 1.
 */
type Colour = readonly [red: number, green: number, blue: number, alpha: number];

/**
 * The two sets of defaults differ in the alpha of startColorVariance: 0 in scenes, 1 in prefabs.
 */
const COLOURS: readonly (readonly [key: string, field: string, inScenes: Colour, inPrefabs: Colour])[] = [
  ['startColor', '_startColor', [1, 1, 1, 1], [1, 1, 1, 1]],
  ['startColorVariance', '_startColorVar', [0, 0, 0, 0], [0, 0, 0, 1]],
  ['finishColor', '_endColor', [1, 1, 1, 0], [1, 1, 1, 0]],
  ['finishColorVariance', '_endColorVar', [0, 0, 0, 0], [0, 0, 0, 0]],
];

/** A component's numbers under the keys of a property list. Scenes and prefabs differ in one missing colour. */
export function componentParams(component: Fields, isScene: boolean): ParticleParams {
  const { x, y } = fieldsOf(component._posVar);
  const { x: pullX, y: pullY } = fieldsOf(component._gravity);
  const params: Record<string, number> = {
    sourcePositionVariancex: numberOr(x, 0),
    sourcePositionVariancey: numberOr(y, 0),
    gravityx: numberOr(pullX, 0),
    gravityy: numberOr(pullY, 0),
  };
  for (const [key, field, otherwise] of NUMBERS) params[key] = numberOr(component[field], otherwise);
  for (const [key, field, inScenes, inPrefabs] of COLOURS) {
    // A colour that is present counts as a whole: a missing red, green or blue becomes 0 and a
    // missing alpha 255, whatever the table says.
    const value = component[field] ? colourOf(fieldsOf(component[field])) : isScene ? inScenes : inPrefabs;
    // Joins key and channel, as in startColorRed; the names must stand in the order of the Colour
    // tuple.
    ['Red', 'Green', 'Blue', 'Alpha'].forEach((channel, i) => (params[key + channel] = value[i]!));
  }
  return params;
}

/**
 * Stored channels run to 255, so 51 becomes 0.2.
 */
const colourOf = ({ r, g, b, a }: Fields): Colour => [
  numberOr(r, 0) / 255,
  numberOr(g, 0) / 255,
  numberOr(b, 0) / 255,
  (isFinite(a) ? a : 255) / 255,
];
