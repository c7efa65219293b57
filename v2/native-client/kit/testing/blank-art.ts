/*
 * Gives tests pictures that have a size but no pixels, and builds a one-frame clip and a font from
 * them. Each picture is adopted by the shared `assets` under a numbered name.
 */
import { vi } from 'vitest';
import { assets } from '../../../../engine/index';
import type { PictureFont } from '../picture/picture-font';
import type { ClipArt } from '../picture/clip-art';
import type { FrameArt } from '../picture/frame-art';
import { BlankBitmap } from './plain-package';

/**
 * Counts up with each blank picture, so that no two are adopted under one name.
 */
let made = 0;

/** A picture that shows nothing and can be measured. */
export function blankArt(width = 10, height = width): FrameArt {
  vi.stubGlobal('ImageBitmap', BlankBitmap);
  const atlas = assets.adopt(`blank ${(made += 1)}`, new BlankBitmap(width, height) as unknown as ImageBitmap);
  const size = { width, height, originalWidth: width, originalHeight: height };
  return { atlas, uv: atlas.uvs, offsetX: 0, offsetY: 0, ...size };
}

export const blankClip = (duration = 1, channels?: ClipArt['channels']): ClipArt => ({
  duration,
  speed: 1,
  tracks: [{ layer: '', frames: [{ at: 0, art: blankArt() }] }],
  channels,
});

/** Letters of 10 by 20 pixels, all alike. */
export function blankFont(letters = '+,.0123456789KMG'): PictureFont {
  // One glyph serves each letter, and its rect is the whole 10 by 20 picture. The keys are
  // character codes: '0' is found under 48.
  const glyph = { rect: { x: 0, y: 0, width: 10, height: 20 }, xOffset: 0, yOffset: 0, xAdvance: 10 };
  const glyphs = Object.fromEntries(Array.from(letters, (letter) => [letter.charCodeAt(0), glyph]));
  return { frame: blankArt(10, 20), glyphs, size: 20, lineHeight: 20 };
}
