import { fail, requireValue } from '../../../primitives';
import type { AssetDocument, OriginalAssetSource } from '../asset-source';
import { pictureFile } from '../picture-file';
import { fieldsOf, list, type Fields } from '../records';
import { firstPass } from './properties';
import { adaptFragment, declaredUniforms, FAMILIES, type SurfaceFamily } from './surface-program';
import { surfaceUniforms, type SurfaceUniform } from './surface-uniforms';

const BILLBOARD = 'particles/builtin-billboard';

/** A material that is drawn by the game's own program. */
export interface M7011OriginalSurface {
  readonly id: string;
  readonly shader: SurfaceFamily;
  readonly fragment: string;
  readonly uniforms: readonly SurfaceUniform[];
  readonly textures: readonly SurfaceTexture[];
}

/** A picture, or a plain one where the material has none. */
export interface SurfaceTexture {
  readonly name: string;
  readonly sampler?: M7011SurfaceSampler;
  readonly fallback?: 'white' | 'black';
}

export interface M7011SurfaceSampler {
  /** The same for the same picture with the same settings: it is loaded once. */
  readonly key: string;
  readonly file: string;
  /** 1 nearest, 2 smooth. */
  readonly filter: number;
  /** 0 repeats, 1 repeats mirrored, 2 ends at its edge. */
  readonly wrapU: number;
  readonly wrapV: number;
  /** 0 none, 1 the nearest, 2 smooth between two. */
  readonly mip: number;
}

/** Whether the surface's program wants normals and the way to the eye. */
export const m7011LitSurface = ({ shader }: M7011OriginalSurface): boolean =>
  shader === 'Rimilight' || shader === 'MozMultiLevelFr';

/** Nothing for effects that aren't one of the game's own. */
export async function readM7011OriginalSurface(
  source: OriginalAssetSource,
  asset: AssetDocument,
  material: Fields,
  effect: Fields,
  bundle?: string,
): Promise<M7011OriginalSurface | undefined> {
  const family = familyOf(effect, material);
  if (!family) return undefined;
  const pass = firstPass(effect, material._techIdx ?? 0) ?? {};
  const program = list(effect.shaders)
    .map(fieldsOf)
    .find(({ name }) => name === pass.program);
  const text = fieldsOf(program?.glsl1).frag;
  const fragment = adaptFragment(family, text) ?? fail(`M7011_SOURCE_WORLD_SHADER:${family}`);
  const properties = Object.entries(fieldsOf(pass.properties)).map(([name, each]) => ({ name, ...fieldsOf(each) }));
  const declared = declaredUniforms(fragment);
  const textures = properties.filter(({ type }: Fields) => type === TEXTURE);
  return {
    id: asset.id,
    shader: family,
    fragment,
    uniforms: surfaceUniforms(properties, material).filter(({ name }) => declared.has(name)),
    textures: await Promise.all(textures.map((each) => readTexture(source, asset, each, bundle))),
  };
}

const TEXTURE = 28;

function familyOf({ _name: effect }: Fields, { _name: material }: Fields): SurfaceFamily | undefined {
  if (effect === BILLBOARD) return material === 'Shadow' ? 'Shadow' : undefined;
  return typeof effect === 'string' && Object.hasOwn(FAMILIES, effect)
    ? FAMILIES[effect as keyof typeof FAMILIES]
    : undefined;
}

async function readTexture(
  source: OriginalAssetSource,
  asset: AssetDocument,
  { name, value: fallback }: { name: string; value?: unknown },
  bundle: string | undefined,
): Promise<SurfaceTexture> {
  const id = asset.dependencies.find(({ field }) => field === name)?.uuid;
  if (!id) {
    const isPlain = fallback === 'white' || fallback === 'black';
    return isPlain ? { name, fallback } : fail(`M7011_SOURCE_WORLD_SHADER_DEFAULT:${name}`);
  }
  return { name, sampler: await readSampler(source, id, name, bundle) };
}

/** Smooth and repeated: a picture is worth more than its settings, which may be missing. */
const PLAIN = '2,2,0,0,0';

/** How a texture asset wants its image to be shown. `name` stands in the failure. */
export async function readSampler(
  source: OriginalAssetSource,
  id: string,
  name: string,
  bundle?: string,
): Promise<M7011SurfaceSampler> {
  const texture = await source.read(id, bundle).catch(() => undefined);
  const { base = PLAIN } = fieldsOf(texture?.fields(texture.instances[0])?.data ?? texture?.instances[0]);
  const [filter = NaN, enlarging, wrapU = NaN, wrapV = NaN, mip = NaN] = String(base).split(',').map(numberIn);
  const isKnown = (filter === 1 || filter === 2) && filter === enlarging && [wrapU, wrapV, mip].every(isMode);
  requireValue(isKnown, `M7011_SOURCE_WORLD_SHADER_SAMPLER:${name}`);
  const file = await pictureFile(source, id, bundle);
  return { key: `${file}|${base}`, file, filter, wrapU, wrapV, mip };
}

const numberIn = (text: string) => (text.trim() ? Number(text) : NaN);
const isMode = (value: number) => value === 0 || value === 1 || value === 2;

/** How a sampler's picture is to be loaded: its colours stay apart from its alpha. */
export interface SurfaceTextureOptions {
  readonly premultiplied: false;
  readonly smooth: boolean;
  readonly wrapU: 'repeat' | 'mirror' | 'clamp';
  readonly wrapV: 'repeat' | 'mirror' | 'clamp';
  readonly mipmaps: 'none' | 'nearest' | 'smooth';
}

const WRAPS = ['repeat', 'mirror', 'clamp'] as const;
const MIPMAPS = ['none', 'nearest', 'smooth'] as const;

export const m7011OriginalTextureOptions = (sampler: M7011SurfaceSampler): SurfaceTextureOptions => ({
  premultiplied: false,
  smooth: sampler.filter === 2 || sampler.mip === 2,
  wrapU: WRAPS[sampler.wrapU]!,
  wrapV: WRAPS[sampler.wrapV]!,
  mipmaps: MIPMAPS[sampler.mip]!,
});
