import type { BlendEquation, BlendFactor, Blending, Comparison, RenderState } from '../../../../engine/index';
import type { M7011DepthSurface } from '../../../../v2/src/packages/model';

// In the order of the packages' own numbers.
const COMPARISONS: readonly Comparison[] = [
  'never',
  'less',
  'equal',
  'lessOrEqual',
  'greater',
  'notEqual',
  'greaterOrEqual',
  'always',
];
const CULLED = [undefined, 'front', 'back'] as const;
const FACTORS: readonly BlendFactor[] = [
  'zero',
  'one',
  'sourceAlpha',
  'targetAlpha',
  'oneMinusSourceAlpha',
  'oneMinusTargetAlpha',
];
const EQUATIONS: readonly BlendEquation[] = ['add', 'subtract', 'reverseSubtract', 'minimum', 'maximum'];

export function blendingOf(codes: readonly number[]): Blending {
  const [source, target, sourceAlpha, targetAlpha] = codes.map((code) => FACTORS[code]!);
  const [equation, alphaEquation] = codes.slice(4).map((code) => EQUATIONS[code]!);
  return {
    source: source!,
    target: target!,
    sourceAlpha: sourceAlpha!,
    targetAlpha: targetAlpha!,
    equation: equation!,
    alphaEquation: alphaEquation!,
  };
}

/** Writes depth wherever it is drawn, and leaves the colours as they are. */
const CLEARS_DEPTH: RenderState = { depthTest: 'always', depthWrite: true, blending: blendingOf([0, 1, 0, 1, 0, 0]) };

export function surfaceState(surface: M7011DepthSurface | undefined): RenderState {
  if (!surface) return CLEARS_DEPTH;
  return {
    depthTest: surface.test ? COMPARISONS[surface.compare] : undefined,
    depthWrite: surface.write,
    cull: CULLED[surface.cull],
    blending: surface.blend && blendingOf(surface.blend),
  };
}

/** For triangles in the stage's plane, where depth says nothing. */
export const flatState = (surface: Pick<M7011DepthSurface, 'blend'>): RenderState => ({
  depthWrite: false,
  blending: surface.blend && blendingOf(surface.blend),
});
