import { glow, type Colour, type Pen } from '../kit';
import { both, breathe, drift, swing } from '../rig/motion';
import type { Motion, Part } from '../rig/rig';
import { at, scaledArt, type Creature } from './creature';
import type { Spot } from './curve';

/** One piece of a figure: its joint, its box around the joint, its picture and how it moves. */
interface Piece {
  readonly at: Spot;
  readonly box: readonly [x: number, y: number, w: number, h: number];
  readonly paint: (pen: Pen) => void;
  readonly move?: Motion;
  readonly add?: boolean;
}

/** Figures that face the viewer and float. Pieces from the back to the front, in measures of 100. */
export type Figure = Readonly<Record<string, Piece>>;

export function figure(pieces: Figure, width: number): Creature {
  const scale = width / 110;
  const draw = scaledArt(scale);
  const parts: Part[] = Object.entries(pieces).map(([name, { at: place, box, paint, add }]) => ({
    name,
    parent: 'Float',
    at: at(scale, ...place),
    art: draw(...box, paint),
    add,
  }));
  const moves = Object.entries(pieces).flatMap(([name, { move }]) => (move ? [[name, move] as const] : []));
  return {
    parts: [{ name: 'Float', bare: true }, ...parts],
    swim: { Float: both(drift(0, 3 * scale), swing(1.6, { late: 0.25 })), ...Object.fromEntries(moves) },
  };
}

/** Light behind a figure. */
export const halo = (colour: Colour, radius = 70): Piece => ({
  at: [0, 0],
  box: [-radius - 2, -radius - 2, radius * 2 + 4, radius * 2 + 4],
  paint: (pen) => glow(pen, 0, 0, radius, colour, 0.55),
  move: breathe(0.08),
  add: true,
});
