import { isFinite, numberOr } from '../../../src/packages/model/records';
import type { Fields } from '../../../src/primitives';

/** How far a key's value has gone to the next one's, by how much of its time has passed; both from 0 to 1. */
export type Easing = (passed: number) => number;

const hold: Easing = () => 0;

export function readEasing({ curve, tweenEasing }: Fields): Easing {
  if (Array.isArray(curve) && curve.length >= 4) return bezier(curve.slice(0, 4).map((value) => numberOr(value, 0)));
  if (!isFinite(tweenEasing)) return hold;
  if (tweenEasing === 0) return (passed) => passed;
  if (tweenEasing < 0) return towards(-tweenEasing, (passed) => passed * passed);
  if (tweenEasing <= 1) return towards(tweenEasing, (passed) => 1 - (1 - passed) ** 2);
  return towards(tweenEasing - 1, (passed) => (1 - Math.cos(Math.PI * passed)) / 2);
}

const towards =
  (share: number, shape: Easing): Easing =>
  (passed) =>
    passed + (shape(passed) - passed) * share;

/** The steps are as many as the format's own player takes, so cards move as they do there. */
const HALVINGS = 20;

function bezier([x1 = 0, y1 = 0, x2 = 1, y2 = 1]: readonly number[]): Easing {
  const along = (t: number, first: number, second: number) =>
    3 * (1 - t) ** 2 * t * first + 3 * (1 - t) * t * t * second + t ** 3;
  return (passed) => {
    let [low, high, t] = [0, 1, passed];
    for (let i = 0; i < HALVINGS; i++) {
      if (along(t, x1, x2) < passed) low = t;
      else high = t;
      t = (low + high) / 2;
    }
    return along(t, y1, y2);
  };
}
