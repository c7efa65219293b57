import { apart, darker, fade, lighter, linear, radial, type Colour, type Pen } from '../kit';
import { blob, type Spot } from '../creatures/curve';
import { oval, volume } from '../creatures/volume';

/** The shine of an upright tube, from its left edge to its right one. */
export const tubeShine = (pen: Pen, x: number, w: number, colour: Colour) =>
  linear(pen, x - w / 2, 0, x + w / 2, 0, [
    darker(colour, 0.55),
    [0.16, colour],
    [0.3, lighter(colour, 0.75)],
    [0.42, lighter(colour, 0.2)],
    [0.7, darker(colour, 0.25)],
    [0.9, darker(colour, 0.6)],
    [1, darker(colour, 0.3)],
  ]);

/** A tube standing on its foot; it may be wider at one end. */
export function barrel(
  pen: Pen,
  x: number,
  top: number,
  foot: number,
  topWidth: number,
  footWidth: number,
  colour: Colour,
): void {
  const outline: Spot[] = [
    [x - footWidth / 2, foot],
    [x - topWidth / 2, top],
    [x + topWidth / 2, top],
    [x + footWidth / 2, foot],
  ];
  pen.beginPath();
  for (const spot of outline) pen.lineTo(...spot);
  pen.closePath();
  pen.lineWidth = 2.4;
  pen.strokeStyle = darker(colour, 0.82);
  pen.stroke();
  pen.fillStyle = tubeShine(pen, x, Math.max(topWidth, footWidth), colour);
  pen.fill();
}

/** A round band around a tube. */
export function band(pen: Pen, x: number, y: number, w: number, h: number, colour: Colour): void {
  pen.beginPath();
  pen.roundRect(x - w / 2, y - h / 2, w, h, h * 0.45);
  pen.lineWidth = 2.2;
  pen.strokeStyle = darker(colour, 0.82);
  pen.stroke();
  pen.fillStyle = tubeShine(pen, x, w, colour);
  pen.fill();
  pen.fillStyle = linear(pen, 0, y - h / 2, 0, y + h / 2, ['#ffffff66', [0.4, '#ffffff00'], '#00000040']);
  pen.fill();
}

/** The open end of a barrel with the glow of what waits inside. */
export function muzzle(pen: Pen, x: number, y: number, w: number, rim: Colour, glowing: Colour): void {
  const h = w * 0.34;
  volume(pen, oval(x, y, w / 2, h / 2), rim, { lineWidth: 2.4 });
  blob(pen, oval(x, y, w * 0.36, h * 0.34));
  pen.fillStyle = radial(pen, x, y, w * 0.38, [lighter(glowing, 0.6), glowing, darker(glowing, 0.75)]);
  pen.fill();
}

/** A domed button or gem set into metal. */
export function dome(pen: Pen, x: number, y: number, radius: number, colour: Colour, rim: Colour): void {
  pen.beginPath();
  pen.arc(x, y, radius * 1.3, 0, 7);
  pen.lineWidth = 1.6;
  pen.strokeStyle = darker(rim, 0.8);
  pen.stroke();
  pen.fillStyle = linear(pen, 0, y - radius * 1.3, 0, y + radius * 1.3, [lighter(rim, 0.7), rim, darker(rim, 0.5)]);
  pen.fill();
  pen.beginPath();
  pen.arc(x, y, radius, 0, 7);
  pen.fillStyle = radial(pen, x, y + radius * 0.35, radius * 1.2, [
    lighter(colour, 0.6),
    [0.5, colour],
    [1, darker(colour, 0.6)],
  ]);
  pen.fill();
  apart(pen, () => {
    blob(pen, oval(x - radius * 0.15, y - radius * 0.42, radius * 0.58, radius * 0.34));
    pen.fillStyle = fade('#ffffff', 0.75);
    pen.fill();
  });
}
