import type { ImageOptions, Matrix, SceneNode, Texture } from '../../../../engine/index';
import { expandId, ownerId, type AssetRecord } from '../../../src/packages';
import { fieldsOf, isFinite } from '../../../src/packages/model/records';
import { fail, requireValue } from '../../../src/primitives';

/** A picture of an atlas, ready to be drawn. Shared by all who show it: make a copy to change one. */
export interface VoskFrameArt {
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
export interface VoskPose {
  readonly matrix: Matrix;
  readonly alpha: number;
  /** "#rrggbb". */
  readonly tint: string;
}

/** Atlases whose frames are measured in a size that the image may be a multiple of. */
const AUTHORED_SIZES: Readonly<Record<string, readonly [width: number, height: number]>> = {
  '19e93d99-e4dd-430d-9d97-379b3ea0f990': [1022, 608],
  '5163787a-fcc8-4e85-8119-71c61b64b8ac': [1905, 1822],
};

/** Pictures of this game lie side by side without a gap, so their edges are left out. */
const PACKED_TIGHT = 38003;

export async function readFrameArt(
  sourceId: number,
  { instances: [frame], dependencies }: AssetRecord,
  name: string,
  loadAtlas: (id: string) => Promise<Texture>,
): Promise<VoskFrameArt> {
  const { rect, offset, originalSize, rotated, capInsets } = fieldsOf(frame);
  const isFrame = !!rect && !!offset && !!originalSize && dependencies.length === 1;
  requireValue(isFrame, `VOSK_NATIVE_SPRITE_RECORD: ${name}`);
  const image = dependencies[0]!.uuid || fail('VOSK_NATIVE_SPRITE_TEXTURE');
  const atlas = await loadAtlas(image);

  const { x, y, width, height } = numbers(rect);
  const { x: offsetX, y: offsetY } = numbers(offset);
  const { width: originalWidth, height: originalHeight } = numbers(originalSize);
  const all = [x, y, width, height, offsetX, offsetY, originalWidth, originalHeight];
  const scale = scaleOf(atlas, AUTHORED_SIZES[expandId(ownerId(image))]);
  // A turned picture lies on its side in the atlas.
  const [across, down] = rotated ? [height, width] : [width, height];
  const fits =
    all.every(isFinite) &&
    Math.min(x, y) >= 0 &&
    Math.min(width, height) > 0 &&
    (x + across) * scale <= atlas.width &&
    (y + down) * scale <= atlas.height;
  requireValue(fits, 'VOSK_NATIVE_SPRITE_RECT');

  const inset = sourceId === PACKED_TIGHT ? 0.5 : 0;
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

export const stretchedArt = (art: VoskFrameArt, across: number, down = across): VoskFrameArt => ({
  ...art,
  width: art.width * across,
  height: art.height * down,
  offsetX: art.offsetX * across,
  offsetY: art.offsetY * down,
});

/** Written anew for each picture: thousands are drawn in a frame. */
const style: ImageOptions = {};

/** Adds the picture to the node's drawing. The middle of the whole picture, clear borders included, comes to x and y. */
export function drawVoskArt(node: SceneNode, art: VoskFrameArt, x = 0, y = 0, scale = 1, pose?: VoskPose): void {
  style.uvs = art.uv;
  style.blend = art.blend;
  style.matrix = pose?.matrix;
  style.alpha = pose?.alpha ?? 1;
  style.tint = pose?.tint;
  const left = x + (art.offsetX - art.width / 2) * scale;
  const top = y + (art.offsetY - art.height / 2) * scale;
  node.draw.image(art.atlas, left, top, art.width * scale, art.height * scale, style);
}
