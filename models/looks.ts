import { blackTexture, isPremultiplied, Material, type RenderState, type Texture } from '../engine/index';
import type { M7011CoinSurface } from '../v2/src/packages/model/material/coin-surface';
import type { M7011DepthSurface } from '../v2/src/packages/model/material/depth-surface';
import type { M7011OriginalSurface } from '../v2/src/packages/model/material/original-surface';
import type { M7011ParticleMaterialSpec } from '../v2/src/packages/model/material/particle-material';
import { METAL, PARTICLES, PICTURE, PLAIN } from './fragments';
import { surfaceState, type SurfaceCodes } from './surface-state';
import { surfaceShader, type VertexForm } from './vertex-forms';

/** What a package's material comes to, whatever form the vertices have. */
export interface Look {
  /** Of the fragment stage: no other one may have it. */
  readonly name: string;
  readonly fragment: string;
  readonly state: RenderState;
  readonly numbers: Readonly<Record<string, readonly number[]>>;
  readonly textures?: Readonly<Record<string, Texture | undefined>>;
}

/** Loaded pictures by the keys of the samplers that show them. */
export type SurfaceTextures = ReadonlyMap<string, Texture>;

const OPAQUE: SurfaceCodes = { test: true, write: true, compare: 1, cull: 2 };
/** A picture as it is: see `u_tiling` of placed vertices. */
const UNTILED = { u_tiling: [1, 1, 0, 0] };

export const storedPremultiplied = (picture: Texture | undefined): number =>
  !picture || isPremultiplied(picture) ? 1 : 0;

/** A picture in a colour. Without a surface it is opaque. */
export const plainLook = (surface?: M7011DepthSurface, picture?: Texture): Look => ({
  name: 'plain',
  fragment: PLAIN,
  state: surfaceState(surface ?? OPAQUE),
  numbers: {
    ...UNTILED,
    u_scroll: [0, 0],
    mainColor: surface?.color ?? [1, 1, 1, 1],
    alphaThreshold: [surface?.cutoff ?? -1],
    u_opaque: [surface?.blend ? 0 : 1],
    u_vertexColors: [0],
    u_premultiplied: [storedPremultiplied(picture)],
  },
  textures: { [PICTURE]: picture },
});

export interface ParticleSurface extends Pick<M7011ParticleMaterialSpec, 'technique' | 'tint'> {
  readonly surface?: SurfaceCodes;
}
const ADDED: SurfaceCodes = { test: true, write: false, compare: 1, cull: 0, blend: [2, 1, 0, 1, 0, 0] };

const WHOLE = [0, 0, 1, 0, 1, 1, 0, 1];

/** Without a material particles are light that is added. */
export function particleLook(
  { technique, tint, surface = ADDED }: ParticleSurface = { technique: 0, tint: [1, 1, 1, 1] },
  picture?: Texture,
): Look {
  const [left, top, right, rightY, , , below, belowY] = (picture?.uvs ?? WHOLE) as readonly number[];
  return {
    name: 'particles',
    fragment: PARTICLES,
    state: surfaceState(surface),
    numbers: {
      ...UNTILED,
      tintColor: tint,
      u_technique: [technique],
      u_frame: [left!, top!, right! - left!, rightY! - top!],
      u_frameDown: [below! - left!, belowY! - top!],
      u_premultiplied: [storedPremultiplied(picture)],
    },
    textures: { [PICTURE]: picture },
  };
}

export interface MetalPictures {
  readonly picture?: Texture;
  readonly matcap: Texture;
  readonly embossing: Texture;
}

export const metalLook = (
  { glow, time, textureBlend, normalStrength, alpha }: M7011CoinSurface,
  { picture, matcap, embossing }: MetalPictures,
  surface: SurfaceCodes = OPAQUE,
): Look => ({
  name: 'metal',
  fragment: METAL,
  state: surfaceState(surface),
  numbers: { ...UNTILED, u_metal: [glow, time, textureBlend, normalStrength], u_metalAlpha: [alpha] },
  textures: { [PICTURE]: picture, u_matcap: matcap, u_embossing: embossing },
});

/** A surface that the game draws with a program of its own. Pictures that aren't among the given ones are white. */
export const programLook = (
  { shader, fragment, uniforms, textures }: M7011OriginalSurface,
  pictures: SurfaceTextures,
  surface: SurfaceCodes = OPAQUE,
): Look => ({
  // Techniques of one family may have programs of their own.
  name: `${shader}\n${fragment}\n`,
  fragment,
  state: surfaceState(surface),
  numbers: { ...UNTILED, ...Object.fromEntries(uniforms.map(({ name, values }) => [name, values])) },
  textures: Object.fromEntries(
    textures.map(({ name, sampler, fallback }) => [
      name,
      sampler ? pictures.get(sampler.key) : fallback === 'black' ? blackTexture() : undefined,
    ]),
  ),
});

/** A material of its own that looks so, for vertices of that form. */
export function lookMaterial({ name, fragment, state, numbers, textures = {} }: Look, form: VertexForm): Material {
  const material = new Material(surfaceShader(name, fragment, form));
  for (const [number, values] of Object.entries(numbers)) material.set(number, ...values);
  for (const [texture, picture] of Object.entries(textures)) material.setTexture(texture, picture);
  material.state = state;
  return material;
}
