/*
 * Keeps the short-lived sparks of one coin and paints them on a node of its own. `advance` emits
 * what has come due and drops what has expired; `draw` works out each spark's look from its age
 * alone and changes no particle. Both take the flight's time, and `draw` may be given a later
 * moment than the last `advance`. `end` empties the list and the picture, but doesn't stop a later
 * `advance` from emitting.
 */
import { SceneNode, type Texture } from '../../../../engine/index';
import { clamped } from '../../../src/presentation/easing';
import type { Point } from '../../../src/records/geometry';
import { SOURCE_SCALE } from '../../../src/records/source-pack';
import type { FlyingCoins, Varying } from './flying-coins';

type Change = readonly [from: number, to: number];

interface Particle {
  readonly born: number;
  readonly life: number;
  readonly at: Point;
  /** Per second. */
  readonly velocity: Point;
  readonly size: Change;
  /** Degrees. */
  readonly rotation: Change;
  readonly alpha: Change;
}

const RADIANS = Math.PI / 180;
const SMALLEST = 0.1;

const between = ([from, to]: Change, share: number): number => from + (to - from) * share;

/** The sparks that one flying coin leaves behind. Times are the flight's own, in milliseconds. */
export class CoinTrail {
  readonly node = new SceneNode('pool-star-trail');
  private particles: Particle[] = [];
  private nextAt = 0;

  constructor(
    private readonly config: FlyingCoins,
    private readonly texture: Texture,
    /** From 0 to 1, the same for everybody who sees the flight. */
    private readonly random: () => number,
    /** Where the coin is. */
    private readonly way: (at: number) => Point,
  ) {
    this.node.input = 'off';
    this.node.blend = 'add';
  }

  /** Emits what is due before `now`, but nothing from `end` on. */
  advance(now: number, end: number): void {
    const { lifespan, maxParticles } = this.config;
    // Sparks are due at even steps whatever the call rate: a `lifespan` of 800 and 8 particles
    // give one every 100 ms. The step must be above zero, or the loop wouldn't end.
    for (; this.nextAt < Math.min(now, end); this.nextAt += lifespan / maxParticles) {
      // A spark that falls due while the list is full is lost, not put off. Expired ones still
      // count here, as they are removed only after the loop.
      if (this.particles.length < maxParticles) this.emit(this.nextAt);
    }
    this.particles = this.particles.filter(({ born, life }) => now - born < life);
  }

  private emit(born: number): void {
    const { emitter, emitterVariance } = this.config;
    const spread = () => 2 * this.random() - 1;
    // With 500 and a variance of 100 this gives 400 to 600, at one draw for each call.
    const vary = (name: Varying) => this.config[name] + spread() * this.config[`${name}Variance`];
    // The order of the draws decides what each flight looks like.
    const life = vary('lifespan');
    // `draw` divides by the life, so a spark without one is never kept.
    if (life <= 0) return;
    const heading = vary('emitAngle') * RADIANS;
    const speed = vary('speed') * SOURCE_SCALE;
    const { x, y } = this.way(born);
    const at = {
      x: x + (emitter.x + spread() * emitterVariance.x) * SOURCE_SCALE,
      y: y + (emitter.y + spread() * emitterVariance.y) * SOURCE_SCALE,
    };
    const size: Change = [
      Math.max(SMALLEST, vary('startSize')) * SOURCE_SCALE,
      Math.max(0, vary('endSize')) * SOURCE_SCALE,
    ];
    const rotation: Change = [vary('startRotation'), vary('endRotation')];
    const alpha: Change = [vary('startAlpha'), vary('endAlpha')];
    const velocity = { x: Math.cos(heading) * speed, y: Math.sin(heading) * speed };
    this.particles.push({ born, life, at, velocity, size, rotation, alpha });
  }

  draw(now: number): void {
    const { texture } = this;
    const { draw } = this.node;
    draw.clear();
    for (const { born, life, at, velocity, size, rotation, alpha } of this.particles) {
      const age = now - born;
      const share = clamped(age / life);
      const width = between(size, share);
      // A spark can expire between the last `advance` and this moment.
      if (share >= 1 || width <= 0) continue;
      const height = (width * texture.height) / texture.width;
      const turn = between(rotation, share) * RADIANS;
      const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
      const [tx, ty] = [at.x + (velocity.x * age) / 1000, at.y + (velocity.y * age) / 1000];
      // The image is centred on its own origin, so it turns about its middle before it is moved to
      // its place.
      draw.image(texture, -width / 2, -height / 2, width, height, {
        alpha: clamped(between(alpha, share)),
        matrix: { a: cos, b: sin, c: -sin, d: cos, tx, ty },
      });
    }
  }

  end(): void {
    this.particles = [];
    this.node.draw.clear();
  }
}
