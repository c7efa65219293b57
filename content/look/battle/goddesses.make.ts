/*
 * Paints the goddesses as separate parts: body, eyes, face and, for any other name, a sleeve with
 * its arm. The start of a picture's name picks the colours and its end picks the part. Body and
 * arm are drawn in fixed measures and scaled to the box, while the features of the face keep their
 * size in picture units.
 */
import { GODS } from '../../../client/src/shared/effects/actors/gods';
import { flip, trace } from '../../creatures/curve';
import { paintEye } from '../../creatures/fish/fish-paint';
import { oval, stroke, volume } from '../../creatures/volume';
import { glow, type Colour, type Output, type Pen } from '../../kit';
import { drawSprites, type Painter } from '../sprites';

interface Robes {
  readonly robe: Colour;
  readonly trim: Colour;
  readonly hair: Colour;
}

const SKIN: Colour = '#ffdcc0';
const ROBES: Readonly<Record<string, Robes>> = {
  nvshen02: { robe: '#f4f8ff', trim: '#f2c04a', hair: '#f0c860' },
  nvshen03: { robe: '#5a3a9c', trim: '#c89aff', hair: '#2c2048' },
  nvshen04: { robe: '#e0482c', trim: '#ffc23c', hair: '#b0281c' },
};

/** In measures of 100 x 150. The face comes on top of it. */
function body(pen: Pen, { robe, trim, hair }: Robes): void {
  glow(pen, 50, 46, 48, trim, 0.5);
  volume(pen, trace('50,4 30,10 24,36 18,74 34,60 50,66 66,60 82,74 76,36 70,10'), hair);
  volume(pen, trace('36,52 30,80 38,98 12,146 88,146 62,98 70,80 64,52 50,58'), robe);
  // The hem lines are mirrored about x = 0 and only then moved to the body's middle at 50; moving
  // them first would throw one side out of the box.
  for (const side of [-1, 1])
    stroke(
      pen,
      flip(side, '6,98 26,142').map(([x, y]) => [50 + x, y] as const),
      2.4,
      trim,
    );
  stroke(pen, trace('37,97 50,101 63,97'), 4, trim);
  volume(pen, trace('44,42 45,56 50,60 55,56 56,42'), SKIN, { lineWidth: 1.4 });
  volume(pen, oval(50, 30, 14, 17), SKIN, { lineWidth: 1.6 });
  volume(pen, trace('34,30 38,12 50,7 62,12 66,30 58,18 50,16 42,18'), hair, { lineWidth: 1.4 });
  volume(pen, trace('40,12 43,2 47,8 50,-2 53,8 57,2 60,12 50,15'), trim, { lineWidth: 1.4 });
}

/**
 * The eyes lie evenly about x = 32, as does the mouth of the face, which suits a picture about 64
 * wide. The pen must not be scaled before this call.
 */
const eyes = (pen: Pen, y: number, size: number): void => {
  for (const x of [18, 46]) paintEye(pen, { at: [x, y], size, iris: '#3a8ad0' }, { line: '#4a2a3a' });
};

const goddess: Painter = (pen, { w, h }, { name }) => {
  // "nvshen02_body" gives the key "nvshen02". The name needs an underscore and its key an entry in
  // ROBES, or there are no colours to read.
  const robes = ROBES[name.slice(0, name.indexOf('_'))]!;
  if (name.endsWith('body')) {
    pen.scale(w / 100, h / 150);
    body(pen, robes);
  } else if (name.endsWith('yanjing')) {
    eyes(pen, h / 2, 8);
  } else if (name.endsWith('face')) {
    volume(pen, oval(w / 2, h / 2, w * 0.46, h * 0.47), SKIN, { lineWidth: 2 });
    eyes(pen, h * 0.48, 7);
    stroke(pen, trace('25,62 32,67 39,62'), 2.6, '#c83a5a');
  } else {
    pen.scale(w / 120, h / 160);
    volume(pen, trace('34,6 22,60 40,104 62,96 64,50 60,8'), robes.robe);
    volume(pen, trace('40,100 44,124 58,150 76,148 72,126 62,96'), SKIN, { lineWidth: 2 });
    stroke(pen, trace('38,102 64,95'), 6, robes.trim);
  }
};

/** The goddesses, part by part. */
export function make(output: Output): void {
  const parts = Object.values(GODS).flatMap(({ frames }) => frames);
  // Goddesses may list the same frame; the map by uuid keeps one of each, so it is drawn once.
  drawSprites(output, new Map(parts.map((frame) => [frame.uuid, frame])).values(), () => goddess);
}
