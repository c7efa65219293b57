import { applyInto, type M7011Transform } from '../model/space/transform';
import { fromAxes, uprightAxes } from '../model/space/upright';
import { rotateInto, turnInto, type Point3, type Quaternion, type Turning } from '../model/space/vector';
import { LYING, STRETCHED } from './emitter-art';
import type { SolidEmitter, SolidParticle } from './solid-emitter';

/** Who looks at the particles. */
export interface Eye {
  readonly p: Point3;
  readonly q: Quaternion;
}

/** The vertices to write: each begins with x, y, z, u, v, and red, green, blue and alpha from 0 to 1. */
export interface Vertices {
  readonly vertices: Float32Array;
  readonly stride: number;
}

/** A mesh that every particle shows. */
export interface ParticleMesh {
  readonly points: ArrayLike<number>;
  readonly uvs: ArrayLike<number>;
}

/** Corners with the picture's coordinates: two triangles, 0 1 2 and 0 2 3. */
const CORNERS = [
  { x: -0.5, y: 0.5, u: 0, v: 0 },
  { x: 0.5, y: 0.5, u: 1, v: 0 },
  { x: 0.5, y: -0.5, u: 1, v: 1 },
  { x: -0.5, y: -0.5, u: 0, v: 1 },
] as const;

const center = new Float64Array(3);
const size = new Float64Array(3);
const at = new Float64Array(3);
const along = new Float64Array(3);
const across = new Float64Array(3);
const axes = new Float64Array(9);
const turn: Turning = [0, 0, 0, 1];
const WHOLE = { columns: 1, rows: 1, cycles: 1 };
/** The part of the picture that a particle shows: its corner, and its sides. */
const tile = { u: 0, v: 0, width: 1, height: 1 };

/** Writes a quad of four vertices for each particle that can be seen, and gives their number. */
export function writeQuads(emitter: SolidEmitter, eye: Eye, local: M7011Transform, to: Vertices): number {
  const { art, particles } = emitter;
  let quads = 0;
  for (const particle of particles) {
    if (!(particle.color[3]! > 0)) continue;
    measure(emitter, particle, local);
    if (art.render === STRETCHED) stretch(emitter, particle, eye);
    for (let i = 0; i < 4; i++) {
      const { x, y, u, v } = CORNERS[i]!;
      if (art.render === STRETCHED) {
        const side = Math.abs(x) * Math.sign(y);
        for (let axis = 0; axis < 3; axis++) at[axis] = center[axis]! + across[axis]! * side - along[axis]! * (x + 0.5);
      } else {
        rotateInto(x * size[0]!, y * size[1]!, 0, particle.rotation, at);
        if (art.render === LYING) {
          const up = -at[2]!;
          at[2] = at[1]!;
          at[1] = up;
        } else rotateInto(at[0]!, at[1]!, at[2]!, eye.q, at);
        for (let axis = 0; axis < 3; axis++) at[axis]! += center[axis]!;
      }
      write(to, quads * 4 + i, particle, u, v);
    }
    quads++;
  }
  return quads;
}

const FACES_CAMERA = 2;
const STANDS_AS_NODE = 1;

/** Writes the mesh once for each particle that can be seen, and gives their number. */
export function writeMeshes(
  emitter: SolidEmitter,
  eye: Eye,
  local: M7011Transform,
  { points, uvs }: ParticleMesh,
  to: Vertices,
): number {
  const { art, particles, pose } = emitter;
  const count = points.length / 3;
  let shown = 0;
  uprightAxes(eye.q, axes);
  for (const particle of particles) {
    if (!(particle.color[3]! > 0)) continue;
    measure(emitter, particle, local);
    const facing = art.align === FACES_CAMERA;
    if (!facing) turnInto(art.align === STANDS_AS_NODE ? local.q : pose.q, particle.rotation, turn);
    for (let i = 0; i < count; i++) {
      const [x, y, z] = [points[i * 3]! * size[0]!, points[i * 3 + 1]! * size[1]!, points[i * 3 + 2]! * size[2]!];
      rotateInto(x, y, z, facing ? particle.rotation : turn, at);
      if (facing) fromAxes(axes, at[0]!, at[1]!, at[2]!, at);
      for (let axis = 0; axis < 3; axis++) at[axis]! += center[axis]!;
      write(to, shown * count + i, particle, uvs[i * 2]!, uvs[i * 2 + 1]!);
    }
    shown++;
  }
  return shown;
}

/** Where a particle is in the world, how large, and which picture it shows. */
function measure({ art, pose }: SolidEmitter, particle: SolidParticle, local: M7011Transform): void {
  const { position } = particle;
  if (art.worldSimulation) center.set(position);
  else applyInto(position[0]!, position[1]!, position[2]!, pose, center);
  const { s } = art.worldScale ? pose : local;
  size[0] = particle.size[0]! * s.x;
  size[1] = particle.size[1]! * s.y;
  size[2] = particle.size[2]! * s.z;
  const { columns, rows, cycles } = art.atlas ?? WHOLE;
  const count = columns * rows;
  const share = art.atlas?.frame(particle.age / particle.life, particle.share) ?? 0;
  const frame = cycles * (share + particle.tile / count);
  const index = Math.floor((frame - Math.floor(frame)) * count);
  tile.width = 1 / columns;
  tile.height = 1 / rows;
  tile.u = (index % columns) / columns;
  tile.v = Math.floor(index / columns) / rows;
}

/** The sides of a quad that lies along the particle's way and shows the eye its face. */
function stretch({ art, pose }: SolidEmitter, { direction }: SolidParticle, eye: Eye): void {
  along.set(direction);
  if (!art.worldSimulation) {
    const { q, s } = pose;
    rotateInto(direction[0]! * s.x, direction[1]! * s.y, direction[2]! * s.z, q, along);
  }
  const [x, y, z] = [center[0]! - eye.p.x, center[1]! - eye.p.y, center[2]! - eye.p.z];
  across[0] = y * along[2]! - z * along[1]!;
  across[1] = z * along[0]! - x * along[2]!;
  across[2] = x * along[1]! - y * along[0]!;
  const width = size[0]! / (Math.hypot(across[0], across[1], across[2]) || 1);
  const speed = Math.hypot(along[0]!, along[1]!, along[2]!);
  const length = art.velocityScale + (speed && (art.lengthScale * size[1]!) / speed);
  for (let i = 0; i < 3; i++) {
    across[i]! *= width;
    along[i]! *= length;
  }
}

function write({ vertices, stride }: Vertices, index: number, { color }: SolidParticle, u: number, v: number): void {
  const place = index * stride;
  vertices[place] = at[0]!;
  vertices[place + 1] = at[1]!;
  vertices[place + 2] = at[2]!;
  vertices[place + 3] = tile.u + u * tile.width;
  vertices[place + 4] = tile.v + v * tile.height;
  for (let i = 0; i < 4; i++) vertices[place + 5 + i] = color[i]! / 255;
}
