import type { WebGLRenderer } from 'pixi.js';

/** What the new colour and the old one may be multiplied by, in WebGL's own numbers. */
const FACTORS = [0, 1, 768, 769, 770, 771, 772, 773, 774, 775];

/** A blending by its two factors. The new colours are multiplied by their alpha before. */
export type FactorBlend = `${number},${number}`;

const BLENDS = new Map(
  FACTORS.flatMap((source) =>
    FACTORS.map((target) => [`${source},${target}` as FactorBlend, [source, target]] as const),
  ),
);

/** Nothing where one of the numbers is no factor. */
export function factorBlend(source: number | undefined, target: number | undefined): FactorBlend | undefined {
  const name = `${source},${target}` as FactorBlend;
  return BLENDS.has(name) ? name : undefined;
}

/** Teaches PixiJS these blendings. To be done anew for each context. The stage's own alpha stays. */
export function offerFactorBlends({ state }: WebGLRenderer<HTMLCanvasElement>): void {
  const { blendModesMap: known } = state as unknown as { blendModesMap: Record<string, readonly number[]> };
  for (const [name, factors] of BLENDS) known[name] = [...factors, 0, 1];
}
