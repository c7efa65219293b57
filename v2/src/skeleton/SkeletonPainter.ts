/*
 * Turns a posed skeleton into triangle lists for a sink. `paint` walks the drawing order from back
 * to front, gets each picture's corners from the skeleton, cuts them while a clipping runs, and
 * gathers them until page, colour, alpha or blend changes. The gathered numbers then move into a
 * `Run`, whose typed arrays the sink receives. Bones need `updateWorldTransform` beforehand, since
 * corners come from their world values.
 */
import { TriangleClipper } from './clipping';
import type { SlotBlend } from './data';
import type { Skeleton, Slot } from './Skeleton';

type Blend = 'normal' | 'add' | 'multiply' | 'screen';
const BLEND: Readonly<Record<SlotBlend, Blend>> = {
  normal: 'normal',
  additive: 'add',
  multiply: 'multiply',
  screen: 'screen',
};

/** A node's drawing. */
export interface TriangleSink<Texture> {
  triangles(
    texture: Texture,
    positions: Float32Array,
    uvs: Float32Array,
    indices: Uint16Array,
    options: { alpha: number; tint: string; blend: Blend },
  ): unknown;
}

/** Neighbours in the drawing order that share their picture and colour. Its arrays are kept from frame to frame. */
class Run {
  page = '';
  /**
   * No packed colour is negative, so a new run's first colour differs from this and `tint` gets
   * written.
   */
  rgb = -1;
  tint = '';
  alpha = 1;
  blend: Blend = 'normal';
  positions = new Float32Array();
  uvs = new Float32Array();
  indices = new Uint16Array();

  take(positions: readonly number[], uvs: readonly number[], indices: readonly number[]): void {
    // The length must match exactly, as a longer array would keep old numbers at its end. `uvs`
    // also has two numbers a corner, so one check serves both.
    if (this.positions.length !== positions.length) {
      this.positions = new Float32Array(positions.length);
      this.uvs = new Float32Array(positions.length);
    }
    if (this.indices.length !== indices.length) this.indices = new Uint16Array(indices.length);
    this.positions.set(positions);
    this.uvs.set(uvs);
    this.indices.set(indices);
  }
}

const MOST_CORNERS = 0xffff;
/**
 * Clamped so that a product above 1 can't spill into the next channel when shifted: 1.2 gives 306,
 * held at 255.
 */
const channel = (value: number) => Math.min(Math.max(Math.round(value * 255), 0), 255);

/** Draws skeletons as triangles, y downwards: one list for the whole skeleton, unless pictures or colours change on the way. */
export class SkeletonPainter<Texture> {
  /** Slots that are never drawn. */
  readonly hidden = new Set<string>();
  private readonly runs: Run[] = [];
  private readonly clipper = new TriangleClipper();
  private corners = new Float32Array(64);
  /** The run that is being gathered. */
  private readonly positions: number[] = [];
  private readonly uvs: number[] = [];
  private readonly indices: number[] = [];

  /** `textures`: the atlas's pages by their names. Slots whose page is missing aren't drawn. */
  constructor(private readonly textures: ReadonlyMap<string, Texture>) {}

  paint(skeleton: Skeleton, sink: TriangleSink<Texture>): void {
    let run: Run | undefined;
    let used = 0;
    // Has to run before `run` is replaced, since what is gathered belongs to the old one.
    const finish = () => {
      if (!run || !this.indices.length) return;
      run.take(this.positions, this.uvs, this.indices);
      sink.triangles(this.textures.get(run.page)!, run.positions, run.uvs, run.indices, run);
      this.positions.length = this.uvs.length = this.indices.length = 0;
    };
    /** The clipping that cuts now, and the last slot that it cuts. */
    let cuts = false;
    let lastCut: number | undefined;

    for (const slot of skeleton.drawOrder) {
      const { attachment, color, data } = slot;
      const isHidden = !slot.isSeen || this.hidden.has(data.name);
      if (!isHidden && attachment?.kind === 'clipping') {
        // While one clipping runs, another is ignored, unless it sits on the slot where the
        // running one ends; then it takes over.
        if (cuts && data.index !== lastCut) continue;
        cuts = true;
        lastCut = attachment.end;
        this.clipper.setPolygon(this.place(skeleton, slot), attachment.corners.count);
        continue;
      }
      const picture = isHidden ? undefined : slot.picture;
      if (picture && this.textures.has(picture.page)) {
        const { color: own, page, corners, uvs, triangles } = picture;
        const all = skeleton.color;
        const rgb =
          (channel(all.r * own.r * color.r) << 16) |
          (channel(all.g * own.g * color.g) << 8) |
          channel(all.b * own.b * color.b);
        const alpha = all.a * own.a * color.a;
        const blend = BLEND[data.blend];
        // Indices are 16-bit, so a run is closed before a picture would take it past that count.
        const isFull = this.positions.length / 2 + corners.count > MOST_CORNERS;
        if (!run || run.page !== page || run.rgb !== rgb || run.alpha !== alpha || run.blend !== blend || isFull) {
          finish();
          // Each paint starts again with the first run, so arrays that a sink keeps may be
          // rewritten by the next paint.
          run = this.runs[used++] ??= new Run();
          if (run.rgb !== rgb) run.tint = `#${rgb.toString(16).padStart(6, '0')}`;
          Object.assign(run, { page, rgb, alpha, blend });
        }
        const places = this.place(skeleton, slot);
        if (cuts) this.addCut(places, uvs, triangles);
        else this.add(places, uvs, triangles);
      }
      // Comes after the drawing, so the last slot is still cut. Hidden and empty slots get here
      // too and can end a clipping.
      if (data.index === lastCut) cuts = false;
    }
    finish();
  }

  /**
   * The result is a shared buffer, good until the next call. It may be longer than needed, with
   * old numbers after the slot's own corners.
   */
  private place(skeleton: Skeleton, slot: Slot): Float32Array {
    const { corners } = slot.attachment!;
    if (this.corners.length < corners.count * 2) this.corners = new Float32Array(corners.count * 4);
    skeleton.worldCorners(slot, corners, this.corners);
    return this.corners;
  }

  private add(places: Float32Array, uvs: Float32Array, triangles: Uint16Array): void {
    // Triangles count from their picture's first corner: with 4 corners gathered, 0, 1, 2 become
    // 4, 5, 6.
    const first = this.positions.length / 2;
    for (let i = 0; i < uvs.length; i += 2) {
      this.positions.push(places[i]!, -places[i + 1]!);
      this.uvs.push(uvs[i]!, uvs[i + 1]!);
    }
    for (let i = 0; i < triangles.length; i++) this.indices.push(first + triangles[i]!);
  }

  private addCut(places: Float32Array, uvs: Float32Array, triangles: Uint16Array): void {
    const { clipper } = this;
    const first = this.positions.length / 2;
    clipper.clip(places, uvs, triangles);
    // The clipper gives four numbers a corner: x, y, u, v. Its triangles index these new corners,
    // not the picture's.
    for (let i = 0; i < clipper.corners.length; i += 4) {
      this.positions.push(clipper.corners[i]!, -clipper.corners[i + 1]!);
      this.uvs.push(clipper.corners[i + 2]!, clipper.corners[i + 3]!);
    }
    for (const corner of clipper.triangles) this.indices.push(first + corner);
  }
}
