import { ImageSource, TextureSource } from 'pixi.js';
import type { Rect } from './geometry';

/** A picture, or a part of one. */
export class Texture {
  private readonly cuts = new Map<string, Texture>();
  /** Reads the file of its picture once more. */
  file: (() => Promise<Blob>) | undefined;
  /** The file may hold colours that are multiplied by their alpha already. */
  mayBeMultiplied = false;

  /** Textures come from `assets` and from `cut`; only the engine makes whole ones, through `textureFrom`. */
  constructor(
    /** PixiJS's side of the picture. Only engine/ touches it. */
    readonly picture: TextureSource,
    readonly width: number,
    readonly height: number,
    /** Corners as `ImageOptions.uvs` takes them: top-left, top-right, bottom-right, bottom-left, 0 to 1. */
    readonly uvs: readonly number[],
  ) {}

  /** Identity of the picture behind all cuts. It changes when a url is loaded anew. */
  get source(): object {
    return this.picture;
  }

  /** The picture was released; drawing it shows nothing. */
  get destroyed(): boolean {
    return this.picture.destroyed;
  }

  /** When a stage drew it last, on the clock of its frames; below 0 before the first time. */
  get drawnAt(): number {
    return this.picture._gcLastUsed;
  }

  /** A part of the picture. `turned`: stored a quarter turn clockwise, in height × width pixels. Made once per rectangle. */
  cut(x: number, y: number, width: number, height: number, turned = false): Texture {
    const key = `${x},${y},${width},${height},${turned}`;
    let cut = this.cuts.get(key);
    if (!cut) {
      const corners = this.corners(turned ? { x, y, width: height, height: width } : { x, y, width, height });
      // A quarter turn clockwise has put the top-left corner where the stored top-right one is.
      const uvs = turned ? [...corners.slice(2), ...corners.slice(0, 2)] : corners;
      this.cuts.set(key, (cut = new Texture(this.picture, width, height, uvs)));
    }
    return cut;
  }

  /** Texture coordinates of a rectangle in this texture, in the order of `uvs`. */
  corners({ x, y, width, height }: Rect): number[] {
    // By index: taking a list apart takes longer than all the rest, and beams are cut anew in each frame.
    const { uvs } = this;
    const [left, top] = [uvs[0]!, uvs[1]!];
    const [acrossU, acrossV] = [(uvs[2]! - left) / this.width, (uvs[3]! - top) / this.width];
    const [downU, downV] = [(uvs[6]! - left) / this.height, (uvs[7]! - top) / this.height];
    const u = left + acrossU * x + downU * y;
    const v = top + acrossV * x + downV * y;
    const [wideU, wideV] = [acrossU * width, acrossV * width];
    const [highU, highV] = [downU * height, downV * height];
    return [u, v, u + wideU, v + wideV, u + wideU + highU, v + wideV + highV, u + highU, v + highV];
  }

  /** Draws an upright picture on a canvas of the page's own, in its size. */
  paint(canvas: HTMLCanvasElement): void {
    if (this.destroyed) return;
    const { resource, pixelWidth, pixelHeight } = this.picture;
    const [left, top, , , right, bottom] = this.uvs as [number, number, number, number, number, number];
    const [x, y] = [left * pixelWidth, top * pixelHeight];
    const size = [right * pixelWidth - x, bottom * pixelHeight - y] as const;
    canvas.getContext('2d')?.drawImage(resource as Picture, x, y, ...size, 0, 0, canvas.width, canvas.height);
  }
}

export type Picture = HTMLCanvasElement | ImageBitmap | HTMLImageElement;

/** A whole texture of its own picture. */
export function textureFrom(picture: Picture): Texture {
  const source = TextureSource.from(picture);
  return new Texture(source, source.width, source.height, [0, 0, 1, 0, 1, 1, 0, 1]);
}

/** A whole texture that shows nothing, and takes no memory, until it is filled with its picture. */
export function emptyTexture(width: number, height: number): Texture {
  const source = new ImageSource({ resource: blank() });
  return new Texture(source, width, height, [0, 0, 1, 0, 1, 1, 0, 1]);
}

/** Gives a texture its picture; all cuts show it from now on. `isMultiplied`: the colours are left as they are. */
export function fillTexture({ picture: source }: Texture, picture: Picture, isMultiplied = false): void {
  source.resource = picture;
  source.alphaMode = isMultiplied ? 'premultiplied-alpha' : 'premultiply-alpha-on-upload';
  source.update();
}

/** Frees the picture and its copy on the graphics card, and leaves the texture to be filled again. */
export function drainTexture({ picture: source }: Texture): void {
  if (source.destroyed) return;
  source.unload();
  if (source.resource instanceof ImageBitmap) source.resource.close();
  source.resource = blank();
  source.update();
}

const blanks = new WeakSet<object>();

/** Whether a picture is still to come. */
export const isBlank = ({ resource }: TextureSource): boolean => blanks.has(resource as object);

function blank(): HTMLCanvasElement {
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = 1;
  blanks.add(canvas);
  return canvas;
}

/** Frees the picture and its copy on the graphics card; every cut reads `destroyed` from now on. */
export function freeTexture(texture: Texture): void {
  texture.picture.destroy();
}
