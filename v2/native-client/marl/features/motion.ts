import type { Point } from '../../../../engine/index';
import { clamped, mix } from '../../../src/presentation/easing';

/** How much of a span of time has gone by, from 0 to 1. */
export const share = (elapsed: number, span = 1): number => clamped(elapsed / span);

/** A value on its way during a span of time. */
export const ramp = (from: number, to: number, elapsed: number, span = 1): number =>
  mix(from, to, share(elapsed, span));

export const radians = (degrees: number): number => (degrees * Math.PI) / 180;

export const CENTRE: Point = { x: 640, y: 360 };
