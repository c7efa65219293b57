import type { Point } from '../../../../../engine/index';
import { between } from '../../../../src/presentation/easing';
import { clamp } from '../../art/stage';

/*
 * A bonus game shows where its fish was, and then flies to the cannon of its player.
 */

const RESTS_MS = 3000;
const FLIES_MS = 300;

/** It has arrived by then. */
export const MARK_STANDS_MS = RESTS_MS + FLIES_MS;
/** How far before another player's cannon it stands. */
export const MARK_DISTANCE = 200;

export const flewIn = (from: Point, to: Point, age: number): Point =>
  between(from, to, clamp((age - RESTS_MS) / FLIES_MS, 0, 1));
