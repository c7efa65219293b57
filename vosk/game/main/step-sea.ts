import { FishManager } from '../sea/FishManager';
import { BulletManager } from '../shots/BulletManager';

const STEP_MS = 50;
const SHORT_STEP_MS = 20;
const MOST_BEHIND_MS = 1000;

let steppedTo = 0;

/** Moves fish and bullets on to now. Bullets would pass through walls in longer steps. */
export function stepSea(now = Date.now()): void {
  const behind = now - steppedTo;
  if (behind > MOST_BEHIND_MS || behind < 0) steppedTo = now;
  const step = behind > STEP_MS ? SHORT_STEP_MS : STEP_MS;
  const bullets = BulletManager.getInstance();
  while (steppedTo < now) {
    steppedTo = Math.min(now, steppedTo + step);
    bullets.updateBulletsPosition(steppedTo);
  }
  FishManager.getInstance().updateFishPosition(now);
}
