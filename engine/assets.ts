import { fetchFile } from '../files/fetch-file';
import { fateOf, FileError } from '../files/file-fate';
import { mendColors } from './stored-colors';
import { BitmapFont, readBitmapFont } from './text/bitmap-font';
import { drainTexture, emptyTexture, fillTexture, freeTexture, Texture, textureFrom, type Picture } from './texture';

export type AssetKind = 'image' | 'json' | 'text' | 'bytes' | 'font';
export type AssetRequest = string | { url: string; kind: AssetKind };

/** Supplies the bytes of every asset; a native shell puts its own here. */
export interface AssetSource {
  /** The signal ends what nobody waits for any more. */
  bytes(url: string, signal?: AbortSignal): Promise<ArrayBuffer>;
}

/** A url that wasn't loaded, and why. */
export interface LoadFault {
  readonly url: string;
  readonly cause: unknown;
}

/** For art that is kept. What the line has lost may come when it is asked for again: nothing is made without it. */
export function refuseLoss(faults: readonly LoadFault[]): void {
  for (const { cause } of faults) if (fateOf(cause) === 'FILE_LOST') throw cause;
}

interface Asset {
  /** What has kept it from being loaded, if anything. */
  fault?: Promise<LoadFault | undefined>;
  /** Ends the loading. */
  life?: AbortController;
  value?: unknown;
}

const textOf = (bytes: ArrayBuffer) => new TextDecoder().decode(bytes);

/** What the files of each kind hold. */
const CONTENTS: Record<Exclude<AssetKind, 'font'>, (bytes: ArrayBuffer) => unknown> = {
  image: (bytes) => createImageBitmap(new Blob([bytes])),
  json: (bytes) => JSON.parse(textOf(bytes)) as unknown,
  text: textOf,
  bytes: (bytes) => bytes,
};

const KINDS: Record<string, AssetKind> = {
  png: 'image',
  jpg: 'image',
  jpeg: 'image',
  webp: 'image',
  json: 'json',
  fnt: 'font',
};

export class Assets {
  source: AssetSource = { bytes: async (url, signal) => (await fetchFile(url, { signal })).buffer };
  private readonly assets = new Map<string, Asset>();
  /** Textures without their pictures, by url. */
  private readonly empty = new Map<string, Texture>();

  /**
   * Takes each url once and settles when all have ended; the result lists those that failed, and they may be asked for
   * again. The kind follows the extension: png, jpg and webp are images, json is parsed and otherwise untouched,
   * fnt is a bitmap font in text form with its pictures, and all else stays bytes.
   */
  async load(requests: Iterable<AssetRequest>, progress?: (done: number, of: number) => void): Promise<LoadFault[]> {
    const wanted = new Map<string, Required<Exclude<AssetRequest, string>>>();
    for (const request of requests) {
      const asset = typeof request === 'string' ? { url: request, kind: kindOf(request) } : request;
      wanted.set(keyOf(asset.kind, asset.url), asset);
    }
    let done = 0;
    const faults = await Promise.all(
      Array.from(wanted, async ([key, { url, kind }]) => {
        const fault = await this.begin(key, url, kind).fault;
        progress?.(++done, wanted.size);
        return fault;
      }),
    );
    return faults.filter((fault) => fault !== undefined);
  }

  texture(url: string): Texture | undefined {
    return (this.get('image', url) as Texture | undefined) ?? this.empty.get(url);
  }
  json<T = unknown>(url: string): T | undefined {
    return this.get('json', url) as T | undefined;
  }
  text(url: string): string | undefined {
    return this.get('text', url) as string | undefined;
  }
  bytes(url: string): ArrayBuffer | undefined {
    return this.get('bytes', url) as ArrayBuffer | undefined;
  }
  /** Nothing too where the file was loaded and holds no font. */
  font(url: string): BitmapFont | undefined {
    return this.get('font', url) as BitmapFont | undefined;
  }

  /** A picture of that size may be drawn before it is loaded: it shows nothing until then. */
  expect(url: string, width: number, height: number): void {
    if (!this.texture(url)) this.empty.set(url, emptyTexture(width, height));
  }

  /** Whether a picture is still to come that may be drawn already. */
  awaits(url: string): boolean {
    return this.empty.has(url);
  }

  /** Of expected pictures the one whose place players see empty, or have seen last; the first where nobody misses any. */
  mostMissed(urls: readonly string[]): string | undefined {
    const drawnAt = (url: string) => this.empty.get(url)?.drawnAt ?? -1;
    return urls.slice().sort((one, other) => drawnAt(other) - drawnAt(one))[0];
  }

  /** Frees the picture of a url, or ends its loading. What was made with it stays, and shows it again once it is loaded anew. */
  drain(url: string): void {
    this.stop('image', url);
    const texture = this.get('image', url);
    if (!(texture instanceof Texture)) return;
    drainTexture(texture);
    this.assets.delete(keyOf('image', url));
    this.empty.set(url, texture);
  }

  /** Drains all pictures whose urls are meant. */
  drainAll(isMeant: (url: string) => boolean): void {
    const pictures = [...this.assets.keys()].filter((key) => key.startsWith(PICTURE));
    for (const url of pictures.map((key) => key.slice(PICTURE.length))) if (isMeant(url)) this.drain(url);
  }

  /** Forgets a url and frees its picture; cuts of it read `destroyed`. */
  release(url: string): void {
    for (const kind of ['image', 'json', 'text', 'bytes', 'font'] as const) {
      this.stop(kind, url);
      free(this.get(kind, url));
      this.assets.delete(keyOf(kind, url));
    }
    free(this.empty.get(url));
    this.empty.delete(url);
  }

  /** A texture from a page canvas or picture, under a name of its own. */
  adopt(name: string, picture: Picture): Texture {
    this.release(name);
    const texture = textureFrom(picture);
    this.assets.set(keyOf('image', name), { value: texture });
    return texture;
  }

  private stop(kind: AssetKind, url: string): void {
    const asset = this.assets.get(keyOf(kind, url));
    if (!asset?.life) return;
    asset.life.abort(new FileError('FILE_LOST', url));
    this.assets.delete(keyOf(kind, url));
  }

  private get(kind: AssetKind, url: string): unknown {
    return this.assets.get(keyOf(kind, url))?.value;
  }

  private begin(key: string, url: string, kind: AssetKind): Asset {
    const known = this.assets.get(key);
    if (known) return known;
    const life = new AbortController();
    const asset: Asset = { life };
    this.assets.set(key, asset);
    asset.fault = this.fill(asset, url, kind, life.signal).catch((cause: unknown) => {
      // Nothing is wrong with what was called off: it may be asked for again.
      if (life.signal.aborted) return { url, cause: life.signal.reason as unknown };
      this.assets.delete(key);
      return { url, cause };
    });
    return asset;
  }

  private async fill(asset: Asset, url: string, kind: AssetKind, signal: AbortSignal): Promise<undefined> {
    const content = await this.read(url, kind, signal);
    // Drained or released, and maybe begun anew, while it was decoded.
    signal.throwIfAborted();
    asset.value = kind === 'image' ? this.show(url, content as ImageBitmap) : content;
    delete asset.life;
  }

  private async read(url: string, kind: AssetKind, signal: AbortSignal): Promise<unknown> {
    const bytes = await this.source.bytes(url, signal);
    if (kind === 'font') return this.readFont(url, textOf(bytes));
    try {
      return await CONTENTS[kind](bytes);
    } catch (error) {
      throw new FileError('FILE_BROKEN', url, error);
    }
  }

  private show(url: string, picture: ImageBitmap): Texture {
    const expected = this.empty.get(url);
    const texture = expected ?? textureFrom(picture);
    texture.file = async () => new Blob([await this.source.bytes(url)]);
    if (!expected) return texture;
    this.empty.delete(url);
    fillTexture(texture, picture);
    if (texture.mayBeMultiplied) void mendColors(texture);
    return texture;
  }

  private async readFont(url: string, text: string): Promise<BitmapFont | undefined> {
    const file = readBitmapFont(text);
    if (!file) return undefined;
    const pages = file.pages.map((page) => url.slice(0, url.lastIndexOf('/') + 1) + page);
    const [fault] = await this.load(pages.map((page) => ({ url: page, kind: 'image' })));
    if (fault) throw fault.cause;
    return new BitmapFont(
      file,
      pages.map((page) => this.texture(page)!),
    );
  }
}

export const assets = new Assets();

const keyOf = (kind: AssetKind, url: string) => `${kind} ${url}`;
const PICTURE = keyOf('image', '');

function kindOf(url: string): AssetKind {
  const extension = /^[^?#]*\.(\w+)(?:[?#]|$)/.exec(url)?.[1]?.toLowerCase() ?? '';
  return KINDS[extension] ?? 'bytes';
}

function free(value: unknown): void {
  if (value instanceof Texture) freeTexture(value);
}
