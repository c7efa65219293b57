/*
 * Draws a boss's breath from its age and the pose of the moment. A table for each kind of breath
 * holds the births, sizes, opacities and shapes, and one shared routine draws either. The
 * particles are made once with their random values, in the mouth's own measures. Every call then
 * turns them by the current pose, so those already in flight move along with the boss. A particle
 * with a streak becomes a quad along its flight, any other a square.
 */
import type { SceneNode } from '../../../../engine/index';
import { corvoCameraZ, CORVO_PLANE } from '../../../src/mirror-corvo/geometry';
import type { ParticleColor } from '../../../src/mirror-corvo/particles/color';
import {
  anyDirection,
  between,
  corvoParticleCurve,
  shade,
  type CurveKey,
} from '../../../src/mirror-corvo/particles/curves';
import type { Vector3 } from '../../../src/mirror-corvo/source';
import type { CorvoPose } from '../../../src/mirror-corvo/world/pose';
import type { CorvoDepthWorld } from '../model/CorvoDepthWorld';
import { isBeforeEye, turned } from '../model/space';
import { frameCorners, ParticleQuads, type ParticleLook } from './ParticleQuads';
import { across, added, along, scaled } from './vectors';

interface Breath {
  readonly picture: number;
  readonly birth: number;
  readonly life: number;
  readonly size: number;
  /** Seen from the mouth; the velocity is for a second. */
  readonly origin: Vector3;
  readonly velocity: Vector3;
  readonly color: readonly [r: number, g: number, b: number];
  readonly turn?: number;
  readonly spin?: number;
}

/** How a boss's breath lies in the room, and how each of its pictures is seen. */
interface Breathing {
  /**
   * The latest birth plus the longest life: 1.5 + 0.5 for the shark, 2 + 1.2 for the dragon.
   */
  readonly seconds: number;
  readonly pictures: number;
  make(): readonly Breath[];
  mouth(pose: CorvoPose, scale: number): Vector3;
  /** Of places in the mouth's own measures. */
  reach(scale: number): number;
  /**
   * In units of the room, unlike origin and velocity, which are still multiplied by reach.
   */
  size(breath: Breath, t: number, pose: CorvoPose, scale: number): number;
  alpha(breath: Breath, t: number): number;
  /** How far the particle's streak lies behind it; nothing for a square. */
  streak?(breath: Breath, size: number, velocity: Vector3): Vector3 | undefined;
  frame?(breath: Breath, t: number): readonly number[] | undefined;
  /** Upwards. */
  drift?(breath: Breath, age: number): number;
}

const NOWHERE = { x: 0, y: 0, z: 0 };
const EYE = { x: CORVO_PLANE.width / 2, y: CORVO_PLANE.height / 2, z: corvoCameraZ };

/** Particles come at an even rate, while fewer than so many are alive. */
function emit(seconds: number, rate: number, capacity: number, make: (at: number) => Breath): Breath[] {
  const made: Breath[] = [];
  // Both ends count: 2 seconds at a rate of 4 give nine births, from 0 to 2.
  for (let i = 0; i <= Math.floor(seconds * rate); i++) {
    const at = i / rate;
    // A birth that finds no room is dropped, not put off. With 30 a second, a life of 0.5 and room
    // for 5, births 0 to 4 are made, 5 to 14 are dropped, and the next comes at 0.5, when the
    // first has died.
    if (made.filter(({ birth, life }) => at - birth < life).length < capacity) made.push(make(at));
  }
  return made;
}

const sharkGlowSize: readonly CurveKey[] = [
  { time: 0, value: 0, outTangent: 2 },
  { time: 1, value: 1, inTangent: 1 },
];
const dragonFireSize: readonly CurveKey[] = [
  { time: 0, value: 0.21, outTangent: 1.9 },
  { time: 1, value: 1, inTangent: 0.07 },
];
const dragonLightSize: readonly CurveKey[] = [
  { time: 0, value: 0, outTangent: 2.17 },
  { time: 0.4, value: 0.86, inTangent: 0.69, outTangent: 0.69 },
  { time: 1, value: 1, inTangent: 0.07 },
];

/**
 * One random number lowers green and blue together, so the hue stays on one line from yellow to
 * red. Red isn't multiplied by dim; it has a fixed value for each case.
 */
const ember = (dim: number): readonly [number, number, number] => {
  const b = Math.random();
  return [
    shade(dim < 1 ? 172 : 255),
    shade((186 + (dim < 1 ? 0 : 5) - (dim < 1 ? 83 : 88) * b) * dim),
    shade((25 - 23 * b) * dim),
  ];
};

/** What the shark gathers before its mouth. */
const SHARK: Breathing = {
  seconds: 2,
  pictures: 3,
  make: () => [
    ...emit(1.3, 30, 30, (birth) => {
      // Origin and velocity share one direction with opposite signs, so each spark flies straight
      // through the mouth: 1.5 out at 9 a second gets there after a sixth of a second, and it dies
      // 1.2 beyond.
      const way = anyDirection();
      const size = between(0.05, 0.2);
      return {
        picture: 0,
        birth,
        life: 0.3,
        size,
        origin: scaled(way, 1.5),
        velocity: scaled(way, -9),
        color: ember(1),
      };
    }),
    ...emit(1.2, 10, 100, (at) => {
      return {
        picture: 1,
        birth: at + 0.05,
        life: 0.5,
        size: 3.5,
        origin: NOWHERE,
        velocity: NOWHERE,
        color: ember(165 / 255),
      };
    }),
    ...emit(1.5, 30, 5, (birth) => {
      // It hardly moves, but the velocity mustn't be zero: the streak and its broad side take
      // their direction from it.
      const velocity = scaled(anyDirection(), 0.01);
      return {
        picture: 2,
        birth,
        life: 0.5,
        size: between(0.3, 0.4),
        origin: NOWHERE,
        velocity,
        color: [1, 128 / 255, 0],
      };
    }),
  ],
  mouth: ({ position, forward }, scale) => added(position, scaled(forward, 108 * scale)),
  reach: (scale) => 25 * scale * scale,
  size: ({ picture, size }, t, _, scale) =>
    size * 25 * scale * (picture === 1 ? corvoParticleCurve(sharkGlowSize, t) : 1),
  // Picture 2 rises until t = 211 / 440 and falls from there; both shares are 1 at that point, so
  // the smaller one makes a peak without a jump.
  alpha: ({ picture }, t) =>
    picture === 0 ? 1 : picture === 1 ? 127 / 255 : (78 / 255) * Math.min(t / (211 / 440), (1 - t) / (229 / 440)),
  // The velocity given here is already turned and in units of the room. Picture 0 trails a fifth
  // of a second of flight and six sizes more; picture 1 has no streak and is drawn as a square.
  streak: ({ picture }, size, velocity) => {
    if (picture === 0) return added(scaled(velocity, 0.2), along(velocity, size * 6));
    return picture === 2 ? along(velocity, size * 12) : undefined;
  },
};

const FLAME = 0.00222;

const DRAGON: Breathing = {
  seconds: 3.2,
  pictures: 2,
  make: () => [
    ...emit(2, 10, 100, (birth) => ({
      picture: 0,
      birth,
      life: between(0.8, 1.2),
      size: between(70, 75),
      origin: NOWHERE,
      color: [1, 1, 1],
      velocity: { x: 0, y: 0, z: -90 },
      turn: between(-180, 180),
      spin: between(-180, 180),
    })),
    ...emit(2, 4, 100, (birth) => ({
      picture: 1,
      birth,
      life: 0.8,
      size: between(50, 55),
      origin: NOWHERE,
      color: [1, 108 / 255, 10 / 255],
      velocity: { x: 0, y: 0, z: -70 },
    })),
  ],
  mouth: ({ position }) => position,
  reach: () => FLAME,
  // The fire grows with the length of the pose's right axis, while the light keeps its size
  // whatever the pose and scale.
  size: ({ picture, size }, t, { right }) =>
    picture === 0
      ? size * corvoParticleCurve(dragonFireSize, t) * FLAME * Math.hypot(right.x, right.y, right.z)
      : size * corvoParticleCurve(dragonLightSize, t),
  // The light comes up until t = 53 / 220, holds, and goes down from 153 / 220.
  alpha: ({ picture }, t) => (picture === 0 ? 1 : (180 / 255) * Math.min(1, t / (53 / 220), (1 - t) / (67 / 220))),
  // The 16 frames run through twice for a full rise of the size curve. It starts at 0.21, so the
  // first is floor(0.42 * 16) = 6: third column, second row.
  frame: ({ picture }, t) =>
    picture === 0 ? frameCorners(Math.floor(((2 * corvoParticleCurve(dragonFireSize, t)) % 1) * 16), 4, 4) : undefined,
  // A steady acceleration, half of it times the age squared: 2.94 after one second, in the mouth's
  // measures.
  drift: ({ picture }, age) => (picture === 0 ? (9.8 * 0.6 * age * age) / 2 : 0),
};

/**
 * Any symbol but 104 breathes as the dragon does.
 */
export const breathOf = (symbol: number): Breathing => (symbol === 104 ? SHARK : DRAGON);

/** What comes out of a boss's mouth. Gives what draws it at so many seconds of one breath. */
export function corvoBossMouthParticles(
  node: SceneNode,
  looks: readonly ParticleLook[],
  symbol: number,
  depth: CorvoDepthWorld | undefined,
): (pose: CorvoPose, scale: number, seconds: number) => void {
  const breathing = breathOf(symbol);
  const breaths = breathing.make();
  // A breath's picture is the index of its look, so looks must come in that order, at least as
  // many as the table's pictures.
  const layers = looks.map((look) => new ParticleQuads(node, look, depth));
  return (pose, scale, seconds) => {
    const mouth = breathing.mouth(pose, scale);
    const reach = breathing.reach(scale);
    for (const layer of layers) layer.begin();
    for (const breath of breaths) {
      const age = seconds - breath.birth;
      if (age < 0 || age >= breath.life) continue;
      const t = age / breath.life;
      const { x, y, z } = added(breath.origin, scaled(breath.velocity, age));
      const rise = breathing.drift?.(breath, age) ?? 0;
      // The rise is added before the turn, so it follows the pose's own y axis and tilts with the
      // boss.
      const place = added(mouth, turned(pose, x * reach, (y + rise) * reach, z * reach));
      // Squares are tested again in ParticleQuads, but streaks go to add, which doesn't test, so
      // they depend on this.
      if (!isBeforeEye(place)) continue;
      const size = breathing.size(breath, t, pose, scale);
      const color: ParticleColor = [...breath.color, breathing.alpha(breath, t)];
      const { velocity: v, turn = 0, spin = 0 } = breath;
      const flight = turned(pose, v.x * reach, v.y * reach, v.z * reach);
      const streak = breathing.streak?.(breath, size, flight);
      const layer = layers[breath.picture]!;
      if (!streak) {
        // Turn and spin are degrees, the spin for each second of age.
        layer.square(place, size, color, turn + spin * age, breathing.frame?.(breath, t));
        continue;
      }
      const side = across(added(place, scaled(EYE, -1)), flight, size / 2);
      const tail = added(place, scaled(streak, -1));
      const back = scaled(side, -1);
      layer.add([added(place, side), added(tail, side), added(tail, back), added(place, back)], color);
    }
    for (const layer of layers) layer.end();
  };
}
