import type { BlendEquation, BlendFactor, Blending, Comparison, RenderState } from '../engine/index';
import type { M7011DepthSurface } from '../v2/src/packages/model/material/depth-surface';

/*
 * How surfaces meet what is there, in the numbers that packages store it in: each is a place in one of these lists.
 */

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

export type SurfaceCodes = Pick<M7011DepthSurface, 'test' | 'write' | 'compare' | 'cull' | 'blend'>;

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

const states = new Map<string, RenderState>();

/** Surfaces that meet alike what is there have one state, which the graphics card is told once for all of them. */
export function surfaceState({ test, write, compare, cull, blend }: SurfaceCodes): RenderState {
  const key = [test, write, compare, cull, blend].join();
  let state = states.get(key);
  if (!state) {
    state = {
      depthTest: test ? COMPARISONS[compare] : undefined,
      depthWrite: write,
      cull: CULLED[cull],
      blending: blend && blendingOf(blend),
    };
    states.set(key, state);
  }
  return state;
}
