/*
 * Turns a DragonBones mesh into the positions, texture coordinates and indices that a `Drawing`
 * takes as triangles. The constructor sizes the arrays and fills in the texture coordinates and
 * indices, which stay as they are. `show` passes the arrays on and keeps the result; `update` then
 * rewrites the positions in place and calls `changed` on that result. Positions are zeros until
 * the first `update`.
 */
import type { Drawing, Texture, Triangles } from '../../../../../engine/index';
import type { GeometryData, Slot, TextureData } from './runtime';

/** Places in the runtime's integer lists. */
const VERTICES = 0;
const TRIANGLES = 1;
const FLOATS = 2;
const INDICES = 4;
const WEIGHT_FLOATS = 1;
const WEIGHT_BONES = 2;

/** Offsets are stored in 16 bits and read as signed ones. */
const unsigned = (offset: number) => (offset < 0 ? offset + 65536 : offset);

/** A picture on triangles, whose corners follow the armature's bones where they are weighted. */
export class SlotMesh {
  private readonly positions: Float32Array;
  private readonly uvs: Float32Array;
  private readonly indices: Uint16Array;
  private drawn: Triangles | undefined;

  private constructor(
    readonly geometry: GeometryData,
    readonly region: TextureData,
    readonly image: Texture,
  ) {
    const { intArray, floatArray } = geometry.data;
    const ints = geometry.offset;
    const vertices = intArray[ints + VERTICES]!;
    const corners = intArray[ints + TRIANGLES]! * 3;
    // The floats begin with an x and y for each vertex, and the texture coordinates follow: with 4
    // vertices they start 8 floats further on.
    const uvsFrom = unsigned(intArray[ints + FLOATS]!) + vertices * 2;
    this.positions = new Float32Array(vertices * 2);
    this.uvs = new Float32Array(vertices * 2);
    this.indices = Uint16Array.from({ length: corners }, (_, i) => intArray[ints + INDICES + i]!);
    const { x, y, width, height } = region.region;
    for (let i = 0; i < vertices * 2; i += 2) {
      const u = floatArray[uvsFrom + i]!;
      const v = floatArray[uvsFrom + i + 1]!;
      // A rotated region lies a quarter turn clockwise in the image, so u runs down it and v runs
      // from right to left. In a 40 × 20 image with such a region at 30, 0, 10 wide and 20 high,
      // the corner u 0, v 0 gets (30 + 10) / 40 = 1 and 0 / 20 = 0, the region's top right.
      this.uvs[i] = (x + (region.rotated ? 1 - v : u) * width) / image.width;
      this.uvs[i + 1] = (y + (region.rotated ? u : v) * height) / image.height;
    }
  }

  /** The last mesh serves again where it shows the same. */
  static of(geometry: GeometryData, region: TextureData, image: Texture, last: SlotMesh | undefined): SlotMesh {
    // Compared by identity: equal data in another object makes a new mesh, which needs its own
    // `show` and `update`.
    const same = last?.geometry === geometry && last.region === region && last.image === image;
    return same ? last : new SlotMesh(geometry, region, image);
  }

  show(draw: Drawing): void {
    this.drawn = draw.triangles(this.image, this.positions, this.uvs, this.indices);
  }

  /** `deform` moves the corners, or each bone's share of a corner. */
  update(scale: number, deform: readonly number[], bones: Slot['_geometryBones']): void {
    const { geometry, positions } = this;
    if (geometry.weight) this.skin(scale, deform, bones);
    else {
      const { intArray, floatArray } = geometry.data;
      const from = unsigned(intArray[geometry.offset + FLOATS]!);
      // Here `deform` runs parallel to the positions, is added unscaled, and counts as 0 where it
      // is too short.
      for (let i = 0; i < positions.length; i++) positions[i] = floatArray[from + i]! * scale + (deform[i] ?? 0);
    }
    this.drawn?.changed();
  }

  private skin(scale: number, deform: readonly number[], bones: Slot['_geometryBones']): void {
    const { geometry, positions } = this;
    const { intArray, floatArray } = geometry.data;
    const weight = geometry.weight!;
    // Skips the bone list, so `bones` must be as long as that list, gaps included.
    let int = weight.offset + WEIGHT_BONES + bones.length;
    let float = unsigned(intArray[weight.offset + WEIGHT_FLOATS]!);
    let moved = 0;
    for (let i = 0; i < positions.length; i += 2) {
      let x = 0;
      let y = 0;
      // The integers give a corner's number of bones, then an index for each; the floats give a
      // share, x and y for each.
      for (let left = intArray[int++]!; left > 0; left--) {
        const bone = bones[intArray[int++]!];
        const share = floatArray[float++]!;
        const boneX = floatArray[float++]! * scale + (deform[moved++] ?? 0);
        const boneY = floatArray[float++]! * scale + (deform[moved++] ?? 0);
        // Skipped only after its numbers are read, or the three cursors would fall out of step for
        // all that follows.
        if (!bone) continue;
        const { a, b, c, d, tx, ty } = bone.globalTransformMatrix;
        x += (a * boneX + c * boneY + tx) * share;
        y += (b * boneX + d * boneY + ty) * share;
      }
      positions[i] = x;
      positions[i + 1] = y;
    }
  }
}
