import type { Point, SceneNode } from '../../../../../../engine/index';
import type { VoskFrameArt } from '../../../../kit/picture/frame-art';
import type { Rgba } from '../../prefab/values';
import { clamp } from '../../stage';
import { drawParticle } from './draw-particle';
import { drawn, type Spread } from './particle-source';

/**
 * Bubbles that rise as long as the emitter runs. Pixels, y upwards; degrees, anticlockwise from the right; seconds; colours
 * from 0 to 255.
 */
export interface VoskWendParticleSpec {
  readonly frame: VoskFrameArt;
  readonly origin: Point;
  readonly scale: number;
  /** Below 0 it never ends. */
  readonly duration: number;
  /** Particles a second. */
  readonly rate: number;
  /** No more than these live at once. */
  readonly capacity: number;
  readonly life: Spread;
  readonly angle: Spread;
  readonly speed: Spread;
  readonly startSize: Spread;
  readonly endSize: Spread;
  readonly startSpin: Spread;
  readonly endSpin: Spread;
  /** Away from the place where the particle began. */
  readonly radial: Spread;
  readonly gravity: Point;
  /** Particles begin this far around the origin. */
  readonly spread: Point;
  readonly startColor: Rgba;
  readonly startColorVar: Rgba;
  readonly endColor: Rgba;
  readonly endColorVar: Rgba;
  readonly rotationIsDir: boolean;
}

interface Particle {
  age: number;
  readonly life: number;
  x: number;
  y: number;
  readonly fromX: number;
  readonly fromY: number;
  speedX: number;
  speedY: number;
  readonly radial: number;
  readonly sizes: Span;
  readonly spins: Span;
  readonly from: Rgba;
  readonly to: Rgba;
  rgb: number;
  tint: string;
}

/** What a value is at the beginning and at the end of a life. */
type Span = readonly [from: number, to: number];

const LONGEST_STEP = 1 / 30;
const SHORTEST_LIFE = 0.001;
const between = ([from, to]: Span, share: number) => from + (to - from) * share;
const mixed = (from: Rgba, to: Rgba, i: 0 | 1 | 2 | 3, share: number) =>
  Math.round(from[i] + (to[i] - from[i]) * share);

class Emitter {
  private readonly particles: Particle[] = [];
  private time = 0;
  /** Particles that are due, with the share of the next one. */
  private due = 0;

  constructor(
    private readonly node: SceneNode,
    private readonly spec: VoskWendParticleSpec,
    private readonly random: () => number,
  ) {}

  /** An earlier time than before begins anew. */
  draw(ms: number): void {
    const target = Math.max(0, ms / 1000);
    if (target < this.time) {
      this.time = this.due = 0;
      this.particles.length = 0;
    }
    while (this.time < target) {
      const step = Math.min(LONGEST_STEP, target - this.time);
      this.time += step;
      this.move(step);
      this.emit(step);
    }
    this.node.draw.clear();
    for (const particle of this.particles) this.show(particle);
  }

  private move(step: number): void {
    const { particles, spec } = this;
    for (let i = particles.length; i--;) {
      const particle = particles[i]!;
      particle.age += step;
      if (particle.age >= particle.life) {
        particles.splice(i, 1);
        continue;
      }
      const x = particle.x - particle.fromX;
      const y = particle.y - particle.fromY;
      const push = particle.radial / (Math.hypot(x, y) || 1);
      particle.speedX += (spec.gravity.x + x * push) * step;
      particle.speedY += (spec.gravity.y + y * push) * step;
      particle.x += particle.speedX * step;
      particle.y += particle.speedY * step;
    }
  }

  private emit(step: number): void {
    const { duration, rate, capacity } = this.spec;
    const emitting = duration < 0 ? step : clamp(duration - (this.time - step), 0, step);
    this.due += emitting * rate;
    const count = Math.floor(this.due);
    this.due -= count;
    for (let i = 0; i < count && this.particles.length < capacity; i++) this.particles.push(this.spawn());
  }

  private spawn(): Particle {
    const { spec, random } = this;
    const draw = (value: Spread) => drawn(value, random);
    const size = (value: Spread) => Math.max(0, draw(value));
    const degrees = draw(spec.angle);
    const angle = (degrees * Math.PI) / 180;
    const speed = draw(spec.speed);
    const [x, y] = [draw([0, spec.spread.x]), draw([0, spec.spread.y])];
    // The picture points along its way; turns are clockwise on the screen.
    const turned = spec.rotationIsDir ? -degrees : 0;
    const color = (value: Rgba, spread: Rgba) =>
      value.map((byte, i) => clamp(draw([byte, spread[i]!]), 0, 255)) as unknown as Rgba;
    return {
      age: 0,
      life: Math.max(SHORTEST_LIFE, draw(spec.life)),
      x,
      y,
      fromX: x,
      fromY: y,
      speedX: Math.cos(angle) * speed,
      speedY: Math.sin(angle) * speed,
      radial: draw(spec.radial),
      sizes: [size(spec.startSize), size(spec.endSize)],
      spins: [draw(spec.startSpin) + turned, draw(spec.endSpin) + turned],
      from: color(spec.startColor, spec.startColorVar),
      to: color(spec.endColor, spec.endColorVar),
      rgb: 0xffffff,
      tint: '#ffffff',
    };
  }

  private show(particle: Particle): void {
    const { frame, origin, scale } = this.spec;
    const { from, to } = particle;
    const share = particle.age / particle.life;
    const size = between(particle.sizes, share) * scale;
    const rgb = (mixed(from, to, 0, share) << 16) | (mixed(from, to, 1, share) << 8) | mixed(from, to, 2, share);
    if (rgb !== particle.rgb) {
      particle.rgb = rgb;
      particle.tint = `#${rgb.toString(16).padStart(6, '0')}`;
    }
    drawParticle(
      this.node,
      frame,
      origin.x + particle.x * scale,
      -(origin.y + particle.y * scale),
      // Every picture becomes a square.
      size / frame.width,
      size / frame.height,
      between(particle.spins, share),
      mixed(from, to, 3, share) / 255,
      particle.tint,
    );
  }
}

/** Gives what draws the bubbles into the node as they are at a time in ms. */
export function createVoskWendEmitter(
  node: SceneNode,
  spec: VoskWendParticleSpec,
  random: () => number = Math.random,
): (ms: number) => void {
  const emitter = new Emitter(node, spec, random);
  return (ms) => emitter.draw(ms);
}
