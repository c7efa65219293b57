import type { Drawing, ImageOptions, Rect, Texture } from '../../../engine/index';
import type { SpriteFrame } from './sprite-frame';

/** One side of a picture's part: where it begins and how long it is, in the picture and where it is drawn. */
interface Stretch {
  readonly from: number;
  readonly size: number;
  readonly to: number;
  readonly toSize: number;
}

/** A frame and the rectangle that it is to fill, y downwards. */
export interface Picture {
  readonly frame: SpriteFrame;
  readonly texture: Texture;
  readonly area: Rect;
  readonly style: ImageOptions;
}

/** Stretches the whole picture over the rectangle, clear borders included; without them if it is `trimmed`. */
export function paintWhole(draw: Drawing, picture: Picture, trimmed: boolean): void {
  const { texture, area, style } = trimmed ? picture : withoutBorders(picture);
  draw.image(texture, area.x, area.y, area.width, area.height, style);
}

/** The same picture over the part of the rectangle that its clear borders leave. */
export function withoutBorders(picture: Picture): Picture {
  const { originalSize, offset } = picture.frame;
  const { texture, area } = picture;
  if (originalSize.width === texture.width && originalSize.height === texture.height) return picture;
  const across = area.width / originalSize.width;
  const down = area.height / originalSize.height;
  const x = area.x + ((originalSize.width - texture.width) / 2 + offset.x) * across;
  const y = area.y + ((originalSize.height - texture.height) / 2 - offset.y) * down;
  return { ...picture, area: { x, y, width: texture.width * across, height: texture.height * down } };
}

/** Keeps the width of the frame's borders. */
export function paintSliced(draw: Drawing, picture: Picture): void {
  const { frame, texture, area } = picture;
  const [left = 0, top = 0, right = 0, bottom = 0] = frame.capInsets;
  const cutLeft = (frame.originalSize.width - texture.width) / 2 + frame.offset.x;
  const cutTop = (frame.originalSize.height - texture.height) / 2 - frame.offset.y;
  const cutRight = frame.originalSize.width - texture.width - cutLeft;
  const cutBottom = frame.originalSize.height - texture.height - cutTop;
  const columns = sliced(texture.width, left - cutLeft, right - cutRight, area.x, area.width);
  paintParts(draw, picture, columns, sliced(texture.height, top - cutTop, bottom - cutBottom, area.y, area.height));
}

function sliced(length: number, before: number, after: number, to: number, toLength: number): Stretch[] {
  const [first, last] = [Math.max(before, 0), Math.max(after, 0)];
  // Borders that don't fit beside each other shrink together.
  const shrink = Math.min(1, toLength / (first + last || 1));
  const [toFirst, toLast] = [first * shrink, last * shrink];
  return [
    { from: 0, size: first, to, toSize: toFirst },
    { from: first, size: length - first - last, to: to + toFirst, toSize: toLength - toFirst - toLast },
    { from: length - last, size: last, to: to + toLength - toLast, toSize: toLast },
  ];
}

/** Repeats the picture in its own size. */
export function paintTiled(draw: Drawing, picture: Picture): void {
  const { texture, area } = picture;
  paintParts(draw, picture, tiled(texture.width, area.x, area.width), tiled(texture.height, area.y, area.height));
}

function tiled(length: number, to: number, toLength: number): Stretch[] {
  return Array.from({ length: Math.ceil(toLength / length) }, (_, i) => {
    const size = Math.min(length, toLength - i * length);
    return { from: 0, size, to: to + i * length, toSize: size };
  });
}

/** Shows the part of the picture between two shares of its width, or of its height from below. */
export function paintBar(draw: Drawing, picture: Picture, upwards: boolean, start: number, end: number): void {
  const { texture, area } = picture;
  const part = (length: number, to: number, toLength: number, from: number, until: number): Stretch[] => [
    { from: length * from, size: length * (until - from), to: to + toLength * from, toSize: toLength * (until - from) },
  ];
  const across = upwards ? [0, 1] : [start, end];
  const down = upwards ? [1 - end, 1 - start] : [0, 1];
  const columns = part(texture.width, area.x, area.width, across[0]!, across[1]!);
  paintParts(draw, picture, columns, part(texture.height, area.y, area.height, down[0]!, down[1]!));
}

function paintParts(
  draw: Drawing,
  { texture, style }: Picture,
  columns: readonly Stretch[],
  rows: readonly Stretch[],
): void {
  for (const row of rows) {
    for (const column of columns) {
      if (!(row.toSize > 0 && column.toSize > 0)) continue;
      const uvs = texture.corners({ x: column.from, y: row.from, width: column.size, height: row.size });
      draw.image(texture, column.to, row.to, column.toSize, row.toSize, { ...style, uvs });
    }
  }
}

const TURN = Math.PI * 2;

/**
 * Shows the sector of the picture that a hand around the centre sweeps. Shares of a turn, anticlockwise from the right; the
 * centre in shares of the rectangle from its lower left corner.
 */
export function paintSector(
  draw: Drawing,
  { texture, area, style }: Picture,
  center: { readonly x: number; readonly y: number },
  start: number,
  share: number,
): void {
  const from = (share < 0 ? start + share : start) * TURN;
  const sweep = Math.min(Math.abs(share), 1) * TURN;
  if (!sweep) return;
  const [middleX, middleY] = [center.x, 1 - center.y];
  /** Where the hand meets the rectangle's edge, in shares of it. */
  const edge = (angle: number): [number, number] => {
    const [x, y] = [Math.cos(angle) / area.width, -Math.sin(angle) / area.height];
    const far = Math.min(
      x ? ((x > 0 ? 1 : 0) - middleX) / x : Infinity,
      y ? ((y > 0 ? 1 : 0) - middleY) / y : Infinity,
    );
    return [middleX + x * far, middleY + y * far];
  };
  const corners = [0, 1, 2, 3].map((i) => {
    const angle = Math.atan2((middleY - (i >> 1)) * area.height, ((i & 1) - middleX) * area.width);
    return (((angle - from) % TURN) + TURN) % TURN;
  });
  const stops = [0, ...corners.filter((angle) => angle < sweep).sort((one, other) => one - other), sweep];
  const points = [[middleX, middleY] as const, ...stops.map((angle) => edge(from + angle))];

  const [u = 0, v = 0, rightU = 0, rightV = 0, , , downU = 0, downV = 0] = texture.uvs;
  const positions = points.flatMap(([x, y]) => [area.x + x * area.width, area.y + y * area.height]);
  const uvs = points.flatMap(([x, y]) => [
    u + (rightU - u) * x + (downU - u) * y,
    v + (rightV - v) * x + (downV - v) * y,
  ]);
  const indices = stops.slice(1).flatMap((_, i) => [0, i + 1, i + 2]);
  draw.triangles(texture, new Float32Array(positions), new Float32Array(uvs), new Uint16Array(indices), style);
}
