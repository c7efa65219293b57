import type { Texture } from '../texture';

export interface BitmapLetter {
  readonly texture: Texture;
  /** From the pen to the picture, down from the top of the line. */
  readonly left: number;
  readonly top: number;
}

interface FontCharacter {
  page: number;
  x: number;
  y: number;
  width: number;
  height: number;
  left: number;
  top: number;
  advance: number;
}

/** What a font file in text form says, in pixels of its pages. */
export interface BitmapFontFile {
  size: number;
  lineHeight: number;
  pages: string[];
  characters: Map<string, FontCharacter>;
  kernings: Map<string, number>;
}

/** Letters drawn by hand, in one or more pictures. */
export class BitmapFont {
  constructor(
    private readonly file: BitmapFontFile,
    private readonly pages: readonly Texture[],
  ) {}

  /** The size that the letters are drawn at unscaled. */
  get size(): number {
    return this.file.size;
  }
  get lineHeight(): number {
    return this.file.lineHeight;
  }

  has(character: string): boolean {
    return this.file.characters.has(character);
  }

  measure(text: string): number {
    const characters = [...text];
    return characters.reduce((sum, each, index) => sum + this.advance(each, characters[index + 1]), 0) * this.size;
  }

  /** The width before the next character, as a share of the font size. */
  readonly advance = (character: string, next?: string): number => {
    const found = this.file.characters.get(character);
    // Number fonts leave the blank out.
    if (!found) return character === ' ' ? 1 / 3 : 0;
    const kerning = next ? (this.file.kernings.get(character + next) ?? 0) : 0;
    return (found.advance + kerning) / this.size;
  };

  letter(character: string): BitmapLetter | undefined {
    const found = this.file.characters.get(character);
    const page = found && this.pages[found.page];
    if (!page || !found.width || !found.height) return undefined;
    return { texture: page.cut(found.x, found.y, found.width, found.height), left: found.left, top: found.top };
  }
}

/** Reads a font file in text form; nothing where it holds no font. */
export function readBitmapFont(text: string): BitmapFontFile | undefined {
  const file: BitmapFontFile = { size: 0, lineHeight: 0, pages: [], characters: new Map(), kernings: new Map() };
  for (const line of text.split(/\r?\n/)) {
    const [tag = ''] = line.trim().split(/\s/, 1);
    const fields = new Map(Array.from(line.matchAll(/(\w+)=(?:"([^"]*)"|(\S+))/g), (m) => [m[1], m[2] ?? m[3] ?? '']));
    const number = (name: string) => Number(fields.get(name)) || 0;
    const character = (name: string) => String.fromCodePoint(Math.min(Math.max(number(name), 0), 0x10ffff));
    // Some tools write the size as a negative number.
    if (tag === 'info') file.size = Math.abs(number('size'));
    else if (tag === 'common') file.lineHeight = number('lineHeight');
    else if (tag === 'page') file.pages[number('id')] = fields.get('file') ?? '';
    else if (tag === 'kerning') file.kernings.set(character('first') + character('second'), number('amount'));
    else if (tag === 'char')
      file.characters.set(character('id'), {
        page: number('page'),
        x: number('x'),
        y: number('y'),
        width: number('width'),
        height: number('height'),
        left: number('xoffset'),
        top: number('yoffset'),
        advance: number('xadvance'),
      });
  }
  file.size ||= file.lineHeight;
  return file.size && file.characters.size ? file : undefined;
}
