/*
 * Draws the burst of a hit from the elapsed seconds alone. The random choices are made once, when
 * the burst is set up, and each later call works out where a particle is, how large and how
 * opaque. Each texture has its own ParticleQuads, and a particle's picture number picks among
 * them. Particles with a flight become long quads turned to the eye, the others squares at the
 * hit. All layers are begun before the first particle is added and ended after the last.
 */
import type { SceneNode, Texture } from '../../../../engine/index';
import { corvoCameraZ, CORVO_PLANE } from '../../../src/mirror-corvo/geometry';
import { between, curve, dissolve, expansion, shade } from '../../../src/mirror-corvo/particles/curves';
import type { Vector3 } from '../../../src/mirror-corvo/source';
import type { Point } from '../../../src/records/geometry';
import type { CorvoDepthWorld } from '../model/CorvoDepthWorld';
import { frameCorners, ParticleQuads } from './ParticleQuads';
import { across, added, scaled } from './vectors';

/**
 * The last sparks start at 0.2 and live for up to 0.8, so none is left after 1.
 */
export const BOSS_HIT_SECONDS = 1;
/**
 * Picture numbers 0 to 5 index the textures directly, so a burst needs this many of them in this
 * order.
 */
export const BOSS_HIT_PICTURES = 6;

interface Spark {
  readonly picture: number;
  /** Seconds after the hit, and how many it is seen. */
  readonly start: number;
  readonly life: number;
  readonly size: number;
  readonly color: readonly [r: number, g: number, b: number];
  /** Of its size and its full opacity, by the share of its life. */
  grows(t: number): number;
  shines(t: number): number;
  /** Degrees. */
  readonly turn?: number;
  readonly flight?: Flight;
}

/** It flies off the hit on a cone towards the viewer. */
interface Flight {
  readonly radius: number;
  readonly angle: number;
  readonly z: number;
  /** How far it has come, and how long its streak is. */
  travel(age: number, t: number): number;
  streak(size: number, t: number): number;
}

const WHITE = [1, 1, 1] as const;
const full = () => 1;
const lightningSize = (t: number) => curve(t, 0, 0.85, 1.89, -0.04);
/**
 * Each piece runs over its own 0 to 1, and both are given 0.59 for the join at t = 0.2.
 */
const flash = (t: number) =>
  t < 0.2 ? curve(t / 0.2, 0.2, 0.59, 0.4, 0.312) : curve((t - 0.2) / 0.8, 0.59, 1, 1.248, 0);
const shrink = (t: number) => curve(t, 1, 0.32, 0, -1.44);
const SPARK_RISE = 6 / 55;
const lineFade = dissolve(0.85);

/**
 * With the 0.5 towards the viewer this makes a flight's direction one unit long (0.75 + 0.25 = 1),
 * so travel and streak are true lengths in the room.
 */
const FORWARD = Math.sin(Math.PI / 3);
const anyTurn = () => between(0, 2 * Math.PI);

const bolt = (): Spark => ({
  picture: 2,
  start: 0,
  life: between(0.2, 0.5),
  size: 10 * between(5, 6),
  color: [1, 214 / 255, 86 / 255],
  grows: lightningSize,
  shines: full,
  flight: { radius: 200, angle: anyTurn(), z: 154.56, travel: (age) => 300 * age, streak: (size) => 300 + size },
});

function spark(): Spark {
  const warmth = Math.random();
  const speed = between(400, 700);
  const life = between(0.3, 0.8);
  return {
    picture: 5,
    start: 0.2,
    life,
    size: 15,
    color: [1, shade(233 - 60 * warmth), shade(194 - 21 * warmth)],
    grows: shrink,
    shines: (t) => (t < SPARK_RISE ? t / SPARK_RISE : lineFade(t)),
    flight: {
      radius: 100,
      angle: anyTurn(),
      z: 0,
      // The bracket is the integral of 1 - 0.6t² - 0.08t³: a spark starts at full speed and ends
      // at 0.32 of it. At speed 500 and life 0.5 it comes 500 * 0.5 * 0.78 = 195 units in all.
      travel: (_, t) => speed * life * (t - 0.2 * t ** 3 - 0.02 * t ** 4),
      streak: (size, t) => 0.3 * speed * shrink(t) + 0.5 * size,
    },
  };
}

const times = (count: number, make: () => Spark) => Array.from({ length: count }, make);

const burst = (): readonly Spark[] => [
  {
    picture: 0,
    start: 0,
    life: 0.6,
    size: 900,
    turn: between(0, 360),
    color: WHITE,
    grows: expansion,
    shines: dissolve(377 / 440),
  },
  { picture: 1, start: 0.1, life: 0.5, size: 900, color: WHITE, grows: flash, shines: dissolve(27 / 55) },
  ...times(3, bolt),
  ...times(2, () => ({
    picture: 3,
    start: 0,
    life: 0.5,
    size: 720,
    turn: between(-180, 180),
    color: WHITE,
    grows: expansion,
    shines: dissolve(0),
  })),
  {
    picture: 4,
    start: 0,
    life: between(0.55, 0.6),
    size: 720,
    turn: between(0, 360),
    color: WHITE,
    grows: expansion,
    shines: dissolve(0),
  },
  ...times(30, spark),
];

/** A burst where a boss was hit, y of the place downwards. Gives what draws it at so many seconds. */
export function corvoBossHitParticles(
  node: SceneNode,
  textures: readonly Texture[],
  { x, y }: Point,
  depth: CorvoDepthWorld | undefined,
): (seconds: number) => void {
  const sparks = burst();
  // Places count y downwards, the room upwards.
  const hit = { x, y: CORVO_PLANE.height - y, z: 0 };
  const layers = textures.map(
    (texture, i) => new ParticleQuads(node, { texture, isLight: i !== 0, mode: i === 0 ? 3 : 0 }, depth),
  );
  return (seconds) => {
    for (const layer of layers) layer.begin();
    for (const each of sparks) {
      const age = seconds - each.start;
      // The end is left out, so t stays below 1 for the curves.
      if (age < 0 || age >= each.life) continue;
      const t = age / each.life;
      const size = each.grows(t) * each.size;
      const alpha = each.shines(t);
      if (size <= 0 || alpha <= 0) continue;
      const layer = layers[each.picture]!;
      const color = [...each.color, alpha] as const;
      if (each.flight)
        layer.add(streak(hit, each.flight, size, age, t), color, each.picture === 2 ? boltFrame(t) : undefined);
      else layer.square(hit, size, color, each.turn);
    }
    for (const layer of layers) layer.end();
  };
}

/**
 * The eight frames follow the bolt's growth, not its age: they run through once for each fifth
 * that lightningSize gains. At size 0 it is 5 / 8, so frame 5, in the second column of the third
 * row.
 */
const boltFrame = (t: number) => frameCorners(Math.floor(8 * ((5 * (lightningSize(t) + 1 / 8)) % 1)), 2, 4);

const EYE = { x: CORVO_PLANE.width / 2, y: CORVO_PLANE.height / 2, z: corvoCameraZ };

/** A quad from the spark's head back along its flight, with its broad side to the eye. */
function streak(
  hit: Vector3,
  { radius, angle, z, travel, streak: length }: Flight,
  size: number,
  age: number,
  t: number,
) {
  const [dx, dy] = [Math.cos(angle), -Math.sin(angle)];
  const way = { x: dx * FORWARD, y: dy * FORWARD, z: 0.5 };
  const start = { x: hit.x + dx * radius, y: hit.y + dy * radius, z: hit.z + z };
  const head = added(start, scaled(way, travel(age, t)));
  // The cross product of the line of sight and the flight is upright on both, which keeps the
  // streak from being seen edge-on. Half the size to either side makes the full width.
  const side = across(added(head, scaled(EYE, -1)), way, size / 2);
  const tail = added(head, scaled(way, -length(size, t)));
  const back = scaled(side, -1);
  // In the corner order of ParticleQuads, the picture's left edge lies at the head and its right
  // edge at the tail.
  return [added(head, side), added(tail, side), added(tail, back), added(head, back)] as const;
}
