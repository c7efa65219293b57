import { SceneNode, type Texture } from '../../../../engine/index';
import { fail } from '../../../src/primitives';
import { glyphHeight, writeGlyphs } from '../art/bitmap-text';
import { moneyArt } from './money-art';

/** What wallets and wins are drawn with; another one may stand in. */
export interface PymMoneyPort {
  /** A text in one of the pack's money fonts, as large as its node. */
  number(pack: number, text: string, font: string, spacing: number): SceneNode;
  board(pack: number): Texture;
  coin(pack: number): Texture | undefined;
}

export const nativePort: PymMoneyPort = {
  number(pack, text, font, spacing) {
    const { frames, page } = moneyArt(pack).fonts.get(font) ?? fail('PYM_MONEY_FONT_NOT_LOADED');
    const glyphs = [...text].map((character) => frames[character] ?? fail(`PYM_MONEY_GLYPH_MISSING ${character}`));
    const node = new SceneNode(text);
    node.input = 'off';
    const end = writeGlyphs(node, page, glyphs, spacing);
    return node.size(Math.max(1, end - spacing), Math.max(1, ...glyphs.map(glyphHeight)));
  },
  board: (pack) => moneyArt(pack).board,
  coin: (pack) => moneyArt(pack).coin,
};
