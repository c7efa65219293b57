/*
 * Takes particles that were written as world vertices into one shared buffer and puts them on
 * screen in one of two ways. When a depth world is available and grants a target, the vertices are
 * turned into clip space and uploaded there; else each particle is projected and added as flat
 * triangles. All sheets share the buffer, so a caller must ask for room, write, and show, before
 * the next sheet does the same.
 */
import {
  m7011ImpactMaterial,
  quadIndices,
  type M7011DepthTarget,
  type M7011DepthWorld,
  type M7011ParticleQuads,
} from '../../../../../client/src/depth';
import { FlatTriangles, type SceneNode } from '../../../../../engine/index';
import type { M7011Camera, M7011MeshPart } from '../../../../src/packages/model';
import type { Vertices } from '../../../../src/packages/particles';
import type { ParticleLook } from './emitter-art';

/** Who looks at particles. Only the depth pass needs more of a camera. */
export type ParticleEye = Pick<M7011Camera, 'position' | 'rotation' | 'projectInto'>;

/** What one particle is drawn as. */
interface Piece {
  /**
   * Vertices of one particle; the indices count from that particle's own first vertex.
   */
  readonly vertices: number;
  readonly indices: Uint16Array;
}

const QUAD: Piece = { vertices: 4, indices: quadIndices(1) };
/** x, y, z, u, v, red, green, blue, alpha. */
const STRIDE = 9;
/**
 * Keeps the vertex numbers of a full sheet within the 16 bits of its indices.
 */
const MOST_VERTICES = 65535;

/** All particles are written here first, in the world. */
const written = { vertices: new Float32Array(4096 * STRIDE), stride: STRIDE };

/** Room for so many vertices. */
export function writable(count: number): Vertices {
  // Growing doubles the request: 5000 vertices need 45000 floats, more than the first 36864, so
  // 90000 are made. What was written before is not carried over, and an array taken from an
  // earlier call may no longer be the one in use, so ask for room first and write after.
  if (written.vertices.length < count * STRIDE) written.vertices = new Float32Array(count * 2 * STRIDE);
  return written;
}

/**
 * Scratch for one projected vertex, overwritten by each projection.
 */
const point = [0, 0, 0];

/** Draws particles of one picture: among the 3D models where that can be done, else as triangles on their node. */
export class ParticleSheet {
  private readonly piece: Piece;
  private readonly most: number;
  private readonly flat: FlatTriangles;
  private target:
    | { readonly vertices: Float32Array; readonly stride: number; show(depth: number, count: number): void }
    | undefined;
  private readonly screen: Float32Array;
  private readonly uvs: Float32Array;
  private readonly colors: Float32Array;

  constructor(
    private readonly node: SceneNode,
    private readonly look: ParticleLook,
    most: number,
    private readonly world: M7011DepthWorld | undefined,
    private readonly mesh?: M7011MeshPart,
  ) {
    this.piece = mesh ? { vertices: mesh.points.length / 3, indices: mesh.indices } : QUAD;
    // At least 1, and no more than the vertex limit allows: 16383 quads, or 655 copies of a mesh
    // with 100 vertices.
    this.most = Math.max(1, Math.min(Math.ceil(most), Math.floor(MOST_VERTICES / this.piece.vertices)));
    this.flat = new FlatTriangles(node, m7011ImpactMaterial(look.material, look.texture));
    // These three hold a single particle and are filled anew for each one in the flat way.
    this.screen = new Float32Array(this.piece.vertices * 2);
    this.uvs = new Float32Array(this.piece.vertices * 2);
    this.colors = new Float32Array(this.piece.vertices * 4);
  }

  /** Shows the first so many that have been written; of too many the last ones. They lie together at one depth. */
  show(eye: ParticleEye, count: number, middle: { readonly x: number; readonly y: number; readonly z: number }): void {
    // Cleared in both ways, so triangles of an earlier flat frame don't stay when the depth world
    // takes over.
    this.flat.clear();
    const first = Math.max(0, count - this.most);
    // A target is asked for only once there is something to show, and then kept. If none is
    // granted, this frame is drawn flat and the next one asks again. With a target and a count of
    // 0 the code still goes on, so that the last particles are taken away.
    const target = this.world?.available ? (this.target ??= count ? this.enter(this.world) : undefined) : undefined;
    if (!this.world || !target) return this.showFlat(eye, first, count);
    const { camera } = this.world;
    const { vertices, stride } = target;
    const size = this.piece.vertices;
    for (let i = 0; i < (count - first) * size; i++) {
      // Reading starts at the first particle kept, writing at 0: with 120 quads and room for 100,
      // `first` is 20 and the first read is at float 80 * 9 = 720.
      const from = (first * size + i) * STRIDE;
      const to = i * stride;
      const { vertices: source } = written;
      camera.clipInto(source[from]!, source[from + 1]!, source[from + 2]!, vertices, to);
      // Picture coordinates and colour, six values, go behind the four places left for the clip
      // position.
      for (let value = 0; value < 6; value++) vertices[to + 4 + value] = source[from + 3 + value]!;
    }
    target.show(-camera.viewZ(middle.x, middle.y, middle.z), count - first);
  }

  private showFlat(eye: ParticleEye, first: number, count: number): void {
    const { piece, screen, uvs, colors } = this;
    const { vertices } = written;
    for (let shown = first; shown < count; shown++) {
      let isSeen = true;
      for (let i = 0; i < piece.vertices && isSeen; i++) {
        const at = (shown * piece.vertices + i) * STRIDE;
        // One vertex that doesn't project to more than 0 drops the whole particle. The loop then
        // stops with the arrays half filled, which does no harm as they are not added.
        isSeen = eye.projectInto(vertices[at]!, vertices[at + 1]!, vertices[at + 2]!, point) > 0;
        screen[i * 2] = point[0]!;
        screen[i * 2 + 1] = point[1]!;
        uvs[i * 2] = vertices[at + 3]!;
        uvs[i * 2 + 1] = vertices[at + 4]!;
        for (let channel = 0; channel < 4; channel++) colors[i * 4 + channel] = vertices[at + 5 + channel]!;
      }
      if (isSeen) this.flat.add(screen, uvs, piece.indices, colors);
    }
  }

  private enter(world: M7011DepthWorld): ParticleSheet['target'] {
    const { node, look, most, mesh } = this;
    if (!mesh) return quadTarget(world.addParticleQuads(node, most, look.texture, look.material));
    return meshTarget(world.addParticle(node, copies(mesh, most), look.texture, look.material), this.piece.vertices);
  }
}

/**
 * `upload` is handed on as a bare function and called on this new object, so it must not depend on
 * `this` being the quads.
 */
const quadTarget = (quads: M7011ParticleQuads | undefined) =>
  quads && { vertices: quads.vertices, stride: quads.stride, show: quads.upload };

/**
 * The index list always covers the full number of copies, so a smaller count has to be made
 * visible through the vertices. This remembers the last count to know which copies to blank.
 */
function meshTarget(target: M7011DepthTarget | undefined, piece: number) {
  if (!target) return undefined;
  const { vertices, stride } = target;
  let before = 0;
  return {
    vertices,
    stride,
    show(depth: number, count: number) {
      // Those that are gone shrink to nothing.
      if (count < before) vertices.fill(0, count * piece * stride, before * piece * stride);
      before = count;
      if (count) target.upload(depth);
      else target.hide();
    },
  };
}

/** So many of a mesh in one, to be drawn at once. */
function copies(part: M7011MeshPart, count: number): M7011MeshPart {
  const size = part.points.length / 3;
  // Each copy's indices are moved on by the vertices before it: index 5 in copy 2 of a 24-vertex
  // mesh becomes 53. The points and picture coordinates start as zeros, since show writes the real
  // values into the target.
  const indices = new Uint16Array(part.indices.length * count);
  for (let copy = 0; copy < count; copy++) {
    for (let i = 0; i < part.indices.length; i++)
      indices[copy * part.indices.length + i] = part.indices[i]! + copy * size;
  }
  return {
    ...part,
    points: new Float32Array(part.points.length * count),
    uvs: new Float32Array(part.uvs.length * count),
    indices,
  };
}
