/*
 * Makes the materials of the depth pass and shares one between wishes that come to the same key. A
 * wish is turned into a string, looked up, and built only when nothing is kept under it. The
 * viewport goes into what is built but not into the key, so a pass that moves to the stage needs a
 * new instance.
 */
import type { Material, Texture } from '../../../engine/index';
import type { SurfaceTextures } from '../../../models';
import type { M7011DepthSurface, M7011MeshPart, M7011ParticleMaterialSpec } from '../../../v2/src/packages/model';
import {
  createM7011CoinMaterial,
  createM7011DepthMaterial,
  createM7011OriginalMaterial,
  m7011DepthParticleMaterial,
  type MeshViewport,
} from './materials/mesh-materials';

/** What a part is drawn with. Parts that want the same share one material. */
export interface MaterialWish {
  readonly surface: M7011DepthSurface;
  readonly picture: Texture;
  readonly coin?: Coin;
  readonly particle?: M7011ParticleMaterialSpec;
  readonly original?: M7011MeshPart['originalSurface'];
  readonly originalTextures?: SurfaceTextures;
}

export interface Coin {
  readonly surface: NonNullable<M7011MeshPart['coinSurface']>;
  readonly matcap: Texture;
  readonly normalMap: Texture;
}

/** What a coin's material needs; nothing where some of it isn't there. */
export function coinOf(part: M7011MeshPart, textures: ReadonlyMap<string, Texture>): Coin | undefined {
  const { coinSurface: surface, normals, tangents } = part;
  const matcap = surface && textures.get(surface.matcap);
  const normalMap = surface && textures.get(surface.normalMap);
  return normals && tangents && matcap && normalMap ? { surface, matcap, normalMap } : undefined;
}

export class DepthMaterials {
  private readonly known = new Map<string, Material>();
  private readonly numbers = new Map<Texture, number>();

  /** With a viewport they draw straight onto the stage. */
  constructor(readonly viewport?: MeshViewport) {}

  get(wish: MaterialWish): Material {
    const { surface, picture, coin, particle, original } = wish;
    // What is left out turns into null and keeps its place: a bare surface with the first picture
    // gives [surface,null,null,null,1]. Textures go in as numbers, since the key has to tell them
    // apart by identity.
    const key = JSON.stringify([
      surface,
      coin && [coin.surface, this.numberOf(coin.matcap), this.numberOf(coin.normalMap)],
      particle && [particle.technique, particle.tint],
      original?.id,
      this.numberOf(picture),
    ]);
    let material = this.known.get(key);
    // If making throws, nothing is kept, and the next equal wish tries again.
    if (!material) this.known.set(key, (material = this.make(wish)));
    return material;
  }

  private make({ surface, picture, coin, particle, original, originalTextures }: MaterialWish): Material {
    const { viewport } = this;
    // A coin goes before a particle, and a particle before an original surface. With none of them
    // this stays undefined.
    const custom = coin
      ? createM7011CoinMaterial(coin.surface, coin.matcap, coin.normalMap, viewport)
      : particle
        ? m7011DepthParticleMaterial(particle, picture, viewport)
        : original && createM7011OriginalMaterial(original, originalTextures ?? new Map(), viewport);
    return createM7011DepthMaterial(surface, custom, picture, viewport);
  }

  private numberOf(texture: Texture): number {
    // The size is read before the entry is added, so the first texture gets 1 and the second 2.
    const known = this.numbers.get(texture) ?? this.numbers.size + 1;
    this.numbers.set(texture, known);
    return known;
  }
}
