import { fieldsOf, isFinite, list, type Fields } from '../records';
import { colorOf, defaultOf, definesOf, firstPass, propertiesOf, WHITE, type Rgba } from './properties';

/** How a material meets the depth and the colours that are already there, in the numbers of its package. */
export interface M7011DepthSurface {
  /** Whether depth counts at all, and whether it is written. */
  readonly test: boolean;
  readonly write: boolean;
  /** 0 to 7: never, less, equal, less or equal, greater, not equal, greater or equal, always. */
  readonly compare: number;
  /** The faces that aren't drawn: 0 none, 1 front, 2 back. */
  readonly cull: number;
  /**
   * Factors for the colour's source and destination and the alpha's, then the equations of both. Factors: 0 zero, 1 one,
   * 2 source alpha, 3 destination alpha, 4 and 5 what these leave of one. Equations: 0 add, 1 subtract, 2 subtract in
   * reverse, 3 minimum, 4 maximum.
   */
  readonly blend?: readonly number[];
  /** Less opaque pixels aren't drawn; -1 draws all. */
  readonly cutoff: number;
  readonly color: Rgba;
}

const SEQUENCES = new Set<unknown>(['util/sequence-anim', 'builtin-unlit']);
const SCENE_SWITCH = '../bundles/batch2/battle/3d/meterial/SceneSwitchingFx/SceneSwitching';

/** The highest number and the default of each code of a blend. */
const BLEND_CODES = [
  ['blendSrc', 5, 1],
  ['blendDst', 5, 0],
  ['blendSrcAlpha', 5, 1],
  ['blendDstAlpha', 5, 0],
  ['blendEq', 4, 0],
  ['blendAlphaEq', 4, 0],
] as const;

/** Nothing where the material needs more than the depth pass can do. */
export function depthSurface(effect: Fields, material: Fields): M7011DepthSurface | undefined {
  const pass = firstPass(effect, material._techIdx ?? 0);
  if (!pass) return undefined;
  const changes = fieldsOf(list(material._states)[0]);
  const merged = (part: string): Fields => ({ ...fieldsOf(pass[part]), ...fieldsOf(changes[part]) });
  const depth = merged('depthStencilState');
  const raster = merged('rasterizerState');
  const target = { ...targetOf(pass), ...targetOf(changes) };

  const { depthFunc: compare = 1, depthTest = true, depthWrite = true } = depth;
  const { cullMode: cull = 2 } = raster;
  const isSpecial =
    depth.stencilTestFront || depth.stencilTestBack || raster.depthBiasEnabled || raster.isFrontFaceCCW === false;
  if (isSpecial || !isCode(compare, 7) || !isCode(cull, 2) || (target.blendColorMask ?? 15) !== 15) return undefined;
  const blend = target.blend ? BLEND_CODES.map(([name, , otherwise]) => target[name] ?? otherwise) : undefined;
  if (blend && !blend.every((code, i) => isCode(code, BLEND_CODES[i]![1]))) return undefined;

  const { numbers, value } = propertiesOf(material);
  const isSequence = SEQUENCES.has(effect._name);
  const isCut = effect._name === SCENE_SWITCH || (isSequence && definesOf(material).USE_ALPHA_TEST === true);
  const threshold = [numbers.alphaThreshold, defaultOf(pass, 'alphaThreshold')[0], 0.5].find(isFinite)!;
  return {
    test: !!depthTest,
    write: !!depthWrite,
    compare,
    cull,
    ...(blend && { blend: blend as number[] }),
    cutoff: isCut ? threshold : -1,
    color: (isSequence && colorOf(value('mainColor'))) || WHITE,
  };
}

const targetOf = (state: Fields): Fields => fieldsOf(list(fieldsOf(state.blendState).targets)[0]);

const isCode = (value: unknown, highest: number): value is number =>
  Number.isInteger(value) && (value as number) >= 0 && (value as number) <= highest;
