/*
 * Writes each number font as a picture and a text descriptor in the BMFont format. One set of
 * cells serves both, so the letters and the places that the descriptor gives for them can't drift
 * apart.
 */
import type { Rect } from '../../v2/src/records/geometry';
import type { Output } from '../kit';
import { digitSheet, GOLD_DIGITS, type DigitStyle } from './digits';

const DIGITS = '0123456789';

const look = (fill: DigitStyle['fill'], outline: DigitStyle['outline']): DigitStyle => ({
  fill,
  outline,
  outlineWidth: 2,
});
const SILVER = look(['#ffffff', '#dcebf5', '#8fa9bd', '#eaf4fb'], '#1d2f42');
const BLUE = look(['#f0fbff', '#9fe0ff', '#2f9fe8'], '#06264d');
const ROSE = look(['#fff0f6', '#ffa8cc', '#f0508c'], '#5a0a30');
const RED = look(['#fff4d8', '#ffb04a', '#f0382c'], '#4a0808');

/** The client's number fonts: characters, size, line height and colours. */
const FONTS: Readonly<Record<string, readonly [characters: string, size: number, line: number, style: DigitStyle]>> = {
  common: [`${DIGITS}+-/x`, 32, 32, GOLD_DIGITS],
  commonHome: [`${DIGITS}+-/x`, 32, 32, GOLD_DIGITS],
  gold: [`${DIGITS}+`, 32, 32, GOLD_DIGITS],
  silver: [`${DIGITS}+`, 32, 32, SILVER],
  level: [DIGITS, 32, 32, BLUE],
  charm: [`${DIGITS}+-`, 26, 26, ROSE],
  power: [DIGITS, 32, 32, GOLD_DIGITS],
  goddess: [DIGITS, 26, 26, ROSE],
  gold2: [DIGITS, 30, 28, GOLD_DIGITS],
  rank: [`${DIGITS} `, 32, 32, SILVER],
  vip: [DIGITS, 32, 32, RED],
  alarm: [DIGITS, 36, 36, RED],
};

/**
 * Clear pixels between neighbours, so that smoothing at a cell's edge doesn't pick up the next
 * letter.
 */
const GAP = 2;

/** Descriptors and pages of the number fonts. */
export function make(output: Output): void {
  for (const [name, [characters, size, line, style]] of Object.entries(FONTS)) {
    // Size 32 gives cells 19 wide and 27 high.
    const width = Math.round(size * 0.6);
    const height = Math.round(size * 0.84);
    const cells: Record<string, Rect> = {};
    [...characters].forEach((character, index) => {
      // Signs are as high as they are wide.
      const own = /[\d/]/.test(character) ? height : width;
      // Cells stand in one row, 21 apart at size 32. They are keyed by character, so a font's
      // characters must not repeat.
      cells[character] = { x: index * (width + GAP), y: 0, width, height: own };
    });
    const sheet = digitSheet([characters.length * (width + GAP), height], cells, style);
    output.image(`fishing/typography/${name}_0.png`, sheet);
    const rows = Object.entries(cells).map(([character, { x, y, width: w, height: h }]) => {
      // Centres the cell in the line: at line height 32 a digit 27 high starts at 3, and a sign 19
      // high at 7.
      const top = Math.round((line - h) / 2);
      // The advance is one less than the width, so neighbouring cells overlap by a pixel and
      // numbers look closer set.
      const place = `x=${x} y=${y} width=${w} height=${h} xoffset=0 yoffset=${top} xadvance=${w - 1}`;
      return `char id=${character.codePointAt(0)} ${place} page=0 chnl=15`;
    });
    output.text(
      `fishing/typography/${name}.fnt`,
      `${[
        `info face="${name}" size=${size}`,
        `common lineHeight=${line} base=${height} scaleW=${sheet.width} scaleH=${sheet.height} pages=1`,
        `page id=0 file="${name}_0.png"`,
        `chars count=${rows.length}`,
        ...rows,
      ].join('\n')}\n`,
    );
  }
}
