/*
 * Reads a coin emitter's numbers from a property list, turns them into bursts of particles, and
 * runs the effect on a purse that receives coins. MarlCoinParticles holds the art and makes a new
 * burst on request; drawCoins draws one at a given age. The purse's effect starts with trigger,
 * which notes the time, and moves on with draw, which sprays on its first call and resets the
 * effect once ray and fountain are over.
 */
import { ParticleBurst, particleBlend } from '../../../../client/src/particles/ParticleBurst';
import { createParticleSamples, sampleWallet5009, type ParticleParams } from '../../../../client/src/particles/samples';
import { perfBegin, perfCount, perfEnd } from '../../../../client/src/shared/Perf';
import type { ImageOptions, SceneNode, Texture } from '../../../../engine/index';
import { fail, isInteger, requireValue } from '../../../src/primitives';
import type { MarlVexaClip } from '../art/MarlVexaClip';

export interface CoinArt {
  readonly params: ParticleParams;
  readonly texture: Texture;
  /** The fountain of game 5009's purses. */
  readonly wallet5009?: boolean;
}

/**
 * Picks up a key directly followed by an integer or real, so other entries are passed over; of
 * duplicate keys the last counts.
 */
const NUMBER = /<key>([A-Za-z0-9]+)<\/key>\s*<(integer|real)>\s*([-+\d.eE]+)\s*<\/\2>/g;

/** The numbers of a particle property list. */
export const readParticleNumbers = (text: string): Record<string, number | undefined> =>
  Object.fromEntries(Array.from(text.matchAll(NUMBER), ([, key, , value]) => [key, Number(value)]));

const above = (value: number | undefined, least = 0) => value !== undefined && Number.isFinite(value) && value > least;

export function readMarlCoinEmitter(text: string, wallet5009 = false): ParticleParams {
  const params = readParticleNumbers(text);
  const { emitterType, maxParticles, duration, particleLifespan, particleLifespanVariance, emissionRate } = params;
  // The purse's fountain may have a lifespan of 0 as long as its variance is above 0.
  const lives = above(particleLifespan) || (wallet5009 && particleLifespan === 0 && above(particleLifespanVariance));
  const isCoin = emitterType === 0 && isInteger(maxParticles, 1, wallet5009 ? 401 : 64);
  requireValue(isCoin && above(duration) && lives && above(emissionRate), 'MARL_NATIVE_COIN_EMITTER');
  return params;
}

/** Sprays coins, each time a little differently. */
export class MarlCoinParticles {
  private readonly blend: ImageOptions['blend'];
  private serial = 0;

  constructor(
    private readonly art: CoinArt,
    private readonly seed = 'marl-coin',
  ) {
    const { blendFuncSource, blendFuncDestination } = art.params;
    this.blend = particleBlend(blendFuncSource, blendFuncDestination);
  }

  burst(): ParticleBurst {
    const { params, texture, wallet5009 } = this.art;
    const sample = wallet5009 ? sampleWallet5009 : createParticleSamples;
    // The rising serial gives each burst its own seed: marl-coin-1, then marl-coin-2.
    return new ParticleBurst(texture, sample(params, `${this.seed}-${++this.serial}`), this.blend);
  }
}

export function drawCoins(burst: ParticleBurst, ageMs: number): void {
  const begin = perfBegin();
  perfCount('marl.coin.particles', burst.draw(ageMs));
  perfEnd('marl.coin.draw', begin);
}

export interface WalletArrival {
  trigger(at: number): void;
  draw(at: number): void;
  reset(): void;
}

/**
 * Milliseconds after the trigger; a first draw at this age or later sprays no fountain.
 */
const SPRAYS_UNTIL = 600;
const SWELLS = 50;

/** What game 5009 shows on a purse when coins arrive: it swells, and a fountain rises from it. */
export function mountMarl5009WalletArrival(
  icon: SceneNode,
  clip: MarlVexaClip,
  particles?: MarlCoinParticles,
): WalletArrival {
  const [ray, fountain] = [icon.child('anim'), icon.child('particle')];
  if (!ray || !fountain) return fail('MARL5009_WALLET_EFFECT_NODES');
  ray.add(clip.node);
  let start: number | undefined;
  let burst: ParticleBurst | undefined;
  let hasSprayed = false;
  const swell = (scale: number) => {
    icon.scaleX = scale;
    // An icon that is flipped vertically stays flipped while it swells.
    icon.scaleY = scale * (icon.scaleY < 0 ? -1 : 1);
  };
  const endBurst = () => {
    burst?.node.destroy();
    burst = undefined;
  };
  const reset = () => {
    ray.visible = false;
    swell(1);
    endBurst();
    start = undefined;
    hasSprayed = false;
  };
  reset();
  return {
    reset,
    trigger(at) {
      // A running effect restarts for a later time; the same or an earlier one is ignored.
      if (!Number.isFinite(at) || (start !== undefined && at <= start)) return;
      reset();
      start = at;
    },
    draw(at) {
      if (start === undefined || at < start) return;
      const age = at - start;
      if (!hasSprayed) {
        hasSprayed = true;
        burst = age < SPRAYS_UNTIL ? particles?.burst() : undefined;
        if (burst) fountain.add(burst.node);
      }
      // Grows for 50 ms and then drops back: an age of 25 gives 1.25, an age of 50 gives 1.
      swell(age < SWELLS ? 1 + age / 100 : 1);
      ray.visible = age < clip.duration * 1000;
      if (ray.visible) clip.draw(age, false);
      // Ray and fountain may end in either order. The effect resets when both are over; if the
      // fountain ends first, just its burst goes.
      if (burst && age < burst.expiry) drawCoins(burst, age);
      else if (!ray.visible) reset();
      else endBurst();
    },
  };
}
