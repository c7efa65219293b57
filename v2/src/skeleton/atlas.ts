/** A picture within a page of the atlas. Lengths are pixels, y downwards. */
export interface AtlasRegion {
  readonly name: string;
  readonly page: string;
  readonly x: number;
  readonly y: number;
  /** As it stands upright. */
  readonly width: number;
  readonly height: number;
  /** The page holds it a quarter turn anticlockwise. */
  readonly turned: boolean;
  /** The whole picture, of which clear borders were cut off, and how much of them lay left and below. */
  readonly whole: { readonly width: number; readonly height: number; readonly left: number; readonly below: number };
}

export interface Atlas {
  readonly pages: readonly string[];
  readonly regions: ReadonlyMap<string, AtlasRegion>;
}

export function readAtlas(text: string): Atlas {
  const pages: string[] = [];
  const regions = new Map<string, AtlasRegion>();
  let page: string | undefined;
  let name: string | undefined;
  let fields = new Map<string, string[]>();
  const finish = () => {
    if (page !== undefined && name !== undefined && !regions.has(name)) regions.set(name, regionOf(name, page, fields));
    name = undefined;
    fields = new Map();
  };
  for (const line of text.split(/\r?\n/)) {
    const field = /^\s*(size|format|filter|repeat|rotate|xy|orig|offset|index|split|pad)\s*:(.*)$/.exec(line);
    if (!line.trim()) {
      finish();
      page = undefined;
    } else if (field) {
      fields.set(
        field[1]!,
        field[2]!.split(',').map((part) => part.trim()),
      );
    } else if (page === undefined) {
      pages.push((page = line.trim()));
    } else {
      finish();
      name = line.trim();
    }
  }
  finish();
  return { pages, regions };
}

function regionOf(name: string, page: string, fields: ReadonlyMap<string, readonly string[]>): AtlasRegion {
  const pair = (field: string, otherwise: readonly [number, number]) => {
    const [one = otherwise[0], other = otherwise[1]] = fields.get(field)?.map(Number) ?? [];
    return [one, other] as const;
  };
  const [x, y] = pair('xy', [0, 0]);
  const [width, height] = pair('size', [0, 0]);
  const [wholeWidth, wholeHeight] = pair('orig', [width, height]);
  const [left, below] = pair('offset', [0, 0]);
  const turned = ['true', '90'].includes(fields.get('rotate')?.[0] ?? '');
  return { name, page, x, y, width, height, turned, whole: { width: wholeWidth, height: wholeHeight, left, below } };
}

export interface PageSize {
  readonly width: number;
  readonly height: number;
}

/** The text of an atlas. Pages have the sizes of their pictures. */
export function writeAtlas(pages: Readonly<Record<string, PageSize>>, regions: readonly AtlasRegion[]): string {
  return Object.entries(pages)
    .map(([page, size]) => {
      const head = [page, `size: ${size.width},${size.height}`, 'format: RGBA8888', 'filter: Linear,Linear'];
      const rows = regions
        .filter((region) => region.page === page)
        .flatMap(({ name, x, y, width, height, turned, whole }) => [
          name,
          `  rotate: ${turned}`,
          `  xy: ${x}, ${y}`,
          `  size: ${width}, ${height}`,
          `  orig: ${whole.width}, ${whole.height}`,
          `  offset: ${whole.left}, ${whole.below}`,
          '  index: -1',
        ]);
      return `\n${[...head, 'repeat: none', ...rows].join('\n')}\n`;
    })
    .join('');
}

/** Places in the whole picture, 0 to 1 from its top left corner, as places in the page. */
export function placeInPage(region: AtlasRegion, uvs: ArrayLike<number>, page: PageSize): Float32Array {
  const { x, y, width, height, turned, whole } = region;
  const above = whole.height - whole.below - height;
  const placed = new Float32Array(uvs.length);
  for (let i = 0; i < uvs.length; i += 2) {
    const right = uvs[i]! * whole.width - whole.left;
    const down = uvs[i + 1]! * whole.height - above;
    placed[i] = (x + (turned ? down : right)) / page.width;
    placed[i + 1] = (y + (turned ? width - right : down)) / page.height;
  }
  return placed;
}
