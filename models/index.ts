/** Draws the 3D models of game packages, for the app's rooms and for the cameras of hosted games. */
export { PICTURE, STRAIGHT_COLOR } from './fragments';
export { INFLUENCE_FIELDS, jointed, MOST_JOINTS, packJoints, roomForJoints, writeInfluences } from './joints';
export { lookMaterial, metalLook, particleLook, plainLook, programLook } from './looks';
export type { Look, SurfaceTextures } from './looks';
export { blendingOf, surfaceState } from './surface-state';
export {
  CLIPPED,
  CLIPPED_ON_STAGE,
  FLAT,
  inPerspective,
  M7011_FALLBACK_VERTEX_SPACE,
  nearness,
  PLACED,
  surfaceShader,
} from './vertex-forms';
export type { VertexForm } from './vertex-forms';
