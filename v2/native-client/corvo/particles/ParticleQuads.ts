import { SceneNode, type Texture } from '../../../../engine/index';
import { corvoCameraZ } from '../../../src/mirror-corvo/geometry';
import { flatLight, type ParticleColor } from '../../../src/mirror-corvo/particles/color';
import type { Vector3 } from '../../../src/mirror-corvo/source';
import type { CorvoDepthParticles, CorvoDepthWorld, CorvoShaderMode } from '../model/CorvoDepthWorld';
import { isBeforeEye, seenPoint } from '../model/space';

/** What particles are drawn with. */
export interface ParticleLook {
  readonly texture: Texture;
  /** Added to what is behind it. */
  readonly isLight: boolean;
  readonly mode?: CorvoShaderMode;
}

/** Corners are told in this order: top-left, top-right, bottom-right, bottom-left. */
const WHOLE = [0, 0, 1, 0, 1, 1, 0, 1];
const CORNERS = [0, 1, 2, 2, 3, 0];
const FLAT_INDICES = Uint16Array.from(CORNERS);

/** The part of a picture that shows one of its frames, which lie in rows. */
export function frameCorners(frame: number, columns: number, rows: number): number[] {
  const [left, top] = [frame % columns, Math.floor(frame / columns)];
  return WHOLE.map((share, i) => (i % 2 === 0 ? (left + share) / columns : (top + share) / rows));
}

/**
 * Particles that share a picture, drawn anew in every frame: one mesh of the depth layer, or flat triangles in a node of their
 * own where that isn't there. Points are those of the room, with y upwards.
 */
export class ParticleQuads {
  private readonly node: SceneNode;
  private inDepth: CorvoDepthParticles | undefined;
  private count = 0;
  private nearest = -Infinity;

  constructor(
    owner: SceneNode,
    private readonly look: ParticleLook,
    private readonly depth: CorvoDepthWorld | undefined,
  ) {
    this.node = owner.add(new SceneNode('particles'));
  }

  begin(): void {
    this.count = 0;
    this.nearest = -Infinity;
    this.node.draw.clear();
    const { texture, isLight, mode } = this.look;
    if (this.depth?.available) this.inDepth ??= this.depth.addParticles(this.node, texture, isLight, mode);
    else this.inDepth = undefined;
  }

  add(
    corners: readonly [Vector3, Vector3, Vector3, Vector3],
    color: ParticleColor,
    uvs: readonly number[] = WHOLE,
  ): void {
    if (this.inDepth) this.write(this.inDepth, corners, color, uvs);
    else this.draw(corners, color, uvs);
  }

  /** A square that faces the viewer, turned by degrees. */
  square({ x, y, z }: Vector3, size: number, color: ParticleColor, degrees = 0, uvs?: readonly number[]): void {
    const angle = (degrees * Math.PI) / 180;
    const [cos, sin] = [(Math.cos(angle) * size) / 2, (Math.sin(angle) * size) / 2];
    const corner = (a: number, b: number) => ({ x: x + a * cos - b * sin, y: y + a * sin + b * cos, z });
    if (isBeforeEye({ x, y, z })) this.add([corner(-1, 1), corner(1, 1), corner(1, -1), corner(-1, -1)], color, uvs);
  }

  /** All are written: they are seen in this frame. */
  end(): void {
    if (!this.inDepth || this.count === 0) return;
    const { mesh } = this.inDepth;
    mesh.indexCount = this.count * 6;
    mesh.uploadIndices(mesh.indexCount);
    this.inDepth.show(corvoCameraZ - this.nearest);
  }

  private write(
    { mesh }: CorvoDepthParticles,
    corners: readonly Vector3[],
    color: ParticleColor,
    uvs: readonly number[],
  ): void {
    const first = this.count * 4;
    mesh.reserve(first + 4, (this.count + 1) * 6);
    for (let i = 0; i < 4; i++) {
      const { x, y, z } = corners[i]!;
      const at = (first + i) * mesh.stride;
      this.depth!.clip(x, y, z, mesh.vertices, at);
      mesh.vertices[at + 4] = uvs[i * 2]!;
      mesh.vertices[at + 5] = uvs[i * 2 + 1]!;
      mesh.vertices.set(color, at + 6);
    }
    for (let i = 0; i < 6; i++) mesh.indices[this.count * 6 + i] = first + CORNERS[i]!;
    this.count += 1;
    this.nearest = Math.max(this.nearest, corners[0]!.z);
  }

  private draw(corners: readonly Vector3[], color: ParticleColor, uvs: readonly number[]): void {
    const points = new Float32Array(8);
    corners.forEach((corner, i) => {
      const { x, y } = seenPoint(corner);
      points.set([x, y], i * 2);
    });
    this.node.draw.triangles(this.look.texture, points, Float32Array.from(uvs), FLAT_INDICES, {
      ...flatLight(color),
      blend: this.look.isLight ? 'add' : 'normal',
    });
  }
}
