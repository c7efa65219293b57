import { SceneNode } from '../../../../engine/index';
import { glyphHeight, glyphWidth } from '../art/bitmap-text';
import { crop } from '../art/crops';
import type { PymFrame } from '../art/pack-meta';
import type { Credits } from '../PymCurrency';
import type { LobbySheet } from './lobby-art';
import type { LobbyLook } from './lobby-looks';

/** What a lobby shows of a tier. */
export interface PymTierBets {
  readonly powers: readonly Credits[];
  /** The tier has an open room. */
  readonly available: boolean;
}

/** The bets of a tier as a range; empty for a tier that can't be entered. */
export function pymDisplayedBet(card: PymTierBets | undefined): string {
  if (!card?.available) return '';
  const bets = card.powers.filter((bet) => Number.isFinite(bet) && bet > 0 && bet <= Number.MAX_SAFE_INTEGER);
  if (bets.length === 0) return '';
  const [lowest, highest] = [Math.min(...bets), Math.max(...bets)];
  return lowest === highest ? `${lowest}` : `${lowest}-${highest}`;
}

/** Draws a range in the lobby's digits around the node's origin, as large as the box allows. Without all glyphs it is empty. */
export function bitmapRange(text: string, { frames, image }: LobbySheet, box: LobbyLook['range']): SceneNode {
  const node = new SceneNode(text);
  const one = frames['1'];
  const slash: PymFrame | undefined = one && { x: 0, y: 0, w: Math.ceil(glyphWidth(one) * 0.62), h: glyphHeight(one) };
  const glyphs = [...text].flatMap((character) => (character === '/' ? slash : frames[character]) ?? []);
  if (!text || glyphs.length < text.length) return node;

  const width = glyphs.reduce((sum, glyph) => sum + glyphWidth(glyph), box.gap * (glyphs.length - 1));
  const height = Math.max(...glyphs.map(glyphHeight));
  let pen = -width / 2;
  for (const glyph of glyphs) {
    const { x, y, w, h, offX = 0, offY = 0 } = glyph;
    const rise = height * 0.28;
    if (glyph === slash) node.draw.line(pen + 1, rise, pen + w - 1, -rise, '#ffffff', Math.max(2, height / 13));
    else node.draw.image(crop(image, x, y, w, h), pen + offX, offY - glyphHeight(glyph) / 2);
    pen += glyphWidth(glyph) + box.gap;
  }
  return node.scale(Math.min(1, box.width / width, box.height / height));
}
