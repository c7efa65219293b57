import { freeTexture, textureFrom, type Texture } from '../texture';

const SIDE = 512;
/** About 24 MB. */
const MOST_PAGES = 24;

/** Pictures of single letters, many to a page, so that whole screens of text are drawn from a few textures. */
export class LetterPages {
  /** Grows whenever all pages were emptied; letters from before are gone. */
  generation = 0;
  private pages: Page[] = [];
  private most = MOST_PAGES;
  private emptied = false;

  /** Makes room for a picture and lets the caller draw it with its top left corner at the given point. */
  add(width: number, height: number, draw: (context: CanvasRenderingContext2D, x: number, y: number) => void): Texture {
    // A pixel of distance keeps the neighbours out of smoothed edges.
    const [wide, high] = [Math.ceil(width) + 1, Math.ceil(height) + 1];
    let place = this.pages.at(-1)?.take(wide, high);
    if (!place) {
      const page = new Page(Math.max(SIDE, wide + 1), Math.max(SIDE, high + 1));
      this.pages.push(page);
      place = page.take(wide, high)!;
    }
    draw(place.page.context, place.x, place.y);
    place.page.changed = true;
    return place.page.texture.cut(place.x, place.y, wide - 1, high - 1);
  }

  /** Hands new letters to the graphics card; once a frame, before drawing. */
  upload(): void {
    for (const page of this.pages) {
      if (page.changed) page.texture.picture.update();
      page.changed = false;
    }
    // What one frame needs must fit, or every frame would paint all letters anew.
    if (this.emptied) this.most = Math.max(MOST_PAGES, this.pages.length * 2);
    this.emptied = false;
  }

  /** Letters that are no longer shown fill the pages up. To be called between frames: all texts are painted again after it. */
  emptyIfFull(): void {
    if (this.pages.length > this.most) this.empty();
  }

  empty(): void {
    for (const page of this.pages) freeTexture(page.texture);
    this.pages = [];
    this.emptied = true;
    this.generation++;
  }
}

/** Letters stand in rows that are as high as the first of them. */
class Page {
  readonly context: CanvasRenderingContext2D;
  readonly texture: Texture;
  changed = false;
  private rows: { top: number; height: number; end: number }[] = [];
  private bottom = 1;

  constructor(
    private readonly width: number,
    private readonly height: number,
  ) {
    const canvas = Object.assign(document.createElement('canvas'), { width, height });
    // Read back at every upload.
    this.context = canvas.getContext('2d', { willReadFrequently: true })!;
    this.texture = textureFrom(canvas);
  }

  take(width: number, height: number): { page: Page; x: number; y: number } | undefined {
    let row = this.rows.find(
      (each) => each.height >= height && each.height <= height * 1.4 && each.end + width <= this.width,
    );
    if (!row) {
      if (this.bottom + height > this.height || width + 1 > this.width) return undefined;
      this.rows.push((row = { top: this.bottom, height, end: 1 }));
      this.bottom += height;
    }
    const x = row.end;
    row.end += width;
    return { page: this, x, y: row.top };
  }
}
