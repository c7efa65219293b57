/*
 * Draws small signs and currency icons straight onto a pen, scaled to the box they get. Each is
 * built up in layers from back to front, so the order of fills and strokes decides what stays
 * visible. The helpers for circles and stars only lay a path, and the caller then fills, strokes
 * or clips it.
 */
import {
  apart,
  bevel,
  caption,
  downwards,
  fade,
  inset,
  linear,
  radial,
  roundBox,
  type Box,
  type Colour,
  type Pen,
} from '../kit';

const circle = (pen: Pen, x: number, y: number, radius: number) => {
  pen.beginPath();
  pen.arc(x, y, radius, 0, Math.PI * 2);
};

/** A star of five points, the mark on coins. */
export function star(pen: Pen, x: number, y: number, radius: number, inner = 0.46): void {
  pen.beginPath();
  for (let point = 0; point < 10; point++) {
    // Ten corners lie 36 degrees apart, and the quarter turn back puts the first one at the top.
    // Odd corners are the inner ones: a radius of 50 puts them at 23.
    const angle = (point * Math.PI) / 5 - Math.PI / 2;
    const reach = point % 2 ? radius * inner : radius;
    pen.lineTo(x + Math.cos(angle) * reach, y + Math.sin(angle) * reach);
  }
  pen.closePath();
}

/** A gold coin with a raised rim and a star. */
export function coin(pen: Pen, box: Box): void {
  // The coin stays two pixels inside the shorter side, so a box of 88 by 78 gives a radius of 37.
  // The box must be larger than four pixels, since arc refuses a negative radius.
  const [x, y, r] = [box.x + box.w / 2, box.y + box.h / 2, Math.min(box.w, box.h) / 2 - 2];
  circle(pen, x, y, r);
  pen.fillStyle = linear(pen, x - r, y - r, x + r, y + r, ['#fff6c0', [0.35, '#ffc93c'], [0.7, '#c9700a'], '#ffd56b']);
  pen.fill();
  // At radius 37 the line is 1.85 wide; small coins keep at least one pixel.
  pen.lineWidth = Math.max(1, r * 0.05);
  pen.strokeStyle = '#7a3c00';
  pen.stroke();
  circle(pen, x, y, r * 0.8);
  pen.fillStyle = radial(pen, x - r * 0.2, y - r * 0.3, r * 1.1, ['#ffe98a', [0.6, '#ffb92b'], '#e58a0c']);
  pen.fill();
  pen.strokeStyle = '#a85a06';
  pen.stroke();
  // A darker star, slightly larger and lower, goes under the bright one and shows as its lower
  // edge.
  star(pen, x, y + r * 0.05, r * 0.52);
  pen.fillStyle = '#b9650a';
  pen.fill();
  star(pen, x, y, r * 0.5);
  pen.fillStyle = downwards(pen, { y: y - r / 2, h: r }, ['#fffbe0', '#ffd65c']);
  pen.fill();
  // A clip can only be narrowed, so it is kept apart from whatever is drawn later. The slanted
  // gleam starts outside the coin and needs the clip to end at its rim.
  apart(pen, () => {
    circle(pen, x, y, r);
    pen.clip();
    pen.fillStyle = '#ffffff4d';
    pen.beginPath();
    pen.moveTo(x - r * 0.75, y - r);
    pen.lineTo(x - r * 0.35, y - r);
    pen.lineTo(x - r * 0.95, y + r * 0.4);
    pen.lineTo(x - r * 1.35, y + r * 0.4);
    pen.fill();
  });
}

/** A cut diamond seen from the side. */
export function diamond(pen: Pen, box: Box, colour: Colour = '#35c8ff'): void {
  // Corners are given as shares of the box: 0.5 across a width of 88 is 44 pixels from its left
  // edge.
  const at = (x: number, y: number) => [box.x + box.w * x, box.y + box.h * y] as const;
  const facet = (fill: Colour, ...corners: readonly (readonly [number, number])[]) => {
    pen.beginPath();
    for (const [x, y] of corners) pen.lineTo(...at(x, y));
    pen.closePath();
    pen.fillStyle = fill;
    pen.fill();
    pen.lineWidth = box.w * 0.012;
    pen.strokeStyle = '#ffffffa0';
    pen.stroke();
  };
  // The whole outline is filled first, so no background shows through the seams between the
  // facets.
  facet('#0a5fb8', [0.08, 0.38], [0.26, 0.14], [0.74, 0.14], [0.92, 0.38], [0.5, 0.9]);
  facet('#a9efff', [0.08, 0.38], [0.26, 0.14], [0.36, 0.38]);
  facet('#e9fcff', [0.26, 0.14], [0.5, 0.14], [0.36, 0.38]);
  facet('#8de5ff', [0.5, 0.14], [0.64, 0.38], [0.36, 0.38]);
  facet('#c9f6ff', [0.5, 0.14], [0.74, 0.14], [0.64, 0.38]);
  facet(colour, [0.74, 0.14], [0.92, 0.38], [0.64, 0.38]);
  facet(colour, [0.08, 0.38], [0.36, 0.38], [0.5, 0.9]);
  facet('#7edcff', [0.36, 0.38], [0.64, 0.38], [0.5, 0.9]);
  facet('#138bdc', [0.64, 0.38], [0.92, 0.38], [0.5, 0.9]);
  // The dark outline comes last, over the pale edges that the facets leave along the rim.
  pen.lineWidth = box.w * 0.03;
  pen.strokeStyle = '#053a78';
  pen.beginPath();
  const outline: readonly [number, number][] = [
    [0.08, 0.38],
    [0.26, 0.14],
    [0.74, 0.14],
    [0.92, 0.38],
    [0.5, 0.9],
  ];
  for (const [x, y] of outline) pen.lineTo(...at(x, y));
  pen.closePath();
  pen.stroke();
}

/** A glossy heart, the mark of charm. */
export function heart(pen: Pen, box: Box): void {
  const at = (x: number, y: number) => [box.x + box.w * x, box.y + box.h * y] as const;
  pen.beginPath();
  pen.moveTo(...at(0.5, 0.88));
  // The left half climbs from the tip to the notch and the right half mirrors it back down. Some
  // control points lie outside the box, but the curve only bends towards them: its left side
  // reaches about 0.13 of the width.
  pen.bezierCurveTo(...at(-0.12, 0.45), ...at(0.16, -0.02), ...at(0.5, 0.3));
  pen.bezierCurveTo(...at(0.84, -0.02), ...at(1.12, 0.45), ...at(0.5, 0.88));
  pen.fillStyle = radial(pen, ...at(0.35, 0.32), box.w * 0.7, ['#ffd3e2', [0.35, '#ff5c93'], '#b70f4c']);
  pen.fill();
  pen.lineWidth = box.w * 0.04;
  pen.strokeStyle = '#ffdfa0';
  pen.stroke();
}

/** A small square button with a sign on it. */
export function signButton(
  pen: Pen,
  box: Box,
  sign: 'plus' | 'minus' | 'question',
  colours: readonly [Colour, Colour],
): void {
  const face = inset(box, 1);
  const radius = box.w * 0.26;
  roundBox(pen, face, radius);
  // The first colour holds down to the middle, and only the lower half shades into the second.
  pen.fillStyle = downwards(pen, face, [colours[0], [0.5, colours[0]], colours[1]]);
  pen.fill();
  const gloss = { x: face.x + face.w * 0.12, y: face.y + face.h * 0.09, w: face.w * 0.76, h: face.h * 0.34 };
  roundBox(pen, gloss, radius * 0.8);
  pen.fillStyle = downwards(pen, gloss, ['#ffffffb8', '#ffffff1a']);
  pen.fill();
  bevel(pen, face, radius, box.w * 0.055, '#f5cf6a');
  const [x, y, arm] = [box.x + box.w / 2, box.y + box.h / 2, box.w * 0.22];
  if (sign === 'question') {
    caption(pen, '?', x, y, {
      size: box.h * 0.62,
      weight: 900,
      fill: ['#ffffff'],
      outline: '#06264d',
      outlineWidth: 2,
    });
    // The question mark is lettering, so it leaves before the strokes that make up the other two
    // signs.
    return;
  }
  // The dark line is wider than the white one and remains as an edge around it: about 27 and 17
  // pixels at a width of 136.
  for (const [style, width] of [
    [fade('#00204a', 0.65), 0.2],
    ['#ffffff', 0.125],
  ] as const) {
    pen.strokeStyle = style;
    pen.lineWidth = box.w * width;
    pen.beginPath();
    pen.moveTo(x - arm, y);
    pen.lineTo(x + arm, y);
    if (sign === 'plus') {
      pen.moveTo(x, y - arm);
      pen.lineTo(x, y + arm);
    }
    pen.stroke();
  }
}
