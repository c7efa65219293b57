export type Comparison =
  | 'never'
  | 'less'
  | 'equal'
  | 'lessOrEqual'
  | 'greater'
  | 'notEqual'
  | 'greaterOrEqual'
  | 'always';

export type BlendFactor =
  | 'zero'
  | 'one'
  | 'sourceAlpha'
  | 'targetAlpha'
  | 'oneMinusSourceAlpha'
  | 'oneMinusTargetAlpha';

export type BlendEquation = 'add' | 'subtract' | 'reverseSubtract' | 'minimum' | 'maximum';

/** How what is drawn meets what is there. */
export interface Blending {
  readonly source: BlendFactor;
  readonly target: BlendFactor;
  readonly sourceAlpha: BlendFactor;
  readonly targetAlpha: BlendFactor;
  readonly equation: BlendEquation;
  readonly alphaEquation: BlendEquation;
}

export interface RenderState {
  /** Draws where the new depth compares so to the one that is there; without it depth neither counts nor changes. */
  readonly depthTest?: Comparison;
  readonly depthWrite: boolean;
  /** The faces that are left out. */
  readonly cull?: 'front' | 'back';
  /** Draws over what is there where none is given. */
  readonly blending?: Blending;
}

type Constants<Name extends string> = Readonly<Record<Name, keyof WebGL2RenderingContext>>;

const COMPARISONS: Constants<Comparison> = {
  never: 'NEVER',
  less: 'LESS',
  equal: 'EQUAL',
  lessOrEqual: 'LEQUAL',
  greater: 'GREATER',
  notEqual: 'NOTEQUAL',
  greaterOrEqual: 'GEQUAL',
  always: 'ALWAYS',
};
const FACTORS: Constants<BlendFactor> = {
  zero: 'ZERO',
  one: 'ONE',
  sourceAlpha: 'SRC_ALPHA',
  targetAlpha: 'DST_ALPHA',
  oneMinusSourceAlpha: 'ONE_MINUS_SRC_ALPHA',
  oneMinusTargetAlpha: 'ONE_MINUS_DST_ALPHA',
};
const EQUATIONS: Constants<BlendEquation> = {
  add: 'FUNC_ADD',
  subtract: 'FUNC_SUBTRACT',
  reverseSubtract: 'FUNC_REVERSE_SUBTRACT',
  minimum: 'MIN',
  maximum: 'MAX',
};

export function applyState(gl: WebGL2RenderingContext, { depthTest, depthWrite, cull, blending }: RenderState): void {
  const value = (name: keyof WebGL2RenderingContext) => gl[name] as number;
  if (depthTest) {
    gl.enable(gl.DEPTH_TEST);
    gl.depthFunc(value(COMPARISONS[depthTest]));
  } else gl.disable(gl.DEPTH_TEST);
  gl.depthMask(depthWrite);
  if (cull) {
    gl.enable(gl.CULL_FACE);
    gl.cullFace(cull === 'front' ? gl.FRONT : gl.BACK);
  } else gl.disable(gl.CULL_FACE);
  if (!blending) return gl.disable(gl.BLEND);
  const { source, target, sourceAlpha, targetAlpha, equation, alphaEquation } = blending;
  gl.enable(gl.BLEND);
  gl.blendEquationSeparate(value(EQUATIONS[equation]), value(EQUATIONS[alphaEquation]));
  gl.blendFuncSeparate(
    value(FACTORS[source]),
    value(FACTORS[target]),
    value(FACTORS[sourceAlpha]),
    value(FACTORS[targetAlpha]),
  );
}
