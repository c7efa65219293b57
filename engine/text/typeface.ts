import { fallbackFont, type LetterSource } from './fallback-font';
import { LetterPages } from './letter-pages';
import type { Texture } from '../texture';

/** A letter's picture and where it lies from the letter's place on the base line, in pixels of the screen. */
export interface Letter {
  readonly texture: Texture;
  readonly left: number;
  readonly top: number;
  /** Emoji keep their own colours. */
  readonly colored: boolean;
}

export const letterPages = new LetterPages();

/** Widths are measured at this size and scaled: small sizes are rounded by some machines. */
const MEASURED = 100;
/** Farther than any page is wide. */
const AWAY = 10_000;
const COLORED = /\p{Emoji_Presentation}|\ufe0f/u;

/** One font family in one weight: the widths of its characters, and their pictures at any size. */
export class Typeface {
  private readonly widths = new Map<string, number>();
  private readonly pairs = new Map<string, number>();
  private readonly sets = new Map<string, LetterSet>();
  private generation = 0;

  constructor(
    private readonly family: string,
    private readonly weight: string,
  ) {}

  /** The width before the next character, as a share of the font size. */
  readonly advance = (character: string, next?: string): number => {
    const width = this.width(character);
    // Only Latin letters stand closer or wider beside certain others.
    if (!next || !isLatin(character) || !isLatin(next)) return width;
    const pair = character + next;
    let together = this.pairs.get(pair);
    if (together === undefined) this.pairs.set(pair, (together = this.measure(pair, 'machine')));
    return together - this.width(next);
  };

  private width(character: string): number {
    const source = fallbackFont.source(character);
    // As wide as Chinese characters are, until the font has come.
    if (source === 'loading') return 1;
    const key = source === 'machine' ? character : `${character} ${source}`;
    let width = this.widths.get(key);
    if (width === undefined) this.widths.set(key, (width = this.measure(character, source)));
    return width;
  }

  private measure(text: string, source: LetterSource): number {
    const context = measuring();
    context.font = this.css(MEASURED, source);
    return context.measureText(text).width / MEASURED;
  }

  /**
   * The letters at one size: their bodies, or with an outline width the outlines alone, which lie half outside of the bodies.
   * A blur softens their edges.
   */
  letters(size: number, outline: number, blur = 0): LetterSet {
    if (this.generation !== letterPages.generation) {
      this.sets.clear();
      this.generation = letterPages.generation;
    }
    const key = `${size} ${outline} ${blur}`;
    let set = this.sets.get(key);
    if (!set) this.sets.set(key, (set = new LetterSet((...which) => this.paint(size, outline, blur, ...which))));
    return set;
  }

  private paint(
    size: number,
    outline: number,
    blur: number,
    character: string,
    shift: number,
    source: LetterSource,
  ): Letter | undefined {
    const context = measuring();
    const font = (context.font = this.css(size, source));
    const box = context.measureText(character);
    const edge = Math.ceil(outline / 2 + blur * 1.5) + 1;
    const left = Math.floor(-box.actualBoundingBoxLeft) - edge;
    const top = Math.floor(-box.actualBoundingBoxAscent) - edge;
    const width = Math.ceil(box.actualBoundingBoxRight + shift) + edge - left;
    const height = Math.ceil(box.actualBoundingBoxDescent) + edge - top;
    if (box.actualBoundingBoxRight <= -box.actualBoundingBoxLeft) return undefined;
    const texture = letterPages.add(width, height, (page, x, y) => {
      Object.assign(page, { font, fillStyle: '#fff', strokeStyle: '#fff', lineWidth: outline, lineJoin: 'round' });
      // Soft letters are shadows of some that are drawn beside the page: not every browser has another way.
      const aside = blur ? AWAY : 0;
      Object.assign(page, { shadowColor: blur ? '#fff' : 'transparent', shadowBlur: blur, shadowOffsetX: aside });
      if (outline) page.strokeText(character, x - left + shift - aside, y - top);
      else page.fillText(character, x - left + shift - aside, y - top);
    });
    return { texture, left, top, colored: COLORED.test(character) };
  }

  private css(size: number, source: LetterSource): string {
    const family = source === 'fallback' ? fallbackFont.family : this.family;
    return `${this.weight} ${size}px "${family}", sans-serif`;
  }
}

/** Letters of one typeface, size and outline, each painted when it is first needed. */
class LetterSet {
  private readonly letters = new Map<string, (Letter | undefined)[]>();

  constructor(private readonly paint: (character: string, shift: number, source: LetterSource) => Letter | undefined) {}

  /**
   * A character's picture, moved right by some quarters of a pixel. Nothing for blanks, and for characters whose font is
   * still loading.
   */
  get(character: string, quarters: number): Letter | undefined {
    const source = fallbackFont.source(character);
    if (source === 'loading') return undefined;
    // A character that was given up may still come later, in another font.
    const key = source === 'machine' ? character : `${character} ${source}`;
    let shifted = this.letters.get(key);
    if (!shifted) this.letters.set(key, (shifted = []));
    if (!(quarters in shifted)) shifted[quarters] = this.paint(character, quarters / 4, source);
    return shifted[quarters];
  }
}

const typefaces = new Map<string, Typeface>();

export function typeface(family: string, bold: boolean): Typeface {
  const key = `${family}${bold}`;
  let found = typefaces.get(key);
  if (!found) typefaces.set(key, (found = new Typeface(family, bold ? 'bold' : 'normal')));
  return found;
}

const isLatin = (character: string) =>
  (character >= 'A' && character <= 'z') || (character >= '\u00c0' && character < '\u0250');

let context: CanvasRenderingContext2D | undefined;
function measuring(): CanvasRenderingContext2D {
  return (context ??= document.createElement('canvas').getContext('2d')!);
}
