/*
 * Reads a label's picture font and works the label's letter spacing into the advance of each
 * glyph, so that the layout needs no notion of spacing.
 */
import type { AssetRecord } from '../../../src/packages';
import { numberOr, type Fields } from '../../../src/packages/model/records';
import type { PackageArt } from '../package/PackageArt';
import { readPictureFont, type SizedFont } from '../picture/picture-font';
import { component, linkedId } from './values';

const USUAL_SIZE = 40;

/** The font of a node's label, with the room that the label leaves between its letters. */
export async function labelFont(
  source: PackageArt,
  document: AssetRecord,
  node: Fields,
): Promise<SizedFont | undefined> {
  const label = component(document, node, 'cc.Label');
  const id = linkedId(document, label?._font);
  if (!id) return undefined;
  const font = await readPictureFont(source, id);
  const size = numberOr(label?._fontSize, USUAL_SIZE);
  // Advances are in the font's own size and get scaled later. Spacing 4 at size 20 in a font of 40
  // becomes 4 * 40 / 20 = 8, which drawing halves to 4 again.
  const spacing = (numberOr(label?._spacingX, 0) * font.size) / size;
  if (!spacing) return { font, size };
  const glyphs = Object.entries(font.glyphs).map(([code, glyph]) => [
    code,
    { ...glyph, xAdvance: glyph.xAdvance + spacing },
  ]);
  return { font: { ...font, glyphs: Object.fromEntries(glyphs) as typeof font.glyphs }, size };
}
