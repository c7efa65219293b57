import type { Material as Surface } from '../../../engine/index';
import { lookMaterial, particleLook, PLACED } from '../../../models';
import { MESH, type EmitterArt } from '../../../v2/src/packages/particles';
import type { ImageAsset } from '../assets/asset';
import type { Material } from '../space/material';
import type { DrawnPiece, Mesh } from '../space/mesh';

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

  changedBy(changes: Partial<EmitterArt>): ParticleLook {
    return new ParticleLook({ ...this.art, ...changes }, this.picture, this.material, this.mesh, this.trail);
  }

  /** What each particle shows; a square where it is none. */
  get piece(): DrawnPiece | undefined {
    return this.art.render === MESH ? this.mesh?.pieces[0] : undefined;
  }

  get surface(): Surface {
    return (this.made ??= lookMaterial(particleLook(this.material?.particles, this.picture?.texture), PLACED));
  }

  get trailSurface(): Surface {
    return (this.madeForTrails ??= lookMaterial(
      particleLook(this.trail?.particles, this.trail?.particlePicture),
      PLACED,
    ));
  }
}
