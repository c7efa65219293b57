/*
 * Small particles of the hosted games, drawn from their authored numbers without an engine for it: the same numbers and
 * seed always give the same burst.
 */

/** Numbers by the keys of a particle property list. Its y runs up; angles are degrees, times seconds. */
export type ParticleParams = Readonly<Record<string, number | undefined>>;

type Colour = readonly [red: number, green: number, blue: number, alpha: number];

/** One particle from its birth on. Its y runs down. */
export interface ParticleSample {
  readonly life: number;
  /** After the burst's start. */
  readonly delay: number;
  readonly x: number;
  readonly y: number;
  readonly vx: number;
  readonly vy: number;
  readonly start: number;
  /** -1: it keeps its size. */
  readonly end: number;
  readonly spin0: number;
  readonly spin1: number;
  readonly radial: number;
  readonly tangent: number;
  readonly gx: number;
  readonly gy: number;
  readonly c0: Colour;
  readonly c1: Colour;
}

const MOST = 150;

/** Numbers from 0 up to 1 that follow from the seed alone. */
export function particleRandom(seed: string): () => number {
  let state = 2166136261;
  for (const character of seed) state = Math.imul(state ^ character.charCodeAt(0), 16777619) >>> 0;
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return state / 2 ** 32;
  };
}

export function createParticleSamples(params: ParticleParams, seed: string): ParticleSample[] {
  const random = particleRandom(seed);
  const value = (key: string, otherwise = 0) => params[key] ?? otherwise;
  const count = Math.min(MOST, Math.max(1, Math.floor(value('maxParticles', 20))));
  const rate = value('emissionRate', count / Math.max(0.05, value('particleLifespan') || 1));
  const duration = value('duration', -1);
  return Array.from({ length: count }, (_, i) => {
    const delay = i / Math.max(0.01, rate);
    return sampleParticle(params, random, delay, 255);
  }).filter(({ delay }) => duration < 0 || delay < duration);
}

/** Draws one particle. The order of the draws is part of what makes a burst look the same everywhere. */
function sampleParticle(params: ParticleParams, random: () => number, delay: number, top: number): ParticleSample {
  const drawn = particleDraws(params, random);
  const angle = drawn.vary('angle', 'angleVariance');
  const speed = drawn.vary('speed', 'speedVariance');
  const life = Math.max(0.01, drawn.vary('particleLifespan', 'particleLifespanVariance'));
  return { life, delay, ...headed(angle, speed), ...drawn.rest(top) };
}

const headed = (angle: number, speed: number) => {
  const turn = (angle * Math.PI) / 180;
  return { vx: Math.cos(turn) * speed, vy: -Math.sin(turn) * speed };
};

/** The draws that all bursts share, in their order. */
function particleDraws(params: ParticleParams, random: () => number) {
  const value = (key: string, otherwise = 0) => params[key] ?? otherwise;
  const wide = () => 2 * random() - 1;
  const vary = (key: string, variance: string) => value(key) + wide() * value(variance);
  const share = (number: number, top: number) => (top > 1 && number > 1 ? number / top : number);
  const colour = (stage: 'start' | 'finish', top: number): Colour =>
    ['Red', 'Green', 'Blue', 'Alpha'].map((channel) => {
      const base = share(value(`${stage}Color${channel}`, 1), top);
      const spread = share(value(`${stage}ColorVariance${channel}`), top);
      return Math.min(1, Math.max(0, base + wide() * spread));
    }) as unknown as Colour;
  const rest = (top: number) => ({
    x: wide() * value('sourcePositionVariancex'),
    y: -(wide() * value('sourcePositionVariancey')),
    start: Math.max(0, vary('startParticleSize', 'startParticleSizeVariance')),
    end:
      value('finishParticleSize') === -1 ? -1 : Math.max(0, vary('finishParticleSize', 'finishParticleSizeVariance')),
    spin0: -vary('rotationStart', 'rotationStartVariance'),
    spin1: -vary('rotationEnd', 'rotationEndVariance'),
    radial: vary('radialAcceleration', 'radialAccelVariance'),
    tangent: vary('tangentialAcceleration', 'tangentialAccelVariance'),
    c0: colour('start', top),
    c1: colour('finish', top),
    gx: value('gravityx'),
    gy: -value('gravityy'),
  });
  return { vary, rest };
}

/**
 * The fountain at a purse: hundreds of particles, many of which are born without a life and never show. Its lives are
 * drawn first, and its colours are shares already.
 */
export function sampleWallet5009(params: ParticleParams, seed: string): ParticleSample[] {
  const drawn = particleDraws(params, particleRandom(seed));
  const { emissionRate = 1, duration = 0, maxParticles = 0 } = params;
  const samples: ParticleSample[] = [];
  for (let slot = 0; slot < maxParticles && slot / emissionRate < duration; slot++) {
    const life = drawn.vary('particleLifespan', 'particleLifespanVariance');
    if (life <= 0) continue;
    const angle = drawn.vary('angle', 'angleVariance');
    const speed = drawn.vary('speed', 'speedVariance');
    samples.push({ life, delay: slot / emissionRate, ...headed(angle, speed), ...drawn.rest(1) });
  }
  return samples;
}
