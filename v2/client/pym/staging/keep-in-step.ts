import type { PymArmatureActor } from '../art';

/** Seconds. */
const SLACK = 0.15;

/**
 * Moves a figure on that a slow device has left behind, at a time of the animation that it plays once. The pack's clock
 * takes short steps only: amounts would show too late, or never.
 */
export function keepInStep({ armature }: Pick<PymArmatureActor, 'armature'>, ms: number): void {
  const { lastAnimationState: state, timeScale } = armature.animation;
  if (!state || state.isCompleted) return;
  const seconds = Math.min((ms / 1000) * timeScale, state.totalTime);
  if (seconds - state.currentTime > SLACK) state.currentTime = seconds;
}
