/** The 3D parts of rooms: one pass in which they hide each other, and flat pictures where that can't be had. */
export { writeM7011Body } from './body-vertices';
export { M7011DepthWorld, m7011DepthFailure } from './depth-world';
export type { M7011DepthTarget, M7011ParticleQuads } from './depth-world';
export { isSeen as m7011OwnerVisible } from '../../../engine/index';
export { mountM7011LayerDiagnostic } from './layer-diagnostic';
export { m7011DepthOutputShown, m7011LayerShown, type DepthLayer } from './layers';
export {
  createM7011FallbackBaseMaterial,
  createM7011Original2DMaterial,
  m7011ImpactMaterial,
} from './materials/flat-materials';
export {
  createM7011CoinMaterial,
  createM7011DepthMaterial,
  createM7011OriginalMaterial,
  m7011DepthParticleMaterial,
} from './materials/mesh-materials';
export { installM7011ShaderPrecisionRetry } from './materials/precision-retry';
export { M7011Net } from './net';
export { updateM7011DepthParticle, writeM7011DepthParticle } from './particle-vertices';
export { layoutOf, LAYOUTS, partMesh, quadIndices } from './vertex-layouts';
