import { FlatTriangles, SceneNode, type Material, type Texture } from '../../../engine/index';
import {
  m7011AimWorld,
  sampleM7011Curve,
  type M7011Camera,
  type M7011MeshPart,
  type M7011NetArt,
  type Point3,
} from '../../../v2/src/packages/model';
import type { M7011DepthTarget, M7011DepthWorld } from './depth-world';
import { updateM7011DepthParticle } from './particle-vertices';

/** One part of a net, in the depth pass or else as triangles in the stage's plane. */
interface NetPart {
  /** Where its vertices lie in the world: a net stays where it was cast. */
  readonly points: readonly Point3[];
  readonly pointOf: (index: number) => Point3;
  readonly uvs: Float32Array;
  /** The same within the tile that is shown. */
  readonly tile: Float32Array;
  readonly target?: M7011DepthTarget;
  readonly indices: Uint16Array;
  /** Where the camera shows its vertices. */
  readonly screen: Float32Array;
  /** Whether it sees them all. */
  inView: boolean;
}

/** A net at the place that a shot has hit. */
export class M7011Net {
  readonly node = new SceneNode('M7011Net');
  private readonly center: Point3;
  private readonly parts: readonly NetPart[];
  private readonly color = new Float32Array([1, 1, 1, 1]);
  private readonly flat: FlatTriangles;
  /** Of the camera, when the flat triangles were placed. */
  private revision = -1;

  /** `material` is for flat triangles; without a depth pass there are no others. */
  constructor(
    private readonly art: M7011NetArt<Texture>,
    point: Point3,
    yaw: number,
    material: Material,
    private readonly depth?: M7011DepthWorld,
  ) {
    this.node.input = 'off';
    this.center = m7011AimWorld(point, art.offset, yaw);
    this.parts = art.parts.map((part) => this.makePart(part, yaw));
    this.flat = new FlatTriangles(this.node, material);
  }

  /** Once a frame; the node is gone when the net's life is over. Takes the milliseconds since the hit. */
  draw(camera: M7011Camera, elapsed: number): void {
    const { art, parts, color } = this;
    const progress = elapsed / art.life;
    if (progress >= 1) return this.node.destroy();
    const isShared = this.depth?.available ?? false;
    const needsFlat = !isShared || parts.some(({ target }) => !target);
    if (needsFlat && camera.revision !== this.revision) this.project(camera);

    const tiles = art.columns * art.rows;
    const frame = art.cycles * ((sampleM7011Curve(art.frameCurve, progress) ?? 0) + art.startFrame / tiles);
    const tile = Math.floor((frame - Math.floor(frame)) * tiles);
    color[3] = sampleM7011Curve(art.alpha, progress) ?? 1;
    this.flat.clear();
    for (const part of parts) {
      this.showTile(part, tile % art.columns, Math.floor(tile / art.columns));
      if (isShared && part.target)
        updateM7011DepthParticle(part.target, camera, part.tile, part.pointOf, color, this.center);
      else if (part.inView) this.flat.add(part.screen, part.tile, part.indices, color);
    }
  }

  private makePart(part: M7011MeshPart, yaw: number): NetPart {
    const { art, center, depth, node } = this;
    const count = part.points.length / 3;
    const points = Array.from({ length: count }, (_, i) => {
      const [x = 0, y = 0, z = 0] = part.points.subarray(i * 3, i * 3 + 3);
      return m7011AimWorld(center, { x: x * art.size, y: y * art.size, z }, yaw);
    });
    return {
      points,
      pointOf: (i) => points[i]!,
      uvs: part.uvs,
      tile: new Float32Array(part.uvs.length),
      target: depth?.addParticle(node, part, art.texture, art.material),
      indices: part.indices,
      screen: new Float32Array(count * 2),
      inView: false,
    };
  }

  private showTile({ uvs, tile }: NetPart, column: number, row: number): void {
    const { columns, rows } = this.art;
    for (let i = 0; i < uvs.length; i += 2) {
      tile[i] = (uvs[i]! + column) / columns;
      tile[i + 1] = (uvs[i + 1]! + row) / rows;
    }
  }

  private project(camera: M7011Camera): void {
    this.revision = camera.revision;
    const at = [0, 0, 0];
    for (const part of this.parts) {
      part.inView = part.points.every(({ x, y, z }, i) => {
        const depth = camera.projectInto(x, y, z, at);
        part.screen[i * 2] = at[0]!;
        part.screen[i * 2 + 1] = at[1]!;
        return depth > 0;
      });
    }
  }
}
