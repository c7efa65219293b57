import type { Color, SceneNode } from '../../../../../engine/index';
import { applyMatrix, flatTriangles } from './flat-triangles';
import { pointsAt, type VoskTexturedPart } from './model';
import { placeOf } from './pond-space';
import { multiplyInto, type Matrix4 } from '../../../../src/packages/model';
import type { DepthRow, PartLook, VoskPelkoDepthPass } from './VoskPelkoDepthPass';

/** A part of a model as it is now. */
export interface ShownPart extends PartLook {
  readonly part: VoskTexturedPart;
  /** Of its clip. */
  readonly frame: number;
  /** From the part's own space to the node's, y upwards. */
  readonly matrix: Matrix4;
}

const place: Matrix4 = new Float64Array(16);
const placed: Matrix4 = new Float64Array(16);

/** Shows parts of models where a node stands: in depth where that can be done, else drawn flat, the farthest first. */
export class SolidView {
  private readonly rows = new Map<VoskTexturedPart, DepthRow>();
  private isFlat = false;

  constructor(
    private readonly node: SceneNode,
    private readonly pass?: VoskPelkoDepthPass,
  ) {}

  /** Those that were shown before and aren't among them go. `depth` is where the node stands in the pond. */
  show(parts: readonly ShownPart[], depth = 0): void {
    const { node, pass, rows } = this;
    if (this.isFlat) node.draw.clear();
    this.isFlat = !pass?.available;
    if (!pass?.available) return this.paint(parts);
    for (const row of rows.values()) row.hide();
    placeOf(node, depth, place);
    for (const shown of parts) {
      const { part, frame, matrix } = shown;
      let row = rows.get(part);
      if (!row) rows.set(part, (row = pass.add(node, part)));
      row.show(frame, multiplyInto(place, matrix, placed), shown);
    }
  }

  private paint(parts: readonly ShownPart[]): void {
    const flat = parts.map(({ part, frame, matrix, ...look }) => ({
      part,
      look,
      ...flatTriangles(applyMatrix(pointsAt(part, frame), matrix), part.indices),
    }));
    for (const { part, look, positions, indices } of flat.sort((one, other) => one.depth - other.depth)) {
      const [red = 1, green = 1, blue = 1, alpha = 1] = look.color;
      const { texture, uvs, blend } = part;
      this.node.draw.triangles(texture, positions, tiled(uvs, look.tiling), indices, {
        alpha,
        tint: hex(red, green, blue),
        blend,
      });
    }
  }
}

function tiled(uvs: Float32Array, tiling: readonly number[] | undefined): Float32Array {
  if (!tiling) return uvs;
  return uvs.map((value, i) => value * tiling[i % 2]! + tiling[2 + (i % 2)]!);
}

/** Shares of a colour, up to 1. */
export const hex = (...shares: readonly number[]): Color =>
  `#${shares
    .map((share) =>
      Math.round(Math.min(1, Math.max(0, share)) * 255)
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`;
