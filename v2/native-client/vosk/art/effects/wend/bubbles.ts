import type { AssetDocument } from '../../../../../src/packages/model/asset-source';
import { requireValue } from '../../../../../src/primitives';
import type { VoskSourceArt } from '../../package/VoskSourceArt';
import { findNode } from '../../prefab/find-node';
import { linkedId, rgba, vector } from '../../prefab/values';
import { emitterOf, settingsOf, spreadWith } from './particle-source';
import type { VoskWendParticleSpec } from './WendEmitter';

/** Bubbles that the game's scene has all the time, and those of a wave of fish. */
export interface VoskWendBubbles {
  readonly ambient: readonly VoskWendParticleSpec[];
  readonly wave: readonly VoskWendParticleSpec[];
}

export async function prepareVoskWendMissingParticles(source: VoskSourceArt): Promise<VoskWendBubbles> {
  const scene = await source.prefab('prefab/Wendlow');
  const read = (above: string, names: readonly string[]) =>
    Promise.all(names.map((name) => readEmitter(source, scene, above, name)));
  const [ambient, wave] = await Promise.all([
    read('BG_FX', ['Particle_Bubble01', 'Particle_Bubble02']),
    read('fishComing', ['Particle2D_Bubble01', 'Particle2D_Bubble02']),
  ]);
  return { ambient, wave };
}

async function readEmitter(
  source: VoskSourceArt,
  scene: AssetDocument,
  above: string,
  name: string,
): Promise<VoskWendParticleSpec> {
  const node = findNode(scene, name, above);
  const data = emitterOf(scene, node);
  // Settings that the engine would take from a file of their own aren't here.
  const runs = node && data && data._enabled !== false && data._custom === true && data.playOnLoad !== false;
  requireValue(runs, `VOSK_WEND_PARTICLE_SOURCE:${above}/${name}`);
  const frame = linkedId(scene, data._spriteFrame);
  requireValue(frame, `VOSK_WEND_PARTICLE_FRAME:${name}`);

  const number = settingsOf(data, `VOSK_WEND_PARTICLE_VALUE:${name}/`);
  const spread = spreadWith(number);
  const point = (value: unknown) => {
    const [x = 0, y = 0] = vector(value, [0, 0]);
    return { x, y };
  };
  return {
    frame: await source.frameUuid(frame),
    origin: point(node._lpos),
    scale: vector(node._lscale, [1])[0]!,
    duration: number('duration', -1),
    rate: number('emissionRate', 10),
    capacity: number('_totalParticles', 150),
    life: spread('life', 1),
    angle: spread('angle', 90, 20),
    speed: spread('speed', 180, 50),
    startSize: spread('startSize', 50),
    endSize: spread('endSize', 0),
    startSpin: spread('startSpin', 0),
    endSpin: spread('endSpin', 0),
    radial: spread('radialAccel', 0),
    gravity: point(data.gravity),
    spread: point(data.posVar),
    startColor: rgba(data._startColor),
    startColorVar: rgba(data._startColorVar, [0, 0, 0, 0]),
    endColor: rgba(data._endColor, [255, 255, 255, 0]),
    endColorVar: rgba(data._endColorVar, [0, 0, 0, 0]),
    rotationIsDir: data.rotationIsDir === true,
  };
}
