/*
 * Turns a picture of glyphs and its font table into a function that writes numbers on a node. The
 * slow part happens once: the table is read, and each glyph's place in the atlas is worked out.
 * The returned painter then only measures, scales and draws, so it can run whenever a value
 * changes.
 */
import type { SceneNode } from '../../../../engine/index';
import { fieldsOf, numberOr } from '../../../src/packages/model/records';
import { fail, requireValue } from '../../../src/primitives';
import { refOf, type AssetRef } from '../package/rows';
import type { MarlVexaArt } from './MarlVexaArt';

/** Writes a number in the middle of a node, in place of what it has drawn. Too wide a text shrinks. */
export type PaintNumber = (node: SceneNode, value: string, size: number, maxWidth?: number) => void;

/**
 * Sizes and offsets are in the font's own units; the painter scales them.
 */
interface Glyph {
  readonly uvs: readonly number[];
  readonly width: number;
  readonly height: number;
  readonly xOffset: number;
  readonly yOffset: number;
  readonly xAdvance: number;
}

export async function prepareLabelAtlas(art: MarlVexaArt, ref: AssetRef): Promise<PaintNumber> {
  const { spriteFrame, _fntConfig } = await art.assets.record(ref);
  const font = fieldsOf(_fntConfig);
  const fontSize = numberOr(font.fontSize, 0);
  const picture = refOf(spriteFrame);
  if (!fontSize || picture === undefined) return fail(`MARL_NATIVE_LABEL_ATLAS: ${ref}`);
  const frame = await art.assets.frame(picture);
  requireValue(!frame.rotated, `MARL_NATIVE_LABEL_ATLAS_ROTATED: ${ref}`);
  const atlas = await art.texture(frame.image);
  const [left, top, width, height] = frame.rect;
  // Glyph boxes count from the corner of the untrimmed picture, so the trimmed border is taken off
  // again. With left 100, original width 64, trimmed width 60 and offset 1, x0 is 100 - 2 - 1 =
  // 97. The vertical offset points up, hence its opposite sign.
  const x0 = left - (frame.originalSize[0] - width) / 2 - frame.offset[0];
  const y0 = top - (frame.originalSize[1] - height) / 2 + frame.offset[1];
  const glyphs = new Map<number, Glyph>();
  for (const [code, value] of Object.entries(fieldsOf(font.fontDefDictionary))) {
    const { rect, xOffset, yOffset, xAdvance } = fieldsOf(value);
    const box = fieldsOf(rect);
    const [x, y, across, down] = [box.x, box.y, box.width, box.height].map((side) => numberOr(side, 0)) as [
      number,
      number,
      number,
      number,
    ];
    glyphs.set(Number(code), {
      uvs: atlas.corners({ x: x0 + x, y: y0 + y, width: across, height: down }),
      width: across,
      height: down,
      xOffset: numberOr(xOffset, 0),
      yOffset: numberOr(yOffset, 0),
      xAdvance: numberOr(xAdvance, across),
    });
  }
  // Half a line's height; taking it from each glyph's offset centres the line on the node's point.
  const middle = numberOr(font.commonHeight, fontSize) / 2;

  return (node, value, size, maxWidth = Infinity) => {
    // A character without a glyph is dropped and takes no room.
    const line = Array.from(value).flatMap((character) => glyphs.get(character.charCodeAt(0)) ?? []);
    const total = line.reduce((sum, { xAdvance }) => sum + xAdvance, 0);
    // With font size 32, size 40, a total of 200 and a maximum of 150, the scale is min(1.25,
    // 0.75) = 0.75. An empty line divides by 1 instead of 0.
    const scale = Math.min(size / fontSize, maxWidth / (total || 1));
    node.draw.clear();
    let pen = (-total * scale) / 2;
    for (const { uvs, width: across, height: down, xOffset, yOffset, xAdvance } of line) {
      const y = (yOffset - middle) * scale;
      node.draw.image(atlas, pen + xOffset * scale, y, across * scale, down * scale, { uvs });
      pen += xAdvance * scale;
    }
  };
}
