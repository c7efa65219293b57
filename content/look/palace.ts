/*
 * Paints a faint palace of five towers on a common ground line. `palace` places the towers by
 * shares of the picture's width, `tower` stacks storeys that get narrower upwards, and `storey`
 * paints a wall, its windows and the roof over them. The outer towers come first and the broad
 * middle one last, so it stands in front. A haze painted after them hides their feet.
 */
import { apart, darker, fade, glow, lighter, linear, type Colour, type Pen } from '../kit';

/** A curved roof over a row of lit windows; `width` across its eaves. */
function storey(pen: Pen, x: number, y: number, width: number, height: number, colour: Colour): void {
  const half = width / 2;
  pen.fillStyle = linear(pen, x - half, 0, x + half, 0, [
    darker(colour, 0.2),
    lighter(colour, 0.14),
    darker(colour, 0.25),
  ]);
  pen.fillRect(x - half * 0.72, y - height * 0.62, half * 1.44, height * 0.64);
  pen.fillStyle = '#ffe08ac0';
  // At least two windows, because the spacing below divides by `windows - 1`. A storey 100 wide
  // and 46 high gets 100 / 23, rounded to 4.
  const windows = Math.max(2, Math.round(width / (height * 0.5)));
  for (let index = 0; index < windows; index++) {
    const at = x - half * 0.58 + (half * 1.16 * index) / (windows - 1);
    pen.beginPath();
    pen.roundRect(at - height * 0.07, y - height * 0.42, height * 0.14, height * 0.3, height * 0.07);
    pen.fill();
  }
  pen.beginPath();
  pen.moveTo(x - half * 1.08, y - height * 0.72);
  pen.quadraticCurveTo(x - half * 0.8, y - height * 0.6, x - half * 0.4, y - height);
  pen.lineTo(x + half * 0.4, y - height);
  pen.quadraticCurveTo(x + half * 0.8, y - height * 0.6, x + half * 1.08, y - height * 0.72);
  pen.quadraticCurveTo(x + half * 0.7, y - height * 0.5, x, y - height * 0.52);
  pen.quadraticCurveTo(x - half * 0.7, y - height * 0.5, x - half * 1.08, y - height * 0.72);
  pen.fillStyle = linear(pen, 0, y - height, 0, y - height * 0.5, [lighter(colour, 0.4), darker(colour, 0.1)]);
  pen.fill();
}

function tower(pen: Pen, x: number, foot: number, width: number, storeys: number, colour: Colour): void {
  let [y, span] = [foot, width];
  for (let level = 0; level < storeys; level++) {
    storey(pen, x, y, span, span * 0.46, colour);
    // The next storey starts at 0.44 of the width while this one is 0.46 high, so they overlap
    // without a gap. From a width of 100 the next are 74 and 54.76 wide, with feet 44 and 76.56
    // above the ground.
    y -= span * 0.44;
    span *= 0.74;
  }
  // After the loop `y` and `span` describe the storey that would come next, so the spire stands on
  // the topmost roof and shrinks with it.
  pen.beginPath();
  pen.moveTo(x - span * 0.05, y);
  pen.lineTo(x, y - span * 0.55);
  pen.lineTo(x + span * 0.05, y);
  pen.fillStyle = lighter(colour, 0.5);
  pen.fill();
  glow(pen, x, y - span * 0.5, span * 0.4, '#ffe9a0', 0.7);
}

/** The sea king's palace far away in the haze. */
export function palace(pen: Pen, w: number, h: number, colour: Colour): void {
  const foot = h * 0.76;
  apart(pen, () => {
    pen.globalAlpha = 0.62;
    glow(pen, w * 0.5, foot - h * 0.12, h * 0.42, lighter(colour, 0.3), 0.35);
    for (const [at, width, storeys] of [
      [0.33, 0.085, 3],
      [0.67, 0.085, 3],
      [0.41, 0.1, 3],
      [0.59, 0.1, 3],
      [0.5, 0.15, 4],
    ] as const) {
      tower(pen, w * at, foot, w * width, storeys, colour);
    }
    // The haze grows from nothing to the full colour over exactly the height of the rectangle:
    // with h = 100 the foot is at 76 and it runs from 66 to 78.
    pen.fillStyle = linear(pen, 0, foot - h * 0.1, 0, foot + h * 0.02, [fade(colour, 0), colour]);
    pen.fillRect(w * 0.2, foot - h * 0.1, w * 0.6, h * 0.12);
  });
}
