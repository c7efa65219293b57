/*
 * Reads four bubble emitters from the game's scene, two beneath `BG_FX` and two beneath
 * `fishComing`. They are read side by side, and a single one that is refused makes the whole
 * preparation fail.
 */
import type { AssetDocument } from '../../../../../src/packages/model/asset-source';
import { requireValue } from '../../../../../src/primitives';
import type { ParticleArt } from '../../../../kit/picture/particles';
import { findNode } from '../../../../kit/prefab/find-node';
import { emitterOf, readParticles } from '../../../../kit/prefab/particles';
import type { VoskSourceArt } from '../../package/VoskSourceArt';

/** Bubbles that the game's scene has all the time, and those of a wave of fish. */
export interface VoskWendBubbles {
  readonly ambient: readonly ParticleArt[];
  readonly wave: readonly ParticleArt[];
}

export async function prepareVoskWendMissingParticles(source: VoskSourceArt): Promise<VoskWendBubbles> {
  const scene = await source.prefab('prefab/Wendlow');
  // The result keeps the order of the names, whichever is ready first.
  const read = (above: string, names: readonly string[]) =>
    Promise.all(names.map((name) => readBubbles(source, scene, above, name)));
  const [ambient, wave] = await Promise.all([
    read('BG_FX', ['Particle_Bubble01', 'Particle_Bubble02']),
    read('fishComing', ['Particle2D_Bubble01', 'Particle2D_Bubble02']),
  ]);
  return { ambient, wave };
}

async function readBubbles(
  source: VoskSourceArt,
  scene: AssetDocument,
  above: string,
  name: string,
): Promise<ParticleArt> {
  const node = findNode(scene, name, above);
  // Each code carries the emitter's name, so that an error tells which of the four was refused.
  const codes = {
    emitter: `VOSK_WEND_PARTICLE_SOURCE:${above}/${name}`,
    frame: `VOSK_WEND_PARTICLE_FRAME:${name}`,
    value: `VOSK_WEND_PARTICLE_VALUE:${name}/`,
  };
  // Refuses an emitter that is explicitly set not to play on load. An absent flag counts as
  // playing, and an absent emitter passes this line too and is left to `readParticles`.
  requireValue(emitterOf(scene, node)?.playOnLoad !== false, codes.emitter);
  return readParticles(source, scene, node, codes);
}
