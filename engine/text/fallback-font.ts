/**
 * Letters for machines that lack them. Each character that the machine's own fonts can't draw is looked up in a page
 * font cut into many small files, of which only the needed ones are loaded.
 */

/** One file of the font and the characters in it, as CSS writes them. */
export interface FontSubset {
  family: string;
  url: string;
  unicodeRange: string;
  weight?: string;
}

/** Where a character's picture comes from; 'loading' is over once `changes` has grown. */
export type LetterSource = 'machine' | 'fallback' | 'loading';

const RETRY_MS = 10_000;

export class FallbackFont {
  /** Grows when characters have arrived or were given up. */
  changes = 0;
  family = '';
  /** Resolves with the first character that the machine lacks and this font has brought. */
  readonly arrived: Promise<void>;

  private arrive!: () => void;
  private subsets: () => Promise<readonly FontSubset[]> = async () => [];
  private registered: Promise<void> | undefined;
  private readonly faces = new Map<FontFace, FontSubset>();
  private readonly sources = new Map<string, LetterSource>();

  constructor() {
    this.arrived = new Promise((resolve) => (this.arrive = resolve));
  }

  /** Takes the font's files, or a function that fetches the list once a character needs it. */
  use(subsets: readonly FontSubset[] | (() => Promise<readonly FontSubset[]>)): void {
    this.subsets = typeof subsets === 'function' ? subsets : async () => subsets;
    this.registered = undefined;
    this.sources.clear();
    this.changes++;
  }

  /** Where to take a character from; starts loading it if need be. */
  source(character: string): LetterSource {
    // Every machine draws Latin letters.
    if (character < '\u0250') return 'machine';
    let source = this.sources.get(character);
    if (!source) {
      source = machineDraws(character) ? 'machine' : this.has(character) ? 'fallback' : 'loading';
      this.sources.set(character, source);
      if (source === 'loading') void this.load(character);
    }
    return source;
  }

  /** A family for page elements; the fallback ends it only where the machine has no Chinese. */
  css(family: string): string {
    return `"${family}", sans-serif${this.source('鱼') === 'fallback' ? `, "${this.family}"` : ''}`;
  }

  /** Whether the file that it stands in has come with another character. */
  private has(character: string): boolean {
    return this.family !== '' && document.fonts.check(`16px "${this.family}"`, character);
  }

  private async load(character: string): Promise<void> {
    try {
      await (this.registered ??= this.register());
      // The page picks the file by its range, and loads it once for all characters.
      const faces = this.family ? await document.fonts.load(`16px "${this.family}"`, character) : [];
      this.sources.set(character, faces.length ? 'fallback' : 'machine');
      if (faces.length) this.arrive();
    } catch {
      // Drawn as the machine can, until another try.
      this.sources.set(character, 'machine');
      setTimeout(() => this.retry(character), RETRY_MS);
    }
    this.changes++;
  }

  private retry(character: string): void {
    if (this.faces.size === 0) this.registered = undefined;
    // A face that has failed never loads again.
    for (const [face, subset] of Array.from(this.faces)) {
      if (face.status !== 'error') continue;
      document.fonts.delete(face);
      this.faces.delete(face);
      this.addFace(subset);
    }
    this.sources.delete(character);
    this.changes++;
  }

  private async register(): Promise<void> {
    const subsets = await this.subsets();
    this.family = subsets[0]?.family ?? '';
    for (const subset of subsets) this.addFace(subset);
  }

  private addFace(subset: FontSubset): void {
    const { family, url, unicodeRange, weight = 'normal' } = subset;
    const face = new FontFace(family, `url(${JSON.stringify(url)})`, { unicodeRange, weight });
    document.fonts.add(face);
    this.faces.set(face, subset);
  }
}

export const fallbackFont = new FallbackFont();

/**
 * The list of files in the style sheet of a font package:
 * `fallbackFont.use(async () => fontSubsets((await import('@fontsource/noto-sans-sc/400.css?inline')).default))`.
 */
export function fontSubsets(css: string): FontSubset[] {
  return Array.from(css.matchAll(/@font-face\s*{([^}]*)}/g), ([, rule = '']) => {
    const value = (pattern: RegExp) => pattern.exec(rule)?.[1]?.trim() ?? '';
    return {
      family: value(/font-family:\s*['"]?([^'";]+)/),
      url: value(/url\(\s*['"]?([^'")]+)/),
      unicodeRange: value(/unicode-range:\s*([^;]+)/) || 'U+0-10FFFF',
      weight: value(/font-weight:\s*([^;]+)/) || 'normal',
    };
  });
}

/** Characters that don't exist, so no font has them. */
const UNKNOWN = ['\u0378', '\u1311', '\ua4c7', '\u2fe9'];
/** Up to 8 pixels of a code stray into what the others' boxes have in common. The thinnest character differs in 57. */
const STRAY_PIXELS = 24;

/**
 * A character that no font of the machine has is drawn as a box. Firefox writes the character's code into it, so what tells
 * is the part that the boxes of several unknown characters have in common.
 */
function machineDraws(character: string): boolean {
  const picture = pictureOf(character);
  let others = 0;
  for (const [index, pixel] of boxPixels()) if (picture[index] !== pixel) others += 1;
  return others > STRAY_PIXELS;
}

/** Drawn once for all characters of a frame, and anew in the next: another zoom draws letters and boxes a little otherwise. */
function boxPixels(): Map<number, number> {
  if (!box) queueMicrotask(() => (box = undefined));
  return (box ??= sharedPixels(UNKNOWN.map(pictureOf)));
}
let box: Map<number, number> | undefined;

function sharedPixels([first, ...others]: readonly Uint32Array[]): Map<number, number> {
  const pixels = Array.from(first!, (pixel, index) => [index, pixel] as const);
  return new Map(pixels.filter(([index, pixel]) => others.every((picture) => picture[index] === pixel)));
}
let sketch: CanvasRenderingContext2D | undefined;

function pictureOf(character: string): Uint32Array {
  if (!sketch) {
    const canvas = Object.assign(document.createElement('canvas'), { width: 20, height: 20 });
    sketch = canvas.getContext('2d', { willReadFrequently: true })!;
    sketch.font = '16px sans-serif';
  }
  sketch.clearRect(0, 0, 20, 20);
  sketch.fillText(character, 0, 16);
  return new Uint32Array(sketch.getImageData(0, 0, 20, 20).data.buffer);
}
