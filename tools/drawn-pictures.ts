import type { Page } from 'playwright-core';
import { inEachPage } from './in-each-page';

/** What the script below leaves in the page. */
interface NotingPage extends Window {
  drawnPictures?: Set<number>;
}

/** Notes from now on what the graphics card is given: the engine hands it a picture when that is first drawn. */
export const noteDrawnPictures = (page: Page): Promise<unknown> => inEachPage(page, noteDrawn);

/** The lengths of the files whose pictures have been drawn, in the page or a frame. That is how they are known. */
export const drawnPictures = async (page: Page): Promise<ReadonlySet<number>> =>
  new Set(await page.evaluate(() => Array.from((window as NotingPage).drawnPictures ?? [])));

/** Runs in the page, before its own scripts: it can't use anything from here. */
function noteDrawn(): void {
  // Frames come and go.
  const drawn = ((top as NotingPage).drawnPictures ??= new Set());
  const lengths = new WeakMap<object, number>();
  const decode = window.createImageBitmap as (...values: unknown[]) => Promise<ImageBitmap>;
  window.createImageBitmap = async (...values: unknown[]) => {
    const picture = await decode.apply(window, values);
    if (values[0] instanceof Blob) lengths.set(picture, values[0].size);
    return picture;
  };
  type Give = (...values: unknown[]) => void;
  for (const { prototype } of [WebGLRenderingContext, WebGL2RenderingContext]) {
    const methods = prototype as unknown as Record<'texImage2D' | 'texSubImage2D', Give>;
    for (const name of ['texImage2D', 'texSubImage2D'] as const) {
      const give = methods[name];
      methods[name] = function (...values) {
        const length = lengths.get(Object(values.at(-1)) as object);
        if (length !== undefined) drawn.add(length);
        give.apply(this, values);
      };
    }
  }
}
