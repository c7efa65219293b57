/*
 * Draws a lightning flash as a crooked main line with three shorter side branches. Both are made
 * by splitting a straight line again and again, with chance drawn from the seed, and are then
 * stroked in several layers.
 */
import { apart, fade, random, type Colour, type Pen } from '../kit';
import type { Spot } from '../creatures/curve';

/** The jagged way of a flash from one place to another. */
function jagged(from: Spot, to: Spot, seed: string, rough = 0.22): Spot[] {
  const chance = random(seed);
  let way: Spot[] = [from, to];
  // Each round halves every piece and pushes the new point sideways by a share of that piece's
  // length. At 0.22 the reach passes five rounds before it drops below a twelfth, so 2 spots
  // become 33.
  for (let reach = rough; reach > rough / 12; reach *= 0.55) {
    way = way.flatMap((spot, i) => {
      const next = way[i + 1];
      if (!next) return [spot];
      const [dx, dy] = [next[0] - spot[0], next[1] - spot[1]];
      const aside = chance.between(-reach, reach);
      const at = chance.between(0.35, 0.65);
      return [spot, [spot[0] + dx * at - dy * aside, spot[1] + dy * at + dx * aside] as const];
    });
  }
  return way;
}

/** A flash of lightning with side branches. */
export function bolt(pen: Pen, from: Spot, to: Spot, seed: string, width: number, colour: Colour = '#5fb4ff'): void {
  const way = jagged(from, to, seed);
  const chance = random(`${seed}:branches`);
  const branches = [0.3, 0.5, 0.7].map((share) => {
    // With 33 spots the branches leave from spots 9, 16 and 22, so they always start on the main
    // line.
    const start = way[Math.floor(share * (way.length - 1))]!;
    const length = Math.hypot(to[0] - from[0], to[1] - from[1]) * chance.between(0.12, 0.24);
    const heading = Math.atan2(to[1] - from[1], to[0] - from[0]) + chance.pick([-1, 1]) * chance.between(0.5, 1);
    const end: Spot = [start[0] + Math.cos(heading) * length, start[1] + Math.sin(heading) * length];
    return jagged(start, end, `${seed}:${share}`);
  });
  const line = (spots: readonly Spot[], thick: number, tone: Colour) => {
    pen.beginPath();
    for (const spot of spots) pen.lineTo(...spot);
    pen.lineWidth = thick;
    pen.strokeStyle = tone;
    pen.stroke();
  };
  apart(pen, () => {
    pen.lineJoin = 'bevel';
    // Widest and faintest first, so that the white core ends on top.
    for (const [thick, tone] of [
      [5, fade(colour, 0.13)],
      [3, fade(colour, 0.3)],
      [1.6, fade(colour, 0.9)],
      [0.7, '#ffffff'],
    ] as const) {
      line(way, width * thick, tone);
      for (const branch of branches) line(branch, width * thick * 0.5, tone);
    }
  });
}
