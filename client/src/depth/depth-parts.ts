/*
 * Sorts a part into the layer it can be shown or hidden with, and gathers what a coin needs to be
 * drawn. The answer of the second can serve as the coin flag of the first.
 */
import type { Texture } from '../../../engine/index';
import type { M7011MeshPart } from '../../../v2/src/packages/model';
import type { Coin } from './depth-materials';
import type { DepthLayer } from './layers';

/** What a coin's material needs; nothing where some of it isn't there. */
export function coinOf(part: M7011MeshPart, textures: ReadonlyMap<string, Texture>): Coin | undefined {
  const { coinSurface: surface, normals, tangents } = part;
  const matcap = surface && textures.get(surface.matcap);
  const normalMap = surface && textures.get(surface.normalMap);
  return normals && tangents && matcap && normalMap ? { surface, matcap, normalMap } : undefined;
}

const SURFACE_LAYERS: Partial<Record<string, DepthLayer>> = {
  ParticleShader: 'attached',
  FleetingLight: 'flow',
  LightBeam: 'beam',
  Shadow: 'shadow',
};

export function layerOf(
  { originalSurface }: M7011MeshPart,
  isCoin: boolean,
  backdrop: boolean,
): DepthLayer | undefined {
  // A backdrop stays in the background even when it is a coin too.
  if (backdrop) return 'background';
  if (isCoin) return 'coins';
  // A shader without an entry gives undefined, not 'base3d'; that is for parts with no original
  // surface.
  return originalSurface ? SURFACE_LAYERS[originalSurface.shader] : 'base3d';
}
