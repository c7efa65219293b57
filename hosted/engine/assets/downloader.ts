import { assets } from '../../../engine/index';

export type Loaded<Type> = (error: Error | null, result: Type) => void;
/** Loads one file. A font gives its family, a sound its address, an image a texture of the stage. */
export type FileHandler = (url: string, options: unknown, done: Loaded<unknown>) => void;

/** How many files are fetched side by side, and begun in one frame. Higher priorities go first. */
export interface DownloadLimits {
  readonly maxConcurrency: number;
  readonly maxRequestsPerFrame: number;
  readonly priority: number;
}

const FRAME_MS = 16;

/** Lets files wait for their turn. */
class DownloadQueue {
  private readonly waiting: { readonly limits: DownloadLimits; readonly begin: () => void }[] = [];
  private running = 0;
  private begun = 0;

  turn(limits: DownloadLimits): Promise<void> {
    return new Promise((begin) => {
      const after = this.waiting.findIndex((each) => each.limits.priority < limits.priority);
      this.waiting.splice(after < 0 ? this.waiting.length : after, 0, { limits, begin });
      this.next();
    });
  }

  over(): void {
    this.running--;
    this.next();
  }

  private next(): void {
    for (let [first] = this.waiting; first && this.allows(first.limits); [first] = this.waiting) {
      this.waiting.shift();
      this.running++;
      if (this.begun++ === 0) setTimeout(() => this.nextFrame(), FRAME_MS);
      first.begin();
    }
  }

  private nextFrame(): void {
    this.begun = 0;
    this.next();
  }

  /** A page that nobody sees has no frames to be kept from. */
  private allows({ maxConcurrency, maxRequestsPerFrame }: DownloadLimits): boolean {
    const isHidden = globalThis.document?.hidden ?? false;
    return this.running < maxConcurrency && (isHidden || this.begun < maxRequestsPerFrame);
  }
}

/** Hands what becomes of a promise to a callback, which is how the engine's own functions answer. */
export async function answer<Type>(work: Promise<Type>, done: Loaded<Type>): Promise<void> {
  let result: Type;
  try {
    result = await work;
  } catch (error) {
    return done(error as Error, null as Type);
  }
  done(null, result);
}

/** Loads files by their extensions. */
export class Downloader {
  readonly _downloaders: Record<string, FileHandler> = {
    ...Object.fromEntries(['.png', '.jpg', '.jpeg', '.webp'].map((extension) => [extension, handler(loadImage)])),
    ...Object.fromEntries(['.mp3', '.ogg', '.wav'].map((extension) => [extension, handler(async (url) => url)])),
    '.json': handler(async (url) => JSON.parse(new TextDecoder().decode(await assets.source.bytes(url))) as unknown),
    '.ttf': handler(loadFont),
  };

  private readonly queue = new DownloadQueue();

  /** Games set these; the browser shares its connections out by itself. Bundles may have limits of their own. */
  maxConcurrency = 8;
  maxRequestsPerFrame = 8;
  readonly presets: Record<string, Readonly<Record<string, unknown>>> = {};

  /** Replaces the handler of an extension, as ".png". */
  register(extension: string, how: FileHandler): void {
    this._downloaders[extension] = how;
  }

  /** Files of other extensions are given as bytes. */
  async download(url: string, limits?: DownloadLimits): Promise<unknown> {
    if (!limits) return this.fetch(url);
    await this.queue.turn(limits);
    try {
      return await this.fetch(url);
    } finally {
      this.queue.over();
    }
  }

  private fetch(url: string): Promise<unknown> {
    const extension = /\.\w+(?=$|[?#])/.exec(url)?.[0].toLowerCase() ?? '';
    const how = this._downloaders[extension] ?? handler(loadBytes);
    return new Promise((resolve, reject) => how(url, {}, (error, result) => (error ? reject(error) : resolve(result))));
  }
}

function handler(load: (url: string) => Promise<unknown>): FileHandler {
  return (url, _options, done) => void answer(load(url), done);
}

const loadBytes = async (url: string) => new Uint8Array(await assets.source.bytes(url));

async function loadImage(url: string): Promise<unknown> {
  const [fault] = await assets.load([{ url, kind: 'image' }]);
  if (fault) throw fault.cause;
  return assets.texture(url);
}

async function loadFont(url: string): Promise<string> {
  const family = `hosted ${url.replace(/[^\w/.]/g, '')}`;
  const face = new FontFace(family, await assets.source.bytes(url));
  document.fonts.add(await face.load());
  return family;
}
