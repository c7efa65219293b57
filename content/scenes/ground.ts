/*
 * Draws the ground of a scene: rock walls at the sides, and sand with ripples and light on it.
 * Both shapes are filled and then used as a clip, so the details painted afterwards stay inside
 * them. All irregularity comes from the `Random` that is passed in, so adding, removing or
 * reordering its calls changes everything drawn from it later.
 */
import { apart, darker, fade, lighter, linear, mix, radial, type Colour, type Pen, type Random } from '../kit';
import type { Spot } from '../creatures/curve';
import { blob } from '../creatures/curve';
import { stroke } from '../creatures/volume';

const W = 1280;
const H = 720;

/** Height of the sand: a wide hollow between the two reefs. */
export const sandAt = (x: number): number => 664 - 46 * Math.abs(x / W - 0.5) ** 1.6 * 3 + Math.sin(x / 70) * 3;

/** A wall of rock that comes in from one side, stepped and lit from above. `reach` is how far its foot comes. */
export function cliff(
  pen: Pen,
  chance: Random,
  side: 0 | 1,
  [top, reach]: readonly [top: number, reach: number],
  colour: Colour,
  soft: number,
): void {
  // The wall is worked out as if it stood at the left. For side 1 this mirrors each x, so 100
  // becomes 1180.
  const across = (x: number) => (side ? W - x : x);
  const edge: Spot[] = [];
  const steps = 9;
  for (let i = 0; i <= steps; i++) {
    // The edge runs from 0.16 of `reach` at the top to all of it at the foot, give or take 0.06.
    // Halfway down the power 1.7 leaves it at only about 0.42.
    const share = i / steps;
    // Steep above, drawn out at the foot.
    const x = reach * (0.16 + 0.84 * share ** 1.7) + chance.between(-0.06, 0.06) * reach;
    edge.push([across(x), top + (H - 40 - top) * share + chance.between(-14, 14)]);
  }
  const outline = () => {
    pen.beginPath();
    pen.moveTo(across(-60), H + 40);
    pen.lineTo(across(-60), top - 50);
    pen.lineTo(across(reach * 0.04), top - 34);
    for (const [i, [x, y]] of edge.entries()) {
      // Each step is a ledge with a drop below it.
      const next = edge[i + 1];
      pen.lineTo(x, y);
      // Between two points the line first drops 72% of the height while going 24% of the way
      // across. The rest is the flatter ledge.
      if (next) pen.lineTo(x + (next[0] - x) * 0.24, y + (next[1] - y) * 0.72);
    }
    pen.lineTo(across(reach * 1.2), H + 40);
    pen.closePath();
  };
  apart(pen, () => {
    pen.filter = `blur(${soft}px)`;
    outline();
    pen.fillStyle = linear(pen, 0, top - 40, 0, H, [lighter(colour, 0.16), colour, darker(colour, 0.3)]);
    pen.fill();
    pen.clip();
    pen.filter = `blur(${soft + 2}px)`;
    for (const [x, y] of edge) {
      const width = reach * chance.between(0.2, 0.5);
      // Points from the edge back into the rock: to the right for the wall on the right, to the
      // left for the other.
      const inwards = side ? 1 : -1;
      const ledge: Spot[] = [
        [x + 6 * -inwards, y],
        [x + inwards * width * 0.5, y - chance.between(2, 16)],
        [x + inwards * width, y + chance.between(-6, 16)],
      ];
      stroke(pen, ledge, chance.between(5, 10), fade(lighter(colour, 0.5), 0.34));
      // The shadow is the same ledge 15 lower, and the shift is taken back at once so that it
      // doesn't add up over the ledges.
      pen.translate(0, 15);
      stroke(pen, ledge, chance.between(12, 22), fade(darker(colour, 0.6), 0.3));
      pen.translate(0, -15);
    }
  });
}

/** Sand with ripples and the net of light that the waves throw on it. */
export function sandFloor(pen: Pen, chance: Random, sand: Colour, deep: Colour, light: Colour, glare: number): void {
  const near = mix(sand, deep, 0.34);
  pen.beginPath();
  pen.moveTo(0, H);
  // 1280 is a multiple of 16, so the last step lands exactly on the right edge.
  for (let x = 0; x <= W; x += 16) pen.lineTo(x, sandAt(x));
  pen.lineTo(W, H);
  pen.closePath();
  apart(pen, () => {
    pen.fillStyle = linear(pen, 0, 600, 0, H, [mix(sand, deep, 0.5), near, mix(sand, deep, 0.56)]);
    pen.fill();
    pen.clip();
    apart(pen, () => {
      pen.translate(W / 2, 676);
      // Flattens the round light into a wide oval: its radius of 560 becomes about 73 in height.
      pen.scale(1, 0.13);
      pen.fillStyle = radial(pen, 0, 0, 560, [fade(lighter(sand, 0.35), 0.4 + 0.35 * glare), fade(sand, 0)]);
      pen.fillRect(-600, -600, 1200, 1200);
    });
    pen.filter = 'blur(1.2px)';
    for (let i = 0; i < 46; i++) {
      // Ripples lie between 634 and 720. The power below 1 crowds them towards the lower edge: a
      // draw of 0.5 gives about 683 instead of 677.
      const y = 634 + 86 * chance.next() ** 0.8;
      const [x, w] = [chance.between(0, W), chance.between(26, 90)];
      const bow = chance.between(2, 6);
      const ripple: Spot[] = [
        [x - w, y],
        [x - w * 0.4, y - bow],
        [x + w * 0.2, y + bow * 0.4],
        [x + w, y - bow * 0.5],
      ];
      stroke(pen, ripple, 2.6, fade(darker(near, 0.5), 0.24));
      pen.translate(0, 2.4);
      stroke(pen, ripple, 1.6, fade(lighter(near, 0.6), 0.34));
      pen.translate(0, -2.4);
    }
    if (glare > 0) lightNet(pen, chance, light, glare);
  });
}

/**
 * Switches the pen to adding light and leaves it so, which is why `sandFloor` calls it last,
 * inside `apart`.
 */
function lightNet(pen: Pen, chance: Random, light: Colour, glare: number): void {
  pen.globalCompositeOperation = 'lighter';
  for (let i = 0; i < 90; i++) {
    // One draw sets depth, spread and size together. At 0 a loop lies at 640, within 360 of the
    // middle; near 1 it lies at almost 720, within 540, and is more than twice as large.
    const far = chance.next();
    const y = 640 + far * 80;
    const x = W / 2 + chance.between(-1, 1) * (360 + far * 180);
    const [rx, ry] = [chance.between(16, 34) * (0.7 + far), chance.between(3.4, 7) * (0.7 + far)];
    blob(
      pen,
      Array.from({ length: 7 }, (_, k): Spot => {
        const angle = (k / 7) * 2 * Math.PI;
        const out = chance.between(0.75, 1.2);
        return [x + Math.cos(angle) * rx * out, y + Math.sin(angle) * ry * out];
      }),
    );
    pen.lineWidth = 1.1 + far;
    pen.strokeStyle = fade(light, 0.09 * Math.min(1, glare));
    pen.stroke();
  }
}
