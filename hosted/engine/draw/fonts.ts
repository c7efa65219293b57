import { BitmapFont as StageFont, type Texture } from '../../../engine/index';
import { Asset } from '../assets/asset';
import type { SpriteFrame } from './sprite-frame';

/** A letter in the font's picture, as packages say it. */
export interface Glyph {
  readonly rect: { readonly x: number; readonly y: number; readonly width: number; readonly height: number };
  readonly xOffset: number;
  readonly yOffset: number;
  readonly xAdvance: number;
}

export interface FontConfig {
  readonly fontSize: number;
  /** The height of a line. */
  readonly commonHeight: number;
  /** By character code. */
  readonly fontDefDictionary: Readonly<Record<number, Glyph>>;
}

/** Letters drawn by hand, in one picture. */
export class BitmapFont extends Asset {
  fntConfig!: FontConfig;
  spriteFrame: SpriteFrame | null = null;

  readonly #faces = new Map<number, StageFont>();

  get fontSize(): number {
    return this.fntConfig.fontSize;
  }

  /** The stage's side of it, with some more pixels after each letter. */
  face(spacing: number): StageFont | undefined {
    const { texture } = this.spriteFrame ?? {};
    if (!texture) return undefined;
    let face = this.#faces.get(spacing);
    if (!face) this.#faces.set(spacing, (face = this.#faceOf(texture, spacing)));
    return face;
  }

  #faceOf(texture: Texture, spacing: number): StageFont {
    const { fontSize: size, commonHeight: lineHeight, fontDefDictionary } = this.fntConfig;
    const { originalSize, offset } = this.spriteFrame!;
    const cutLeft = (originalSize.width - texture.width) / 2 + offset.x;
    const cutTop = (originalSize.height - texture.height) / 2 - offset.y;
    const characters = new Map(
      Object.entries(fontDefDictionary).map(([code, { rect, xOffset, yOffset, xAdvance }]) => {
        // The picture's clear borders may have been cut off, through letters that reach into them.
        const left = Math.max(rect.x, cutLeft);
        const top = Math.max(rect.y, cutTop);
        const letter = {
          page: 0,
          x: left - cutLeft,
          y: top - cutTop,
          width: Math.max(0, Math.min(rect.x + rect.width, cutLeft + texture.width) - left),
          height: Math.max(0, Math.min(rect.y + rect.height, cutTop + texture.height) - top),
          left: xOffset + left - rect.x,
          // The stage's lines are as high as the font's size, and letters stand in the middle of them.
          top: yOffset + top - rect.y + (size - lineHeight) / 2,
          advance: xAdvance + spacing,
        };
        return [String.fromCharCode(Number(code)), letter];
      }),
    );
    return new StageFont({ size, lineHeight, pages: [], characters, kernings: new Map() }, [texture]);
  }
}

/** A font file, known to the page by its family. */
export class TTFFont extends Asset {
  family = 'sans-serif';
}

export type Font = BitmapFont | TTFFont;
