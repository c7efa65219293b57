import { SceneNode, type Texture } from '../../../../engine/index';
import { fail } from '../../../src/primitives';
import type { PymLabelRecord } from '../../../src/records/pym-art';
import { formatPymCredits } from '../PymCurrency';
import { activePack, resourceImage } from './active-pack';
import { crop } from './crops';
import type { PymFrame } from './pack-meta';

/** All numbers have this box, whatever their font. */
const NUMBER_HEIGHT = 115;

export const glyphWidth = ({ w, sourceW }: PymFrame): number => sourceW ?? w;
export const glyphHeight = ({ h, sourceH }: PymFrame): number => sourceH ?? h;

/** Draws one character after the other; gives the place of the next one. */
export function writeGlyphs(
  node: SceneNode,
  image: Texture | undefined,
  glyphs: readonly PymFrame[],
  spacing = 0,
): number {
  let pen = 0;
  for (const glyph of glyphs) {
    const { x, y, w, h, offX = 0, offY = 0 } = glyph;
    if (image) node.draw.image(crop(image, x, y, w, h), pen + offX, offY);
    pen += glyphWidth(glyph) + spacing;
  }
  return pen;
}

type Glyphs = Readonly<Record<string, PymFrame | undefined>>;

/** Fonts that were made for whole numbers get a point from the foot of their 1: an amount without it would be another. */
function glyphOf(glyphs: Glyphs, character: string): PymFrame | undefined {
  const one = glyphs['1'];
  if (character !== '.' || glyphs['.'] || !one) return glyphs[character];
  const { x, y, w, h, offY = 0 } = one;
  const size = h / 5;
  const foot = { x: x + (w - size) / 2, y: y + h - size, w: size, h: size };
  return { ...foot, offX: size / 4, offY: offY + h - size, sourceW: size * 1.5, sourceH: glyphHeight(one) };
}

/** Digits in a bitmap font of the active pack; characters that the font lacks are left out. */
export function dragonNumber(text: string, font = 'Bonus_Symbol_103_CreditEnd_FNT'): SceneNode {
  const image = resourceImage(`${font}_png`);
  const frames = activePack().fonts.get(font)?.frames ?? {};
  const node = new SceneNode(text);
  return node.size(
    writeGlyphs(
      node,
      image,
      [...text].flatMap((character) => glyphOf(frames, character) ?? []),
    ),
    NUMBER_HEIGHT,
  );
}

/** A credit amount in a bitmap font. */
export const dragonMoney = (credits: number, font: string, prefix = ''): SceneNode =>
  dragonNumber(prefix + formatPymCredits(credits), font);

/** A text that fits its label's box, centred on the parent's origin. Every character has to be in the font. */
export function dragonBitmapLabel(text: string, label: PymLabelRecord): SceneNode {
  const { name: font, letterSpacing = 0, scaleX, scaleY } = label;
  const image = resourceImage(`${font}_png`);
  const frames = activePack().fonts.get(font)?.frames ?? {};
  const glyphs = [...text].map(
    (character) => glyphOf(frames, character) ?? fail(`PYM_BUTTON_GLYPH_MISSING ${font}:${character}`),
  );
  const node = new SceneNode(text);
  const end = writeGlyphs(node, image, glyphs, letterSpacing);
  const width = Math.max(1, end - (text ? letterSpacing : 0));
  const height = Math.max(0, ...glyphs.map(glyphHeight));
  const scale = Math.min(scaleX, scaleY, label.width / width, label.heigh / Math.max(1, height));
  node.input = 'off';
  return node
    .size(width, height)
    .scale(scale)
    .at((-width * scale) / 2, (-height * scale) / 2);
}
