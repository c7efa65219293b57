/*
 * Draws one model at a pose in the room, frame after frame. Each draw picks the parts of the role,
 * asks the depth layer for a surface for each, and writes clipped corners into its mesh; where it
 * gets none, it projects the corners itself and draws triangles sorted by depth on its own node.
 * Both ways share the node, the choice of texture and the loop in place that moves corners from
 * the model into the room. Surfaces and flat buffers are kept by part, so they are made once and
 * refilled afterwards.
 */
import { perfBegin, perfEnd } from '../../../../client/src/shared/Perf';
import { SceneNode } from '../../../../engine/index';
import { corvoCameraZ } from '../../../src/mirror-corvo/geometry';
import type { CorvoPose } from '../../../src/mirror-corvo/world/pose';
import type { CorvoDepthSurface, CorvoDepthWorld } from './CorvoDepthWorld';
import type { CorvoModel, CorvoModelPart } from './CorvoOriginalModels';
import { seenPoint, turned } from './space';

/** How a fish is drawn in a frame. */
export interface CorvoModelLook {
  readonly scale: number;
  /** Since the beginning of what it does. */
  readonly seconds: number;
  readonly role?: string;
  readonly hit?: boolean;
  /** It can't be caught now. */
  readonly banned?: boolean;
}

const HIT_TINT = '#ff7878';
const BANNED_ALPHA = 50 / 255;
/**
 * One unit in front of the eye, the greatest z at which a corner is projected flat.
 */
const NEAREST = corvoCameraZ - 1;

interface FlatPart {
  /** Where the corners are seen from the node. */
  readonly points: Float32Array;
  /**
   * The corners' z in the room, not limited to NEAREST, so that farthestFirst can tell what lies
   * behind it.
   */
  readonly depths: Float32Array;
}

/** Shows a model in the room: among all others in the depth layer, or as flat triangles of its own node. */
export class CorvoModelProjection {
  readonly node = new SceneNode('corvo-model');
  private readonly surfaces = new Map<CorvoModelPart, CorvoDepthSurface>();
  private readonly flat = new Map<CorvoModelPart, FlatPart>();

  /** Without the depth layer it always draws flat: what flies above the pond does. */
  constructor(
    readonly model: CorvoModel,
    private readonly depthWorld?: CorvoDepthWorld,
  ) {
    this.node.input = 'off';
  }

  /** Seconds; 0 for what the fish can't do. */
  duration(role: string): number {
    return this.model.durations.get(role) ?? 0;
  }

  /** Where fire leaves the dragon's mouth. Its axes are as long as the flame is large. */
  fireMount({ position, ...axes }: CorvoPose, scale: number, seconds: number, role: string): CorvoPose | undefined {
    const { variants, fireMounts } = this.model;
    // Idle steps in only for a role without a variant. A role that has one but no mount gives
    // undefined.
    const mount = fireMounts.get(variants.has(role) ? role : 'idle')?.(seconds);
    if (!mount) return undefined;
    // The matrix holds its axes from 0, 4 and 8 and its origin from 12, three numbers each.
    // Scaling all of them makes the flame grow with the fish.
    const column = (at: number) => turned(axes, mount[at]! * scale, mount[at + 1]! * scale, mount[at + 2]! * scale);
    const { x, y, z } = column(12);
    return {
      position: { x: position.x + x, y: position.y + y, z: position.z + z },
      right: column(0),
      up: column(4),
      forward: column(8),
    };
  }

  /**
   * With the depth layer this belongs between its beginFrame and its paint: beginFrame hides all
   * parts, and only those shown again are painted.
   */
  draw(pose: CorvoPose, look: CorvoModelLook): void {
    const begin = perfBegin();
    this.paint(pose, look);
    perfEnd('corvo.model.draw', begin);
  }

  private paint(pose: CorvoPose, look: CorvoModelLook): void {
    const { model, node } = this;
    const { role = 'idle', hit = false, banned = false } = look;
    // An unknown role is drawn as idle. Without idle too there are no parts, and the node is only
    // moved and emptied.
    const parts = model.variants.get(role) ?? model.variants.get('idle') ?? [];
    const bannedTexture = banned ? model.bannedTexture : undefined;
    // A banned fish fades to about 0.2 only if the model has no banned picture. A hit keeps it
    // opaque so that the tint is seen.
    const alpha = banned && !bannedTexture && !hit ? BANNED_ALPHA : 1;
    const center = seenPoint(pose.position);
    // The node's z keeps tenths of a unit: 3.14 becomes 31.
    node.at(center.x, center.y).z = Math.round(pose.position.z * 10);
    // Must come before the loop, since each flat part adds its triangles. It also removes those of
    // the last frame once the depth layer takes over.
    node.draw.clear();
    for (const part of parts) {
      const texture = bannedTexture ?? part.texture;
      const surface = this.surfaceOf(part);
      if (surface) {
        const { mesh } = surface;
        place(part.positions(look.seconds), look.scale, pose, (i, x, y, z) =>
          this.depthWorld!.clip(x, y, z, mesh.vertices, i * mesh.stride),
        );
        // Uploads the corners just written, so it has to follow place. One distance, that of the
        // fish's position, stands for all its parts.
        surface.show(corvoCameraZ - pose.position.z, texture, hit, alpha);
      } else this.drawFlat(part, pose, look, center, { texture, alpha, tint: hit ? HIT_TINT : '#ffffff' });
    }
  }

  private surfaceOf(part: CorvoModelPart): CorvoDepthSurface | undefined {
    // Asked for each part in every frame, as the layer can appear with its first resize or switch
    // itself off later. Known surfaces are then passed over.
    if (!this.depthWorld?.available) return undefined;
    const known = this.surfaces.get(part) ?? this.depthWorld.add(this.node, part.uv, part.triangles);
    if (known) this.surfaces.set(part, known);
    return known;
  }

  private drawFlat(
    part: CorvoModelPart,
    pose: CorvoPose,
    { seconds, scale }: CorvoModelLook,
    center: { readonly x: number; readonly y: number },
    { texture, alpha, tint }: { texture: CorvoModelPart['texture']; alpha: number; tint: string },
  ): void {
    const corners = part.uv.length / 2;
    const flat = this.flat.get(part) ?? {
      points: new Float32Array(corners * 2),
      depths: new Float32Array(corners),
    };
    this.flat.set(part, flat);
    const { points, depths } = flat;
    place(part.positions(seconds), scale, pose, (i, x, y, z) => {
      // Corners nearer than NEAREST are projected as if they lay there, so a triangle that reaches
      // past the eye can still be drawn.
      const seen = seenPoint({ x, y, z: Math.min(z, NEAREST) });
      points[i * 2] = seen.x - center.x;
      points[i * 2 + 1] = seen.y - center.y;
      depths[i] = z;
    });
    const indices = farthestFirst(part.triangles, depths);
    if (indices.length > 0) this.node.draw.triangles(texture, points, part.uv, indices, { alpha, tint });
  }

  dispose(): void {
    for (const surface of this.surfaces.values()) surface.dispose();
    this.surfaces.clear();
    this.node.destroy();
  }
}

/** Sets a model's corners into the room. */
function place(
  corners: Float32Array,
  scale: number,
  { position, right, up, forward }: CorvoPose,
  visit: (index: number, x: number, y: number, z: number) => void,
): void {
  // Three numbers make a corner: each is scaled, then carried along right, up and forward from the
  // position. Axes longer than 1 would enlarge the model further.
  for (let i = 0; i < corners.length; i += 3) {
    const a = corners[i]! * scale;
    const b = corners[i + 1]! * scale;
    const c = corners[i + 2]! * scale;
    visit(
      i / 3,
      position.x + a * right.x + b * up.x + c * forward.x,
      position.y + a * right.y + b * up.y + c * forward.y,
      position.z + a * right.z + b * up.z + c * forward.z,
    );
  }
}

/** The triangles that aren't behind the eye. */
function farthestFirst(triangles: Uint16Array, depths: Float32Array): Uint16Array {
  const seen: { readonly at: number; readonly depth: number }[] = [];
  for (let at = 0; at < triangles.length; at += 3) {
    const [a, b, c] = [depths[triangles[at]!]!, depths[triangles[at + 1]!]!, depths[triangles[at + 2]!]!];
    // One corner beyond NEAREST is enough to keep a triangle. The sum orders triangles just as
    // their mean depth would, without the division.
    if (Math.min(a, b, c) < NEAREST) seen.push({ at, depth: a + b + c });
  }
  // Since z runs towards the viewer, the smallest sum is the farthest: -30 is drawn before 12,
  // which then covers it.
  seen.sort((one, other) => one.depth - other.depth);
  return Uint16Array.from(seen.flatMap(({ at }) => [triangles[at]!, triangles[at + 1]!, triangles[at + 2]!]));
}
