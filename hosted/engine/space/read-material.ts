/*
 * Turns a material's document into what renderers draw with. readMaterial finds the document's
 * effect and takes one of two ways: a particle effect fills the material's particle fields, and
 * everything else goes through readLook, whose result the material takes. readLook tries a program
 * of the package first, then metal, and falls back to a plain picture with a colour. Pictures come
 * from loadPicture, so materials whose samplers have the same key share one texture.
 */
import { metalLook, plainLook, programLook, type Look, type SurfaceTextures } from '../../../models';
import {
  readM7011OriginalSurface,
  readM7011ParticleMaterial,
  type AssetDocument,
  type M7011OriginalSurface,
  type OriginalAssetSource,
} from '../../../v2/src/packages/model';
import { readCoinSurface } from '../../../v2/src/packages/model/material/coin-surface';
import { depthSurface } from '../../../v2/src/packages/model/material/depth-surface';
import { readSampler } from '../../../v2/src/packages/model/material/original-surface';
import { isParticleEffect } from '../../../v2/src/packages/model/material/particle-material';
import { colorOf, definesOf, propertiesOf } from '../../../v2/src/packages/model/material/properties';
import { readScroll } from '../../../v2/src/packages/model/material/wave-surface';
import type { Fields } from '../../../v2/src/packages/model/records';
import type { Bundle } from '../assets/bundle';
import { packageSource } from '../assets/package-source';
import type { Material } from './material';
import { loadPicture } from './pictures';

/**
 * Fields that can hold the main picture. The first dependency with either name wins, in the
 * document's order.
 */
const PICTURES = new Set<unknown>(['mainTexture', 'albedoMap']);

/** Gives a material the looks that its package says. */
export async function readMaterial(bundle: Bundle, id: string, material: Material): Promise<void> {
  const source = packageSource(bundle);
  const document = await source.read(id);
  const fields = document.fields(document.instances[0])?.data ?? {};
  const effectId = document.dependencies.find(({ field }) => field === '_effectAsset')?.uuid;
  // A material without an effect is never taken for particles; readLook then works with an empty
  // effect.
  if (!effectId || !isParticleEffect(source, effectId))
    return void material.take(await readLook(bundle, source, document, fields, effectId));
  // Only the ending of the effect's name tells a trail from other particles. The flag also decides
  // whether the material's own picture is loaded below.
  const isTrail = source.assetName!(effectId)!.endsWith('-trail');
  material.particles = await readM7011ParticleMaterial(source, id, undefined, undefined, undefined, isTrail);
  // Particles have pictures of their own; trails take the material's.
  const picture = isTrail ? document.dependencies.find(({ field }) => PICTURES.has(field))?.uuid : undefined;
  if (picture) material.particlePicture = await loadPicture(bundle, await readSampler(source, picture, 'mainTexture'));
}

async function readLook(
  bundle: Bundle,
  source: OriginalAssetSource,
  document: AssetDocument,
  fields: Fields,
  effectId: string | undefined,
): Promise<Look> {
  // An effect of the engine's own may lie in no bundle at all.
  const isHere = effectId !== undefined && bundle.find(effectId) !== undefined;
  // Where the effect isn't found, its fields stay empty, and the readers below get by with the
  // material's own.
  const asset = isHere ? await source.read(effectId) : undefined;
  const effect = asset?.fields(asset.instances[0])?.data ?? {};
  const surface = depthSurface(effect, fields);
  const own = await readM7011OriginalSurface(source, document, fields, effect);
  if (own) return programLook(own, await picturesOf(bundle, own), surface);
  const { value } = propertiesOf(fields);
  const pictureOf = async (texture: string) => loadPicture(bundle, await readSampler(source, texture, 'mainTexture'));
  const texture = document.dependencies.find(({ field }) => PICTURES.has(field))?.uuid;
  const picture = texture && (await pictureOf(texture));
  // The last argument hands texture ids back unchanged, so the matcap and the normal map are
  // loaded only once it is certain that metal is drawn.
  const metal = await readCoinSurface(document, fields, effect, async (id) => id);
  if (metal && picture) {
    const [matcap, embossing] = await Promise.all([pictureOf(metal.matcap), pictureOf(metal.normalMap)]);
    return metalLook(metal, { picture, matcap, embossing }, surface);
  }
  // The first number is skipped. The default thus leaves 1, 1, 0, 0: a picture at its own size
  // that begins at 0, as the vertex stage reads u_tiling.
  const [, ...tiling] = (value('tilingOffset') ?? [0, 1, 1, 0, 0]) as number[];
  const look = plainLook(surface, picture || undefined);
  // These come after the look's own numbers and replace those of the same name. A colour set on
  // the material goes before the surface's, and white is the last resort.
  const numbers = {
    ...look.numbers,
    mainColor: colorOf(value('mainColor')) ?? surface?.color ?? [1, 1, 1, 1],
    u_tiling: tiling,
    u_scroll: readScroll(fields, effect) ?? [0, 0],
    u_vertexColors: [definesOf(fields).USE_VERTEX_COLOR === true ? 1 : 0],
  };
  return { ...look, numbers };
}

/** The pictures of a surface that the game draws with a program of its own. */
async function picturesOf(bundle: Bundle, { textures }: M7011OriginalSurface): Promise<SurfaceTextures> {
  // Textures without a sampler drop out here.
  const samplers = textures.flatMap(({ sampler }) => sampler ?? []);
  // One picture that fails to load fails the whole material.
  return new Map(
    await Promise.all(samplers.map(async (sampler) => [sampler.key, await loadPicture(bundle, sampler)] as const)),
  );
}
