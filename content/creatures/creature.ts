import type { Pen } from '../kit';
import { art, type Art, type Motion, type Part } from '../rig/rig';

/** What can be put into a rig: parts around the origin, and how they move. */
export interface Creature {
  readonly parts: readonly Part[];
  readonly swim: Readonly<Record<string, Motion>>;
  /** Further clips by name, where the animal does more than swim. */
  readonly clips?: Readonly<
    Record<string, { readonly frames: number; readonly moves: Readonly<Record<string, Motion>> }>
  >;
}

/** Draws in measures of 100 for a creature that is to be `scale` times as large. */
export const scaledArt =
  (scale: number) =>
  (x: number, y: number, w: number, h: number, draw: (pen: Pen) => void): Art =>
    art(x * scale, y * scale, w * scale, h * scale, (pen) => {
      pen.scale(scale, scale);
      draw(pen);
    });

/** The same joints for a creature of another size. */
export const at = (scale: number, x: number, y: number) => [x * scale, y * scale] as const;
