import { Texture as PixiTexture } from 'pixi.js';
import { fade, packColor, WHITE, type Color } from './color';
import type { Matrix } from './geometry';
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
} from './shapes';
import type { Texture } from './texture';

export type BlendMode = 'normal' | 'add' | 'multiply' | 'screen' | 'erase';

export interface ImageOptions {
  alpha?: number;
  /** Multiplies the picture's colours. */
  tint?: Color;
  /** The node's own where none is given. */
  blend?: BlendMode;
  matrix?: Matrix;
  /** Texture coordinates 0 to 1 of the corners: top-left, top-right, bottom-right, bottom-left. */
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

const PLAIN_UVS = Array.from({ length: 8 }, () => 0.5);
const NO_TRIANGLES: Triangles = { changed: () => {} };

/** What a node draws by itself. Commands are kept in order until `clear()`. A missing texture draws nothing. */
export class Drawing extends PieceList {
  /** Takes the next quads while they have its picture and blend mode. */
  private open: QuadRun | undefined;

  clear(): this {
    if (this.used === 0) return this;
    this.reset();
    this.open = undefined;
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
    const right = x + width;
    const bottom = y + height;
    if (!options) {
      this.run(texture.picture, undefined).add(x, y, right, y, right, bottom, x, bottom, texture.uvs, WHITE);
      return this;
    }
    const run = this.run(texture.picture, options.blend);
    const uvs = options.uvs ?? texture.uvs;
    const color = colorOf(options);
    if (!options.matrix) {
      run.add(x, y, right, y, right, bottom, x, bottom, uvs, color);
      return this;
    }
    const { a, b, c, d, tx, ty } = options.matrix;
    run.add(
      a * x + c * y + tx,
      b * x + d * y + ty,
      a * right + c * y + tx,
      b * right + d * y + ty,
      a * right + c * bottom + tx,
      b * right + d * bottom + ty,
      a * x + c * bottom + tx,
      b * x + d * bottom + ty,
      uvs,
      color,
    );
    return this;
  }

  /** Repeats the picture over the rectangle, beginning in its top-left corner. */
  tile(texture: Texture | undefined, x: number, y: number, width: number, height: number): this {
    if (!texture || texture.destroyed) return this;
    for (let top = 0; top < height; top += texture.height) {
      for (let left = 0; left < width; left += texture.width) {
        const columns = Math.min(texture.width, width - left);
        const rows = Math.min(texture.height, height - top);
        this.part(texture, 0, 0, columns, rows, x + left, y + top, columns, rows);
      }
    }
    return this;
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
    const columns = [0, left, texture.width - right, texture.width];
    const rows = [0, top, texture.height - bottom, texture.height];
    const toColumns = [x, x + left * across, x + width - right * across, x + width];
    const toRows = [y, y + top * down, y + height - bottom * down, y + height];
    for (let row = 0; row < 3; row++) {
      for (let column = 0; column < 3; column++) {
        const [fromX, fromY, toX, toY] = [columns[column]!, rows[row]!, toColumns[column]!, toRows[row]!];
        const [fromWidth, fromHeight] = [columns[column + 1]! - fromX, rows[row + 1]! - fromY];
        const [toWidth, toHeight] = [toColumns[column + 1]! - toX, toRows[row + 1]! - toY];
        if (toWidth > 0 && toHeight > 0) {
          this.part(texture, fromX, fromY, fromWidth, fromHeight, toX, toY, toWidth, toHeight);
        }
      }
    }
    return this;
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
    const list = this.next(TriangleList, texture.picture, options.blend);
    list.set({ positions, uvs, indices }, colorOf(options), options.matrix);
    this.open = undefined;
    return list;
  }

  private shape(outline: Outline, style: ShapeStyle, fill: (outline: Outline, sink: QuadSink) => void): this {
    if (style.fill) fill(outline, this.plain(style.fill));
    if (style.line) strokeClosed(outline, style.lineWidth ?? 1, this.plain(style.line));
    return this;
  }

  /** Takes quads of one colour. */
  private plain(color: Color): QuadSink {
    const run = this.run(PixiTexture.WHITE.source, undefined);
    const packed = packColor(color);
    return (x0, y0, x1, y1, x2, y2, x3, y3) => run.add(x0, y0, x1, y1, x2, y2, x3, y3, PLAIN_UVS, packed);
  }

  /** Stretches a part of the picture into a rectangle. */
  private part(
    texture: Texture,
    fromX: number,
    fromY: number,
    fromWidth: number,
    fromHeight: number,
    x: number,
    y: number,
    width: number,
    height: number,
  ): void {
    const uvs = texture.corners(fromX, fromY, fromWidth, fromHeight);
    const [right, bottom] = [x + width, y + height];
    this.run(texture.picture, undefined).add(x, y, right, y, right, bottom, x, bottom, uvs, WHITE);
  }

  private run(source: Texture['picture'], blend: BlendMode | undefined): QuadRun {
    const { open } = this;
    if (open && open.source === source && open.blend === blend) return open;
    return (this.open = this.next(QuadRun, source, blend));
  }
}

function colorOf({ tint, alpha = 1 }: ImageOptions): number {
  return fade(tint ? packColor(tint) : WHITE, alpha);
}
