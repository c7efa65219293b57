import type { Point, SceneNode } from '../../../../../engine/index';
import { between } from '../../../../src/presentation/easing';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import type { MakeSprite } from '../../art/sprites';
import { ramp, share } from '../motion';

export type Stamps = ReadonlyMap<number, MakeSprite>;

/** Pictures for a catch that pays so many times over. */
export async function readStamps(art: MarlVexaArt, refs: Readonly<Record<number, string>>): Promise<Stamps> {
  const read = Object.entries(refs).map(async ([times, ref]) => [Number(times), await art.prepareSprite(ref)] as const);
  return new Map(await Promise.all(read));
}

interface StampWay {
  readonly from: Point & { readonly rotation: number; readonly scale: number };
  readonly to: Point & { readonly rotation: number };
}

const LANDS = 100;
const MOVES = 400;
const RESTS = 700;

/** A stamp that falls onto a prize, moves to its edge and comes to rest there. */
export function drawStamp(stamp: SceneNode, age: number, { from, to }: StampWay): void {
  const way = share(age - MOVES, RESTS - MOVES);
  const { x, y } = between(from, to, way);
  stamp.at(x, y).rotation = from.rotation + (to.rotation - from.rotation) * way;
  // It flashes up before it falls.
  stamp.alpha = age < LANDS ? 1 : share(age - LANDS, 170);
  if (age < MOVES) stamp.scale(ramp(from.scale, 0.8, age - LANDS, 170));
  else if (age < RESTS) stamp.scale(ramp(0.8, 1.4, age - MOVES, RESTS - MOVES));
  else stamp.scale(age < 730 ? ramp(1.4, 0.85, age - RESTS, 30) : ramp(0.85, 1, age - 730, 70));
}
