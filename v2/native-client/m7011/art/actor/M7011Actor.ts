import {
  writeM7011Body,
  type DepthLayer,
  type M7011DepthTarget,
  type M7011DepthWorld,
} from '../../../../../client/src/depth';
import { perfBegin, perfCount, perfEnd } from '../../../../../client/src/shared/Perf';
import { SceneNode } from '../../../../../engine/index';
import type {
  M7011Camera,
  M7011MeshPart,
  M7011Model,
  M7011Skin,
  Matrix4,
  Point3,
} from '../../../../src/packages/model';
import { M7011FallbackMesh, type ModelPictures } from './M7011FallbackMesh';

/** What an actor takes from the room's art. */
export interface ActorArt extends ModelPictures {
  readonly camera: M7011Camera;
}

interface Row {
  part: M7011MeshPart;
  /** In the depth pass, if that has taken the part. */
  readonly shared: M7011DepthTarget | undefined;
  /** Without it. */
  own?: M7011FallbackMesh | undefined;
  /** When a part that couldn't be drawn is tried again. */
  retryAt: number;
}

/** What the picture was made from. */
interface Shown {
  readonly position: Point3;
  readonly yaw: number;
  readonly scale: number;
  readonly frame: number;
  readonly view: number;
  readonly isShared: boolean;
}

const RETRY_MS = 5000;

/** A 3D model of the room in its place. It is drawn anew only when that changes its picture. */
export class M7011Actor {
  readonly node = new SceneNode('actor');
  private rows: readonly Row[] = [];
  private skin: M7011Skin | undefined;
  private shown: Shown | undefined;

  constructor(
    private readonly art: ActorArt,
    model: M7011Model,
    private readonly world?: M7011DepthWorld,
    private readonly backdrop = false,
    private readonly layer?: DepthLayer,
  ) {
    this.node.input = 'off';
    this.setModel(model);
  }

  /** Parts that look as they did before go on as they are: a fish that changes its clip costs nothing. */
  setModel({ parts }: M7011Model): void {
    const { rows, art, world, node, backdrop, layer } = this;
    for (const row of rows.slice(parts.length)) release(row);
    this.rows = parts.map((part, i): Row => {
      const old = rows[i];
      if (old && looksAlike(old.part, part)) {
        old.part = part;
        return old;
      }
      if (old) release(old);
      return { part, shared: world?.add(node, part, art.textures, art.sourceTextures, backdrop, layer), retryAt: 0 };
    });
    this.skin = parts.find(({ skin }) => skin)?.skin;
    this.shown = undefined;
  }

  /** From a bone's space into the model's at an age of its clip; nothing where it has no such bone. */
  attachment(ageMs: number, path: string): Matrix4 | undefined {
    return this.skin?.attachment(this.skin.frame(ageMs), path);
  }

  /** Turned by degrees about the upright axis. */
  pose(position: Point3, yaw: number, ageMs = 0, scale = 1): void {
    const start = perfBegin();
    const { camera } = this.art;
    const now = performance.now();
    const isShared = this.world?.available ?? false;
    const frame = this.skin?.frame(ageMs) ?? -1;
    for (const row of this.rows) {
      row.own?.time(now);
      if (row.retryAt && now >= row.retryAt) {
        row.retryAt = 0;
        this.shown = undefined;
      }
    }
    const { x, y, z } = position;
    const next: Shown = { position: { x, y, z }, yaw, scale, frame, view: camera.revision, isShared };
    if (!this.shown || !isSame(this.shown, next)) {
      perfCount('m11.pose.rebuild');
      this.shown = next;
      for (const row of this.rows) this.draw(row, next, now);
    }
    perfEnd('m11.pose', start);
  }

  dispose(): void {
    for (const row of this.rows) release(row);
    this.node.destroy();
  }

  private draw(row: Row, place: Shown, now: number): void {
    const { part, shared } = row;
    const { camera } = this.art;
    const target = place.isShared && shared ? shared : this.ownTarget(row, now);
    if (target === shared) row.own?.hide();
    if (!target) return;
    const frame = Math.max(0, place.frame);
    const points = this.carried(part, frame) ?? part.skin?.points(frame);
    target.upload(writeM7011Body(target, camera, place, part, points, part.skin?.normals(frame)));
  }

  private ownTarget(row: Row, now: number): M7011FallbackMesh | undefined {
    if (row.own || row.retryAt) return row.own;
    try {
      row.own = new M7011FallbackMesh(this.node, this.art.camera, row.part, this.art);
    } catch (error) {
      row.retryAt = now + RETRY_MS;
      console.warn('M7011 source fallback mesh unavailable', error);
    }
    return row.own;
  }

  /** Where a part is that hangs on a bone. */
  private carried({ attachment }: M7011MeshPart, frame: number): Float32Array | undefined {
    const m = attachment && this.skin?.attachment(frame, attachment.path);
    if (!m) return undefined;
    const { points } = attachment;
    const out = new Float32Array(points.length);
    for (let i = 0; i < points.length; i += 3) {
      const [x, y, z] = [points[i]!, points[i + 1]!, points[i + 2]!];
      for (let row = 0; row < 3; row++) out[i + row] = m[row]! * x + m[row + 4]! * y + m[row + 8]! * z + m[row + 12]!;
    }
    return out;
  }
}

function release({ shared, own }: Row): void {
  shared?.dispose();
  own?.dispose();
}

const looksAlike = (one: M7011MeshPart, other: M7011MeshPart): boolean =>
  one.geometry !== undefined &&
  one.geometry === other.geometry &&
  one.image === other.image &&
  one.surface === other.surface &&
  one.originalSurface?.id === other.originalSurface?.id;

const isSame = (one: Shown, other: Shown): boolean =>
  one.position.x === other.position.x &&
  one.position.y === other.position.y &&
  one.position.z === other.position.z &&
  one.yaw === other.yaw &&
  one.scale === other.scale &&
  one.frame === other.frame &&
  one.view === other.view &&
  one.isShared === other.isShared;
