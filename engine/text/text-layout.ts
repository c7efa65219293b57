import { charactersOf, drawnParts } from './characters';

export type TextOverflow = 'visible' | 'shrink' | 'hidden' | 'ellipsis';

/** Lengths are pixels of the label; a width or height of 0 leaves that side open. */
export interface TextFrame {
  width: number;
  height: number;
  size: number;
  /** Extra pixels between letters, and between lines. */
  spacing?: number;
  leading: number;
  wrap: boolean;
  overflow: TextOverflow;
}

/** The width of a character before the next one, as a share of the font size. Words that run to the left count as one. */
export type Advance = (character: string, next?: string) => number;

export interface TextLine {
  readonly characters: readonly string[];
  /** The left edge of each character. */
  readonly at: readonly number[];
  readonly width: number;
}

export interface TextLayout {
  /** The font size that is drawn, after shrinking. */
  readonly size: number;
  readonly lines: readonly TextLine[];
  /** From the top of one line to the next. */
  readonly lineStep: number;
  readonly width: number;
  readonly height: number;
}

/** Breaks a text into lines and fits them into the frame. A line is as high as the font size. */
export function layOutText(text: string, frame: TextFrame, letterAdvance: Advance): TextLayout {
  const paragraphs = text.split(/\r?\n/).map(drawnParts);
  const { width, height, wrap, overflow, leading, spacing = 0 } = frame;
  const advance: Advance = spacing
    ? (letter, next) => letterAdvance(letter, next) + (next === undefined ? 0 : spacing / frame.size)
    : letterAdvance;

  const atSize = (size: number): TextLayout => {
    const limit = wrap && width ? width / size : Infinity;
    const lines = paragraphs.flatMap((paragraph) => wrapped(paragraph, limit, advance));
    return typeset(lines, size, (leading * size) / frame.size, advance);
  };
  const fits = (layout: TextLayout) =>
    (!width || layout.width <= width + 0.01) && (!height || layout.height <= height + 0.01);

  const full = atSize(frame.size);
  if (overflow === 'shrink' && !fits(full)) return shrunk(frame.size, atSize, fits);
  if (overflow === 'ellipsis' && !fits(full)) return shortened(full, frame, advance);
  return full;
}

function typeset(lines: readonly (readonly string[])[], size: number, leading: number, advance: Advance): TextLayout {
  const set = lines.map((characters): TextLine => {
    let width = 0;
    const at = characters.map((character, index) => {
      const left = width;
      width += advance(character, characters[index + 1]) * size;
      return left;
    });
    return { characters, at, width };
  });
  return {
    size,
    lines: set,
    lineStep: size + leading,
    width: Math.max(0, ...set.map((line) => line.width)),
    height: set.length * size + (set.length - 1) * leading,
  };
}

/** The largest size that fits, in half pixels: a number that grows a little must not ask for new letters each time. */
function shrunk(size: number, atSize: (size: number) => TextLayout, fits: (layout: TextLayout) => boolean): TextLayout {
  let [low, high] = [1, Math.ceil(size * 2)];
  while (high - low > 1) {
    const middle = (low + high) >> 1;
    if (fits(atSize(middle / 2))) low = middle;
    else high = middle;
  }
  return atSize(low / 2);
}

const ELLIPSIS = '…';

function shortened(full: TextLayout, frame: TextFrame, advance: Advance): TextLayout {
  const { size, lineStep, lines } = full;
  const rows = frame.height ? Math.max(1, Math.floor((frame.height - size) / lineStep + 1.001)) : lines.length;
  const limit = frame.width || Infinity;
  const kept = lines.slice(0, rows).map(({ characters, width }, row) => {
    const cutBelow = row === rows - 1 && lines.length > rows;
    if (width <= limit + 0.01 && !cutBelow) return characters;
    const left = [...characters];
    const lineWidth = () => typeset([[...left, ELLIPSIS]], size, 0, advance).width;
    while (left.length > 0 && (lineWidth() > limit || left.at(-1) === ' ')) {
      const shorter = charactersOf(left.pop()!).slice(0, -1).join('').trimEnd();
      if (shorter) left.push(shorter);
    }
    return [...left, ELLIPSIS];
  });
  return typeset(kept, size, lineStep - size, advance);
}

const WIDE = /[\u2e80-\u9fff\uac00-\ud7af\uf900-\ufaff\uff00-\uffef]|[\ud840-\ud87f]/;
const NOT_FIRST = /^[，。、！？；：）》」』】〕”’…—％%,.!?;:)\]}]/;
const NOT_LAST = /[（《「『【〔“‘([{￥¥$]$/;

/** Lines no wider than the limit. Chinese text breaks between any two characters, other text at its blanks. */
function wrapped(characters: readonly string[], limit: number, advance: Advance): string[][] {
  if (limit === Infinity) return [[...characters]];
  const lines: string[][] = [];
  let start = 0;
  let breakAt = 0;
  let width = 0;
  for (let index = 0; index < characters.length; index++) {
    const character = characters[index] ?? '';
    if (index > start && mayBreak(characters[index - 1] ?? '', character)) breakAt = index;
    width += advance(character, characters[index + 1]);
    // Blanks hang over the edge instead of starting a line.
    if (width <= limit + 0.001 || character === ' ' || index === start) continue;
    const end = breakAt > start ? breakAt : index;
    lines.push(trimmedEnd(characters.slice(start, end)));
    start = end;
    index = end - 1;
    width = 0;
  }
  lines.push(characters.slice(start));
  return lines;
}

function mayBreak(before: string, after: string): boolean {
  if (after === ' ' || NOT_FIRST.test(after) || NOT_LAST.test(before)) return false;
  return before === ' ' || WIDE.test(before) || WIDE.test(after);
}

function trimmedEnd(line: string[]): string[] {
  let end = line.length;
  while (end > 0 && line[end - 1] === ' ') end--;
  return line.slice(0, end);
}
