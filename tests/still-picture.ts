import { createCanvas, loadImage } from '@napi-rs/canvas';
import type { Page, Request } from 'playwright-core';

/** The screen scaled down: a colour for each small square of it. */
type Look = Uint8ClampedArray;

const WIDTH = 80;
const HEIGHT = 45;
const LOOKS = 4;
const BETWEEN_MS = 700;
/** So long after the last file has come, a screen that is seen for the first time shows all that it has. */
const SETTLED_MS = 2500;
/** Light plays on the water, and amounts change. */
const LIKE = 28;

async function look(page: Page): Promise<Look> {
  const pen = createCanvas(WIDTH, HEIGHT).getContext('2d');
  pen.imageSmoothingQuality = 'high';
  pen.drawImage(await loadImage(await page.screenshot()), 0, 0, WIDTH, HEIGHT);
  return pen.getImageData(0, 0, WIDTH, HEIGHT).data;
}

/** Follows what the page fetches from now on. Gives a wait until all has come and is shown. */
export function followFiles(page: Page): () => Promise<void> {
  const coming = new Set<Request>();
  let lastAt = Date.now();
  const end = (request: Request) => {
    if (coming.delete(request)) lastAt = Date.now();
  };
  page.on('request', (request) => {
    if (!request.url().includes('/api/')) coming.add(request);
  });
  page.on('requestfinished', end).on('requestfailed', end);
  return async () => {
    lastAt = Date.now();
    while (coming.size > 0 || Date.now() - lastAt < SETTLED_MS) await page.waitForTimeout(100);
  };
}

const isLike = (one: Look, other: Look, square: number): boolean =>
  [0, 1, 2].every((color) => Math.abs(one[4 * square + color]! - other[4 * square + color]!) < LIKE);

async function looks(page: Page): Promise<Look[]> {
  const seen: Look[] = [];
  while (seen.length < LOOKS) {
    seen.push(await look(page));
    await page.waitForTimeout(BETWEEN_MS);
  }
  return seen;
}

/** What stands still on a screen, whatever swims through it. */
export class StillPicture {
  private constructor(
    private readonly picture: Look,
    private readonly squares: readonly number[],
  ) {}

  static async of(page: Page): Promise<StillPicture> {
    const [picture, ...others] = await looks(page);
    const squares = Array.from({ length: WIDTH * HEIGHT }, (_, square) => square);
    const still = squares.filter((square) => others.every((other) => isLike(picture!, other, square)));
    return new StillPicture(picture!, still);
  }

  /** Waits until the screen shows it again, but for `most` squares. Gives how many it still lacks after `patienceMs`. */
  async missingOn(page: Page, most: number, patienceMs: number): Promise<number> {
    let missing = this.squares;
    for (const end = Date.now() + patienceMs; missing.length > most && Date.now() < end;) {
      const seen = await look(page);
      missing = missing.filter((square) => !isLike(this.picture, seen, square));
    }
    return missing.length;
  }
}
