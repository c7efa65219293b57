import { SceneNode } from '../../../../engine/index';
import { packRow } from '../../../src/pym/capture/dispatch';
import { dragonData, resourceImage, resourceJson } from './active-pack';
import type { PymBurst, PymParticles, PymParticleSource } from './actors';
import { drawParticles, layOutParticles } from './particle-burst';

/** A particle file of the active pack with its picture; nothing where either isn't loaded. */
export function dragonParticleSource(id: number): PymParticleSource | undefined {
  const row = packRow(dragonData(), 'ParticleData', id);
  const file = row && particleFile(String(row.jsonName));
  return file && { row, ...file };
}

/** Both parts have to be in the manifest. */
export function particleFile(name: string): Omit<PymParticleSource, 'row'> | undefined {
  const config = resourceJson<PymParticles>(`${name}_json`);
  const texture = resourceImage(`${name}_png`);
  return config && texture && { config, texture };
}

/** The file of all the smoke in the packs. */
export const SMOKE_PARTICLES = 'Partical_Smoke_03';

/** Emission, and the whole burst, in milliseconds. */
const EMITTED = 300;
const ENDED = 900;
const ALPHA = 0.3;
/** The golden angle spreads the particles evenly. */
const TURN = 2.39996323;
/** The game's own scale, twice. */
const SCALE = 8 / 3;

/** A puff of smoke, the same every time. */
export function dragonSmoke(): PymBurst {
  const file = particleFile(SMOKE_PARTICLES);
  const spread = (i: number) => ({ angle: i * TURN, start: Math.sin(17 * i), end: Math.cos(19 * i) });
  const particles = file ? layOutParticles(file.config, EMITTED, spread) : [];
  const node = new SceneNode('Smoke').scale(SCALE);
  return {
    node,
    tick(ms) {
      node.draw.clear();
      node.alpha = ALPHA * Math.min(1, Math.max(0, (ENDED - ms) / (ENDED - EMITTED)));
      if (file && ms <= ENDED) drawParticles(node.draw, file.texture, file.config, particles, ms);
    },
    dispose: () => node.destroy(),
  };
}
