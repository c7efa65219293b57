import { Texture as PixiTexture } from 'pixi.js';
import type { Color } from './color';
import type { Matrix, Rect } from './geometry';
import type { Film } from './film';
import type { FactorBlend } from './render/factor-blends';
import { FilmPiece } from './render/film-piece';
import { PieceList } from './render/piece-list';
import { QuadRun } from './render/quad-run';
import { TriangleList } from './render/triangle-list';
import {
  circleOutline,
  fillConvex,
  fillPolygon,
  rectOutline,
  roundRectOutline,
  strokeClosed,
  strokeLine,
  type Outline,
  type QuadSink,
} from './render/shapes';
import type { Texture } from './texture';

export type BlendMode = 'normal' | 'add' | 'multiply' | 'screen' | 'erase';

export interface ImageOptions {
  alpha?: number;
  /** Multiplies the picture's colours. */
  tint?: Color;
  /** The node's own where none is given. Two factors cost a batch of their own. */
  blend?: BlendMode | FactorBlend;
  matrix?: Matrix;
  /** Where in the whole picture, 0 to 1, the corners lie: top-left, top-right, bottom-right, bottom-left. */
  uvs?: ArrayLike<number>;
}

export interface ShapeStyle {
  fill?: Color;
  line?: Color;
  /** 1 where none is given. Half of the line lies outside the shape. */
  lineWidth?: number;
}

/** A triangle list that is drawn from the caller's own arrays: rewrite them in place, then call `changed()`. */
export interface Triangles {
  changed(): void;
}

/** Shows a film in a drawing, its first frame to begin with. Past its end the last frame stays. */
export interface Screening {
  show(frame: number): void;
}

const PLAIN = Array.from({ length: 8 }, () => 0.5);
const NO_TRIANGLES: Triangles = { changed: () => {} };
const NO_SCREENING: Screening = { show: () => {} };

/** The stage has taught PixiJS the names that its types don't know. */
const taught = (blend: ImageOptions['blend']) => blend as BlendMode | undefined;

/** What a node draws by itself. Commands are kept in order until `clear()`. A missing texture draws nothing. */
export class Drawing extends PieceList {
  clear(): this {
    if (this.last) this.reset();
    return this;
  }

  /** Stretches the picture into the rectangle; its own size where none is given. */
  image(
    texture: Texture | undefined,
    x: number,
    y: number,
    width = texture?.width ?? 0,
    height = texture?.height ?? 0,
    options?: ImageOptions,
  ): this {
    if (!texture || texture.destroyed) return this;
    const run = this.run(texture.picture, taught(options?.blend));
    const i = run.end;
    const { numbers } = run;
    numbers[i] = numbers[i + 12] = x;
    numbers[i + 1] = numbers[i + 5] = y;
    numbers[i + 4] = numbers[i + 8] = x + width;
    numbers[i + 9] = numbers[i + 13] = y + height;
    run.add(options?.uvs ?? texture.uvs, options);
    return this;
  }

  /** Repeats the picture over the rectangle, beginning in its top-left corner. */
  tile(texture: Texture | undefined, x: number, y: number, width: number, height: number): this {
    if (!texture || texture.destroyed || !(texture.width > 0 && texture.height > 0)) return this;
    for (let top = 0; top < height; top += texture.height) {
      for (let left = 0; left < width; left += texture.width) {
        // The last ones show a part of the picture.
        const size = { width: Math.min(texture.width, width - left), height: Math.min(texture.height, height - top) };
        this.part(texture, { x: 0, y: 0, ...size }, { x: x + left, y: y + top, ...size });
      }
    }
    return this;
  }

  /** Fills an area with the picture, which lies at its place there and goes on beyond its edges as in mirrors. */
  mirror(texture: Texture | undefined, place: Rect, area: Rect): this {
    if (!texture || texture.destroyed || !(place.width > 0 && place.height > 0)) return this;
    const columns = reflections(texture.width, place.x, place.width, area.x, area.width);
    const rows = reflections(texture.height, place.y, place.height, area.y, area.height);
    return this.grid(texture, columns, rows);
  }

  /** Insets left, top, right, bottom, in pixels of the picture: the borders that keep their width. */
  nineSlice(
    texture: Texture | undefined,
    [left, top, right, bottom]: readonly [number, number, number, number],
    x: number,
    y: number,
    width: number,
    height: number,
  ): this {
    if (!texture || texture.destroyed) return this;
    // Borders that don't fit beside each other shrink together.
    const across = Math.min(1, width / (left + right || 1));
    const down = Math.min(1, height / (top + bottom || 1));
    const columns = stretches([left, texture.width - left - right, right], x, width, across);
    const rows = stretches([top, texture.height - top - bottom, bottom], y, height, down);
    return this.grid(texture, columns, rows);
  }

  rect(x: number, y: number, width: number, height: number, style: ShapeStyle): this {
    return this.shape(rectOutline(x, y, width, height), style, fillConvex);
  }

  roundRect(x: number, y: number, width: number, height: number, radius: number, style: ShapeStyle): this {
    return this.shape(roundRectOutline(x, y, width, height, radius), style, fillConvex);
  }

  circle(x: number, y: number, radius: number, style: ShapeStyle): this {
    return this.shape(circleOutline(x, y, radius), style, fillConvex);
  }

  /** Corners as x, y, x, y … */
  polygon(points: ArrayLike<number>, style: ShapeStyle): this {
    return this.shape(points, style, fillPolygon);
  }

  line(fromX: number, fromY: number, toX: number, toY: number, color: Color, width = 1): this {
    strokeLine(fromX, fromY, toX, toY, width, this.plain(color));
    return this;
  }

  triangles(
    texture: Texture | undefined,
    positions: Float32Array,
    uvs: Float32Array,
    indices: Uint16Array,
    options: Pick<ImageOptions, 'alpha' | 'tint' | 'blend' | 'matrix'> = {},
  ): Triangles {
    if (!texture || texture.destroyed) return NO_TRIANGLES;
    const list = this.append(TriangleList, texture.picture, taught(options.blend));
    list.set({ positions, uvs, indices }, options);
    return list;
  }

  film({ source, frames }: Film): Screening {
    if (!source || source.destroyed) return NO_SCREENING;
    const piece = this.append(FilmPiece, source, undefined);
    piece.play(frames);
    return piece;
  }

  private shape(outline: Outline, style: ShapeStyle, fill: (outline: Outline, sink: QuadSink) => void): this {
    if (style.fill) fill(outline, this.plain(style.fill));
    if (style.line) strokeClosed(outline, style.lineWidth ?? 1, this.plain(style.line));
    return this;
  }

  /** Takes quads of one colour. */
  private plain(color: Color): QuadSink {
    this.figures++;
    // A mask of several figures is drawn in another way than one of a single figure.
    if (this.figures === 2 && this.view.maskUses > 0) this.view.rebuild();
    const run = this.run(PixiTexture.WHITE.source, undefined);
    const style = { tint: color };
    return (...corners) => {
      const i = run.end;
      for (let corner = 0; corner < 4; corner++) {
        run.numbers[i + corner * 4] = corners[corner * 2]!;
        run.numbers[i + corner * 4 + 1] = corners[corner * 2 + 1]!;
      }
      run.add(PLAIN, style);
    };
  }

  private grid(texture: Texture, columns: readonly Stretch[], rows: readonly Stretch[]): this {
    for (const row of rows) {
      for (const column of columns) {
        this.part(
          texture,
          { x: column.from, y: row.from, width: column.size, height: row.size },
          { x: column.to, y: row.to, width: column.toSize, height: row.toSize },
        );
      }
    }
    return this;
  }

  /** Stretches a part of the picture into a rectangle. */
  private part(texture: Texture, from: Rect, to: Rect): void {
    this.image(texture, to.x, to.y, to.width, to.height, { uvs: texture.corners(from) });
  }

  private run(source: Texture['picture'], blend: BlendMode | undefined): QuadRun {
    const { last } = this;
    if (last && last.source === source && last.blend === blend && last.constructor === QuadRun) return last as QuadRun;
    return this.append(QuadRun, source, blend);
  }
}

/** A part of a picture's side, and where it goes. */
interface Stretch {
  readonly from: number;
  readonly size: number;
  readonly to: number;
  readonly toSize: number;
}

/** Where the three parts of a picture's side come from and go to: borders of their own width, the middle between them. */
function stretches(
  sizes: readonly [number, number, number],
  start: number,
  length: number,
  borderScale: number,
): Stretch[] {
  const [before, , after] = sizes;
  const toSizes = [before * borderScale, length - (before + after) * borderScale, after * borderScale];
  let from = 0;
  let to = start;
  return sizes.flatMap((size, i) => {
    const part = { from, size, to, toSize: toSizes[i]! };
    from += size;
    to += part.toSize;
    return part.toSize > 0 ? [part] : [];
  });
}

/** A picture's side of `size` pixels lies at `start`, `length` long: the parts of it and of its reflections in a stretch. */
function reflections(size: number, start: number, length: number, from: number, reach: number): Stretch[] {
  const parts: Stretch[] = [];
  for (let i = Math.floor((from - start) / length); start + i * length < from + reach; i++) {
    const [to, end] = [Math.max(from, start + i * length), Math.min(from + reach, start + (i + 1) * length)];
    const pixel = (at: number) => {
      const share = (at - start) / length - i;
      return size * (i % 2 ? 1 - share : share);
    };
    parts.push({ from: pixel(to), size: pixel(end) - pixel(to), to, toSize: end - to });
  }
  return parts;
}
