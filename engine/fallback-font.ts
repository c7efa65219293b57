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

  private subsets: () => Promise<readonly FontSubset[]> = async () => [];
  private faces: Promise<void> | undefined;
  private readonly sources = new Map<string, LetterSource>();
  private readonly wanted = new Set<string>();

  /** Takes the font's files, or a function that fetches the list once a character needs it. */
  use(subsets: readonly FontSubset[] | (() => Promise<readonly FontSubset[]>)): void {
    this.subsets = typeof subsets === 'function' ? subsets : async () => subsets;
    this.faces = undefined;
    this.sources.clear();
    this.changes++;
  }

  /** Where to take a character from; starts loading it if need be. */
  source(character: string): LetterSource {
    // Every machine draws Latin letters.
    if (character < '\u0250') return 'machine';
    let source = this.sources.get(character);
    if (!source) {
      source = machineDraws(character) ? 'machine' : 'loading';
      this.sources.set(character, source);
      if (source === 'loading') this.want(character);
    }
    return source;
  }

  /** A family for page elements; the fallback stands in it only where the machine has no Chinese. */
  css(family: string): string {
    const fallback = this.source('鱼') === 'fallback' ? `, "${this.family}"` : '';
    return `"${family}"${fallback}, sans-serif`;
  }

  private want(character: string): void {
    if (this.wanted.size === 0) queueMicrotask(() => void this.load());
    this.wanted.add(character);
  }

  private async load(): Promise<void> {
    const characters = [...this.wanted];
    this.wanted.clear();
    try {
      await (this.faces ??= this.register());
      // The page picks the files by their ranges.
      const loaded = this.family ? await document.fonts.load(`16px "${this.family}"`, characters.join('')) : [];
      for (const character of characters) this.sources.set(character, loaded.length ? 'fallback' : 'machine');
    } catch {
      // Drawn as the machine can, until another try.
      for (const character of characters) this.sources.set(character, 'machine');
      setTimeout(() => this.forget(characters), RETRY_MS);
    }
    this.changes++;
  }

  private forget(characters: readonly string[]): void {
    this.faces = undefined;
    for (const character of characters) this.sources.delete(character);
    this.changes++;
  }

  private async register(): Promise<void> {
    // Without its Latin letters, which page elements would take from it although every machine has them.
    const subsets = (await this.subsets()).filter(({ unicodeRange }) => !/^U\+0+-/i.test(unicodeRange));
    this.family = subsets[0]?.family ?? '';
    // A face that has failed never loads again, so all are made anew.
    for (const face of [...document.fonts])
      if (face.family.replaceAll('"', '') === this.family) document.fonts.delete(face);
    for (const { family, url, unicodeRange, weight = 'normal' } of subsets)
      document.fonts.add(new FontFace(family, `url(${JSON.stringify(url)})`, { unicodeRange, weight }));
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

/** A character that no font of the machine has is drawn as the same empty box as one that doesn't exist. */
function machineDraws(character: string): boolean {
  const picture = pictureOf(character);
  missing ??= pictureOf('\u0378');
  return picture.some((pixel, index) => pixel !== missing?.[index]);
}
let missing: Uint32Array | undefined;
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
