import { blendingOf, surfaceState, type RenderState } from '../../../../engine/index';
import type { M7011DepthSurface } from '../../../../v2/src/packages/model';

/** Writes depth wherever it is drawn, and leaves the colours as they are. */
const CLEARS_DEPTH: RenderState = { depthTest: 'always', depthWrite: true, blending: blendingOf([0, 1, 0, 1, 0, 0]) };

export const depthState = (surface: M7011DepthSurface | undefined): RenderState =>
  surface ? surfaceState(surface) : CLEARS_DEPTH;

/** For triangles in the stage's plane, where depth says nothing. */
export const flatState = (surface: Pick<M7011DepthSurface, 'blend'>): RenderState => ({
  depthWrite: false,
  blending: surface.blend && blendingOf(surface.blend),
});
