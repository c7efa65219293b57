import type { Material, Texture } from '../../../../engine/index';
import {
  blendingOf,
  CLIPPED,
  CLIPPED_ON_STAGE,
  lookMaterial,
  metalLook,
  particleLook,
  PICTURE,
  plainLook,
  programLook,
  surfaceState,
  type Look,
  type SurfaceTextures,
} from '../../../../models';
import type {
  M7011CoinSurface,
  M7011DepthSurface,
  M7011OriginalSurface,
  M7011ParticleMaterialSpec,
} from '../../../../v2/src/packages/model';

/*
 * Materials for parts whose vertices come as the camera clips them. Those made with a viewport draw straight onto the stage.
 */

/** The size of the plane that a 3D camera shows. */
export interface MeshViewport {
  readonly width: number;
  readonly height: number;
}

const meshMaterial = (look: Look, viewport: MeshViewport | undefined): Material =>
  viewport
    ? lookMaterial(look, CLIPPED_ON_STAGE).set('u_M7011ViewportSize', viewport.width, viewport.height)
    : lookMaterial(look, CLIPPED);

/** Polished metal. Its state comes from `createM7011DepthMaterial`, as that of the next two does. */
export const createM7011CoinMaterial = (
  coin: M7011CoinSurface,
  matcap: Texture,
  embossing: Texture,
  viewport?: MeshViewport,
): Material => meshMaterial(metalLook(coin, { matcap, embossing }), viewport);

export function m7011DepthParticleMaterial(
  particle: M7011ParticleMaterialSpec,
  picture: Texture,
  viewport?: MeshViewport,
): Material {
  if (picture.destroyed || picture.uvs.length < 8) throw new Error('M7011_PARTICLE_TEXTURE');
  return meshMaterial(particleLook(particle, picture), viewport);
}

/** A part drawn by the game's own program. */
export function createM7011OriginalMaterial(
  surface: M7011OriginalSurface,
  textures: SurfaceTextures,
  viewport?: MeshViewport,
): Material {
  const missing = missingPicture(surface, textures);
  if (missing) {
    console.warn(`[m7011tex] missing ${missing} of ${surface.id} ${surface.shader}`);
    throw new Error(`M7011_SOURCE_WORLD_SHADER_TEXTURE:${missing}`);
  }
  return meshMaterial(programLook(surface, textures), viewport);
}

/** The name of the first picture that isn't there. */
export const missingPicture = (
  { textures: wanted }: M7011OriginalSurface,
  textures: SurfaceTextures,
): string | undefined => wanted.find(({ sampler }) => sampler && !textures.has(sampler.key))?.name;

/**
 * Gives a material the state of a package's surface: one made elsewhere, or else a plain one that shows the picture. Without
 * a surface it sets the depth back and leaves the colours as they are.
 */
export function createM7011DepthMaterial(
  surface?: M7011DepthSurface,
  custom?: Material,
  picture?: Texture,
  viewport?: MeshViewport,
): Material {
  const material = custom ?? meshMaterial(plainLook(surface, picture), viewport);
  if (picture) material.setTexture(PICTURE, picture);
  material.state = surface
    ? surfaceState(surface)
    : { depthTest: 'always', depthWrite: true, blending: blendingOf([0, 1, 0, 1, 0, 0]) };
  return material;
}
