import { isPremultiplied, Material as Surface, surfaceState, type Texture } from '../../../engine/index';
import type { M7011ParticleMaterialSpec } from '../../../v2/src/packages/model/material/particle-material';
import { MESH, type EmitterArt } from '../../../v2/src/packages/particles';
import type { ImageAsset } from '../assets/asset';
import type { Material } from '../space/material';
import type { DrawnPiece, Mesh } from '../space/mesh';
import { PARTICLES, solidShader } from '../space/shaders';

/** Light that is added. */
const ADDED: M7011ParticleMaterialSpec = {
  technique: 0,
  tint: [1, 1, 1, 1],
  surface: {
    test: true,
    write: false,
    compare: 1,
    cull: 0,
    blend: [2, 1, 0, 1, 0, 0],
    cutoff: -1,
    color: [1, 1, 1, 1],
  },
};

/** What all copies of a particle system share. */
export class ParticleLook {
  private made: Surface | undefined;
  private madeForTrails: Surface | undefined;

  constructor(
    readonly art: EmitterArt,
    private readonly picture: ImageAsset | null = null,
    private readonly material: Material | null = null,
    private readonly mesh: Mesh | null = null,
    /** Of the trails, which have a picture of their own. */
    private readonly trail: Material | null = null,
  ) {}

  /** It never changes, so copies of components take the very object. */
  clone(): this {
    return this;
  }

  with(changes: Partial<EmitterArt>): ParticleLook {
    return new ParticleLook({ ...this.art, ...changes }, this.picture, this.material, this.mesh, this.trail);
  }

  /** What each particle shows; a square where it is none. */
  get piece(): DrawnPiece | undefined {
    return this.art.render === MESH ? this.mesh?.pieces[0] : undefined;
  }

  get surface(): Surface {
    return (this.made ??= surfaceOf(this.material?.particles ?? ADDED, this.picture?.texture));
  }

  get trailSurface(): Surface {
    return (this.madeForTrails ??= surfaceOf(this.trail?.particles ?? ADDED, this.trail?.particlePicture));
  }
}

function surfaceOf({ technique, tint, surface }: M7011ParticleMaterialSpec, picture: Texture | undefined): Surface {
  const made = new Surface(solidShader('particles', PARTICLES))
    .set('tintColor', ...tint)
    .set('u_technique', technique)
    .set('u_premultiplied', !picture || isPremultiplied(picture) ? 1 : 0)
    .set('u_tiling', 1, 1, 0, 0)
    .setTexture('mainTexture', picture);
  made.state = surfaceState(surface);
  return made;
}
