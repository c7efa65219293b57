import type { PymArmatureActor } from '../art';

/** Finishes a figure. One that the pack can't finish doesn't stay behind. */
export function finished(actor: PymArmatureActor, finish: (actor: PymArmatureActor) => void): PymArmatureActor {
  try {
    finish(actor);
    return actor;
  } catch (error) {
    actor.dispose();
    throw error;
  }
}
