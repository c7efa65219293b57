import { SceneNode, type Texture } from '../../../../engine/index';
import type { PymBurst, PymParticles } from '../art/actors';
import { drawParticles, layOutParticles } from '../art/particle-burst';

/** The columns of a `ParticleFX` row that shape a breath. Times in milliseconds. */
export interface BreathEffect {
  readonly emitterDuration: number;
  readonly lifeTime: number;
  readonly scale: number;
  readonly alpha: number;
  /** 0 where it ends at once. */
  readonly fadeOutTime: number;
}

export interface AbyssBreath extends PymBurst {
  readonly duration: number;
}

/** From -1 up to 1, the same in every run, so that two screens show the same breath. */
function scatter(particle: number, use: number): number {
  const noise = Math.sin(127.1 * particle + 311.7 * use) * 43758.5453;
  return 2 * (noise - Math.floor(noise)) - 1;
}

/** The boss's breath of smoke. */
export function abyss7001Breath(texture: Texture | undefined, config: PymParticles, effect: BreathEffect): AbyssBreath {
  const { emitterDuration, lifeTime, fadeOutTime } = effect;
  const particles = layOutParticles(config, emitterDuration, (i) => ({
    angle: ((config.emitAngle + scatter(i, 1) * config.emitAngleVariance) * Math.PI) / 180,
    start: scatter(i, 2),
    end: scatter(i, 3),
  }));
  const node = new SceneNode('Breath').scale(effect.scale);
  node.input = 'off';
  return {
    node,
    duration: lifeTime,
    tick(ms) {
      node.draw.clear();
      if (ms < 0 || ms >= lifeTime) return;
      node.alpha = effect.alpha * (fadeOutTime > 0 ? Math.min(1, (lifeTime - ms) / fadeOutTime) : 1);
      drawParticles(node.draw, texture, config, particles, ms);
    },
    dispose: () => node.destroy(),
  };
}
