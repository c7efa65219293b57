import { ModelWriter } from '../../../v2/src/packages/write';
import type { AssetRow } from '../../hosted/bundle/rows';
import { darker, lighter, linear, picture, radial, type Canvas, type Colour, type Pen } from '../../kit';
import type { Patch } from './solids';

/** Dots of one side. */
export const COAT = 256;

/** The parts of the picture that solid bodies wear: strips that are laid around them, and a round light. */
export const STRIPS = {
  main: [0, 0, 1, 0.3],
  trim: [0, 0.31, 1, 0.5],
  glass: [0, 0.51, 1, 0.7],
  dark: [0, 0.71, 1, 0.8],
  star: [0.01, 0.81, 0.19, 0.99],
  sign: [0.21, 0.81, 0.39, 0.99],
} as const satisfies Record<string, Patch>;

export interface CoatColours {
  readonly main: Colour;
  readonly trim: Colour;
  readonly glass: Colour;
  readonly dark?: Colour;
}

/** There are no lamps in the sea: light from above is painted on. The ends of a strip lie above, its middle below. */
export const coat =
  ({ main, trim, glass, dark = '#241a4a' }: CoatColours, decorate?: (pen: Pen) => void, sign?: (pen: Pen) => void) =>
  (): Canvas =>
    picture(COAT, COAT, (pen) => {
      const strip = ([, top, , bottom]: Patch, colour: Colour, shine: number) => {
        pen.fillStyle = linear(pen, 0, 0, COAT, 0, [
          lighter(colour, 0.4 + shine),
          [0.1, lighter(colour, 0.15)],
          [0.26, darker(colour, 0.15)],
          [0.5, darker(colour, 0.62)],
          [0.7, darker(colour, 0.3)],
          [0.9, colour],
          lighter(colour, 0.4 + shine),
        ]);
        pen.fillRect(0, top * COAT, COAT, (bottom - top) * COAT + 2);
      };
      strip(STRIPS.main, main, 0.1);
      decorate?.(pen);
      strip(STRIPS.trim, trim, 0.35);
      strip(STRIPS.glass, glass, 0.4);
      strip(STRIPS.dark, dark, 0);
      const [left, top, right, bottom] = STRIPS.star.map((share) => share * COAT) as [number, number, number, number];
      const [x, y, r] = [(left + right) / 2, (top + bottom) / 2, (right - left) / 2];
      pen.fillStyle = radial(pen, x, y, r, ['#ffffff', [0.4, glass], darker(glass, 0.5)]);
      pen.fillRect(left, top, right - left, bottom - top);
      if (!sign) return;
      pen.translate(((STRIPS.sign[0] + STRIPS.sign[2]) / 2) * COAT, y);
      sign(pen);
    });

/** Rows of scales over the main strip. */
export const scales = (pen: Pen, colour: Colour): void => {
  for (let row = 0; row < 6; row++) {
    for (let i = 0; i < 17; i++) {
      pen.beginPath();
      pen.arc((i + (row % 2) / 2) * 16, row * 13, 8, 0, Math.PI);
      pen.lineWidth = 1.6;
      pen.strokeStyle = colour;
      pen.stroke();
    }
  }
};

/** Ribs that run from one end of a body to the other. */
export const ribs = (pen: Pen, colour: Colour, count = 16): void => {
  pen.fillStyle = colour;
  for (let i = 0; i < count; i++) pen.fillRect((i / count) * COAT, 0, COAT / count / 3, STRIPS.main[3] * COAT);
};

/** A picture as models and trails take it. */
export const texture = (image: string): AssetRow => ({
  path: `${image}/texture`,
  type: 'cc.Texture2D',
  write: (writer, find, path) =>
    new ModelWriter(writer).texture(path, find('cc.ImageAsset', image), { wrap: 'repeat' }),
});
