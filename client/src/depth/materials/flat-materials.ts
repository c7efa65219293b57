import type { Material, Texture } from '../../../../engine/index';
import {
  blendingOf,
  FLAT,
  inPerspective,
  lookMaterial,
  particleLook,
  plainLook,
  programLook,
  type Look,
  type SurfaceTextures,
} from '../../../../models';
import type {
  M7011DepthSurface,
  M7011OriginalSurface,
  M7011ParticleMaterialSpec,
} from '../../../../v2/src/packages/model';
import { missingPicture } from './mesh-materials';

/*
 * Materials for 3D parts and particles that are drawn as triangles in the stage's plane, where depth says nothing. Those of
 * parts take the `nearness` of each vertex as its colour.
 */

function flatMaterial(look: Look, blend: readonly number[] | undefined): Material {
  const material = lookMaterial(look, FLAT);
  material.state = { depthWrite: false, blending: blend && blendingOf(blend) };
  return material;
}

function nearMaterial(look: Look, { blend }: M7011DepthSurface): Material {
  const fragment = inPerspective(look.fragment);
  if (!fragment) throw new Error('M7011_SOURCE_PARTICLE_2D_UV');
  return flatMaterial({ ...look, name: `${look.name} by nearness`, fragment }, blend);
}

const FAMILIES = new Set(['ParticleShader', 'Shadow', 'LightBeam']);

/** The game's own program in the stage's plane, for those that need no light. */
export function createM7011Original2DMaterial(
  surface: M7011OriginalSurface,
  textures: SurfaceTextures,
  state: M7011DepthSurface,
): Material {
  if (!FAMILIES.has(surface.shader) || !state.blend) throw new Error('M7011_SOURCE_2D_STATE');
  const missing = missingPicture(surface, textures);
  if (missing) throw new Error(`M7011_SOURCE_PARTICLE_2D_TEXTURE:${missing}`);
  return nearMaterial(programLook(surface, textures), state);
}

/** A plain textured part in the stage's plane. */
export const createM7011FallbackBaseMaterial = (surface: M7011DepthSurface, picture: Texture): Material =>
  nearMaterial(plainLook(surface, picture), surface);

const PREMULTIPLIED = 4;
const OVER = [2, 4, 0, 1, 0, 0];
const ADDED = [2, 1, 2, 1, 0, 0];

/** For particles in the stage's plane. */
export function m7011ImpactMaterial(
  { technique, tint }: Pick<M7011ParticleMaterialSpec, 'technique' | 'tint'>,
  picture: Texture,
): Material {
  const isOver = technique === 1 || technique === PREMULTIPLIED;
  return flatMaterial(particleLook({ technique, tint }, picture), isOver ? OVER : ADDED);
}
