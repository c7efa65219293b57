import { fail, requireValue } from '../../../primitives';
import type { AssetDocument, OriginalAssetSource } from '../asset-source';
import { depthSurface, type M7011DepthSurface } from './depth-surface';
import { colorOf, propertiesOf, WHITE } from './properties';

/** How particles are coloured and meet what lies behind them. */
export interface M7011ParticleMaterialSpec {
  /** 0, 1, 3 or 4. */
  readonly technique: number;
  /** Red, green, blue and alpha, 1 as they are, up to 2. */
  readonly tint: readonly number[];
  /** It always blends. */
  readonly surface: M7011DepthSurface;
}

const TECHNIQUES = new Set<unknown>([0, 1, 3, 4]);
const EFFECT = 'db:/internal/effects/particles/builtin-particle';

/** Whether a material's effect is the one that particles are drawn with. */
export const isParticleEffect = (source: OriginalAssetSource, effectId: string): boolean =>
  source.assetName?.(effectId)?.startsWith(EFFECT) ?? false;

/** The material that a particle renderer names by its place among the document's dependencies. */
export async function readM7011ImpactMaterial(
  source: OriginalAssetSource,
  document: AssetDocument,
  place: unknown,
  bundle?: string,
  name?: string,
  technique?: number,
): Promise<M7011ParticleMaterialSpec> {
  const material = typeof place === 'number' ? document.dependencies[place] : undefined;
  if (!material) return fail(`M7011_IMPACT_MATERIAL:${name ?? document.id}`);
  return readM7011ParticleMaterial(source, material.uuid, bundle, name, technique);
}

/** A name and a technique are conditions where they are given. Trails have an effect of their own. */
export async function readM7011ParticleMaterial(
  source: OriginalAssetSource,
  id: string,
  bundle?: string,
  name?: string,
  technique?: number,
  trail = false,
): Promise<M7011ParticleMaterialSpec> {
  const asset = await source.read(id, bundle);
  const material = asset.fields(asset.instances[0])?.data;
  const effectId = asset.dependencies.find(({ field }) => field === '_effectAsset')?.uuid;
  const { _name: ownName, _techIdx: ownTechnique = 0 } = material ?? {};
  const shownName = name ?? (typeof ownName === 'string' ? ownName : undefined);
  const isKnown =
    material &&
    effectId &&
    (name === undefined || ownName === name) &&
    (technique === undefined || ownTechnique === technique) &&
    TECHNIQUES.has(ownTechnique) &&
    source.assetName?.(effectId) === (trail ? `${EFFECT}-trail` : EFFECT);
  if (!isKnown) return fail(`M7011_IMPACT_TECHNIQUE:${shownName ?? id}`);

  const effectAsset = await source.read(effectId, bundle);
  const effect = effectAsset.fields(effectAsset.instances[0])?.data;
  const surface = effect && depthSurface(effect, material);
  requireValue(surface?.blend, `M7011_IMPACT_DEPTH_STATE:${shownName ?? id}`);
  const tint = colorOf(propertiesOf(material).value('tintColor'))?.map((each) => each * 2) ?? WHITE;
  return { technique: ownTechnique as number, tint, surface };
}
