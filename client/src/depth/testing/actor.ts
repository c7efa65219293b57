/*
 * Stands a model in the depth pass for tests: the constructor registers its parts under one node,
 * and each pose writes their vertices for the camera and uploads them with the value that the
 * writer returns.
 */
import { SceneNode, type Texture } from '../../../../engine/index';
import type { SurfaceTextures } from '../../../../models';
import type { M7011Model, Point3 } from '../../../../v2/src/packages/model';
import { writeM7011Body } from '../body-vertices';
import type { M7011DepthTarget, M7011DepthWorld } from '../depth-world';

/** A model that stands in the depth pass, posed as rooms do it. */
export class TinyActor {
  readonly node = new SceneNode();
  readonly targets: (M7011DepthTarget | undefined)[];
  /**
   * Read along with yaw and scale while vertices are written, so a change shows only after the
   * next `pose`.
   */
  position: Point3 = { x: 0, y: 0, z: 0 };
  yaw = 0;
  scale = 1;

  constructor(
    private readonly world: M7011DepthWorld,
    private readonly model: M7011Model,
    picture: Texture,
    backdrop = false,
    originalTextures: SurfaceTextures = new Map(),
  ) {
    this.targets = model.parts.map((part) => {
      const { image, coinSurface: coin } = part;
      // A coin's three files all get the same picture.
      const files = coin ? [image, coin.matcap, coin.normalMap] : [image];
      const textures = new Map(files.map((file) => [file, picture]));
      return world.add(this.node, part, textures, originalTextures, backdrop);
    });
  }

  pose(age = 0): void {
    this.model.parts.forEach((part, i) => {
      const target = this.targets[i];
      const { skin } = part;
      const frame = skin?.frame(age) ?? 0;
      // For a part without a target the argument isn't evaluated either, so nothing is written.
      target?.upload(writeM7011Body(target, this.world.camera, this, part, skin?.points(frame), skin?.normals(frame)));
    });
  }
}
