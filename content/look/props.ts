/*
 * Paints scenery for the background of the icons. Lantern, moon, compass and anchor take a point
 * and a size and scale with it, while `stars` and `lava` spread over the box they are given.
 * `stars` is called with a seed first and returns the painter, so it can be listed in a scene
 * directly. Fill, stroke and line settings are changed on the caller's pen, so a drawing that
 * follows should set its own.
 */
import {
  apart,
  bevel,
  darker,
  fade,
  glow,
  lighter,
  linear,
  radial,
  random,
  type Box,
  type Colour,
  type Pen,
} from '../kit';

/** A red paper lantern with a warm light. */
export function lantern(pen: Pen, x: number, y: number, size: number): void {
  glow(pen, x, y, size * 1.7, '#ffb04a', 0.8);
  pen.strokeStyle = '#ffd88a';
  pen.lineWidth = size * 0.07;
  // The cord is one line through the whole lantern. The body painted next hides its middle and
  // leaves the hanger above and the tassel below.
  pen.beginPath();
  pen.moveTo(x, y - size * 1.6);
  pen.lineTo(x, y + size * 1.1);
  pen.stroke();
  pen.beginPath();
  pen.ellipse(x, y, size * 0.68, size * 0.56, 0, 0, Math.PI * 2);
  pen.fillStyle = radial(pen, x, y, size * 0.75, ['#fff0a0', [0.35, '#ff7a3c'], '#b5141e']);
  pen.fill();
  pen.strokeStyle = '#ffd88a90';
  pen.lineWidth = size * 0.05;
  // Narrower ellipses of the body's height meet it at top and bottom and so look like ribs bent
  // round it.
  for (const width of [0.22, 0.48]) {
    pen.beginPath();
    pen.ellipse(x, y, size * width, size * 0.56, 0, 0, Math.PI * 2);
    pen.stroke();
  }
  pen.fillStyle = '#ffcf5c';
  // The two caps reach from 0.5 to 0.64 of the size above and below the centre, covering the
  // points at 0.56 where the ribs meet.
  pen.fillRect(x - size * 0.3, y - size * 0.64, size * 0.6, size * 0.14);
  pen.fillRect(x - size * 0.3, y + size * 0.5, size * 0.6, size * 0.14);
}

export function moon(pen: Pen, x: number, y: number, radius: number): void {
  glow(pen, x, y, radius * 2.4, '#dfe8ff', 0.7);
  pen.beginPath();
  pen.arc(x, y, radius, 0, Math.PI * 2);
  pen.fillStyle = radial(pen, x - radius * 0.3, y - radius * 0.3, radius * 1.4, ['#ffffff', '#f3f0d8', '#b9bedb']);
  pen.fill();
  pen.fillStyle = '#b9bfd866';
  // Offsets and sizes are shares of the radius. The crater furthest out reaches about 0.65 of it,
  // so none crosses the moon's edge and no clip is needed.
  for (const [dx, dy, size] of [
    [0.3, 0.2, 0.22],
    [-0.35, 0.35, 0.15],
    [0.1, -0.45, 0.13],
  ] as const) {
    pen.beginPath();
    pen.arc(x + dx * radius, y + dy * radius, size * radius, 0, Math.PI * 2);
    pen.fill();
  }
}

/** Small lights, a few of them with rays. */
export const stars =
  (seed: string) =>
  (pen: Pen, { w, h }: Box): void => {
    // The dice start afresh at each painting, so a seed stands for one sky. They are thrown in a
    // fixed order for each star; adding or removing a throw changes the stars after it.
    const dice = random(seed);
    for (let index = 0; index < 34; index++) {
      const [x, y, size] = [dice.between(0, w), dice.between(0, h * 0.72), dice.between(0.4, 1.5)];
      glow(pen, x, y, size * 3.4, dice.pick<Colour>(['#ffffff', '#bcd4ff', '#ffe6b0']), 0.9);
      // Sizes lie between 0.4 and 1.5, so only the largest stars go on to get a cross of rays.
      if (size < 1.25) continue;
      pen.strokeStyle = '#ffffffc0';
      pen.lineWidth = 0.5;
      pen.beginPath();
      pen.moveTo(x - size * 3, y);
      pen.lineTo(x + size * 3, y);
      pen.moveTo(x, y - size * 3);
      pen.lineTo(x, y + size * 3);
      pen.stroke();
    }
  };

export function compass(pen: Pen, x: number, y: number, radius: number): void {
  const face = { x: x - radius, y: y - radius, w: radius * 2, h: radius * 2 };
  pen.beginPath();
  pen.arc(x, y, radius, 0, Math.PI * 2);
  pen.fillStyle = radial(pen, x, y, radius, ['#fff7dc', '#e4cf9a']);
  pen.fill();
  apart(pen, () => {
    pen.translate(x, y);
    pen.rotate(0.5);
    // Two triangles share a base through the centre: the red one points up, the blue one down, and
    // both are turned by about 29 degrees.
    for (const [colour, tip] of [
      ['#d92b2b', -1],
      ['#2f5f9e', 1],
    ] as const) {
      pen.beginPath();
      pen.moveTo(0, radius * 0.72 * tip);
      pen.lineTo(radius * 0.2, 0);
      pen.lineTo(-radius * 0.2, 0);
      pen.fillStyle = colour;
      pen.fill();
    }
  });
  bevel(pen, face, radius, radius * 0.2, '#c98f2e');
}

export function anchor(pen: Pen, x: number, y: number, size: number): void {
  // Strokes the whole anchor once. Each moveTo begins a separate piece, so ring, shaft, bar and
  // arms are not joined by stray lines.
  const metal = (colour: Colour, width: number) => {
    pen.strokeStyle = colour;
    pen.lineWidth = size * width;
    pen.lineCap = 'round';
    pen.beginPath();
    pen.arc(x, y - size * 0.44, size * 0.09, 0, Math.PI * 2);
    pen.moveTo(x, y - size * 0.34);
    pen.lineTo(x, y + size * 0.44);
    pen.moveTo(x - size * 0.2, y - size * 0.2);
    pen.lineTo(x + size * 0.2, y - size * 0.2);
    pen.moveTo(x - size * 0.4, y + size * 0.1);
    pen.quadraticCurveTo(x - size * 0.34, y + size * 0.44, x, y + size * 0.46);
    pen.quadraticCurveTo(x + size * 0.34, y + size * 0.44, x + size * 0.4, y + size * 0.1);
    pen.stroke();
  };
  // The same shape three times, from broad to narrow: at a size of 100 the lines are 15, 10 and 3
  // wide, which leaves a dark edge of 2.5 on either side and a bright streak in the middle.
  metal('#0f2438', 0.15);
  metal('#7d93a6', 0.1);
  metal('#c9d8e4', 0.03);
}

/** A glowing crater in the distance with smoke of bubbles above it. */
export function lava(pen: Pen, { w, h }: Box): void {
  const top = h * 0.34;
  pen.beginPath();
  pen.moveTo(w * 0.12, h);
  pen.lineTo(w * 0.42, top);
  pen.lineTo(w * 0.62, top);
  pen.lineTo(w * 0.95, h);
  pen.fillStyle = linear(pen, 0, top, 0, h, ['#5a1c26', '#230a18']);
  pen.fill();
  glow(pen, w * 0.52, top, w * 0.24, '#ff9a3c', 1);
  const dice = random('lava');
  for (const from of [0.44, 0.5, 0.57, 0.6]) {
    pen.beginPath();
    let [x, y] = [w * from, top];
    pen.moveTo(x, y);
    while (y < h) {
      // Streams drift away from the crater's middle at 0.52. With a width of 149 the one from 0.44
      // moves about 1.9 to the left per step, plus a random 2.5 at most either way.
      x += (from - 0.52) * w * 0.16 + dice.between(-2.5, 2.5);
      y += h * 0.06;
      pen.lineTo(x, y);
    }
    pen.strokeStyle = fade('#ff7a1c', 0.9);
    pen.lineWidth = 3;
    pen.stroke();
    // The path is still in place, so this second stroke lays a thin bright core along the broad
    // orange one.
    pen.strokeStyle = lighter('#ffd04a', 0.2);
    pen.lineWidth = 1;
    pen.stroke();
  }
  // The opening spans 0.42 to 0.62 of the width, exactly the mountain's flat top, and goes last to
  // cover the points where the streams begin.
  pen.beginPath();
  pen.ellipse(w * 0.52, top, w * 0.1, h * 0.025, 0, 0, Math.PI * 2);
  pen.fillStyle = darker('#ffd060', 0.05);
  pen.fill();
}
