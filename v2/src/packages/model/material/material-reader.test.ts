/*
 * Writes one picture, one effect and one material into a bundle in memory, reads the material back
 * with MaterialReader and compares what comes out. A case states only how it differs from a plain
 * material, and `read` fills in the rest.
 */
import { expect, test } from 'vitest';
import { BundleWriter, ModelWriter, Packed, type EffectOptions, type MaterialOptions } from '../../write';
import { writtenSource } from '../testing/written-source';
import { MaterialReader } from './material-reader';

interface Written {
  readonly effect?: Partial<EffectOptions>;
  readonly material?: Partial<MaterialOptions>;
  /** Properties that show the picture. */
  readonly pictures?: readonly string[];
}

async function read({ effect, material, pictures = ['mainTexture'] }: Written) {
  const bundle = new BundleWriter('Fish');
  const models = new ModelWriter(bundle);
  const picture = models.texture('skin/texture', bundle.image('skin', new Uint8Array([1])));
  // Three techniques, so that technique 2 exists for the light that is added. What a case gives is
  // spread last and wins.
  const look = models.effect('effect', { name: 'other', techniques: [{}, {}, {}], ...effect });
  // All names share one texture, so a wave's picture comes to the same file as the material's own.
  const textures = Object.fromEntries(pictures.map((name) => [name, picture]));
  const link = models.material('material', { effect: look, textures, ...material });
  // Without a second argument the reader drops waves where vertices have colours, which the last
  // case of the table relies on.
  return new MaterialReader(writtenSource(bundle).source).readMaterial(link.id);
}

const WAVE = '../game/material/effects/wave-mesh';
/**
 * Red is in a colour's lowest byte: 0xff0000ff gives 255, 0, 0, 255 and so [1, 0, 0, 1]. The first
 * number of each list is its kind.
 */
const FLOWING = {
  defines: { HAS_SECOND_UV: true, USE_TILLING_OFFSET: true },
  values: { _waveBaseColor: new Packed([4, 0xff0000ff]), _offset: new Packed([0, 0, 2]) },
  numbers: { _speed: 0.5 },
};
const image = expect.stringMatching(/^Fish\/native.*\.png$/);

test.each<Written & { why: string; found: object }>([
  {
    why: 'a plain one',
    found: { image, useVertexColors: false, scroll: undefined, wave: undefined },
  },
  {
    why: 'colours in its vertices',
    material: { defines: { USE_VERTEX_COLOR: true } },
    found: { useVertexColors: true },
  },
  {
    why: 'light that is added',
    effect: { id: 'a3zQCfCrBCDZJ4uf2rk5u8' },
    material: { technique: 2 },
    found: { blend: 'add' },
  },
  {
    why: 'a picture that runs',
    effect: { name: '../game/material/effects/builtin-unlit-tilingOffset' },
    material: { values: { _offset: new Packed([0, 0.2, -0.1]) } },
    found: { scroll: [0.2, -0.1] },
  },
  {
    why: 'a wave over it',
    effect: { name: WAVE },
    material: FLOWING,
    pictures: ['albedoMap', '_waveTexture'],
    found: { wave: { image, color: [1, 0, 0, 1], offset: [0, 2], speed: 0.5, tiling: 1, alphaTest: false } },
  },
  {
    why: 'a wave or colours in its vertices, not both',
    effect: { name: WAVE },
    material: { ...FLOWING, defines: { ...FLOWING.defines, USE_VERTEX_COLOR: true } },
    pictures: ['albedoMap', '_waveTexture'],
    found: { wave: undefined },
  },
])('a material with $why', async ({ found, ...written }) => {
  expect(await read(written)).toMatchObject(found);
});

test('what has no picture is no material, and a coin has to be complete', async () => {
  expect(await read({ pictures: [] })).toBeUndefined();
  // The name alone makes this material a coin, and its failure rejects the whole read instead of
  // leaving `coinSurface` out.
  await expect(read({ material: { name: 'Coin_matcap.material' } })).rejects.toThrow('M7011_SOURCE_COIN_MATCAP');
});
