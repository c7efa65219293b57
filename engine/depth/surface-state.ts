import type { BlendEquation, BlendFactor, Blending, Comparison, RenderState } from './render-state';

/** A render state in the numbers that packages of models store it in. */
export interface SurfaceCodes {
  /** Whether depth counts at all, and whether it is written. */
  readonly test: boolean;
  readonly write: boolean;
  /** The place in `Comparison`. */
  readonly compare: number;
  /** The faces that aren't drawn: 0 none, 1 front, 2 back. */
  readonly cull: number;
  /** Factors for the colour's source and target and the alpha's, then both equations. */
  readonly blend?: readonly number[];
}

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

export const surfaceState = ({ test, write, compare, cull, blend }: SurfaceCodes): RenderState => ({
  depthTest: test ? COMPARISONS[compare] : undefined,
  depthWrite: write,
  cull: CULLED[cull],
  blending: blend && blendingOf(blend),
});
