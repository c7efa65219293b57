import { SceneNode, type Texture } from '../../../../engine/index';
import {
  m7011AimWorld,
  type M7011Camera,
  type M7011MeshPart,
  type M7011Model,
  type Point3,
} from '../../../../v2/src/packages/model';
import type { M7011DepthTarget, M7011DepthWorld } from '../depth-world';
import type { SurfaceTextures } from '../materials/surface-material';

const ORIGIN = { x: 0, y: 0, z: 0 };

const vectorAt = (from: Float32Array, index: number, width: number, scale = 1): Point3 => ({
  x: from[index * width]! * scale,
  y: from[index * width + 1]! * scale,
  z: from[index * width + 2]! * scale,
});

/** A model that stands in the depth pass, posed as rooms do it. */
export class TinyActor {
  readonly node = new SceneNode();
  readonly targets: (M7011DepthTarget | undefined)[];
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
      const files = coin ? [image, coin.matcap, coin.normalMap] : [image];
      const textures = new Map(files.map((file) => [file, picture]));
      return world.add(this.node, part, textures, originalTextures, backdrop);
    });
  }

  pose(age = 0): void {
    const { camera } = this.world;
    this.targets.forEach((target, i) => {
      const part = this.model.parts[i]!;
      const posed = part.skin ? part.skin.points(part.skin.frame(age)) : part.points;
      if (target) this.write(target, posed, part, camera);
    });
  }

  private write(
    { vertices, stride, upload }: M7011DepthTarget,
    points: Float32Array,
    { normals, tangents }: M7011MeshPart,
    camera: M7011Camera,
  ): void {
    let depth = 0;
    for (let i = 0; i * 3 < points.length; i++) {
      const at = m7011AimWorld(this.position, vectorAt(points, i, 3, this.scale), this.yaw);
      const start = i * stride;
      depth += camera.clipInto(at.x, at.y, at.z, vertices, start);
      const turned = (from: Float32Array, width: number) => m7011AimWorld(ORIGIN, vectorAt(from, i, width), this.yaw);
      const put = ({ x, y, z }: Point3, offset: number) => vertices.set([x, y, z], start + offset);
      if (stride === 9) put(at, 6);
      if (stride === 12) {
        const { x, y, z } = camera.eyeVector(at);
        put(turned(normals!, 3), 6);
        put({ x: -x, y: -y, z: -z }, 9);
      }
      if (stride === 13) {
        put(camera.viewDirection(turned(normals!, 3)), 6);
        put(camera.viewDirection(turned(tangents!, 4)), 9);
        vertices[start + 12] = tangents![i * 4 + 3]!;
      }
    }
    upload(depth / (points.length / 3));
  }
}
