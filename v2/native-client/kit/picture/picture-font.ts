import type { Rect, SceneNode } from '../../../../engine/index';
import type { AssetRecord } from '../../../src/packages';
import { fieldsOf, numberOr } from '../../../src/packages/model/records';
import { fail } from '../../../src/primitives';
import { cornersOf, type FrameArt } from './frame-art';

export interface Glyph {
  /** In the font's picture, clear borders included. */
  readonly rect: Rect;
  readonly xOffset: number;
  readonly yOffset: number;
  readonly xAdvance: number;
}

/** Letters that a game has drawn for its amounts. */
export interface PictureFont {
  readonly frame: FrameArt;
  /** By character code. */
  readonly glyphs: Readonly<Record<number, Glyph>>;
  /** The size that it is drawn in. */
  readonly size: number;
  readonly lineHeight: number;
}

/** A font in the size that a game uses it in. */
export interface SizedFont {
  readonly font: PictureFont;
  readonly size: number;
}

interface FontSource {
  read(id: string): Promise<AssetRecord>;
  frameUuid(id: string): Promise<FrameArt>;
  readonly codes: { readonly font: string };
}

/** Some games' fonts need not say how high a line is: as high as the size, then. */
export async function readPictureFont(source: FontSource, id: string, needsHeight = true): Promise<PictureFont> {
  const record = await source.read(id);
  const { fontDefDictionary, fontSize, commonHeight } = fieldsOf(record.fields(0)?.data.fntConfig);
  const picture = record.dependencies.find(({ field }) => field === 'spriteFrame');
  const size = numberOr(fontSize, 0);
  const lineHeight = numberOr(commonHeight, needsHeight ? 0 : size);
  if (!picture || !fontDefDictionary || !(size > 0) || !(lineHeight > 0)) return fail(source.codes.font);
  const glyphs = fontDefDictionary as PictureFont['glyphs'];
  return { frame: await source.frameUuid(picture.uuid), glyphs, size, lineHeight };
}

/** A letter's place around the middle of its text, and what it shows of the font's picture. */
interface Letter {
  readonly to: Rect;
  readonly from: Rect;
}

/** Nothing where the font lacks a letter. What lies in the picture's cut-off borders takes room and isn't drawn. */
function layOut({ frame, glyphs, size, lineHeight }: PictureFont, text: string, wanted: number) {
  const row = Array.from(text, (character) => glyphs[character.charCodeAt(0)]);
  if (row.includes(undefined)) return undefined;
  const scale = wanted / size;
  const [trimX, trimY] = trimOf(frame);
  const letters: Letter[] = [];
  let pen = -row.reduce((sum, glyph) => sum + glyph!.xAdvance, 0) / 2;
  for (const glyph of row) {
    const { rect, xOffset, yOffset, xAdvance } = glyph!;
    const x = Math.max(rect.x, trimX);
    const y = Math.max(rect.y, trimY);
    const width = Math.min(rect.x + rect.width, trimX + frame.width) - x;
    const height = Math.min(rect.y + rect.height, trimY + frame.height) - y;
    if (width > 0 && height > 0) {
      const left = (pen + xOffset + x - rect.x) * scale;
      const top = (yOffset + y - rect.y - lineHeight / 2) * scale;
      const to = { x: left, y: top, width: width * scale, height: height * scale };
      letters.push({ to, from: { x: x - trimX, y: y - trimY, width, height } });
    }
    pen += xAdvance;
  }
  return letters;
}

/** How much of the picture's left and upper border is cut off. */
const trimOf = ({ originalWidth, originalHeight, width, height, offsetX, offsetY }: FrameArt) =>
  [(originalWidth - width) / 2 + offsetX, (originalHeight - height) / 2 + offsetY] as const;

/** Adds a text to the node's drawing, its middle on the node's origin. False, and nothing drawn, where a letter is missing. */
export function drawPictureText(
  node: SceneNode,
  font: PictureFont | undefined,
  text: string,
  size: number,
  tint = '#ffffff',
): boolean {
  const letters = font && layOut(font, text, size);
  if (!letters) return false;
  for (const { to, from } of letters) {
    const { width, height } = font.frame;
    const [right, bottom] = [from.x + from.width, from.y + from.height];
    const uvs = cornersOf(font.frame, from.x / width, from.y / height, right / width, bottom / height);
    node.draw.image(font.frame.atlas, to.x, to.y, to.width, to.height, { uvs, tint });
  }
  return true;
}

export interface TextBounds {
  readonly minX: number;
  readonly minY: number;
  readonly maxX: number;
  readonly maxY: number;
}

/** The box around a text as it would be drawn; nothing where that shows nothing. */
export function measurePictureText(font: PictureFont, text: string, size: number): TextBounds | undefined {
  const letters = layOut(font, text, size);
  if (!letters?.length) return undefined;
  return {
    minX: Math.min(...letters.map(({ to }) => to.x)),
    minY: Math.min(...letters.map(({ to }) => to.y)),
    maxX: Math.max(...letters.map(({ to }) => to.x + to.width)),
    maxY: Math.max(...letters.map(({ to }) => to.y + to.height)),
  };
}
