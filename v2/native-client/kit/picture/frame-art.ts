import type { ImageOptions, Matrix, SceneNode, Texture } from '../../../../engine/index';
import { expandId, ownerId, type AssetRecord } from '../../../src/packages';
import { fieldsOf, isFinite } from '../../../src/packages/model/records';
import { fail, requireValue } from '../../../src/primitives';

/** A picture of an atlas, ready to be drawn. Shared by all who show it: make a copy to change one. */
export interface FrameArt {
  readonly atlas: Texture;
  /** Without the clear borders that the atlas leaves out. */
  readonly width: number;
  readonly height: number;
  /** Its corners in the atlas: top-left, top-right, bottom-right, bottom-left. */
  readonly uv: readonly number[];
  /** From the middle of the whole picture to the middle of what is left of it, y downwards. */
  readonly offsetX: number;
  readonly offsetY: number;
  readonly originalWidth: number;
  readonly originalHeight: number;
  /** Left, top, right, bottom. */
  readonly capInsets?: readonly number[];
  readonly blend?: 'add';
}

/** How a picture stands in its node. Whoever hands one out may use it again for the next: read it at once. */
export interface Pose {
  readonly matrix: Matrix;
  readonly alpha: number;
  /** "#rrggbb". */
  readonly tint: string;
}

/** What a game's atlases are like. */
export interface AtlasRules {
  /** By image id: the size that frames are measured in, where the image may be a multiple of it. */
  readonly authoredSizes?: Readonly<Record<string, readonly [width: number, height: number]>>;
  /** How much of a picture's edge is left out, where pictures lie side by side without a gap. */
  readonly inset?: number;
  /** Frames may leave out what follows from their rectangle. */
  readonly sparse?: boolean;
  /** Frames may be empty or reach beyond their atlas: there is nothing to be seen there. */
  readonly loose?: boolean;
}

/** Reads a picture from its record. The code begins that of a failure. */
export async function readFrameArt(
  { instances: [frame], dependencies }: AssetRecord,
  name: string,
  loadAtlas: (id: string) => Promise<Texture>,
  code: string,
  { authoredSizes = {}, inset = 0, sparse = false, loose = false }: AtlasRules = {},
): Promise<FrameArt> {
  const { rect, offset, originalSize, rotated, capInsets } = fieldsOf(frame);
  const isWhole = !!offset && !!originalSize && dependencies.length === 1;
  requireValue(rect && (isWhole || sparse), `${code}_SPRITE_RECORD: ${name}`);
  const texture = dependencies.find(({ field }) => field === '_textureSource') ?? dependencies[0];
  const image = texture?.uuid || fail(`${code}_SPRITE_TEXTURE`);
  const atlas = await loadAtlas(image);

  const { x, y, width, height } = numbers(rect);
  const { x: offsetX = 0, y: offsetY = 0 } = numbers(offset);
  const { width: originalWidth = width, height: originalHeight = height } = numbers(originalSize);
  const all = [x, y, width, height, offsetX, offsetY, originalWidth, originalHeight];
  const scale = scaleOf(atlas, authoredSizes[expandId(ownerId(image))]);
  // A turned picture lies on its side in the atlas.
  const [across, down] = rotated ? [height, width] : [width, height];
  const fits =
    Math.min(x, y) >= 0 &&
    Math.min(width, height) > 0 &&
    (x + across) * scale <= atlas.width &&
    (y + down) * scale <= atlas.height;
  requireValue(all.every(isFinite) && (fits || loose), `${code}_SPRITE_RECT`);

  const corners = atlas.corners({
    x: x * scale + inset,
    y: y * scale + inset,
    width: across * scale - 2 * inset,
    height: down * scale - 2 * inset,
  });
  return {
    atlas,
    width,
    height,
    uv: rotated ? [...corners.slice(2), ...corners.slice(0, 2)] : corners,
    offsetX,
    offsetY: -offsetY,
    originalWidth,
    originalHeight,
    ...(Array.isArray(capInsets) && { capInsets: capInsets as number[] }),
  };
}

const numbers = (value: unknown) => fieldsOf(value) as Readonly<Record<'x' | 'y' | 'width' | 'height', number>>;

function scaleOf({ width, height }: Texture, [authoredWidth, authoredHeight]: readonly number[] = []): number {
  const scale = width / authoredWidth!;
  return Number.isInteger(scale) && scale * authoredHeight! === height ? scale : 1;
}

/** Where a part of a picture, in shares of its sides, lies in its atlas, which may hold the picture turned. */
export function cornersOf({ uv }: FrameArt, left: number, top: number, right: number, bottom: number): number[] {
  const [u = 0, v = 0, rightU = 0, rightV = 0, , , belowU = 0, belowV = 0] = uv;
  const corner = (x: number, y: number) => [
    u + (rightU - u) * x + (belowU - u) * y,
    v + (rightV - v) * x + (belowV - v) * y,
  ];
  return [...corner(left, top), ...corner(right, top), ...corner(right, bottom), ...corner(left, bottom)];
}

export const stretchedArt = (art: FrameArt, across: number, down = across): FrameArt => ({
  ...art,
  width: art.width * across,
  height: art.height * down,
  offsetX: art.offsetX * across,
  offsetY: art.offsetY * down,
});

/** Written anew for each picture: thousands are drawn in a frame. */
const style: ImageOptions = {};

/** Adds the picture to the node's drawing. The middle of the whole picture, clear borders included, comes to x and y. */
export function drawArt(node: SceneNode, art: FrameArt, x = 0, y = 0, scale = 1, pose?: Pose): void {
  style.uvs = art.uv;
  style.blend = art.blend;
  style.matrix = pose?.matrix;
  style.alpha = pose?.alpha ?? 1;
  style.tint = pose?.tint;
  const left = x + (art.offsetX - art.width / 2) * scale;
  const top = y + (art.offsetY - art.height / 2) * scale;
  node.draw.image(art.atlas, left, top, art.width * scale, art.height * scale, style);
}
