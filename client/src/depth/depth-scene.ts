import { VertexMesh, type Material, type MeshDraw, type SceneNode, type SharedNumbers } from '../../../engine/index';
import { SURFACE_TIME } from '../../../v2/src/packages/model';
import type { DepthMaterials } from './depth-materials';
import { quadIndices } from './depth-mesh';
import { m7011LayerShown, type DepthLayer } from './layers';
import { LAYOUTS } from './vertex-layouts';

/** Drawn in this order. Only transparent parts are sorted, the farthest first; backdrops never hide anything. */
export type DepthGroup = 'backdrop' | 'opaque' | 'transparent';

/** A part's material among those given. The pass asks anew when it moves to the stage. */
export type MaterialChoice = (materials: DepthMaterials) => Material;

/** One part in the depth pass. */
export interface DepthDraw {
  readonly mesh: VertexMesh;
  /** The part is seen where its owner is, and goes with it. */
  readonly owner: SceneNode;
  readonly group: DepthGroup;
  readonly layer: DepthLayer | undefined;
  readonly materialFrom: MaterialChoice;
  material: Material;
  /** Not a number while nothing is to be seen. */
  depth: number;
  visible: boolean;
}

/** All parts of the pass, and the order in which they are drawn next. */
export class DepthScene {
  /** In their order; the very list is read by whatever draws. */
  readonly draws: MeshDraw[] = [];
  readonly shared: SharedNumbers;
  readonly parts = new Set<DepthDraw>();
  readonly sorted: DepthDraw[] = [];
  private readonly opaque: DepthDraw[] = [];
  private readonly time = new Float32Array(1);
  private readonly back = backPlane();
  /** A plane at the very back, which sets the depth back. */
  private clearing!: MeshDraw;

  constructor() {
    this.shared = new Map([[SURFACE_TIME, this.time]]);
  }

  /** Must run before anything is drawn, and again when the materials change. */
  dress(materials: DepthMaterials): void {
    for (const draw of this.parts) draw.material = draw.materialFrom(materials);
    this.clearing = { mesh: this.back, material: materials.get({}), visible: true };
  }

  remove(draw: DepthDraw): void {
    this.parts.delete(draw);
    draw.mesh.destroy();
  }

  /** Puts all that is to be seen in its order. */
  arrange(now: number): void {
    const { draws, opaque, sorted, parts, clearing } = this;
    this.time[0] = now / 1000;
    draws.length = opaque.length = sorted.length = 0;
    draws.push(clearing);
    for (const draw of parts) {
      if (draw.owner.destroyed) {
        this.remove(draw);
        continue;
      }
      draw.visible = Number.isFinite(draw.depth) && m7011LayerShown(draw.layer) && m7011OwnerVisible(draw.owner);
      if (!draw.visible) continue;
      if (draw.group === 'backdrop') draws.push(draw);
      else (draw.group === 'opaque' ? opaque : sorted).push(draw);
    }
    // Without a backdrop the depth is as it was set.
    if (draws.length > 1) draws.push(clearing);
    for (const draw of opaque) draws.push(draw);
    for (const draw of sorted.sort(byDepth)) draws.push(draw);
  }

  dispose(): void {
    for (const draw of this.parts) this.remove(draw);
    this.back.destroy();
    this.draws.length = this.opaque.length = this.sorted.length = 0;
  }
}

/** Whether neither the node nor one above it is hidden. */
export function m7011OwnerVisible(node: SceneNode): boolean {
  for (let each: SceneNode | undefined = node; each; each = each.parent) if (!each.visible) return false;
  return true;
}

const byDepth = (one: DepthDraw, other: DepthDraw) => other.depth - one.depth;

function backPlane(): VertexMesh {
  const mesh = new VertexMesh(LAYOUTS.plain, 4, quadIndices(1));
  mesh.vertices.set([-1, -1, 1, 1, 0, 0, 1, -1, 1, 1, 0, 0, 1, 1, 1, 1, 0, 0, -1, 1, 1, 1, 0, 0]);
  return mesh;
}
