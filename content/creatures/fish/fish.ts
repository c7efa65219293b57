/*
 * Turns a look into a creature with a bending body and, if the look has one, a paddling side fin.
 * The outline points are measured first, in the fish's own units; the scale from the wished length
 * then applies to the canvas, the joints and the painting alike.
 */
import { art, type Part } from '../../rig/rig';
import { swimming, swing } from '../../rig/motion';
import type { Motion } from '../../rig/rig';
import type { FishLook } from './fish-look';
import { paintFin, paintFish } from './fish-paint';
import type { Creature } from '../creature';

/** A fish of this length from its snout to the end of its tail. */
export function fish(look: FishLook, length: number): Creature {
  const spots = [
    ...look.body.flatMap(([x, back, belly]) => [[x, back] as const, [x, belly] as const]),
    ...look.tail,
    ...(look.fins ?? []).flatMap(({ outline }) => outline),
  ];
  const edge = 5;
  const { room = {} } = look;
  const left = Math.min(...spots.map(([x]) => x)) - edge - (room.left ?? 0);
  const right = Math.max(...spots.map(([x]) => x)) + edge;
  const top = Math.min(...spots.map(([, y]) => y)) - edge - (room.top ?? 0);
  const bottom = Math.max(...spots.map(([, y]) => y)) + edge + (room.bottom ?? 0);
  const [snout, end] = [look.body[0]![0], Math.max(...look.tail.map(([x]) => x))];
  // Only snout and tail end count, not margins or room: a length of 248 for a tail ending at 124
  // gives scale 2.
  const scale = length / (end - snout);
  const middle = (snout + end) / 2;

  const { reach = 0.16, waves = 0.75, tilt = 0.35, head } = look.swim ?? {};
  const body: Part = {
    name: 'Body',
    at: [-middle * scale, 0],
    art: art(left * scale, top * scale, (right - left) * scale, (bottom - top) * scale, (pen) => {
      pen.scale(scale, scale);
      paintFish(pen, look);
    }),
    bend: { from: 26 * scale, to: right * scale, joints: waves > 1 ? 11 : 7 },
  };
  const parts: Part[] = [body];
  const swim: Record<string, Motion> = swimming(body, { reach, waves, tilt, head });
  if (look.side) {
    const { at, outline } = look.side;
    // The fin is painted around its root at 0,0, so a square of this half-width holds it, with 4
    // units to spare for its outline.
    const reachOf = Math.max(...outline.map(([x, y]) => Math.hypot(x, y))) + 4;
    parts.push({
      name: 'Fin',
      parent: 'Body~0',
      at: [(at[0] - 26) * scale, at[1] * scale],
      art: art(-reachOf * scale, -reachOf * scale, reachOf * 2 * scale, reachOf * 2 * scale, (pen) => {
        pen.scale(scale, scale);
        paintFin(pen, look.side!, look.colours, [0, 0]);
      }),
    });
    // The cosine makes two rounds while `share` goes from 0 to 1, matching `times: 2`; the height
    // varies between 0.6 and 1.1.
    swim['Fin'] = (share) => ({
      ...swing(16, { times: 2 })(share),
      scaleY: 0.85 + 0.25 * Math.cos(share * 4 * Math.PI),
    });
  }
  return { parts, swim };
}
