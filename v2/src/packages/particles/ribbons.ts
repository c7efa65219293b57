/*
 * Builds the ribbons that trail behind particles, as quads turned towards the eye. For each
 * particle the stored points, oldest first, are joined by its present position if it has moved on,
 * and every point gets a direction, then a sideways offset, then its vertices. These stages hand
 * their results on through the module's shared arrays, so their order matters and each point
 * overwrites the one before. The quad number is passed from ribbon to ribbon, which packs them all
 * without gaps into one buffer.
 */
import { applyInto } from '../model/space/transform';
import type { Eye, Vertices } from './quads';
import type { SolidEmitter, SolidParticle } from './solid-emitter';
import type { TrailArt, TrailPoint } from './trail';

/** A turn that is sharper than 100 degrees. */
const SHARP = Math.cos((100 * Math.PI) / 180);
/**
 * A particle nearer than this to its last stored point adds no head, as a quad of no length has no
 * direction.
 */
const STANDS = 1e-6;

/** How many quads the trails may take now. */
export function countRibbons({ particles }: SolidEmitter): number {
  // With the head added, n stored points make n quads at most; without it, one fewer. A buffer of
  // this many quads is always enough.
  let quads = 0;
  for (const { trail } of particles) quads += trail?.points.length ?? 0;
  return quads;
}

/**
 * Stands in for the particle's present position and is reused for every ribbon, so it must not be
 * kept in a trail.
 */
const head: TrailPoint = { x: 0, y: 0, z: 0, age: 0, reverse: false };
const at = new Float64Array(3);
const tangent = new Float64Array(3);
const before = new Float64Array(3);
const side = new Float64Array(3);
const base = [0, 0, 0, 0];
const tint = [0, 0, 0, 0];

/** Writes a ribbon of quads behind each particle, and gives their number. */
export function writeRibbons(emitter: SolidEmitter, eye: Eye, to: Vertices): number {
  const { trail } = emitter.art;
  let quads = 0;
  if (trail) for (const particle of emitter.particles) quads = writeRibbon(emitter, trail, particle, eye, to, quads);
  return quads;
}

function writeRibbon(
  { art, pose, clock }: SolidEmitter,
  trail: TrailArt,
  particle: SolidParticle,
  eye: Eye,
  to: Vertices,
  first: number,
): number {
  const stored = particle.trail?.points ?? [];
  const last = stored.at(-1);
  if (!last) return first;
  const { position } = particle;
  if (art.worldSimulation) at.set(position);
  else applyInto(position[0]!, position[1]!, position[2]!, pose, at);
  head.x = at[0]!;
  head.y = at[1]!;
  head.z = at[2]!;
  const isMoving = Math.hypot(head.x - last.x, head.y - last.y, head.z - last.z) > STANDS;
  const count = stored.length + (isMoving ? 1 : 0);
  if (count < 2) return first;
  trail.overTime(particle.age / particle.life, 1, base);
  const life = trail.life(clock, 1);
  // The index just past the stored points gives the head.
  const pointAt = (i: number) => stored[i] ?? head;
  for (let k = 0; k < count; k++) {
    const point = pointAt(k);
    lean(
      pointAt(Math.max(k - 1, 0)),
      point,
      pointAt(Math.min(k + 1, count - 1)),
      isMoving && k === stored.length - 1 && k > 0,
    );
    if (k > 0) {
      const turn = tangent[0]! * before[0]! + tangent[1]! * before[1]! + tangent[2]! * before[2]!;
      // Flips the flag of the point before at a sharp turn and otherwise carries it on. When the
      // direction turns back, the sideways offset swaps sides too; the negative half width swaps
      // it again, so the ribbon's edges don't cross.
      point.reverse = turn < SHARP !== pointAt(k - 1).reverse;
    }
    // Has to follow the comparison, because the next point measures its turn against this one.
    before.set(tangent);
    const half = (trail.width(point === head ? 0 : point.age / life, 1) / 2) * (point.reverse ? -1 : 1);
    stand(point, eye, half);
    // From 1 at the oldest point to 0 at the head: four stored points and a head give 1, 0.75,
    // 0.5, 0.25 and 0.
    const u = 1 - k / stored.length;
    trail.along(u, 1, tint);
    const own = point === head ? particle.color : base;
    // Multiplies two colours of 0 to 255 and leaves 0 to 1 for the vertices: 128 by 128 gives 64,
    // then about 0.25.
    for (let i = 0; i < 4; i++) tint[i] = Math.floor((tint[i]! * own[i]!) / 255) / 255;
    // Each point ends one quad and begins the next.
    if (k > 0) writeEdge(to, (first + k - 1) * 4 + 2, point, u, true);
    // With three points, the middle one writes vertices 2 and 3 of the first quad and 0 and 1 of
    // the second.
    if (k < count - 1) writeEdge(to, (first + k) * 4, point, u, false);
  }
  return first + count - 1;
}

/** The ribbon's direction at a point. Where the particle has just turned, both ways count alike. */
function lean(from: TrailPoint, point: TrailPoint, to: TrailPoint, isFresh: boolean): void {
  // The stretch to the head may be tiny. With 10 units behind along x and 0.1 ahead along y, a
  // plain difference would hardly show the turn; adding unit lengths gives 45 degrees.
  if (isFresh) {
    const ahead = Math.hypot(to.x - point.x, to.y - point.y, to.z - point.z) || 1;
    const behind = Math.hypot(point.x - from.x, point.y - from.y, point.z - from.z) || 1;
    tangent[0] = (to.x - point.x) / ahead + (point.x - from.x) / behind;
    tangent[1] = (to.y - point.y) / ahead + (point.y - from.y) / behind;
    tangent[2] = (to.z - point.z) / ahead + (point.z - from.z) / behind;
  } else {
    tangent[0] = to.x - from.x;
    tangent[1] = to.y - from.y;
    tangent[2] = to.z - from.z;
  }
  const length = Math.hypot(tangent[0], tangent[1], tangent[2]) || 1;
  for (let i = 0; i < 3; i++) tangent[i]! /= length;
}

/** Lays the ribbon so that the eye sees its face. */
function stand({ x, y, z }: TrailPoint, { p }: Eye, half: number): void {
  const [toX, toY, toZ] = [x - p.x, y - p.y, z - p.z];
  side[0] = toY * tangent[2]! - toZ * tangent[1]!;
  side[1] = toZ * tangent[0]! - toX * tangent[2]!;
  side[2] = toX * tangent[1]! - toY * tangent[0]!;
  // Seen exactly end on, the cross product is zero and the ribbon has no width there.
  const by = half / (Math.hypot(side[0], side[1], side[2]) || 1);
  for (let i = 0; i < 3; i++) side[i]! *= by;
}

/** Both vertices of a quad at one point: its first edge comes before the second, or after it at the quad's end. */
function writeEdge({ vertices, stride }: Vertices, index: number, { x, y, z }: TrailPoint, u: number, isEnd: boolean) {
  for (let i = 0; i < 2; i++) {
    // The end edge runs backwards, so v goes 0, 1, 1, 0 and the four vertices follow the quad's
    // outline.
    const v = isEnd ? 1 - i : i;
    const by = v * 2 - 1;
    const place = (index + i) * stride;
    vertices[place] = x + side[0]! * by;
    vertices[place + 1] = y + side[1]! * by;
    vertices[place + 2] = z + side[2]! * by;
    vertices[place + 3] = u;
    vertices[place + 4] = v;
    for (let channel = 0; channel < 4; channel++) vertices[place + 5 + channel] = tint[channel]!;
  }
}
