/*
 * Turns the look of a four-legged animal into a list of rig parts and the motions of its walk, and
 * makes a roar clip for the result. Parts are listed from back to front: far legs, tail, body,
 * near legs, jaw, head. Looks are written in design units, and one scale made from the wanted
 * length is applied to places, art and the tail's bend alike. The roar addresses parts by the
 * names given here, so a renamed part would lose its motion there.
 */
import type { Colour, Pen } from '../../kit';
import { both, breathe, drift, keys, swimming, swing } from '../../rig/motion';
import type { Motion, Part } from '../../rig/rig';
import { at, scaledArt, type Creature } from '../creature';
import type { Spot } from '../curve';
import { volume } from '../volume';

/** A part that is painted around its own joint, inside a box there. */
export interface Limb {
  /**
   * Where the joint sits, in the animal's own coordinates; for the jaw too, although it hangs from
   * the head.
   */
  readonly at: Spot;
  /**
   * Left, top, width and height, counted from the joint. It has to hold glows and horns as well as
   * the outline.
   */
  readonly box: readonly [x: number, y: number, w: number, h: number];
  readonly paint: (pen: Pen) => void;
}

/** An animal on four legs in side view, walking left. Measures of about 100 for the whole length. */
export interface BeastLook {
  readonly skin: Colour;
  readonly body: Limb;
  readonly head: Limb;
  /** Lies under the head and opens. */
  readonly jaw?: Limb;
  /**
   * The length tells how far from the joint the tail bends, in unscaled units.
   */
  readonly tail?: Limb & { readonly length: number };
  /** Roots of the front and the hind leg; the far pair stands a little ahead. */
  readonly legs: { readonly front: Spot; readonly hind: Spot };
  /**
   * Outline around the root of the leg, shared by all four legs.
   */
  readonly thigh: readonly Spot[];
  /**
   * The place is counted from the root of the leg, not from the animal's origin.
   */
  readonly foot: { readonly at: Spot; readonly outline: readonly Spot[]; readonly marks?: (pen: Pen) => void };
  readonly farShade: Colour;
  /**
   * Size of the leg swing; the feet turn by up to 0.9 of it.
   */
  readonly stride?: number;
}

export function beast(look: BeastLook, length: number): Creature {
  // A length of 220 doubles the design measures.
  const scale = length / 110;
  const draw = scaledArt(scale);
  const parts: Part[] = [{ name: 'Trunk', bare: true }];
  const { stride = 17 } = look;
  const swim: Record<string, Motion> = { Trunk: drift(0, -1.6 * scale, { times: 2, late: 0.05 }) };

  // Subtracting `from` makes a place relative to its parent: a jaw at [-32, -8] under a head at
  // [-30, -14] ends up at [-2, 6].
  const limb = (name: string, parent: string, { at: place, box, paint }: Limb, from: Spot = [0, 0]): Part => {
    const part: Part = {
      name,
      parent,
      at: at(scale, place[0] - from[0], place[1] - from[1]),
      art: draw(...box, paint),
    };
    parts.push(part);
    return part;
  };
  const leg = (name: string, root: Spot, colour: Colour, late: number) => {
    const { thigh, foot } = look;
    // The foot is listed before its own leg so that the thigh covers the ankle; a child may
    // therefore precede its parent in the list.
    parts.push({
      name: `${name}Foot`,
      parent: name,
      at: at(scale, ...foot.at),
      art: draw(-24, -18, 48, 46, (pen) => {
        volume(pen, foot.outline, colour);
        foot.marks?.(pen);
      }),
    });
    // No parent is named, so the bobbing of Trunk is not handed down to the legs.
    parts.push({ name, at: at(scale, ...root), art: draw(-28, -22, 56, 60, (pen) => volume(pen, thigh, colour)) });
    swim[name] = swing(stride, { late });
    // The floor of -0.35 flattens the backward half of the wave: a stride of 17 turns the foot by
    // at most 15.3 one way and about 5.4 the other.
    swim[`${name}Foot`] = (share) => ({
      turn: stride * 0.9 * Math.max(-0.35, Math.sin((share - late + 0.2) * 2 * Math.PI)),
    });
  };

  const { front, hind } = look.legs;
  // The delays 0, 0.25, 0.5 and 0.75 spread the four legs evenly over the cycle.
  leg('FarFront', [front[0] - 6, front[1] - 3], look.farShade, 0.5);
  leg('FarHind', [hind[0] - 6, hind[1] - 3], look.farShade, 0.25);
  if (look.tail) {
    const { at: place, box, paint, length: reach } = look.tail;
    const tail: Part = {
      name: 'Tail',
      parent: 'Trunk',
      at: at(scale, ...place),
      art: draw(...box, paint),
      bend: { from: 0, to: reach * scale, joints: 6 },
    };
    parts.push(tail);
    // The tail must be complete at this point, because its motions are worked out from the part
    // itself.
    Object.assign(swim, swimming(tail, { reach: 0.18, waves: 0.6, tilt: 1, head: 0 }));
  }
  limb('Body', 'Trunk', look.body);
  leg('Hind', hind, look.skin, 0.75);
  leg('Front', front, look.skin, 0);
  if (look.jaw) {
    // Goes in before the head, so that the head hides the hinge.
    limb('Jaw', 'Head', look.jaw, look.head.at);
    // Breath comes from here.
    parts.push({ name: 'effect_FX', bare: true, parent: 'Head', at: at(scale, -40, 6) });
  }
  limb('Head', 'Trunk', look.head);
  swim['Head'] = both(swing(3.5, { times: 2, late: 0.1 }), breathe(0.01));
  if (look.jaw) swim['Jaw'] = swing(-4, { times: 2, lean: -4 });
  return { parts, swim };
}

/** Rears up, opens its jaw wide while it roars, and comes down again. The roar starts at `roar`, a share of the clip. */
export function roaring(creature: Creature, roar: number): Record<string, Motion> {
  // 260 radians over the clip make about 41 quick shakes, of which only those between the start of
  // the roar and 0.86 are let through.
  const shake: Motion = (share) => (share > roar && share < 0.86 ? { x: Math.sin(share * 260) * 1.6 } : {});
  // Keys have to rise in time, so `roar` must lie above 0 and below 0.84. With 0.4 the animal is
  // at its highest at 0.28 and has its jaw open from 0.4 to 0.84. The first and last keys are
  // empty, which brings the pose back to rest at both ends, and the tail keeps the motions of the
  // walk.
  return {
    Trunk: both(
      keys(
        [0, {}],
        [roar * 0.7, { turn: 7, y: -4 }],
        [roar, { turn: -5, x: -9 }],
        [0.86, { turn: -4, x: -9 }],
        [1, {}],
      ),
      shake,
    ),
    Head: keys([0, {}], [roar * 0.7, { turn: 16 }], [roar, { turn: -10 }], [0.86, { turn: -8 }], [1, {}]),
    Jaw: keys([0, {}], [roar * 0.7, { turn: -2 }], [roar, { turn: -34 }], [0.84, { turn: -32 }], [1, {}]),
    Front: keys([0, {}], [roar * 0.7, { turn: 24 }], [roar, { turn: -10 }], [0.86, { turn: -10 }], [1, {}]),
    FarFront: keys([0, {}], [roar * 0.7, { turn: 30 }], [roar, { turn: -6 }], [0.86, { turn: -6 }], [1, {}]),
    ...Object.fromEntries(Object.entries(creature.swim).filter(([name]) => name.startsWith('Tail'))),
  };
}
