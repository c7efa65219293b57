import { SOURCE_SCALE } from '../../../src/records/source-pack';

export const TORVANE_SHAKE_STEP_MS = 50;
export const TORVANE_SHAKE_STEPS = 40;
/** A dying screen dragon stays whole for this long. */
export const TORVANE_FADE_DELAY_MS = 1500;

/** The shakes weaken by one step after every so many. */
const SHAKES_ALIKE = 6;
const STRONGEST = 10;

function target(step: number): number {
  if (step < 1 || step > TORVANE_SHAKE_STEPS) return 0;
  const strength = (STRONGEST - Math.floor((step - 1) / SHAKES_ALIKE)) * SOURCE_SCALE;
  return step % 2 ? strength : -strength;
}

/** How far a dying screen dragon is shaken down or up, in pixels. */
export function torvaneDeathShift(elapsedMs: number): number {
  const steps = Math.max(0, elapsedMs) / TORVANE_SHAKE_STEP_MS;
  const step = Math.floor(steps);
  return target(step) + (target(step + 1) - target(step)) * (steps - step);
}
