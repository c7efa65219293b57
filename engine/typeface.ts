import { fallbackFont, type LetterSource } from './fallback-font';
import { LetterPages } from './letter-pages';
import type { Texture } from './texture';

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
const COLORED = /\p{Emoji_Presentation}|\ufe0f/u;

/** One font family in one weight: the widths of its characters, and their pictures at any size. */
export class Typeface {
  private readonly widths = new Map<string, number>();
  private readonly pairs = new Map<string, number>();
  private letters = new Map<string, Letter | undefined>();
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
   * The picture of a character: its body, or with an outline width the outline alone, which lies half outside of the body.
   * `shift` moves it right by a part of a pixel. Nothing for blanks, and for characters whose font is still loading.
   */
  letter(character: string, size: number, shift: number, outline: number): Letter | undefined {
    if (this.generation !== letterPages.generation) {
      this.letters.clear();
      this.generation = letterPages.generation;
    }
    const source = fallbackFont.source(character);
    if (source === 'loading') return undefined;
    const key = `${character}${size},${shift},${outline},${source}`;
    if (this.letters.has(key)) return this.letters.get(key);
    const letter = this.paint(character, this.css(size, source), shift, outline);
    this.letters.set(key, letter);
    return letter;
  }

  private paint(character: string, font: string, shift: number, outline: number): Letter | undefined {
    const context = measuring();
    context.font = font;
    const box = context.measureText(character);
    const edge = Math.ceil(outline / 2) + 1;
    const left = Math.floor(-box.actualBoundingBoxLeft) - edge;
    const top = Math.floor(-box.actualBoundingBoxAscent) - edge;
    const width = Math.ceil(box.actualBoundingBoxRight + shift) + edge - left;
    const height = Math.ceil(box.actualBoundingBoxDescent) + edge - top;
    if (box.actualBoundingBoxRight <= -box.actualBoundingBoxLeft) return undefined;
    const texture = letterPages.add(width, height, (page, x, y) => {
      Object.assign(page, { font, fillStyle: '#fff', strokeStyle: '#fff', lineWidth: outline, lineJoin: 'round' });
      if (outline) page.strokeText(character, x - left + shift, y - top);
      else page.fillText(character, x - left + shift, y - top);
    });
    return { texture, left, top, colored: COLORED.test(character) };
  }

  private css(size: number, source: LetterSource): string {
    const family = source === 'fallback' ? fallbackFont.family : this.family;
    return `${this.weight} ${size}px "${family}", sans-serif`;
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
