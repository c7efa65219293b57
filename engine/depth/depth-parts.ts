import type { SceneNode } from '../node/node';
import type { Texture } from '../texture';
import { FORGET_DEPTH, type MeshDraw, type SharedNumbers } from './draw-meshes';
import type { Material } from './material';
import type { VertexMesh } from './vertex-mesh';

/** Where a draw comes among others. */
export interface DrawPlace {
  /** Lower ones are drawn first. */
  readonly group: number;
  /** Within a group the farthest is drawn first; equally far ones as they came. */
  readonly distance: number;
}

export const byPlace = (one: DrawPlace, other: DrawPlace): number =>
  one.group - other.group || other.distance - one.distance;

/** A mesh of a pass. It is seen where its owner is, and goes with it. */
export interface DepthPart extends MeshDraw, DrawPlace {
  readonly mesh: VertexMesh;
  /** Others may show the mesh too: it stays when the part goes. */
  readonly sharesMesh?: boolean;
  readonly owner: SceneNode;
  /** Those below 0 are a backdrop: they hide nothing, however near they are. */
  readonly group: number;
  distance: number;
  material: Material;
  numbers?: SharedNumbers;
  textures?: ReadonlyMap<string, Texture>;
  mirrored?: boolean;
  /** Whether its vertices are to be seen at all. */
  shown: boolean;
  /** Whether they were in the last frame. */
  visible: boolean;
}

/** The meshes that hide each other in one pass, and the order in which they are drawn. */
export class DepthParts<Part extends DepthPart = DepthPart> {
  /** For a `DepthTarget` or a `MeshLayer`: always the same list. */
  readonly draws: (Part | typeof FORGET_DEPTH)[] = [];
  private readonly parts = new Set<Part>();
  private readonly seen: Part[] = [];

  get all(): ReadonlySet<Part> {
    return this.parts;
  }

  /** It is seen once its vertices are written and `shown` is set. */
  add(given: Omit<Part, 'distance' | 'shown' | 'visible'>): Part {
    const part = Object.assign(given, { distance: 0, shown: false, visible: false }) as unknown as Part;
    this.parts.add(part);
    return part;
  }

  remove(part: Part): void {
    if (this.parts.delete(part) && !part.sharesMesh) part.mesh.destroy();
  }

  /** Once a frame, before they are painted. Gives how many are to be seen; a condition may leave out more of them. */
  arrange(condition?: (part: Part) => boolean): number {
    const { draws, seen, parts } = this;
    draws.length = seen.length = 0;
    for (const part of parts) {
      if (part.owner.destroyed) this.remove(part);
      else if ((part.visible = part.shown && isSeen(part.owner) && (condition?.(part) ?? true))) seen.push(part);
    }
    let isBehind = false;
    for (const part of seen.sort(byPlace)) {
      if (isBehind && part.group >= 0) draws.push(FORGET_DEPTH);
      isBehind = part.group < 0;
      draws.push(part);
    }
    return seen.length;
  }

  destroy(): void {
    for (const part of this.parts) this.remove(part);
    this.draws.length = this.seen.length = 0;
  }
}

/** Whether neither the node nor one above it is hidden. */
export function isSeen(node: SceneNode): boolean {
  for (let each: SceneNode | undefined = node; each; each = each.parent) if (!each.visible) return false;
  return true;
}
