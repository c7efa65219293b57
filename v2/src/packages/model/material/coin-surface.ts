import { requireValue } from '../../../primitives';
import type { AssetRecord } from '../../import-document';
import type { Fields } from '../records';
import { defaultOf, definesOf, firstPass, propertiesOf } from './properties';

/** Polished metal: a picture of what it mirrors, and one of its embossing. */
export interface M7011CoinSurface {
  /** Picture files. */
  readonly matcap: string;
  readonly normalMap: string;
  /** How bright the band of light is, and where it stands. */
  readonly glow: number;
  readonly time: number;
  /** How much the coin's own picture counts. */
  readonly textureBlend: number;
  readonly normalStrength: number;
  readonly alpha: number;
}

const MATERIAL = 'Coin_matcap.material';
const EFFECT = '../bundles/batch2/battle/3d/prefab/coin/shaders/matcap_with_glow_Normal';

/** Nothing for any other material than the coin's. */
export async function readCoinSurface(
  asset: AssetRecord,
  material: Fields,
  effect: Fields,
  imageOf: (id: string) => Promise<string>,
): Promise<M7011CoinSurface | undefined> {
  if (material._name !== MATERIAL) return undefined;
  const pass = firstPass(effect);
  const { numbers } = propertiesOf(material);
  const number = (name: string) => (typeof numbers[name] === 'number' ? numbers[name] : defaultOf(pass, name)[0]);
  const values = {
    glow: number('glowStrength'),
    time: number('time'),
    textureBlend: number('textureBlend'),
    normalStrength: number('normalStrength'),
    alpha: defaultOf(pass, 'mainColor')[3],
  };
  const { USE_NORMAL_MAP: isEmbossed, USE_TEXTURE: hasPicture } = definesOf(material);
  const textureOf = (field: string) => asset.dependencies.find((each) => each.field === field)?.uuid;
  const matcap = textureOf('matcapTexture');
  const normalMap = textureOf('normalMap');
  const sound = effect._name === EFFECT && isEmbossed === true && hasPicture === true && matcap && normalMap;
  requireValue(sound && Object.values(values).every(Number.isFinite), 'M7011_SOURCE_COIN_MATCAP');
  return {
    matcap: await imageOf(matcap),
    normalMap: await imageOf(normalMap),
    ...(values as Record<keyof typeof values, number>),
  };
}
