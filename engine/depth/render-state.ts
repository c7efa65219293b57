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

/** Tells the graphics card what differs from the state before, where that is known. */
export function applyState(gl: WebGL2RenderingContext, state: RenderState, before?: RenderState): void {
  const { depthTest, depthWrite, cull, blending } = state;
  const value = (name: keyof WebGL2RenderingContext) => gl[name] as number;
  const turn = (what: number, isOn: boolean) => (isOn ? gl.enable(what) : gl.disable(what));
  if (!before || !depthTest !== !before.depthTest) turn(gl.DEPTH_TEST, !!depthTest);
  if (depthTest && depthTest !== before?.depthTest) gl.depthFunc(value(COMPARISONS[depthTest]));
  if (depthWrite !== before?.depthWrite) gl.depthMask(depthWrite);
  if (!before || !cull !== !before.cull) turn(gl.CULL_FACE, !!cull);
  if (cull && cull !== before?.cull) gl.cullFace(cull === 'front' ? gl.FRONT : gl.BACK);
  if (!before || !blending !== !before.blending) turn(gl.BLEND, !!blending);
  if (!blending || blending === before?.blending) return;
  const { source, target, sourceAlpha, targetAlpha, equation, alphaEquation } = blending;
  gl.blendEquationSeparate(value(EQUATIONS[equation]), value(EQUATIONS[alphaEquation]));
  gl.blendFuncSeparate(
    value(FACTORS[source]),
    value(FACTORS[target]),
    value(FACTORS[sourceAlpha]),
    value(FACTORS[targetAlpha]),
  );
}
