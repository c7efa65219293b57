/*
 * Takes the settings of moving and tiled pictures out of a material's records. readWave and
 * readScroll give undefined unless the effect has the name they look for, while readTiling goes by
 * the property alone. Vector properties arrive as lists that begin with a kind: pairOf steps over
 * it, readTiling checks it.
 */
import { KINDS } from '../../kinds';
import type { AssetRecord } from '../../import-document';
import { isFinite, list, type Fields } from '../records';
import { colorOf, definesOf, propertiesOf, type Rgba } from './properties';

/** A second picture that runs over the first. */
export interface M7011WaveSurface {
  readonly image: string;
  readonly color: Rgba;
  /** Where it runs to. */
  readonly offset: readonly [number, number];
  readonly speed: number;
  readonly tiling: number;
  readonly alphaTest: boolean;
}

const WAVE_EFFECT = '../game/material/effects/wave-mesh';
const SCROLL_EFFECT = '../game/material/effects/builtin-unlit-tilingOffset';

export async function readWave(
  asset: AssetRecord,
  material: Fields,
  effect: Fields,
  imageOf: (id: string) => Promise<string>,
  inColor = false,
): Promise<M7011WaveSurface | undefined> {
  const defines = definesOf(material);
  // Vertex colours rule a wave out unless the caller passes inColor.
  if (effect._name !== WAVE_EFFECT || (defines.USE_VERTEX_COLOR === true && !inColor)) return undefined;
  const { numbers, value } = propertiesOf(material);
  const color = colorOf(value('_waveBaseColor'));
  const texture = asset.dependencies.find(({ field }) => field === '_waveTexture')?.uuid;
  // Both defines, the picture and the colour are needed. This comes before imageOf, so a material
  // that is turned down never asks for its picture.
  if (!defines.HAS_SECOND_UV || !defines.USE_TILLING_OFFSET || !texture || !color) return undefined;
  const { _speed: speed, _tilling: tiling } = numbers;
  return {
    image: await imageOf(texture),
    color,
    offset: pairOf(value('_offset')) ?? [1, 0],
    speed: isFinite(speed) ? speed : 0.1,
    tiling: isFinite(tiling) ? tiling : 1,
    alphaTest: defines.USE_ALPHA_TEST === true,
  };
}

/** How far the picture's coordinates run in a second. */
export const readScroll = (material: Fields, effect: Fields): readonly [number, number] | undefined =>
  effect._name === SCROLL_EFFECT ? pairOf(propertiesOf(material).value('_offset')) : undefined;

/**
 * [kind, 3, 4] gives [3, 4]. A list of any other length gives undefined, which readWave replaces
 * with [1, 0].
 */
function pairOf(value: unknown): readonly [number, number] | undefined {
  const [, x, y] = list(value);
  return list(value).length === 3 && isFinite(x) && isFinite(y) ? [x, y] : undefined;
}

export function readTiling(material: Fields): readonly number[] | undefined {
  const [kind, ...numbers] = list(propertiesOf(material).value('tilingOffset'));
  return kind === KINDS.vec4 && numbers.length === 4 && numbers.every(isFinite) ? numbers : undefined;
}
