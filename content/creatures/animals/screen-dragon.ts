/*
 * Builds a dragon whose body follows a path across the screen. The positions of the `Aim` row
 * become a line with running lengths, `aimAlong` turns a share of the clip into a distance on it,
 * and `winding` sets each body joint at its own distance behind the neck, with rounded corners and
 * a sideways wave. Legs, jaw, head and aura name a body joint as parent and add only small motions
 * of their own. The body art has its neck at x 0 and its tail towards positive x, and the turning
 * relies on that.
 */
import { TORVANE_AIM_DATA } from '../../../v2/src/combat/TorvaneAimData';
import { darker, fade, glow, lighter, type Colour, type Pen } from '../../kit';
import { breathe, swing } from '../../rig/motion';
import { art, bendJoints, type Motion, type Part } from '../../rig/rig';
import type { Creature } from '../creature';
import { type Spot, trace } from '../curve';
import { paintEye } from '../fish/fish-paint';
import { glint, oval, stroke, tube, volume } from '../volume';

/**
 * `scale` is the colour of the skin here, not a size factor. `belly` also colours the jaw and the
 * claws, and `light` the aura and the glow behind the eye.
 */
export interface DragonLook {
  readonly scale: Colour;
  readonly belly: Colour;
  readonly mane: Colour;
  readonly light: Colour;
}

export const DRAGONS: Record<string, DragonLook> = {
  青龙: { scale: '#1f9a7a', belly: '#e8f0b0', mane: '#7af0d0', light: '#3affd0' },
  赤龙: { scale: '#c8242a', belly: '#ffd8a0', mane: '#ffa02a', light: '#ff6a2a' },
  冰龙: { scale: '#3f8fe0', belly: '#eafcff', mane: '#c8f4ff', light: '#8ff0ff' },
  黑龙: { scale: '#3a2f5a', belly: '#9a7ad0', mane: '#b04aff', light: '#c04aff' },
  金龙: { scale: '#f0a01a', belly: '#fff6c8', mane: '#ff5a2a', light: '#ffd84a' },
};

/** From the neck to the tip of the tail. The aim point lies this far behind the neck. */
const LENGTH = 430;
const AIM = 150;

/**
 * `along` is the distance from the first spot of the way, so it never falls from one place to the
 * next.
 */
type Place = readonly [x: number, y: number, along: number];

/** The way of the aim point, with its length so far, drawn on beyond both ends. */
const WAY: readonly Place[] = (() => {
  const aim = TORVANE_AIM_DATA.rows.find(({ name }) => name === 'Aim')!;
  const keys = aim.translation.map(([, x, y]): Spot => [x!, y!]);
  // Carries the line on past `to` by 40 times the gap: from 0,0 to 10,5 it gives 410,205. The body
  // needs the room, since at share 0 a place 430 behind the neck lies 280 before the first key.
  const beyond = (from: Spot, to: Spot): Spot => [to[0] + (to[0] - from[0]) * 40, to[1] + (to[1] - from[1]) * 40];
  // Needs at least two keys. The added spots shift the keys by one, so the first is at index 1 and
  // the last at `WAY.length - 2`, which `aimAlong` counts on.
  const spots = [beyond(keys[1]!, keys[0]!), ...keys, beyond(keys.at(-2)!, keys.at(-1)!)];
  let along = 0;
  return spots.map(([x, y], i) => {
    const before = spots[i - 1];
    if (before) along += Math.hypot(x - before[0], y - before[1]);
    return [x, y, along] as const;
  });
})();

/** A place on the way, its corners rounded to what a thick body can follow. */
function placeAt(along: number): Spot {
  // The mean of seven places from 60 behind to 60 ahead. On a straight stretch the shifts cancel
  // out, so only places near a corner move, towards its inside.
  const around = [-60, -40, -20, 0, 20, 40, 60].map((shift) => onWay(along + shift));
  return [0, 1].map((axis) => around.reduce((sum, spot) => sum + spot[axis]!, 0) / around.length) as unknown as Spot;
}

function onWay(along: number): Spot {
  // Takes the first spot at or past `along`, but at least index 1, so there is a spot before it
  // even when `along` is 0 or less; the first stretch is then drawn on backwards. Beyond that
  // stretch, the first match also never ends a stretch without length, so repeated keys cause no
  // division by zero.
  const next = Math.max(
    1,
    WAY.findIndex(([, , length]) => length >= along),
  );
  const [from, to] = [WAY[next - 1]!, WAY[next]!];
  const share = (along - from[2]) / (to[2] - from[2]);
  return [from[0] + (to[0] - from[0]) * share, from[1] + (to[1] - from[1]) * share];
}

/** How far the aim point has come at a share of the flight. */
function aimAlong(share: number): number {
  // Every gap between keys takes the same share of the flight, whatever its length. With five keys
  // `WAY` holds seven spots, so share 0.5 gives step 3, which is the third key.
  const step = share * (WAY.length - 3) + 1;
  // At share 1 this stays on the gap before the last key and reads its far end.
  const from = Math.min(WAY.length - 3, Math.floor(step));
  return WAY[from]![2] + (WAY[from + 1]![2] - WAY[from]![2]) * (step - from);
}

/** A joint of the body, so far behind the neck. The body winds a little about its way. */
function winding(behind: number): Motion {
  // Moves a place at right angles to the way, whose direction is taken from the places 6 ahead and
  // 6 behind.
  const spot = (along: number, share: number): Spot => {
    const [x, y] = placeAt(along);
    const [ahead, back] = [placeAt(along + 6), placeAt(along - 6)];
    const size = Math.hypot(ahead[0] - back[0], ahead[1] - back[1]);
    // The sway is 0 at the neck, up to 7.5 at 60 behind it and up to 15 from 120 on, so the head
    // keeps to the way. At one moment a wave is 2π * 46, about 289, long, so the body shows about
    // one and a half.
    const sway = 15 * Math.min(1, behind / 120) * Math.sin(along / 46 - share * 16);
    return [x - ((ahead[1] - back[1]) / size) * sway, y + ((ahead[0] - back[0]) / size) * sway];
  };
  return (share) => {
    // At 150 behind the neck, `AIM` and `behind` cancel out and the body lies at the aim point,
    // apart from its sway. The neck runs 150 ahead.
    const along = aimAlong(share) + AIM - behind;
    const [x, y] = spot(along, share);
    // Measured on the swayed line, so a joint turns with the waves as well as with the path.
    const [ahead, back] = [spot(along + 8, share), spot(along - 8, share)];
    // Points from front to back because the tail lies towards positive x in the art: flying
    // straight left gives 0 degrees, flying right half a turn.
    const turn = (Math.atan2(back[1] - ahead[1], back[0] - ahead[0]) * 180) / Math.PI;
    // `behind` is taken off because the joint already rests that far along the art.
    return { x: x - behind, y, turn };
  };
}

/** The long flight across the whole screen, once for the length of its clip. */
export function screenDragon(look: DragonLook): Creature {
  // Legs, aura, jaw and head pick their joints by number, so another count of joints would shift
  // where they sit on the body.
  const body: Part = {
    name: 'Body',
    art: art(-20, -62, LENGTH + 60, 110, (pen) => paintBody(pen, look)),
    bend: { from: 0, to: LENGTH, joints: 15 },
  };
  const leg = (name: string, joint: number, near: boolean): Part => ({
    name,
    parent: `Body~${joint}`,
    at: [4, near ? 16 : 4],
    art: art(-46, -16, 76, 84, (pen) => paintLeg(pen, near ? look.scale : darker(look.scale, 0.35), look)),
  });
  // The order matters: `parts` takes the first two before the body and the last two after it, and
  // the index sets the delays 0, 0.06, 0.12 and 0.18.
  const legs = [
    leg('FarFront', 3, false),
    leg('FarHind', 8, false),
    leg('NearFront', 2, true),
    leg('NearHind', 8, true),
  ];
  const parts: Part[] = [
    {
      name: 'Aura',
      parent: 'Body~4',
      add: true,
      art: art(-170, -170, 340, 340, (pen) => glow(pen, 0, 0, 168, look.light, 0.5)),
    },
    legs[0]!,
    legs[1]!,
    body,
    legs[2]!,
    legs[3]!,
    { name: 'Jaw', parent: 'Body~0', at: [-8, 12], art: art(-74, -14, 92, 44, (pen) => paintJaw(pen, look)) },
    { name: 'Head', parent: 'Body~0', at: [-4, 0], art: art(-112, -84, 176, 136, (pen) => paintHead(pen, look)) },
  ];
  return {
    parts,
    swim: {
      ...Object.fromEntries(bendJoints(body).map(({ name, x }) => [name, winding(x)])),
      Aura: breathe(0.1, { times: 4 }),
      Head: swing(5, { times: 5 }),
      Jaw: swing(-9, { times: 5, lean: -12, late: 0.02 }),
      ...Object.fromEntries(legs.map(({ name }, i) => [name, swing(18, { times: 6, late: i * 0.06 })])),
    },
  };
}

/**
 * Half the thickness of the body at x: 21 at the neck, 28 from about 73 to 170, then thinning to
 * about 6 at the tail. The `Math.max` is needed because a negative number to the power of 1.25 is
 * NaN.
 */
const girth = (x: number) => 25 * Math.min(1, 0.72 + x / 260) * (1 - Math.max(0, (x - 170) / 285) ** 1.25) + 3;

function paintBody(pen: Pen, { scale, belly, mane, light }: DragonLook): void {
  // The locks come before the body, which then covers their roots 4 to 5 inside its edge.
  for (let x = 8; x < LENGTH - 16; x += 15) {
    const size = 13 + girth(x) * 0.5;
    volume(
      pen,
      [
        [x - 7, -girth(x) + 4],
        [x + 8, -girth(x) - size],
        [x + 15, -girth(x) - size * 0.5],
        [x + 11, -girth(x) + 5],
      ],
      mane,
      { lineWidth: 2.4 },
    );
  }
  for (const [dx, dy] of trace('52,-26 58,0 48,22'))
    volume(
      pen,
      [
        [LENGTH - 18, -4],
        [LENGTH + dx * 0.4, dy * 0.7 - 4],
        [LENGTH + dx - 20, dy],
        [LENGTH + dx * 0.3, dy * 0.4 + 5],
      ],
      mane,
    );
  // Stations from -12 to 426. The outline follows them along the back and returns along the
  // underside. `toReversed` makes a copy, so `xs` keeps its order for the belly.
  const xs = Array.from({ length: 23 }, (_, i) => -12 + (i * (LENGTH + 8)) / 22);
  volume(pen, [...xs.map((x): Spot => [x, -girth(x)]), ...xs.toReversed().map((x): Spot => [x, girth(x)])], scale, {
    gloss: 0.8,
    marks: (inner) => {
      for (let x = -14; x < LENGTH; x += 9) {
        // Odd rows are shifted by 4.5, half the step of 9, so the scales interlock. For row -1 the
        // remainder is -1, which still counts as true.
        for (let row = -2; row <= 1; row++) {
          const y = row * girth(x) * 0.36 - 3;
          inner.beginPath();
          inner.arc(x + (row % 2 ? 4.5 : 0), y, 6.4, -1.3, 1.3);
          inner.lineWidth = 1.5;
          inner.strokeStyle = fade(darker(scale, 0.6), 0.75);
          inner.stroke();
          inner.beginPath();
          inner.arc(x + (row % 2 ? 4.5 : 0) - 1.5, y, 5, -1, 0.4);
          inner.lineWidth = 1;
          inner.strokeStyle = fade(lighter(light, 0.5), 0.7);
          inner.stroke();
        }
      }
      // The belly comes after the scales to cover those it overlaps. It reaches 8 past the body's
      // edge, so its own lower line falls outside.
      const lower = xs.map((x): Spot => [x, girth(x) * 0.52]);
      volume(inner, [...lower, ...xs.toReversed().map((x): Spot => [x, girth(x) + 8])], belly, {
        lineWidth: 1.6,
        line: darker(scale, 0.6),
        gloss: 0.1,
      });
      for (let x = -10; x < LENGTH; x += 10)
        stroke(
          inner,
          [
            [x + 3, girth(x) * 0.5],
            [x, girth(x) + 2],
          ],
          1.4,
          darker(belly, 0.45),
        );
    },
  });
}

/**
 * Only the limb takes `colour`; tuft and claws keep their tones on the darkened far legs too.
 */
function paintLeg(pen: Pen, colour: Colour, { belly, mane }: DragonLook): void {
  volume(pen, trace('10,-10 24,-16 20,2 10,8'), mane);
  tube(pen, trace('4,0 14,20 0,36 -12,46'), 15, colour);
  for (const [x, y] of trace('-30,42 -28,54 -16,62'))
    volume(
      pen,
      [
        [-12, 42],
        [x, y - 3],
        [x - 7, y + 3],
        [-6, 52],
      ],
      belly,
      { lineWidth: 2 },
    );
}

function paintJaw(pen: Pen, { belly, mane }: DragonLook): void {
  for (const x of [-44, -28, -12])
    volume(
      pen,
      [
        [x, 8],
        [x - 10, 26],
        [x + 12, 12],
      ],
      mane,
      { lineWidth: 2 },
    );
  volume(pen, trace('12,-8 -20,-8 -62,-6 -66,2 -44,11 -10,15 14,10'), belly, {
    marks: (inner) => volume(inner, trace('10,-12 -58,-10 -44,1 0,3'), '#a01a2c', { lineWidth: 1 }),
  });
  // The teeth stand 9 apart, with tips at -15 and -12 in turn.
  for (let i = 0; i < 6; i++)
    volume(
      pen,
      [
        [-58 + i * 9, -5],
        [-55 + i * 9, -15 + (i % 2) * 3],
        [-51 + i * 9, -5],
      ],
      '#ffffff',
      { hard: true, lineWidth: 1.4 },
    );
}

function paintHead(pen: Pen, { scale, mane, light, belly }: DragonLook): void {
  // Eight locks fan from -1.35 to 1.17 radians, all towards positive x and so behind a head that
  // looks left.
  for (let i = 0; i < 8; i++) {
    const angle = -1.35 + i * 0.36;
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
    volume(
      pen,
      [
        [6 + cos * 10 - sin * 9, sin * 10 + cos * 9],
        [10 + cos * 44, sin * 40 - 8],
        [6 + cos * 10 + sin * 9, sin * 10 - cos * 9],
      ],
      i % 2 ? mane : lighter(mane, 0.35),
      { lineWidth: 2.4 },
    );
  }
  // Two horns, the second 12 further back and thinner, 5.6 against 8. The skull is painted later
  // and hides their feet.
  for (const shift of [0, 12]) {
    tube(
      pen,
      [
        [-8 + shift, -20],
        [8 + shift, -42],
        [34 + shift, -56],
      ],
      8 - shift * 0.2,
      '#fff0c8',
      '#5a3a14',
    );
    tube(
      pen,
      [
        [6 + shift, -40],
        [4 + shift, -58],
      ],
      5,
      '#fff0c8',
      '#5a3a14',
    );
  }
  volume(pen, trace('22,8 20,-14 2,-27 -18,-26 -30,-17 -56,-16 -72,-10 -74,0 -62,7 -24,8 0,18'), scale, {
    gloss: 0.9,
    marks: (inner) => {
      for (let i = 0; i < 5; i++)
        stroke(
          inner,
          [
            [-54 + i * 7, -16],
            [-51 + i * 7, -8],
          ],
          1.8,
          darker(scale, 0.5),
        );
    },
  });
  for (let i = 0; i < 6; i++)
    volume(
      pen,
      [
        [-66 + i * 8, 5],
        [-62 + i * 8, 17 - (i % 2) * 4],
        [-58 + i * 8, 5],
      ],
      '#ffffff',
      { hard: true, lineWidth: 1.4 },
    );
  volume(pen, oval(-66, -9, 5.4, 4), lighter(scale, 0.2), { lineWidth: 2 });
  stroke(pen, trace('-69,-9 -65,-7'), 2.4, darker(scale, 0.8));
  // Each whisker is stroked twice on the same line, 5 wide in a dark tone and then 2.6 in the mane
  // colour, which leaves a rim of 1.2 on both sides.
  for (const [bend, end] of [
    [-30, -14],
    [6, 26],
  ] as const) {
    stroke(
      pen,
      [
        [-66, -4],
        [-88, bend],
        [-104, end],
        [-96, end + 12],
      ],
      5,
      darker(mane, 0.7),
    );
    stroke(
      pen,
      [
        [-66, -4],
        [-88, bend],
        [-104, end],
        [-96, end + 12],
      ],
      2.6,
      mane,
    );
  }
  // Shares its centre with the eye painted over it, so the two must be moved together.
  glow(pen, -20, -12, 20, light, 0.9);
  paintEye(pen, { at: [-20, -12], size: 7.4, iris: '#ffd21f', angry: true }, { line: darker(scale, 0.85) });
  volume(pen, trace('2,-8 20,-18 34,-12 22,-2'), belly);
  glint(pen, -40, -12, 6);
}
