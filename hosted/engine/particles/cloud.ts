/*
 * Turns the particles of an emitter, or their trails, into one vertex mesh for whichever camera
 * `write` is given. Each write makes room first, lets one of three writers fill in the vertices,
 * then uploads only what is shown. Indices depend on the shape alone, so they are made when room
 * grows and kept between writes, while vertices are written anew.
 */
import { VERTEX, VertexMesh, type Material as Surface, type VertexField } from '../../../engine/index';
import type { M7011Transform } from '../../../v2/src/packages/model/space/transform';
import type { Turning } from '../../../v2/src/packages/model/space/vector';
import {
  countRibbons,
  writeMeshes,
  writeQuads,
  writeRibbons,
  type SolidEmitter,
} from '../../../v2/src/packages/particles';
import { Vec3 } from '../math';
import type { Camera } from '../space/camera';
import type { DrawnPiece } from '../space/mesh';
import { CLEAR, IN_THE_WORLD, type SolidDraw } from '../space/solid';
import type { ParticleLook } from './particle-look';

const CORNERS = [0, 1, 2, 0, 2, 3];
const FIELDS: readonly VertexField[] = [
  { place: VERTEX.a_position, size: 3 },
  { place: VERTEX.a_uv, size: 2 },
  { place: VERTEX.a_color, size: 4 },
];

/** All particles of a system, or all their trails, as one camera sees them: in one mesh. */
export class Cloud implements SolidDraw {
  readonly mesh = new VertexMesh(FIELDS, 0, new Uint32Array());
  readonly material: Surface;
  readonly numbers = IN_THE_WORLD;
  readonly visible = true;
  readonly group = CLEAR;
  readonly middle = new Float64Array(3);
  distance = 0;
  private readonly piece: DrawnPiece | undefined;
  private readonly eye = { p: new Vec3(), q: [0, 0, 0, 1] as Turning };
  /** For how many particles there is room. */
  private room = 0;

  constructor(
    look: ParticleLook,
    private readonly ofTrails = false,
  ) {
    // Trails ignore the look's piece, so they fall back on four corners and six indices apiece.
    this.piece = ofTrails ? undefined : look.piece;
    this.material = ofTrails ? look.trailSurface : look.surface;
  }

  write(emitter: SolidEmitter, local: M7011Transform, camera: Camera): void {
    const { mesh, piece, eye, middle } = this;
    const { p } = emitter.pose;
    middle[0] = p.x;
    middle[1] = p.y;
    middle[2] = p.z;
    // Has to come before the writers, which write straight into the mesh. Trails are counted in
    // ribbons, not in particles.
    this.makeRoom(this.ofTrails ? countRibbons(emitter) : emitter.particles.length);
    camera.standing(eye.p, eye.q);
    const shown = this.ofTrails
      ? writeRibbons(emitter, eye, mesh)
      : piece
        ? writeMeshes(emitter, eye, local, piece, mesh)
        : writeQuads(emitter, eye, local, mesh);
    // Ten squares give 60 indices and 40 vertices; what earlier writes left behind them is not
    // drawn.
    mesh.indexCount = shown * (piece?.indices.length ?? CORNERS.length);
    mesh.upload(shown * this.corners * mesh.stride);
  }

  private get corners(): number {
    return this.piece ? this.piece.points.length / 3 : 4;
  }

  private makeRoom(count: number): void {
    if (count <= this.room) return;
    const { mesh, corners } = this;
    const indices = this.piece?.indices ?? CORNERS;
    // At least doubles, so a slowly growing count seldom reallocates: with room for 100, asking
    // for 101 gives 200, asking for 250 gives 250.
    const room = Math.max(count, this.room * 2);
    mesh.reserve(room * corners, room * indices.length);
    // Starts at the old room and so relies on `reserve` keeping the earlier indices. Square 2 gets
    // 8, 9, 10, 8, 10, 11.
    for (let i = this.room; i < room; i++)
      for (let k = 0; k < indices.length; k++) mesh.indices[i * indices.length + k] = i * corners + indices[k]!;
    mesh.uploadIndices();
    this.room = room;
  }

  destroy(): void {
    this.mesh.destroy();
  }
}
