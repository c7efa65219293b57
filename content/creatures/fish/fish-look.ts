import type { Colour, Pen } from '../../kit';
import type { Spot } from '../curve';

/**
 * A fish in side view, swimming left. Its body runs from x 0 at the snout to x 100 at the root of the tail; y grows
 * downwards from the middle line. Everything else is given in the same measure.
 */
export interface FishLook {
  /** Places along the body with the height of its back and of its belly. */
  readonly body: readonly (readonly [x: number, back: number, belly: number])[];
  readonly colours: FishColours;
  /** The tail's outline from its upper to its lower root. */
  readonly tail: readonly Spot[];
  /** Fins that are one with the body: outlines from the front of the root to its end. */
  readonly fins?: readonly Fin[];
  /** The fin at the side, which paddles by itself: its root, and its outline seen from there. */
  readonly side?: Fin & { readonly at: Spot };
  readonly eye: { readonly at: Spot; readonly size: number; readonly iris?: Colour; readonly angry?: boolean };
  /** The mouth's line from the snout back; `teeth` bares them. */
  readonly mouth?: { readonly line: readonly Spot[]; readonly teeth?: number };
  readonly gill?: number;
  readonly scales?: number;
  /** Stripes, spots and patches, drawn on the body and cut at its edge. */
  readonly marks?: (pen: Pen, body: BodyShape) => void;
  /** What lies above everything: a lamp, a horn, whiskers. */
  readonly extra?: (pen: Pen) => void;
  /** Free space that the extra needs before the snout and above the back. */
  readonly room?: { readonly left?: number; readonly top?: number; readonly bottom?: number };
  readonly swim?: { readonly reach?: number; readonly waves?: number; readonly tilt?: number; readonly head?: number };
}

export interface Fin {
  readonly outline: readonly Spot[];
  readonly colour?: Colour;
  readonly edge?: Colour;
  /** Stiff fins of sharks and whales have no rays. */
  readonly rays?: boolean;
}

export interface FishColours {
  readonly back: Colour;
  readonly flank: Colour;
  readonly belly: Colour;
  readonly fin: Colour;
  readonly finEdge?: Colour;
  readonly line: Colour;
}

export interface BodyShape {
  back(x: number): number;
  belly(x: number): number;
}
