/*
 * Reads the particle pictures of the boss hit, the mouths and the attached particles. A look is
 * found by going from a material's name to its picture, checking that the material uses the
 * expected effect, and turning its technique number into a blend and a mode. Mouths and attached
 * particles fall back to an empty list with a warning, while a failure in the boss hit reaches the
 * caller.
 */
import type { Texture } from '../../../../engine/index';
import { CORVO_PARTICLE_EFFECT, CORVO_PARTICLES } from '../../../src/mirror-corvo/art';
import { expandId } from '../../../src/packages';
import { fail, isInteger } from '../../../src/primitives';
import type { CorvoSourceAssets } from '../package/CorvoSourceAssets';
import type { ParticleLook } from '../particles/ParticleQuads';

/** By symbol; empty where a boss's breath can't be shown. */
export type MouthArt = ReadonlyMap<number, readonly ParticleLook[]>;

/** What a material's technique does with its picture, over and over from the fifth on. */
const TECHNIQUES: readonly Omit<ParticleLook, 'texture'>[] = [
  { isLight: true, mode: 0 },
  { isLight: false, mode: 0 },
  { isLight: false, mode: 2 },
  { isLight: false, mode: 3 },
  { isLight: false, mode: 4 },
];

/**
 * The textures keep the order of the prefab's dependencies, and each dependency must lead to a
 * picture.
 */
export async function readBossHit(source: CorvoSourceAssets): Promise<Texture[]> {
  const prefab = await source.original(source.resolve(CORVO_PARTICLES.bossHit, 'cc.Prefab'));
  const pictures = prefab.dependencies.map(async (material) => {
    const image = source.imageOf(await source.original(material));
    return source.image(image ?? fail('CORVO_NATIVE_BOSS_HIT_TEXTURE'));
  });
  return Promise.all(pictures);
}

export async function readMouths(source: CorvoSourceAssets): Promise<MouthArt> {
  const mouths = Object.entries(CORVO_PARTICLES.mouths).map(async ([symbol, names]) => {
    // The fallback surrounds one symbol's whole list: a single look that can't be read empties
    // that list and leaves the other symbols alone.
    const looks = await readable('mouth', () => Promise.all(names.map((name) => readLook(source, name))));
    return [Number(symbol), looks] as const;
  });
  return new Map(await Promise.all(mouths));
}

export function readAttachedParticles(source: CorvoSourceAssets): Promise<readonly Texture[]> {
  return readable('attached', async () => {
    const looks = await Promise.all(CORVO_PARTICLES.attached.map((name) => readLook(source, name)));
    // Callers get bare textures here, so the blend is lost on the way. That works only if each
    // look is the light one, and a mixed list is refused.
    return looks.every(({ isLight }) => isLight)
      ? looks.map(({ texture }) => texture)
      : fail('CORVO_NATIVE_ATTACHED_PARTICLE_MATERIAL');
  });
}

/** The room opens without its particles too. */
async function readable<Art>(what: string, read: () => Promise<readonly Art[]>): Promise<readonly Art[]> {
  try {
    return await read();
  } catch (error) {
    console.warn(`[tidewyn] CORVO ${what} particle material unavailable`, error);
    return [];
  }
}

async function readLook(source: CorvoSourceAssets, name: string): Promise<ParticleLook> {
  const material = await source.original(source.resolve(name, 'cc.Material'));
  const image = source.imageOf(material) ?? fail(`CORVO_NATIVE_PARTICLE_TEXTURE: ${name}`);
  const [effect] = source.find(CORVO_PARTICLE_EFFECT, 'cc.EffectAsset');
  if (!effect || !material.dependencies.includes(expandId(effect))) fail(`CORVO_NATIVE_PARTICLE_EFFECT: ${name}`);
  // The default covers an absent index only; null goes on to the check and is refused.
  const { _techniqueIndex: technique = 0 } = material.fields;
  // Two rounds of the five techniques are accepted, 0 to 9. Index 7 gives 7 % 5 = 2, the entry
  // with mode 2, and 10 is refused.
  const isKnown = isInteger(technique, 0, 2 * TECHNIQUES.length - 1);
  const look = isKnown && TECHNIQUES[technique % TECHNIQUES.length];
  if (!look) return fail(`CORVO_NATIVE_PARTICLE_TECHNIQUE: ${name}: ${String(technique)}`);
  const texture = await (look.mode === 2 ? source.straightImage(image) : source.image(image));
  return { ...look, texture };
}
