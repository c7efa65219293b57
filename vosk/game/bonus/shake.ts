import { prefersStillness } from '../../../client/src/platform/prefers-stillness';
import { tween, Tween } from '../../../hosted/engine';
import { Layers } from '../room/Layers';

const STEPS = [
  [14, -10],
  [-12, 12],
  [9, 8],
  [-6, -7],
  [0, 0],
] as const;
const STEP_SECONDS = 0.05;

/** Shakes all that the player sees, unless he has asked his device for less motion. */
export function shake(): void {
  if (prefersStillness()) return;
  const { node } = Layers.getInstance();
  const parent = node.parent!;
  Tween.stopAllByTarget(node);
  // It stands where the lower left corner of the design is.
  const home = parent.fromWorld({ x: 0, y: 0 });
  const moves = tween(node);
  for (const [x, y] of STEPS) moves.to(STEP_SECONDS, { position: { x: home.x + x, y: home.y + y } });
  moves.start();
}
