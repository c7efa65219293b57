import type { Drawing, Texture } from '../../../../engine/index';
import type { PymParticles } from './actors';

/** One particle's way: straight out from the middle, growing or shrinking. */
export interface Particle {
  /** Milliseconds after the burst's start. */
  readonly start: number;
  /** Radians. */
  readonly angle: number;
  readonly startSize: number;
  readonly endSize: number;
}

/** Lays out a burst. `spread` gives each particle's angle in radians and its two sizes' variances, -1 to 1. */
export function layOutParticles(
  config: PymParticles,
  emittedMs: number,
  spread: (index: number) => { angle: number; start: number; end: number },
): Particle[] {
  const count = Math.ceil((config.maxParticles * emittedMs) / config.lifespan);
  return Array.from({ length: count }, (_, i) => {
    const { angle, start, end } = spread(i);
    return {
      start: (i / count) * emittedMs,
      angle,
      startSize: Math.max(1, config.startSize + start * Math.abs(config.startSizeVariance)),
      endSize: Math.max(1, config.endSize + end * Math.abs(config.endSizeVariance)),
    };
  });
}

/** Draws all particles that live at a time of the burst. */
export function drawParticles(
  draw: Drawing,
  texture: Texture | undefined,
  { lifespan, speed, radialAcceleration }: PymParticles,
  particles: readonly Particle[],
  ms: number,
): void {
  for (const { start, angle, startSize, endSize } of particles) {
    const age = ms - start;
    if (age < 0 || age >= lifespan) continue;
    const seconds = age / 1000;
    const distance = speed * seconds + 0.5 * radialAcceleration * seconds ** 2;
    const size = startSize + ((endSize - startSize) * age) / lifespan;
    draw.image(texture, Math.cos(angle) * distance - size / 2, Math.sin(angle) * distance - size / 2, size, size);
  }
}
