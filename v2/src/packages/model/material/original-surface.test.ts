/*
 * Writes an effect, a material and a texture into a bundle in memory and hands the parsed records
 * straight to readM7011OriginalSurface, without MaterialReader. The program is checked first, then
 * the numbers, then the pictures, so a case that is to fail late has to get the earlier steps
 * right.
 */
import { expect, test } from 'vitest';
import { BundleWriter, ModelWriter, Packed, type MaterialOptions } from '../../write';
import { writtenSource } from '../testing/written-source';
import {
  m7011OriginalTextureOptions,
  readM7011OriginalSurface,
  readSampler,
  type M7011OriginalSurface,
} from './original-surface';

const FOLDER = '../bundles/batch2/battle/3d/meterial/';
/**
 * adaptFragment looks for the `v_uv` and `cc_time` declarations to the letter: without the first
 * it refuses the text, and without the second it declares no clock of its own.
 */
const HEAD = 'precision highp float;\nuniform highp vec4 cc_time;\nvarying vec2 v_uv;\n';

interface Wanted {
  readonly effect: string;
  /**
   * Left out, the effect has no program at all; an empty text is still a program.
   */
  readonly fragment?: string;
  readonly properties?: Record<string, object>;
  readonly material?: Partial<MaterialOptions>;
  /**
   * Filter, enlarging filter, wrap across, wrap down and mipmaps, with commas between.
   */
  readonly settings?: string;
}

async function read({ effect, fragment, properties = {}, material, settings }: Wanted) {
  const bundle = new BundleWriter('batch2');
  const models = new ModelWriter(bundle);
  const image = bundle.image('shine', new Uint8Array([1]));
  // Settings are stored as raw text, which lets a case hold a combination that readSampler
  // refuses.
  const shine = settings
    ? bundle.data('shine/texture', 'cc.Texture2D', { base: settings }, { id: `${image.id}@6c48a` })
    : models.texture('shine/texture', image, { wrap: 'repeat', mipmaps: true });
  const made = models.effect('effect', {
    name: effect,
    techniques: [{ program: 'main', properties } as never],
    programs: fragment === undefined ? {} : { main: fragment },
  });
  // The picture is linked in each case, but it is read only where the effect declares a property
  // `shine` of type 28.
  const link = models.material('material', { effect: made, textures: { shine }, ...material });
  const { source } = writtenSource(bundle);
  const [asset, effectAsset] = await Promise.all([source.read(link.id), source.read(made.id)]);
  const fieldsOf = (each: typeof asset) => each.fields(each.instances[0])!.data;
  return readM7011OriginalSurface(source, asset, fieldsOf(asset), fieldsOf(effectAsset), 'batch2');
}

test('a surface takes its numbers from effect and material, and its pictures with their settings', async () => {
  const surface = (await read({
    effect: `${FOLDER}FleetingLight/FleetingLight`,
    fragment: `${HEAD}uniform vec4 glow; uniform vec2 flow; uniform float power; uniform mediump float exact;
uniform sampler2D shine, night; void main() { gl_FragColor = glow * cc_time.x; }`,
    properties: {
      glow: { type: 16, value: [1, 1, 1, 1], linear: true },
      flow: { type: 14, value: [3, 4] },
      flowY: { type: 13, value: [0], handleInfo: ['flow', 1] },
      flowX: { type: 13, value: [0], handleInfo: ['flow', 0] },
      power: { type: 13, value: [2] },
      exact: { type: 13, value: [2] },
      shine: { type: 28, value: 'white' },
      night: { type: 28, value: 'black' },
    },
    material: { numbers: { power: 5, flowY: 9 }, values: { glow: new Packed([4, 0x80ff8000]) } },
  })) as M7011OriginalSurface;
  // Green is 0x80, so 128 / 255 = 0.502, and squared 0.252 because `glow` is linear; alpha stays
  // unsquared. `flowY` lays its 9 over the second place of [3, 4], while `flowX`, which the
  // material doesn't set, leaves the 3 alone. `exact` drops out because it is declared with a
  // precision.
  expect(surface.uniforms).toEqual([
    { name: 'glow', values: [0, expect.closeTo(0.252, 3), 1, 128 / 255] },
    { name: 'flow', values: [3, 9] },
    { name: 'power', values: [5] },
  ]);
  expect(surface.fragment).toContain('uniform float u_M7011SurfaceTime;');
  expect(surface.fragment).not.toContain('cc_time');
  const [shine, night] = surface.textures;
  // The material links only `shine`, so `night` keeps the plain colour that its effect names.
  expect(night).toEqual({ name: 'night', fallback: 'black' });
  expect(shine).toMatchObject({ name: 'shine', sampler: { filter: 2, wrapU: 0, wrapV: 0, mip: 2 } });
  expect(m7011OriginalTextureOptions(shine!.sampler!)).toEqual({
    premultiplied: false,
    smooth: true,
    wrapU: 'repeat',
    wrapV: 'repeat',
    mipmaps: 'smooth',
  });
});

test('a shadow has a program of its own, and other billboards have none', async () => {
  const billboard = {
    effect: 'particles/builtin-billboard',
    properties: { tintColor: { type: 16, value: [1, 1, 1, 1] } },
  };
  // The material's name picks the shadow, whose program is built in, so the empty text doesn't
  // matter. `tintColor` stays because that program declares it.
  const shadow = await read({ ...billboard, fragment: '', material: { name: 'Shadow' } });
  expect(shadow).toMatchObject({ shader: 'Shadow', uniforms: [{ name: 'tintColor' }] });
  expect(await read({ ...billboard, fragment: HEAD })).toBeUndefined();
  expect(await read({ effect: 'builtin-unlit', fragment: HEAD })).toBeUndefined();
});

const LIGHT = `${FOLDER}LightBeam/LightBeam`;

// The ramp case fails at the first of the ramps, as the bare head holds none. The part has two
// numbers from place 3 on, and 3 + 2 is more than the whole's 4. The last settings differ in their
// first two numbers, 2 and 1, which have to be equal.
test.each<Wanted & { why: string; code: string }>([
  { why: 'no program', effect: LIGHT, code: 'M7011_SOURCE_WORLD_SHADER:LightBeam' },
  {
    why: 'an unknown ramp',
    effect: `${FOLDER}ParticleShader/ParticleShader`,
    fragment: HEAD,
    code: 'M7011_SOURCE_PARTICLE_RAMP:smoothstep(1.0, 1.0 - maskSoftness, d)',
  },
  {
    why: 'a number that is none',
    effect: LIGHT,
    fragment: HEAD,
    properties: { glow: { type: 13, value: [] } },
    code: 'M7011_SOURCE_WORLD_SHADER_UNIFORM:glow',
  },
  {
    why: 'a part beyond its whole',
    effect: LIGHT,
    fragment: HEAD,
    properties: {
      whole: { type: 16, value: [1, 1, 1, 1] },
      part: { type: 14, value: [0, 0], handleInfo: ['whole', 3] },
    },
    material: { values: { part: new Packed([0, 1, 1]) } },
    code: 'M7011_SOURCE_WORLD_SHADER_HANDLE:part',
  },
  {
    why: 'a grey picture',
    effect: LIGHT,
    fragment: HEAD,
    properties: { mask: { type: 28, value: 'grey' } },
    code: 'M7011_SOURCE_WORLD_SHADER_DEFAULT:mask',
  },
  {
    why: 'a picture that is smooth one way',
    effect: LIGHT,
    fragment: HEAD,
    properties: { shine: { type: 28, value: 'white' } },
    settings: '2,1,0,0,0',
    code: 'M7011_SOURCE_WORLD_SHADER_SAMPLER:shine',
  },
])('a surface with $why is refused', async ({ code, ...wanted }) => {
  // `toThrow` looks for the code within the message, so the name after the colon has to match too.
  await expect(read(wanted)).rejects.toThrow(code);
});

test('a picture whose settings can’t be read is smooth and repeats', async () => {
  const bundle = new BundleWriter('batch2');
  const image = bundle.image('shine', new Uint8Array([1]));
  // No texture was written under this id, so the settings fall back to `2,2,0,0,0`, while the file
  // is still found.
  const sampler = await readSampler(writtenSource(bundle).source, `${image.id}@6c48a`, 'shine');
  expect(sampler).toMatchObject({ filter: 2, wrapU: 0, wrapV: 0, mip: 0, file: expect.stringMatching(/\.png$/) });
});
