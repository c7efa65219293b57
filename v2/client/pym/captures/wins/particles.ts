/*
 * Draws a burst of particles whose whole course is settled when it is made. `emit` draws each
 * particle's values from numbers seeded by the key, so the same key and data give the same burst
 * everywhere. `tick` keeps no state between frames: it works out each particle's place, size, turn
 * and opacity from its age and redraws the node. Times may therefore be skipped without changing
 * the motion.
 */
import { SceneNode } from '../../../../../engine/index';
import { clamped } from '../../../../src/presentation/easing';
import type { Point } from '../../../../src/records/geometry';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import type { PymBurst, PymParticleSource } from '../../art';
import { nextSeed, textSeed } from '../../staging/seeds';
import type { ParticleRow } from '../rows';

/**
 * The most particles in one burst, whatever its file asks for.
 */
const MOST = 256;
const RADIANS = Math.PI / 180;

/** A particle file as bursts read it. What a file leaves out is 0. */
interface Emitter {
  readonly maxParticles: number;
  readonly lifespan: number;
  readonly emitter?: Point;
  readonly emitterVariance?: Point;
  readonly gravity?: Point;
  readonly blendFactorDestination?: string;
}

interface Particle {
  /**
   * Milliseconds after the burst's start; `life` is in milliseconds too.
   */
  readonly birth: number;
  readonly life: number;
  readonly x: number;
  readonly y: number;
  readonly radial: number;
  readonly alpha: Span;
  readonly angle: number;
  readonly speed: number;
  readonly size: Span;
  readonly turn: Span;
}

type Span = readonly [start: number, end: number];

/** Numbers from -1 up to 1, the same for everybody who knows the key. */
function draws(key: string): () => number {
  let seed = textSeed(key);
  return () => {
    seed = nextSeed(seed);
    // Maps the seed's range onto -1 to 1: half of it, 2 ** 31, gives 0.
    return (seed / 2 ** 32) * 2 - 1;
  };
}

/**
 * Births are spread evenly over the emitting time: four particles in 400 ms start at 0, 100, 200
 * and 300.
 */
function emit(config: Emitter, emittedMs: number, key: string): Particle[] {
  const { maxParticles, lifespan } = config;
  // As many as are born in that time if `maxParticles` are alive at once: 100 particles with a
  // lifespan of 1000 ms, emitted for 500 ms, make 50. The lower bounds prevent a division by zero.
  const wanted = Math.ceil((maxParticles * Math.max(1, emittedMs)) / Math.max(1, lifespan));
  const count = Math.min(MOST, Math.max(1, wanted));
  const draw = draws(key);
  const field = (name: string) => Number((config as unknown as Record<string, unknown>)[name]) || 0;
  // Draws a number even where the variance is 0, so every particle uses up equally many and the
  // sequence stays in step.
  const vary = (name: string) => field(name) + draw() * field(`${name}Variance`);
  const along = (axis: 'x' | 'y') => (config.emitter?.[axis] ?? 0) + draw() * (config.emitterVariance?.[axis] ?? 0);
  // Whoever sees this burst draws in this order.
  return Array.from({ length: count }, (_, i) => ({
    birth: (i / count) * emittedMs,
    life: Math.max(1, vary('lifespan')),
    x: along('x'),
    y: along('y'),
    radial: vary('radialAcceleration'),
    alpha: [vary('startAlpha'), vary('endAlpha')],
    angle: vary('emitAngle') * RADIANS,
    speed: vary('speed'),
    size: [Math.max(1, vary('startSize')), Math.max(1, vary('endSize'))],
    turn: [vary('startRotation') * RADIANS, vary('endRotation') * RADIANS],
  }));
}

const at = ([start, end]: Span, share: number): number => start + (end - start) * share;

/** A burst of one picture, moved by `tick`. */
export function particles({ config, texture, row }: PymParticleSource, fx: ParticleRow, key: string): PymBurst {
  const emitter = config as Emitter;
  const { lifeTime, emitterDuration, fadeInTime, fadeOutTime } = fx;
  // An emitter without a duration emits for the effect's whole life.
  const all = emit(emitter, emitterDuration || lifeTime, key);
  const { x: pullX = 0, y: pullY = 0 } = emitter.gravity ?? {};
  const node = new SceneNode('particles').scale(SOURCE_SCALE * (Number(row.scale) || 1) * (fx.scale || 1));
  if (emitter.blendFactorDestination === 'one') node.blend = 'add';
  return {
    node,
    tick(ms) {
      // With a life of 1000 and a fade of 200, 900 ms gives 0.5. A fade time of 0 means no fade,
      // and would otherwise divide by zero.
      const fadeOut = fadeOutTime > 0 ? clamped((lifeTime - ms) / fadeOutTime) : 1;
      const fadeIn = fadeInTime > 0 ? Math.min(1, ms / fadeInTime) : 1;
      const strength = (fx.alpha || 1) * fadeOut * fadeIn;
      node.draw.clear();
      for (const { birth, life, x, y, radial, alpha, angle, speed, size, turn } of all) {
        const age = ms - birth;
        // Skips particles not yet born or already gone, which also keeps `age / life` between 0
        // and 1 below.
        if (age < 0 || age > life) continue;
        const seconds = age / 1000;
        // Half the square of the time, as for any constant acceleration: after 2 seconds it is 2,
        // so a pull of 100 has moved the particle by 200.
        const half = seconds ** 2 / 2;
        const distance = speed * seconds + radial * half;
        const side = at(size, age / life);
        const angled = at(turn, age / life);
        const [cos, sin] = [Math.cos(angled), Math.sin(angled)];
        // Turns the picture and then moves it. As it is drawn around the origin, it turns about
        // its own middle.
        const matrix = {
          a: cos,
          b: sin,
          c: -sin,
          d: cos,
          tx: x + Math.cos(angle) * distance + pullX * half,
          ty: y + Math.sin(angle) * distance + pullY * half,
        };
        const opacity = clamped(at(alpha, age / life) * strength);
        node.draw.image(texture, -side / 2, -side / 2, side, side, { alpha: opacity, matrix });
      }
    },
    dispose: () => node.destroy(),
  };
}
