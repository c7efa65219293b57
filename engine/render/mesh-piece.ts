import { placeLater } from './batch-edit';
import { Piece, VERTEX_WORDS } from './piece';

/** A piece of triangles. As long as their number and their corners' stay, a change is written where the last one stood. */
export abstract class MeshPiece extends Piece {
  /** The batch still shows what was cleared. */
  private stale = false;
  /** The corners of the triangles that the last build took. */
  private built: Uint16Array = new Uint16Array();

  protected abstract get corners(): number;
  protected abstract get indices(): Uint16Array;
  protected abstract forget(): void;
  /** The indices as they are now: a copy where they may still change. */
  protected abstract keep(indices: Uint16Array): Uint16Array;

  get filled(): boolean {
    return this.indices.length > 0;
  }

  /** What the piece shows has changed: it is written with the next frame. */
  protected renew(): void {
    if (!this.placed || this.corners > this.attributeSize || !isSame(this.indices, this.built)) {
      return placeLater(this.view);
    }
    this.view.renew();
    if (!this.stale) return;
    this.stale = false;
    this._batcher.leftovers--;
  }

  clear(): void {
    this.forget();
    if (this.stale || !this.placed) return;
    this.stale = true;
    this._batcher.leftovers++;
  }

  wipe(): void {
    if (!this.stale || !this.placed) return;
    const start = this._attributeStart;
    this._batcher.attributeBuffer.float32View.fill(0, start, start + this.attributeSize * VERTEX_WORDS);
    this._batcher.dirty = true;
    this.stale = false;
  }

  protected reserve(): void {
    const { indices } = this;
    this.attributeSize = this.corners;
    this.indexSize = indices.length;
    if (!isSame(indices, this.built)) this.built = this.keep(indices);
    this.stale = false;
  }

  packIndices(indices: Uint16Array | Uint32Array, at: number, firstVertex: number): void {
    const { built } = this;
    for (let i = 0; i < built.length; i++) indices[at++] = firstVertex + built[i]!;
  }
}

/** This runs for every mesh in every frame, and `every` takes ten times as long. */
function isSame(one: Uint16Array, other: Uint16Array): boolean {
  if (one === other) return true;
  if (one.length !== other.length) return false;
  for (let i = 0; i < one.length; i++) if (one[i] !== other[i]) return false;
  return true;
}
